import type { Hertz, Seconds } from '../../nodes';
import type { Compression } from '../filters';

/** One hybrid mode for one car. Levels are dB; G, L and R mark what is added at full throttle, load and speed. */
export interface HybridSettings {
  /** The synthesiser above the crossover, and what is added at idle (rölanti). */
  o: number;
  oRol: number;
  oG: number;
  oR: number;
  /** The loops below it, against what the synthesiser had there; and what is added at idle. */
  low: number;
  lowG: number;
  lowL: number;
  lowR: number;
  rolL: number;
  /** Their torque band and the exponent of its throttle, and their texture (doku) band, against the synthesiser. */
  tork: number;
  torkP: number;
  doku: number;
  /** What the texture band adds at idle: valves, injectors and belt, which are all that a phone plays of a slow engine. */
  dRol: number;
  /** How deeply their envelope moves the synthesiser, 0 to 0.8. */
  env: number;
  /** Of the whole with closed (kapalı) throttle: the bangs after a lift must stand out. */
  kapali: number;
  /** The last stage is the speaker chain, or else the limiter; the drive into each, and the trim after it (çıkış). */
  spk: boolean;
  spkG: number;
  limG: number;
  cikis: number;
  /** The part of the way between two nodes in which both sound. */
  xf: readonly [start: number, width: number];

  /** A low-pass, peaks of the body (gövde) and a compressor that fills (dolgu) the gaps, on the whole. */
  lp?: Hertz;
  govde?: readonly (readonly [hz: Hertz, db: number, q: number])[];
  dolgu?: { esik: number; oran: number; diz?: number; atak?: Seconds; birak?: Seconds; kaz: number };
  /** The lope's depth (0 to 0.6), the share of the speed range at which it is gone, and its step from cycle to cycle. */
  lope: number;
  lopeR: number;
  lopeC: number;
  /** Its rate's jitter, and its rate in engine cycles. */
  lopeJ: number;
  lopeK: number;
}

/** A band at this level or below is not built. */
export const NO_BAND = -90;
export const CROSSOVER: Hertz = 300;

const h1: HybridSettings = {
  ...{ o: 0, oRol: -5, oG: 0, oR: 0 },
  ...{ low: 3, lowG: 2, lowL: 2, lowR: -2, rolL: -2 },
  ...{ tork: -99, torkP: 1.3, doku: -99, dRol: -99, env: 0, kapali: -3 },
  ...{ spk: false, spkG: 1, limG: 0, cikis: 0, xf: [0.35, 0.3] },
  ...{ lope: 0, lopeR: 0.3, lopeC: 0, lopeJ: 0.08, lopeK: 1 },
};
const h2 = { ...h1, tork: 0 };
const h3 = { ...h1, low: 1, tork: -5, doku: -18, env: 0.45 };
const [h6, h4, h5] = [h1, h2, h3].map((mode) => ({ ...mode, spk: true }));

/** Each mode before a car's own changes. */
export const PAR: Readonly<Record<string, HybridSettings>> = { h1, h2, h3, h4, h5, h6, h7: h4, h8: h4, h8a: h4, h8b: h4, h8c: h4 };

const H8_BASE = ['h2', 'h4', 'h8'];

/** The base (taban) modes, whose changes for a car a mode takes before its own. */
export const TABAN: Readonly<Partial<Record<string, readonly string[]>>> = {
  h4: ['h2'],
  h5: ['h3'],
  h6: ['h1', 'h4'],
  h7: ['h2', 'h4'],
  h8: ['h2', 'h4'],
  h8a: H8_BASE,
  h8b: H8_BASE,
  h8c: H8_BASE,
};

/** The loudest that the synthesiser's volume gets. Scaled by it, a compressor sees the level that will be heard. */
export const FULL_VOLUME = 0.19;

const LIMITER: Compression = [-6, 20, 0, 0.001, 0.06];

/** The speaker chain trades the bass that a phone cannot play for its harmonics. */
export const SPK = {
  hp: 140,
  hpQ: -3.0103,
  /** The bass below `harmLp` is rectified, and what that gives between `harmHp` and `harmUst` is added. */
  harmLp: 140,
  harmHp: 160,
  harmUst: 520,
  /** How strongly, and the share of that at closed throttle. */
  harmK: 2,
  harmRol: 0.2,
  compressors: [[-10, 1.6, 8, 0.008, 0.2], LIMITER] satisfies Compression[],
  cikis: 0,
};

/** The limiter stage of the hybrid modes that have no speaker chain. */
export const LIM = { compressors: [LIMITER], cikis: -1.5 };
