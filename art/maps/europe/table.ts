/*
 * Describes one map as plain data, from which the jobs, the check and the composer take their
 * work. The shared `band` spreads its last argument over the usual values, so a key given there
 * wins: `amsY` asks for two tiles but gets the three named in `keys`. Layers without a place, such
 * as `tekne`, are made but not composed. File names carry the map and the key but not the region,
 * so a key may occur only once in the whole map.
 */
import { band, landmark, passage, sheet } from '../layers';
import type { MapTable } from '../table';

/**
 * `gaps` counts the empty slots put behind the given cells, and a cell named twice is drawn twice
 * as often: `trees(22, 0, 0, 1)` makes 25 entries, so about 8 % of the slots get cell 0, 4 % cell
 * 1 and 88 % nothing.
 */
const trees = (gaps: number, ...cells: number[]) => ({ sheet: 'euAgac', cells: [...cells, ...Array(gaps).fill(-1)] });

/**
 * The cell numbers count from 0 in the sheet of the last region, whose 12 cells make 11 the
 * highest allowed. Where a builder's result is spread, the changes must stand after it or they are
 * overwritten.
 */
export const EUROPE: MapTable = {
  name: 'europe',
  regions: [
    {
      name: 'ams',
      length: 1700,
      layers: [
        band('amsU', 1, 160, 0.05, 2, { solid: 20 }),
        band('amsO', 1, 176, 0.16, 1, { solid: 16 }),
        // The tile with the drawbridge takes the place of either of the others.
        band('amsY', 2, 156, 0.45, -2, { keys: ['amsY1', 'amsY2', 'kopru'], tiled: 'any', night: 2, solid: 14 }),
        { name: 'tekne', width: 124, height: 22, night: 2, lights: true, free: 0 },
      ],
    },
    {
      name: 'pld',
      length: 1300,
      layers: [
        band('pldU', 1, 110, 0.03, 1, { solid: 30 }),
        band('pldO', 1, 140, 0.18, 2, { solid: 20 }),
        landmark('dgr', 1200, 170, 0.3, 0, 650),
      ],
      roadside: trees(22, 0, 0, 1),
    },
    {
      name: 'obn',
      length: 1500,
      layers: [
        band('obnU', 1, 140, 0.035, 1, { solid: 30 }),
        landmark('mtr', 900, 170, 0.08, 3, 800),
        band('obnO', 1, 165, 0.18, 2, { solid: 20 }),
      ],
      roadside: trees(20, 3, 3, 4),
    },
    {
      name: 'rkp',
      length: 800,
      water: 40,
      layers: [
        {
          name: 'rkpK',
          keys: ['rkpK1', 'rkpK2'],
          width: [1300, 1640],
          height: 151,
          night: 1,
          lights: true,
          place: { factor: 0.06, base: 13, left: -300 },
        },
      ],
    },
    {
      name: 'ren',
      length: 1500,
      layers: [
        band('renU', 1, 170, 0.04, 3, { solid: 30 }),
        band('renO', 2, 140, 0.16, 12, { solid: 20 }),
        landmark('sato', 640, 170, 0.2, 2, 750),
      ],
      roadside: trees(16, 2),
    },
    {
      name: 'bav',
      length: 1100,
      layers: [
        band('bavU', 1, 155, 0.035, 1, { solid: 30, lights: false }),
        band('bavO', 1, 165, 0.16, 1, { solid: 20 }),
        band('bavY', 2, 175, 0.45, -10, { night: 2, solid: 14 }),
      ],
      roadside: trees(14, 2, 3),
    },
    {
      name: 'alp',
      length: 2300,
      layers: [
        // The cargo mission cuts the face of its ridge from this.
        band('alpU', 1, 156, 0.025, 1, { solid: 30, lights: false, patch: [0.04, 0.26, 0.66, 0.92] }),
        band('alpO', 2, 120, 0.12, 10, { solid: 12 }),
        landmark('vya', 1200, 170, 0.2, 0, 1250),
        { name: 'tren', width: 300, height: 24, night: 2, lights: true, free: 0 },
        band('alpY', 2, 160, 0.45, -8, { night: 2, free: 8 }),
      ],
      roadside: trees(22, 3, 3, 3, 11),
    },
    {
      name: 'passages',
      layers: [
        ...['agiz0', 'agiz1', 'agiz2'].map((name) => passage(name, 386, 340)),
        passage('ust', 600, 190),
        passage('ankraj', 202, 400),
      ],
    },
    {
      name: 'bridge',
      layers: [
        // Half an arch, in two pictures that overlap a little; the other half is its mirror image.
        ...['kemer0', 'kemer1'].map((name) => ({ ...passage(name, 1051, 108), towering: false })),
        { ...passage('ayak', 40, 42), towering: false, lights: false },
      ],
    },
    { name: 'roadside', layers: [sheet('euAgac', 12, 110)] },
  ],
};
