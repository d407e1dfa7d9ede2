import { activeLevel } from '../../career/state';
import { attempt } from '../../core/guard';
import { TAU } from '../../core/math';
import { shell } from '../../shell/state';
import { withContext } from '../../shell/surface';
import { bake } from '../bake';
import { hash } from '../hash';
import { box, line, oval, polygon, standAt } from '../paint';
import { TREE_SPR } from '../state';

export const TREE_GREENS = ['#2c5a3a', '#356b45', '#3f7a4a', '#2f6350', '#4a7d3a', '#54793e'];
export const TRUNK_COLS = ['#3a2c1c', '#4a3624', '#33281a'];

/** A cherry's blossom clusters: centre and radius. */
// biome-ignore format: a table
export const SAKURA_CL = [[0, -38, 18], [-14, -30, 12], [14, -31, 13], [-7, -47, 12], [9, -45, 12], [0, -26, 10]];

type Lobe = readonly [x: number, y: number, rx: number, ry: number];

// biome-ignore format: a table
const OAK: Lobe[] = [[0, -30, 15, 13], [-9, -22, 10, 9], [9, -23, 11, 9]];
/** The broadleaf crowns: oak, poplar, spreading, oak, autumn oak, bush. `top` is where the light catches them. */
// biome-ignore format: a table
const CROWNS: { lobes: Lobe[]; top: number; autumn?: boolean }[] = [
  { lobes: OAK, top: -33 },
  { lobes: [[0, -34, 8.5, 22]], top: -46 },
  { lobes: [[0, -25, 19, 11], [-11, -21, 9, 8], [11, -21, 9, 8]], top: -30 },
  { lobes: OAK, top: -33 },
  { lobes: OAK, top: -33, autumn: true },
  { lobes: [[0, -22, 13, 12]], top: -27 },
];
// biome-ignore format: a table
const SNOW_CAPS: Lobe[] = [[0, -37, 13, 4.5], [-9, -28, 8, 3], [9, -29, 9, 3]];
// biome-ignore format: a table
const AUTUMN_PATCHES: Lobe[] = [[8, -34, 11, 9], [13, -24, 8, 6], [1, -40, 8, 5], [-12, -24, 5, 3.5]];
/** A pine's tiers: half-width, base and apex. */
// biome-ignore format: a table
const PINE_TIERS = [[14, -8, -30], [12, -20, -40], [9, -32, -50]];

/** The area that a baked tree covers, its base point within it, and its pixels to the unit. */
const SPRITE = { w: 56, h: 64, baseX: 28, baseY: 59, scale: 2 };

function paintCherry(v: number): void {
  box('#5a4032', -2.8, -20, 5.6, 20);
  line('#5a4032', 2.6, 0, -18, -11, -30);
  line('#5a4032', 2.6, 0, -18, 11, -31);
  line('#5a4032', 2.6, 0, -18, 1, -36);
  for (const [x, y, r] of SAKURA_CL) oval(v > 0.5 ? '#e58fb4' : '#efa3c3', x, y, r, 0.85 * r);
  for (const [x, y, r] of SAKURA_CL) oval('#f7c0d8', x - 1, y - 2, 0.78 * r, 0.66 * r);
  for (const [x, y, r] of SAKURA_CL) oval('#fde4ee', x - 2, y - 4, 0.46 * r, 0.36 * r);
  for (let k = 0; k < 8; k++) {
    const angle = hash(7 * k + 131 * v) * TAU;
    const radius = 5 + 14 * hash(3 * k + 57 * v);
    box('#fff', Math.cos(angle) * radius, -36 + Math.sin(angle) * radius * 0.7, 1.7, 1.7);
  }
}

function paintPine(v: number): void {
  box(TRUNK_COLS[0], -2, -8, 4, 9);
  for (const [half, base, apex] of PINE_TIERS) {
    polygon(v > 0.5 ? '#234c33' : '#2d5f3e', [-half, base, 0, apex, half, base]);
    polygon('rgba(6,22,16,0.2)', [half * 0.2, base, 0, apex, half, base]);
  }
  polygon('rgba(190,230,180,0.2)', [-4.5, -41, 0, -50, 4.5, -41]);
}

