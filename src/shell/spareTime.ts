/**
 * The scheduler: it alone shares out frames. A frame does its own work and ends. Whatever can wait is a job: once the
 * browser has painted the frame, jobs take turns, a step at a time, for as long as the frame has time left.
 *
 * A room keeps its jobs in a list, `new Jobs(rule)`, and gives each a name. Steps of about a millisecond fit in best; one
 * that could go on asks for `timeLeft()`. `inSpareTime` takes a single function in place of a list.
 */
import { monoNow } from '../core/clock';
import { attempt, guard } from '../core/guard';
import { finish, fitsAnother, type Job, WAITS } from '../core/job';
import { ACILIS_YUK, shell } from './state';

/** Does a piece of work. Tells whether there is more, and whether that must wait for the next frame. One that throws is over. */
type Step = () => boolean | typeof WAITS;

/**
 * How long after its beginning a frame still works, and what the steps get if it has taken longer; and when they go on if no
 * other frame has come, ms. On menus the player may wait for a picture, and behind a loading screen for them all.
 */
const SHARE = {
  drive: { ends: 8, least: 2, pause: 40 },
  menus: { ends: 12, least: 7, pause: 8 },
  covered: { ends: 15, least: 12, pause: 2 },
};
/** The same where next to nothing moves: a menu's last picture stays until the next one can be drawn, or a cover is up. */
const STILL = { ends: 20, least: 16, pause: 2 };
/** The same for a menu that opens: no picture is drawn meanwhile, and the player waits for it. */
const OPENING = { ends: 30, least: 10 };
/** And for what an open menu waits for: it goes before all else, and its frames may be a little longer. */
const AWAITED = { ends: 33, least: 7, pause: 2 };
/** Where drawing and painting take so long, every second frame is left to that whole, and the last picture stays, ms. */
const LONG_FRAME = { from: 20, ends: 40 };
/** It asks for that in every frame. What it has not asked for so long is awaited no more, ms. */
const ASKED_LATELY_MS = 250;
/** A frame that took so long has been held up, as by a collection, and leaves its steps to the next one, ms. */
const HELD_UP_MS = 25;
/** On menus, steps rest only after one as long as this: a slow device draws each more slowly than the above, ms. */
const MENU_HELD_UP_MS = 50;
/** The most that a slow frame leaves them, ms. */
const MOST_SLOW_MS = 50;
/** Where no frames come, as on a hidden page, or none of the steps can go on, there is a turn every so many ms. */
const TICK_MS = 40;
/** What has failed is not tried again before so long, ms: it would fail in every frame. */
const RETRY_MS = 3000;
/** A clock too coarse to see single steps must not let them hold up a frame. */
const MOST_STEPS = 2000;

/** The steps, the next one first, with the time that each took last, ms. */
const queue = new Map<Step, number>();
/** Those that the open screen waits for, and when it last asked for each, monotonic ms. */
const awaited = new Map<Step, number>();
/**
 * When the frame began, monotonic ms, and how long it took until it was painted; whether it has been held up, or the last one
 * had; whether it was left to jobs; and whether a job has used it up within.
 */
const frame = { began: Number.NEGATIVE_INFINITY, took: 0, late: false, before: false, left: false, spent: false };
/** Outside of a turn, time has no end; but the sum of times must stay a number. */
const NEVER = Number.MAX_SAFE_INTEGER;
/** When the last turn began, until when it lasts if it still does (monotonic ms), and whether any step could go on in it. */
const turn = { began: Number.NEGATIVE_INFINITY, ends: NEVER, worked: true };
/** What a list's limit of steps counts for: a frame of a drive, and elsewhere `TICK_MS`; since when, monotonic ms. */
const round = { number: 0, began: Number.NEGATIVE_INFINITY };
/** Until when all steps rest, monotonic ms. */
let restsUntil = 0;
let covered = false;
let timer: ReturnType<typeof setTimeout> | undefined;

