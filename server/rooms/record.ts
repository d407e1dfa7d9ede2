/** What every process may know of a room. The room's own process keeps it fresh. */

import type { ListedRoom, RoomMember, RoomsReply } from '../../src/rules/wire/rooms';
import { MINUTE } from '../frame/clock';
import type { Live } from '../frame/live/live';
import { newId } from '../frame/secrets';
import type { Server } from '../frame/service';

/** Two players whom the server has brought together. Nobody else gets into their room. */
export interface Match {
  kind: 'league' | 'prize';
  uids: string[];
  /** How far apart their ratings may be; and what they were, in the same order. Older releases keep no note of these. */
  reach: number;
  ratings?: number[];
}

export interface RoomRecord {
  /** Account ids. */
  members: string[];
  /** Empty for an open room. */
  pw: string;
  /** Before the room has opened: the accounts that may open it. */
  keptFor?: string[];
  match?: Match;
  /** Once it has: all with which another process can carry it on. */
  room?: RoomState;
}

export interface RoomState {
  name: string;
  /** The highest rating admitted. */
  mt: number;
  host: string;
  /** In their order. */
  seated: RoomMember[];
  /** Who was sent away, and when. Older releases keep no note of it. */
  kicked?: [uid: string, at: number][];
}

/** The processes renew what they hold well before this. */
export const RECORD_MS = MINUTE;
const CODE_LENGTH = 4;
const LIST = 'lobby';

const keyOf = (code: string): string => `room:${code}`;

export async function readRoom(live: Live, code: string): Promise<RoomRecord | null> {
  return JSON.parse((await live.get(keyOf(code))) ?? 'null');
}

export function writeRoom(live: Live, code: string, record: RoomRecord, ms: number): Promise<void> {
  return live.set(keyOf(code), JSON.stringify(record), ms);
}

export const removeRoom = (live: Live, code: string): Promise<void> => live.remove(keyOf(code));

/** Finds a free code and keeps it for a minute, with what the room shall be opened by. */
export async function keepCode({ live, draw }: Pick<Server, 'live' | 'draw'>, record: RoomRecord): Promise<string> {
  for (;;) {
    const code = newId(draw, CODE_LENGTH);
    if (await live.swap(keyOf(code), null, JSON.stringify(record), RECORD_MS)) return code;
  }
}

/** In the order in which the lobby shows them. Anybody can open any number of rooms, so newcomers' come last. */
const nameOf = (code: string, byNewcomer: boolean): string => (byNewcomer ? '1' : '0') + code;

// All is asked at once, in its order: what one call does must not fall between the steps of the next.

/** Shows a room that waits for players. */
export const listRoom = (live: Live, { code, ...shown }: ListedRoom, byNewcomer: boolean): Promise<unknown> =>
  Promise.all([
    live.leave(LIST, nameOf(code, !byNewcomer)),
    live.enter(LIST, nameOf(code, byNewcomer), JSON.stringify(shown), RECORD_MS),
  ]);

export const unlistRoom = (live: Live, code: string): Promise<unknown> =>
  Promise.all([live.leave(LIST, nameOf(code, false)), live.leave(LIST, nameOf(code, true))]);

/** Those that follow a place in that order, and the last one's own place if there may be more. */
export async function listedRooms(live: Live, after: string, most: number): Promise<RoomsReply> {
  const page = await live.page(LIST, after, most);
  const rooms = page.map(([name, shown]) => ({ code: name.slice(1), ...JSON.parse(shown) }));
  return { rooms, next: page[most - 1]?.[0] ?? '' };
}
