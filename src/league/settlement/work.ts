/** The steps of a league race's job: the result goes to the server, and then its pay is asked for until it is known. */

import { cloudPush } from '../../account/hooks';
import { statMpResult } from '../../account/stats';
import { markUnsaved } from '../../account/unsaved';
import { wallNow } from '../../core/clock';
import { finite, type Unchecked } from '../../core/json';
import { MPR } from '../../drive/netRace';
import type { Pay } from '../../multiplayer/race/pay';
import type { LeagueRaceReply } from '../../rules/wire/leagues';
import type { PayoutBody, ResultBody } from '../../rules/wire/rooms';
import { onScreen } from '../../shell/navigation';
import { mpLbOpen } from '../boards/open';
import { currentEnd, ligEndEnter, ligEndSeconds } from '../match/end';
import { askSoon, ligEndApply, ligEndStatusPath, rowOf } from '../match/status';
import type { LeagueEnd } from '../state';
import { jobOf, type LeagueJob, LIG_BUSY, LIG_JOBS, ligEndSaveJobs, noteResult } from './jobs';
import { isDue, isMine, ligEndHttp, ligEndJobKey, type RaceRef } from './request';
import { ligEndMoney } from './reward';

const PAY_AFTER_MS = 1500;
/** While the opponent still drives the pay is pending: at first it is asked for often. */
const PENDING_MS = { often: 2500, times: 6, seldom: 30_000 };
const LONGEST_PAUSE_MS = 120_000;
const REFUSED = { already: 409, tooMany: 429 };

/** The end of a job's race, if that is still on show. */
function endOf(job: RaceRef): LeagueEnd | null {
  const end = currentEnd();
  return end && ligEndJobKey(end) === ligEndJobKey(job) ? end : null;
}

/** A beaten player who may still drive on has not sent his last word yet. */
function mayStillFinish(job: LeagueJob): boolean {
  const end = endOf(job);
  return end?.kind === 'loss' && end.localTime === null && !end.leaving && ligEndSeconds(end) > 0;
}

function refreshBoard(job: LeagueJob): void {
  if (onScreen('mplb') && isMine(job)) mpLbOpen();
}

function rest(job: LeagueJob, ms: number): void {
  job.next = wallNow() + ms;
  ligEndSaveJobs();
}

function failed(job: LeagueJob, status: number): void {
  job.tries++;
  const pause = status === REFUSED.tooMany ? LONGEST_PAUSE_MS : 1000 * 2 ** Math.min(job.tries, 7);
  rest(job, Math.min(LONGEST_PAUSE_MS, pause));
  const end = endOf(job);
  if (end) end.netError = true;
}

/** The time in a reply; null when the server has taken none. */
const timeFrom = (row: { time: unknown }): number | null => finite(row.time) || null;

function accepted(job: LeagueJob, time: number | null, status: Unchecked<LeagueRaceReply> | null): void {
  Object.assign(job, { stage: 'payout', acceptedTime: time, tries: 0 });
  rest(job, PAY_AFTER_MS);
  const end = endOf(job);
  if (end) {
    end.accepted = true;
    // His game may have stood still, and the server's clock not.
    if (time !== null) end.localTime = MPR.fin = time;
    if (status) ligEndApply(end, status);
    if (job.time !== null && time === null) ligEndEnter(end, 'invalid');
    askSoon(end);
  }
  refreshBoard(job);
}

async function sendResult(job: LeagueJob): Promise<void> {
  const { code, rid, mode, dist, time, rawTime, foul, cut } = job;
  // Stored before it leaves: from here on the server may know it.
  job.sent = 1;
  ligEndSaveJobs();
  const result: ResultBody = { code, rid, mode, dist: Math.round(dist), time, rawTime, foul, gi: null, cut };
  const reply = await ligEndHttp(job, '/mp/result', result);
  if (reply.body) {
    accepted(job, timeFrom(reply.body), null);
    return;
  }
  // The server has a result already, perhaps from a request whose answer was lost.
  const status = reply.status === REFUSED.already ? (await ligEndHttp(job, ligEndStatusPath(job))).body : null;
  const row = status && rowOf(status, job.uid);
  if (row) accepted(job, timeFrom(row), status);
  else failed(job, reply.status);
}

function takePay(job: LeagueJob, pay: Pay): void {
  // Gone from the storage first, so that nothing is counted twice.
  LIG_JOBS.splice(LIG_JOBS.indexOf(job), 1);
  ligEndSaveJobs();
  const end = endOf(job);
  if (end) end.payoutDone = true;
  ligEndMoney(ligEndJobKey(job), pay);
  if (!pay.already) statMpResult(Boolean(pay.won));
  markUnsaved();
  cloudPush();
  refreshBoard(job);
}

async function askForPay(job: LeagueJob): Promise<void> {
  const { code, rid } = job;
  const question: PayoutBody = { code, rid, bo3: 0, tour: 0, prize: 0, oppGone: 0 };
  const { status, body } = await ligEndHttp(job, '/mp/payout', question);
  if (!body) failed(job, status);
  else if (!body.pending) takePay(job, body);
  else {
    job.polls = (job.polls ?? 0) + 1;
    rest(job, job.polls <= PENDING_MS.times ? PENDING_MS.often : PENDING_MS.seldom);
  }
}

/** Runs the next step of a job, unless it must wait. */
export async function ligEndWork(job: LeagueJob): Promise<void> {
  const key = ligEndJobKey(job);
  if (LIG_BUSY.has(key) || !isMine(job) || !isDue(job.next) || mayStillFinish(job)) return;
  LIG_BUSY.add(key);
  try {
    await (job.stage === 'result' ? sendResult(job) : askForPay(job));
  } finally {
    LIG_BUSY.delete(key);
  }
}

/** Notes the result of a race; without a wait it leaves at once. */
export function ligEndQueue(end: LeagueEnd, time: number | null, waitMs = 0): void {
  noteResult(end, time, waitMs);
  const job = jobOf(end);
  if (job && waitMs === 0) void ligEndWork(job);
}

/** Runs the first job that is due. */
export function workOnJobs(): void {
  const job = LIG_JOBS.find((each) => isMine(each) && !LIG_BUSY.has(ligEndJobKey(each)) && isDue(each.next));
  if (job) void ligEndWork(job);
}

/** The network is back: nobody need wait any longer. */
export function hurryJobs(): void {
  for (const job of LIG_JOBS) if (isMine(job)) job.next = wallNow();
  workOnJobs();
}
