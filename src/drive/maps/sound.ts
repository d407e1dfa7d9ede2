/** The sound of all maps, whichever is current. One that fails does not hold up the others. */

import { guard } from '../../core/guard';
import { MAP_MODULES } from './current';

export function stepMapSounds(dt: number): void {
  for (const { sound } of MAP_MODULES.values()) if (sound?.step) guard(sound.step, dt);
}

/** Lets a landing raise the tyres' voices; `level` is 0 while muted, else 1. */
export function playMapTyres(level: number): void {
  for (const { sound } of MAP_MODULES.values()) if (sound?.tyres) guard(sound.tyres, level);
}

export function silenceMaps(): void {
  for (const { sound } of MAP_MODULES.values()) if (sound?.silence) guard(sound.silence);
}

/** Puts the real engine speed back where a map has shown another while the car flew. */
export function restoreRevs(): void {
  for (const { sound } of MAP_MODULES.values()) if (sound?.restoreRevs) guard(sound.restoreRevs);
}
