/** The instruments' notes as buffers: made once for each sample rate, between the frames. Until then they are silent. */

import type { Hertz } from '../../../../audio/nodes';
import type { Job } from '../../../../core/job';
import { Jobs } from '../../../../shell/spareTime';
import { INSTRUMENTS, type Instrument } from './instruments';

/** A step makes so many samples. */
const STEP = 2048;

function fill(samples: Float32Array, from: number, rate: Hertz, sample: (t: number) => number): void {
  const to = Math.min(samples.length, from + STEP);
  for (let i = from; i < to; i++) samples[i] = sample(i / rate);
}

function* render(ac: BaseAudioContext, { seconds, voice }: Instrument): Job<AudioBuffer> {
  const rate = ac.sampleRate;
  const buffer = ac.createBuffer(1, Math.max(1, Math.floor(seconds * rate)), rate);
  const samples = buffer.getChannelData(0);
  const sample = voice(rate);
  for (let from = 0; from < samples.length; from += STEP) {
    fill(samples, from, rate, sample);
    yield;
  }
  return buffer;
}

export type Notes = Map<string, AudioBuffer>;

export function* makeNotes(ac: BaseAudioContext, notes: Notes): Job {
  for (const [name, instrument] of INSTRUMENTS) notes.set(name, yield* render(ac, instrument));
}

const CACHE = new Map<Hertz, Notes>();
const MAKING = new Jobs();

/** Asked for as a heist begins, they are there long before the music is. */
export function notesFor(ac: BaseAudioContext): Notes {
  let notes = CACHE.get(ac.sampleRate);
  if (!notes) {
    notes = new Map();
    CACHE.set(ac.sampleRate, notes);
    MAKING.add(String(ac.sampleRate), makeNotes(ac, notes));
  }
  return notes;
}
