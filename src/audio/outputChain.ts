// everything → × 0.25 → compressor → make-up → high-pass → shelf → soft clip (× 4) → device
//
// The quarter at the input gives the clipper's curve room for peaks of four times full scale.

import { ev } from '../account/events';
import { attempt } from '../core/guard';
import { cached } from '../shell/cache';
import { lsGet } from '../shell/storage';
import { type Curve, chain, curve, filter, gain, type Seconds, shaper } from './nodes';
import { audio, type OutputChain } from './state';

export const HEADROOM = 4;
const METER_SAMPLES = 256;

/**
 * Threshold (dB), knee (dB), ratio, attack and release (s). `telafi` takes back the 8.6 dB that the platform's
 * compressor adds on its own, so that quiet sounds pass unchanged.
 */
const ACKOMP = { esik: -16, diz: 3, oran: 20, atak: 0.001, birak: 0.12, telafi: 0.37131 };
/** The platform's compressor delays the sound by this, to look ahead. */
export const LOOK_AHEAD: Seconds = 0.006;

/** Unchanged up to `knee`, then bending smoothly towards `ceiling`. */
export function softClip(level: number, knee: number, ceiling: number): number {
  const over = Math.abs(level) - knee;
  return over <= 0 ? level : Math.sign(level) * (knee + (ceiling - knee) * Math.tanh(over / (ceiling - knee)));
}

/** The clipper's curve (eğri). */
export const acAnaEgri = (knee: number, ceiling: number): Curve =>
  curve(8193, (x) => softClip(HEADROOM * x, knee, ceiling));

/** Worked out before there is a context: the first tap waits for that long enough. */
export const usualClipper = cached('offChip', () => acAnaEgri(0.7, 0.84));

/** Connects `input` to `next`, through the compressor if there can be one. */
function acAnaKomp(ac: AudioContext, input: GainNode, next: AudioNode): void {
  audio.AC_ANA_K = null;
  if (lsGet('zq_ses_komp') !== '0') {
    try {
      const k = ac.createDynamicsCompressor();
      k.threshold.value = ACKOMP.esik;
      k.knee.value = ACKOMP.diz;
      k.ratio.value = ACKOMP.oran;
      k.attack.value = ACKOMP.atak;
      k.release.value = ACKOMP.birak;
      const g = gain(ac, ACKOMP.telafi);
      chain(input, k, g, next);
      audio.AC_ANA_K = { k, g };
      return;
    } catch {
      input.disconnect();
      ev('ac_kompx');
    }
  }
  input.connect(next);
}

/**
 * For sounds that are cut off just now. What the compressor still holds of them fades out instead of ending with a
 * click, and the output is back before anything else could be missed.
 */
export function softenCut(): void {
  if (!audio.AC_ANA_K) return;
  const { context, gain: level } = audio.AC_ANA_K.g;
  const t = context.currentTime;
  level.cancelScheduledValues(t);
  level.setValueAtTime(ACKOMP.telafi, t);
  level.linearRampToValueAtTime(0, t + LOOK_AHEAD);
  level.linearRampToValueAtTime(ACKOMP.telafi, t + 1.5 * LOOK_AHEAD);
}

function meters(ac: AudioContext, input: GainNode): AnalyserNode[] {
  const splitter = ac.createChannelSplitter(2);
  const sides = [0, 1].map((side) => {
    const analyser = ac.createAnalyser();
    analyser.fftSize = METER_SAMPLES;
    splitter.connect(analyser, side);
    return analyser;
  });
  input.connect(splitter);
  return sides;
}

function build(ac: AudioContext): OutputChain {
  const device = ac.destination;
  const input = gain(ac, 1 / HEADROOM);
  const plain = lsGet('zq_ses_ana2') === '0';
  const clipper = shaper(ac, plain ? acAnaEgri(0.8, 0.98) : usualClipper());
  if (plain) acAnaKomp(ac, input, clipper);
  else {
    const rumbleCut = filter(ac, 'highpass', 27, 0.707);
    acAnaKomp(ac, input, rumbleCut);
    chain(rumbleCut, filter(ac, 'highshelf', 4500, 1, -1), clipper);
  }
  clipper.connect(device);
  const an = attempt(() => meters(ac, input), []);
  // Whoever connects to the context's destination from now on lands on the chain.
  Object.defineProperty(ac, 'destination', { value: input, configurable: true });
  return { gir: input, ws: clipper, hedef: device, an, buf: new Float32Array(METER_SAMPLES) };
}

/** Puts the main output (ana çıkış) chain in front of the device. It must come before anything is connected there. */
export function acAnaCikis(ac: AudioContext): OutputChain | null {
  audio.AC_ANA = null;
  if (lsGet('zq_ses_ana') === '0') return null;
  try {
    audio.AC_ANA = build(ac);
  } catch {
    ev('ac_anax');
  }
  return audio.AC_ANA;
}
