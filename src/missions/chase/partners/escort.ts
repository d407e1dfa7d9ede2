/** The patrol cars that run with the pursuit: behind the thief at first, ahead of him once the player closes in. */

import { clamp } from '../../../core/math';
import { LNS } from '../../../drive/lanes';
import { keepInTraffic, trfPos } from '../../../drive/traffic';
import type { Traffic } from '../../../drive/types/traffic';
import { S } from '../../../vehicle/state';
import { newPatrolCar } from '../cars';
import { inTheWay, msnGap, msnKafaFaz, noteGuard, removeTraffic, setSpeed, topLane } from '../helpers';
import { MSN } from '../state';
import { MSN_CFG as C } from '../tuning';
import type { ChaseCar, Partner } from '../types';
import { moveTo, msnNpcSivil, msnNpcSivMuaf } from './clearance';

/** Cars fewer lanes apart than this are in each other's way. */
const SAME_LANE = 0.9;
/** The thief's lanes are closed within this distance of him, m. */
const THIEF_WINDOW = 40;
/** A partner that pulls away: acceleration, least top speed, and the leads at which it may cross over and is gone. */
const LEAVING = { accel: 3, speed: 46, crosses: 18, gone: 170 };

export function msnNpcSpawn(thief: ChaseCar): void {
  MSN.npcP2 = null;
  MSN.npc = (C.npcOn ? C.npcSlots : []).map((slot, i): Partner => {
    const tr = newPatrolCar(trfPos(thief) + slot, i % 2 ? topLane() : 0, thief.v);
    tr.npc = 1;
    LNS.trf.push(tr);
    return { tr, slot, ahead: C.npcAhead[i % 2], st: 'trail', tgt: tr.lane, lcCd: 0, lcT: 0, mode: null };
  });
}

/** Whether another partner or a civilian has the lane near a position. */
export function msnNpcLaneBusy(partner: Partner, lane: number, position: number): boolean {
  for (const other of MSN.npc) {
    if (other === partner || other.mode === 'leave') continue;
    if (Math.abs(other.tgt - lane) < 0.5 && Math.abs(trfPos(other.tr) - position) < 16) return true;
  }
  for (const car of LNS.trf) {
    if (inTheWay(car) && Math.abs(car.lane - lane) < 0.8 && Math.abs(trfPos(car) - position) < 26) return true;
  }
  return false;
}

const playersLane = (lane: number): boolean => lane === Math.round(S.laneVis) || lane === S.lane;

function thiefsLane(thief: ChaseCar, lane: number): boolean {
  const own = Math.round(thief.lane);
  return lane === own || lane === (thief.tgt ?? (MSN.th && MSN.th.sig > 0 ? own + MSN.th.sigDir : own));
}

type Closed = (partner: Partner, thief: ChaseCar, lane: number) => boolean;

const closedInPursuit: Closed = ({ tr }, thief, lane) =>
  (Math.abs(trfPos(tr) - S.dist) < C.npcWin && playersLane(lane)) ||
  (Math.abs(trfPos(tr) - trfPos(thief)) < THIEF_WINDOW && thiefsLane(thief, lane));

const closedWhenLeaving: Closed = (_partner, thief, lane) => lane === Math.round(thief.lane) || playersLane(lane);

/** Heads for the open lane nearest to `from`; false when there is none. */
function switchLane(partner: Partner, thief: ChaseCar, from: number, closed: Closed): boolean {
  let best = -1;
  for (let lane = 0; lane < LNS.lanes; lane++) {
    if (lane === partner.tgt || closed(partner, thief, lane)) continue;
    if (msnNpcLaneBusy(partner, lane, trfPos(partner.tr))) continue;
    if (best < 0 || Math.abs(lane - from) < Math.abs(best - from)) best = lane;
  }
  if (best < 0) return false;
  partner.tgt = best;
  partner.lcCd = C.npcLcCd;
  return true;
}

