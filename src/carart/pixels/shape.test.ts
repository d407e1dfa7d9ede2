/*
 * Checks the pixel passes on small drawn pictures whose answers can be worked out from rows and
 * radii. Shapes are drawn in order, each over the last, so a later one cuts into an earlier one.
 * Passes that are jobs are run through `finish`, and a pass that works in place is followed by
 * samples of the same picture.
 */
import { describe, expect, it } from 'vitest';
import { finish } from '../../core/job';
import { archDerin } from './arches';
import { fenderOverSinif, restoreBody } from './bodyOverWheel';
import { cutOut } from './cutOut';
import { copyOf } from './image';
import { prepareWheels } from './prepareWheels';
import { kaliperDr, punchRim } from './rimHoles';
import { shrink } from './shrink';
import { grey, Sketch, STUDIO } from './sketch';
import { clearRadius, findHub } from './wheelMeasure';

const BODY = grey(215);
const TYRE = grey(37);

describe('cut-out', () => {
  it('clears all that joins the border, around corners, but not what the car encloses', () => {
    const image = new Sketch(400, 200).rect(100, 50, 200, 100, BODY).rect(110, 70, 30, 30, STUDIO);
    // A channel that enters at the body's lower edge, goes up, right and down again: its dead end
    // at 270, 120 is reached only around two corners.
    image.rect(200, 80, 20, 70, STUDIO).rect(200, 80, 80, 20, STUDIO).rect(260, 80, 20, 50, STUDIO);
    cutOut(image);
    expect([image.alpha(50, 100), image.alpha(270, 120), image.alpha(125, 85), image.alpha(170, 100)]).toEqual([
      0, 0, 255, 255,
    ]);
    // The outline: dark, and only just outside the body.
    expect([image.colour(170, 49), image.alpha(170, 49) > 128, image.alpha(170, 46)]).toEqual([[12, 14, 18], true, 0]);
  });

  it('keeps a body that was painted in the colour of the background', () => {
    const image = new Sketch(100, 100).rect(30, 30, 40, 40, BODY);
    const unpainted = copyOf(image);
    // The repaint leaves one flat colour, so only the copy taken before it still shows where the
    // body is.
    cutOut(image.rect(30, 30, 40, 40, STUDIO), { unpainted });
    expect([image.alpha(50, 50), image.alpha(15, 50)]).toEqual([255, 0]);
  });

  it('turns a pixel that is half background into half-transparent body', () => {
    // The extra row is the mean of BODY and STUDIO: (215 + 18) / 2 is 117 in red. Undoing the
    // mixture gives nearly 215 again, at half of 255.
    const image = new Sketch(100, 100).rect(30, 30, 40, 40, BODY).rect(30, 29, 40, 1, [117, 120, 129]);
    cutOut(image, { outline: false });
    expect(Math.min(...image.colour(50, 29))).toBeGreaterThan(210);
    expect(image.alpha(50, 29)).toBe(128);
  });
});

describe('wheels', () => {
  // The arch stays centred on 150, 150; only the tyre and the rim move. The light ring between
  // radii 70 and 76 is the edge that the hub search measures.
  const wheelAt = (x: number, y: number) =>
    new Sketch(300, 300, BODY)
      .disc(150, 150, 110, grey(16))
      .disc(x, y, 100, TYRE)
      .disc(x, y, 76, grey(112))
      .disc(x, y, 70, grey(20));

  // Offsets of 4 and of exactly 6 are within `WHEEL_SCAN_TOL`. An offset of 8 is within the
  // search's reach of 14 but is not believed, so the nominal hub comes back.
  it.each([
    [154, 146, [154, 146]],
    [156, 156, [156, 156]],
    [158, 150, [150, 150]],
  ])('a wheel drawn at %d, %d is put at %j', (x, y, hub) => {
    expect(finish(findHub(wheelAt(x, y), [150, 150], 100))).toEqual(hub);
  });

  it("keeps the catalogue's hub for a wheel under a hanging fender", () => {
    const fender = { lo: 40, hi: 170, dy: 0 };
    // Both plans look at the same picture, so the fender alone decides whether the drawn hub or
    // the nominal one is returned.
    const wheels = [{}, { fender }].map((kind) => ({ hub: [150, 150] as const, tyre: 100, ...kind }));
    expect(finish(prepareWheels(wheelAt(154, 146), wheels, 100)).hubs).toEqual([
      [154, 146],
      [150, 150],
    ]);
  });

  it('measures the room under the body', () => {
    const radii = [40, 90, 140].map((bodyDownTo) =>
      clearRadius(wheelAt(150, 150).rect(0, 0, 300, bodyDownTo, BODY), [150, 150], 100),
    );
    // The search starts at radius 95, which is free: 95 - 3 = 92. Body down to row 90 leaves 60 -
    // 3 = 57. Body down to row 140 runs into the floor of 0.34 * 100.
    expect(radii).toEqual([92, 57, 34]);
  });

  it.each([
    [true, [17, 18, 22]],
    [false, grey(120)],
  ])('fills a grey arch only when a dark line frames it (%s)', (framed, colour) => {
    // Framed, two pixels of grey 20 remain around the arch; unframed, its grey runs straight into
    // the body.
    const image = new Sketch(300, 300, grey(230)).disc(150, 150, 112, framed ? grey(20) : grey(120));
    image.disc(150, 150, 110, grey(120)).disc(150, 150, 95, TYRE);
    archDerin(image, { hub: [150, 150], wr: 100, tyre: 95, clear: 92 });
    // Row 47 is 103 from the hub, between tyre and arch edge; row 30 is 120 away, on the body.
    expect([image.colour(150, 47), image.colour(150, 30)]).toEqual([colour, grey(230)]);
  });

  it('puts a fresh wheel under a skirt, but over the light spokes of the old one', () => {
    const before = wheelAt(150, 150).rect(0, 0, 300, 70, BODY).disc(150, 150, 20, BODY);
    const after = new Sketch(300, 300, grey(1));
    // The skirt's last row is 69, and 150 - 69 = 81.
    expect(restoreBody(after, before, [150, 150], 100)).toBe(81);
    expect([after.colour(150, 60), after.colour(150, 150), after.colour(150, 255)]).toEqual([BODY, grey(1), grey(16)]);
  });

  it.each([
    [65, 86],
    [80, undefined],
  ])('takes a fender that hangs down to row %d as %s from the hub', (edge, nearest) => {
    // The last fender row is `edge` - 1, so an edge of 65 gives 150 - 64 = 86.
    const image = new Sketch(300, 300, grey(20)).rect(0, 0, 300, edge, grey(120));
    expect(fenderOverSinif(image, { lo: 40, hi: 170, dy: 0 }, [150, 150], 100, 104)?.nearest).toBe(nearest);
  });
});

