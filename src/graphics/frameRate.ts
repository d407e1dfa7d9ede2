/** The frame-rate cap: the player's choice, the display's facts, and the governor that lowers it in slow races. */

import { wallNow } from '../core/clock';
import { attempt } from '../core/guard';
import { bridges } from '../host/bridges';
import { DIAG, PLOG } from '../shell/diagnostics';
import { DRAWN, FPSG, type FpsMode, shell } from '../shell/state';
import { lsGet, lsSet } from '../shell/storage';
import { S } from '../vehicle/state';

export const FPS_OPTS: readonly FpsMode[] = ['60', '90', '120'];
export const FPS_LBL: Record<FpsMode, string> = { '60': '60', '90': '90', '120': '120', '120f': '120!' };

const ASK_PANEL_EVERY_MS = 2000;
const NEVER_ASKED = -9999;
const WARM_UP_MS = 3000;

/** The display: its refresh rate (0 unknown), power saving, the rates it offers and the highest; read at `t`. */
export const PANEL = { hz: 0, psave: 0, modes: '', max: 0, t: NEVER_ASKED };

export function panelState(): typeof PANEL {
  if (Math.abs(wallNow() - PANEL.t) < ASK_PANEL_EVERY_MS) return PANEL;
  PANEL.t = wallNow();
  const [rate, saving, modes = ''] = attempt(() => String(bridges.ZQWIN?.disp?.() ?? ''), '').split('|');
  if (saving === undefined) return PANEL;
  PANEL.hz = Math.round(Number.parseFloat(rate)) || 0;
  PANEL.psave = saving === '1' ? 1 : 0;
  PANEL.modes = modes;
  PANEL.max = Math.max(0, ...modes.split(',').map((mode) => Number.parseInt(mode, 10) || 0));
  return PANEL;
}

/** Tells the pacer and the native window of a new cap. */
export function fpsHz(): void {
  shell.FPSNXT = 0;
  PANEL.t = NEVER_ASKED;
  attempt(() => bridges.ZQWIN?.setHz?.(shell.FPS_CAP), undefined);
}

/** Starts the frame rate's governor afresh. */
export function fpsgReset(): void {
  Object.assign(FPSG, { n: 0, slow: 0, strikes: 0, t0: 0, sum: 0, w0: 0 });
}

function takeMode(mode: FpsMode): void {
  shell.FPS_MODE = mode;
  shell.FPS_CAP = Number.parseInt(mode, 10);
}

export function saveFps(): void {
  lsSet('zq_fps', shell.FPS_MODE);
}

export function fpsSet(mode: FpsMode): void {
  takeMode(mode);
  fpsHz();
  fpsgReset();
  DRAWN.ema = 0;
  saveFps();
}

export function fpsLabel(): string {
  const label = FPS_LBL[shell.FPS_MODE];
  return shell.FPS_CAP < Number.parseInt(shell.FPS_MODE, 10) ? `${label} → ${shell.FPS_CAP}` : label;
}

/** The forced mode of old builds, which nothing offers any more. */
export function fpsForced(): boolean {
  return shell.FPS_MODE === '120f';
}

/** Adds a line to the diagnostic events. */
export function diagEvent(text: string): void {
  DIAG.ev.push({ t: Math.round(S.time), k: text });
  PLOG.lastEv = text;
}

export function fpsLockTarget(): void {
  diagEvent(`plogon:${shell.FPS_MODE}/${shell.FPS_CAP}`);
}

function lowerCap(cap: number, now: number): void {
  shell.FPS_CAP = cap;
  FPSG.strikes = 0;
  FPSG.t0 = now;
  fpsHz();
}

/** Lowers the cap of mode 120 when the race cannot keep it: a steady 60 looks better than a ragged 100. */
export function governFrameRate(now: number, frameMs: number): void {
  if (shell.SCREEN !== 'game') FPSG.t0 = 0;
  if (shell.SCREEN !== 'game' || shell.FPS_MODE !== '120' || shell.FPS_CAP <= 60) return;
  FPSG.t0 ||= now;
  if (now - FPSG.t0 <= WARM_UP_MS) return;
  const { hz, psave } = panelState();
  if (psave) {
    lowerCap(60, now);
    return;
  }

  FPSG.w0 ||= now;
  FPSG.n++;
  FPSG.sum += frameMs;
  if (frameMs > (shell.FPS_CAP === 120 ? 13.5 : 15)) FPSG.slow++;
  if (FPSG.n < 90 && (FPSG.n < 20 || now - FPSG.w0 < 2500)) return;

  const mean = FPSG.sum / FPSG.n;
  FPSG.strikes = FPSG.slow > FPSG.n / 2 ? FPSG.strikes + 1 : 0;
  FPSG.n = FPSG.slow = FPSG.sum = 0;
  FPSG.w0 = now;
  if (FPSG.strikes >= (hz > 65 ? 1 : 2)) lowerCap(shell.FPS_CAP === 120 && mean <= 12.5 ? 90 : 60, now);
}

export function startFrameRate(): void {
  takeMode(FPS_OPTS.find((mode) => mode === lsGet('zq_fps')) ?? '120');
  setTimeout(fpsHz, 1500);
}
