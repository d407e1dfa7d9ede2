/*
 * Holds the picture files on disk against the map tables, then tries the check itself on small
 * drawings. For each map the folder must contain just the files its table leads to, each layer
 * must pass `faultsOf`, and the sizes in bytes must stay within a limit per region and one for all
 * maps. The second part draws its own pictures into a temporary folder and expects the exact
 * sentences, in order.
 */
import { mkdtempSync, readdirSync, rmSync, statSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import sharp from 'sharp';
import { afterAll, describe, expect, test } from 'vitest';
import { picture, root } from '../lib/paths';
import { faultsOf } from './check';
import { MAPS } from './maps';
import { assetOf, type Layer, type MapTable, picturesOf } from './table';

const fileOf = (map: MapTable, key: string) => join(root, picture(assetOf(map, key)));
const keysOf = (layers: readonly Layer[]) => layers.flatMap(picturesOf).map(({ key }) => key);
const bytesOf = (map: MapTable, layers: readonly Layer[]) =>
  keysOf(layers).reduce((sum, key) => sum + statSync(fileOf(map, key)).size, 0);
const layersOf = (map: MapTable) => map.regions.flatMap(({ layers }) => layers);

describe.each(MAPS)('the pictures of $name', (map) => {
  test('are those of its table and no others', () => {
    const files = readdirSync(join(root, 'public/assets/harita', map.name));
    // Sorted on both sides, since the table's order is not that of the folder. A key used twice in
    // a map fails too, as a folder holds a name only once.
    expect(files.sort()).toEqual(
      keysOf(layersOf(map))
        .map((key) => `${key}.webp`)
        .sort(),
    );
  });

  test('meet what the table asks of them', async () => {
    for (const layer of layersOf(map)) expect(await faultsOf(layer, (key) => fileOf(map, key))).toEqual([]);
  });

  test('stay under 2.5 MB in each region', () => {
    for (const { name, layers } of map.regions) expect(bytesOf(map, layers), name).toBeLessThan(2.5e6);
  });
});

test('all maps together stay under 40 MB', () => {
  expect(MAPS.reduce((sum, map) => sum + bytesOf(map, layersOf(map)), 0)).toBeLessThan(40e6);
});

describe('the check', () => {
  const folder = mkdtempSync(join(tmpdir(), 'map-check-'));
  afterAll(() => rmSync(folder, { recursive: true }));

  /** White ground as high as `skyline` says for each of 40 columns. */
  function draw(key: string, skyline: (x: number) => number) {
    // A row is 160 bytes, so 19 minus the row is the height above the lowest one: with a skyline
    // of 5, rows 15 to 19 are filled. All four bytes are alike, which gives opaque white or clear
    // black.
    const pixels = Uint8Array.from({ length: 40 * 20 * 4 }, (_, i) =>
      19 - Math.floor(i / 160) < skyline((i >> 2) % 40) ? 255 : 0,
    );
    return sharp(pixels, { raw: { width: 40, height: 20, channels: 4 } }).toFile(join(folder, `${key}.png`));
  }
  // Started once and awaited by every case, so that none reads a file before it is written.
  const drawn = Promise.all([
    draw('flat', () => 5),
    draw('flatN', () => 9),
    draw('flatW', () => 9),
    draw('up', (x) => (x < 20 ? 5 : 15)),
    draw('down', (x) => (x < 20 ? 15 : 5)),
    draw('tall', (x) => (x === 20 ? 20 : 5)),
  ]);

  test.each<[Partial<Layer>, string[]]>([
    [{ keys: ['up', 'down'], tiled: 'ring', solid: 5 }, []],
    [{ keys: ['up'], tiled: 'ring' }, ['up does not join up']],
    [{ keys: ['up', 'flat'] }, ['up does not join flat']],
    [{ keys: ['up', 'down'], tiled: 'any' }, ['up does not join up', 'down does not join down']],
    [{ density: 2 }, ['flat is 40 x 20, not 80 x 40']],
    [{ solid: 6 }, ['flat has holes in its lowest 6 rows']],
    [{ patch: [0.1, 0.5, 0.6, 0.9] }, ['flat has holes in its patch', 'flat has snow in its patch']],
    [{ keys: ['up'], free: 5 }, ['up is cut by a side edge']],
    [{ keys: ['tall'] }, ['tall is cut by its upper edge']],
    [{ night: 1 }, ['flatN has another outline than flat']],
    [{ winter: 1 }, ['flatW has another outline than flat']],
  ])('of %j finds %j', async (asked, faults) => {
    await drawn;
    // `winter: 0` switches off the winter pictures that are otherwise expected; `asked` comes last
    // so that it can override this.
    const layer = { name: 'flat', width: 40, height: 20, density: 1, winter: 0, ...asked };
    expect(await faultsOf(layer, (key) => join(folder, `${key}.png`))).toEqual(faults);
  });
});
