/** What grows and stands in the rows beside the USA's road. */

import { mod } from '../../core/math';
import { hash } from '../../render/hash';
import { PXM } from '../../shell/raceLayout';
import {
  cellBy,
  EMPTY,
  FRONT_ROW,
  groveDie,
  groves,
  grows,
  growthDie,
  type Odds,
  plantDie,
  type Roadside,
  type RoadsideSheet,
  withSigns,
} from '../routes/rows';
import { US_YAK_M } from './layers.data';

/** 0 and 2 trees, 1 oak, 4 plane tree, 5 shrub; 6 guide sign, 7 road sign, 8 speed limit; 9 and 10 street trees. */
export const US_AGAC: RoadsideSheet = { key: 'usAgac', width: 150, levhaMi: (cell) => cell >= 6 };
/** 0 and 1 palms, 2 jacaranda, 3 Joshua trees, 4 creosote; 5 route shield, 6 speed limit, 7 guide sign; 8 agave, 9 rock. */
const LA_AGAC: RoadsideSheet = { key: 'laAgac', width: 110, levhaMi: (cell) => cell >= 5 && cell <= 7 };

// biome-ignore format: a table
const SIGNS = {
  la: [[0.008, 7], [0.016, 6]],
  col: [[0.016, 5], [0.026, 6], [0.996, EMPTY], [1, 7]],
  ny: [[0.985, EMPTY], [1, 6]],
  krs: [[0.012, 8], [0.993, EMPTY], [1, 6]],
  mr: [[0.016, 7], [0.026, 8], [0.99, EMPTY], [1, 6]],
} satisfies Record<string, Odds>;

// biome-ignore format: a table
const PLANTS = {
  pr: [[0.55, 2], [0.9, 0], [1, 4]],
  palms: [[0.6, 0], [1, 1]],
  col: [[0.42, 3], [0.8, 4], [0.92, 8], [1, 9]],
  krs: [[0.5, 1], [0.8, 4], [1, 5]],
  oaks: [[0.7, 1], [1, 5]],
  mixed: [[0.75, 2], [1, 0]],
  scrub: [[0.7, 0], [1, 5]],
} satisfies Record<string, Odds>;

function boulevard(i: number, arka: boolean): number {
  if (mod(i, 4) === 0) return cellBy(plantDie(i), PLANTS.palms);
  return !arka && mod(i, 4) === 2 && growthDie(i, arka) < 0.16 ? 2 : EMPTY;
}

/** The large guide signs at a city's kerb: one in so many metres, and how much further right it stands, m. */
export const LARGE_SIGNS = { every: 300, shift: 17 };
/** A slot's sign that stands up to so far behind or beyond one, m, is hidden by it for a moment, as it passes faster. */
const HIDDEN = { behind: 6, beyond: 66 };

const boulevardWithSigns = withSigns(SIGNS.la, boulevard);

function losAngeles(i: number, arka: boolean): number {
  const metre = (i * FRONT_ROW.spacing) / (FRONT_ROW.p * PXM);
  const beyond = mod(metre - LARGE_SIGNS.shift + HIDDEN.behind, LARGE_SIGNS.every) - HIDDEN.behind;
  return beyond < HIDDEN.beyond ? boulevard(i, arka) : boulevardWithSigns(i, arka);
}

function headland(i: number, arka: boolean): number {
  if (!grows(i, arka, 0.36, 0.3, 0.7)) return EMPTY;
  const grove = groveDie(i, arka);
  return cellBy(plantDie(i), grove < 0.4 ? PLANTS.oaks : grove < 0.7 ? PLANTS.mixed : PLANTS.scrub);
}

export const US_ROWS = {
  /** The park at the end of San Francisco. */
  pr: {
    sheet: US_AGAC,
    kenarSec: groves(0.3, 0.35, 0.6, PLANTS.pr),
    absent: (metre, B) => metre < B.b - US_YAK_M || metre > B.b,
  },
  la: {
    sheet: LA_AGAC,
    kenarSec: losAngeles,
    stray: () => 0.25,
    size: (cell, i) => (cell < 2 ? 0.88 + 0.2 * hash(i + 3) : null),
  },
  col: { sheet: LA_AGAC, kenarSec: withSigns(SIGNS.col, groves(0.3, 0.35, 0.6, PLANTS.col)) },
  ny: { sheet: US_AGAC, kenarSec: withSigns(SIGNS.ny, (i) => (mod(i, 3) === 0 ? 4 : EMPTY)) },
  krs: { sheet: US_AGAC, kenarSec: withSigns(SIGNS.krs, groves(0.34, 0.32, 0.65, PLANTS.krs)) },
  mr: { sheet: US_AGAC, kenarSec: withSigns(SIGNS.mr, headland) },
} satisfies Record<string, Roadside>;
