import type { Debris } from '../types';

export function msnKalDeb(_piece: Debris, _dt: number): void {}
