import type { FavouriteChanges, SentChanges } from '../account/state';
import { markUnsaved } from '../account/unsaved';
import { wallNow } from '../core/clock';
import { entriesOf, finite, isRecord, own } from '../core/json';
import { FAV_MAX, isFavouriteKey } from '../rules/save/favourites';
import { getS, putS } from '../shell/storage';
import { CARS_PENDING } from '../vehicle/carGates';
import { CARS } from '../vehicle/cars';
import { vehicle } from '../vehicle/state';
import { ownsCar } from './keys';

// Starred cars, and the one that the player's card shows.
//
// An account may play on several devices, so a device that has never seen the server's list must not overwrite it.
// Until it has, it is in migration ("göç") and sends only the cars added and removed.

const REMEMBERED_SAVES = 16;

/** The starred cars and the showcase car. */
export const FAV = {
  /** The showcase car; empty for none. */
  k: '',
  /** The favourites, in the order of starring. */
  ks: [] as string[],
  /** In migration; the cars added and removed that the server has not confirmed. */
  goc: true,
  ge: [] as string[],
  gc: [] as string[],
  /** Star operations by car, which tell a confirmed old operation from a newer one. */
  gs: new Map<string, number>(),
  /** The last saves whose confirmation has been applied. */
  os: [] as string[],
};

const without = (list: readonly string[], car: string): string[] => list.filter((key) => key !== car);
const operations = (car: string): number => FAV.gs.get(car) ?? 0;

/** A clean ("temiz") list: acceptable keys, each once, not too many. */
export function favTemiz(list: unknown): string[] {
  return Array.isArray(list) ? [...new Set(list.filter(isFavouriteKey))].slice(0, FAV_MAX) : [];
}

/** Whether a car is valid ("geçerli") as a favourite. */
export const favGecerli = (car: string): boolean => ownsCar(car) && Object.hasOwn(CARS, car) && !CARS_PENDING[car];

/** Whether a car is starred. */
export const favVar = (car: string): boolean => FAV.ks.includes(car) && favGecerli(car);
/** The starred cars that the player still has. */
export const favListe = (): string[] => FAV.ks.filter(favGecerli);

/** The car that other players see. */
export const favCar = (): string => (favGecerli(FAV.k) ? FAV.k : vehicle.CAR);

/** Takes a list as the server's, or else starts a migration from the showcase car alone. */
function adopt(showcase: unknown, list: unknown): void {
  FAV.k = typeof showcase === 'string' ? showcase : '';
  FAV.goc = !Array.isArray(list);
  FAV.ks = favTemiz(FAV.goc ? [FAV.k] : list);
  FAV.ge = FAV.goc ? [...FAV.ks] : [];
  FAV.gc = [];
  FAV.gs.clear();
}

export function loadFavourites(): void {
  const entry = getS('zq_fav');
  const stored = isRecord(entry) ? entry : {};
  adopt(stored.k, stored.ks);
  FAV.os = [];
  if (FAV.goc || stored.goc !== 1) return;
  FAV.goc = true;
  FAV.ge = favTemiz(stored.ge);
  FAV.gc = favTemiz(stored.gc);
  for (const [car, count] of Object.entries(isRecord(stored.gs) ? stored.gs : {})) {
    if (isFavouriteKey(car) && typeof count === 'number' && Number.isInteger(count) && count > 0)
      FAV.gs.set(car, count);
  }
}

/** Stores ("yaz") the record. */
export function favYaz(): void {
  const record = { k: FAV.k, ks: FAV.ks.slice(0, FAV_MAX), t: wallNow() };
  const changes = { ge: FAV.ge.slice(0, FAV_MAX), gc: FAV.gc.slice(0, FAV_MAX), gs: Object.fromEntries(FAV.gs) };
  putS('zq_fav', FAV.goc ? { ...record, goc: 1, ...changes } : record);
}

/** Counts an operation on a car's star. */
function favSurumArt(car: string): void {
  if (FAV.goc && isFavouriteKey(car)) FAV.gs.set(car, operations(car) + 1);
}

