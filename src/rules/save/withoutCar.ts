import { entriesOf, isRecord } from '../../core/json';

type Save = Record<string, unknown>;

/** The fields of a save that hold one entry for each car. */
export const BY_CAR = ['cars', 'gar', 'gt', 'gtp', 'dmgs'] as const;
/** The save's fields that describe the driven car. */
export const OF_DRIVEN_CAR = ['upg', 'body', 'dmg'] as const;
/** What is driven when nothing else is owned. */
export const FALLBACK_CAR = 'hatch';

const except = (table: unknown, car: string): Save =>
  Object.fromEntries(entriesOf(table).filter(([key]) => key !== car));

/** A copy of a save without any trace of a car. The skins that were bought for it stay owned. */
export function withoutCar(save: Save, car: string): Save {
  const out = { ...save };
  for (const field of BY_CAR) if (isRecord(out[field])) out[field] = except(out[field], car);
  if (isRecord(out.skins)) out.skins = { ...out.skins, eq: except(out.skins.eq, car) };
  if (Array.isArray(out.favs)) out.favs = out.favs.filter((favourite) => favourite !== car);
  if (out.fav === car) out.fav = null;
  if (out.car !== car) return out;
  const owned = entriesOf(out.cars).flatMap(([key, stamp]) => (stamp ? [key] : []));
  out.car = owned.find((key) => key === out.fav) ?? owned[0] ?? FALLBACK_CAR;
  for (const field of OF_DRIVEN_CAR) delete out[field];
  return out;
}
