// What crashes are made of: sheet metal that buckles in many small snaps and rings, and the weight behind it.
import { lerp } from '../../src/core/math';
import { filtered, RATE } from './measure';
import { type Chance, gauss } from './simulator/pipes';
import { faded, highPass, mixed, type Resonance, rotor, toPeak, wave } from './waves';

/** The peak of a finished blow. */
const PEAK = 0.85;

/** Dies away from a moment on. */
export const after = (t: number, start: number, decay: number): number =>
  t < start ? 0 : Math.exp(-(t - start) / decay);

export const hiss = (seconds: number, level: (t: number) => number, chance: Chance) =>
  wave(seconds, (t) => gauss(chance) * level(t));

/** Single snaps, as many a second as `rate` says, most of them small. */
export const snaps = (seconds: number, rate: (t: number) => number, level: (t: number) => number, chance: Chance) =>
  wave(seconds, (t) => (chance() < rate(t) / RATE ? gauss(chance) * chance() ** 2 * level(t) : 0));

/** Resonances scattered between two pitches. */
export const modes = (count: number, low: number, high: number, q: number, chance: Chance): Resonance[] =>
  Array.from({ length: count }, (_, i) => [
    low * (high / low) ** ((i + chance()) / count),
    q * (0.5 + chance()),
    0.5 + chance(),
  ]);

/** The whole car's weight: a tone that sinks. */
export function thump(seconds: number, start: number, from: number, to: number, decay: number): Float32Array {
  const turn = rotor();
  return wave(seconds, (t) =>
    t < start ? 0 : Math.sin(turn(lerp(to, from, after(t, start, 0.05)))) * after(t, start, decay),
  );
}

/** Mixes layers by their peaks; the loudest moments are rounded off, as in a microphone that stands too near. */
export function mastered(drive: number, ...layers: [sound: Float32Array, peak: number][]): Float32Array {
  const [first, ...others] = layers.map(([sound, peak]) => toPeak(sound, peak));
  const sum = toPeak(filtered(mixed(first, ...others), highPass(30)), drive).map(Math.tanh);
  return toPeak(faded(sum, 0.001, 0.07), PEAK);
}
