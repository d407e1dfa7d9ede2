/** The convoy at one drawing scale, in design units from the coupling's point on the road; y grows downwards. */

import type { Point, Rect } from '../../../core/geometry';
import type { ContainerMode, ConvoySettings } from './settings';

/** A wheel's hub and radius. One with `yuva` fills its arch. */
export interface ConvoyWheel extends Point {
  r: number;
  yuva?: 1;
}

export interface Bounds {
  x0: number;
  y0: number;
  x1: number;
  y1: number;
}

/** Where a vehicle's picture goes, its wheels, and the part of the picture that it fills. */
interface VehicleGeometry {
  dx: number;
  dy: number;
  w: number;
  h: number;
  tekerler: ConvoyWheel[];
  bbox: Bounds;
}

type ContainerLook = Pick<ConvoySettings, 'derin' | 'egim' | 'kapi' | 'txt' | 'hue' | 'sat' | 'oluk' | 'hasar'>;

/** A container's side: the middle of its top edge, its size, and its look. */
export interface Container extends Rect, ContainerLook {
  /** Width of its outlines. */
  lw: number;
  kip: ContainerMode;
}

export interface ConvoyGeometry {
  tir: VehicleGeometry & { kaplin: Point; plakaUst: number; saseUst: number; kabinArka: number };
  dorse: VehicleGeometry & {
    kingpin: Point;
    kingpinUc: number;
    /** The middle of the axles. */
    aksX: number;
    kirisUst: number;
    kirisAlt: number;
    postUst: number;
    postSpan: readonly [from: number, to: number];
  };
  /** At rest on the trailer. */
  konteyner: Container;
  teker: { W: number; H: number; cx: number; cy: number; r: number; buyut: number };
  /** How far the trailer's pin misses the coupling. */
  hiza: { dx: number; dy: number };
}
