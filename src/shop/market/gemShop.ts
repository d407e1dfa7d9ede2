/** The market's first tab: gem packs for money, and the way to the no-ads package. */

import { BILL, GEMS } from '../../account/state';
import { hexA } from '../../core/color';
import { inRect, type Point } from '../../core/geometry';
import { garage } from '../../garage/state';
import { fmtMoney } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { type GemPack, iaSku } from '../../rules/gems';
import { GEM_PACKS } from '../../rules/gems.data';
import { R } from '../../shell/canvas';
import { fading, framed } from '../../shell/draw/panels';
import { caption, label, widthOf, writeCentred } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { stillLayer } from '../../shell/keptPicture';
import { navPush } from '../../shell/navigation';
import { INK } from '../../shell/palette';
import { drawPart } from '../../shell/rehearse';
import type { Screen } from '../../shell/screen';
import { shell } from '../../shell/state';
import { setNeon } from '../../shell/widgets/neonButton';
import { noteShopEntry } from '../arrival';
import { GEM_PACK_LABELS } from '../gemPacks.data';
import { gemsFetch } from '../gems';
import { drawGem, gemLabel } from '../gemsDrawing';
import { gkBonus } from '../offers/campaign';
import { iaBilgi, iaKartta, iaPencere, iaPostDene, iaSatinSku, iiIlkYuzde } from '../offers/firstPurchase';
import { gkIlkIbare, gkKartCiz, iaKartCiz, OFFER_INK, pill, pillWidth } from '../offers/marks';
import { noAdsProduct, nyAktif, nyRozet } from '../offers/noAds';
import { billDurum, billPrice, billReady, billRetry, isLive } from '../store/prices';
import { billBuy } from '../store/purchase';
import {
  cardRow,
  copyTabCard,
  drawTabBackdrop,
  drawTabCard,
  drawTabMessage,
  drawTabPicture,
  headerLook,
  headerTap,
  mkGeo,
  PAINT_HEADER,
  paintTabPanel,
  tabPicture,
} from './frame';

/**
 * The no-ads row keeps 24 clear of the panel on both sides: it starts at L + 24, and its width of
 * DW - 2L - 48 puts its right edge at DW - L - 24.
 */
export const GEM_SHOP = R(() => ({
  cards: cardRow(GEM_PACKS.length, 210),
  noAds: { x: mkGeo().L + 24, y: 440, w: shell.DW - 2 * mkGeo().L - 48, h: 56 },
}));

/**
 * Shared by the kept facts and by the line drawPanel writes between them, so the three line up.
 * The room ends at DW - L - 24, the same right edge as the no-ads row.
 */
const factsPlace = () => ({ x: mkGeo().L + 240, room: shell.DW - 2 * mkGeo().L - 264 });

function paintFacts(): void {
  const { L } = mkGeo();
  const { x, room } = factsPlace();
  const rule = _L('Araç ve parçalar 🪙 ile alınır · GEM eksiği tamamlar · kaplamalar yalnız GEM');
  const limits = _L('GEM paraya çevrilmez, ödüllü yarışta kullanılmaz, alınan araç ve parça geri satılmaz.');
  // The rule shrinks by half points from 13 until it fits, with 1.2 times the font size kept free
  // beside the words. At 9 the loop stops even if the text is still too wide.
  let size = 13;
  while (size > 9 && widthOf(rule, boldFont(size)) + 1.2 * size > room) size -= 0.5;
  gemLabel(L + 24, 150, fmtMoney(GEMS.bal) + _L(' GEM'), 26, INK.gem);
  gemLabel(x, 144, rule, size);
  caption(limits, x, 184, font(10.5), INK.grey, 'left', room);
}

/**
 * The first case that holds wins: the lock hides everything, a product that is not live shows no
 * price, and the busy text replaces the price only on live products.
 */
function buttonText(product: string, live: boolean): string {
  if (BILL.yasak) return '🔒';
  if (!live) return _L('YAKINDA · GOOGLE PLAY');
  return BILL.busy ? _L('⏳ GOOGLE PLAY') : billPrice(product);
}

/** A pack's card. The campaign writes the amount itself. */
function drawPackCard(pack: GemPack, index: number, live: boolean, inCampaign: boolean): void {
  const card = GEM_SHOP.cards[index];
  const middle = card.x + card.w / 2;
  const picture = tabPicture(`gem_${index + 1}`);
  // The key has to name whatever changes the look inside the callback. The picture's presence is
  // part of it, so the card is painted again once the picture replaces the drawn gem.
  copyTabCard([pack.id, live, inCampaign, picture !== null].join('|'), card, () => {
    drawTabCard(card, live ? INK.gem : '');
    if (picture) drawTabPicture(picture, card, 92, 54);
    else drawGem(middle, card.y + 56, 18 + 4 * index);
    if (inCampaign) return;
    label(pack.gems + _L(' GEM'), middle, card.y + 108, boldFont(22), INK.white);
    caption(_L(GEM_PACK_LABELS[pack.id]), middle, card.y + 127, font(11), INK.grey);
  });
}

/**
 * Lays the changing marks and the button over the kept card. They stay out of the card's key, so a
 * price or a busy store can change without repainting the card.
 */
