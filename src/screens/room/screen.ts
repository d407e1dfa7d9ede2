/** The room in which friends meet before a race. */

import { inRect, type Point } from '../../core/geometry';
import { ML } from '../../drive/loading';
import { MPL, MPR } from '../../drive/netRace';
import { MP } from '../../drive/racers';
import { mpIsHost } from '../../drive/seats';
import { nitroDailyCheck } from '../../garage/allowances';
import { mpOdaBildir } from '../../garage/hooks';
import { _L } from '../../i18n/text';
import { frOpen } from '../../league/friends/list';
import { lig3Find } from '../../league/search/search';
import { LIG_V2_ON } from '../../league/state';
import { rmCarSwitch } from '../../multiplayer/carSwitch';
import { inviteFriends } from '../../multiplayer/hooks';
import { reenterRoom } from '../../multiplayer/lobby/saveWait';
import { drawOverBox, overTap } from '../../multiplayer/overLimitBox';
import { mpRoomLeave } from '../../multiplayer/room/leave';
import { MPB_BACK, multiplayer } from '../../multiplayer/state';
import { onlOpen } from '../../online/presence/players';
import { copyText } from '../../shell/clipboard';
import { framed } from '../../shell/draw/panels';
import { widthOf, write, writeFitted } from '../../shell/draw/text';
import { wrapText } from '../../shell/draw/textBlocks';
import { boldFont, font } from '../../shell/fonts';
import { go, navPush } from '../../shell/navigation';
import { INK } from '../../shell/palette';
import { type Screen, taking, type Window } from '../../shell/screen';
import { shell } from '../../shell/state';
import { menuButton, screenBg } from '../../shell/widgets/buttons';
import { noteShopEntry } from '../../shop/arrival';
import { MK, shop } from '../../shop/state';
import { vehicle } from '../../vehicle/state';
import { invBannerTap } from '../friends/banner';
import { MP_RPX } from '../hub/layout';
import { screens } from '../state';
import { mpAutoStartTick } from './autoStart';
import { drawLbi, lbiYut } from './idle';
import { RM_BOT, RM_CAR, RM_CARL, RM_CARR, RM_CODE, RM_INV, RM_LIG, RM_NOS, RM_PINV, RM_START } from './layout';
import { drawLimit, drawVote, tapLimit, tapVote } from './limit';
import { drawPlayers, tapBots, tapSlots } from './players';
import { drawPrizeRoom, prizeRoomTap } from './prizeRoom';
import { drawKickBox, drawRStart, kickTap, rstartTap } from './questions';
import { inPrizeRoom } from './quiet';
import { drawAdOutcome, drawRepair, tapRepair } from './repair';
import { drawSettings, tapSettings } from './settings';
import { drawStart, tapStart } from './start';

const COPIED_SECONDS = 2.5;

function drawCode(): void {
  const { x, y, w } = RM_CODE;
  const name = MPL.roomName ? `🏠 ${MPL.roomName}  ·  ` : '';
  // The letters are set apart for reading, so 'ab12' shows as 'A B 1 2'; dashes stand in until
  // there is a code.
  const code = MP.code ? [...MP.code.toUpperCase()].join(' ') : '----';
  writeFitted(name + _L('KOD (dokun → kopyala):'), x, y + 8, 12, INK.grey, 'left', w, font);
  write(code, x, y + 27, boldFont(20), INK.gold);
  if (screens.COPY_T <= 0) return;
  // The note's time runs down only while it is drawn, by the length of each frame.
  screens.COPY_T -= shell.FDT;
  // At least 170 px from the left edge, further when a long code needs the room.
  write(_L('✓ KOPYALANDI'), x + Math.max(170, widthOf(code, boldFont(20)) + 14), y + 27, boldFont(12), INK.teal);
}

/** Whether the league is suggested to those who have just raced here. */
const rmLigOn = (): boolean => LIG_V2_ON && MP.active && !inPrizeRoom() && !MPR.on && MPL.odaBittiKod === MP.code;

/** Beside the start button. */
function drawError(): void {
  if (!MPL.err) return;
  // Fills the space from the panel's left edge to 14 px before the start button.
  const r = { x: MP_RPX, y: RM_START.y, w: RM_START.x - 14 - MP_RPX, h: RM_START.h + 8 };
  const lines = wrapText(MPL.err, r.w - 20, 12).slice(0, 4);
  framed(r, 10, 'rgba(42,14,18,0.96)', INK.red);
  for (const [i, line] of lines.entries()) {
    // The block is centred whatever its length: three lines lie at -14, 0 and 14 px from the
    // middle, two at -7 and 7.
    write(line, r.x + 10, r.y + r.h / 2 + 14 * (i - (lines.length - 1) / 2), font(12), INK.rose);
  }
}

