/** Three watches for a game that runs slowly where the ladder cannot help. They change nothing: they only ask. */

import { parseRecord } from '../core/json';
import { ML } from '../drive/loading';
import { GAME_VC } from '../rules/build';
import { stillLoading } from '../shell/device';
import { RES_LOW_DPR } from '../shell/pixelRatio';
import { BOOT, shell } from '../shell/state';
import { lsGet, lsSet } from '../shell/storage';
import { diagEvent } from './frameRate';
import { FrameWindow } from './frameWindow';
import { gfxSuggest, OG } from './ladder';
import { GFXG } from './settings';

const WATCHDOG = { warmUpMs: 4000, windowMs: 2500, leastFrames: 20, badShare: 0.6, strikes: 2, mostRequests: 2 };
const GFXO_BEKLE = 60_000;
const GFXO_PENCERE = 15_000;
const GFXO_MIN_KARE = 300;
/** A window's length and frames, a slow frame, a bad window's share of them, and the bad windows running. */
const ZYOA = { PENC: 3000, MIN_KARE: 10, MS: 50, ORAN: 0.7, KOTU: 8 };

/** The check once for each version of the game. */
const GFXO = { bitti: false, window: new FrameWindow() };

/** The offer of low graphics to a player who chose higher ones: earned (`pend`), on show, shown once already. */
export const ZYO = { on: false, pend: false, done: false, kotu: 0, window: new FrameWindow() };

const watched = () => shell.SCREEN === 'game' || shell.SCREEN === 'menu';
const slowAboveMs = () => (shell.SCREEN === 'game' ? 28 : 40);

function nothingLeftToAsk(): boolean {
  if (shell.GQUAL !== 'lo') return GFXG.drops >= WATCHDOG.mostRequests;
  return shell.RES_MODE !== 'auto' || shell.DPR_LIM <= RES_LOW_DPR;
}

/** One frame of the watch for slow frames, which may suggest lower graphics. */
export function gfxTick(now: number, frameMs: number): void {
  if (!watched()) GFXG.t0 = 0;
  if (!watched() || nothingLeftToAsk()) return;
  if (GFXG.scr !== shell.SCREEN || !GFXG.t0) {
    GFXG.scr = shell.SCREEN;
    GFXG.t0 = now;
  }
  if (now - GFXG.t0 < WATCHDOG.warmUpMs || stillLoading(now)) {
    GFXG.window.clear();
    return;
  }
  GFXG.window.add(now, frameMs, slowAboveMs());
  if (!GFXG.window.full(now, WATCHDOG.windowMs, WATCHDOG.leastFrames)) return;
  GFXG.strikes = GFXG.window.slowShare > WATCHDOG.badShare ? GFXG.strikes + 1 : 0;
  GFXG.window.clear();
  if (GFXG.strikes < WATCHDOG.strikes) return;
  GFXG.strikes = 0;
  GFXG.t0 = now;
  GFXG.drops++;
  diagEvent(`gfxslow:${shell.GQUAL}:${shell.SCREEN}`);
  gfxSuggest();
}

/** Whether this version's check is still "needed". */
function gfxOtoGerek(): boolean {
  return lsGet('zq_gfxman') !== '1' && parseRecord(lsGet('zq_gfxauto')).vc !== GAME_VC;
}

/** One frame of the check of the graphics that follows the launch. */
export function gfxOtoTick(now: number, frameMs: number): void {
  if (GFXO.bitti || !watched() || now - BOOT.t0 < GFXO_BEKLE || BOOT.img < BOOT.imgN) return;
  GFXO.bitti = !GFXO.window.n && !gfxOtoGerek();
  GFXO.window.add(now, frameMs, slowAboveMs());
  if (!GFXO.window.full(now, GFXO_PENCERE, GFXO_MIN_KARE)) return;
  GFXO.bitti = true;
  const percent = Math.round(GFXO.window.slowShare * 100);
  if (GFXO.window.slowShare > 0.5 && shell.GQUAL !== 'lo') gfxSuggest();
  lsSet('zq_gfxauto', JSON.stringify({ vc: GAME_VC, q: shell.GQUAL, y: percent }));
  diagEvent(`gfxoto:${shell.GQUAL}:%${percent}`);
}

/** One frame of the watch that may offer the low tier to a player who chose his own. */
export function zyoTick(now: number, frameMs: number): void {
  if (ZYO.done || ZYO.pend || ZYO.on) return;
  const concerned = shell.SCREEN === 'game' && OG.man && shell.GQUAL !== 'lo' && !shell.GPU_SOFT;
  if (!concerned) ZYO.kotu = 0;
  if (!concerned || ML.on || !(frameMs > 0 && frameMs < 600)) {
    ZYO.window.clear();
    return;
  }
  ZYO.window.add(now, frameMs, ZYOA.MS);
  if (!ZYO.window.full(now, ZYOA.PENC, ZYOA.MIN_KARE)) return;
  ZYO.kotu = ZYO.window.slowShare >= ZYOA.ORAN ? ZYO.kotu + 1 : 0;
  ZYO.window.clear();
  ZYO.pend = ZYO.kotu >= ZYOA.KOTU;
  if (ZYO.pend) diagEvent(`zyo:${shell.GQUAL}`);
}
