/** The rooms of this process: who sits in them, and the way to tell them something. */

import type { RoomEvent, RoomMember } from '../../src/rules/wire/rooms';
import type { Lease } from '../frame/lease';
import { perServer, type Server } from '../frame/service';
import { encoded, type Link } from '../frame/sockets';
import type { Race } from './race/race';
import type { Series } from './race/series';
import {
  listRoom,
  type Match,
  RECORD_MS,
  type RoomRecord,
  type RoomState,
  removeRoom,
  unlistRoom,
  writeRoom,
} from './record';
import type { Vote } from './vote';
import type { Words } from './words';

export interface Seat {
  readonly member: RoomMember;
  /** Null while the player is away and his seat is kept. */
  link: Link | null;
  /** When that link was opened, on the process's own clock: the newest counts. */
  arrived: number;
  /** Cancels the end of that. */
  stopWaiting(): void;
}

/** What a room does differently whose race the server arranges. */
export interface Arrangement {
  readonly match: Match;
  readonly words: Words;
  /** What the players are greeted with besides. */
  readonly greeting: { lb5?: 1; ligDist?: number };
  /** Whether somebody who has lost his link may come back. */
  readonly keepsSeats: boolean;
  seated(room: Room, uid: string): void | Promise<void>;
  /** True: the others are not told that he has left. */
  left(room: Room, uid: string): boolean;
  /** One of the two does not want the match. */
  declined?(room: Room, uid: string): void;
}

export interface Room extends Pick<RoomState, 'name' | 'mt' | 'host'> {
  readonly server: Server;
  readonly code: string;
  readonly pw: string;
  readonly lease: Lease;
  /** What may be said here. */
  readonly words: Words;
  readonly arrangement: Arrangement | null;
  /** By account, in the order in which they came. */
  readonly seats: Map<string, Seat>;
  /** The accounts that have ever come to the end of a race against others. */
  readonly experienced: Set<string>;
  /** Who was sent away, and when. */
  readonly kicked: Map<string, number>;
  vote: Vote | null;
  /** The accounts that are loading for the next race; and whether it is being stored, just before its start. */
  called: Set<string> | null;
  starting: boolean;
  /** Before this time no call reaches the others, so that whoever wants to can leave; and what cancels what is to come of a call. */
  quietUntil: number;
  stopCall(): void;
  /** The latest race, also when it is over. */
  race: Race | null;
  /** To what the latest race belongs, and perhaps the next. */
  series: Series | null;
  /** The code has gone, or is to go, to another process. The room ends here once nobody races. */
  passedOn: 'no' | 'wanted' | 'lost';
  closed: boolean;
}

export const roomsOf = perServer(() => new Map<string, Room>());

export const isRacing = ({ race }: Room): boolean => race !== null && !race.isOver;

/** Those who can be reached. */
export const present = ({ seats }: Room): Seat[] => [...seats.values()].filter(({ link }) => link?.isOpen);

/** Tells everybody, or everybody but one. */
export function tell({ seats }: Room, event: RoomEvent | Uint8Array, but?: string): void {
  const bytes = event instanceof Uint8Array ? event : encoded(event);
  for (const [uid, { link }] of seats) if (uid !== but) link?.send(bytes);
}

export const tellOne = (room: Room, uid: string, event: RoomEvent | Uint8Array): void =>
  room.seats.get(uid)?.link?.send(event);

/** The room as the other processes know it. */
export function recordOf({ name, pw, mt, host, seats, kicked, arrangement }: Room): RoomRecord {
  const seated = [...seats.values()].map(({ member }) => member);
  const state = { name, mt, host, seated, kicked: [...kicked] };
  return { members: [...seats.keys()], pw, match: arrangement?.match, room: state };
}

/** Tells the other processes how the room is now. While Redis is away it goes on without them. */
export function share(room: Room): void {
  const { server, code, name, pw, mt, host, seats } = room;
  if (room.passedOn === 'lost' || !seats.size) return;
  const record = recordOf(room);
  const who = [...seats.values()].map(({ member }) => member.name);
  const shown = { code, name, lock: pw !== '', n: who.length, who, mt };
  const { live } = server;
  const listing =
    record.match || isRacing(room) || room.closed
      ? unlistRoom(live, code)
      : listRoom(live, shown, !room.experienced.has(host));
  Promise.all([writeRoom(live, code, record, RECORD_MS), listing]).catch(() => {});
}

function end(room: Room): void {
  const { server, code, seats } = room;
  room.closed = true;
  room.stopCall();
  for (const seat of seats.values()) seat.stopWaiting();
  roomsOf(server).delete(code);
}

/** For a room that everybody has left. */
export function closeRoom(room: Room): void {
  if (room.closed) return;
  end(room);
  const { live } = room.server;
  if (room.passedOn !== 'lost') Promise.all([removeRoom(live, room.code), unlistRoom(live, room.code)]).catch(() => {});
  void room.lease.release();
}

/**
 * Leaves the room to another process as soon as nobody races in it: the players' games then connect again. `why` is a
 * new reason for it, if there is one.
 */
export function passOn(room: Room, why = room.passedOn): void {
  if (room.passedOn !== 'lost') room.passedOn = why;
  if (room.passedOn === 'no' || room.closed || isRacing(room) || room.starting) return;
  end(room);
  share(room);
  void room.lease.release();
  for (const { link } of room.seats.values()) link?.close();
}
