/** The chase's two sirens: the player's, which rises as the thief comes near, and a partner's, heard from where he is. */

import { type Seconds, sndTarget } from '../../../audio/nodes';
import { MSN_SIREN, msnSirBuild, msnSirCycleTick, msnSirKill } from '../../../audio/sfx/siren';
import type { Rect } from '../../../core/geometry';
import { guard } from '../../../core/guard';
import { clamp01, lerp } from '../../../core/math';
import { trfPos } from '../../../drive/traffic';
import { ROAD_Y } from '../../../shell/raceLayout';
import { inSpareTime } from '../../../shell/spareTime';
import { shell } from '../../../shell/state';
import { S } from '../../../vehicle/state';
import { type Earshot, type PlacedSiren, placeSiren, SIREN_STEERED_EVERY } from '../../placedSiren';
import { msnGap } from '../helpers';
import { MSN } from '../state';

/** The own siren's level and cut-off (Hz) at two gaps to the thief (m). */
const FAR = { gap: 60, level: MSN_SIREN.base, hz: 5200 };
const NEAR = { gap: 15, level: 0.125, hz: 6500 };
const PARTNER: Earshot = { gain: 0.1, d0: 10, lpMax: 6500, lpMin: 3000, lpD: 80, c: 343, vrMax: 45 };
/** Under a radio line: the level, and the seconds down and up again. */
const DUCK = { level: 0.447, attack: 0.04, release: 0.35 };

const partner = () => (MSN.p2 ?? MSN.npc.at(0))?.tr;

function newVoice(step: 0 | 1): PlacedSiren | null {
  const voice = MSN.sirOff ? null : guard(msnSirBuild, MSN_SIREN.cycle[step][0], step);
  return voice ? { ...voice, acc: 0, pd: -1 } : null;
}

export function msnSirenStart(): void {
  MSN.sir ??= newVoice(0);
}

/** It runs a step out of phase with the first. */
export function msnSirenStart2(): void {
  if (MSN.sir2) return;
  MSN.sir2 = newVoice(1);
  if (MSN.sir2) MSN.sir2.lvl.gain.value = 0;
}

function startNext(): boolean {
  if (!MSN.on) return false;
  if (!MSN.sir) msnSirenStart();
  else if (MSN.npc.length) msnSirenStart2();
  return MSN.npc.length > 0 && MSN.sir !== null && !MSN.sir2;
}

/** As a chase begins: each voice takes a slow device half a frame, and the first frame is full. */
export function startSirensSoon(): void {
  inSpareTime(startNext);
}

export function msnSirenStop(): void {
  for (const voice of [MSN.sir, MSN.sir2]) if (voice) guard(msnSirKill, voice);
  MSN.sir = null;
  MSN.sir2 = null;
}

function steerOwn({ lvl, lp }: PlacedSiren, t: Seconds): void {
  const near = clamp01((FAR.gap - Math.abs(msnGap())) / (FAR.gap - NEAR.gap));
  sndTarget(lvl.gain, lerp(FAR.level, NEAR.level, near), t, 0.1);
  sndTarget(lp.frequency, lerp(FAR.hz, NEAR.hz, near), t, 0.1);
}

function steerPartner(voice: PlacedSiren, t: Seconds): void {
  const source = partner();
  if (source) placeSiren(voice, Math.abs(trfPos(source) - S.dist), PARTNER);
  else sndTarget(voice.lvl.gain, 0, t, 0.1);
}

function steer(voice: PlacedSiren, dt: Seconds, how: typeof steerOwn): void {
  voice.acc += dt;
  if (voice.acc < SIREN_STEERED_EVERY) return;
  const t = voice.bus.context.currentTime;
  const ducked = MSN.pm !== null || (MSN.radio !== null && S.time < MSN.radio.until);
  how(voice, t);
  sndTarget(voice.bus.gain, ducked ? DUCK.level : 1, t, (ducked ? DUCK.attack : DUCK.release) / 3);
  voice.acc = 0;
}

export function msnSirenTick(dt: Seconds): void {
  const { sir, sir2 } = MSN;
  if (sir) {
    msnSirCycleTick(sir, dt);
    steer(sir, dt, steerOwn);
  }
  if (!sir2) return;
  if (partner()) msnSirCycleTick(sir2, dt);
  steer(sir2, dt, steerPartner);
}

/** The siren's switch on the HUD. */
export const msnSirRect = (): Rect => ({ x: shell.DW / 2 + 174, y: ROAD_Y + 34, w: 38, h: 42 });

export function msnSirToggle(): void {
  MSN.sirOff = !MSN.sirOff;
  if (MSN.sirOff) msnSirenStop();
  msnSirenStart();
  if (partner()) msnSirenStart2();
}
