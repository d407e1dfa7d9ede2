/**
 * The one question of all that draws, or sounds, with things which may not be made yet:
 *
 *     const picture = PICTURES.find(key, scale) ?? ask(() => PICTURES.paint(key, …));
 *
 * Whether anybody sees the drawing, and whether its frame has time, is known here alone.
 */
import { monoNow } from '../core/clock';
import { fitsAnother, type Job } from '../core/job';
import { isHeldUp, type Jobs } from './spareTime';
import { shell } from './state';

/** The drawing that nobody sees, while there is one. `rehearse` begins and ends it. */
export const rehearsal = {
  on: false,
  /** Until when it makes what is missing, and when it last began to, monotonic ms. */
  until: 0,
  began: 0,
  /** Whether it has made anything, and how many parts it has drawn. */
  makes: false,
  parts: 0,
  /** Whether anything is still missing for want of time, and whether anything is on its way. */
  lacks: false,
  waits: false,
  /** What it needs no more: parts that lack nothing, and jobs that it has waited for. */
  done: new Set<unknown>(),
};

/** What is painted into another picture must be whole: it would lack the rest for good. */
export const isOnScreen = (): boolean => shell.ctx.canvas === shell.cv;

/** So long a frame makes new things before it leaves to the next what others can stand in for, ms. */
const MAKING_MS = { drive: 3, menus: 6 };
/** The last frame that made any, and how long it took over them, ms. */
const making = { frame: -1, ms: 0 };

/** Whether what can wait is left to the next frame, since this one has made others for so long, or has been held up. */
export function isFrameFull(mostMs = shell.SCREEN === 'game' ? MAKING_MS.drive : MAKING_MS.menus): boolean {
  if (rehearsal.on) return false;
  const spent = making.frame === shell.last ? making.ms : 0;
  return spent > mostMs || isHeldUp();
}

/** Makes a thing on show. The time of others inside it is counted once. */
function makeNow<P>(make: () => P): P {
  const before = making.frame === shell.last ? making.ms : 0;
  const began = monoNow();
  try {
    return make();
  } finally {
    Object.assign(making, { frame: shell.last, ms: before + monoNow() - began });
  }
}

/** On a slow device a menu's drawing alone takes a frame's share. New things get so long in any case, ms. */
const LEAST_MAKING_MS = 12;

/**
 * Whether a rehearsal may make another thing. One it always makes. On a menu half of the next must fit in, if it takes as
 * long as the last; a loading screen is over sooner without that.
 */
function hasTime(): boolean {
  const now = monoNow();
  const onMenu = shell.SCREEN !== 'game';
  if (!rehearsal.makes && onMenu) rehearsal.until = Math.max(rehearsal.until, now + LEAST_MAKING_MS);
  const fits = onMenu ? fitsAnother(rehearsal.began, rehearsal.until) : now <= rehearsal.until;
  const has = !rehearsal.makes || fits;
  if (has) rehearsal.began = now;
  rehearsal.makes = true;
  rehearsal.lacks ||= !has;
  return has;
}

/**
 * For something that is missing: makes it now, or gives its `standIn` if it has one and the frame is full. Null if the
 * drawing is to leave it out, since nobody sees that. What is needed by the dozen may count by itself when a frame is full.
 */
export function ask<P, S = null>(make: () => P, standIn?: S, isFull = isFrameFull()): P | S | null {
  if (rehearsal.on) return !isOnScreen() || hasTime() ? make() : null;
  return standIn !== undefined && isFull && isOnScreen() ? standIn : makeNow(make);
}

/**
 * The same for what takes longer than a frame: a list of jobs makes it, and its `standIn` is shown until then. Without one
 * it would vanish from the view, and so is made at once.
 */
export function askLarge<P, S = null>(jobs: Jobs, name: string, make: () => Job<P>, standIn?: S): P | S | null {
  if (jobs.hasFailed(name)) return standIn ?? null;
  if ((standIn === undefined && !rehearsal.on) || !isOnScreen()) return jobs.finishNow(name, make());
  const job = `${jobs.id} ${name}`;
  if (!jobs.has(name)) {
    // It has ended, but what it made has gone again. A rehearsal would wait for ever.
    if (rehearsal.on && rehearsal.done.has(job)) return null;
    jobs.add(name, make());
  }
  jobs.hurry(name);
  if (!rehearsal.on) return standIn ?? null;
  rehearsal.done.add(job);
  comesLater();
  return null;
}

/**
 * For what can't be left out on show: whether this is a rehearsal, which has a list of jobs make it and comes again. If
 * not, make it now.
 */
export function leftToJobs(jobs: Jobs, name: string, make: () => Job): boolean {
  if (!rehearsal.on || !isOnScreen()) return false;
  jobs.add(name, make());
  comesLater();
  return true;
}

/** Tells a rehearsal that something has been left out which is on its way. */
export function comesLater(): void {
  rehearsal.waits = true;
}
