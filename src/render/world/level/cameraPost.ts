/** A speed camera's post, with the limit that it watches. */

import { box, disc, plate, radialGradient, standAt } from '../../../shell/draw/shapes';
import { label } from '../../../shell/draw/text';
import { boldFont, font } from '../../../shell/fonts';
import { OWN_X, PXM } from '../../../shell/raceLayout';
import { down, evenly, fillRounded, signalLamp } from '../../hud/materials';
import { giSonra } from '../../lights/lampQueue';
import { dayProp } from '../../scenery/props';
import { paintBoard, paintPost, SIGN_BLUE, SIGN_INK, SIGN_WHITE, shining } from './furniture';

const HOUSING = { x: -30, y: -88, w: 27, h: 17 };
const LIMIT = { y: -50, radius: 15 };

const drawPost = dayProp([-35, -92, 14, 6], () => {
  paintPost(0, 2, 88, 3.6);
  box('#59616e', -6, -82, 6, 4);
  fillRounded(HOUSING, 2.5, down(HOUSING, evenly('#f1f4f8', '#b5bdc8', '#6b7584')));
  plate('#39414e', HOUSING.x - 4, HOUSING.y - 2, HOUSING.w + 4, 3, 1.5);
  disc(SIGN_INK, -22, -79, 5);
  disc(radialGradient(-23, -80, 0, 4, evenly('#bfe3ff', '#22508c', '#0b1526')), -22, -79, 3.4);
  plate('#f5efcf', -14, -78, 8, 4.5, 1);
});

const drawSigns = shining([-17, -67, 17, -16], () => {
  disc('#2a303a', 0.7, LIMIT.y + 0.7, LIMIT.radius);
  disc(SIGN_WHITE, 0, LIMIT.y, LIMIT.radius);
  disc('#d92b2b', 0, LIMIT.y, LIMIT.radius - 0.7);
  disc(SIGN_WHITE, 0, LIMIT.y, LIMIT.radius - 3.8);
  paintBoard({ x: -11, y: -33, w: 22, h: 15 }, SIGN_BLUE);
  label('📸', 0, -25.5, font(9), '#fff');
});

const drawRecordingLamp = shining([-17, -92, -1, -76], () => signalLamp(-9, -83.5, 2.2, '#ff2d1f', true));

/** By limit: its figures, to be written when the sign has been drawn. */
const FIGURES: (() => void)[] = [];

/** The post with its foot at (x, y); its lamp blinks faster while the player is in its zone (`hot`). */
export function drawRadarPost(x: number, y: number, limit: number, t: number, hot: boolean): void {
  const ctx = standAt(x, y);
  drawPost(0, 0);
  drawSigns();
  FIGURES[limit] ??= () => label(String(limit), 0, LIMIT.y + 0.8, boldFont(14), SIGN_INK, 'center', 19);
  giSonra(FIGURES[limit]);
  if (Math.sin(t * (hot ? 14 : 4)) > 0) drawRecordingLamp();
  ctx.restore();
}

/** The x of a roadside post at a distance. */
export const radarPostX = (distance: number, viewDist: number): number => OWN_X + (distance - viewDist) * PXM;
