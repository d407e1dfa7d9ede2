/*
 * Describes one map as plain data from which its pictures are made, checked and composed. `fine`
 * spreads `night: 2` last and so overrides the 1 that the builders set; `tkU`, the farthest layer
 * of its region, stands outside it and keeps its night picture at half size.
 */
import { band, landmark, passage, sheet } from '../layers';
import type { Layer, MapTable } from '../table';

/** Night pictures as fine as those of the day. */
const fine = (...layers: Layer[]): Layer[] => layers.map((layer) => ({ ...layer, night: 2 }));

/**
 * The `cells` pick from the sheet `agac`, whose 8 cells allow 0 to 7; with 6 of 16 entries filled,
 * about three slots in eight of `country` hold something. In `bay` the two pictures make 3480
 * units, and at its end, 900 × 22 × 0.06 = 1188 units on, they still reach from -1698 to 1782
 * across the view.
 */
export const JAPAN: MapTable = {
  name: 'japan',
  regions: [
    {
      name: 'tokyo',
      length: 1800,
      layers: [
        band('tkU', 1, 140, 0.05, 2, { solid: 10, quality: 0.8 }),
        ...fine(
          band('tkO', 2, 140, 0.16, 0, { solid: 10, quality: 0.85 }),
          landmark('gokagaci', 60, 180, 0.12, 0, 1250),
          landmark('kule', 100, 168, 0.2, -1, 450),
          band('tkY', 5, 190, 0.42, -1, {
            keys: ['tkY1', 'tkY2', 'tkY3', 'tkYa1', 'tkYa2'],
            tiled: 'any',
            solid: 2,
            quality: 0.92,
          }),
        ),
      ],
    },
    {
      name: 'bay',
      length: 900,
      water: 40,
      layers: fine({
        name: 'koy',
        keys: ['koy1', 'koy2'],
        width: [1600, 1880],
        height: 140,
        lights: true,
        place: { factor: 0.06, base: 0, left: -700 },
      }),
    },
    {
      name: 'country',
      length: 2600,
      roadside: { sheet: 'agac', cells: [0, 1, 2, 5, 3, 6, -1, -1, -1, -1, -1, -1, -1, -1, -1, -1] },
      layers: fine(
        { ...landmark('fuji', 1200, 146, 0.03, 6, 1500), lights: false },
        band('kirU', 1, 60, 0.035, 26, { solid: 4, lights: false }),
        landmark('tkUz', 640, 100, 0.045, 22, 150),
        band('kirO', 3, 110, 0.2, 14, { solid: 13 }),
        band('tarla', 2, 64, 0.32, -1, { solid: 16 }),
      ),
    },
    {
      name: 'kyoto',
      length: 2200,
      roadside: { sheet: 'agac', cells: [3, 4, 5, 6, -1, -1, -1, -1, -1, -1, -1, -1, -1, -1] },
      layers: fine(band('kyO', 3, 176, 0.2, -1, { solid: 28 })),
    },
    {
      name: 'passages',
      layers: [
        ...['agizT', 'agizK'].map((name) => passage(name, 336, 340)),
        ...['ankraj0', 'ankraj1'].map((name) => passage(name, 192, 380)),
      ],
    },
    { name: 'bridge', layers: [passage('kopruKule', 148, 380)] },
    { name: 'roadside', layers: [{ ...sheet('agac', 8, 150), height: 110 }] },
  ],
};
