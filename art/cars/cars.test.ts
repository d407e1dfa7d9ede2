import { readFileSync, statSync } from 'node:fs';
import { join } from 'node:path';
import sharp from 'sharp';
import { describe, expect, test } from 'vitest';
import { boxIn, forBox, type Pixels } from '../../src/carart/pixels/image';
import { punchRim } from '../../src/carart/pixels/rimHoles';
import type { Rgb } from '../../src/core/color';
import { CAR_SPECS } from '../../src/rules/carSpecs.data';
import { CAR_GEOMETRY, INTRO_DOOR } from '../../src/vehicle/carGeometry.data';
import { picture, root } from '../lib/paths';
import { faultsOf } from './check';
import { BACKGROUND } from './draw/develop';
import { decode } from './pictures';
import { fingerprint, readRecord } from './record';
import { jobs } from './set';
import { WHEEL_TYRE } from './wheels/loose';

const fileOf = (name: string) => join(root, picture(name));
const names = jobs()
  .flatMap((job) => job.outputs)
  .flatMap((output) => /assets\/(.+)\.webp$/.exec(output)?.[1] ?? []);
const sidePictures = names.filter((name) => /_(base|kit_\d+|hood|(kit)?skin(prev)?_[^_]+)$/.test(name));
const carOf = (name: string) => name.replace(/_(base|kit|skin).*/, '').replace('350z', 'z350');

function check(name: string, image: Pixels): string[] {
  const id = carOf(name);
  return faultsOf(name, image, { id, geometry: CAR_GEOMETRY[id], paintable: !name.includes('skin'), wheeled: true });
}

test('every side picture is the file that passed its check, and together they stay under 80 MB', () => {
  const { checked, geometry } = readRecord();
  expect(sidePictures.filter((name) => checked[name] !== fingerprint(readFileSync(fileOf(name))))).toEqual([]);
  expect(sidePictures.reduce((sum, name) => sum + statSync(fileOf(name)).size, 0)).toBeLessThan(80e6);
  expect(CAR_GEOMETRY).toEqual(geometry);
  expect(Object.keys(CAR_GEOMETRY).sort()).toEqual(Object.keys(CAR_SPECS).sort());
});

describe("the game's pixel passes as they are now", () => {
  const awkward = ['etype61_base', 'huracan_base', '350z_base', 'cuda70_kit_2', 'transam77_kit_7', 'fordgt05_skin_v5'];
  const others = sidePictures.filter((name) => CAR_GEOMETRY[carOf(name)] && !/^m2_skin(prev)?_1$/.test(name));
  const spread = Array.from({ length: 34 }, (_, i) => others[Math.floor((i * others.length) / 34)]);
  test.each([...awkward, ...spread])('find nothing wrong with %s', async (name) => {
    expect(check(name, await decode(fileOf(name)))).toEqual([]);
  });
});

test.each<[string, [number, number, number, number], Rgb, RegExp]>([
  ['a nose in the border', [1390, 400, 1408, 420], [214, 214, 214], /border/],
  ['a splitter in the cleared box', [1240, 590, 1300, 600], [214, 214, 214], /cleared box/],
  ['a blot of background', [600, 400, 640, 440], BACKGROUND, /enclosed/],
  ['a body that is too dark', [420, 200, 980, 520], [150, 150, 150], /commonest tone/],
  ['a grey arch', [250, 421, 360, 430], [110, 110, 110], /arch shading/],
])('the check notices %s', async (_, area, colour, fault) => {
  const image = await decode(fileOf('hatch_base'));
  forBox(boxIn(image, ...area), image.width, (index) => image.data.set(colour, index * 4));
  expect(check('hatch_base', image).join()).toMatch(fault);
});

test('the cars are drawn in their true sizes against each other', () => {
  const wheelbase = (id: string) =>
    (CAR_GEOMETRY[id].wheels[1][0] - CAR_GEOMETRY[id].wheels[0][0]) * CAR_GEOMETRY[id].art;
  const rising = ['mini65', 'p993', 'hatch', 'golf8', 'c63', 'charger70', 'g80'].map(wheelbase);
  expect(rising).toEqual(rising.toSorted((a, b) => a - b));
  expect(wheelbase('charger69')).toBeCloseTo(wheelbase('charger70'), -1);
});

test.each(names.filter((name) => /^wheel_\d/.test(name)))(
  '%s lets the brake show between solid spokes',
  async (name) => {
    const image = await decode(fileOf(name));
    const before = image.data.slice();
    expect(punchRim(image, 0.7 * WHEEL_TYRE)).not.toBeNull();
    // Only the edges of spokes may come out half transparent.
    let [gone, half] = [0, 0];
    for (let at = 3; at < before.length; at += 4) {
      if (image.data[at] === 0) gone++;
      else if (image.data[at] < 255) half++;
    }
    expect(half).toBeLessThan(gone * 0.5);
  },
);

test.each(Object.entries(INTRO_DOOR))(
  "the film's door pictures of %s have the size of their rectangles",
  async (id, { door, cab }) => {
    for (const [part, [, , width, height]] of [
      ['cabin', cab],
      ...door.map((rect, i) => [`door_${i + 1}`, rect] as const),
    ] as const) {
      expect(await sharp(fileOf(`${id}_${part}`)).metadata()).toMatchObject({ width, height, hasAlpha: true });
    }
  },
);
