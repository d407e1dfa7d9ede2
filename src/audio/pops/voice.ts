// The pop voice. It runs all the time in silence, and a pop is a few envelopes written onto its gains:
//
//   noise → low-pass → blast ──┐
//   noise → band-pass → crack ─┼→ out
//   sine → thump ──────────────┘

import { between } from '../../core/random';
import { motorBus, sfxOut } from '../buses';
import { carVolume } from '../carFade';
import { popVoiceRerouted } from '../echo/popSend';
import {
  ALMOST_SILENT,
  chain,
  filter,
  gain,
  glide,
  pulse,
  release,
  runningNoise,
  runningOscillator,
  type Seconds,
  sndTarget,
  stepBack,
} from '../nodes';
import type { PopVoiceSettings, SoundProfile } from '../profiles/profile';
import { mayPop, popSay } from '../samples/pops/gate';
import { audio, type PopVoice } from '../state';
import { pvSinir } from './levels';
import { popkCarpan, popkIzin } from './protection';

/** A step in a gain would add a click of its own. */
const RISE: Seconds = 0.0008;

const duckDepth = ({ 13: depth = 0 }: PopVoiceSettings): number => depth;

/** A voice that ducks the motor bus must not play through it. */
export const popBusFor = (pv: PopVoiceSettings) => (duckDepth(pv) > 0 ? sfxOut() : motorBus());

/** Builds (kur) the voice. */
export function pvKur(ac: AudioContext, pv: PopVoiceSettings): PopVoice {
  const [blastHz, blastQ, crackHz, crackQ, thumpHz] = pv;
  const ns = runningNoise(ac, between(0, 0.8));
  const hb = filter(ac, 'lowpass', blastHz, blastQ);
  const rb = filter(ac, 'bandpass', crackHz, crackQ);
  const osc = runningOscillator(ac, 'sine', thumpHz);
  const [hg, rg, tg, out] = [gain(ac, 0), gain(ac, 0), gain(ac, 0), gain(ac, popkCarpan())];
  chain(ns, hb, hg, out);
  chain(ns, rb, rg, out);
  chain(osc, tg, out, popBusFor(pv));
  audio.PV = { ctx: ac, ns, hb, rb, hg, rg, tg, osc, out, pv };
  return audio.PV;
}

/** Retunes (ayar) the voice for another car. */
function pvAyar(voice: PopVoice, pv: PopVoiceSettings): PopVoice {
  if (voice.pv === pv) return voice;
  [voice.hb.frequency.value, voice.hb.Q.value, voice.rb.frequency.value, voice.rb.Q.value] = pv;
  if (duckDepth(pv) > 0 !== duckDepth(voice.pv) > 0) {
    voice.out.disconnect();
    chain(voice.out, popBusFor(pv));
    popVoiceRerouted();
  }
  voice.pv = pv;
  return voice;
}

/** Takes the voice down; the next pop builds it again. */
export function stopPopVoice(): void {
  const voice = audio.PV;
  audio.PV = null;
  if (voice) release(voice.ns, voice.osc, voice.out);
}

/** The engine steps back for a moment, so that the pop stands out without a higher peak. */
function duckEngine(pv: PopVoiceSettings, t: Seconds): void {
  const level = audio.MOTOR_BUS?.gain;
  const { 13: depth = 0, 14: recovery } = pv;
  if (level && depth > 0) stepBack(level, t, depth, 0.012, recovery || 0.04);
}

/** Fires (at) one pop on the pop voice at audio time `t`. A `tick` is the sharper one of a gear change. */
export function pvAt(P: SoundProfile, t: Seconds, asked: number, tick: boolean): void {
  if (!mayPop()) {
    popSay.ret++;
    return;
  }
  const { AC } = audio;
  const volume = carVolume();
  if (!AC || !P.pv || volume <= 0 || !popkIzin()) return;
  const level = pvSinir(P, asked * volume, tick);
  const { hg, rg, tg, osc } = audio.PV ? pvAyar(audio.PV, P.pv) : pvKur(AC, P.pv);
  const [, , , , thumpHz, blast, thump, crack, secondBlastMs, crackles, spread, tickFactor, blastDecay] = P.pv;
  const sharpness = tick ? tickFactor : 1;
  const echo = (secondBlastMs / 1000) * between(0.8, 1.2);

  pulse(hg.gain, t, level * blast, RISE, blastDecay, ALMOST_SILENT);
  pulse(hg.gain, t + echo - RISE, 0.7 * level * blast, RISE, blastDecay, ALMOST_SILENT);
  pulse(rg.gain, t, level * crack * sharpness, RISE, 0.003, ALMOST_SILENT);
  tg.gain.setValueAtTime(ALMOST_SILENT, t);
  tg.gain.linearRampToValueAtTime(level * thump * sharpness, t + 0.003);
  sndTarget(tg.gain, ALMOST_SILENT, t + 0.004, 0.018);
  glide(osc.frequency, t, thumpHz * (tick ? 1 : 1.35), thumpHz * 0.55, 0.06);
  duckEngine(P.pv, t);
  for (let i = 0; i < crackles; i++) {
    pulse(rg.gain, t + 0.02 + between(0, spread), level * crack * between(0.3, 0.7), 0.0006, 0.001, ALMOST_SILENT);
  }
}
