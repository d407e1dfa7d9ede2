// The records of the container heist. Positions are metres along the road and mark a car's tail; speeds m/s, times
// seconds, lanes fractional while a car moves across. Pixels are those of the own lane, y downwards from the road.

import type { Point } from '../../core/geometry';
import type { Rank } from '../../drive/types/level';
import type { Traffic } from '../../drive/types/traffic';
import type { Skid } from '../../render/fx/state';
import type { PlacedSiren } from '../placedSiren';
import type { MissionResult } from '../types';
import type { ConvoySettings } from './convoy/settings';

export type Phase = 'off' | 'radio' | 'yetis' | 'kanca' | 'fren' | 'drop' | 'pull' | 'release' | 'result';

/** Caught by the police, five hooks missed, out of time, worn out. */
export type Failure = 'yakalandi' | 'iska' | 'sure' | 'hasar';

/** The convoy's tractor, its load, the crew bot's car and the police, in the lane traffic. */
export interface HeistCar extends Traffic {
  msn3: 'tir' | 'dorse' | 'bot' | 'cop';
  /** A mission's police car. */
  cop3: 0 | 1;
  brk: 0 | 1;
  /** Tilt of the body in radians, its lift, and its breadth seen from the side (negative: mirrored). */
  rot: number;
  hop: number;
  ys: number;
}

export interface HeistResult extends MissionResult {
  why: Failure | '';
  rank: Rank | '-';
  tAll: number;
  miss: number;
  perfect: number;
  catchT: number;
  P: number;
  /** Hits on civilians, by police cars, and the bot's stumbles. */
  civ: number;
  polHits: number;
  stumbles: number;
  relMissed: number;
  prog: number;
  copCrash: number;
  civCrash: number;
  copRespawn: number;
  /** Fast police cars, cut-ins, and rear contacts with one that cost damage. */
  atak: number;
  blok: number;
  blokHit: number;
}

// The convoy

/** How the load sways behind the tractor. `aciRad` is the angle to draw. */
export interface SwayState {
  t: number;
  /** Where the tractor and the trailer stand across the road, where the tractor is going, and its path so far. */
  y: number;
  dorseY: number;
  hedefY: number;
  gecmis: { t: number; y: number }[];
  /** Degrees: the angle, its pace, its target, the lean of braking, and the sum of angle and lean. */
  aci: number;
  aciHiz: number;
  aciHedef: number;
  egilim: number;
  fren: number;
  aciToplam: number;
  aciRad: number;
  laneW: number;
  seritHiz: number;
  cfg: ConvoySettings;
}

/** A picture of the turned container: its angle (degrees), its place on the sheet, its pivot and its corners. */
export interface YawFrame {
  r: number;
  x: number;
  y: number;
  w: number;
  h: number;
  piv: [x: number, y: number];
  a: Record<'ftn' | 'ftf' | 'fbn' | 'fbf' | 'rtn' | 'rtf' | 'rbn' | 'rbf' | 'c', [x: number, y: number]>;
}

/** One of the container's pictures: the swing's set or the spin's, and its number there. */
export interface FrameRef {
  set: 'sw' | 'sp';
  i: number;
  f: YawFrame;
}

/** The container between two pictures: `w` 0 at `a`, towards 1 at `b`. */
export interface FrameBlend {
  a: FrameRef;
  b: FrameRef;
  w: number;
}

/** The convoy, and after the drop its container. */
export interface Convoy {
  /** The trailer is still on the lorry. */
  attached: boolean;
  /** The load's speed, and the tractor's: the one it wants while coupled, afterwards its own. */
  v: number;
  tirV: number;
  /** The load's front (while coupled the coupling), and the tractor's coupling. */
  pos: number;
  tirPos: number;
  lane: number;
  /** The lane that the load is drawn to, and where it is; it follows the player's changes late. */
  dLane: number;
  dLaneVis: number;
  laneQ: { t: number; lane: number }[];
  sway: SwayState;
  /** The container's angle on the trailer, and its spin once cut loose. */
  kont: number;
  spin: number;
  spinOn: 0 | 1;
  /** Pitch of the load, and its height: pixels, negative above the road. */
  rot: number;
  h: number;
  hit: number;
  /** The container has left the lorry; it lies free on the road. */
  load: boolean;
  free: boolean;
  /** The fall: since when in this state, the height that it started from, and the start's offset from the tractor. */
  drop: { t: number; st: 'slide' | 'fall' | 'ground'; h0: number; x0: number } | null;
  horn: number;
  /** Flash of a hook that has landed. */
  lockFx: number;
  /** How far each crew member's rope is out, 0 to 1; the player's first. */
  ropes: number[];
  /** Lanes a second. */
  latV: number;

  // The dragged container's turn about its vertical axis
  yaw: number;
  yawW: number;
  yawSg: number;
  yawR: number;
  yawN: number;
  yawPh: number;
  yawTf: number | null;
  /** An impulse that is still to be spread over `t` seconds. */
  yawKq: { w: number; t: number } | null;
  lcP: number | null;
  lcV: number;
  yf: FrameRef | null;
  yb: FrameBlend | null;
  acc: number;
  vPrev: number | null;

  /** Seconds since it was cut loose, and its speed then. */
  relT: number;
  freeV0: number;

  tir: HeistCar;
  dorse: HeistCar;
}

// The crew

/** The player, or the bot that drives with him. */
export interface Member {
  rol: 'oyuncu' | 'oyuncu2' | 'bot';
  ad: string;
  bot: Bot | null;
}

