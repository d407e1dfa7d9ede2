/** Where the car stands in the garage's side view. */

import { ORAN, oranK } from '../../../carart/photoGeometry';
import { carart } from '../../../carart/state';
import type { Rect } from '../../../core/geometry';
import { garage } from '../../../garage/state';
import { shell } from '../../../shell/state';
import { car, tireBottom } from '../../../vehicle/cars';
import { SIDE_VIEW } from '../layout';

/** The garage's side views show the car a little smaller, standing on a floor this far down the frame. */
export const GAR_PREVIEW_ZOOM = 0.85;

const GAR_PREVIEW_FLOOR = 0.75;

/** The floor of any other view that is zoomed out. */
const DISTANT_FLOOR = 0.84;

const onGarageSideTab = (): boolean => shell.SCREEN === 'garage' && garage.GTAB !== 'mech';

/** Where the car's picture lies in the frame, in design units. */
export interface View {
  /** Design units for each base pixel. */
  s: number;
  dx: number;
  dy: number;
  dw: number;
  dh: number;
  /** The y of the floor. */
  floor: number;
}

export function viewGeo(frame: Rect = SIDE_VIEW, viewZoom = carart.VIEW_ZOOM, inGarage = onGarageSideTab()): View {
  const C = car();
  const zoom = (viewZoom || 1) * (inGarage ? GAR_PREVIEW_ZOOM : 1);
  const plainFit = (frame.w / C.W) * zoom;
  const ground = inGarage ? tireBottom(C) : Math.max(C.wheels[0][1], C.wheels[1][1]) + C.wr;

  let s = Math.min(plainFit * oranK(C, ORAN.gar), frame.w / C.W);
  if (inGarage && C.H > ground) s = Math.min(s, (frame.h * (1 - GAR_PREVIEW_FLOOR)) / (C.H - ground));
  // Unzoomed, the wheels stay where the plain fit has them, so that a car's size neither lifts nor sinks it.
  const floor =
    zoom < 1
      ? frame.y + frame.h * (inGarage ? GAR_PREVIEW_FLOOR : DISTANT_FLOOR)
      : frame.y + (frame.h - C.H * plainFit) / 2 + ground * plainFit;
  return { s, dx: frame.x + (frame.w - C.W * s) / 2, dy: floor - ground * s, dw: C.W * s, dh: C.H * s, floor };
}
