/** The police radio. One line is on air at a time; without its recording it is a click and a hiss. */

import { audibleContext, sfxOut } from '../../../audio/buses';
import { chain, filter, gain, player, release, runningNoise } from '../../../audio/nodes';
import { fetchRecording } from '../../../audio/recordings';
import { audio } from '../../../audio/state';
import { attempt, guard } from '../../../core/guard';
import { hasJustOpened } from '../../../drive/loading';
import { _T } from '../../../i18n/text';
import { onRelease } from '../../../shell/cache';
import { S } from '../../../vehicle/state';
import { MSN } from '../state';
import { MSN_CFG } from '../tuning';
import { msnClick } from './cues';
import { clipFile, MSN_CLIPS } from './script.data';

/** The platform's voice may speak a line that has no recording. It is switched off. */
export const MSN_VOICE = {
  useTts: false,
  lang: 'tr-TR',
  cur: 'tr',
  lines: { tr: { pit: [_T('Şüpheli araç, sağa çek ve dur!')] } },
};

/** The recordings as they are decoded; null until a chase asks for them. Those after `fetched` are yet to be fetched. */
let MSN_CLIPB: Map<string, AudioBuffer> | null = null;
let fetched = 0;

onRelease('offChip', () => {
  const held = MSN_CLIPB ? 1 : 0;
  MSN_CLIPB = null;
  return held;
});

const CLIP_IDS = Object.keys(MSN_CLIPS);

/** In each frame of a chase: fetches the next recording. To ask for twenty at once takes a slow device half a frame. */
export function msnClipsInit(): void {
  const ac = audio.AC;
  if (!ac || hasJustOpened()) return;
  if (!MSN_CLIPB) {
    MSN_CLIPB = new Map();
    fetched = 0;
  }
  if (fetched === CLIP_IDS.length) return;
  const bank = MSN_CLIPB;
  const id = CLIP_IDS[fetched++];
  fetchRecording(ac, clipFile(id), (recording) => bank.set(id, recording));
}

/** In seconds; null while the recording is missing. */
export function msnClipLength(id: string): number | null {
  return MSN_CLIPB?.get(id)?.duration ?? null;
}

function playRecording(ac: AudioContext, recording: AudioBuffer): AudioBufferSourceNode {
  const source = player(ac, recording);
  chain(source, gain(ac, 0.95), sfxOut());
  source.start();
  return source;
}

function playHiss(ac: AudioContext): AudioBufferSourceNode {
  msnClick();
  const source = runningNoise(ac);
  chain(source, filter(ac, 'highpass', 300), filter(ac, 'lowpass', 3400), gain(ac, 0.018), sfxOut());
  return source;
}

/** The platform fills its list of voices only after it was first asked for. */
export function msnTtsVoice(): SpeechSynthesisVoice | undefined {
  const voices = MSN_VOICE.useTts ? attempt(() => speechSynthesis.getVoices(), []) : [];
  return voices.find(({ lang }) => /^tr/i.test(lang));
}

function speak(text: string): boolean {
  const voice = msnTtsVoice();
  if (!voice || !text || S.muted) return false;
  const manner = { voice, lang: MSN_VOICE.lang, rate: 1.05, pitch: 0.85, volume: 0.9 };
  speechSynthesis.cancel();
  speechSynthesis.speak(Object.assign(new SpeechSynthesisUtterance(text), manner));
  return true;
}

/** Puts a line on air in place of the last. `text` is what the platform's voice would say. */
export function msnRadioPlay(text: string, clip: string): void {
  msnRadioStop(true);
  const ac = audibleContext();
  const recording = MSN_CLIPB?.get(clip);
  const recorded = ac && recording && guard(playRecording, ac, recording);
  if (recorded) MSN.radio = { clip, src: recorded, tts: false, until: S.time + recording.duration + 0.1 };
  else {
    const src = (ac && guard(playHiss, ac)) ?? null;
    MSN.radio = { clip, src, tts: guard(speak, text) ?? false, until: S.time + MSN_CFG.annDur + 0.6 };
  }
}

/** Takes the line off air; unless `quiet`, with a click. */
export function msnRadioStop(quiet: boolean): void {
  const line = MSN.radio;
  if (!line) return;
  MSN.radio = null;
  if (line.src) release(line.src);
  if (line.tts) guard(() => speechSynthesis.cancel());
  if (!quiet) msnClick();
}
