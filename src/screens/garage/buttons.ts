import { GEMS } from '../../account/state';
import { inRect, type Point, type Rect } from '../../core/geometry';
import { garageFx } from '../../garage/feedback';
import { garage } from '../../garage/state';
import { fmtMoney } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { fading, framed } from '../../shell/draw/panels';
import { fittedFont, widthOf, write } from '../../shell/draw/text';
import { boldFont, setFont } from '../../shell/fonts';
import { INK, UI } from '../../shell/palette';
import { shell } from '../../shell/state';
import { actionPlate } from '../../shell/widgets/buttons';
import { gemNeedFor } from '../../shop/buy/price';

/** A button's colours: text and outline, and the top of its fill. */
export type Role = readonly [fg: string, bg: string];

export const ROLE = {
  fit: [INK.teal, '#1d3a35'],
  primary: [UI.primary, '#183a3a'],
  remove: [INK.amber, '#2a1c10'],
  buy: [INK.gold, '#3a331d'],
  passive: [INK.dim, '#161c27'],
  disabled: [UI.disText, UI.disFill],
  gem: [INK.gem, '#163a2a'],
  gemShort: [INK.blue, '#16283a'],
  coinShort: [INK.rose, '#2a1a1c'],
} as const satisfies Record<string, Role>;

const OUT_OF_USE: readonly string[] = [ROLE.passive[0], ROLE.disabled[0], INK.line];
const PAIR_GAP = 8;
/** Narrower halves show only symbols and numbers. */
const FULL_HALF_FROM = 100;

/** An action button with one or two lines, which shrink to fit. */
export function ygActBtn(r: Rect, first: string, second: string | null, fg: string, bg: string): void {
  const x = r.x + r.w / 2;
  const y = r.y + r.h / 2;
  const room = r.w - 12;
  const line = (text: string, dy: number, size: number): void =>
    write(text, x, y + dy, fittedFont(text, room, size, 8, 1), fg, 'center', room);
  actionPlate(r, fg, bg, !OUT_OF_USE.includes(fg));
  if (!second) line(first, 0, 15);
  else {
    line(first, -9, 14);
    line(second, 10, 13);
  }
}

/** The width of such a button's text ("metin") before it shrinks. */
export function ygBtnMetinW(first: string, second: string | null): number {
  return second ? Math.max(widthOf(first, boldFont(13)), widthOf(second, boldFont(11))) : widthOf(first, boldFont(14));
}

/** Draws an arrow of the garage's carousel. */
export function ygNavBtn(r: Rect, glyph: string, on: boolean): void {
  framed(r, 12, fading(r, on ? '#26261f' : '#161c27'), on ? INK.gold : INK.faintLine, on ? 2 : 1.5);
  write(glyph, r.x + r.w / 2, r.y + r.h / 2 - 1, boldFont(30), on ? INK.gold : '#4a5568', 'center');
}

/** A card of the grid or the carousel. */
export function drawChoice(r: Rect, radius: number, selected: boolean): void {
  if (selected) framed(r, radius, fading(r, '#1b3a41', '#14242c'), UI.primary, 2);
  else framed(r, radius, fading(r, '#182434', '#111a26'), '#2b3a4e');
}

/** One half of the pair. What does not fit at the smallest size is squeezed: a price must never be cut. */
export function ygPairHalf(r: Rect, first: string, second: string, fg: string, bg: string, secondColour = fg): void {
  const { ctx } = shell;
  const room = r.w - 10;
  const line = (text: string, dy: number, size: number, floor: number, colour: string): void => {
    setFont(ctx, fittedFont(text, room, size, floor));
    ctx.fillStyle = colour;
    ctx.fillText(text, r.x + r.w / 2, r.y + r.h / 2 + dy, room);
  };
  actionPlate(r, fg, bg, fg !== ROLE.coinShort[0]);
  ctx.textAlign = 'center';
  ctx.textBaseline = 'middle';
  line(first, -9, 13, 8, fg);
  line(second, 10, 12, 7, secondColour);
}

/** Splits a button into a gem half and a coin half; `left` widens it. */
export function ygPairRects(r: Rect, left = r.x): { gem: Rect; coin: Rect } {
  const x = Math.min(left, r.x);
  const w = (r.x + r.w - x - PAIR_GAP) / 2;
  return { gem: { ...r, x, w }, coin: { ...r, x: x + w + PAIR_GAP, w } };
}

export const gemsShortText = (need: number): string =>
  _L('Gereken 💎 ') + fmtMoney(need) + _L(' · bakiyen 💎 ') + fmtMoney(GEMS.bal);

/** What a buy button becomes when coins fall short: a half that completes with gems, and a passive one. */
export function ygBuyPair(r: Rect, price: number, left?: number): void {
  const halves = ygPairRects(r, left);
  const { coin, need } = gemNeedFor(price);
  const enough = GEMS.bal >= need;
  const role: Role = enough ? ROLE.gem : ROLE.gemShort;
  if (halves.gem.w < FULL_HALF_FROM) {
    if (enough) ygPairHalf(halves.gem, '💎', fmtMoney(need), ...role);
    else ygPairHalf(halves.gem, '💎', `${fmtMoney(need)}/${fmtMoney(GEMS.bal)}`, ...role, INK.rose);
    ygPairHalf(halves.coin, '🪙', fmtMoney(price), ...ROLE.coinShort);
    return;
  }
  const split = enough ? `🪙 ${fmtMoney(coin)} + 💎 ${fmtMoney(need)}` : gemsShortText(need);
  ygPairHalf(halves.gem, _L('💎 GEM İLE AL'), split, ...role);
  ygPairHalf(halves.coin, _L('YETERSİZ COİN'), `🪙 ${fmtMoney(price)}`, ...ROLE.coinShort);
}

/** Draws one of the garage's buttons that has a price. */
export function ygBuyBtn(
  r: Rect,
  label: string,
  price: number,
  fg: string = ROLE.buy[0],
  bg: string = ROLE.buy[1],
  left?: number,
): void {
  if (garage.MONEY >= price) ygActBtn(r, label, `🪙${fmtMoney(price)}`, fg, bg);
  else ygBuyPair(r, price, left);
}

/** The half of a pair that holds a point; null in the gap, outside, or while there is no pair. */
export function ygPairHit(g: Point, r: Rect, price: number, left?: number): 'gem' | 'coin' | null {
  if (garage.MONEY >= price) return null;
  const { gem, coin } = ygPairRects(r, left);
  if (inRect(g, gem)) return 'gem';
  return inRect(g, coin) ? 'coin' : null;
}

/** Tells how many coins are missing ("eksik"). */
export function ygCoinEksik(price: number): void {
  garageFx(0, `🪙 ${fmtMoney(Math.max(0, price - garage.MONEY))}${_L(' eksik')}`, INK.orange);
}

/** A tap on a buy button or its pair: the button and the gem half run `buy`, the coin half never pays. */
export function buyButtonTap(g: Point, r: Rect, price: number, buy: () => void, left?: number): void {
  const half = ygPairHit(g, r, price, left);
  if (half === 'coin') ygCoinEksik(price);
  else if (half === 'gem' || (garage.MONEY >= price && inRect(g, r))) buy();
}
