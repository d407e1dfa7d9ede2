/** Fits the design space into the window. */

import { bridges, host } from '../host/bridges';
import { computeDW, LANDSCAPE_HEIGHT, PORTRAIT, relayout } from './canvas';
import { tabletOlcek } from './fonts';
import { dropGradients, FACE } from './gradients';
import { deviceRatio, resDprCap, tvkDpr } from './pixelRatio';
import { BOOT, shell } from './state';
import { repaintLost } from './surface';
import { GFX_SMOOTH } from './tiers.data';

const SMALLEST_WINDOW = { w: 240, h: 160 };
/** The window's size as first reported can still change. */
const SETTLE_AFTER_START_MS = [120, 600, 1500];
const SETTLE_AFTER_TURN_MS = [250, 800];

const onTouchScreen = (): boolean => matchMedia('(pointer: coarse)').matches;

/** Lays the page on its side in an upright touch screen, where it would be a strip too small to play. Gives its size. */
function turnPage(): { w: number; h: number } {
  const { innerWidth, innerHeight } = window;
  const turned = shell.YATAY && innerHeight > innerWidth && onTouchScreen();
  const { classList, style } = document.body;
  shell.turned = turned;
  classList.toggle('turned', turned);
  style.width = turned ? `${innerHeight}px` : '';
  style.height = turned ? `${innerWidth}px` : '';
  return turned ? { w: innerHeight, h: innerWidth } : { w: innerWidth, h: innerHeight };
}

export function resize(): void {
  if (tabletOlcek()) {
    FACE.clear();
    dropGradients();
  }
  const page = turnPage();
  const availW = Math.max(SMALLEST_WINDOW.w, page.w);
  const availH = Math.max(SMALLEST_WINDOW.h, page.h);
  const designWidth = computeDW(availW, availH);
  if (designWidth !== shell.DW) {
    shell.DW = designWidth;
    relayout();
  }

  const { cv, ctx, DW, DH } = shell;
  const scale = Math.min(availW / DW, availH / DH);
  shell.scale = scale;
  shell.RES_DPR_NOW = tvkDpr(resDprCap());
  shell.RS = shell.RSD = scale * shell.RES_DPR_NOW;

  // Assigning a size clears the canvas and allocates it anew, even when the size is the same.
  const width = Math.round(DW * shell.RS);
  const height = Math.round(DH * shell.RS);
  if (cv.width !== width) cv.width = width;
  if (cv.height !== height) cv.height = height;
  ctx.imageSmoothingEnabled = true;
  ctx.imageSmoothingQuality = GFX_SMOOTH[shell.GQN];

  shell.offX = (availW - DW * scale) / 2;
  shell.offY = (availH - DH * scale) / 2;
  cv.style.width = `${Math.round(DW * scale)}px`;
  cv.style.height = `${Math.round(DH * scale)}px`;
  cv.style.left = `${Math.round(shell.offX)}px`;
  cv.style.top = `${Math.round(shell.offY)}px`;
}

/** The window may come to another monitor without a new size. A query names one ratio, so every change wants the next. */
function watchRatio(): void {
  const change = () => {
    resize();
    watchRatio();
  };
  matchMedia(`(resolution: ${deviceRatio()}dppx)`).addEventListener('change', change, { once: true });
}

/** Takes the main canvas's context into `shell.ctx`. */
export function takeMainContext(): void {
  const ctx = shell.cv.getContext('2d', { alpha: false });
  if (!ctx) throw new Error('no 2D context');
  shell.ctx = ctx;
}

/** Asks for the whole screen, turned to landscape, on touch devices. A refusal changes nothing. */
export function tryFullscreen(): void {
  if (location.protocol === 'file:' || document.fullscreenElement || !onTouchScreen()) return;
  const orientation: ScreenOrientation & { lock?(to: string): Promise<void> } = screen.orientation;
  document.documentElement
    .requestFullscreen?.({ navigationUI: 'hide' })
    ?.then(() => orientation.lock?.('landscape'))
    .catch(() => {});
}

/** Reads the launch address: the query text, the layout and where the media lie. */
export function readAddress(): void {
  const inPath = /\/yatay(\/|$)/.test(location.pathname);
  shell.ZQQ = location.search.length > 1 ? location.search : String(bridges.__ZQQ ?? '');
  // The portrait layout has no room for the pedals: only the native shell, which picks its own address, can get it.
  shell.YATAY = inPath || shell.ZQQ.includes('yatay') || !host.native;
  shell.AST = inPath ? '../assets/' : 'assets/';
  shell.DH = shell.YATAY ? LANDSCAPE_HEIGHT : PORTRAIT.h;
}

export function startCanvas(): void {
  const cv = document.querySelector<HTMLCanvasElement>('canvas#c');
  if (!cv) throw new Error('the page has no canvas');
  shell.cv = cv;
  takeMainContext();
  cv.addEventListener('contextlost', () => (BOOT.lost += 1));
  cv.addEventListener('contextrestored', () => {
    BOOT.lost += 100;
    repaintLost();
  });

  window.addEventListener('resize', resize);
  window.visualViewport?.addEventListener('resize', resize);
  watchRatio();
  document.addEventListener('fullscreenchange', resize);
  window.addEventListener('orientationchange', () => {
    resize();
    for (const ms of SETTLE_AFTER_TURN_MS) setTimeout(resize, ms);
  });
  for (const ms of SETTLE_AFTER_START_MS) setTimeout(resize, ms);
  bridges.zqResize = resize;
  resize();
}
