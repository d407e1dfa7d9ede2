/** The portals of Europe's tunnels: a green slope that rises to a face of concrete or stone. Painted as entries. */

import type { Job } from '../../core/job';
import { clamp01, smoothstep, TAU } from '../../core/math';
import { hash } from '../../render/hash';
import { box, fillPath, line, oval, polygon, trace, verticalGradient } from '../../shell/draw/shapes';
import { shell } from '../../shell/state';
import { tint } from '../pictures/sheet';
import {
  every,
  fading,
  glaze,
  glazeAcross,
  glazeDown,
  grain,
  ledge,
  shadow,
  sheen,
  varyStones,
} from '../routes/brushes';
import { TUN_H } from '../routes/lining';
import { leaves, needles } from '../routes/plants';
import { paintMouthShadow, portalSprite } from '../routes/portals';
import { byDay, mirrored, type Sprite } from '../routes/sprites';
import { stage } from '../routes/stage';

/** A portal's width, and the x of the line on which the tunnel begins. */
const EU_PW = 350;
/**
 * The slope and the mouth's shadow meet at x 282, so this line lies inside the face, which spans
 * 230 to 284.
 */
const EU_PY = 256;

/** The style of a region's portals: 0 lowland, 1 rock and spruce, 2 alpine meadow. */
const EU_PTIP: Readonly<Record<string, number>> = { ams: 0, pld: 0, obn: 0, rkp: 0, ren: 1, bav: 1, alp: 2 };
/**
 * These two are indices into `STYLES`, like each `tip` below, and must follow its order.
 */
const ROCKY = 1;
const ALPINE = 2;

// biome-ignore format: a table
const STYLES = [
  { grass: ['#4d7e41', '#65904a', '#80a553'], face: '#c9c5b8', rocks: 5, rockSize: 9, bushes: 30, spruces: 8, crest: 0.9 },
  { grass: ['#37663a', '#4a7a3d', '#678f44'], face: '#8f8a7c', rocks: 16, rockSize: 14, bushes: 22, spruces: 24, crest: 1.2 },
  { grass: ['#48793f', '#63934b', '#8ab254'], face: '#b5af9f', rocks: 8, rockSize: 9, bushes: 30, spruces: 10, crest: 0.9 },
];
const BUSH_GREENS = ['#3f7034', '#4a7c36', '#376638'];
const SPRUCE_GREENS = ['#2c5a36', '#27503a', '#356238', '#2a5440'];
const FLOWERS = ['#f6f6ee', '#f0a6c0', '#b9a0e0'];

/** A style's own dice. */
const rs = (tip: number, n: number): number => hash(7.31 * n + 13.7 * tip + 3);

/** The y of the slope's outline. Its wobble dies out towards the portal. */
function hy(tip: number, x: number): number {
  // At x = 0 the slope starts near y 328, give or take the wobble; from x = 234 on, t is 1, the
  // wobble is gone and y is 2, almost the top.
  const t = clamp01(x / 234);
  const wobble = 5 * Math.sin(0.11 * x + 2 * tip) + 2.5 * Math.sin(0.29 * x + 1);
  return 328 - 326 * (0.6 * smoothstep(t) + 0.4 * t ** 0.7) + (1 - t) * wobble;
}

/** A y on the slope: at least `under` its outline, at most `depth` more, and `above` the road. */
const onSlope = (tip: number, x: number, die: number, under: number, depth: number, above: number): number =>
  hy(tip, x) + under + die * Math.min(depth, TUN_H - hy(tip, x) - above);

function paintMeadow(tip: number): void {
  const [top, middle, foot] = STYLES[tip].grass;
  const outline = Array.from({ length: 59 }, (_, i) => [4 * i, hy(tip, 4 * i)]).flat();
  trace([0, TUN_H, ...outline, 242, 0, 282, 0, 282, TUN_H]);
  // biome-ignore format: a table
  fillPath(verticalGradient(0, TUN_H, [[0, top], [0.55, middle], [1, foot]]));
  // This clip stays in force after the return, until `paintSlope` restores the context. It cuts
  // off rocks, plants and flowers at the slope's outline.
  shell.ctx.clip();
  // Each property draws from its own block of dice, 40 apart, so the 16 patches never share a
  // throw between place, size and colour.
  for (let i = 0; i < 16; i++) {
    const patch = rs(tip, i + 160) < 0.5 ? 'rgba(170,200,100,0.14)' : 'rgba(24,60,30,0.12)';
    oval(patch, 256 * rs(tip, i), 10 + 310 * rs(tip, i + 40), 18 + 34 * rs(tip, i + 80), 7 + 14 * rs(tip, i + 120));
  }
  grain('earth', 0.5);
}

