// Loops that sound together play the same note. They must be in step, or they would cancel each other while one fades
// into the next; so a new one starts where the engine's cycle stands.
import { lerp } from '../../core/math';
import type { Seconds } from '../nodes';
import type { Loop } from './bank';
import { cycleTime } from './laws';

/** How fast a loop's rate follows the engine's speed. */
export const GLIDE: Seconds = 0.015;

/** Where in its cycle the engine stands, as the loops play it, 0 to 1; its cycles a second, and those that it glides to. */
export const newCycle = () => ({ place: 0, pace: 0, wanted: 0, t: 0 });
export type Cycle = ReturnType<typeof newCycle>;

/** Moves it on to the time `t`, from which on the engine runs at `rpm`. */
export function advance(cycle: Cycle, t: Seconds, rpm: number): void {
  const { pace, wanted } = cycle;
  // The clock of a new context begins at 0.
  const passed = Math.max(0, t - cycle.t);
  const left = Math.exp(-passed / GLIDE);
  cycle.place = (cycle.place + wanted * passed + (pace - wanted) * GLIDE * (1 - left)) % 1;
  cycle.wanted = 1 / cycleTime(rpm);
  // The first loop begins at its rate.
  cycle.pace = wanted ? lerp(wanted, pace, left) : cycle.wanted;
  cycle.t = t;
}

/** How far into a loop that is. */
export const offsetIn = ({ rpm, bas = 0 }: Loop, { place }: Cycle): Seconds => bas + place * cycleTime(rpm);
