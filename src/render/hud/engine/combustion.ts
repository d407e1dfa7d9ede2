/** How load and fire colour the moving parts. */

import { clamp01 } from '../../../core/math';
import { fillPath, strokePath, tint, trace, verticalGradient } from '../../../shell/draw/shapes';
import { S } from '../../../vehicle/state';
import { keptGradient } from '../../bake';
import { CRACK, overheat } from './block';

/** The idle's flicker: rounds a second, and the share of a round for which a chamber glows. */
const FLICKER = { rate: 1.9, length: 0.16 };
const LOAD_STEPS = 8;

export const NITRO_FLAME = '120,205,255';

export const onThrottle = (): boolean => S.gas > 0.05;

/** The wheels drive the engine, and no fuel burns. */
const inOverrun = (): boolean => S.gear !== 'N' && S.clutch < 0.4 && Math.abs(S.speed) > 1.5 && S.rpm > 1400;

/** How hard the engine works, 0..1. */
export const engineLoad = (): number => (S.running ? Math.min(1, S.gas + 0.15 + S.boost * 0.3) : 0);

/** The flame under throttle, as "red,green,blue": the more boost, the redder. */
export const petrolFlame = (): string => `255,${Math.round(190 - 60 * S.boost)},80`;

/** The glow of a chamber with the throttle closed, 0..1; `turn` is its place in the round. */
export function idleFlicker(chamber: number, turn: number): number {
  const phase = (FLICKER.rate * S.time + turn) % 1;
  if (inOverrun() || phase >= FLICKER.length) return 0;
  return (1 - phase / FLICKER.length) * (0.85 + 0.15 * Math.sin(37 * S.time + 9 * chamber));
}

/** The getter of the metal of a piston or rotor from `top` to `bottom`, which warms with the load. */
export function loadPaint(top: number, bottom: number): () => CanvasGradient {
  const steps = Array.from({ length: LOAD_STEPS + 1 }, (_, step) => {
    const warmed = (cold: number, rise: number) => Math.round(cold + (rise * step) / LOAD_STEPS);
    return keptGradient(`eng:load${top}:${bottom}:${step}`, () =>
      verticalGradient(top, bottom, [
        [0, `rgb(${warmed(170, 60)},${warmed(168, 15)},165)`],
        [1, `rgb(${warmed(115, 40)},115,118)`],
      ]),
    );
  });
  return () => steps[Math.round(clamp01(engineLoad()) * LOAD_STEPS)]();
}

/** Reddens the current path, a piston or a rotor, in an overheated engine. */
export function tintHotPart(): void {
  if (overheat() > 0.05) tint('rgb(255,52,18)', overheat() * 0.4);
}

/** Darkens the current path and cracks it. */
export function markBroken(crack: readonly number[]): void {
  fillPath('rgba(15,17,22,0.6)');
  trace(crack);
  strokePath(CRACK, 2);
}
