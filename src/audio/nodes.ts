// The small parts that every sound is built from. Graphs read from source to output:
//
//   const tone = oscillator(ac, 'sine', 440);
//   chain(tone, strike(ac, t, 0.1, 0.001, 0.3), sfxOut());
//   play(tone, t, t + 0.32);
import { audio } from './state';

export type Seconds = number;
export type Hertz = number;

/** Exponential ramps cannot start from or end at zero; this is silent enough. */
export const ALMOST_SILENT = 0.0001;

export const fromDb = (db: number): number => 10 ** (db / 20);

export function gain(ac: BaseAudioContext, value: number): GainNode {
  const node = ac.createGain();
  node.gain.value = value;
  return node;
}

/** `q` is a resonance in dB for low-pass and high-pass filters, and the usual linear Q for the others. */
export function filter(ac: BaseAudioContext, type: BiquadFilterType, hz: Hertz, q = 1, db = 0): BiquadFilterNode {
  const node = ac.createBiquadFilter();
  node.type = type;
  node.frequency.value = Math.min(hz, ac.sampleRate / 2);
  node.Q.value = q;
  node.gain.value = db;
  return node;
}

/** A filter that is steered all the time. It follows once a block instead of once a sample, at a fraction of the cost. */
export function steeredFilter(
  ac: BaseAudioContext,
  type: BiquadFilterType,
  hz: Hertz,
  q = 1,
  db = 0,
): BiquadFilterNode {
  const node = filter(ac, type, hz, q, db);
  for (const param of [node.frequency, node.Q, node.gain, node.detune]) param.automationRate = 'k-rate';
  return node;
}

/** An oscillator, not yet started. */
export function oscillator(ac: BaseAudioContext, type: OscillatorType, hz: Hertz = 440): OscillatorNode {
  const node = ac.createOscillator();
  node.type = type;
  node.frequency.value = Math.min(hz, ac.sampleRate / 2);
  return node;
}

/** A player of a decoded sound, not yet started. */
export function player(ac: BaseAudioContext, buffer: AudioBuffer | null, loop = false): AudioBufferSourceNode {
  const node = ac.createBufferSource();
  node.buffer = buffer;
  node.loop = loop;
  return node;
}

/** A player of the shared second of white noise, not yet started. */
export const noise = (ac: BaseAudioContext, loop = false): AudioBufferSourceNode => player(ac, audio.noiseBuf, loop);

/** Endless noise, started now at `offset` into the shared second. */
export function runningNoise(ac: BaseAudioContext, offset: Seconds = 0): AudioBufferSourceNode {
  const node = noise(ac, true);
  node.start(0, offset);
  return node;
}

/** An oscillator, started now. */
export function runningOscillator(ac: BaseAudioContext, type: OscillatorType, hz?: Hertz): OscillatorNode {
  const node = oscillator(ac, type, hz);
  node.start();
  return node;
}

/** For an oscillator whose pitch is steered all the time: like a steered filter, it follows once a block. */
export function steered(source: OscillatorNode): OscillatorNode {
  source.frequency.automationRate = 'k-rate';
  return source;
}

export type Curve = Float32Array<ArrayBuffer>;

/** Samples `shape` from -1 to 1. `Float32Array.from` would take many times as long. */
export function curve(points: number, shape: (x: number) => number): Curve {
  const values = new Float32Array(points);
  for (let i = 0; i < points; i++) values[i] = shape((2 * i) / (points - 1) - 1);
  return values;
}

export function shaper(ac: BaseAudioContext, points: Curve, oversample: OverSampleType = 'none'): WaveShaperNode {
  const node = ac.createWaveShaper();
  node.curve = points;
  node.oversample = oversample;
  return node;
}

/** Connects each node to the next. The last may be a parameter, to which the signal is then added, or missing. */
export function chain(...path: [...nodes: AudioNode[], end: AudioNode | AudioParam | null]): void {
  let from: AudioNode | null = null;
  for (const to of path) {
    if (!to) return;
    if ('connect' in to) {
      from?.connect(to);
      from = to;
    } else from?.connect(to);
  }
}

/** Lets a parameter approach `value` from time `t` with the time constant `tau`. */
export function sndTarget(param: AudioParam, value: number, t: Seconds, tau: Seconds): void {
  param.setTargetAtTime(value, t, tau);
}

