/**
 * The automatic ladder: while races run slowly it gives up shadows (level 1), effects (3) and pixels (4 to 7), and
 * takes them back when frames stay fast. Level 2 is never used. "Down" lowers the graphics and raises the level.
 */

import { ev } from '../account/events';
import { ogSesBildir, ogSesYuksel } from '../audio/hooks';
import { monoNow, wallNow } from '../core/clock';
import { clamp } from '../core/math';
import { ML } from '../drive/loading';
import { cihazBellekDusuk, gq4Oto, stillLoading, tierChosenByHand, zyfOto } from '../shell/device';
import { ogDprTavan, ogTabanDpr, TVK, tvkAcik } from '../shell/pixelRatio';
import { resize } from '../shell/resize';
import { GFXW, shell } from '../shell/state';
import { lsGet, lsRemove, lsSet } from '../shell/storage';
import { menuRsTick, tvkTick } from './budget';
import { diagEvent, panelState } from './frameRate';
import { FrameWindow } from './frameWindow';
import { applyGfx, eqSync, gqSync, ogGolge } from './settings';

/** Times in ms. */
const OGA = {
  /** A window's least length and frames. */
  PENC: 3000,
  MIN_KARE: 40,
  /** A frame above this is slow; a window is bad above one share of them, good below the other and this mean. */
  YAVAS_MS: 40,
  KOTU_ORAN: 0.6,
  IYI_ORAN: 0.03,
  IYI_ORT_MS: 20,
  /** Windows running before a step down, and before a step up. */
  KOTU_PENC: 4,
  IYI_PENC: 10,
  /** Warm-up of a race; rest after any change before a step down, and before a step up. */
  ISINMA: 6000,
  SOGUMA: 20_000,
  YUKSELME_SOGUMA: 45_000,
  /** A step down so soon after a step up locks its level. */
  CEZA_MS: 90_000,
  MAX_YUKSELME: 4,
  /** A frame so long is a pause. */
  DURAKLAMA_MS: 600,
};

/** Dropouts of the sound: how long they are kept, how many (or how many seconds) are bad, and when it is clean again. */
const OGS = { PENC: 20_000, ADET: 3, ADET_DUSUK: 2, SURE: 0.2, TEMIZ: 45_000, ZAMAN: 30_000, MOST_KEPT: 64 };

const LONG_AGO = -1e9;
const DAY_MS = 86_400_000;

/** The ladder down which the graphics go by themselves on a slow device. */
export const OG = {
  boot: false,
  /** The player's own choices keep the ladder off; last asked at `mT`. */
  man: false,
  mT: 0,
  /** When measuring began in this race. */
  t0: 0,
  window: new FrameWindow(),
  /** Windows running that were bad, good, bad by their frames, and bad by the sound alone. */
  kotu: 0,
  iyi: 0,
  fk: 0,
  sesPay: 0,
  /** The last change, the last step up, and the steps up of this launch. */
  last: LONG_AGO,
  lastUp: 0,
  up: 0,
  /** Levels from which it never steps up again. */
  kilit: new Set<number>(),
  /** The canvas has yet to follow a change of the ratio. */
  pendRes: false,
  /** At its "end" and still slow: it has given up. */
  son: false,
  /** Recent dropouts, the time of the last, and of a demand by the sound's protection (0: none). */
  sk: [] as { at: number; count: number; seconds: number }[],
  skT: LONG_AGO,
  sesZT: 0,
};

type Reason = 'acilis' | 'zayif' | 'elle' | 'ses' | 'yavas' | 'rahat' | 'bkd';

/** Whether the player's own settings keep the graphics ladder off. */
export function ogManuel(): boolean {
  const lowByHand = shell.GQUAL === 'lo' && !zyfOto() && !gq4Oto();
  return tierChosenByHand() || shell.RES_MODE !== 'auto' || shell.GQUAL === 'hi' || lowByHand || shell.GPU_SOFT;
}

/** Whether a level is "effective": a cap above the ratio in use changes nothing. */
export function ogEtkin(level: number): boolean {
  return level < 4 || ogDprTavan(level) < ogTabanDpr() - 0.05;
}

/** The "top" level. */
const ogUst = () => (zyfOto() ? 7 : 6);

/** The level "after" this one. */
export function ogSonra(level: number): number {
  let next = level === 1 ? 3 : level + 1;
  while (next < ogUst() && !ogEtkin(next)) next++;
  return next;
}