function updateRole(partner: Partner): void {
  const lead = trfPos(partner.tr) - S.dist;
  if (lead < -2) partner.st = 'behind';
  else if (partner.st === 'trail' && lead - C.carLen < C.npcPre) partner.st = 'lead';
  else if (partner.st === 'lead' && msnGap() > C.npcLeadOut) partner.st = 'trail';
}

function wantedPlace({ st, slot, ahead }: Partner, thiefAt: number): number {
  if (st === 'lead') return thiefAt + ahead;
  if (st === 'trail') return thiefAt + Math.min(slot, -C.carLen - C.npcMinThief);
  return Math.min(thiefAt + slot, S.dist - C.npcBack - 0.35 * Math.max(0, S.speed));
}

function nearestCivilian(own: ChaseCar): Traffic | null {
  let nearest: Traffic | null = null;
  let least = Number.POSITIVE_INFINITY;
  for (const car of LNS.trf) {
    const ahead = trfPos(car) - trfPos(own);
    if (!inTheWay(car) || Math.abs(car.lane - own.lane) >= 0.8 || ahead <= -16 || ahead >= 36) continue;
    if (Math.abs(ahead) >= least) continue;
    nearest = car;
    least = Math.abs(ahead);
  }
  return nearest;
}

/** A leader that cannot get out of the thief's way gives up. */
function chooseLane(partner: Partner, thief: ChaseCar, civilianNear: boolean): void {
  const { tr, tgt } = partner;
  const closed = closedInPursuit(partner, thief, tgt);
  const settled = Math.abs(tr.lane - tgt) < 0.3;
  if (partner.lcCd > 0 || !(closed || (civilianNear && settled))) return;
  if (switchLane(partner, thief, tgt, closedInPursuit) || partner.st !== 'lead' || !closed) return;
  const lead = trfPos(tr) - trfPos(thief);
  if (lead > 0 && lead < 28 && Math.abs(tr.lane - thief.lane) < 1.2 && tr.v <= thief.v + 1) partner.mode = 'leave';
}

function keepPace(partner: Partner, thief: ChaseCar, civilian: Traffic | null, dt: number): void {
  const { tr } = partner;
  let wanted = thief.v + clamp(0.9 * (wantedPlace(partner, trfPos(thief)) - trfPos(tr)), -14, 14);
  if (partner.st === 'behind') wanted = Math.min(wanted, S.speed + 3);
  const room = civilian ? trfPos(civilian) - trfPos(tr) : 0;
  if (civilian && room > 0 && room < 14) wanted = Math.min(wanted, civilian.v);
  wanted = clamp(wanted, 0, MSN.vL * 1.05 + 4);
  setSpeed(tr, clamp(wanted, tr.v - C.npcDec * dt, tr.v + C.npcAcc * dt));
  tr.brk = wanted < tr.v - 0.4 ? 1 : 0;
}

const abreast = (car: ChaseCar, lane: number): boolean => Math.abs(car.lane - lane) < SAME_LANE;

/** It never overtakes the player again once passed, and never drives into the thief. */
function holdBack({ tr, st }: Partner, thief: ChaseCar): void {
  if (st === 'behind') moveTo(tr, Math.min(trfPos(tr), S.dist - C.carLen - 3));
  if (st !== 'lead' || (abreast(tr, thief.lane) && trfPos(tr) < trfPos(thief))) {
    moveTo(tr, Math.min(trfPos(tr), trfPos(thief) - C.carLen - 4));
  }
}

function putClearOf(car: ChaseCar, position: number, ahead: boolean): void {
  moveTo(car, position + (ahead ? 1 : -1) * (C.carLen + C.npcGuardGap));
  noteGuard('npc_guard');
}

