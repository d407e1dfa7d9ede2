import { monoNow } from '../core/clock';
import type { Job } from '../core/job';
import { ML } from '../drive/loading';
import { keepDecoded } from '../shell/decoded';
import { PLOG } from '../shell/diagnostics';
import { freePixels, tvkSifirla } from '../shell/surface';
import { CARS } from '../vehicle/cars';
import { cleanAhead, drawSkin, layering } from './layers';
import { drawnPictures, wholeCarSkin } from './look';
import type { Pixels, Rows, Xy } from './pixels/image';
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
const BAND_ROWS = 32;

/**
 * A car's pictures are laid together a band at a time. Fresh memory for a whole car takes a slow device a frame, and
 * several cars are often composed in turns; a band is done with before the next car has its turn, so all share its surface.
 */
let band: Surface | null = null;

export function releaseWorkSurfaces(): void {
  tvkSifirla(band?.canvas);
  band = null;
}

function layBand(draw: (g: Surface, rows: Rows) => void, width: number, rows: Rows): ImageData {
  band = wiped(band, width, BAND_ROWS, readableSurface);
  band.save();
  try {
    band.translate(0, -rows.top);
    draw(band, rows);
  } finally {
    band.restore();
  }
  return band.getImageData(0, 0, width, rows.bottom - rows.top);
}

function* layTogether(look: Readonly<Look>): Job<Pixels> {
  const C = CARS[look.car];
  const skin = wholeCarSkin(look);
  const pictures = drawnPictures(look);
  cleanAhead(look);
  const draw = skin ? (g: Surface) => drawSkin(g, skin, C) : layering(look);
  const pixels = { data: borrowBytes(4 * C.W * C.H), width: C.W, height: C.H };
  for (let top = 0; top < C.H; top += BAND_ROWS) {
    yield;
    keepDecoded(pictures);
    const laid = layBand(draw, C.W, { top, bottom: Math.min(C.H, top + BAND_ROWS) });
    pixels.data.set(laid.data, 4 * top * C.W);
    freePixels(laid);
  }
  return pixels;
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
    wheels.push(yield* fitWheel(car, look, wheel, hub, shell.pixels));
  }
  yield;
  return wheels;
}

function plogCmp(ms: number, failed: boolean): void {
  if (!PLOG.on || carart.CMP_NEST > 0 || ML.on) return;
  PLOG.fcmp++;
  PLOG.cmp.n++;
  PLOG.cmp.ms += ms;
  if (carart.CMP_OUT) PLOG.cmp.i += ms;
  if (failed) PLOG.cmp.f++;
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
    plogCmp(monoNow() - start, failed);
  }
}
