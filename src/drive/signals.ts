/** Traffic lights, pedestrian crossings and the VIP's drop window: what the rules and the picture both ask. */

import { clamp, mod } from '../core/math';
import type { ChapterKey } from '../rules/rewards';
import { CAREER_HAZARD_WARN_D, LIGHT_YELLOW_T, PED_CROSS_T, PED_LEAD, PED_SAFE } from '../vehicle/constants';
import { S } from '../vehicle/state';
import { curChapterKey, LS } from './level';
import type { LevelOptions, Light, LightState } from './types/level';

/** Length of the stretch in which a VIP may be set down, m. */
const VIP_WINDOW = 100;

export function lightState(light: Light, t = LS.t): LightState {
  const cycle = Math.max(0.1, light.cycle || 12);
  const red = clamp(light.red || 6, 0, cycle);
  const phase = mod(t + (light.off ?? 0), cycle);
  if (phase < red) return 'red';
  return phase >= cycle - LIGHT_YELLOW_T ? 'yellow' : 'green';
}

export const lightRed = (light: Light, t = LS.t): boolean => lightState(light, t) === 'red';

/** Whether a pedestrian who has come this far (0..1) is still in the road. */
export const pedUnsafe = (progress: number | undefined): boolean => progress !== undefined && progress < PED_SAFE;

export function walkPedestrians(peds: readonly { d: number }[], dt: number): void {
  for (let i = 0; i < peds.length; i++) {
    const progress = LS.ped[i];
    if (progress !== undefined) LS.ped[i] = Math.min(1, progress + dt / PED_CROSS_T);
    else if (peds[i].d - S.dist < PED_LEAD) LS.ped[i] = 0.0001;
  }
}

type Hazard =
  | { type: 'light'; gap: number; index: number; state: LightState }
  | { type: 'ped'; gap: number; index: number; progress: number | undefined };

/** Index of the nearest thing ahead within the warning range, or -1. */
function nearestAhead(things: readonly { d: number }[], dist: number): number {
  let nearest = -1;
  for (let i = 0; i < things.length; i++) {
    const gap = things[i].d - dist;
    if (gap > 0 && gap <= CAREER_HAZARD_WARN_D && (nearest < 0 || things[i].d < things[nearest].d)) nearest = i;
  }
  return nearest;
}

/** The nearest light or crossing ahead; the light, where they stand together. */
export function careerHazard({ lights, peds }: LevelOptions, dist: number, t = LS.t): Hazard | null {
  const lightAt = lights ? nearestAhead(lights, dist) : -1;
  const pedAt = peds ? nearestAhead(peds, dist) : -1;
  const light = lightAt < 0 ? undefined : lights?.[lightAt];
  const ped = pedAt < 0 ? undefined : peds?.[pedAt];
  if (light && !(ped && ped.d < light.d))
    return { type: 'light', gap: light.d - dist, index: lightAt, state: lightState(light, t) };
  return ped ? { type: 'ped', gap: ped.d - dist, index: pedAt, progress: LS.ped[pedAt] } : null;
}

/** Whether a level of the chapter with this key ends with a stop in the drop window. */
export const hasDropWindow = (key: ChapterKey | null, level: LevelOptions): boolean =>
  key === 'kargo' && Boolean(level.goalDist);

/** Where the car stands to the running level's drop window; null when it has none. */
export function vipDropState(level: LevelOptions, dist: number) {
  if (!hasDropWindow(curChapterKey(), level)) return null;
  const start = level.goalDist ?? 0;
  const end = start + VIP_WINDOW;
  return {
    start,
    end,
    inside: dist >= start && dist <= end,
    missed: dist > end,
    distance: Math.max(0, Math.ceil(start - dist)),
    remaining: Math.max(0, Math.ceil(end - dist)),
  };
}
