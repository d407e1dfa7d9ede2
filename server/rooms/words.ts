/** What each word in a room does, and from whom it counts. Anything else is dropped. */

import { isOneOf } from '../../src/core/json';
import { isKnownCar } from '../../src/rules/carTables';
import type { RoomMessage, RoomWord } from '../../src/rules/wire/rooms';
import type { Link } from '../frame/sockets';
import { storedRating } from './members';
import {
  judgeFinish,
  noteElimination,
  noteScreen,
  noteState,
  openGate,
  passBump,
  passDry,
  passPing,
} from './race/claims';
import { driverOf, isIn } from './race/race';
import { callRacers, cancelCall, startRace } from './race/start';
import { relayed } from './relay';
import { type Room, tell, tellOne } from './room';
import { giveUpSeat, kick } from './seats';
import { castVote, closeVote, openVote } from './vote';

/** What a player may be doing. Each game translates it for itself, and so shows nothing else in its own language. */
const PASTIMES = [
  ...['oda', 'lobi', 'menü', 'garaj', 'araçlar', 'nitro', 'mağaza'],
  ...['teknik ayar', 'ayarlar', 'kariyer', 'yarışta', 'dinamometre'],
];

/** The type of a method, since one for a single word must fit where any word's is expected. */
type Hearing<T extends RoomWord> = {
  hear(room: Room, uid: string, message: RoomMessage<T>, text: string): void | Promise<void>;
}['hear'];
/** A room of another kind replaces some of them. */
export type Words = { readonly [T in RoomWord]: Hearing<T> };

const toAll: Hearing<RoomWord> = (room, uid, message) => tell(room, relayed(uid, message));

const fromHost =
  <T extends RoomWord>(hear: Hearing<T>): Hearing<T> =>
  (room, uid, message, text) =>
    uid === room.host ? hear(room, uid, message, text) : undefined;

const fromRacer =
  <T extends RoomWord>(hear: Hearing<T>): Hearing<T> =>
  (room, uid, message, text) =>
    isIn(driverOf(room, uid)) ? hear(room, uid, message, text) : undefined;

/** A process that has taken the room over does not know the race whose results the players still vote on. */
const fromVoter =
  <T extends RoomWord>(hear: Hearing<T>): Hearing<T> =>
  (room, uid, message, text) =>
    (room.race ? fromRacer(hear) : hear)(room, uid, message, text);

export const FRIENDS: Words = {
  oda(room, uid, message) {
    if (!isKnownCar(message.car)) return;
    const { car } = message;
    const st = isOneOf(PASTIMES, message.st) ? message.st : '';
    Object.assign(room.seats.get(uid)?.member ?? {}, { car, st });
    tell(room, relayed(uid, { ...message, st }));
    noteScreen(room, uid, message.st);
  },
  rdy(room, uid, message) {
    Object.assign(room.seats.get(uid)?.member ?? {}, { rdy: message.on });
    tell(room, relayed(uid, message));
  },
  async zqr(room, uid) {
    const pd = await storedRating(room.server.database, uid);
    const seat = room.seats.get(uid);
    if (!seat || seat.member.pd === pd) return;
    seat.member.pd = pd;
    tell(room, { t: 'pd', uid, pd });
  },
  cik: giveUpSeat,

  cfg: fromHost(toAll),
  kick: (room, uid, message) => kick(room, uid, message.uid),
  zqrp: fromHost<'zqrp'>((room, _, message) => openVote(room, message)),
  zqrv: castVote,
  zqrs: fromHost<'zqrs'>((room, _, message) => closeVote(room, message)),

  prep: fromHost<'prep'>((room, _, message) => callRacers(room, message)),
  prepok(room, uid, message) {
    const c = message.c && isKnownCar(message.c) ? message.c : undefined;
    tell(room, relayed(uid, { ...message, c }));
  },
  prepx: fromHost(cancelCall),
  start: fromHost<'start'>((room, _, message) => startRace(room, message)),

  state: noteState,
  finish: judgeFinish,
  gate: openGate,
  elim: noteElimination,
  bump: passBump,
  dry: passDry,
  remreq: fromVoter(toAll),
  remlobi: fromVoter(toAll),

  png: passPing,
  pog: (room, uid, message) => tellOne(room, message.to, relayed(uid, message)),
};

/** What a game says of its own drive, and its own pings. Any other word may be an answer to whatever others have said. */
const OF_HIS_DRIVE: RoomWord[] = ['state', 'finish', 'gate', 'elim', 'dry', 'png'];
export const UNPROMPTED = new RegExp(`"t":"(${OF_HIS_DRIVE.join('|')})"`);

/** A message from a player's link, if it is still his. */
export function hear(room: Room, link: Link, message: RoomMessage, text: string): void | Promise<void> {
  const { uid } = link.player;
  const hearing: Hearing<RoomWord> = room.words[message.t];
  return room.seats.get(uid)?.link === link ? hearing(room, uid, message, text) : undefined;
}
