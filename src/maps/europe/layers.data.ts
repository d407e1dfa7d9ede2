import { numbered, single } from '../routes/layers';

/** Europe's layers with their parallax and their baseline. U is far ("uzak"), O middle ("orta"), Y near ("yakın"). */
export const EU_LAYERS = {
  amsU: numbered('amsU', 1, 0.05, 2),
  amsO: numbered('amsO', 1, 0.16, 1),
  amsY: numbered('amsY', 2, 0.45, -2),
  pldU: numbered('pldU', 1, 0.03, 1),
  pldO: numbered('pldO', 1, 0.18, 2),
  /** The windmills. */
  dgr: single('dgr', 0.3, 0),
  obnU: numbered('obnU', 1, 0.035, 1),
  /** The town on the motorway's horizon. */
  mtr: single('mtr', 0.08, 3),
  obnO: numbered('obnO', 1, 0.18, 2),
  /** The Rhine's far bank, and its reflection. */
  rkpK: numbered('rkpK', 2, 0.06, 13),
  renU: numbered('renU', 1, 0.04, 3),
  renO: numbered('renO', 2, 0.16, 12),
  /** The castle. */
  sato: single('sato', 0.2, 2),
  bavU: numbered('bavU', 1, 0.035, 1),
  bavO: numbered('bavO', 1, 0.16, 1),
  bavY: numbered('bavY', 2, 0.45, -10),
  alpU: numbered('alpU', 1, 0.025, 1),
  alpO: numbered('alpO', 2, 0.12, 10),
  /** The viaduct. */
  vya: single('vya', 0.2, 0),
  alpY: numbered('alpY', 2, 0.45, -8),
};

/** Where the landmarks pass the car, m from their region's start. `kopru` is a canal bridge, `alpKoy` a village. */
export const EU_M = { kopru: 900, dgr: 650, mtr: 800, sato: 750, vya: 1250, alpKoy: 950 };
/** Where the first picture of the Rhine's bank begins. */
export const EU_K_X = -300;
/** The viaduct's deck within its picture: between these two x, and so high above the lower edge. */
export const EU_META = { from: 326, to: 874, height: 96.76 };

/** The canal boats: where each starts in its layer, and its units a second. */
// biome-ignore format: a table
export const EU_TEKNE = [[0, 21], [1900, -18], [3300, 24]] as const;
