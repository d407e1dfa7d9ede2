/** The probes that run once, early, on the menu: the graphics chip's name, and how fast the device paints. */

import { monoNow, wallNow } from '../core/clock';
import type { Job } from '../core/job';
import { finite, parseRecord } from '../core/json';
import { roundTo } from '../core/math';
import { stillLoading } from '../shell/device';
import { restSpareTime } from '../shell/spareTime';
import { BOOT, shell } from '../shell/state';
import { lsGet, lsSet } from '../shell/storage';
import { gpuIsit, newSurface, tvkSifirla } from '../shell/surface';
import { diagEvent } from './frameRate';
import { GPU_PROBE, gpuProbe } from './gpuProbe';

/** After the start, ms. */
const DUE = { gpu: 3000, copies: 4000, copiesAgain: 10_000, benchmark: 5500 };
const SLOW_COPY_MS = 4;
/** Work done between frames waits so long after each step of a probe. */
const ALONE_MS = 60;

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

/** The best time of some rounds after one to warm up, on canvases like the main one; −1 on failure. A round is a step. */
function* timePainting(
  rounds: number,
  options: CanvasRenderingContext2DSettings,
  paint: (c: CanvasRenderingContext2D, source: HTMLCanvasElement) => void,
): Job<number> {
  const canvases: HTMLCanvasElement[] = [];
  try {
    const source = testPicture().canvas;
    canvases.push(source);
    gpuIsit(source);
    yield;
    const target = newSurface(source.width, source.height, options);
    canvases.push(target.canvas);
    target.fillRect(0, 0, source.width, source.height);
    gpuIsit(target.canvas);
    yield;
    let best = Infinity;
    for (let round = 0; round <= rounds; round++) {
      const began = monoNow();
      paint(target, source);
      // Reading a pixel waits until the painting is really done.
      target.getImageData(0, 0, 1, 1);
      if (round > 0) best = Math.min(best, monoNow() - began);
      yield;
    }
    return best;
  } catch {
    return -1;
  } finally {
    canvases.forEach(tvkSifirla);
  }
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

/** Times the device's painting. */
function* hwProbe(): Job {
  const pixels = canvasPixels();
  // Unless told otherwise, a browser takes a canvas off the graphics chip after a few readings.
  const ms = yield* timePainting(3, { alpha: false, willReadFrequently: false }, paintLikeARace);
  HW.done = true;
  if (ms <= 0) return;
  hwSet(ms, pixels);
  diagEvent(`hw:${HW.ms}`);
}

const hwProbeDue = (now: number): boolean => !HW.done && now - BOOT.t0 >= DUE.benchmark && !stillLoading(now);

/** Times copies of the whole canvas; only diagnostics read the result. */
function* cvProbe(): Job {
  const copies = 8;
  const ms = yield* timePainting(1, { willReadFrequently: true }, (c, source) => {
    for (let i = 0; i < copies; i++) c.drawImage(source, 0, 0);
  });
  if (ms >= 0) BOOT.cvMs = roundTo(ms / copies, 1);
  const slow = ms / copies > SLOW_COPY_MS;
  if (slow && CVP.n === 1 && !shell.GPU_SOFT) BOOT.cvSlow = 1;
  CVP.n = slow ? CVP.n + 1 : 2;
}

function cvProbeDue(now: number): boolean {
  if (CVP.n >= 2 || now < (CVP.n ? CVP.t + DUE.copiesAgain : BOOT.t0 + DUE.copies)) return false;
  CVP.t = now;
  return true;
}

/** The probe under way, and whether its last step was in the frame before: the menu is drawn in between. */
const underWay = { probe: null as Job | null, stepped: false };

/** Probes what is due. True when that was this frame's work, so that no picture should be painted besides. */
export function probeTick(): boolean {
  const now = monoNow();
  if (!GPU_PROBE.t && now > DUE.gpu) gpuProbe(true);
  if (shell.SCREEN !== 'menu') {
    // The next menu begins it anew. Its two canvases are as large as the screen.
    underWay.probe?.return();
    underWay.probe = null;
    return false;
  }
  if (!underWay.probe) underWay.probe = cvProbeDue(now) ? cvProbe() : hwProbeDue(now) ? hwProbe() : null;
  underWay.stepped = underWay.probe !== null && !underWay.stepped;
  if (underWay.stepped) {
    restSpareTime(ALONE_MS);
    if (underWay.probe?.next().done) underWay.probe = null;
  }
  return underWay.stepped;
}
