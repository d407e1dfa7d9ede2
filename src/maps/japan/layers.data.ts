import { numbered, single } from '../routes/layers';

/** Japan's layers with their parallax and their baseline. U is far ("uzak"), O middle ("orta"), Y near ("yakın"). */
export const JP_LAYERS = {
  tkU: numbered('tkU', 1, 0.05, 2),
  tkO: numbered('tkO', 2, 0.16, 0),
  /** Tokyo's skyscraper and its tower. */
  gokagaci: single('gokagaci', 0.12, 0),
  kule: single('kule', 0.2, -1),
  /** The near blocks, and the low ones that take their place before those two. */
  tkY: numbered('tkY', 3, 0.42, -1),
  tkYa: numbered('tkYa', 2, 0.42, -1),
  /** The shore of the bay. */
  koy: numbered('koy', 2, 0.06, 0),
  fuji: single('fuji', 0.03, 6),
  kirU: numbered('kirU', 1, 0.035, 26),
  /** Tokyo from the countryside. */
  tkUz: single('tkUz', 0.045, 22),
  kirO: numbered('kirO', 3, 0.2, 14),
  kyO: numbered('kyO', 3, 0.2, -1),
  /** The rice fields. */
  tarla: numbered('tarla', 2, 0.32, -1),
};

/** Where the landmarks pass the car, m from their region's start. */
export const JP_KULE_M = 450;
export const JP_GOK_M = 1250;
export const JP_FUJI_M = 1500;
export const JP_TKUZ_M = 150;
/** Where the bay's first shore picture begins. */
export const JP_KOY_X = -700;
