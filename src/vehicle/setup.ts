import { clamp } from '../core/math';
import { CARS, type Car } from './cars';
import { MIX_MAX, MIX_MIN, PSI_BASE, PSI_MAX, PSI_MIN, WG_MAX, WG_MIN } from './constants';
import { GAR_ALL, GT, type Tuning } from './fitted';
import { UPG, type UpgradeKey, type Upgrades, vehicle } from './state';

/**
 * A car with its parts and tuning. Every formula of the drivetrain takes one as its last argument and falls back on
 * the player's own, so another car's figures need no swapping of shared state.
 */
export interface CarSetup {
  id: string;
  car: Car;
  upg: Readonly<Upgrades>;
  tune: Readonly<Partial<Tuning>>;
}

/** Wastegate, tyre pressure and mixture that stand in for a car's own. */
export type TuningOverride = Pick<Tuning, 'b' | 'p' | 'm'>;
export const NEUTRAL_TUNING: TuningOverride = { b: 1, p: PSI_BASE, m: 0 };

const STOCK_LEVELS: Readonly<Upgrades> = { ...UPG };
const UNTUNED: CarSetup['tune'] = {};

const own: CarSetup = { id: vehicle.CAR, car: CARS[vehicle.CAR], upg: UPG, tune: UNTUNED };

/** The player's car as it is now. Always the same record: spread it to keep or change it. */
export function ownSetup(): Readonly<CarSetup> {
  own.id = vehicle.CAR;
  own.car = CARS[own.id];
  own.tune = vehicle.LOAN?.tune ?? GT[own.id] ?? UNTUNED;
  return own;
}

/** A setup that stays as it is, though the player changes car, parts or gears. */
export const copySetup = ({ id, car, upg, tune }: CarSetup): CarSetup => ({
  id,
  car,
  upg: { ...upg },
  tune: structuredClone(tune),
});

/** A car as it leaves the showroom, or with the given levels fitted. */
export function stockSetup(id: string, levels?: Partial<Upgrades>): CarSetup {
  return { id, car: CARS[id], upg: { ...STOCK_LEVELS, ...levels }, tune: UNTUNED };
}

export function withTuning(setup: CarSetup, override: Partial<Tuning>): CarSetup {
  return { ...setup, tune: { ...setup.tune, ...override } };
}

export function withLevel(setup: CarSetup, key: UpgradeKey, level: number): CarSetup {
  return { ...setup, upg: { ...setup.upg, [key]: level } };
}

/** The levels fitted to any of the player's cars. */
export function fittedLevels(id: string): Readonly<Partial<Upgrades>> {
  return id === vehicle.CAR ? UPG : (GAR_ALL[id]?.u ?? STOCK_LEVELS);
}

/** The level of one upgrade on any of the player's cars. */
export function fittedLevel(id: string, key: UpgradeKey): number {
  return fittedLevels(id)[key] ?? 0;
}

/** A stored tuning value within its limits; anything that is no number gives the default. */
export function tuned(value: number | undefined, fallback: number, low: number, high: number): number {
  return value !== undefined && Number.isFinite(value) ? clamp(value, low, high) : fallback;
}

/** Wastegate factor on the turbo's maximum. */
export function carWg(setup = ownSetup()): number {
  return tuned(setup.tune.b, 1, WG_MIN, WG_MAX);
}

/** Tyre pressure, PSI. */
export function carPsi(setup = ownSetup()): number {
  return Math.round(tuned(setup.tune.p, PSI_BASE, PSI_MIN, PSI_MAX));
}

/** Mixture, −2 lean to +2 rich. */
export function carMix(setup = ownSetup()): number {
  return Math.round(tuned(setup.tune.m, 0, MIX_MIN, MIX_MAX));
}
