/** The shorthand in which the level tables are written. */

import type { CameraZone, Fare, Level, LevelOptions, Light, ProfilePoint, TimeGate } from '../../drive/types/level';
import { _L } from '../../i18n/text';

/** A level as written: Turkish texts and raw numbers, which the load passes rebalance and give a reward. */
export type LevelRow = [title: string, goal: string, options: LevelOptions];

/** Turns rows into level records, over the defaults of their chapter. */
export function mk(rows: LevelRow[], defaults: LevelOptions = {}): Level[] {
  return rows.map(([title, goal, options]) => ({ ...defaults, ...options, t: _L(title), g: _L(goal), r: 0 }));
}

/** A traffic light with the career's cycle. */
export const li = (d: number, off = 0): Light => ({ d, cycle: 12, red: 6, off });

export const crossings = (...places: number[]) => places.map((d) => ({ d }));

export const zone = (a: number, b: number) => ({ a, b });

export const camera = (a: number, b: number, lim: number): CameraZone => ({ a, b, lim });

export const fare = (pick: number, drop: number, tmax?: number): Fare => ({ pick, drop, tmax });

export const strip = (dist: number, target: number): LevelOptions => ({ goalDist: dist, drag: { dist, target } });

/** A road profile from grades in per cent by distance. */
export function slopes(percentAt: Record<number, number>): ProfilePoint[] {
  return Object.entries(percentAt).map(([d, percent]) => [Number(d), percent / 100]);
}

/** A time gate at every multiple of `step` below `end`. */
export function gset(step: number, end: number, add: number): TimeGate[] {
  const gates: TimeGate[] = [];
  for (let d = step; d < end; d += step) gates.push({ d, add });
  return gates;
}