export function drawMpRoom(): void {
  // Comes before both early returns, so the countdown goes on behind the loading screen and in a
  // prize room too.
  const seconds = mpAutoStartTick();
  // The loading screen hides all of it, and needs the time.
  if (ML.on) return;
  if (inPrizeRoom()) {
    drawPrizeRoom();
    return;
  }
  screenBg();
  menuButton(MPB_BACK, _L('← AYRIL'), INK.orange, 14);
  drawCode();
  menuButton(RM_INV, _L('📤 ARKADAŞ DAVET ET'), INK.blue, 12);
  if (rmLigOn() && RM_LIG.w > 150) menuButton(RM_LIG, _L('🏆 LİG PUANI İÇİN RAKİP ARA'), INK.gold, 13);
  drawPlayers();
  drawRepair();
  drawSettings();
  drawLimit();
  drawStart(seconds);
  drawVote();
  // The error and the ad's outcome come last, to lie over everything else in the room.
  drawError();
  drawAdOutcome();
}

function openMarket(): void {
  // Old messages of the market would otherwise greet the player on his next visit.
  MK.msg = MK.err = '';
  navPush('market');
}

/** The car shop. Whoever returns from it with another car enters the room anew. */
function openCars(): void {
  // Remembers the car he leaves with, as the measure for whether he returns with another.
  shop.CARSHOP_JOINCAR = vehicle.CAR;
  navPush('cars');
}

// Fills in the hook that other modules call, so they need not import this screen. The list is
// opened without waiting for it to load.
inviteFriends.define(() => {
  navPush('friends');
  void frOpen();
});

function findLeagueMatch(): void {
  // Forgetting the finished room first withdraws the suggestion; the room is then left before the
  // search begins.
  MPL.odaBittiKod = '';
  mpRoomLeave();
  lig3Find();
}

function copyCode(): void {
  // The note appears only when the copy succeeded, and an empty code is not copied at all.
  if (MP.code && copyText(MP.code.toUpperCase())) screens.COPY_T = COPIED_SECONDS;
}

/** The buttons that look alike for host and guest. */
function tapButtons(at: Point): boolean {
  // The first rectangle that holds the point wins, and false hands the tap on to the next group in
  // the chain.
  if (inRect(at, MPB_BACK)) mpRoomLeave();
  else if (rmLigOn() && inRect(at, RM_LIG)) findLeagueMatch();
  else if (inRect(at, RM_CODE)) copyCode();
  else if (inRect(at, RM_INV)) inviteFriends();
  else return false;
  return true;
}

function tapCarAndBots(at: Point): boolean {
  if (inRect(at, RM_CARL)) rmCarSwitch(-1);
  else if (inRect(at, RM_CARR)) rmCarSwitch(1);
  else if (inRect(at, RM_CAR)) openCars();
  else if (inRect(at, RM_BOT)) tapBots();
  else return false;
  return true;
}

function mpRoomTap(at: Point): void {
  // The boxes lie over the room and so have first claim on a tap. The chain stops at the first
  // taker, which keeps one tap from answering a question and pressing a button beneath it.
  if (lbiYut() || kickTap(at) || overTap(at) || rstartTap(at)) return;
  // A prize room draws its own screen, so the ordinary buttons must not react in it.
  if (inPrizeRoom()) {
    prizeRoomTap(at);
    return;
  }
  if (inRect(at, RM_NOS)) openMarket();
  else if (inRect(at, RM_PINV)) onlOpen(true);
  else if (invBannerTap(at) || tapVote(at) || tapButtons(at) || tapSlots(at, inviteFriends)) return;
  else if (tapRepair(at) || tapCarAndBots(at)) return;
  else if (!(mpIsHost() && (tapSettings(at) || tapLimit(at)))) tapStart(at);
}

/** A change of cars has cost the player his seat, for instance because he went to the car shop before it was saved. */
const isOutside = (): boolean =>
  !MP.active && !MP.code && !multiplayer.MP_JOIN_REQ && MPL.lastCode !== '' && !MPL.joinRejected;

export const roomScreen: Screen = {
  enter: noteShopEntry,
  step() {
    // A last code that is still known means the seat was lost by accident and is taken again. A
    // join under way or one that was rejected makes isOutside false, so the request is not
    // repeated on every step.
    if (isOutside()) reenterRoom();
    // The host has sent him out while he was at the cars or the market.
    else if (!MP.active && !MPL.lastCode) go('mplobby');
    mpOdaBildir();
    nitroDailyCheck();
  },
  draw: drawMpRoom,
  tap: mpRoomTap,
  back: taking(mpRoomLeave),
};

/** The room's questions and its idle countdown. The room hands them their taps. */
export const roomBoxesWindow: Window = {
  over: ['mproom'],
  // Later ones lie on top, so the idle countdown covers any question that is open; it is also
  // asked first about a tap.
  draw() {
    drawRStart();
    drawKickBox();
    drawOverBox();
    drawLbi();
  },
};
