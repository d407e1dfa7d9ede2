/** A finale that the settings leave out: the crew cuts the ropes, and the container spins into the police. */

import { vib } from '../../audio/sfx/haptics';
import { clamp, TAU } from '../../core/math';
import { chance, randomOf, spread } from '../../core/random';
import { onRoad, trfPos } from '../../drive/traffic';
import { _L, _T } from '../../i18n/text';
import { showMsg } from '../../vehicle/message';
import { S } from '../../vehicle/state';
import { CHASE_COL } from '../chase/helpers';
import { gyzM3RelKapi } from '../eventGates';
import { msn3Cruise } from './autopilot';
import { msn3Ropes } from './crew';
import { MSN3_G0 } from './geometry';
import { msn3Ev, msn3Log, msn3Pm } from './log';
import { msn3KonvoyTick } from './lorry';
import { msn3Win } from './outcome';
import { msn3PolGap } from './police/gap';
import { msn3Chime, msn3RopeSnap, msn3Scrape } from './sound/cues';
import { msn3Smoke, msn3Sparks } from './sparks';
import { MSN3 } from './state';
import { MSN3_CFG as C } from './tuning.data';
import type { Convoy, Cop } from './types';

/** The container first swings out by this, within these seconds, and then turns once. */
const SWING_OUT = (25 * Math.PI) / 180;
const SWING_T = 0.5;
/**
 * Seconds between two scraping sounds.
 */
const SCRAPE_EVERY = 0.18;
/**
 * How hard the player's car brakes when it is faster than wished, m/s².
 */
const BRAKING = 9;

function openWindow(): void {
  const gap = msn3PolGap();
  // The nearest police must be neither too close nor too far, and after a missed window the wait
  // until `relNext` has to be over.
  if (gap < C.relWinGap[0] || gap > C.relWinGap[1] || S.time < MSN3.relNext || !gyzM3RelKapi()) return;
  // `t` counts down while `dur` keeps the full length.
  MSN3.relWin = { t: C.relWin, dur: C.relWin };
  msn3Ev('rel_window');
  msn3Pm(_T('📻 ŞİMDİ! Bırak!'), undefined, 2.2);
  msn3Chime();
  vib([40, 40, 80]);
}

/** Offers the moment to cut the ropes, again and again. */
export function releaseWindow(dt: number): void {
  const { relWin } = MSN3;
  if (!relWin) {
    openWindow();
    return;
  }
  relWin.t -= dt;
  if (relWin.t > 0) return;
  MSN3.relWin = null;
  MSN3.relMissed++;
  // The wait starts when the window closes, not when it opened.
  MSN3.relNext = S.time + C.relRetry;
  showMsg(_L('pencere kaçtı — 15 s sonra tekrar'), CHASE_COL.warn, 2);
  msn3Ev('rel_missed');
}

const copNose = ({ tr }: Cop): number => trfPos(tr) + C.carLen;

/** The lane of the foremost police car. */
function targetLane(K: Convoy): number {
  // Noses are compared, and of two that are level the earlier in the list stays. Without police
  // the container keeps to its own lane.
  const foremost = MSN3.cops.reduce<Cop | null>(
    (best, cop) => (best && copNose(best) >= copNose(cop) ? best : cop),
    null,
  );
  return Math.round(foremost ? foremost.tr.lane : K.dLaneVis);
}

/**
 * The neighbouring lane away from `from` is tried first, then the one on the other side; if
 * neither will do, the player stays. From lane 1 with the container also bound for lane 1, it
 * tries 0 and then 2.
 */
function escapeLane(from: number): number {
  const own = Math.round(S.laneVis);
  const away = from >= own ? -1 : 1;
  return [own + away, own - away].find((lane) => onRoad(lane) && lane !== from) ?? own;
}

