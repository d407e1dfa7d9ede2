/** The own car's drawing frame, in which its crashes are drawn: design units, scaled by its lane's depth. */

import type { Place } from '../../../crash3d/crashCar';
import { groundRow, hubRow } from '../../../render/cars/parts';
import { groundLine } from '../../../render/fx/exhaust/mouths';
import { standAt } from '../../../shell/draw/shapes';
import { ART_SCALE, OWN_X } from '../../../shell/raceLayout';
import type { Car } from '../../../vehicle/cars';
import { ART_ANCHOR } from '../alignment';
import { POLIS2_RS6_GEO } from '../patrolCar';

/** The patrol car's wheelbase, m. */
const WHEELBASE = 2.93;

export const wheelbaseOf = ({ wheels }: Car): number => Math.abs(wheels[1][0] - wheels[0][0]);

/** Design units in a metre of the car, which is drawn larger than the road. */
export const carMetre = (C: Car): number => (wheelbaseOf(C) * ART_SCALE) / WHEELBASE;

/** From a car's origin, in pixels of its picture: the length of its body, its middle, and the pivot of a flat crash. */
export const bodyLength = (C: Car): number => (C.rs6 ? POLIS2_RS6_GEO.w : C.W);
export const bodyMiddle = (C: Car): number => (C.rs6 ? POLIS2_RS6_GEO.x : 0) + bodyLength(C) / 2 - C.ox;
export const pivotDrop = (C: Car): number => hubRow(C) - 1.6 * C.wr - C.oy;

/** Where things are in the frame. */
export class Frame {
  /** The car's anchor, slid as far as the crash has taken it. */
  x = 0;
  y = 0;
  /** The body's middle at the crash and now, the road, and the flat pivot. */
  cx0 = 0;
  cx = 0;
  gy = 0;
  cy = 0;
  /** The lane's ground line, about which the frame is scaled, and that scale. */
  ground = 0;
  scale = 1;
  private readonly place: Place = { gx: 0, gy: 0, k: 1, tr: null };

  measure(C: Car, x: number, y: number, slide: number): void {
    this.x = x + slide;
    this.y = y;
    this.cx0 = x + bodyMiddle(C) * ART_SCALE;
    this.cx = this.cx0 + slide;
    this.gy = y + (groundRow(C) - C.oy) * ART_SCALE;
    this.cy = y + pivotDrop(C) * ART_SCALE;
  }

  /** The same point in camera space; the record is used again by the next call. */
  inCamera(x: number, y: number): Place {
    const { place, ground, scale } = this;
    place.gx = OWN_X + (x - OWN_X) * scale;
    place.gy = ground + (y - ground) * scale;
    place.k = scale;
    return place;
  }
}

/** Saves the context, and measures in car units from the anchor of the own car, which is drawn at (x, y). */
export const standOnCar = (own: Car, x: number, y: number): CanvasRenderingContext2D =>
  standAt(x + ART_ANCHOR * (1 - own.art), y + groundLine(own) * (1 - own.art), own.art);

/** Saves the context and goes back to camera space, where a 3D picture is drawn at its own size. */
export const leaveOwnScale = (ground: number, scale: number): CanvasRenderingContext2D =>
  standAt(OWN_X * (1 - 1 / scale), ground * (1 - 1 / scale), 1 / scale);