/** A crew member as the road sees it. */
export interface MemberNow {
  rol: Member['rol'];
  ad: string;
  lane: number;
  rear: number;
  v: number;
  stumble: number;
}

export interface Bot {
  tr: HeistCar;
  i: number;
  ad: string;
  /** The lane that it is moving to, and the one that it likes. */
  tgt: number;
  base: number;
  lcCd: number;
  stumble: number;
  /** Faster than the player by this, and ahead of him by these while pulling and while catching up. */
  bias: number;
  off: number;
  yOff: number;
  /** Its speed when the frame began, and the one that it wants. */
  v0: number;
  vT: number;
  /** It has asked the traffic to make room beside the trailer. */
  zoneYield: boolean;
  /** The civilian that it has last made to speed up. */
  hurried: Traffic | null;
}

/** How the player stands to the trailer's rear: metres, km/h faster, lanes apart. */
export interface HookCond {
  gap: number;
  dv: number;
  lat: number;
  laneOk: boolean;
  /** The player alone is ready; the partner is; both are. */
  own: boolean;
  pOk: boolean;
  pGap: number;
  pLat: number;
  ok: boolean;
  /** The next thing to do. */
  why: string;
}

/** A press of the hook button: `x` is the cursor, `badT` how long the player has been out of place. */
export interface HookPress {
  t: number;
  x: number;
  id: number | 'x';
  who: number;
  badT: number;
}

/** A hook on its way: it hits, holds, falls short, or its rope has torn. */
export interface Throw {
  st: 'fly' | 'stuck' | 'miss' | 'snap';
  t: number;
}

/** The figure that leans out of a car's window: how far, its clock, and game time at which it was last wanted. */
export interface Figure {
  out: number;
  t: number;
  seen: number;
}

/** The crew brakes as one: who, how hard, and the speed lost in this frame. */
export interface CrewEvent {
  k: 'fren';
  who: number;
  b: number;
  dv: number;
  t: number;
}

// The police

export interface Cop {
  tr: HeistCar;
  i: number;
  /** It likes the bot's lane, where the player's swing can't reach it. */
  pocket: boolean;
  tgt: number;
  lcCd: number;
  stumble: number;
  stumbleAt: number;
  /** Its nose is ahead of the load's front, or it cuts in. */
  ahead: boolean;
  aheadT: number;
  stopped: boolean;
  hitCd: number;
  /** One of the fast ones. */
  atak: 0 | 1;

  /** Pushing the player aside. */
  push: { t: number; dir: number; base: number; hit: boolean; last: number } | null;
  pushCd: number;
  /** Cutting in before the player, and game time of the last contact there that hurt. */
  blok: { t: number; lane: number; re: number; inT: number } | null;
  blokCd: number;
  blokHitT: number;

  crashed: boolean;
  crashT: number;
  cr: {
    t: number;
    yaw: number;
    yawTot: number;
    liftDir: number;
    slideDir: number;
    lane0: number;
    why: string;
  } | null;
  ramCd: number;
  ram: Ram | null;
  fx: Particle[];
  /** Particles that wait for a frame with room: sparks, glass, parts, smoke; and where on the car. */
  pq: { n: number[]; x: number; last: number } | null;
}

/** A rammed police car staggers back. */
export interface Ram {
  st: 'slide' | 'roll' | 'rec';
  t: number;
  ts: number;
  vMin: number;
  dir: number;
  shove: number;
  lane0: number;
  /** The mark of its locked wheels. */
  seg: Skid;
  wob: number;
  ok: boolean;
  y: number;
}

/** What flies off a crashing police car: metres along the road, the rest pixels. */
export interface Particle {
  k: 'spark' | 'glass' | 'debris' | 'smoke';
  wx: number;
  ln: number;
  x: number;
  y: number;
  vx: number;
  vy: number;
  life: number;
  max: number;
  rot: number;
  vr: number;
  sz: number;
}

// Effects

/** A spark: `L` its trail in seconds, `g` its gravity, and the floor `fy` it bounces on if `fl`. */
export interface Spark {
  x: number;
  y: number;
  vx: number;
  vy: number;
  life: number;
  max: number;
  L: number;
  k?: 'drop' | 'lon' | 'lat';
  g?: number;
  fl?: boolean;
  fy?: number;
}

export interface Dust {
  x: number;
  y: number;
  vx: number;
  vy: number;
  r: number;
  life: number;
  max: number;
}

/** Where the frame `f` has drawn something that a rope ends at. */
export interface Anchor extends Point {
  f: number;
  /** A hand's scale. */
  k: number;
}

/** What the player's car rating makes of the settings. */
export interface Scaling {
  ok: boolean;
  /** The ratings of player, partner and crew. */
  zqrP: number;
  zqrB: number | null;
  zqrT: number | null;
  /** Factors on speeds and distances, on times, and on the pressure of the police. */
  s: number;
  z: number;
  p: number;
  sP: number;
  sB: number;
  /** The partner's top speed over the player's, and the crew's. */
  bv: number;
  vk: number;
}

// Sound

export interface SirenVoice extends PlacedSiren {
  /** The police car that it is heard from. */
  cop: Cop | null;
}

/** The dragged container: two recorded loops that are mixed by speed, or filtered noise. */
export type DragSound =
  | {
      file: 1;
      sD: AudioBufferSourceNode;
      sY: AudioBufferSourceNode;
      gD: GainNode;
      gY: GainNode;
      g: GainNode;
      /** Audio time until which it makes room for the impact. */
      duck: number;
    }
  | { file: 0; s: AudioBufferSourceNode; f: BiquadFilterNode; g: GainNode };
