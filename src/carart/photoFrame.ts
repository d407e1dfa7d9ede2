import type { Rect } from '../core/geometry';
import { roundRect } from '../shell/canvas';
import { framed } from '../shell/draw/panels';
import { shell } from '../shell/state';
import { S } from '../vehicle/state';

/** So far the border reaches beyond a picture. */
export const PHOTO_EDGE = 4;

/** The border of the garage's pictures. */
export function photoFrame({ x, y, w, h }: Rect): void {
  framed({ x: x - 3, y: y - 3, w: w + 6, h: h + 6 }, 12, '#0d1016', '#2c3648', 1.5);
}

/** Saves the context and clips it to a rounded rectangle; the caller restores it. */
export function saveAndClip({ x, y, w, h }: Rect, radius: number): void {
  shell.ctx.save();
  roundRect(x, y, w, h, radius);
  shell.ctx.clip();
}

/** The beat of a highlight, 0..1. */
export const highlightBeat = (): number => 0.5 + 0.5 * Math.sin(5 * S.time);

/** The highlight's gold, whose opacity beats from `least` up. */
export const pulsingGold = (least = 0.5): string => `rgba(255,209,102,${least + 0.5 * highlightBeat()})`;
