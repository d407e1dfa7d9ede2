/** A police car overtakes the player, cuts in before him and brakes. He must not run into it. */

import { clamp } from '../../../core/math';
import { LNS } from '../../../drive/lanes';
import { trfPos } from '../../../drive/traffic';
import { _L } from '../../../i18n/text';
import { showMsg } from '../../../vehicle/message';
import { S } from '../../../vehicle/state';
import { CHASE_COL } from '../../chase/helpers';
import { msn3Ev } from '../log';
import { msn3Hit } from '../outcome';
import { MSN3 } from '../state';
import { MSN3_CFG as C } from '../tuning.data';
import type { Convoy, Cop } from '../types';
import { isReeling, playerNose, playerSpeed, sameLane, scaling } from './cars';

/** What a police car wants. */
export interface Wish {
  v: number;
  lane: number;
}

/** From so far ahead (m) and so many lanes beside the player one cuts in. */
const REACH = { ahead: 14, lanes: 1.6 };
/** A crew bot this near is in the way, m. */
const BOT_NEAR = 10;
/** Faster than the player: into his lane, the same while still too near, and waiting ahead, m/s. */
const MOVING_OVER = 1;
const PULLING_AHEAD = 2.5;
const WAITING = 0.2;
const MESSAGE_EVERY = 6;
/** Tail to nose, m; and m/s of closing that are no contact. */
const CONTACT = { from: 0.2, closing: 0.1 };

type End = 'kesildi' | 'sure' | 'gecildi' | 'kacti';
type CutIn = NonNullable<Cop['blok']>;

const playerLane = (): number => clamp(Math.round(S.laneVis), 0, LNS.lanes - 1);

function msn3BlokBotBusy(lane: number, position: number): boolean {
  return MSN3.bots.some(({ tr }) => sameLane(tr.lane, lane) && Math.abs(trfPos(tr) - position) < BOT_NEAR);
}

const isDistracted = (cop: Cop): boolean => cop.crashed || cop.stumble > 0 || isReeling(cop) || cop.push !== null;

/** Aims at the lane that the player has changed to. False when he has got away. */
function aimAgain(blok: CutIn, position: number, lead: number): boolean {
  const lane = playerLane();
  if (lane === blok.lane) return true;
  if (lead < C.blokGap + C.blokFollowM) return false;
  if (!msn3BlokBotBusy(lane, position)) blok.lane = lane;
  return true;
}

/** Why a cut-in is over, if it is. */
function endOf(cop: Cop, blok: CutIn, position: number, lead: number, dt: number): End | null {
  if (isDistracted(cop)) return 'kesildi';
  if (blok.t >= C.blokT) return 'sure';
  if (position + C.carLen < S.dist - 0.5 || (!sameLane(cop.tr.lane, S.laneVis) && lead < 0.5)) return 'gecildi';
  blok.re -= dt;
  if (blok.re > 0) return null;
  blok.re = C.blokReT;
  return aimAgain(blok, position, lead) ? null : 'kacti';
}

function goOn(cop: Cop, blok: CutIn, position: number, wish: Wish, dt: number): void {
  const lead = position - playerNose();
  blok.t += dt;
  const end = endOf(cop, blok, position, lead, dt);
  if (end) {
    cop.blok = null;
    cop.blokCd = C.blokCd;
    msn3Ev(`cop_blok_end:${cop.i}:${end}`);
    return;
  }
  wish.lane = blok.lane;
  if (sameLane(cop.tr.lane, S.laneVis)) {
    blok.inT += dt;
    wish.v = Math.max(0, playerSpeed() - (cop.atak ? C.blokAtakDv : C.blokDv));
  } else wish.v = playerSpeed() + (lead < C.blokGap ? PULLING_AHEAD : MOVING_OVER);
}

/** One at a time. */
const someoneCutsIn = (self: Cop): boolean => MSN3.cops.some((cop) => cop !== self && !cop.crashed && cop.blok);

function msn3BlokStart(cop: Cop, lane: number, wish: Wish): void {
  cop.blok = { t: 0, lane, re: C.blokReT, inT: 0 };
  MSN3.blokN++;
  msn3Ev(`cop_blok:${cop.i}`);
  if (S.time - MSN3.blokMsgT > MESSAGE_EVERY) {
    MSN3.blokMsgT = S.time;
    showMsg(_L('🚓 POLİS ÖNÜNÜ KESİYOR!'), CHASE_COL.bad, 1.4);
  }
  wish.v = playerSpeed() + MOVING_OVER;
  wish.lane = lane;
}

/** It is ahead: it cuts in as soon as it may, and waits until then. */
function fromAhead(cop: Cop, position: number, lead: number, wish: Wish): void {
  const lane = playerLane();
  const inReach = lead <= C.blokGap + REACH.ahead && Math.abs(cop.tr.lane - S.laneVis) <= REACH.lanes;
  if (cop.blokCd <= 0 && inReach && !msn3BlokBotBusy(lane, position) && !someoneCutsIn(cop))
    msn3BlokStart(cop, lane, wish);
  else wish.v = playerSpeed() + (lead > C.blokGap + C.blokHoldM ? -C.blokBackDv : WAITING);
}

/** Changes what a police car wants, if it is about to stop the player. */
export function msn3BlokTick(cop: Cop, K: Convoy, position: number, wish: Wish, dt: number): void {
  cop.blokCd = Math.max(0, cop.blokCd - dt);
  if (cop.blok) {
    goOn(cop, cop.blok, position, wish, dt);
    return;
  }
  if (isDistracted(cop)) return;
  const lead = position - playerNose();
  if (lead >= C.blokGap) {
    fromAhead(cop, position, lead, wish);
    return;
  }
  const apart = Math.abs(cop.tr.lane - S.laneVis);
  const passes = position + C.carLen > K.pos - C.blokPassOff && apart > 0.6;
  if (cop.blokCd > 0 || apart > REACH.lanes || !passes) return;
  wish.v = playerSpeed() + C.blokPassDv * (cop.atak ? C.copAtakClose : 1);
}

/** The player's nose against a police car's tail. */
export function msn3BlokContact(cop: Cop): void {
  const { tr } = cop;
  const into = playerNose() - trfPos(tr);
  const touches = into >= -CONTACT.from && into <= C.carLen / 2 && sameLane(tr.lane, S.laneVis);
  if (!touches || S.speed <= tr.v + CONTACT.closing) return;
  if (S.time - cop.blokHitT < C.blokHitCd) {
    S.speed = tr.v;
    return;
  }
  cop.blokHitT = S.time;
  MSN3.blokHit++;
  MSN3.polHits++;
  msn3Hit('cop', C.blokDmg);
  S.speed = Math.max(0, tr.v - C.blokHitDv * scaling().s);
  MSN3.shk = Math.max(MSN3.shk, 0.8);
  msn3Ev(`cop_blok_hit:${cop.i}`);
}
