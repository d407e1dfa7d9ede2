// The records of the cargo mission. Positions are metres along the road, heights metres above it, speeds m/s, times
// seconds; the plane's angles are degrees.

import type { CrashRequest } from '../../crash3d/state';
import type { Traffic } from '../../drive/types/traffic';
import type { HarpoonLook } from './harpoon/look';
import type { SeriesPolice } from './series/types';

/** Radio call, escape, approach, landing, loading, take-off; then victory or crash, and the result. */
export type Phase =
  'off' | 'radio' | 'kacis' | 'yaklasma' | 'inis' | 'yukleme' | 'kalkis' | 'zafer' | 'cakilma' | 'sonuc';

/** How hard the escape is. */
export type Difficulty = 'kolay' | 'zor';

export type Failure = 'hasar' | 'kistirildi' | 'engel' | 'sert' | 'govde' | 'stall' | 'sure';

/** Soft, hard, crashed, and on the belly. */
export type Touchdown = 'yumusak' | 'sert' | 'cakilma' | 'govde';

/** Bridge, tunnel, overpass, and the hill of a virtual corridor. */
export type ObstacleKind = 'kopru' | 'tunel' | 'ust' | 'tepe';
export type Obstacle = [from: number, to: number, kind: Exclude<ObstacleKind, 'tepe'>];

/** The stretch on which the plane lands and takes off. It ends at an obstacle. */
export interface Corridor {
  bas: number;
  E: number;
  tip: ObstacleKind;
  sanal: boolean;
  /** Short, and taken only after a wait. */
  kisa: boolean;
}

/** UP, T.O., LAND. */
export type Flaps = 0 | 1 | 2;

/** The cargo plane. Its origin is the tip of its tail, with the wheels at the height `h`. */
export interface Plane {
  x: number;
  h: number;
  v: number;
  vy: number;
  /** Pitch, nose up, and its rate. */
  th: number;
  qr: number;
  /** Engine power, which follows the lever. */
  thr: number;
  gnd: boolean;
  ramp: number;
  rampCmd: 0 | 1;
  uyari: 'hiz' | 'kuyruk' | null;
  /** Its gear has broken off. */
  kirik: boolean;
  flap: Flaps;
  gear: 0 | 1;
  gearPos: number;
  stall: boolean;
  /** Keeps it stalled until the angle of attack has fallen far enough, and how far the stall has developed. */
  stallL: boolean;
  stK: number;
  /** The shaking before a stall, 0 to 1. */
  buf: number;
  /** The tail scrapes; it did in the last substep; a strike that nobody has counted yet; seconds of scraping. */
  tail: boolean;
  tailWas: boolean;
  tailNew: boolean;
  tailT: number;
  /** Angle of attack, and the one at which it stalls. */
  alpha: number;
  aS: number;
  /** So slow that the lift fails. */
  yavasUy: boolean;
  /** Only seen: bank, and a sway that is added to the pitch. */
  roll: number;
  salTh: number;
  /** Its clock. */
  tt: number;
  /** The speed that the approach aims at; null for the usual one. */
  vHedef: number | null;

  // Animation
  /** The propellers' speed (rad/s) and angle (rad). */
  pervW: number;
  pervA: number;
  /** Drawn angles of flaps, elevator (degrees) and rudder (radians). */
  flapG: number;
  elev: number;
  rud: number;
  /** The final camera's extra yaw, radians, and whether this is the staged cinematic's copy. */
  cinYaw: number;
  sin: boolean;
}

/** Driven by the player, following the plane, driving up its ramp, inside. */
type CarState = 'surus' | 'takip' | 'binis' | 'icerde';

/** The player's car while it drives itself. */
export interface BoardingCar {
  x: number;
  v: number;
  st: CarState;
  /** Seconds of boarding; place and speed from the plane's tail when it began, and after the last step before. */
  bt: number;
  bx0: number | null;
  bv0: number;
  relX: number | null;
  relV: number;
}

/** What the cockpit's levers ask for in this frame. */
export interface Controls {
  thr: number;
  joy: number;
  /** Throttle above half, stick pulled, stick pushed. */
  gaz: boolean;
  up: boolean;
  dn: boolean;
}

/** The lever of the ramp, of the gear, and of the flaps. */
export type Lever = 'kapak' | 'takim' | 'flap';

/** What a finger holds: throttle, stick, a lever, or the cable-cut button. */
export type Grip = { t: 'gaz' | 'emp' } | { t: 'joy'; y0: number } | { t: 'sw'; id: Lever; y0: number; son: number };

/** Waiting, passing the player, lined up before him, warning, braking. */
export type AttackState = 'bekle' | 'one' | 'hiza' | 'tel' | 'fren';

/** A police car of the mission. */
export interface PoliceCar extends CrashRequest, SeriesPolice {
  tr: Traffic;
  /** Chasing, crashed, or standing in a barricade. */
  st: 'kov' | 'kaza' | 'bar';
  /** What it is good for: follower, cutter, PIT, barricade. Its tumble `tip` comes with its crash. */
  kind: 0 | 1 | 2 | 3;
  /** The lane that it steers to, and the pause before it decides anew. */
  tgt: number;
  lcCd: number;
  /** Rams from behind: their number, the pause between two, how long it staggers; whether it has charged for one. */
  vur: number;
  vurCd: number;
  sal: number;
  fhit: boolean;
  /** The escape without difficulty: pause between hits, falling back, and whether it blocks. */
  hitCd: number;
  geri: number;
  blok: boolean;
  /** Distance to the player in lanes, null before the first frame, and how fast it closes. */
  latP: number | null;
  latV: number;

