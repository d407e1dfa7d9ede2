/** How police cars crash. Pairs are ranges to draw from; heights and sizes are mesh units, times seconds. */

import type { Tumble } from '../state';

export const KU_PL_CFG = {
  /** The road with its shoulders, in lanes. */
  lnMin: -0.4,
  lnMax: 3.4,
  /** Gravity, the factor on it for flying parts, and the metres in a mesh unit. */
  g: 9.81,
  gk: 1.35,
  ort: 2.42,
  /** The road's friction, m/s². */
  mu: 8,
  /** The most wrecks and loose parts at a time; a mission may raise the first. */
  maxW: 3,
  maxDeb: 30,
  /** Police cars in the traffic are drawn this much larger than their side picture. */
  ts0: 1.15,
  /** From the mesh's origin to the ground between the axles. */
  X0: 0.0525,
  Y0: 0.3077,
  /** Half the body's length, height and width, and the height of its pivot. */
  ham: [0.95, 0.3, 0.41],
  pivY: 0.3,
  /** The radius on which a loose part lies. */
  mat: { tek: 0.135, kaput: 0.12, tampon: 0.13, kapi: 0.16, bar: 0.07 },
  /** A loose part's life, and the end of it in which it fades. */
  omur: [9, 12] as const,
  sonum: 0.8,
};

/** Mesh units a second, each second. */
export const PART_GRAVITY = (KU_PL_CFG.g * KU_PL_CFG.gk) / KU_PL_CFG.ort;
export const WHEELBASE = 1.115;

/** A crash rolls within the lane and ends in a fireball. */
export const KU_KAZA = {
  /** The skid before it: its time, how many lanes it slides, its smoke; the glass and dust at its end. */
  skid: [0.75, 1.05],
  kayD: 0.8,
  duman: 1.2,
  cam: 10,
  toz: 8,
  shk: 1.25,
  /** A factor on every tumble's time, its rolls, and the lanes that it drifts in one. */
  Tk: 1,
  takla: 2,
  rolKay: 0.14,
  /** The spin before a roll: its time, its yaw, and the yaw that the roll heads for. */
  spinT: 0.95,
  spinRy: 1.75,
  spinRyS: 2.6,
  /** The fireball: its size, the share of the tumble after which it comes, second blast, shock ring, darkness. */
  patla: 1.75,
  patlaGec: 0.9,
  ikinci: true,
  halka: true,
  koyu: 0.9,
  /** The parts that it tears off, as usual and with the fewest effects. */
  parcaHi: [7, 9],
  parcaLo: [3, 4],
} as const;

export const KU_KAZA_TIP = {
  /** Each tumble's chance, and that after a hit from the side. */
  chances: [
    ['duz', 0.24, 0.12],
    ['spin', 0.2, 0.5],
    ['dik', 0.22, 0.14],
    ['burun', 0.16, 0.1],
    ['tirbuson', 0.18, 0.14],
  ] satisfies [Tumble, number, number][],
  /** Flips: how many, the time of one, and the share of a roll's drift; the time to tip over the nose. */
  dikN: [1, 2],
  dikT: 0.78,
  dikKay: 0.3,
  burunT: 1.25,
  /** A corkscrew's rolls and yaw. */
  tirN: 2,
  tirRy: 1.15,
} as const;

/** A car that something falls on. */
export const YK_EZ = {
  on: true,
  /** It is squashed to this height within this time, and springs back to `ezSon`: frequency and decay. */
  ez0: 0.6,
  ezT: 0.07,
  ezSon: 0.8,
  yayW: 21,
  yayK: 6.5,
  /** Its hop, and what a bounce keeps. */
  hop: 0.22,
  sekme: 0.3,
  /** The lanes that it is pushed, and how fast; its greatest and its last lean, its greatest yaw, its top speed. */
  itme: [0.35, 0.6],
  itmeK: 6,
  tilt: 0.42,
  tiltSon: 0.1,
  yaw: 0.35,
  vx: 1.6,
  /** The parts that fly: how many, their life, how hard, and how fast sideways. */
  parcaHi: [6, 8],
  parcaLo: [4, 4],
  omur: [2.2, 3.2],
  g: 0.85,
  vz: 1.4,
  /** Sparks and dust, and for how long it smokes. */
  kiv: 7,
  toz: 5,
  dumanSn: 1.4,
} as const;

/** The most particles of fire, as usual and with the fewest effects, and the wind in m/s. */
export const KU_PL_ATES = { capHi: 190, capLo: 60, ruzgar: -2.2 };