/** Has `step` called between frames until it answers false. Asking again for one that is waiting changes nothing. */
export function inSpareTime(step: Step): void {
  if (!queue.has(step)) queue.set(step, 0);
  turn.worked = true;
  if (timer === undefined) askForTurn(TICK_MS);
}

/** What is left of the turn for a step that does several things at once, ms. Whoever does them outside has no limit. */
export const timeLeft = (): number => turn.ends - monoNow();

/** A loading screen has opened or closed. Behind it, frames are for the jobs. */
export function coverFrames(on: boolean): void {
  covered = on;
  if (on) restsUntil = 0;
}

/** Has all jobs rest for so long, ms, but those that the open screen waits for: its first frames are long enough. */
export function restSpareTime(ms: number): void {
  restsUntil = Math.max(restsUntil, monoNow() + ms);
}

export function noteFrameBegins(): void {
  clearTimeout(timer);
  timer = undefined;
  Object.assign(frame, { began: monoNow(), took: 0, late: false, before: frame.late, spent: false });
}

/** Leaves a frame to what the open screen waits for, if the last one was long. Tells whether it is over with that. */
export function leaveFrame(): boolean {
  const now = monoNow();
  // Without a turn since, the frame has been painted only now.
  const took = frame.took || now - frame.began;
  const isDue = !frame.left && took > LONG_FRAME.from && now >= restsUntil && shell.SCREEN !== 'game';
  frame.left = isDue && isAwaited(now) && workUntil(now + LONG_FRAME.ends, true);
  if (frame.left) askForTurn(TICK_MS);
  return frame.left;
}

/** The browser paints what the frame has drawn before it runs the timer: that time counts too. */
export function noteFrameEnds(): void {
  if (queue.size === 0) return;
  // Steps that only wait are not to cost every frame of a drive a turn.
  const isDue = turn.worked || covered || monoNow() - turn.began >= TICK_MS;
  askForTurn(isDue ? 0 : TICK_MS, isDue);
}

/** Before the first frame, none is late. */
const isFrameLate = (): boolean => Number.isFinite(frame.began) && monoNow() - frame.began > HELD_UP_MS;

/**
 * Whether this frame leaves to the next what can wait. On a device that is always so slow, every second frame works. While a
 * loading screen's first frames have no time for jobs, they have none for anything else that nobody sees or hears.
 */
export function isHeldUp(): boolean {
  if (covered && shell.SCREEN === 'game' && frame.began < restsUntil) return true;
  frame.late ||= !frame.before && isFrameLate();
  return frame.late;
}

function askForTurn(wait: number, afterFrame = false): void {
  clearTimeout(timer);
  timer = setTimeout(takeTurn, wait, afterFrame);
}

/** Whether the open screen still waits for anything. */
function isAwaited(now: number): boolean {
  for (const [step, asked] of awaited) if (!queue.has(step) || now - asked > ASKED_LATELY_MS) awaited.delete(step);
  return awaited.size > 0;
}

function shareNow(forScreen: boolean): { ends: number; least: number; pause: number } {
  if (covered) return STILL;
  if (ACILIS_YUK.on) return SHARE.covered;
  if (shell.SCREEN === 'game') return SHARE.drive;
  return forScreen ? AWAITED : SHARE.menus;
}

/** A slow device has few frames. Each gives its steps a part of the time that it has taken, or pictures would come very late. */
const slowShare = (ms: number): number =>
  ms > HELD_UP_MS ? Math.min(MOST_SLOW_MS, ms * (shell.SCREEN === 'game' ? 0.05 : 0.25)) : 0;

/** Whether the steps rest after this frame: it began in a rest, has been held up, or a menu that opens has used it up. */
function restsAfter(now: number): boolean {
  if (frame.began < restsUntil) return true;
  if (covered) return false;
  if (shell.SCREEN === 'game') return isHeldUp();
  return frame.spent || (now - frame.began > MENU_HELD_UP_MS && isHeldUp());
}

