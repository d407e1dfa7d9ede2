import type { Point } from '../../core/geometry';
import { fmtMoney } from '../../garage/format';
import { INK, write, writeFitted } from '../../garage/ink';
import { GEM_RATE } from '../../garage/state';
import { _L } from '../../i18n/text';
import { font } from '../../shell/fonts';
import { shell } from '../../shell/state';
import { NITRO_MAX, supDaily } from '../allowances';
import { drawGemShop, drawMarket, gemShopTap, marketTap, nitroDailyCheck } from '../hooks';
import { GEMS, MK, NITROD } from '../state';
import { headerTap, mkGeo, mkHeader, mkPanel } from './frame';

// Gems and nitro are sold through the store and its ads. Without them these two tabs say so, and lead back.

function drawClosedTab(icon: string, fact: string, error: string): void {
  const { L, top } = mkGeo();
  const middle = shell.DW / 2;
  const room = Math.min(560, shell.DW - 2 * L) - 40;
  mkHeader(_L('🛒 MAĞAZA'));
  mkPanel(middle - room / 2 - 20, top + 60, room + 40, 230);
  write(icon, middle, top + 120, font(48), INK.white, 'center');
  writeFitted(_L('Bu özellik yakında'), middle, top + 182, 20, INK.white, 'center', room);
  writeFitted(fact, middle, top + 216, 13, INK.grey, 'center', room, font);
  writeFitted(error, middle, top + 252, 13, INK.orange, 'center', room);
}

drawGemShop.define(function drawGemShop(): void {
  drawClosedTab('💎', `1 GEM ≈ 🪙 ${fmtMoney(GEM_RATE)}`, GEMS.err);
});

drawMarket.define(function drawMarket(): void {
  nitroDailyCheck();
  supDaily();
  drawClosedTab('🔵', `${NITROD.left} / ${NITRO_MAX}${_L(' nitro')}`, MK.err);
});

gemShopTap.define(function gemShopTap(g: Point): void {
  headerTap(g);
});

marketTap.define(function marketTap(g: Point): void {
  headerTap(g);
});
