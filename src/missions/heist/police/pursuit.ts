/** How a police car hunts the container: how fast, in which lane, and round what. */

import { LNS } from '../../../drive/lanes';
import { onRoad, trfPos } from '../../../drive/traffic';
import { PXM } from '../../../shell/raceLayout';
import { S } from '../../../vehicle/state';
import { msn3Ekip } from '../crew';
import { msn3DorseRear } from '../geometry';
import { msn3Ev } from '../log';
import { msn3Hit } from '../outcome';
import { msn3Kv } from '../rating';
import { msn3CivAhead, msn3LaneFree } from '../road';
import { msn3Sparks } from '../sparks';
import { MSN3 } from '../state';
import { MSN3_CFG as C } from '../tuning.data';
import type { Convoy, Cop } from '../types';
import { msn3WreckAhead, playerSpeed, sameLane, scaling } from './cars';
import { msn3CopCrash } from './crash';
import type { Wish } from './cutIn';

/** The lanes beside the load that a car tries in turn; the second car of two begins on the other side. */
const AROUND_LOAD = [
  [-1, 1, -2, 2],
  [1, -1, 2, -2],
];
/** Other police cars within this share out the lanes, m. */
const COLLEAGUES = 25;
/** So far ahead a civilian and a wreck count; a car that may not change lane brakes from `brakes` on, m. */
const SIGHT = { civilian: 35, wreck: 40, brakes: 14 };
/** The room that a lane change needs, m; and the pauses after one, s. */
const ROOM = { ahead: 50, behind: 15 };
const PAUSE = { dodge: 0.8, choice: 0.6 };
/** A wreck this near (m) that is so much slower (m/s) can't be avoided any more. */
const CHAIN = { gap: 0.4, closing: 2 };
/** From so many seconds into the pull on, a slow crew is overtaken faster. */
const SLOW_CREW_FROM = 6;
const STUMBLE_EVERY = 2.5;
/** Running into the player: from which closing speed (m/s), how often (s), and how much faster it makes him. */
const BUMP = { closing: 2, every: 2, push: 1 };

/** The top speed of the police: the crew's, or a little more than the load's. */
export function topSpeed(K: Convoy): number {
  const { ok, s, p } = scaling();
  return Math.max(C.polCapK * (MSN3.vT || MSN3.vL), C.polCapRel > 0 && ok ? K.v + C.polCapRel * s * p : 0);
}

/** Before the hook they hold back. */
export function trail(cop: Cop, position: number, wish: Wish): void {
  const second = cop.i % 2;
  const place = S.dist - msn3Kv('polBehind') - 14 * second;
  wish.v = playerSpeed() + Math.max(-8, Math.min(6, 0.3 * (place - position)));
  wish.lane = Math.min(LNS.lanes - 1, 1 + second);
}

function closingSpeed(cop: Cop, gap: number): number {
  const { s, p } = scaling();
  let closing = 0;
  for (let row = 0; row < C.polClose.length; row++) {
    const [from, speed] = C.polClose[row];
    const weight = s ** C.polCloseW[row];
    closing = speed * weight * p;
    if (gap >= from * weight) break;
  }
  return closing * (cop.atak && C.copAtak ? C.copAtakClose : 1);
}

function huntingSpeed(cop: Cop, K: Convoy, position: number): number {
  const closing = closingSpeed(cop, msn3DorseRear() - position - C.carLen);
  if (MSN3.ph !== 'pull') return Math.max(playerSpeed(), K.v) + closing;
  const lag = MSN3.pullT > SLOW_CREW_FROM ? Math.max(0, C.polSlowRef * topSpeed(K) - playerSpeed()) : 0;
  return K.v + closing + C.polSlowK * lag;
}

/** Another police car near by is in a lane, or on its way there. */
function isTaken(lane: number, self: Cop, position: number): boolean {
  for (const cop of MSN3.cops) {
    if (cop === self || cop.crashed || cop.tgt !== lane) continue;
    if (Math.abs(trfPos(cop.tr) - position) < COLLEAGUES) return true;
  }
  return false;
}

/** A lane beside the load. A "pocket" car prefers the bot's, where no swing reaches it. */
function preferredLane(cop: Cop, K: Convoy, position: number): number {
  const home = Math.round(K.dLaneVis);
  if (cop.pocket) {
    for (const { tr } of MSN3.bots) {
      const lane = Math.round(tr.lane);
      const apart = Math.abs(lane - home);
      if (apart !== 1 && apart !== 2) continue;
      if (!isTaken(lane, cop, position)) return lane;
      break;
    }
  }
  for (const step of AROUND_LOAD[cop.i % 2]) {
    if (onRoad(home + step) && !isTaken(home + step, cop, position)) return home + step;
  }
  return home;
}

