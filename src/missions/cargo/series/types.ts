// The records of the fugitive series. Positions are metres along the road, speeds m/s, times seconds.

import type { Hit } from '../../../crash3d/body/body';
import type { Pose } from '../../../crash3d/pose';
import type { SideRoll } from '../../../crash3d/timeline/sideRoll';
import type { Simulated } from '../../../crash3d/timeline/simulated';
import type { Level, Rank } from '../../../drive/types/level';
import type { EscapeLevel } from '../../../drive/types/police';
import type { Traffic } from '../../../drive/types/traffic';
import type { Demolition, FateLock, Skid } from '../demolition/types';
import type { AttackSettings } from '../police.data';
import type { Difficulty, DifficultyRow } from '../types';

/** Why a police car has crashed: by the player (side, rear, brakes), a civilian, a wreck, a barricade, a collapse. */
export type CrashCause =
  'oyuncu_yan' | 'oyuncu_arka' | 'oyuncu_fren' | 'sivil' | 'enkaz' | 'barikat' | 'yikim' | 'bilinmeyen';

/** What has hit it, and whether chance has made that a harder hit. */
export type CrashHit = Required<Hit> & { neden: CrashCause; cesit?: 'yan_sert' | 'on_sert' };

/** A line of the crash log, for diagnosis. */
export interface CrashNote {
  n: CrashCause;
  t: number;
  /** Metres ahead of the player, and whether it could be seen. */
  rel: number;
  ek: boolean;
  /** The civilian ahead, what he was doing about the police, and the wreck ahead. */
  npc: number | null;
  yv: string | null;
  enk: number | null;
  v: number;
}

/** A hit police car staggers before it crashes at the next hit. */
export interface Stagger {
  t: number;
  v: number;
  /** Speed and lane at the hit, the side that it slides to, and the sense of its first swing. */
  v0: number;
  ln0: number;
  dir: 1 | -1;
  wob: 1 | -1;
  /** The wait for its next smoke. */
  kT: number;
  neden: 'yan' | 'arka';
}

/** A crash drawn as a flat picture, where there is no 3D. */
export interface FlatFlip {
  on: boolean;
  t: number;
  st: SideRoll | Simulated;
  pz: Pose;
  /** The times of its contacts, and the next of them. */
  tem: number[];
  ti: number;
  roof: boolean;
  /** When it ended, and where it began. */
  son: number;
  x0: number;
  dumanT: number;
}

/** What the series adds to a police car. */
export interface SeriesPolice {
  /** Its speed before the frame's collisions. */
  vPre: number;
  /** It touches the player's rear, and when he last felt that. */
  arkaTms: boolean;
  arkaT: number;
  kzfGeo: CrashHit | null;
  sdl: Stagger | null;
  /** How often it has staggered, and the rams that have been answered. */
  sdlN: number;
  vur0: number;
  /** Its brakes have locked the wheels; the wait for their next smoke. */
  fkil: boolean;
  fkT: number;
  tk2: FlatFlip | null;
  /** The structure that has hit it (0 none), the hold of one that is about to, and whether its explosion is settled. */
  ykHit: number;
  ykK: FateLock | null;
  ykPat: boolean;
  /** Its one skid on a wet road. */
  ykKay: Skid | null;
}

/** The player's own rollover. */
export interface PlayerRoll {
  on: boolean;
  t: number;
  st: SideRoll;
  pz: Pose;
  /** The times of its landings, and the next of them. */
  tem: number[];
  ti: number;
  /** The 3D model of his car, if it has one. */
  ad: string | null;
}

/** A civilian makes way for the police. */
export interface Yielding {
  /** The reaction so far, and its delay. */
  t: number;
  dly: number;
  /** Waiting, changing lanes, changed; and the pause afterwards. */
  st: 0 | 1 | 2;
  cd: number;
  /** The lanes that it comes from and goes to, the first choice, and how often it has changed its mind. */
  org: number;
  hed: number;
  h0: number;
  sw: number;
  /** It has slowed down, from this cruise speed. */
  slow: boolean;
  vc0: number;
  /** Without a threat for so long; held up by the player for so long. */
  gor: number;
  fz: number;
}

/** A civilian whom the player has flashed at. */
export interface Flashed {
  t: number;
  /** Waiting, swerving, swerved, over. */
  st: 0 | 1 | 2 | 3;
  org: number;
  hed: number | null;
  /** The side tried first, and when the new lane was reached. */
  yon: 0 | 1 | -1;
  vT: number;
}

/** The career level that is played on the mission's engine, and the run's own values. */
export interface FugitiveRun {
  ch: number;
  idx: number;
  L: Level;
  Y: EscapeLevel;
  /** It ends with the plane. */
  ucak: boolean;
  tabana: Difficulty;
  zorV: DifficultyRow;
  /** How they attack the player's front, and a factor on the waits between. */
  attack: AttackSettings;
  atkK: number | null;
  tipler: readonly number[] | null;
  emp: boolean;
  kacisT: number;
  hava: EscapeLevel['hava'];
  trafik: EscapeLevel['trafik'];
  /** Put the overwritten settings back. */
  eski: (() => void)[];
  /** The pool of police wrecks before the run; null until it has grown. */
  maxW0: number | null;
  /** The catch counter, its gap, and how often it has passed a second. */
  yakT: number;
  yakBos: number;
  kist: number;
  /** The result: handed over, its seconds so far and those to wait, seen, and by damage; the grade. */
  bitti: boolean;
  sonT: number;
  bekle: number;
  resGor: boolean;
  hasarYav: boolean;
  rank: Rank | null;
  /** The player rolls over; the result waits for the end of it. */
  tk: PlayerRoll | null;
  /** The draws for yielding civilians so far, and the time of the last headlight flash. */
  yvN: number;
  selT: number;
  kyv: WeakMap<Traffic, Yielding>;
  kcSel: WeakMap<Traffic, Flashed>;
  /** What falls beside the road; null when it could not be planned. */
  yk: Demolition | null;
  /** Repairs of the 3D context: the last check, their number, further tries for the police cars, cars left unpainted. */
  glOnT: number;
  glOnar: number;
  plDene: number;
  glGri: number;
}
