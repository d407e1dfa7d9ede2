import type { Job } from '../../core/job';
import { archDarken, archDerin } from './arches';
import { type FenderRule, fenderOverSinif } from './bodyOverWheel';
import { boxIn, crop, type Pixels, type Xy } from './image';
import { clearRadius, findHub } from './wheelMeasure';

/** A wheel as the catalogue has it, in base pixels. */
export interface WheelPlan {
  hub: Xy;
  tyre: number;
  /** Its arch needs the stronger darkening. */
  hard?: boolean;
  /** Its fender hangs over the tyre. */
  fender?: FenderRule | null;
}

interface ArchOptions {
  /** Look for the picture's own hubs. */
  scan?: boolean;
  darken?: boolean;
  /** How far the paint keeps from a hanging fender's lip; a reduced copy needs more. */
  lipMargin?: number;
}

/**
 * What comes between a car's layers and its paint: measures the wheels on the clean picture, then darkens the arches
 * in place. Returns each wheel's hub and the radius around it that is clear of the body.
 */
export function* prepareWheels(
  image: Pixels,
  wheels: readonly WheelPlan[],
  wr: number,
  { scan = true, darken = true, lipMargin = 5 }: ArchOptions = {},
): Job<{ hubs: Xy[]; clear: number[] }> {
  const clear = wheels.map((wheel) => {
    const toLip = Math.max(Math.round(0.34 * wr), Math.floor(lipDistance(image, wheel) - lipMargin));
    return Math.min(clearRadius(image, wheel.hub, wr), toLip);
  });
  const hubs: Xy[] = [];
  for (const { hub, fender } of wheels) {
    if (scan) yield;
    // Under a hanging fender too little of the rim shows to tell its centre.
    hubs.push(scan && !fender ? yield* findHub(image, hub, wr) : rounded(hub));
  }
  yield;
  if (darken) {
    const arches = wheels.map((wheel, i) => ({ ...wheel, wr, clear: clear[i] }));
    for (const pass of [archDarken, archDerin]) {
      for (const arch of arches) {
        pass(image, arch);
        yield;
      }
    }
  }
  return { hubs, clear };
}

const rounded = ([x, y]: Xy): Xy => [Math.round(x), Math.round(y)];

function lipDistance(image: Pixels, { hub, tyre, fender }: WheelPlan): number {
  if (!fender) return Number.POSITIVE_INFINITY;
  const [x, y] = rounded(hub);
  const reach = tyre + 6;
  const box = boxIn(image, x - reach, y - reach, x + reach, y + reach);
  const lip = fenderOverSinif(crop(image, box), fender, [x - box.left, y - box.top], tyre, tyre + 4);
  return lip?.nearest ?? Number.POSITIVE_INFINITY;
}
