/**
 * Every number that shapes the cargo mission. Read it live: the fugitive series overwrites some for one level. Speeds
 * are m/s, distances metres, times seconds, and the plane's angles degrees.
 */

const KMH = 1 / 3.6;

/** For UP, T.O. and LAND. */
type ByFlaps = [up: number, takeOff: number, land: number];

// biome-ignore format: the keys of one rule share a line
const RUN = {
  /** The radio call, the escape (the plane may come from the share `kacisMinK` on), the whole run, crash and victory. */
  radioT: 3, kacisT: 65, kacisMinK: 0.6, maxT: 330, cakT: 4.5, zaferT: 8,
  startKmh: 90 * KMH, hp0: 100, lanes: 4, carLen: 4.6,
  /** Damage by a civilian. */
  civDmg: 3.5,
};

// biome-ignore format: the keys of one rule share a line
const POLICE = {
  /** When a wave comes into the escape, and its cars; the most at once; how far behind the player they appear. */
  copWave: [[0, 3], [9, 1], [18, 1], [28, 1], [41, 1], [54, 1]] as [time: number, cars: number][],
  copMax: 4, copBehind: 70,
  copVmax: 54, copAcc: 6, copDec: 9,
  /** A hit: damage, speed lost, pauses of the one car and of all, and how long it falls back. */
  copHitDmg: 4, copRamDv: 1.7, copHitCd: 3.2, copHitGlob: 2.2, copGeriT: 2.5,
  /** The player rams: his damage, the least closing speed, rams that wreck, stagger, pause, and speed that each loses. */
  playerRamDmg: 2.5, ramMin: 1.5, ramHit: 3, ramSalT: 1.1, ramVurCd: 0.8, ramCopDv: 2.2, ramOyDv: 1,
  /** Side hits: the window in car lengths, plain and while closing in; the offset (lanes) and its rate for the latter. */
  yanOran: 0.6, yanOranL: 0.85, yanLat: 0.25, yanYak: 0.3,
  /** Boxed in: below this speed, for so long, and not before. */
  pinV: 40 * KMH, pinT: 5, pinBas: 8,
  /** Aggression: its warm-up, and how fast it adapts. */
  agrIsin: 6, agrHiz: 0.5,
};

// biome-ignore format: the keys of one rule share a line
const ROAD = {
  /** The distance to the next obstacle that is accepted, at best and after a wait; how far the search looks. */
  korMin: 2350, korMax: 3000, kisaMin: 1700, bekleTavan: 10, korBak: 30_000,
  /** Lengths of virtual corridors: after a wait, on a road without obstacles, and there in a hard escape. */
  korHedef: 2600, korSanal: 5800, korSanalZor: 5200,
  /** The gap between obstacles that a map needs; the lead-in from the start, at least and for a quick map. */
  korHarita: 2400, yuvaOn: 350, yuvaHizli: 900,
};

// biome-ignore format: the keys of one rule share a line
const PLANE = {
  /** Length; main gear and the car's place in the bay, from the tail; its lane. */
  plLen: 30, plGearX: 16.2, plBay: 12, lnPl: 1,
  /** Thickness of the ramp, and how far the car's axles stand in from its ends. */
  rampaKalin: 0.3, aksPay: 0.8,
  /** The approach: height, speed, how far behind the car it begins, and the wait for the controls. */
  yakH: 120, yakV: 66.7, yakArka: 90, yakOtoT: 4.5,
  /** Thrust at rest, and the speed at which none is left; the engine's lag. */
  T0: 5, vT: 160, thrTau: 1.2,
  mu: 0.02, g: 9.81, frenA: 1.7,
  /** Lift: at `Vn` a coefficient of 1 carries the weight. */
  Vn: 60, CLa: 6, CL0: [0.2, 0.45, 0.7] as ByFlaps, CLmax: [1.1, 1.45, 1.8] as ByFlaps,
  CD0: [0.03, 0.055, 0.09] as ByFlaps, CDk: 0.05, CDgear: 0.025, CDramp: 0.025, CDstall: 0.1, CDidle: 0.018, idleThr: 0.35,
  buffetDeg: 2.5, buffetK: 0.15,
  pitchRate: 4, pitchTau: 0.35, pitchMin: -10, pitchMax: 15, tailMax: 14,
  /** A tail strike: above this pitch, on the ground or below this height; its drag. */
  tailStrikeTh: 12.5, tailH: 1.5, tailDrag: 5,
  /** The nose sinks at idle below `glideK` of the stall speed. */
  glideK: 1.35, glideStab: 0.04, idleRate: 1.2,
  gearT: 2,
  /** Sway: bank, pitch, gusts (m/s²), quick bank. */
  yalRoll: 2.4, yalPitch: 0.45, yalVy: 0.25, yalTur: 0.6,
};

