// Chases and escapes: what a level asks for, and the patrols on the road. Distances are metres from the start line,
// a level's speeds km/h, a car's m/s, times seconds.
import type { Map3DKey } from '../maps/state';
import type { Traffic } from './traffic';

/** Overrides of the police chase's configuration for one level. */
export interface ChaseOverrides {
  startGap?: number;
  range?: number;
  followNeed?: number;
  chaseCap?: number;
  loseT?: number;
  maxT?: number;
  vLCap?: number;
  thFloor?: number;
  thCap?: number;
  /** The fugitive's speed as a factor of the player's, by the gap between them. */
  thRel?: [gap: number, factor: number][];
  thRelChase?: number;
  thBurstK?: number;
  thBurstDur?: number;
  thBurstMin?: number;
  thBurstMax?: number;
  thAcc?: number;
  thAccM?: number;
  evadeP?: number;
  evadeBrakeP?: number;
  resistDv?: number;
  fakeP?: number;
  aggrLook?: number;
  aggrGain?: number;
  aggrLcMin?: number;
  aggrLcMax?: number;
  civCut?: number;
  civMin?: number;
  dodgeDv?: number;
  dodgeMaxT?: number;
  dodgeDec?: number;
  toparVK?: number;
  nitroOn?: boolean;
  nitroLives?: number;
  nitroMax?: Record<number, number>;
  nudgeV?: number;
  hitCivil?: number;
  kafaOn?: boolean;
  kafaDv?: number;
  npcOn?: boolean;
  trfGap?: number;
  trfCap?: number;
  spkOn?: boolean;
  spkLives?: number;
  spkArm?: number;
  spkLat?: number;
  spkCd?: number;
  spkDodgeOn?: boolean;
  spkHudHint?: boolean;
  /** The EMP's firing bar: the cursor's period, half the width of its green, the pause after a bad release. */
  p2kT?: number;
  p2kYesil?: number;
  p2kCd?: number;
  rankFast?: number;
  rankSlow?: number;
}

/** A level of the police series (takip: pursuit). */
export interface ChaseLevel {
  /** Difficulty: 0 easy, 2 hard. */
  sev: 0 | 2;
  /** The map. */
  harita: 'us' | 'eu' | 'fj' | 'bg' | 'jp';
  /** The fugitive's car. */
  suclu: 'rx7' | 'supra';
  /** What the level is meant to teach. */
  ipucu?: 'sq' | 'pit' | 'spike';
  emp?: 1;
  o: ChaseOverrides;
}

/** A level of the fugitive series (kaçak: fugitive). */
export interface EscapeLevel {
  /** Title in the mission's header. */
  ad: string;
  /** The maps it may run on. */
  harita: Map3DKey[];
  /** Weather: clear, night or storm. */
  hava: 'acik' | 'gece' | 'firtina';
  /** Length of the escape. */
  kacisT: number;
  polis: { cops: number; spd: number; dmg: number; pin: number; atkK?: number; tipler?: number[] };
  emp: boolean;
  /** Seconds before the first EMP attack, and between two. */
  empIlk?: number;
  empAra?: number;
  /** Traffic: normal or dense. */
  trafik: 'norm' | 'yogun';
  /** Ends with the cargo plane. */
  ucak: boolean;
  /** Base tables: easy or hard. */
  tabana: 'kolay' | 'zor';
  /** Structures to demolish: kind, share of the escape at which it is set up, or a fixed place. */
  yik?: { t: 'Y1' | 'Y1B' | 'Y2'; f?: number; x?: number }[];
  /** The cutter's warning time and lining-up distance. */
  onTel?: number;
  onGap?: number;
}

export interface Cop {
  d: number;
  v: number;
  /** Drawn lane, easing towards `tgt`. */
  lane: number;
  tgt: number;
  laneCd: number;
  mode: 'chase';
  role: 'lead' | 'wing';
  side: -1 | 1;
  /** Attack state and the seconds spent in it. */
  st: 'settle' | 'prep' | 'press' | 'back';
  stT: number;
  lockLane: number;
  dirtWarn: boolean;
  trf: Traffic;
}

/** The pursuit of the police chapter. */
export interface Pursuit {
  cops: Cop[];
  /** Catch meter, seconds. */
  catchT: number;
  /** Game times of the last danger, found-again and cut-off messages. */
  warnT: number;
  escMsgT: number;
  yieldT: number;
  /** Seconds stood near a patrol car. */
  stillT: number;
  /** 0 chased, 1 out of sight for `escT` seconds, 2 escaped. */
  esc: 0 | 1 | 2;
  escT: number;
  contact: boolean;
  /** The one car that may squeeze, or -1, and the earliest time of the next squeeze. */
  atk: number;
  atkCd: number;
  pressT: number;
  backT: number;
  /** A window in which the player may pull away, and the gap at its start. */
  duelT: number;
  duelD: number;
  /** The units hold back until this time. */
  wary: number;
  /** The one car allowed on the dirt, or -1. */
  dirtCop: number;
  started: boolean;
  pack: number;
  vmax: number;
  /** Helicopter: 0 none, 1 coming, 2 overhead. */
  heli: 0 | 1 | 2;
  dustA: number;
}
