/** The police car that shoots the harpoon keeps behind the player. */

import { clamp } from '../../../core/math';
import { S } from '../../../vehicle/state';
import { KU_EMP } from '../police.data';
import { KU } from '../state';
import type { Harpoon, PoliceCar, PoliceTarget } from '../types';
import { aheadOfPlayer, noDive, playerLane } from './cars';

/** What the shooter stays short of its range, and beyond the distance at which it may change lanes, m. */
const ENTRY = { inRange: 0.8, margin: 2.6 };

export const inShootersLane = ({ c }: Harpoon): boolean => Math.abs(c.tr.lane - S.laneVis) < KU_EMP.seritTol;

/** The gap that the shooter keeps. Before it is in the player's lane, it must stay far enough behind to be let in. */
function gapOf(emp: Harpoon): number {
  if (emp.st !== 'yaklas' || inShootersLane(emp)) return KU_EMP.yakGap;
  return Math.min(KU_EMP.menz[1] - ENTRY.inRange, noDive() + ENTRY.margin);
}

export function kuEmpTakip(car: PoliceCar): PoliceTarget | null {
  const { emp } = KU;
  if (!emp || emp.c !== car) return null;
  const short = -aheadOfPlayer(car) - gapOf(emp);
  return {
    lnT: emp.st === 'yaklas' ? playerLane() : Math.round(emp.aimLane),
    vT: S.speed + clamp(0.55 * short, -12, 14),
  };
}
