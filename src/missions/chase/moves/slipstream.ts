import { S } from '../../../vehicle/state';
import { MSN } from '../state';
import { MSN_CFG as C } from '../tuning';
import type { ChaseCar } from '../types';

/** m/s. */
const LEAST_SPEED = 8;

/** Behind the thief the patrol car accelerates harder, and is drawn on past its top speed. */
export function msnSlipstream(thief: ChaseCar, dt: number, gap: number): void {
  MSN.slip = Math.abs(S.laneVis - thief.lane) < 0.5 && gap >= C.slipMin && gap <= C.slipMax && S.speed > LEAST_SPEED;
  if (!MSN.slip) return;
  MSN.slipT += dt;
  S.speed += Math.max(0, S.speed - MSN.vPrev) * (C.slipAcc - 1);
  const top = MSN.vL * C.slipTop;
  if (S.speed > 0.96 * MSN.vL && S.speed < top) S.speed = Math.min(top, S.speed + 0.6 * dt * (top - 0.9 * MSN.vL));
}
