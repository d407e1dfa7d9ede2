/*
 * Draws small pictures, runs the painting and cleaning passes over them, and compares single
 * pixels with exact colours or bounds. Body paint goes through one helper that fixes the wheels
 * and lets a case add marks, another paint or a smaller scale. The later checks call the
 * flattening, mark removal, layer copying and caliper functions directly. Painting changes the
 * picture it is given, so each case draws a new one.
 */
import { describe, expect, it } from 'vitest';
import type { Rgb } from '../../core/color';
import { PAINTS } from '../../vehicle/paints.data';
import { kaliperPiksel } from './caliperPaint';
import { copyDifference, type FlattenEntry, flattenKit, skinIsaretPx } from './cleanUp';
import type { LampMarks } from './lampMasks';
import { type PaintedCar, paintBody } from './paint';
import { grey, Sketch } from './sketch';

/**
 * Paints are picked by position, so reordering the list changes what the exact values below are
 * compared with.
 */
const [RED, BLACK, NAVY_METALLIC] = [PAINTS[5], PAINTS[6], PAINTS[12]];
const WHITE = grey(250);

/**
 * `marks` is spread last, so a case can replace the wheels as well as add lamps or a belt line.
 */
function paint(image: Sketch, marks: Partial<PaintedCar> = {}, colour = RED, scale = 1): Sketch {
  const car: PaintedCar = {
    wheels: [
      [60, 290],
      [440, 290],
    ],
    wr: 20,
    ...marks,
  };
  paintBody(image, { car, paint: colour, clear: [16, 16], scale });
  return image;
}

describe('paint', () => {
  it('keeps the shading, and leaves lamps, wheels and background alone', () => {
    // Rows 0 to 19 stay undrawn and serve as background, which must come out as [18, 24, 42].
    const image = new Sketch(500, 320).rect(0, 20, 500, 100, grey(220)).rect(0, 120, 500, 100, grey(160));
    paint(image.rect(0, 230, 20, 10, [235, 225, 160]).disc(60, 290, 15, grey(220)));
    expect([image.colour(250, 50), image.colour(250, 150)]).toEqual([
      [223, 95, 84],
      [160, 42, 32],
    ]);
    expect([image.colour(5, 235), image.colour(60, 290), image.colour(250, 5)]).toEqual([
      [235, 225, 160],
      grey(220),
      [18, 24, 42],
    ]);
  });

  it.each([
    ['black', BLACK, 150],
    ['white', PAINTS[9], 100],
  ])('shows ground, sky and lamps in %s paint', (_, colour, contrast) => {
    const tones = [120, 160, 215, 235, 255];
    const image = new Sketch(500, 320, grey(215));
    for (const [i, tone] of tones.entries()) image.rect(100 * i, 0, i === 2 ? 100 : 90, 320, grey(tone));
    paint(image.rect(0, 0, 500, 40, grey(150)), { beltY: 290 }, colour);
    const greens = tones.map((_, i) => image.colour(100 * i + 45, 150)[1]);
    // `slice(1)` shifts the indices, so `greens[i]` is the next darker strip: each tone must come
    // out at least 4 lighter than the one before.
    expect(greens.slice(1).every((green, i) => green >= greens[i] + 4)).toBe(true);
    expect(greens[4] - greens[0]).toBeGreaterThan(contrast);
  });

  // By the sums in `silver`, chrome has red / blue = 0.70 and gets the full share of 0.88: red
  // rises from 158 to 218, 8 short of blue. Glass stops at blue 108, below the threshold of 118,
  // and the sticker's ratio of 0.24 gives a share of 0.
  it.each<[string, Rgb, boolean]>([
    ['chrome', [158, 194, 226], true],
    ['glass', [60, 86, 108], false],
    ['a blue sticker', [56, 166, 232], false],
  ])('takes the blue out of bare metal only: %s', (_, colour, isMetal) => {
    const [red, , blue] = paint(new Sketch(500, 320, grey(215)).rect(200, 100, 30, 30, colour)).colour(215, 115);
    expect([blue, blue - red < 12]).toEqual([colour[2], isMetal]);
  });

  it('gives a metallic paint a reflection below the belt line and a darker sill', () => {
    const image = paint(new Sketch(500, 320).rect(0, 100, 500, 180, grey(210)), {}, NAVY_METALLIC);
    // With the belt at row 100 and the axles at 290, these rows lie at depths 0.16, 0.42 and 0.84:
    // the peak of the reflection, the plain colour between, and the fully darkened sill.
    const [reflection, flank, sill] = [130, 180, 260].map((y) => image.colour(250, y)[2]);
    expect([flank, reflection > flank + 50, sill < flank - 10]).toEqual([0x78, true, true]);
  });

  // The single row at 200 is a quarter body and three quarters outline, as in 20 + 0.25 * 200 =
  // 70, like a softened edge.
  it('leaves no light seam between a dark paint and its outline', () => {
    const image = new Sketch(500, 320, [20, 24, 32])
      .rect(0, 100, 500, 100, grey(220))
      .rect(0, 200, 500, 1, [70, 73, 79]);
    expect(Math.max(...paint(image, {}, BLACK).colour(250, 200))).toBeLessThan(35);
  });
});

