/*
 * Checks finished picture files on disk: their presence, total weight, pixel sizes, alpha and the
 * places of things inside them. It makes no pictures itself, so the jobs must have been run
 * before. load and pixels open a picture by name. The tests of shape treat alpha above 128 as
 * solid; solidBox finds the edges of what is solid in a region, and furthest gives the largest
 * error against the expected edges.
 */
import { readdirSync, statSync } from 'node:fs';
import { join } from 'node:path';
import sharp from 'sharp';
import { expect, test } from 'vitest';
import { MSN3_OLCUM } from '../src/missions/heist/convoy/measures';
import { BOX, MSN3_YAW } from '../src/missions/heist/convoy/yawSheet';
import { LORRY_MEASURES } from '../src/render/lorries.data';
import * as brand from './brand/set';
import * as characters from './characters/set';
import { picture, root } from './lib/paths';
import * as objects from './objects/set';
import * as scenes from './scenes/set';

const outputs = [brand, scenes, objects, characters].flatMap((set) => set.jobs()).flatMap((job) => job.outputs);
/**
 * Jobs can also write TypeScript tables, as lorry_table does, and those do not count as pictures.
 */
const pictures = outputs.filter((file) => file.endsWith('.webp'));
const load = (name: string) => sharp(join(root, picture(name)));
const pixels = (name: string) => load(name).ensureAlpha().raw().toBuffer({ resolveWithObject: true });

test('every picture has been made, and together they stay under 12 MB', () => {
  // statSync throws for a missing file, which is how a picture that was never made fails here.
  expect(pictures.reduce((sum, file) => sum + statSync(join(root, file)).size, 0)).toBeLessThan(12e6);
});

// The game cuts cells out of these or draws onto them at fixed pixels.
test.each([
  ['chapter_', 680, 336, false],
  ['load_', 1408, 768, false],
  ['dyno_bg', 1408, 768, false],
  ['intro_bg', 1376, 768, false],
  ['intro_lamp', 36, 334, true],
  ['intro_logo', 1040, 549, true],
  ['chassis_', 1376, 768, false],
  ['eng_boxer_', 560, 400, true],
  ['cekici', 700, 274, true],
  ['heli_v2', 360, 160, true],
  ['ferry', 320, 99, true],
  ['ava_normal', 1536, 960, false],
  ['ava_ranked', 1536, 192, false],
  ['trophy_atlas', 640, 800, true],
  ['teker', 256, 256, true],
])('%s is %i x %i', async (prefix, width, height, hasAlpha) => {
  const files = readdirSync(join(root, 'public/assets')).filter((file) => file.startsWith(prefix));
  // Without this, a prefix that matches nothing would skip the loop and pass.
  expect(files).not.toEqual([]);
  for (const file of files) {
    expect(await sharp(join(root, 'public/assets', file)).metadata(), file).toMatchObject({ width, height, hasAlpha });
  }
});

test.each(Object.entries(LORRY_MEASURES))(
  'the measures of %s fit its picture',
  async (name, { oran, tek, far, stop }) => {
    const { data, info } = await pixels(`tir/${name}`);
    const { width, height } = info;
    // There are four bytes to a pixel, with alpha last. Shares have to stay below 1: at x = 1 the
    // index would land on the first pixel of the next row.
    const solid = (x: number, y: number) =>
      data[(Math.floor(y * height) * width + Math.floor(x * width)) * 4 + 3] > 128;
    expect(height / width).toBeCloseTo(oran, 3);
    expect([solid(far[0], far[1]), solid(stop[0], stop[1])]).toEqual([true, true]);
    // Along the ground there is a tyre under each hub, and nothing a radius to its side.
    for (const [x, , radius] of tek) expect([solid(x, 0.993), solid(x + radius, 0.993)]).toEqual([true, false]);
  },
);

/** Left, top, right and bottom of what is solid within a part of a picture. */
function solidBox({ data, info }: Awaited<ReturnType<typeof pixels>>, x: number, y: number, w: number, h: number) {
  const [columns, rows] = [new Set<number>(), new Set<number>()];
  for (let i = 0; i < w * h; i++) {
    const [column, row] = [i % w, Math.floor(i / w)];
    if (data[((y + row) * info.width + x + column) * 4 + 3] <= 128) continue;
    columns.add(column);
    rows.add(row);
  }
  // Right and bottom are exclusive, so a full 10 by 10 region gives 0, 0, 10, 10. A region with
  // nothing solid gives infinities, and the comparison then fails.
  return [Math.min(...columns), Math.min(...rows), Math.max(...columns) + 1, Math.max(...rows) + 1];
}

const furthest = (box: readonly number[], expected: readonly number[]): number =>
  Math.max(...box.map((side, i) => Math.abs(side - expected[i])));

test.each(['tir', 'dorse'] as const)('the measures of the convoy fit %s', async (name) => {
  const { W, H, bbox } = MSN3_OLCUM[name];
  const image = await pixels(name);
  expect([image.info.width, image.info.height]).toEqual([W, H]);
  expect(furthest(solidBox(image, 0, 0, W, H), bbox)).toBeLessThan(3);
});

test('the container fills its picture, and its turned pictures reach their corners', async () => {
  const side = await load('konteyner3d').metadata();
  expect((side.height ?? 0) / (side.width ?? 1)).toBeCloseTo(BOX.height, 3);
  const sheet = await pixels('konteyner3d_yaw');
  expect([sheet.info.width, sheet.info.height]).toEqual([MSN3_YAW.W, MSN3_YAW.H]);
  for (const { x, y, w, h, a } of Object.values(MSN3_YAW.sets).flatMap(({ kareler }) => kareler)) {
    const corners = [a.ftn, a.ftf, a.rtn, a.rtf].map(([column]) => column);
    // The sides come from the outermost of four corners, the top and bottom from one corner each.
    // They count from the cell's own upper left, as the result of solidBox does.
    const expected = [Math.min(...corners), a.ftn[1], Math.max(...corners), a.fbn[1]];
    expect(furthest(solidBox(sheet, x, y, w, h), expected)).toBeLessThan(1.6);
  }
});

test('the splash ends in black, so that no frame shows round it', async () => {
  const { data, info } = await pixels('splash_v7');
  let brightest = 0;
  for (let y = 0; y < info.height; y++) {
    // The first and last rows are walked pixel by pixel. In other rows the remainder is not zero
    // and the step is width - 1, so only the first and last columns are read: x 0 and 99 in a
    // picture 100 wide.
    for (let x = 0; x < info.width; x += y % (info.height - 1) ? info.width - 1 : 1) {
      brightest = Math.max(brightest, data[(y * info.width + x) * 4]);
    }
  }
  expect(brightest).toBeLessThan(3);
});
