/** The runs of the daily mission. A day's allowance is counted from them. */

import { sql } from 'kysely';
import { dayAt } from '../../src/rules/day';
import type { Allowance, EntryKind, MissionKind } from '../../src/rules/wire/missions';
import { DAY } from '../frame/clock';
import { createTable } from '../frame/database/columns';
import { deleteSome } from '../frame/database/portions';
import type { Db, Migration } from '../frame/database/tables';
import { hourly } from '../frame/jobs';
import { Refusal } from '../frame/refusal';
import type { Work } from '../frame/service';
import { PER_DAY } from './terms';

export interface Run {
  sid: string;
  uid: string;
  /** The request that opened it. */
  istek: string;
  day: string;
  mission: MissionKind;
  level: number;
  entry: EntryKind;
  /** What a win pays; 0 once the day's paid entries are used up. */
  reward: number;
  opened: number;
  deadline: number;
  /** An open run is closed by its deadline too. */
  state: 'open' | 'won' | 'lost' | 'abandoned';
  /** The offer to double the reward, and the day on which an ad did. */
  nonce: string | null;
  offerEnds: number | null;
  doubledOn: string | null;
}

declare module '../frame/database/tables' {
  interface Tables {
    runs: Run;
  }
}

export const createRuns: Migration = (db) =>
  createTable(
    db,
    'runs',
    {
      sid: 'text',
      uid: 'account',
      istek: 'text',
      day: 'text',
      mission: 'text',
      level: 'whole',
      entry: 'text',
      reward: 'whole',
      opened: 'whole',
      deadline: 'whole',
      state: 'text',
      nonce: 'text?',
      offerEnds: 'whole?',
      doubledOn: 'text?',
    },
    { key: ['sid'], indexes: [['uid', 'day'], ['opened']] },
  );

/** Of thousands of runs, only the open one and the few that pay are ever looked for. */
export const indexRuns: Migration = async (db) => {
  const index = (which: string) => db.schema.createIndex(`runs_${which}_by_uid`).on('runs').column('uid');
  await index('open').where(sql.ref('state'), '=', 'open').execute();
  await index('paid').where(sql.ref('reward'), '>', 0).execute();
};

/** Only where a query names the value itself can the databases use these indexes. */
const [OPEN, NOTHING] = [sql.lit('open' as const), sql.lit(0)];

/** The privacy page promises this. */
const RUN_KEPT_DAYS = 7;

export const forgetOldRuns = hourly('old mission runs', ({ db, now }) =>
  deleteSome(db, 'runs', sql`opened < ${now - RUN_KEPT_DAYS * DAY}`),
);

export const unknownRun = (): Refusal => new Refusal(404, 'sid');

const runsOf = (db: Db, uid: string) => db.selectFrom('runs').selectAll().where('uid', '=', uid);

/** The one that can still be ended. */
export const openRunOf = (db: Db, uid: string, now: number): Promise<Run | undefined> =>
  runsOf(db, uid).where('state', '=', OPEN).where('deadline', '>=', now).executeTakeFirst();

export async function runOf(db: Db, uid: string, sid: string): Promise<Run> {
  const run = await runsOf(db, uid).where('sid', '=', sid).executeTakeFirst();
  if (!run) throw unknownRun();
  return run;
}

export async function changeRun(db: Db, run: Run, changes: Partial<Run>): Promise<Run> {
  await db.updateTable('runs').set(changes).where('sid', '=', run.sid).execute();
  return { ...run, ...changes };
}

/** What a player has left today. Every run takes an entry, however it ends. */
export async function allowanceOf({ db, now, settings }: Work, uid: string): Promise<Allowance> {
  const today = dayAt(now);
  const paid = await runsOf(db, uid).where('reward', '>', NOTHING).execute();
  const taken = (entry: EntryKind) => paid.filter((run) => run.day === today && run.entry === entry).length;
  const doubled = paid.filter((run) => run.doubledOn === today).length;
  return {
    hak_kalan: PER_DAY.full - taken('tam'),
    tekrar_kalan: PER_DAY.replays - taken('tekrar'),
    // The stand-in is the only ad network.
    reklam_hak: settings.standIns ? PER_DAY.doublings - doubled : 0,
  };
}
