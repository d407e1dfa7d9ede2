/** The question whether to sell a car. */

import { inRect, type Point } from '../../core/geometry';
import { SKIN } from '../../garage/state';
import { fmtMoney, labelled } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { SKINS } from '../../rules/skins.data';
import { dialogBox, veil } from '../../shell/draw/panels';
import { label, writeCentred } from '../../shell/draw/text';
import { wrapText } from '../../shell/draw/textBlocks';
import { boldFont, font } from '../../shell/fonts';
import { INK } from '../../shell/palette';
import { always, taking, type Window } from '../../shell/screen';
import { shell } from '../../shell/state';
import { ygLikeBtn } from '../../shell/widgets/buttons';
import { C_LABEL } from '../../vehicle/cars';
import { type SaleQuote, SELL, sellConfirmOpen } from '../state';
import { carSellDo } from './sale';

/**
 * Heights of one wrapped line. The box is measured and its texts are placed with the same two
 * numbers, so a change here moves both together.
 */
const LINE = { warning: 17, rule: 16 };

/**
 * Conditional notes become empty strings and are filtered out, so they take up no height. The
 * quota needs `left` of at least 0, because a quote without it stores -1; a real 0 is still shown,
 * as in 0/3.
 */
function sellNotes({ car, left, max }: SaleQuote): string[] {
  const hasSkin = Object.keys(SKIN.own).some((id) => SKINS[id]?.car === car);
  return [
    _L("Araç ve alınmış parçaların bedelinin %40'ı hesaplanır; 💎 ile ödenen kısım 🪙 karşılığıyla dahil edilir."),
    hasSkin ? _L('💎 kaplamaların hesabında kalır.') : '',
    _L('Son kalan aracın satılamaz.'),
    _L('Hediye araçları satamazsın.'),
    left >= 0 && max > 0 ? `${_L('Bu ay kalan satış hakkın: ')}${left}/${max}` : '',
  ].filter(Boolean);
}

/**
 * Drawing and tapping both call this with the same quote, so the button that is seen is the one
 * that is hit. The height is 124 above the wrapped texts and 62 below them for the buttons: two
 * warning lines and five rule lines give 186 + 34 + 80 = 300. In a box 520 wide each button gets
 * (520 - 52) / 2 = 234, which leaves 20 at both sides and 12 between them.
 */
export function sellRects(quote: SaleQuote) {
  const w = Math.min(520, shell.DW - 40);
  const wrapped = (text: string, size: number) => wrapText(text, w - 56, size, boldFont);
  const warning = wrapped(_L('Satış geri alınamaz; araç, alınmış parçaları ve ayarlarıyla garajdan çıkar.'), 12);
  // Only the first line of a note has the bullet; the lines it wraps into are indented instead.
  const rules = sellNotes(quote).flatMap((note) => wrapped(`• ${note}`, 11).map((line, i) => (i ? `  ${line}` : line)));
  const h = 186 + LINE.warning * warning.length + LINE.rule * rules.length;
  const box = { x: (shell.DW - w) / 2, y: (shell.DH - h) / 2 - 6, w, h };
  const cancel = { x: box.x + 20, y: box.y + h - 62, w: (w - 52) / 2, h: 46 };
  const close = { x: box.x + w - 40, y: box.y + 12, w: 28, h: 28 };
  return { warning, rules, box, cancel, close, sell: { ...cancel, x: cancel.x + cancel.w + 12 } };
}

function drawSellConfirm(): void {
  if (!SELL.conf) return;
  const { car, price, arac, parca } = SELL.conf;
  const { warning, rules, box, cancel, close, sell } = sellRects(SELL.conf);
  const line = (text: string, y: number, face: string, colour: string): void =>
    label(text, box.x + box.w / 2, box.y + y, face, colour);
  veil('rgba(4,6,10,0.72)');
  dialogBox(box, INK.red);
  line(_L('Aracı sat?'), 30, boldFont(16), INK.gold);
  line(C_LABEL(car), 58, boldFont(15), INK.white);
  line(labelled(_L('Satış bedeli'), `🪙 ${fmtMoney(price)}`), 86, boldFont(20), INK.green);
  if (arac > 0)
    line(_L('Araç: 🪙 ') + fmtMoney(arac) + _L(' · Parçalar: 🪙 ') + fmtMoney(parca), 106, font(10), INK.grey);
  for (const [i, text] of warning.entries()) line(text, 124 + LINE.warning * i, boldFont(12), INK.red);
  const rulesTop = 124 + LINE.warning * warning.length;
  for (const [i, text] of rules.entries()) line(text, rulesTop + LINE.rule * i, boldFont(11), '#aab6c8');
  writeCentred('✕', close, 16, INK.grey);
  ygLikeBtn(cancel, _L('VAZGEÇ'), INK.grey, INK.plate);
  ygLikeBtn(sell, SELL.busy ? _L('Satılıyor…') : `${_L('SAT')} · +🪙 ${fmtMoney(price)}`, INK.red, '#2a1416');
}

/**
 * While a request runs, taps do nothing, so the question and its request id stay until the answer
 * is there. Otherwise a tap anywhere but on the sell button closes the question, which is why the
 * cross and the cancel button need no test of their own.
 */
function sellConfirmTap(g: Point): void {
  if (!SELL.conf || SELL.busy) return;
  if (inRect(g, sellRects(SELL.conf).sell)) carSellDo();
  else SELL.conf = null;
}

export const saleWindow: Window = {
  over: ['cars'],
  open: sellConfirmOpen,
  draw: drawSellConfirm,
  tap: taking(sellConfirmTap),
  covers: always,
};
