/*
 * Paints a car's card in two sizes from shared parts: body, lit tile, picture, and inks that
 * depend on selection, ownership and price. Each painter works from the origin 0, 0, and its
 * exported wrapper passes it to drawSteady with a key, a bounding area and the position on screen.
 * The only state kept here is the map of model years; selection, ownership and damage are asked
 * for while painting.
 */
import type { Rect } from '../../core/geometry';
import { own } from '../../core/json';
import { carDamaged } from '../../garage/damageStore';
import { ownsCar } from '../../garage/keys';
import { fmtMoney } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { carPrice } from '../../rules/prices';
import { framedDisc, slab } from '../../shell/draw/panels';
import { withStops } from '../../shell/draw/shapes';
import { widthOf, write, writeCut } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { faceSprite } from '../../shell/gradients';
import { INK } from '../../shell/palette';
import { shell } from '../../shell/state';
import { drawSteady } from '../../shell/steady';
import { CARSHOP_DESC } from '../../vehicle/carDescriptions.data';
import { CAR_META } from '../../vehicle/carMeta.data';
import { C_LABEL } from '../../vehicle/cars';
import { carZQR } from '../../vehicle/rating';
import { vehicle } from '../../vehicle/state';
import { shopParaYetmez } from '../cars/catalogue';
import { CHOSEN_FILL } from '../cars/filterBar';
import { newBadgeWidth, shopYeni, yeni8Rozet } from '../cars/newCars';
import { SHOP } from '../state';
import { AS_KW } from './layout';
import { AK_H, cardWidth } from './shelves';
import { asResim } from './thumbnails';

// A car's card: the small one of the strip, and the large one of the card view.

const SMALL_H = 76;
const YEAR_AT_END = /\((\d{4})\)\s*$/;
/**
 * Accepts 1940 to 2039 as a whole word, so other four-digit figures in a description are passed
 * over.
 */
const ANY_YEAR = /\b(19[4-9]\d|20[0-3]\d)\b/;

const years = new Map<string, string>();

/** A car's model year ("yıl"), as its description tells it; empty when it doesn't. */
export function asYil(car: string): string {
  // An empty year is stored too, and the test is for undefined, so a description without one is
  // searched only once.
  let year = years.get(car);
  if (year === undefined) {
    const description = own(CARSHOP_DESC, car) ?? '';
    // A year in brackets at the end wins over an earlier one: "1967 replica (2004)" gives 2004,
    // while "1967 replica" falls through to the second pattern and gives 1967.
    year = (YEAR_AT_END.exec(description) ?? ANY_YEAR.exec(description))?.[1] ?? '';
    years.set(car, year);
  }
  return year;
}

export const priceText = (car: string): string => `🪙 ${fmtMoney(carPrice(car))}`;
export const priceInk = (car: string): string => (shopParaYetmez(car) ? INK.grey : INK.green);
/** The colour that marks an owned car. */
export const ownedInk = (car: string): string => (car === vehicle.CAR ? INK.teal : INK.green);
/**
 * Damage counts only on an owned car. drawLargeCard calls carDamaged directly because it has
 * already returned for the others.
 */
export const needsRepair = (car: string): boolean => ownsCar(car) && carDamaged(car);

/**
 * Selection decides before ownership, here and in nameInk, so a selected car looks the same
 * whether owned or not.
 */
export function drawCardBody(car: string, x: number, y: number, w: number, h: number, radius: number): void {
  if (car === SHOP.sel) slab(x, y, w, h, radius, CHOSEN_FILL, INK.teal, 2);
  else slab(x, y, w, h, radius, 'rgba(20,26,36,0.92)', ownsCar(car) ? INK.line : '#2a3342', 1.2);
}

export function nameInk(car: string, unowned: string): string {
  if (car === SHOP.sel) return INK.teal;
  return ownsCar(car) ? INK.white : unowned;
}

/** A light behind the picture: a black car would vanish on the card itself. */
function drawTile(x: number, y: number, w: number, h: number): void {
  // The width picks the sprite's name. A small tile is 132 - 6 = 126 wide and stays below AS_KW; a
  // large one is the card less 8, so the card must be wider than 140 to get the large name.
  const tile = faceSprite(w > AS_KW ? 'largeCarTile' : 'smallCarTile', w, h, (g) => {
    const light = g.createLinearGradient(0, 0, 0, h);
    g.fillStyle = withStops(light, [
      [0, 'rgba(150,172,205,0.05)'],
      [0.8, 'rgba(150,172,205,0.3)'],
      [1, 'rgba(150,172,205,0.14)'],
    ]);
    g.roundRect(0, 0, w, h, 7);
    g.fill();
  });
  shell.ctx.drawImage(tile.cv, x, y, tile.w, tile.h);
}

