/** Mount Fuji and the thatched farmhouses. */

import { hexA, lerpCol, type Rgb } from '../../core/color';
import { clamp01, TAU } from '../../core/math';
import { box, disc, line, plate, polygon, radialGradient, verticalGradient } from '../../shell/draw/shapes';
import { hash, seededRandom } from '../hash';
import { type Air, currentAir } from './air';
import { type Leaves, paintCrown } from './foliage';
import { roughNoise } from './noise';
import { bakedProp, litProp } from './props';
import type { Land } from './relief';
import { paintRelief } from './relief';

// biome-ignore format: outlines as x, y pairs
const OUTLINES = {
  gable: [-27, -31, 0, -65, 27, -31],
  thatch: [-35, -31, 0, -72, 35, -31, 27, -29, 0, -63, -27, -29],
  thatchShade: [0, -72, 35, -31, 27, -29, 0, -63],
  roofSide: [0, -72, 24, -68, 54, -29, 35, -30],
  sideWall: [24, -31, 46, -30, 46, -2, 24, 0],
  porch: [-28, -17, -24, -21.5, 24, -21.5, 28, -17],
};
const WINDOW_LIGHT = '#ffd27a';
const STALKS = ['#c2ab72', '#2a2414', '#5c7038'];
// biome-ignore format: a table
const SHRUB_LEAVES: Leaves = [[30, 66, 40], [132, 176, 80]];

/**
 * `half` is the radius of the foot and `summit` that of the crater, in the same units as `height`.
 */
const FUJI = { half: 120, height: 104, summit: 15 };
const FUJI_ROCK: Rgb = [84, 92, 124];
const FUJI_SNOW: Rgb = [244, 247, 253];

/** The half of the cone that faces the road, furrowed by gullies that run down from the crater. */
const gullies = (x: number, z: number, cells: number) =>
  roughNoise(Math.atan2(x, (1 - z) * FUJI.half + 6) / TAU, 0.012 * z, cells, 3);

/**
 * Here z is 0 at the foot nearest the road and 1 on the line through the summit, so (1 - z) * half
 * is the distance in front of the axis.
 */
const FUJI_LAND: Land = {
  depth: FUJI.half,
  heightAt(x, z) {
    // 0 anywhere within the crater's radius of 15, and 1 from 120 outwards; a point 67.5 from the
    // axis gives 0.5.
    const down = clamp01((Math.hypot(x, (1 - z) * FUJI.half) - FUJI.summit) / (FUJI.half - FUJI.summit));
    // The leading factor brings the height to 0 at the foot whatever the gullies do. Halfway down,
    // without gullies, it is 0.5 * (104 * 0.69 - 2), about 35, so the flank is hollow, steeper
    // near the top.
    return (1 - down) * (FUJI.height * (1 - 0.62 * down) - 2 + (1.2 + 5 * down) * gullies(x, z, 32));
  },
  dress(spot) {
    const level = spot.height / FUJI.height;
    spot.cover(FUJI_ROCK);
    // Snow starts at 0.68 of the height. Subtracting the noise that also shapes the ground lets it
    // reach farther down in the furrows than on the ribs between them.
    spot.cover(FUJI_SNOW, 22 * (level - 0.68) - 4 * gullies(spot.x, spot.z, 32));
    spot.fog = 0.62 - 0.42 * level;
  },
};

export const drawFuji = bakedProp([-FUJI.half, -FUJI.height - 2, FUJI.half, 0], (c, air, scale) =>
  paintRelief(c, FUJI_LAND, air, -FUJI.half, scale),
);

/** The long side, which runs away to the right in the shade: boards under a deep, mossy thatch. */
function paintSide(wood: string, straw: string): void {
  // The wall comes before the roof, whose lower edge then covers the top of the boards.
  polygon(lerpCol(wood, '#10141c', 0.35), OUTLINES.sideWall);
  for (let x = 27; x < 46; x += 3) box('rgba(0,0,0,0.22)', x, -30, 0.6, 28);
  for (const x of [29, 38]) box('#9c9480', x, -21, 5, 7);
  polygon(lerpCol(straw, '#232a26', 0.42), OUTLINES.roofSide);
  // `down` follows the slope and `back` the ridge. At down 0 and back 1 a stalk starts at (23,
  // -67.5), close to the roof's far upper corner.
  for (let stalk = 0; stalk < 420; stalk++) {
    const down = 0.92 * hash(stalk + 0.2);
    const back = hash(stalk + 0.5);
    const x = 35 * down + (23 - 5 * down) * back;
    const y = -71.5 + 41 * down + (4 - 3 * down) * back;
    line(hexA(STALKS[stalk % STALKS.length], 0.35), 0.7, x, y, x + 2, y + 2.6);
  }
  line('#33281a', 3, 0, -71.5, 24, -67.5);
}

/** A footing of stones, and the shrubs before it. */
function paintGarden(air: Air, v: number): void {
  for (let x = -26; x < 46; x += 4) plate(lerpCol('#a6a49c', '#5c6066', hash(x + v)), x, -4.5, 4.4, 4.5, 1.4);
  // One generator serves all three shrubs in turn, so changing the first also changes the other
  // two. The seed comes from `v`, which keeps a house's garden the same at each painting.
  const random = seededRandom(Math.round(900 * v));
  for (const x of [-28, 22, 44])
    paintCrown(random, air, [[x, -4, 7 + 3 * random(), 5 + 2 * random()]], SHRUB_LEAVES, !!air.snowy);
}

