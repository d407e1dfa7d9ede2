/** The own car among the lanes: smaller farther away, blinking after a hit, or given over to a mission's rollover. */

import { b3ZipY } from '../../../maps/hooks';
import { kuAracXf, kuPkCiz, msnOwnLook, msnOwnPre, msnPlTaklaCiz } from '../../../missions/hooks';
import { KU, MSN } from '../../../missions/state';
import { MPR, RACE_VIEW } from '../../../multiplayer/state';
import { standAt } from '../../../shell/draw/shapes';
import { S } from '../../../vehicle/state';
import { JMP } from '../../fx/state';
import { guardDrawing } from '../../guardDrawing';
import { ownRcCiz } from '../../hooks';
import { laneGroundY, laneOwnS } from '../../lanes';
import { HORIZON, OWN_X } from '../../layout';
import { softShadow } from '../../shadow';
import { scene } from '../../state';
import { ownAnchorY } from '../../world/vehicles';
import { drawCar } from './car';

/** An eliminated player's car stays on the road for this long, s. */
const ELIMINATED_STAYS = 1;

function hidden(): boolean {
  if (RACE_VIEW.on || (MPR.on && MPR.elim && S.time - MPR.elimT > ELIMINATED_STAYS)) return true;
  return S.flashT > 0 && Math.sin(22 * S.time) < 0 && !MSN.pk?.on && !KU.pk?.on;
}

function drawJumpShadow(ground: number, height: number): void {
  const halfWidth = 90 * Math.max(0.55, 1 - height / 8);
  softShadow(OWN_X + 64 + 4 * height, ground - 3, halfWidth, 10, 0.5 * Math.max(0.25, 1 - height / 5));
}

/** Draws a mission's rollover. One that fails is dropped, so that the car is back in the next frame. */
function drawRollover(mission: { pk: object | null }, draw: () => void): void {
  let drawn = false;
  guardDrawing(() => {
    draw();
    drawn = true;
  });
  if (!drawn) mission.pk = null;
}

ownRcCiz.define(function ownRcCiz(): void {
  if (hidden()) return;
  const ground = laneGroundY(S.laneVis);
  const scale = laneOwnS(S.laneVis);
  const ctx = standAt(OWN_X * (1 - scale), ground * (1 - scale), scale);
  if (KU.on) kuAracXf(ground);
  if (JMP.h > 0.05) drawJumpShadow(ground, JMP.h);

  const x = OWN_X + scene.towOff;
  const y = ownAnchorY(ground);
  if (MSN.on && MSN.pk?.vis) drawRollover(MSN, () => msnPlTaklaCiz(x, y, ground, scale, HORIZON));
  else if (KU.on && KU.sp && KU.pk?.on) drawRollover(KU, () => kuPkCiz(x, y, ground, scale));
  else {
    const onRoadY = y + b3ZipY(S.dist, S.speed);
    if (MSN.on) msnOwnPre(x, onRoadY);
    drawCar(x, y);
    if (MSN.on) msnOwnLook(x, onRoadY);
  }
  ctx.restore();
});
