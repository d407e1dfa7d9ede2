import type { Rect } from '../../core/geometry';
import { clamp } from '../../core/math';
import { onbFlag } from '../../firstrun/flags';
import { UIM } from '../../shell/margins';
import { shell } from '../../shell/state';

/** The dock: the main menu's bottom row of four buttons, and the tutorial's button at its end. */
export const DOCK_Y = 448;
export const DOCK_H = 47;
export const DOCK_X0 = 60;
export const DOCK_GAP = 12;
const DOCK_WMIN = 150;
const DOCK_WMAX = 189;
/** The width of the menu's button for the tutorial. */
export const ONB_W = 119;

/** Whether the menu still offers the tutorial. */
export function onbMenuOn(): boolean {
  return !onbFlag('zq_onbt');
}

export function dockW(): number {
  const space = shell.DW - UIM - (onbMenuOn() ? ONB_W + DOCK_GAP : 0) - DOCK_X0 - 3 * DOCK_GAP;
  return clamp(Math.floor(space / 4), DOCK_WMIN, DOCK_WMAX);
}

export function dockRect(index: number): Rect {
  const w = dockW();
  return { x: DOCK_X0 + index * (w + DOCK_GAP), y: DOCK_Y, w, h: DOCK_H };
}
