/** Where things are in the convoy's pictures, in their pixels. `art/objects/convoy` renders the pictures to these. */

type Point = { x: number; y: number };

interface VehicleMeasures {
  W: number;
  H: number;
  /** Left, top, right and bottom of what is not transparent. */
  bbox: readonly [x0: number, y0: number, x1: number, y1: number];
  /** Hubs and tyres, rear to front. */
  tekerler: readonly (Point & { r: number })[];
  /** The row of the road. */
  zemin: number;
  /** The largest wheel that stands on the road and fits every arch. */
  yuvaR: number;
}

export interface ConvoyMeasures {
  tir: VehicleMeasures & {
    /** Top of the frame, the cab's rear wall, the coupling's plate, and the seat on which the trailer rests. */
    saseUst: number;
    kabinArka: number;
    plaka: { x0: number; x1: number; ust: number };
    kaplin: Point;
  };
  dorse: VehicleMeasures & {
    /** The trailer's picture is drawn larger than the tractor's by this. */
    olcek: number;
    kirisUst: number;
    kirisAlt: number;
    /** The face that rests on the coupling, and the tip of the pin. */
    kingpin: Point & { ucY: number };
    /** The posts carry the container: their top, and the columns that each takes, rear to front. */
    postUst: number;
    postlar: readonly (readonly [from: number, to: number])[];
  };
  teker: { W: number; H: number; merkez: readonly [x: number, y: number]; r: number };
  /** Design units to a pixel of the tractor's picture. Lengths in metres are taken at this scale. */
  oyunOlcek: number;
}

export const MSN3_OLCUM = {
  tir: {
    W: 1408,
    H: 768,
    bbox: [135.5, 76, 1266.5, 662],
    tekerler: [
      { x: 280.8, y: 587.2, r: 76.5 },
      { x: 539.95, y: 587.2, r: 76.5 },
      { x: 1126.35, y: 587.2, r: 76.5 },
    ],
    zemin: 663.7,
    yuvaR: 80.36,
    saseUst: 504,
    kabinArka: 640,
    plaka: { x0: 372, x1: 500, ust: 498 },
    kaplin: { x: 435.75, y: 504 },
  },
  dorse: {
    W: 1408,
    H: 768,
    olcek: 1.25,
    bbox: [83, 346, 1003, 525],
    tekerler: [
      { x: 212.6, y: 468.85, r: 57.6 },
      { x: 409.5, y: 468.85, r: 57.6 },
    ],
    zemin: 526.45,
    yuvaR: 60.5,
    kirisUst: 358,
    kirisAlt: 395.5,
    kingpin: { x: 909.5, y: 401, ucY: 418.5 },
    postUst: 346,
    postlar: [
      [124, 148.5],
      [313, 335],
      [750.5, 773],
      [937.5, 961.5],
    ],
  },
  teker: { W: 256, H: 256, merkez: [128, 128], r: 124 },
  oyunOlcek: 0.1989,
} as const satisfies ConvoyMeasures;
