/** The marks that years leave on asphalt. They come at no rhythm, so the eye follows them and feels the speed. */

import { clamp01, TAU } from '../../../core/math';
import { box, line, oval, polygon, strokePath, trace } from '../../../shell/draw/shapes';
import { HORIZON } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { hash, seededRandom } from '../../hash';
import { bakedProp } from '../../scenery/props';
import { scene } from '../../state';
import { drawRow, type Row } from '../rows';

/**
 * Strews cracks, patches and manhole covers over the road. Six marks are prepared as props about
 * their own origin, and `WEAR` picks one for a slot by hashing the slot's number, so a place on
 * the road keeps its mark without any storage. `drawWear` decides whether the row is drawn and how
 * strongly.
 */
const TAR = 'rgba(10,12,18,0.5)';
const WORN_EDGE = 'rgba(220,224,232,0.1)';
/** Where they lie below the horizon, and the speed (km/h) from which they blur away. */
const SPREAD = { top: 17, depth: 56 };
const BLURRED_FROM = 110;

function paintCrack(random: () => number, x: number, y: number, steps: number, slant: number): void {
  const { ctx } = shell;
  const forks: [number, number][] = [];
  ctx.beginPath();
  for (let step = 0, atX = x, atY = y; step < steps; step++) {
    ctx.lineTo(atX, atY);
    // Forks have 4 steps and so don't fork again, which ends the recursion. They wait in a list
    // because painting one begins a new path and would drop the crack's own.
    if (steps > 6 && random() < 0.25) forks.push([atX, atY]);
    atX += 2 + 4 * random();
    atY += slant + 2.2 * (random() - 0.5);
  }
  strokePath(WORN_EDGE, 1.6);
  strokePath(TAR, steps > 6 ? 0.8 : 0.45);
  for (const [forkX, forkY] of forks) paintCrack(random, forkX, forkY, 4, random() < 0.5 ? -0.9 : 0.9);
}

/**
 * The walk goes about 19 steps down by `slant`, so starting 10 of them higher centres it on the
 * origin. The seed fixes the shape.
 */
const crack = (seed: number, slant: number) =>
  bakedProp([-46, -10, 52, 10], () => paintCrack(seededRandom(seed), -44, -10 * slant, 20, slant));

const patch = (half: number, tone: string) =>
  bakedProp([-half - 4, -7, half + 4, 7], () => {
    // The first point is repeated at the end so that the traced outline closes.
    const outline = [3 - half, -5, half + 2, -5, half - 2, 5, -half - 2, 5, 3 - half, -5];
    polygon(tone, outline);
    trace(outline);
    strokePath('rgba(10,12,18,0.3)', 0.8);
    for (let i = 0; i < 3 * half; i++)
      box(i % 2 ? WORN_EDGE : 'rgba(0,0,0,0.14)', (2 * hash(i) - 1) * (half - 3), 9 * hash(i + 99) - 4.8, 1.4, 0.6);
  });

const drawManhole = bakedProp([-14, -5, 14, 5], () => {
  oval(WORN_EDGE, 0, 0.3, 13, 4);
  oval(TAR, 0, 0, 11, 3.2);
  oval('rgba(150,146,140,0.3)', 0, 0.2, 9.6, 2.5);
  for (let rib = 0; rib < 12; rib++) {
    const angle = (rib * TAU) / 12;
    line(
      TAR,
      0.5,
      3 * Math.cos(angle),
      0.2 + 0.8 * Math.sin(angle),
      8.6 * Math.cos(angle),
      0.2 + 2.2 * Math.sin(angle),
    );
  }
});

const MARKS = [
  crack(1931, 0.3),
  crack(77003, -0.35),
  crack(520117, 0),
  patch(44, 'rgba(8,10,16,0.2)'),
  patch(26, 'rgba(200,204,214,0.06)'),
  drawManhole,
];

const WEAR: Row = {
  parallax: 1,
  spacing: 190,
  gaps: { share: 0.3, salt: 141 },
  reach: 200,
  // Reach 200 covers the shift of up to 130 plus the widest right half, 52 * 1.05, or about 55.
  // Different salts keep kind, place and depth independent. A `near` of 0.5 lies 45 below the
  // horizon at scale 0.875.
  draw(slot, x) {
    const near = hash(slot + 17);
    const draw = MARKS[Math.floor(hash(slot + 53) * MARKS.length)];
    draw(x + 130 * hash(slot + 29), HORIZON + SPREAD.top + SPREAD.depth * near, 0.7 + 0.35 * near);
  },
};

export function drawWear(): void {
  // Full up to 110 km/h, half at 150, gone at 190.
  if (!scene.LOQ && !scene.WIN && scene.DAY && !scene.DRG) drawRow(WEAR, clamp01(1 - (scene.kmhF - BLURRED_FROM) / 80));
}
