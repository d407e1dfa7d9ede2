// Loops without a seam: all chance repeats after the loop's length, and filters have settled into that period.
import { TAU } from '../../src/core/math';
import { RATE } from './measure';
import { type Chance, gauss } from './simulator/pipes';

/** Plays a loop twice through filters, and keeps the second round. */
export function settled(loop: Float32Array, through: (input: Float32Array) => Float32Array): Float32Array {
  const twice = new Float32Array(2 * loop.length);
  twice.set(loop);
  twice.set(loop, loop.length);
  return through(twice).slice(loop.length);
}

export const whiteLoop = (samples: number, chance: Chance): Float32Array =>
  new Float32Array(samples).map(() => gauss(chance));

/** The frequency nearest to `hz` that fits the loop in whole cycles. */
export const fitting = (hz: number, samples: number): number => (Math.round((hz * samples) / RATE) * RATE) / samples;

/** The angle of a tone at each sample; `bend` is its wandering, as a share of its pitch. The last meets the first. */
export function wanderingAngle(hz: number, samples: number, bend: (sample: number) => number): Float32Array {
  const turns = Float64Array.from({ length: samples }, (_, i) => hz * (1 + bend(i)));
  const whole = turns.reduce((sum, x) => sum + x, 0);
  const scale = fitting(whole / samples, samples) / (whole / samples);
  let angle = 0;
  return Float32Array.from(turns, (x) => {
    angle = (angle + (TAU * x * scale) / RATE) % TAU;
    return angle;
  });
}

/** Reads a loop anywhere between its samples. */
export function readLoop(loop: Float32Array, at: number): number {
  const whole = Math.floor(at);
  const first = loop[((whole % loop.length) + loop.length) % loop.length];
  const next = loop[(((whole + 1) % loop.length) + loop.length) % loop.length];
  return first + (next - first) * (at - whole);
}