function msn3ReleaseStart(K: Convoy): void {
  // Both lanes are chosen once, at the cut, so police that move afterwards don't change where the
  // container goes.
  const lane = targetLane(K);
  MSN3.ph = 'release';
  MSN3.relWin = null;
  MSN3.press = null;
  msn3Log('release');
  Object.assign(K, {
    free: true,
    freeV0: K.v,
    ropes: msn3Ropes(0),
    spinOn: 1,
    spin: 0,
    relT: 0,
  } satisfies Partial<Convoy>);
  // `dl0` keeps the container's lane at the cut. `dLaneVis` moves during the finale, so it
  // couldn't tell the direction of the turn for long.
  MSN3.rel = { t: 0, lane, pLane: escapeLane(lane), crash: 0, dl0: K.dLaneVis, said: false };
  msn3RopeSnap();
  vib([60, 40, 60]);
  showMsg(_L('🪝 HALATLAR KOPTU!'), CHASE_COL.caution, 1.4);
  msn3Sparks(14, 0, -20);
  MSN3.shk = 0.9;
}

/** True when it has cut the ropes. */
export function msn3ReleasePress(): boolean {
  if (!C.relOn || !MSN3.on || MSN3.ph !== 'pull' || !MSN3.relWin || !MSN3.K) return false;
  msn3ReleaseStart(MSN3.K);
  return true;
}

/**
 * The player's steering is overridden in each tick: he is sent to the escape lane and held at 2
 * m/s above the container's speed. If he is faster, he brakes, but not below that speed.
 */
function drivePlayer(K: Convoy, lane: number, dt: number): void {
  S.lane = lane;
  S.laneQ = 0;
  const wish = K.v + 2;
  msn3Cruise(wish, dt);
  if (S.speed <= wish) return;
  S.speed = Math.max(wish, S.speed - BRAKING * dt);
  S.brake = 1;
  S.gas = 0;
}

function turn(K: Convoy, t: number, sense: number): void {
  if (t < SWING_T) K.kont = SWING_OUT * Math.sin(((t / SWING_T) * Math.PI) / 2) * sense;
  else {
    // `spin` is the share of the one full turn, from 0 to 1 over `relSpinT`, and it stays at 1
    // afterwards.
    K.spin = Math.min(1, (t - SWING_T) / C.relSpinT);
    K.kont = K.spin * TAU * sense;
  }
  // A wobble on top of the turn, which fades to nothing as the finale ends.
  K.rot = 0.09 * Math.sin(5 * t) * Math.max(0, 1 - t / C.relCineT);
}

function scrape(K: Convoy, dt: number): void {
  // The chance grows with the frame's length, so the sparks come about 30 times a second at any
  // usual frame rate.
  if (K.v > 1 && chance(30 * dt)) msn3Sparks(2, randomOf(MSN3_G0.dorse.tekerler).x + spread(5), 0);
  if (K.v > 1 && chance(12 * dt)) msn3Smoke(spread(30) - 40, -10);
  MSN3.scrT -= dt;
  if (K.v <= 2 || MSN3.scrT > 0) return;
  MSN3.scrT = SCRAPE_EVERY;
  msn3Scrape();
}

export function msn3ReleaseTick(dt: number): void {
  const { rel, K } = MSN3;
  if (!rel || !K) return;
  rel.t += dt;
  K.relT = rel.t;
  drivePlayer(K, rel.pLane, dt);
  const reach = C.relLat * dt;
  // The container slides towards its target by at most `relLat` lanes a second. The lane is worked
  // out before the convoy's tick and written after it, so it holds whatever that tick does to the
  // lane.
  const lane = clamp(rel.lane, K.dLaneVis - reach, K.dLaneVis + reach);
  msn3KonvoyTick(dt);
  K.dLaneVis = K.dorse.lane = lane;
  // A target with a higher lane number than at the cut turns it in the negative sense; a lower or
  // equal one in the positive.
  turn(K, rel.t, rel.lane > rel.dl0 ? -1 : 1);
  scrape(K, dt);
  if (!rel.said && rel.t > 0.8) {
    rel.said = true;
    showMsg(_L('🚛 DORSE POLİSİN ÖNÜNE!'), CHASE_COL.caught, 1.6);
  }
  if (rel.t >= C.relCineT) msn3Win();
}
