/** What is fitted to the player's cars, besides the active car's upgrades. */

import type { VARIANT_PRICES } from '../rules/partPrices.data';

/** One body slot: the fitted variant and the owned ones. Variant 0 is stock and always owned. */
export interface SlotEntry {
  eq: number;
  own: number[];
}

const stockSlot = (): SlotEntry => ({ eq: 0, own: [0] });

/** The body slots of the loaded car. */
export const BODY = {
  fbump: stockSlot(),
  rbump: stockSlot(),
  hood: stockSlot(),
  ffender: stockSlot(),
  skirt: stockSlot(),
  rfender: stockSlot(),
  trunk: stockSlot(),
  shell: stockSlot(),
  kit: stockSlot(),
  wheels: stockSlot(),
} satisfies Record<keyof typeof VARIANT_PRICES, SlotEntry>;

export type SlotKey = keyof typeof BODY;

/** One car's stored garage. A missing level counts as 0 and a missing slot as stock. */
export interface GarageRecord {
  /** Fitted levels. */
  u: Record<string, number | undefined>;
  /** Owned levels; without them the fitted ones count as owned. */
  o?: Record<string, number | undefined>;
  /** Body slots, and `air` once the car has air suspension. */
  b: Record<string, SlotEntry | undefined>;
}

/** Every car's garage by car key. Always this same object: storage recognises it to add unknown cars back. */
export const GAR_ALL: Record<string, GarageRecord | undefined> = {};

/** One car's tuning; a missing field means its default. Readers clamp what they find. */
export interface Tuning {
  /** Ratio by forward gear name, "1" to "7". */
  g: Record<string, number | undefined>;
  /** Final drive, raw. */
  f?: number;
  /** Wastegate factor. */
  b?: number;
  /** Tyre pressure, psi. */
  p?: number;
  /** Mixture, −2 lean to +2 rich. */
  m?: number;
}

/** Tuning by car key. */
export const GT: Record<string, Tuning | undefined> = {};
