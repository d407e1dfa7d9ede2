/** The game as the thief's brain gets to see it. */

import { LNS } from '../../../drive/lanes';
import { trfPos } from '../../../drive/traffic';
import { S } from '../../../vehicle/state';
import { inTheWay, msnGap, thiefLives } from '../helpers';
import { MSN } from '../state';
import { MSN_CFG } from '../tuning';
import type { ChaseCar } from '../types';
import type { Civilian, Situation } from './mind';

/** A slower car within this many metres boxes the player in. */
const BOXED_IN = 50;

// biome-ignore format: one concern a line
const seen: Situation = {
  dt: 0, t: 0, ph: 'off', avg: 0, vP: 0, vL: 0, vT: 0, gap: 0,
  lane: 0, laneF: 0, tgt: null, pLane: 0, pTgt: 0, lanes: 0, civ: [],
  aligned: 0, sqBar: 0, cut: false, pBlock: false, lives: 0, arm: false, vCap: null,
};

/** The civilians, from a position. Always the same list. */
export function msnCivs(position: number): Civilian[] {
  const list = seen.civ;
  let count = 0;
  for (const car of LNS.trf) {
    if (car.msn) continue;
    list[count] ??= { lane: 0, rel: 0, v: 0 };
    const entry = list[count++];
    entry.lane = Math.round(car.lane);
    entry.rel = trfPos(car) - position;
    entry.v = car.v;
  }
  list.length = count;
  return list;
}

/** The player is not driving the car on. */
export const msnPowerCut = (): boolean => S.gas < 0.1 || S.clutch > 0.3 || S.gear === 'N' || S.brake > 0.2;

export function msnPlayerBlocked(): boolean {
  for (const car of LNS.trf) {
    if (!inTheWay(car) || Math.abs(car.lane - S.laneVis) >= 0.6 || car.v >= S.speed + 2) continue;
    const room = trfPos(car) - S.dist - MSN_CFG.carLen;
    if (room > 0 && room < BOXED_IN) return true;
  }
  return false;
}

/** Always the same record. */
export function situationOf(thief: ChaseCar, dt: number): Situation {
  seen.dt = dt;
  seen.t = MSN.t;
  seen.ph = MSN.ph;
  seen.avg = MSN.avg;
  seen.vP = Math.max(0, S.speed);
  seen.vL = MSN.vL;
  seen.vT = thief.v;
  seen.gap = msnGap();
  seen.lane = Math.round(thief.lane);
  seen.laneF = thief.lane;
  seen.tgt = thief.tgt;
  seen.pLane = S.laneVis;
  seen.pTgt = S.lane;
  seen.lanes = LNS.lanes;
  seen.civ = msnCivs(trfPos(thief));
  seen.aligned = MSN.okT;
  seen.sqBar = MSN.sqBar;
  seen.cut = msnPowerCut();
  seen.pBlock = msnPlayerBlocked();
  seen.lives = thiefLives();
  seen.arm = MSN.spk?.st === 'arm';
  seen.vCap = null;
  return seen;
}
