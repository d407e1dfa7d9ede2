// Written by `npm run art -- objects lorry_table` from the lorries' models. Change those, not this file.

/** Where things are in a lorry's picture: x as a share of its width from the rear, y of its height from the top. */
export interface LorryMeasures {
  /** Height over width. */
  oran: number;
  /** Top and bottom of the cargo body. */
  kasa: readonly [number, number];
  /** Rear and front end of the cargo body. */
  kasaX: readonly [number, number];
  /** The cab's glass: x0, y0, x1, y1. */
  cam: readonly [number, number, number, number];
  /** The headlamp. */
  far: readonly [number, number];
  /** The tail lamp. */
  stop: readonly [number, number];
  /** The wheels: x, y, and the radius as a share of the width. */
  tek: readonly (readonly [number, number, number])[];
}

/** By the picture's name in `assets/tir/`. */
export const LORRY_MEASURES = {
  us_tir_1_uzunburun: {
    oran: 0.239,
    kasa: [0.0084, 0.7155],
    kasaX: [0.003, 0.693],
    cam: [0.738, 0.3473, 0.8442, 0.5397],
    far: [0.987, 0.749],
    stop: [0.0065, 0.7657],
    tek: [
      [0.1652, 0.8975, 0.0245],
      [0.2296, 0.8975, 0.0245],
      [0.5845, 0.8921, 0.0258],
      [0.6529, 0.8921, 0.0258],
      [0.9356, 0.8862, 0.0272],
    ],
  },
  us_tir_2_frigo: {
    oran: 0.281,
    kasa: [0.0267, 0.7046],
    kasaX: [0.003, 0.672],
    cam: [0.766, 0.3096, 0.9726, 0.5018],
    far: [0.992, 0.8256],
    stop: [0.0065, 0.7794],
    tek: [
      [0.1129, 0.8897, 0.031],
      [0.18, 0.8897, 0.031],
      [0.495, 0.8861, 0.032],
      [0.562, 0.8861, 0.032],
      [0.872, 0.8826, 0.033],
    ],
  },
  us_kamyon_kutu: {
    oran: 0.382,
    kasa: [0.0052, 0.7906],
    kasaX: [0.022, 0.707],
    cam: [0.74, 0.3802, 0.8327, 0.5809],
    far: [0.972, 0.7173],
    stop: [0.0255, 0.8377],
    tek: [
      [0.3153, 0.8796, 0.046],
      [0.8919, 0.877, 0.047],
    ],
  },
  eu_tir_tenteli: {
    oran: 0.335,
    kasa: [0.006, 0.7612],
    kasaX: [0.003, 0.768],
    cam: [0.8611, 0.3177, 0.9959, 0.5442],
    far: [0.985, 0.8388],
    stop: [0.0065, 0.8149],
    tek: [
      [0.1843, 0.894, 0.0355],
      [0.2668, 0.894, 0.0355],
      [0.358, 0.894, 0.0355],
      [0.6009, 0.8896, 0.037],
      [0.8736, 0.8821, 0.0395],
    ],
  },
  eu_tir_tanker: {
    oran: 0.354,
    kasa: [0.2938, 0.7006],
    kasaX: [0.05, 0.7],
    cam: [0.8465, 0.3387, 0.9959, 0.553],
    far: [0.985, 0.8475],
    stop: [0.0535, 0.8136],
    tek: [
      [0.1308, 0.8898, 0.039],
      [0.2351, 0.8898, 0.039],
      [0.34, 0.8898, 0.039],
      [0.5891, 0.887, 0.04],
      [0.87, 0.8814, 0.042],
    ],
  },
  eu_kamyon_kutu: {
    oran: 0.41,
    kasa: [0.0049, 0.8098],
    kasaX: [0.028, 0.788],
    cam: [0.82, 0.4128, 0.9959, 0.5978],
    far: [0.985, 0.8683],
    stop: [0.0315, 0.8537],
    tek: [
      [0.3198, 0.8878, 0.046],
      [0.886, 0.8902, 0.045],
    ],
  },
} as const satisfies Record<string, LorryMeasures>;
