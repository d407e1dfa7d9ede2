/*
 * Describes one map as plain data: three regions with a length, which can be composed, and three
 * without, which only hold pictures to be made. The builders fill in size and place, so a region
 * reads as a list from far to near. Whatever is passed as `rest` replaces the default `free: 0`
 * instead of joining it, so the tiled horizon is not tested for clear sides.
 */
import type { Layer, MapTable, Place } from '../table';

/** Every picture has a night picture as fine as itself, and none has a light layer. */
const sized = (name: string, width: number, height: number, place: Place, rest?: Partial<Layer>): Layer => ({
  name,
  width,
  height,
  night: 2,
  place,
  ...(rest ?? { free: 0 }),
});

const strait = (name: string) => sized(name, 1240, 90, { factor: 0.03, base: 34, left: 597 });
const ridge = (name: string) => sized(name, 1560, 128, { factor: 0.05, base: 36, left: 876 });
/**
 * At metre 0 its left edge stands at 190 - 190 = 0, and over 1500 m it moves 1500 × 22 × 0.1 =
 * 3300 units. With the view's 960 that takes 4260 of its 5170, so it fills the view throughout.
 */
const shore = (name: string) => sized(name, 5170, 176, { factor: 0.1, base: 0, left: -190 });

/** A region is named after what is seen from it. */
export const BOSPHORUS: MapTable = {
  name: 'bosphorus',
  regions: [
    {
      name: 'strait',
      length: 900,
      water: 40,
      layers: [
        sized('ufukU', 2048, 56, { factor: 0.03, base: 34 }, { tiled: 'ring', solid: 7 }),
        strait('kuzeyK'),
        strait('guneyK'),
      ],
    },
    {
      name: 'asia',
      length: 1500,
      water: 40,
      layers: [ridge('asyU'), shore('asyO'), sized('kiz', 232, 144, { factor: 0.13, base: 4, anchor: 1250 })],
    },
    {
      name: 'europe',
      length: 1500,
      water: 40,
      layers: [ridge('avrU'), shore('avrO'), sized('hisarK', 900, 176, { factor: 0.35, base: -4, anchor: 1480 })],
    },
    {
      name: 'bridges',
      layers: [
        { name: 'kule0', width: 94, height: 358, night: 2, towering: true },
        { name: 'kule1', width: 124, height: 320, night: 2, towering: true },
        { name: 'ankraj', width: 204, height: 178, night: 2, free: 0 },
      ],
    },
    { name: 'canopy', layers: [{ name: 'kanopi', width: 900, height: 170, night: 2 }] },
    {
      name: 'tunnel',
      layers: [
        { name: 'agiz', width: 120, height: 340, night: 2, towering: true },
        // Its own lamps light the wall at every hour.
        ...['tunel', 'tunelD'].map(
          (name): Layer => ({ name, width: 1100, height: 340, tiled: 'ring', solid: 340, winter: 0 }),
        ),
      ],
    },
  ],
};
