// The instruments of the menu music. Each call schedules one note at time `t`, with the peak gain `v`, into the music
// bus; its nodes end by themselves.
import {
  ALMOST_SILENT,
  chain,
  filter,
  gain,
  glide,
  type Hertz,
  noise,
  oscillator,
  play,
  type Seconds,
  swell,
} from '../../nodes';
import { audio } from '../../state';
import { MUS } from '../state';
import { MUS_ST } from './score.data';

/** Only the scheduler plays, and only when there is a context. */
const context = (): AudioContext => audio.AC!;

function toBus(level: GainNode): GainNode {
  chain(level, MUS.g);
  return level;
}

/** Up within `attack`, then down over `decay`. */
function musEnv(t: Seconds, attack: Seconds, decay: Seconds, v: number): GainNode {
  return toBus(swell(context(), t, v, attack, ALMOST_SILENT, attack + decay));
}

/** Straight lines from silence through the points. */
function lines(t: Seconds, ...points: [after: Seconds, level: number][]): GainNode {
  const node = gain(context(), 0);
  node.gain.setValueAtTime(ALMOST_SILENT, t);
  for (const [after, level] of points) node.gain.linearRampToValueAtTime(level, t + after);
  return toBus(node);
}

function tone(
  wave: OscillatorType,
  hz: Hertz,
  t: Seconds,
  length: Seconds,
  ...through: [...AudioNode[], AudioNode]
): OscillatorNode {
  const source = oscillator(context(), wave, hz);
  chain(source, ...through);
  play(source, t, t + length);
  return source;
}

function musNoise(t: Seconds, hz: Hertz, kind: BiquadFilterType, decay: Seconds, v: number): void {
  const source = noise(context(), true);
  chain(source, filter(context(), kind, hz), musEnv(t, 0.001, decay, v));
  play(source, t, t + decay + 0.03);
}

export function musKick(t: Seconds, v: number): void {
  glide(tone('sine', 150, t, 0.32, musEnv(t, 0.002, 0.3, v)).frequency, t, 150, 42, 0.09);
}

export function musSnare(t: Seconds, v: number): void {
  musNoise(t, 1800, 'bandpass', 0.16, v);
  tone('triangle', 196, t, 0.1, musEnv(t, 0.001, 0.08, 0.5 * v));
}

export function musHat(t: Seconds, v: number, open = false): void {
  musNoise(t, 8200, 'highpass', open ? 0.22 : 0.04, 0.32 * v);
}

/** The cowbell. */
export function musCow(t: Seconds, hz: Hertz, v: number): void {
  tone('square', hz, t, 0.18, musEnv(t, 0.001, 0.14, 0.18 * v));
  tone('square', 1.505 * hz, t, 0.18, musEnv(t, 0.001, 0.09, 0.1 * v));
}

/** The long, booming bass. Its octave lets small loudspeakers hint at it. */
export function mus808(t: Seconds, hz: Hertz, length: Seconds, v: number): void {
  const level = toBus(swell(context(), t, v, 0.01, Math.max(0.0002, 0.45 * v), Math.max(0.05, 0.6 * length)));
  level.gain.exponentialRampToValueAtTime(ALMOST_SILENT, t + length + 0.1);
  glide(tone('sine', hz, t, length + 0.15, level).frequency, t, 2.4 * hz, hz, 0.035);
  tone('triangle', 2.01 * hz, t, length + 0.15, gain(context(), 0.3), level);
}

/** A chord of detuned sawtooths. All share one filter and one envelope, which sounds the same as one for each. */
export function musPadC(t: Seconds, chord: readonly Hertz[], length: Seconds, v: number): void {
  const soft = filter(context(), 'lowpass', 700, 0.5);
  soft.connect(lines(t, [0.5, v], [Math.max(0.6, length - 0.8), v], [length, ALMOST_SILENT]));
  for (const hz of chord)
    for (const cents of [-7, 6]) tone('sawtooth', hz, t, length + 0.05, soft).detune.value = cents;
}

function pluckOnce(t: Seconds, hz: Hertz, v: number): void {
  const body = filter(context(), 'bandpass', Math.min(4000, 3 * hz), 1.1);
  body.connect(musEnv(t, 0.004, 0.22, v));
  tone('triangle', hz, t, 0.25, body);
  tone('sawtooth', hz, t, 0.25, gain(context(), 0.5), body).detune.value = 5;
}

/** A plucked note and its echo. */
export function musPluck(t: Seconds, hz: Hertz, v: number): void {
  pluckOnce(t, hz, 0.12 * v);
  pluckOnce(t + 3 * MUS_ST, hz, 0.048 * v);
}

/** A band of noise that rises into the next section. */
export function musRiser(t: Seconds, length: Seconds): void {
  const source = noise(context(), true);
  const band = filter(context(), 'bandpass', 380, 1.2);
  glide(band.frequency, t, 380, 3600, length);
  chain(source, band, lines(t, [0.85 * length, 0.05], [length, ALMOST_SILENT]));
  play(source, t, t + length + 0.05);
}
