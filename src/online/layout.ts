/** What the windows and screens of this room share in their layout and drawing. */

import type { Rect } from '../core/geometry';
import { i18n } from '../i18n/state';
import { R } from '../shell/canvas';
import { leftOutTexts } from '../shell/draw/text';
import { FONT_RDY, shell } from '../shell/state';

/** A rectangle whose corner is counted from the middle of the screen. */
export const fromMiddle = (x: number, y: number, w: number, h: number): Rect =>
  R(() => ({ x: shell.DW / 2 + x, y: shell.DH / 2 + y, w, h }));

/**
 * A layout that measures texts, and so is worked out again only when language, screen or font have changed, or a text
 * has been left out, and with it its width.
 */
export function measured<T>(layOut: () => T): () => T {
  let kept: { geoK: string; geo: T } | undefined;
  return () => {
    const geoK = `${i18n.LANG}|${shell.DW}|${shell.DH}|${shell.FONT_K}|${FONT_RDY.ok}|${leftOutTexts.count}`;
    if (kept?.geoK !== geoK) kept = { geoK, geo: layOut() };
    return kept.geo;
  };
}

export function clippedTo({ x, y, w, h }: Rect, draw: () => void): void {
  const { ctx } = shell;
  ctx.save();
  ctx.beginPath();
  ctx.rect(x, y, w, h);
  ctx.clip();
  draw();
  ctx.restore();
}

/** The top and height of the scroll bar's thumb beside a view; null when it does not scroll. */
export function thumbOf(view: Rect, scroll: number, most: number, shortest: number): { y: number; h: number } | null {
  if (most <= 0) return null;
  const h = Math.max(shortest, (view.h * view.h) / (view.h + most));
  return { y: view.y + ((view.h - h) * scroll) / most, h };
}

/** Draws with a glow of `blur` design units around it. */
export function glowing(colour: string, blur: number, draw: () => void): void {
  const { ctx } = shell;
  ctx.save();
  ctx.shadowColor = colour;
  ctx.shadowBlur = blur * shell.RS;
  draw();
  ctx.restore();
}
