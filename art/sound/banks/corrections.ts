// An exhaust booms at one speed and is hollow at the next. The hybrid sound plays a loop over a whole step of its
// ladder, where that would be heard as stairs; so each node gets two peaks and a trim that lead it back to the trend.
import type { Correction } from '../../../src/audio/samples/bank';
import { clamp, roundTo } from '../../../src/core/math';
import { biquad, decibels, lineReach, RATE, spectrum } from '../measure';
import { CROSSOVER, filteredLoop, levelOf, type Take } from './takes';

const PEAK_Q = 4;
const MOST = 12;
/** How far the level of a closed loop may be mended, dB. */
const MOST_MENDED = 4.5;
/** Weights of a node and of its neighbours in the trend. */
const TREND = [1, 0.8, 0.35];

/** How far each level lies below the trend. */
function shortfalls(levels: number[]): number[] {
  return levels.map((level, i) => {
    const weights = levels.map((_, k) => TREND[Math.abs(k - i)] ?? 0);
    return levels.reduce((sum, other, k) => sum + weights[k] * (other - level), 0) / weights.reduce((a, b) => a + b);
  });
}

/** A band below the crossover as the game hears it, behind the peaks of the node. */
function heardBelow(wave: Float32Array, firingHz: number, [first, second]: readonly number[]): number {
  const peaks = [first, second].map((db, k) => biquad('peaking', (k + 1) * firingHz, PEAK_Q, db));
  return levelOf(filteredLoop(wave, [...peaks, CROSSOVER, CROSSOVER]));
}

function evenOut(takes: Take[], cylinders: number): Correction[] {
  const firingHz = takes.map(({ rpm }) => (cylinders * rpm) / 120);
  const spectra = takes.map(({ wave }) => spectrum(wave));
  const peaksAt = (multiple: number) => {
    const levels = takes.map(({ rpm, wave }, i) => {
      const [hz, reach] = [multiple * firingHz[i], lineReach(rpm, wave.length / RATE)];
      return decibels(spectra[i](hz - reach, hz + reach));
    });
    return shortfalls(levels).map((db) => roundTo(clamp(db, -MOST, MOST), 1));
  };
  const [first, second] = [peaksAt(1), peaksAt(2)];
  const lowBands = takes.map(({ wave }, i) => heardBelow(wave, firingHz[i], [first[i], second[i]]) - levelOf(wave));
  return shortfalls(lowBands).map((trim, i) => [first[i], second[i], roundTo(clamp(trim, -4.5, 6), 1)]);
}

/** By node: its speed, or "rol". The nodes are judged by their open loops, the idle loop among the closed ones. */
export function corrections(takes: Take[], cylinders: number): Record<string, Correction> {
  const open = takes.filter(({ gas }) => gas);
  const closed = takes.filter(({ gas }) => !gas).slice(0, TREND.length);
  const [[first, second]] = evenOut(closed, cylinders);
  const rows = evenOut(open, cylinders).map((row, i) => [open[i].rpm, row]);
  return { ...Object.fromEntries(rows), rol: [first, second, 0] };
}

/**
 * The levels by which the game evens out the closed loops, dB. They go through the peaks of the open ones, so what counts
 * is how loud that leaves them.
 */
export function closedLevels(closed: Take[], cylinders: number, rows: Record<string, Correction>): number[] {
  const heard = closed.map(({ rpm, wave }) => heardBelow(wave, (cylinders * rpm) / 120, rows[rpm]));
  const missing = shortfalls(heard.map((level, i) => level - levelOf(closed[i].wave)));
  return closed.map(({ wave }, i) => levelOf(wave) - clamp(missing[i], -MOST_MENDED, MOST_MENDED));
}
