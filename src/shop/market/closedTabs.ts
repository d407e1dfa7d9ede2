/*
 * Draws and serves the gem and nitro tabs as plain notices. Both go through one shared panel,
 * which takes an icon, a headline, some facts and an error line, and both leave every tap to the
 * market's header.
 */
import { GEMS } from '../../account/state';
import type { Point } from '../../core/geometry';
import { NITRO_MAX, nitroDailyCheck, supDaily } from '../../garage/allowances';
import { NITROD } from '../../garage/state';
import { fmtMoney } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { GEM_RATE } from '../../rules/money';
import { write, writeFitted } from '../../shell/draw/text';
import { font } from '../../shell/fonts';
import { INK } from '../../shell/palette';
import type { Screen } from '../../shell/screen';
import { shell } from '../../shell/state';
import { noteShopEntry } from '../arrival';
import { MK } from '../state';
import { headerTap, mkGeo, mkHeader, mkPanel } from './frame';

// Gems and nitro are sold through the store and its ads. Without them these two tabs say so, and lead back.

function drawClosedTab(icon: string, headline: string, facts: readonly string[], error: string): void {
  const { L, top } = mkGeo();
  const middle = shell.DW / 2;
  // The text keeps 20 clear on each side of the panel. With a width of 1000 and a margin of 20,
  // the panel is 560 wide and the text gets 520.
  const room = Math.min(560, shell.DW - 2 * L) - 40;
  mkHeader(_L('🛒 MAĞAZA'));
  mkPanel(middle - room / 2 - 20, top + 60, room + 40, 230);
  write(icon, middle, top + 120, font(48), INK.white, 'center');
  writeFitted(headline, middle, top + 176, 20, INK.white, 'center', room);
  // Facts start at 210 and step by 22, so two end at 232, clear of the error line at 262; a third
  // at 254 would run into it.
  for (const [i, fact] of facts.entries())
    writeFitted(fact, middle, top + 210 + 22 * i, 13, INK.grey, 'center', room, font);
  writeFitted(error, middle, top + 262, 13, INK.orange, 'center', room);
}

/** The gem shop. */
export function drawGemShop(): void {
  // `gemBuySkin` fills `GEMS.err` before it leads here when gems are short; switching here by the
  // tabs empties it.
  drawClosedTab('💎', _L('Bu özellik yakında'), [`1 GEM ≈ 🪙 ${fmtMoney(GEM_RATE)}`], GEMS.err);
}

/** The nitro market. */
export function drawMarket(): void {
  const facts = [_L("Her gün 00.00'da +10 nitro eklenir. En fazla 15 taşıyabilirsin."), _L('Nitro paketleri yakında')];
  drawClosedTab('🔵', `${NITROD.left} / ${NITRO_MAX}${_L(' nitro')}`, facts, MK.err);
}

/** A tap on the gem shop. */
export function gemShopTap(g: Point): void {
  headerTap(g);
}

/** A tap on the nitro market. */
export function marketTap(g: Point): void {
  headerTap(g);
}

export const gemShopScreen: Screen = { enter: noteShopEntry, draw: drawGemShop, tap: gemShopTap };

export const nitroMarketScreen: Screen = {
  enter: noteShopEntry,
  // The daily checks run in the step, so drawing only reads the count.
  step() {
    nitroDailyCheck();
    supDaily();
  },
  draw: drawMarket,
  tap: marketTap,
};
