import { monoNow } from '../core/clock';
import { plogCmp } from '../online/hooks';
import { PLOG } from '../online/state';
import { CARS } from '../vehicle/cars';
import { drawLayers, drawSkin } from './layers';
import { paintOfLook, wholeCarSkin } from './look';
import { copyOf, type Pixels } from './pixels/image';
import { paintBody } from './pixels/paint';
import { prepareWheels } from './pixels/prepareWheels';
import { clearRadius } from './pixels/wheelMeasure';
import { carart, type Look } from './state';
import { pixelsOf, readableSurface, resetTo, type Surface } from './surfaces';
import { type FittedWheel, fitWheel, wheelPlans } from './wheels';

/** A car at full size on its studio background, with what was measured on the way. */
export interface Composite {
  surface: Surface;
  /** For each wheel, the radius that is clear of the body. */
  clear: number[];
  wheels: FittedWheel[];
  /** The picture as it was before painting; null when it was not painted. */
  unpainted: Pixels | null;
}

export interface ComposeOptions {
  /** Draw on this surface instead of a new one. */
  onto?: Surface;
  /** For a picture that will be reduced: no search for the hubs, and the caller paints the reduced copy. */
  fast?: boolean;
}

/** How far the paint keeps from a hanging fender's lip; the reduced copy is coarser. */
const LIP_MARGIN = { full: 5, fast: 13 };

/** Puts a car together from its pictures. The caller has asked `canCompose`. */
export function composeCar(look: Readonly<Look>, { onto, fast = false }: ComposeOptions = {}): Composite {
  const C = CARS[look.car];
  const surface = onto ? resetTo(onto, C.W, C.H) : readableSurface(C.W, C.H);
  const plans = wheelPlans(look.car);

  const skin = wholeCarSkin(look);
  if (skin) {
    drawSkin(surface, skin, C);
    const pixels = pixelsOf(surface);
    return {
      surface,
      clear: plans.map(({ hub }) => clearRadius(pixels, hub, C.wr)),
      wheels: plans.map(({ hub, tyre }) => ({ hub, turning: tyre - 4, fender: null })),
      unpainted: null,
    };
  }

  drawLayers(surface, look);
  const pixels = pixelsOf(surface);
  const { hubs, clear } = prepareWheels(pixels, plans, C.wr, {
    scan: !fast && !C.kemerKendi,
    darken: !C.noArchDark,
    lipMargin: fast ? LIP_MARGIN.fast : LIP_MARGIN.full,
  });
  const paint = fast ? null : paintOfLook(look);
  const unpainted = paint && copyOf(pixels);
  if (paint) paintBody(pixels, { car: C, paint, clear, scale: 1 });
  surface.putImageData(pixels, 0, 0);
  return {
    surface,
    clear,
    unpainted,
    wheels: hubs.map((hub, wheel) => fitWheel(surface, look, wheel, hub, unpainted)),
  };
}

/** Does a piece of composing and tells the performance log how long it took. */
export function logged<T>(work: () => T): T {
  const start = monoNow();
  carart.CMP_NEST++;
  try {
    return work();
  } finally {
    carart.CMP_NEST--;
    if (PLOG.on) plogCmp(monoNow() - start);
  }
}
