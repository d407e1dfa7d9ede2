/** What things cost, in coins. Parts cost in proportion to the car that they are fitted to. */

import { own } from '../core/json';
import { CAR_PRICES, hasTurbo, KIT_MAX } from './carTables';
import { UPGRADE_PRICES, VARIANT_PRICES } from './partPrices.data';

/** The dearest car of the low segment, in coins; the middle ("orta") one begins above. */
export const SEG_ORTA = 36_000;
/** The dearest car of the middle segment, in coins; the upper ("üst") one begins above. */
export const SEG_UST = 120_000;
export const NEON_PRICE = 6800;
/** Air suspension costs this share ("oran") of the car's price. */
export const AIRK_ORAN = 0.1;
/** The least that air suspension costs. */
export const AIRK_MIN = 3000;
/** The body parts that are priced as looks rather than as performance. */
const VIS_KEYS = ['kit', 'wheels'];
const TURBO_PARTS = ['turbo', 'inter'];

const sum = (values: readonly number[]): number => values.reduce((total, value) => total + value, 0);

/** What every upgrade level, and the dearest kit with the dearest rims, cost at base prices. */
const PRICE_REF = {
  // The clutch stands in both of the garage's lists, and counts twice.
  perf: sum(Object.values(UPGRADE_PRICES).flat()) + sum(UPGRADE_PRICES.clutch),
  vis: Math.max(...VARIANT_PRICES.kit) + Math.max(...VARIANT_PRICES.wheels),
};

/** 0 for a car that is not on sale. */
export const carPrice = (car: string): number => own(CAR_PRICES, car) ?? 0;

/** A car's price segment: low, middle or upper. */
export function carSeg(car: string): 0 | 1 | 2 {
  if (carPrice(car) <= SEG_ORTA) return 0;
  return carPrice(car) <= SEG_UST ? 1 : 2;
}

/** What all upgrades of a car should cost together. */
export function perfTarget(car: string): number {
  return carPrice(car) * (carSeg(car) === 0 ? 2.5 : 2);
}

/** What a car's dearest kit and rims should cost together. */
export function visTarget(car: string): number {
  const segment = carSeg(car);
  if (segment === 0) return Math.min(15_000, carPrice(car) * 0.75);
  return carPrice(car) * (segment === 1 ? 0.35 : 0.3);
}

/** To hundreds from 1,000 on, to fifties below, and never nothing. */
export function priceRound(coins: number): number {
  const step = coins >= 1000 ? 100 : 50;
  return Math.max(50, Math.round(coins / step) * step);
}

const scaled = (base: number | undefined, factor: number): number => (base ? priceRound(base * factor) : 0);

/** One level of an upgrade on a car; 0 for stock and for what does not exist. */
export function upgradePrice(car: string, upgrade: string, level: number): number {
  return scaled(own(UPGRADE_PRICES, upgrade)?.[level], perfTarget(car) / PRICE_REF.perf);
}

/** One variant of a body slot on a car; 0 for stock and for what does not exist. */
export function variantPrice(car: string, slot: string, variant: number): number {
  const factor = VIS_KEYS.includes(slot) ? visTarget(car) / PRICE_REF.vis : perfTarget(car) / PRICE_REF.perf;
  return scaled(own(VARIANT_PRICES, slot)?.[variant], factor);
}

/** A car's air suspension; 0 for a car without a price. */
export function airkPrice(car: string): number {
  return carPrice(car) > 0 ? priceRound(Math.max(AIRK_MIN, AIRK_ORAN * carPrice(car))) : 0;
}

/** Something that gems can pay for, as the server is told: `car` is the one that it is for, and a car to buy is `id`. */
interface PricedItem {
  kind: string;
  id: string;
  lvl: number;
  car: string;
}

const isVariantOnSale = ({ car, id, lvl }: PricedItem): boolean =>
  VIS_KEYS.includes(id) && (id !== 'kit' || lvl <= KIT_MAX[car]);

/** 0 for an item that is not on sale. */
export function itemPrice(item: PricedItem): number {
  const { kind, id, lvl, car } = item;
  if (kind === 'car') return carPrice(id);
  if (kind === 'neon') return NEON_PRICE;
  if (carPrice(car) === 0) return 0;
  if (kind === 'air') return airkPrice(car);
  if (kind === 'upg') return hasTurbo(car) || !TURBO_PARTS.includes(id) ? upgradePrice(car, id, lvl) : 0;
  return kind === 'body' && isVariantOnSale(item) ? variantPrice(car, id, lvl) : 0;
}
