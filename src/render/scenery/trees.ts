import { lerpCol, rgbOf } from '../../core/color';
import { finish, type Job } from '../../core/job';
import { activeLevel } from '../../drive/level';
import { ask } from '../../shell/ask';
import { box, oval, standAt } from '../../shell/draw/shapes';
import { shell } from '../../shell/state';
import { newSurface, withContext } from '../../shell/surface';
import { seededRandom } from '../hash';
import { TREE_SPR } from '../state';
import { type Air, currentAir } from './air';
import { crownJob, type Leaves, type Lobe, paintPine, paintTrunk } from './foliage';

export const TREE_GREENS = ['#2c5a3a', '#356b45', '#3f7a4a', '#2f6350', '#4a7d3a', '#54793e'];
export const TRUNK_COLS = ['#3a2c1c', '#4a3624', '#33281a'];

/** A cherry's blossom clusters: centre and radius. */
// biome-ignore format: a table
export const SAKURA_CL = [[0, -38, 18], [-14, -30, 12], [14, -31, 13], [-7, -47, 12], [9, -45, 12], [0, -26, 10]];

// biome-ignore format: a table
const OAK: Lobe[] = [[0, -30, 15, 13], [-9, -22, 10, 9], [9, -23, 11, 9]];
/** The broadleaf crowns: oak, poplar, spreading, oak, autumn oak, bush; and the colour that the sun gives each. */
// biome-ignore format: a table
const CROWNS: { lobes: Lobe[]; sunlit: string }[] = [
  { lobes: OAK, sunlit: '#8fb653' },
  { lobes: [[0, -34, 8.5, 22]], sunlit: '#9cc05e' },
  { lobes: [[0, -25, 19, 11], [-11, -21, 9, 8], [11, -21, 9, 8]], sunlit: '#a3c45c' },
  { lobes: OAK, sunlit: '#7fb268' },
  { lobes: OAK, sunlit: '#e0a844' },
  { lobes: [[0, -22, 13, 12]], sunlit: '#b0c460' },
];
const CHERRY_LOBES = SAKURA_CL.map(([x, y, r]): Lobe => [x, y + 1, 0.9 * r, 0.76 * r]);
// biome-ignore format: a table
const BLOSSOMS: Leaves[] = [[[214, 132, 168], [255, 232, 240]], [[196, 108, 150], [255, 214, 230]]];
const CHERRY_BARK = '#5a4032';

/** The area that a baked tree covers, its base point within it, and its pixels to the unit. */
const SPRITE = { w: 56, h: 64, baseX: 28, baseY: 59, scale: 2 };

function* broadleafJob(random: () => number, air: Air, variant: number, winter: boolean): Job {
  const { lobes, sunlit } = CROWNS[variant];
  const shaded = lerpCol(TREE_GREENS[variant], '#08160f', 0.35);
  paintTrunk(air, rgbOf(TRUNK_COLS[variant % TRUNK_COLS.length]), 18, lobes);
  yield* crownJob(random, air, lobes, [rgbOf(shaded), rgbOf(sunlit)], winter);
}

const twoToned = (type?: string) => type === 'sakura' || type === 'pine';

function bucketOf(v: number, type?: string): number {
  if (twoToned(type)) return v > 0.5 ? 1 : 0;
  return Math.floor(CROWNS.length * v) % CROWNS.length;
}

/** Paints a tree with its base at the origin. */
function* paintTreeVec(v: number, type: string | undefined, winter: boolean): Job {
  const air = currentAir();
  const random = seededRandom(1 + 7919 * bucketOf(v, type));
  if (type === 'pine') paintPine(random, air, v > 0.5 ? 0 : 0.05);
  else if (type === 'sakura') {
    paintTrunk(air, rgbOf(CHERRY_BARK), 20, CHERRY_LOBES);
    yield* crownJob(random, air, CHERRY_LOBES, BLOSSOMS[bucketOf(v, type)], false);
  } else yield* broadleafJob(random, air, bucketOf(v), winter);
}

/** The air that the baked trees stand in. */
let bakedAir: Air | null = null;

const keysByType = new Map<string, string[]>();

function spriteKey(type: string, bucket: number, winter: boolean): string {
  let keys = keysByType.get(type);
  if (!keys) {
    keys = CROWNS.flatMap((_, n) => [`${type}|${n}`, `${type}|${n}|w`]);
    keysByType.set(type, keys);
  }
  return keys[2 * bucket + (winter ? 1 : 0)];
}

/** Null if it fails. */
function* bakeTree(bucket: number, type: string | undefined, winter: boolean): Job<HTMLCanvasElement | null> {
  const { w, h, baseX, baseY, scale } = SPRITE;
  const v = twoToned(type) ? 0.2 + 0.6 * bucket : (bucket + 0.5) / CROWNS.length;
  try {
    const c = newSurface(w * scale, h * scale);
    c.setTransform(scale, 0, 0, scale, scale * baseX, scale * baseY);
    const painting = paintTreeVec(v, type, winter);
    while (!withContext(c, () => painting.next().done)) yield;
    return c.canvas;
  } catch {
    return null;
  }
}

function knownSprite(key: string): HTMLCanvasElement | null | undefined {
  if (bakedAir !== currentAir()) {
    bakedAir = currentAir();
    TREE_SPR.clear();
  }
  return TREE_SPR.get(key);
}

function spriteOf(bucket: number, type: string | undefined, winter: boolean): HTMLCanvasElement | null {
  const key = spriteKey(type ?? 'g', bucket, winter);
  const known = knownSprite(key);
  return known === undefined ? newSprite(key, bucket, type, winter) : known;
}

const newSprite = (key: string, ...tree: Parameters<typeof bakeTree>) =>
  ask(() => TREE_SPR.keep(key, finish(bakeTree(...tree))));

/** Bakes the trees that a drive is likely to meet. */
export function* prepareTrees(): Job {
  const winter = !!activeLevel()?.winter;
  for (const type of ['green', 'pine']) {
    for (let bucket = 0; bucket < (twoToned(type) ? 2 : CROWNS.length); bucket++) {
      const key = spriteKey(type, bucket, winter);
      if (knownSprite(key) !== undefined) continue;
      const air = bakedAir;
      const sprite = yield* bakeTree(bucket, type, winter);
      if (air === currentAir() && knownSprite(key) === undefined) TREE_SPR.set(key, sprite);
      yield;
    }
  }
}

/** Draws a tree standing on (x, y); `v` in [0, 1) picks its variant. Any type but `sakura` and `pine` is broadleaf. */
export function drawTree(x: number, y: number, s: number, v: number, type?: string): void {
  const winter = !!activeLevel()?.winter;
  const bucket = bucketOf(v, type);
  const sprite = spriteOf(bucket, type, winter);
  if (sprite) shell.ctx.drawImage(sprite, x - SPRITE.baseX * s, y - SPRITE.baseY * s, SPRITE.w * s, SPRITE.h * s);
  else drawPlainTree(x, y, s, bucket);
}

/** Stands in when a sprite could not be made. */
function drawPlainTree(x: number, y: number, s: number, variant: number): void {
  const ctx = standAt(x, y, s);
  box(TRUNK_COLS[0], -2.5, -18, 5, 18);
  for (const lobe of CROWNS[variant].lobes) oval(TREE_GREENS[variant], ...lobe);
  ctx.restore();
}
