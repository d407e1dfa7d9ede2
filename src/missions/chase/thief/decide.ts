/** The thief's brain: catchable but slippery, and never into anybody. */

import { clamp } from '../../../core/math';
import { MSN_CFG as C } from '../tuning';
import type { Brain } from '../types';
import { busy, type Decision, type Draw, matching, type Situation, signal, type Turn, UNDECIDED } from './mind';
import { choosePace } from './pace';
import { civAhead, pickFree, playerAhead } from './road';
import { steer } from './steering';

/** A civilian this near, tail to tail, sets his speed, m. */
const CLOSE_BEHIND = 15;

/** In his lane, or in the one that he moves to. */
const inHisWay = (s: Situation, lane: number): boolean =>
  Math.abs(lane - s.laneF) < 0.6 || (s.tgt !== null && Math.abs(lane - s.tgt) < 0.6);

const behindPlayer = (s: Situation): boolean =>
  s.ph !== 'radio' && playerAhead(s) > -C.carLen && (inHisWay(s, s.pLane) || inHisWay(s, s.pTgt));

const speedCap = ({ th, s }: Turn): number => (s.vCap ?? s.vL * C.thCap) * (th.nitOn > 0 ? C.nitroCapK : 1);

/** No faster than lets him brake down to `speed` within `room` metres. */
function keepBehind({ s, d }: Turn, speed: number, room: number, braking: number): void {
  const limit = speed + Math.sqrt(2 * braking * Math.max(0, room));
  if (Math.max(d.v, s.vT) <= limit) return;
  d.v = Math.min(d.v, limit);
  d.lamp = true;
  d.limited = true;
  d.dec = Math.max(d.dec, braking);
}

function breakOut(turn: Turn): void {
  const { th, s, d, random } = turn;
  th.blkOpen = 0;
  th.blk ??= { t: 0, roll: random(), retry: 0, sw: 0 };
  const { blk } = th;
  blk.t += s.dt;
  blk.retry = Math.max(0, blk.retry - s.dt);
  if (blk.sw) return;
  if (blk.t >= C.blkReroll) Object.assign(blk, { t: 0, roll: random() });
  if (s.arm || blk.roll >= C.blkSwP || busy(turn) || blk.retry > 0) return;

  const side = pickFree(turn);
  if (!side) {
    blk.retry = C.blkRetry;
    return;
  }
  signal(th, side, C.blkSigT);
  blk.sw = 1;
  d.esc = true;
  if (th.nitOn <= 0 && th.burstOn <= 0) th.burstOn = C.blkBoost;
  th.lcT = Math.max(th.lcT, 1);
}

function keepClear(turn: Turn): void {
  const { th, s, d } = turn;
  const wanted = Math.min(d.v, speedCap(turn));
  const behind = behindPlayer(s);
  if (behind) keepBehind(turn, s.vP, playerAhead(s) - C.blkMin, C.blkDec);
  for (const car of s.civ) {
    if (car.rel > 0 && inHisWay(s, car.lane)) keepBehind(turn, car.v, car.rel - C.carLen - C.civMin, C.civDec);
  }
  if (behind && playerAhead(s) < C.blkRange && wanted > s.vP + 0.3) breakOut(turn);
  else if (th.blk) {
    th.blkOpen += s.dt;
    if (th.blkOpen >= C.blkReset) th.blk = null;
  }
}

/** When the player lifts off he only coasts, and the gap opens. */
function setLimits(turn: Turn): void {
  const { th, s, d } = turn;
  d.v = clamp(d.v, 0, speedCap(turn));
  if (matching(s)) {
    d.acc = C.thAccM * (th.nitOn > 0 ? C.nitroAcc : 1);
    d.dec = s.cut ? C.thCoast : Math.max(C.thDecM, d.dec);
  } else {
    d.acc = C.thAcc;
    if (s.ph === 'chase' && s.cut) d.dec = Math.min(d.dec, C.thCoast + 1);
  }
  if (th.dodge?.st === 'brake') d.dec = C.dodgeDec;
  if (th.dodge?.st === 'rec') d.acc = Math.max(d.acc, C.thAccM * (C.toparOn ? C.toparAccK : 1.2));
  if (d.limited) d.dec = Math.max(d.dec, 1.2 * Math.max(C.blkDec, C.civDec));
  if (th.evadeOn > 0 && th.evadeMode === 'brake') d.dec = Math.max(d.dec, C.evadeDec);
  if (th.resistT > 0 && th.resistMode === 'brake') d.dec = Math.max(d.dec, C.resistDec);
}

/** Decides one frame, into `d`. It writes nothing else but the brain, and takes all its chance from `random`. */
export function msnThiefDecide(th: Brain, s: Situation, random: Draw, d: Decision = { ...UNDECIDED }): Decision {
  const turn = { th, s, d, random };
  Object.assign(d, UNDECIDED);
  choosePace(turn);
  steer(turn);
  const ahead = civAhead(s);
  if (ahead && ahead.rel < CLOSE_BEHIND) {
    d.v = Math.min(d.v, ahead.v);
    d.dec = Math.max(d.dec, 4);
  }
  if (C.aggrOn) keepClear(turn);
  setLimits(turn);
  return d;
}
