/** How often two players have met today in races that the server arranged. */

import { dayStart } from '../../src/rules/day';
import type { Db } from '../frame/database/tables';
import { perServer, type Server } from '../frame/service';
import type { Match } from '../rooms/record';

/** So many of a day's races between the same two count. Then they are not brought together again. */
export const MOST_A_DAY: Record<Match['kind'], number> = { league: 5, prize: 3 };

/** Those whom he has met so often. */
async function metEnough(db: Db, kind: Match['kind'], uid: string, now: number): Promise<Set<string>> {
  const rivals = await db
    .selectFrom('results as own')
    .innerJoin('results as rival', (join) =>
      join.onRef('own.code', '=', 'rival.code').onRef('own.rid', '=', 'rival.rid'),
    )
    .select('rival.uid')
    .where('own.uid', '=', uid)
    .whereRef('rival.uid', '!=', 'own.uid')
    .where('own.arranged', '=', kind)
    .where('own.started', '>=', dayStart(now))
    // A race that has come to nothing does not count.
    .where((row) => row.or([row('own.after', 'is not', null), row('rival.after', 'is not', null)]))
    .groupBy('rival.uid')
    .having(({ fn }) => fn.countAll(), '>=', MOST_A_DAY[kind])
    .execute();
  return new Set(rivals.map((rival) => rival.uid));
}

export const haveMetEnough = async (db: Db, kind: Match['kind'], [one, other]: string[], now: number) =>
  (await metEnough(db, kind, one, now)).has(other);

const NOBODY: ReadonlySet<string> = new Set();
/** What this process has heard today, by kind and account. Until the next day it stays true, though there may be more. */
const heard = perServer(() => ({ day: 0, rivals: new Map<string, ReadonlySet<string>>() }));

function heardToday(server: Server): Map<string, ReadonlySet<string>> {
  const last = heard(server);
  const day = dayStart(server.clock.now());
  if (last.day !== day) Object.assign(last, { day, rivals: new Map() });
  return last.rivals;
}

/** Without asking the database, which waiting players would otherwise do all the time for the same rivals. */
export const knownToHaveMet = (server: Server, kind: Match['kind'], uid: string): ReadonlySet<string> =>
  heardToday(server).get(`${kind} ${uid}`) ?? NOBODY;

export async function askWhomHeHasMet(server: Server, kind: Match['kind'], uid: string): Promise<ReadonlySet<string>> {
  const today = heardToday(server);
  const rivals = await metEnough(server.database, kind, uid, server.clock.now());
  if (rivals.size) today.set(`${kind} ${uid}`, rivals);
  return rivals;
}
