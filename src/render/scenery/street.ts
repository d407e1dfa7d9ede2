/** The houses and shops across the road in a town, and their mirror image on wet asphalt. */
import { type Rgb, rgbOf } from '../../core/color';
import { clamp01, lerp, mod } from '../../core/math';
import { box, plate, polygon, verticalGradient } from '../../shell/draw/shapes';
import { hash, seededRandom } from '../hash';
import { isikPisir, texel } from '../lights/textures';
import { type Air, litChannel, litColour } from './air';
import { roughNoise, terrainNoise } from './noise';
import type { Strip } from './strips';

export const STREET_PARALLAX = 0.42;
/**
 * The length after which houses and mirror image repeat. The mirror divides x by it before asking
 * for noise, which repeats every 1, so the ripples tile as well.
 */
const PERIOD = 1536;
const SHOP_HEIGHT = 12;
const STOREY = 8.5;
const LIT_SHARE = 0.34;
const FOG = 0.13;
/** How far a house's glow reaches beyond its walls. */
const OVERHANG = 12;

const WALLS = ['#d9c7a4', '#b9765a', '#c9ced0', '#d8a878', '#9db0a4', '#e2d8c4', '#a3675a', '#aab4c6'].map(rgbOf);
const AWNINGS = ['#b8433c', '#2f6f66', '#d19a3a', '#35578c', '#6b3f5e'].map(rgbOf);
const NEONS = ['#ff4f8e', '#3fd8ff', '#ffb23e', '#ff6a4a', '#5cf0b4', '#ffd98a'].map(rgbOf);
const ROOFS = ['#9a5440', '#565f70'].map(rgbOf);
const TRIM: Rgb = [236, 232, 222];
const GLASS: Rgb = [52, 74, 100];
const SNOW: Rgb = [236, 242, 252];
const LAMPLIGHT: Rgb = [255, 206, 130];
const ROOM_LIGHTS = ['#ffd890', '#ffc46e', '#ffe9bc', '#a8d4ff'];

interface House {
  x: number;
  w: number;
  storeys: number;
  wall: Rgb;
  /** The colour of its shop's sign. */
  neon: Rgb;
  /** Its shop window is dark at night. */
  closed: boolean;
  seed: number;
}

/**
 * The pick must be at least 0 and below 1; a pick of exactly 1 would give undefined.
 */
const oneOf = <T>(choices: readonly T[], pick: number): T => choices[Math.floor(pick * choices.length)];

/** Terraces of a few houses, with a garden between them. */
function planStreet(): House[] {
  // The fixed seed gives the same street at every start. The draws are taken in sequence, so
  // adding or moving one changes all the houses after it.
  const random = seededRandom(4711);
  const houses: House[] = [];
  // A house starts before 1466 and is at most 57 wide, so the last one ends before 1523 and cannot
  // run into the first of the next repetition.
  for (let x = 0; x < PERIOD - 70; ) {
    const w = 30 + 9 * Math.floor(4 * random());
    const storeys = 1 + Math.floor(3 * random());
    const i = houses.length;
    // Steps of 3 through eight wall colours visit all of them before one returns: 0, 3, 6, 1, 4,
    // 7, 2, 5.
    houses.push({
      x,
      w,
      storeys,
      wall: WALLS[(3 * i) % WALLS.length],
      neon: oneOf(NEONS, random()),
      closed: i % 4 === 1,
      seed: 31 * i + 7,
    });
    // A garden follows the third and the seventh of every seven houses, so terraces of three and
    // four take turns; the others stand wall to wall.
    x += w + (i % 7 === 2 || i % 7 === 6 ? 26 + 50 * random() : 0);
  }
  return houses;
}

/**
 * Planned once and shared by the street and its mirror, which therefore agree on where each house
 * stands.
 */
const HOUSES = planStreet();

const paintOf = (air: Air, colour: Rgb, light: number) => litColour(air, colour, light, FOG);

function paintRoof({ w, wall, seed }: House, top: number, air: Air): void {
  const pick = hash(seed + 1);
  const chimney = w * (0.15 + 0.6 * hash(seed + 2));
  if (pick < 0.6) {
    // Dividing by 0.6 stretches the picks that got here back to 0..1: 0.45 becomes 0.75 and takes
    // the second roof colour.
    const tiles = air.snowy ? SNOW : oneOf(ROOFS, pick / 0.6);
    // The chimney comes first, so that the roof hides its foot.
    box(paintOf(air, wall, 0.4), chimney, top - 9, 3, 6);
    polygon(paintOf(air, tiles, 0.7), [-1, top, 3.5, top - 6, w - 3.5, top - 6, w + 1, top]);
    polygon(paintOf(air, tiles, 0.2), [w - 5, top, w - 3.5, top - 6, w + 1, top]);
    // The tile lines shorten by 0.75 at each end per unit of height, the same slant as the roof's
    // sides, 4.5 across for 6 up.
    for (let y = 1.5; y < 6; y += 1.5) box('rgba(20,16,30,0.14)', 0.75 * y - 1, top - y, w + 2 - 1.5 * y, 0.4);
  } else {
    box(paintOf(air, wall, 0.35), chimney, top - 5, 8, 4);
    box(paintOf(air, air.snowy ? SNOW : wall, 0.85), 0, top - 2, w, 2);
  }
  box(paintOf(air, TRIM, 0.8), -0.7, top - 0.3, w + 1.4, 1.1);
  box('rgba(14,20,44,0.28)', 0, top + 0.8, w, 1.4);
}

