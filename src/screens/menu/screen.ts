/** The main menu, back to front. */

import { drawMenuBackdrop } from '../../carpark/backdrop';
import { labelled } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { ligCagriCerceve } from '../../league/crew/call';
import { ligSeritDraw } from '../../league/strip/draw';
import { gorevGorunur } from '../../missions/daily/gates';
import { gorevKuyrukTick } from '../../missions/daily/queue';
import { gorevDurumOto } from '../../missions/daily/status';
import { wnewCheck } from '../../online/notices/whatsNew';
import { dailyFetch } from '../../online/rewards/daily';
import { drawUpdNag } from '../../online/updates/banner';
import { drawAabNote } from '../../online/updates/oldAppNote';
import { APP_LINK, MAKER_NAME } from '../../shell/build';
import { label } from '../../shell/draw/text';
import { font } from '../../shell/fonts';
import { imgOk } from '../../shell/images';
import { drawPart } from '../../shell/rehearse';
import { tryFullscreen } from '../../shell/resize';
import type { Screen } from '../../shell/screen';
import { pointerMap, shell } from '../../shell/state';
import { uiSpr } from '../../shell/uiSprites';
import { menuButton } from '../../shell/widgets/buttons';
import { menuCard } from '../../shell/widgets/menuCard';
import { karRozetCiz } from '../career/chapters';
import { gorevMenuCiz } from '../mission/widgets';
import { screens } from '../state';
import { onbMenuOn } from './dock';
import { drawDailyGiftBtn } from './giftButton';
import {
  APK_LINK,
  CAN_DL,
  layOutDock,
  MENU_DYNO,
  MENU_FREE,
  MENU_GARAGE,
  MENU_GOREV,
  MENU_INV,
  MENU_MARKET,
  MENU_MULTI,
  MENU_ONB,
  MENU_PLAY,
} from './layout';
import { LETTERING, ZQH_H1, zqLogoH } from './logo';
import { stepMenuOffers } from './offers';
import { menuTap } from './taps';
import { drawMenuTopBar } from './topBar';

const TITLE_AREA = { x: 40, y: 30, w: 580, h: 112 };
const FAINT = '#5c6b80';
const DOCK_TEXT = 16;
const YEAR = 2026;

/**
 * Handed to the sprite helper as a callback, to be run when the title has to be painted.
 */
const paintTitle = () => zqLogoH(ZQH_H1);

/**
 * The badge and the frame are drawn after the cards they belong to, as the card's own plate would
 * cover them.
 */
function drawCards(): void {
  menuCard(MENU_PLAY, '🏆', _L('KARİYER'), '#4ecdc4', true);
  karRozetCiz();
  menuCard(MENU_FREE, '🛣\uFE0F', _L('SERBEST SÜRÜŞ'), '#4ea3cd');
  menuCard(MENU_MULTI, '🌐', _L('ÇEVRİMİÇİ'), '#c86bd8');
  ligSeritDraw();
  ligCagriCerceve(MENU_MULTI);
}

function drawDock(): void {
  // Must come before the buttons: their rectangles are changed in place, and the widths depend on
  // whether the tutorial's button is there.
  layOutDock();
  menuButton(MENU_GARAGE, _L('🔧 GARAJ'), '#ffd166', DOCK_TEXT);
  menuButton(MENU_MARKET, _L('🛒 MAĞAZA'), '#c86bd8', DOCK_TEXT);
  menuButton(MENU_DYNO, _L('👻 HAYALET'), '#c86bd8', DOCK_TEXT);
  menuButton(MENU_INV, _L('🎁 DAVET ET'), '#ffd166', DOCK_TEXT);
  if (onbMenuOn()) menuButton(MENU_ONB, _L('🎓 ÖĞRETİCİ'), '#8593a8', 12);
}

/**
 * The copied notice replaces the link for as long as COPY_T is above zero. A tap on the link sets
 * it and the menu's step counts it down.
 */
function drawSmallPrint(): void {
  const { DW, DH } = shell;
  if (CAN_DL) {
    const copied = screens.COPY_T > 0;
    const text = copied ? _L('✓ LİNK PANOYA KOPYALANDI') : labelled('APK', APP_LINK + _L('  (dokun → kopyala)'));
    label(text, APK_LINK.x + 4, DH - 19, font(10), copied ? '#4ecdc4' : FAINT, 'left', APK_LINK.w);
  }
  label(`© ${MAKER_NAME} ${YEAR}`, DW - 16, DH - 17, font(10), FAINT, 'right');
}

/** The main menu. */
export function drawMenu(): void {
  // Each call paints over the ones before it, so the order here decides what lies on top.
  drawPart(drawMenuBackdrop);
  drawPart(drawMenuTopBar);
  // The key differs between the lettering's picture and the written name, so a title painted
  // before the picture arrived is not taken for the finished one.
  uiSpr('title', TITLE_AREA, imgOk(LETTERING) ? 'v2-H1' : 'written', paintTitle);
  drawPart(drawCards);
  // The tap list asks the same condition, so the card is shown and can be tapped at the same
  // times.
  if (gorevGorunur()) gorevMenuCiz(MENU_GOREV);
  drawDailyGiftBtn();
  drawPart(drawDock);
  // The banner and the note come after the cards and the dock, so that neither is hidden by them.
  drawUpdNag();
  drawAabNote();
  drawSmallPrint();
}

/** Polls the services whose news the menu shows. */
function stepMenu(dt: number): void {
  // Called in each step without the argument that a tap on the gift passes.
  dailyFetch();
  gorevDurumOto();
  gorevKuyrukTick();
  // Stops at zero: with 0.01 seconds left and a step of 0.016, the result is 0 and not a negative
  // time.
  screens.COPY_T = Math.max(0, screens.COPY_T - dt);
  // Before the windows' own checks, which wait for this one.
  wnewCheck();
  stepMenuOffers();
}

/**
 * The step advances timers and polls, and the drawing only reads the timer, so the copied notice
 * lasts equally long at any frame rate.
 */
export const menuScreen: Screen = {
  step: stepMenu,
  draw: drawMenu,
  // The menu acts on the press itself, while the request for the whole screen waits in the
  // finger's entry until release. That entry is set whatever the tap hits, even if the tap leads
  // to another screen.
  tap(at, finger) {
    // Browsers grant the whole screen only once the finger has lifted.
    pointerMap.set(finger, { type: 'fullscreen', release: tryFullscreen });
    menuTap(at);
  },
};
