import type { Job } from '../core/job';
import { cached } from '../shell/cache';
import { drawable } from '../shell/decoded';
import { withStops } from '../shell/draw/shapes';
import { imgOk } from '../shell/images';
import { freePixels, reuseCanvas } from '../shell/surface';
import { CARS, tireRadius } from '../vehicle/cars';
import { rimPicture } from './look';
import { type FenderRule, fenderOverSinif, layLip, restoreBody, tyreUnderLip } from './pixels/bodyOverWheel';
import { boxIn, copyOf, crop, type Pixels, paste, rowsOf, type Xy } from './pixels/image';
import type { WheelPlan } from './pixels/prepareWheels';
import type { Look } from './state';
import { drawStockRim, RIM_IN_TYRE, TYRE_IN_PICTURE } from './stockRims';
import {
  clipCircle,
  drawCentred,
  fillCircle,
  pixelsOf,
  putPixels,
  readableSurface,
  type Surface,
  strokeCircle,
} from './surfaces';

/** The cars whose fender hangs over a tyre: over which wheels, and how far around the tyre it is taken along. */
const FENDER_OVER: Record<string, (FenderRule & { w: number[]; pay: number }) | undefined> = {
  etype61: { w: [0], lo: 40, hi: 170, dy: 0, pay: 14 },
};

/** Where a wheel is put together. Dozens of them are, and a canvas for each would weigh on the collector. */
const bench = cached('lasting', () => readableSurface(1, 1));

/** A whole wheel takes a slow device two frames. */
const ROWS_IN_A_STEP = 64;

/** A fresh wheel's dark ground reaches this far beyond the tyre. */
const TYRE_SEAM = 3;

function fenderOverCfg(car: string, wheel: number) {
  const rule = FENDER_OVER[car];
  return rule?.w.includes(wheel) ? rule : null;
}

export function wheelPlans(car: string): WheelPlan[] {
  const C = CARS[car];
  return C.wheels.map((hub, i) => ({
    hub,
    tyre: tireRadius(C, i),
    hard: C.archHard?.includes(i),
    fender: fenderOverCfg(car, i),
  }));
}

/** Draws a whole wheel: the tyre, and on it the rim of that variant or the car's stock rim. */
export function drawWheelUnit(g: Surface, cx: number, cy: number, tyre: number, variant: number, car: string): void {
  const outer = tyre + TYRE_SEAM;
  const rubber = g.createRadialGradient(cx, cy - 0.25 * outer, 0.2 * outer, cx, cy, outer);
  g.save();
  fillCircle(
    g,
    cx,
    cy,
    outer,
    withStops(rubber, [
      [0, '#1e2128'],
      [0.75, '#14161b'],
      [1, '#0a0b0f'],
    ]),
  );
  strokeCircle(g, cx, cy, outer - 1.5, 'rgba(0,0,0,0.85)', 3);
  g.imageSmoothingQuality = 'high';
  if (variant > 0 && imgOk(rimPicture(variant))) {
    clipCircle(g, cx, cy, tyre - 0.5);
    drawCentred(g, drawable(rimPicture(variant)), cx, cy, tyre / TYRE_IN_PICTURE);
  } else {
    drawStockRim(g, cx, cy, RIM_IN_TYRE * tyre, car);
  }
  g.restore();
}

/** A fender's lip over a wheel and the tyre that it hides, as two pictures with one top left corner. */
export interface FenderLip {
  x0: number;
  y0: number;
  lip: Pixels;
  tyre: Pixels;
}

export interface FittedWheel {
  hub: Xy;
  /** The radius that can turn without dragging body along. */
  turning: number;
  fender: FenderLip | null;
}

/** Draws on some rows of a picture. */
function layWheel(rows: Pixels, draw: (g: Surface) => void): void {
  const g = reuseCanvas(bench().canvas, rows.width, rows.height);
  putPixels(g, rows);
  draw(g);
  const laid = pixelsOf(g);
  rows.data.set(laid.data);
  freePixels(laid);
}

/** Puts a fresh wheel on a composite, under whatever of the body reaches over it. */
export function* fitWheel(
  car: Pixels,
  look: Readonly<Look>,
  wheel: number,
  hub: Xy,
  unpainted: Pixels,
): Job<FittedWheel> {
  const C = CARS[look.car];
  const tyre = tireRadius(C, wheel);
  const rule = fenderOverCfg(look.car, wheel);
  const reach = tyre + TYRE_SEAM + (rule?.pay ?? 1) + 1;
  const box = boxIn(car, hub[0] - reach, hub[1] - reach, hub[0] + reach, hub[1] + reach);
  const hubInBox: Xy = [hub[0] - box.left, hub[1] - box.top];

  const before = crop(car, box);
  const after = copyOf(before);
  for (let top = 0; top < before.height; top += ROWS_IN_A_STEP) {
    yield;
    layWheel(rowsOf(after, { top, bottom: Math.min(before.height, top + ROWS_IN_A_STEP) }), (g) => {
      drawWheelUnit(g, hubInBox[0], hubInBox[1] - top, tyre, look.wheels, look.car);
    });
  }
  yield;
  // Paint may be as dark as the arch, so a lip is looked for in the unpainted picture.
  const lip = rule && fenderOverSinif(crop(unpainted, box), rule, hubInBox, tyre, reach);
  const hidden = lip && tyreUnderLip(after, lip, hubInBox, tyre + TYRE_SEAM);
  const nearestBody = Math.min(restoreBody(after, before, hubInBox, tyre), lip?.nearest ?? Number.POSITIVE_INFINITY);
  const fender = lip && hidden && { x0: box.left, y0: box.top, lip: layLip(after, before, lip), tyre: hidden };
  paste(car, after, box.left, box.top);
  freePixels(before);
  freePixels(after);
  return { hub, turning: Math.min(tyre - 4, Math.max(0.35 * C.wr, nearestBody - 1)), fender };
}
