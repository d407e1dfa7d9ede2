/** Speed cameras: being caught cuts the car's speed, once a zone, but does not lose the level. */

import { dragBeep, thunk } from '../../audio/sfx/chimes';
import { clamp01 } from '../../core/math';
import { LS } from '../../drive/level';
import { TONE } from '../../drive/tone';
import type { CameraZone } from '../../drive/types/level';
import { _L } from '../../i18n/text';
import { spdF, spdK, spdN } from '../../i18n/units';
import { KMH_PER_MS } from '../../vehicle/constants';
import { showMsg } from '../../vehicle/message';
import { shakeAtLeast } from '../../vehicle/motion';
import { S } from '../../vehicle/state';

/** The warning and the panel begin this far before a zone, m. */
export const RADAR_HUD_D = 300;

/** The speed that a car is cut to when it is caught, m/s. */
export const caughtSpeed = (limit: number): number => (limit / KMH_PER_MS) * 0.85;

const speeding = (trap: CameraZone, speed: number) => speed * KMH_PER_MS > spdK(trap.lim);

/** One frame of a level's speed cameras. */
export function radarTick(): void {
  for (const trap of LS.radar) {
    const ahead = trap.a - S.dist;
    if (!trap.warned && ahead > 0 && ahead < RADAR_HUD_D) {
      trap.warned = 1;
      dragBeep(false);
      showMsg(
        `${_L('📸 RADAR KAPANI ')}${Math.round(ahead)}${_L(' m — LİMİT ')}${spdN(trap.lim)}${_L(' km/h!')}`,
        TONE.warn,
        2,
      );
    }
    if (trap.hit || ahead > 0 || S.dist > trap.b || !speeding(trap, S.speed)) continue;
    trap.hit = 1;
    S.speed = caughtSpeed(trap.lim);
    S.flashT = 1.2;
    shakeAtLeast(1);
    thunk();
    showMsg(
      `${_L('📸 RADAR KAPANINA YAKALANDIN! Limit ')}${spdN(trap.lim)}${_L(' km/h — hız kesildi')}`,
      TONE.danger,
      2.2,
    );
  }
}

/** The zone that the panel shows: whether the car is in it, metres to its start or end, and progress from 0 to 1. */
export function radarHudZone(zones: readonly CameraZone[], dist: number) {
  let z: CameraZone | null = null;
  for (const trap of zones) if (dist <= trap.b && (!z || trap.a < z.a)) z = trap;
  if (!z || z.a - dist > RADAR_HUD_D) return null;
  const inZ = dist >= z.a;
  const rem = (inZ ? z.b : z.a) - dist;
  return { z, inZ, rem, f: inZ ? clamp01((dist - z.a) / Math.max(1, z.b - z.a)) : 1 - rem / RADAR_HUD_D };
}

/** The panel's speed scale in display units, with limit and speed also as shares of its length. */
export function radarHudBar(trap: CameraZone, speed: number) {
  const lim = spdN(trap.lim);
  const top = Math.max(lim + 20, Math.ceil((1.5 * lim) / 10) * 10);
  const shown = Math.max(0, spdF(speed * KMH_PER_MS));
  return {
    lim,
    top,
    cur: Math.round(shown),
    fLim: lim / top,
    fCur: Math.min(1, shown / top),
    over: speeding(trap, speed),
  };
}
