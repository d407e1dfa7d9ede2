/** The other racers: players, ghosts and career bots. */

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
  /** The room's code; empty outside a room. */
  code: '',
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

/** Watching another player after the own finish. */
export const RACE_VIEW = { on: false, speed: 0, dist: 0, uid: '' };

/** A race against a recorded run; `data` once one is loaded. */
export const GHOST = {
  on: false,
  data: null as object | null,
  /** Its screen's error line, the chosen distance, and the best runs by distance. */
  err: '',
  dist: 0,
  top: {} as Record<number, unknown[] | undefined>,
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