function paintWindows({ w, storeys, seed }: House, air: Air): void {
  // The widths 30, 39, 48 and 57 get 4, 5, 6 and 7 bays.
  const bays = Math.round(w / 8.5);
  const trim = paintOf(air, TRIM, 0.7);
  const glass = paintOf(air, GLASS, 0.6);
  const balconies = hash(seed + 3) < 0.45;
  for (let storey = 0; storey < storeys; storey++) {
    const y = -SHOP_HEIGHT - (storey + 1) * STOREY + 2.6;
    for (let bay = 0; bay < bays; bay++) {
      const x = 1 + ((bay + 0.5) * (w - 2)) / bays - 1.7;
      const pick = hash(seed + 5.3 * bay + 17 * storey);
      const lit = air.dark && pick < LIT_SHARE;
      box(lit ? 'rgba(255,196,110,0.2)' : trim, x - 0.6, y - 0.6, 4.6, 5.8);
      // The pick that lit the window also chooses its colour, stretched over the lit share: 0.17 /
      // 0.34 = 0.5 takes the third.
      box(lit ? oneOf(ROOM_LIGHTS, pick / LIT_SHARE) : glass, x, y, 3.4, 4.6);
      box(lit ? 'rgba(120,60,20,0.35)' : 'rgba(170,206,236,0.22)', x, y, 3.4, 1 + 2 * hash(pick + 9));
      box(trim, x + 1.5, y, 0.4, 4.6);
      if (balconies && bay % 2 === 1) box('rgba(24,28,40,0.6)', x - 1.3, y + 3.2, 6, 2.2);
      else box('rgba(14,20,44,0.25)', x - 0.6, y + 5.2, 4.6, 0.6);
    }
  }
}

/** A sign, and after dark the glow around it. Its lettering is too small to read. */
function paintSign({ neon, seed }: House, air: Air, x: number, y: number, w: number, h: number): void {
  // Five faint plates lie on top of each other, so the glow builds up to about 0.38 next to the
  // sign and thins out to 7 units, within OVERHANG.
  if (air.dark)
    for (const reach of [7, 5, 3.4, 2, 1])
      plate(`rgba(${neon},0.09)`, x - reach, y - reach, w + 2 * reach, h + 2 * reach, reach + 1);
  box(air.dark ? `rgb(${neon})` : paintOf(air, oneOf(AWNINGS, hash(seed + 8)), 0.6), x, y, w, h);
  const ink = air.dark ? 'rgba(255,255,255,0.85)' : paintOf(air, TRIM, 0.9);
  // A sign that is wider than high gets upright strokes of uneven width side by side; a tall one
  // gets bars below each other.
  for (let at = 1; at < Math.max(w, h) - 2; at += 2.1) {
    if (w > h) box(ink, x + at, y + 0.7, 0.9 + 0.7 * hash(seed + at), h - 1.4);
    else box(ink, x + 0.8, y + at, w - 1.6, 1.3);
  }
}

function paintShop(house: House, air: Air): void {
  const { w, wall, seed } = house;
  box(paintOf(air, wall, 0.25), 0, -SHOP_HEIGHT, w, SHOP_HEIGHT);
  const open = air.dark && !house.closed;
  const window = verticalGradient(-9, -1, [
    [0, open ? '#f2cc8a' : paintOf(air, GLASS, 0.1)],
    [1, open ? '#b86a34' : paintOf(air, GLASS, 1.5)],
  ]);
  const panes = Math.round(w / 11);
  const pane = (w - 3) / panes;
  for (let i = 0; i < panes; i++) {
    const x = 2.2 + i * pane;
    // One pane, chosen by the seed, reaches down to the ground as the door; the others stop 2.2
    // above it.
    box(window, x, -8.6, pane - 1.4, i === seed % panes ? 8.6 : 6.4);
    box('rgba(40,24,24,0.4)', x + (pane - 4) * hash(seed + i), -5.4, 1.8, 3.2);
  }
  if (hash(seed + 4) < 0.5) {
    const cloth = oneOf(AWNINGS, hash(seed + 5));
    for (let x = 1.5, stripe = 0; x < w - 3; x += 2.25, stripe++)
      box(paintOf(air, stripe % 2 ? TRIM : cloth, 0.8), x, -11.4, 2.25, 3.4);
    box('rgba(14,20,44,0.3)', 1.5, -8.7, w - 3, 1.6);
    // The awning takes the place of the flat sign, so the sign hangs upright above it. That needs
    // the wall of an upper storey, and a single-storey house goes without.
    if (house.storeys > 1) paintSign(house, air, w - 5, -SHOP_HEIGHT - 15, 3.6, 13);
  } else paintSign(house, air, 0.22 * w, -SHOP_HEIGHT - 0.6, 0.56 * w, 3.2);
}

