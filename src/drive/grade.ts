/** The slope of a level's road. */

import { lerp } from '../core/math';
import { activeLevel } from './level';
import type { LevelOptions } from './types/level';

/** Routes are measured in this many slices. */
export const ROUTE_SLICES = 60;

interface Sloped {
  grade?: number;
  profile?: readonly (readonly number[])[];
}

/** The grade of a level's road at a distance: linear between the profile's points, level with its ends beyond. */
export function profGradeAt({ grade, profile }: Sloped, d: number): number {
  if (!profile?.length) return grade ?? 0;
  if (d <= profile[0][0]) return profile[0][1];
  for (let i = 1; i < profile.length; i++) {
    const from = profile[i - 1];
    const to = profile[i];
    if (d <= to[0]) return lerp(from[1], to[1], (d - from[0]) / Math.max(1e-6, to[0] - from[0]));
  }
  return profile[profile.length - 1][1];
}

/** The grade of the running level's road at a distance; 0 without one. */
export function gradeAt(d: number): number {
  const level = activeLevel();
  return level ? profGradeAt(level, d) : 0;
}

/** Metres climbed over the whole level; descents give nothing back. */
export function levelClimb(level: LevelOptions): number {
  const { goalDist = 0, grade = 0, profile } = level;
  if (!profile) return Math.max(0, grade) * goalDist;
  const slice = goalDist / ROUTE_SLICES;
  let climb = 0;
  for (let i = 0; i < ROUTE_SLICES; i++) climb += Math.max(0, profGradeAt(level, (i + 0.5) * slice)) * slice;
  return climb;
}
