import { shell } from '../../shell/state';

/** Where a car's tail lamp is, in car units: its ellipse [x, y, rx, ry, degrees], or only its corner. */
export interface TailLamp {
  tailP?: readonly number[];
  rlight?: readonly number[];
}

export const tailX = (lamp: TailLamp): number => lamp.tailP?.[0] ?? (lamp.rlight?.[0] ?? 0) + 2;
export const tailY = (lamp: TailLamp): number => lamp.tailP?.[1] ?? (lamp.rlight?.[1] ?? 26) + 4;
export const tailRx = (ellipse?: readonly number[]): number => ellipse?.[2] || 2.2;
export const tailRy = (ellipse?: readonly number[]): number => ellipse?.[3] || 3.6;

/** Moves a light's value one frame towards its target, at a rate per second for each direction. */
export function easeLight(value: number, target: number, rise: number, fall: number): number {
  const dt = shell.FDT > 0 ? Math.min(0.1, shell.FDT) : 1 / 60;
  return value + (target - value) * Math.min(1, dt * (target > value ? rise : fall));
}
