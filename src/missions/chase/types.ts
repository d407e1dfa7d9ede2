// The records of the police chase. Positions are metres along the road and mark a car's tail; speeds m/s, times seconds.

import type { Level, LevelRef, Rank } from '../../drive/types/level';
import type { Traffic } from '../../drive/types/traffic';

type Pursuing = 'chase' | 'follow' | 'go';
export type Phase = 'off' | 'radio' | Pursuing | 'crash' | 'sqstop' | 'cine' | 'cuff' | 'hands' | 'result';

/** PIT, squeeze, spike strip, or cut off (kes). */
export type Takedown = 'pit' | 'sq' | 'spike' | 'kes';

/** Lost from sight, worn out, crashed head-on, out of time, never caught up. */
export type Failure = 'kayip' | 'hasar' | 'kaza' | 'sure' | 'yetis';

/** The career level that a chase is played for. */
export interface CareerRun extends LevelRef {
  L: Level;
}

/** The thief (`msn` 1) or a patrol car (2) in the lane traffic. */
export interface ChaseCar extends Traffic {
  /** Seconds of turn signal left, its side, and whether it is a feint. */
  sig: number;
  sigDir: number;
  fake: 0 | 1;
  /** The lane that it is moving to. */
  tgt: number | null;
  /** Brake lights and nitro flame. */
  brk: 0 | 1;
  nit: 0 | 1;
  /** A patrol car that runs with the pursuit. */
  npc: 0 | 1;
  /** Skew in radians; positive turns the nose towards lane 0. */
  rot: number;
  /** Game time of its last step back behind a civilian. */
  npcSivT: number | null;
}

export interface ChaseResult {
  ok: 0 | 1;
  why?: Failure;
  /** How the takedown came about; empty after a squeeze. */
  how?: string;
  t: number;
  method: Takedown | '';
  hp: number;
  rank: Rank | '-';
  /** The score of a win, 0 to 100. */
  P?: number;
  /** Rear hits on the thief, squeezes given up, seconds of slipstream, hits on other cars. */
  rear: number;
  sqb: number;
  slipT: number;
  civ: number;
}

/** How the patrol car stands to the thief. */
export interface Alignment {
  /** For a PIT: 0 far, 1 close, 2 ready. */
  st: 0 | 1 | 2;
  /** From the nose to his rear axle, and from centre to centre. */
  dm: number;
  dmC: number;
  /** km/h faster than he. */
  dv: number;
  /** Lanes apart, and whether that is the next lane. */
  lat: number;
  latOk: boolean;
}

/** The thief's rocking after a contact, about the lane `base`. */
export interface Sway {
  t: number;
  dur: number;
  amp: number;
  dir: number;
  base: number | null;
}

export type HintKey = 'pit' | 'sq' | 'slip';

/** Whether the patrol car is in front of the thief: `dA` from his nose to its tail, `lat` lanes apart. */
export interface StripCheck {
  ok: boolean;
  dA: number;
  lat: number;
}

/** The spike strip. */
export interface Strip {
  st: 'arm' | 'laid' | 'dodge' | 'hit';
  /** Seconds since the press, and since it touched the road. */
  t: number;
  lt: number;
  ah: StripCheck;
  pos: number;
  lane: number;
  /** 0 laid right before his nose, 1 far ahead. */
  k: number;
  /** The lane about which he wobbles, and the wobble's phase. */
  base: number;
  ph0: number;
  /** His swerve: it takes `T` seconds from `t0` on. */
  dg: { from: number; to: number; t: number; t0: number; T: number } | null;
}

/** The patrol car drives itself to its place behind the wreck. */
export interface AutoBrake {
  /** Seconds since the takedown, and of braking. */
  t: number;
  bt: number;
  on: 0 | 1;
  /** Where the wreck will stand, and the lane in which the patrol car will. */
  xStop: number;
  laneT: number;
  /** It starts ahead of the thief, after a strip or because it has cut him off. */
  spk: 0 | 1;
  cut: 0 | 1;
  /** It may change lane; it reverses; it stands at its place. */
  pass: 0 | 1;
  rev: 0 | 1;
  done: 0 | 1;
  /** Its speed after the last step. */
  vp: number;
}

/** A patrol car that runs with the pursuit. */
export interface Partner {
  tr: ChaseCar;
  /** Its places from the thief, trailing and leading. */
  slot: number;
  ahead: number;
  st: 'trail' | 'lead' | 'behind';
  tgt: number;
  lcCd: number;
  /** The EMP series drives its own: cutting off, escorting, replaced. They choose a lane when `lcT` has run out. */
  lcT: number;
  mode: 'leave' | 'kes' | 'refakat' | 'eski' | null;
}

/** A patrol car that comes to the arrest. */
export interface ArrestCar {
  tr: ChaseCar;
  /** Where it arrives. */
  X: number;
  laneS: number;
  laneE: number;
  v0: number;
  /** 1 when the wreck lies towards lane 0, else −1. */
  side: number;
  skewEnd: number;
  done: boolean;
}

/** In design units from the thief's car; y grows downward from the road. */
export interface Spark {
  x: number;
  y: number;
  vx: number;
  vy: number;
  life: number;
  max: number;
}

export interface Smoke extends Spark {
  r: number;
  dust: boolean;
}

export interface Debris extends Omit<Spark, 'max'> {
  rot: number;
  vr: number;
  w: number;
  h: number;
  col: string;
  /** A part of the wreck that stays (kalıcı). */
  kal?: boolean;
  /** Such a part's place on the road (m), and its speed there. */
  wp?: number;
  vw?: number;
  /** A wheel (tekerlek). */
  tek?: boolean;
}

/** A line that is being played: a call by megaphone, a patrol unit's, or the answer of dispatch. */
export interface RadioItem {
  t: number;
  dur: number;
  kind: 'mega' | 'q' | 'a';
  /** Its speaker, words and subtitle, which no screen shows. */
  label?: string;
  text?: string;
  sub?: string;
}

/** The thief's memory. Times count down unless they say "since". */
export interface Brain {
  nitOn: number;
  nitCd: number;
  /** Shots fired at each number of lives, and the lives of the last frame. */
  nitUsed: Record<number, number | undefined>;
  nitLives: number;
  /** Until the next voluntary lane change, and until the rules may ask for one. */
  lcT: number;
  lcCool: number;
  sig: number;
  sigDir: number;
  sigFake: boolean;
  /** The change to the other side that follows a feint. */
  pend: { dir: number; t: number } | null;
  fakeSince: number;
  burstT: number;
  burstOn: number;
  blockCd: number;
  /** A brake check: first the lamp, then in a real one the brake. */
  fbSince: number;
  fbLamp: number;
  fbMode: 'real' | 'fake' | null;
  fbReal: number;
  evadeUsed: boolean;
  evadeOn: number;
  evadeMode: 'lane' | 'brake' | 'accel' | '';
  evadeReq: 0 | 1;
  /** A bit for each level of the squeeze bar that he has answered. */
  resistUsed: number;
  resistT: number;
  resistMode: 'brake' | 'accel' | '';
  /** `rel` is the ground that the player has gained, `dir` the lane change made. */
  dodge: { st: 'wait' | 'brake' | 'rec'; t: number; rel: number; dir: number } | null;
  dodgeReq: 0 | 1;
  dodgeCd: number;
  /** Blocked by the player: `sw` once he has gone for another lane. */
  blk: { t: number; roll: number; retry: number; sw: 0 | 1 } | null;
  blkOpen: number;
}
