/** The main menu's large cards. */

import { hexA } from '../../core/color';
import type { Rect } from '../../core/geometry';
import { upperCase } from '../../i18n/text';
import { btnScan } from '../../shell/buttons';
import { roundRect } from '../../shell/canvas';
import { fillPath, plate, strokePath, verticalGradient } from '../../shell/draw/shapes';
import { label } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { shell } from '../../shell/state';
import { uiSpr } from '../../shell/uiSprites';
import { MENU_GOREV, MENU_PLAY } from './layout';

/** An emoji, or a picture of the same height. */
type Icon = string | HTMLImageElement;

const RADIUS = 14;
const ICON_SIZE = 24;
const TITLE = { x: 54, size: 18, smallest: 11 };

/**
 * complete is also true for a picture that failed to load; the width tells the two apart.
 */
const hasLoaded = (image: HTMLImageElement): boolean => image.complete && image.naturalWidth > 0;

/**
 * Lays the card down from back to front. The glow takes its colour from the shadowColor that
 * menuCardRaw has set, so it depends on being called from there.
 */
function drawBody(r: Rect, colour: string): void {
  const { ctx } = shell;
  const body = verticalGradient(r.y, r.y + r.h, [
    [0, 'rgba(31,17,10,0.92)'],
    [1, 'rgba(13,7,4,0.92)'],
  ]);
  plate(body, r.x, r.y, r.w, r.h, RADIUS);
  fillPath(hexA(colour, 0.06));
  btnScan(r, RADIUS, 0.16);
  // The outline is laid again because btnScan has drawn in between, and the stroke needs the
  // card's own path.
  roundRect(r.x, r.y, r.w, r.h, RADIUS);
  ctx.shadowBlur = 16;
  strokePath(colour, 2.5);
  // Switched off again so that the narrow bar at the left edge gets no glow.
  ctx.shadowBlur = 0;
  plate(hexA(colour, 0.9), r.x + 5, r.y + 9, 3, r.h - 18, 2);
}

/**
 * A picture that has not loaded yet is left out, and the card is drawn without an icon.
 */
function drawIcon(icon: Icon, x: number, y: number, colour: string): void {
  const { ctx } = shell;
  ctx.shadowBlur = 12;
  if (typeof icon === 'string') label(icon, x, y, font(ICON_SIZE), colour, 'left');
  else if (hasLoaded(icon)) {
    // The emoji must be measured in the font that text icons use, so that pictures and emojis come
    // out equally tall.
    ctx.font = font(ICON_SIZE);
    const emoji = ctx.measureText('🌐');
    // Falls back to the font size when the measured height is 0 or not a number.
    const h = emoji.actualBoundingBoxAscent + emoji.actualBoundingBoxDescent || ICON_SIZE;
    // Keeps the picture's proportions: at a height of 24, one of 200 by 100 becomes 48 wide. It is
    // then centred on the emoji's width.
    const w = (h * icon.naturalWidth) / icon.naturalHeight;
    ctx.drawImage(icon, x + (emoji.width - w) / 2, y - h / 2, w, h);
  }
}

function drawTitle(text: string, r: Rect, y: number, colour: string): void {
  const { ctx } = shell;
  // Compares the objects themselves, not their numbers: a copy of MENU_PLAY's rectangle would get
  // the narrow margin of 12.
  const badgeRoom = r === MENU_PLAY || r === MENU_GOREV ? 58 : 12;
  // Measures with whatever font and spacing the context holds at that moment, so both must be set
  // before each call.
  const tooWide = () => ctx.measureText(text).width > r.w - TITLE.x - badgeRoom;
  let size = TITLE.size;
  ctx.font = boldFont(size);
  ctx.letterSpacing = '2px';
  // The wide spacing is given up first; then the size drops a step at a time from 18, at the
  // lowest to 11, even if the text is still too wide.
  if (tooWide()) ctx.letterSpacing = '0px';
  while (size > TITLE.smallest && tooWide()) ctx.font = boldFont(--size);
  ctx.shadowBlur = 8;
  label(text, r.x + TITLE.x, y, boldFont(size), colour, 'left');
}

/** A card, drawn without the sprite cache. */
export function menuCardRaw(r: Rect, icon: Icon, title: string, colour: string): void {
  const { ctx } = shell;
  const middle = r.y + r.h / 2 + 1;
  ctx.save();
  ctx.shadowColor = colour;
  drawBody(r, colour);
  drawIcon(icon, r.x + 16, middle, colour);
  drawTitle(upperCase(title), r, middle, colour);
  ctx.restore();
}

/** A card. It leaves texts aligned left, on their middle. */
export function menuCard(r: Rect, icon: Icon, title: string, colour: string): void {
  // The loaded state is part of the key, so a card first drawn without its picture is drawn again
  // once that has arrived.
  const iconKey = typeof icon === 'string' ? icon : `img:${hasLoaded(icon) ? 1 : 0}`;
  uiSpr('mc', r, `${iconKey}|${title}|${colour}`, () => menuCardRaw(r, icon, title, colour));
  shell.ctx.textAlign = 'left';
  shell.ctx.textBaseline = 'middle';
}
