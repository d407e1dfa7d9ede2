/** Every number of what falls beside the road. Distances are metres, speeds m/s, times seconds. */

import type { StructureKind, StructureName } from './types';

const KMH = 1 / 3.6;

const TWO_FAR_LANES = [2, 3] as const;
const THREE_FAR_LANES = [1, 3] as const;

// biome-ignore format: a table
export const YK_TUR: Readonly<Record<StructureName, StructureKind>> = {
  Y1: { sr: TWO_FAR_LANES, uz: 24, tF: 1, tI: 0.7, kenar: 3, h: null, patla: true, kaygan: 0, isaret: [1.6, 4.7] },
  Y1B: { sr: TWO_FAR_LANES, uz: 24, tF: 1, tI: 0.62, kenar: 3, h: null, patla: true, kaygan: 0, isaret: [1.6, 4.45] },
  Y2: {
    sr: TWO_FAR_LANES, uz: 18, tF: 1, tI: 0.7, kenar: 3, h: null, patla: true, kaygan: 3.5, isaret: [18.5, 6.5],
    vur: [14, 27], dx: 11, su: true,
  },
  Y3: { sr: THREE_FAR_LANES, uz: 12, tF: 1, tI: 0.6, kenar: 3, h: null, patla: true, kaygan: 0, kapali: true },
  Y4: { sr: THREE_FAR_LANES, uz: 30, tF: 0.9, tI: 0.5, kenar: 3, h: ['eu3d', 'jp3d'], patla: true, kaygan: 0, kapali: true },
  Y5: { sr: [0, 2], uz: 16, tF: 0.8, tI: 0.45, kenar: 0, h: ['jp3d', 'bogaz3d'], patla: true, kaygan: 0, kapali: true },
};

// biome-ignore format: the keys of one rule share a line
export const YK_CFG = {
  /** Set up so far ahead of the player; on the way to it a sign, and the warning over the road. */
  onMes: 320, totemMes: 200, uyariMes: 200,
  /** The trigger: least speed; from so far before the start, or so long before the player has passed; until its end. */
  vMin: 40 * KMH, tetikOn: 2, tetikSn: 0.6, kacirMes: 8, tetikSon: 4, kenarTol: 0.9,
  /** How far under it a car must be for a hit: foreseen, and real. */
  marj: 2, vurMarj: 0.3,
  /** It waits so long for a player who is in the way. */
  bekleMax: 3.2,
  /** Each hit shortens the escape. */
  bonusSn: 3,
  parcaMax: 24,
  /** The wreck lies for so long: without hits, and with them. */
  enkazSn: 6, enkazIsabetSn: 9,
  /** What is hit still rolls this fast. */
  durV: 1.2,
};

/** A search for a place: the step, the tries, the free road before and after, and its distance from a no-go zone. */
export const PLACES = { step: 60, tries: 40, before: 10, after: 40, margin: 30 };

/**
 * When it is brought down: it hits the road between `dMin` and `dHedef` after the player's nose has passed its end, or
 * with `temas` its marked column. It waits for more police cars, as far as `bak` ahead tells.
 */
export const YK_ZAM = {
  dMin: 0.12,
  bak: 0.05,
  tur: { Y1: { dHedef: 0.35 }, Y1B: { dHedef: 0.35 }, Y2: { dHedef: 0.5, temas: true } } as Partial<Record<StructureName, { dHedef: number; temas?: true }>>,
};

/** The pocket: how far it reaches before and after the structure, its ramps, and the trigger's tolerance in lanes. */
export const YK_CEP = { once: 80, sonra: 80, rampa: 22, tol: 0.6 };

/** The nearest police cars are held behind the player: gaps, correction, its limit, his least speed, their reach. */
export const KC_YG = { hedef: [6.5, 9], k: 0.9, dv: 6, vMin: 55 * KMH, ara: 40 };

/** Explosions: the delay of the first car and between cars, the fireball's life, the fire's, and its flames' pause. */
export const YK_PAT = { gecik: 0.12, sonraki: 0.1, fbSn: 1.8, yanginSn: 4, yanginAra: 0.09, most: 4 };

/** The slow-motion scene, in real time. */
// biome-ignore format: the keys of one rule share a line
export const YK_SIN = {
  T: 3.6, gir: 0.3, cik: 0.3, slow: 0.4,
  /** The zoom on one police car, and on more. */
  zoom1: 1.3, zoom2: 1.1,
  /** How far the camera looks back: its limits, its start, and the design units that it keeps from the road's end. */
  panMin: 8, panMax: 30, panM: 16, solPay: 24,
  /** So much further, or what falls on them would be cut off by the edge of the picture. */
  panPay: 5,
  /** Factors on the engine, on crashes and on the sirens. */
  motorK: 0.5, kazaK: 0.8, sirenK: 0.5,
};

/** A wet road: a skid's time, what it leaves of the speed, its drift in lanes, and how far the water reaches. */
export const YK_KAY = { tut: 0.6, hiz: 0.85, yan: 0.6 / 3.5, pay: 3 };

/** The water of a burst tank. Its radius is metres along the road, and lanes across it. */
// biome-ignore format: the keys of one rule share a line
export const YK_SU = {
  rm0: 3.5, rmMax: 14, rl0: 0.5, rlMax: 1.25, tYay: 1,
  /** When film, stain and foam are gone. */
  film: 6, islak: 14, kopuk: 1.5,
  damla: 26, damlaLo: 8, g: 9.8,
};

/** The shares of the fall at which the strips' frames show it. */
export const YK_KT = [0, 0.1, 0.2, 0.34, 0.46, 0.58, 0.7, 0.84, 1] as const;