function takeTurn(afterFrame: boolean): void {
  const now = monoNow();
  if (afterFrame) frame.took = now - frame.began;
  const forScreen = isAwaited(now);
  const rests = !forScreen && (afterFrame ? restsAfter(now) : now < restsUntil);
  const isNewRound = shell.SCREEN === 'game' || now - round.began >= TICK_MS;
  if (isNewRound) Object.assign(round, { number: round.number + 1, began: now });
  const { ends, least, pause } = shareNow(forScreen);
  const share = Math.max(least, afterFrame && !forScreen ? slowShare(now - frame.began) : 0);
  if (!rests) workUntil(Math.max(now + share, frame.began + ends));
  timer = undefined;
  if (queue.size > 0) askForTurn(turn.worked && !rests ? pause : TICK_MS);
}

/** Others have their turn only while all that is awaited waits itself. Tells whether any work could be done. */
function workUntil(ends: number, onlyForScreen = false): boolean {
  Object.assign(turn, { began: monoNow(), ends, worked: false });
  if (awaited.size > 0) takeSteps(ends, true);
  if (!turn.worked && !onlyForScreen) takeSteps(ends, false);
  turn.ends = NEVER;
  return turn.worked;
}

/** A step is begun if at least half of it fits in, going by the last time. One that has more to do comes last. */
function takeSteps(ends: number, forScreen: boolean): void {
  const waiting: Step[] = [];
  let left = MOST_STEPS;
  // What is put back into a map while it is run through turns up again.
  for (const [step, took] of queue) {
    if (awaited.has(step) !== forScreen) continue;
    const began = monoNow();
    if (turn.worked && (began + took / 2 > ends || --left === 0)) break;
    queue.delete(step);
    const more = guard(step);
    if (more === WAITS) waiting.push(step);
    else turn.worked = true;
    if (more === true) queue.set(step, monoNow() - began);
  }
  for (const step of waiting) queue.set(step, 0);
}

/**
 * Works on a job in the midst of a frame that has little else to do, since the last picture stays or something covers it.
 * True when the job is over, and at least half of that time is left to show what it has made.
 */
export function workInFrame(job: Job): boolean {
  const { ends, least } = shell.SCREEN === 'game' ? SHARE.covered : OPENING;
  const began = monoNow();
  turn.ends = Math.max(began + least, frame.began + ends);
  const half = (began + turn.ends) / 2;
  try {
    for (;;) {
      const stepBegan = monoNow();
      const { done, value } = job.next();
      if (done) return monoNow() < half;
      if (value === WAITS) return false;
      frame.spent = !fitsAnother(stepBegan, turn.ends);
      if (frame.spent) return false;
    }
  } finally {
    turn.ends = NEVER;
  }
}

/** A job that the player waits for: each of its steps lasts for as long as the frame has time. */
export function* eagerly<Result>(job: Job<Result>): Job<Result> {
  try {
    for (;;) {
      let began = monoNow();
      let step = job.next();
      while (!step.done && step.value !== WAITS && fitsAnother(began, turn.ends)) {
        began = monoNow();
        step = job.next();
      }
      if (step.done) return step.value;
      yield step.value;
    }
  } finally {
    job.return(undefined as Result);
  }
}

/** What limits a list, besides the time that frames have left. */
interface ListRule {
  /** Whether it may work now. */
  mayWork?(): boolean;
  /** The most steps after a frame of a drive, and elsewhere in `TICK_MS`. A loading screen lifts this limit. */
  perFrame?: number;
  /** The least time from the beginning of one job to that of the next, ms. */
  apartMs?: number;
  /** Whether a job that has begun is finished before another begins, even while it waits: each may hold megabytes. */
  oneByOne?: boolean;
}

let lists = 0;

