/** How the police of the escape drive, attack and shoot. Distances are metres, speeds m/s, times seconds. */

import type { Difficulty, DifficultyRow } from './types';

const KMH = 1 / 3.6;

type Range = [from: number, to: number];
type ByDifficulty<T> = Record<Difficulty, T>;

export const KU_ZOR: ByDifficulty<DifficultyRow> = {
  kolay: { ad: 'KOLAY', cops: 3, spd: 1.1, dmg: 0.15, pin: 4 },
  zor: { ad: 'ZOR', cops: 3, spd: 1.1, dmg: 0.3, pin: 2 },
};

// biome-ignore format: the keys of one rule share a line
export const KU_ISI = {
  /** A factor on the wait between attacks. */
  atkK: { kolay: 1.3, zor: 0.6 } as ByDifficulty<number>,
  /** Near misses: seconds won, least speed, and distances in lanes. */
  nmSn: 1, nmV: 25, nmMin: 0.55, nmMax: 0.95,
  /** A perfect gear change: power and duration. */
  kusursuzMul: 1.15, kusursuzT: 1.1,
  /** The final squeeze: length, the clutch command's lead, the cost of a miss in time and speed, and the clutch's limit. */
  finSn: 10, finKomutSn: 1, finGeri: 3, finHiz: 0.35, finDeb: 0.25,
  /** The wait for a car lost to traffic; the health that the damages are shares of. */
  judoBekle: 5, vurusHP: 100,
  /** Barricades: switched off; their times, of which the easy escape has the first and the hard one the rest. */
  barOn: 0, barAra: [15, 12, 26], barMes: 160,
  /** What the cars are good for, by number. */
  tipler: [0, 1, 2, 0, 1, 2, 0, 1] as (0 | 1 | 2 | 3)[],
};

/** Slower than this the player stands; one of them so near holds him then, in car lengths and lanes. */
export const KU_DUR = { v: 0.6, boy: 3, serit: 1.75 };

/** Damage points of the plane, and the most that earn three and two stars. */
export const KU_PUAN = { sert: 4, hafif: 1, kuyruk: 2, stall: 3, yildiz3: 1, yildiz2: 4 };

/** The attack on the player's front. */
// biome-ignore format: the keys of one rule share a line
export const KU_ON = {
  /** Where the attacker lines up, and how exactly (metres, lanes); he enters the lane from `girSn` ahead on. */
  gap: 10, gapTol: 2.5, serTol: 0.4, girSn: 16,
  /** Time in line, and of the warning. */
  hizaSn: 0.12, tel: 0.12,
  /** His brakes: rise, strength at first and then, as shares of `bmax`, and the longest braking. */
  ramp: 0.1, b0: 0.75, b1: 0.95, bmax: 9, sure: 1.7,
  /** The wait between two attacks, none before, and the longest attempt. */
  bekle: [1.2, 2.2] as Range, ilkSn: 3, oneMax: 14,
};

export type AttackSettings = typeof KU_ON;

/** Avoiding civilians. */
// biome-ignore format: the keys of one rule share a line
export const KU_KACIN = {
  on: 1, bakMin: 12, bakMax: 46, bakK: 2.4, tol: 0.6,
  /** Reaction time, and the chance to notice a civilian at all. */
  tepki: 0.28, dikkat: 0.82,
  /** A lane is free with so much room behind, and this factor on the look-ahead; the gap behind a civilian. */
  arka: 9, onBos: 1.15, takip: 7, lcCd: 0.9,
  /** A car that something is about to fall on keeps its speed to this share. */
  kilit: 0.08,
};

interface HarpoonTiming {
  /** The first attempt, and the pause between two. */
  ilk: number;
  ara: number;
  /** The warning, the pull (m/s²), and the countdown to the catch. */
  tel: number;
  dec: number;
  yak: number;
}

/** The harpoon. */
// biome-ignore format: the keys of one rule share a line
export const KU_EMP = {
  kolay: { ilk: 6, ara: 9, tel: 0.6, dec: 4.4, yak: 4 } as HarpoonTiming,
  zor: { ilk: 7, ara: 9, tel: 0.4, dec: 5.5, yak: 3 } as HarpoonTiming,
  /** The speed below which the player is being caught. */
  yakV: 70 * KMH,
  /** The shooter: the player's lead at which it warns, the gap that it keeps, its longest approach, and its lane's tolerance. */
  menz: [5, 12] as Range, yakGap: 7, yakSure: 6, seritTol: 0.5,
  uc: 0.28, minV: 14,
  /** A dodge is judged over `pencere`: lanes moved, lanes from the aim, braking and acceleration. */
  pencere: 0.4, dodge: { serit: 0.35, ses: 0.5, fren: 7, gaz: 8 },
  /** The least share of the pull, however well the player fights it. */
  ikK: 0.3,
  iskaSn: 0.9, sonSn: 0.6,
  /** The pull grows after so many seconds; its factors. */
  esik: [2, 4], kademeK: [0.6, 1, 1.4],
};

interface CutTiming {
  /** The cursor's period; half-widths of the green and of the perfect zone. */
  T: number;
  yesil: number;
  mukem: number;
  /** Progress of a good cut, what a perfect one adds, and the pause after a miss. */
  adim: number;
  bonus: number;
  cd: number;
}

/** Cutting the cable. */
export const KU_EMP_KES = {
  kolay: { T: 2.8, yesil: 0.34, mukem: 0.16, adim: 0.5, bonus: 0.15, cd: 0.3 } as CutTiming,
  zor: { T: 2.3, yesil: 0.28, mukem: 0.12, adim: 0.36, bonus: 0.12, cd: 0.45 } as CutTiming,
  tutMax: 4.5,
};