/** Chooses the showcase car; false when the player doesn't own it. */
export function favSet(car: string): boolean {
  if (!ownsCar(car) || !Object.hasOwn(CARS, car)) return false;
  FAV.k = car;
  favYaz();
  markUnsaved();
  return true;
}

function star(car: string): void {
  FAV.ks.push(car);
  if (!FAV.goc) return;
  FAV.gc = without(FAV.gc, car);
  if (!FAV.ge.includes(car)) FAV.ge.push(car);
}

function unstar(car: string): void {
  FAV.ks = without(FAV.ks, car);
  if (!FAV.goc) return;
  FAV.ge = without(FAV.ge, car);
  if (!FAV.gc.includes(car) && FAV.gc.length < FAV_MAX) FAV.gc.push(car);
}

/** Toggles a car's star: 1 added, -1 removed, 0 refused, 2 the list is full. */
export function favDegis(car: string): -1 | 0 | 1 | 2 {
  if (!favGecerli(car)) return 0;
  favSurumArt(car);
  const wasStarred = FAV.ks.includes(car);
  if (wasStarred) unstar(car);
  else {
    FAV.ks = FAV.ks.filter(ownsCar);
    if (FAV.ks.length >= FAV_MAX) return 2;
    star(car);
  }
  favYaz();
  markUnsaved();
  return wasStarred ? -1 : 1;
}

/** Drops a car that has left the garage. The caller stores; the server drops it by itself. */
export function favDus(car: string): void {
  FAV.ks = without(FAV.ks, car);
  FAV.ge = without(FAV.ge, car);
  favSurumArt(car);
}

/** The save's field `favs`. */
export const favKayit = (): string[] | undefined => (FAV.goc ? undefined : favTemiz(FAV.ks.filter(ownsCar)));

/** The save's field `favsGoc`. */
export function favGocKayit(): FavouriteChanges | undefined {
  const changes = { e: favTemiz(FAV.ge.filter(ownsCar)), c: favTemiz(FAV.gc) };
  return FAV.goc && changes.e.length + changes.c.length > 0 ? changes : undefined;
}

/** A snapshot ("anlık") of changes that are being sent, to be kept with the save's receipt. */
export function favGocAnlik({ e, c }: FavouriteChanges): SentChanges {
  return { e: [...e], c: [...c], s: Object.fromEntries([...e, ...c].map((car) => [car, operations(car)])) };
}

/** Such a snapshot from a stored receipt. */
export function readSentChanges({ e, c, s }: Record<string, unknown>): SentChanges {
  const counts = Object.fromEntries(entriesOf(s).map(([car, count]) => [car, finite(count)]));
  return { e: favTemiz(e), c: favTemiz(c), s: isRecord(s) ? counts : undefined };
}

/** The server has confirmed ("onay") a save. A car that was toggled since stays, to go out with the next. */
export function favGocOnay(sent: SentChanges | null | undefined, saveId: string): void {
  if (!FAV.goc || !sent || FAV.os.includes(saveId)) return;
  FAV.os = [...FAV.os, saveId].slice(-REMEMBERED_SAVES);
  const untouched = (car: string): boolean => !sent.s || operations(car) === (own(sent.s, car) ?? 0);
  FAV.ge = FAV.ge.filter((car) => !(sent.e.includes(car) && untouched(car)));
  FAV.gc = FAV.gc.filter((car) => !(sent.c.includes(car) && untouched(car)));
  favYaz();
}

/** A save conflict has been merged: its list ends the migration. */
export function favGoc409(merged: { favs?: unknown }): void {
  if (!FAV.goc || !Array.isArray(merged.favs)) return;
  adopt(FAV.k, merged.favs);
  favYaz();
}

/** Takes ("al") the favourites of a restored save; nothing of the previous account's stays. */
export function favAl(fav: unknown, favs: unknown): void {
  adopt(fav, Array.isArray(favs) || fav ? favs : []);
  favYaz();
}
