/*
 * Holds one pending purchase question in `garage.BUY_CONF` and turns the player's answer into a
 * coin payment, a gem payment or nothing. `askBuy` fills the question, the window draws it for as
 * long as it is set, and a tap or the back action clears it. Drawing and tapping take their
 * rectangles from the same function, so what is shown is what reacts. Coins are paid through
 * `run`; gems go through `gemBuyItem`, which delivers after the server has answered.
 */
import { gemUcusta } from '../../account/gems';
import { GEMS } from '../../account/state';
import { monoNow } from '../../core/clock';
import { inRect, type Point, type Rect } from '../../core/geometry';
import { starterPending } from '../../firstrun/flags';
import { gemUcustaUyar } from '../../garage/feedback';
import { garage, type PurchaseItem, type PurchaseQuestion } from '../../garage/state';
import { fmtMoney } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { gemFullFor } from '../../rules/money';
import { dialogBox, framed, rule, veil } from '../../shell/draw/panels';
import { write, writeCentred, writeFitted } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { INK, UI } from '../../shell/palette';
import { taking, type Window } from '../../shell/screen';
import { shell } from '../../shell/state';
import { storeTogether } from '../../shell/storage';
import { ygLikeBtn } from '../../shell/widgets/buttons';
import { vehicle } from '../../vehicle/state';
import { noteShopEntry } from '../arrival';
import { drawMoneyGem, moneyGemW } from '../gemsDrawing';
import { gemBuyItem } from './gemItems';
import { gemNeedFor, gemPriceOf } from './price';

/** Taps act on the press, and a buy button may lie under the dialog's: the second half of a double tap must not pay. */
const DEAF_MS = 400;

/**
 * Asks before a purchase. `run` pays the full price in coins and delivers; with `meta`, gems may pay instead.
 * The dialog outlives its screen, so it only buys while the car is the same and `unchanged` holds.
 */
export function askBuy(
  run: () => void,
  price: number,
  label: string,
  meta: PurchaseItem | null = null,
  unchanged = (): boolean => true,
): void {
  // While a gem payment waits for its answer no new question may open, and one still open is
  // dropped.
  if (gemUcusta()) {
    garage.BUY_CONF = null;
    gemUcustaUyar();
    return;
  }
  // Captured now, so that `stillValid` compares the car at the time of the tap with the one the
  // price was asked for.
  const car = vehicle.CAR;
  garage.BUY_CONF = {
    run,
    price,
    gemPrice: meta ? gemPriceOf(meta, price) : price,
    label,
    meta,
    openedAt: monoNow(),
    stillValid: () => vehicle.CAR === car && unchanged(),
  };
}

/** Coins fall short, but the gems would cover the whole price. */
export function gemAllOk(): boolean {
  const question = garage.BUY_CONF;
  // False when the coins suffice, because the middle button then already offers the full gem
  // price.
  return Boolean(question?.meta && garage.MONEY < question.price && GEMS.bal >= gemFullFor(question.gemPrice));
}

/**
 * The three buttons share a row without touching. At `DW` 800 the box starts at 160, cancel covers
 * 180 to 331, gem 341 to 459 and coin 469 to 620. `allGems` covers 333 to 467 beneath, 2 clear of
 * both neighbours, so its taps are never ambiguous.
 */
export function confirmRects(): Record<'box' | 'cancel' | 'coin' | 'gem' | 'allGems' | 'close', Rect> {
  const box = { x: (shell.DW - 480) / 2, y: (shell.DH - 252) / 2 - 10, w: 480, h: 252 };
  const row = box.y + box.h - 62;
  const gem = { x: (shell.DW - 118) / 2, y: row + 5, w: 118, h: 36 };
  return {
    box,
    cancel: { x: box.x + 20, y: row, w: 151, h: 46 },
    coin: { x: box.x + box.w - 171, y: row, w: 151, h: 46 },
    gem,
    allGems: { x: gem.x - 8, y: gem.y + gem.h + 1, w: gem.w + 16, h: 18 },
    close: { x: box.x + box.w - 40, y: box.y + 12, w: 28, h: 28 },
  };
}

