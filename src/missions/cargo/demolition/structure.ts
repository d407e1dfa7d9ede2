/** Questions about a structure beside the road. */

import { clamp01 } from '../../../core/math';
import { KU_CFG as C } from '../tuning.data';
import type { StandingStructure } from './types';

/** Cars this far beside its outer lanes are still under it, in lanes. */
const EDGE = 0.45;

/** How far it has come down: 0 standing, 1 lying. A timed fall stands until its moment, and is in time for the impact. */
export function kuYkUV({ zT, zam, gs, tI, T }: StandingStructure): number {
  if (!zam) return clamp01(zT / T.tF);
  const impact = T.tI / T.tF;
  if (zT <= gs) return 0;
  if (zT < tI) return (impact * (zT - gs)) / Math.max(0.001, tI - gs);
  return Math.min(1, impact + (zT - tI) / T.tF);
}

/** Where it hits the road. */
export const hitsFrom = ({ x0, T }: StandingStructure): number => x0 + (T.vur?.[0] ?? 0);
export const hitsTo = ({ x0, x1, T }: StandingStructure): number => (T.vur ? x0 + T.vur[1] : x1);

export const kuYkSeritIc = ({ sr }: StandingStructure, lane: number): boolean =>
  lane >= sr[0] - EDGE && lane <= sr[1] + EDGE;

/** Whether a car with its rear end there lies where it hits the road, shrunk (or with a negative margin grown). */
export const isUnder = (y: StandingStructure, position: number, margin: number): boolean =>
  position + C.carLen > hitsFrom(y) + margin && position < hitsTo(y) - margin;

/** Whether a car is on the stretch that it covers, grown by a margin. */
export const kuYkAyakIzi = (y: StandingStructure, position: number, lane: number, margin = 0): boolean =>
  kuYkSeritIc(y, lane) && position + C.carLen > y.x0 - margin && position < y.x1 + margin;

export const middleOf = ({ x0, x1 }: StandingStructure): number => (x0 + x1) / 2;
export const middleLane = ({ sr }: StandingStructure): number => (sr[0] + sr[1]) / 2;
