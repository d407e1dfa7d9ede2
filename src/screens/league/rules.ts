/** The league's rules, in a window with pages. */

import { inRect, type Point } from '../../core/geometry';
import { clamp } from '../../core/math';
import { fmtMoney } from '../../i18n/figures';
import { _L, _T } from '../../i18n/text';
import { MPLB } from '../../league/state';
import { ligDistanceText } from '../../league/texts';
import { veil } from '../../shell/draw/panels';
import { label, write } from '../../shell/draw/text';
import { titledPanel, wrapText } from '../../shell/draw/textBlocks';
import { boldFont, font } from '../../shell/fonts';
import { INK } from '../../shell/palette';
import { shell } from '../../shell/state';
import { menuButton } from '../../shell/widgets/buttons';
import { lig2Geo } from './weekLayout';

const SIZE = 13;
const LINE = 21;
const BULLET = '· ';

/** The rules of the week on show. */
export function lig2Rules(): string[] {
  const { lossPts, macCoin, prizes } = MPLB;
  // Only a missing amount becomes a dash; a prize of 0 is written as money.
  const coins = (amount: number | null | undefined): string => (typeof amount === 'number' ? fmtMoney(amount) : '—');
  // Places count from 1, the array from 0.
  const prize = (place: number): string => coins(prizes[place - 1]);
  // lossPts above 0 picks the wording with a deduction and the one about rematches on the same
  // day. The line on race money needs macCoin as well; it is spread from an array, so nothing
  // remains when it is left out. The last line reads the prizes of places 4 and 7 alone and counts
  // on 4 to 6, and 7 to 10, being equal.
  return [
    _L('Yalnız otomatik eşleşme sayılır; özel oda ve rövanş lig dışıdır.'),
    _L('Yarışa gireceğin aracın ZQR değerine göre rakiplerle eşleşirsin.'),
    lossPts > 0
      ? _L('Galibiyet +5, mağlubiyet −2 puan; beraberlik ve katılım puan getirmez. Haftalık puan 0’ın altına düşmez.')
      : _L('Galibiyet +5 puan; katılım ve beraberlik puan getirmez.'),
    lossPts > 0
      ? _L('Aynı rakiple günde en çok 5 lig yarışı sayılır; sınıra gelen iki oyuncu o gün tekrar eşleşmez.')
      : _L('Aynı rakiple günde en çok 5 lig yarışı sayılır.'),
    ligDistanceText(_T('Lig yarışları {km} km ({m} m).')),
    _L('Dönem her pazar 21:00 GMT’de yenilenir.'),
    _L('0 puana ödül yok; ödüller gelen kutuna gelir.'),
    ...(lossPts > 0 && macCoin
      ? [
          _L('Yarış parası: kazanana 🪙{w}, yarışı bitirene 🪙{l}.')
            .replace('{w}', coins(macCoin.WIN))
            .replace('{l}', coins(macCoin.LOSS)),
        ]
      : []),
    `1: 🪙${prize(1)} · 2: 🪙${prize(2)} · 3: 🪙${prize(3)}`,
    `4–6: 🪙${prize(4)} · 7–10: 🪙${prize(7)}`,
  ];
}

function pages(): string[][] {
  const { page } = lig2Geo;
  // Wraps to the page less 20 on either side, matching where lig2DrawRules writes. Only a rule's
  // first line has the bullet; the others are indented.
  const lines = lig2Rules().flatMap((rule) =>
    wrapText(BULLET + rule, page.w - 40, SIZE).map((line, i) => (i === 0 ? line : `   ${line}`)),
  );
  // The 96 are kept for title and arrows: a page 400 high has room for 304 / 21, so 14 lines. At
  // least one line, or the division below would fail.
  const perPage = Math.max(1, Math.floor((page.h - 96) / LINE));
  return Array.from({ length: Math.max(1, Math.ceil(lines.length / perPage)) }, (_, i) =>
    lines.slice(i * perPage, (i + 1) * perPage),
  );
}

export function lig2DrawRules(): void {
  if (!MPLB.rulesOpen) return;
  const { page, close, before, after } = lig2Geo;
  const text = pages();
  // Held within bounds at each drawing, as the number of pages changes with the window's size and
  // the wording. The lookup of the page's lines below depends on it.
  MPLB.rulesPage = clamp(MPLB.rulesPage, 0, text.length - 1);
  veil('rgba(0,0,0,0.82)');
  titledPanel(page, _L('LİG KURALLARI'), INK.gold, page.w - 110);
  menuButton(close, '×', INK.red, 16);
  for (const [i, line] of text[MPLB.rulesPage].entries()) {
    write(line, page.x + 20, page.y + 52 + i * LINE, font(SIZE), '#c8d2e0');
  }
  if (text.length < 2) return;
  // At either end the arrow is only dimmed; it can still be tapped, and tapRules keeps the page in
  // range.
  menuButton(before, '←', MPLB.rulesPage > 0 ? INK.teal : INK.dim, 16);
  menuButton(after, '→', MPLB.rulesPage < text.length - 1 ? INK.teal : INK.dim, 16);
  label(`${MPLB.rulesPage + 1} / ${text.length}`, shell.DW / 2, before.y + before.h / 2, boldFont(13), INK.grey);
}

/** The window takes every tap. */
export function tapRules(at: Point): void {
  // Does not ask whether the rules are open, so the caller has to.
  const { page, close, before, after } = lig2Geo;
  // A tap outside the page closes the window just as the button does.
  if (inRect(at, close) || !inRect(at, page)) MPLB.rulesOpen = false;
  else if (inRect(at, before)) MPLB.rulesPage = Math.max(0, MPLB.rulesPage - 1);
  else if (inRect(at, after)) MPLB.rulesPage = Math.min(pages().length - 1, MPLB.rulesPage + 1);
}
