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
/** Horsepower as delivered. */
export const HP_REAL = column((spec) => spec.hp[0]);
/** Horsepower with motor, exhaust and turbo at their top level. */
export const HP_FULL = column((spec) => spec.hp[1]);
/** Power score of the stock car. */
export const ZQR_BASE = column((spec) => spec.score);
/** The horn that a car comes with. */
export const AIRK_HORN_CLS = column((spec) => spec.horn);
/** Highest kit variant. */
export const KIT_MAX = column((spec) => spec.kits ?? 10);
/** Cars whose visual tuning is a whole-body kit, with no separate wing or exhaust layer. */
export const KIT_CARS: ReadonlySet<string> = new Set(CARSHOP_ALL);
/** The ghost leaderboard's car filter. */
export const GHLB_CARS: readonly string[] = ['all', ...CARSHOP_ALL];
/** Each car's short name on the ghost leaderboard. */
export const GHLB_TAG = column((spec) => spec.tag);

/** Every car has boost, even at turbo level 0, except this one. */
export const hasTurbo = (car: string): boolean => car !== 'sahin';
/** A car without a price is unknown to the economy. Only own keys count: "constructor" is no car. */
export const isKnownCar = (key: string): boolean => Object.hasOwn(CAR_PRICES, key);
/** The form of a car key; it says nothing about whether the car exists. */
export const CAR_KEY_FORM = /^[a-z0-9_]{1,24}$/;
