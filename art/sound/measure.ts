// What a sound is made of: engine orders, third-octave bands, loudness.
import { TAU } from '../../src/core/math';

export const RATE = 48000;
/** Orders are counted in halves: 0.5, 1, 1.5 … 12 times the crankshaft's speed. */
export const ORDERS = 24;
/** Centres of the third octaves from 31.5 Hz to 16 kHz. */
export const BANDS = Array.from({ length: 28 }, (_, i) => 31.5 * 2 ** (i / 3));

/** An engine at one speed and throttle. Levels are dB against the whole sound; null is an order below hearing. */
export interface Figures {
  rpm: number;
  gas: number;
  orders: (number | null)[];
  bands: number[];
}

export const decibels = (power: number): number => 10 * Math.log10(power + 1e-30);
export const meanSquare = (wave: ArrayLike<number>): number =>
  Array.from(wave).reduce((sum, x) => sum + x * x, 0) / wave.length;
export const peakOf = (wave: Float32Array): number => wave.reduce((most, x) => Math.max(most, Math.abs(x)), 0);

/** The sharpest bend of a wave. A click has one that stands out. */
export const sharpest = (wave: Float32Array): number =>
  peakOf(wave.subarray(2).map((x, i) => x - 2 * wave[i + 1] + wave[i]));

const turns = new Map<number, [cos: Float64Array, sin: Float64Array]>();

/** In place; the length is a power of two. */
export function fft(re: Float64Array, im: Float64Array): void {
  const n = re.length;
  if (!turns.has(n))
    turns.set(n, [re.map((_, i) => Math.cos((TAU * i) / n)), re.map((_, i) => -Math.sin((TAU * i) / n))]);
  const [cos, sin] = turns.get(n)!;
  for (let i = 1, j = 0; i < n; i++) {
    let bit = n >> 1;
    for (; j & bit; bit >>= 1) j ^= bit;
    j ^= bit;
    if (i >= j) continue;
    const x = re[i];
    const y = im[i];
    re[i] = re[j];
    im[i] = im[j];
    re[j] = x;
    im[j] = y;
  }
  for (let half = 1; half < n; half *= 2) {
    for (let i = 0; i < half; i++) {
      const c = cos[(i * n) / (2 * half)];
      const s = sin[(i * n) / (2 * half)];
      for (let a = i; a < n; a += 2 * half) {
        const b = a + half;
        const x = re[b] * c - im[b] * s;
        const y = re[b] * s + im[b] * c;
        re[b] = re[a] - x;
        im[b] = im[a] - y;
        re[a] += x;
        im[a] += y;
      }
    }
  }
}

/** Gives the function that tells the share of a steady sound's power between two frequencies. */
export function spectrum(wave: Float32Array): (fromHz: number, toHz: number) => number {
  const n = 2 ** Math.ceil(Math.log2(wave.length) + 1);
  const [re, im] = [new Float64Array(n), new Float64Array(n)];
  for (let i = 0; i < wave.length; i++) re[i] = wave[i] * (0.5 - 0.5 * Math.cos((TAU * i) / wave.length));
  fft(re, im);
  const power = (fromHz: number, toHz: number) => {
    let sum = 0;
    for (let i = Math.max(1, Math.round((fromHz * n) / RATE)); i <= Math.round((toHz * n) / RATE); i++)
      sum += re[i] ** 2 + im[i] ** 2;
    return sum;
  };
  const whole = power(20, RATE / 2 - 1);
  return (fromHz, toHz) => power(fromHz, toHz) / whole;
}

/** How far to each side of an order its line is taken to reach, Hz. */
export const lineReach = (rpm: number, seconds: number): number => Math.max(2.2 / seconds, (0.05 * rpm) / 60);

export function analyse(wave: Float32Array, rpm: number, gas: number, orderCount = ORDERS): Figures {
  const share = spectrum(wave);
  const reach = lineReach(rpm, wave.length / RATE);
  const line = (hz: number) => (hz < 20 ? null : decibels(share(hz - reach, hz + reach)));
  const orders = Array.from({ length: orderCount }, (_, i) => line(((i + 1) * rpm) / 120));
  return { rpm, gas, orders, bands: BANDS.map((hz) => decibels(share(hz / 2 ** (1 / 6), hz * 2 ** (1 / 6)))) };
}

