/** One line through the radio: the key's click, a breath of static, the voice, the key again. */

import { sfxOut } from '../../../audio/buses';
import {
  ALMOST_SILENT,
  type Curve,
  chain,
  curve,
  filter,
  gain,
  glide,
  type Hertz,
  noise,
  player,
  release,
  type Seconds,
  shaper,
  sndTarget,
  swell,
} from '../../../audio/nodes';
import { audio } from '../../../audio/state';
import { guard } from '../../../core/guard';
import { KU } from '../state';
import type { Cue } from './cue';
import { CLICK, KU_SES_GEC, KU_SES_SLOT, kuThAcik, kuThSessiz, prepareVoices, recordingOf } from './voices';

type Burst = readonly [seconds: Seconds, peak: number, hz: Hertz];

interface Manner {
  /** The radio's band, and how it overdrives. */
  band(ac: AudioContext): AudioNode[];
  level: number;
  /** The key's click, and the noise that stands in for it on opening and on closing. */
  click: number;
  opening: Burst;
  closing: Burst;
  /** The static rises to this by `rise`, and is gone after `fade`; without that it stays. */
  hiss: { peak: number; rise: Seconds; fade: Seconds | null };
  /** A beep where there is no click. */
  beeps: boolean;
}

const KNEE = 0.5;
const CEILING = 0.65;

/** Straight up to the knee, then rounded towards the ceiling. */
function softly(x: number): number {
  const over = Math.abs(x) - KNEE;
  const room = CEILING - KNEE;
  return over <= 0 ? x : Math.sign(x) * (KNEE + room * Math.tanh(over / room));
}

let soft: Curve | null = null;

const MANNERS: Record<'light' | 'old', Manner> = {
  light: {
    band(ac) {
      soft ??= curve(1025, softly);
      const voice = [filter(ac, 'highpass', 320, 0.6), filter(ac, 'peaking', 1600, 0.9, 2)];
      return [...voice, filter(ac, 'lowpass', 3200, 0.6), shaper(ac, soft)];
    },
    level: 0.92,
    click: 0.7,
    opening: [0.06, 0.1, 1800],
    closing: [0.09, 0.08, 1600],
    hiss: { peak: 0.01, rise: 0.05, fade: 0.4 },
    beeps: false,
  },
  old: {
    band(ac) {
      const rough = curve(257, (x) => Math.tanh(2.4 * x) / Math.tanh(2.4));
      const voice = [filter(ac, 'highpass', 380, 0.7), filter(ac, 'peaking', 1500, 1.1, 5)];
      return [...voice, shaper(ac, rough), filter(ac, 'lowpass', 3000, 0.8)];
    },
    level: 0.9,
    click: 1,
    opening: [0.07, 0.22, 2200],
    closing: [0.11, 0.17, 1700],
    hiss: { peak: 0.028, rise: 0.12, fade: null },
    beeps: true,
  },
};
const CLOSING_CLICK = 0.85;
/** After its last click a transmission leaves the graph, ms. */
const LINGER_MS = 900;

export class Transmission {
  private readonly manner = MANNERS[kuThAcik() ? 'light' : 'old'];
  private readonly input: GainNode;
  private readonly out: GainNode;
  private readonly hiss: GainNode;
  /** All that sounds, or has. */
  private readonly sources: AudioScheduledSourceNode[] = [];

  constructor(
    private readonly ac: AudioContext,
    to: AudioNode,
    cue: Cue,
  ) {
    const t = ac.currentTime;
    this.input = gain(ac, 1);
    this.out = gain(ac, this.manner.level);
    chain(this.input, ...this.manner.band(ac), this.out, to);
    this.key(this.manner.click, this.manner.opening);
    if (this.manner.beeps && !KU_SES_SLOT.get(CLICK)) this.beep(t);
    this.hiss = this.startHiss(t);
    const voice = recordingOf(cue.id);
    if (voice) this.play(player(ac, voice), this.input, t + KU_SES_GEC);
  }

  private play(source: AudioScheduledSourceNode, to: AudioNode, start: Seconds, end?: Seconds): void {
    source.connect(to);
    source.start(start);
    if (end) source.stop(end);
    this.sources.push(source);
  }

  private key(level: number, [seconds, peak, hz]: Burst): void {
    const { ac, input } = this;
    const t = ac.currentTime;
    const click = KU_SES_SLOT.get(CLICK);
    const through = click ? gain(ac, level) : filter(ac, 'bandpass', hz, 0.9);
    if (click) chain(through, input);
    else chain(through, swell(ac, t, peak, 0.006, 0.0008, seconds, 'exponential'), input);
    this.play(click ? player(ac, click) : noise(ac, true), through, t, click ? undefined : t + seconds + 0.05);
  }

  private beep(t: Seconds): void {
    const level = gain(this.ac, 0.05);
    glide(level.gain, t + 0.015, 0.05, 0.0008, 0.045);
    chain(level, this.input);
    const tone = this.ac.createOscillator();
    tone.type = 'square';
    tone.frequency.value = 1180;
    this.play(tone, level, t, t + 0.08);
  }

  private startHiss(t: Seconds): GainNode {
    const { peak, rise, fade } = this.manner.hiss;
    const level = gain(this.ac, 0);
    level.gain.setValueAtTime(ALMOST_SILENT, t);
    level.gain.linearRampToValueAtTime(peak, t + rise);
    if (fade) level.gain.exponentialRampToValueAtTime(0.0003, t + fade);
    chain(level, this.input);
    this.play(noise(this.ac, true), level, t + 0.02, fade ? t + fade + 0.05 : undefined);
    return level;
  }

  /** The key is let go. */
  close(): void {
    const t = this.ac.currentTime;
    sndTarget(this.hiss.gain, 0, t, 0.03);
    for (const source of this.sources.splice(0)) source.stop(t + 0.05);
    if (!kuThSessiz()) this.key(CLOSING_CLICK * this.manner.click, this.manner.closing);
    setTimeout(() => this.out.disconnect(), LINGER_MS);
  }

  /** Nothing of it is heard any more. */
  cut(): void {
    release(...this.sources, this.out);
  }
}

/** Opens (aç) the radio for a line. */
export function kuRadyoAc(cue: Cue): void {
  const { AC } = audio;
  const out = sfxOut();
  prepareVoices();
  if (AC && out && !kuThSessiz()) KU.rad = guard(() => new Transmission(AC, out, cue)) ?? null;
}

/** Closes (kapa) it. Its last click is still to be heard, and can be cut. */
export function kuRadyoKapa(): void {
  const { rad } = KU;
  if (rad) guard(() => rad.close());
}

export function kuRadyoDur(): void {
  const { rad } = KU;
  KU.rad = null;
  if (rad) guard(() => rad.cut());
}

/** The graphics' quality may have changed. At its lowest the radio is only read, and its voices are not kept. */
export function kuThKipDegisti(): void {
  if (!kuThSessiz()) return;
  if (KU.rad) kuRadyoDur();
  KU_SES_SLOT.forget();
}
