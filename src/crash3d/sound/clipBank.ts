/** A few crash recordings, of which three sound at a time. What has not been decoded is synthesised. */

import { sfxOut } from '../../audio/buses';
import { chain, gain, player, release, releaseAfter } from '../../audio/nodes';
import { fetchRecording } from '../../audio/recordings';
import { audio } from '../../audio/state';
import { guard } from '../../core/guard';
import { between } from '../../core/random';
import { askAgain, type Load } from '../../shell/assets';

/** A sound in play, with its level and its end on the audio clock. A synthesised one has no nodes, and is never cut. */
interface Voice {
  ad: string;
  g: number;
  bit: number;
  src: AudioBufferSourceNode | null;
  gn: GainNode | null;
}

/** No sound on this device, dropped for want of a voice, synthesised, played. */
export type Heard = 'yok' | 'atla' | 'sentez' | 'cal';

const USUAL_GAIN = 0.8;
/** For how long a synthesised sound holds a voice, s. */
const SYNTHETIC_TIME: Record<string, number | undefined> = { patlama: 1.5, lastik: 1.1 };
const SHORT_SOUND = 0.3;

/** The decoded clips, and their loads. All banks share them. */
const CLIPS = new Map<string, AudioBuffer>();
const LOADS = new Map<string, Load>();

export class ClipBank {
  readonly tavan = 3;
  readonly buf: ReadonlyMap<string, AudioBuffer> = CLIPS;
  readonly aktif: Voice[] = [];
  /** Sounds dropped, cut short, played and synthesised; the last that was asked for. */
  atla = 0;
  kes = 0;
  calN = 0;
  sentezN = 0;
  son: { ad: string; g: number } | null = null;

  /** `kazanc` names the clips, each with the factor on its level. */
  constructor(
    readonly kazanc: Record<string, number | undefined>,
    private readonly synthesise: (name: string, strength: number) => void,
  ) {}

  /** Fetches and decodes the clips, as soon as there is sound. */
  prepare(): void {
    const { AC } = audio;
    if (!AC) return;
    for (const name of Object.keys(this.kazanc)) {
      const load = LOADS.get(name);
      if (load) askAgain(load);
      else
        LOADS.set(
          name,
          fetchRecording(AC, `crash/${name}.ogg`, (clip) => CLIPS.set(name, clip)),
        );
    }
  }

  /** Forgets the voices that have ended by `t`. */
  tidy(t: number): void {
    for (let i = this.aktif.length - 1; i >= 0; i--) if (this.aktif[i].bit <= t) this.aktif.splice(i, 1);
  }

  sounding(name: string): number {
    this.tidy(audio.AC?.currentTime ?? 0);
    let count = 0;
    for (const { ad } of this.aktif) if (ad === name) count++;
    return count;
  }

  /** Whether a voice of level `g` may start; a quieter clip is cut for it. */
  makeRoom(g: number, t: number): boolean {
    this.tidy(t);
    if (this.aktif.length < this.tavan) return true;
    let quietest: Voice | null = null;
    for (const voice of this.aktif) if (voice.src && voice.g < (quietest?.g ?? g)) quietest = voice;
    if (!quietest) {
      this.atla++;
      return false;
    }
    this.aktif.splice(this.aktif.indexOf(quietest), 1);
    silence(quietest);
    this.kes++;
    return true;
  }

  /** Without a `rate` the pitch varies a little. */
  play(ad: string, strength: number, pan = 0, rate = between(0.94, 1.06)): Heard {
    const g = Math.max(0, strength) * (this.kazanc[ad] ?? USUAL_GAIN);
    this.son = { ad, g };
    const { AC } = audio;
    const out = AC && sfxOut();
    if (!AC || !out) return 'yok';
    this.prepare();
    const t = AC.currentTime;
    if (!this.makeRoom(g, t)) return 'atla';
    const clip = CLIPS.get(ad);
    const nodes = clip && guard(startClip, clip, out, g, pan, rate);
    if (nodes) {
      this.aktif.push({ ad, g, bit: t + clip.duration / rate + 0.05, ...nodes });
      this.calN++;
      return 'cal';
    }
    guard(this.synthesise, ad, strength);
    this.aktif.push({ ad, g, bit: t + (SYNTHETIC_TIME[ad] ?? SHORT_SOUND), src: null, gn: null });
    this.sentezN++;
    return 'sentez';
  }

  stop(): void {
    for (const voice of this.aktif.splice(0)) silence(voice);
  }
}

function startClip(clip: AudioBuffer, out: GainNode, level: number, pan: number, rate: number) {
  const ac = out.context;
  const [src, gn, panner] = [player(ac, clip), gain(ac, level), ac.createStereoPanner()];
  src.playbackRate.value = rate;
  panner.pan.value = pan;
  chain(src, gn, panner, out);
  releaseAfter(src, gn, panner);
  src.start();
  return { src, gn };
}

function silence({ src, gn }: Voice): void {
  if (src && gn) release(src, gn);
}
