// Predicts how a profile sounds at a steady speed, some thousand times faster than rendering it. The game's own
// steering sets a silent graph; one engine cycle is then sent through the shaper, and the filters act on its spectrum.
// `npm run bench sound` checks the outcome on the real graph.
import { newEngineFrame } from '../../../src/audio/engine/frame';
import { engineGraph, SHAPER_HARDNESS } from '../../../src/audio/engine/graph';
import { hearCar, hearUpgrades, withBlower } from '../../../src/audio/engine/listen';
import { steerEngine } from '../../../src/audio/engine/steer';
import { EQ_BANDS, levelControl } from '../../../src/audio/layers/equaliser';
import { ktmSk } from '../../../src/audio/layers/liveliness';
import { blendSound, morphTarget, workingCopy } from '../../../src/audio/layers/morph';
import { gurgleLevel, overrunFrom } from '../../../src/audio/layers/overrun';
import {
  bandGain,
  bandsOf,
  rasp,
  resonanceLevel,
  resonanceLowPass,
  tiltFormants,
} from '../../../src/audio/layers/resonance';
import { waveLevels } from '../../../src/audio/layers/wavetable';
import type { Nail, SoundProfile, Wavetable } from '../../../src/audio/profiles/profile';
import { targetOf, useFakeContext } from '../../../src/audio/testing/fakeContext';
import { finish } from '../../../src/core/job';
import { clamp01, TAU } from '../../../src/core/math';
import {
  BANDS,
  biquad,
  decibels,
  type Figures,
  fft,
  K_WEIGHTING,
  lineReach,
  loudnessUnits,
  ORDERS,
  PHONE_SPEAKER,
  RATE,
} from '../measure';
import { Spectrum } from './spectrum';

export interface Prediction extends Figures {
  loudness: number;
  /** The loudness from a phone's loudspeaker. */
  onPhone: number;
}

/** In turns. */
type Phases = [sub: number, half: number];

/** Samples of one cycle, and the harmonics of it that are followed. */
const CYCLE = 1024;
const HARMONICS = 360;
/** The platform scales its sawtooth so that the overshoot peaks at 1. */
const SAW_SCALE = 0.848;
/** The low voices' phases depend on which cars were played before, so a few are tried. */
export const PHASES = Array.from({ length: 13 }, (_, i): Phases => [((5 * i) % 13) / 13, (i + 0.25) / 13]);
/** The pitch's jitter widens every line by about this share of its frequency. */
const LINE_WIDTH = 0.0035;
/** Noise is followed at this many frequencies in each band. */
const PER_BAND = 2;
const NOISE_DENSITY = 1 / 3 / (RATE / 2);
const OUTPUT_CHAIN = [biquad('highpass', 27, 0.707), biquad('highshelf', 4500, 1, -1)];

useFakeContext();
const silent = new AudioContext();
const graph = finish(engineGraph(silent, silent.destination));
const now = newEngineFrame();

function memo<Value>(make: (key: number) => Value): (key: number) => Value {
  const made = new Map<number, Value>();
  return (key) => made.get(key) ?? made.set(key, make(key)).get(key)!;
}

const cycleOf = (sample: (angle: number) => number) =>
  Float64Array.from({ length: CYCLE }, (_, i) => sample((TAU * i) / CYCLE));
const sine = memo((turns) => cycleOf((angle) => Math.sin(turns * angle)));
const sawtooth = memo((turns) =>
  cycleOf((angle) => {
    let sum = 0;
    for (let k = 1; k * turns <= HARMONICS; k++) sum -= ((-1) ** k * Math.sin(k * turns * angle)) / k;
    return (SAW_SCALE * 2 * sum) / Math.PI;
  }),
);

const NOISE_HZ = BANDS.flatMap((hz) =>
  Array.from({ length: PER_BAND }, (_, i) => hz * 2 ** (((i + 0.5) / PER_BAND - 0.5) / 3)),
);
const bandOf = (hz: number): number => Math.round(3 * Math.log2(hz / BANDS[0]));

/** A line near the edge of its band spills into the next: which one, and what share of it. */
function spillOf(hz: number): { band: number; share: number } {
  const offCentre = 3 * Math.log2(hz / BANDS[0]) - bandOf(hz);
  const toEdge = ((0.5 - Math.abs(offCentre)) * Math.LN2) / 3;
  return { band: bandOf(hz) + Math.sign(offCentre), share: 0.5 * Math.exp(-toEdge / LINE_WIDTH) };
}

