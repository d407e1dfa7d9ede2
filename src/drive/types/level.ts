// The shapes of chapters and levels. Distances are metres from the start line, speeds km/h, temperatures °C,
// grades fractions (0.06 = 6 % uphill), times seconds.
import type { ChapterKey } from '../../rules/rewards';
import type { ChaseLevel, EscapeLevel } from './police';
import type { TrafficSource } from './traffic';

/** A result grade, best first. */
export type Rank = 'S' | 'A' | 'B' | 'C';

/** A level by its chapter's index in `CHAPTERS` and its index in that chapter. */
export interface LevelRef {
  ch: number;
  idx: number;
}

export interface Chapter {
  name: string;
  desc: string;
  levels: Level[];
  /** Everything about the chapter is stored under this key. */
  key: ChapterKey;
  /** Side chapter: the chapter that it hangs on. */
  yan?: ChapterKey;
  /** A side chapter that nevertheless counts in the career percentage. */
  yuzde?: 1;
  /** Built, but left out of `CHAPTERS`. */
  off?: boolean;
}

/** A traffic light: each `cycle` begins with `red` seconds of red, shifted by `off`. */
export interface Light {
  d: number;
  cycle?: number;
  red?: number;
  off?: number;
}

export type LightState = 'red' | 'yellow' | 'green';

export type ProfilePoint = [distance: number, grade: number];

interface PassengerRules {
  /** Averaged acceleration that the passenger bears without a loss of comfort, m/s². */
  limit: number;
  /** Least comfort at the finish, per cent. */
  min?: number;
  /** Weight of the comfort lost to wheelspin. */
  spinX?: number;
}

export interface Fault {
  /** Factor on the clutch's capacity. */
  clutch?: number;
  /** Factor on the brake force. */
  brake?: number;
  /** Misfiring engine. */
  mis?: boolean;
  /** Dead turbo. */
  turbo?: boolean;
  /** Blocked radiator. */
  heat?: boolean;
}

export interface Fare {
  pick: number;
  drop: number;
  /** Marks the fare as timed in the texts; the enforced time is its budget. */
  tmax?: number;
  tip?: number;
  fee?: number;
}

export interface CameraZone {
  a: number;
  b: number;
  lim: number;
}

/** A time gate: passing `d` adds `add` seconds to the limit. */
export interface TimeGate {
  d: number;
  add: number;
}

/** What makes a level different; an absent key takes its default. Zero is a value: test presence. */
export interface LevelOptions extends TrafficSource {
  /** Marks the level as timed. The enforced limit is `LS.tlim`, the budget for the car driven. */
  tlim?: number;
  /** Factor on the time budget. */
  tmul?: number;

  night?: boolean;
  rain?: boolean;
  /** 1 snow, 2 snowstorm. */
  winter?: 1 | 2;
  overcast?: boolean;

  /** Constant grade, used when there is no `profile`. */
  grade?: number;
  profile?: ProfilePoint[];
  grip?: number;
  ice?: { a: number; b: number }[];
  iceGrip?: number;
  /** Snow chains are offered; `chainMax` is the speed allowed with them. */
  chainOk?: boolean;
  chainMax?: number;

  /** A fixed tank, litres; `fuelMin` is the least that a tank sized by the distance holds. */
  fuel?: number;
  fuelMin?: number;
  hotOil?: number;
  hotBrakes?: number;
  oilLim?: number;
  brkLim?: number;
  spdLim?: number;
  /** How far the car may roll back. */
  rollLim?: number;
  fault?: Fault;
  cargo?: PassengerRules;

  lights?: Light[];
  peds?: { d: number }[];
  stations?: number[];
  /** The stations as built, before they were moved off a map's bridges. */
  _st0?: number[];

  lanes?: number;
  radar?: CameraZone[];
  gates?: TimeGate[] | null;
  /** Stopped cars that block every lane but `free`, `deep` in a row, back from `d`. */
  pileup?: { d: number; free?: number; deep?: number }[];

  taxi?: { fares: Fare[]; minQ?: number };
  race?: { bots?: number; pow?: number; react?: number; needPos?: number };
  drag?: { dist: number; target: number };
  /** The pocket's centre and width. */
  park?: { c: number; w: number };
  brakeTest?: { v: number; d: number };
  sprint?: { target: number };
  shifts?: { need: number };
  spdGoal?: number;
  goalCap?: number;
  /** The level's own goal, start and failure. */
  check?: (dt: number) => boolean;
  init?: () => void;
  fail?: (dt: number) => string | null;

  /** Championship race; `y2` (with the keys below) in the second championship. */
  y100?: number;
  /** Recommended rating. */
  rec?: number;
  y2bots?: number;
  y2elim?: boolean;
  y2need?: number;
  needPos?: number;

  polis?: { cop?: number; pack?: number };
  takip?: ChaseLevel;
  kacak?: EscapeLevel;

  /** The level has been given its mid-run jam or hump. */
  rhythm?: 1;
}

export interface Level extends LevelOptions {
  /** Title, translated. */
  t: string;
  /** Goal text, translated. Show it through `lvlSureAciklama`, which puts in the real time. */
  g: string;
  /** Reward of the first win, coins. */
  r: number;
}
