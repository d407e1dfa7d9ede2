/** Local storage: plain entries for settings, signed ones for progress. Nothing here throws. */

import { attempt, guard } from '../core/guard';
import { listOf, parseJson, textsOf } from '../core/json';
import { SEC } from './build';
import { tabMaySave } from './oneTab';
import { shell } from './state';
import type { PlainKey, SignedKey, StoredKey } from './storedKeys';

/** The writes of a running `allOrNothing` or `storeTogether`; null removes an entry. */
let staged: Map<StoredKey, string | null> | null = null;

/** A plain entry, or null when it is absent or storage is refused. */
export function lsGet(key: StoredKey): string | null {
  if (staged?.has(key)) return staged.get(key) ?? null;
  return attempt(() => localStorage.getItem(key), null);
}

/** Stores a plain entry; false when storage is full, refused, or another tab's. */
export function lsSet(key: StoredKey, text: string): boolean {
  if (!tabMaySave()) return false;
  return write(key, text);
}

export function lsRemove(key: StoredKey): void {
  if (tabMaySave()) write(key, null);
}

const RESERVE: PlainKey = 'zq_yer';
/** In characters. The most is more than a player buys between two starts; the least still holds a few cars. */
const RESERVE_LENGTH = { most: 16_384, least: 128 };

/**
 * Keeps some room free, for when a write finds none. A full storage would still take the balance after a purchase,
 * but not the longer list of what it has paid for. False when there is none at all.
 */
export function keepRoom(): boolean {
  let length = RESERVE_LENGTH.most;
  if (lsGet(RESERVE)?.length === length) return true;
  while (length >= RESERVE_LENGTH.least && !lsSet(RESERVE, ' '.repeat(length))) length /= 2;
  return length >= RESERVE_LENGTH.least;
}

/** False when there is no reserve left to give up. */
function giveUpReserve(): boolean {
  return attempt(() => {
    const kept = localStorage.getItem(RESERVE) !== null;
    if (kept) localStorage.removeItem(RESERVE);
    return kept;
  }, false);
}

function writeNow(key: StoredKey, text: string | null): boolean {
  return attempt(() => {
    if (text === null) localStorage.removeItem(key);
    else localStorage.setItem(key, text);
    return true;
  }, false);
}

function write(key: StoredKey, text: string | null): boolean {
  if (!staged) return writeNow(key, text) || (giveUpReserve() && writeNow(key, text));
  staged.set(key, text);
  return true;
}

/** Stores all that `work` writes; or nothing, and answers false, if it throws or one entry finds no room. */
export function allOrNothing(work: () => void): boolean {
  const entries = new Map<StoredKey, string | null>();
  const outer = staged;
  staged = entries;
  const workedOut = guard(() => {
    work();
    return true;
  });
  staged = outer;
  if (!workedOut || !tabMaySave()) return false;
  const undo: [StoredKey, string | null][] = [];
  for (const [key, text] of entries) {
    undo.unshift([key, lsGet(key)]);
    if (write(key, text)) continue;
    // Backwards, so that each old entry finds the room that it had.
    for (const entry of undo) write(...entry);
    keepRoom();
    return false;
  }
  return true;
}

const NOTE: PlainKey = 'zq_deal';

/**
 * Runs a deal, such as a purchase with its price. If the game is killed while it is being stored, the next start
 * finishes it. Where there is no room to note it first, each entry is stored for itself.
 */
export function storeTogether(deal: () => void): void {
  if (staged || !tabMaySave()) {
    deal();
    return;
  }
  const entries = new Map<StoredKey, string | null>();
  staged = entries;
  guard(deal);
  staged = null;
  const changed = [...entries].filter(([key, text]) => lsGet(key) !== text);
  const noted = changed.length > 1 && writeNow(NOTE, JSON.stringify(changed));
  for (const [key, text] of changed) {
    if (writeNow(key, text)) continue;
    // The note gives way before the reserve does.
    writeNow(NOTE, null);
    write(key, text);
  }
  if (noted) writeNow(NOTE, null);
}

/** Before anything is read. */
export function finishDeal(): void {
  for (const [key, text] of listOf(parseJson(lsGet(NOTE)))
    .map(listOf)
    .map(textsOf)) {
    attempt(() => (text === undefined ? localStorage.removeItem(key) : localStorage.setItem(key, text)), undefined);
  }
  lsRemove(NOTE);
}

/** Removes every entry of the game, also the claim of the tab that saves: no open tab writes again. */
export function wipeStorage(): void {
  attempt(() => {
    const keys = Array.from({ length: localStorage.length }, (_, place) => localStorage.key(place) ?? '');
    for (const key of keys) if (key.startsWith('zq_')) localStorage.removeItem(key);
  }, undefined);
}

/** The djb2 checksum of a text, in base 36. */
export function sig(text: string): string {
  let hash = 5381;
  for (let i = 0; i < text.length; i++) hash = (hash * 33 + text.charCodeAt(i)) | 0;
  return (hash >>> 0).toString(36);
}

/** The stored text of a signed entry. */
export function signedText(key: string, json: string, secret = SEC): string {
  return `${json}|${sig(key + json + secret)}`;
}

/** "Whole garage": the garage with the records of cars unknown to this build, so that they survive it. */
export function garTam<T extends object>(garage: T): T {
  const foreign = Object.entries(shell.GAR_YABANCI ?? {}).filter(([car]) => !Object.hasOwn(garage, car));
  return foreign.length ? { ...garage, ...Object.fromEntries(foreign) } : garage;
}

/** Stores progress under `key` + "2", with its checksum. A dropped or failed write is silent. */
export function putS(key: SignedKey, value: object | string | number | boolean | null): void {
  if (shell.SAVE_KILIT && !shell.SAVE_YAZ) return;
  const whole = key === 'zq_gar' && value !== null && value === shell.GAR_ALL_REF ? garTam(value) : value;
  const json: string | undefined = attempt(() => JSON.stringify(whole), undefined);
  if (json !== undefined) lsSet(`${key}2`, signedText(key, json));
}

/** Stored progress, or null when it is absent, unreadable or edited. An unsigned entry of old builds serves too. */
export function getS(key: SignedKey): unknown {
  const stored = lsGet(`${key}2`);
  if (stored === null) return parseJson(lsGet(key));
  const json = stored.slice(0, Math.max(0, stored.lastIndexOf('|')));
  if (signedText(key, json) === stored) return parseJson(json);
  shell.TAMPER = true;
  return null;
}

/** Whether anything is stored for a signed key: tells "absent" from "unreadable" when `getS` gives null. */
export function hasS(key: SignedKey): boolean {
  return lsGet(`${key}2`) !== null || lsGet(key) !== null;
}

/** Removes stored progress, with the unsigned entry that would stand in for it. */
export function removeS(key: SignedKey): void {
  lsRemove(`${key}2`);
  lsRemove(key);
}