/**
 * The picture starts at y = -3, slightly above the card's top edge, and is centred by (132 - 112)
 * / 2 = 10.
 */
function drawSmallCard(car: string): void {
  drawCardBody(car, 0, 0, AS_KW, SMALL_H, 10);
  drawTile(3, 3, AS_KW - 6, 46);
  asResim(car, (AS_KW - 112) / 2, -3, 112, 61);
  writeCut(C_LABEL(car), 7, 57, boldFont(10), nameInk(car, '#aab6c8'), AS_KW - 14);
  if (ownsCar(car)) {
    write(`ZQR ${carZQR(car)}`, 7, 68, font(9), car === vehicle.CAR ? INK.teal : INK.grey);
    framedDisc(AS_KW - 12, 12, 7, ownedInk(car));
    write('✓', AS_KW - 12, 12.5, boldFont(9), '#10151d', 'center');
  } else write(priceText(car), 7, 68.5, boldFont(10), priceInk(car));
  // Both marks use the same corner, so at most one is drawn, and repair comes first.
  if (needsRepair(car)) write('🔧', 6, 12, boldFont(10), INK.rose);
  else if (shopYeni(car)) yeni8Rozet(5, 12);
}

/**
 * Reaches 4 above the card, which takes in the raised picture, and 2 beyond the other three sides.
 */
const SMALL_CARD: Rect = { x: -2, y: -4, w: AS_KW + 4, h: SMALL_H + 6 };

/** The small ("küçük") card. */
export const asKucukKart = (car: string, x: number, y: number): void =>
  drawSteady(`small ${car}`, SMALL_CARD, () => drawSmallCard(car), x, y);

function drawOriginTag(car: string, x: number, y: number): void {
  const year = asYil(car);
  const origin = own(CAR_META, car)?.koken.toUpperCase() ?? '';
  // The dot appears only between two known parts; one alone stands by itself, and with neither no
  // plate is drawn.
  const text = year && origin ? `${year} · ${origin}` : year || origin;
  if (!text) return;
  slab(x, y, widthOf(text, boldFont(9)) + 12, 16, 6, 'rgba(10,13,19,0.7)', INK.line);
  write(text, x + 6, y + 8.5, boldFont(9), '#aab6c8');
}

function drawLargeCard(car: string): void {
  const w = cardWidth();
  const rating = `ZQR ${carZQR(car)}`;
  drawCardBody(car, 0, 0, w, AK_H, 12);
  drawTile(4, 4, w - 8, 95);
  // Drawn before the picture, which therefore covers the tag wherever the two overlap.
  drawOriginTag(car, 8, 8);
  asResim(car, (w - 176) / 2, 14, 176, 96);
  writeCut(C_LABEL(car), 12, 110, boldFont(12), nameInk(car, '#c8d2e0'), w - 24);
  // A car not owned gets its price and rating on one line and ends here, so everything below may
  // assume ownership.
  if (!ownsCar(car)) {
    if (shopYeni(car)) yeni8Rozet(w - 8 - newBadgeWidth(), 16);
    writeCut(`${priceText(car)}  ·  ${rating}`, 12, 124, font(11), priceInk(car), w - 22);
    return;
  }
  const state = car === vehicle.CAR ? _L('✓ SEÇİLİ') : _L('● GARAJDA');
  // Held to half the card's width, as the origin tag grows from the left at the same height.
  writeCut(state, w - 10, 16, boldFont(9), ownedInk(car), w / 2, 'right');
  write(rating, 12, 124, font(10), INK.grey);
  if (carDamaged(car)) write('🔧', w - 10, 124, font(10), INK.rose, 'right');
}

/** The large ("büyük") card. */
export function asBuyukKart(car: string, x: number, y: number): void {
  // The width is asked for on each call, as drawLargeCard does, so that area and card agree.
  const area = { x: -2, y: -2, w: cardWidth() + 4, h: AK_H + 4 };
  drawSteady(`large ${car}`, area, () => drawLargeCard(car), x, y);
}
