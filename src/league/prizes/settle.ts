/** The steps of a prize race's job, and the questions how the race in progress stands. */

import { askServer, hasAccount } from '../../account/server';
import { monoNow, wallNow } from '../../core/clock';
import { finite } from '../../core/json';
import { MPR } from '../../drive/netRace';
import type { PrizeRaceBody } from '../../rules/wire/prizes';
import type { ResultBody } from '../../rules/wire/rooms';
import { hasReached } from '../match/raceClock';
import { rowOf } from '../match/status';
import { isDue, isMine, ligEndHttp, ligEndJobKey, type RaceRef, raceQuery } from '../settlement/request';
import { PRIZE_END } from '../state';
import { fetchBalance, PRIZE_WAIT_MS } from './cancel';
import { prizeEndApply, prizeEndCurrent, takeOwnTime } from './end';
import { notePrizeRace, PRIZE_JOBS, type PrizeJob, prizeEndSave } from './jobs';

/** While the race is open it is asked for often at first. */
const PENDING_MS = { often: 2500, times: 6, seldom: 30_000 };
const AGAIN_MS = { usual: 5000, tooMany: 60_000 };
const REFUSED = { already: 409, tooMany: 429 };
const POLL_APART_MS = 900;

/** The keys of the jobs with a request in flight. */
const PRIZE_BUSY = new Set<string>();

const statusPath = (race: RaceRef): `/mp/prizestatus?${string}` => `/mp/prizestatus?${raceQuery(race)}`;

/** Whether a job's race is the one on show. */
const isOnShow = (job: RaceRef): boolean => prizeEndCurrent() && ligEndJobKey(job) === ligEndJobKey(PRIZE_END);

function rest(job: PrizeJob, ms: number): void {
  job.next = wallNow() + ms;
  prizeEndSave();
}

const failed = (job: PrizeJob, status: number): void =>
  rest(job, status === REFUSED.tooMany ? AGAIN_MS.tooMany : AGAIN_MS.usual);

function accepted(job: PrizeJob, row: { time: unknown; foul: unknown } | undefined): void {
  Object.assign(job, { stage: 'payout', next: 0 });
  prizeEndSave();
  if (!isOnShow(job)) return;
  if (row) takeOwnTime(finite(row.time) || null, row.foul === 1);
  PRIZE_END.lastPoll = Number.NEGATIVE_INFINITY;
}

async function sendResult(job: PrizeJob): Promise<void> {
  const { code, rid, time, rawTime, foul } = job;
  const result: ResultBody = { code, rid, time, rawTime, foul, gi: null };
  const reply = await ligEndHttp(job, '/mp/result', result);
  if (reply.body) {
    accepted(job, reply.body);
    return;
  }
  const known = reply.status === REFUSED.already ? (await ligEndHttp(job, statusPath(job))).body : null;
  const row = known ? rowOf(known, job.uid) : undefined;
  if (row || known?.final) accepted(job, row);
  else failed(job, reply.status);
}

/** The race is still open. An entry that it has not taken yet is bound to it first. */
async function wait(job: PrizeJob, reason: unknown): Promise<void> {
  const { code, rid } = job;
  if (reason === 'nobind') {
    const { status, body } = await ligEndHttp(job, '/mp/prizebind', { code, rid } satisfies PrizeRaceBody);
    if (!body) {
      failed(job, status);
      return;
    }
  }
  job.polls = (job.polls ?? 0) + 1;
  rest(job, job.polls <= PENDING_MS.times ? PENDING_MS.often : PENDING_MS.seldom);
}

async function settle(job: PrizeJob): Promise<void> {
  const { code, rid } = job;
  const path = job.stage === 'close' ? '/mp/prizeclose' : '/mp/payout';
  const { status, body } = await ligEndHttp(job, path, { code, rid, prize: 1 } satisfies PrizeRaceBody);
  if (!body) {
    failed(job, status);
  } else if (body.pending) {
    await wait(job, body.reason);
  } else {
    if (isOnShow(job)) prizeEndApply(body);
    PRIZE_JOBS.splice(PRIZE_JOBS.indexOf(job), 1);
    prizeEndSave();
    fetchBalance();
  }
}

/** Runs the next step of a job, unless it must wait. */
async function prizeEndWork(job: PrizeJob): Promise<void> {
  const key = ligEndJobKey(job);
  if (PRIZE_BUSY.has(key) || !isMine(job) || !isDue(job.next)) return;
  if (job.stage === 'payout' && isOnShow(job) && !hasReached(MPR.fin ?? 0)) return;
  PRIZE_BUSY.add(key);
  try {
    await (job.stage === 'result' ? sendResult(job) : settle(job));
  } finally {
    PRIZE_BUSY.delete(key);
  }
}

/** Notes the race in progress and sends what is known of it at once. */
export function prizeEndQueue(): void {
  if (!prizeEndCurrent()) return;
  notePrizeRace();
  const job = PRIZE_JOBS.find(isOnShow);
  if (job) void prizeEndWork(job);
}

/** Runs the first job that is due. */
export function workOnPrizeJobs(): void {
  const job = PRIZE_JOBS.find((each) => isMine(each) && !PRIZE_BUSY.has(ligEndJobKey(each)) && isDue(each.next));
  if (job) void prizeEndWork(job);
}

/** Asks how the race in progress stands, about once a second. */
export async function prizeEndPoll(): Promise<void> {
  const now = monoNow();
  if (!prizeEndCurrent() || PRIZE_END.final || PRIZE_END.poll || !hasAccount()) return;
  if (now - PRIZE_END.lastPoll < POLL_APART_MS) return;
  const poll = {};
  Object.assign(PRIZE_END, { poll, lastPoll: now });
  const { ok, body } = await askServer(statusPath(PRIZE_END), { ms: PRIZE_WAIT_MS });
  // Another race has begun.
  if (PRIZE_END.poll !== poll) return;
  PRIZE_END.poll = null;
  if (ok && body?.ok) prizeEndApply(body);
}
