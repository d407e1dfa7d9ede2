/** Where the chase's panels and buttons are, and their common look. */

import type { Rect } from '../../../core/geometry';
import { GEAR_BOX } from '../../../render/hud/speedometer';
import { plate, strokePath, tint } from '../../../shell/draw/shapes';
import { setFont } from '../../../shell/fonts';
import { ROAD_H, ROAD_Y } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';

const BUTTON_ROW = ROAD_Y + ROAD_H - 62;

const TRACK = 'rgba(255,255,255,0.13)';
export const DARK_INK = '#0b1620';
export const PALE_INK = '#dfe7f2';
export const GREY_INK = '#8b96a5';

const centred = (dx: number, y: number, w: number, h: number): Rect => ({ x: shell.DW / 2 + dx, y, w, h });

export const distanceRect = (): Rect => centred(-170, ROAD_Y + 34, 340, 38);
export const actionRect = (): Rect => centred(-140, ROAD_Y + 128, 280, 40);
export const msnBtnRect = (): Rect => centred(-78, BUTTON_ROW, 156, 48);
export const msnSpkRect = (): Rect => centred(96, BUTTON_ROW, 132, 48);
export const HEALTH_RECT: Rect = { x: 132, y: ROAD_Y + 6, w: 150, h: 52 };
export const SUSPECT_RECT: Rect = { x: 132, y: ROAD_Y + 64, w: 150, h: 30 };

/** Right of the siren; on a narrow screen, where it would hide the gear, under the distance panel. */
export function slipstreamRect(): Rect {
  const beside = centred(210, ROAD_Y + 36, 160, 28);
  return beside.x + beside.w <= GEAR_BOX.x ? beside : centred(10, ROAD_Y + 74, 160, 20);
}

/** A dark panel with a breath of its border's colour. */
export function panel({ x, y, w, h }: Rect, radius: number, border: string, width = 2): void {
  plate('rgba(8,11,17,0.84)', x, y, w, h, radius);
  tint(border, 0.07);
  strokePath(border, width);
}

/** A bar on its track, filled to a share. */
export function meter(x: number, y: number, w: number, h: number, share: number, colour: string): void {
  plate(TRACK, x, y, w, h, 2);
  if (share > 0) plate(colour, x, y, w * Math.min(1, share), h, Math.min(2, (w * share) / 2));
}

/** A button's face, with a gloss on its upper half. */
export function buttonFace({ x, y, w, h }: Rect, fill: string, opacity: number, border: string, width: number): void {
  plate('rgba(8,11,17,0.6)', x, y, w, h, 12);
  tint(fill, opacity);
  strokePath(border, width);
  plate('rgba(255,255,255,0.1)', x + 4, y + 4, w - 8, 0.4 * h, 8);
}

/** A centred text with a dark outline, to be read against anything. */
export function outlined(
  text: string,
  x: number,
  y: number,
  face: string,
  colour: string,
  align: CanvasTextAlign = 'center',
  edge = 3.5,
): void {
  const { ctx } = shell;
  setFont(ctx, face);
  ctx.textAlign = align;
  ctx.lineJoin = 'round';
  ctx.lineWidth = edge;
  ctx.strokeStyle = 'rgba(4,7,12,0.85)';
  ctx.strokeText(text, x, y);
  ctx.fillStyle = colour;
  ctx.fillText(text, x, y);
}
