/** The thief's lane changes, his signals and feints, and his dodge after a contact. */

import { MSN_CFG as C } from '../tuning';
import { busy, drawn, type Situation, signal, type Turn } from './mind';
import { brakeTo } from './pace';
import {
  awayFromPlayer,
  civAhead,
  free,
  freeAhead,
  onRoad,
  pickAny,
  pickFree,
  slowEnough,
  trafficNear,
  weaving,
} from './road';

/** The rules leave him alone this long after a kick, and after a change that he had to drop, s. */
const AFTER_KICK = 1;
const AFTER_DROP = 1.5;
/** He cuts in while a slow car's nose is within this stretch beyond `civCut`, m. */
const CUT_WINDOW = 6;

/** His answer to a PIT alignment: off to another lane without a signal, or away by speed. */
function kick(turn: Turn): void {
  const { th, s, d } = turn;
  th.evadeReq = 0;
  if (busy(turn)) return;
  d.start = awayFromPlayer(s);
  if (d.start) {
    signal(th, 0, 0);
    th.lcCool = Math.max(th.lcCool, AFTER_KICK);
  } else {
    th.evadeMode = 'accel';
    th.evadeOn = C.evadeDur;
    d.v *= C.evadeK;
  }
}

/** How much farther the lane on a side is open than his own, m. */
const gain = (s: Situation, side: number): number => freeAhead(s, s.lane + side) - freeAhead(s, s.lane);

function cutInSide(s: Situation): number {
  let side = 0;
  for (const car of s.civ) {
    const room = -car.rel - C.carLen;
    const towards = car.lane - s.lane;
    if (Math.abs(towards) !== 1 || !slowEnough(s, car) || room < C.civCut || room > C.civCut + CUT_WINDOW) continue;
    if (gain(s, towards) > C.aggrGain && free(s, car.lane)) side = towards;
  }
  return side;
}

/** The side that the first fitting rule asks for, 0 when it finds no lane, and null when no rule fits. */
function forcedSide(turn: Turn, holds: boolean): number | null {
  const { th, s } = turn;
  if (!holds && civAhead(s)) {
    const side = pickFree(turn);
    return C.aggrOn && gain(s, side) <= 2 ? 0 : side;
  }
  if (th.lcCool > 0) return null;
  const atEdge = s.lane === 0 || s.lane === s.lanes - 1;
  if (Math.abs(s.gap) < C.edgeNear && atEdge && free(s, 1)) return s.lane === 0 ? 1 : -1;
  if (holds) return null;
  if (s.gap < -C.thOver) return pickFree(turn);
  return (weaving(s) && cutInSide(s)) || null;
}

const nextWhim = (turn: Turn): number =>
  trafficNear(turn.s) ? drawn(turn, C.aggrLcMin, C.aggrLcMax) : drawn(turn, C.lcMin, C.lcMax);

function voluntarySide(turn: Turn): number {
  if (!trafficNear(turn.s)) return pickAny(turn, onRoad);
  const side = pickFree(turn, onRoad);
  if (gain(turn.s, side) > C.aggrGain) return side;
  turn.th.lcT = nextWhim(turn);
  return 0;
}

function chooseLane(turn: Turn): void {
  const { th, s, random } = turn;
  const holds = C.aggrOn && (s.arm || th.blk !== null);
  const forced = forcedSide(turn, holds);
  const side = forced ?? (th.lcT <= 0 && !holds ? voluntarySide(turn) : 0);
  if (!side) return;
  if (!forced && th.fakeSince >= C.fakeEvery && random() < (C.aggrOn ? C.aggrFakeP : C.fakeP)) {
    signal(th, side, C.fakeSigT, true);
    th.fakeSince = 0;
  } else if (forced || free(s, s.lane + side)) signal(th, side, C.aggrOn ? C.aggrSigT : C.sigT);
  th.lcT = nextWhim(turn);
}

function runFeint({ th, s, random }: Turn): void {
  if (th.sig === 0 && random() < C.fakeRevP && free(s, s.lane - th.sigDir)) {
    th.pend = { dir: -th.sigDir, t: C.fakeRevT };
  }
}

function runSignal(turn: Turn): void {
  const { th, s, d } = turn;
  const before = th.sig;
  th.sig = Math.max(0, before - s.dt);
  if (th.sigFake) runFeint(turn);
  else if (before >= C.sigDrift && th.sig < C.sigDrift && !free(s, s.lane + th.sigDir)) {
    signal(th, 0, 0);
    th.lcCool = AFTER_DROP;
    if (th.blk?.sw) Object.assign(th.blk, { sw: 0, retry: C.blkRetry });
  } else {
    d.early = th.sig < C.sigDrift;
    if (th.sig === 0) d.start = th.sigDir;
  }
}

function runReverse({ th, s }: Turn): void {
  const { pend } = th;
  if (!pend) return;
  pend.t -= s.dt;
  if (pend.t > 0) return;
  th.pend = null;
  if (free(s, s.lane + pend.dir)) signal(th, pend.dir, C.sigT);
}

function runDodge(turn: Turn): void {
  const { th, s, d } = turn;
  const { dodge } = th;
  if (!dodge) return;
  dodge.t += s.dt;
  if (dodge.st === 'wait') {
    if (dodge.t < C.dodgeDelay) return;
    Object.assign(dodge, { st: 'brake', t: 0, dir: s.tgt === null ? awayFromPlayer(s) : 0 });
    if (!dodge.dir) return;
    d.start = dodge.dir;
    signal(th, 0, 0);
    th.pend = null;
  } else if (dodge.st === 'brake') {
    dodge.rel += (s.vP - s.vT) * s.dt;
    brakeTo(turn, s.vP - C.dodgeDv);
    const over = dodge.rel >= C.dodgeLen || dodge.t >= C.dodgeMaxT || (C.toparOn && dodge.dir !== 0);
    if (over) Object.assign(dodge, { st: 'rec', t: 0 });
  } else {
    if (C.toparOn) d.v = Math.max(d.v, s.vP * C.toparVK);
    if (dodge.t >= (C.toparOn ? C.toparT : C.dodgeRec)) th.dodge = null;
  }
}

function takeDodgeRequest({ th, s }: Turn): void {
  th.dodgeCd = Math.max(0, th.dodgeCd - s.dt);
  if (th.dodgeReq && C.dodgeOn && s.ph !== 'radio' && !th.dodge && th.dodgeCd === 0) {
    th.dodge = { st: 'wait', t: 0, rel: 0, dir: 0 };
    th.dodgeCd = C.dodgeCd;
  }
  th.dodgeReq = 0;
}

export function steer(turn: Turn): void {
  const { th, s } = turn;
  th.lcT -= s.dt;
  th.fakeSince += s.dt;
  th.lcCool = Math.max(0, th.lcCool - s.dt);
  if (th.evadeReq) kick(turn);
  if (s.ph !== 'radio' && !busy(turn)) chooseLane(turn);
  if (th.sig > 0) runSignal(turn);
  runReverse(turn);
  takeDodgeRequest(turn);
  runDodge(turn);
}