function paintRock(tip: number, i: number): void {
  const x = 16 + 218 * rs(tip, i + 200);
  const y = onSlope(tip, x, rs(tip, i + 240), 10, 120, 36);
  const r = 6 + rs(tip, i + 280) * STYLES[tip].rockSize;
  // The shape and colour come from `hash` without the style, so rock `i` looks alike in every
  // style; only its place and size differ.
  const corners = Array.from({ length: 8 }, (_, q) => {
    const out = r * (0.7 + 0.5 * hash(3.3 * i + q));
    return [x + 1.4 * out * Math.cos((q * TAU) / 8), y + 0.8 * out * Math.sin((q * TAU) / 8)];
  });
  polygon(hash(i) < 0.5 ? '#7d7c76' : '#8e8a80', corners.flat());
  // Each side is a facet that leans away from the top, so those at the upper left catch the sun.
  corners.forEach((corner, q) => {
    // Side 5, at the upper left, gets about 0.30 and is lightened; side 1, at the lower right,
    // gets about -0.30 and is darkened by 0.39. The second term varies this by up to a tenth.
    const sun = -0.3 * Math.cos(((q - 0.8) * TAU) / 8) + 0.2 * (hash(i + 5 * q) - 0.5);
    polygon(sun > 0 ? sheen(sun) : shadow(-1.3 * sun), [x - 0.2 * r, y - 0.15 * r, ...corner, ...corners[(q + 1) % 8]]);
  });
  polygon(shadow(0.28), [
    x - 0.8 * r,
    y + 0.5 * r,
    x + 1.2 * r,
    y + 0.4 * r,
    x + r,
    y + 0.72 * r,
    x - 0.6 * r,
    y + 0.72 * r,
  ]);
}

function paintBush(x: number, y: number, r: number, i: number): void {
  const green = BUSH_GREENS[i % BUSH_GREENS.length];
  oval(shadow(0.24), x + 0.4 * r, y + 0.6 * r, 1.4 * r, 0.5 * r);
  // Three clumps, each smaller and further to the upper left, round the bush towards the light.
  // The different seeds keep their leaves from coinciding.
  leaves(green, x, y, 1.35 * r, 0.85 * r, i);
  leaves(green, x - 0.2 * r, y - 0.3 * r, 1.05 * r, 0.7 * r, i + 50);
  leaves(green, x - 0.45 * r, y - 0.55 * r, 0.55 * r, 0.34 * r, i + 100);
}

function paintSpruce(x: number, foot: number, h: number, i: number): void {
  box('#4a3624', x - 1, foot - 4, 2, 4);
  // Each tier starts 0.27 h higher but is 0.44 h tall, so the tiers overlap. For h = 20 they begin
  // 2, 7.4 and 12.8 above the foot, and the last ends at 21.6.
  for (let tier = 0; tier < 3; tier++) {
    const base = foot - 2 - 0.27 * h * tier;
    needles(
      SPRUCE_GREENS[i % SPRUCE_GREENS.length],
      x,
      base,
      base - 0.44 * h,
      0.36 * h * (1 - 0.22 * tier),
      3 * i + tier,
    );
  }
}

const PLANTS_IN_A_STEP = 4;

function* paintWood(tip: number): Job {
  const bushes = Array.from({ length: STYLES[tip].bushes }, (_, i) => {
    const x = 8 + 222 * rs(tip, i + 300);
    const y = onSlope(tip, x, rs(tip, i + 340), 6, 150, 20);
    return { y, paint: () => paintBush(x, y, 4 + 7 * rs(tip, i + 380), i) };
  });
  const spruces = Array.from({ length: STYLES[tip].spruces }, (_, i) => {
    const x = 10 + 216 * rs(tip, i + 420);
    const y = onSlope(tip, x, rs(tip, i + 460), 12, 110, 30);
    return { y, paint: () => paintSpruce(x, y, 14 + 22 * rs(tip, i + 500), i) };
  });
  // Sorting by y paints the higher, farther plants first, so that the nearer ones cover them. All
  // places are drawn beforehand for this. The 38 plants of style 0 take ten steps.
  for (const [i, { paint }] of [...bushes, ...spruces].sort((a, b) => a.y - b.y).entries()) {
    if (i % PLANTS_IN_A_STEP === 0) yield;
    paint();
  }
}

function paintStrata(): void {
  for (let i = 0; i < 9; i++) {
    line('rgba(30,34,28,0.34)', 1.2, 182 + 18 * rs(ROCKY, i), 150 + 18 * i, 244, 153 + 18 * i + 4 * rs(ROCKY, i + 9));
  }
}

function paintFlowers(): void {
  for (let i = 0; i < 70; i++) {
    const x = 6 + 226 * rs(ALPINE, i + 600);
    const petal = i % 4 === 3 && rs(ALPINE, i) < 0.4 ? '#f2d23c' : FLOWERS[i % FLOWERS.length];
    oval(petal, x, onSlope(ALPINE, x, rs(ALPINE, i + 640), 20, 150, 30), 1.5, 1.2);
  }
}

/**
 * The save and restore enclose the clip that `paintMeadow` sets, across all the yields between.
 * The strata come before the wood and the flowers after it, so plants cover the rock lines and
 * blossoms lie on top.
 */
