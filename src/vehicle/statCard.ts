/** The garage's card of five figures, with what the next level of the selected part would change. */

import { isOneOf } from '../core/json';
import { upgMax } from '../garage/levels';
import { garage, UOWN } from '../garage/state';
import { _L, _T } from '../i18n/text';
import { spdN } from '../i18n/units';
import { roundRect } from '../shell/canvas';
import { fillPath, strokePath } from '../shell/draw/shapes';
import { boldFont, font } from '../shell/fonts';
import { shell } from '../shell/state';
import { inscribe } from './controls/pen';
import { carStats } from './estimator';
import { hasTurbo } from './factors';
import { type CarStats, UPG, type UpgradeKey, vehicle } from './state';

const CARD_H = 58;
/** The upgrades that move one of the figures. */
const MEASURED: readonly UpgradeKey[] = ['motor', 'turbo', 'clutch', 'tires', 'exhaust', 'wing', 'brakes'];

/**
 * `read` gives null where a car has no such figure, as with `t100` when it never reaches 100 km/h.
 * Without `decimals` the figure is shown as a whole number.
 */
interface Cell {
  label: string;
  unit: string;
  read: (stats: CarStats) => number | null;
  decimals?: number;
  lessIsBetter?: boolean;
}

const CELLS: readonly Cell[] = [
  { label: _T('GÜÇ'), unit: _T(' BG'), read: (stats) => stats.hp },
  { label: _T('TORK'), unit: ' Nm', read: (stats) => stats.tq },
  { label: '0-100', unit: _T(' sn'), read: (stats) => stats.t100, decimals: 1, lessIsBetter: true },
  { label: _T('SON HIZ'), unit: _T(' km/s'), read: (stats) => spdN(stats.vmax) },
  { label: _T('FREN 100-0'), unit: ' m', read: (stats) => stats.brake, lessIsBetter: true },
];

/** The figures with the selected part one level up. */
function candidateStats(): CarStats | null {
  // A selection outside `MEASURED`, or a turbo on a car that cannot have one, gives no comparison.
  const key = garage.GARAGE_SEL;
  if (!isOneOf(MEASURED, key) || (key === 'turbo' && !hasTurbo(vehicle.CAR))) return null;
  // Counts from the lower of the fitted and the owned level: with 1 fitted and 3 owned the card
  // compares level 2. Past the part's highest level there is nothing to compare.
  const lvl = Math.min(UPG[key], UOWN[key]) + 1;
  return lvl <= upgMax(key) ? carStats({ key, lvl }) : null;
}

function drawChange(change: number, cell: Cell, x: number, y: number): void {
  const size = Math.abs(change);
  // Leaves out changes too small to matter. Below 1 the amount keeps one decimal, so −0.34 reads
  // −0.3, while 12.6 reads +13.
  if (size <= 0.004) return;
  // The colour follows the benefit and not the sign: a 0-100 time that drops is green although its
  // change is negative.
  const better = cell.lessIsBetter ? change < 0 : change > 0;
  const amount = size < 1 ? Math.round(size * 10) / 10 : Math.round(size);
  inscribe(`${change > 0 ? '+' : '−'}${amount}`, x, y, boldFont(10), better ? '#54c47a' : '#ff9f43');
}

export function drawStatCard(x: number, y: number, w: number): void {
  const { ctx } = shell;
  roundRect(x, y, w, CARD_H, 10);
  fillPath('#10161f');
  strokePath('#2c3648', 1);

  const stats = carStats();
  const candidate = candidateStats();
  const cellW = (w - 24) / CELLS.length;
  ctx.textAlign = 'left';
  ctx.textBaseline = 'alphabetic';
  for (const [i, cell] of CELLS.entries()) {
    const left = x + 14 + i * cellW;
    const value = cell.read(stats);
    inscribe(_L(cell.label), left, y + 17, font(9), '#8593a8', cellW - 6);
    inscribe((value?.toFixed(cell.decimals) ?? '—') + _L(cell.unit), left, y + 35, boldFont(13), '#e8eef7', cellW - 6);
    // A missing candidate and a figure that the candidate lacks both end as null here, so a change
    // is drawn only between two real numbers.
    const next = candidate && cell.read(candidate);
    if (value !== null && next !== null) drawChange(next - value, cell, left, y + 50);
  }
}
