/** Where things lie in the lobby. */

import type { Rect } from '../../core/geometry';
import { MPL } from '../../drive/netRace';
import { ROOM_STEP } from '../../multiplayer/lobby/openRooms';
import { R } from '../../shell/canvas';
import { shell } from '../../shell/state';
import { MP_RPX } from '../hub/layout';

export const mplNavRect = (index: number): Rect => ({ x: 24, y: 108 + 46 * index, w: 350, h: 40 });

/** The car selector, with an arrow at each end. */
export const MPL_CARSEL = R(() => ({ x: 24, y: shell.DH - 66, w: 350, h: 46 }));
export const ARROW_W = 64;

/** The picture of the car. */
export const MPL_VIT = R(() => ({ x: MP_RPX, y: 88, w: shell.DW - 416, h: shell.DH - 176 }));

/** Between the top bar and the panels, whose buttons must stay in reach. */
export const ERROR_BAR = R(() => ({ x: 24, y: 56, w: shell.DW - 48, h: 26 }));

/** The frame that holds the open rooms, the form for a new one or the prize race. */
export const PANEL = R(() => ({ x: MP_RPX, y: 96, w: shell.MP_RPW, h: shell.DH - 118 }));

/** The panel's buttons: away with it, in by a room's code, and a fresh list. */
export const mplRoomsClose = (): Rect => ({ x: PANEL.x + PANEL.w - 46, y: 102, w: 34, h: 30 });
export const mplRoomsCode = (): Rect => ({ x: PANEL.x + PANEL.w - 210, y: 102, w: 152, h: 30 });
export const mpRoomsRefreshRect = (): Rect => ({ x: PANEL.x + 16, y: shell.DH - 62, w: 150, h: 30 });

/** The part of the panel in which the rooms scroll. */
export const mpRoomsBody = (): Rect => ({
  x: PANEL.x + 12,
  y: 142,
  w: PANEL.w - 24,
  h: Math.max(ROOM_STEP, shell.DH - 214),
});

export const mpRoomRect = (index: number): Rect => ({
  x: PANEL.x + 16,
  y: 146 + ROOM_STEP * index - MPL.roomsScroll,
  w: PANEL.w - 32,
  h: 38,
});

export const mpRoomsMaxScroll = (): number => Math.max(0, MPL.rooms.length * ROOM_STEP - mpRoomsBody().h);

/** The form for a new room: name, password, rating limit, and its two buttons. */
export const CREATE_FORM = R(() => {
  const x = MP_RPX + 24;
  const w = shell.MP_RPW - 48;
  const half = (w - 16) / 2;
  return {
    name: { x, y: 168, w, h: 52 },
    pw: { x, y: 252, w: half, h: 44 },
    lim: { x: x + half + 16, y: 252, w: half, h: 44 },
    mk: { x, y: 330, w, h: 50 },
    inv: { x, y: 392, w, h: 44 },
  };
});