/** What depends only on the frequencies: their bands, and how the output chain, the meter and the equaliser weigh them. */
function grid(hz: number[]) {
  const flat = new Spectrum(hz);
  const equaliser = memo((intensity) =>
    flat.through(...EQ_BANDS.map(([type, at, q, db]) => biquad(type, at, q, db * ktmSk(intensity)))),
  );
  return {
    flat,
    equaliser,
    bands: hz.map(bandOf),
    spills: hz.map(spillOf),
    output: flat.through(...OUTPUT_CHAIN).power(),
    meter: flat.through(...K_WEIGHTING).power(),
    phone: flat.through(...K_WEIGHTING, ...PHONE_SPEAKER).power(),
  };
}
const NOISE = grid(NOISE_HZ);
const linesAt = memo((rpm) =>
  grid(Array.from({ length: Math.min(HARMONICS, Math.floor(17000 / (rpm / 120))) }, (_, i) => ((i + 1) * rpm) / 120)),
);

const [re, im] = [new Float64Array(CYCLE), new Float64Array(CYCLE)];

/** The harmonics of the cycle in `re`, scaled so that their squares are powers. */
function harmonics(rpm: number): Spectrum {
  fft(re, im.fill(0));
  return linesAt(rpm).flat.withValues(re.subarray(1), im.subarray(1), Math.SQRT2 / CYCLE);
}

const filterOf = (node: BiquadFilterNode) =>
  biquad(node.type, targetOf(node.frequency), targetOf(node.Q), targetOf(node.gain));
const turnsOf = (voice: OscillatorNode): number => Math.round(targetOf(voice.frequency) / (now.rpm / 120));

function shapedVoices(P: SoundProfile, [subPhase, halfPhase]: Phases): Spectrum {
  re.fill(0);
  const add = (wave: typeof sine, turns: number, level: number, shift = 0) => {
    const samples = wave(turns);
    const offset = Math.round((shift * CYCLE) / turns);
    for (let i = 0; i < CYCLE; i++) re[i] += level * samples[(i + offset) & (CYCLE - 1)];
  };
  add(sawtooth, turnsOf(graph.engOsc), targetOf(graph.engG1.gain));
  add(sawtooth, turnsOf(graph.engOsc2), targetOf(graph.engG15.gain));
  add(sawtooth, turnsOf(graph.engOscD), targetOf(graph.engDG.gain));
  add(sawtooth, turnsOf(graph.engOscT), targetOf(graph.engTG.gain));
  add(sine, turnsOf(graph.engSub), targetOf(graph.engSubG.gain), subPhase);
  add(sawtooth, turnsOf(graph.engOscH), targetOf(graph.engHG.gain), halfPhase);
  if (P.lo) add(sine, Math.round(P.lo[0] * turnsOf(graph.engOsc)), P.lo[1] + (P.lo[2] ?? 0) * now.n);
  const drive = targetOf(graph.engDrive.gain);
  // The shaper's curve ends at ±1; this ratio is within 3 % of tanh up to there.
  for (let i = 0; i < CYCLE; i++) {
    const x = SHAPER_HARDNESS * Math.max(-1, Math.min(1, drive * re[i]));
    re[i] = (x * (27 + x * x)) / (27 + 9 * x * x);
  }
  return harmonics(now.rpm);
}

/** Adds the side lines of a swing in level, `turns` times in a cycle. */
function addSwing(into: Float64Array, carrier: Float64Array, depth: number, turns: number): void {
  for (let i = 0; i < into.length && depth > 0; i++) {
    into[i] +=
      (depth / 2) ** 2 * ((i >= turns ? carrier[i - turns] : 0) + (i + turns < into.length ? carrier[i + turns] : 0));
  }
}

function wavetablePower(wt: Wavetable, count: number): Float64Array {
  const { a, b, fill } = waveLevels(wt, now);
  const power = (levels: number[] = [], gain: number, i: number) =>
    (gain * gain * 10 ** ((levels[i] ?? -200) / 10)) / 2;
  return new Float64Array(count).map((_, i) => power(wt.a, a, i) + power(wt.b, b, i) + power(wt.c, fill, i));
}

