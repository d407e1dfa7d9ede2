/*
 * Describes one map as plain data at one pixel per unit, except for `pilon`. No layer asks for
 * night pictures; two ask for a lamp picture, and winter pictures are made unless `winter` is 0.
 * Fixed places are written as metre times 22 times factor, hence the 6.6 and the 2.2.
 */
import type { Layer, MapTable } from '../table';

/** The fjord's pictures have one pixel per unit; the game tints them for the night. */
const sized = (name: string, width: number, height: number, rest?: Partial<Layer>): Layer => ({
  name,
  width,
  height,
  density: 1,
  ...rest,
});

/**
 * `free: 0` demands that neither side edge is touched at any height.
 */
const sprite = (name: string, width: number, height: number) => sized(name, width, height, { free: 0 });

/** Land in the middle distance whose left edge stands at that metre of the loop. */
const piece = (name: string, width: number, metre: number, rest?: Partial<Layer>) =>
  sized(name, width, 190, { place: { factor: 0.3, base: -3, left: metre * 6.6 }, ...rest });

/**
 * The rings' widths go a whole number of times into what they move over the 4800 m, so the loop
 * ends as it began: `L1` moves 4800 × 22 × 0.04 = 4224 units, twice its 2112. A change to length,
 * factor or width has to keep this.
 */
export const FJORD: MapTable = {
  name: 'fjord',
  regions: [
    {
      name: 'loop',
      length: 4800,
      layers: [
        sized('L1', 2112, 150, { tiled: 'ring', solid: 12, place: { factor: 0.04, base: 20 } }),
        sized('L2', 5280, 160, { tiled: 'ring', solid: 26, place: { factor: 0.1, base: 0 } }),
        sized('selaleW', 64, 150, { place: { factor: 0.1, base: 0, left: 3500 * 2.2 } }),
        piece('burunT', 2980, 442),
        piece('koyP', 6257, 860, { lamps: 'koyGeceP' }),
        piece('ormanP', 5950, 2292),
        piece('selaleP', 5597, 3160),
        sized('kiyi', 2420, 26, { tiled: 'ring', solid: 7, place: { factor: 0.55, base: -6 } }),
      ],
    },
    {
      name: 'sprites',
      layers: [
        sprite('ada0', 240, 60),
        sprite('ada1', 170, 50),
        sprite('tekne', 80, 46),
        sized('burunK', 218, 44),
        sprite('ladin0', 64, 122),
        sprite('ladin1', 56, 100),
        sprite('ladin2', 48, 76),
        sprite('hus', 68, 92),
        sprite('kaya0', 56, 28),
        sprite('kaya1', 40, 20),
      ],
    },
    { name: 'bridge', layers: [sized('pilon', 64, 368, { density: 2, towering: true })] },
    {
      name: 'tunnel',
      layers: [
        sized('tici', 1100, 166, { tiled: 'ring', solid: 166, lamps: 'ticiIsik', winter: 0 }),
        sized('tgiris', 748, 166, { towering: true }),
        sized('tcikis', 748, 166, { towering: true }),
        sized('perdeG', 970, 260),
        sized('perdeC', 970, 260),
      ],
    },
  ],
};
