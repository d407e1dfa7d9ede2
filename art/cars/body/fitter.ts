import type { Body } from './body';
import { pane } from './cabin';
import { handle } from './doors';
import { blower, tube } from './fittings';
import { fogLamp, headLamp, hiddenHeadLamp, marker, popup, roundHeadLamp, tailLamp } from './lamps';
import {
  archLips,
  bumper,
  cap,
  chrome,
  decal,
  gap,
  grille,
  inlay,
  panel,
  piece,
  piping,
  rubStrip,
  scoop,
  slots,
  stripe,
  vent,
} from './trim';

/** The works' stickers come off for a kit's. */
const worksDecal: typeof decal = (body, ...sticker) => {
  if (!body.car.smoothed) decal(body, ...sticker);
};

/** Every part that a car's `details` may fit, tied to one body. */
export function fitter(body: Body) {
  const on =
    <A extends unknown[], R>(part: (body: Body, ...rest: A) => R) =>
    (...rest: A): R =>
      part(body, ...rest);
  return {
    body,
    archLips: on(archLips),
    blower: on(blower),
    bumper: on(bumper),
    cap: on(cap),
    chrome: on(chrome),
    decal: on(worksDecal),
    fog: on(fogLamp),
    gap: on(gap),
    grille: on(grille),
    handle: on(handle),
    head: on(headLamp),
    hiddenHead: on(hiddenHeadLamp),
    inlay: on(inlay),
    marker: on(marker),
    pane: on(pane),
    panel: on(panel),
    piece: on(piece),
    piping: on(piping),
    popup: on(popup),
    roundHead: on(roundHeadLamp),
    rubStrip: on(rubStrip),
    scoop: on(scoop),
    slots: on(slots),
    stripe: on(stripe),
    tail: on(tailLamp),
    tube: on(tube),
    vent: on(vent),
  };
}

export type Fitter = ReturnType<typeof fitter>;
