/** The cargo plane's mesh, and what a picture of it is asked with. Mesh units: the nose points to -x, and y is up. */

import type { Matrix } from '../gl/matrices';
import type { Range, Triple } from '../gl/meshFormat';

/** Position and normal as in a car's mesh, then two 16-bit texture coordinates. */
export const PLANE_VERTEX_BYTES = 12;

/** A plain list of triangles in base64, its count, its box, and each part's run of vertices. */
export interface PlaneLevel {
  v: string;
  n: number;
  mn: Triple;
  mx: Triple;
  p: Record<string, Range>;
}

export interface PlaneMesh {
  yuksek: PlaneLevel;
  dusuk?: PlaneLevel;
  /** The parts' names. "rampa", "elevator", "dumen" (rudder), "takim_ana" and "takim_on" (gear) move; "govde" is the body. */
  parca: Record<string, string | undefined>;
  mentese?: Partial<Record<'rampa' | 'elevator' | 'dumen', Triple>>;
  /** The propellers' hubs, one z for each, and the length of a blade. */
  pervane?: { x: number; y: number; z: readonly number[]; r: number };
  /** Metres in a unit; the tail's tip and the ground, which are the plane's origin. */
  birimM?: number;
  kuyrukX?: number;
  tabanY?: number;
  /** The name of its picture. */
  doku?: string;
}

export interface PlaneOptions {
  /** Design units in a metre, and pixels in a design unit. */
  s: number;
  q?: number;
  /** Coarse, and without gloss. */
  lo?: boolean;
  /** Only a piece of the wreck: 1 the front, 2 the rear, 3 a wing. */
  kes?: 0 | 1 | 2 | 3;
  /** Everything, the ramp alone, or all but the ramp. */
  kip?: 'tam' | 'rampa' | 'rampasiz';
  /** Moves all of it, last. */
  ust?: Matrix;
  /** The sun's direction, how charred it is (0 to 1), and the weather's tint. */
  sun?: Triple;
  karar?: number;
  tn?: Triple;
  yaw?: number;
  roll?: number;
  /** The ramp from shut (0) to open (1), and radians beyond that; the gear from up (0) to down (1). */
  ramp?: number;
  rampEk?: number;
  gear?: number;
  /** The elevator in degrees, the rudder from -1 to 1, the propellers in radians. */
  elev?: number;
  rud?: number;
  pervA?: number;
  /** The two nearest engines get no blades, since the caller draws discs for them. */
  sinDisk?: boolean;
}
