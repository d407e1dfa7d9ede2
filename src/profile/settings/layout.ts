/** Where things stand in the settings. */
import type { Rect } from '../../core/geometry';
import { shell } from '../../shell/state';

const WIDEST_TAB = 264;
const TAB_GAP = 8;

/** Left margin `L`, the panel's left `P` and width `W`, the labels' column `A`, the controls' `C` and their width `K`. */
export function setGeo(): Record<'L' | 'P' | 'W' | 'A' | 'C' | 'K', number> {
  const P = 0.26 * shell.DW;
  const W = 0.72 * shell.DW;
  return { L: 0.02 * shell.DW, P, W, A: P + 24, C: P + 0.46 * W, K: 0.54 * W - 24 };
}

/** The settings' back button and panel. */
export function setRects(): Record<'back' | 'panel', Rect> {
  const { L, P, W } = setGeo();
  return { back: { x: L, y: 14, w: 120, h: 40 }, panel: { x: P, y: 100, w: W, h: 356 } };
}

/** The rectangle of a tab of the settings. */
export function setTabRect(index: number): Rect {
  const { L, P } = setGeo();
  return { x: L, y: 100 + 68 * index, w: Math.min(WIDEST_TAB, P - TAB_GAP - L), h: 52 };
}

/** A row's control: over the whole column, or `width` wide at its right end. */
export function controlRect(y: number, h: number, width?: number): Rect {
  const { C, K } = setGeo();
  const w = width ?? K;
  return { x: C + K - w, y, w, h };
}

/** The part of the settings that scrolls. */
export function setViewRect(): Rect {
  const { P, W } = setGeo();
  return { x: P, y: 156, w: W, h: 296 };
}
