/** The officers and the suspect. A figure faces right with its feet at the origin, and is some 30 units tall. */

import { guard } from '../../../core/guard';
import { clamp01, TAU } from '../../../core/math';
import { cached } from '../../../shell/cache';
import { framedArc, framedDisc, slab } from '../../../shell/draw/panels';
import {
  box,
  disc,
  fillPath,
  line,
  oval,
  plate,
  polygon,
  standAt,
  strokePath,
  trace,
} from '../../../shell/draw/shapes';
import { shell } from '../../../shell/state';
import { newSurface, withContext } from '../../../shell/surface';
import { S } from '../../../vehicle/state';

/** Police, and suspect. */
type Role = 'pol' | 'sus';
/** `up`: hands up; `reach`: holding out the cuffs; `bk0` and `bk1`: hands behind the back, free and cuffed. */
type Pose = 'idle' | 'walk' | 'run' | 'up' | 'reach' | 'bk0' | 'bk1';

/** A sprite's pixels to a unit, the place of its feet, and its size in units. */
const MSN_PEDS = { B: 3, OX: 22, OY: 50, W: 44, H: 62 };
export const STRIDE_FRAMES = 6;

const CLOTHES = {
  pol: { jacket: '#25407a', trousers: '#1a2336', shoes: '#0c0e12' },
  sus: { jacket: '#7c8f3a', trousers: '#3e5f94', shoes: '#f2f2f2' },
};
const SKIN = '#e8c39e';
const GOLD = '#f0c94a';
const BLACK = '#0c0e12';

/** How far the legs swing and the body bobs, and its lean in radians. */
const BEARING: Partial<Record<Pose, { swing?: number; bob?: number; lean?: number }>> = {
  walk: { swing: 3.5, bob: 1.2 },
  run: { swing: 5.6, bob: 2, lean: 0.13 },
  bk0: { lean: 0.15 },
  bk1: { lean: 0.15 },
};

const hanging = (swing: number) => [
  [-4.2 + 0.3 * swing, -9.5],
  [4.2 - 0.3 * swing, -9.5],
];

/** The back arm and the front arm, as points from the shoulder on. */
// biome-ignore format: a pose to a line
const ARMS: Record<Pose, (swing: number) => number[][]> = {
  idle: hanging,
  walk: hanging,
  run: (s) => [[-4.4 - 0.55 * s, -13.2, -1.6 - 0.9 * s, -11.2], [5 + 0.55 * s, -14, 7.6 + 0.9 * s, -12.2]],
  up: () => [[-8.4, -22.4, -8.9, -31], [8.4, -22.4, 8.9, -31]],
  reach: () => [[-4.4, -9.5], [10.2, -15.8, 15.4, -14.4]],
  bk0: () => [[-7.6, -13, -11.4, -10.6], [-5.6, -13.8, -9.4, -9.4]],
  bk1: () => [[-7.6, -13, -10.8, -10.6], [-5.6, -13.8, -10.8, -10.4]],
};

function drawLegs(role: Role, swing: number): void {
  for (const side of [-1, 1]) line(CLOTHES[role].trousers, 3.4, 1.6 * side, -8, (1.6 + 0.4 * swing) * side, 0);
  for (const side of [-1, 1]) oval(CLOTHES[role].shoes, (1.6 + 0.4 * swing) * side, 0.8, 2.2, 1.2);
}

function drawArms(role: Role, pose: Pose, swing: number): void {
  const ring = (x: number, y: number, radius: number, colour: string) => framedDisc(x, y, radius, '', colour, 0.9);
  if (pose === 'reach') {
    ring(16.6, -13.2, 1.5, '#aab2bd');
    ring(18.6, -12.4, 1.2, '#aab2bd');
  }
  for (const [i, points] of ARMS[pose](swing).entries()) {
    const [handX, handY] = points.slice(-2);
    trace([i ? 4.2 : -4.2, -17, ...points]);
    strokePath(CLOTHES[role].jacket, 2.6);
    disc(SKIN, handX, handY, 1.4);
  }
  if (pose !== 'bk1') return;
  ring(-11.6, -10.5, 1.4, '#dfe5ec');
  ring(-9.6, -10.3, 1.4, '#dfe5ec');
  line('#dfe5ec', 0.9, -10.3, -10.4, -10.9, -10.4);
}

