/** Lorries follow what is slower, cars overtake lorries, and the player cannot steer through a lorry's side. */

import { thunk } from '../../audio/sfx/chimes';
import { guard } from '../../core/guard';
import { clamp } from '../../core/math';
import { LNS } from '../../drive/lanes';
import { MPR } from '../../drive/netRace';
import { onRoad, placeTraffic, trfPos } from '../../drive/traffic';
import type { Traffic } from '../../drive/types/traffic';
import { impactFx } from '../../render/fx/debris/impact';
import { TIR_TRF } from '../../render/roadUsers.data';
import { shakeAtLeast } from '../../vehicle/motion';
import { S } from '../../vehicle/state';

/** Gaps to the vehicle ahead, m: within `near` one brakes, within `touching` one takes its speed; beyond `clear` one is free. */
const GAP = { near: 10, touching: 3, clear: 20 };
/** m/s² */
const BRAKING = 6;
const RECOVERY = 3;
/** The room that an overtaking car leaves behind itself and ahead of the lorry, m. */
const ROOM = { behindForPlayer: 30, aheadForPlayer: 20, forTraffic: 14 };
/** Seconds between two pushes from one lorry's side. */
const PUSH_PAUSE = 0.6;

/** Whether two lanes are the same (aynı), as far as a driver cares. */
const tirAyni = (a: number, b: number): boolean => Math.abs(a - b) < 0.6;
const isLorry = (entry: Traffic): boolean => entry.tir > 0;
const frontOf = (entry: Traffic): number => trfPos(entry) + entry.len;
const setSpeed = (entry: Traffic, speed: number): void => placeTraffic(entry, trfPos(entry), speed);

function drivesItself(entry: Traffic): boolean {
  return !(entry.q || entry.siren || entry.cop || entry.msn || entry.msn3 || entry.noHit || entry.wreck);
}

function moveSideways(entry: Traffic, target: number, dt: number): void {
  const step = TIR_TRF.sollaHiz * dt;
  entry.lane = clamp(target, entry.lane - step, entry.lane + step);
  if (entry.lane === target) entry.lnT = null;
}

/** The nearest vehicle ahead in the lane, of the pairs with a lorry in them: cars pass through cars. */
function leaderOf(entry: Traffic): Traffic | null {
  const position = trfPos(entry);
  let leader: Traffic | null = null;
  for (const other of LNS.trf) {
    if (other === entry || other.noHit || !(entry.tir || other.tir) || !tirAyni(entry.lane, other.lane)) continue;
    if (trfPos(other) > position && (!leader || trfPos(other) < trfPos(leader))) leader = other;
  }
  return leader;
}

function laneIsFree(lane: number, entry: Traffic, leader: Traffic): boolean {
  if (lane < (LNS.asp?.lo ?? 0) || lane > (LNS.asp?.hi ?? LNS.lanes - 1)) return false;
  const from = trfPos(entry);
  const to = frontOf(leader);
  const playerAlongside = S.dist > from - ROOM.behindForPlayer && S.dist < to + ROOM.aheadForPlayer;
  if (playerAlongside && Math.abs(S.laneVis - lane) < 0.8) return false;
  for (const other of LNS.trf) {
    if (other === entry || !(tirAyni(other.lane, lane) || other.lnT === lane)) continue;
    if (frontOf(other) > from - ROOM.forTraffic && trfPos(other) < to + ROOM.forTraffic) return false;
  }
  return true;
}

function tryOvertaking(entry: Traffic, leader: Traffic, cruise: number): void {
  const nearer = Math.round(entry.lane) - 1;
  const lane = laneIsFree(nearer, entry, leader) ? nearer : nearer + 2;
  if (!laneIsFree(lane, entry, leader)) return;
  entry.lnT = lane;
  entry.tkT = 0;
  setSpeed(entry, Math.min(cruise, entry.v + 2));
}

function drive(entry: Traffic, dt: number): void {
  if (entry.lnT !== null) moveSideways(entry, entry.lnT, dt);
  const leader = leaderOf(entry);
  const gap = leader ? trfPos(leader) - frontOf(entry) : Number.POSITIVE_INFINITY;
  const cruise = entry.vc ?? entry.v;
  if (!leader || gap >= GAP.near || cruise <= leader.v + 0.3) {
    entry.tkT = 0;
    if (entry.v < cruise && gap > GAP.clear) setSpeed(entry, Math.min(cruise, entry.v + RECOVERY * dt));
    return;
  }
  entry.vc = cruise;
  entry.tkS = S.time;
  entry.tkT += dt;
  setSpeed(entry, gap < GAP.touching ? leader.v : Math.max(leader.v, entry.v - BRAKING * dt));
  if (!entry.tir && entry.lnT === null && entry.tkT > TIR_TRF.sollaBekle) tryOvertaking(entry, leader, cruise);
}

/** Following and overtaking among lorries and the cars behind them. */
export function tirTrfTick(dt: number): void {
  if (MPR.on || !LNS.trf.some(isLorry)) return;
  for (const entry of LNS.trf) if (drivesItself(entry)) drive(entry, dt);
}

/** True when the player touches this lorry's side and that has been dealt with. */
export function tirYanTemas(lorry: Traffic, gap: number): boolean {
  if (S.flashT > 0 || gap <= 1 - lorry.len || gap > -1) return false;
  if (S.time - lorry.yanT < PUSH_PAUSE) return true;
  lorry.yanT = S.time;
  const lane = Math.round(lorry.lane);
  const side = S.laneVis >= lorry.lane ? 1 : -1;
  const back = onRoad(lane + side) ? lane + side : lane - side;
  if (onRoad(back)) S.lane = back;
  S.speed = Math.min(S.speed, Math.max(lorry.v, 0.85 * S.speed));
  shakeAtLeast(0.8);
  guard(impactFx, 0.5);
  guard(thunk);
  return true;
}
