/** How many pixels the main canvas gets. */

import { monoNow } from '../core/clock';
import { clamp } from '../core/math';
import { _T } from '../i18n/text';
import { mid4Dpr } from './device';
import type { ResMode } from './state';
import { shell } from './state';
import { lsGet } from './storage';
import { GFX_DPR } from './tiers.data';

export const RES_OPTS: readonly ResMode[] = ['auto', '1', '1.5', '2', 'max'];
export const RES_LBL: Record<ResMode, string> = {
  auto: _T('OTOMATİK'),
  '1': _T('DÜŞÜK'),
  '1.5': _T('ORTA'),
  '2': _T('YÜKSEK'),
  max: _T('TAM'),
};
export const RES_LOW_DPR = 1.25;

const NO_CAP = 9;
/** The cap of each step of the automatic ladder. */
const OG_DPR = [NO_CAP, NO_CAP, NO_CAP, NO_CAP, 1.5, 1.25, 1, 0.85];
/** A menu of more pixels than the "threshold" is brought down to the "budget". */
const MENU_PX_ESIK = 3e6;
const MENU_PX_BUTCE = 2e6;
const CHANGE_WINDOW_MS = 3000;

/** The canvas budget. Allocating the main canvas anew drops some phones to software drawing, so its ratio is locked. */
export const TVK = {
  on: null as boolean | null,
  /** The locked ratio; 0 before the lock. And the screen's own, when the canvas was last fitted into the window. */
  dpr: 0,
  device: 0,
  /** Until then the player's own choice may move it. */
  izinT: -1,
  /** The screen last seen. */
  ekran: '',
  // For diagnostics: refused changes, releases, overruns without release, the last census, the ladder's last decay.
  engel: 0,
  bos: 0,
  asim: 0,
  son: null as { n: number; mpx: number; sinir: number; giris: number } | null,
  gaAzalt: '',
};

export const deviceRatio = (): number => globalThis.devicePixelRatio || 1;
const windowArea = () => window.innerWidth * window.innerHeight;

/** Whether the canvas budget is on. */
export function tvkAcik(): boolean {
  TVK.on ??= lsGet('zq_tvk') !== '0';
  return TVK.on;
}

/** "Permission" for the locked ratio to follow the player's choice. */
export function tvkIzin(): void {
  TVK.izinT = monoNow() + CHANGE_WINDOW_MS;
}

/** The ratio to use in place of the wanted one. On another monitor, or at another zoom, the lock begins anew. */
export function tvkDpr(wanted: number): number {
  const device = deviceRatio();
  const changed = device !== TVK.device;
  TVK.device = device;
  if (!tvkAcik() || !TVK.dpr) return wanted;
  if (changed || monoNow() <= TVK.izinT) TVK.dpr = wanted;
  if (Math.abs(TVK.dpr - wanted) > 1e-6) TVK.engel++;
  return TVK.dpr;
}

/** The ratio of a fixed mode; 0 for the others. */
export function resVal(mode: ResMode): number {
  return mode === '1' ? RES_LOW_DPR : Number(mode) || 0;
}

/** The highest ("tavan") pixel ratio on a rung of the graphics ladder. */
export function ogDprTavan(level: number): number {
  return OG_DPR[clamp(Math.trunc(level), 0, OG_DPR.length - 1)];
}

/** The "base" ratio, before the ladder lowers it. */
export function ogTabanDpr(): number {
  return Math.min(deviceRatio(), shell.DPR_LIM, mid4Dpr(GFX_DPR[shell.GQN]));
}

/** "Big canvas" on the menu: a tablet's. */
export function menuBuyukTuval(): boolean {
  return windowArea() * Math.min(deviceRatio(), shell.DPR_LIM, GFX_DPR[shell.GQN]) ** 2 > MENU_PX_ESIK;
}

function menuDprCap(): number {
  if (tvkAcik() || shell.SCREEN !== 'menu' || !menuBuyukTuval()) return NO_CAP;
  return Math.max(RES_LOW_DPR, Math.sqrt(MENU_PX_BUTCE / windowArea()));
}

/** The highest pixel ratio that the settings allow just now. */
export function resDprCap(): number {
  if (shell.RES_MODE === 'auto') return Math.min(ogTabanDpr(), menuDprCap(), ogDprTavan(shell.GAUTO_LV));
  // A chosen mode yields only to an emergency of this launch.
  const emergency = shell.DPR_LIM < 2 ? shell.DPR_LIM : NO_CAP;
  return Math.min(deviceRatio(), resVal(shell.RES_MODE) || NO_CAP, emergency);
}