function drawOfficer(): void {
  polygon('#a9cdf2', [-2.2, -19, 2.2, -19, 0, -15.6]);
  box('#10141c', -4.8, -10.4, 9.6, 1.3);
  disc(GOLD, -2.3, -14.6, 0.95);
  for (const x of [-4.6, 3]) box(GOLD, x, -18.6, 1.6, 0.9);
  disc(SKIN, 0, -23, 4.2);
  plate(CLOTHES.pol.jacket, -4.7, -30.2, 9.4, 5.4, 2.4);
  box(BLACK, -4.8, -26.3, 9.6, 1.6);
  shell.ctx.beginPath();
  shell.ctx.ellipse(0, -24.6, 5, 1.45, 0, 0, Math.PI);
  fillPath(BLACK);
  disc(GOLD, 0, -28, 1);
}

function drawSuspect(): void {
  line('rgba(0,0,0,0.22)', 0.8, 0, -18, 0, -8);
  plate('rgba(0,0,0,0.2)', -2.8, -11.4, 5.6, 2.6, 1.2);
  disc(SKIN, 0, -23, 4.2);
  framedArc(0, -24.3, 4.15, Math.PI, TAU, '#e58a2d');
  box('#c06f1c', -4.15, -25, 8.3, 1.3);
}

/** `phase` is the stride's, in radians. */
function msnPedFig(role: Role, pose: Pose, phase: number): void {
  const { ctx } = shell;
  const { swing = 0, bob = 0, lean = 0 } = BEARING[pose] ?? {};
  oval('rgba(0,0,0,0.3)', 0, 1.5, 6, 1.6);
  ctx.translate(0, -bob * Math.abs(Math.cos(phase)));
  ctx.rotate(lean);
  ctx.lineCap = 'round';
  ctx.lineJoin = 'round';
  drawLegs(role, swing * Math.sin(phase));
  drawArms(role, pose, swing * Math.sin(phase));
  slab(-4.8, -19, 9.6, 12, 3.5, CLOTHES[role].jacket, 'rgba(0,0,0,0.3)');
  if (role === 'pol') drawOfficer();
  else drawSuspect();
  if (pose === 'up') oval('#4a2a20', 0, -21.2, 1, 0.8);
}

function bake(role: Role, pose: Pose, phase = 0): HTMLCanvasElement {
  const { B, OX, OY, W, H } = MSN_PEDS;
  const surface = newSurface(W * B, H * B);
  surface.setTransform(B, 0, 0, B, OX * B, OY * B);
  withContext(surface, () => msnPedFig(role, pose, phase));
  return surface.canvas;
}

/** The sprites by key. They are baked when first asked for. */
export const msnPedBake = cached('lasting', () => {
  const sprites: Record<string, HTMLCanvasElement | undefined> = {
    pol_i: bake('pol', 'idle'),
    pol_k: bake('pol', 'reach'),
    sus_i: bake('sus', 'idle'),
    sus_u: bake('sus', 'up'),
    sus_b0: bake('sus', 'bk0'),
    sus_b1: bake('sus', 'bk1'),
  };
  for (let frame = 0; frame < STRIDE_FRAMES; frame++) {
    sprites[`pol_r${frame}`] = bake('pol', 'run', (TAU * frame) / STRIDE_FRAMES);
    sprites[`sus_w${frame}`] = bake('sus', 'walk', (TAU * frame) / STRIDE_FRAMES);
  }
  return sprites;
});

/** Draws a figure with its feet at (x, y); `flip` makes it face left. */
export function msnPedSpr(key: string, x: number, y: number, scale: number, alpha = 1, flip = false): void {
  const sprite = guard(msnPedBake)?.[key];
  if (!sprite) return;
  const { ctx } = shell;
  const { OX, OY, W, H } = MSN_PEDS;
  ctx.save();
  ctx.globalAlpha *= clamp01(alpha);
  ctx.transform(flip ? -scale : scale, 0, 0, scale, x, y);
  ctx.drawImage(sprite, -OX, -OY, W, H);
  ctx.restore();
}

/** The suspect of the arrest in a marked zone, `t` seconds after he has raised his hands. */
export function msnHandsFig(gx: number, gy: number, k: number, t: number): void {
  const ctx = standAt(gx + 86 * k, gy, 1.6 * k);
  const wave = 1.5 * Math.sin(10 * S.time);
  const limbs = [
    [0, -32, 0, -14],
    [-5, 0, 0, -14, 5, 0],
    [-10, -49, -9, -40 + wave, 0, -29, 9, -40 - wave, 10, -49],
  ];
  ctx.globalAlpha = Math.min(1, t / 0.6);
  ctx.lineCap = 'round';
  ctx.lineJoin = 'round';
  disc(SKIN, 0, -38, 6);
  for (const points of limbs) {
    trace(points);
    strokePath('#dfe5ec', 3);
  }
  ctx.restore();
}
