import { numbered, single } from '../routes/layers';

/** The USA's layers with their parallax and their baseline. U is far ("uzak"), O middle ("orta"), Y near ("yakın"). */
export const US_LAYERS = {
  sfU: numbered('sfU', 1, 0.05, 2),
  /** The Golden Gate from afar. */
  ggUz: single('ggUz', 0.035, 8),
  sfO: numbered('sfO', 2, 0.16, 0),
  sfY: numbered('sfY', 3, 0.45, -24),
  /** The shores of the bay. */
  ggK: numbered('ggK', 3, 0.06, 0),
  colU: numbered('colU', 1, 0.03, 1),
  colO: numbered('colO', 2, 0.18, 2),
  laU: numbered('laU', 1, 0.035, 3),
  /** The letters on the hill, downtown, and the interchange. */
  hwd: single('hwd', 0.045, 4),
  ladt: single('ladt', 0.1, 3),
  kavsak: single('kavsak', 0.3, -1),
  laO: numbered('laO', 2, 0.16, 1),
  laY: numbered('laY', 3, 0.45, -14),
  krsU: numbered('krsU', 1, 0.03, 1),
  krsO: numbered('krsO', 1, 0.18, 2),
  nyU: numbered('nyU', 1, 0.04, 2),
  /** The Brooklyn Bridge. */
  bk: single('bk', 0.12, 3),
  nyO: numbered('nyO', 1, 0.16, 0),
  nyY: numbered('nyY', 2, 0.45, -14),

  // These have no pictures yet: the waterfront at the end of San Francisco, and the headland, which is on no route.
  sfP: numbered('sfP', 2, 0.16, 0),
  mrU: numbered('mrU', 1, 0.035, 24),
  mrO: numbered('mrO', 2, 0.2, 12),
  ggArka: single('ggArka', 0.05, -12),
};

/** Where the landmarks pass the car, m from their region's start; the far Golden Gate, m before its region's end. */
export const US_LA_M = { hwd: 1300, ladt: 850, kavsak: 1900 };
export const US_NY_M = { bk: 700 };
export const US_ARKA_M = 350;
export const US_GGUZ_M = 250;
/** San Francisco opens towards the bay over its last so many metres. */
export const US_YAK_M = 700;
/** Where the bay's first shore picture begins. */
export const US_K_X = -800;

/** The cable cars and the taxis: where each starts in its layer, and its units a second. */
// biome-ignore format: a table
export const US_TRAM = [[0, 21], [2900, -21]] as const;
// biome-ignore format: a table
export const US_TAKSI = [[0, 65], [700, -55], [1500, 75], [2300, -60], [3100, 70], [3600, -80]] as const;
