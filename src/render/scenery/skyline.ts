/** The skylines: the city (şehir) of the Karma route, and the far towers of the coast. One strip by day, one by night. */
import { mod } from '../../core/math';
import { box, disc, verticalGradient } from '../../shell/draw/shapes';
import { shell } from '../../shell/state';
import { hash, sehir2Rnd } from '../hash';
import { ikazCiz, type RoofLamp } from '../lights/roofLamps';
import { render, scene } from '../state';
import { type Air, hazeColour } from './air';
import { type Building, paintBuilding } from './buildings';
import { drawStrip, type Strip, stripView } from './strips';

export interface City extends Strip {
  /** Those of the tiles baked so far. */
  lamps: RoofLamp[];
}

/** The cities for day (gün) and night (gece), and the layout that they were planned for. */
export const SEHIR2 = { gun: null as City | null, gece: null as City | null, w: 0, h: 0 };

const SEEDS = { day: 17, night: 71 };
const MOST_LAMPS = 48;
/** Room above the nominal height, for antennas and spires; and how far a window's glow reaches beyond its wall. */
const HEADROOM = 16;
const OVERHANG = 4;
/** The coast's towers: their spacing, after how many they repeat, the tallest, and the lowest that carries a lamp. */
const BLOCKS = { spacing: 90, count: 20, height: 92, lampFrom: 72 };

/** Haze gathers between the houses by day; at night the streets light it from below. */
function paintStreetAir(air: Air, night: boolean, left: number, right: number, height: number): void {
  const { ctx } = shell;
  const low = (alpha: number) => (night ? `rgba(255,158,96,${0.7 * alpha})` : hazeColour(air, alpha));
  const layer = verticalGradient(-height, 0, [
    [0, low(0)],
    [0.5, low(0.1)],
    [1, low(0.45)],
  ]);
  ctx.globalCompositeOperation = night ? 'destination-over' : 'source-atop';
  box(layer, left, -height, right - left, height);
}

/** Buildings as a strip, back row first. At night those higher than `lampFrom` carry a lamp. */
export function cityOf(buildings: Building[], night: boolean, period: number, height: number, lampFrom: number): City {
  const lit = night ? buildings.filter(({ h, back }) => !back && h > lampFrom).slice(0, MOST_LAMPS) : [];
  const tallest = buildings.reduce((best, other) => (!other.back && other.h > best.h ? other : best));
  const lamps: RoofLamp[] = [];

  function paintWithLamp(building: Building, x: number, air: Air, left: number, right: number): void {
    const y = paintBuilding(building, x, air, night, left, right);
    const middle = building.x + building.w / 2;
    if (lit.includes(building) && !lamps.some((lamp) => lamp.x === middle)) {
      lamps.push({ x: middle, y, ph: ((building.seed % 997) / 997) * 3.1 });
    }
    if (night && building === tallest && (!render.ISIK_ON || lit.length === 0)) {
      disc('rgba(255,70,60,0.95)', x + building.w / 2, y - 1, 1.6);
    }
  }

  return {
    period,
    height: height + HEADROOM,
    lamps,
    paint(_, air, left, right) {
      for (const building of buildings) {
        const reach = building.w + OVERHANG;
        const x = left - reach + mod(building.x - left + reach, period);
        if (x < right + OVERHANG) paintWithLamp(building, x, air, left, right);
      }
      paintStreetAir(air, night, left, right, height);
    },
  };
}

/** Plans a city that is twice `W` wide and tiles without a seam; it is baked (pişir) as it comes into view. */
export function sehir2Pisir(night: boolean, W: number, H: number): City {
  const random = sehir2Rnd(night ? SEEDS.night : SEEDS.day);
  const buildings: Building[] = [];
  for (const back of [true, false]) {
    for (let x = back ? 8 : -10; x < 2 * W; ) {
      const w = back ? 24 + 40 * random() : 30 + 52 * random();
      const h = back ? 34 + 0.55 * H * random() : 26 + (H - 30) * random();
      buildings.push({ x, w, h, back, fog: back ? 0.5 : 0.14, seed: Math.floor(random() * 1e9) });
      x += w + (back ? 6 + 20 * random() : 2 + 14 * random());
    }
  }
  return cityOf(buildings, night, 2 * W, H, H / 2);
}

export function drawCity(city: City, offset: number, horizon: number): void {
  drawStrip(city, offset, horizon + 2);
  if (city.lamps.length === 0) return;
  const { ctx } = shell;
  ctx.save();
  ctx.setTransform(stripView.scale, 0, 0, stripView.scale, 0, stripView.y);
  ikazCiz(city.lamps, stripView.x / stripView.scale, 0, city.period);
  ctx.restore();
}

/** The Karma route's city, `H` high. */
export function karmaCity(night: boolean, H: number): City {
  const W = Math.round(shell.DW);
  if (SEHIR2.w !== W || SEHIR2.h !== H) Object.assign(SEHIR2, { gun: null, gece: null, w: W, h: H });
  const kind = night ? 'gece' : 'gun';
  SEHIR2[kind] ??= sehir2Pisir(night, W, H);
  return SEHIR2[kind];
}

/** Draws its skyline, scrolled by `offset`. */
export function sehir2Ciz(offset: number, horizon: number, night: boolean, H: number): void {
  drawCity(karmaCity(night, H), offset, horizon);
}

function planBlocks(night: boolean, thinned: boolean): City {
  const blocks: Building[] = [];
  for (let i = 0; i < (thinned ? 0 : 2 * BLOCKS.count); i++) {
    const x = ((i + hash(i + 21)) * BLOCKS.spacing) / 2;
    blocks.push({
      x,
      w: 20 + 22 * hash(i + 33),
      h: 28 + 38 * hash(i + 45),
      back: true,
      fog: 0.74,
      seed: Math.floor(hash(i + 57) * 1e9),
    });
  }
  for (let i = 0; i < BLOCKS.count; i += thinned ? 2 : 1) {
    const w = 34 + hash(i + 7) * (thinned ? 60 : 34);
    const seed = Math.floor(hash(i + 3) * 1e9);
    blocks.push({ x: i * BLOCKS.spacing, w, h: 30 + hash(i) * 62, back: false, fog: night ? 0.24 : 0.42, seed });
  }
  return cityOf(blocks, night, BLOCKS.count * BLOCKS.spacing, BLOCKS.height, BLOCKS.lampFrom);
}

const blockCities: City[] = [];

/** The coast's towers, far off in the haze. */
export function drawCityBlocks(offset: number, horizon: number, night: boolean): void {
  const kind = (night ? 2 : 0) + (scene.LOQ ? 1 : 0);
  blockCities[kind] ??= planBlocks(night, scene.LOQ);
  drawCity(blockCities[kind], offset, horizon);
}
