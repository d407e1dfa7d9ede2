/** One generation of smoke emits; both move and are drawn, so that the one switched away from fades out. */

import type { Drive } from '../../../rules/carSpecs.data';
import { ts3StepEmit } from './emitter';
import { ts3Draw } from './picture';
import { ts3Reset, ts3Update } from './puffs';
import { tsmokeDraw, tsmokeReset, tsmokeStepEmit, tsmokeUpdate } from './secondGeneration';
import { LONGEST_STEP, smkV } from './version';

const isStep = (dt: number): boolean => dt > 0 && Number.isFinite(dt);

/** One emission step of the tyre smoke. */
export function smkStep(dt: number, drive: Drive): void {
  if (!isStep(dt)) return;
  const emit = smkV() === 2 ? tsmokeStepEmit : ts3StepEmit;
  emit(Math.min(dt, LONGEST_STEP), drive);
}

/** Moves and ages the tyre smoke, of every kind. */
export function smkUpdate(dt: number): void {
  if (!isStep(dt)) return;
  tsmokeUpdate(dt);
  ts3Update(dt);
}

/** Draws the tyre smoke behind the cars (0) or in front of them (1). */
export function smkDraw(c: CanvasRenderingContext2D, layer: 0 | 1): void {
  tsmokeDraw(c, layer);
  ts3Draw(c, layer);
}

/** Empties the tyre-smoke pools. */
export function smkReset(): void {
  tsmokeReset();
  ts3Reset();
}