function drawTexts({ price, gemPrice, label, meta }: PurchaseQuestion, box: Rect): void {
  const middle = box.x + box.w / 2;
  const line = (text: string, y: number, size: number, colour: string, face = boldFont): void =>
    writeFitted(text, middle, box.y + y, size, colour, 'center', box.w - 28, face);
  line(_L('SATIN ALMA ONAYI'), 26, 14, INK.gold);
  rule(box.x + 20, box.y + 45, box.x + box.w - 20, box.y + 45, INK.line);
  line(label, 67, 19, INK.white);
  line(`🪙 ${fmtMoney(price)}`, 97, 24, INK.gold);
  const balance = _L('Bakiyen ');
  drawMoneyGem(middle + moneyGemW(13, balance) / 2, box.y + 124, 13, balance, UI.text2);

  // Computed from the current balance on each draw, so the texts follow coins that arrive while
  // the dialog is open.
  const { need } = gemNeedFor(price, gemPrice);
  if (need > 0) {
    const shortfall = _L('🪙 {a} eksik · istersen kalanını 💎 {n} ile tamamla')
      .replace('{a}', fmtMoney(price - garage.MONEY))
      .replace('{n}', fmtMoney(need));
    line(meta ? shortfall : _L('Yetersiz bakiye'), 145, 12, INK.orange);
    if (meta && GEMS.bal >= need) line(_L('Oyun içi geri satış yok'), 161, 10, INK.grey, font);
  }
  if (meta?.kind === 'car' && starterPending()) {
    // The shortfall texts may take 145 and 161, so the hint moves below them.
    line(
      _L('🏁 Eğitimin sonunda ilk aracını seçeceksin — beklemek istersen VAZGEÇ.'),
      need > 0 ? 176 : 150,
      10,
      INK.gold,
      font,
    );
  }
}

export function drawBuyConfirm(): void {
  const question = garage.BUY_CONF;
  if (!question) return;
  const { box, cancel, coin, gem, allGems, close } = confirmRects();
  const { price, gemPrice } = question;
  const { need } = gemNeedFor(price, gemPrice);
  veil('rgba(5,8,12,0.72)');
  dialogBox(box, INK.gold);
  drawTexts(question, box);
  write('✕', close.x + close.w / 2, close.y + close.h / 2, boldFont(20), UI.text2, 'center');

  ygLikeBtn(cancel, _L('İPTAL'), UI.muted, '#20262f');
  if (need === 0) ygLikeBtn(coin, `🪙 ${fmtMoney(price)}`, INK.gold, '#3a331d');
  else ygLikeBtn(coin, `🪙 ${fmtMoney(price)}`, INK.red, '#2a1a1c');
  // Without `meta` there is nothing the server could sell for gems, so only cancel and coin are
  // offered.
  if (!question.meta) return;
  if (need === 0) ygLikeBtn(gem, `💎 ${fmtMoney(gemFullFor(gemPrice))}`, INK.teal, '#16283a');
  else if (GEMS.bal >= need) ygLikeBtn(gem, `💎 ${fmtMoney(need)}`, INK.gem, '#163a2a');
  else ygLikeBtn(gem, `💎 ${fmtMoney(need)}`, INK.blue, '#16283a');
  if (gemAllOk()) {
    framed(allGems, 8, 'rgba(78,205,196,0.14)');
    writeCentred(_L('ya da tamamı 💎 ') + fmtMoney(gemFullFor(gemPrice)), allGems, 11, INK.teal);
  }
}

/** Its buttons lie on those that pay for a repair: what is beneath takes no second half of a double tap either. */
function closeDialog(): void {
  garage.BUY_CONF = null;
  noteShopEntry();
}

/** Takes every tap while the dialog is open. Anything but a paying button closes it; an inactive one leaves it open. */
export function buyConfirmTap(g: Point): void {
  const question = garage.BUY_CONF;
  // An early tap is swallowed and the dialog stays open.
  if (!question || monoNow() - question.openedAt < DEAF_MS) return;
  const { run, price, label, meta } = question;
  const { coin, gem, allGems } = confirmRects();
  const valid = question.stillValid();
  const coinsSuffice = garage.MONEY >= price;
  // The gem button is never inactive: with too few gems its tap leads to the gem shop.
  const inactive = inRect(g, coin) ? !coinsSuffice : inRect(g, allGems) && !gemAllOk();
  // An outdated question closes even on an inactive button, since it can no longer buy anything.
  if (valid && inactive) return;

  // Closed before paying, so a second tap finds no question to pay again; the values needed were
  // taken out above.
  closeDialog();
  if (!valid) return;
  // With 300 coins and a price of 500, the gem button passes null: 300 coins are offered and gems
  // cover the rest. With 600 coins it passes 0 and gems pay everything, as its label says.
  if (inRect(g, coin)) storeTogether(run);
  else if (meta && inRect(g, gem)) gemBuyItem(meta, price, run, label, coinsSuffice ? 0 : null);
  else if (meta && inRect(g, allGems)) gemBuyItem(meta, price, run, label, 0);
}

export const purchaseWindow: Window = {
  over: ['cars', 'garage'],
  open: () => garage.BUY_CONF !== null,
  draw: drawBuyConfirm,
  tap: taking(buyConfirmTap),
  back: taking(closeDialog),
};
