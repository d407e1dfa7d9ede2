import { monoNow, wallNow } from '../core/clock';
import { finite, parseRecord, type Unchecked } from '../core/json';
import { dayAt, gunEkle, gunGecerli } from '../rules/day';
import type { ServerClock } from '../rules/wire/common';
import { lsGet, lsSet } from '../shell/storage';
import { SV } from './state';

// Daily limits count in the server's day ("gün"). It never goes back, and the device's clock alone can move it
// at most one day past the last that a server told. Days are texts, year-month-day, and compare as texts.

const EARLIEST_SERVER_TIME = 1_600_000_000_000;
const LONGEST_ROUND_TRIP_MS = 30_000;

/** The last day that the server told, with the time of that reply. */
export function sgunOku(): { g: string; st: number } | null {
  const { g, st } = parseRecord(lsGet('zq_sgun'));
  return gunGecerli(g) ? { g, st: finite(st) } : null;
}

/** Stores a server day, unless a later one is there. */
export function sgunYaz(g: string, st = 0): void {
  const stored = sgunOku();
  if (!gunGecerli(g) || (stored && (stored.g > g || (stored.g === g && stored.st >= st)))) return;
  lsSet('zq_sgun', JSON.stringify({ g, st, dev: wallNow() }));
}

/** Whether the day is certain ("kesin"): a server has told its time in this launch. */
export const gunKesin = (): boolean => SV.serverBase > 0;

/** Sets the clock from the game server's reply to a request that left at the monotonic time `sent`. */
export function svStSync({ st, sg }: Unchecked<ServerClock>, sent: number): void {
  const time = finite(st);
  const roundTrip = Math.max(0, monoNow() - sent);
  if (time < EARLIEST_SERVER_TIME || !Number.isFinite(sent) || roundTrip > LONGEST_ROUND_TRIP_MS) return;
  if (SV.wst && time <= SV.wlast) return;
  SV.wlast = time;
  SV.serverBase = time + roundTrip / 2;
  SV.monoBase = monoNow();
  SV.wst = 1;
  sgunYaz(gunGecerli(sg) ? sg : dayAt(time), time);
}

/** Now in ms, by the server's clock when it is known. */
export function oyunSimdi(): number {
  return gunKesin() ? SV.serverBase + Math.max(0, monoNow() - SV.monoBase) : wallNow();
}

/** Today by the server's clock, as far as it is known. */
export function gunSunucu(): string {
  const today = dayAt(oyunSimdi());
  const stored = sgunOku()?.g;
  if (!stored) return today;
  if (today < stored) return stored;
  const next = gunEkle(stored, 1);
  return gunKesin() || today < next ? today : next;
}

/** The day in which the nitro bag counts. */
export const nitroGun = (): string => gunSunucu();

/** Moves a daily counter to `today`: 1 on a new day, 2 when its day was only pulled back, else 0. */
export function gunYeni(counter: { day: string }, today: string): 0 | 1 | 2 {
  if (!gunGecerli(today)) return 0;
  const isNewDay = !gunGecerli(counter.day) || today > counter.day;
  // One day ahead was granted early, offline. Pulling that back would let it be collected over and over.
  const isFarAhead = gunKesin() && counter.day > gunEkle(today, 1);
  if (!isNewDay && !isFarAhead) return 0;
  counter.day = today;
  return isNewDay ? 1 : 2;
}
