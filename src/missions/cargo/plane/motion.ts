/** What is only seen of the plane: propellers, flaps and rudders. */

import { clamp, TAU } from '../../../core/math';
import { KU } from '../state';
import type { Controls, Plane } from '../types';

/** Drawn angles of the flaps' notches, degrees, and how fast they move, degrees a second. */
const FLAPS = [0, 15, 35];
const FLAP_SPEED = 20;
const ELEVATOR_MOST = 9;
/** Any further in one frame, and the blades would seem to turn backwards. */
const BLADE_STEP = 0.32;

/** Moves what is only seen of the plane: propellers, flaps, rudders. */
export function kuGorselTick(P: Plane, dt: number, { joy }: Pick<Controls, 'joy'>): void {
  const taxiing = P.gnd && KU.ph !== 'kalkis' && KU.ph !== 'inis';
  P.pervW = taxiing ? 6 + 30 * P.thr : 10 + 75 * P.thr;
  P.pervA = (P.pervA + Math.min(P.pervW * dt, BLADE_STEP)) % (100 * TAU);
  P.flapG += clamp(FLAPS[P.flap] - P.flapG, -FLAP_SPEED * dt, FLAP_SPEED * dt);
  P.elev += (-ELEVATOR_MOST * joy - P.elev) * Math.min(1, 6 * dt);
  P.rud = (P.gnd ? 0 : 0.6 * Math.sin(0.9 * P.tt)) + 0.15 * P.roll;
}
