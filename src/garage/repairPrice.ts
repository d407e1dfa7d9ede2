import { upgradeBlip } from '../audio/sfx/chimes';
import { CAR_PRICES } from '../vehicle/carTables';
import { carSeg } from '../vehicle/prices';
import { S, vehicle } from '../vehicle/state';
import { saveDmg } from './damageStore';
import { saveShop } from './saves';
import { GEM_RATE } from './state';

/** Coins for a car of the cheapest segment. */
const BASE_COST = { block: 3000, piston: 1000, wearOnly: 500 };
/** Factor by price segment. */
export const FIX_SEG_MUL = [1, 2, 3];
/** Cars from this price up form an elite segment with a factor of its own; 0 switches it off. */
export const FIX_ELIT: number = 0;
export const FIX_ELIT_MUL = 6;
const ELITE_SEGMENT = 3;

/** A car's price segment for repairs. */
export function fixSeg(car = ''): number {
  const key = car || vehicle.CAR;
  const price = CAR_PRICES[key];
  if (price === undefined) return 0;
  return FIX_ELIT > 0 && price >= FIX_ELIT ? ELITE_SEGMENT : carSeg(key);
}

export function fixSegMul(car = ''): number {
  const segment = fixSeg(car);
  return segment === ELITE_SEGMENT ? FIX_ELIT_MUL : (FIX_SEG_MUL[segment] ?? 1);
}

/** Coins for repairing the current car. */
export function fixCost(): number {
  const broken = (S.blockCracked ? BASE_COST.block : 0) + (S.pistonBroken ? BASE_COST.piston : 0);
  return (broken || BASE_COST.wearOnly) * fixSegMul();
}

/** Gems for the same. */
export const fixGemNeed = (): number => Math.max(1, Math.ceil(fixCost() / GEM_RATE));

/** The class of damage as the server knows it ("hafif": light). */
export function fixTier(): 'blokPiston' | 'blok' | 'piston' | 'hafif' {
  if (S.blockCracked) return S.pistonBroken ? 'blokPiston' : 'blok';
  return S.pistonBroken ? 'piston' : 'hafif';
}

/** A fresh id for a gem repair's request: 32 hexadecimal digits. */
export function fixGemRid(): string {
  let bytes = new Uint8Array(16);
  try {
    crypto.getRandomValues(bytes);
  } catch {
    bytes = bytes.map(() => Math.random() * 256);
  }
  return Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join('');
}

/** Repairs the current car; the caller has taken the payment. */
export function fixApply(): void {
  S.dmg = S.dmgSavedAt = 0;
  S.pistonBroken = S.blockCracked = S.dmgWarned = false;
  saveShop();
  saveDmg();
  upgradeBlip();
}
