/** The end of a prize race: one takes both fees, or each gets his own back. */

import { addCredit } from '../coins/credits';
import type { Db } from '../frame/database/tables';
import { lockAccounts } from '../frame/database/transaction';
import type { Work } from '../frame/service';
import { addToCareer } from '../leagues/career';
import { outcomeOf } from '../leagues/judgement';
import { changeResult, type RaceKey, type RaceRow, type ResultRow } from '../rooms/race/tables';
import { type EntryRow, payBack } from './entries';
import { FEE, PRIZE } from './terms';

export const entriesOf = (db: Db, { code, rid }: RaceKey): Promise<EntryRow[]> =>
  db.selectFrom('prizeEntries').selectAll().where('code', '=', code).where('rid', '=', rid).execute();

/** Who is first over the line wins; or, if nobody has arrived, who still drove when the other gave up. */
function winnerOf(results: readonly ResultRow[], entries: readonly EntryRow[]): string | undefined {
  const first = results.find(({ uid }) => outcomeOf(results, uid) === 'win');
  if (first || results.some(({ state }) => state === 'finished')) return first?.uid;
  const gaveUp = entries.filter(({ forfeit }) => forfeit).map(({ uid }) => uid);
  if (gaveUp.length !== 1) return undefined;
  return results.find(({ uid, after }) => uid !== gaveUp[0] && after === null)?.uid;
}

export async function settlePrizeRace(work: Work, race: RaceRow, results: ResultRow[]): Promise<void> {
  const { db } = work;
  // Fees may be given back.
  await lockAccounts(
    db,
    results.map(({ uid }) => uid),
  );
  const entries = await entriesOf(db, race);
  const winner = winnerOf(results, entries);
  for (const result of [...results].sort((a, b) => (a.uid < b.uid ? -1 : 1))) {
    const { uid, code, rid, state } = result;
    const won = uid === winner;
    await changeResult(db, result, { state, won: won ? 1 : 0, amount: won ? PRIZE : winner ? 0 : FEE });
    if (won) await addCredit(work, { uid, cause: `prize:${code}:${rid}`, kind: 'prize', amount: PRIZE });
    const entry = entries.find((each) => each.uid === uid);
    if (!winner && entry) await payBack(work, entry);
    if (state === 'finished') await addToCareer(db, uid, won);
  }
}