/** The level "before" this one. */
export function ogOnce(level: number): number {
  let previous = level - 1;
  while (!ogEtkin(previous)) previous--;
  return previous === 2 ? 1 : previous;
}

/** The lowest rung to which the graphics ladder may go. */
export function ogMaxLv(): number {
  return shell.RES_MODE === 'auto' && ogEtkin(ogUst()) ? ogUst() : 3;
}

function storeLevel(level: number): void {
  if (level) lsSet('zq_gauto', String(level));
  else lsRemove('zq_gauto');
}

/** "Applies" a level. The canvas follows later. */
export function ogUygula(level: number, reason: Reason): void {
  const before = shell.GAUTO_LV;
  if (level === before) return;
  shell.GAUTO_LV = level;
  eqSync();
  ogGolge();
  if (ogDprTavan(before) !== ogDprTavan(level)) OG.pendRes = true;
  storeLevel(level);
  if (level > before && reason !== 'acilis') lsSet('zq_gauto_t', String(wallNow()));
  diagEvent(`gfxoto2:${before}>${level}:${reason}`);
  if (reason === 'ses') ev(`og_ses${level}`);
}

/** Puts a weak device on the low tier and far down the ladder. It resizes the canvas, so never in a race. */
export function zyfUygula(): void {
  if (!zyfOto()) return;
  lsSet('zq_zyf_uyg', '1');
  shell.GQUAL = 'lo';
  gqSync();
  ogUygula(Math.max(shell.GAUTO_LV, Math.min(6, ogMaxLv())), 'zayif');
  applyGfx();
  OG.pendRes = false;
  OG.man = ogManuel();
}

/** A stored level fades by one step a day. */
function tvkGautoAzalt(level: number): number {
  if (!tvkAcik() || level <= 0 || wallNow() - Number(lsGet('zq_gauto_t')) < DAY_MS) return level;
  const faded = ogOnce(level);
  storeLevel(faded);
  lsSet('zq_gauto_t', String(wallNow()));
  TVK.gaAzalt = `${level}>${faded}`;
  return faded;
}

function restoreLevel(): void {
  OG.man = ogManuel();
  let level = tvkGautoAzalt(clamp(Number.parseInt(lsGet('zq_gauto') ?? '', 10) || 0, 0, 7));
  // Old builds stepped down too eagerly: what they stored is cut back, once.
  if (lsGet('zq_gauto_g539') !== '1') {
    lsSet('zq_gauto_g539', '1');
    level = Math.min(level, 1);
    storeLevel(level);
  }
  const highest = Math.min(ogMaxLv(), zyfOto() || tvkAcik() ? 7 : 3);
  if (!OG.man && level > 0) ogUygula(Math.min(level === 2 ? 3 : level, highest), 'acilis');
  if (lsGet('zq_zyf_uyg') !== '1') zyfUygula();
}

function forgetOldDropouts(now: number): void {
  while (OG.sk.length > OGS.MOST_KEPT || (OG.sk.length && now - OG.sk[0].at > OGS.PENC)) OG.sk.shift();
}

ogSesBildir.define(function ogSesBildir(at: number, count: number, seconds: number): void {
  if (!(at >= 0 && (count > 0 || seconds > 0))) return;
  OG.sk.push({ at, count: Math.max(0, count) || 0, seconds: Math.max(0, seconds) || 0 });
  OG.skT = at;
  forgetOldDropouts(at);
});

ogSesYuksel.define(function ogSesYuksel(level: number): void {
  OG.skT = monoNow();
  if (!OG.man && level >= 2) OG.sesZT = OG.skT;
});

/** Whether the "sound is bad". */
function ogSesKotu(now: number): boolean {
  forgetOldDropouts(now);
  const seconds = OG.sk.reduce((sum, dropout) => sum + dropout.seconds, 0);
  const count = OG.sk.reduce((sum, dropout) => sum + dropout.count, 0);
  return seconds >= OGS.SURE || (OG.sk.length >= 2 && count >= (cihazBellekDusuk() ? OGS.ADET_DUSUK : OGS.ADET));
}

/** "Cuts" the measurement: windows of separate drives never join. */
function ogKes(): void {
  OG.window.clear();
  OG.kotu = OG.iyi = OG.fk = OG.sesPay = 0;
}

