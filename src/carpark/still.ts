/** The light menu's still picture. It is painted a part at a time, and until the next one is whole, the last stays on show. */

import { monoNow } from '../core/clock';
import type { Job } from '../core/job';
import { ask } from '../shell/ask';
import { onRelease } from '../shell/cache';
import { zyfCihaz } from '../shell/device';
import { paintNow } from '../shell/paintNow';
import { inSpareTime } from '../shell/spareTime';
import { shell } from '../shell/state';
import { newSurface, tvkSifirla, withContext } from '../shell/surface';
import { meetGeo } from './geometry';
import { STILL_PARTS, shadeForMenu } from './scene';
import { MEETSC, MLITE } from './state';
import { thumbnailCount } from './thumbnails';

/** The still picture takes in new cars at most this often. */
const REFRESH_MS = 1000;

/** The picture under way, and what it is for. */
let next: { q: string; job: Job } | null = null;

function paintPart(surface: CanvasRenderingContext2D, part: (typeof STILL_PARTS)[number]): void {
  MLITE.statik = 1;
  try {
    withContext(surface, () => part(meetGeo(), 0));
  } finally {
    MLITE.statik = 0;
  }
  paintNow(surface.canvas);
}

/** Weak devices get the main menu's darkening with it. */
function* paintStill(q: string, dk: boolean): Job {
  const n = thumbnailCount();
  const cx = newSurface(shell.cv.width, shell.cv.height, { alpha: false });
  cx.scale(shell.RS, shell.RS);
  try {
    for (const part of dk ? [...STILL_PARTS, shadeForMenu] : STILL_PARTS) {
      paintPart(cx, part);
      yield;
    }
    tvkSifirla(MEETSC.cv);
    Object.assign(MEETSC, { cv: cx.canvas, cx, q, n, dk });
    MLITE.t = monoNow();
  } finally {
    if (MEETSC.cx !== cx) tvkSifirla(cx.canvas);
  }
}

function paintOn(): boolean {
  if (next?.job.next().done) next = null;
  return next !== null;
}

function giveUp(): void {
  next?.job.return();
  next = null;
}

/** Keeps the still picture up to date. Null while a rehearsal has no time left to paint the first one. */
export function meetLiteCache(): HTMLCanvasElement | null {
  const { width, height } = shell.cv;
  const dk = zyfCihaz();
  const q = `${width}x${height}${dk ? ' darkened' : ''}`;
  const moreCars = thumbnailCount() > MEETSC.n && monoNow() - MLITE.t >= REFRESH_MS;
  if (MEETSC.q === q && !moreCars) return MEETSC.cv;
  if (next?.q !== q) {
    giveUp();
    next = { q, job: paintStill(q, dk) };
  }
  inSpareTime(paintOn);
  while (!MEETSC.cv && ask(paintOn));
  return MEETSC.cv;
}

/** Makes the car park paint its still picture anew. */
export function meetRepaint(): void {
  giveUp();
  MEETSC.q = '';
  MEETSC.n = 0;
}

onRelease('menus', giveUp);
onRelease('lasting', () => {
  tvkSifirla(MEETSC.cv);
  Object.assign(MEETSC, { cv: null, cx: null, q: '' });
});
