import { guard } from '../../core/guard';
import type { HornId } from '../../garage/horns';
import { garage, type HornVoice } from '../../garage/state';
import { S } from '../../vehicle/state';
import { ALMOST_SILENT, chain, gain, glide, player, release, releaseAfter, type Seconds } from '../nodes';
import { audio } from '../state';
import { airkHornBufs, airkHornLoad, airkHornSampleGain } from './recordings';
import { airkHornGraph0, HORN_RELEASE, MELODY_LENGTH, shapeNote } from './synth';

const PREVIEW_LENGTH: Seconds = 0.85;
/** How often a sounding horn is checked on, ms. */
export const WATCHDOG_MS = 100;

/** Sound is on and the game is in sight. */
export const mayHonk = (): boolean => !S.muted && !globalThis.document?.hidden;

/** The horns' own bus, beside the effects bus, so that ducking the effects never turns a horn down. */
export function airkHornOut(): GainNode | null {
  if (!garage.AIRK_HBUS && audio.AC) {
    garage.AIRK_HBUS = gain(audio.AC, S.muted ? 0 : audio.SFX_VOL);
    garage.AIRK_HBUS.connect(audio.AC.destination);
  }
  return garage.AIRK_HBUS;
}

/** Takes apart ("söküm") a half-built voice. */
export const airkHornSokum = (nodes: readonly AudioNode[]): void => release(...nodes);

function buildOrUndo(build: (nodes: AudioNode[]) => HornVoice): HornVoice {
  const nodes: AudioNode[] = [];
  try {
    return build(nodes);
  } catch (error) {
    airkHornSokum(nodes);
    throw error;
  }
}

function airkHornSound0(id: HornId, preview: boolean, out: AudioNode, nodes: AudioNode[]): HornVoice {
  airkHornLoad(id);
  const recording = airkHornBufs[id];
  const oneShot = id === 'melodi';
  const held = preview ? PREVIEW_LENGTH : Number.POSITIVE_INFINITY;
  if (!recording) return airkHornGraph0(id, oneShot ? MELODY_LENGTH : held, out, nodes);

  const ac = out.context;
  const t = ac.currentTime;
  const length = oneShot ? recording.buf.duration : held;
  const source = player(ac, recording.buf, !oneShot);
  const level = gain(ac, 0);
  nodes.push(source, level);
  source.loopStart = recording.start;
  source.loopEnd = recording.end;
  shapeNote(level.gain, t, length, { attack: 0.005, release: 0.03, peak: airkHornSampleGain(id) });
  chain(source, level, out);
  releaseAfter(source, level);
  source.start(t);
  if (Number.isFinite(length)) source.stop(t + length);
  return { os: [source], g: level, r: HORN_RELEASE, end: t + length, oneShot };
}

/** Starts a horn now: its recording if that is there, else synthesised. A failure leaves no node behind, and throws. */
export const airkHornSound = (id: HornId, preview: boolean, out: AudioNode): HornVoice =>
  buildOrUndo((nodes) => airkHornSound0(id, preview, out, nodes));

/** A horn's voice, synthesised even where there is a recording. */
export const airkHornGraph = (id: HornId, length: Seconds, out: AudioNode): HornVoice =>
  buildOrUndo((nodes) => airkHornGraph0(id, length, out, nodes));

function fadeOut({ g, r, os }: HornVoice): void {
  const t = g.context.currentTime;
  const level = Math.max(ALMOST_SILENT, g.gain.value);
  g.gain.cancelScheduledValues(t);
  glide(g.gain, t, level, 0.0005, r);
  for (const source of os) source.stop(t + r + 0.02);
}

/** Cuts a voice off: ends its watchdog, fades it out and then lets its nodes go. */
export function airkHornKill(voice: HornVoice): void {
  clearInterval(voice.iv);
  guard(fadeOut, voice);
  setTimeout(() => release(...voice.os, voice.g, ...(voice.dyn ? [voice.dyn] : [])), (voice.r + 0.04) * 1000);
}

/** The voice has been over for more than `grace` seconds. */
export const hasEnded = (voice: HornVoice, grace: Seconds): boolean => voice.g.context.currentTime > voice.end + grace;
