/** The store's gem packs: product id, gems, and list price in lira (never shown). */
export const GEM_PACKS = [
  { id: 'gem_s', gems: 50, tl: 49.99 },
  { id: 'gem_m', gems: 105, tl: 99.99 },
  { id: 'gem_l', gems: 220, tl: 199.99 },
  { id: 'gem_xl', gems: 460, tl: 399.99 },
] as const;

/** What a skin costs, in gems, unless `GEM_TIER` names it. */
export const USUAL_SKIN_PRICE = 130;

const bySkin = <T>(groups: readonly [T, string][]): Record<string, T | undefined> => Object.fromEntries(groups.flatMap(([value, ids]) => ids.split(' ').map((id) => [id, value])));

/** Gem price by skin id. The server may correct an entry for the rest of the launch. */
export const GEM_TIER = bySkin([
  [50, 'hatch golf sahin'],
  [100, 'honda'],
  [150, 'p993 passat_ks_a fabiars_ks_a superbird70_v3 gnx87_v5 gt500_20_v5 db5_v5'],
  [160, 'supra r34 m3gtr lfa huracan r34_bay'],
  [200, 'viperacr_v5 gt500_67_v3 transam77_v3 fordgt05_v5'],
  [300, 'charger70_bl rs6c8_polis'],
]);

/** Class by skin id: legendary or epic. */
export const SKIN_CLS = bySkin<'L' | 'E'>([
  ['L', 'rs6c8_polis charger70_bl fordgt05_v5 transam77_v3 gt500_67_v3 viperacr_v5'],
  ['E', 'passat_ks_a fabiars_ks_a p993 gnx87_v5 db5_v5 gt500_20_v5 superbird70_v3'],
]);
