// Which cars sound turbocharged, and how loud.
import { finite, own } from '../../core/json';
import { lerp } from '../../core/math';
import { UPG, vehicle } from '../../vehicle/state';
import '../engine/activeProfile';
import { sesProfil } from '../engine/activeProfile';
import type { SoundProfile } from '../profiles/profile';
import { SND_PROF } from '../profiles/table';
import { TURBO_STOK, TURBO_STOK_K, TURBO_STOK_TABAN } from './turbo.data';

const TURBO_SES_ANH = new Map(Object.entries(SND_PROF).map(([key, profile]) => [profile, key.replace(/_bl$/, '')]));

const hasFactoryTurbo = (car: string, { turbo: [factory] }: SoundProfile): boolean =>
  (own(TURBO_STOK, car) ?? factory) > 0;

/** Whether the active car has (var mı) a turbo to hear. The `sahin` never builds boost. */
export function turboVarMu(): boolean {
  return vehicle.CAR !== 'sahin' && (UPG.turbo >= 1 || hasFactoryTurbo(vehicle.CAR, sesProfil()));
}

/** The key (anahtar) of the car whose profile this is. A copy counts as the active car's. */
export function turboSesAnahtar(P: SoundProfile): string {
  return TURBO_SES_ANH.get(P) ?? vehicle.CAR;
}

/** The factor on a car's turbo sounds, 0 to 1. A factory turbo is discreet until it is upgraded; one added later is not. */
export function turboSesK(car: string, upgrade: number, P: SoundProfile): number {
  if (P.blw) return 1;
  const level = Math.max(0, finite(upgrade));
  if (!hasFactoryTurbo(car, P)) return level > 0 ? 1 : 0;
  return lerp(own(TURBO_STOK_K, car) ?? TURBO_STOK_TABAN, 1, Math.min(level, 4) / 4);
}
