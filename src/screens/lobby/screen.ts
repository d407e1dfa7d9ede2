/** The lobby: quick races, rooms, and the car to race with. */

import { inRect, type Point } from '../../core/geometry';
import { ML } from '../../drive/loading';
import { MPL } from '../../drive/netRace';
import { MP } from '../../drive/racers';
import { nitroDailyCheck } from '../../garage/allowances';
import { _L } from '../../i18n/text';
import { crewTap } from '../../league/crew/speech';
import { ligEndActive } from '../../league/match/end';
import { mpHubExit } from '../../multiplayer/lobby/leaveHub';
import { mplCarShift, mplOwned } from '../../multiplayer/lobby/ownCars';
import { framed } from '../../shell/draw/panels';
import { label, write, writeCentred } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { go, navPush } from '../../shell/navigation';
import { INK } from '../../shell/palette';
import { drawPart } from '../../shell/rehearse';
import { type Screen, taking } from '../../shell/screen';
import { grabList, offsetIn, type ScrolledList, wheelList } from '../../shell/widgets/scrolling';
import { noteShopEntry } from '../../shop/arrival';
import { shop } from '../../shop/state';
import { vehicle } from '../../vehicle/state';
import { invBannerTap } from '../friends/banner';
import { MP_RPX } from '../hub/layout';
import { drawMpHubTop, mpHubTap } from '../hub/topBar';
import { drawCreateForm, tapCreateForm } from './createForm';
import { ARROW_W, ERROR_BAR, MPL_CARSEL, MPL_VIT, mpRoomsBody, mpRoomsMaxScroll } from './layout';
import { drawPrizePanel, prizePanelTap } from './prizePanel';
import { drawRoomList, tapRoomList } from './roomList';
import { drawRows, tapRows } from './rows';
import { drawShowcase } from './showcase';

/**
 * Shows the arrows and the place of the current car among the owned ones. With a single car the
 * arrows are dimmed, the title moves to the middle and the second line is left out.
 */
function drawCarSelector(): void {
  const { x, y, w, h } = MPL_CARSEL;
  const cars = mplOwned();
  const several = cars.length > 1;
  const middle = x + w / 2;
  framed(MPL_CARSEL, 12, '#141a24', INK.gold, 1.5);
  for (const [arrow, at] of [
    ['‹', x + ARROW_W / 2],
    ['›', x + w - ARROW_W / 2],
  ] as const) {
    label(arrow, at, y + h / 2 - 1, boldFont(28), several ? INK.gold : INK.dim);
  }
  label(_L('ARAÇLARIM'), middle, y + h / 2 - (several ? 8 : 0), boldFont(15), INK.gold);
  if (!several) return;
  // indexOf counts from zero, hence the added one: the third of five cars reads "3 / 5".
  const place = `${cars.indexOf(vehicle.CAR) + 1} / ${cars.length}${_L(' · ortaya dokun → garaj vitrini')}`;
  write(place, middle, y + h / 2 + 11, font(10), INK.grey, 'center', w - 2 * ARROW_W);
}

/**
 * One view fills the right side at a time, the prize panel before the form, the form before the
 * room list. The showcase appears when no panel flag is set.
 */
function drawRightSide(): void {
  if (MPL.showPrize) drawPrizePanel();
  else if (MPL.showCreate) drawCreateForm();
  else if (MPL.showRooms) drawRoomList();
  else drawShowcase();
}

function drawError(): void {
  if (!MPL.err) return;
  framed(ERROR_BAR, 8, 'rgba(42,14,18,0.96)', INK.red);
  writeCentred(MPL.err, ERROR_BAR, 13, INK.red);
}

/**
 * Later parts lie over earlier ones, so the error bar comes last and stays readable above whatever
 * the right side shows.
 */
export function drawMpLobby(): void {
  drawPart(drawMpHubTop);
  drawPart(drawRows);
  drawCarSelector();
  drawPart(drawRightSide);
  drawError();
}

/** The car shop, from which the player returns to the lobby. */
function openCars(): void {
  shop.CARSHOP_JOINCAR = null;
  navPush('cars');
}

/**
 * Expects a tap already known to be inside the selector, so x alone decides: within ARROW_W of an
 * end it changes the car, and between the two it opens the cars screen.
 */
function tapCarSelector({ x }: Point): void {
  if (x < MPL_CARSEL.x + ARROW_W) mplCarShift(-1);
  else if (x > MPL_CARSEL.x + MPL_CARSEL.w - ARROW_W) mplCarShift(1);
  else openCars();
}

/** True when a panel is open and the tap is its own. */
function tapPanel(at: Point): boolean {
  // The prize panel is asked before the side is checked, so it can also take taps left of MP_RPX.
  if (MPL.showPrize && prizePanelTap(at)) return true;
  // Taps on the left go on to the car selector and the rows even while a panel is open. That is
  // how another row can replace the panel.
  if (at.x <= MP_RPX) return false;
  // A tap beside the prize panel's own controls ends here, or it would reach the showcase, which
  // is not on show, and open the cars screen.
  if (MPL.showPrize) return true;
  if (MPL.showRooms) tapRoomList(at);
  else if (MPL.showCreate) tapCreateForm(at);
  else return false;
  return true;
}

/**
 * The extra 40 takes in the car's name, which the showcase writes 20 below the photo.
 */
const onShowcase = ({ x, y }: Point): boolean => x > MPL_VIT.x && y >= MPL_VIT.y && y <= MPL_VIT.y + MPL_VIT.h + 40;

/**
 * The first handler to return true ends the chain, so the order is the priority: invitation
 * banner, top bar, crew, open panel. What none of them takes goes to the selector, the showcase or
 * the rows.
 */
export function mpLobbyTap(at: Point): void {
  if (invBannerTap(at) || mpHubTap(at) || crewTap(at) || tapPanel(at)) return;
  if (inRect(at, MPL_CARSEL)) tapCarSelector(at);
  else if (onShowcase(at)) openCars();
  else tapRows(at);
}

/**
 * Binds dragging to MPL.roomsScroll, the offset that drawRoomList also reads for its thumb. The
 * limit is handed over as a function and not as a number, so it can follow a list that grows or
 * shrinks. Taps on the list go through mpLobbyTap, like taps elsewhere in the lobby.
 */
const ROOMS: ScrolledList = {
  type: 'roomscroll',
  ...offsetIn(MPL, 'roomsScroll', mpRoomsMaxScroll),
  tap: mpLobbyTap,
};

/**
 * The flag is needed as well as the rectangle, because the same area shows other panels or the car
 * when the list is closed.
 */
const onRoomList = (at: Point): boolean => MPL.showRooms && inRect(at, mpRoomsBody());

export const lobbyScreen: Screen = {
  enter: noteShopEntry,
  // Being in a room sends the player on to the room screen, except while ML.lig5 is set or a
  // league match's end is active.
  step() {
    nitroDailyCheck();
    // Whoever is in a room belongs there.
    if (MP.active && !ML.lig5 && !ligEndActive()) go('mproom');
  },
  draw: drawMpLobby,
  // Off the list this gives false, and no drag of the list begins.
  grab: (at, finger) => onRoomList(at) && grabList(ROOMS, at, finger),
  tap: mpLobbyTap,
  scroll: (turn, at) => onRoomList(at) && wheelList(ROOMS, turn, mpRoomsBody().h),
  back: taking(mpHubExit),
};
