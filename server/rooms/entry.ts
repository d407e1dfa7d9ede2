/** The way into a room. It opens with the first who may open it, and lives in this process from then on. */

import { type Static, Type } from '@sinclair/typebox';
import { clamp } from '../../src/core/math';
import { nickKufur } from '../../src/rules/profanity';
import { LOWEST_RATING_LIMIT, NO_RATING_LIMIT } from '../../src/rules/rating';
import { type EntryRefusal, ROOM_MESSAGES, RoomCode, type RoomMember } from '../../src/rules/wire/rooms';
import { MINUTE, SECOND } from '../frame/clock';
import { type Lease, takeLease } from '../frame/lease';
import { isSameSecret } from '../frame/secrets';
import { perServer, type Server } from '../frame/service';
import { socketRoute } from '../frame/sockets';
import { logFailure } from '../frame/work';
import { careerOf } from '../leagues/career';
import { leagueRoom } from '../leagues/room';
import { prizeRoom } from '../prizes/room';
import { memberOf } from './members';
import { type Match, type RoomRecord, type RoomState, readRoom } from './record';
import { type Arrangement, closeRoom, passOn, type Room, recordOf, roomsOf } from './room';
import { isKicked, lostLink, MOST_PLAYERS, takeSeat, vacate, waitFor } from './seats';
import { FRIENDS, hear, UNPROMPTED } from './words';

const Digits = Type.String({ pattern: '^\\d{1,5}$' });
const EntryQuery = Type.Object({
  code: RoomCode,
  pw: Type.Optional(Type.String({ maxLength: 24 })),
  /** A new room's name and rating limit, and whether one may be opened. */
  rn: Type.Optional(Type.String({ maxLength: 18 })),
  mt: Type.Optional(Digits),
  mk: Type.Optional(Type.String({ maxLength: 1 })),
  /** The career's percentage. */
  sp: Type.Optional(Digits),
});
type EntryQuery = Static<typeof EntryQuery>;

const PASSWORDS_PER_MINUTE = 10;
/** A game waits for 10 s. A dead process's lease is free before that. */
const LEASE_TRIES = { most: 20, every: SECOND / 2 };
/** Another process asks for a room: the players are now sent there. */
const WANTED = 'room wanted';
/** An account has sat down in a room, and so leaves any other. */
const SEATED = 'seated';
const latestRoomOf = (uid: string): string => `latest room:${uid}`;

/** The right to run a room; null if another process races on in it. */
async function leaseOf(server: Server, code: string): Promise<Lease | null> {
  const lost = () => {
    const room = roomsOf(server).get(code);
    if (room) passOn(room, 'lost');
  };
  for (let tries = 0; tries < LEASE_TRIES.most; tries++) {
    const lease = await takeLease(server, `room:${code}`, lost);
    if (lease) return lease;
    await server.live.publish(WANTED, code);
    await new Promise<void>((resolve) => server.clock.after(LEASE_TRIES.every, resolve));
  }
  return null;
}

export async function listenForOthers(server: Server): Promise<void> {
  await server.live.subscribe(WANTED, (code) => {
    const room = roomsOf(server).get(code);
    if (room) passOn(room, 'wanted');
  });
  await server.live.subscribe(
    SEATED,
    (uid) => void logFailure(server, 'leaving a room', () => leaveOthers(server, uid)),
  );
}

async function leaveOthers(server: Server, uid: string): Promise<void> {
  // Of two rooms that he enters together, the word of the first may come last.
  const latest = await server.live.get(latestRoomOf(uid));
  if (latest === null) return;
  for (const room of roomsOf(server).values()) if (room.code !== latest && room.seats.has(uid)) vacate(room, uid);
}

/** `reopened`: another process has had the room. */
const ARRANGEMENTS: Record<Match['kind'], (match: Match, reopened: boolean) => Arrangement> = {
  league: leagueRoom,
  prize: prizeRoom,
};

const NO_ROOM: EntryRefusal = { t: 'noroom' };

/** Why a player may not enter, or open, the room of this record. */
type Judge = (found: RoomRecord | null) => EntryRefusal | null;

/** Whoever has a seat is let in again, whatever car he now drives. `guesses`: how many passwords he has just tried. */
function judgeOf({ clock }: Server, { uid, pd }: RoomMember, { mk, pw = '' }: EntryQuery, guesses: number): Judge {
  return (found) => {
    if (!found?.room) return mk === '1' && (found?.keptFor ?? [uid]).includes(uid) ? null : NO_ROOM;
    const { members, match, room } = found;
    if (match && !match.uids.includes(uid)) return NO_ROOM;
    if (isKicked(room, uid, clock.now())) return { t: 'kicked' };
    if (members.includes(uid)) return null;
    if (guesses > PASSWORDS_PER_MINUTE || !isSameSecret(pw, found.pw)) return { t: 'badpass' };
    if (members.length >= MOST_PLAYERS) return { t: 'full' };
    return members.length && pd > room.mt ? { t: 'badtier', you: pd, mt: room.mt } : null;
  };
}