function drawPack(pack: GemPack, index: number): void {
  const card = GEM_SHOP.cards[index];
  const live = isLive(pack.id);
  // Zero means no discount, which is also the answer for a pack that is not live, so a discount
  // below implies a live pack.
  const discount = live ? iaKartta(pack) : 0;
  drawPackCard(pack, index, live, gkBonus(pack) > 0);
  gkKartCiz(pack, card);
  if (discount) iaKartCiz(pack, card, discount);
  const button = { x: card.x + 16, y: card.y + card.h - 60, w: card.w - 32, h: 40 };
  const colour = discount ? OFFER_INK.magenta : live ? INK.gem : INK.blue;
  // Live is judged by the pack's own id, while the price shown is that of iaSku when a discount
  // runs.
  setNeon(button, buttonText(discount ? iaSku(pack.id) : pack.id, live), colour, 13, { off: !live });
  if (iaPencere()) gkIlkIbare(pack, card);
}

/**
 * Ownership is tested before the lock, so an owned package reads as active even where buying is
 * locked.
 */
function noAdsButtonText(): string {
  if (garage.NOADS) return _L('AKTİF ✓');
  if (BILL.yasak) return '🔒';
  return isLive('noads') ? billPrice(noAdsProduct()) : _L('YAKINDA');
}

function drawGemNoAds(): void {
  const row = GEM_SHOP.noAds;
  const colour = garage.NOADS ? INK.green : INK.purple;
  const button = { x: row.x + row.w - 172, y: row.y + 12, w: 156, h: 32 };
  const promise = garage.NOADS
    ? _L('Aktif — bölüm aralarında reklam çıkmıyor.')
    : _L('Bölüm aralarındaki reklamlar tamamen kalkar · ödüllü reklamlar sende kalır');
  // The button's text is part of the key because it already reflects the lock, the live state and
  // the price. Whatever else the callback comes to read must be added here.
  copyTabCard(`noads|${garage.NOADS}|${noAdsButtonText()}`, row, () => {
    framed(row, 12, fading(row, garage.NOADS ? '#14301f' : '#2b1936'), hexA(colour, 0.7), 1.2);
    label(_L('🚫 REKLAMSIZ'), row.x + 18, row.y + 22, boldFont(15), colour, 'left');
    // The promise starts 18 in and may take row.w - 206, so it ends at row.w - 188, 16 short of
    // the button at row.w - 172.
    label(promise, row.x + 18, row.y + 41, font(11), '#aab6c8', 'left', row.w - 206);
    framed(button, 10, hexA(colour, 0.16), colour, 1.5);
    writeCentred(noAdsButtonText(), button, 12, INK.white);
  });
  if (!nyAktif()) return;
  // The pill is as wide as its own text and grows to the left: its right edge stays 6 beyond the
  // button's.
  const w = pillWidth(nyRozet(), 10);
  pill(nyRozet(), { x: button.x + button.w + 6 - w, y: row.y + 2, w, h: 16 }, 10, OFFER_INK.magenta, '#ffffff');
}

/**
 * headerLook() is the only key this layer gets, so a value that paintFacts newly reads must also
 * show up there, or the old picture stays.
 */
const drawStill = stillLayer(...PAINT_HEADER, paintTabPanel, paintFacts);

function drawPanel(): void {
  const { x, room } = factsPlace();
  drawStill(headerLook());
  // It may count the seconds down.
  caption(iaBilgi(), x, 166, font(11), iiIlkYuzde() ? '#e9a8ff' : INK.grey, 'left', room);
}

/**
 * Painted from back to front, with the message last so that nothing covers it.
 */
export function drawGemShop(): void {
  drawPart(drawTabBackdrop);
  drawPart(drawPanel);
  GEM_PACKS.forEach(drawPack);
  drawGemNoAds();
  label(billDurum(), shell.DW / 2, shell.DH - 38, font(10), INK.grey);
  drawTabMessage(GEMS, INK.orange);
}

function buyPack(pack: GemPack): void {
  // A truthy answer ends the matter here. Otherwise the error tells a store that is ready but
  // lacks the product from one that is not ready, and drawTabMessage shows it.
  if (billBuy(iaSatinSku(pack))) return;
  GEMS.err = billReady()
    ? _L("Paket Google Play'de henüz listelenmedi — daha sonra tekrar dene.")
    : _L('YAKINDA — GEM satışı Google Play sürümüyle aktifleşecek 🛒');
}

export function gemShopTap(g: Point): void {
  // Packs and cards are matched by index, so both must keep the order of GEM_PACKS.
  const pack = GEM_PACKS.find((_, i) => inRect(g, GEM_SHOP.cards[i]));
  // A tap on the header or on empty space returns before the messages are cleared, so it leaves
  // the last one standing.
  if (headerTap(g) || !(pack || inRect(g, GEM_SHOP.noAds))) return;
  GEMS.msg = GEMS.err = '';
  if (pack) buyPack(pack);
  else if (garage.NOADS) GEMS.msg = _L('Reklamsız paket zaten sende ✓');
  else navPush('noads');
}

export const gemShopScreen: Screen = {
  enter: noteShopEntry,
  // These run on every step while the tab is open, so whatever is added here must bear being
  // repeated.
  step() {
    gemsFetch();
    billRetry();
    iaPostDene();
  },
  draw: drawGemShop,
  tap: gemShopTap,
};
