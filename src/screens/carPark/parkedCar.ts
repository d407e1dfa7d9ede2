/** A parked car with its shadow, underglow, lamps and open hood. */

import { NEON_COLS } from '../../garage/neon';
import { disc, line, oval, plate, polygon, standAt, strokePath, verticalGradient, withStops } from '../../render/paint';
import { shell } from '../../shell/state';
import { PAINTS } from '../../vehicle/paints.data';
import { S } from '../../vehicle/state';
import { MLITE } from '../state';
import type { SceneCar } from './cars.data';
import { MEET_CARS } from './cars.data';
import type { Camera, Spot } from './geometry';
import { LAMPS, lampPoint, meetCarGeo, offScreen, pictureHeight, pictureTop, rowShift } from './geometry';
import { meetLeaner } from './people';
import type { Thumbnail } from './state';
import { MEET } from './state';
import type { Sticker } from './sticker';
import { evenFall, paintGlow, roundGlow, sticker } from './sticker';
import { meetThumb } from './thumbnails';

const FLASH_HZ = 1.15;
const BEAM_LENGTH = 88;
/** Room around a car's picture for the person at its nose and for its reflection. */
const SPARE = { side: 24, below: 46 };

const flasher = roundGlow('#ffb02e', 7, 0.9);

/** What is painted once for each car; `shown` is the thumbnail that `body` has. */
interface Parts {
  /**
   * Compared by identity in partsOf; null means that `body` shows the silhouette.
   */
  shown: Thumbnail | null;
  body: Sticker;
  neon: Sticker | null;
}
/**
 * Indexed like MEET_CARS and filled by partsOf when a car first comes into view.
 */
const PARTS: (Parts | undefined)[] = [];

// The painters below draw a car that faces right, with its left edge on x 0 and its tyres on y 0.

/** The silhouette that stands in for a picture. */
function meetSil(w: number): void {
  const h = 0.3 * w;
  plate('#232a3a', 0.04 * w, -0.55 * h, 0.92 * w, 0.44 * h, 6);
  plate('#232a3a', 0.3 * w, -0.95 * h, 0.42 * w, 0.52 * h, 8);
  for (const along of [0.22, 0.78]) disc('#0d1017', along * w, -0.13 * h, 0.17 * h + 3);
}

/** An open hood, for a picture that has none. */
function meetHood(car: SceneCar, w: number): void {
  const dh = pictureHeight(w);
  const [left, top, length] = [0.62 * w, -0.335 * dh, 0.28 * w];
  plate('rgba(6,8,12,0.62)', left, top, length, 0.145 * dh, 4);
  line('rgba(255,255,255,0.16)', 1, left + 2, top, left + length - 2, top);
  paintGlow('#ffc878', left + length / 2, top + 3, 0.6 * length, 8, evenFall(0.22));

  const ctx = standAt(left, top);
  // The panel turns about the bay's rear edge, some 54 degrees upwards. For `w` 100 its tip ends
  // about 15 px to the right of the hinge and 21 px above it.
  ctx.rotate(-0.94);
  plate(car.p ? PAINTS[car.p].c[1] : '#3a414e', 0, -2.5, 0.26 * w, 5, 2.5);
  strokePath('#0a0c11', 1);
  ctx.restore();
}

/** The car upside down in the damp asphalt, fading away from its tyres. */
function paintReflection(picture: CanvasImageSource, top: number, { w, front }: Spot): void {
  const { ctx } = shell;
  const depth = front ? SPARE.below : 12;
  ctx.save();
  // Mirrors about the tyre line and flattens: a point 20 px above it lands 16 px below in the
  // front row, 6 px in the back row.
  ctx.scale(1, front ? -0.8 : -0.3);
  ctx.drawImage(picture, 0, top, w, pictureHeight(w));
  ctx.restore();
  ctx.save();
  // Keeps what is on the canvas only as far as the gradient is opaque, 26% at the tyres and
  // nothing at `depth`. It would erase the car as well, so the reflection has to be painted before
  // the body.
  ctx.globalCompositeOperation = 'destination-in';
  ctx.fillStyle = verticalGradient(0, depth, [
    [0, 'rgba(0,0,0,0.26)'],
    [1, 'rgba(0,0,0,0)'],
  ]);
  ctx.fillRect(-SPARE.side, 0, w + 2 * SPARE.side, depth);
  ctx.restore();
}

