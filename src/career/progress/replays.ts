/** A replayed level is paid by the server: its claim travels with the cloud save until it is answered. */

import { gunSunucu } from '../../account/serverDay';
import { CLOUD } from '../../account/state';
import { markUnsaved } from '../../account/unsaved';
import { monoNow, wallNow } from '../../core/clock';
import { finite, isRecord, type Unchecked } from '../../core/json';
import { career, LS } from '../../drive/level';
import type { ReplayClaim } from '../../drive/types/run';
import { SP_REPLAY_DAILY } from '../../rules/rewards';
import type { ClaimReply, ReplayReply } from '../../rules/wire/saves';
import { getS, putS } from '../../shell/storage';
import { SP_REPLAY, SP_REPLAY_PENDING } from '../state';
import { noteDailyPaid } from './daily';

const CLAIMS_PER_SAVE = 20;
/** For so long the won card expects the server's answer, ms. */
const REPLY_PATIENCE = 8000;

/** The flags that follow the version of the server's replay table; the last lives for one launch only. */
const VERSION_FLAGS = [
  { flag: 'SP_RX2', from: 2, stored: 'zq_sprx2' },
  { flag: 'SP_RX3', from: 3, stored: 'zq_sprx3' },
  { flag: 'SP_RX4', from: 4, stored: 'zq_sprx4' },
  { flag: 'SP_RX5', from: 5, stored: null },
] as const;

/** Notes, for good, that the server pays for the further kinds of replay. */
export function spReplayExtraOkSet(): void {
  if (!career.SP_RX_OK) putS('zq_sprx', 1);
  career.SP_RX_OK = true;
}

export function spRx2Set(version: unknown): void {
  for (const { flag, from, stored } of VERSION_FLAGS) {
    const reached = finite(version) >= from;
    if (stored && career[flag] !== reached) putS(stored, reached ? 1 : 0);
    career[flag] = reached;
  }
}

/** Gates (kapı): the later levels of the two series are newer than the server's table. */
export const tk15RxKapi = (key: string, idx: number): boolean => key === 'takip' && idx >= 10 && !career.SP_RX5;
export const kc30RxKapi = (key: string, idx: number): boolean =>
  (key === 'kacak' && idx >= 15 && !career.SP_RX4) || tk15RxKapi(key, idx);

/** The server has no correct table for this chapter of chases yet. */
export const chaseTableMissing = (key: string): boolean => (key === 'takip' || key === 'takip2') && !career.SP_RX3;

/** The server cannot settle a replay of this level yet. */
export function replayGated(key: string, idx: number): boolean {
  return kc30RxKapi(key, idx) || chaseTableMissing(key) || ((key === 'takip' || key === 'kacak') && !career.SP_RX2);
}

/** The claims for the next cloud save; those that the server would not understand wait. */
export function claimsForSave(): ReplayClaim[] {
  return SP_REPLAY_PENDING.filter(
    ({ key, idx }) => !replayGated(key, idx) && (key !== 'yuz2' || career.SP_RX_OK),
  ).slice(0, CLAIMS_PER_SAVE);
}

/** Queued claims that the server is still going to count against the day. */
export function spReplayHeldN(): number {
  return SP_REPLAY_PENDING.filter(
    ({ key, idx, dly, ack }) => !dly && !ack && !kc30RxKapi(key, idx) && !chaseTableMissing(key),
  ).length;
}

function setUsed(day: string, used: number): void {
  SP_REPLAY.day = day;
  SP_REPLAY.used = used;
  putS('zq_spr2', SP_REPLAY);
}

export function spReplayLeft(): number {
  const today = gunSunucu();
  if (SP_REPLAY.day !== today) setUsed(today, spReplayHeldN());
  return Math.max(0, SP_REPLAY_DAILY - SP_REPLAY.used);
}

/** Takes one of the day's paid replays; false when none is left. */
export function spReplayUse(): boolean {
  if (spReplayLeft() === 0) return false;
  setUsed(SP_REPLAY.day, SP_REPLAY.used + 1);
  markUnsaved();
  return true;
}

/** They go with the player to any account that takes over his progress. */
export function spReplayStore(uid = CLOUD.uid): void {
  putS('zq_spr_pending', { uid, claims: SP_REPLAY_PENDING });
  markUnsaved();
}