function paintBroadleaf(variant: number, winter: boolean): void {
  const { ctx } = shell;
  const { lobes, top, autumn } = CROWNS[variant];
  box(TRUNK_COLS[variant % TRUNK_COLS.length], -2.5, -18, 5, 18);
  ctx.beginPath();
  for (const [x, y, rx, ry] of lobes) {
    ctx.moveTo(x + rx, y);
    ctx.ellipse(x, y, rx, ry, 0, 0, TAU);
  }
  ctx.fillStyle = TREE_GREENS[variant];
  ctx.fill();

  // Shade, light and snow stay on the crown, whatever its shape.
  ctx.save();
  ctx.clip();
  box('rgba(6,22,16,0.2)', -24, -60, 48, 52);
  for (const [x, y, rx, ry] of lobes) oval(TREE_GREENS[variant], x - 2, y - 3, rx, ry * 0.92);
  if (autumn) for (const [x, y, rx, ry] of AUTUMN_PATCHES) oval('rgba(222,140,48,0.42)', x, y, rx, ry);
  oval('rgba(170,220,140,0.2)', -4, top, 7, 6);
  if (winter) {
    for (const [x, y, rx, ry] of SNOW_CAPS) oval('rgba(240,246,255,0.85)', x, y + top - CROWNS[0].top, rx, ry);
  }
  ctx.restore();
}

const twoToned = (type?: string) => type === 'sakura' || type === 'pine';

function bucketOf(v: number, type?: string): number {
  if (twoToned(type)) return v > 0.5 ? 1 : 0;
  return Math.floor(CROWNS.length * v) % CROWNS.length;
}

/** Paints a tree with its base at the origin of `g`. */
export function paintTreeVec(g: CanvasRenderingContext2D, v: number, type: string | undefined, winter: boolean): void {
  withContext(g, () => {
    if (type === 'sakura') paintCherry(v);
    else if (type === 'pine') paintPine(v);
    else paintBroadleaf(bucketOf(v), winter);
  });
}

const keysByType = new Map<string, string[]>();

function spriteKey(type: string, bucket: number, winter: boolean): string {
  let keys = keysByType.get(type);
  if (!keys) {
    keys = CROWNS.flatMap((_, n) => [`${type}|${n}`, `${type}|${n}|w`]);
    keysByType.set(type, keys);
  }
  return keys[2 * bucket + (winter ? 1 : 0)];
}

function bakeTree(bucket: number, type: string | undefined, winter: boolean): HTMLCanvasElement | null {
  const v = twoToned(type) ? 0.2 + 0.6 * bucket : (bucket + 0.5) / CROWNS.length;
  const paint = (g: CanvasRenderingContext2D) => {
    g.translate(SPRITE.baseX, SPRITE.baseY);
    paintTreeVec(g, v, type, winter);
  };
  return attempt(() => bake(SPRITE.w * SPRITE.scale, SPRITE.h * SPRITE.scale, SPRITE.scale, paint), null);
}

/** Draws a tree standing on (x, y); `v` in [0, 1) picks its variant. Any type but `sakura` and `pine` is broadleaf. */
export function drawTree(x: number, y: number, s: number, v: number, type?: string): void {
  const winter = !!activeLevel()?.winter;
  const bucket = bucketOf(v, type);
  const key = spriteKey(type ?? 'g', bucket, winter);
  if (!TREE_SPR.has(key)) TREE_SPR.set(key, bakeTree(bucket, type, winter));
  const sprite = TREE_SPR.get(key);
  if (sprite) {
    shell.ctx.drawImage(sprite, x - SPRITE.baseX * s, y - SPRITE.baseY * s, SPRITE.w * s, SPRITE.h * s);
    return;
  }
  const ctx = standAt(x, y, s);
  paintTreeVec(ctx, v, type, winter);
  ctx.restore();
}
