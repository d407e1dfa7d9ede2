/** Drawing where nobody sees it, so that all is made which a first drawing needs. */
import { monoNow } from '../core/clock';
import { type Job, WAITS } from '../core/job';
import { isOnScreen, rehearsal } from './ask';
import { guardDrawing } from './draw/guardDrawing';
import { timeLeft } from './spareTime';
import { shell } from './state';

/** It gives up what has been on its way for so long, ms. */
const LONGEST_WAIT = 3000;

/** Under an empty clip, in the screen's units. */
export function unseen(draw: () => void): void {
  guardDrawing(() => {
    const { ctx, RSD } = shell;
    ctx.beginPath();
    ctx.clip();
    ctx.setTransform(RSD, 0, 0, RSD, 0, 0);
    draw();
  });
}

/** One rehearsal, which makes new things for so long. Tells whether it lacked nothing. */
export function rehearseOnce(draw: () => void, ms: number, done = new Set<unknown>()): boolean {
  const until = monoNow() + ms;
  Object.assign(rehearsal, { on: true, until, makes: false, parts: 0, lacks: false, waits: false, done });
  try {
    draw();
  } finally {
    rehearsal.on = false;
  }
  return !rehearsal.lacks && !rehearsal.waits;
}

/**
 * Repeats a drawing until it lacks nothing. It is `covered` if something else is drawn over it in the same frame: it then
 * goes to the graphics chip too, which takes no picture that is clipped away.
 */
export function* rehearse(draw: () => void, covered = false): Job {
  const done = new Set<unknown>();
  const drawOnce = () => (covered ? guardDrawing(draw) : unseen(draw));
  let movedAt = monoNow();
  while (!rehearseOnce(drawOnce, timeLeft(), done)) {
    if (rehearsal.lacks) movedAt = monoNow();
    else if (monoNow() - movedAt > LONGEST_WAIT) return;
    yield rehearsal.lacks ? undefined : WAITS;
  }
  yield;
}

/**
 * Draws a part of something that is dear even when nothing is missing. A rehearsal does one after another, and each only
 * until it lacks nothing; so it must be the same function every time.
 */
export function drawPart(part: () => void): void {
  if (!rehearsal.on || !isOnScreen()) {
    part();
    return;
  }
  if (rehearsal.done.has(part)) return;
  const { lacks, waits } = rehearsal;
  // One is always drawn.
  if (rehearsal.parts > 0 && monoNow() > rehearsal.until) {
    rehearsal.lacks = true;
    return;
  }
  rehearsal.lacks = rehearsal.waits = false;
  part();
  if (!rehearsal.lacks && !rehearsal.waits) rehearsal.done.add(part);
  rehearsal.lacks ||= lacks;
  rehearsal.waits ||= waits;
  rehearsal.parts++;
}
