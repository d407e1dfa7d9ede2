import { hook } from '../core/hook';
import type { Traffic } from '../drive/types/traffic';

/** Draws the EMP shooter on a police car: its middle, the road under it, and the design units in a mesh unit. */
export const kuEmpPolis = hook((_car: Traffic, _x: number, _ground: number, _kk: number): void => {});

/** Asked while the police cars' renderer is not ready: mends it, and tells whether they may be drawn all the same. */
export const kuPlOnar = hook((): boolean => false);
