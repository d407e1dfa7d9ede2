/** How a clean bank is levelled and played. */
export const CLEAN = {
  /** How far below the top node the lowest speed lies, dB, and the exponent of the rise between them. */
  R: 10,
  gamma: 0.35,
  /** The same for the idle loop. */
  rolR: 11,
  /** The share that is kept of the recorded drop from an open loop to its closed one, and its bounds, dB. */
  kcK: 0.5,
  kcMin: 3,
  kcMax: 9,
  /** What a lift takes away besides, for the sake of its bangs, dB. */
  kapali: -12,
  /** The low-pass at closed and at full throttle, Hz. */
  gazLp: [3000, 12000] as const,
  seviye: 0.524,
  /** Its loops are converted to twice their sample rate. */
  ust2: true,
};