function* paintSlope(tip: number): Job {
  shell.ctx.save();
  paintMeadow(tip);
  yield;
  for (let i = 0; i < STYLES[tip].rocks; i++) paintRock(tip, i);
  if (tip === ROCKY) paintStrata();
  yield* paintWood(tip);
  if (tip === ALPINE) paintFlowers();
  // biome-ignore format: a table
  glazeAcross([[0, 'rgba(10,30,14,0)'], [1, 'rgba(10,30,14,0.34)']], 186, 0, 100, TUN_H);
  glazeDown(fading(0.38, 0), 0, 0, 282, 70);
  shell.ctx.restore();
}

/**
 * Runs after the slope's clip has been lifted, because these plants must rise above the outline.
 * Their feet stand at least 5 below it, so none seems to float. `crest` stretches only the random
 * part of a spruce's height.
 */
function* paintSkyline(tip: number): Job {
  for (let i = 0; i < 30; i++) {
    if (i % PLANTS_IN_A_STEP === 0) yield;
    const x = 4 + 7.2 * i + 6 * rs(tip, i + 800);
    const y = hy(tip, x) + 5;
    if (rs(tip, i + 820) < 0.55) paintSpruce(x, y, 14 + 22 * rs(tip, i + 840) * STYLES[tip].crest, i + 1);
    else paintBush(x, y + 2, 4 + 5 * rs(tip, i + 860), i);
  }
}

function paintMasonry(tip: number): void {
  varyStones([230, 174, 54, 166], 22, 13, 0.13, [0, 11]);
  // Joints on the 22 by 13 grid that `varyStones` tinted, with odd courses shifted by 11, half a
  // stone.
  for (let course = 0, y = 174; y < TUN_H; course++, y += 13) {
    glaze(shadow(0.3), 230, y, 54, 1.2);
    every(22, course % 2 ? 241 : 230, 284, (x) => glaze(shadow(0.3), x, y, 1.2, 13));
  }
  // The test of the style sits in the loop's condition, so other styles get no tufts. The tufts
  // reach 2.5 to each side, and the limit of 281 keeps them inside the face's edge at 284.
  for (let i = 0; i < 14 && tip === ROCKY; i++) {
    const h = 3 + 5 * rs(tip, i + 740);
    leaves(
      '#5a7a3c',
      Math.min(281, 232.5 + 54 * rs(tip, i + 700)),
      174 + 160 * rs(tip, i + 720) + h / 2,
      2.5,
      h / 2,
      i,
    );
  }
}

function paintFace(tip: number): void {
  polygon(STYLES[tip].face, [230, 340, 230, 176, 236, 170, 278, 170, 284, 176, 284, 340]);
  if (tip > 0) paintMasonry(tip);
  else {
    // Style 0 has cast panels instead of stones. The tint starts 8 in from 230, so its 14-wide
    // panels meet the grooves at 238, 252, 266 and 280.
    varyStones([230, 179, 54, 161], 14, 54, 0.04, [8, 8]);
    for (const x of [238, 252, 266, 280]) box(shadow(0.16), x, 174, 2, 166);
    ledge('#9e9a8e', 227, 172, 60, 7, 9);
  }
  glaze(sheen(0.35), 230, 180, 1.5, 160);
  glazeAcross(fading(0, 0.28), 258, 176, 26, 164);
  glazeDown(fading(0, 0.26), 230, 290, 54, 50);
}

/**
 * The wall hides the slope's foot up to x 230, where the face begins. Both the tint and the joints
 * start at 14 and repeat every 26.
 */
function paintLowWall(): void {
  box('#9a968a', 0, 330, 230, 10);
  varyStones([0, 332, 230, 8], 26, 8, 0.08, [14, 14]);
  every(26, 14, 230, (x) => box(shadow(0.3), x, 332, 1.2, 8));
  ledge('#bab6aa', 0, 330, 230, 2, 2);
}

/**
 * The face comes after the slope and skyline because the meadow runs on beneath it to x 282.
 */
function* paintByDay(tip: number): Job {
  yield* paintSlope(tip);
  yield* paintSkyline(tip);
  yield;
  paintFace(tip);
  paintLowWall();
  grain('stone', 0.26);
}

function* paintPortal(tip: number): Job {
  yield* byDay(paintByDay(tip));
  // The portal is painted in one set of colours; by night a single dark veil covers it. The
  // mouth's shadow follows, so the veil does not lie over it.
  if (stage.night) tint(shell.ctx, 'rgba(8,13,30,0.7)');
  paintMouthShadow(282);
}

/**
 * An entry's place in this list is its style, and the exits reuse the same pictures mirrored. A
 * style added to `STYLES` thus gets both portals.
 */
const ENTRIES = STYLES.map((_, tip) => portalSprite(`p0${tip}`, () => paintPortal(tip), EU_PW, EU_PY));
const EXITS = ENTRIES.map((entry, tip) => mirrored(`p1${tip}`, entry));

/**
 * A region absent from `EU_PTIP` falls back to style 0.
 */
export const euPortal = (cikis: boolean, outside: string): Sprite => (cikis ? EXITS : ENTRIES)[EU_PTIP[outside] ?? 0];
