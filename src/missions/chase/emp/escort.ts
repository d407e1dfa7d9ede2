/** The crew car that stays with the thief, into which the player can change, and the one that he has left behind. */

import { guard } from '../../../core/guard';
import { clamp } from '../../../core/math';
import { LNS } from '../../../drive/lanes';
import { trfPos } from '../../../drive/traffic';
import { S } from '../../../vehicle/state';
import { setSpeed } from '../helpers';
import { msnNpcSivil } from '../partners/clearance';
import { crossOver } from '../partners/escort';
import { MSN } from '../state';
import type { ChaseCar, Partner } from '../types';
import { p2Rev4Bos, p2Rev5Onu, swapAhead } from './lanes';
import { inRange } from './ready';
import { P2EMP } from './tuning.data';

/** The escort may hand over so often; only when it is so far from its place, and another so much nearer. */
const HAND_OVER = { every: 0.5, off: 10, nearer: 8 };

type Pace = typeof P2EMP.refakat.arka;

const onRoad = ({ tr }: Partner): boolean => LNS.trf.includes(tr);
const isFree = (partner: Partner): boolean => !partner.mode && onRoad(partner);
const isCrew = (partner: Partner): boolean => (!partner.mode || partner.mode === 'refakat') && onRoad(partner);

const canTake = (partner: Partner): boolean =>
  isCrew(partner) && MSN.tr !== null && inRange(trfPos(partner.tr) - trfPos(MSN.tr), P2EMP.takas.m);

/** The partner nearest to a position, of those that suit. */
export function nearest(position: number, suits: (partner: Partner) => boolean): Partner | null {
  let best: Partner | null = null;
  for (const partner of MSN.npc) {
    const distance = Math.abs(trfPos(partner.tr) - position);
    if (suits(partner) && (!best || distance < Math.abs(trfPos(best.tr) - position))) best = partner;
  }
  return best;
}

/** The car into which the player can change (takas: swap) now. */
export function p2TakasAday(): Partner | null {
  const { emp, tr: thief, ph } = MSN;
  if (!emp || !thief || ph !== 'go' || emp.bitti || emp.n < P2EMP.ekip.gecN || !swapAhead()) return null;
  return emp.ekip && canTake(emp.ekip) ? emp.ekip : nearest(trfPos(thief), canTake);
}

/** Ends the escort (refakat). */
export function p2RefakatBirak(): void {
  const { emp } = MSN;
  if (!emp?.ekip) return;
  if (emp.ekip.mode === 'refakat') emp.ekip.mode = null;
  emp.ekip = null;
}

/** Keeps the escort, or finds one: a car that has just been sent for, else the one to change into, else the nearest. */
export function p2RefakatSec(sent: Partner | null): void {
  const { emp, tr: thief } = MSN;
  if (!emp || !thief || emp.ariza || emp.bitti || emp.n < P2EMP.ekip.gecN) return;
  const { ekip } = emp;
  if (ekip?.mode === 'refakat' && onRoad(ekip) && (!sent || sent === ekip)) return;
  const next = sent && onRoad(sent) ? sent : (p2TakasAday() ?? nearest(trfPos(thief), isCrew));
  if (!next) return;
  if (next !== ekip) p2RefakatBirak();
  next.mode = 'refakat';
  next.lcT = 0;
  emp.ekip = next;
}

/** An escort is near him on the road. */
export function p2Rev5EkipVar(): boolean {
  const { emp, tr: thief } = MSN;
  if (!thief || emp?.ekip?.mode !== 'refakat' || !onRoad(emp.ekip)) return false;
  return inRange(trfPos(emp.ekip.tr) - trfPos(thief), P2EMP.ekip.m);
}

/** Hands over (devir) to a free car that is much nearer to the place beside him. */
export function p2Rev5Devir(dt: number): void {
  const { emp, tr: thief } = MSN;
  if (!emp || !thief || emp.ekip?.mode !== 'refakat' || !swapAhead()) return;
  emp.devT -= dt;
  if (emp.devT > 0) return;
  emp.devT = HAND_OVER.every;
  const place = trfPos(thief) - P2EMP.refakat.yan.m;
  const off = Math.abs(trfPos(emp.ekip.tr) - place);
  if (off < HAND_OVER.off) return;
  const other = nearest(place, isFree);
  if (other && Math.abs(trfPos(other.tr) - place) < off - HAND_OVER.nearer) p2RefakatSec(other);
}

function laneScore({ tr, tgt }: Partner, thief: ChaseCar, lane: number): number {
  const blocked = p2Rev4Bos(lane, trfPos(tr), tr) ? 0 : 4;
  const players = lane === Math.round(S.laneVis) ? 2 : 0;
  const onTheWay = p2Rev5Onu(lane, trfPos(tr), tr) ? 3 : 0;
  return blocked + players + onTheWay + Math.abs(lane - thief.lane) - (lane === tgt ? 0.5 : 0);
}

function chooseLane(partner: Partner, thief: ChaseCar): void {
  let least = Number.POSITIVE_INFINITY;
  const current = partner.tgt;
  let best = current;
  for (let lane = 0; lane < LNS.lanes; lane++) {
    const score = lane === Math.round(thief.lane) ? Number.POSITIVE_INFINITY : laneScore(partner, thief, lane);
    if (score >= least) continue;
    least = score;
    best = lane;
  }
  partner.tgt = best;
}

/** Drives at its distance behind him, and clear of everybody. */
function follow(partner: Partner, thief: ChaseCar, { m, dv, acc }: Pace, dt: number): void {
  const { tr } = partner;
  const { kp, dec } = P2EMP.takip;
  const wanted = Math.max(0, thief.v + clamp(kp * (trfPos(thief) - m - trfPos(tr)), -dv, dv));
  setSpeed(tr, Math.max(0, clamp(wanted, tr.v - dec * dt, tr.v + acc * dt)));
  tr.brk = wanted < tr.v - 0.4 ? 1 : 0;
  crossOver(partner, dt);
  guard(msnNpcSivil, tr);
}

const driven = (partner: Partner, mode: Partner['mode']): boolean =>
  partner.mode === mode && MSN.ph === 'go' && !MSN.emp?.bitti && onRoad(partner);

export const p2Rev5Refakat = (): Pace => (swapAhead() ? P2EMP.refakat.yan : P2EMP.refakat.arka);

export function p2RefakatTick(dt: number): void {
  const { emp, tr: thief } = MSN;
  const partner = emp?.ekip;
  if (!partner) return;
  if (!thief || emp.ariza || !driven(partner, 'refakat')) {
    p2RefakatBirak();
    return;
  }
  partner.lcT -= dt;
  if (partner.lcT <= 0) {
    partner.lcT = P2EMP.takip.lcSn;
    chooseLane(partner, thief);
  }
  follow(partner, thief, p2Rev5Refakat(), dt);
}

/** The player's former (eski) car stays behind the thief. */
export function p2EskiTick(dt: number): void {
  const { emp, tr: thief } = MSN;
  const partner = emp?.eski;
  if (!partner) return;
  if (!thief || !driven(partner, 'eski')) {
    if (partner.mode === 'eski') partner.mode = null;
    emp.eski = null;
    return;
  }
  partner.lcT -= dt;
  if (partner.lcT <= 0) {
    partner.lcT = P2EMP.takip.eskiLc;
    const lane = Math.round(thief.lane);
    if (partner.tgt !== lane && p2Rev4Bos(lane, trfPos(partner.tr), partner.tr)) partner.tgt = lane;
  }
  follow(partner, thief, P2EMP.refakat.eski, dt);
}
