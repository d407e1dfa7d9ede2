/** The player's consent ("onay") to the terms, as it is stored and as it travels with the save. */

import { parseJson } from '../core/json';
import { tosGecerli } from '../rules/save/merge';
import { lsGet, lsSet } from '../shell/storage';

/** The version of the terms in force. */
export const TOS_VER = 1;

/** The version accepted, and the wall time at which it was. */
interface Consent {
  v: number;
  t: number;
}

/** Reads the stored consent to the terms; null when there is no valid one. */
export function onayOku(): Consent | null {
  const stored = parseJson(lsGet('zq_tos'));
  return tosGecerli(stored) ? { v: stored.v, t: Math.floor(stored.t) } : null;
}

/** Stores the consent to version `v` of the terms, given at the time `t`. */
export function onayYaz(v: number, t: number): void {
  lsSet('zq_tos', JSON.stringify({ v, t: Math.floor(t) }));
}

/** The save's field `tos`. */
export const onayKayitSave = (): Consent | undefined => onayOku() ?? undefined;

/** Takes the consent of a restored save, which never lowers this device's. */
export function onayKayitAl(saved: unknown): void {
  if (tosGecerli(saved) && saved.v > (onayOku()?.v ?? 0)) onayYaz(saved.v, saved.t);
}
