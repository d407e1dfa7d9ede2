/** The design space: its width, the rectangles laid out in it, and its rounded paths. */
import type { Point, Rect } from '../core/geometry';
import { clamp } from '../core/math';
import { dropGradients } from './gradients';
import { KEPT, STILL } from './keptPicture';
import { shell } from './state';

/** More than any drawing code ever saves. */
const DEEPEST_SAVE = 24;
const DW_MIN = 900;
const DW_MAX = 1600;
export const LANDSCAPE_HEIGHT = 540;
export const PORTRAIT = { w: 480, h: 960 };

/** Every registered layout record with the function that computes it. */
const RECTS: { r: object; f: () => object | null }[] = [];

/**
 * Registers a layout record, mostly a rectangle. It is updated in place whenever the layout changes, so hold it and
 * never copy it. A function that gives null at first is not asked again.
 */
export function R<T extends object | null>(f: () => T): T {
  const r = f();
  if (r) RECTS.push({ r, f });
  return r;
}

export const WHOLE_SCREEN: Rect = R(() => ({ x: 0, y: 0, w: shell.DW, h: shell.DH }));

/** The design width for a window. */
export function computeDW(availW: number, availH: number): number {
  if (!shell.YATAY) return PORTRAIT.w;
  return clamp(Math.round((availW / Math.max(1, availH)) * LANDSCAPE_HEIGHT), DW_MIN, DW_MAX);
}

/** The scale of the race's engine panel. */
export function ebsCalc(): number {
  return clamp((shell.DW - 738) / 480, 0.44, shell.DW >= 1100 ? 0.68 : 0.6);
}

/** Width of the gear lever's slot in the control row. */
export function lvSlotW(): number {
  return shell.DW >= 921 ? 170 : 150;
}

/** Whether the control row has a slot for the clutch diagram. */
export function asmShown(): boolean {
  return false;
}

/** Recomputes everything that depends on the design width or on the order of the control row. */
export function relayout(): void {
  shell.EBS = ebsCalc();
  shell.MP_RPW = shell.DW - 420;
  dropGradients();
  KEPT.clear();
  STILL.clear();
  for (const { r, f } of RECTS) Object.assign(r, f());
}

/** Begins a path that holds one rounded rectangle, on `shell.ctx`. */
export function roundRect(x: number, y: number, w: number, h: number, radius: number): void {
  const { ctx } = shell;
  ctx.beginPath();
  ctx.roundRect(x, y, w, h, Math.max(0, radius));
}

/** From the window to design units. */
export function toGame({ clientX, clientY }: Pick<MouseEvent, 'clientX' | 'clientY'>): Point {
  const { cv, scale, turned } = shell;
  const { left, top, right } = cv.getBoundingClientRect();
  if (turned) return { x: (clientY - top) / scale, y: (right - clientX) / scale };
  return { x: (clientX - left) / scale, y: (clientY - top) / scale };
}

/**
 * Throws away the saved states, clips and transform that a drawing has left on the main context. It must never have had a
 * filter: once one was set, even 'none', the browser works it out anew for every saved state.
 */
export function resetContext(): void {
  const { ctx } = shell;
  for (let i = 0; i < DEEPEST_SAVE; i++) ctx.restore();
  ctx.resetTransform();
  ctx.globalAlpha = 1;
  ctx.globalCompositeOperation = 'source-over';
  ctx.shadowBlur = 0;
}
