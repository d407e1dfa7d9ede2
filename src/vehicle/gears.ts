/** Gear sets, which car has which, and the final drive. */
import { clamp } from '../core/math';
import { FINAL, FINAL_MAX, FINAL_MIN, GEAR_MAX, GEAR_MIN, GEAR_STEP, GEAR7_MIN, MAX_RPM } from './constants';
import { RTOP, revK } from './revs';
import { type CarSetup, fittedLevel, ownSetup, tuned } from './setup';
import type { ForwardGear, Gear } from './state';

/** Ratio by gear: negative in reverse, 0 in neutral. Only the gears that the box has are there. */
type GearSet = Readonly<Record<string, number>>;

export const GEARS: GearSet = { R: -3.6, N: 0, 1: 3.6, 2: 2.05, 3: 1.42, 4: 1.03, 5: 0.81 };
export const GEARS_6: GearSet = { ...GEARS, 6: 0.66 };
export const GEARS_7: GearSet = { ...GEARS_6, 7: 0.54 };
export const GEARS_SUPRA: GearSet = { R: -3.2, N: 0, 1: 2.9, 2: 1.95, 3: 1.42, 4: 1.06, 5: 0.79, 6: 0.6 };

/** Lever slots from top to bottom. */
export const GEAR_ORDER: readonly Gear[] = ['5', '4', '3', '2', '1', 'N', 'R'];
export const GEAR_ORDER_6: readonly Gear[] = ['6', ...GEAR_ORDER];
export const GEAR_ORDER_7: readonly Gear[] = ['7', ...GEAR_ORDER_6];

const FORWARD_7: readonly ForwardGear[] = ['1', '2', '3', '4', '5', '6', '7'];
const FORWARD_6 = FORWARD_7.slice(0, 6);
const FORWARD_5 = FORWARD_7.slice(0, 5);

const ids = (list: string): ReadonlySet<string> => new Set(list.split(' '));
/** The top class: six speeds, seven with the gearbox upgrade. */
export const SPLUS_CARS = ids(
  'huracan p992 lfa enzo mclarenf1 m765lt c8z06 fordgt05 viperacr demon170 f458 supra90 rs6c8 mustanggt',
);
/** Other cars that take the seven-speed box. */
export const MOD7_CARS = ids('m2 c63 e60 golf8 gt500_20 camarozl1');
/** Cars that had six speeds before there were classes. */
export const ESKI_STOK6 = ids(
  'supra r34 m2 impreza p993 c63 z350 m3gtr golf8 civicr i20n passat e60 leon scirocco s2000 camarozl1 gt500_20 f50',
);

const GEAR_NUMBERS: Record<Gear, number> = { R: 0, N: 0, 1: 1, 2: 2, 3: 3, 4: 4, 5: 5, 6: 6, 7: 7 };

/** 1 to 7; 0 for neutral and reverse. */
export function gearNumber(gear: Gear): number {
  return GEAR_NUMBERS[gear];
}

/** The forward gear of a number; neutral for any other. */
export function gearOf(number: number): Gear {
  return FORWARD_7[number - 1] ?? 'N';
}

export function isSPlusCar(id: string): boolean {
  return SPLUS_CARS.has(id);
}

/** The gearbox upgrade gives this car a seventh gear. */
export function isMod7Car(id: string): boolean {
  return SPLUS_CARS.has(id) || MOD7_CARS.has(id);
}

/** The car comes with six speeds; 'devriye' is the patrol car, 'ekip' the heist crew's. */
export function is6spdKey(id: string): boolean {
  return isMod7Car(id) || id === 'devriye' || id === 'ekip' || ESKI_STOK6.has(id);
}

/** The gearbox upgrade would add a gear. */
export function gearboxAvailable(id: string): boolean {
  return isMod7Car(id) || !is6spdKey(id);
}

function countGears(id: string, gearboxLevel: number): 5 | 6 | 7 {
  if (gearboxLevel > 0) return isMod7Car(id) ? 7 : 6;
  return is6spdKey(id) ? 6 : 5;
}

/** Forward gears of one of the player's cars, with what is fitted to it. */
export function gearCountKey(id: string): number {
  return countGears(id, fittedLevel(id, 'gearbox'));
}

/** Six forward gears or more. */
export function is6spd(setup = ownSetup()): boolean {
  return countGears(setup.id, setup.upg.gearbox) >= 6;
}

/** Whether a set-up has seven forward gears. */
export function is7spd(setup = ownSetup()): boolean {
  return countGears(setup.id, setup.upg.gearbox) === 7;
}

function byGearCount<T>(setup: CarSetup, five: T, six: T, seven: T): T {
  const count = countGears(setup.id, setup.upg.gearbox);
  if (count === 5) return five;
  return count === 6 ? six : seven;
}

export function carGearOrder(setup = ownSetup()): readonly Gear[] {
  return byGearCount(setup, GEAR_ORDER, GEAR_ORDER_6, GEAR_ORDER_7);
}

/** The forward gears in rising order. */
export function forwardGears(setup = ownSetup()): readonly ForwardGear[] {
  return byGearCount(setup, FORWARD_5, FORWARD_6, FORWARD_7);
}

/** The ratios before tuning. */
export function baseGears(setup = ownSetup()): GearSet {
  return setup.id === 'supra' ? GEARS_SUPRA : byGearCount(setup, GEARS, GEARS_6, GEARS_7);
}

/** One gear's ratio with the tuning applied; 0 for a gear that the box doesn't have. */
export function gearRatio(gear: Gear, setup = ownSetup()): number {
  const base = baseGears(setup)[gear] ?? 0;
  const ratios = setup.tune.g;
  if (!ratios || base <= 0) return base;
  if (gear !== '7') return tuned(ratios[gear], base, GEAR_MIN, GEAR_MAX);
  return clamp(tuned(ratios[gear], base, GEAR7_MIN, GEAR_MAX), GEAR7_MIN, gearRatio('6', setup) - GEAR_STEP);
}

/** All ratios with the tuning applied. */
export function carGears(setup = ownSetup()): GearSet {
  if (!setup.tune.g) return baseGears(setup);
  return Object.fromEntries(carGearOrder(setup).map((gear) => [gear, gearRatio(gear, setup)]));
}

/** Scale of the final drive's tuning units against the reference car's. */
export function finalRefK(setup = ownSetup()): number {
  return setup.car.fRefTop ? setup.car.fRefTop / MAX_RPM : revK(setup);
}

/** The final drive in tuning units. */
export function finalRaw(setup = ownSetup()): number {
  const scale = finalRefK(setup);
  return tuned(setup.tune.f, FINAL * scale, FINAL_MIN * scale, FINAL_MAX * scale);
}

/** The final drive that the physics uses. Untuned, every car reaches the same speeds at its own ceiling. */
export function carFinal(setup = ownSetup()): number {
  const { fRefTop } = setup.car;
  return fRefTop ? (finalRaw(setup) * RTOP(setup)) / fRefTop : finalRaw(setup);
}
