import { curve, filter, type Hertz, type Seconds, shaper } from '../nodes';

export type FilterRow = readonly [type: BiquadFilterType, hz: Hertz, q: number, db?: number];
export type Compression = readonly [
  thresholdDb: number,
  ratio: number,
  kneeDb: number,
  attack: Seconds,
  release: Seconds,
];

export const filtersOf = (ac: BaseAudioContext, rows: readonly FilterRow[]): BiquadFilterNode[] =>
  rows.map(([type, hz, q, db]) => filter(ac, type, hz, q, db));

/** Of every low-pass and high-pass that names no other, dB. */
export const RESONANCE = 0.7071;

/** Two like filters in a row: 24 dB for each octave. */
export const steep = (type: 'lowpass' | 'highpass', hz: Hertz, q = RESONANCE): FilterRow[] => [
  [type, hz, q],
  [type, hz, q],
];

export const rectifier = (ac: BaseAudioContext): WaveShaperNode => shaper(ac, curve(1025, Math.abs));

export function compressor(
  ac: BaseAudioContext,
  [threshold, ratio, knee, attack, release]: Compression,
): DynamicsCompressorNode {
  const node = ac.createDynamicsCompressor();
  node.threshold.value = threshold;
  node.ratio.value = ratio;
  node.knee.value = knee;
  node.attack.value = attack;
  node.release.value = release;
  return node;
}

/** The gain that takes back (telafi: make-up) what the platform's compressor adds by itself. */
export const telafi = ([threshold, ratio]: Compression): number => 10 ** ((0.6 * threshold * (1 - 1 / ratio)) / 20);
