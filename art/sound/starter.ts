// A starter motor turning an engine over. Each compression slows the motor and loads its gears; past the top the
// engine runs away from it, the pinion rattles, and the cylinder breathes out through the exhaust.
import { mod, TAU } from '../../src/core/math';
import { CRANK_T } from '../../src/vehicle/constants';
import { filtered } from './measure';
import { gauss, random } from './simulator/pipes';
import { highPass, lowPass, mixed, type Resonance, rotor, samplesIn, throughBody, toPeak, toRms, wave } from './waves';

/** The game loops ten pulses from here on. Everything repeats after them, chance included. */
const LOOP_START = 0.15;
const PULSES = 10;
const PERIOD = PULSES * CRANK_T;
const LENGTH = 2.67;

/** Teeth of the ring gear, and bars of the commutator, that pass in one pulse. */
const TEETH = 66;
const BARS = 342;
/** No two cylinders seal alike. */
const CYLINDERS = [1, 0.84, 0.95, 0.8, 1, 0.86, 0.93, 0.82, 0.98, 0.85];

const HOUSING: Resonance[] = [
  [540, 5, 0.8],
  [910, 7, 1],
  [1480, 8, 0.8],
  [2350, 9, 0.55],
  [3700, 9, 0.3],
];
const EXHAUST: Resonance[] = [
  [95, 3, 1],
  [210, 3, 0.8],
  [430, 2.5, 0.5],
];

const chance = random(24);
const NOISE = wave(PERIOD, () => gauss(chance));
const noiseAt = (i: number): number => NOISE[i % NOISE.length];

/** A bump around one place of each pulse. */
function bump(t: number, place: number, sharpness: number): number {
  const pulses = (t - LOOP_START) / CRANK_T - place;
  return CYLINDERS[mod(Math.round(pulses), PULSES)] * Math.exp(sharpness * (Math.cos(TAU * pulses) - 1));
}

/** Pulses a second. Over a whole pulse the swings cancel. */
function pace(t: number): number {
  const angle = TAU * ((t - LOOP_START) / CRANK_T - 0.45);
  return (1 - 0.2 * Math.cos(angle) + 0.06 * Math.sin(2 * angle) + 0.02 * Math.sin(angle / 2)) / CRANK_T;
}

export function starterRecording(): Float32Array {
  // One period more is made and dropped, so that the filters have settled.
  const part = (
    rms: number,
    sample: (t: number, angle: number, i: number) => number,
    shape = (x: Float32Array) => x,
  ) => {
    const turn = rotor();
    return toRms(shape(wave(PERIOD + LENGTH, (t, i) => sample(t, turn(pace(t)), i))), rms);
  };
  const load = (t: number) => 0.3 + bump(t, 0.42, 1.6);
  const tooth = (angle: number) => Math.exp(7 * (Math.cos(TEETH * angle + 0.5 * Math.sin(7 * angle)) - 1));
  const gears = part(
    1,
    (t, angle, i) => load(t) * tooth(angle) * (1 + 0.45 * noiseAt(i)),
    (x) => throughBody(x, HOUSING),
  );
  const motor = part(
    0.42,
    (t, angle) => (1.2 - 0.5 * load(t)) * (Math.sin(BARS * angle) + 0.35 * Math.sin(2 * BARS * angle)),
  );
  const groan = part(0.6, (t, angle) => bump(t, 0.42, 2.2) * (Math.sin(29 * angle) + 0.5 * Math.sin(58 * angle)));
  const rattle = part(
    0.35,
    (t, angle, i) => bump(t, 0.68, 14) * tooth(angle) * noiseAt(i + 999),
    (x) => throughBody(filtered(x, highPass(1500)), HOUSING),
  );
  const breath = part(
    0.75,
    (t, _, i) => bump(t, 0.8, 7) * noiseAt(i + 5000),
    (x) => throughBody(x, EXHAUST),
  );
  const sound = filtered(mixed(gears, motor, groan, rattle, breath), highPass(45), lowPass(7500));
  return toPeak(sound.slice(samplesIn(PERIOD)), 0.5);
}
