/** The driver as a fugitive of the career: he keeps out of the way of civilians, harpoons, and police who brake. */

import { LNS } from '../../src/drive/lanes';
import { trfPos } from '../../src/drive/traffic';
import type { Traffic } from '../../src/drive/types/traffic';
import { KU } from '../../src/missions/cargo/state';
import type { PoliceCar } from '../../src/missions/cargo/types';
import { S } from '../../src/vehicle/state';
import { cab } from './controls';
import { brakingLimit, carryOut, engineRuns, standStill } from './feet';
import { cutLoose, DIRECTLY, type Getaway, getawayStep } from './getaway';

/** A lane that stays free for this long is as good as any, s. */
const SAFE_T = 4;
/** A car's length with a little air, m. */
const CAR = 5.6;
/** A police car this near ahead is about to brake, to this share of its speed. */
const ATTACKS = { within: 30, down: 0.3 };
const BEST_GAIN = 0.25;

const isIn = (lane: number, at: number): boolean => Math.abs(lane - at) < 0.75;

/** Seconds until he would run into a car ahead, or 0 for one beside him. */
function clearOf(car: Traffic, v: number): number {
  const ahead = trfPos(car) - S.dist;
  if (ahead < -CAR) return SAFE_T;
  return Math.max(0, ahead - CAR) / Math.max(0.5, S.speed - v);
}

function clearOfPolice({ tr, st, tgt }: PoliceCar, lane: number): number {
  if (st !== 'kov' || !(isIn(lane, tr.lane) || isIn(lane, tgt))) return SAFE_T;
  const ahead = trfPos(tr) - S.dist;
  return clearOf(tr, ahead < ATTACKS.within ? ATTACKS.down * tr.v : tr.v);
}

function clearFor(lane: number): number {
  let seconds = SAFE_T;
  for (const car of LNS.trf) if (!car.noHit && isIn(lane, car.lane)) seconds = Math.min(seconds, clearOf(car, car.v));
  for (const car of KU.cops) seconds = Math.min(seconds, clearOfPolice(car, lane));
  return seconds;
}

/** The harpoon's aim is fixed when it warns. */
const isAimedAt = (lane: number): boolean => KU.emp?.st === 'tel' && isIn(lane, KU.emp.aimLane);

const worthOf = (lane: number): number => clearFor(lane) - (isAimedAt(lane) ? 2 : 0);

function dodge(): void {
  if (S.laneCd > 0) return;
  let way = 0;
  let best = worthOf(S.lane) + BEST_GAIN;
  for (const dir of [1, -1]) {
    const lane = S.lane + dir;
    if (lane < 0 || lane >= LNS.lanes || clearFor(lane) < 0.35 || worthOf(lane) <= best) continue;
    best = worthOf(lane);
    way = dir;
  }
  if (way) cab.controls.changeLane(way);
}

/** Brakes for whatever he would run into. */
function pace(): number {
  const clear = clearFor(S.lane);
  if (clear < 0.5) return -brakingLimit();
  return clear < 1.2 ? 0 : 50;
}

/** Works the controls for the coming step of an escape. A dawdler only rolls along. */
export function escapeStep(dawdles = false, hands: Getaway = DIRECTLY): void {
  if (KU.oto) {
    getawayStep(dawdles, hands);
    return;
  }
  if (!engineRuns()) return;
  if (dawdles) {
    standStill();
    return;
  }
  dodge();
  cutLoose(hands);
  carryOut({ dir: 1, accel: pace(), shiftAt: 0.95 });
}