function resonance(P: SoundProfile, firings: number): Spectrum | null {
  const { res } = P;
  if (!res) return null;
  const saw = sawtooth(firings);
  for (let i = 0; i < CYCLE; i++) re[i] = rasp(saw[i], res);
  const source = harmonics(now.rpm).through(biquad('lowpass', resonanceLowPass(res, P.red[0], now.rpm), 0.6));
  const level = resonanceLevel(res, now.n, now.gas);
  const heat = 1 + ((res.drift?.[2] ?? 0.006) * (now.rpm - 1000)) / 1000;
  const gainOf = (band: Parameters<typeof bandGain>[1]) =>
    level * bandGain(res, band, P.red[0], now, morphTarget(P, now.rpm));
  return Spectrum.sum(
    bandsOf(res).map((band) => source.through(biquad('bandpass', band[0] * heat, band[1])).scaled(gainOf(band))),
  );
}

/** What the fitter never changes: the resonance, and the powers that it and the gurgle add beside. */
function layers(P: SoundProfile) {
  const firings = turnsOf(graph.engOsc);
  const pipes = resonance(P, firings);
  const beside = linesAt(now.rpm).flat.power().fill(0);
  if (pipes && P.res?.burble)
    addSwing(beside, pipes.power(), P.res.burble[0], Math.round((P.res.burble[1] ?? 0.5) * firings));
  if (P.ovr?.gurgle && now.gas < 0.12 && now.rpm > overrunFrom(P.ovr)) {
    const [depth, ratio = 0.5, hz = 420] = P.ovr.gurgle;
    re.set(sawtooth(firings));
    const gurgle = harmonics(now.rpm)
      .through(biquad('bandpass', hz, 1.1))
      .scaled(gurgleLevel(P.ovr, now.n))
      .power();
    addSwing(beside, gurgle, 0.81 * depth, Math.round(ratio * firings));
    for (let i = 0; i < beside.length; i++) beside[i] += gurgle[i];
  }
  return { pipes, beside };
}
type Layers = ReturnType<typeof layers>;

/** The powers of the half orders, for each of the phases. */
function linePowers(P: SoundProfile, { pipes, beside }: Layers, phases: Phases[]): Float64Array[] {
  const { flat, equaliser } = linesAt(now.rpm);
  const level = targetOf(graph.engGain.gain);
  const dryPath = flat.through(filterOf(graph.engFilt), filterOf(graph.engRes), filterOf(graph.engRes2)).scaled(level);
  const voices = phases.map((phase) => shapedVoices(P, phase));
  const table = P.wt ? wavetablePower(P.wt, beside.length) : null;
  let path = dryPath;
  if (P.ktm) {
    const source = voices[0].power().map((power, i) => power + (table?.[i] ?? 0));
    const energy = (way: Spectrum) => way.power().reduce((sum, gain, i) => sum + gain * source[i], 0);
    path = dryPath.times(equaliser(P.ktm.sid));
    path = path.scaled(levelControl(Math.sqrt(energy(dryPath) / energy(path))));
  }
  const steady = beside.slice();
  if (table) for (const [i, gain] of path.power().entries()) steady[i] += gain * table[i];
  const whistle = Math.round(targetOf(graph.whineOsc.frequency) / (now.rpm / 120)) - 1;
  if (whistle < steady.length) steady[whistle] += targetOf(graph.whineGain.gain) ** 2 / 2;
  return voices.map((voice) => {
    const engine = voice.times(path);
    const powers = (pipes ? Spectrum.sum([engine, pipes]) : engine).power();
    for (let i = 0; i < powers.length; i++) powers[i] += steady[i];
    addSwing(powers, engine.power(), targetOf(graph.engLfoG.gain) / level, turnsOf(graph.engLfo));
    return powers;
  });
}

/** The clatter as steady noise of the same power. */
function clatter(P: SoundProfile, [level, hz, q, , span, , decay = 1, highPass = 900, from = 850]: Nail): Float64Array {
  const fade = clamp01(1 - (now.rpm - from) / span);
  const duty = ((now.rpm / 60) * P.firingsPerRev * ((0.0035 + 0.003 * fade) * decay + 0.0008)) / 2;
  const gain = fade > 0.02 ? level * (0.55 + 0.45 * fade) * (1 + 0.6 * now.gas) * Math.sqrt(duty) : 0;
  return NOISE.flat
    .through(biquad('bandpass', hz, q), biquad('highpass', highPass, 1))
    .scaled(gain)
    .power();
}

