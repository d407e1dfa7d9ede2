/** How a police car without a role hunts the player. */

import { clamp } from '../../../core/math';
import { LNS } from '../../../drive/lanes';
import { S } from '../../../vehicle/state';
import type { PoliceCar } from '../types';
import { besideLane, playerIsSlow } from './cars';
import { kuCopHizK } from './settings';

/** Where a car is to go, and where it is. */
interface Goal {
  v: number;
  lane: number;
  position: number;
}

/** The speed that closes a gap, m. */
export const closingSpeed = (gap: number): number =>
  Math.max(0, S.speed) * kuCopHizK() + (gap > 10 ? clamp(0.12 * gap, 3, 15) : 2.5);

/** Odd cars pass the slow player and cut in before him; even ones stay beside him. */
function squeeze({ i }: PoliceCar, goal: Goal): void {
  const v = Math.max(0, S.speed);
  if (i % 2) {
    goal.v = v + clamp(0.4 * (S.dist + 12 - goal.position), -10, 14);
    goal.lane = goal.position - S.dist > 6 ? S.lane : besideLane(S.lane, -1);
  } else {
    goal.v = v + clamp(0.4 * (S.dist - goal.position), -8, 14);
    goal.lane = besideLane(S.lane, 1);
  }
}

/** Drives past the player, and then in front of him. */
function block(goal: Goal): void {
  const past = goal.position - S.dist > 8;
  goal.v = Math.max(0, S.speed) + (past ? -2.5 : 4);
  if (!past) goal.lane = (S.lane + 1) % LNS.lanes;
}

export function plainTarget(car: PoliceCar, goal: Goal): void {
  if (car.geri > 0) goal.v = Math.max(0, S.speed) - 3;
  else if (playerIsSlow()) squeeze(car, goal);
  else if (car.blok) block(goal);
  else goal.v = closingSpeed(S.dist - goal.position);
}
