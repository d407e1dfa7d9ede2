/** What the heist's phases call of the container, the police, the drawing and the sounds. */

import { hook } from '../../core/hook';
import type { Cop, Spark } from './types';

// The container

/** A frame of the fall, from the slide off the trailer until the crew has passed it. */
export const msn3DropTick = hook((_dt: number): void => {});
/** A frame of being dragged. */
export const msn3PullTick = hook((_dt: number): void => {});
/** Clears the civilians ahead. */
export const msn3TrfClearTick = hook((_dt: number): void => {});
/** How full a lane is ahead; lower is freer. */
export const msn3LaneCost = hook((_lane: number): number => 0);
/** Metres from the load's rear back to the foremost police car's nose. */
export const msn3PolGap = hook((): number => 1e9);
/** The police car that a swing would hit, and to which side. */
export const msn3SavurOpp = hook((): { c: Cop; dir: number } | null => null);
/** Sparks that fly straight back. */
export const msn3SparksBack = hook((_n: number, _x: number, _y: number, _pool?: Spark[], _floor?: number): void => {});

// The police

export const msn3CopsTick = hook((_dt: number): void => {});
export const msn3WrecksTick = hook((_dt: number): void => {});
export const msn3CatchTick = hook((_dt: number): void => {});
/** Seconds on the catch timer that end the heist. */
export const msn3CatchLim = hook((): number => 1);
export const msn3CopCrash = hook((_cop: Cop, _why: 'savur' | 'carp' | 'zincir' | 'birak', _into?: Cop): void => {});
export const msn3Sparks = hook((_n: number, _x: number, _y: number): void => {});
export const msn3Smoke = hook((_x: number, _y: number): void => {});
/** Runs the particles of a crash once, so that the first one doesn't hold up a frame. */
export const msn3CrashWarm = hook((): void => {});

// The drawing

/** Moves the load's sparks and dust. */
export const msn3FxTick = hook((_dt: number): void => {});
/** Moves the figures in the windows. The hooks that they throw fly by `hook/flight.ts`. */
export const msn3CrewTick = hook((_dt: number): void => {});
