/** The other racers: players, ghosts and career bots. */

import type { Ghost, SpokenWord } from '../rules/wire/rooms';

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
  /** Monotonic time at which that packet came, ms. */
  rxMono?: number;
  /** The packet before, for smoothing. */
  prev?: { d: number; v: number; ts?: number; rxT?: number };
  /** Metres that it has come beyond what its speeds account for. */
  extra?: number;
  /** Underglow as six hex digits. */
  ne?: string;
  /** Smoothed delay there and back, s, and the monotonic time of its last measurement, ms. */
  rtt?: number;
  rttAt?: number;
  /** 1 after a false start. */
  u?: number;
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
  /** In a room: from the server's greeting until the link closes. */
  active: false,
  /** The room's code; empty outside a room. */
  code: '',
  /** The player's own id in the room. */
  you: '',
  /** The room was left on purpose (kasıtlı), so nothing reconnects. */
  kasitli: false,
  /** Game time of the last own state sent. */
  lastTx: 0,
  peers: {} as Record<string, Peer>,
  /** Waiting for an opponent; one has been found; the queue's class. */
  searching: false,
  matched: false,
  cls: '',

  // The transport replaces these.
  /** Enters a queue: 'std' for the league, or a prize queue. */
  findMatch(_kind?: string): void {},
  cancelMatch(): void {},
  /** Asks for a new room's code; null when there is none to be had. */
  create(_then: (code: string | null) => void): void {},
  /** `_limit` is a new room's rating limit; `_mayCreate` opens the room if there is none. */
  join(_code: string, _password: string, _name: string, _limit: number | null, _mayCreate: boolean): void {},
  /** `_same`: this very room is about to be entered again. */
  leave(_same?: boolean): void {},
  send(_message: SpokenWord): void {},
  /** A frame of the race: measures the link and sends the own car's state. */
  tick(): void {},
};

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

/** Where each other racer is drawn, by his id. */
export const PEER_VIS: Record<string, PeerView> = {};

/** Watching another player after the own finish; with `ku` the cargo plane, once the car is inside. */
export const RACE_VIEW = { on: false, speed: 0, dist: 0, rpm: 0, gear: '', uid: '', ku: false };

/** A race against a recorded run; `data` once one is loaded. */
export const GHOST = {
  on: false,
  data: null as Ghost | null,
  /** Its screen's error line, the chosen distance, and the best run by distance; null where there is none. */
  err: '',
  dist: 1000,
  top: {} as Record<number, Ghost | null | undefined>,
  /** A run is being fetched, to race it and as a distance's record. */
  busy: false,
  topBusy: false,
  /** The player's best times, by car and distance: "car|metres". */
  pb: {} as Record<string, number | undefined>,
};

/** The free ride's online channel: the other drivers by id, and the own id. */
export const FRO = {
  on: false,
  you: '',
  peers: {} as Record<string, Peer>,
  /** 0 switched off, 1 over the channel, 2 with a test bot; and the choice of offline (0) or online (1). */
  flag: 0,
  mode: 0,
  /** The open channel, the friends' names, and the game time of the last own packet. */
  ch: null as BroadcastChannel | null,
  names: {} as Record<string, string>,
  lastTx: 0,
};
