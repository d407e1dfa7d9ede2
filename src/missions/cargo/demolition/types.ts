// The records of what falls beside the road in the fugitive series. Positions are metres along the road, heights metres,
// speeds m/s, times seconds; lanes may be fractions.

import type { Structure } from '../../../crash3d/collapse/structures';
import type { PoliceCar } from '../types';

/** Two fuel stations, a water tower, and three kinds that no level uses. */
export type StructureName = 'Y1' | 'Y1B' | 'Y2' | 'Y3' | 'Y4' | 'Y5';

type Span = readonly [from: number, to: number];

export interface StructureKind {
  /** The lanes that it falls on, its length, and how long it falls until it lies, and until it hits the road. */
  sr: Span;
  uz: number;
  tF: number;
  tI: number;
  /** The lane from which it is triggered if it has no pocket. */
  kenar: number;
  /** The maps that it stands on, by their keys; null for all. */
  h: readonly string[] | null;
  /** The police cars under it explode. */
  patla: boolean;
  /** The road stays slippery for so long. */
  kaygan: number;
  /** It hits the road between these metres from its start; without them, along all of its length. */
  vur?: Span;
  /** Its pictures stand so far ahead. */
  dx?: number;
  /** Its water floods the road. */
  su?: true;
  /** The place of the column with the beacon, and the beacon's height. */
  isaret?: Span;
  /** No level gets it. */
  kapali?: true;
}

/** The lane beside the road from which a structure is brought down. */
export interface Pocket {
  /** Its lane. */
  l: number;
  /** Its ends. */
  a: number;
  b: number;
}

/** A structure on the road. */
export interface StandingStructure extends Structure {
  id: number;
  t: StructureName;
  T: StructureKind;
  x1: number;
  sr: Span;
  /** The lane from which the player triggers it. */
  kenar: number;
  cep: Pocket | null;
  /** The police cars that it has hit. */
  hit: number;
  eT: number;

  // The trigger
  /** Its fall begins `gs` after the trigger, and its sound has still to come then. */
  zam: boolean;
  gs: number;
  sesBek: boolean;
  /** It falls on nobody; the player was there for it, but nobody would have been hit. */
  bos: boolean;
  bosGor: boolean;
  /** The police cars that are sure to be hit. */
  kesinL: readonly PoliceCar[];
  /** The lane that takes the player out from under it; without one it waits, and holds still above him. */
  kacisSerit: number | null;
  bek: boolean;
  tut: number;

  // The impact
  etki: boolean;
  /** The first dust has risen; the wait for the next sparks. */
  onToz: boolean;
  onKv: number;
  puddle: { t: number; sure: number } | null;
  su: Splash | null;
}

/** A structure that a level asks for. */
export interface PlannedStructure {
  t: StructureName;
  /** The share of the escape at which it is set up, or a fixed place; and whether that has been seen to. */
  f: number;
  x?: number;
  ok: boolean;
  /** What the level has asked for. */
  ilk: StructureName;
}

/** A police car that will lie under a structure: it keeps this lane, and about this speed. */
export interface FateLock {
  lane: number;
  v0: number;
  /** Mission time at which it is let go, and the structure's number. */
  bit: number;
  y: number;
}

/** A police car on a wet road: the time that it has skidded, its lane before, and the lanes that it drifts in all. */
export interface Skid {
  t: number;
  l0: number;
  d: number;
}

/** A flat piece of debris: place, speed, lane, turn, size, colour, age and life. */
export interface DebrisPiece {
  x: number;
  y: number;
  vx: number;
  vy: number;
  ln: number;
  r: number;
  vr: number;
  w: number;
  h: number;
  c: string;
  t: number;
  max: number;
}

/** A police car that explodes `g` after it was hit, and burns from then on. */
export interface Explosion {
  c: PoliceCar;
  t: number;
  g: number;
  boom: boolean;
  yt: number;
  /** The wait for its next flame. */
  ya: number;
}

export interface Fireball {
  x: number;
  ln: number;
  t: number;
}

export interface Drop {
  m: number;
  l: number;
  h: number;
  /** Speeds along the road, across it (lanes/s) and up. */
  vm: number;
  vl: number;
  vh: number;
  r: number;
  /** It has landed, for so long. */
  yer: boolean;
  yt: number;
}

/** The water of a burst tank: its age, middle and drops, and the phases that shape its edge. */
export interface Splash {
  t: number;
  mc: number;
  lc: number;
  d: Drop[];
  nz: readonly [number, number, number];
}

/** The slow-motion scene: real time since it began, its structure, the player's lane, and who is to be seen. */
export interface SlowMotion {
  t: number;
  y: StandingStructure;
  lane: number;
  hedef: PoliceCar[];
  /** How far the camera looks back, and its zoom. */
  panM: number;
  zoom: number;
}

/** The structures of a run. */
export interface Demolition {
  plan: PlannedStructure[];
  list: StandingStructure[];
  parca: DebrisPiece[];
  pat: Explosion[];
  fb: Fireball[];
  /** The slow-motion scene, while it runs. */
  cin: SlowMotion | null;
  /** The last structure's number, and the police cars hit so far. */
  sayac: number;
  isabet: number;
  /** The last error of its step. */
  hata: string;
}
