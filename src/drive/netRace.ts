/** The networked race and the room that it is held in. */

/** The networked race in progress. */
export const MPR = {
  /** Game time of the start, seconds from then to green, and the start lamps lit (0 to 4). */
  t0: 0,
  goT: 4,
  lit: 0,
  /** A false start by the player, and by an opponent. */
  foul: false,
  oppFoul: false,
  /** Finish times by id. */
  fins: {} as Record<string, number | undefined>,
  /** Whom the eliminated player watches. */
  watch: null as string | null,
  /** The server's line about the reward. */
  odul: '',
  /** This race has been counted in its series or tournament. */
  scored: false,
  /** This race's nitro is not taken from the stock. */
  nosFree: false,
  /** Strength of an elimination race's slipstream, 0..1. */
  draft: 0,
  on: false,
  mode: '',
  /** The player's finish time; null while racing. */
  fin: null as number | null,
  /** 1 once the player is eliminated. */
  elim: 0,
  /** Seconds since the result. */
  resT: 0,
  over: false,
  green: false,
  prize: false,
  /** Perfect upshifts running. */
  psN: 0,
  /** The reflex-nitro offer: `st` 2 when it is ready. */
  rfn: null as { uses: number; st: number; t: number; cool: number } | null,
  /** Metres that the scenery of a rolling start has scrolled before green. */
  rollVis: 0,
  /** It is a league match. */
  lb5: false,
  /** The finish, m. */
  dist: 0,
  /** Game time of the elimination. */
  elimT: 0,
  /** An elimination race's gates: distance, seconds allowed, and when their countdown began (0: not yet). */
  gates: [] as { d: number; pay: number; openT: number }[],
  /** Index of the next gate. */
  gi: 0,
  /** Lanes may be changed in this race. */
  laneOk: false,
  /** The eliminated racers, by id. */
  elims: {} as Record<string, number | undefined>,
  /** Game time of the last contact with each racer. */
  pvpT: {} as Record<string, number | undefined>,
};

/** Somebody in a room. */
export interface RoomPlayer {
  uid: string;
  name: string;
  bot?: boolean;
  /** Profile picture; races, wins and career percent. */
  av?: number;
  r?: number;
  w?: number;
  sp?: number;
  /** In a league match: the car, and its rating by the server. */
  car?: string;
  pd?: number;
}

/** The host's start message: mode, distance (m), map index, seed and night. */
export interface RaceStart {
  mode: string;
  dist?: number;
  mp?: number;
  sd?: number;
  nt?: number;
}

/** The lobby and its room. */
export const MPL = {
  /** The lobby's error line, whether that tells of a refused join, and the room code being typed. */
  err: '',
  joinRejected: false,
  entry: '',
  /** The host's start that waits for everybody to have loaded, and everybody's copy of what is known of it. */
  pendStart: null as RaceStart | null,
  pendStartBk: null as RaceStart | null,
  /** The room entered last: code, password and name. */
  lastCode: '',
  lastPw: '',
  roomName: '',
  /** The room's 3D map code, and the base map that old clients take instead; -1 is random. */
  m3: -1,
  mapIdx: -1,
  players: [] as RoomPlayer[],
  host: '',
  showPrize: false,
  showRooms: false,
  roomsScroll: 0,
  /** The bots that this device drives. */
  bots: [] as { uid: string; v: number; flash: number; car?: string; k?: string }[],
};
