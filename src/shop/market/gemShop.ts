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
import { iaBilgi, iaKartta, iaPencere, iaPostDene, iaSatinSku, iiIlkYuzde } from '../offers/firstPurchase';
import { gkIlkIbare, gkKartCiz, iaKartCiz, OFFER_INK, pill, pillWidth } from '../offers/marks';
import { noAdsProduct, nyAktif, nyRozet } from '../offers/noAds';
import { billDurum, billPrice, billReady, billRetry, isLive } from '../store/prices';
import { billBuy } from '../store/purchase';
import { cardRow, drawTabCard, drawTabFrame, drawTabMessage, drawTabPicture, headerTap, mkGeo } from './frame';

export const GEM_SHOP = R(() => ({
  cards: cardRow(GEM_PACKS.length, 210),
  noAds: { x: mkGeo().L + 24, y: 440, w: shell.DW - 2 * mkGeo().L - 48, h: 56 },
}));

function drawFacts(): void {
  const { L } = mkGeo();
  const [x, room] = [L + 240, shell.DW - 2 * L - 264];
  const rule = _L('Araç ve parçalar 🪙 ile alınır · GEM eksiği tamamlar · kaplamalar yalnız GEM');
  const limits = _L('GEM paraya çevrilmez, ödüllü yarışta kullanılmaz, alınan araç ve parça geri satılmaz.');
  let size = 13;
  while (size > 9 && widthOf(rule, boldFont(size)) + 1.2 * size > room) size -= 0.5;
  gemLabel(L + 24, 150, fmtMoney(GEMS.bal) + _L(' GEM'), 26, INK.gem);
  gemLabel(x, 144, rule, size);
  caption(iaBilgi(), x, 166, font(11), iiIlkYuzde() ? '#e9a8ff' : INK.grey, 'left', room);
  caption(limits, x, 184, font(10.5), INK.grey, 'left', room);
}

function buttonText(product: string, live: boolean): string {
  if (BILL.yasak) return '🔒';
  if (!live) return _L('YAKINDA · GOOGLE PLAY');
  return BILL.busy ? _L('⏳ GOOGLE PLAY') : billPrice(product);
}

function drawPack(pack: GemPack, index: number): void {
  const card = GEM_SHOP.cards[index];
  const live = isLive(pack.id);
  const discount = live ? iaKartta(pack) : 0;
  const middle = card.x + card.w / 2;
  drawTabCard(card, live ? INK.gem : '');
  if (!drawTabPicture(`gem_${index + 1}`, card, 92, 54)) drawGem(middle, card.y + 56, 18 + 4 * index);
  if (!gkKartCiz(pack, card)) {
    label(pack.gems + _L(' GEM'), middle, card.y + 108, boldFont(22), INK.white);
    caption(_L(GEM_PACK_LABELS[pack.id]), middle, card.y + 127, font(11), INK.grey);
  }
  if (discount) iaKartCiz(pack, card, discount);
  const button = { x: card.x + 16, y: card.y + card.h - 60, w: card.w - 32, h: 40 };
  const colour = discount ? OFFER_INK.magenta : live ? INK.gem : INK.blue;
  setNeon(button, buttonText(discount ? iaSku(pack.id) : pack.id, live), colour, 13, { off: !live });
  if (iaPencere()) gkIlkIbare(pack, card);
}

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
  framed(row, 12, fading(row, garage.NOADS ? '#14301f' : '#2b1936'), hexA(colour, 0.7), 1.2);
  label(_L('🚫 REKLAMSIZ'), row.x + 18, row.y + 22, boldFont(15), colour, 'left');
  label(promise, row.x + 18, row.y + 41, font(11), '#aab6c8', 'left', row.w - 206);
  framed(button, 10, hexA(colour, 0.16), colour, 1.5);
  writeCentred(noAdsButtonText(), button, 12, INK.white);
  if (!nyAktif()) return;
  const w = pillWidth(nyRozet(), 10);
  pill(nyRozet(), { x: button.x + button.w + 6 - w, y: row.y + 2, w, h: 16 }, 10, OFFER_INK.magenta, '#ffffff');
}

export function drawGemShop(): void {
  drawPart(drawTabFrame);
  drawPart(drawFacts);
  GEM_PACKS.forEach(drawPack);
  drawGemNoAds();
  label(billDurum(), shell.DW / 2, shell.DH - 38, font(10), INK.grey);
  drawTabMessage(GEMS, INK.orange);
}

function buyPack(pack: GemPack): void {
  if (billBuy(iaSatinSku(pack))) return;
  GEMS.err = billReady()
    ? _L("Paket Google Play'de henüz listelenmedi — daha sonra tekrar dene.")
    : _L('YAKINDA — GEM satışı Google Play sürümüyle aktifleşecek 🛒');
}

export function gemShopTap(g: Point): void {
  const pack = GEM_PACKS.find((_, i) => inRect(g, GEM_SHOP.cards[i]));
  if (headerTap(g) || !(pack || inRect(g, GEM_SHOP.noAds))) return;
  GEMS.msg = GEMS.err = '';
  if (pack) buyPack(pack);
  else if (garage.NOADS) GEMS.msg = _L('Reklamsız paket zaten sende ✓');
  else navPush('noads');
}

export const gemShopScreen: Screen = {
  enter: noteShopEntry,
  step() {
    gemsFetch();
    billRetry();
    iaPostDene();
  },
  draw: drawGemShop,
  tap: gemShopTap,
};
