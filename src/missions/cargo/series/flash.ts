/** The player flashes his headlights: the civilian ahead swerves, and the police don't see him in time. */

import { chance } from '../../../core/random';
import { kuEv } from '../../../crash3d/state';
import { LNS } from '../../../drive/lanes';
import { onRoad, trfPos } from '../../../drive/traffic';
import type { Traffic } from '../../../drive/types/traffic';
import { S } from '../../../vehicle/state';
import { KU } from '../state';
import { kuSpYvUygun } from './civilians';
import { kuSpSelGorunur } from './controls';
import { KC_SEL as K } from './tuning.data';
import type { Flashed, FugitiveRun } from './types';

/**
 * While he changes lanes both count: laneVis 1.4 with S.lane 2 takes in cars in lane 1 and in lane
 * 2.
 */
const isPlayersLane = ({ lane }: Traffic): boolean =>
  Math.abs(lane - S.laneVis) < 0.6 || Math.round(lane) === Math.round(S.lane);

/** The nearest civilian ahead of him who hasn't been flashed at. */
export function kuSpSelHedef({ kcSel }: FugitiveRun): Traffic | null {
  let nearest: Traffic | null = null;
  let distance = K.menzil;
  for (const car of LNS.trf) {
    const ahead = trfPos(car) - S.dist;
    // An entry in kcSel outlasts the swerve, so the same car isn't picked again until kuSpSelTick
    // deletes it.
    if (ahead <= 0.5 || ahead >= distance || !isPlayersLane(car) || kcSel.has(car) || !kuSpYvUygun(car)) continue;
    nearest = car;
    distance = ahead;
  }
  return nearest;
}

/** The civilian who has seen the flash, if any. */
export function kuSpSelBas(): Traffic | null {
  const run = KU.sp;
  if (!run || !kuSpSelGorunur() || S.time - run.selT < K.cd) return null;
  // The pause starts before a target is sought, so a flash that reaches nobody uses it up too.
  run.selT = S.time;
  const target = kuSpSelHedef(run);
  if (!target) return null;
  run.kcSel.set(target, { t: 0, st: 0, org: Math.round(target.lane), hed: null, yon: 0, vT: 0 });
  kuEv('sp:sel');
  return target;
}

/**
 * Both limits are exclusive: with front 10 and rear 5, a car at -4 overlaps and one at -5 doesn't.
 */
const overlaps = (ahead: number, front: number, rear: number): boolean => ahead < front && ahead > -rear;

/** Whether he can swerve into a lane. The police don't count. */
export function kuSpSelSeritOk(car: Traffic, lane: number, position: number): boolean {
  if (!onRoad(lane)) return false;
  const playerIsThere = Math.abs(S.laneVis - lane) < 0.9 || Math.round(S.lane) === lane;
  if (playerIsThere && overlaps(S.dist - position, K.oyOn, K.oyArka)) return false;
  for (const other of LNS.trf) {
    if (other === car || other.ku || other.noHit) continue;
    // A swerving car blocks the lane it is in and the one it heads for. Before it has chosen, hed
    // is null and its own lane is used.
    const heading = KU.sp?.kcSel.get(other)?.hed ?? other.lane;
    const isThere = Math.abs(other.lane - lane) < 0.9 || Math.abs(heading - lane) < 0.9;
    if (isThere && overlaps(trfPos(other) - position, K.sivOn, K.sivArka)) return false;
  }
  return true;
}

function chooseSide(car: Traffic, flashed: Flashed): void {
  const position = trfPos(car);
  flashed.yon = chance(0.5) ? 1 : -1;
  const { org, yon } = flashed;
  const lane = [org + yon, org - yon].find((each) => kuSpSelSeritOk(car, each, position));
  // With both sides taken he goes straight to state 3: he stays in his lane, and kuSpSelKor
  // doesn't hide him from the police.
  flashed.st = lane === undefined ? 3 : 1;
  flashed.hed = lane ?? null;
}

function swerve(car: Traffic, flashed: Flashed, dt: number): void {
  const left = (flashed.hed ?? car.lane) - car.lane;
  if (Math.abs(left) > K.hiz * dt) {
    car.lane += Math.sign(left) * K.hiz * dt;
    return;
  }
  car.lane += left;
  flashed.st = 2;
  // The kor seconds count from this moment, so a long swerve doesn't shorten them.
  flashed.vT = flashed.t;
}

export function kuSpSelTick(run: FugitiveRun, dt: number): void {
  for (const car of LNS.trf) {
    const flashed = run.kcSel.get(car);
    if (!flashed) continue;
    flashed.t += dt;
    if (flashed.st === 0 && flashed.t >= K.gecik) chooseSide(car, flashed);
    else if (flashed.st === 1) swerve(car, flashed, dt);
    else if (flashed.st === 2 && flashed.t >= flashed.vT + K.kor) flashed.st = 3;
    // Here t counts from the flash, not from the arrival. Deletion also waits for state 3, so a
    // swerve that takes long isn't cut off.
    if (flashed.st === 3 && flashed.t > K.gecik + K.kor + K.unut) run.kcSel.delete(car);
  }
}

/** The police don't see him. */
export function kuSpSelKor(car: Traffic): boolean {
  // State 0 is left out: during the delay before he swerves he is still seen.
  const state = KU.sp?.kcSel.get(car)?.st;
  return state === 1 || state === 2;
}
