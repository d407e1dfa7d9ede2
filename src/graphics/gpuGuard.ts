/** Watches races for time lost outside the game's own code, and heals a display path that has gone slow. */

import { roundTo } from '../core/math';
import { ML } from '../drive/loading';
import { _L } from '../i18n/text';
import { releaseScopes, SCOPES } from '../shell/cache';
import { DIAG } from '../shell/diagnostics';
import { tvkAcik } from '../shell/pixelRatio';
import { resize, takeMainContext } from '../shell/resize';
import { shell } from '../shell/state';
import { showMsg } from '../vehicle/message';
import { S } from '../vehicle/state';
import { gpuProbe, gpuYazilimKanit } from './gpuProbe';
import { gfxSuggest } from './ladder';
import { applyGfx, dropToLowTier } from './settings';

const WINDOW_FRAMES = 120;
/** Suspicious: so much of a frame is not ours, although our code is quick. */
const FOREIGN_MS = 26;
const QUICK_CODE_MS = 12;
const SECONDS_BETWEEN_HEALS = 20;

/** The watch for a canvas that has lost its graphics chip. */
export const GPUG = {
  /** The window: frames, and their summed code time and whole time in ms. */
  n: 0,
  js: 0,
  tot: 0,
  strikes: 0,
  heals: 0,
  lastHeal: -99,
  /** A flush waits for the race's end. */
  healQ: false,
  /** The last heal's diagnostic event, until the window after it has been measured. */
  pend: null as Record<string, string | number> | null,
};

/** Starts the watch for a lost graphics chip afresh. */
export function gpuGuardReset(): void {
  GPUG.n = GPUG.js = GPUG.tot = GPUG.strikes = 0;
}

/** Frees the drawing caches and, unless the budget forbids it, allocates the main canvas anew. */
export function gpuHealFlush(): void {
  releaseScopes(...SCOPES);
  if (!tvkAcik()) {
    // `applyGfx` gives it its size back.
    shell.cv.width = shell.cv.height = 1;
    takeMainContext();
  }
  applyGfx();
}

/** True when it has flushed. */
export function flushIfDeferred(): boolean {
  if (!GPUG.healQ) return false;
  GPUG.healQ = false;
  gpuHealFlush();
  return true;
}

function gpuHeal(): void {
  GPUG.heals++;
  GPUG.lastHeal = S.time;
  GPUG.pend = {
    h: GPUG.heals,
    at: Math.round(S.time),
    pre: DIAG.lastAvg,
    bs: `${shell.cv.width}x${shell.cv.height}`,
    q: 1,
  };
  DIAG.ev.push(GPUG.pend);
  if (!gpuYazilimKanit()) {
    gfxSuggest();
    return;
  }
  GPUG.healQ = true;
  if (GPUG.heals >= 2 && shell.GQUAL !== 'lo') dropToLowTier();
  if (GPUG.heals >= 3 && shell.DPR_LIM > 1.2) {
    shell.DPR_LIM = 1.2;
    showMsg(_L('GPU YAVAŞ — çözünürlük düşürüldü (bu oturum)'), '#e0a34e', 4);
  }
  resize();
  console.warn('gpuHeal', GPUG.heals, shell.DPR_LIM);
}

/**
 * Watches a race's frames for the signs of a canvas that has lost its graphics chip. Behind the loading screen, frames do
 * little and yet are long, since preparations fill them.
 */
export function gpuGuard(frameMs: number, codeMs: number): void {
  if (shell.SCREEN !== 'game' || ML.on) {
    gpuGuardReset();
    return;
  }
  GPUG.tot += frameMs;
  GPUG.js += codeMs;
  if (++GPUG.n < WINDOW_FRAMES) return;

  const frame = GPUG.tot / GPUG.n;
  const code = GPUG.js / GPUG.n;
  GPUG.n = GPUG.js = GPUG.tot = 0;
  DIAG.lastAvg = roundTo(frame, 1);
  if (GPUG.pend) Object.assign(GPUG.pend, { post: DIAG.lastAvg, postJs: roundTo(code, 1) });
  GPUG.pend = null;

  if (frame - code <= FOREIGN_MS || code >= QUICK_CODE_MS) {
    GPUG.strikes = 0;
    return;
  }
  if (++GPUG.strikes < 2 || S.time - GPUG.lastHeal <= SECONDS_BETWEEN_HEALS) return;
  GPUG.strikes = 0;
  // To ask for the chip takes a slow device a frame, so it is not done on the first suspicion.
  gpuProbe(false);
  gpuHeal();
}
