/** Buttons answer the pointer: they light up under the mouse and flash under a press. */
import { monoNow } from '../../core/clock';
import { inRect, type Point, type Rect } from '../../core/geometry';
import { roundRect } from '../canvas';
import { shell } from '../state';
import { noteButton, restartButtons } from './reach';

const FLASH_MS = 240;
/** The opacity of the white over a button. */
const LIGHT = { hover: 0.08, press: 0.2 };

/** Where the pointer was last seen, whether it stays there as a mouse does, and its last press. */
export const POINTER = { x: 0, y: 0, hovers: false, pressedAt: Number.NEGATIVE_INFINITY, pressedOn: '' };

/** The topmost button under it is known only when a frame is complete, so it is lit in the next one. */
const found = { x: Number.NaN, y: Number.NaN };
const lit = { x: Number.NaN, y: Number.NaN };

export function pointerSeen({ x, y }: Point, hovers: boolean): void {
  POINTER.x = x;
  POINTER.y = y;
  POINTER.hovers = hovers;
}

export function pointerPressed(): void {
  POINTER.pressedAt = monoNow();
  POINTER.pressedOn = shell.SCREEN;
}

function brightness(): number {
  const flash = POINTER.pressedOn === shell.SCREEN ? 1 - (monoNow() - POINTER.pressedAt) / FLASH_MS : 0;
  return Math.max(POINTER.hovers ? LIGHT.hover : 0, flash * LIGHT.press);
}

/** Marks what has just been drawn on the screen as a button. */
export function pressable(r: Rect, radius = 12): void {
  const { ctx } = shell;
  if (ctx.canvas !== shell.cv) return;
  noteButton(r);
  if (!inRect(POINTER, r)) return;
  found.x = r.x;
  found.y = r.y;
  const light = brightness();
  if (light <= 0 || lit.x !== r.x || lit.y !== r.y) return;
  ctx.save();
  ctx.globalAlpha *= light;
  ctx.fillStyle = '#fff';
  roundRect(r.x, r.y, r.w, r.h, radius);
  ctx.fill();
  ctx.restore();
}

/** The buttons drawn so far lie under a window. */
export function coverButtons(): void {
  restartButtons(false);
  found.x = Number.NaN;
}

/** Ends a frame; true when a button lies under the pointer. */
export function settleHover(): boolean {
  lit.x = found.x;
  lit.y = found.y;
  found.x = Number.NaN;
  restartButtons(true);
  return !Number.isNaN(lit.x);
}
