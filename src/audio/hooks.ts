import { hook } from '../core/hook';
import type { Peer } from '../drive/racers';

/**
 * Draws the flame of an exhaust pop; `level` is 0 to 1. Counts the tongues made. Only the sound knows when a pop is fired,
 * and the picture is drawn above it.
 */
export const egzPopFx = hook(
  (_level: number, _kind: 'clp' | 'shp' | 'salvo' | 'pv', _peer?: string | Peer): number => 0,
);

// The ladder of graphics quality judges dropouts at once, and itself asks the sound for its settings.

/** Tells it of `count` dropouts, `seconds` long in all, at the monotonic time `at`. */
export const ogSesBildir = hook((_at: number, _count: number, _seconds: number): void => {});

/** Tells it that the sound's protection has risen to a level. */
export const ogSesYuksel = hook((_level: number): void => {});