/** Records instead of numbers, so that noting a target allocates nothing. */
const lastTargets = new WeakMap<AudioParam, { value: number; t: Seconds }>();
/** A level or a filter that is off by this share (0.03 dB, 5 cents) sounds the same, and may wait so long. */
const UNHEARD = { share: 0.003, wait: 0.25 };

/**
 * Like `sndTarget`, for a level or a filter with one master: a target that it as good as has is not written again.
 * Not for pitches, which must keep step with each other.
 */
export function retarget(param: AudioParam, value: number, t: Seconds, tau: Seconds): void {
  const last = lastTargets.get(param);
  if (last) {
    const slack = t - last.t < UNHEARD.wait ? UNHEARD.share * Math.abs(value) : 0;
    if (Math.abs(value - last.value) <= slack) return;
    last.value = value;
    last.t = t;
  } else lastTargets.set(param, { value, t });
  param.setTargetAtTime(value, t, tau);
}

/** Drops what is scheduled from `t` on and jumps to `value`. */
export function jump(param: AudioParam, value: number, t: Seconds): void {
  lastTargets.delete(param);
  param.cancelScheduledValues(t);
  param.setValueAtTime(value, t);
}

/** An exponential slide, as of a pitch. Both ends must be above zero. */
export function glide(param: AudioParam, t: Seconds, from: number, to: number, length: Seconds): void {
  param.setValueAtTime(from, t);
  param.exponentialRampToValueAtTime(to, t + length);
}

/** A gain that is at `peak` at once and has fallen to `floor` after `decay`. */
export function strike(ac: BaseAudioContext, t: Seconds, peak: number, floor: number, decay: Seconds): GainNode {
  const node = gain(ac, 0);
  glide(node.gain, t, peak, floor, decay);
  return node;
}

/** A gain that reaches `peak` at t + `attack` and has fallen to `floor` at t + `end`. */
export function swell(
  ac: BaseAudioContext,
  t: Seconds,
  peak: number,
  attack: Seconds,
  floor: number,
  end: Seconds,
  rise: 'linear' | 'exponential' = 'linear',
): GainNode {
  const node = gain(ac, 0);
  node.gain.setValueAtTime(ALMOST_SILENT, t);
  if (rise === 'linear') node.gain.linearRampToValueAtTime(peak, t + attack);
  else node.gain.exponentialRampToValueAtTime(peak, t + attack);
  node.gain.exponentialRampToValueAtTime(floor, t + end);
  return node;
}

/** Writes one click or pop onto a gain that is used again and again: up within `attack`, then back towards `rest`. */
export function pulse(param: AudioParam, t: Seconds, peak: number, attack: Seconds, tau: Seconds, rest = 0): void {
  param.setValueAtTime(rest, t);
  param.linearRampToValueAtTime(peak, t + attack);
  param.setTargetAtTime(rest, t + attack, tau);
}

/** Lowers a level of 1 by `depth` at once, so that something else stands out, and lets it recover after `hold`. */
export function stepBack(param: AudioParam, t: Seconds, depth: number, hold: Seconds, recovery: Seconds): void {
  param.cancelScheduledValues(t);
  sndTarget(param, 1 - depth, t, 0.002);
  sndTarget(param, 1, t + hold, recovery);
}

/** Plays a source from `start` to `stop`; a buffer is read from `offset`. When it ends it leaves the graph by itself. */
export function play(source: OscillatorNode | AudioBufferSourceNode, start: Seconds, stop: Seconds, offset = 0): void {
  if ('buffer' in source) source.start(start, offset);
  else source.start(start);
  source.stop(stop);
}

/** Stops those of the nodes that are sources, and disconnects them all. Harmless for what is over already. */
export function release(...nodes: (AudioNode | AudioScheduledSourceNode)[]): void {
  for (const node of nodes) {
    try {
      if ('stop' in node) node.stop();
    } catch {
      // It was never started.
    }
    node.disconnect();
  }
}

/** Disconnects the nodes when `source` has ended. */
export function releaseAfter(source: AudioScheduledSourceNode, ...nodes: AudioNode[]): void {
  source.addEventListener('ended', () => {
    for (const node of [source, ...nodes]) node.disconnect();
  });
}

/** Removes one connection and leaves the others of `from`. Harmless when there is none. */
export function unlink(from: AudioNode, to: AudioNode): void {
  try {
    from.disconnect(to);
  } catch {
    // They were not connected.
  }
}
