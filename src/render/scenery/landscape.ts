/** The ranges, hills and woods behind the road, as strips. */

import { lerpCol, type Rgb, rgbOf } from '../../core/color';
import { clamp01, lerp, mod, smoothstep } from '../../core/math';
import type { HillColours, SceneFlag } from '../../drive/maps/state';
import { box, verticalGradient } from '../../shell/draw/shapes';
import { hash, seededRandom } from '../hash';
import { hazeColour } from './air';
import { paintPine } from './foliage';
import { paintHillside, type Settled } from './hillside';
import { ridgedNoise, roughNoise, terrainNoise } from './noise';
import { bakedProp } from './props';
import { type Land, paintRelief } from './relief';
import type { Strip } from './strips';
import { hillHeight, RANGE_WAVELENGTH, rangeHeight, TERRAIN_PERIOD } from './terrain';

/**
 * Builds the backdrop as strips that repeat after a period and paint any span from left to right.
 * Mountains, hills and meadow each define a Land: heightAt shapes the ground at x and at a depth
 * share z, and dress layers colours on a spot and sets its haze. stripOf passes that Land to
 * paintRelief, and the hills then add trees and farms standing on the same ground. The forest band
 * has no relief and places baked pines instead. hillStrip makes a country's three strips together
 * at the first request and keeps them.
 */
const ROCK: Rgb = [120, 120, 128];
const SNOW: Rgb = [236, 241, 250];
const WOOD: Rgb = [46, 88, 52];
const WINTER_WOOD: Rgb = [74, 92, 100];
const MEADOW = '#6f9f48';
// biome-ignore format: a table
const CROPS: Rgb[] = [[196, 180, 96], [126, 164, 70], [84, 134, 62], [160, 172, 84], [150, 126, 84]];

function stripOf(land: Land, period: number, height: number): Strip {
  return {
    period,
    height,
    // The last argument is pixels per unit, so the canvas must span exactly left to right: 512
    // pixels over 256 units give 2.
    paint: (c, air, left, right) => paintRelief(c, land, air, left, c.canvas.width / (right - left)),
  };
}

/** `snowLine` and `treeLine` are shares of the amplitude; `fog` is the haze before its summits. */
function range(amplitude: number, snowLine: number, treeLine: number, fog: number, octaves: number): Strip {
  const period = (TERRAIN_PERIOD / 2) * RANGE_WAVELENGTH;
  const depth = 2.6 * amplitude;
  const land: Land = {
    depth,
    heightAt(x, z) {
      const u = x / period;
      // The shift grows with the amplitude, so the two ranges read separate bands of the noise:
      // 588 to 806 for amplitude 84, 854 to 1171 for 122, before the division.
      const v = (z * depth + 7 * amplitude) / period;
      const massif = rangeHeight(x / RANGE_WAVELENGTH + 0.25 * terrainNoise(u, v, 16));
      // 0 at the foot and highest near z = 0.83, so the crest lies a little before the far edge.
      const rise = Math.sin(1.9 * z);
      const crests = ridgedNoise(u + 0.006 * terrainNoise(u, v, 32), v, 16, octaves);
      return amplitude * rise * (0.36 * massif * rise + (0.3 + 0.36 * massif) * crests);
    },
    dress(spot, air) {
      const level = spot.height / amplitude;
      const patchy = terrainNoise(spot.x / period, (spot.z * depth) / period, 256);
      // A snow line of 9 is far above any summit, which keeps HAZE_RANGE bare unless the air is
      // snowy; BIG_RANGE turns white from about 0.55.
      const snowFrom = air.snowy ? 0.1 : snowLine;
      spot.cover(ROCK);
      spot.cover(air.snowy ? WINTER_WOOD : WOOD, 5 * (treeLine - level) + 0.4 * patchy + 0.5 * (1 - spot.slope));
      spot.cover(SNOW, 12 * (level - snowFrom) + 0.7 * patchy + 2.2 * (0.9 - spot.slope));
      // Haze gathers in the valleys. With `fog` at 0.3 it is 0.66 at level 0 and back to 0.3 from
      // a level of about 0.53 upwards.
      spot.fog = lerp(fog, 0.9, 0.6 * clamp01(1 - 1.9 * level) ** 2);
    },
  };
  return stripOf(land, period, 1.2 * amplitude);
}

