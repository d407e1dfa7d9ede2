/** How the plane's engines are matched in tone. Gains are dB; `sub`, `isl` and `trim` are factors. */
export const KU_MOTOR_EQ = {
  /** Peaks at 55 Hz, and at two and three times the blades' passing. */
  gum: -7,
  h2: 11,
  h3: 5,
  /** Shelves from 750 and 5200 Hz up. */
  ust: 5,
  yuk: 9,
  /** The tones below the blades, the whistle, and the whole. */
  sub: 0.4,
  isl: 0.1,
  trim: 0.9,
  /** What reaches the listener from right beside the plane, Hz. */
  lp: 11000,
};
