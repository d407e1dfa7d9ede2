/** Every number of the fugitive series' own rules. Distances are metres, speeds m/s, times seconds, widths lanes. */

const KMH = 1 / 3.6;

type Range = readonly [from: number, to: number];

/** The one catch rule: slower than `v` with a police car this near for `t`. */
// biome-ignore format: the keys of one rule share a line
export const KC_YAK = {
  v: 50 * KMH, t: 5,
  /** Without the danger the count is kept for so long. */
  hist: 0.3,
  /** Along the road in car lengths, and across it. */
  boy: 1.5, serit: 1.25,
};

/** What a level changes of the mission's settings. */
export const KC_AYAR = {
  /** No plane comes, and the radio call is short. */
  kacisMinK: 99,
  radioT: 2,
  /** The time limit. */
  maxT: (kacisT: number): number => 3 * kacisT + 60,
  /** Dense traffic: a factor on its spacing, and more cars. */
  yogun: { gapK: 0.62, cap: 2 },
};

/** Civilians make way. */
// biome-ignore format: the keys of one rule share a line
export const KC_YV = {
  /** Handled this near to the player. */
  menzil: 300,
  /** They see a police car that closes by more than `kapanma` from this far back, by the seconds to the contact. */
  mesafe: 60, ttc: 2.6, mesafeMax: 150, kapanma: 1,
  dly: [0.4, 0.8] as Range, unut: 0.5,
  /** The lane change, and the pause after it. */
  hiz: 2.1, bekle: 5,
  /** Slowing down instead: share of the cruise speed, least speed, braking. */
  yavasK: 0.8, yavasV: 6, yavasA: 3,
  /** Room in the new lane: ahead, behind, and behind to a police car; and more for each m/s of closing speed. */
  onG: 20, arkaG: 14, arkaPolis: 32, ttcW: 1.5, ttcP: 0.8,
  /** The player's own room: ahead, behind, and more for each m/s; his lane, in which nobody brakes before him. */
  oyOn: 16, oyArka: 14, oyK: 2.5, oyArkaSerit: 50,
  /** Held up by him for so long, they go back. */
  dondur: 1.5,
  /** They change their mind so often. */
  vazgec: 3,
};

/** The headlight flash. */
// biome-ignore format: the keys of one rule share a line
export const KC_SEL = {
  menzil: 70, cd: 0.35,
  /** The civilian swerves after `gecik`; the police don't see him until `kor` after that. */
  gecik: 1, hiz: 2.4, kor: 3, unut: 3,
  /** Room for the swerve: to the player and to other civilians, ahead and behind. */
  oyOn: 10, oyArka: 8, sivOn: 9, sivArka: 7,
};

/** A horn that is held for so long flashes too. */
export const KC_KORNA = { uzun: 0.6 };

/** How the police spread over the lanes: within `pencere`, from so far behind the player, and away from wrecks ahead. */
export const KC_FM = { pencere: 40, arka: 14, enkazMes: 55, sivil: 30 };

/** Police cars keep so far from civilians: across, along in car lengths; and the rate at which they are pushed. */
export const KC_SA = { yan: 0.62, boy: 1, hiz: 4 };

/** A player whose car is beaten rolls over, where it would only slow down. */
export const KC_TK = { on: false };

/** Police crashes. */
// biome-ignore format: the keys of one rule share a line
export const KC_KZ = {
  maxW: 8,
  /** The 3D context is looked after so often, and the police cars' renderer gets so many more tries. */
  glOnarT: 1.5, plDene: 3,
  /** A bump from behind: pitch, jolt, shake; the pause between two, and the least difference in speed. */
  arka: { pit: 0.34, jolt: 0.3, shk: 0.45, cd: 0.7, minDv: 1 },
  /** Harder hits: their chance; from the side by a van; and at the front, above `vMin`, at least fast enough to flip. */
  cesit: {
    p: 0.9, kama: [0.9, 1] as Range, dvz: [10, 15] as Range, mS: [5000, 8000] as Range,
    ond: [1.3, 1.55] as Range, vMin: 20, dik: 47,
  },
};

/** How the police attack here, in place of the mission's values. */
// biome-ignore format: the keys of one rule share a line
export const KC_AGR = {
  fren: { b0: 0.92, b1: 1, bmax: 12.5, ramp: 0.06, sure: 1.9, oneMax: 18, ilkSn: 2, bekle: [0.7, 1.4] as [number, number] },
  /** A factor on the pauses between attacks. */
  atkK: 0.6,
  /** Tyre smoke comes so often, with all effects and with few. */
  dumanHi: 0.05, dumanLo: 0.12,
};

/** A police car that is hit for the first time staggers. */
// biome-ignore format: the keys of one rule share a line
export const KC_SDL = {
  /** From the side always below this speed, and with this chance above it. */
  yavasV: 80 * KMH, pHiz: 0.45,
  T: 1.5, tau: 0.55, kay: 0.35, kayT: 0.35, wobLn: 0.18,
  dec: 4, vMinK: 0.8,
  /** The 3D yaw for a unit of swing. */
  ry3: 1.5,
};
