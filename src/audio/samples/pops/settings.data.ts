import type { Compression } from '../filters';

type Range = readonly [least: number, most: number];

export const POP = {
  /** From this share of the red line on (eşik: threshold) a lift gives a whole salvo; below `alt` nothing. */
  esik: 0.6,
  alt: 0.42,
  /** The level of the main (ana) bang. */
  ana: 1,
  /** The pops after it: their number, how long they last (s), their levels, and the gaps between them (s). */
  bN: [4, 8] as Range,
  bSure: [0.3, 0.9] as Range,
  bA: [0.14, 0.34] as Range,
  bAra: [0.045, 0.16] as Range,
  /** More throttle cuts (kes) a salvo short. */
  kes: 0.3,

  /** In the pop voice: the least low-pass and thump, Hz, and the factor on its blast. */
  lp: 900,
  dHz: 190,
  ampK: 1.15,
  /** How far the engine steps back for a pop where the profile says nothing, and how soon it is back. */
  duk: 0.45,
  dukT: 0.05,

  /** The pop chain: gain (dB), high-pass, peak and limiter. */
  pre: -2,
  hp: 130,
  pk: { hz: 320, db: 3, q: 1 },
  lim: [-9, 12, 2, 0.0008, 0.08] as Compression,

  /** How much of a pop goes into a tunnel's echo, and the same on a device of the low (düşük) audio class. */
  tunel: 1.1,
  tunelD: 0.55,
};

export type PopSettings = typeof POP;
