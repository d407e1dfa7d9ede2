/** Why a police car crashes. */

import { S } from '../../../vehicle/state';
import type { CrashCause } from '../series/types';
import { KU } from '../state';
import { KU_CFG as C } from '../tuning.data';
import type { PoliceCar } from '../types';
import { aheadOfPlayer } from './cars';

/** The player brakes in front of a police car: how near and how much faster it must be, and the pause between two. */
export const BRAKE_CHECK = { pedal: 0.7, near: 7, faster: 3, lanes: 0.5, pause: 6 };
/** So soon after it he is still to blame, s. */
const JUST_NOW = 0.01;

/** The cause of every crash that the present call brings about. */
let label: CrashCause | null = null;

export const isLabelled = (): boolean => label !== null;

export function under(cause: CrashCause, act: () => void): void {
  label = cause;
  try {
    act();
  } finally {
    label = null;
  }
}

export function isBrakeCheck(car: PoliceCar): boolean {
  const behind = -aheadOfPlayer(car);
  const { pedal, near, faster, lanes, pause } = BRAKE_CHECK;
  const braked = KU.judoBk >= pause - JUST_NOW && S.brake > pedal && car.tr.v - S.speed > faster;
  return braked && behind > 0 && behind < near && Math.abs(car.tr.lane - S.laneVis) < lanes;
}

export function kuSpKzfNeden({ ykHit, yanVur, vur }: PoliceCar): CrashCause {
  if (label) return label;
  if (ykHit) return 'yikim';
  if (yanVur) return 'oyuncu_yan';
  return vur >= C.ramHit ? 'oyuncu_arka' : 'bilinmeyen';
}
