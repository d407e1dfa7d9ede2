/** Every league race leaves a job that reports its result and asks for its pay. The jobs outlive the game. */

import { wallNow } from '../../core/clock';
import { finite, isOneOf, isRecord, listOf, parseJson, textOf } from '../../core/json';
import { roundTo } from '../../core/math';
import { MPR } from '../../drive/netRace';
import { FOUL_SECONDS } from '../../rules/netRaces';
import { lsGet, lsSet } from '../../shell/storage';
import { SHORTEST_RACE } from '../match/raceClock';
import { LEAGUE_MODES, type LeagueEnd, type LeagueMode } from '../state';
import { ligEndJobKey, type RaceRef } from './request';

export interface LeagueJob extends RaceRef {
  mode: LeagueMode;
  dist: number;
  /** Seconds with and without the penalty; null for who has not finished. */
  time: number | null;
  rawTime: number | null;
  foul: 0 | 1;
  /** 1: beaten before the line. */
  cut: 0 | 1;
  /** The server's deadline for results. */
  deadline: number;
  stage: 'result' | 'payout';
  /** Wall time before which it rests; failures since the last success. */
  next: number;
  tries: number;
  /** The result may have reached the server. */
  sent?: 1;
  /** The own time as the server has accepted it. */
  acceptedTime?: number | null;
  /** How often the pay was still pending. */
  polls?: number;
}

const KEY = 'zq_lig_end_v1';
const STAGES = ['result', 'payout'] as const;
export const ROOM_CODE = /^[a-z0-9]{4}$/;
export const RACE_ID = /^[a-z0-9]{4,16}$/;

/** The oldest first. */
export const LIG_JOBS: LeagueJob[] = [];

/** The keys of the jobs with a request in flight. */
export const LIG_BUSY = new Set<string>();

const seconds = (value: unknown): number | null => (typeof value === 'number' ? finite(value) : null);

function jobFrom(stored: unknown): LeagueJob | null {
  if (!isRecord(stored)) return null;
  const { uid, code, rid, time, cut = 0, stage } = stored;
  const timeFits = time === null || finite(time) > SHORTEST_RACE;
  const cutFits = cut === 0 || (cut === 1 && time === null);
  if (typeof uid !== 'string' || !timeFits || !cutFits || !isOneOf(STAGES, stage)) return null;
  if (!ROOM_CODE.test(textOf(code)) || !RACE_ID.test(textOf(rid))) return null;
  return {
    uid,
    code: textOf(code),
    rid: textOf(rid),
    mode: isOneOf(LEAGUE_MODES, stored.mode) ? stored.mode : 'drag',
    dist: finite(stored.dist),
    time: seconds(time),
    rawTime: seconds(stored.rawTime),
    foul: stored.foul ? 1 : 0,
    cut: cut ? 1 : 0,
    deadline: finite(stored.deadline),
    stage,
    next: finite(stored.next),
    tries: finite(stored.tries),
    ...(stored.sent === 1 && { sent: 1 }),
    acceptedTime: seconds(stored.acceptedTime),
    polls: finite(stored.polls),
  };
}

/** Reads the jobs of earlier launches. */
export function ligEndReadJobs(): void {
  const stored = listOf(parseJson(lsGet(KEY)));
  LIG_JOBS.splice(0, LIG_JOBS.length, ...stored.flatMap((entry) => jobFrom(entry) ?? []));
}

/** Stores the jobs. Where nothing can be stored they run on from memory. */
export function ligEndSaveJobs(): void {
  lsSet(KEY, JSON.stringify(LIG_JOBS));
}

export function jobOf(end: RaceRef): LeagueJob | undefined {
  const key = ligEndJobKey(end);
  return LIG_JOBS.find((job) => ligEndJobKey(job) === key);
}

function rawTimeOf(time: number | null): number | null {
  if (time === null) return null;
  return roundTo(MPR.rawFin ?? time - (MPR.foul ? FOUL_SECONDS : 0), 3);
}

/** Notes the result of a race, to be sent in `waitMs`. What was noted before stays, and only comes sooner. */
export function noteResult(end: LeagueEnd, time: number | null, waitMs: number): void {
  if (end.payoutDone) return;
  const { uid, code, rid, mode, dist, deadline, kind, otherTime } = end;
  const next = wallNow() + waitMs;
  const job = jobOf(end);
  if (job) job.next = Math.min(job.next, next);
  else {
    const cut = time === null && kind === 'loss' && otherTime !== null ? 1 : 0;
    const result = { time, rawTime: rawTimeOf(time), foul: MPR.foul ? 1 : 0, cut } as const;
    LIG_JOBS.push({ uid, code, rid, mode, dist, deadline, ...result, stage: 'result', next, tries: 0 });
  }
  ligEndSaveJobs();
}

/** Whether the server can't have heard yet that the player has not finished. */
export function ligEndUnsent(end: RaceRef): boolean {
  const job = jobOf(end);
  if (!job || LIG_BUSY.has(ligEndJobKey(job))) return false;
  return job.stage === 'result' && job.time === null && !job.sent && job.tries === 0;
}

/** Replaces "not finished" by a time; false once that is too late. */
export function upgradeResult(end: LeagueEnd, time: number): boolean {
  const job = jobOf(end);
  if (!job || end.payoutDone || !ligEndUnsent(end)) return false;
  const foul = MPR.foul ? 1 : 0;
  Object.assign(job, { time, rawTime: rawTimeOf(time), foul, cut: 0, next: wallNow() });
  ligEndSaveJobs();
  return true;
}
