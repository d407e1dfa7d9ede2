/** Speed and gear, at the top right of the road. */

import { _L } from '../../i18n/text';
import { spdN } from '../../i18n/units';
import { R } from '../../shell/canvas';
import { framed } from '../../shell/draw/panels';
import { plate } from '../../shell/draw/shapes';
import { caption } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { keptPicture } from '../../shell/keptPicture';
import { shell } from '../../shell/state';
import { KMH_PER_MS } from '../../vehicle/constants';
import { S } from '../../vehicle/state';
import { drawSpeedo } from '../hooks';
import { ROAD_Y } from '../layout';
import { GLASS, GREY, LIGHT, ORANGE, OUTLINE, TEAL, TRACK, YELLOW } from './style';

export const SPEEDO_BOX = R(() => ({ x: shell.DW - 158, y: ROAD_Y + 14, w: 144, h: 66 }));
export const GEAR_BOX = R(() => ({ x: shell.DW - 212, y: ROAD_Y + 14, w: 44, h: 66 }));
const BAR_W = 124;
const FULL_BAR_KMH = 120;

const drawSpeedBox = keptPicture(SPEEDO_BOX, () => {
  const { x, y } = SPEEDO_BOX;
  framed(SPEEDO_BOX, 10, GLASS, OUTLINE, 1.5);
  caption(_L('km/s'), x + 102, y + 42, font(11), GREY, 'left', 38);
  plate(TRACK, x + 10, y + 50, BAR_W, 8, 4);
});

const drawGearBox = keptPicture(GEAR_BOX, () => {
  const { x, y, w } = GEAR_BOX;
  framed(GEAR_BOX, 10, GLASS, S.grindFlash > 0 ? ORANGE : OUTLINE, 1.5);
  caption(S.gear, x + w / 2, y + 42, boldFont(30), S.gear === 'N' ? GREY : YELLOW);
  caption(_L('VİTES'), x + w / 2, y + 58, font(9), GREY, 'center', 38);
});

drawSpeedo.define(function drawSpeedo(): void {
  const { x, y } = SPEEDO_BOX;
  const kmh = Math.abs(S.speed) * KMH_PER_MS;
  drawSpeedBox();
  caption(String(spdN(kmh)), x + 96, y + 42, boldFont(34), LIGHT, 'right');
  if (S.gear === 'R' && S.speed < -0.05) caption(_L('GERİ'), x + 102, y + 24, boldFont(10), ORANGE, 'left', 38);
  plate(TEAL, x + 10, y + 50, BAR_W * Math.min(1, kmh / FULL_BAR_KMH), 8, 4);
  drawGearBox(S.gear, S.grindFlash > 0);
});
