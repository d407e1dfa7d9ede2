/** Speed and gear, at the top right of the road. */

import { _L } from '../../i18n/text';
import { spdN } from '../../i18n/units';
import { R } from '../../shell/canvas';
import type { Ink } from '../../shell/draw/shapes';
import { polygon } from '../../shell/draw/shapes';
import { caption, lettered } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { drawPartOf, keptPicture } from '../../shell/keptPicture';
import { ROAD_Y } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { KMH_PER_MS } from '../../vehicle/constants';
import { S } from '../../vehicle/state';
import { across, casting, evenly, glassPanel } from './materials';
import { LEGEND, ORANGE, TEAL, TRACK, YELLOW } from './style';

export const SPEEDO_BOX = R(() => ({ x: shell.DW - 158, y: ROAD_Y + 14, w: 144, h: 66 }));
/**
 * Ends 10 pixels left of SPEEDO_BOX, with the same top and height, so a change to one box's place
 * usually concerns the other.
 */
export const GEAR_BOX = R(() => ({ x: shell.DW - 212, y: ROAD_Y + 14, w: 44, h: 66 }));
const BAR = R(() => ({ x: SPEEDO_BOX.x + 10, y: SPEEDO_BOX.y + 49, w: 124, h: 9 }));
/**
 * Beyond this speed the bar stays full while the number goes on rising.
 */
const FULL_BAR_KMH = 120;
const SEGMENTS = 24;

function paintSegments(paint: Ink): void {
  const pitch = BAR.w / SEGMENTS;
  const foot = BAR.y + BAR.h;
  // The pitch is 124 / 24, about 5.17, and its sum is inexact. Stopping a pixel early prevents a
  // 25th segment when x lands just short of the end. Each segment leans 1.6 to the right at its
  // top and leaves a gap of 1.4.
  for (let x = BAR.x; x < BAR.x + BAR.w - 1; x += pitch) {
    polygon(paint, [x + 1.6, BAR.y, x + pitch + 0.2, BAR.y, x + pitch - 1.4, foot, x, foot]);
  }
}

/**
 * Holds only what does not depend on the speed; the number and the lit part of the bar are laid
 * over it by drawSpeedo.
 */
const drawSpeedBox = keptPicture(SPEEDO_BOX, () => {
  const { x, y } = SPEEDO_BOX;
  glassPanel(SPEEDO_BOX, 10);
  caption(_L('km/s'), x + 102, y + 41, boldFont(12), LEGEND, 'left', 36);
  paintSegments(TRACK);
});

const drawFullBar = keptPicture(BAR, () => paintSegments(across(BAR, evenly('#2aa79f', TEAL, '#c4fff9'))));

/**
 * The painter reads the gear and the grind flash from S itself, and drawSpeedo passes the same two
 * at the call. Whatever else is read here belongs in that call too, or the kept picture may go
 * stale.
 */
const drawGearBox = keptPicture(GEAR_BOX, () => {
  const { x, y, w } = GEAR_BOX;
  const neutral = S.gear === 'N';
  glassPanel(GEAR_BOX, 10, S.grindFlash > 0 ? ORANGE : undefined);
  casting(neutral ? '#000' : '#ff9f1a', 8, 0, () =>
    caption(S.gear, x + w / 2, y + 41, boldFont(38), neutral ? LEGEND : YELLOW),
  );
  caption(_L('VİTES'), x + w / 2, y + 57, boldFont(10), LEGEND, 'center', 36);
});

const kmhShown = (): number => Math.abs(S.speed) * KMH_PER_MS;

function writeSpeed(): void {
  const { x, y } = SPEEDO_BOX;
  // Right-aligned, so further digits grow to the left and never push into the unit, which starts 6
  // pixels further right.
  caption(String(spdN(kmhShown())), x + 96, y + 41, boldFont(40), '#fff', 'right');
  if (S.gear === 'R' && S.speed < -0.05) caption(_L('GERİ'), x + 102, y + 24, boldFont(10), ORANGE, 'left', 38);
}

export function drawSpeedo(): void {
  const kmh = kmhShown();
  drawSpeedBox();
  lettered(writeSpeed);
  // Uncovers the lit bar from the left: 60 km/h shows 62 of its 124 pixels. It must follow
  // drawSpeedBox, whose panel would otherwise cover it.
  drawPartOf(drawFullBar, BAR.x, BAR.y - 1, BAR.w * Math.min(1, kmh / FULL_BAR_KMH), BAR.h + 2);
  drawGearBox(S.gear, S.grindFlash > 0);
}
