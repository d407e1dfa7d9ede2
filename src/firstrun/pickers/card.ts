/** The look of the choices that a new player makes. */

import type { Rect } from '../../core/geometry';
import { LIGHT, TEAL } from '../../render/hud/style';
import { framed } from '../../shell/draw/panels';
import { label } from '../../shell/draw/text';

/** Draws a card, and gives the colour of its title. */
export function drawPickerCard(r: Rect, chosen: boolean, radius = 14, border = 3): string {
  if (chosen) framed(r, radius, '#1c2a3d', TEAL, border);
  else framed(r, radius, '#141a24', '#2c3648', 1.5);
  return chosen ? TEAL : LIGHT;
}

/** A centred line on a card, so far below its top. */
export function cardLine(r: Rect, text: string, below: number, type: string, colour: string): void {
  label(text, r.x + r.w / 2, r.y + below, type, colour, 'center', r.w - 20);
}
