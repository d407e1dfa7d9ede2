/** The probes that run once, early, on the menu: the graphics chip's name, and how fast the device paints. */

import { monoNow, wallNow } from '../core/clock';
import { attempt } from '../core/guard';
import { finite, parseRecord } from '../core/json';
import { roundTo } from '../core/math';
import { stillLoading } from '../shell/device';
import { BOOT, shell } from '../shell/state';
import { lsGet, lsSet } from '../shell/storage';
import { newSurface, tvkSifirla } from '../shell/surface';
import { diagEvent } from './frameRate';
import { GPU_PROBE, gpuProbe } from './gpuProbe';

/** After the start, ms. */
const DUE = { gpu: 3000, copies: 4000, copiesAgain: 10_000, benchmark: 5500 };
const SLOW_COPY_MS = 4;

/** The benchmark's best frame in ms on `px` pixels, measured at `t` in this launch ('probe') or before ('saved'). */
export const HW = { ms: 0, px: 0, t: 0, done: false, src: '' };

/** The probe of plain copies: its runs (2 is finished) and the time of the last. */
const CVP = { n: 0, t: 0 };

function testPicture(): CanvasRenderingContext2D {
  const { width, height } = shell.cv;
  const c = newSurface(width, height);
  const wash = c.createLinearGradient(0, 0, width, height);
  wash.addColorStop(0, '#1a212c');
  wash.addColorStop(1, '#39465c');
  c.fillStyle = wash;
  c.fillRect(0, 0, width, height);
  c.fillStyle = 'rgba(255,255,255,0.4)';
  for (let i = 0; i < 40; i++) c.fillRect((i * 97) % width, (i * 53) % height, 60, 60);
  return c;
}

/** The best time of some rounds after one to warm up, on canvases like the main one; −1 on failure. */
function timePainting(
  rounds: number,
  options: CanvasRenderingContext2DSettings,
  paint: (c: CanvasRenderingContext2D, source: HTMLCanvasElement) => void,
): number {
  return attempt(() => {
    const source = testPicture().canvas;
    const target = newSurface(source.width, source.height, options);
    const times = Array.from({ length: rounds + 1 }, () => {
      const began = monoNow();
      paint(target, source);
      // Reading a pixel waits until the painting is really done.
      target.getImageData(0, 0, 1, 1);
      return monoNow() - began;
    });
    tvkSifirla(source);
    tvkSifirla(target.canvas);
    return Math.min(...times.slice(1));
  }, -1);
}

/** The kind of work that a race frame is. */
function paintLikeARace(c: CanvasRenderingContext2D, source: HTMLCanvasElement): void {
  const { width, height } = source;
  for (let layer = 0; layer < 4; layer++) c.drawImage(source, 0, 0);
  c.imageSmoothingQuality = 'low';
  c.drawImage(source, -0.15 * width, -0.15 * height, 1.3 * width, 1.3 * height);
  const veil = c.createLinearGradient(0, 0, 0, height);
  veil.addColorStop(0, 'rgba(20,30,50,0.6)');
  veil.addColorStop(1, 'rgba(20,30,50,0)');
  c.fillStyle = veil;
  c.fillRect(0, 0, width, height);
  for (let i = 0; i < 24; i++) c.drawImage(source, 0, 0, 256, 256, (i * 71) % width, (i * 37) % height, 200, 200);
}

export const canvasPixels = (): number => shell.cv.width * shell.cv.height;

/** Times the device's painting. */
export function hwProbe(): number {
  // Unless told otherwise, a browser takes a canvas off the graphics chip after a few readings.
  const ms = timePainting(3, { alpha: false, willReadFrequently: false }, paintLikeARace);
  return ms > 0 ? ms : -1;
}

/** Stores that the device took `ms` to paint `px` pixels. */
export function hwSet(ms: number, px: number): void {
  Object.assign(HW, { ms: roundTo(ms, 1), px, t: wallNow(), src: 'probe' });
  BOOT.hwMs = HW.ms;
  lsSet('zq_hw', JSON.stringify({ ms: HW.ms, px, t: HW.t }));
}

export function loadBenchmark(): void {
  const { ms, px, t } = parseRecord(lsGet('zq_hw'));
  if (finite(ms) > 0 && finite(px) > 0) Object.assign(HW, { ms, px, t: finite(t), src: 'saved' });
}

function hwProbeTick(now: number): void {
  if (HW.done || now - BOOT.t0 < DUE.benchmark || stillLoading(now)) return;
  HW.done = true;
  const ms = hwProbe();
  if (ms < 0) return;
  hwSet(ms, canvasPixels());
  diagEvent(`hw:${HW.ms}`);
}

/** Milliseconds for one copy of the whole canvas; only diagnostics read it. */
function cvProbe(): number {
  const copies = 8;
  const ms = timePainting(1, { willReadFrequently: true }, (c, source) => {
    for (let i = 0; i < copies; i++) c.drawImage(source, 0, 0);
  });
  if (ms < 0) return -1;
  BOOT.cvMs = roundTo(ms / copies, 1);
  return ms / copies;
}

function cvProbeTick(now: number): void {
  if (CVP.n >= 2 || now < (CVP.n ? CVP.t + DUE.copiesAgain : BOOT.t0 + DUE.copies)) return;
  const slow = cvProbe() > SLOW_COPY_MS;
  CVP.t = now;
  if (slow && CVP.n === 1 && !shell.GPU_SOFT) BOOT.cvSlow = 1;
  CVP.n = slow ? CVP.n + 1 : 2;
}

export function probeTick(): void {
  const now = monoNow();
  if (!GPU_PROBE.t && now > DUE.gpu) gpuProbe(true);
  if (shell.SCREEN !== 'menu') return;
  cvProbeTick(now);
  hwProbeTick(now);
}
