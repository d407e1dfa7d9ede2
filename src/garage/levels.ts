import { clamp } from '../core/math';
import { _L } from '../i18n/text';
import { KIT_CARS } from '../rules/carTables';
import { BODY_PARTS, type BodyPart } from '../vehicle/bodyParts.data';
import { UPG_MAX } from '../vehicle/constants';
import { gearboxAvailable, isMod7Car } from '../vehicle/gears';
import { PAINTS } from '../vehicle/paints.data';
import { vehicle } from '../vehicle/state';
import { MECH_PARTS, type UpgradePart, VIS_PARTS } from '../vehicle/upgrades.data';
import { UOWN } from './state';

export const upgradePart = (key: string | null): UpgradePart | undefined =>
  MECH_PARTS.find((part) => part.key === key) ?? VIS_PARTS.find((part) => part.key === key);

export const bodyPart = (key: string | null): BodyPart | undefined => BODY_PARTS.find((part) => part.key === key);

/** Highest level of an upgrade; for `paint`, the last paint. */
export function upgMax(key: string): number {
  if (key === 'paint') return PAINTS.length - 1;
  const levels = upgradePart(key)?.lvls;
  return levels?.length ? levels.length - 1 : UPG_MAX;
}

/** Price of the first level not owned yet; 0 at the top. */
export function upgCost(part: UpgradePart): number {
  const next = UOWN[part.key] + 1;
  return next > upgMax(part.key) ? 0 : (part.prices?.[next] ?? 0);
}

/** What an upgrade is called at a level. */
export function lvlName(part: UpgradePart, level: number): string {
  if (part.key === 'gearbox' && isMod7Car(vehicle.CAR)) return level > 0 ? _L('7 İLERİ') : _L('STOK 6 İLERİ');
  const name = part.lvls?.[level];
  return name ? _L(name) : _L('SEVİYE ') + level;
}

/** Any number as a whole level that the upgrade has. */
export const clampLevel = (key: string, level: number): number => clamp(Math.trunc(level) || 0, 0, upgMax(key));

export const variantCount = (key: string): number => bodyPart(key)?.variants.length ?? 0;

/** The upgrade cards of the performance tab, in order. */
export function mechList(): UpgradePart[] {
  const car = vehicle.CAR;
  const further = ['brakes', 'inter', 'gearbox'];
  if (KIT_CARS.has(car)) further.push('exhaust');
  return [...MECH_PARTS, ...VIS_PARTS.filter((part) => further.includes(part.key))].filter(({ key }) => {
    if (key === 'turbo' || key === 'inter') return car !== 'sahin';
    return key !== 'gearbox' || gearboxAvailable(car);
  });
}