/** The free lane nearest to the preferred one; −1 if there is none. */
function wayRound(cop: Cop, K: Convoy, position: number, preferred: number): number {
  let best = -1;
  for (let lane = 0; lane < LNS.lanes; lane++) {
    if (best >= 0 && Math.abs(lane - preferred) >= Math.abs(best - preferred)) continue;
    if (sameLane(lane, K.dLaneVis) || isTaken(lane, cop, position)) continue;
    if (msn3LaneFree(lane, position, ROOM.ahead, ROOM.behind, cop.tr)) best = lane;
  }
  return best;
}

/** What is in the way: how far ahead, m, and how fast. The record is the same at every call. */
const obstacle = { away: 0, v: 0 };

function obstacleAhead({ tr }: Cop, wreck: Cop | null, position: number): typeof obstacle | null {
  const civilian = msn3CivAhead(tr, tr.lane, position, SIGHT.civilian);
  obstacle.away = civilian ? trfPos(civilian) - position : Number.POSITIVE_INFINITY;
  obstacle.v = civilian?.v ?? 0;
  if (wreck && trfPos(wreck.tr) - position < obstacle.away) {
    // The driver needs a moment to see that it has crashed.
    if (wreck.crashT < C.copReactT) return null;
    obstacle.away = trfPos(wreck.tr) - position;
    obstacle.v = 0;
  }
  return Number.isFinite(obstacle.away) ? obstacle : null;
}

function chooseLane(cop: Cop, K: Convoy, wreck: Cop | null, position: number, wish: Wish): void {
  const { tr } = cop;
  const ahead = obstacleAhead(cop, wreck, position);
  if (cop.lcCd > 0) {
    if (ahead && ahead.away < SIGHT.brakes) wish.v = Math.min(wish.v, ahead.v);
    return;
  }
  const preferred = preferredLane(cop, K, position);
  if (ahead && ahead.v < tr.v + 1) {
    const lane = wayRound(cop, K, position, preferred);
    if (lane >= 0) {
      wish.lane = lane;
      cop.lcCd = PAUSE.dodge;
    } else wish.v = Math.min(wish.v, ahead.v - 1);
  } else if (preferred !== cop.tgt) {
    wish.lane = preferred;
    cop.lcCd = PAUSE.choice;
  }
}

/** The swinging container comes into its lane. */
function dodgeSwing(cop: Cop, K: Convoy, position: number, wish: Wish): void {
  const beside = position + C.carLen > msn3DorseRear() - 2 && position < K.pos + 1;
  const due = cop.stumble <= 0 && S.time - cop.stumbleAt > STUMBLE_EVERY;
  if (beside && due && sameLane(cop.tr.lane, K.dLaneVis)) {
    cop.stumble = C.polStumbleT;
    cop.stumbleAt = S.time;
    cop.lcCd = 0;
    msn3Ev(`cop_stumble:${cop.i}`);
    msn3Sparks(6, (position - K.pos) * PXM, -8);
  }
  if (cop.stumble > 0) wish.v = Math.min(wish.v, K.v - msn3Kv('polStumbleDv'));
}

/** Right behind somebody of the crew it may bump into the player, and slows down. */
function followCrew(cop: Cop, position: number, wish: Wish): void {
  const { tr } = cop;
  for (const { rol, lane, rear, v } of msn3Ekip()) {
    if (!sameLane(tr.lane, lane) || position + C.carLen <= rear - 1.5 || position >= rear) continue;
    if (rol === 'oyuncu' && cop.hitCd <= 0 && tr.v - playerSpeed() > BUMP.closing) {
      cop.hitCd = BUMP.every;
      msn3Hit('cop', C.polHitPlayer);
      S.speed += BUMP.push;
      MSN3.polHits++;
    }
    wish.v = Math.min(wish.v, v - 1);
  }
}

/** Works out what it wants; false if it has crashed into a wreck instead. */
export function hunt(cop: Cop, K: Convoy, position: number, wish: Wish): boolean {
  const { tr } = cop;
  const wreck = msn3WreckAhead(tr, position, SIGHT.wreck);
  if (wreck && wreck.crashT < C.copReactT && tr.v - wreck.tr.v > CHAIN.closing) {
    if (trfPos(wreck.tr) - position < C.carLen + CHAIN.gap) {
      msn3CopCrash(cop, 'zincir', wreck);
      return false;
    }
  }
  wish.v = huntingSpeed(cop, K, position);
  chooseLane(cop, K, wreck, position, wish);
  if (MSN3.ph === 'pull') dodgeSwing(cop, K, position, wish);
  const behindLoad = position + C.carLen > msn3DorseRear() - 1 && position < msn3DorseRear();
  if (behindLoad && sameLane(tr.lane, K.dLaneVis)) wish.v = Math.min(wish.v, K.v);
  followCrew(cop, position, wish);
  return true;
}
