// The twelve blow-off voices. Cars play 9 and 11; the others are alternatives of the same make.
import { between } from '../../core/random';
import { sfxOut } from '../buses';
import { chain, filter, glide, type Hertz, noise, oscillator, play, type Seconds, swell } from '../nodes';
import { VALVE_SHAPES } from './blowOffShapes.data';
import { bovRender, type Release } from './blowOffValve';

type Variant = (ac: AudioContext, t: Seconds, release: Release) => void;
type Sweep = [from: Hertz, to: Hertz];

/** A larger turbo sounds lower by this factor. */
const SIZE = { kucuk: 0.8, orta: 1, buyuk: 1.25 };

/** Not capped: an upgraded turbo is louder. */
const pressure = (release: Release): number => Math.max(0.35, release.boost);
const haste = (release: Release): number => (release.shift ? 0.6 : 1);

const bovcEnv = (ac: AudioContext, t: Seconds, attack: Seconds, decay: Seconds, peak: number): GainNode =>
  swell(ac, t, peak, attack, 0.0008, attack + decay);

/** Noise through the nodes, for `length`. */
function air(ac: AudioContext, t: Seconds, length: Seconds, ...through: AudioNode[]): void {
  const source = noise(ac);
  chain(source, ...through, sfxOut());
  play(source, t, t + length, between(0, 0.8));
}

function sweptBand(ac: AudioContext, t: Seconds, [from, to]: Sweep, length: Seconds, q: number): BiquadFilterNode {
  const band = filter(ac, 'bandpass', from, q);
  glide(band.frequency, t, from, to, length);
  return band;
}

function bovcHiss(ac: AudioContext, t: Seconds, sweep: Sweep, length: Seconds, peak: number, q: number): void {
  air(
    ac,
    t,
    length + 0.05,
    filter(ac, 'highpass', 900),
    sweptBand(ac, t, sweep, length, q),
    bovcEnv(ac, t, 0.006, length, 1.8 * peak),
  );
}

function bovcTon(
  ac: AudioContext,
  t: Seconds,
  [from, to]: Sweep,
  length: Seconds,
  peak: number,
  attack: Seconds,
  wave: OscillatorType = 'sine',
): void {
  const tone = oscillator(ac, wave);
  glide(tone.frequency, t, Math.min(from, ac.sampleRate / 2), to, length);
  chain(tone, bovcEnv(ac, t, attack, length, peak), sfxOut());
  play(tone, t, t + length + 0.03);
}

/** The thud of the valve, and the whistle of the wheel running down with its octave. */
function bodyAndWhistle(
  ac: AudioContext,
  t: Seconds,
  release: Release,
  lag: Seconds,
  [body, whistle, octave]: number[],
): void {
  const level = 0.3 * pressure(release);
  const size = SIZE[release.size];
  const [from, to] = [6800 / Math.sqrt(size), 2200 / Math.sqrt(size)];
  bovcTon(ac, t, [260 / size, 120 / size], 0.12, body * level, 0.006, 'triangle');
  bovcTon(ac, t + lag, [from, to], 1.1 * haste(release), whistle * level, 0.03);
  bovcTon(ac, t + lag, [2 * from, 2 * to], 0.7 * haste(release), octave * level, 0.03);
}

const shaped =
  (index: number): Variant =>
  (ac, t, release) =>
    bovRender(ac, t, release, VALVE_SHAPES[index]);

const chirping: Variant = (ac, t, release) => {
  const boost = pressure(release);
  const level = 0.32 * boost;
  air(ac, t, 0.04, filter(ac, 'highpass', 3200), bovcEnv(ac, t, 0.001, 0.018, 0.7 * level));
  bovcHiss(ac, t + 0.004, [4600, 2400], (0.38 + 0.25 * boost) * haste(release), level, 0.6);
  const chirps = release.shift ? 3 : boost > 0.7 ? 5 : 4;
  for (let i = 0; i < chirps; i++) {
    const hz = (0.95 * (5600 - 180 * i)) / SIZE[release.size];
    bovcTon(ac, t + 0.05 + i * (0.085 + 0.012 * i), [hz, 0.86 * hz], 0.06, level * (0.55 - 0.08 * i), 0.004);
  }
};

const surging: Variant = (ac, t, release) => {
  const boost = pressure(release);
  const size = SIZE[release.size];
  const pulses = release.shift ? 5 : 6 + Math.round(3 * boost);
  let at = t;
  for (let i = 0; i < pulses; i++) {
    const level = 0.6 * boost * 0.8 ** i;
    air(ac, at, 0.07, filter(ac, 'bandpass', (1650 - 80 * i) / size, 0.9), bovcEnv(ac, at, 0.004, 0.045, level));
    if (i < 3) bovcTon(ac, at, [130 / size, 70 / size], 0.05, 0.5 * level, 0.003);
    at += 0.042 + 0.009 * i;
  }
};

const sighing: Variant = (ac, t, release) => {
  const level = 0.36 * pressure(release);
  const pace = release.shift ? 0.65 : 1;
  const band = sweptBand(ac, t, [1100, 520], 0.28 * pace, 0.7);
  air(ac, t, 0.35, filter(ac, 'lowpass', 1900), band, bovcEnv(ac, t, 0.014, 0.26 * pace, level));
  bovcTon(ac, t + 0.03, [2400, 1600], 0.3 * pace, 0.28 * level, 0.02);
};

const whistling: Variant = (ac, t, release) => {
  const boost = pressure(release);
  bodyAndWhistle(ac, t, release, 0.01, [0.45, 0.32, 0.06]);
  bovcHiss(ac, t + 0.005, [3800, 1500], (0.5 + 0.2 * boost) * haste(release), 0.9 * 0.3 * boost, 0.5);
};

const twoValves: Variant = (ac, t, release) => {
  const level = 0.26 * pressure(release);
  const pace = haste(release);
  const second = t + between(0.04, 0.07);
  bovcHiss(ac, t, [4200, 2000], 0.36 * pace, level, 0.6);
  bovcTon(ac, t + 0.004, [6400, 4600], 0.3 * pace, 0.3 * level, 0.005);
  bovcHiss(ac, second, [3500, 1700], 0.42 * pace, 0.85 * level, 0.6);
  bovcTon(ac, second + 0.004, [5300, 3800], 0.34 * pace, 0.26 * level, 0.005);
  for (let i = 0; i < (release.shift ? 1 : 2); i++) {
    const at = second + 0.3 * pace + 0.06 * i;
    air(
      ac,
      at,
      0.06,
      filter(ac, 'bandpass', 1000 - 120 * i, 1.2),
      bovcEnv(ac, at, 0.004, 0.04, (0.35 * level) / (i + 1)),
    );
  }
};

const withWhistle =
  (variant: Variant, lag: Seconds, whistle: number): Variant =>
  (ac, t, release) => {
    variant(ac, t, release);
    bodyAndWhistle(ac, t, release, lag, [0.4, whistle, 0.05]);
  };

export const BLOW_OFF_VARIANTS: Readonly<Record<number, Variant>> = {
  1: shaped(0),
  2: shaped(1),
  3: shaped(2),
  4: shaped(3),
  5: shaped(4),
  6: chirping,
  7: surging,
  8: sighing,
  9: whistling,
  10: twoValves,
  11: withWhistle(shaped(3), 0.01, 0.3),
  12: withWhistle(chirping, 0.02, 0.28),
};