function paintHouse(house: House, air: Air): void {
  const { w, wall, storeys } = house;
  const top = -SHOP_HEIGHT - storeys * STOREY - 1;
  // By day the wall is brighter at the top; after dark street lamps warm its foot. There a red of
  // 217 becomes 0.42 * 217 + 14, or 105.
  const face = verticalGradient(top, -SHOP_HEIGHT, [
    [0, paintOf(air, wall, air.dark ? 0.25 : 0.78)],
    [
      1,
      air.dark
        ? `rgb(${wall.map((value, i) => Math.round((0.42 * value * LAMPLIGHT[i]) / 255 + 14))})`
        : paintOf(air, wall, 0.6),
    ],
  ]);
  box(face, 0, top, w, -top);
  box('rgba(14,20,44,0.22)', w - 1.2, top, 1.2, -top);
  paintRoof(house, top, air);
  paintWindows(house, air);
  paintShop(house, air);
}

/** Where a house's left wall stands, in the repetition that lies nearest to the right of `left`. */
const placed = ({ x, w }: House, left: number) => left - w - OVERHANG + mod(x - left + w + OVERHANG, PERIOD);

/**
 * The height leaves room for the tallest house: three storeys put the wall's top at -38.5, a
 * chimney adds 9 and the shift below 1.5, 49 in all of 49.5.
 */
export const STREET: Strip = {
  period: PERIOD,
  height: SHOP_HEIGHT + 3 * STOREY + 12,
  paint(c, air, left, right) {
    // A house across a tile's edge is painted into both tiles. With `left` at 512, one at x = 480
    // and 30 wide still lands at 480, since its glow reaches past 512.
    for (const house of HOUSES) {
      const x = placed(house, left);
      if (x > right + OVERHANG) continue;
      c.save();
      c.translate(x, -1.5);
      paintHouse(house, air);
      c.restore();
    }
  },
};

/** The colour and strength of what a house shows the road at `across` (0..1): its sign, its panes, or by day its wall. */
function mirrored(house: House, air: Air, across: number, down: number): readonly [number, number, number, number] {
  // Fades to nothing at both walls and is full from a sixth of the width inwards.
  const inside = clamp01(6 * Math.min(across, 1 - across));
  if (!air.dark) {
    const channel = (i: number) => litChannel(air, i, house.wall[i], 0.7, FOG);
    // Taller houses reach further down: with two storeys the image is full to 0.2 and gone at 0.7.
    return [channel(0), channel(1), channel(2), 0.42 * inside * clamp01(2 * (0.3 + 0.2 * house.storeys - down))];
  }
  const sign = Math.exp(-(((across - 0.55) / 0.24) ** 2)) * clamp01(5 * down - 0.3) * (1 - down) ** 1.1;
  // The cosine makes one bright streak per pane, with the same pane count as in paintShop. `down`
  // must not exceed 1, as a negative base with a broken exponent gives NaN.
  const panes =
    (house.closed ? 0.15 : inside) *
    (0.65 - 0.35 * Math.cos(2 * Math.PI * across * Math.round(house.w / 11))) *
    (1 - down) ** 3.4;
  // Mixes lamplight and neon by their strengths; the tiny addend avoids 0 / 0 where both are zero.
  const channel = (i: number) => lerp(LAMPLIGHT[i], house.neon[i], sign / (sign + panes + 1e-6));
  return [channel(0), channel(1), channel(2), 0.5 * sign + 0.5 * panes];
}

/** It hangs down from the far kerb. */
export const STREET_MIRROR: Strip = {
  period: PERIOD,
  height: 72,
  paint(c, air, left, right) {
    // Sorting out the distant houses once spares the search below, which runs for each texel. The
    // margin of 12 covers the ripples, which shift x by about 7.5 at most.
    const near = HOUSES.filter((house) => placed(house, left) < right + OVERHANG);
    const picture = isikPisir(c.canvas.width, c.canvas.height, (across, v) => {
      const down = (v + 1) / 2;
      const u = lerp(left, right, across) / PERIOD;
      // The sideways shift grows with the distance from the kerb, from 1.5 to 7.5 times the noise,
      // so the image wavers more towards its lower end.
      const x = u * PERIOD + (1.5 + 6 * down) * terrainNoise(u, 0.9 * down, 32);
      const house = near.find((other) => mod(x - other.x, PERIOD) < other.w);
      if (!house) return texel(0, 0, 0, 0);
      const [red, green, blue, alpha] = mirrored(house, air, mod(x - house.x, PERIOD) / house.w, down);
      return texel(red, green, blue, alpha * (0.85 + 0.6 * roughNoise(u, 0.36 * down ** 0.8, 64, 2)));
    });
    // The picture has as many pixels as the canvas, so it is copied without the strip's scale.
    c.resetTransform();
    c.drawImage(picture, 0, 0);
  },
};
