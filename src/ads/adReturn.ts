/** Resuming after an ad between levels. `seq` and `cycle` make the timers and answers of an abandoned wait do nothing. */

import { AD_RET } from '../account/ads';
import { guard } from '../core/guard';
import { career } from '../drive/level';
import { DIAG } from '../shell/diagnostics';
import { DRAWN, RAW, shell } from '../shell/state';
import { S } from '../vehicle/state';

const SAMPLES = 5;
const SAMPLE_EVERY = 300;

/** The frame rate now; 0 before it has been measured. */
export function adRetFps(): number {
  const frame = DRAWN.ema > 1 ? DRAWN.ema : RAW.ema;
  return frame > 1 ? 1000 / frame : 0;
}

export const adRetMedian = (values: readonly number[]): number =>
  [...values].sort((a, b) => a - b)[values.length >> 1] ?? 0;

export function adRetLog(entry: object): void {
  DIAG.ev.push({ t: Math.floor(S.time), k: `adret:${JSON.stringify(entry)}` });
}

export function adRetClearTimers(): void {
  for (const timer of AD_RET.timers) clearTimeout(timer);
  AD_RET.timers.clear();
  AD_RET.cycle++;
  AD_RET.measuring = AD_RET.visibleWait = false;
}

export function adRetCancel(): void {
  adRetClearTimers();
  AD_RET.seq++;
  AD_RET.on = AD_RET.hid = false;
  AD_RET.fn = AD_RET.context = null;
}

export function adRetValid(seq: number, cycle = AD_RET.cycle): boolean {
  return AD_RET.on && AD_RET.seq === seq && AD_RET.cycle === cycle && !AD_RET.hid && !globalThis.document?.hidden;
}

export function adRetTimer(step: () => void, ms: number, seq: number): void {
  const { cycle } = AD_RET;
  const timer = setTimeout(() => {
    AD_RET.timers.delete(timer);
    if (adRetValid(seq, cycle)) step();
  }, ms);
  AD_RET.timers.add(timer);
}

/** Ends the wait and goes on, unless the player has left the place at which it began. */
export function adRetRun(seq: number): void {
  if (!adRetValid(seq) || (AD_RET.native && AD_RET.shown && !AD_RET.closed)) return;
  const { fn, context } = AD_RET;
  adRetCancel();
  const stayed =
    context?.screen === shell.SCREEN && context.level === career.LEVEL && context.key === JSON.stringify(career.LEVEL);
  if (fn && stayed) guard(fn);
}

/** The ad has covered the game. */
export function adRetOnHidden(): void {
  if (!AD_RET.on) return;
  AD_RET.hid = AD_RET.shown = true;
  adRetClearTimers();
}

/** Measures the frame rate for a moment and hands on the median. */
export function adRetSample(seq: number, then: (fps: number) => void): void {
  const rates: number[] = [];
  const sample = () => {
    rates.push(adRetFps());
    if (rates.length < SAMPLES) adRetTimer(sample, SAMPLE_EVERY, seq);
    else then(adRetMedian(rates.filter((fps) => fps > 1)));
  };
  adRetTimer(sample, SAMPLE_EVERY, seq);
}
