/** Work that is done between two frames, in the time that they leave over. */
import { guard } from '../core/guard';

/** A step is begun only with this much time to spare, and the first one after this wait in any case, ms. */
const LEAST_SPARE = 2;
const LONGEST_WAIT = 20;
/** The most steps between two frames; and how many where the browser does not tell its idle time. */
const MOST_STEPS = 5;
const BLIND_STEPS = 3;

/** Runs a task when the browser has time, but after `longestWait` ms in any case. */
export function whenIdle(task: (idle?: IdleDeadline) => void, longestWait: number): void {
  if (typeof requestIdleCallback === 'function') requestIdleCallback(task, { timeout: longestWait });
  else setTimeout(() => task(), 0);
}

/**
 * Makes a function that asks for a few calls of `step` after the present frame. A step takes about a millisecond, and
 * tells whether it found something to do.
 */
export function spareTimeWorker(step: () => boolean): () => void {
  let asked = false;

  function work(idle?: IdleDeadline): void {
    asked = false;
    for (let left = idle ? MOST_STEPS : BLIND_STEPS; left > 0; left--) {
      if (!guard(step) || (idle && idle.timeRemaining() < LEAST_SPARE)) return;
    }
  }

  return () => {
    if (asked) return;
    asked = true;
    whenIdle(work, LONGEST_WAIT);
  };
}
