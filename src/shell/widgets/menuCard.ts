/** The large cards of the main menu and the settings. */

import { hexA } from '../../core/color';
import type { Rect } from '../../core/geometry';
import { upperCase } from '../../i18n/text';
import { roundRect } from '../canvas';
import { letterSpace } from '../draw/lineBreaks';
import { fillPath, plate, strokePath, withStops } from '../draw/shapes';
import { label } from '../draw/text';
import { boldFont, font, setFont } from '../fonts';
import { shell } from '../state';
import { uiSpr } from '../uiSprites';
import { btnScan } from './buttons';

/** An emoji, or a picture of the same height. */
type Icon = string | HTMLImageElement;

/**
 * Shared by the plate, the scan and the outline, which have to follow the same corners.
 */
const RADIUS = 14;
const ICON_SIZE = 26;
/**
 * `x` is the distance from the card's left edge to the title; the font starts at `size` and
 * shrinks no further than `smallest`.
 */
const TITLE = { x: 58, size: 20, smallest: 11 };

/**
 * `complete` is also true for an image that failed to load, so the width is tested too. This also
 * keeps a broken picture out of drawImage.
 */
const hasLoaded = (image: HTMLImageElement): boolean => image.complete && image.naturalWidth > 0;

function drawBody(r: Rect, colour: string): void {
  const { ctx } = shell;
  const wash = withStops(ctx.createLinearGradient(r.x, r.y, r.x + r.w, r.y + r.h), [
    [0, hexA(colour, 0.46)],
    [0.55, hexA(colour, 0.12)],
    [1, hexA(colour, 0.04)],
  ]);
  plate('rgba(9,12,22,0.94)', r.x, r.y, r.w, r.h, RADIUS);
  fillPath(wash);
  btnScan(r, RADIUS, 0.1);
  // The outline needs the card's path again after the scan, because strokePath is given no
  // rectangle.
  roundRect(r.x, r.y, r.w, r.h, RADIUS);
  ctx.shadowBlur = 16;
  strokePath(colour, 2.5);
  // The glow belongs to the outline alone; without this reset the bar at the left would glow too.
  ctx.shadowBlur = 0;
  plate(colour, r.x + 5, r.y + 9, 3, r.h - 18, 2);
}

function drawIcon(icon: Icon, x: number, y: number, colour: string): void {
  const { ctx } = shell;
  ctx.shadowBlur = 12;
  if (typeof icon === 'string') label(icon, x, y, font(ICON_SIZE), colour, 'left');
  else if (hasLoaded(icon)) {
    setFont(ctx, font(ICON_SIZE));
    const emoji = ctx.measureText('🌐');
    // Some fonts may report no height for the emoji; a sum of 0 or NaN falls back to the icon
    // size.
    const h = emoji.actualBoundingBoxAscent + emoji.actualBoundingBoxDescent || ICON_SIZE;
    // Keeps the picture's proportions: at a height of 26, one of 200 by 100 becomes 52 wide. It is
    // then centred on the emoji's width, so a wide picture overhangs equally on both sides.
    const w = (h * icon.naturalWidth) / icon.naturalHeight;
    ctx.drawImage(icon, x + (emoji.width - w) / 2, y - h / 2, w, h);
  }
}

function drawTitle(text: string, r: Rect, y: number, badgeRoom: number): void {
  const { ctx } = shell;
  // Measures with the font and spacing set at that moment, so each call sees the latest change. A
  // card 300 wide leaves 230 for the title, or 184 with a badge.
  const tooWide = () => ctx.measureText(text).width > r.w - TITLE.x - badgeRoom;
  let size = TITLE.size;
  setFont(ctx, boldFont(size));
  ctx.letterSpacing = letterSpace(2);
  if (tooWide()) ctx.letterSpacing = '0px';
  // Letter spacing has been given up before the size shrinks. A title still too wide at the
  // smallest size is drawn as it is, past its room.
  while (size > TITLE.smallest && tooWide()) setFont(ctx, boldFont(--size));
  ctx.shadowBlur = 8;
  label(text, r.x + TITLE.x, y, boldFont(size), '#f4f8ff', 'left');
}

/** A card, drawn without the sprite cache. */
export function menuCardRaw(r: Rect, icon: Icon, title: string, colour: string, badged = false): void {
  const { ctx } = shell;
  const middle = r.y + r.h / 2 + 1;
  ctx.save();
  ctx.shadowColor = colour;
  drawBody(r, colour);
  drawIcon(icon, r.x + 16, middle, colour);
  drawTitle(upperCase(title), r, middle, badged ? 58 : 12);
  ctx.restore();
}

/** A card; a `badged` one keeps room at its right. It leaves texts aligned left, on their middle. */
export function menuCard(r: Rect, icon: Icon, title: string, colour: string, badged = false): void {
  // Whether the picture has loaded is part of the key, so a card drawn before it arrived is drawn
  // anew afterwards.
  const iconKey = typeof icon === 'string' ? icon : `img:${hasLoaded(icon) ? 1 : 0}`;
  uiSpr('mc', r, `${iconKey}|${title}|${colour}`, () => menuCardRaw(r, icon, title, colour, badged));
  shell.ctx.textAlign = 'left';
  shell.ctx.textBaseline = 'middle';
}