/**
 * Opens a room, be it new or as another process has left it. Null if that one still has it. It is asked for the room only
 * for somebody who may enter, since all who sit there lose their links.
 */
async function openRoom(server: Server, query: EntryQuery, judge: Judge): Promise<Room | EntryRefusal | null> {
  const { code, pw = '', rn = '', mt = NO_RATING_LIMIT } = query;
  const refusal = judge(await readRoom(server.live, code));
  if (refusal) return refusal;
  const lease = await leaseOf(server, code);
  if (!lease) return null;
  // The game comes back, and is sent to another process.
  if (server.stopping) return lease.release().then(() => null);
  const found = await readRoom(server.live, code);
  const lateRefusal = judge(found);
  if (lateRefusal) return lease.release().then(() => lateRefusal);

  const limit = clamp(Number(mt), LOWEST_RATING_LIMIT, NO_RATING_LIMIT);
  const fresh: RoomState = { name: nickKufur(rn) ? '' : rn, mt: limit, host: '', seated: [] };
  const { seated, kicked, ...state } = found?.room ?? fresh;
  const arrangement = found?.match ? ARRANGEMENTS[found.match.kind](found.match, found.room !== undefined) : null;
  const room: Room = {
    ...{
      server,
      code,
      lease,
      arrangement,
      words: arrangement?.words ?? FRIENDS,
      pw: found?.room ? found.pw : pw,
      ...state,
    },
    ...{ seats: new Map(), experienced: new Set(), kicked: new Map(kicked), vote: null, called: null, starting: false },
    ...{ quietUntil: 0, stopCall() {} },
    ...{ race: null, series: null, passedOn: 'no', closed: false },
  };
  for (const member of seated) {
    const seat = { member, link: null, arrived: 0, stopWaiting() {} };
    room.seats.set(member.uid, seat);
    waitFor(room, seat);
  }
  roomsOf(server).set(code, room);
  return room;
}

const turnsOf = perServer(() => new Map<string, Promise<unknown>>());

/** The room of that code. Those who ask for it together take turns, so that it opens once. */
function findRoom(server: Server, query: EntryQuery, judge: Judge): Promise<Room | EntryRefusal | null> {
  const turns = turnsOf(server);
  const { code } = query;
  const turn = (turns.get(code) ?? Promise.resolve()).then(
    () => roomsOf(server).get(code) ?? openRoom(server, query, judge),
  );
  const ended = turn
    .catch(() => {})
    .then(() => {
      if (turns.get(code) === ended) turns.delete(code);
    });
  turns.set(code, ended);
  return turn;
}

export const entry = socketRoute({
  path: 'mp/ws',
  query: EntryQuery,
  message: Type.Union(Object.values(ROOM_MESSAGES)),
  unprompted: UNPROMPTED,
  isAtHome: ({ code }, server) => roomsOf(server).has(code),
  async open(link, query, server) {
    const arrived = performance.now();
    const { code, pw = '', sp = 0 } = query;
    const { uid } = link.player;
    const isBack = roomsOf(server).get(code)?.seats.has(uid);
    const { count } = pw && !isBack ? await server.live.count(`room passwords:${uid}`, MINUTE) : { count: 0 };
    const isNoted = await server.live.set(latestRoomOf(uid), code, MINUTE).then(
      () => true,
      () => false,
    );
    const member = await memberOf(server.database, link.player, Number(sp));
    const hasRaced = (await careerOf(server.database, uid)) !== undefined;
    const judge = judgeOf(server, member, query, count);
    const room = await findRoom(server, query, judge);
    if (!room) return null;
    if (hasRaced && 'seats' in room) room.experienced.add(uid);
    const refusal = 't' in room ? room : judge(recordOf(room));
    if (refusal) link.send(refusal);
    else if ('seats' in room && link.isOpen && takeSeat(room, member, link, arrived)) {
      // While Redis is away, an older note would cost him this very seat.
      if (isNoted) server.live.publish(SEATED, uid).catch(() => {});
      return {
        message: (message, text) => hear(room, link, message, text),
        closed: () => lostLink(room, uid, link),
      };
    }
    if ('seats' in room && !room.seats.size) closeRoom(room);
    return null;
  },
});
