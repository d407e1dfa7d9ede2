/** The driver's choice of lane. */

import { clamp } from '../../src/core/math';
import { CAR_LENGTH, LNS } from '../../src/drive/lanes';
import { trfPos } from '../../src/drive/traffic';
import type { Traffic } from '../../src/drive/types/traffic';
import { spLaneDolu } from '../../src/physics/lanes/laneChange';
import { S } from '../../src/vehicle/state';
import { cab } from './controls';

/** Traffic further off than this is not worth a lane change, s. */
const HORIZON = 9;
/** A lane that is only crossed must stay free this long, s. */
const CROSSING_T = 0.5;

/** The nearest vehicle that the car could run into in a lane. */
export function obstacleIn(lane: number): Traffic | null {
  let nearest: Traffic | null = null;
  for (const entry of LNS.trf) {
    if (entry.cop || entry.noHit || Math.abs(entry.lane - lane) > 0.9 || trfPos(entry) < S.dist - 1) continue;
    if (!nearest || trfPos(entry) < trfPos(nearest)) nearest = entry;
  }
  return nearest;
}

/** Seconds until the car, at a speed, would be held up in a lane. */
function freeFor(lane: number, speed: number): number {
  const ahead = obstacleIn(lane);
  if (!ahead) return HORIZON;
  return clamp((trfPos(ahead) - S.dist - CAR_LENGTH) / Math.max(0.01, speed - ahead.v), 0, HORIZON);
}

/** Moves one lane towards the one that stays free the longest, at the speed that the driver would like to go. */
export function steer(cruise: number): void {
  if (!LNS.on || S.laneCd > 0 || S.speed < 3) return;
  const speed = Math.min(cruise, S.speed + 8);
  const { lo, hi } = LNS.asp ?? { lo: 0, hi: LNS.lanes - 1 };
  let best = freeFor(S.lane, speed) + 0.3;
  let way = 0;
  for (const dir of [1, -1]) {
    for (let lane = S.lane + dir; lane >= lo && lane <= hi && !spLaneDolu(lane); lane += dir) {
      const worth = freeFor(lane, speed) - 0.1 * Math.abs(lane - S.lane);
      if (worth > best) {
        best = worth;
        way = dir;
      }
      if (freeFor(lane, S.speed) < CROSSING_T) break;
    }
  }
  if (way) cab.controls.changeLane(way);
}
