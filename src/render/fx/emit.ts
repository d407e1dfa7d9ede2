/** What the emitters of road particles share. */

import { S } from '../../vehicle/state';
import { laneView } from '../lanes';
import type { Particle } from './state';
import { particles } from './state';

/** Appends a round puff to the road's particles and returns it, for the caller to make something else of it. */
export function emitPuff(x: number, y: number, vx: number, vy: number, max: number, r: number, col: string): Particle {
  const puff: Particle = { x, y, vx, vy, life: 0, max, r, col, sec: 'road' };
  particles.push(puff);
  return puff;
}

export function emitSpark(x: number, y: number, vx: number, vy: number, max: number, r: number, col: string): Particle {
  const spark = emitPuff(x, y, vx, vy, max, r, col);
  spark.str = 1;
  return spark;
}

/** Whether something comes from a lane beyond the own car's, and so belongs behind that car. */
export function parBack({ ln }: { ln?: number }): boolean {
  return laneView() && ln !== undefined && ln > S.laneVis + 0.5;
}

/** The road's particles are drawn all at once, or in a lane race in two goes: behind the cars, and the rest. */
export type RoadPass = 'all' | 'back' | 'front';

export const inPass = (thing: { ln?: number }, pass: RoadPass): boolean =>
  pass === 'all' || parBack(thing) === (pass === 'back');

/** Takes an entry out of a list and keeps the order of the others, without the array that `splice` returns. */
export function removeAt(list: unknown[], index: number): void {
  list.copyWithin(index, index + 1);
  list.length--;
}

/** Forgets the records that have not been written for so many seconds of game time. */
export function dropStale(records: Map<string, { t: number }>, seconds: number): void {
  for (const [key, { t }] of records) if (S.time - t > seconds) records.delete(key);
}
