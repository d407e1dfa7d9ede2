import { plogCmp } from '../account/hooks';
import { monoNow } from '../core/clock';
import type { Job } from '../core/job';
import { PLOG } from '../shell/diagnostics';
import { tvkSifirla } from '../shell/surface';
import { CARS } from '../vehicle/cars';
import { cleanAhead, drawLayers, drawSkin } from './layers';
import { wholeCarSkin } from './look';
import type { Pixels, Xy } from './pixels/image';
import { borrowBytes } from './pixels/masks';
import { prepareWheels } from './pixels/prepareWheels';
import { clearRadius } from './pixels/wheelMeasure';
import { carart, type Look } from './state';
import { readableSurface, type Surface, wiped } from './surfaces';
import { type FittedWheel, fitWheel, wheelPlans } from './wheels';

/** A car before its paint and its wheels, at full size on its studio background, with what was measured on it. */
export interface Shell {
  pixels: Pixels;
  /** For each wheel, its hub and the radius that is clear of the body. */
  hubs: Xy[];
  clear: number[];
  /** It is a skin's picture of the whole car, on which nothing else is drawn. */
  whole: boolean;
}

/** How far the paint keeps from a hanging fender's lip; a reduced copy is coarser. */
const LIP_MARGIN = { full: 5, reduced: 13 };
const BAND_ROWS = 64;

/** Full-size surfaces for laying a car's pictures together: the player's and another are often composed in turns. */
const spares: Surface[] = [];
const MOST_SPARES = 2;

export function releaseWorkSurfaces(kept = 0): void {
  while (spares.length > kept) tvkSifirla(spares.pop()?.canvas);
}

/** Reading a whole car at once, into fresh memory, takes longer than a frame. */
function* readInBands(surface: Surface): Job<Pixels> {
  const { width, height } = surface.canvas;
  const pixels = { data: borrowBytes(4 * width * height), width, height };
  for (let top = 0; top < height; top += BAND_ROWS) {
    yield;
    pixels.data.set(surface.getImageData(0, top, width, Math.min(BAND_ROWS, height - top)).data, 4 * top * width);
  }
  return pixels;
}

function* layTogether(look: Readonly<Look>): Job<Pixels> {
  const C = CARS[look.car];
  const skin = wholeCarSkin(look);
  const surface = wiped(spares.pop(), C.W, C.H, readableSurface);
  try {
    // The first stroke takes the surface's memory, and fresh memory for a whole car takes half a slow device's frame.
    surface.clearRect(0, 0, 1, 1);
    yield;
    cleanAhead(look);
    yield;
    if (skin) drawSkin(surface, skin, C);
    else drawLayers(surface, look);
    yield;
    return yield* readInBands(surface);
  } finally {
    // Also when the composition is given up.
    spares.push(surface);
    releaseWorkSurfaces(MOST_SPARES);
  }
}

/**
 * Lays a car's pictures together. The caller has asked `canCompose`. For a picture that will be `reduced`, the hubs
 * are not searched.
 */
export function* composeShell(look: Readonly<Look>, reduced = false): Job<Shell> {
  const C = CARS[look.car];
  const plans = wheelPlans(look.car);
  const pixels = yield* layTogether(look);
  yield;
  if (wholeCarSkin(look)) {
    const hubs = plans.map(({ hub }) => hub);
    return { pixels, hubs, clear: hubs.map((hub) => clearRadius(pixels, hub, C.wr)), whole: true };
  }
  const measured = yield* prepareWheels(pixels, plans, C.wr, {
    scan: !reduced && !C.kemerKendi,
    darken: !C.noArchDark,
    lipMargin: reduced ? LIP_MARGIN.reduced : LIP_MARGIN.full,
  });
  return { pixels, ...measured, whole: false };
}

/** Puts a look's wheels on its shell's pixels, or on a painted copy of them. */
export function* fitWheels(shell: Shell, look: Readonly<Look>, car = shell.pixels): Job<FittedWheel[]> {
  if (shell.whole) return wheelPlans(look.car).map(({ hub, tyre }) => ({ hub, turning: tyre - 4, fender: null }));
  const wheels: FittedWheel[] = [];
  for (const [wheel, hub] of shell.hubs.entries()) {
    yield;
    wheels.push(fitWheel(car, look, wheel, hub, shell.pixels));
  }
  return wheels;
}

/** Does a piece of composing and tells the performance log how long it took. */
export function logged<T>(work: () => T): T {
  const start = monoNow();
  carart.CMP_NEST++;
  let failed = true;
  try {
    const result = work();
    failed = false;
    return result;
  } finally {
    carart.CMP_NEST--;
    carart.composedAt = monoNow();
    if (PLOG.on) plogCmp(monoNow() - start, failed);
  }
}
