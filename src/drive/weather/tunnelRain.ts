import { clamp } from '../../core/math';
import { activeLevel } from '../level';
import { tunnelDepth } from '../maps/current';
import { modeHas } from '../mode';
import { weather, YAG } from './state';

/** Easing rates, per second: the road dries slowly inside a tunnel; all else changes quickly. */
const QUICK = 6;
const DRYING = 1.5;
const SNAP = 0.002;
/** Share of the rain's sound that a tunnel takes away. */
const MUFFLING = 0.88;

/** How far the view is inside a tunnel, 0..1. */
export const yagTunelHedef = (): number => tunnelDepth();

function approach(value: number, target: number, share: number): number {
  const next = value + (target - value) * Math.min(1, share);
  return Math.abs(target - next) < SNAP ? target : next;
}

function setFactors(inside: number, dryRoad: number): void {
  YAG.t = inside;
  YAG.k = dryRoad;
  YAG.y = 1 - inside;
  YAG.w = 1 - dryRoad;
  YAG.s = 1 - MUFFLING * inside;
}

/** Fades rain (yağmur) and snow out inside a tunnel, and in again outside. */
export function yagTunelTick(dt: number): void {
  const falling = weather.RAINY || modeHas('raining') || activeLevel()?.winter;
  const target = falling ? yagTunelHedef() : 0;
  if (target === 0 && YAG.t === 0 && YAG.k === 0) return;
  const step = clamp(dt, 0, 0.1);
  setFactors(approach(YAG.t, target, QUICK * step), approach(YAG.k, target, (target > YAG.k ? DRYING : QUICK) * step));
}

/** Out in the open again, at once. */
export function yagSifirla(): void {
  setFactors(0, 0);
}
