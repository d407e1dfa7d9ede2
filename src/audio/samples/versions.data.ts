// A version (sürüm) is a way of recording and playing a bank.
import type { FilterRow } from './filters';
import { words } from './keys';

type ByEngine<T> = Readonly<Partial<Record<string, T>>>;

export interface Version {
  /** The output level by engine, for all others, and the factor on a car's own level. */
  seviye: ByEngine<number>;
  seviyeVar?: number;
  seviyeK: number;
  /** How much louder the top speed is than the lowest, dB. */
  devDb: number;
  /** The idle loop stands for the game's idle speed. */
  esle: boolean;
  /** All loops are brought to one level. */
  norm: boolean;
  /** Levels of the closed loops and of the idle loop by engine, and for all others, dB. */
  kapaliDb: ByEngine<number>;
  kapaliVar?: number;
  rolantiDb: ByEngine<number>;
  rolantiVar?: number;
  /** Filters by engine, and for all others. */
  eq?: ByEngine<readonly FilterRow[]>;
  eqVar?: readonly FilterRow[];

  /** Of the synthesiser: mechanics and intake fall silent (sus), and the noise of combustion (yanma) stays. */
  sus: boolean;
  yanma: boolean;
  /** Factors on its intake (emme) and on its air (hava). */
  emmeK: number;
  havaK: number;
  /** The share of its tone that returns at middling speeds. */
  hibrit: number;
  /** Its pops are made fuller. */
  pop: boolean;

  /** The player, where it is not the two-node one: one loop at a time, the same with a clean bank, a family bank. */
  v7?: true;
  v7t?: true;
  gk?: true;
}

/** The filters of a car's character. */
export const KARAKTER_EQ: Readonly<Record<'acik' | 'koyu', readonly FilterRow[]>> = {
  acik: [['peaking', 2200, 0.8, 3]],
  koyu: [
    ['highshelf', 2500, 0.7, -3.5],
    ['lowshelf', 150, 0.7, 1.5],
  ],
};

const LEVELS = { seviye: {}, seviyeK: 1, devDb: 10, esle: true, norm: true, kapaliDb: {}, rolantiDb: {} };
const PLAIN: Version = { ...LEVELS, sus: true, yanma: false, emmeK: 1, havaK: 0.3, hibrit: 0, pop: true };
const OVER_NOISES = { sus: false, yanma: true, havaK: 1 };
const ONE_LOOP = { devDb: 0, norm: false, kapaliVar: 0, rolantiVar: 0 };

const carBank = (level: number): Version => ({
  ...PLAIN,
  seviye: { A_SAHIN: level, A_HONDA: level },
  seviyeVar: level,
  kapaliVar: -2,
  rolantiVar: -1,
});
const v7: Version = { ...PLAIN, ...OVER_NOISES, ...ONE_LOOP, seviyeVar: 0.3, v7: true };

/** The versions of the shared engines. Of all these only "v5e" has a bank. */
export const SIRA = words('v4e v5e v4f v4a v4b v4c v4d v3 v2 v0');
/** The versions of the family engines. */
export const AILE_SIRA = words('ae a5 aa ak');

/** The settings of every version. */
export const SURUM: Readonly<Record<string, Version>> = {
  ...Object.fromEntries([...SIRA, ...AILE_SIRA].map((version) => [version, PLAIN])),
  ak: { ...PLAIN, eqVar: KARAKTER_EQ.koyu },
  a6a: carBank(0.16),
  a6b: { ...carBank(0.16), ...OVER_NOISES, emmeK: 0.7 },
  a6c: { ...carBank(0.13), ...OVER_NOISES, seviyeK: 0.85, emmeK: 1.33, hibrit: 0.5 },
  v5e: {
    ...PLAIN,
    seviye: { rs6: 0.252, camaro69: 0.296, demon170: 0.282 },
    kapaliDb: { rs6: -5, camaro69: -2, demon170: -2 },
    rolantiDb: { rs6: 0, camaro69: -1.5, demon170: -1.5 },
  },
  v7,
  v7t: { ...v7, v7t: true },
  gk: { ...PLAIN, ...ONE_LOOP, seviyeVar: 0.5, esle: false, gk: true },
};
