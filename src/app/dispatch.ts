/** Draws the screen on show, unless it is the race, with what floats above it. */
import { musicTick } from '../audio/sfx/music/scheduler';
import { guard } from '../core/guard';
import { drawIntro } from '../firstrun/film/screen';
import { drawDaily, drawInvite } from '../firstrun/hooks';
import { drawShiftSel } from '../firstrun/pickers/shiftPattern';
import { drawStarter } from '../firstrun/pickers/starter';
import { drawBuyConfirm } from '../garage/buy/dialog';
import { apkVc } from '../host/appBuild';
import {
  crewOverlayDraw,
  drawCard,
  drawFriends,
  drawInviteBanner,
  drawLig3Search,
  drawLigDamage,
  drawLigOdulToast,
  drawLigOnay,
  drawMpLb,
  invPoll,
  ligCagriTick,
} from '../league/hooks';
import { gorevCiz } from '../missions/hooks';
import {
  drawGhost,
  drawKickBox,
  drawLbi,
  drawMpLobby,
  drawMpRoom,
  drawOverBox,
  drawRStart,
} from '../multiplayer/hooks';
import { drawMLoad } from '../multiplayer/loading/screen';
import { ML } from '../multiplayer/state';
import {
  drawKapi,
  drawOnlineBox,
  drawPinvPopup,
  drawWhatsNew,
  playNetProbe,
  serverTimeTr,
  updNagFetch,
} from '../online/hooks';
import { GATE } from '../online/state';
import { drawAccount } from '../profile/hooks';
import { drawKayitBekle } from '../profile/saveWait';
import { drawPCard } from '../profile/screens/card';
import { drawAvaSel } from '../profile/screens/picker';
import { drawTrophies } from '../profile/screens/trophyList';
import { drawSettings } from '../profile/settings/screen';
import { drawLevels } from '../screens/career/screen';
import { drawDyno } from '../screens/dyno/screen';
import { drawGarageY } from '../screens/garage/screen';
import { drawGearTune } from '../screens/garage/tuningScreen';
import { drawMapSelect } from '../screens/menu/mapSelect';
import { drawMenu } from '../screens/menu/screen';
import { BUILD_TAG, GAME_VC, GAME_VER } from '../shell/build';
import { frameFailed } from '../shell/errors';
import { font } from '../shell/fonts';
import { type Screen, shell } from '../shell/state';
import { gpgDrawNote } from '../shell/toast';
import { drawCarShop } from '../shop/cars/screen';
import { drawNoAds, drawSellConfirm } from '../shop/hooks';
import { drawGemShop, drawMarket } from '../shop/market/closedTabs';
import { drawSkinShop } from '../shop/market/skinScreen';
import { S } from '../vehicle/state';

const ERROR_SHOWN_SECONDS = 8;

/** Each screen's layers, back to front. */
const LAYERS: Partial<Record<Screen, (() => void)[]>> = {
  menu: [drawMenu],
  levels: [drawLevels],
  mapselect: [drawMapSelect],
  geartune: [drawGearTune],
  dyno: [drawDyno],
  cars: [drawCarShop, drawBuyConfirm, drawSellConfirm],
  skinshop: [drawSkinShop],
  gemshop: [drawGemShop],
  market: [drawMarket],
  noads: [drawNoAds],
  starter: [drawStarter],
  shiftsel: [drawShiftSel],
  intro: [drawIntro],
  daily: [drawDaily],
  invite: [drawInvite],
  settings: [drawSettings, drawWhatsNew],
  account: [drawAccount],
  avasel: [drawAvaSel],
  trophies: [drawTrophies],
  pcard: [drawPCard],
  mplobby: [drawMpLobby, () => crewOverlayDraw('lobby')],
  mproom: [drawMpRoom],
  mplb: [drawMpLb],
  friends: [drawFriends],
  mpcard: [drawCard],
  ghost: [drawGhost],
  gorev: [gorevCiz],
};
/** Every screen that the table does not name is the garage. */
const GARAGE_LAYERS = [drawGarageY];
const ROOM_BOXES = [drawRStart, drawKickBox, drawOverBox, drawLbi];
const WITH_INVITATIONS: readonly Screen[] = ['menu', 'mplobby', 'mproom', 'friends', 'mpcard'];
const WITH_ONLINE_BOX: readonly Screen[] = ['mplobby', 'mproom', 'mplb'];

function drawOverlays(screen: Screen): void {
  if (WITH_INVITATIONS.includes(screen)) {
    invPoll();
    drawInviteBanner();
  }
  if (screen === 'mproom') for (const drawBox of ROOM_BOXES) drawBox();
  guard(ligCagriTick);
  if (screen === 'garage') crewOverlayDraw('garage');
  if (WITH_ONLINE_BOX.includes(screen)) drawOnlineBox();
  drawPinvPopup();
  drawLig3Search();
  drawLigOnay();
  drawLigDamage();
  if (ML.on) drawMLoad();
  guard(drawLigOdulToast);
  gpgDrawNote();
  if (screen !== 'settings') drawKayitBekle();
}

function drawVersionStamp(): void {
  const { ctx, DH } = shell;
  const stamp = `${BUILD_TAG}  v${GAME_VER} vc${GAME_VC} · apk ${apkVc() || '?'} · Server Time: ${serverTimeTr()}`;
  ctx.font = font(9);
  ctx.textAlign = 'left';
  ctx.textBaseline = 'alphabetic';
  ctx.fillStyle = '#39465c';
  // The showroom's bar and cards reach down to the edge.
  if (shell.SCREEN !== 'cars') ctx.fillText(stamp, 4, DH - 4);

  if (S.time - shell.LAST_ERR_T > ERROR_SHOWN_SECONDS) shell.LAST_ERR = '';
  if (!shell.LAST_ERR) return;
  ctx.fillStyle = '#ff6b6b';
  ctx.fillText(`⚠ ${shell.LAST_ERR}`, 4 + ctx.measureText(stamp).width + 10, DH - 4);
}

function enterDesignSpace(): void {
  const { ctx, RS } = shell;
  ctx.resetTransform();
  ctx.save();
  ctx.scale(RS, RS);
}

export function drawShell(): void {
  const { ctx, DW, DH, SCREEN } = shell;
  enterDesignSpace();
  ctx.fillStyle = '#0b0e13';
  ctx.fillRect(0, 0, DW, DH);
  try {
    musicTick();
    playNetProbe();
    updNagFetch();
    if (GATE.kapi) {
      drawKapi();
      ctx.restore();
      return;
    }
    for (const drawLayer of LAYERS[SCREEN] ?? GARAGE_LAYERS) drawLayer();
    drawOverlays(SCREEN);
  } catch (error) {
    frameFailed('çizim: ', error);
    enterDesignSpace();
  }
  drawVersionStamp();
  ctx.restore();
}