it('reduces a car without losing a thin line or darkening its edge', () => {
  const image = new Sketch(140, 70).rect(20, 20, 100, 30, grey(200)).rect(61, 20, 1, 30, grey(60));
  cutOut(image, { outline: false });
  const { data } = finish(shrink(image, 40));
  const at = (x: number, y: number) => [...data.subarray((y * 40 + x) * 4, (y * 40 + x + 1) * 4)];
  // The scale is 3.5, so new column 17 covers 59.5 to 63, with the whole thin line in it: (2.5 *
  // 200 + 60) / 3.5 = 160.
  expect([at(2, 10)[3], at(10, 10), at(17, 10)]).toEqual([0, [200, 200, 200, 255], [160, 160, 160, 255]]);
  // New column 5 covers 17.5 to 21 and holds one body column, so alpha is at most 255 / 3.5, about
  // 73, while the colour stays 200.
  expect([at(5, 10)[0], at(5, 10)[3] < 100]).toEqual([200, true]);
});

describe('rim holes', () => {
  const rim = (spoke: number, gap: number) =>
    new Sketch(120, 120).disc(59.5, 59.5, 60, (turn) => grey(Math.floor(turn * 10) % 2 ? gap : spoke));

  // Spokes of 190 pass at the first level. Spokes of 42 count as gap there and leave 64% gap at
  // the second, over the limit of 62%, so the third level decides.
  it.each([190, 42])('opens the gaps between spokes of grey %d', (spoke) => {
    const image = rim(spoke, 18);
    // The outermost band is open, which gives 0.3 + 23.5 / 24 * 0.7 = 0.985, bounded to 0.96.
    expect(punchRim(image, 50)).toBe(0.96);
    // The last two points lie in dark sectors too, but inside the hub (radius 15) and outside the
    // punched radius of 50, so they must stay opaque.
    const [onSpoke, inGap, atHub, onLip] = [
      [95, 70],
      [95, 50],
      [68, 57],
      [115, 50],
    ].map(([x, y]) => image.alpha(x, y));
    expect([onSpoke, inGap, atHub, onLip]).toEqual([255, 0, 255, 255]);
  });

  it('opens a rim whose spokes are thin', () => {
    // Spokes fill 30% of the turn. The 70% of gap is too much for all three levels and passes only
    // at the last try, which allows 80%.
    const image = new Sketch(120, 120).disc(59.5, 59.5, 60, (turn) => grey((turn * 5) % 1 < 0.3 ? 190 : 18));
    expect([punchRim(image, 50), image.alpha(95, 64), image.alpha(95, 50)]).toEqual([0.96, 255, 0]);
  });

  // Grey 190 has too little gap and ends at the first level; grey 18 is all gap and fails every
  // try.
  it.each([190, 18])('leaves a rim that is grey %d all over as it is', (value) => {
    const image = rim(value, value);
    expect([punchRim(image, 50), image.alpha(95, 50)]).toEqual([null, 255]);
  });

  it('keeps the disc on the steps that are baked', () => {
    // Steps are 1 / 50: 0.871 * 50 = 43.55 rounds to 44, or 0.88, and 0.869 rounds to 43, or 0.86.
    expect([0.5, 0.99, 0.871, 0.869, Number.NaN].map(kaliperDr)).toEqual([0.6, 0.96, 0.88, 0.86, 0.86]);
  });
});
