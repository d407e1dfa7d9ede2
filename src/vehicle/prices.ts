/** Parts cost in proportion to the car that they are fitted to. */
import { BODY_PARTS } from './bodyParts.data';
import { CAR_PRICES } from './carTables';
import { vehicle } from './state';
import { MECH_PARTS, VIS_PARTS } from './upgrades.data';

/** The dearest car of the low segment and of the middle one ("orta": middle, "üst": upper), in coins. */
export const SEG_ORTA = 36_000;
export const SEG_UST = 120_000;
/** The body parts that are priced as looks rather than as performance. */
const VIS_KEYS = ['kit', 'wheels'];

const UPGRADES = [...MECH_PARTS, ...VIS_PARTS];

/** The catalogues' prices as written, so that rescaling never compounds. */
const PRICE_BASE = {
  mech: UPGRADES.map((part) => [...(part.prices ?? [])]),
  body: BODY_PARTS.map((part) => part.variants.map((variant) => variant.price)),
};

const sum = (values: number[]): number => values.reduce((total, value) => total + value, 0);

/** What every upgrade level, and the dearest kit with the dearest rims, cost at base prices. */
const PRICE_REF = {
  perf: sum(PRICE_BASE.mech.flat()),
  vis: sum(BODY_PARTS.map((part, i) => (VIS_KEYS.includes(part.key) ? Math.max(...PRICE_BASE.body[i]) : 0))),
};

const priceOf = (id: string): number => CAR_PRICES[id] ?? 0;

export function carSeg(id = vehicle.CAR): 0 | 1 | 2 {
  if (priceOf(id) <= SEG_ORTA) return 0;
  return priceOf(id) <= SEG_UST ? 1 : 2;
}

/** What all upgrades of a car should cost together. */
export function perfTarget(id = vehicle.CAR): number {
  return priceOf(id) * (carSeg(id) === 0 ? 2.5 : 2);
}

/** What its dearest kit and rims should cost together. */
export function visTarget(id = vehicle.CAR): number {
  const segment = carSeg(id);
  if (segment === 0) return Math.min(15_000, priceOf(id) * 0.75);
  return priceOf(id) * (segment === 1 ? 0.35 : 0.3);
}

/** To hundreds from 1,000 on, to fifties below, and never nothing. */
export function priceRound(coins: number): number {
  const step = coins >= 1000 ? 100 : 50;
  return Math.max(50, Math.round(coins / step) * step);
}

/** Rewrites every price of the part catalogues for a car. */
export function priceApply(id = vehicle.CAR): void {
  const perf = perfTarget(id) / PRICE_REF.perf;
  const vis = visTarget(id) / PRICE_REF.vis;
  const scaled = (base: number, factor: number) => (base === 0 ? 0 : priceRound(base * factor));

  for (const [i, part] of UPGRADES.entries()) {
    if (part.prices) part.prices = PRICE_BASE.mech[i].map((base) => scaled(base, perf));
  }
  for (const [i, part] of BODY_PARTS.entries()) {
    const factor = VIS_KEYS.includes(part.key) ? vis : perf;
    for (const [v, variant] of part.variants.entries()) variant.price = scaled(PRICE_BASE.body[i][v], factor);
  }
}
