// What is written down about a car. Lengths are millimetres; shapes are in the notation of `draw/curves.ts`, where
// x may count from the front axle (f), the nose (n) or the tail (t) at that height, and h from the belt line (b),
// the upper edge (u) or the sill (s) at that x.
import type { Point } from '../draw/curves';
import type { Finish } from '../draw/studio';
import type { Fitter } from './fitter';

/**
 * A line along the side, and how many degrees the metal faces upward just below and just above it: smooth between
 * lines, a crease where the two differ. Its place is a share of the way from sill to belt, or a shape; a tilt is a
 * number, or a shape of `x,degrees`.
 */
export type SideLine = readonly [place: number | string, below: number | string, above: number | string];

/** What the cars of one time and kind have in common. A car may set any of it itself. */
export interface Style {
  side: readonly SideLine[];
  /** Over how many mm the metal turns away at the outline, the nose and the tail. */
  edge: number;
  noseRound: number;
  tailRound: number;
  /** Round the wheel arches: width of the swelling, its tilt in degrees, width of the flat lip. */
  flare: readonly [width: number, degrees: number, lip: number];
  /** 2 is a round arch; more is squarer. */
  archSquare: number;
  /** From the outline to the side window, at the roof and at the foot of the windscreen. */
  pillar: readonly [roof: number, foot: number];
  windowTrim: 'black' | 'chrome';
  mirror: 'modern' | 'sport' | 'box' | 'chrome';
  mirrorFinish?: Finish;
  handle: 'pull' | 'flap' | 'chrome' | 'flush' | 'none';
  /** Finish of the front lip, the sill and the rear valance. */
  lower: Finish | 'none';
  /** The bumpers are painted and part of the body, with a seam from each lamp to the arch. */
  seams: boolean;
  seats: 'low' | 'comfort' | 'bucket';
  /** The scene whose taste its body kits follow. */
  scene: 'tuner' | 'vintage' | 'muscle' | 'exotic';
}

export interface Wing {
  /** Rear edge and height of the blade. */
  x: number;
  h: number;
  chord?: number;
  post?: number;
  /** Height of the end plate. */
  plate?: number;
  thickness?: number;
  finish?: Finish;
  postFinish?: Finish;
  /** Colour of the end plate's upper edge. */
  edge?: Finish;
}

export interface Pipe {
  /** Its mouth; under the rear bumper when not given. */
  at?: string;
  radius?: number;
  finish?: Finish;
}

/** Hubs, tyre radii and nominal wheel radius in picture pixels. */
export interface Stance {
  wheels: readonly [rear: Point, front: Point];
  tyres: readonly [rear: number, front: number];
  wr: number;
}

export interface Car extends Style {
  wheelbase: number;
  /** Radius; rear and front where they differ. */
  tyre: number | readonly [rear: number, front: number];
  /** Only where the game relies on certain pixels; otherwise the car is centred and as large as fits. */
  stance?: Stance;
  ground?: number;
  sill: number;
  /** From the lower rear bumper over the roof to the lower front bumper. */
  outline: string;
  /** From tail to nose: the edge of the boot, the lower edge of the windows, the edge of the bonnet. */
  belt: string;
  /** Rear edge of the side windows, upward from the belt line. The rest follows the roof and the windscreen. */
  window: string;
  /** From where to where the rear window and the windscreen lie on the outline. */
  backlight?: readonly [number, number];
  windscreen: readonly [number, number];
  /** Front and rear edge of the front door, and the rear edge of a second one. */
  doors: readonly [front: number, middle: number, rear?: number];
  /** Shut line of a door that is not plain, from its front top round the bottom. */
  doorLine?: string;
  /** Posts in the side window: x at the belt, lean backward, width. By default one behind the front door. */
  posts?: readonly (readonly [x: number, lean: number, width: number, finish?: Finish])[];
  /** Pressed lines: shape, extra tilt above and below in degrees, reach. */
  creases?: readonly (readonly [shape: string, above: number, below: number, reach: number])[];
  /** Swellings and, below 0, hollows: shape, height, softness. */
  swells?: readonly (readonly [shape: string, height: number, softness: number])[];
  /** Middle of the fuel flap. */
  flap?: string | false;
  /** The body hangs over the rear tyre down to this share of its radius above the hub. */
  spat?: number;
  /** The wing is part of the body, and no kit adds another. */
  ownWing?: boolean;
  /** Under a kit, plastic bumpers are painted and rubbing strips come off. */
  smoothed?: boolean;
  wing?: Wing;
  pipe?: Pipe;
  /** Lamps, intakes, trim: all that this car is known by. */
  details(fit: Fitter): void;
}