function guardPlace({ tr, st }: Partner, thief: ChaseCar, leaving: boolean): void {
  if (!C.npcGuard || msnNpcSivMuaf(tr)) return;
  const fromThief = trfPos(tr) - trfPos(thief);
  const overlaps = fromThief < C.carLen + C.npcGuardGap && (leaving ? fromThief > -C.carLen - 1 : fromThief >= 0);
  if (abreast(tr, thief.lane) && overlaps) {
    putClearOf(tr, trfPos(thief), leaving ? fromThief >= 0 : tr.v >= thief.v - 0.5);
  }
  const fromPlayer = trfPos(tr) - S.dist;
  if (abreast(tr, S.laneVis) && Math.abs(fromPlayer) < C.carLen + 1) {
    putClearOf(tr, S.dist, fromPlayer > 0 && (leaving || st !== 'behind'));
  }
}

function escort(partner: Partner, thief: ChaseCar, dt: number): void {
  updateRole(partner);
  const civilian = nearestCivilian(partner.tr);
  chooseLane(partner, thief, civilian !== null);
  keepPace(partner, thief, civilian, dt);
  holdBack(partner, thief);
}

/** When the player arrests from in front, the second patrol car will stop in the way of a partner ahead of him. */
function barred(car: ChaseCar): boolean {
  const { apb, p2 } = MSN;
  if (!apb?.cut || !p2 || trfPos(car) - S.dist < LEAVING.crosses) return false;
  return abreast(car, p2.laneE) && trfPos(car) < trfPos(p2.tr);
}

function pullAway(partner: Partner, thief: ChaseCar, dt: number): void {
  const { tr } = partner;
  const lead = trfPos(tr) - trfPos(thief);
  const stuck = abreast(tr, thief.lane) && lead > -THIEF_WINDOW && lead < C.carLen + 3;
  if ((stuck || barred(tr)) && partner.lcCd <= 0) switchLane(partner, thief, tr.lane, closedWhenLeaving);
  const cap = stuck ? Math.max(0, thief.v - 1) : Math.max(LEAVING.speed, thief.v + 4);
  setSpeed(tr, Math.min(cap, tr.v + LEAVING.accel * dt));
  tr.brk = 0;
}

function dismiss(partner: Partner): void {
  MSN.npc.splice(MSN.npc.indexOf(partner), 1);
  removeTraffic((car) => car === partner.tr);
}

/** Moves across to its lane. */
export function crossOver({ tr, tgt }: Partner, dt: number): void {
  tr.lane += (tgt - tr.lane) * Math.min(1, C.npcLc * dt);
  if (Math.abs(tgt - tr.lane) < 0.02) tr.lane = tgt;
}

function drivePartner(partner: Partner, thief: ChaseCar, dt: number): void {
  const { tr } = partner;
  const leaving = partner.mode === 'leave';
  partner.lcCd -= dt;
  if (leaving) pullAway(partner, thief, dt);
  else escort(partner, thief, dt);
  guardPlace(partner, thief, leaving);
  crossOver(partner, dt);
  msnNpcSivil(tr);
  if (leaving && trfPos(tr) - S.dist > LEAVING.gone) dismiss(partner);
}

export function msnNpcTick(dt: number): void {
  const { tr: thief, npc } = MSN;
  if (!thief || dt <= 0) return;
  const live = MSN.ph === 'radio' || msnKafaFaz();
  for (let i = npc.length - 1; i >= 0; i--) {
    const partner = npc[i];
    keepInTraffic(partner.tr);
    if (partner.mode === 'leave' || (live && !partner.mode)) drivePartner(partner, thief, dt);
  }
}

/** The takedown: one that is out of sight is kept for the arrest, those behind vanish, the others pull away. */
export function msnNpcLeave(): void {
  const kept = MSN.npc.find(({ tr, mode }) => Math.abs(trfPos(tr) - S.dist) > 45 && mode !== 'leave');
  MSN.npcP2 = kept?.tr ?? null;
  for (const partner of [...MSN.npc]) {
    if (partner === kept || trfPos(partner.tr) < S.dist - 8) dismiss(partner);
    else partner.mode = 'leave';
  }
}
