/** What others may know of a save. It is kept beside it: reading a large one takes as long as many other requests. */

import { entriesOf, fieldsOf, finite, parseRecord } from '../../src/core/json';
import { isKnownCar } from '../../src/rules/carTables';
import { savedScore } from '../../src/rules/rating';
import { prepared } from '../frame/database/prepared';
import type { Db } from '../frame/database/tables';
import { type SaveRow, storedSave } from './tables';

interface Shown {
  /** The power score of the chosen car. */
  score: number;
  /** All cars that he owns, and the one that he shows; empty for none. */
  own: string[];
  fav: string;
  /** His races against others, as his game counts them. */
  wins: number;
  races: number;
}

export function shownIn(save: Record<string, unknown>, car: string): Shown {
  const own = entriesOf(save.cars).flatMap(([key, owned]) => (owned && isKnownCar(key) ? [key] : []));
  const fav = own.find((key) => key === save.fav) ?? '';
  const { wins, races } = fieldsOf(save.stat);
  return { score: savedScore(save, car), own, fav, wins: finite(wins), races: finite(races) };
}

const besideSave = prepared((db, { uid }: { uid: string }) =>
  db.selectFrom('saves').select(['car', 'rating', 'shown']).where('uid', '=', uid),
);

/** Undefined for whoever has not saved yet. */
export async function shownOf(db: Db, uid: string): Promise<(Shown & Pick<SaveRow, 'car' | 'rating'>) | undefined> {
  const [row] = await besideSave(db, { uid });
  if (!row) return undefined;
  const { car, rating, shown } = row;
  // The last save may be one of an older release, which kept nothing beside it.
  const known: Shown = shown ? JSON.parse(shown) : shownIn(parseRecord((await storedSave(db, uid))?.save), car);
  return { car, rating, ...known };
}
