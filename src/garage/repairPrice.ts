import { type RepairTier, repairCoins, repairGems } from '../rules/repairs';
import { S, vehicle } from '../vehicle/state';

/** Coins for repairing the current car. */
export const fixCost = (): number => repairCoins(vehicle.CAR, fixTier());

/** Gems for repairing the current car. */
export const fixGemNeed = (): number => repairGems(vehicle.CAR, fixTier());

/** The current car's class of damage. */
export function fixTier(): RepairTier {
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