// biome-ignore format: the keys of one rule share a line
const LANDING = {
  /** Sink rates above which a touchdown costs a point, is hard, and is a crash; and its other limits. */
  vySoft: 3.5, vyHasar: 7, vyCak: 10, thTouchMin: -6, vTouchMax: 90,
  vLoad: 22.2, rampT: 3.5, binisT: 2.8, binisV: 140 * KMH,
  /** The car follows: gap to the tail, top speed, closing speed and gain, hold-back, acceleration and braking. */
  gap: 6, carVmax: 180 * KMH, carRel: 16, carYak: 1, carBekle: 28, carAcc: 22, carDec: 12,
  /** Safe over an obstacle, and won. */
  hSafe: 35, hZafer: 120,
};

// biome-ignore format: the keys of one rule share a line
const PICTURE = {
  /** The camera's zoom in the air and on the road, and the height between. */
  camHava: 0.36, camYol: 0.62, camH: 18,
  /** Single clouds in the sky. */
  dunyaBulut: 0,
  /** New particles of the plane's wreck in a frame, with all effects and with few. */
  partPerFrameHi: 10, partPerFrameLo: 3,
};

export const KU_CFG = { ...RUN, ...POLICE, ...ROAD, ...PLANE, ...LANDING, ...PICTURE };

/** The finer points of the flight. */
// biome-ignore format: the keys of one rule share a line
export const KU_FIZ2 = {
  /** The longest substep and frame. */
  hMax: 1 / 120, dtMax: 0.1,
  /** The nose lifts from this share of the rotation speed on. */
  rotLo: 0.88,
  /** The elevator's authority: at least, full from this share of the stall speed on, and in a stall. */
  authMin: 0.35, authV: 0.6, stallAuth: 0.55,
  /** A stall: nose-down rate, the angles over which it deepens and after which it ends, lift lost, time to develop. */
  stallRate: 3.6, stallSpan: 8, stallRec: 1.5, clDeep: 0.65, stallPen: 0.15, stallTau: 0.6,
  CDstallK: 0.5, CDhi: 0.15, CDhiX: 0.7, CDhiCap: 0.5,
  glideDefMax: 8, idleDown: 3,
  /** The nose wheel comes down after the touchdown: its rate, and the pitch below which it slows. */
  burunIn: 4, burunInDeg: 2.5,
};

/** Slow flight: a warning below `vUy`, from where the lift fails by up to `kMax`; a crash below `vCak`, above `hMin`. */
export const KU_YAVAS = { vUy: 180 * KMH, vCak: 150 * KMH, kMax: 0.35, hMin: 2 };

/** The mountain's place: the key of the choice, how much nearer it is when hard, and the nearest. */
export const KU_MZ = { anahtar: 'zq_kargo_mz', fark: 2500, alt: 4000 } as const;

/** The artificial horizon's lag and limits. */
export const KU_AI = { tau: 0.12, pitchMax: 40, rollMax: 75 };
