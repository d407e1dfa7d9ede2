/** Local storage: plain entries for settings, signed ones for progress. Nothing here throws. */
import { attempt } from '../core/guard';
import { parseJson } from '../core/json';
import { gorevKalkan, gorevKalkanErtele } from '../missions/hooks';
import { missions } from '../missions/state';
import { SEC } from './build';
import { shell } from './state';

/** The player's own profile: not stored while a mission has lent another. */
const SHIELDED = new Set(
  'zq_gar zq_cars zq_money zq_skin zq_neon zq_gt zq_gtp zq_dmg zq_dmgs zq_upg zq_body zq_noads'.split(' '),
);

/** A plain entry, or null when it is absent or storage is refused. */
export function lsGet(key: string): string | null {
  return attempt(() => localStorage.getItem(key), null);
}

/** Stores a plain entry; false when storage is full or refused. */
export function lsSet(key: string, text: string): boolean {
  return attempt(() => {
    localStorage.setItem(key, text);
    return true;
  }, false);
}

export function lsRemove(key: string): void {
  attempt(() => localStorage.removeItem(key), undefined);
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

/** Stores progress under `key` + "2", with its checksum. A dropped, deferred or failed write is silent. */
export function putS(key: string, value: object | string | number | boolean | null): void {
  if (shell.SAVE_KILIT && !shell.SAVE_YAZ) return;
  if (SHIELDED.has(key) && gorevKalkan() && !(key === 'zq_money' && missions.SP_PARA_YAZ)) {
    gorevKalkanErtele(key);
    return;
  }
  const whole = key === 'zq_gar' && value !== null && value === shell.GAR_ALL_REF ? garTam(value) : value;
  const json: string | undefined = attempt(() => JSON.stringify(whole), undefined);
  if (json !== undefined) lsSet(`${key}2`, signedText(key, json));
}

/** Stored progress, or null when it is absent, unreadable or edited. An unsigned entry of old builds serves too. */
export function getS(key: string): unknown {
  const stored = lsGet(`${key}2`);
  if (stored === null) return parseJson(lsGet(key));
  const json = stored.slice(0, Math.max(0, stored.lastIndexOf('|')));
  if (signedText(key, json) === stored) return parseJson(json);
  shell.TAMPER = true;
  return null;
}

/** Whether anything is stored for a signed key: tells "absent" from "unreadable" when `getS` gives null. */
export function hasS(key: string): boolean {
  return lsGet(`${key}2`) !== null || lsGet(key) !== null;
}
