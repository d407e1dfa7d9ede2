/**
 * What a race brings. The result is posted and the request for its pay is stored as soon as the player's own race has
 * ended; the request goes out when the race is over or left, and again until the server has answered it.
 */

import { cloudPush } from '../../account/hooks';
import { type Answer, askServer, hasAccount } from '../../account/server';
import { CLOUD } from '../../account/state';
import { statMpResult } from '../../account/stats';
import { markUnsaved } from '../../account/unsaved';
import { wallNow } from '../../core/clock';
import { finite, isRecord, listOf, parseJson, textOf } from '../../core/json';
import { MPR } from '../../drive/netRace';
import { GHOST, MP } from '../../drive/racers';
import { TONE } from '../../drive/tone';
import { fmtMoney } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import type { PayoutBody, ResultBody } from '../../rules/wire/rooms';
import { onScreen } from '../../shell/navigation';
import { lsGet, lsSet } from '../../shell/storage';
import { showMsg } from '../../vehicle/message';
import { MATCHES } from '../matches';
import { MPS, MPT } from '../state';
import { leaderOf } from './series';

/** The answer to the request for a race's pay. */
export type Pay = NonNullable<Answer<'/mp/payout'>['body']>;

/** A race whose pay has not been answered yet. */
interface PayRequest extends Required<PayoutBody> {
  /** Old builds did not note whose it is. */
  uid?: string;
  ts: number;
}

const ANSWER_MS = 8000;
/** While rivals still drive the server asks for patience: how often, and how often in a row. */
const AGAIN_MS = 2500;
const MOST_TRIES = 6;
const PROBE_PAUSE_MS = 60_000;

/** A request ("ödeme": payment) is in flight. */
let MPPAY_BUSY = false;
/** By entry of an old build: the earliest wall time at which its owner is asked for again. */
const MPPEND_PROBES = new Map<string, number>();

const flag = (value: unknown): 0 | 1 => (value ? 1 : 0);

function requestFrom(value: unknown): PayRequest | null {
  if (!isRecord(value)) return null;
  const { uid, code, rid, bo3, tour, prize, oppGone, ts } = value;
  if (!/^[a-z0-9]{4}$/.test(textOf(code)) || !/^[a-z0-9]{4,16}$/.test(textOf(rid))) return null;
  return {
    ...(typeof uid === 'string' && uid && { uid }),
    code: textOf(code),
    rid: textOf(rid),
    bo3: flag(bo3),
    tour: flag(tour),
    prize: flag(prize),
    oppGone: flag(oppGone),
    ts: finite(ts),
  };
}

const mpPendList = (): PayRequest[] =>
  listOf(parseJson(lsGet('zq_mppend'))).flatMap((entry) => requestFrom(entry) ?? []);

const mpPendSave = (list: readonly PayRequest[]): void => void lsSet('zq_mppend', JSON.stringify(list));

const others = ({ uid, code, rid }: PayRequest): PayRequest[] =>
  mpPendList().filter((entry) => entry.uid !== uid || entry.code !== code || entry.rid !== rid);

const mpPendAdd = (request: PayRequest): void => mpPendSave([...others(request), request]);
const mpPendDel = (request: PayRequest): void => mpPendSave(others(request));

/** Whether the race counts: against somebody else, and known to the server. */
const counts = (): boolean => !GHOST.on && hasAccount() && MP.code !== '' && MPR.rid !== '' && MPR.people > 1;

const requestNow = (): PayRequest => ({
  uid: CLOUD.uid,
  code: MP.code,
  rid: MPR.rid,
  bo3: flag(MPS.on && MPS.done && leaderOf(MPS.wins) === MP.you),
  tour: flag(MPT.on && MPT.done && leaderOf(MPT.pts) === MP.you),
  prize: flag(MPR.prize),
  oppGone: flag(MPR.oppGone),
  ts: wallNow(),
});

/** Posts the player's result. The server knows it from the race itself too, so nothing hangs on the answer. */
function mpPostResult(): Promise<unknown> {
  if (GHOST.on || !hasAccount() || !MP.code || !MPR.rid || (MPR.people < 2 && !MPR.serverStart)) {
    return Promise.resolve();
  }
  const json: ResultBody = {
    code: MP.code,
    rid: MPR.rid,
    mode: MPR.mode,
    dist: Math.round(MPR.dist),
    time: MPR.fin,
    rawTime: MPR.rawFin,
    foul: flag(MPR.foul),
    gi: MPR.elims[MP.you]?.gi ?? null,
  };
  return askServer('/mp/result', { json, ms: ANSWER_MS });
}

