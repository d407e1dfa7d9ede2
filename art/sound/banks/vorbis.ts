/*
 * Pipes waves through the command-line Ogg Vorbis tools as raw 16-bit mono samples, scaling both
 * ways by the same factor.
 */
import { spawnSync } from 'node:child_process';
import { RATE } from '../measure';

const FULL_SCALE = 32767;

function pipeThrough(program: string, options: string, input: Uint8Array): Buffer {
  const { status, stdout, stderr, error } = spawnSync(program, options.split(' '), { input, maxBuffer: 1 << 26 });
  if (status !== 0) throw new Error(`${program}: ${error ?? stderr}`);
  return stdout;
}

/** Streams of one quality (0 to 10) begin with the same bytes, since they have the same serial number. */
export function toVorbis(wave: Float32Array, quality: number): Buffer {
  // The wave must stay within -1 to 1: typed arrays wrap around, so 1.1 would become 36044 and be
  // stored as -29492.
  const samples = Int16Array.from(wave, (x) => Math.round(x * FULL_SCALE));
  return pipeThrough('oggenc', `-Q -r -C 1 -B 16 -R ${RATE} -q ${quality} -s 1 -o - -`, new Uint8Array(samples.buffer));
}

export function fromVorbis(stream: Uint8Array): Float32Array {
  // The copy starts at offset 0 of its own buffer, which a Buffer need not.
  const samples = new Int16Array(Uint8Array.from(pipeThrough('oggdec', '-Q -R -o - -', stream)).buffer);
  return new Float32Array(samples).map((x) => x / FULL_SCALE);
}
