// engine, tyres → motor bus ─┐
// effects, opponents ────────┴→ effects bus ─┐
// horns → their bus ─────────────────────────┤
// the menu's music → its bus ────────────────┴→ output chain → device

import { clamp01 } from '../core/math';
import { garage } from '../garage/state';
import { lsGet, lsSet } from '../shell/storage';
import type { PlainKey } from '../shell/storedKeys';
import { S } from '../vehicle/state';
import { chain, gain, type Seconds, sndTarget } from './nodes';
import { MUS } from './sfx/state';
import { audio } from './state';

/** The context, if a sound made now could be heard: there is one, and the game is not muted. */
export const audibleContext = (): AudioContext | null => (S.muted ? null : audio.AC);

const effectsLevel = (): number => (S.muted ? 0 : audio.SFX_VOL);

/** Where every effect ends; none before there is a context. */
export function sfxOut(): GainNode | null {
  const { AC } = audio;
  if (!AC) return null;
  if (audio.BOV_KIS_OUT) return audio.BOV_KIS_OUT;
  if (!audio.SFX_BUS) {
    audio.SFX_BUS = gain(AC, effectsLevel());
    audio.SFX_BUS.connect(AC.destination);
  }
  return audio.SFX_BUS;
}

/** The time constant of a change of volume: at once for the ear, but without a click. */
const SWITCHING: Seconds = 0.003;

/** Brings the effects and the horns to the effects volume, or to silence while muted. */
function sfxApply(): void {
  for (const bus of [audio.SFX_BUS, garage.AIRK_HBUS]) {
    if (!bus) continue;
    const t = bus.context.currentTime;
    bus.gain.cancelScheduledValues(t);
    sndTarget(bus.gain, effectsLevel(), t, SWITCHING);
  }
}

/** Mutes the whole game. The music follows in its next frame. */
export function setMuted(muted: boolean): void {
  S.muted = muted;
  sfxApply();
}

export function sfxSetVol(volume: number): void {
  audio.SFX_VOL = clamp01(volume);
  sfxApply();
  lsSet('zq_sfxvol', String(audio.SFX_VOL));
}

/** Stores whether the menu's music is on. */
export function musSave(): void {
  lsSet('zq_music', MUS.on ? '1' : '0');
}

/** Sets the menu music's level; 0 switches it off. */
export function musLvlSet(level: number): void {
  audio.MUS_LVL = clamp01(level);
  MUS.on = audio.MUS_LVL > 0;
  MUS.hedef = -1;
  musSave();
  lsSet('zq_musvol', String(audio.MUS_LVL));
}

function storedLevel(key: PlainKey, fallback: number): number {
  const level = Number.parseFloat(lsGet(key) ?? '');
  return level >= 0 && level <= 1 ? level : fallback;
}

export function loadVolumes(): void {
  audio.SFX_VOL = storedLevel('zq_sfxvol', 1);
  audio.MUS_LVL = storedLevel('zq_musvol', 0.5);
  MUS.on = lsGet('zq_music') !== '0';
}

/** Where every continuous engine and tyre voice ends. While it is unlinked, nothing behind it is even rendered. */
export function motorBus(): GainNode | null {
  const { AC } = audio;
  if (!AC) return null;
  if (audio.MOTOR_BUS?.context !== AC) {
    audio.MOTOR_BUS = gain(AC, 1);
    audio.MOTOR_BAGLI = false;
  }
  return audio.MOTOR_BUS;
}

/** What was cut off is still in the filters behind the bus. So long after the link it rings on unheard. */
const RINGING: Seconds = 0.05;

/** Links (bağla) the motor bus to the effects bus. */
export function motorBusBagla(): void {
  if (audio.MOTOR_BAGLI || !audio.MOTOR_BUS) return;
  const out = sfxOut();
  if (!out) return;
  // A new gain each time: an old one may let its last value through for a sample.
  const entrance = gain(out.context, 0);
  sndTarget(entrance.gain, 1, out.context.currentTime + RINGING, 0.01);
  chain(audio.MOTOR_BUS, entrance, out);
  audio.motorEntrance = entrance;
  audio.MOTOR_BAGLI = true;
}

/** Unlinks (ayır) the motor bus. */
export function motorBusAyir(): void {
  if (!audio.MOTOR_BAGLI) return;
  audio.MOTOR_BUS?.disconnect();
  audio.motorEntrance = null;
  audio.MOTOR_BAGLI = false;
}
