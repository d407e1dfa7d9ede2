/** Which of the display's callbacks become frames. */
import { monoNow } from '../core/clock';
import { roundTo } from '../core/math';
import { PLOG } from './diagnostics';
import { DRAWN, RAW, shell } from './state';

/** At a cap of 60 a 90 Hz display keeps its own pace: dropping every third frame would judder. */
const PACE90 = true;
const MENU_CAP = 60;
const TOLERANCE_MS = 2;
const HISTOGRAM_MS = [7, 9.5, 13, 19, 30, Number.POSITIVE_INFINITY];

/** How late callbacks are delivered, for the performance log. */
const RAF_LATE = { sum: 0, n: 0 };

/** The mean lateness of the display's callbacks since it was last taken, ms. */
export function takeRafLate(): number {
  const mean = RAF_LATE.n ? roundTo(RAF_LATE.sum / RAF_LATE.n, 2) : 0;
  RAF_LATE.sum = 0;
  RAF_LATE.n = 0;
  return mean;
}

export function rawIs90(): boolean {
  return RAW.ema > 10 && RAW.ema < 12.6;
}

const smoothed = (mean: number, sample: number) => (mean ? 0.9 * mean + 0.1 * sample : sample);

function logCallback(now: number): void {
  RAF_LATE.sum += Math.max(0, monoNow() - now);
  RAF_LATE.n++;
  if (RAW.last) RAW.hist[HISTOGRAM_MS.findIndex((limit) => now - RAW.last < limit)]++;
}

export function displayKeepsPace(cap: number): boolean {
  if (cap === 60) return RAW.ema >= 14.5 || (PACE90 && rawIs90());
  return cap === 90 ? RAW.ema >= 10 : true;
}

/** Whether this callback is to be a frame. */
export function frameDue(now: number): boolean {
  if (PLOG.on) logCallback(now);
  if (RAW.last) RAW.ema = smoothed(RAW.ema, now - RAW.last);
  RAW.last = now;

  const cap = shell.SCREEN === 'game' ? shell.FPS_CAP : Math.min(shell.FPS_CAP, MENU_CAP);
  if (displayKeepsPace(cap)) {
    shell.FPSNXT = 0;
    return true;
  }
  const interval = 1000 / cap;
  shell.FPSNXT ||= now;
  if (now < shell.FPSNXT - TOLERANCE_MS) {
    if (PLOG.on) RAW.skip++;
    return false;
  }
  shell.FPSNXT += interval;
  // No catching up after a pause.
  if (shell.FPSNXT < now - interval) shell.FPSNXT = now + interval;
  return true;
}

/** The time since the previous frame, in ms. */
export function takeFrameTime(now: number): number {
  const ms = now - shell.last;
  shell.last = now;
  if (ms > 0.5 && ms < 500) DRAWN.ema = smoothed(DRAWN.ema, ms);
  return ms;
}

/** Starts the frame clock afresh, so that a pause does not arrive as one long step. */
export function resetPacer(): void {
  shell.last = monoNow();
  shell.FPSNXT = 0;
  RAW.last = 0;
  RAW.ema = 0;
  DRAWN.ema = 0;
}
