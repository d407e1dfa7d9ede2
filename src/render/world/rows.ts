/** Scenery has no stored objects: a row is endless numbered slots, and each slot's number decides what stands in it. */
import { shell } from '../../shell/state';
import { hash } from '../hash';
import { scene } from '../state';
import { ABSENT, leftReach, rightEdge } from './scene';

export interface Row {
  /** The share of the road's scrolling that the row follows. */
  parallax: number;
  spacing: number;
  /** A slot is empty when `hash(slot + salt)` is below `share`. */
  gaps?: { share: number; salt: number };
  /** How far right of its slot's x a drawing can reach. */
  reach: number;
  draw(slot: number, x: number): void;
}

/** No drawing reaches farther left of its slot; this also covers a car that slides backwards on the screen. */
const LEFT_OVERHANG = 120;

/** Draws the slots of a row that are in view, at the opacity `weight`. `shift` scrolls it further. */
export function drawRow(row: Row, weight = 1, shift = 0): void {
  if (weight <= ABSENT) return;
  const { spacing, gaps } = row;
  const offset = scene.px * row.parallax + shift;
  const last = Math.floor((offset + rightEdge() + LEFT_OVERHANG) / spacing);
  shell.ctx.globalAlpha = weight;
  for (let slot = Math.ceil((offset - leftReach() - row.reach) / spacing); slot <= last; slot++) {
    if (!gaps || hash(slot + gaps.salt) >= gaps.share) row.draw(slot, slot * spacing - offset);
  }
  shell.ctx.globalAlpha = 1;
}
