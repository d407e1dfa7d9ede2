/** What grows and stands in the rows beside Japan's road. */

import {
  cellBy,
  EMPTY,
  groveDie,
  grows,
  koru,
  type Odds,
  plantDie,
  type Roadside,
  type RoadsideSheet,
  signDie,
} from '../routes/rows';

const LANTERN = 6;
/**
 * The sheet's `levhaMi` is true from `LANTERN` on, so both of these must stay above the tree
 * cells.
 */
const VENDING_MACHINE = 7;
/** 0 to 2 cherries, 3 and 4 maples, 5 a black pine. */
const AGAC: RoadsideSheet = { key: 'agac', width: 150, levhaMi: (cell) => cell >= LANTERN };

// biome-ignore format: a table
const TREES = {
  cherries: [[0.4, 0], [0.7, 1], [0.85, 2], [1, 5]],
  maples: [[0.45, 3], [0.75, 4], [0.9, 0], [1, 5]],
  pines: [[0.7, 5], [0.85, 3], [1, 1]],
  kyoto: [[0.36, 3], [0.62, 4], [0.9, 5], [1, 0]],
} satisfies Record<string, Odds>;

/**
 * The first test that passes decides. Lanterns and machines take opposite ends of one die, so they
 * never compete, and neither stands where `arka` is true.
 */
function countryside(i: number, arka: boolean): number {
  if (!grows(i, arka, 0.46, 0.2, 0.7)) return EMPTY;
  if (!arka && signDie(i) < 0.07) return LANTERN;
  if (!arka && signDie(i) > 0.975 && koru(i, arka) < 0.62) return VENDING_MACHINE;
  const grove = groveDie(i, arka);
  // The odds are running totals: a grove of 0.5 picks the maples, and a plant die of 0.6 then
  // passes 0.45 but not 0.75, giving cell 4.
  return cellBy(plantDie(i), grove < 0.45 ? TREES.cherries : grove < 0.7 ? TREES.maples : TREES.pines);
}

function kyoto(i: number, arka: boolean): number {
  if (!grows(i, arka, 0.55, 0.2, 0.55)) return EMPTY;
  return !arka && signDie(i) < 0.14 ? LANTERN : cellBy(plantDie(i), TREES.kyoto);
}

export const JP_ROWS = {
  kir: { sheet: AGAC, kenarSec: countryside },
  kyoto: { sheet: AGAC, kenarSec: kyoto },
} satisfies Record<string, Roadside>;
