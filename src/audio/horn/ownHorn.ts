import { guard } from '../../core/guard';
import { clamp01 } from '../../core/math';
import { modeHas } from '../../drive/mode';
import { MPR } from '../../drive/netRace';
import { airkModOk } from '../../garage/air/modes';
import { airkHornId } from '../../garage/horns';
import { AIRK, type HornVoice } from '../../garage/state';
import { S } from '../../vehicle/state';
import { gain, jump } from '../nodes';
import { audio } from '../state';
import { TAPE } from '../stereo/state';
import { airkPrevStop } from './preview';
import { airkHornKill, airkHornOut, airkHornSound, hasEnded, mayHonk, WATCHDOG_MS } from './voice';

/** Whether the horn, high-beam and ride-height buttons are shown, and the own horn may sound. */
export function airkHudOn(): boolean {
  const raceOver = MPR.on && (MPR.fin !== null || Boolean(MPR.elim));
  return airkModOk() && S.tow <= 0 && !TAPE.ui && !raceOver;
}

const mayHonkHere = (): boolean => mayHonk() && (airkHudOn() || modeHas('honks'));

/** At full engine loudness the horn gains this much, and the other sounds lose this share. */
export const AIRK_HORN_BOOST = 1.3;
export const AIRK_DUCK = 0.55;
/** The engine's gain at its loudest. */
const ENGINE_FULL = 0.19;

/** How loud the engine is, 0 to 1. */
export const airkEngLvl = (): number => clamp01((audio.graph?.engGain.gain.value ?? 0) / ENGINE_FULL);
/** The factor on the horn over an engine that is this loud, 0..1. */
export const airkHornMul = (engine: number): number => 1 + AIRK_HORN_BOOST * clamp01(engine);
/** The factor by which an engine that is this loud (0..1) steps back for the horn. */
export const airkDuckMul = (engine: number): number => 1 - AIRK_DUCK * clamp01(engine);

/** Turns the effects down under the horn, or back up. */
export function airkDuck(on: boolean, engine = 0): void {
  const bus = audio.SFX_BUS;
  if (!bus) return;
  const t = bus.context.currentTime;
  const base = S.muted ? 0 : audio.SFX_VOL;
  jump(bus.gain, bus.gain.value, t);
  if (on) bus.gain.setTargetAtTime(base * airkDuckMul(engine), t, 0.05);
  else bus.gain.setTargetAtTime(base, t, 0.12).setValueAtTime(base, t + 0.9);
}

/** Keeps a sounding horn above the engine. */
export function airkHornDyn(voice: HornVoice): void {
  const engine = airkEngLvl();
  voice.dyn?.gain.setTargetAtTime(airkHornMul(engine), voice.g.context.currentTime, 0.08);
  airkDuck(true, engine);
}

function soundOwnHorn(bus: GainNode): void {
  const engine = airkEngLvl();
  const dyn = gain(bus.context, airkHornMul(engine));
  const voice = airkHornSound(airkHornId(), false, dyn);
  AIRK.horn = voice;
  voice.dyn = dyn;
  voice.iv = setInterval(() => {
    if (mayHonkHere() && !hasEnded(voice, 0.05)) airkHornDyn(voice);
    else airkHornStop();
  }, WATCHDOG_MS);
  dyn.connect(bus);
  airkDuck(true, engine);
}

/** Sounds the own car's horn. A held horn is left alone; a melody starts over. */
export function airkHornStart(): void {
  if (!mayHonkHere() || (AIRK.horn && !AIRK.horn.oneShot)) return;
  const bus = airkHornOut();
  if (!bus) return;
  airkHornStop();
  airkPrevStop();
  guard(soundOwnHorn, bus);
}

/** Ends the own horn. A melody whose button was `released` plays on to its end. */
export function airkHornStop(released = false): void {
  const voice = AIRK.horn;
  if (!voice) return;
  AIRK.hornPid = null;
  if (released && voice.oneShot) return;
  AIRK.horn = null;
  airkHornKill(voice);
  airkDuck(false);
}
