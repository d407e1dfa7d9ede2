/** The instruments' notes as buffers: made once for each sample rate, a little in every frame. */

import type { Hertz } from '../../../../audio/nodes';
import { monoNow } from '../../../../core/clock';
import { FIRST_INSTRUMENTS, type Instrument, LATER_INSTRUMENTS } from './instruments';

const MS_PER_FRAME = 4;

function render(ac: BaseAudioContext, { seconds, voice }: Instrument): AudioBuffer {
  const rate = ac.sampleRate;
  const buffer = ac.createBuffer(1, Math.max(1, Math.floor(seconds * rate)), rate);
  const samples = buffer.getChannelData(0);
  const sample = voice(rate);
  for (let i = 0; i < samples.length; i++) samples[i] = sample(i / rate);
  return buffer;
}

export class Notes {
  private readonly ready = new Map<string, AudioBuffer>();
  private readonly waiting = [...LATER_INSTRUMENTS];

  constructor(private readonly ac: BaseAudioContext) {
    for (const [name, instrument] of FIRST_INSTRUMENTS) this.ready.set(name, render(ac, instrument));
  }

  /** Undefined until it has been made. */
  get(name: string): AudioBuffer | undefined {
    return this.ready.get(name);
  }

  /** Makes the next note, and more while this frame's time lasts. */
  pump(most = MS_PER_FRAME): void {
    const began = monoNow();
    let next = this.waiting.shift();
    while (next) {
      this.ready.set(next[0], render(this.ac, next[1]));
      next = monoNow() - began < most ? this.waiting.shift() : undefined;
    }
  }
}

const CACHE = new Map<Hertz, Notes>();

export function notesFor(ac: BaseAudioContext): Notes {
  const notes = CACHE.get(ac.sampleRate) ?? new Notes(ac);
  CACHE.set(ac.sampleRate, notes);
  return notes;
}
