/** Every prize race leaves a job by which it is settled. The jobs outlive the game. */

import { finite, isOneOf, isRecord, listOf, parseJson, textOf } from '../../core/json';
import { roundTo } from '../../core/math';
import { MPR } from '../../drive/netRace';
import { lsGet, lsSet } from '../../shell/storage';
import { RACE_ID, ROOM_CODE } from '../settlement/jobs';
import { ligEndJobKey, type RaceRef } from '../settlement/request';
import { PRIZE_END } from '../state';

const STAGES = ['result', 'payout', 'close'] as const;
type Stage = (typeof STAGES)[number];

export interface PrizeJob extends RaceRef {
  mode: string;
  dist: number;
  deadline: number;
  /** Seconds with and without the penalty; null for who has not finished. */
  time: number | null;
  rawTime: number | null;
  foul: 0 | 1;
  stage: Stage;
  /** Wall time before which it rests; how often the race was still open. */
  next: number;
  polls?: number;
}

const PRIZE_JOBS_KEY = 'zq_prize_end_v2';

/** The oldest first. */
export const PRIZE_JOBS: PrizeJob[] = [];

const seconds = (value: unknown): number | null => finite(value) || null;

function jobFrom(stored: unknown): PrizeJob | null {
  if (!isRecord(stored) || typeof stored.uid !== 'string' || !isOneOf(STAGES, stored.stage)) return null;
  const [code, rid] = [textOf(stored.code), textOf(stored.rid)];
  if (!ROOM_CODE.test(code) || !RACE_ID.test(rid)) return null;
  return {
    uid: stored.uid,
    code,
    rid,
    mode: textOf(stored.mode),
    dist: finite(stored.dist),
    deadline: finite(stored.deadline),
    time: seconds(stored.time),
    rawTime: seconds(stored.rawTime),
    foul: stored.foul ? 1 : 0,
    stage: stored.stage,
    next: finite(stored.next),
    polls: finite(stored.polls),
  };
}

/** Reads the jobs of earlier launches. */
export function readPrizeJobs(): void {
  const stored = listOf(parseJson(lsGet(PRIZE_JOBS_KEY)));
  PRIZE_JOBS.splice(0, PRIZE_JOBS.length, ...stored.flatMap((entry) => jobFrom(entry) ?? []));
}

/** Stores the jobs. Where nothing can be stored they run on from memory. */
export function prizeEndSave(): void {
  lsSet(PRIZE_JOBS_KEY, JSON.stringify(PRIZE_JOBS));
}

/** Notes the race in progress, once, as finished ("result") or not ("close"). */
export function notePrizeRace(): void {
  const { uid, code, rid, deadline } = PRIZE_END;
  const key = ligEndJobKey(PRIZE_END);
  if (PRIZE_JOBS.some((job) => ligEndJobKey(job) === key)) return;
  const { mode, dist, fin, rawFin, foul } = MPR;
  PRIZE_JOBS.push({
    ...{ uid, code, rid, mode, dist, deadline },
    time: fin === null ? null : roundTo(fin, 3),
    rawTime: rawFin,
    foul: foul ? 1 : 0,
    stage: fin === null ? 'close' : 'result',
    next: 0,
  });
  prizeEndSave();
}
