/*
 * Draws the list layout's scrolling column of cars and turns a touch on it into a selection.
 * Drawing and touch both take the cars from `shopVisKeys` and the row positions from `shopRowY`,
 * so a row answers where it is seen. The shared state is `SHOP.scroll`, which moves the rows, and
 * `SHOP.sel`, which marks the chosen one.
 */
import { saveAndClip } from '../../carart/photoFrame';
import type { Point, Rect } from '../../core/geometry';
import { inRect } from '../../core/geometry';
import { ownsCar } from '../../garage/keys';
import { _L } from '../../i18n/text';
import { framed } from '../../shell/draw/panels';
import { asKisa, widthOf, write } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { INK } from '../../shell/palette';
import { shell } from '../../shell/state';
import { C_LABEL } from '../../vehicle/cars';
import { carZQR } from '../../vehicle/rating';
import { vehicle } from '../../vehicle/state';
import { justArrived } from '../arrival';
import { drawScrollThumb } from '../ink';
import { drawCardBody, nameInk, needsRepair, ownedInk, priceInk, priceText } from '../showroom/cards';
import { asSec } from '../showroom/motion';
import { asOn } from '../showroom/state';
import { SHOP } from '../state';
import { onClearButton, shopFBos } from './filterBar';
import { shopVisKeys } from './filters';
import { ROW_H, SHOP_ROW, shopList, shopMaxScroll, shopRowY } from './layout';
import { shopYeni, yeni8Rozet } from './newCars';
import { SHOPF } from './state';

// The list layout's column of cars, which takes the strip's place when the showroom is switched off.

function drawRow(car: string, list: Rect, y: number): void {
  const x = list.x + 22;
  const right = list.x + list.w;
  const rating = `  ·  ZQR ${carZQR(car)}`;
  // With the list 330 wide the name gets at most 220, which leaves the rest of the line to the
  // badge and the repair mark.
  const name = asKisa(C_LABEL(car), list.w - 110, boldFont(14));
  drawCardBody(car, list.x + 8, y, list.w - 16, ROW_H, 10);
  write(name, x, y + 19, boldFont(14), nameInk(car, '#c8d2e0'));
  if (shopYeni(car)) yeni8Rozet(x + widthOf(name, boldFont(14)) + 8, y + 19);
  if (ownsCar(car)) {
    const state = car === vehicle.CAR ? _L('✓ SEÇİLİ ARAÇ') : _L('● GARAJDA');
    write(state + rating, x, y + 38, font(11), ownedInk(car));
  } else write(priceText(car) + rating, x, y + 38, font(11), priceInk(car));
  if (needsRepair(car)) write(_L('🔧 ARIZALI'), right - 34, y + 19, boldFont(10), INK.rose, 'right');
  write('›', right - 18, y + ROW_H / 2, boldFont(18), car === SHOP.sel ? INK.gold : INK.dim, 'right');
}

export function drawCarList(): void {
  const list = shopList();
  const cars = shopVisKeys();
  framed(list, 12, 'rgba(15,19,27,0.92)', '#232b38', 1.5);
  saveAndClip(list, 12);
  for (let i = 0; i < cars.length; i++) {
    const y = shopRowY(i);
    // Rows wholly outside the list are skipped. Scrolled by 60, row 0 stands at 56 and ends at
    // 108, above the list's top of 110, so drawing starts with row 1 at 116.
    if (y + ROW_H > list.y && y < list.y + list.h) drawRow(cars[i], list, y);
  }
  shopFBos(list);
  shell.ctx.restore();
  // This also keeps the thumb's position below from becoming 0 / 0. The clip has to be lifted
  // before it, or it would stay on for later drawing.
  if (shopMaxScroll() <= 0) return;
  const track = list.h - 16;
  const length = Math.max(24, (track * list.h) / (cars.length * SHOP_ROW + 12));
  drawScrollThumb(list.x + list.w - 6, list.y + 8, track, length, SHOP.scroll / shopMaxScroll());
}

/** Whether a point lies in the car shop's list. */
export function shopListHit(g: Point): boolean {
  return !asOn() && !SHOPF.panel && !onClearButton(g) && inRect(g, shopList());
}

/** Selects the row of that list under a point. */
export function shopSelectAt(g: Point): void {
  if (SHOPF.panel || justArrived() || !inRect(g, shopList())) return;
  // The index alone decides, by position. Unscrolled, row 0 covers 116 to 168 and row 1 begins at
  // 176, so a touch at 170 finds no car and `asSec` gets undefined.
  asSec(shopVisKeys().find((_, i) => g.y >= shopRowY(i) && g.y <= shopRowY(i) + ROW_H));
}