  // Its crash
  crT: number;
  /** The skid: time left, whole time, time since its start, first lane, and the timers of smoke and noise. */
  kay: number;
  kayTop: number;
  kayT: number;
  kayL0: number;
  kayLast: number;
  kayS: number;
  kayN: number;
  /** The skid is over. */
  kazaOk: boolean;

  // Its attack on the player's front
  fst: AttackState;
  ft: number;
  /** The wait before the next, null before it is drawn; seconds lined up; brake strength. */
  bw: number | null;
  hz: number;
  fb: number;
  /** The pause before its next warning beep. */
  sn: number;
  /** A barricade car that has been hit. */
  bhit: boolean;

  // Traffic
  /** Since it has run into traffic. */
  judoT: number;
  /** The civilian that it avoids: since when, whether it has noticed him, is counted, and the lane chosen. */
  kac: { v: Traffic; t: number; gor: boolean; say: boolean; hed: number | null } | null;
  /** Civilians, and a wreck, that it has passed through unseen. */
  gizV: Traffic[];
  enkGiz: boolean;
}

/** The last seconds of the escape, in which a line must be crossed in gear. */
export interface FinalSqueeze {
  /** Heading for the line, backing off after a miss, done. */
  st: 'git' | 'geri' | 'ok';
  x: number;
  t: number;
  deneme: number;
  geri: number;
  komut: boolean;
}

/** The harpoon that slows the player. */
export interface Harpoon {
  /** Approach, warning, flight, attached, missed, cut. */
  st: 'yaklas' | 'tel' | 'uc' | 'bagli' | 'iska' | 'kes';
  t: number;
  /** The car that shoots. */
  c: PoliceCar;
  /** Charge, launcher's deployment, and flight, each 0 to 1. */
  p: number;
  out: number;
  u: number;
  hit: boolean;
  aimLane: number;
  /** How the player has dodged: by lane, brake or throttle. */
  neden: 'serit' | 'fren' | 'gaz' | null;
  /** Share of its pull that is left by the player's counter-measures. */
  f: number;
  yakT: number;
  zapT: number;
  vibT: number;
  /** The cut: progress, button held, for how long, by which finger, pause after a miss, feedback. */
  cut: number;
  hold: boolean;
  hT: number;
  holdPid: number | null;
  kesCd: number;
  kesFx: number;
  /** False readings: the pause before the next speed, that speed, and those of the seven small gauges. */
  gvT: number;
  gv: number;
  mt: number[];
  mv: number[];
  /** Muzzle and barrel angle as drawn; null until it has been. */
  muz: { x: number; y: number; a: number } | null;
  /** How hard it pulls; 0 while it is not attached. */
  kademe: 0 | 1 | 2 | 3;
  look: HarpoonLook;
}

/** The last frames of the player's lane and speed, by which a dodge is judged. */
export interface DriveHistory {
  t: Float32Array;
  l: Float32Array;
  v: Float32Array;
  i: number;
  n: number;
}

/** How the police are scaled to the player's rating. */
export interface RatingScale {
  zqr: number | null;
  s: number;
  u: number;
  m: Record<string, number | undefined>;
  add: Record<string, number | undefined>;
}

/** A row of the table of difficulties: label, most cars, how fast they follow, damage of a hit, seconds to a catch. */
export interface DifficultyRow {
  ad: string;
  cops: number;
  spd: number;
  dmg: number;
  pin: number;
}

export interface WreckPiece {
  id: string;
  col: string;
  /** Its middle, and its outline and wheels about that. */
  m: [number, number];
  rel: [number, number][];
  teker: [x: number, y: number, r: number][];
  spr: string;
  x: number;
  y: number;
  vx: number;
  vy: number;
  rot: number;
  vr: number;
  yaw: number;
  vyaw: number;
  r: number;
  yan: number;
}

/** The plane's wreck: its pieces, its fireball, and the most new particles in a frame and those of this one. */
export interface PlaneWreck {
  parts: WreckPiece[];
  fb: { x: number; y: number; t: number };
  ppf: number;
  ppfN: number;
}

/** A ridge that the plane must clear: its start, length and height. */
export interface Ridge {
  x0: number;
  W: number;
  H: number;
}

/** The final camera: its ridge, and height, speed and zoom at its start. */
export interface FinalCamera extends Ridge {
  t: number;
  h0: number;
  v0: number;
  z0: number;
}

export interface Message {
  t: number;
  dur: number;
  text: string;
  col: string;
}

/** Damage points of the plane. */
export interface PlaneDamage {
  t: number;
  tip: 'sert' | 'hafif' | 'kuyruk' | 'stall';
  m: number;
}

/** How a run has ended. */
export interface CargoResult {
  ok: boolean;
  why: Failure | null;
  t: number;
  hp: number;
  inisVy: number | null;
  inisSonuc: Touchdown | null;
  copHit: number;
  copKaza: number;
  kalkisPay: number | null;
  engel: ObstacleKind | null;
  kor: number | null;
  sanal: boolean;
  test: 1;
  /** Only with a difficulty. */
  zor?: Difficulty;
  puan?: number;
  yildiz?: number;
}

/** Where a police car is to go: its lane and its speed, as far as they are ruled. */
export interface PoliceTarget {
  lnT?: number;
  vT?: number;
}

/** The stall warning. */
export interface WarningHorn {
  o: OscillatorNode[];
  g: GainNode;
}

/** The weather of a run. */
export interface CargoWeather {
  id: 'acik' | 'gece' | 'firtina';
  gece: boolean;
  yag: boolean;
  /** Whether it was night before. */
  nOnce: boolean;
  /** Seconds since the lightning began (−1 none), to the next, and to the thunder (−99 none); its bolt and strength. */
  flA: number;
  nxt: number;
  thT: number;
  bolt: [x: number, y: number][] | null;
  kuvvet: number;
  rain: Float32Array | null;
  rN: number;
  spl: Float32Array | null;
}
