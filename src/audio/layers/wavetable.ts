// Two voices for the profiles that ask for them: one more sine into the drive, and a measured spectrum that joins
// the engine behind its shaper. Once built they stay, silent for other cars.

import { clamp01, lerp, smoothstep, TAU } from '../../core/math';
import type { EngineFrame } from '../engine/frame';
import { chain, gain, retarget, runningNoise, runningOscillator, sndTarget, steered, steeredFilter } from '../nodes';
import type { SoundProfile, Wavetable } from '../profiles/profile';
import type { EngineGraph } from '../state';

let LO: { tone: OscillatorNode; level: GainNode } | null = null;

export function loTick(ac: AudioContext, graph: EngineGraph, { lo }: SoundProfile, now: EngineFrame): void {
  if (!LO && lo) {
    LO = { tone: steered(runningOscillator(ac, 'sine', 14)), level: gain(ac, 0) };
    chain(LO.tone, LO.level, graph.engDrive);
  }
  if (!LO) return;
  const [ratio, base, perN = 0] = lo ?? [0, 0];
  if (lo) sndTarget(LO.tone.frequency, now.f * ratio, now.t, 0.008);
  retarget(LO.level.gain, now.crank ? 0 : Math.max(0, base + perN * now.n), now.t, 0.025);
}

/** A wave (dalga) from harmonic levels and phases. The platform plays it at a peak of 1; `pk` restores its level. */
export function wtDalga(ac: AudioContext, levelsDb: number[], phases: number[] = []): { w: PeriodicWave; pk: number } {
  const cosines = new Float32Array(levelsDb.length + 1);
  const sines = new Float32Array(levelsDb.length + 1);
  levelsDb.forEach((db, i) => {
    cosines[i + 1] = 10 ** (db / 20) * Math.sin(phases[i] ?? 0);
    sines[i + 1] = 10 ** (db / 20) * Math.cos(phases[i] ?? 0);
  });
  let peak = 0;
  for (let i = 0; i < 1024; i++) {
    const angle = (TAU * i) / 1024;
    let sample = 0;
    for (let k = 1; k < sines.length; k++) sample += cosines[k] * Math.cos(k * angle) + sines[k] * Math.sin(k * angle);
    peak = Math.max(peak, Math.abs(sample));
  }
  return { w: ac.createPeriodicWave(cosines, sines), pk: peak || 1 };
}

function waveVoice(ac: AudioContext, out: AudioNode) {
  const voice = { tone: runningOscillator(ac, 'sine'), level: gain(ac, 0), peak: 1 };
  chain(voice.tone, voice.level, out);
  return voice;
}
type WaveVoice = ReturnType<typeof waveVoice>;

/** Waves A and B, whose level and pitch are roughened by filtered noise, and the plain fill wave. */
function buildWavetable(ac: AudioContext, graph: EngineGraph) {
  const mix = gain(ac, 1);
  mix.connect(graph.engFilt);
  const [a, b] = [waveVoice(ac, mix), waveVoice(ac, mix)];
  const grain = runningNoise(ac);
  const [levelBand, levelDepth] = [steeredFilter(ac, 'lowpass', 60, 0.5), gain(ac, 0)];
  const [pitchBand, pitchDepth] = [steeredFilter(ac, 'lowpass', 200, 0.5), gain(ac, 0)];
  chain(grain, levelBand, levelDepth, mix.gain);
  chain(grain, pitchBand, pitchDepth, a.tone.frequency);
  pitchDepth.connect(b.tone.frequency);
  const fill = waveVoice(ac, graph.engFilt);
  return { loaded: null as Wavetable | null, a, b, fill, levelBand, levelDepth, pitchBand, pitchDepth };
}
type WavetableLayer = ReturnType<typeof buildWavetable>;

let WT: WavetableLayer | null = null;

function load(ac: AudioContext, layer: WavetableLayer, wt: Wavetable): void {
  const give = (voice: WaveVoice, levels: number[], phases = wt.ph) => {
    const { w, pk } = wtDalga(ac, levels, phases);
    voice.tone.setPeriodicWave(w);
    voice.peak = pk;
  };
  give(layer.a, wt.a);
  give(layer.b, wt.b, wt.phb);
  if (wt.c) give(layer.fill, wt.c, wt.cph);
  const { 2: bandQ = 0 } = wt.am ?? [];
  layer.levelBand.type = bandQ > 0 ? 'bandpass' : 'lowpass';
  layer.levelBand.Q.value = bandQ > 0 ? bandQ : 0.5;
  layer.loaded = wt;
}

const levels = { a: 0, b: 0, fill: 0 };

/** The gains of the three waves, in a record that the next call overwrites. The fill fades as the others come in. */
export function waveLevels(wt: Wavetable | undefined, now: EngineFrame): Readonly<typeof levels> {
  levels.a = levels.b = levels.fill = 0;
  if (!wt || now.crank) return levels;
  const { n } = now;
  const [base, perN, atGas = 0] = wt.g;
  const [onlyA, onlyB] = wt.n;
  const [fromN, fullN, least] = wt.s ?? [0, 0, 1];
  const whole = Math.max(0, base + perN * n + atGas * now.gas);
  const risen = wt.s ? smoothstep((n - fromN) / (fullN - fromN)) : 1;
  const waves = whole * lerp(least, 1, risen);
  const blend = clamp01((n - onlyA) / (onlyB - onlyA));
  levels.a = waves * (1 - blend);
  levels.b = waves * blend;
  levels.fill = wt.c ? whole * (wt.cg ?? 1) * (1 - risen) : 0;
  return levels;
}

function steerVoice(voice: WaveVoice, hz: number, level: number, t: number): void {
  if (hz > 0) sndTarget(voice.tone.frequency, hz, t, 0.008);
  retarget(voice.level.gain, level * voice.peak, t, 0.012);
}

/** One frame of the wavetable voice of the cars that have one. */
export function wtTick(ac: AudioContext, graph: EngineGraph, { wt }: SoundProfile, now: EngineFrame): void {
  if (!WT && wt) WT = buildWavetable(ac, graph);
  if (!WT) return;
  if (wt && wt !== WT.loaded) load(ac, WT, wt);
  const { t } = now;
  const hz = now.f * (wt?.r ?? 0);
  const { a, b, fill } = waveLevels(wt, now);
  const spread = wt?.j ? 1 + wt.j * (Math.random() - 0.5) : 1;
  steerVoice(WT.a, hz, a * spread, t);
  steerVoice(WT.b, hz, b * spread, t);
  steerVoice(WT.fill, hz, fill, t);
  const [pitchDepth, pitchHz] = wt?.fm ?? [0];
  const [levelDepth, levelHz] = wt?.am ?? [0];
  retarget(WT.pitchDepth.gain, hz * pitchDepth, t, 0.02);
  retarget(WT.levelDepth.gain, levelDepth, t, 0.05);
  if (pitchHz !== undefined) retarget(WT.pitchBand.frequency, pitchHz, t, 0.05);
  if (levelHz !== undefined) retarget(WT.levelBand.frequency, levelHz, t, 0.05);
}
