/** Another car in the race: a player, a ghost or a career bot. Fields are short because they travel in packets. */
export interface Peer {
  /** Distance of its rear end, m. */
  d: number;
  /** Speed, m/s. */
  v: number;
  /** Id, lane, and 1 while it blinks after a hit. */
  uid?: string;
  l?: number;
  f?: number;
  /** Car key and look string. */
  c?: string;
  k?: string;
  /** Engine speed, gear, 1 while the engine runs, jump height. */
  r?: number;
  g?: string;
  e?: number;
  j?: number;
  /** Gas, 0 to 1; older clients do not send it. */
  a?: number;
  /** 1 while its tyres spin. */
  s?: number;
  /** Above 0 while it brakes. */
  br?: number;
  /** A bot's last catch by a speed camera, and 1 while it slows for one. */
  rdF?: number;
  rdS?: number;
  /** Game time of its last packet here and at its sender, and the clocks' offset. */
  rxT?: number;
  ts?: number;
  off?: number;
  /** The packet before, for smoothing. */
  prev?: { d: number; v: number; ts?: number; rxT?: number };
  /** Underglow as six hex digits. */
  ne?: string;
  /** Smoothed delay there and back, s. */
  rtt?: number;
  /** How far its air suspension is lowered, 0 to 2. */
  as?: number;
  /** 1 with the high beam on. */
  hl?: number;
  /** 1 with police lights on. */
  pl?: number;
  /** 1 while its nitro burns. */
  n?: number;
  /** Engine damage: 1 a broken piston, 2 a cracked block. */
  b?: number;
}

/** The connection to a room. Career bots live in `peers` too, while `MPR.on` is false. */
export const MP = {
  active: false,
  searching: false,
  peers: {} as Record<string, Peer>,
  // The transport replaces these.
  send(_message: object): void {},
  tick(): void {},
  leave(): void {},
  cancelMatch(): void {},
  join(_code: string, _password: string, _name: string, _tier: number | null, _mayCreate: boolean): void {},
  /** The player's own id in the room. */
  you: '',
};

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
  /** The lobby's error line. */
  err: '',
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

/** A race against a recorded run; `data` once one is loaded. */
export const GHOST = {
  on: false,
  data: null as object | null,
  /** Its screen's error line, the chosen distance, and the best runs by distance. */
  err: '',
  dist: 0,
  top: {} as Record<number, unknown[] | undefined>,
};

/** A rival's car that the loading screen composes: its look string, and the time of the first attempt. */
export interface LoadTask {
  uid: string;
  car: string;
  k: string;
  done: boolean;
  t0: number | null;
}

/** A league match without a lobby, while it loads. */
export interface LeagueLoad {
  /** The server's terms, once they have come: racers, map, seed, rain, night and traffic. */
  prep: { racers?: RoomPlayer[]; mp?: number; seed?: number; wx?: number; nt?: number; tf?: number } | null;
  /** Monotonic ms at which the player first saw them; 0 before. */
  shownAt: number;
  readySent: boolean;
  cancel: boolean;
}

/** The loading screen before a race. Physics waits while it is `on`. */
export const ML = {
  on: false,
  /** Single player or multiplayer. */
  mode: 'sp' as 'sp' | 'mp',
  /** When it opened: monotonic ms, and game time. */
  t0: 0,
  ts0: 0,
  /** The rivals' cars, the next one to try, and how many are finished of how many. */
  tasks: [] as LoadTask[],
  i: 0,
  done: 0,
  total: 0,
  /** The background picture, 1 to 6, and the tip. */
  bg: 1,
  tip: '',
  /** The own "ready" is sent; who is ready; the league opponent's car. */
  sent: false,
  ok: {} as Record<string, 0 | 1 | undefined>,
  cars: {} as Record<string, string | undefined>,
  /** The warm-up ("ısınma"): its step, the frames of its last step, and whether it is complete. */
  isinmaAdim: 0,
  isinmaKare: 0,
  isinmaTamam: false,
  /** The step that the stall guard watches (-1: none), and since when. */
  adimK: -1,
  adimT: 0,
  /** The preloaded map of a networked race (-1: none); whether the map's pictures are ready, and their number. */
  ag3dIdx: -1,
  hrtOk: false,
  hrtTop: 0,
  /** The most progress shown so far. */
  fMax: 0,
  /** The longest that the cars' warm-up queue has been, and whether it may work in this frame. */
  isit0: 0,
  isitOk: false,
  lig5: null as LeagueLoad | null,
  /** Seconds of glow after a swallowed tap. */
  tap: 0,
};

/** Watching another player after the own finish. */
export const RACE_VIEW = { on: false, speed: 0, dist: 0, uid: '' };

/** How an opponent stands on the screen: its smoothed distance (m) and speed (m/s), and the game time of both. */
export interface PeerView {
  d: number;
  v: number;
  t: number;
  /** Its lane, fractional during a change, and its height in the frame before, m. */
  l: number;
  pj: number;
  /** Seconds until its next oil mark, and the scrape sparks that are due. */
  oilT: number;
  scrAcc: number;
}

export const PEER_VIS: Record<string, PeerView> = {};

/** The result's button for a rematch. */
export const MP_REMBTN = { on: false, x: 0, y: 0, w: 0, h: 0 };

/** The result's button for the lobby. */
export const MP_LOBBTN = { on: false, x: 0, y: 0, w: 0, h: 0 };

/** The link: the server answers pings, its smoothed ping (ms), the wall time of its last answer, a weak link. */
export const MPN = { server: false, ms: null as number | null, lastAck: 0, warn: false };

/** The rematch: votes ("oy") by id, the finished board's age (s), and whether everybody is in. */
export const REM = { oy: {} as Record<string, 'rem' | 'lobi' | undefined>, t: 0, kilit: false };

/** Seconds before a finished board may be left. */
export const REM_BEKLE = 3;

/** A best-of-three series. */
export const MPS = { on: false, done: false, wins: {} as Record<string, number | undefined> };

/** A tournament of three legs. */
export const MPT = { on: false, done: false, leg: 0, pts: {} as Record<string, number | undefined> };

/** A line of the results: the finish time, or the index of the gate that eliminated the racer. */
export interface ResultRow {
  uid: string;
  name: string;
  t: number | null;
  elim?: number;
}

/** The back button of the multiplayer screens, which others share. */
export const MPB_BACK = { x: 16, y: 14, w: 120, h: 36 };

export const multiplayer = {
  /** The request to create a room, or to join one, while it is in flight. */
  MP_CREATE_REQ: null as object | null,
  MP_JOIN_REQ: null as object | null,
};