/** The mean square of the differences in dB, over the orders and the bands from 63 Hz to 8 kHz. What is too soft to hear counts as equal. */
export function squaredDistance(a: Figures, b: Figures): number {
  let sum = 0;
  let count = 0;
  const add = (x: number | null, y: number | null, floor: number) => {
    if (x === null || y === null) return;
    sum += (Math.max(x, floor) - Math.max(y, floor)) ** 2;
    count++;
  };
  for (let i = 0; i < ORDERS; i++) add(a.orders[i], b.orders[i], -40);
  for (let i = 3; i < 25; i++) add(a.bands[i], b.bands[i], -45);
  return sum / count;
}

/** How far two engines are apart over the same speeds, dB. */
export function distance(a: readonly Figures[], b: readonly Figures[]): number {
  return Math.sqrt(a.reduce((sum, row, i) => sum + squaredDistance(row, b[i]), 0) / a.length);
}

/** A filter of second order: b0, b1, b2, a1, a2. */
export type Biquad = readonly [number, number, number, number, number];

/** The filters of the platform's audio graph; as there, the Q of a low-pass or high-pass is in dB. */
export function biquad(type: BiquadFilterType, hz: number, q: number, db = 0): Biquad {
  const cos = Math.cos((TAU * hz) / RATE);
  const sin = Math.sin((TAU * hz) / RATE);
  const gain = 10 ** (db / 40);
  const over = (b0: number, b1: number, b2: number, a0: number, a1: number, a2: number): Biquad => [
    b0 / a0,
    b1 / a0,
    b2 / a0,
    a1 / a0,
    a2 / a0,
  ];
  if (type === 'highshelf') {
    const [plus, minus, edge] = [gain + 1, gain - 1, Math.sqrt(2 * gain) * sin];
    const [up, down] = [plus + minus * cos, plus - minus * cos];
    return over(
      gain * (up + edge),
      -2 * gain * (minus + plus * cos),
      gain * (up - edge),
      down + edge,
      2 * (minus - plus * cos),
      down - edge,
    );
  }
  const alpha = sin / (2 * (type === 'lowpass' || type === 'highpass' ? 10 ** (q / 20) : q));
  if (type === 'peaking')
    return over(1 + alpha * gain, -2 * cos, 1 - alpha * gain, 1 + alpha / gain, -2 * cos, 1 - alpha / gain);
  if (type === 'bandpass') return over(alpha, 0, -alpha, 1 + alpha, -2 * cos, 1 - alpha);
  const middle = type === 'lowpass' ? 1 - cos : -1 - cos;
  return over(Math.abs(middle) / 2, middle, Math.abs(middle) / 2, 1 + alpha, -2 * cos, 1 - alpha);
}

export function filtered(wave: Float32Array, ...filters: Biquad[]): Float32Array {
  return filters.reduce((input, [b0, b1, b2, a1, a2]) => {
    let [first, second] = [0, 0];
    return input.map((x) => {
      const y = b0 * x + first;
      first = b1 * x - a1 * y + second;
      second = b2 * x - a2 * y;
      return y;
    });
  }, wave);
}

/** The weighting of the broadcasters' loudness meter. */
export const K_WEIGHTING: Biquad[] = [
  [1.53512485958697, -2.69169618940638, 1.19839281085285, -1.69065929318241, 0.73248077421585],
  [1, -2, 1, -1.99004745483398, 0.99007225036621],
];

/** A phone's loudspeaker gives up below 400 Hz. */
export const PHONE_SPEAKER: Biquad[] = [biquad('highpass', 400, -5.33), biquad('highpass', 400, 2.32)];

export const loudnessUnits = (weightedPower: number): number => decibels(weightedPower) - 0.691;

/** Loudness in LUFS of one channel, without gating. */
export const loudness = (wave: Float32Array): number => loudnessUnits(meanSquare(filtered(wave, ...K_WEIGHTING)));