export const HAZE_RANGE = range(84, 9, 0.85, 0.64, 5);
export const BIG_RANGE = range(122, 0.55, 0.4, 0.3, 6);

/** A region of the Karma route, or a map. */
type Country = Partial<Record<SceneFlag, boolean | string>> & { hill?: HillColours };

export type HillRow = 0 | 1 | 2;

const DUSK_HILLS: HillColours = ['#243350', '#1c2740'];
/** The far and the near hills. */
const HILL_ROWS = [
  { amplitude: 46, wavelength: 240, fog: 0.3, crown: 2048, crownHeight: 2.2 },
  { amplitude: 30, wavelength: 150, fog: 0.07, crown: 512, crownHeight: 4 },
];

function grassOf(country: Country, row: number): Rgb {
  return rgbOf(lerpCol((country.hill ?? DUSK_HILLS)[row], MEADOW, country.bigMountain ? 0.36 : 0.5));
}

function hills(country: Country, row: number): Strip {
  const { amplitude, wavelength, fog, crown, crownHeight } = HILL_ROWS[row];
  const period = TERRAIN_PERIOD * wavelength;
  const depth = 2.6 * amplitude;
  const grass = grassOf(country, row);
  const wooded = country.forest ? 0.36 : country.animals ? -0.3 : -0.12;
  // `wooded` shifts the noise before it is cut to 0..1. At -0.12, woods begin where the noise
  // passes 0.12 and are full from about 0.23; at 0.36, noise of 0 is already dense forest.
  const woodsAt = (u: number, v: number) => clamp01(9 * (roughNoise(u, 2 * v + row, 32, 2) + wooded));
  const rugged = country.bigMountain ? 0.5 : 0.16;
  // Remembers the crest of the last x, which does not depend on z, so walking down a column works
  // it out once. NaN equals no number, so the first call always fills it.
  const column = { x: Number.NaN, crest: 0 };
  const land: Land = {
    depth,
    heightAt(x, z) {
      const u = x / period;
      const v = (z * depth) / period;
      if (column.x !== x) {
        column.x = x;
        column.crest = 5 + amplitude * Math.max(0.04, hillHeight(x / wavelength));
      }
      const folds = 0.2 * roughNoise(u, 1.6 * v, 32, 2) + rugged * (ridgedNoise(u, v, 64, 3) - 0.6);
      // The folds grow in from the foot, where the height is 0, so the hill meets the land before
      // it in a straight line.
      const ground = column.crest * (Math.sin(1.7 * z) * 0.92 + smoothstep(3 * z) * folds);
      // Woods raise the ground by an uneven canopy, which makes the skyline bumpy where there are
      // trees.
      const woods = woodsAt(u, v);
      return woods > 0 ? ground + woods * crownHeight * (0.3 + Math.abs(terrainNoise(u, v, crown / 2))) : ground;
    },
    dress(spot, air) {
      const u = spot.x / period;
      const v = (spot.z * depth) / period;
      spot.cover(air.snowy ? SNOW : grass);
      if (country.animals) {
        // One period adds 48 to the sum, and the modulo removes it, so the fields on both sides of
        // the seam agree.
        const parcel = mod(Math.floor(48 * u + 1.6 * spot.z + 0.5 * terrainNoise(u, v, 32)), 48);
        // The step of 57 between depth bands exceeds the 48 parcels, so no two fields of a row
        // share a number.
        const crop = hash(parcel + 57 * Math.floor(3.4 * spot.z + terrainNoise(u, v, 16)) + row);
        spot.cover(CROPS[Math.floor(crop * CROPS.length)], 0.62);
      }
      if (country.bigMountain) spot.cover(ROCK, 3.4 * (spot.slope - 0.62) + 1.2 * roughNoise(u, 3 * v, 64, 4));
      // The same function that raised the canopy colours it, so the dark patches sit on the raised
      // ground.
      spot.cover(air.snowy ? WINTER_WOOD : WOOD, woodsAt(u, v));
      spot.brighten(1 + (air.snowy ? 0.03 : 0.13) * roughNoise(u, 2 * v, 128, 4));
      spot.fog = fog + 0.14 * spot.z;
    },
  };
  const bare = stripOf(land, period, 1.15 * amplitude + 14);
  const settled: Settled = {
    land,
    period,
    row,
    pines: !!(country.forest || country.bigMountain),
    // Hillside works in x and z, so this converts to the noise coordinates used above; trees and
    // farms then agree with the painted woods.
    woodsAt: (x, z) => woodsAt(x / period, (z * depth) / period),
  };
  return {
    ...bare,
    paint(c, air, left, right) {
      // The relief has to come first, as the trees and farms are painted over it.
      bare.paint(c, air, left, right);
      paintHillside(settled, air, left, right);
    },
  };
}

