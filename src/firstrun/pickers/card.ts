/** The look of the choices that a new player makes. */

import type { Rect } from '../../core/geometry';
import { LIGHT, PALE, TEAL, YELLOW } from '../../render/hud/style';
import { drawBlur, outOfFocus } from '../../render/outOfFocus';
import { cached } from '../../shell/cache';
import { framed, framedDisc } from '../../shell/draw/panels';
import { label } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { img, imgOk } from '../../shell/images';
import { shell } from '../../shell/state';
import { screenBg } from '../../shell/widgets/buttons';

/** The seafront on which the film will play. */
const BACKDROP = 'intro_bg';
const TICK = { radius: 13, inset: 24 };

const backdrop = cached('menus', () => outOfFocus(({ x, y, w, h }) => shell.ctx.drawImage(img(BACKDROP), x, y, w, h)));

export function drawPickerBackdrop(): void {
  if (imgOk(BACKDROP)) drawBlur(backdrop());
  else screenBg();
}

export function drawPickerTitle(title: string, subtitle: string): void {
  const { DW } = shell;
  label(title, DW / 2, 28, boldFont(26), YELLOW);
  label(subtitle, DW / 2, 56, font(14), PALE, 'center', DW - 40);
}

/** Draws a card, and gives the colour of its title. */
export function drawPickerCard(r: Rect, chosen: boolean, radius = 14, border = 3): string {
  if (chosen) {
    framed(r, radius, '', 'rgba(78,205,196,0.2)', 3 * border);
    framed(r, radius, 'rgba(20,38,56,0.94)', TEAL, border);
  } else framed(r, radius, 'rgba(13,17,27,0.84)', 'rgba(255,255,255,0.16)', 1.5);
  return chosen ? TEAL : LIGHT;
}

/** The mark in the corner of the chosen card. */
export function drawTick({ x, y, w }: Rect): void {
  framedDisc(x + w - TICK.inset, y + TICK.inset, TICK.radius, TEAL);
  label('✔', x + w - TICK.inset, y + TICK.inset + 1, boldFont(15), '#0b1a1c');
}

/** A centred line on a card, so far below its top. */
export function cardLine(r: Rect, text: string, below: number, type: string, colour: string): void {
  label(text, r.x + r.w / 2, r.y + below, type, colour, 'center', r.w - 20);
}
