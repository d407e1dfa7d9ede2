// Making, levelling and encoding waves. All are one channel at `RATE`.
import { spawnSync } from 'node:child_process';
import { clamp, TAU } from '../../src/core/math';
import { type Biquad, biquad, filtered, meanSquare, peakOf, RATE } from './measure';

export const samplesIn = (seconds: number): number => Math.round(seconds * RATE);

/** Calls `sample` for each moment in turn. */
export const wave = (seconds: number, sample: (t: number, i: number) => number): Float32Array =>
  Float32Array.from({ length: samplesIn(seconds) }, (_, i) => sample(i / RATE, i));

export const scaled = (input: Float32Array, gain: number): Float32Array => input.map((x) => x * gain);
export const toPeak = (input: Float32Array, peak: number): Float32Array => scaled(input, peak / peakOf(input));
export const toRms = (input: Float32Array, rms: number): Float32Array =>
  scaled(input, rms / Math.sqrt(meanSquare(input)));

export const mixed = (first: Float32Array, ...others: Float32Array[]): Float32Array =>
  first.map((x, i) => others.reduce((sum, other) => sum + other[i], x));

export function faded(input: Float32Array, fadeIn: number, fadeOut: number): Float32Array {
  const ease = (share: number) => (share >= 1 ? 1 : 0.5 - 0.5 * Math.cos(Math.PI * share));
  return input.map((x, i) => x * ease(i / samplesIn(fadeIn)) * ease((input.length - 1 - i) / samplesIn(fadeOut)));
}

/** A resonance of a body of metal or air. */
export type Resonance = readonly [hz: number, q: number, gain: number];

export function throughBody(input: Float32Array, body: readonly Resonance[]): Float32Array {
  const [first, ...others] = body.map(([hz, q, gain]) => scaled(filtered(input, biquad('bandpass', hz, q)), gain));
  return mixed(first, ...others);
}

export const lowPass = (hz: number): Biquad => biquad('lowpass', hz, -3);
export const highPass = (hz: number): Biquad => biquad('highpass', hz, -3);

/** Gives the function that adds one step of a changing frequency and tells the angle reached. */
export function rotor(): (hz: number) => number {
  let angle = 0;
  return (hz) => {
    angle += (TAU * hz) / RATE;
    return angle;
  };
}

/** One after the other. */
export function joined(inputs: readonly Float32Array[]): Float32Array {
  const whole = new Float32Array(inputs.reduce((sum, { length }) => sum + length, 0));
  let at = 0;
  for (const input of inputs) {
    whole.set(input, at);
    at += input.length;
  }
  return whole;
}

/** A WAV file of 16 bits. */
export function wavFile(input: Float32Array): Buffer {
  const file = Buffer.alloc(44 + 2 * input.length);
  file.write('RIFF    WAVEfmt ', 'latin1');
  file.writeUInt32LE(file.length - 8, 4);
  const [plain, channels, bytes] = [1, 1, 2];
  file.writeUInt32LE(16, 16);
  file.writeUInt16LE(plain, 20);
  file.writeUInt16LE(channels, 22);
  file.writeUInt32LE(RATE, 24);
  file.writeUInt32LE(bytes * RATE, 28);
  file.writeUInt16LE(bytes, 32);
  file.writeUInt16LE(8 * bytes, 34);
  file.write('data', 36, 'latin1');
  file.writeUInt32LE(bytes * input.length, 40);
  input.forEach((x, i) => void file.writeInt16LE(Math.round(32767 * clamp(x, -1, 1)), 44 + bytes * i));
  return file;
}

/** Writes an MP3 or an Ogg Opus file, as its name says. */
export function encode(input: Float32Array, file: string, kilobits: number): void {
  const codec = file.endsWith('.mp3') ? ['libmp3lame'] : ['libopus', '-vbr', 'constrained'];
  const source = ['-f', 'f32le', '-ar', `${RATE}`, '-ac', '1', '-i', '-'];
  const same = ['-fflags', '+bitexact', '-flags:a', '+bitexact'];
  const { status, stderr, error } = spawnSync(
    'ffmpeg',
    ['-v', 'error', '-y', ...source, '-c:a', ...codec, '-b:a', `${kilobits}k`, ...same, file],
    {
      input: Buffer.from(input.buffer, input.byteOffset, input.byteLength),
    },
  );
  if (status !== 0) throw new Error(`ffmpeg: ${error ?? stderr}`);
}

function decodedPeak(file: string): number {
  const { stdout } = spawnSync('ffmpeg', ['-v', 'error', '-i', file, '-f', 'f32le', '-'], { maxBuffer: 1 << 26 });
  return peakOf(new Float32Array(Uint8Array.from(stdout).buffer));
}

/** At few bits a codec moves the peaks. This tries again until the decoded sound peaks where the input does. */
export function encodeKeepingPeak(input: Float32Array, file: string, kilobits: number): void {
  let gain = 1;
  for (let attempt = 0; attempt < 12; attempt++) {
    encode(scaled(input, gain), file, kilobits);
    const excess = decodedPeak(file) / peakOf(input);
    if (Math.abs(excess - 1) < 0.02) return;
    gain /= excess;
  }
}
