/** The networked race and the room that it is held in. */

import type { ListedRoom, RaceMode, RoomMember, RoomMessage } from '../rules/wire/rooms';
import { LONG_AGO } from './lanes';

/** An elimination race's gate: who has not passed it `pay` seconds after it opened is out. */
export interface Gate {
  /** Metres from the start. */
  d: number;
  pay: number;
  /** Game time at which it opened; 0 while closed. */
  openT: number;
  /** This device has reported that it was passed, at the game time `sentT`. */
  sent: boolean;
  sentT: number;
  /** The last second of the countdown that has beeped. */
  beep: number;
}

/** A networked race before its start. Every start begins from it. */
export const newRace = () => ({
  /** From the start until the player goes back to the lobby or the menu. */
  on: false,
  /** The race's id, which marks its packets and its pay. */
  rid: '',
  /** Who was at the start, in the order of the roster; how many of them are people; the names; who has left since. */
  racers: [] as string[],
  people: 0,
  names: {} as Record<string, string | undefined>,
  gone: {} as Record<string, true | undefined>,
  mode: 'drag' as RaceMode,
  /** The finish, m. */
  dist: 402,
  /** Game time of the start, seconds from then to green, and the start lamps lit (0 to 4). */
  t0: 0,
  goT: 4,
  lit: 0,
  green: false,
  /** A false start by the player, and by an opponent. */
  foul: false,
  oppFoul: false,
  /** The player's finish time with and without the penalty; null while racing. */
  fin: null as number | null,
  rawFin: null as number | null,
  /** Finish times by id, in the order in which they became known. */
  fins: {} as Record<string, number | undefined>,
  /** Seconds since the player's own end. */
  resT: 0,
  /** Everybody has finished, is out or has left. */
  over: false,
  /** The server's line about the reward. */
  odul: '',

  /** An elimination race's gates, and the index of the player's next one. */
  gates: [] as Gate[],
  gi: 0,
  /** 1 once the player is eliminated, at this game time. */
  elim: 0,
  elimT: 0,
  /** The eliminated racers by id: the gate, and whether they were the first out, the second … `elimN` of them. */
  elims: {} as Record<string, { gi: number; ord: number } | undefined>,
  elimN: 0,
  /** Whom the eliminated player watches. */
  watch: null as string | null,

  /** Each once a race: counted in its series or tournament, the result posted, the pay asked for. */
  scored: false,
  posted: false,
  paid: false,
  /** The post of the result, for which the pay waits. */
  postP: null as Promise<unknown> | null,

  /** The reflex-nitro offer: `st` 2 when it is ready. */
  rfn: null as { uses: number; st: number; t: number; cool: number } | null,
  /** This race's nitro is not taken from the stock; the slipstream's charge of one, 0..1. */
  nosFree: false,
  nosChg: 0,
  /** Strength of an elimination race's slipstream, 0..1. */
  draft: 0,
  /** Perfect upshifts running. */
  psN: 0,
  /** By racer: game time of the last contact, and 1 while the player is ahead of him, -1 while behind. */
  pvpT: {} as Record<string, number | undefined>,
  ovr: {} as Record<string, number | undefined>,
  /** With whom the player has collided side by side. */
  merged: {} as Record<string, boolean | undefined>,
  /** Game time at which a rival ahead last held the player up. */
  heldT: LONG_AGO,

  /** Traffic from none (0) to heavy (3); lanes may be changed; a number of lanes that the start demands, or 0. */
  trfLvl: 0,
  laneOk: false,
  lanesForce: 0,

  /** It is a league match, or a prize race, whose rival has left. */
  lb5: false,
  prize: false,
  oppGone: false,
  /** The server's time of the start, whether league points are at stake, and why not. */
  serverStart: 0,
  league: false,
  leagueReason: '',

  /** A drag race's recorded run: metres every 0.2 s from green at `trc0`; game time and metres of the frame before. */
  trace: [] as number[],
  trc0: null as number | null,
  trcPT: 0,
  trcPD: 0,

  /** A rolling start's speed, km/h, and the metres that the scenery has scrolled before green. */
  rollV: 60,
  rollVis: 0,
});

/** The networked race in progress. */
export const MPR = newRace();

/** Somebody in a room. A bot is known by little more than its name. */
export interface RoomPlayer extends Partial<RoomMember> {
  uid: string;
  name: string;
  bot?: boolean;
}

/** A start as far as it is known: the host has all of it, and a guest who is still loading the mode, distance and map. */
export type RaceStart = Partial<RoomMessage<'start'>> & { lb5?: 0 | 1 };

/** A bot of the room, which this device drives. */
export interface RoomBot {
  uid: string;
  name: string;
  bot: true;
  /** Car key and look string. */
  car: string;
  k: string;
  /** Top speed, m/s, acceleration, m/s², and skill, 0.75 to 1. */
  vmax: number;
  acc: number;
  skill: number;
  /** Metres, m/s, lane, seconds until it may change lanes again, and for which it still blinks after a crash. */
  d: number;
  v: number;
  lane: number;
  laneCd: number;
  flash: number;
  /** Its finish time, whether it is out, and its next gate. */
  fin: number | null;
  elim: boolean;
  gi: number;
  /** Seconds from green to its launch, and its gas in the last frame. */
  react: number;
  gasA: number;
}

/** The lobby and its room. */
export const MPL = {
  players: [] as RoomPlayer[],
  /** The host's id; empty while unknown. */
  host: '',
  /** The limit on a car's rating; 9999 is none. */
  maxTier: 9999,
  /** The lobby's and the room's message, and whether it tells of a refused join. */
  err: '',
  joinRejected: false,
  /** The room entered last: code, password and name. */
  lastCode: '',
  lastPw: '',
  roomName: '',

  /** Race and distance (0 to 7); single race, best of three or tournament (0 to 2). */
  distIdx: 1,
  smode: 0,
  bo3: false,
  /** The room's 3D map code, and the base map that old clients take instead; -1 is random. */
  m3: -1,
  mapIdx: -1,
  /** Traffic, 0 to 3; lanes may be changed; bridge jumps; weather: 0 automatic, 1 dry, 2 rain. */
  trfIdx: 0,
  laneOn: 0 as 0 | 1,
  jumpOn: 0 as 0 | 1,
  wxIdx: 0,

  /** The bots that this device drives. */
  bots: [] as RoomBot[],
  /** The host's start that waits for everybody to have loaded, and everybody's copy of what is known of it. */
  pendStart: null as RaceStart | null,
  pendStartBk: null as RaceStart | null,
  /** The room whose race has just ended. */
  odaBittiKod: '',

  /** The room code being typed; a room is being created. */
  entry: '',
  busy: false,
  /** The open panel of the lobby, if any. */
  showPrize: false,
  showRooms: false,
  showCreate: false,
  /** The new room's name and password, and whether friends are to be invited to it. */
  crName: '',
  crPw: '',
  invAfter: false,
  /** The list of rooms, the cursor of its next page, and how far it is scrolled. */
  rooms: [] as ListedRoom[],
  roomsNext: '',
  roomsScroll: 0,
  /** A request is in flight, with the number `roomsSeq`; wall times of the last one and before which there is none. */
  roomsBusy: false,
  roomsSeq: 0,
  roomsAt: 0,
  roomsRetry: 0,
  /** The last request failed; a list has arrived. */
  roomsErr: false,
  roomsOk: false,
};
