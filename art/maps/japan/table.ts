import type { Layer, MapTable, Place } from '../table';

const LIT = { night: 2, lights: true };

const numbered = (name: string, tiles: number) => Array.from({ length: tiles }, (_, i) => `${name}${i + 1}`);

const band = (name: string, tiles: number, height: number, place: Place, rest?: Partial<Layer>): Layer => ({
  name,
  keys: numbered(name, tiles),
  height,
  tiled: 'ring',
  place,
  ...LIT,
  ...rest,
});

const landmark = (name: string, width: number, height: number, place: Place): Layer => ({
  name,
  width,
  height,
  free: 0,
  place,
  ...LIT,
});

export const JAPAN: MapTable = {
  name: 'japan',
  regions: [
    {
      name: 'tokyo',
      length: 1800,
      layers: [
        band('tkU', 1, 140, { factor: 0.05, base: 2 }, { solid: 10 }),
        band('tkO', 2, 140, { factor: 0.16, base: 0 }, { solid: 10 }),
        landmark('gokagaci', 70, 200, { factor: 0.12, base: 0, anchor: 1250 }),
        landmark('kule', 110, 186, { factor: 0.2, base: -1, anchor: 450 }),
        band(
          'tkY',
          3,
          190,
          { factor: 0.42, base: -1 },
          { keys: [...numbered('tkY', 3), ...numbered('tkYa', 2)], tiled: 'any', solid: 2 },
        ),
      ],
    },
    {
      name: 'bay',
      length: 900,
      water: 40,
      layers: [band('koy', 2, 140, { factor: 0.06, base: 0, left: -700 }, { width: [1600, 1880], tiled: undefined })],
    },
    {
      name: 'country',
      length: 2600,
      roadside: { sheet: 'agac', cells: [0, 1, 2, 5, 3, 6, -1, -1, -1, -1, -1, -1, -1, -1, -1, -1] },
      layers: [
        { ...landmark('fuji', 1200, 146, { factor: 0.03, base: 6, anchor: 1500 }), lights: false },
        band('kirU', 1, 60, { factor: 0.035, base: 26 }, { solid: 4, lights: false }),
        landmark('tkUz', 640, 84, { factor: 0.045, base: 22, anchor: 150 }),
        band('kirO', 3, 96, { factor: 0.2, base: 14 }, { solid: 13 }),
        band('tarla', 2, 64, { factor: 0.32, base: -1 }, { solid: 16 }),
      ],
    },
    {
      name: 'kyoto',
      length: 2200,
      roadside: { sheet: 'agac', cells: [3, 4, 5, 6, -1, -1, -1, -1, -1, -1, -1, -1, -1, -1] },
      layers: [band('kyO', 3, 170, { factor: 0.2, base: -1 }, { solid: 28 })],
    },
    { name: 'roadside', layers: [{ name: 'agac', width: 1200, height: 110, cell: 150, ...LIT }] },
  ],
};
