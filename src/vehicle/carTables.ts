import { CAR_SPECS, type CarSpec } from './carSpecs.data';

/** One fact of every car, by car id. */
function column<T>(pick: (spec: CarSpec) => T): Record<string, T> {
  return Object.fromEntries(Object.entries(CAR_SPECS).map(([id, spec]) => [id, pick(spec)]));
}

/** Car ids in showroom order. */
export const CARSHOP_ALL: readonly string[] = Object.keys(CAR_SPECS);
/** Price in coins; also the list of the cars that the economy knows. */
export const CAR_PRICES = column((spec) => spec.price);
/** Upgrade efficiency. */
export const UPG_EFF = column((spec) => spec.eff);
/** Horsepower as delivered, and with motor, exhaust and turbo at their top level. */
export const HP_REAL = column((spec) => spec.hp[0]);
export const HP_FULL = column((spec) => spec.hp[1]);
/** Power score of the stock car. */
export const ZQR_BASE = column((spec) => spec.score);
/** The horn that a car comes with. */
export const AIRK_HORN_CLS = column((spec) => spec.horn);
/** Highest kit variant. */
export const KIT_MAX = column((spec) => spec.kits ?? 10);
/** Cars whose visual tuning is a whole-body kit, with no separate wing or exhaust layer. */
export const KIT_CARS: ReadonlySet<string> = new Set(CARSHOP_ALL);
/** The ghost leaderboard's car filter, and the short name of each car there. */
export const GHLB_CARS: readonly string[] = ['all', ...CARSHOP_ALL];
export const GHLB_TAG = column((spec) => spec.tag);
