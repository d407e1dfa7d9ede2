// six voices → drive → shaper → low-pass → two formants → volume ─┐
// whistle; intake, turbo air, pop, mechanics, burble; skid ───────┴→ motor bus

import type { Job } from '../../core/job';
import { sesOs2x } from '../lightProfile';
import {
  chain,
  curve,
  filter,
  gain,
  type Hertz,
  oscillator,
  runningNoise,
  runningOscillator,
  shaper,
  steered,
  steeredFilter,
} from '../nodes';
import type { EngineGraph } from '../state';

/** The engine's shaper is tanh(hardness × input). */
export const SHAPER_HARDNESS = 2.8;

/**
 * Uniform noise in one channel, each sample from -1 up to but not including 1. The frame count is
 * rounded down: 0.5 s at 44100 Hz gives 22050. A length that rounds to 0 frames makes
 * `createBuffer` throw.
 */
export function whiteNoise(ac: AudioContext, seconds = 1): AudioBuffer {
  const buffer = ac.createBuffer(1, Math.floor(seconds * ac.sampleRate), ac.sampleRate);
  const samples = buffer.getChannelData(0);
  for (let i = 0; i < samples.length; i++) samples[i] = Math.random() * 2 - 1;
  return buffer;
}

/**
 * Yields between batches of nodes, so that whoever drives the job can spread the work out. The six
 * voices are only started after the last yield, since a pause between two starts would shift their
 * phases.
 */
function* tonalPath(ac: AudioContext, bus: AudioNode) {
  // It sits before the shaper, so changing it alters the distortion as well as the loudness: an
  // input of 1 reaches the curve as 0.9 and leaves as tanh(2.52), about 0.99.
  const engDrive = gain(ac, 0.9);
  const engFilt = filter(ac, 'lowpass', 400, 1.1);
  const engRes = steeredFilter(ac, 'peaking', 190, 1.6, 7);
  const engRes2 = steeredFilter(ac, 'peaking', 420, 1.1, 4.5);
  const engGain = gain(ac, 0);
  const clipper = shaper(
    ac,
    curve(1024, (x) => Math.tanh(SHAPER_HARDNESS * x)),
    sesOs2x(),
  );
  chain(engDrive, clipper, engFilt, engRes, engRes2, engGain, bus);
  yield;

  // Leaves the source unstarted. All voices meet in `engDrive`, so the shaper bends their sum and
  // not each one alone.
  const voice = (type: OscillatorType, hz: Hertz, level: number) => {
    const [source, amount] = [steered(oscillator(ac, type, hz)), gain(ac, level)];
    chain(source, amount, engDrive);
    return [source, amount] as const;
  };
  // With f at 28 Hz, the six voices stand at 1, 1.5, 0.5, 2, 3 and 0.5 times f.
  const [engOsc, engG1] = voice('sawtooth', 28, 1);
  const [engOsc2, engG15] = voice('sawtooth', 42, 0.55);
  const [engSub, engSubG] = voice('sine', 14, 0.9);
  yield;
  const [engOscD, engDG] = voice('sawtooth', 56, 0);
  const [engOscT, engTG] = voice('sawtooth', 84, 0);
  const [engOscH, engHG] = voice('sawtooth', 14, 0);
  yield;
  // Started together, the voices at fixed multiples of f stay in phase; their sum is part of the timbre.
  for (const source of [engOsc, engOsc2, engSub, engOscD, engOscT, engOscH]) source.start();

  const engLfo = steered(runningOscillator(ac, 'sine', 7));
  const engLfoG = gain(ac, 0);
  // A signal connected to a gain is added to the gain's own value. With any depth above 0, the
  // engine would be heard even while `engGain` is set to 0.
  chain(engLfo, engLfoG, engGain.gain);

  const voices = { engOsc, engG1, engOsc2, engG15, engSub, engSubG, engOscD, engDG, engOscT, engTG, engOscH, engHG };
  return { ...voices, engDrive, engFilt, engRes, engRes2, engGain, engLfo, engLfoG };
}

/** Builds and starts the whole graph, with every audible level at 0. The noise buffer must be there. */
export function* engineGraph(ac: AudioContext, bus: AudioNode): Job<EngineGraph> {
  const tonal = yield* tonalPath(ac, bus);
  yield;
  const band = (source: AudioNode, hz: Hertz, q: number) => {
    const [pass, level] = [steeredFilter(ac, 'bandpass', hz, q), gain(ac, 0)];
    chain(source, pass, level, bus);
    return [pass, level] as const;
  };

  const whineOsc = steered(runningOscillator(ac, 'sine', 1500));
  const whineGain = gain(ac, 0);
  chain(whineOsc, whineGain, bus);
  yield;

  // One noise source serves three bands, each with its own filter and level.
  const air = runningNoise(ac);
  const [intakeFilt, intakeGain] = band(air, 900, 0.6);
  const [turboAirFilt, turboAirGain] = band(air, 2400, 0.55);
  const [popFilt, popGain] = band(air, 450, 0.8);
  const [mechFilt, mechGain] = band(runningNoise(ac), 700, 0.6);
  yield;

  const [burFilt, burAM] = band(runningNoise(ac), 260, 0.9);
  const burMod = steered(runningOscillator(ac, 'sine', 30));
  const burModG = gain(ac, 0);
  // Added to the level of `burAM`, so silencing the burble takes both gains at 0.
  chain(burMod, burModG, burAM.gain);
  yield;

  const [skidFilt, noiseGain] = band(runningNoise(ac), 1300, 2);
  const skidOsc = runningOscillator(ac, 'sawtooth', 950);
  const [, skidToneGain] = band(skidOsc, 1250, 2.2);
  // Swings the skid tone by 95 Hz either way, 31 times a second: from 855 to 1045 Hz around 950.
  chain(runningOscillator(ac, 'sine', 31), gain(ac, 95), skidOsc.frequency);

  const breath = { intakeFilt, intakeGain, turboAirFilt, turboAirGain, popFilt, popGain, mechFilt, mechGain };
  const burble = { burFilt, burAM, burMod, burModG };
  return { ...tonal, whineOsc, whineGain, ...breath, ...burble, skidFilt, noiseGain, skidOsc, skidToneGain };
}
