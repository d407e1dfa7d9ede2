/** What the offers put on the gem shop's cards and on the no-ads screen. */

import { monoNow } from '../../core/clock';
import { grown, type Rect } from '../../core/geometry';
import { _L } from '../../i18n/text';
import type { GemPack } from '../../rules/gems';
import { framed, rule, slab } from '../../shell/draw/panels';
import { caption, label, widthOf } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { INK } from '../../shell/palette';
import { shell } from '../../shell/state';
import { billPrice } from '../store/prices';
import { GK, gkBonus, gkKalan, gkSayac, nySayac, withPercent } from './campaign';
import { NY, nyKalan, nyRozet, nyYuzde } from './noAds';

export const OFFER_INK = {
  magenta: '#e05cff',
  pink: '#ff3d7f',
  paleGreen: '#9ff5c0',
  urgent: '#ff5a5a',
  dark: 'rgba(8,11,17,0.9)',
  onGold: '#241a02',
} as const;

/** From here on the countdown of an offer for new players is red, ms. */
export const LAST_MINUTES = 5 * 60_000;
const LAST_DAY = 24 * 3_600_000;
/** How long a tap on the menu emphasises what it has led to. */
const EMPHASIS_MS = 6000;
const PILL_PADDING = 14;

export const campaignClockInk = (ms: number): string => (ms <= LAST_DAY ? INK.orange : OFFER_INK.paleGreen);

export const pillWidth = (text: string, size: number): number => widthOf(text, boldFont(size)) + PILL_PADDING;

/** A bold text on a rounded plate. */
export function pill(text: string, { x, y, w, h }: Rect, size: number, fill: string, ink: string): void {
  slab(x, y, w, h, h / 2, fill);
  label(text, x + w / 2, y + h / 2 + 0.5, boldFont(size), ink, 'center', w - 6);
}

/** A figure that no longer holds, standing on `y`. */
function struck(text: string, left: number, y: number, size: number): void {
  caption(text, left, y, boldFont(size), '#aab6c8', 'left');
  rule(left - 1, y - 4, left + widthOf(text, boldFont(size)) + 1, y - 4, OFFER_INK.urgent);
}

function outline(r: Rect, radius: number, colour: string, width: number, opacity: number): void {
  shell.ctx.globalAlpha = opacity;
  framed(r, radius, '', colour, width);
  shell.ctx.globalAlpha = 1;
}

function cornerBadge(text: string, card: Rect, fill: string, ink: string): void {
  pill(text, { x: card.x + 8, y: card.y + 8, w: Math.min(pillWidth(text, 11), card.w - 16), h: 18 }, 11, fill, ink);
}

/** Draws ("çiz") the campaign on its pack's card, in place of amount and label. */
export function gkKartCiz(pack: GemPack, card: Rect): void {
  const bonus = gkBonus(pack);
  if (!bonus || !GK.k) return;
  const stressed = monoNow() - GK.vurguT < EMPHASIS_MS;
  const pulse = 0.5 + 0.5 * Math.sin(monoNow() / (stressed ? 140 : 420));
  outline(grown(card, 3), 14, INK.gold, stressed ? 4 : 2.5, 0.55 + 0.45 * pulse);
  cornerBadge(withPercent(_L('+%{P} BONUS'), GK.k.yuzde), card, INK.gold, OFFER_INK.onGold);
  const clock = gkSayac(gkKalan());
  const w = pillWidth(clock, 10);
  pill(
    clock,
    { x: card.x + card.w - 8 - w, y: card.y + 30, w, h: 16 },
    10,
    OFFER_INK.dark,
    campaignClockInk(gkKalan()),
  );

  const middle = card.x + card.w / 2;
  label(`${pack.gems + bonus}${_L(' GEM')}`, middle, card.y + 108, boldFont(22), INK.gold);
  const [plain, extra] = [`${pack.gems}${_L(' GEM')}`, `  +${bonus}`];
  const left = middle - widthOf(plain + extra, boldFont(12)) / 2;
  struck(plain, left, card.y + 129, 12);
  caption(extra, left + widthOf(plain, boldFont(12)), card.y + 129, boldFont(12), INK.gem, 'left');
}

/** The note ("ibare") that the campaign's pack leaves the first-purchase discount open. */
export function gkIlkIbare(pack: GemPack, { x, y, w, h }: Rect): void {
  if (!GK.k?.ilk || !gkBonus(pack)) return;
  label(_L('İlk alım hakkınız yanmaz'), x + w / 2, y + h - 10, boldFont(10), OFFER_INK.paleGreen, 'center', w - 16);
}

/** The first-purchase discount on a pack's card. */
export function iaKartCiz(pack: GemPack, card: Rect, percent: number): void {
  const usual = billPrice(pack.id);
  framed(grown(card, 2), 13, '', OFFER_INK.magenta, 2);
  cornerBadge(withPercent(_L('-%{P}'), percent), card, '#9b3fe4', '#ffffff');
  struck(usual, card.x + (card.w - widthOf(usual, boldFont(11))) / 2, card.y + card.h - 70, 11);
}

function drawOfferRow(middle: number, y: number): void {
  const [usual, badge, clock] = [billPrice('noads'), nyRozet(), nySayac(nyKalan())];
  const [priceW, badgeW, clockW] = [widthOf(usual, boldFont(12)), pillWidth(badge, 12), pillWidth(clock, 12)];
  const gap = 12;
  const left = middle - (priceW + badgeW + clockW + 2 * gap) / 2;
  const clockInk = nyKalan() <= LAST_MINUTES ? OFFER_INK.urgent : INK.teal;
  struck(usual, left, y + 4, 12);
  pill(badge, { x: left + priceW + gap, y: y - 9, w: badgeW, h: 18 }, 12, OFFER_INK.pink, '#ffffff');
  pill(clock, { x: left + priceW + badgeW + 2 * gap, y: y - 10, w: clockW, h: 20 }, 12, '#05070b', clockInk);
}

/** The new player's offer on the no-ads screen ("ekran"), around its button. */
export function nyEkranCiz(panel: Rect, button: Rect): void {
  const middle = panel.x + panel.w / 2;
  const pitch = withPercent(_L('Reklamsız Paket sana özel %{P} indirimli. Süre dolmadan al!'), nyYuzde());
  caption(_L('YENİ OYUNCU FIRSATI'), middle, panel.y + 208, boldFont(15), OFFER_INK.pink, 'center', 500);
  caption(pitch, middle, panel.y + 230, font(12), INK.white, 'center', 500);
  if (monoNow() - NY.vurguT < EMPHASIS_MS)
    outline(grown(button, 4), 16, OFFER_INK.pink, 3, Math.max(0.1, 0.55 + 0.45 * Math.sin(monoNow() / 140)));
  drawOfferRow(middle, button.y + button.h + 20);
}
