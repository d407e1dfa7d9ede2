/*
 * A plain table, looked up by car and mode and laid over a copy of the synthesiser's profile. A
 * car's `hepsi` fields are merged with those of the mode; where both name a field, the mode's
 * value replaces the other whole, nulls included. A car or mode without an entry adds no change.
 */
import type { Patch } from './patch';

/**
 * Places that are null or past a list's end keep the profile's own number: `burn` changes the
 * fourth to sixth and leaves the first three.
 */
const DARK_NOISES: Patch = { burn: [null, null, null, 600, 0.12, 300], mech: [0.005, 0.012, 1300, 0.18] };

/** What the hybrid modes change in a car's synthesiser: in one mode, or in all (hepsi). */
export const __HB_PROF: Readonly<Partial<Record<string, Partial<Record<string, Patch>>>>> = {
  c8z06: { hepsi: DARK_NOISES },
  mustanggt: { hepsi: DARK_NOISES },
  w124: {
    hepsi: {
      mech: [0.0045, 0.008, 1500, 0.12, 0.9],
      jitter: 0.012,
      evenness: 0.94,
      drive: [null, 1.35],
      burn: [null, null, null, null, null, null, 0.5],
    },
  },
  gt500_20: { hepsi: { blw: [0, 0.006, 650, 250, 0.2] } },
  gt500_67: { hepsi: { formants: [null, null, null, null, null, 1.1], burn: [0.012, null, 0.012], mech: [0.006] } },
  passat: {
    h6: {
      burn: [0.006, 0.004, 0.01, 420, 0.06, 150, 0.05],
      mech: [0.005, 0.008, 1200],
      formants: [230, 1.8, 7, 1300, 1, 2],
      drive: [null, 1.3],
      idle: [0.006],
      jitter: 0.01,
    },
  },
  scirocco: {
    h6: { burn: [0.009, null, 0.012, 480, 0.08, 200, 0.3], mech: [0.006, 0.01], res: { hiss: [0.015], burble: [0.25] }, idle: [0.004] },
  },
  i20n: {
    h6: { burn: [0.009, null, 0.008, 500, 0.08, 200, 0.3], mech: [0.006, 0.01], res: { hiss: [0.015], burble: [0.15] }, idle: [0.004] },
  },
  superbird70: { h7: { mech: [0.004, 0.014] } },
  transam77: { h7: { mech: [0.005, 0.016] } },
  chevelle70: { h7: { mech: [0.002, 0.016] } },
};
