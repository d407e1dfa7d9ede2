/** Coming into a room, being away for a moment, and leaving. */

import type { KickRefusal, RoomMember } from '../../src/rules/wire/rooms';
import { MINUTE, SECOND } from '../frame/clock';
import type { Link } from '../frame/sockets';
import { logFailure } from '../frame/work';
import { LONGEST_RACE } from './race/deadlines';
import { driverOf, dropOut } from './race/race';
import type { RoomState } from './record';
import { closeRoom, isRacing, present, type Room, type Seat, share, tell, tellOne } from './room';

/** Every change of the car closes the game's socket, saves, and connects again. */
const SEAT_KEPT = 20 * SECOND;
/** So long nobody comes back who was sent away. */
const KICKED_FOR = 5 * MINUTE;
/** A room remembers no more of them: accounts can come and be sent away all day. */
const MOST_KICKED = 50;
export const MOST_PLAYERS = 4;

export const isKicked = ({ kicked = [] }: RoomState, uid: string, now: number): boolean =>
  kicked.some(([who, at]) => who === uid && now - at < KICKED_FOR);

function hasLeft(room: Room, uid: string): void {
  const { seats, race } = room;
  seats.get(uid)?.stopWaiting();
  seats.delete(uid);
  if (room.host === uid) room.host = (present(room)[0] ?? seats.values().next().value)?.member.uid ?? '';
  const driver = isRacing(room) ? driverOf(room, uid) : undefined;
  if (!room.arrangement?.left(room, uid)) tell(room, { t: 'leave', uid, rid: driver && race?.rid, host: room.host });
  if (race && driver) dropOut(room, race, driver);
  if (seats.size) share(room);
  else closeRoom(room);
}

/** Closes the link of a game whose player goes on in another. If it only fell silent, it would come back for its seat, for ever. */
function takeOver(link: Link | null | undefined): void {
  link?.send({ t: 'noroom' });
  link?.close();
}

/** The player has sat down in another room. */
export function vacate(room: Room, uid: string): void {
  const link = room.seats.get(uid)?.link;
  hasLeft(room, uid);
  takeOver(link);
}

/** The player says that he leaves. */
export function giveUpSeat(room: Room, uid: string): void {
  const link = room.seats.get(uid)?.link;
  hasLeft(room, uid);
  link?.close();
}

/** Keeps the seat of somebody who is away. */
export function waitFor(room: Room, seat: Seat): void {
  seat.link = null;
  seat.stopWaiting();
  seat.stopWaiting = room.server.clock.after(SEAT_KEPT, () => hasLeft(room, seat.member.uid));
}

/** The link of a player has gone, without a word. A race that he was driving in goes on without him. */
export function lostLink(room: Room, uid: string, link: Link): void {
  const seat = room.seats.get(uid);
  if (room.closed || seat?.link !== link) return;
  const driver = isRacing(room) ? driverOf(room, uid) : undefined;
  if ((driver && !driver.verdict) || room.arrangement?.keepsSeats === false) hasLeft(room, uid);
  else waitFor(room, seat);
}

function comeBack(room: Room, seat: Seat, member: RoomMember, link: Link, arrived: number): void {
  const { uid, pd } = member;
  const driver = isRacing(room) ? driverOf(room, uid) : undefined;
  // A game that connects anew has left its race.
  if (room.race && driver) dropOut(room, room.race, driver);
  const { link: older } = seat;
  seat.stopWaiting();
  Object.assign(seat, { link, arrived });
  takeOver(older);
  if (pd !== seat.member.pd) tell(room, { t: 'pd', uid, pd }, uid);
  Object.assign(seat.member, member);
}

/** Seats a player whom nothing speaks against, and greets him; false if he has come anew by a newer link. */
export function takeSeat(room: Room, member: RoomMember, link: Link, arrived: number): boolean {
  const { uid } = member;
  const { name, mt, seats } = room;
  const seat = seats.get(uid);
  if (seat && seat.arrived > arrived) return false;
  if (seat) comeBack(room, seat, member, link, arrived);
  else {
    seats.set(uid, { member, link, arrived, stopWaiting() {} });
    room.host ||= uid;
    tell(room, { t: 'join', ...member }, uid);
  }
  const players = [...seats.values()].map((each) => each.member);
  const greeting = { t: 'hello', you: uid, netv: 1, players, rn: name, mt, host: room.host } as const;
  tellOne(room, uid, { ...greeting, ...room.arrangement?.greeting });
  share(room);
  void logFailure(room.server, 'seating a player', () => room.arrangement?.seated(room, uid));
  return true;
}

function kickRefusal({ host, race, seats, server }: Room, by: string, uid: string): KickRefusal | null {
  if (by !== host || uid === by) return { sebep: 'yetki' };
  // Whoever races alone, against bots, has nobody torn out of his race.
  if (race?.counts && !race.isOver)
    return { sebep: 'yaris', kalanSn: (race.startedAt + LONGEST_RACE - server.clock.now()) / SECOND };
  return seats.has(uid) ? null : { sebep: 'yok' };
}

/** The host sends somebody away. */
export function kick(room: Room, by: string, uid: string): void {
  const refusal = kickRefusal(room, by, uid);
  if (refusal) tellOne(room, by, { t: 'kickRed', ...refusal });
  else {
    const { kicked } = room;
    kicked.delete(uid);
    kicked.set(uid, room.server.clock.now());
    if (kicked.size > MOST_KICKED) kicked.delete([...kicked.keys()][0]);
    tellOne(room, uid, { t: 'kicked' });
    giveUpSeat(room, uid);
  }
}
