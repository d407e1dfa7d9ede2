/** The open rooms, fetched page by page while the player looks at them. */

import { askServer } from '../../account/server';
import { wallNow } from '../../core/clock';
import { fieldsOf, finite, listOf, textOf, textsOf, wholeFrom } from '../../core/json';
import { clamp } from '../../core/math';
import { MPL } from '../../drive/netRace';
import { NO_RATING_LIMIT } from '../../rules/rating';
import type { ListedRoom } from '../../rules/wire/rooms';
import { onScreen } from '../../shell/navigation';

/** Units from one row to the next. */
export const ROOM_STEP = 44;
const REQUEST_MS = 8000;
const REFRESH_MS = { failed: 20_000, filled: 10_000, empty: 15_000 };
const AFTER_FAILURE_MS = 10_000;
const BY_HAND_MS = 2000;

function roomFrom(value: unknown): ListedRoom {
  const { code, name, lock, n, mt, who } = fieldsOf<ListedRoom>(value);
  return {
    code: textOf(code),
    name: textOf(name),
    lock: Boolean(lock),
    n: wholeFrom(n),
    mt: finite(mt, NO_RATING_LIMIT),
    who: textsOf(who),
  };
}

function refreshMs(): number {
  if (MPL.roomsErr) return REFRESH_MS.failed;
  return MPL.rooms.length ? REFRESH_MS.filled : REFRESH_MS.empty;
}

function isDue(more: boolean, force: boolean): boolean {
  if (!onScreen('mplobby') || !MPL.showRooms || MPL.roomsBusy || wallNow() < MPL.roomsRetry) return false;
  if (more) return MPL.roomsNext !== '';
  return wallNow() - MPL.roomsAt >= (force ? BY_HAND_MS : refreshMs());
}

function takePage(more: boolean, page: unknown[], next: string): void {
  const rooms = page.map(roomFrom);
  const known = new Set(MPL.rooms.map(({ code }) => code));
  MPL.rooms = more ? [...MPL.rooms, ...rooms.filter(({ code }) => !known.has(code))] : rooms;
  Object.assign(MPL, { roomsNext: next, roomsErr: false, roomsOk: true });
}

/** Asks for the first page or, with `more`, for the next one, if it is time; `force` is the player's own wish. */
export async function mpRoomsLoad(more: boolean, force: boolean): Promise<void> {
  if (!isDue(more, force)) return;
  const seq = ++MPL.roomsSeq;
  MPL.roomsBusy = true;
  MPL.roomsAt = wallNow();
  const after = more ? encodeURIComponent(MPL.roomsNext) : '';
  const { ok, body } = await askServer(`/mp/rooms?page=1&after=${after}`, { ms: REQUEST_MS });
  if (seq !== MPL.roomsSeq) return;
  MPL.roomsBusy = false;
  if (ok && Array.isArray(body?.rooms)) takePage(more, listOf(body.rooms), textOf(body.next));
  else Object.assign(MPL, { roomsErr: true, roomsRetry: wallNow() + AFTER_FAILURE_MS });
}

/** Keeps the list fresh at its top, and longer than the view at its end. `most` is how far it scrolls. */
export function keepRoomsFresh(most: number): void {
  MPL.roomsScroll = clamp(MPL.roomsScroll, 0, most);
  if (MPL.roomsScroll < ROOM_STEP) void mpRoomsLoad(false, false);
  if (most - MPL.roomsScroll < 4 * ROOM_STEP) void mpRoomsLoad(true, false);
}

/** Shows the list from its beginning. */
export function showRoomsFromTop(): void {
  MPL.roomsScroll = 0;
  void mpRoomsLoad(false, true);
}