/** How far the meadow reaches below the horizon: as far as the steepest road dips. */
export const MEADOW_DEPTH = 96;

/** The level land between the hills and a road that falls away from them. */
function meadow(country: Country): Strip {
  const period = 640;
  const grass = grassOf(country, 1);
  const land: Land = {
    depth: 5 * MEADOW_DEPTH,
    // The far edge reaches 97, one more than the strip's height, so no gap opens at the top. The
    // sine flattens the bumps to nothing at both edges.
    heightAt: (x, z) => (MEADOW_DEPTH + 1) * z + 9 * Math.sin(Math.PI * z) * roughNoise(x / period, 0.6 * z, 4, 2),
    dress(spot, air) {
      spot.cover(air.snowy ? SNOW : grass);
      spot.brighten(1 + (air.snowy ? 0.04 : 0.16) * roughNoise(spot.x / period, 0.6 * spot.z ** 2, 16, 5));
      // Rises from 0 at the near edge to 0.07 at the far one, the haze the near hills have at
      // their foot, so the two join without a step.
      spot.fog = HILL_ROWS[1].fog * spot.z;
    },
  };
  return stripOf(land, period, MEADOW_DEPTH);
}

/**
 * Keyed by the object itself, so an equal copy gets strips of its own. Colours and woods are fixed
 * when the strips are built; treat a country as unchanging after that.
 */
const stripsByCountry = new WeakMap<Country, Strip[]>();

/** A country's far (0) or near (1) hills, or the meadow before them (2). */
export function hillStrip(country: Country, row: HillRow): Strip {
  let strips = stripsByCountry.get(country);
  if (!strips) {
    // The order is what HillRow indexes: far hills, near hills, meadow.
    strips = [hills(country, 0), hills(country, 1), meadow(country)];
    stripsByCountry.set(country, strips);
  }
  return strips[row];
}

/** Far pines every 22 units, with lower ones behind the gaps. */
const FOREST = { spacing: 22, pines: 48 };

/**
 * The first two are for the front row, the last two, with more haze, for the back. Each has its
 * own fixed seed, so the four differ but come out the same every time.
 */
const FAR_PINES = [0.14, 0.18, 0.28, 0.32].map((fog, i) =>
  bakedProp([-22, -52, 22, 2], (c, air) => {
    c.scale(1.3, 1);
    paintPine(seededRandom(977 * i + 5), air, fog, 0.35);
  }),
);

export const FOREST_BAND: Strip = {
  period: FOREST.spacing * FOREST.pines,
  height: 38,
  paint(c, air, left, right) {
    for (const back of [true, false]) {
      // Goes past both ends of the span, because a tree's offset and width can carry it in from a
      // neighbouring slot.
      for (let slot = Math.floor(left / FOREST.spacing) - 1; slot <= right / FOREST.spacing + 1; slot++) {
        // The modulo repeats the row after 48 slots. Adding 100 gives the back row other sizes and
        // offsets, and being even it keeps the two kinds alternating.
        const i = mod(slot, FOREST.pines) + (back ? 100 : 0);
        const height = 18 + 16 * hash(1.7 * i);
        const x = (slot + (back ? 0.5 : 0)) * FOREST.spacing + 6 * hash(i + 3) - 3;
        // The pine is 50 high, so dividing by 50 turns the wanted height of 18 to 34 into a scale.
        FAR_PINES[(back ? 2 : 0) + (i % 2)](x, 0, height / 50);
      }
    }
    // Confines the mist to the pines already painted, leaving the gaps between them clear.
    c.globalCompositeOperation = 'source-atop';
    const mist = verticalGradient(-26, 0, [
      [0, hazeColour(air, 0)],
      [1, hazeColour(air, 0.3)],
    ]);
    box(mist, left, -26, right - left, 26);
  },
};
