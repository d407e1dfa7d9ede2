import { WHOLE_SCREEN } from '../../shell/canvas';
import { decodedAhead, drawable } from '../../shell/decoded';
import { drawCovering } from '../../shell/draw/cover';
import { veil } from '../../shell/draw/panels';
import { imgOk } from '../../shell/images';
import { KEPT, keptPicture } from '../../shell/keptPicture';
import { screenBg } from '../../shell/widgets/buttons';

const ART = 'hero_garage';
const TO_DECODE = [ART];
const WITHOUT_ART = '#0b0e13';

/** The art under a veil, so that the car in it does not compete with the player's. */
function paintBackground(): void {
  drawCovering(drawable(ART), WHOLE_SCREEN);
  veil('rgba(9,12,17,0.9)');
}

const drawKeptBackground = keptPicture(WHOLE_SCREEN, paintBackground);

export function drawGarageBackground(): void {
  if (!imgOk(ART)) screenBg();
  else if (KEPT.has(paintBackground) || decodedAhead(TO_DECODE)) drawKeptBackground();
  else veil(WITHOUT_ART);
}
