/** The recordings of the car park, and the voices that play them. */

import { sfxOut } from '../audio/buses';
import { chain, gain, player, releaseAfter, type Seconds, sndTarget } from '../audio/nodes';
import { loadRecording } from '../audio/recordings';
import { MSES_K } from '../audio/sfx/music/menuDip';
import { clamp } from '../core/math';
import { S } from '../vehicle/state';

/** The clips by name, with their files. */
export const MSES_KLIP: Readonly<Record<string, string>> = {
  supra_drag: 'supra_drag.ogg',
  charger70_bl_drag: 'charger70_bl_drag.ogg',
};

/** The far racer, the near racer, the passing ("geçen") car, and a parked car's rev. */
export type VoiceId = 'd1' | 'd2' | 'gec' | 'rev';

interface Voice {
  src: AudioBufferSourceNode;
  g: GainNode;
  pan: StereoPannerNode;
}

/** The context that all this belongs to, the scene's bus, the decoded clips, and the live voices. */
export const MSES = {
  ac: null as AudioContext | null,
  bus: null as GainNode | null,
  buf: new Map<string, AudioBuffer>(),
  lv: new Map<VoiceId, Voice>(),
};

/** The name ("ad") of a car's clip; one without a clip of its own borrows. */
export function msesKlipAd(k: string, kind: 'drag' | 'rev'): string {
  const name = `${k === 'charger70' ? 'charger70_bl' : k}_${kind}`;
  return name in MSES_KLIP ? name : `supra_${kind}`;
}

/** A clip that cannot be had stays silent. */
function msesKlipYukle(ac: AudioContext): void {
  for (const [name, file] of Object.entries(MSES_KLIP)) {
    loadRecording(ac, file).then(
      (clip) => MSES.ac === ac && MSES.buf.set(name, clip),
      () => {},
    );
  }
}

/** Whether voices can be started on this context ("hazır": ready). A new one gets its own clips and bus. */
export function msesHazir(ac: AudioContext): boolean {
  if (!ac.createStereoPanner) return false;
  if (MSES.ac !== ac) {
    MSES.ac = ac;
    MSES.bus = null;
    MSES.buf.clear();
    msesKlipYukle(ac);
  }
  const out = sfxOut();
  if (!MSES.bus && out) {
    MSES.bus = gain(ac, MSES_K);
    MSES.bus.connect(out);
  }
  return MSES.bus !== null;
}

/** Starts a voice, silent until it is steered; false while its clip is not decoded. */
export function msesSes(id: VoiceId, name: string, offset: Seconds, rate = 1): boolean {
  const { ac, bus } = MSES;
  const clip = MSES.buf.get(name);
  if (!ac || !bus || !clip) return false;
  msesSesDur(id);
  const voice = { src: player(ac, clip), g: gain(ac, 0), pan: ac.createStereoPanner() };
  voice.src.playbackRate.value = rate;
  chain(voice.src, voice.g, voice.pan, bus);
  releaseAfter(voice.src, voice.g, voice.pan);
  voice.src.addEventListener('ended', () => MSES.lv.get(id) === voice && MSES.lv.delete(id));
  voice.src.start(0, clamp(offset, 0, Math.max(0, clip.duration - 0.05)));
  MSES.lv.set(id, voice);
  return true;
}

/** Fades a voice out and stops ("dur") it. */
export function msesSesDur(id: VoiceId): void {
  const voice = MSES.lv.get(id);
  if (!voice) return;
  MSES.lv.delete(id);
  const now = voice.g.context.currentTime;
  try {
    voice.g.gain.cancelScheduledValues(now);
    sndTarget(voice.g.gain, 0, now, 0.01);
    voice.src.stop(now + 0.06);
  } catch {
    for (const node of Object.values(voice)) node.disconnect();
  }
}

/** Steers a voice, if it lives; without a `rate` its pitch stays. */
export function msesSesTick(id: VoiceId, level: number, pan: number, rate?: number): void {
  const voice = MSES.lv.get(id);
  if (!voice) return;
  const now = voice.g.context.currentTime;
  sndTarget(voice.g.gain, S.muted ? 0 : Math.max(0, level), now, 0.03);
  sndTarget(voice.pan.pan, pan, now, 0.06);
  if (rate) sndTarget(voice.src.playbackRate, rate, now, 0.05);
}
