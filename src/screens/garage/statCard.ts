/** The garage's card of five figures, with what the next level of the selected part would change. */

import { isOneOf } from '../../core/json';
import { clamp, lerp } from '../../core/math';
import { upgMax } from '../../garage/levels';
import { garage, UOWN } from '../../garage/state';
import { decimalText, unitSign } from '../../i18n/figures';
import { _L, _T } from '../../i18n/text';
import { spdN } from '../../i18n/units';
import { hasTurbo } from '../../rules/carTables';
import { slab } from '../../shell/draw/panels';
import { write, writeFitted } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { INK, UI } from '../../shell/palette';
import { shell } from '../../shell/state';
import { carStats } from '../../vehicle/estimator';
import { type CarStats, UPG, type UpgradeKey, vehicle } from '../../vehicle/state';

const CARD_H = 58;
/** Room after a bar for its change. */
const CHANGE_W = 22;
/** How fast a bar closes in on its figure, per second, and the share of its length that it does not show. */
const BAR_RATE = 6;
const ARRIVED = 0.001;
/** The upgrades that move one of the figures. */
const MEASURED: readonly UpgradeKey[] = ['motor', 'turbo', 'clutch', 'tires', 'exhaust', 'wing', 'brakes'];

interface Cell {
  label: string;
  unit: () => string;
  read: (stats: CarStats) => number | null;
  /** The figures of an empty and of a full bar; where less is better, the first is the larger. */
  range: readonly [worst: number, best: number];
  decimals?: number;
}

const CELLS: readonly Cell[] = [
  { label: _T('GÜÇ'), unit: () => _L(' BG'), read: (stats) => stats.hp, range: [40, 1200] },
  { label: _T('TORK'), unit: () => ` ${unitSign('Nm')}`, read: (stats) => stats.tq, range: [40, 1400] },
  { label: '0-100', unit: () => _L(' sn'), read: (stats) => stats.t100, range: [20, 2.5], decimals: 1 },
  { label: _T('SON HIZ'), unit: () => _L(' km/s'), read: (stats) => spdN(stats.vmax), range: [80, 420] },
  { label: _T('FREN 100-0'), unit: () => ` ${unitSign('m')}`, read: (stats) => stats.brake, range: [55, 20] },
];

/** How full each bar is drawn: it grows towards its figure, so that a purchase is seen to arrive. */
const shownShares = CELLS.map(() => 0);

/** The figures with the selected part one level up. */
function candidateStats(): CarStats | null {
  const key = garage.GARAGE_SEL;
  if (!isOneOf(MEASURED, key) || (key === 'turbo' && !hasTurbo(vehicle.CAR))) return null;
  const lvl = Math.min(UPG[key], UOWN[key]) + 1;
  return lvl <= upgMax(key) ? carStats({ key, lvl }) : null;
}

/** By ratio, so that a first engine stage shows on a small car as well as on a great one. */
function shareOf(value: number | null, { range: [worst, best] }: Cell): number {
  return value ? clamp(Math.log(value / worst) / Math.log(best / worst), 0.04, 1) : 0;
}

/** What the candidate would do to a figure; null when nothing. */
function changeOf(cell: Cell, candidate: CarStats | null): { text: string; better: boolean } | null {
  const now = cell.read(carStats());
  const next = candidate && cell.read(candidate);
  if (now === null || next === null || Math.abs(next - now) <= 0.004) return null;
  const size = Math.abs(next - now);
  const text = `${next > now ? '+' : '−'}${decimalText(size, size < 1 ? 1 : 0)}`;
  const [worst, best] = cell.range;
  return { text, better: Math.sign(next - now) === Math.sign(best - worst) };
}

function drawCell(index: number, candidate: CarStats | null, x: number, y: number, w: number): void {
  const cell = CELLS[index];
  const value = cell.read(carStats());
  const figure = value === null ? '—' : decimalText(value, cell.decimals ?? 0);
  const change = changeOf(cell, candidate);
  const bar = (share: number, colour: string): void => slab(x, y + 46, (w - CHANGE_W) * share, 4, 2, colour);
  writeFitted(_L(cell.label), x, y + 12, 10, UI.muted, 'left', w, font);
  writeFitted(figure + cell.unit(), x, y + 30, 15, UI.text, 'left', w + 8);

  const share = shareOf(value, cell);
  const shown = lerp(shownShares[index], share, Math.min(1, BAR_RATE * shell.FDT));
  shownShares[index] = Math.abs(shown - share) < ARRIVED ? share : shown;
  bar(1, INK.faintLine);
  if (change && candidate) {
    const colour = change.better ? INK.gem : INK.orange;
    bar(shareOf(cell.read(candidate), cell), colour);
    write(change.text, x + w - CHANGE_W + 4, y + 48, boldFont(12), colour);
  }
  bar(shownShares[index], INK.blue);
}

export function drawStatCard(x: number, y: number, w: number): void {
  const candidate = candidateStats();
  const pitch = (w - 14) / CELLS.length;
  slab(x, y, w, CARD_H, 10, '#10161f', INK.faintLine);
  for (let i = 0; i < CELLS.length; i++) drawCell(i, candidate, x + 14 + i * pitch, y, pitch - 14);
}