/** Power for each Hz. The noise voices play the same noise in step, so they add as waves do. */
function noiseDensities(P: SoundProfile): Float64Array {
  const voice = (band: BiquadFilterNode, level: GainNode) =>
    NOISE.flat.through(filterOf(band)).scaled(targetOf(level.gain));
  const steady = [
    voice(graph.burFilt, graph.burAM),
    voice(graph.mechFilt, graph.mechGain),
    voice(graph.intakeFilt, graph.intakeGain),
  ];
  if (P.blw) steady.push(voice(graph.turboAirFilt, graph.turboAirGain));
  const pulsing = voice(graph.burFilt, graph.burModG).power();
  const ticks = P.nail && clatter(P, P.nail);
  return Spectrum.sum(steady)
    .power()
    .map((power, i) => NOISE_DENSITY * (power + pulsing[i] / 2 + (ticks?.[i] ?? 0)));
}

function figures(rpm: number, gas: number, lines: Float64Array, densities: Float64Array): Prediction {
  const bands = BANDS.map(() => 0);
  let weighted = 0;
  let onPhone = 0;
  let whole = 0;
  const add = (on: typeof NOISE, i: number, power: number) => {
    const heard = power * on.output[i];
    if (on.flat.hz[i] >= 20) whole += heard;
    weighted += heard * on.meter[i];
    onPhone += heard * on.phone[i];
    const spill = on.spills[i];
    if (on.bands[i] in bands) bands[on.bands[i]] += heard * (1 - spill.share);
    if (spill.band in bands) bands[spill.band] += heard * spill.share;
  };
  const on = linesAt(rpm);
  for (let i = 0; i < lines.length; i++) add(on, i, lines[i]);
  for (let i = 0; i < densities.length; i++) add(NOISE, i, (densities[i] * NOISE_HZ[i] * Math.LN2) / 3 / PER_BAND);
  const orders = Array.from({ length: ORDERS }, (_, i) => {
    const noise = densities[Math.max(0, on.bands[i] * PER_BAND)] * 2 * lineReach(rpm, 1);
    return on.flat.hz[i] < 20 ? null : decibels((lines[i] * on.output[i] + noise) / whole);
  });
  const levels = { loudness: loudnessUnits(weighted), onPhone: loudnessUnits(onPhone) };
  return { rpm, gas, orders, bands: bands.map((power) => decibels(power / whole)), ...levels };
}

function steer(key: string, profile: SoundProfile, rpm: number, gas: number): SoundProfile {
  let P = withBlower(profile);
  if (P.res || P.morph) P = workingCopy(P);
  if (P.morph) blendSound(P, profile, P.morph.B, morphTarget(P, rpm));
  if (P.res) tiltFormants(P, P.res, rpm);
  Object.assign(now, {
    rpm,
    n: Math.min(1.2, rpm / P.red[0]),
    f: (rpm / 60) * P.firingsPerRev,
    load: 0.25,
    audible: 1,
  });
  hearCar(now, P, { rpm, gas, clutch: 0, gear: '3', running: true });
  hearUpgrades(now, P, key, {});
  steerEngine(graph, P, now);
  return P;
}

const layersSeen = new Map<string, Layers>();

/** The average over the phases, and each of them alone. */
export type Predictions = Prediction & { atPhase(index: number): Prediction };

/** The car `key` with this profile, in gear and without boost. */
export function predict(key: string, profile: SoundProfile, rpm: number, gas: number, phases = PHASES): Predictions {
  const P = steer(key, profile, rpm, gas);
  const place = `${key} ${rpm} ${gas}`;
  if (!layersSeen.has(place)) layersSeen.set(place, layers(P));
  const lines = linePowers(P, layersSeen.get(place)!, phases);
  const mean = new Float64Array(lines[0].length);
  for (const powers of lines) for (let i = 0; i < mean.length; i++) mean[i] += powers[i] / lines.length;
  const densities = noiseDensities(P);
  return { ...figures(rpm, gas, mean, densities), atPhase: memo((i) => figures(rpm, gas, lines[i], densities)) };
}
