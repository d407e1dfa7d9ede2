/** Where a car's roof is, for what stands on it or floats above it. The catalogue doesn't say: the picture does. */
import { attempt } from '../../core/guard';
import { ask } from '../../shell/ask';
import { newSurface } from '../../shell/surface';
import type { Car } from '../../vehicle/cars';
import { groundRow } from './parts';

/** The middle of the roof's top, in the picture's pixels from the car's origin. */
export interface Roof {
  x: number;
  y: number;
}

/** The picture is read at this size. */
const PROBE = { w: 64, h: 96 };
/** Columns that may hold the roof; a wing stands behind them. A row with fewer solid pixels is an aerial. */
const CABIN = { from: 14, to: 48, leastSolid: 6 };
/** An ordinary car's height in tyre radii. */
const USUAL_HEIGHT = 4.4;

const measured = new WeakMap<Car, Roof>();

function usualRoof(C: Car): Roof {
  return { x: 0.45 * C.W - C.ox, y: groundRow(C) - USUAL_HEIGHT * (C.tireR || C.wr) - C.oy };
}

function measureRoof(C: Car, picture: CanvasImageSource): Roof {
  const probe = newSurface(PROBE.w, PROBE.h, { willReadFrequently: true });
  probe.drawImage(picture, 0, 0, PROBE.w, PROBE.h);
  const { data } = probe.getImageData(0, 0, PROBE.w, PROBE.h);
  for (let row = 0; row < PROBE.h; row++) {
    let solid = 0;
    let sum = 0;
    for (let column = CABIN.from; column < CABIN.to; column++) {
      if (data[4 * (row * PROBE.w + column) + 3] < 128) continue;
      solid++;
      sum += column + 0.5;
    }
    if (solid >= CABIN.leastSolid) return { x: (sum / solid / PROBE.w) * C.W - C.ox, y: (row / PROBE.h) * C.H - C.oy };
  }
  return usualRoof(C);
}

const newRoof = (C: Car, picture: CanvasImageSource) =>
  ask(() => {
    const roof = attempt(() => measureRoof(C, picture), usualRoof(C));
    measured.set(C, roof);
    return roof;
  }, null);

/** Measured once for each model, on a picture of it; a guess until then. */
export function roofOf(C: Car, picture?: CanvasImageSource | null): Roof {
  return measured.get(C) ?? (picture && newRoof(C, picture)) ?? usualRoof(C);
}
