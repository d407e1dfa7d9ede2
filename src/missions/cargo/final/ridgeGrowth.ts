/** What grows and lies on the ridge. Each thing has its place for good. */

import { inSight } from '../../../crash3d/view';
import { pictureOf } from '../../../maps/pictures/sheet';
import { hash } from '../../../render/hash';
import { disc, line, polygon } from '../../../shell/draw/shapes';
import { shell } from '../../../shell/state';
import type { Ridge } from '../types';
import { drawPine, type PineTiers } from './pine';
import { kuEuIm, kuZcRenk } from './ridge';
import type { RidgeTheme, RidgeWeather } from './ridge.data';
import { type CrestPoint, crest } from './ridgeOutline';

/** Metres of the ridge to a tree's number, and the share of them that do not grow. */
const TREE_EVERY = 4;
const BARE = 0.28;
const SIGHT_MARGIN = 60;

/** In the map's picture of trees: a cell's width in design units, a tree's width for its height, and the cells. */
const CELL = { width: 110, ratio: 110 / 180, rock: 11, spruce: 3, oak: 2, cypress: 0 };

function cellFor(r: number): number {
  if (r > 0.94) return CELL.rock;
  if (r < 0.78) return CELL.spruce;
  return r < 0.88 ? CELL.oak : CELL.cypress;
}

/** A tree of the map itself; false if it is not there. */
export function kuRidgeAgac({ x, y }: CrestPoint, r: number, n: number): boolean {
  const sheet = kuEuIm('euAgac');
  if (!sheet) return false;
  const cell = cellFor(r);
  const cellWidth = CELL.width * (sheet.width / sheet.w);
  const h = cell === CELL.rock ? 26 + 30 * r : 70 + 80 * r;
  const w = h * CELL.ratio;
  const left = x + (hash(n + 77) - 0.5) * 30 - w / 2;
  shell.ctx.drawImage(pictureOf(sheet), cell * cellWidth, 0, cellWidth, sheet.height, left, y + 6 - h, w, h);
  return true;
}

function drawCherry(x: number, y: number, r: number, look: RidgeWeather | null): void {
  const h = 20 + 30 * r;
  const crown = 0.42 * h;
  const blossom = kuZcRenk(r > 0.7 ? '#e7a9bd' : '#d98ca6', look);
  line(kuZcRenk('#3a2a22', look), 4, x, y - 0.55 * h, x, y + 3);
  disc(blossom, x, y - 0.62 * h, crown);
  for (const side of [-1, 1]) disc(blossom, x + side * 0.6 * crown, y - 0.5 * h, 0.7 * crown);
}

/** The theme's own tree; true also for a place that it leaves empty. */
export function kuZcAgac2(
  { agac }: RidgeTheme,
  point: CrestPoint,
  r: number,
  n: number,
  look: RidgeWeather | null,
): boolean {
  if (agac === 'cam') return false;
  const x = point.x + (hash(n + 77) - 0.5) * 20;
  const y = point.y + 4;
  if (agac === 'sakura') drawCherry(x, y, r, look);
  else if (r >= 0.55) {
    const h = 18 + 26 * r;
    polygon(kuZcRenk('#3b3424', look), [x - 0.22 * h, y, x, y - h, x + 0.22 * h, y]);
  }
  return true;
}

// biome-ignore format: a table
const PINE: PineTiers = [[1, 0.5], [0.45, 0.5], [1.1, 0.14], [0.4, 0.14]];

export function drawTrees(theme: RidgeTheme, look: RidgeWeather | null): void {
  const ofTheMap = !look && theme.agac === 'cam';
  for (let i = 0; i < crest.count; i++) {
    const point = crest.points[i];
    const n = Math.floor(point.m / TREE_EVERY);
    const r = hash(n + 500);
    if (r < BARE || !inSight(point.x, SIGHT_MARGIN)) continue;
    if ((ofTheMap && kuRidgeAgac(point, r, n)) || kuZcAgac2(theme, point, r, n, look)) continue;
    const h = 24 + 44 * r;
    drawPine(kuZcRenk(r > 0.7 ? '#0f1a0d' : '#16241a', look), point.x, point.y + 4, h, 0.36 * h, PINE, 3);
  }
}

const ROCKS = 9;

export function drawRocks(theme: RidgeTheme, look: RidgeWeather | null, { x0, W }: Ridge): void {
  const stone = kuZcRenk(theme.kaya, look);
  const light = look?.isik ?? 'rgba(255,230,190,0.18)';
  for (let i = 0; i < ROCKS; i++) {
    const m = x0 + 20 + (i * (W - 40)) / ROCKS + 18 * hash(i + 600);
    const x = crest.left + ((m - x0) / W) * (crest.right - crest.left);
    const w = 34 + 46 * hash(i + 620);
    if (!inSight(x, w)) continue;
    const crestY = crest.points[Math.round(((m - x0) / W) * (crest.count - 1))].y;
    const y = crest.groundY - (crest.groundY - crestY) * (0.35 + 0.3 * hash(i + 610));
    // biome-ignore format: points
    polygon(stone, [x - 0.5 * w, y + 12, x - 0.25 * w, y - 14, x + 0.1 * w, y - 22, x + 0.45 * w, y - 6, x + 0.5 * w, y + 12]);
    polygon(light, [x - 0.25 * w, y - 14, x + 0.1 * w, y - 22, x + 0.1 * w, y - 6]);
  }
}