/** The player has finished or is out: whatever happens now, his result and his pay are safe. */
export function ownRaceEnded(): void {
  if (MPR.posted) return;
  MPR.posted = true;
  MPR.postP = mpPostResult();
  if (counts()) mpPendAdd(requestNow());
}

/** Asks for the pay, once a race, as soon as the race is over or left. */
export function mpPayout(): void {
  if (!MPR.on || !MPR.posted || MPR.paid || !counts()) return;
  MPR.paid = true;
  const request = requestNow();
  mpPendAdd(request);
  void Promise.resolve(MPR.postP).then(() => mpPayoutReq(request, 0));
}

function showPay(won: boolean, amount: number, bonus: number): void {
  const earned = (won ? _L('🏆 KAZANDIN: +🪙') : _L('Yarış geliri: +🪙')) + fmtMoney(amount);
  const extra = bonus > 0 ? _L('  · seri bonusu +🪙') + fmtMoney(bonus) : '';
  showMsg(earned + extra, won ? TONE.info : TONE.success, 3.2);
}

function takePay(request: PayRequest, answer: Pay): void {
  const [amount, bonus, total] = [answer.amount, answer.bonus, answer.total].map((coins) => finite(coins));
  const won = Boolean(answer.won);
  const shown = amount + bonus || total || finite(answer.win);
  if (request.rid === MPR.rid && shown > 0) {
    MPR.odul = (won ? _L('🏆 ÖDÜL +🪙') : _L('💰 GELİR +🪙')) + fmtMoney(shown);
  }
  if (answer.prize) {
    for (const match of MATCHES) match.paid?.({ ...answer, code: request.code, rid: request.rid });
  } else if (answer.already) {
    return;
  } else {
    if (total > 0) showPay(won, amount, bonus);
    // A trophy won by it has the line to itself: the coins also stand on the result board.
    statMpResult(won);
    if (total <= 0) return;
  }
  // The coins come with the next save.
  markUnsaved();
  cloudPush();
}

/** Sends a stored request; `attempt` counts how often the server has asked for patience. */
async function mpPayoutReq(request: PayRequest, attempt: number): Promise<void> {
  if (!hasAccount() || request.uid !== CLOUD.uid) return;
  const { token } = CLOUD;
  const { uid: _, ts: __, ...json } = request;
  MPPAY_BUSY = true;
  const { status, body } = await askServer('/mp/payout', { json, ms: ANSWER_MS });
  MPPAY_BUSY = false;
  if (request.uid !== CLOUD.uid || token !== CLOUD.token) return;
  if (body?.ok) {
    mpPendDel(request);
    takePay(request, body);
  } else if (body?.pending) {
    if (attempt < MOST_TRIES) setTimeout(() => void mpPayoutReq(request, attempt + 1), AGAIN_MS);
  } else if (status === 400) {
    mpPendDel(request);
  }
}

const probeKey = ({ code, rid }: PayRequest): string => `${CLOUD.uid}|${code}|${rid}`;

/** Takes over an entry of an old build, if the server says that it is this account's. */
async function mpPendAdopt(entry: PayRequest): Promise<void> {
  const { uid, token } = CLOUD;
  MPPAY_BUSY = true;
  MPPEND_PROBES.set(probeKey(entry), wallNow() + PROBE_PAUSE_MS);
  const query = `code=${encodeURIComponent(entry.code)}&rid=${encodeURIComponent(entry.rid)}`;
  const { ok, body } = await askServer(`/mp/payoutscope?${query}`, { ms: ANSWER_MS });
  MPPAY_BUSY = false;
  const mine = body?.uid === uid && body.code === entry.code && body.rid === entry.rid;
  if (!ok || !body?.ok || !mine || uid !== CLOUD.uid || token !== CLOUD.token) return;
  const adopted: PayRequest = { ...entry, uid, prize: body.prize === 1 ? 1 : 0 };
  mpPendSave([...others(entry), adopted]);
  await mpPayoutReq(adopted, MOST_TRIES);
}

/** Asks again for a payout that a closed or offline game has left behind, one at a time. */
export function mpPayoutRetry(): void {
  if (MPPAY_BUSY || !hasAccount() || onScreen('game')) return;
  const stored = mpPendList();
  const ownerless = stored.find((entry) => !entry.uid && wallNow() >= (MPPEND_PROBES.get(probeKey(entry)) ?? 0));
  const mine = stored.find(({ uid }) => uid === CLOUD.uid);
  if (ownerless) void mpPendAdopt(ownerless);
  else if (mine) void mpPayoutReq(mine, MOST_TRIES);
}
