/*
 * Paints the card view in layers: the shelves inside a clip, then the chips and the scroll thumb
 * outside it. Each shelf gets its place from shelfTop, drops out when it misses the area, and
 * otherwise lays out its cards as a wrapped grid or one sideways row. The code here only reads the
 * scroll state in ASEC.
 */
import { saveAndClip } from '../../carart/photoFrame';
import type { Rect } from '../../core/geometry';
import { letterSpace } from '../../shell/draw/lineBreaks';
import { asKisa, write, writeCut } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { INK } from '../../shell/palette';
import { shell } from '../../shell/state';
import { drawSteady } from '../../shell/steady';
import { controlInk, shopFBos, shopFKutu } from '../cars/filterBar';
import { drawScrollThumb } from '../ink';
import { asBuyukKart } from './cards';
import { asKartAlan } from './layout';
import type { Shelf } from './shelves';
import {
  AK_H,
  AK_T,
  asCipGeo,
  asKyMax,
  asRaflar,
  asRxMax,
  columnPitch,
  ROW_PITCH,
  shelfScroll,
  shelfTop,
} from './shelves';
import { ASEC } from './state';

// The view of all cars: shelves of large cards under the cylinder chips.

function drawGridShelf(shelf: Shelf, area: Rect, top: number): void {
  for (let i = 0; i < shelf.k.length; i++) {
    // With 4 columns, card 6 falls in row 1, column 2.
    const y = top + ROW_PITCH * Math.floor(i / shelf.cols);
    if (y + AK_H >= area.y && y <= area.y + area.h)
      asBuyukKart(shelf.k[i], area.x + columnPitch() * (i % shelf.cols), y);
  }
}

function drawRowShelf(shelf: Shelf, area: Rect, top: number): void {
  const scroll = Math.round(shelfScroll(shelf));
  const last = Math.min(shelf.k.length - 1, Math.floor((scroll + area.w) / columnPitch()));
  // Visits just the cards that reach into the area. With a pitch of 200, a scroll of 450 and a
  // width of 700, i runs from 2 to 5 and card 2 starts 50 left of the edge. A scroll below zero
  // would give a negative index, hence the floor of 0.
  for (let i = Math.max(0, Math.floor(scroll / columnPitch())); i <= last; i++) {
    asBuyukKart(shelf.k[i], area.x + columnPitch() * i - scroll, top);
  }
  const moreToCome = asRxMax(shelf) > 0 && scroll < asRxMax(shelf) - 4;
  if (moreToCome) write('›', area.x + area.w - 2, top - 13, boldFont(18), 'rgba(78,205,196,0.75)', 'right');
}

function drawShelf(shelf: Shelf, area: Rect): void {
  const top = Math.round(shelfTop(shelf));
  if (top + shelf.h < area.y || top > area.y + area.h) return;
  const title = `${asKisa(shelf.t, area.w - 80, boldFont(11))}  ·  ${shelf.k.length}`;
  shell.ctx.letterSpacing = letterSpace(1.5);
  write(title, area.x + 4, top + 11, boldFont(11), INK.grey);
  // The context is shared, so spacing left on would spread the text of the cards drawn next.
  shell.ctx.letterSpacing = '0px';
  if (shelf.grid) drawGridShelf(shelf, area, top + AK_T);
  else drawRowShelf(shelf, area, top + AK_T);
}

function asCipCiz(): void {
  const { lb, lx, y, r: chips } = asCipGeo();
  writeCut(lb, lx, y + 13.5, boldFont(11), INK.grey, 110);
  for (const chip of chips) {
    const on = chip.c === ASEC.cyl;
    shopFKutu(chip, on);
    writeCut(chip.t, chip.x + chip.w / 2, y + 13.5, boldFont(11), controlInk(on), chip.w - 10, 'center');
  }
}

/** Draws the showroom's large cards. */
export function asKartCiz(): void {
  const area = asKartAlan();
  saveAndClip({ x: area.x - 4, y: area.y - 4, w: area.w + 8, h: area.h + 8 }, 12);
  for (const shelf of asRaflar()) drawShelf(shelf, area);
  shopFBos({ x: area.x + area.w / 2 - 170, y: area.y, w: 340, h: 140 });
  shell.ctx.restore();
  drawSteady(asCipCiz, { x: 0, y: asCipGeo().y - 2, w: shell.DW, h: 30 }, asCipCiz);
  const most = asKyMax();
  // The thumb's share of the track equals the visible share of the content: height 400 with 1200
  // to scroll gives 160000 / 1600 = 100.
  const length = Math.max(30, area.h ** 2 / (area.h + most));
  if (most > 0) drawScrollThumb(area.x + area.w + 2, area.y, area.h, length, ASEC.ky / most);
}
