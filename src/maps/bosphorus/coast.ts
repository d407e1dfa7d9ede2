/** The far shore of the Bosphorus: two wooded hills full of houses, with a mosque and an old tower. */

import type { Rgb } from '../../core/color';
import { mod } from '../../core/math';
import { hash } from '../../render/hash';
import { type Air, litColour } from '../../render/scenery/air';
import { roughNoise, terrainNoise } from '../../render/scenery/noise';
import { sideways } from '../../render/scenery/props';
import { type Land, paintRelief } from '../../render/scenery/relief';
import type { Strip } from '../../render/scenery/strips';
import { box, fillPath, polygon } from '../../shell/draw/shapes';
import { shell } from '../../shell/state';

const PERIOD = 600;
const DEPTH = 130;
const HOUSES = 230;
const FOG = 0.3;
const MOSQUE_X = 191;
const TOWER_X = 453;
const WOODS: Rgb = [66, 106, 66];
const STONE: Rgb = [214, 204, 184];
const LEAD: Rgb = [128, 142, 158];
const TILES: Rgb = [176, 88, 60];
// biome-ignore format: a table
const PLASTERS: Rgb[] = [[236, 228, 210], [224, 196, 150], [214, 170, 156], [200, 206, 210]];
const LAMPLIGHT = '#ffd98a';

/**
 * The absolute value makes the sine repeat every 600 instead of every 1200. Without the noise the
 * crest is 16 high at x = 0 and 50 at x = 300.
 */
const crest = (x: number) => 16 + 34 * Math.abs(Math.sin((Math.PI * x) / PERIOD)) + 9 * terrainNoise(x / PERIOD, 0, 4);

const HILLS: Land = {
  depth: DEPTH,
  // The sine raises the slope from nothing at z = 0 to nearly the full crest at z = 1. The last
  // term stands outside it, so even the shoreline stays a little rough.
  heightAt(x, z) {
    const u = x / PERIOD;
    const v = (z * DEPTH) / PERIOD;
    return Math.sin(1.7 * z) * (crest(x) + 7 * roughNoise(u, v, 8, 2)) + 1.8 * Math.abs(terrainNoise(u, v, 128));
  },
  // The haze thickens up the slope, from 0.3 at z = 0 to 0.52 at z = 1.
  dress(spot) {
    spot.cover(WOODS);
    spot.fog = FOG + 0.22 * spot.z;
  },
};

/** Lit from the left; at night, floodlit. */
function rounded(air: Air, night: boolean, colour: Rgb, x: number, half: number): CanvasGradient {
  // At night the two floodlit tones replace the given colour altogether, so stone and lead look
  // alike.
  return sideways(x - half, x + half, [
    [0.2, night ? '#f0cd92' : litColour(air, colour, 0.95, FOG)],
    [1, night ? '#7d6650' : litColour(air, colour, 0.15, FOG)],
  ]);
}

/**
 * Heights count upwards from the strip's foot, hence the minus signs. A minaret with eaves at 60
 * and its tip at 73 has a shaft from 12 to 60, a ring at 53 and a cone of 13. The cone is passed
 * `false` for night, so it keeps its lead colour.
 */
function paintSpire(air: Air, night: boolean, x: number, half: number, eaves: number, tip: number): void {
  box(rounded(air, night, STONE, x, half), x - half, -eaves, 2 * half, eaves - 12);
  box(rounded(air, night, STONE, x, half + 1), x - half - 1, 7 - eaves, 2 * half + 2, 1.4);
  polygon(rounded(air, false, LEAD, x, half), [x - half - 0.6, -eaves, x, -tip, x + half + 0.6, -eaves]);
}

function paintLandmarks(air: Air, night: boolean): void {
  const { ctx } = shell;
  // biome-ignore format: a table of domes: x from the middle, height of the base, radius
  for (const [dx, base, radius] of [[0, 40, 14], [-16, 32, 9], [16, 32, 9], [0, 31, 8], [-27, 27, 5], [27, 27, 5]]) {
    // Later rows of the table paint over earlier ones, so the small domes stand in front of the
    // large one.
    const x = MOSQUE_X + dx;
    box(rounded(air, night, STONE, x, radius), x - radius, -base, 2 * radius, base - 12);
    for (let pane = 2 - radius; pane < radius - 1; pane += 3) box('rgba(30,40,60,0.45)', x + pane, 1.5 - base, 1, 2.4);
    ctx.beginPath();
    // From π round to 0 is the upper half only; the middle dome rises 0.8 × 14 = 11.2 above its
    // base.
    ctx.ellipse(x, -base, radius, 0.8 * radius, 0, Math.PI, 0);
    fillPath(rounded(air, night, LEAD, x, radius));
  }
  for (const side of [-1, 1]) paintSpire(air, night, MOSQUE_X + 40 * side, 1.4, 60, 73);
  paintSpire(air, night, TOWER_X, 6, 50, 66);
  for (let pane = -4.4; pane < 5; pane += 2.6) box('rgba(30,40,60,0.55)', TOWER_X + pane, -48, 1.2, 3);
}

/** From the top of the slope down; `low` and `high` choose the houses by their share of the way up. */
function paintHouses(air: Air, night: boolean, left: number, right: number, low: number, high: number): void {
  // Counting down puts the lower houses in front of the higher ones. The two calls share the 230
  // without overlap: 229 to 138, then 137 to 0.
  for (let i = Math.round(high * HOUSES) - 1; i >= low * HOUSES; i--) {
    // Picks the copy of the house that falls within one period from left - 10; the 10 keeps a
    // house that straddles the left edge. With a place of 30 and left = 300, the remainder is 340
    // and x becomes 630, one period on.
    const x = left - 10 + mod(hash(i + 913) * PERIOD - left + 10, PERIOD);
    if (x > right + 1) continue;
    // The power crowds the houses towards the water. Where the crest is 50, number 115 stands at
    // 0.8 × 50 × 0.354 + 0.5, about 14.6 up.
    const base = -0.8 * crest(x) * (i / HOUSES) ** 1.5 - 0.5;
    const w = 4.5 + 4 * hash(i + 7);
    const h = 3.4 + 2.6 * hash(i + 11);
    const plaster = PLASTERS[i % PLASTERS.length];
    box(litColour(air, plaster, 0.8, FOG), x, base - h, w, h);
    box(litColour(air, plaster, 0.15, FOG), x + w - 1.4, base - h, 1.4, h);
    const top = base - h;
    polygon(litColour(air, TILES, 0.7, FOG), [
      x - 0.6,
      top,
      x + 1.2,
      top - 1.7,
      x + w - 1.2,
      top - 1.7,
      x + w + 0.6,
      top,
    ]);
    for (let pane = 0.8; pane < w - 2; pane += 1.8) {
      // The choice hangs on the house's number and the pane's offset, so neighbouring windows
      // differ.
      box(night && hash(i + pane) < 0.45 ? LAMPLIGHT : 'rgba(30,40,60,0.45)', x + pane, top + 1, 0.9, 1.3);
    }
  }
}

const coast = (night: boolean): Strip => ({
  period: PERIOD,
  height: 75,
  // The landmarks go between the two groups of houses, so that the lower group hides their feet,
  // which end 12 above the strip's foot.
  paint(c, air, left, right) {
    paintRelief(c, HILLS, air, left, c.canvas.width / (right - left));
    paintHouses(air, night, left, right, 0.6, 1);
    paintLandmarks(air, night);
    paintHouses(air, night, left, right, 0, 0.6);
  },
});

/**
 * Whether it is night is fixed when a strip is made, hence one for each.
 */
export const COASTS = { day: coast(false), night: coast(true) };
