/** What grows and stands in the rows beside Europe's road. */

import { mod } from '../../core/math';
import { hash } from '../../render/hash';
import {
  EMPTY,
  groves,
  growthDie,
  kirKenar,
  koru,
  type Roadside,
  type RoadsideSheet,
  STRAY,
  withSigns,
} from '../routes/rows';
import type { Span } from '../routes/stage';
import { drawNamedSigns, takeForNamedSign } from './namedSigns';

/** 0 poplar, 1 willow, 2 to 4 trees; 5 cycle path, 6 road sign, 7 to 9 the signs that get names; 11 a mossy rock. */
const EU_AGAC: RoadsideSheet = { key: 'euAgac', width: 110, levhaMi: (cell) => cell >= 5 && cell <= 9 };
const POPLAR = 0;

/** Poplars stand in ranks of sixteen slots, and a few willows between those. */
function polder(i: number, arka: boolean): number {
  const inRank = hash(Math.floor(i / 16) * 1.7 + (arka ? 5 : 9)) < (arka ? 0.4 : 0.22);
  if (inRank) return mod(i, arka ? 2 : 3) === 0 ? POPLAR : EMPTY;
  return koru(i, arka) > 0.7 && growthDie(i, arka) < 0.2 ? 1 : EMPTY;
}

const row = (kenarSec: Roadside['kenarSec']): Roadside => ({
  sheet: EU_AGAC,
  kenarSec,
  stray: (cell) => (cell === POPLAR ? 0.2 : STRAY),
  takes: (i, cell, spacing, B) => takeForNamedSign(i, cell, spacing, B, kenarSec),
});

// biome-ignore format: a table
const EU_ROWS: Readonly<Record<string, Roadside>> = {
  ams: row(withSigns([[0.02, 5]], () => EMPTY)),
  pld: row(withSigns([[0.012, 5]], polder)),
  obn: row(withSigns([[0.008, 6], [0.016, 7]], groves(0.62, 0.12, 0.3, [[0.7, 3], [1, 4]]))),
  // The river comes up to the road.
  ren: row(() => EMPTY),
  bav: row(groves(0.55, 0.15, 0.35, [[0.6, 2], [1, 3]])),
  alp: row(withSigns([[0.012, 9]], groves(0.55, 0.12, 0.32, [[0.8, 3], [1, 11]]))),
};

/** A region's front row. Its named signs come last, so that no tree covers their words. */
export function euKirKenar(B: Span): void {
  kirKenar(EU_ROWS[B.tip], B);
  drawNamedSigns();
}

export function euBothRows(B: Span): void {
  kirKenar(EU_ROWS[B.tip], B, true);
  euKirKenar(B);
}
