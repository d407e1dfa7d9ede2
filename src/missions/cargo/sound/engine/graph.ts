/** The nodes of the plane's four turboprops: propellers, exhaust, turbines and wind, through one equaliser. */

import {
  chain,
  curve,
  filter,
  gain,
  type Hertz,
  player,
  runningOscillator,
  type Seconds,
  shaper,
} from '../../../../audio/nodes';
import { seededNoise } from '../../../../core/random';
import { KU_MOTOR_EQ as EQ } from './tone.data';

/** Blades that pass in a second, and how far each propeller is off. */
export const BLADES_HZ = 68;
export const OFS: readonly Hertz[] = [-1.1, -0.35, 0.4, 1.15];
export const WHINE_HZ = { low: 2900, high: 4350, air: 3400 };

const NOISE_SECONDS = 2;
let noiseOfEngines: AudioBuffer | null = null;

function engineNoise(ac: BaseAudioContext): AudioBuffer {
  if (noiseOfEngines?.sampleRate === ac.sampleRate) return noiseOfEngines;
  noiseOfEngines = ac.createBuffer(1, NOISE_SECONDS * ac.sampleRate, ac.sampleRate);
  const [samples, noise] = [noiseOfEngines.getChannelData(0), seededNoise(12345)];
  for (let i = 0; i < samples.length; i++) samples[i] = noise();
  return noiseOfEngines;
}

export type EngineGraph = ReturnType<typeof buildEngines>;

/** Starts all voices at level 0. */
export function buildEngines(ac: BaseAudioContext, out: AudioNode) {
  const running = (offset: Seconds) => {
    const source = player(ac, engineNoise(ac), true);
    source.start(0, offset);
    return source;
  };
  const [roughAir, turbineAir, fineAir] = [running(0), running(0.465), running(1.155)];

  const main = gain(ac, 0);
  const second = filter(ac, 'peaking', 2 * BLADES_HZ, 1.1, EQ.h2);
  const third = filter(ac, 'peaking', 3 * BLADES_HZ, 2.2, EQ.h3);
  /** What the air between plane and listener lets through. */
  const distance = filter(ac, 'lowpass', 6500, 0.5);
  chain(distance, filter(ac, 'peaking', 55, 0.9, EQ.gum), second, third);
  chain(
    third,
    filter(ac, 'highshelf', 750, 1, EQ.ust),
    filter(ac, 'highshelf', 5200, 1, EQ.yuk),
    gain(ac, EQ.trim),
    main,
  );
  chain(main, out);
  const synthetic = gain(ac, 1);
  chain(synthetic, distance);

  const blades = OFS.map((off) => runningOscillator(ac, 'sawtooth', BLADES_HZ + off));
  const [together, swell, soft, props] = [gain(ac, 0.15), gain(ac, 0.78), filter(ac, 'lowpass', 420, 0.7), gain(ac, 1)];
  for (const blade of blades) chain(blade, together);
  const rounded = shaper(
    ac,
    curve(257, (x) => Math.tanh(3.6 * x)),
  );
  chain(together, swell, rounded, soft, props, synthetic);
  const swings = [runningOscillator(ac, 'sine', 0.37), runningOscillator(ac, 'sine', 0.61)];
  for (const [i, depth] of [0.16, 0.1].entries()) chain(swings[i], gain(ac, depth), swell.gain);

  const subs = [runningOscillator(ac, 'sine', 41), runningOscillator(ac, 'sine', 57)];
  const sub = gain(ac, 0.3 * EQ.sub);
  for (const tone of subs) chain(tone, sub);
  chain(sub, synthetic);

  const whines = [runningOscillator(ac, 'sine', WHINE_HZ.low), runningOscillator(ac, 'triangle', WHINE_HZ.high)];
  const [whineAir, whine] = [filter(ac, 'bandpass', WHINE_HZ.air, 9), gain(ac, 0)];
  for (const tone of whines) chain(tone, whine);
  chain(turbineAir, whineAir, gain(ac, 0.5), whine, synthetic);

  const band = (source: AudioNode, type: BiquadFilterType, hz: Hertz, q: number, to: AudioNode) => {
    const [shape, level] = [filter(ac, type, hz, q), gain(ac, 0)];
    chain(source, shape, level, to);
    return { hz: shape.frequency, level: level.gain };
  };
  return {
    main,
    distance,
    second,
    third,
    synthetic,
    blades,
    soft,
    props,
    subs,
    sub,
    whines,
    whineAir,
    whine,
    rumble: band(roughAir, 'bandpass', 170, 0.9, synthetic),
    roar: band(roughAir, 'bandpass', 850, 0.6, synthetic),
    hiss: band(fineAir, 'highpass', 2600, 0.7, synthetic),
    wind: band(fineAir, 'lowpass', 500, 0.6, synthetic),
    whistle: band(fineAir, 'bandpass', 6800, 0.8, distance),
    sources: [roughAir, turbineAir, fineAir, ...blades, ...swings, ...subs, ...whines] as AudioScheduledSourceNode[],
  };
}
