// One run of a level, with its rivals. Distances are metres from the start line, speeds m/s, times seconds.

import type { CameraZone, Rank } from './level';
import type { Pursuit } from './police';

/** The search for the speed that makes up for a bot's reaction time; one simulated run a step. */
export interface GreenStart {
  ph: 0 | 1 | 2 | 3 | 4;
  dist: number;
  zones: CameraZone[] | null;
  /** How the trial runs treat the cameras. */
  mode: 0 | 2;
  d0: number;
  /** The time to be met. */
  T: number;
  /** Bounds of the speed factor, then (`al`, `ah`) of the acceleration factor at the top speed `v1`. */
  lo: number;
  hi: number;
  k: number;
  v1: number;
  al: number;
  ah: number;
  done: boolean;
  res: { v: number; a: number } | null;
}

/** A rival of a career race: a point on the road. */
export interface Bot {
  /** Its key among the peers. */
  uid: string;
  d: number;
  v: number;
  lane: number;
  laneCd: number;
  vmax: number;
  acc: number;
  react: number;
  /** Race clock at its finish. */
  fin: number | null;
  /** Seconds by which it finished after a player who jumped the start. */
  finW: number | null;
  car: string;
  /** Its look, as peers send it. */
  k: string;
  /** Caught by a camera: once a race (`rd`), or per zone as bits (`rz`); `rdF` is when. */
  rd: boolean;
  rz: number;
  rdF: number;
  /** Slowing for a camera. */
  rdS: boolean;
  /** Has had its green start; `gst` is the search for it and `gstK` the inputs of that search. */
  gs: boolean;
  gst: GreenStart | null;
  gstK: string;
}

/** The drag strip's opponent. */
export interface DragBot {
  v: number;
  x: number;
  /** Index among the forward gears. */
  gi: number;
  /** Seconds left without drive. */
  shiftT: number;
  /** Seconds since green. */
  t: number;
}

/** A replay's reward, to be settled by the server. */
export interface ReplayClaim {
  id: string;
  key: string;
  idx: number;
  perfect: boolean;
  mul: number;
  /** Taxi earnings. */
  tx?: number;
  /** Daily challenge. */
  dly?: 1;
  /** The server has counted it. */
  ack?: 1;
}

/** The state of one run. What a kind of level does not use stays at its default. */
export interface RunState {
  /** Level clock; it starts with the first running engine (`clockOn`). */
  t: number;
  clockOn: boolean;
  /** Time limit, 0 for none; gates add `bonusT`. */
  tlim: number;
  bonusT: number;
  /** Index of the next gate. */
  gi: number;
  /** Per crossing, how far its pedestrian has come, 0 to 1; no entry before they set out. */
  ped: (number | undefined)[];
  /** Distance at the previous test of the rules, and the furthest so far. */
  pd: number;
  maxD: number | null;
  /** Heights at the 61 boundaries of 60 slices of the route, with the lowest and the highest. */
  elev: { a: number[]; mn: number; mx: number } | null;

  /** Said once already: the mentor's tip, too fast for a station, hot oil, the drop point. */
  ustaStart: boolean;
  fastW: boolean[];
  oilWarned: boolean;
  dropWarn: boolean;
  /** Litres pumped and not yet paid for. */
  pumpAcc: number;
  fueling: boolean;
  wasFueling: boolean;

  /** Where the next traffic cluster goes, how many there were, and when passed cars were last removed. */
  trfD: number;
  trfK: number;
  trfPr: number;
  radar: (CameraZone & { hit: 0 | 1; warned: 0 | 1 })[];

  /** Taxi: current fare, rating, seconds of the ride, budget of each fare. */
  fare: number;
  phase: 'pick' | 'ride';
  q: number;
  ft: number;
  fareT: number[];
  taxiFast: boolean;
  wait: number;
  /** Seconds until the customer complains again. */
  qcd: number;
  late: boolean;
  taxiEarn: number;

  /** Lamps lit on a start light, 0 to 4. */
  lit: number;
  /** Drag: level time of staging and of green, the opponent and its distance, the player's time. */
  stageT: number | null;
  dragGo: number | null;
  bot: DragBot | null;
  botD: number | null;
  dragEl: number | null;
  /** Sprint: level time of the first movement. */
  t0: number | null;
  /** Shift test: `good` clean shifts in a row. */
  lastGear: string | null;
  shiftT: number | null;
  shiftOk: boolean;
  good: number;
  /** Brake test: 0 speed up, 1 brake now, 2 stopping. */
  ph: 0 | 1 | 2;
  /** Where the braking or the reversing began. */
  d0: number;
  /** Lessons: the car has been fast enough; seconds held in the rev band. */
  wasFast: boolean;
  hold: number;

  /** Bot race: `goT` is the game time of green (null in other levels), `t0y` that of the bots' start. */
  green: boolean;
  foul: boolean;
  goT: number | null;
  t0y: number | null;
  bots: Bot[];
  byName: Record<string, string>;
  pos: number | null;
  /** After a jumped start: seconds since the player's finish, the clock then, the tow truck was called. */
  penW: number | null;
  penT: number;
  penTow: boolean;
  pol: Pursuit | null;

  /** Why the run was lost. */
  reason: string;
  /** Counted for the interstitials. */
  adSay: boolean;
  perfect: boolean;
  /** `monoNow` of the win or the loss. */
  doneAt: number;
  /** The message that may show over the result card. */
  cardMsg: string;
  rank: Rank | null;
  /** The grade that the police and fugitive series report. */
  takipRank: Rank | null;

  /** The id of the daily pick that the run began as. */
  pick: string | null;
  replay: boolean;
  daily: boolean;
  /** What a reward ad multiplies on a first win. */
  adBase: number;
  /** The server cannot settle replays of this level yet. */
  rxYok: boolean;
  replayLimit: boolean;
  pay: number | null;
  replayPending: boolean;
  replayClaim: ReplayClaim | null;
  replayTx: number;
  /** The reward has been multiplied, by `x3m`. */
  x3: 0 | 1;
  x3m: number;

  /** Telemetry: start queued (at `evT0`), a replay, failure queued, win queued. */
  evS: boolean;
  evT0: number;
  evR: boolean;
  evF: boolean;
  evD: boolean;
  /** The fault badge as last measured: the number of its faults (-1 asks for a new measurement), text and width. */
  fltK: number;
  fltT: string;
  fltW: number;
}
