// Hard braking (fren): a squeal at a fixed pitch over the rub of rubber, and spray in the rain.

import { clamp } from '../../core/math';
import { weather } from '../../drive/weather/state';
import { ask } from '../../shell/ask';
import { S } from '../../vehicle/state';
import { retarget } from '../nodes';
import { audio } from '../state';
import { sfx } from './state';
import { OVERTONE, TYRE_LEVEL, type TyreVoice, tyreVoice } from './tyreVoice';

const SQUEAL_HZ = 1180;
/** This voice's number among the variants that a developer can step through. */
const VARIANT = 7;

let voice: TyreVoice | null = null;

const newVoice = (ac: AudioContext) => ask(() => tyreVoice(ac, SQUEAL_HZ, SQUEAL_HZ * OVERTONE, 26, 3200), null);

/** Once in a race frame. `braking` is 0 to 0.9 by the pedal, and 1.2 with locked wheels. */
export function frenAltTick(braking: number, audible: number): void {
  const { AC } = audio;
  if (!AC) return;
  voice ??= newVoice(AC);
  if (!voice) return;
  const t = AC.currentTime;
  const kmh = Math.abs(S.speed) * 3.6;
  const active = (sfx.brakeOverride ?? VARIANT) === VARIANT && braking > 0.02 && kmh > 1.5;
  const strength = active ? clamp(braking, 0, 1.2) : 0;
  const grip = Math.min(1, strength);
  const pace = Math.min(1, kmh / 120);
  const wet = weather.RAINY ? 1 : 0;

  const squeal = grip ** 1.3 * (0.4 + 0.6 * pace) * 0.95 * (1 - 0.45 * wet);
  const rub = 0.68 * grip * (0.45 + 0.55 * pace) * (1 - 0.2 * wet);
  const hiss = 0.22 * strength * pace + wet * 1.2 * grip * (0.3 + 0.7 * pace);
  retarget(voice.rub.hz, 260 + 320 * clamp(braking, 0, 1), t, 0.05);
  retarget(voice.hiss.hz, wet ? 2400 : 3400, t, 0.1);
  retarget(voice.squeal.level, 5.5 * squeal, t, 0.012);
  retarget(voice.overtone.level, 2 * squeal, t, 0.012);
  retarget(voice.rub.level, 0.22 * rub, t, 0.03);
  retarget(voice.hiss.level, 0.05 * hiss, t, 0.04);
  retarget(voice.level, active ? TYRE_LEVEL * audible : 0, t, active ? 0.015 : 0.03);
}

/** Takes the voice down (kapat); the next race frame builds a fresh one. */
export function frenCKapat(): void {
  voice?.stop();
  voice = null;
}
