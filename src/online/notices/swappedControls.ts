/** Tells a player from before the change, once, that brake and lever have changed places. */

import { SETV } from '../../account/settingsNote';
import { STAT } from '../../account/state';
import { inRect, type Point } from '../../core/geometry';
import { isOneOf } from '../../core/json';
import { CARS_OWN } from '../../garage/state';
import { _L } from '../../i18n/text';
import { boldFont, font } from '../../shell/fonts';
import { navPush } from '../../shell/navigation';
import { INK } from '../../shell/palette';
import { taking, type Window } from '../../shell/screen';
import { lsGet, lsSet } from '../../shell/storage';
import { SWAPN } from '../state';
import {
  actionButton,
  BODY_INK,
  buttonPair,
  dismissButton,
  drawNoticeBox,
  FOOTNOTE_INK,
  fixedBox,
  noticeLine,
} from './style';
import { menuIsBusy } from './turns';

/** The build that changed them. */
const SWAPN_VC = 316;

function swapnMark(): void {
  SWAPN.on = false;
  SWAPN.done = true;
  lsSet('zq_swapnot', '1');
}

/** Whether this is an old player ("eski oyuncu"): by the build of the launch before ("önceki"), else by his save. */
function swapnEskiOyuncu(): boolean {
  const SWAPN_ONCEKI_VC = Number.parseInt(lsGet('zq_lastvc') ?? '', 10);
  if (!Number.isNaN(SWAPN_ONCEKI_VC)) return SWAPN_ONCEKI_VC < SWAPN_VC;
  return Math.trunc(STAT.play) > 60 || Object.values(CARS_OWN).some(Boolean);
}

/** Judges the player as he comes. Later, a beginner has a tutorial and a car behind him, and would pass for old. */
export function startSwapNotice(): void {
  SWAPN.done = lsGet('zq_swapnot') === '1';
  if (!SWAPN.done && !swapnEskiOyuncu()) swapnMark();
}

function swapnCheck(): void {
  if (SWAPN.done || SWAPN.on || menuIsBusy()) return;
  if (isOneOf(['0', '1'], lsGet('zq_swapvf'))) swapnMark();
  else SWAPN.on = true;
}

export function swapnRects() {
  const box = fixedBox(214);
  const [ayar, tamam] = buttonPair(box);
  return { box, ayar, tamam };
}

function drawSwapNot(): void {
  const { box, ayar, tamam } = swapnRects();
  drawNoticeBox(box, INK.teal);
  noticeLine(box, 32, _L('🔀 KONTROL DÜZENİ DEĞİŞTİ'), boldFont(16), INK.teal);
  noticeLine(box, 74, _L('Fren pedalı artık vitesin SOLUNDA duruyor.'), font(12.5), BODY_INK);
  noticeLine(box, 96, _L("Eski düzeni istersen Ayarlar › OYNANIŞ'tan geri alabilirsin."), font(12.5), BODY_INK);
  noticeLine(box, 122, _L('Bu pencere bir daha çıkmaz.'), font(10.5), FOOTNOTE_INK);
  actionButton(ayar, _L('⚙ AYARLARA GİT'));
  dismissButton(tamam, _L('TAMAM'));
}

function swapnTap(g: Point): void {
  swapnMark();
  if (!inRect(g, swapnRects().ayar)) return;
  navPush('settings');
  SETV.tab = 'drive';
}

export const swapNoticeWindow: Window = {
  over: ['menu'],
  open: () => SWAPN.on,
  step: swapnCheck,
  draw: drawSwapNot,
  tap: taking(swapnTap),
};