describe('a white lamp', () => {
  // The dark frame is 4 pixels wide at full scale. The gap spans columns 256 to 265, so it cuts
  // through the frame's right side and joins lens to body.
  function withLamp(scale: number, gap: boolean): Sketch {
    const image = new Sketch(500 * scale, 320 * scale, grey(215));
    const rect = (x: number, y: number, w: number, h: number, colour: Rgb) =>
      image.rect(x * scale, y * scale, w * scale, h * scale, colour);
    rect(196, 96, 68, 38, grey(20));
    rect(200, 100, 60, 30, WHITE);
    return gap ? rect(256, 110, 10, 8, WHITE) : image;
  }
  // A height of 3 is under `STRIPE_HEIGHT`, so these count as stripes and are judged by grey-white
  // areas.
  const stripes: LampMarks['noTint'] = Array.from({ length: 16 }, (_, i) => [180, 90 + 3 * i, 100, 3]);

  // The lens covers 1800 pixels, under the seed's limit of 6000; at half scale it is 450 against
  // 1500. Through the gap the fill runs into the body, so nothing is marked.
  it.each<[string, LampMarks, number, boolean, boolean]>([
    ['without a mark', {}, 1, false, false],
    ['with a seed', { lens: [[230, 115]] }, 1, false, true],
    ['with a seed, reduced', { lens: [[230, 115]] }, 0.5, false, true],
    ['with a seed but a gap in its outline', { lens: [[230, 115]] }, 1, true, false],
    ['in a generous rectangle', { noTint: [[180, 80, 100, 70]] }, 1, false, true],
    ['in stripes', { noTint: stripes }, 1, false, true],
    [
      'in a polygon',
      {
        noTintPoly: [
          [
            [180, 80],
            [280, 80],
            [280, 150],
            [180, 150],
          ],
        ],
      },
      1,
      false,
      true,
    ],
  ])('%s', (_, marks, scale, gap, staysWhite) => {
    const image = paint(withLamp(scale, gap), marks, RED, scale);
    expect(image.colour(230 * scale, 116 * scale)[2] === 250).toBe(staysWhite);
    // This point lies inside the generous marks but outside the frame, so it must be painted like
    // the rest of the body.
    expect(image.colour(186 * scale, 116 * scale)[2]).toBeLessThan(60);
  });

  // The gap does no harm here, since the headlamp is marked by geometry and not by filling. The
  // repeated last corner adds an edge of no length.
  it('is kept by its outline alone under metallic paint only', () => {
    const marks: LampMarks = {
      lensPoly: [
        [200, 100],
        [260, 100],
        [260, 130],
        [200, 130],
        [200, 130],
      ],
    };
    const middles = [NAVY_METALLIC, RED].map((colour) => paint(withLamp(1, true), marks, colour).colour(230, 115)[2]);
    expect(middles.map((blue) => blue === 250)).toEqual([true, false]);
  });
});

describe('source pictures', () => {
  it.each<[string, Rgb, FlattenEntry[], Rgb]>([
    ['lifts a grey', grey(200), [[0, 0, 1, 1, 'k']], grey(215)],
    ['takes the blue out', [150, 160, 200], [[0, 0, 1, 1, 'n']], grey(162)],
    ['leaves a dark tone', [80, 85, 110], [[0, 0, 1, 1, 'n']], [80, 85, 110]],
    ['leaves a tail lamp', [200, 40, 30], [[0, 0, 1, 1, 'k']], [200, 40, 30]],
    [
      'leaves glass',
      grey(200),
      [
        [0, 0, 1, 1, 'k'],
        [0, 0, 1, 1, 'x'],
      ],
      grey(200),
    ],
  ])('flattening %s', (_, colour, entries, expected) => {
    const image = new Sketch(1, 1, colour);
    flattenKit(image, entries);
    expect(image.colour(0, 0)).toEqual(expected);
  });

  it('paints a cyan mark over with its surroundings', () => {
    const image = new Sketch(11, 11, [120, 20, 20]).rect(4, 4, 3, 3, [0, 200, 200]);
    // The array is evaluated in order: the first call repaints 25 pixels, the 3 by 3 mark plus one
    // pixel all round, and the second finds nothing left.
    expect([skinIsaretPx(image), image.colour(5, 5), skinIsaretPx(image)]).toEqual([25, [120, 20, 20], 0]);
  });

  it('takes from a layer only what differs by more than noise, with a margin', () => {
    const target = new Sketch(11, 11, grey(0));
    // The general difference of 11 passes as noise, while the one pixel that differs by 100 brings
    // along two pixels to each side, columns 3 to 7.
    copyDifference(target, new Sketch(11, 11, grey(100)), new Sketch(11, 11, grey(111)).rect(5, 5, 1, 1, grey(200)));
    expect([2, 3, 5, 7, 8].map((x) => target.colour(x, 5)[0])).toEqual([0, 111, 200, 111, 0]);
  });
});

it.each<[Rgb, string, Rgb]>([
  [grey(212), '#c62828', [198, 40, 40]],
  [grey(212), '#1b1b1f', [42, 42, 46]],
  [grey(110), '#c62828', grey(110)],
  [[220, 200, 190], '#c62828', [220, 200, 190]],
])('a caliper pixel %j in %s becomes %j', (pixel, colour, expected) => {
  expect([...kaliperPiksel(new Uint8ClampedArray([...pixel, 255]), colour)]).toEqual([...expected, 255]);
});
