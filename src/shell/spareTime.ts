/** The one queue of work that is done between two frames. Its jobs take turns, a step at a time. */
import { monoNow } from '../core/clock';
import { guard } from '../core/guard';
import { shell } from './state';

/** Does a piece of a job, and tells whether there is more. A job that throws is over. */
type Step = () => boolean;

/**
 * - `idle`: work done ahead, in steps of about a millisecond. It gets what time the frames leave over.
 * - `soon`: work that somebody waits for, in slices of several milliseconds. One is done as soon as the thread is free.
 */
type Pace = 'idle' | 'soon';

/** An idle step is begun only with this much time to spare, and the first one after this wait in any case, ms. */
const LEAST_SPARE = 2;
const LONGEST_WAIT = 20;
/** The most idle steps in a row; and how many where the browser does not tell its idle time. */
const MOST_STEPS = 5;
const BLIND_STEPS = 3;
/** After a step that took a slow device so long, all jobs let the next frame go first, ms. */
const LONG_STEP = { took: 30, rest: 10 };

const queue = new Map<Step, Pace>();
const turnAsked = { idle: false, soon: false };
/** Until when all jobs rest, monotonic ms. */
let restsUntil = 0;

/** Runs a task when the browser has time, but after `longestWait` ms in any case. */
export function whenIdle(task: (idle?: IdleDeadline) => void, longestWait: number): void {
  if (typeof requestIdleCallback === 'function') requestIdleCallback(task, { timeout: longestWait });
  else setTimeout(() => task(), 0);
}

/**
 * Who works ahead at a drive's pace: inside its frames, and after them the jobs that are wanted `soon`. None knows of the
 * others, and a slow device has time for one of them in a frame.
 */
type Worker = 'cars' | 'map' | 'soon';

/** What has been worked ahead in the frame of this time stamp, ms; who had to wait, and who had to in the last one. */
const frame = { stamp: -1, ms: 0, waits: null as Worker | null, first: null as Worker | null };
/** After so long, the others wait for the next frame, ms; and how soon that is looked for. */
const ONE_IS_ENOUGH = 8;
const NEXT_FRAME_MS = 5;
/** A frame that has taken so long before its turn has been held up, as by a collection, and leaves it to the next, ms. */
const HELD_UP_MS = 25;

/** When the frame began, monotonic ms; and whether it has been held up, or the last one had. */
const delay = { since: Infinity, now: false, before: false };

export function noteFrameBegins(): void {
  Object.assign(delay, { since: monoNow(), now: false, before: delay.now });
}

export const isFrameLate = (): boolean => monoNow() - delay.since > HELD_UP_MS;

/** Whether this frame leaves to the next what can wait. On a device that is always so slow, every second frame works. */
export function isHeldUp(): boolean {
  delay.now ||= !delay.before && isFrameLate();
  return delay.now;
}

/** After a frame that has been held up, the next one comes before all jobs. */
export function noteFrameEnds(): void {
  if (isHeldUp()) restSpareTime(LONG_STEP.rest);
}

/** Whether this one may work in this frame; if not, it comes first in the next. Tell `workedAhead` how long it took. */
export function mayWorkAhead(worker: Worker): boolean {
  if (frame.stamp !== shell.last) {
    Object.assign(frame, { stamp: shell.last, ms: 0, waits: null, first: frame.waits });
  }
  const mayBegin = worker === 'soon' || !isHeldUp();
  const may = mayBegin && frame.ms < ONE_IS_ENOUGH && (frame.first === null || frame.first === worker);
  if (may) frame.first = null;
  else frame.waits ??= worker;
  return may;
}

export function workedAhead(since: number): void {
  frame.ms += monoNow() - since;
}

function nextOf(pace: Pace): Step | undefined {
  for (const [step, itsPace] of queue) if (itsPace === pace) return step;
  return undefined;
}

/** Behind a loading screen the jobs that are wanted `soon` take their turns in its frames, not between them. */
let inFrames = false;

export function keepSoonInFrames(keep: boolean): void {
  inFrames = keep;
  if (!keep && nextOf('soon')) askForTurn('soon');
}

/** One step of such a job; false if there is none. */
export function workSoon(): boolean {
  const step = nextOf('soon');
  if (!step) return false;
  queue.delete(step);
  if (guard(step)) queue.set(step, 'soon');
  return true;
}

function takeTurn(pace: Pace, idle?: IdleDeadline): void {
  const steps = idle ? MOST_STEPS : BLIND_STEPS;
  if (pace === 'soon' && inFrames) {
    turnAsked.soon = false;
    return;
  }
  if (pace === 'soon' && shell.SCREEN === 'game' && !mayWorkAhead('soon')) restsUntil = monoNow() + NEXT_FRAME_MS;
  for (let left = pace === 'soon' ? 1 : steps; left > 0 && monoNow() >= restsUntil; left--) {
    const step = nextOf(pace);
    if (!step) break;
    queue.delete(step);
    const began = monoNow();
    if (guard(step)) queue.set(step, pace);
    if (monoNow() - began > LONG_STEP.took) restSpareTime(LONG_STEP.rest);
    if (idle && idle.timeRemaining() < LEAST_SPARE) break;
  }
  turnAsked[pace] = false;
  if (nextOf(pace)) askForTurn(pace);
}

function askForTurn(pace: Pace): void {
  if (turnAsked[pace]) return;
  turnAsked[pace] = true;
  if (pace === 'soon') setTimeout(takeTurn, Math.max(0, restsUntil - monoNow()), pace);
  else whenIdle((idle) => takeTurn('idle', idle), LONGEST_WAIT);
}

/** Has `step` called between frames until it answers false. Asking again for one that is waiting changes nothing. */
export function inSpareTime(step: Step, pace: Pace = 'idle'): void {
  queue.set(step, pace);
  askForTurn(pace);
}

/** Has all jobs rest for so long, ms. */
export function restSpareTime(ms: number): void {
  restsUntil = Math.max(restsUntil, monoNow() + ms);
}
