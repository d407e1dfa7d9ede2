/** The exhaust's mouth in car units by exhaust level, for a car that has no outlet of its own. */
// biome-ignore format: a table
export const EXH_PTS = [[2, 42.5], [-1.5, 41.5], [-1.5, 0], [-2.5, 41]] as const;

/** Lorries (tır) in the traffic. */
export const TIR_TRF = {
  on: true,
  /** The chance that a new car is a lorry: in free (serbest) driving, and in career levels. */
  serbest: 0.16,
  sp: 0.07,
  /** Their least cruising speed and its spread, km/h. */
  vMin: 62,
  vAra: 22,
  /** The chance of a box van (kamyon) rather than a tractor and trailer. */
  kamyonP: 0.45,
  /** Seconds that a car waits behind one before it overtakes (solla), and the lanes per second at which it pulls out. */
  sollaBekle: 1.4,
  sollaHiz: 1.6,
};

/** Cab colours (renk) as turns of the blue cab's hue, in degrees; -1 is grey-white. */
export const TIR_RENK = [0, 145, 265, -1] as const;
/** The colours of a box van's body (kasa). */
export const KAMYON_KASA = ['#e6e9ec', '#a8322f', '#2f6a4d', '#c9ced4', '#35557d'] as const;
/** The turning rim's (jant) radius as a share of the tyre's. */
export const TIR_JANT = 0.64;
/** The lorries' folder among the pictures. */
export const TIR_AST = 'tir/';
