// An engine whose sound changes its nature with speed: the profile's own numbers blend into a second set.
import { lerp } from '../../core/math';
import type { Sound, SoundProfile } from '../profiles/profile';
import { gzSm } from './layer';

/** The lists and the single numbers that blend. */
const GZ_MORPH_F = ['formants', 'lp', 'drive', 'mix', 'sub', 'half', 'volume', 'burn', 'mech', 'intake'] as const;
const SCALARS = ['thirdRise', 'evenness', 'jitter'] as const;

/** A copy with lists of its own, which the layers may rewrite. */
export function workingCopy(P: SoundProfile): SoundProfile {
  const copy = { ...P };
  for (const field of GZ_MORPH_F) Object.assign(copy, { [field]: [...P[field]] });
  return copy;
}

/** Writes the blend of two sounds into a third. What `to` lacks is as in `from`. */
export function blendSound(into: Sound, from: Sound, to: Partial<Sound>, weight: number): void {
  for (const field of GZ_MORPH_F) {
    const start = from[field];
    const end = to[field] ?? start;
    for (let i = 0; i < start.length; i++) into[field][i] = lerp(start[i], end[i], weight);
  }
  for (const field of SCALARS) into[field] = lerp(from[field], to[field] ?? from[field], weight);
}

export const morphTarget = ({ morph }: SoundProfile, rpm: number): number =>
  morph ? gzSm(morph.rpm0, morph.rpm1, rpm) : 0;

/** The weight one frame later; it settles in about eight. */
export const nextMorphWeight = (weight: number, P: SoundProfile, rpm: number): number =>
  lerp(weight, morphTarget(P, rpm), 0.12);
