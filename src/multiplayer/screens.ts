/** The screens of online play. */

import { inRect, type Point } from '../core/geometry';
import { MPL } from '../drive/netRace';
import { MP } from '../drive/racers';
import { onScreen } from '../shell/navigation';
import { type Screen, taking, type Window } from '../shell/screen';
import { grabList, offsetIn, type ScrolledList, wheelList } from '../shell/widgets/scrolling';
import {
  drawGhost,
  drawKickBox,
  drawLbi,
  drawMpLobby,
  drawMpRoom,
  drawOverBox,
  drawRStart,
  ghostTap,
  mpHubExit,
  mpLobbyTap,
  mpRoomLeave,
  mpRoomsBody,
  mpRoomsMaxScroll,
  mpRoomTap,
} from './hooks';

const ROOMS: ScrolledList = {
  type: 'roomscroll',
  ...offsetIn(MPL, 'roomsScroll', mpRoomsMaxScroll),
  tap: (at) => onScreen('mplobby') && MPL.showRooms && mpLobbyTap(at),
};

const onRoomList = (at: Point): boolean => MPL.showRooms && inRect(at, mpRoomsBody());

/** The back button beside the lobby: to the menu, unless the player is in a room. */
export function backOutOfHub(): boolean {
  if (MP.active) return false;
  mpHubExit();
  return true;
}

export const lobbyScreen: Screen = {
  draw: drawMpLobby,
  grab: (at, finger) => onRoomList(at) && grabList(ROOMS, at, finger),
  tap: mpLobbyTap,
  scroll: (turn, at) => onRoomList(at) && wheelList(ROOMS, turn, mpRoomsBody().h),
  back: taking(mpHubExit),
};

export const roomScreen: Screen = { draw: drawMpRoom, tap: mpRoomTap, back: taking(mpRoomLeave) };

export const ghostScreen: Screen = { draw: drawGhost, tap: ghostTap, back: backOutOfHub };

/** The room's questions and its idle countdown. The room hands them their taps. */
export const roomBoxesWindow: Window = {
  over: ['mproom'],
  draw() {
    drawRStart();
    drawKickBox();
    drawOverBox();
    drawLbi();
  },
};
