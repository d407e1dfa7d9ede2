/** The main menu, back to front. Drawing it also polls the services whose news it shows. */

import { dailyFetch, giftDraw } from '../../firstrun/hooks';
import { drawUsta } from '../../firstrun/mentor/bubble';
import { paddleNagCheck } from '../../firstrun/mentor/paddleTip';
import { firstrun, MENTOR } from '../../firstrun/state';
import { _L } from '../../i18n/text';
import { crewMenuDraw, ligCagriCerceve, ligSeritDraw } from '../../league/hooks';
import { drawDailyGiftBtn, gorevDurumOto, gorevGorunur, gorevKuyrukTick, gorevMenuCiz } from '../../missions/hooks';
import {
  drawAabNote,
  drawGuncel428,
  drawNoteBox,
  drawRate,
  drawSoftKapi,
  drawSwapNot,
  drawUpdNag,
  drawWhatsNew,
  drawYeni8n,
  glDrawGate,
  glGateOn,
  gpgDrawConfirm,
  guncel428Check,
  rateCheck,
  softKapiCheck,
  swapnCheck,
  wnewCheck,
  yeni8nCheck,
} from '../../online/hooks';
import { GPG, WNEW } from '../../online/state';
import { APP_LINK, MAKER_NAME } from '../../shell/build';
import { label } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { drawGfxWarn, gfxwCheck } from '../../shell/graphics/advice';
import { imgOk } from '../../shell/images';
import { shell } from '../../shell/state';
import { uiSpr } from '../../shell/uiSprites';
import { menuButton } from '../../shell/widgets/buttons';
import { yeni8Stamp } from '../../shop/cars/newCars';
import { S } from '../../vehicle/state';
import { karRozetCiz } from '../career/chapters';
import { drawMenuBackdrop } from '../carPark/backdrop';
import { screens } from '../state';
import { menuCard } from './card';
import { onbMenuOn } from './dock';
import {
  APK_LINK,
  CAN_DL,
  layOutDock,
  MENU_DYNO,
  MENU_FREE,
  MENU_GARAGE,
  MENU_INV,
  MENU_MARKET,
  MENU_MULTI,
  MENU_ONB,
  MENU_PLAY,
} from './layout';
import { LETTERING, ZQH_H1, zqLogoH } from './logo';
import { markWhatIsToCome } from './toCome';
import { drawMenuTopBar } from './topBar';

const TITLE_AREA = { x: 40, y: 30, w: 580, h: 112 };
const FAINT = '#5c6b80';
const DOCK_TEXT = 16;
const YEAR = 2026;

/** The notices that come once: each has its check, and draws itself while it is open. The last lies on top. */
const NOTICES = [
  drawWhatsNew,
  gfxwCheck,
  drawGfxWarn,
  swapnCheck,
  drawSwapNot,
  guncel428Check,
  drawGuncel428,
  yeni8Stamp,
  yeni8nCheck,
  drawYeni8n,
  drawNoteBox,
  rateCheck,
  drawRate,
  softKapiCheck,
  drawSoftKapi,
];

const paintTitle = () => zqLogoH(ZQH_H1);

function drawCards(): void {
  menuCard(MENU_PLAY, '🏆', _L('KARİYER'), '#4ecdc4');
  karRozetCiz();
  menuCard(MENU_FREE, '🛣\uFE0F', _L('SERBEST SÜRÜŞ'), '#4ea3cd');
  menuCard(MENU_MULTI, '🌐', _L('ÇEVRİMİÇİ'), '#c86bd8');
  ligSeritDraw();
  ligCagriCerceve(MENU_MULTI);
}

function drawDailyItems(): void {
  dailyFetch();
  if (gorevGorunur()) gorevMenuCiz();
  else drawDailyGiftBtn();
  gorevDurumOto();
  gorevKuyrukTick();
}

function drawDock(): void {
  layOutDock();
  menuButton(MENU_GARAGE, _L('🔧 GARAJ'), '#ffd166', DOCK_TEXT);
  menuButton(MENU_MARKET, _L('🛒 MAĞAZA'), '#c86bd8', DOCK_TEXT);
  menuButton(MENU_DYNO, _L('👻 HAYALET'), '#c86bd8', DOCK_TEXT);
  menuButton(MENU_INV, _L('🎁 DAVET ET'), '#ffd166', DOCK_TEXT);
  if (onbMenuOn()) menuButton(MENU_ONB, _L('🎓 ÖĞRETİCİ'), '#8593a8', 12);
}

function drawSmallPrint(): void {
  const { DW, DH } = shell;
  if (CAN_DL) {
    const copied = screens.COPY_T > 0;
    const text = copied ? _L('✓ LİNK PANOYA KOPYALANDI') : `APK: ${APP_LINK}${_L('  (dokun → kopyala)')}`;
    label(text, APK_LINK.x + 4, DH - 19, font(10), copied ? '#4ecdc4' : FAINT, 'left', APK_LINK.w);
    if (copied) screens.COPY_T -= shell.FDT;
  }
  label(`© ${MAKER_NAME} ${YEAR}`, DW - 16, DH - 17, font(10), FAINT, 'right');
}

function drawWindows(): void {
  if (glGateOn()) glDrawGate();
  if (GPG.conf) gpgDrawConfirm();
  wnewCheck();
  if (!WNEW.on) crewMenuDraw();
  giftDraw();
  if (firstrun.ONB_BEKLE) {
    const dots = '.'.repeat(1 + (Math.floor(2 * S.time) % 3));
    label(_L('Hazırlanıyor') + dots, shell.DW / 2, shell.DH - 24, boldFont(12), '#8593a8');
  }
  paddleNagCheck();
  if (MENTOR.on) drawUsta();
  for (const step of NOTICES) step();
}

/** The main menu. */
export function drawMenu(): void {
  drawMenuBackdrop();
  drawMenuTopBar();
  uiSpr('title', TITLE_AREA, imgOk(LETTERING) ? 'v2-H1' : 'written', paintTitle);
  drawCards();
  drawDailyItems();
  drawDock();
  markWhatIsToCome();
  drawUpdNag();
  drawAabNote();
  drawSmallPrint();
  drawWindows();
}
