/** A big engine rocks its car when it is revved: the body squashes a little while the wheels stay. */
import { SND_PROF } from '../audio/profiles/table';
import type { Car } from '../vehicle/cars';
import { S, vehicle } from '../vehicle/state';
import { render } from './state';

const ROCKING_CYLINDERS = 8;
/** The pivot stands this share of the way from the car's origin down to the ground. */
const PIVOT_SHARE = 0.4;

/** How strongly the active car's engine rocks its body; 0 for not at all. */
export function trqK(): number {
  return (SND_PROF[vehicle.CAR]?.cylinders ?? 0) >= ROCKING_CYLINDERS ? 0.3 : 0;
}

/** The body's vertical scale under the engine's torque; sets its pivot `TRQ_A`. */
export function trqRoll(C: Car, scale: number): number {
  const weight = S.trq > 0.002 ? trqK() : 0;
  const ground = (Math.max(C.wheels[0][1], C.wheels[1][1]) + (C.tireR || C.wr) - C.oy) * scale;
  if (weight === 0 || ground <= 8) return 1;
  render.TRQ_A = PIVOT_SHARE * ground;
  return 1 - (0.68 * Math.min(1.1, S.trq) * weight) / (ground - render.TRQ_A);
}
