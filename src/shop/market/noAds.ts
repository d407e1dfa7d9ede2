/** The screen that explains and sells the no-ads package. */

import { BILL } from '../../account/state';
import { hexA } from '../../core/color';
import { inRect, type Point, type Rect } from '../../core/geometry';
import { garage } from '../../garage/state';
import { _L } from '../../i18n/text';
import { R } from '../../shell/canvas';
import { drawCovering } from '../../shell/draw/cover';
import { fading, framed, veil } from '../../shell/draw/panels';
import { caption, label } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { stillLayer } from '../../shell/keptPicture';
import { navBack, navReset } from '../../shell/navigation';
import { INK } from '../../shell/palette';
import type { Screen } from '../../shell/screen';
import { shownPicture } from '../../shell/shownPicture';
import { shell } from '../../shell/state';
import { actionPlate, backButton } from '../../shell/widgets/buttons';
import { showMsg } from '../../vehicle/message';
import { justArrived, noteShopEntry } from '../arrival';
import { nyEkranCiz } from '../offers/marks';
import { noAdsProduct, nyAktif } from '../offers/noAds';
import { billPrice, billReady, billRetry, billYasakMetin, isLive } from '../store/prices';
import { billBuy } from '../store/purchase';

/**
 * Used for painting the picture and for the key in drawNoAds; both must ask for the same one.
 */
const BACKDROP = 'hero_garage';
const BACK: Rect = { x: 12, y: 10, w: 90, h: 30 };
const PANEL = R((): Rect => ({ x: shell.DW / 2 - 270, y: 64, w: 540, h: 412 }));
export const NOADS_BUY = R((): Rect => ({ x: shell.DW / 2 - 150, y: 310, w: 300, h: 58 }));

function paintBackdrop(): void {
  const picture = shownPicture(BACKDROP);
  if (picture) drawCovering(picture, { x: 0, y: 0, w: shell.DW, h: shell.DH });
  // Over the picture the veil is translucent and darkens it. Without a picture it is a solid
  // colour and serves as the whole background.
  veil(picture ? 'rgba(8,11,17,0.84)' : '#0b0e13');
}

/** What does not depend on the store. */
function paintPage(): void {
  const middle = shell.DW / 2;
  // Each line starts 44 inside the panel's left edge, since 270 - 226 = 44, and may run to 26
  // short of the right one.
  const promise = (text: string, y: number): void => caption(text, middle - 226, y, font(13), INK.white, 'left', 470);
  backButton(BACK, _L('← GERİ'));
  framed(PANEL, 16, fading(PANEL, '#1f172b'), hexA(INK.purple, 0.7), 1.5);
  caption(_L('🚫 REKLAMSIZ PAKET'), middle, 110, boldFont(24), INK.purple);
  promise(_L('✓  Tüm reklamları sonsuza dek siler.'), 170);
  promise(_L('✓  Ekstra kazançlar için opsiyonel reklamları'), 214);
  // The second half of the sentence above; the leading spaces set it under the words instead of
  // under the tick.
  promise(_L('    izlemeye devam edebilirsin.'), 236);
}

const drawStill = stillLayer(paintBackdrop, paintPage);

/**
 * The lock replaces both lines. A busy store replaces only the offer, so the terms stay readable
 * while a purchase is under way.
 */
function buttonLines(live: boolean): [string, string] {
  if (BILL.yasak) return ['🔒', billYasakMetin()];
  const offer = live ? _L('SATIN AL — ') + billPrice(noAdsProduct()) : _L('YAKINDA · GOOGLE PLAY');
  const terms = live ? _L('Google Play üzerinden — tek seferlik') : _L('Google Play üzerinden — YAKINDA');
  return [BILL.busy ? _L('⏳ Google Play…') : offer, terms];
}

function drawBuyButton(): void {
  const { ctx, DW } = shell;
  const live = isLive('noads');
  const [offer, terms] = buttonLines(live);
  // Drawn before the plate, so the button lies over whatever part of the offer's marks it meets.
  if (live && nyAktif()) nyEkranCiz(PANEL, NOADS_BUY);
  // Fades the plate and both its lines while the product is not live. It is set back to 1 at the
  // end, or the footer drawn next would be faded too.
  ctx.globalAlpha = live ? 1 : 0.55;
  actionPlate(NOADS_BUY, INK.purple, '#2b1936', live);
  label(offer, DW / 2, NOADS_BUY.y + 22, boldFont(16), INK.white, 'center', NOADS_BUY.w - 20);
  label(terms, DW / 2, NOADS_BUY.y + 43, font(10), '#cdb4dc', 'center', NOADS_BUY.w - 20);
  ctx.globalAlpha = 1;
}

export function drawNoAds(): void {
  const middle = shell.DW / 2;
  // The promise of restoring is shown only when the store is ready and has a price for 'noads'
  // itself, whichever product noAdsProduct() currently picks.
  const footer =
    billReady() && billPrice('noads')
      ? _L('Satın alma Google Play hesabına bağlıdır; cihaz değişse de geri yüklenir')
      : _L('Satın alma yayına girdiğinde bu ekrandan aktifleşecek');
  // The key is just whether the backdrop has come, so the page is painted again when it arrives.
  // Anything that follows the store or ownership has to be drawn after this line.
  drawStill(shownPicture(BACKDROP) !== null);
  if (garage.NOADS) caption(_L('✓ PAKET AKTİF — iyi sürüşler!'), middle, 346, boldFont(18), INK.teal);
  else drawBuyButton();
  caption(footer, middle, 440, font(10), INK.grey, 'center', PANEL.w - 32);
}

function buy(): void {
  // A purchase that cannot start is explained through showMsg; the gem tab writes to GEMS.err
  // instead, which this screen does not draw.
  if (billBuy(noAdsProduct())) return;
  const excuse = billReady()
    ? _L("Ürün Google Play'de henüz listelenmedi.")
    : _L('YAKINDA — Google Play sürümüyle aktifleşecek 🛒');
  showMsg(excuse, INK.gold, 2.5);
}

export function noadsTap(g: Point): void {
  // The screen is itself opened by a tap, so taps are ignored while the arrival noted by
  // noteShopEntry is still fresh. That holds for the back button too.
  if (justArrived()) return;
  // Once the package is owned the button is no longer drawn, so its place must not react either.
  if (inRect(g, BACK)) navBack();
  else if (!garage.NOADS && inRect(g, NOADS_BUY)) buy();
}

/**
 * Escape resets the navigation to the menu, while the back button takes a single step back to
 * where the player came from.
 */
export const noAdsScreen: Screen = {
  enter: noteShopEntry,
  step: billRetry,
  draw: drawNoAds,
  tap: noadsTap,
  keys: { escape: () => navReset('menu') },
};
