import type { Phase } from '../types';

export function msnKamTick(_dt: number): void {}
export function msnKamSifirla(): void {}
export function msnKamBant(): void {}
export const msnKamHud = (_phase: Phase): boolean => false;