const queued = (id: unknown) => SP_REPLAY_PENDING.find((claim) => claim.id === id);
const randomDigits = () => Math.random().toString(36).slice(2);

/** Queues a claim; a daily one that is waiting already is handed back as it is. */
export function spReplayQueue(
  key: string,
  idx: number,
  perfect: boolean,
  taxiEarnings: number,
  dailyId?: string,
): ReplayClaim {
  const waiting = queued(dailyId);
  if (waiting) return waiting;
  const claim: ReplayClaim = {
    id: dailyId ?? `${wallNow().toString(36)}_${randomDigits()}_${randomDigits()}`,
    key,
    idx,
    perfect,
    mul: 1,
  };
  if (taxiEarnings > 0) claim.tx = taxiEarnings;
  if (dailyId) claim.dly = 1;
  SP_REPLAY_PENDING.push(claim);
  spReplayStore();
  return claim;
}

/** Asks for a multiple of a claim's reward, also when it has been answered already. */
export function raiseClaim(claim: ReplayClaim, multiplier: number): void {
  claim.mul = multiplier;
  if (!queued(claim.id)) SP_REPLAY_PENDING.push(claim);
  spReplayStore();
}

/** The won level's claim has no answer coming: there is no account, or the server has been silent too long. */
export function claimWaitsForServer(): boolean {
  return LS.replayPending && (!CLOUD.uid || monoNow() - LS.doneAt > REPLY_PATIENCE);
}

function settleClaim(reply: Unchecked<ClaimReply>): void {
  const base = Math.max(0, finite(reply.base));
  if (LS.replayClaim && LS.replayClaim.id === reply.id) {
    LS.pay = base;
    LS.replayPending = false;
    LS.replayLimit = base === 0;
    LS.replayTx = Math.max(0, Math.trunc(finite(reply.tx)));
    if (base > 0) LS.replayClaim.ack = 1;
  }
  if (reply.dly && base > 0 && typeof reply.id === 'string') noteDailyPaid(reply.id);

  const claim = queued(reply.id);
  if (!claim) return;
  // A claim that was raised after it had been sent stays, to be paid the difference.
  if (base > 0 && claim.mul > finite(reply.mul, 1)) claim.ack = 1;
  else SP_REPLAY_PENDING.splice(SP_REPLAY_PENDING.indexOf(claim), 1);
}

/** Takes the server's answers. The coins themselves come as credits of the cloud save. */
export function spReplayReply(result: unknown): void {
  if (!isRecord<ReplayReply>(result)) return;
  if (Array.isArray(result.replies))
    for (const reply of result.replies.filter(isRecord<ClaimReply>)) settleClaim(reply);
  if (typeof result.used === 'number')
    setUsed(typeof result.day === 'string' ? result.day : gunSunucu(), finite(result.used) + spReplayHeldN());
  spReplayStore();
}

export function isReplayClaim(value: unknown): value is ReplayClaim {
  return (
    isRecord(value) &&
    typeof value.id === 'string' &&
    typeof value.key === 'string' &&
    Number.isInteger(value.idx) &&
    typeof value.mul === 'number'
  );
}

/** Needs the cloud account to be loaded. */
export function loadReplays(): void {
  career.SP_RX_OK = getS('zq_sprx') === 1;
  for (const { flag, stored } of VERSION_FLAGS) career[flag] = stored !== null && getS(stored) === 1;

  const counter = getS('zq_spr2');
  SP_REPLAY.day = isRecord(counter) && typeof counter.day === 'string' ? counter.day : '';
  SP_REPLAY.used = isRecord(counter) ? Math.max(0, finite(counter.used)) : 0;

  const queue = getS('zq_spr_pending');
  SP_REPLAY_PENDING.length = 0;
  // Claims made before there was an account belong to the account that the device has got since.
  if (!isRecord(queue) || !Array.isArray(queue.claims) || (queue.uid !== CLOUD.uid && queue.uid !== '')) return;
  SP_REPLAY_PENDING.push(...queue.claims.filter(isReplayClaim));
  if (queue.uid !== CLOUD.uid) spReplayStore();
}
