/** What a career level puts along the road. The rules that act on these things are the career's. */

import { drawRadarPost, radarPostX } from '../../../career/lanes/cameraArt';
import { activeLevel, LNS, LS } from '../../../career/state';
import type { Level } from '../../../career/types/level';
import { spdN } from '../../../i18n/units';
import { MPR } from '../../../multiplayer/state';
import { roundRect } from '../../../shell/canvas';
import { fillPath, line, strokePath, verticalGradient } from '../../../shell/draw/shapes';
import { S } from '../../../vehicle/state';
import { keptGradient } from '../../bake';
import { HORIZON, OWN_X } from '../../layout';
import { scene } from '../../state';
import { drawCrossings } from './crossings';
import { inView, levelX, SURFACE } from './placing';
import { drawDropZone, drawFuelPocket, drawParkingBay, drawTaxiStop } from './stops';

const ICE_EDGE = 'rgba(235,248,255,0.75)';
/** A patch is many screens long, so its two cracks repeat at this spacing. */
const CRACKED_SHEET = 220;

const icePaint = keptGradient('ice', () =>
  verticalGradient(HORIZON + SURFACE.top, HORIZON + SURFACE.top + SURFACE.height, [
    [0, 'rgba(120,195,250,0.55)'],
    [1, 'rgba(90,165,235,0.4)'],
  ]),
);

function drawIce(from: number, to: number, horizon: number): void {
  const left = levelX(OWN_X, from);
  const width = levelX(OWN_X, to) - left;
  if (!inView(left, left + width)) return;
  const top = horizon + SURFACE.top;
  roundRect(left, top, width, SURFACE.height, 0);
  fillPath(icePaint());
  strokePath(ICE_EDGE, 1.2);
  for (let x = left; x + CRACKED_SHEET <= left + width; x += CRACKED_SHEET) {
    if (!inView(x, x + CRACKED_SHEET)) continue;
    line(ICE_EDGE, 1, x + 0.25 * CRACKED_SHEET, top + 10, x + 0.45 * CRACKED_SHEET, top + 34);
    line(ICE_EDGE, 1, x + 0.6 * CRACKED_SHEET, top + 42, x + 0.8 * CRACKED_SHEET, top + 68);
  }
}

function drawCameraPosts(level: Level, horizon: number): void {
  if (!level.lanes || !LNS.on || MPR.on) return;
  for (const { a, b, lim } of LS.radar) {
    const x = radarPostX(a, scene.viewDist);
    if (inView(x - 60, x + 60)) drawRadarPost(x, horizon, spdN(lim), S.time, S.dist >= a && S.dist <= b);
  }
}

export function drawLevelObjects(horizon: number): void {
  const level = activeLevel();
  if (!level) return;
  drawDropZone(level, horizon);
  if (level.park) drawParkingBay(level.park, horizon);
  if (level.stations) for (const station of level.stations) drawFuelPocket(station, horizon);
  drawCameraPosts(level, horizon);
  const fare = level.taxi?.fares[LS.fare];
  if (fare) drawTaxiStop(fare, horizon);
  if (level.ice) for (const { a, b } of level.ice) drawIce(a, b, horizon);
  drawCrossings(level, horizon);
}