function bodySticker(i: number, spot: Spot, thumbnail: Thumbnail | null): Sticker {
  const car = MEET_CARS[i];
  const { w, flip, front } = spot;
  const top = pictureTop(car.k, w, 0);
  // `top` is negative, being measured up from the tyres. With -80 the sticker is 126 px high and
  // ends 46 px below them, where the front row's reflection has faded out.
  return sticker({ x: -SPARE.side, y: top, w: w + 2 * SPARE.side, h: SPARE.below - top }, (c) => {
    // Maps x to `w` - x, so the picture, the hood and the person all turn together; a nose at 0.97
    // of the width moves to 0.03.
    if (flip) c.transform(-1, 0, 0, 1, w, 0);
    c.imageSmoothingQuality = 'high';
    if (thumbnail) {
      paintReflection(thumbnail.cv, top, spot);
      c.drawImage(thumbnail.cv, 0, top, w, pictureHeight(w));
    } else meetSil(w);
    if (!car.hood) return;
    // Also runs for the silhouette, since a missing thumbnail has no `hoodImg`.
    if (!thumbnail?.hoodImg) meetHood(car, w);
    meetLeaner(0.97 * w, 3, front ? 2.5 : 1.6, i);
  });
}

function neonSticker(colour: string, { w, front }: Spot): Sticker {
  const [rx, ry] = [0.44 * w, front ? 11 : 7];
  return sticker({ x: -rx, y: -ry, w: 2 * rx, h: 2 * ry }, () =>
    paintGlow(colour, 0, 0, rx, ry, [
      [0, 0.5],
      [0.55, 0.2],
      [1, 0],
    ]),
  );
}

function partsOf(i: number, spot: Spot, thumbnail: Thumbnail | null): Parts {
  const { n } = MEET_CARS[i];
  // On the first call the entry is undefined, which differs from null too, so a car without a
  // thumbnail gets its silhouette at once. Later calls reuse the stickers, with the spot they were
  // made for, until the thumbnail changes.
  if (PARTS[i]?.shown !== thumbnail) {
    const neon = n < 0 ? null : neonSticker(NEON_COLS[n].c, spot);
    PARTS[i] = { shown: thumbnail, body: bodySticker(i, spot, thumbnail), neon };
  }
  return PARTS[i];
}

function beamSticker(direction: 1 | -1): Sticker {
  // The box extends equally to both sides of the lamp, so it holds the beam in either direction.
  return sticker({ x: -BEAM_LENGTH, y: -16, w: 2 * BEAM_LENGTH, h: 33 }, (c) => {
    c.scale(direction, 1);
    const light = withStops(c.createLinearGradient(0, 0, BEAM_LENGTH, 0), [
      [0, 'rgba(215,232,255,0.16)'],
      [1, 'rgba(215,232,255,0)'],
    ]);
    polygon(light, [0, -2, BEAM_LENGTH, -15, BEAM_LENGTH, 16, 0, 3]);
    disc('#f4f9ff', 0, 0, 2.4);
  });
}
const BEAM = { left: beamSticker(-1), right: beamSticker(1) };

export function drawCarShadow(x: number, base: number, w: number): void {
  oval('rgba(0,0,0,0.42)', x + w / 2, base + 2, 0.46 * w, 3 + 0.018 * w);
}

function drawLamps(i: number, spot: Spot, shift: number): void {
  const car = MEET_CARS[i];
  // Lit for 52% of each cycle, with `i` shifting the phase so that cars do not blink in step. Car
  // 2 at time 1 gives 2.21, a remainder of 0.21, and is lit; at time 1.5 the remainder is 0.785
  // and it is dark.
  if (car.fl && !MLITE.statik && (FLASH_HZ * S.time + 0.53 * i) % 1 < 0.52) {
    for (const lamp of LAMPS) {
      const { x, y } = lampPoint(car.k, spot, lamp);
      flasher(x, y, shift);
    }
  }
  if (car.pop && MEET.th[i]) {
    const { x, y } = lampPoint(car.k, spot, 'light');
    BEAM[spot.flip ? 'left' : 'right'](x, y, shift);
  }
}

export function meetCar(i: number, G: Camera): void {
  const { ctx } = shell;
  const spot = meetCarGeo(i, G);
  const { x, w, base } = spot;
  // Leaves before meetThumb and partsOf, so a car out of view asks for no thumbnail and paints no
  // stickers.
  if (offScreen(x, w, 30)) return;
  const { body, neon } = partsOf(i, spot, meetThumb(i));
  const shift = rowShift(spot, G);

  drawCarShadow(x, base, w);
  if (neon) {
    ctx.save();
    ctx.globalCompositeOperation = 'screen';
    // Pulses between 0.44 and 1, each car at its own phase. The restore below keeps this alpha and
    // the blend mode away from the body.
    ctx.globalAlpha = 0.72 + 0.28 * Math.sin(3.1 * S.time + 1.7 * i);
    neon(x + w / 2, base + 1, shift);
    ctx.restore();
  }
  const revving = MEET.revA > 0 && MEET.revI === i;
  // Only the body shakes, by at most 1.1 px up or down; shadow, underglow and lamps stay put. At
  // `revA` 0.5 the limit is 0.55 px, and above 1 it grows no further.
  body(x, base + (revving ? Math.sin(52 * S.time) * 1.1 * Math.min(1, MEET.revA) : 0), shift);
  drawLamps(i, spot, shift);
}