/** A room's jobs, by name. They are done one after another; while one waits, the next goes on. One that throws is over. */
export class Jobs {
  /** Tells two lists apart that have jobs of one name. */
  readonly id = ++lists;
  private readonly jobs = new Map<string, Job<unknown>>();
  private readonly rule: ListRule;
  /** Those that have done a step, and when the last of them did its first, monotonic ms. */
  private readonly begun = new Set<Job<unknown>>();
  private lastBegan = Number.NEGATIVE_INFINITY;
  /** Those that have thrown, and when, monotonic ms. */
  private readonly failures = new Map<string, number>();
  /** How many steps have been done in which round. */
  private readonly done = { steps: 0, round: 0 };

  constructor(rule: ListRule = {}) {
    this.rule = rule;
  }

  get size(): number {
    return this.jobs.size;
  }

  get names(): Iterable<string> {
    return this.jobs.keys();
  }

  has(name: string): boolean {
    return this.jobs.has(name);
  }

  /** Adds a job, unless one of that name is there. */
  add(name: string, job: Job<unknown>): void {
    if (!this.jobs.has(name)) this.jobs.set(name, job);
    inSpareTime(this.step);
  }

  /** Whether a job of that name has just failed. */
  hasFailed(name: string): boolean {
    return monoNow() - (this.failures.get(name) ?? Number.NEGATIVE_INFINITY) < RETRY_MS;
  }

  /** Does a job at once, in place of one that waits. Null if it fails. */
  finishNow<Result>(name: string, job: Job<Result>): Result | null {
    this.cancel(name);
    const made = guard(() => ({ result: finish(job) }));
    if (!made) this.failures.set(name, monoNow());
    return made?.result ?? null;
  }

  /**
   * Gives a job the next turn. The screen that waits for it, or the race behind its loading screen, asks in every frame, and
   * until it is done all other lists rest.
   */
  hurry(name: string): void {
    if (!this.jobs.has(name)) return;
    if (covered || shell.SCREEN !== 'game') awaited.set(this.step, monoNow());
    for (const [other, job] of [...this.jobs]) if (other !== name && this.jobs.delete(other)) this.jobs.set(other, job);
  }

  /** Gives a job up. */
  cancel(name: string): void {
    const job = this.jobs.get(name);
    if (job) this.drop(name, job);
  }

  clear(goes = (_name: string) => true): void {
    for (const name of this.jobs.keys()) if (goes(name)) this.cancel(name);
  }

  private drop(name: string, job: Job<unknown>): void {
    if (this.jobs.get(name) === job) this.jobs.delete(name);
    this.begun.delete(job);
    // One that gives itself up refuses while it runs, and is dropped again after its step.
    attempt(() => job.return(undefined), undefined);
  }

  private step = (): boolean | typeof WAITS => {
    for (const [name, job] of this.mayWork() ? this.jobs : []) {
      const isNew = !this.begun.has(job);
      if (isNew && !this.mayBegin()) continue;
      const result = guard(nextStep, job);
      if (!result) this.failures.set(name, monoNow());
      if (result?.done !== false || this.jobs.get(name) !== job) this.drop(name, job);
      else if (result.value === WAITS) continue;
      else this.begun.add(job);
      if (isNew) this.lastBegan = monoNow();
      this.done.steps++;
      return this.jobs.size > 0;
    }
    return this.jobs.size > 0 && WAITS;
  };

  private mayWork(): boolean {
    const { mayWork, perFrame = Number.POSITIVE_INFINITY } = this.rule;
    if (this.done.round !== round.number) Object.assign(this.done, { steps: 0, round: round.number });
    return (covered || this.done.steps < perFrame) && mayWork?.() !== false;
  }

  private mayBegin(): boolean {
    const { apartMs = 0, oneByOne } = this.rule;
    return !(oneByOne && this.begun.size > 0) && (apartMs === 0 || monoNow() - this.lastBegan >= apartMs);
  }
}

const nextStep = (job: Job<unknown>) => job.next();
