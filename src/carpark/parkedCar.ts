/** A parked car with its shadow, underglow, lamps and open hood. */

import { NEON_COLS } from '../garage/neon';
import type { Sticker } from '../render/sticker';
import { evenFall, isBehindPanel, paintGlow, roundGlow, sticker } from '../render/sticker';
import {
  disc,
  fillPath,
  line,
  oval,
  plate,
  polygon,
  standAt,
  strokePath,
  traceRounded,
  verticalGradient,
  withStops,
} from '../shell/draw/shapes';
import { shell } from '../shell/state';
import { CARS } from '../vehicle/cars';
import { PAINTS } from '../vehicle/paints.data';
import { S } from '../vehicle/state';
import type { SceneCar } from './cars.data';
import { MEET_CARS } from './cars.data';
import type { Camera, Spot } from './geometry';
import {
  COMING_INTO_VIEW,
  LAMPS,
  lampPoint,
  meetCarGeo,
  offScreen,
  pictureHeight,
  pictureTop,
  rowShift,
} from './geometry';
import { meetLeaner, TALL } from './people';
import type { Thumbnail } from './state';
import { MEET, MLITE } from './state';
import { meetThumb } from './thumbnails';

const FLASH_HZ = 1.15;
const BEAM_LENGTH = 88;
/** Room around a car's picture for the person at its nose and for its reflection. */
const SPARE = { side: 24, below: 46 };

/** The outline of a covered car 100 long, and its folds from top to hem as shares of that length. */
// biome-ignore format: x, y, x, y…
const COVER = [5, -4, 3.5, -10, 5, -19, 18, -19.5, 30, -27.5, 54, -27.5, 68, -18.5, 84, -17, 97, -13, 96, -3.4, 88, -4, 78, -6, 66, -3.6, 50, -4.6, 36, -3.6, 23, -6, 12, -4];
const FOLDS = [
  [0.14, 0.08],
  [0.3, 0.34],
  [0.48, 0.45],
  [0.66, 0.6],
  [0.86, 0.9],
];

const flasher = roundGlow('#ffb02e', 7, 0.9);

/** What is painted once for each car; `shown` is the thumbnail that `body` has. */
interface Parts {
  shown: Thumbnail | null;
  body: Sticker;
  neon: Sticker | null;
}
/**
 * Indexed like MEET_CARS; a slot stays empty until its car first comes near the view.
 */
const PARTS: (Parts | undefined)[] = [];

// The painters below draw a car that faces right, with its left edge on x 0 and its tyres on y 0.

/** What stands in for a picture: the car still under its show cover. */
function meetSil(k: string, w: number): void {
  const { ctx } = shell;
  const { wheels, wr, W } = CARS[k];
  // Wheels are measured in the car's own units, W to its length, and scaled to w: a radius of 32
  // with W 400 becomes 16 at w 200.
  const tyre = (wr * w) / W;
  for (const [x] of wheels) {
    disc('#090b11', (x * w) / W, -tyre, tyre);
    disc('#39405a', (x * w) / W, -tyre, 0.62 * tyre);
  }
  const cloth = verticalGradient(-0.27 * w, -0.04 * w, [
    [0, '#6c6a9c'],
    [0.12, '#41446e'],
    [0.42, '#2b2e50'],
    [0.5, '#3a3d64'],
    [1, '#171a30'],
  ]);
  // The outline is traced once, filled, and then used as the clip, so the folds cannot spill past
  // the cloth; the restore after the loop lifts the clip.
  ctx.save();
  traceRounded(COVER.map((share) => (share * w) / 100));
  fillPath(cloth);
  ctx.clip();
  for (const [top, hem] of FOLDS) {
    polygon('rgba(6,8,22,0.3)', [top * w, -0.19 * w, hem * w, 0, (hem + 0.03) * w, 0]);
    line('rgba(190,185,255,0.1)', 0.004 * w, top * w, -0.19 * w, hem * w, 0);
  }
  ctx.restore();
}

/** An open hood, for a picture that has none. */
function meetHood(car: SceneCar, w: number): void {
  const dh = pictureHeight(w);
  const [left, top, length] = [0.62 * w, -0.335 * dh, 0.28 * w];
  plate('rgba(6,8,12,0.62)', left, top, length, 0.145 * dh, 4);
  line('rgba(255,255,255,0.16)', 1, left + 2, top, left + length - 2, top);
  paintGlow('#ffc878', left + length / 2, top + 3, 0.6 * length, 8, evenFall(0.22));

  // The lid turns about its left end by 0.94 radians, about 54 degrees, so that its free end rises
  // towards the car's nose.
  const ctx = standAt(left, top);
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
  ctx.scale(1, front ? -0.8 : -0.3);
  ctx.drawImage(picture, 0, top, w, pictureHeight(w));
  ctx.restore();
  ctx.save();
  // This mode keeps only what lies under the gradient and wipes the rest of the surface, so the
  // reflection has to be finished before the car itself is painted.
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
  return sticker({ x: -SPARE.side, y: top, w: w + 2 * SPARE.side, h: SPARE.below - top }, (c) => {
    // Everything painted after this is mirrored from x to w - x, so the hood and the person at the
    // nose turn with the car.
    if (flip) c.transform(-1, 0, 0, 1, w, 0);
    c.imageSmoothingQuality = 'high';
    if (thumbnail) {
      paintReflection(thumbnail.cv, top, spot);
      c.drawImage(thumbnail.cv, 0, top, w, pictureHeight(w));
    } else meetSil(car.k, w);
    // A car under its cover gets neither hood nor person; a thumbnail with a hoodImg gets just the
    // person.
    if (!car.hood || !thumbnail) return;
    if (!thumbnail.hoodImg) meetHood(car, w);
    meetLeaner(w + 2, 4, front ? TALL.front : TALL.back, i);
  });
}

