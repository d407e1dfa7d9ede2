/** The end of a race on record: each racer's verdict, once, and the pay when the last has come or time is up. */

import { schedule, unschedule } from '../../frame/jobs';
import type { Job, Work } from '../../frame/service';
import { settleLeagueRace } from '../../leagues/settle';
import { settlePrizeRace } from '../../prizes/settle';
import { SETTLED_AFTER } from './deadlines';
import type { Verdict } from './driver';
import { payRacers } from './pay';
import { changeResult, lockRace, type RaceKey, type RaceRow, type ResultRow, resultsOf, storeRace } from './tables';

const SETTLEMENTS: Record<RaceRow['kind'], (work: Work, race: RaceRow, results: ResultRow[]) => Promise<unknown>> = {
  room: payRacers,
  league: settleLeagueRace,
  unranked: settleLeagueRace,
  prize: settlePrizeRace,
};

async function settle(work: Work, race: RaceRow, results: ResultRow[]): Promise<void> {
  const { db, now } = work;
  const { code, rid } = race;
  const ended = results.map((result) => (result.state === 'racing' ? { ...result, state: 'left' as const } : result));
  await SETTLEMENTS[race.kind](work, race, ended);
  await db.updateTable('races').set({ settled: now }).where('code', '=', code).where('rid', '=', rid).execute();
}

/** Settles a race by what is known of it, unless it has been. */
export async function settleNow(work: Work, key: RaceKey): Promise<void> {
  const race = await lockRace(work.db, key);
  if (race && race.settled === null) await settle(work, race, await resultsOf(work.db, race));
}

export const settleLate: Job = {
  kind: 'settle race',
  run(work, key) {
    const [code, rid] = key.split(' ');
    return settleNow(work, { code, rid });
  },
};

/** Stores a race that is about to start; false when its id has been used. */
export async function openRace({ db }: Work, race: RaceRow, uids: readonly string[]): Promise<boolean> {
  if (!(await storeRace(db, race, uids))) return false;
  await schedule(db, settleLate, `${race.code} ${race.rid}`, race.started + SETTLED_AFTER[race.kind]);
  return true;
}

export async function storeVerdict(work: Work, key: RaceKey, uid: string, verdict: Verdict): Promise<void> {
  const { db } = work;
  const race = await lockRace(db, key);
  if (!race || race.settled !== null) return;
  const results = await resultsOf(db, race);
  // None once he has deleted his account. The others may be waiting for his verdict all the same.
  const own = results.find((result) => result.uid === uid);
  if (own && own.state !== 'racing') return;
  const after = results.filter((result) => result !== own && result.state === 'racing').length;
  if (own) {
    Object.assign(own, verdict, { after });
    await changeResult(db, own, { ...verdict, after });
  }
  if (after > 0) return;
  await settle(work, race, results);
  await unschedule(db, settleLate, `${race.code} ${race.rid}`);
}
