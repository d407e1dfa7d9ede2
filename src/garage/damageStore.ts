import { markUnsaved } from '../account/unsaved';
import { wallNow } from '../core/clock';
import { fieldsOf, finite, isRecord, own, parseRecord, wholeFrom } from '../core/json';
import { clamp01 } from '../core/math';
import { modeHas } from '../drive/mode';
import { wearsOf } from '../rules/save/wear';
import { getS, lsGet, putS } from '../shell/storage';
import { S, vehicle } from '../vehicle/state';
import type { StoredDamage } from './state';
import { DMGS, FIXAD } from './state';

/** A save has room for so many of every engine. What comes later is added to the last. */
const MOST_WEARS = 4;

export function readDamage(stored: unknown): StoredDamage {
  const { d, p, b, w } = fieldsOf(stored);
  return { d: clamp01(finite(d)), p: p ? 1 : 0, b: b ? 1 : 0, w: w ? wearsOf(stored) : undefined };
}

const isDamaged = ({ d, p, b }: { d: number; p: unknown; b: unknown }): boolean => Boolean(d > 0 || p || b);

/** Reads the store and the ad-repair counter. `dmgApply` follows once the active car is known. */
export function loadDamage(): void {
  for (const car of Object.keys(DMGS)) delete DMGS[car];
  const stored = getS('zq_dmgs');
  for (const [car, damage] of Object.entries(isRecord(stored) ? stored : {})) {
    if (car !== '__proto__') DMGS[car] = readDamage(damage);
  }
  if (Object.keys(DMGS).length === 0) adoptSingleCarDamage();

  const { day, used } = parseRecord(lsGet('zq_fixad'));
  FIXAD.day = typeof day === 'string' ? day : '';
  FIXAD.used = wholeFrom(used);
}

/** Older saves know one damage only: it belongs to the selected car. */
function adoptSingleCarDamage(): void {
  const damage = readDamage(getS('zq_dmg'));
  if (!isDamaged(damage)) return;
  DMGS[lsGet('zq_car') || 'hatch'] = damage;
  putS('zq_dmgs', DMGS);
}

/** A car's stored damage. */
export function dmgOf(car: string): { d: number; p: boolean; b: boolean } {
  const { d, p, b } = readDamage(own(DMGS, car));
  return { d, p: p === 1, b: b === 1 };
}

/** The current car's engine has damage ("hasar") to repair. */
export const fixHasar = (): boolean => S.pistonBroken || S.blockCracked || S.dmg > 0;

export const carDamaged = (car: string): boolean => (car === vehicle.CAR ? fixHasar() : isDamaged(dmgOf(car)));

/** What happens to the engine in a mission or in the tutorial never reaches the store. */
export const onLoan = (): boolean => vehicle.LOAN !== null || modeHas('sparesEngine');

/** Copies the live damage into the store. */
export function dmgSnap(): void {
  if (onLoan()) return;
  const stored = readDamage(own(DMGS, vehicle.CAR));
  // A repair has left nothing.
  const before = S.dmg < stored.d ? readDamage(null) : stored;
  const w = wearsOf(before);
  const moments = Object.keys(w);
  const moment = moments.length < MOST_WEARS ? wallNow() : moments[moments.length - 1];
  if (S.dmg > before.d) w[moment] = (w[moment] ?? 0) + S.dmg - before.d;
  DMGS[vehicle.CAR] = { d: S.dmg, p: S.pistonBroken ? 1 : 0, b: S.blockCracked ? 1 : 0, w };
}

/** Makes a car's stored damage the live one. */
export function dmgApply(car: string): void {
  const { d, p, b } = dmgOf(car);
  S.dmg = S.dmgSavedAt = d;
  S.pistonBroken = p;
  S.blockCracked = b;
  S.dmgWarned = false;
}

/** Stores the engine damage. */
export function saveDmg(): void {
  if (onLoan()) return;
  dmgSnap();
  putS('zq_dmgs', DMGS);
  // For older versions of the game, which read only this.
  putS('zq_dmg', DMGS[vehicle.CAR]);
  markUnsaved();
}