function neonSticker(colour: string, { w, front }: Spot): Sticker {
  const [rx, ry] = [0.56 * w, front ? 17 : 8];
  return sticker({ x: -rx, y: -ry, w: 2 * rx, h: 2 * ry }, () =>
    paintGlow(colour, 0, 0, rx, ry, [
      [0, 0.95],
      [0.55, 0.42],
      [1, 0],
    ]),
  );
}

function partsOf(i: number, spot: Spot, thumbnail: Thumbnail | null): Parts {
  const { n } = MEET_CARS[i];
  // An empty slot yields undefined, which differs from null, so a car without a picture gets its
  // parts too. After that only a different thumbnail object renews them. The spot is not compared,
  // so w, flip and front have to stay the same for as long as the thumbnail does.
  if (PARTS[i]?.shown !== thumbnail) {
    const neon = n < 0 ? null : neonSticker(NEON_COLS[n].c, spot);
    PARTS[i] = { shown: thumbnail, body: bodySticker(i, spot, thumbnail), neon };
  }
  return PARTS[i];
}

/**
 * Painted pointing right from the lamp at x 0, and mirrored for the left; the area is as wide on
 * both sides so that either fits.
 */
function beamSticker(direction: 1 | -1): Sticker {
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
  if (!isBehindPanel(x, base - 8, w, 16)) oval('rgba(0,0,0,0.55)', x + w / 2, base - 1, 0.46 * w, 2 + 0.016 * w);
}

function drawLamps(i: number, spot: Spot, shift: number): void {
  const car = MEET_CARS[i];
  // The 0.53 for each index staggers the cars: at time 0 car 1 has phase 0.53 and is dark, while
  // car 2 has 0.06 and is lit. Under statik the flashers are left out, so none is frozen into the
  // still picture.
  if (car.fl && !MLITE.statik && (FLASH_HZ * S.time + 0.53 * i) % 1 < 0.52) {
    for (const lamp of LAMPS) {
      const { x, y } = lampPoint(car.k, spot, lamp);
      flasher(x, y, shift);
    }
  }
  if (car.pop) {
    const { x, y } = lampPoint(car.k, spot, 'light');
    BEAM[spot.flip ? 'left' : 'right'](x, y, shift);
  }
}

/**
 * Works by distance from the view. Beyond COMING_INTO_VIEW nothing happens; from there to 30 units
 * outside, the stickers are only announced with expect(), ahead of their use; nearer than that the
 * car is drawn from the ground up, as shadow, neon, body and lamps.
 */
export function meetCar(i: number, G: Camera): void {
  const { ctx } = shell;
  const spot = meetCarGeo(i, G);
  const { x, w, base } = spot;
  if (offScreen(x, w, COMING_INTO_VIEW)) return;
  const { body, neon } = partsOf(i, spot, meetThumb(i));
  if (offScreen(x, w, 30)) {
    body.expect();
    neon?.expect();
    if (MEET_CARS[i].pop) BEAM[spot.flip ? 'left' : 'right'].expect();
    return;
  }
  const shift = rowShift(spot, G);

  drawCarShadow(x, base, w);
  if (neon) {
    // The glow lightens the ground and pulses between 0.44 and 1. The caller's opacity and the
    // usual blend mode return before the body is drawn, which would otherwise pulse and turn
    // translucent too.
    const opacity = ctx.globalAlpha;
    ctx.globalCompositeOperation = 'screen';
    // Each still picture is to look like the last.
    ctx.globalAlpha = 0.72 + 0.28 * Math.sin(3.1 * (MLITE.statik ? 0 : S.time) + 1.7 * i);
    neon(x + w / 2, base + 1, shift);
    ctx.globalAlpha = opacity;
    ctx.globalCompositeOperation = 'source-over';
  }
  // Revving shakes the body by up to 1.1 units about 8 times a second, and by less once revA drops
  // below 1; the shadow and the glow stay put.
  const revving = MEET.revA > 0 && MEET.revI === i;
  body(x, base + (revving ? Math.sin(52 * S.time) * 1.1 * Math.min(1, MEET.revA) : 0), shift);
  // Lamps wait until the car has an entry in MEET.th.
  if (MEET.th[i]) drawLamps(i, spot, shift);
}
