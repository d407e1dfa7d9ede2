// A save carries its starred cars as a list, `favs`. A device that has never seen the server's list is in migration
// ("göç") and sends `favsGoc` instead: the cars that it added (`e`) and removed (`c`).

import { fieldsOf, isRecord, listOf, own } from '../../core/json';

type Save = Record<string, unknown>;

/** The most starred cars. */
export const FAV_MAX = 50;
const KEY_FORM = /^[A-Za-z0-9_]{1,40}$/;
/** Of a list from outside, only so many entries are read. */
const MOST_READ = 200;

export const isFavouriteKey = (key: unknown): key is string => typeof key === 'string' && KEY_FORM.test(key);
const head = (list: unknown): unknown[] => listOf(list).slice(0, MOST_READ);

/** Filters ("süz") a list, with a migration's changes applied, down to owned cars, each once. */
export function favsSuz(list: unknown, changes: unknown, owned: unknown): string[] {
  const { e: added, c: removed } = fieldsOf(changes);
  const gone = new Set(head(removed));
  const candidates = new Set([...head(list), ...head(added)].filter(isFavouriteKey));
  return [...candidates].filter((car) => own(fieldsOf(owned), car) && !gone.has(car)).slice(0, FAV_MAX);
}

/** The changes of a save that is in migration. */
export function favsGocAl(save: unknown): Record<string, unknown> | null {
  const { favsGoc } = fieldsOf(save);
  return isRecord(favsGoc) ? favsGoc : null;
}

/** Flattens ("düz") the changes of a save that has nothing to be merged with into a plain list. */
export function favsGocDuz(save: unknown): void {
  if (!isRecord(save)) return;
  const changes = favsGocAl(save);
  delete save.favsGoc;
  if (changes && save.favs === undefined) save.favs = favsSuz([], changes, save.cars);
}

/** The favourites' share in merging ("birleşim") two saves into `out`, whose cars are merged already. */
export function favsBirlesim(base: Save, incoming: Save, out: Save): void {
  const baseChanges = favsGocAl(base);
  const changes = favsGocAl(incoming) ?? baseChanges;
  delete out.favsGoc;
  if (incoming.favs !== undefined) {
    const changed = baseChanges && Array.isArray(incoming.favs);
    out.favs = changed ? favsSuz(incoming.favs, baseChanges, out.cars) : incoming.favs;
  } else if (changes || Array.isArray(base.favs)) out.favs = favsSuz(base.favs, changes, out.cars);
}
