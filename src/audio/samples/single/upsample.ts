// The platform draws straight lines between samples when it changes a loop's pitch. At twice the rate, that is clean.
import { errorText } from '../../../core/guard';
import { inSpareTime } from '../../../shell/spareTime';
import type { Bank } from '../bank';
import { ES } from '../state';
import { CLEAN } from './settings.data';

const TAPS = 12;
const KAISER_BETA = 6;
/** Samples converted in one go: about a millisecond's work. */
const SLICE = 32_768;

function besselI0(x: number): number {
  let [sum, term] = [1, 1];
  for (let k = 1; k < 30; k++) {
    term *= x / 2 / k;
    sum += term * term;
  }
  return sum;
}

function halfBand(): Float64Array {
  const taps = Float64Array.from({ length: TAPS }, (_, i) => {
    const x = i + 0.5;
    return (Math.sin(Math.PI * x) / (Math.PI * x)) * besselI0(KAISER_BETA * Math.sqrt(1 - (x / (TAPS + 0.5)) ** 2));
  });
  const sum = taps.reduce((a, b) => a + b);
  return taps.map((tap) => tap / (2 * sum));
}

/** One side of the filter that finds the value between two samples. */
const hb = halfBand();

/** Writes the samples of `x` from `from` to before `to` into `y`, at twice the rate (üst: upper). */
export function ust2(x: Float32Array, y: Float32Array, from = 0, to = x.length): void {
  const last = x.length - 1;
  for (let i = from; i < to; i++) {
    let between = 0;
    for (let k = 0; k < TAPS; k++) between += hb[k] * (x[Math.max(0, i - k)] + x[Math.min(last, i + 1 + k)]);
    y[2 * i] = x[i];
    y[2 * i + 1] = between;
  }
}

function* ustTampon(ac: BaseAudioContext, buffer: AudioBuffer): Generator<void, AudioBuffer> {
  const doubled = ac.createBuffer(1, 2 * buffer.length, 2 * buffer.sampleRate);
  const [x, y] = [buffer.getChannelData(0), doubled.getChannelData(0)];
  for (let from = 0; from < x.length; from += SLICE) yield ust2(x, y, from, Math.min(x.length, from + SLICE));
  return doubled;
}

function* ustAdim({ nodes }: Bank, ac: BaseAudioContext): Generator<void> {
  try {
    for (const node of nodes) {
      node.acik = yield* ustTampon(ac, node.acik);
      node.kapali = node.rol ? node.acik : yield* ustTampon(ac, node.kapali);
    }
  } catch (error) {
    ES.hata = `ust2 ${errorText(error)}`;
  }
}

/** Converts a bank between frames. Where the platform refuses, the rest stays at its rate. */
export async function upsample(bank: Bank, ac: BaseAudioContext): Promise<void> {
  if (!CLEAN.ust2) return;
  const slices = ustAdim(bank, ac);
  await new Promise<void>((finished) =>
    inSpareTime(() => {
      const { done } = slices.next();
      if (done) finished();
      return !done;
    }),
  );
}
