// From close by, a slow engine is heard by its valves, its injectors and its belt. A phone plays nothing else of it.
import { TAU } from '../../../src/core/math';
import { type Biquad, filtered, K_WEIGHTING, meanSquare, PHONE_SPEAKER } from '../measure';
import { settled, whiteLoop } from '../seamless';
import type { EngineSpec } from '../simulator/engines.data';
import { gauss, random } from '../simulator/pipes';
import { mixed, type Resonance, samplesIn, scaled, throughBody } from '../waves';

/** Each cylinder's knocks in a cycle: degrees after its fire, and loudness. */
const VALVES = [
  [372, 1],
  [588, 0.8],
] as const;
const INJECTOR = [
  [318, 0.9],
  [336, 0.6],
] as const;
const KNOCK_LENGTH = samplesIn(0.0012);
/** The belt's rush against the knocks, and how much it swings with each turn. */
const BELT = { level: 0.012, swing: 0.5, body: [[2600, 0.8, 1]] satisfies Resonance[] };

/** Under its cover the metal rings so much longer than a lone valve. */
const OILED = 2;

/** How far a knock may stand out, against the mean. */
const MOST_PEAK = 3.5;

/** How much of the whole a phone plays at idle, dB; and how much less with each doubling of the speed. */
const SHARE = { idle: -3, perOctave: 12, idleRpm: 850 };

function knocks(spec: EngineSpec, cycles: number, samples: number): Float32Array {
  const chance = random(spec.seed);
  const track = new Float32Array(samples);
  const cycle = 720;
  const events = [...VALVES.map(([at, loud]) => [at, loud * spec.tick]), ...(spec.catalyst ? INJECTOR : [])];
  // A few with more play than the others beat the time. It changes a little from cycle to cycle.
  const play = spec.fire.map(() => events.map(() => 0.25 + 1.5 * chance() ** 2));
  for (let round = 0; round < cycles; round++) {
    for (const [cylinder, fire] of spec.fire.entries()) {
      for (const [event, [after, loud]] of events.entries()) {
        const turn = round + (fire + after + 2 * gauss(chance)) / cycle;
        const strength = loud * play[cylinder][event] * (0.85 + 0.3 * chance());
        const start = Math.round((turn * samples) / cycles) + samples;
        for (let i = 0; i < KNOCK_LENGTH; i++)
          track[(start + i) % samples] += strength * (1 - i / KNOCK_LENGTH) * gauss(chance);
      }
    }
  }
  return track;
}

/** All of it as a loop of as many cycles. Block and valve gear ring as the simulated engine's do. */
function clatter(spec: EngineSpec, cycles: number, samples: number): Float32Array {
  const body = [...spec.block, ...spec.valveGear].map(
    ([hz, time, loud]): Resonance => [hz, OILED * Math.PI * hz * time, loud],
  );
  const belt = whiteLoop(samples, random(spec.seed + 1)).map(
    (x, i) => x * BELT.level * (1 + BELT.swing * Math.sin((TAU * 2 * cycles * i) / samples)),
  );
  const whole = mixed(
    settled(knocks(spec, cycles, samples), (input) => throughBody(input, body)),
    settled(belt, (input) => throughBody(input, BELT.body)),
  );
  // Single hard knocks would take the room of all that is steady.
  const most = MOST_PEAK * Math.sqrt(meanSquare(whole));
  return whole.map((x) => most * Math.tanh(x / most));
}

const powerOf = (loop: Float32Array, ...filters: Biquad[]): number =>
  meanSquare(settled(loop, (twice) => filtered(twice, ...K_WEIGHTING, ...filters)));

/** Adds as much clatter to a loop as a phone needs. */
export function withClatter(wave: Float32Array, spec: EngineSpec, rpm: number, cycles: number): Float32Array {
  const share = 10 ** ((SHARE.idle - SHARE.perOctave * Math.log2(rpm / SHARE.idleRpm)) / 10);
  const missing = share * powerOf(wave) - powerOf(wave, ...PHONE_SPEAKER);
  if (missing <= 0) return wave;
  const added = clatter(spec, cycles, wave.length);
  return mixed(wave, scaled(added, Math.sqrt(missing / (powerOf(added, ...PHONE_SPEAKER) - share * powerOf(added)))));
}