function stepDown(level: number, reason: Reason, now: number): void {
  // No ping-pong.
  if (OG.lastUp && now - OG.lastUp < OGA.CEZA_MS) OG.kilit.add(level);
  ogUygula(level, reason);
  OG.last = now;
  OG.kotu = OG.iyi = OG.sesPay = 0;
}

function answerBadRun(now: number, framesBad: boolean): void {
  OG.kotu = 0;
  const next = ogSonra(shell.GAUTO_LV);
  const roomLeft = shell.GAUTO_LV < ogMaxLv();
  // The sound alone never costs more than the shadows.
  if (roomLeft && next > 1 && !framesBad) OG.sesPay = 0;
  else if (OG.pendRes) return;
  else if (roomLeft) stepDown(next, OG.sesPay > 0 && next <= 1 ? 'ses' : 'yavas', now);
  else if (!OG.son && OG.fk >= OGA.KOTU_PENC) {
    OG.son = true;
    gfxSuggest();
  }
}

function stepUp(now: number): void {
  if (!shell.GAUTO_LV || OG.kilit.has(shell.GAUTO_LV) || OG.up >= OGA.MAX_YUKSELME) return;
  OG.up++;
  OG.last = OG.lastUp = now;
  OG.iyi = 0;
  ogUygula(ogOnce(shell.GAUTO_LV), 'rahat');
}

function judgeWindow(now: number): void {
  const { slowShare, meanMs } = OG.window;
  OG.window.clear();
  const framesBad = slowShare > OGA.KOTU_ORAN;
  const bad = ogSesKotu(now) || framesBad;
  const good = slowShare <= OGA.IYI_ORAN && meanMs <= OGA.IYI_ORT_MS && now - OG.skT >= OGS.TEMIZ;
  OG.fk = framesBad ? OG.fk + 1 : 0;
  if (!framesBad) OG.sesPay = bad ? OG.sesPay + 1 : 0;
  OG.kotu = bad ? OG.kotu + 1 : 0;
  OG.iyi = good ? OG.iyi + 1 : 0;

  if (OG.kotu >= OGA.KOTU_PENC && now - OG.last >= OGA.SOGUMA) answerBadRun(now, framesBad);
  else if (OG.iyi >= OGA.IYI_PENC && now - OG.last >= OGA.YUKSELME_SOGUMA) stepUp(now);
}

/** A display that saves power is slow by its own will. */
function displayThrottled(): boolean {
  const { psave, hz } = panelState();
  return psave === 1 || (hz > 0 && hz < 50);
}

function measureRace(now: number, frameMs: number): void {
  if (OG.sesZT) {
    if (now - OG.sesZT <= OGS.ZAMAN && shell.GAUTO_LV < 1) stepDown(1, 'ses', now);
    OG.sesZT = 0;
  }
  if (ML.on || !(frameMs > 0 && frameMs < OGA.DURAKLAMA_MS)) {
    ogKes();
    return;
  }
  OG.t0 ||= now;
  if (now - OG.t0 < OGA.ISINMA) return;
  if (stillLoading(now) || displayThrottled()) {
    ogKes();
    return;
  }
  OG.window.add(now, frameMs, OGA.YAVAS_MS);
  if (OG.window.full(now, OGA.PENC, OGA.MIN_KARE)) judgeWindow(now);
}

/** One frame of the graphics ladder. */
export function ogTick(now: number, frameMs: number): void {
  // The stored level comes before the budget, which may lock the ratio in this very frame.
  if (!OG.boot) {
    OG.boot = true;
    restoreLevel();
  }
  const racing = shell.SCREEN === 'game';
  if (OG.pendRes && (!racing || zyfOto())) {
    OG.pendRes = false;
    OG.last = now;
    resize();
  }
  menuRsTick();
  tvkTick();

  if (now - OG.mT > 1000) {
    OG.mT = now;
    OG.man = ogManuel();
  }
  if (OG.man) {
    ogUygula(0, 'elle');
    OG.sesZT = 0;
    OG.sk.length = 0;
  }
  if (racing && !OG.man) measureRace(now, frameMs);
  else {
    OG.t0 = 0;
    ogKes();
  }
}

/** Asks for the window that suggests lighter graphics, unless the ladder can still help. */
export function gfxSuggest(): void {
  if (GFXW.done || GFXW.on || (!OG.man && !OG.son)) return;
  GFXW.pending = true;
  diagEvent(`gfxsuggest:${shell.SCREEN}`);
}