/**
 * Paints from back to front: shaded side, front wall, gable, thatch, screens, porch, garden. The
 * cuts in `v` at 0.6, 0.5 and 0.4 must agree with the bands in HOUSES, or some variants would
 * never be seen.
 */
function paintHouse(v: number): void {
  const wood = v > 0.5 ? '#54402c' : '#41301f';
  const straw = v > 0.6 ? '#86703f' : '#a18850';
  const plaster = verticalGradient(-33, 0, [
    [0, '#8d8270'],
    [0.3, v > 0.4 ? '#ece3cf' : '#d9ceb6'],
    [1, '#bfb39a'],
  ]);
  paintSide(wood, straw);
  box(plaster, -24, -33, 48, 33);
  box(lerpCol(wood, '#a07c50', 0.3), -24, -16, 48, 16);
  for (let x = -22; x < 24; x += 2.5) box('rgba(0,0,0,0.25)', x, -16, 0.5, 16);
  for (let post = -24; post <= 21; post += 22.5) box(wood, post, -33, 3, 33);
  box(wood, -24, -33, 48, 2.5);
  box(wood, -24, -17, 48, 2);

  polygon(wood, OUTLINES.gable);
  // Each groove is as wide as the gable at its height, less a small margin: about 44 wide at y =
  // -36 and 11 at y = -57.
  for (let y = -36; y > -58; y -= 3) box('rgba(0,0,0,0.25)', (-27 * (y + 64)) / 34, y, (54 * (y + 64)) / 34, 0.6);
  polygon(straw, OUTLINES.thatch);
  // Odd stalks go right and even ones left. `inward` moves a stalk from the outer edge of the
  // thatch to the inner one: at the eaves, from (34, -32) to (26, -30).
  for (let stalk = 0; stalk < 260; stalk++) {
    const down = hash(stalk);
    const side = stalk % 2 ? 1 : -1;
    const inward = hash(stalk + 300);
    const x = side * down * (34 - 8 * inward);
    const y = -71 + 8 * inward + down * (39 - 6 * inward);
    line(lerpCol(straw, hash(stalk + 600) > 0.5 ? '#e2cc94' : '#3d3018', 0.45), 0.5, x, y, x + 1.4 * side, y + 2.6);
  }
  // Laid over the stalks, so that the straw on the right slope darkens along with the thatch
  // beneath it.
  polygon('rgba(30,20,8,0.26)', OUTLINES.thatchShade);
  plate('#33281a', -3.5, -74, 7, 5, 2);
  paintScreens('#f7f2e2');
  box('rgba(10,8,4,0.35)', -24, -17, 48, 3);
  polygon('#4b5260', OUTLINES.porch);
  box('#7c8594', -28, -17.6, 56, 0.8);
  paintGarden(currentAir(), v);
}

/** The paper screens: left, top, and panes across and down. */
// biome-ignore format: a table
const SCREENS = [[-19, -29.5, 4, 2], [6, -29.5, 4, 2], [-9, -14, 6, 3], [-11, -42, 3, 2], [2, -42, 3, 2], [-3, -52, 2, 2]];
/**
 * The pitch of the panes. Paper fills 2.5 of the 3 units, and the dark frame shows through the
 * rest as bars.
 */
const PANE = 3;

/**
 * Shared by the day painter and the lights, so the lit paper falls exactly on the pale paper.
 * Panes count row by row: in a screen 4 across, pane 5 is the second in the second row.
 */
function paintScreens(paper: string): void {
  for (const [x, y, across, down] of SCREENS) {
    box('#2b2014', x - 0.5, y - 0.5, across * PANE + 0.5, down * PANE + 0.5);
    for (let pane = 0; pane < across * down; pane++)
      box(paper, x + PANE * (pane % across), y + PANE * Math.floor(pane / across), PANE - 0.5, PANE - 0.5);
  }
}

function paintHouseLights(): void {
  const glow = radialGradient(0, -12, 1, 24, [
    [0, 'rgba(255,206,120,0.45)'],
    [1, 'rgba(255,206,120,0)'],
  ]);
  disc(glow, 0, -12, 24);
  paintScreens(WINDOW_LIGHT);
}

/** The houses differ from these values of `v` on. */
const HOUSES = [0.6, 0.5, 0.4, 0].map((from) => ({
  from,
  draw: litProp([-42, -77, 58, 0], () => paintHouse(from + 0.05), paintHouseLights),
}));

/** A farmhouse; `v` in [0, 1) varies its wood, plaster and thatch. */
export function drawJapanHouse(x: number, baseY: number, s: number, v: number): void {
  // Bands run from high to low, and the last one starts at 0, which ends the search for any `v`
  // that is not negative. For example, 0.47 stops at the band from 0.4 and shows the house painted
  // with 0.45.
  let kind = 0;
  while (v < HOUSES[kind].from) kind++;
  HOUSES[kind].draw(x, baseY, s);
}
