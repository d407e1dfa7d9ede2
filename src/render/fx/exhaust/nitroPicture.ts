/** Draws one nitro flame. */

import { guard } from '../../../core/guard';
import { finish, type Job } from '../../../core/job';
import { cache } from '../../../shell/cache';
import { disc, oval, radialGradient, standAt } from '../../../shell/draw/shapes';
import { shell } from '../../../shell/state';
import { S } from '../../../vehicle/state';
import { bake } from '../../bake';

export interface NitroFlame {
  /** The exhaust's end in camera space, and the direction (rad; π is straight back). */
  x: number;
  y: number;
  ang: number;
  /** Length and height. */
  L: number;
  H: number;
  /** Intensity, flicker and the flare of ignition, each 0..1. */
  a: number;
  nz: number;
  pf: number;
  /** The ground line under it (NaN: none), and how dark it is there. */
  gy: number;
  dk: number;
  /** Its car's speed against the camera (units/s) and lane. */
  rv: number;
  ln: number | undefined;
  /** Game time of the last setting. */
  t: number;
  /** Keeps flames side by side from flickering in step. */
  sd: number;
}

type Blob = readonly [x: number, y: number, rx: number, ry: number, alpha: number];

const ROOT: Blob = [16, 32, 15, 12, 0.8];
const SHAPES: readonly (readonly Blob[])[] = [
  [ROOT, [38, 30, 20, 17, 0.6], [62, 34, 25, 21, 0.4], [88, 31, 28, 24, 0.24]],
  [ROOT, [40, 35, 21, 16, 0.58], [64, 29, 24, 22, 0.42], [90, 34, 27, 22, 0.22]],
  [ROOT, [36, 29, 19, 17, 0.62], [60, 33, 26, 20, 0.38], [86, 30, 29, 25, 0.26]],
];
const SHAPES_PER_SECOND = 22;

function paintBlob(rgb: string, ...[x, y, rx, ry, alpha]: Blob): void {
  const ctx = standAt(x, y);
  ctx.scale(rx, ry);
  disc(
    radialGradient(0, 0, 0, 1, [
      [0, `rgba(${rgb},${alpha})`],
      [0.45, `rgba(${rgb},${0.45 * alpha})`],
      [1, `rgba(${rgb},0)`],
    ]),
    0,
    0,
    1,
  );
  ctx.restore();
}

function bakeFlame(blobs: readonly Blob[]): HTMLCanvasElement {
  return bake(128, 64, 1, () => {
    for (const [i, [x, y, rx, ry, alpha]] of blobs.entries())
      paintBlob(i < 2 ? '70,150,255' : '50,120,255', x, y, rx, ry, Math.min(1, 1.25 * alpha));
    for (const [x, y, rx, ry, alpha] of blobs.slice(1))
      paintBlob('120,190,255', x - 4, y, 0.55 * rx, 0.5 * ry, 0.55 * alpha);
  });
}

const bakeBall = (rgb: string, radius: number, alpha: number) =>
  bake(64, 64, 1, () => paintBlob(rgb, 32, 32, radius, radius, alpha));

interface Sprites {
  flames: HTMLCanvasElement[];
  core: HTMLCanvasElement;
  puff: HTMLCanvasElement;
  glow: HTMLCanvasElement;
  heat: HTMLCanvasElement;
}

function* bakeSprites(): Job<Sprites> {
  const flames: HTMLCanvasElement[] = [];
  for (const shape of SHAPES) {
    flames.push(bakeFlame(shape));
    yield;
  }
  const core = bake(128, 64, 1, () => {
    paintBlob('140,200,255', 14, 32, 17, 11, 0.95);
    paintBlob('235,247,255', 12, 32, 8, 5, 1);
  });
  yield;
  return {
    flames,
    core,
    puff: bakeBall('65,135,255', 30, 0.75),
    glow: bakeBall('150,205,255', 31, 0.9),
    heat: bakeBall('60,140,255', 31, 0.6),
  };
}

const SPRITES = cache<0, Sprites | false>({ scope: 'lasting' });

/** The nitro flame's sprites; false where they cannot be made. Baked at the first call, unless `prepareNitro` has done it. */
const nfxSpr = () => SPRITES.get(0) ?? SPRITES.keep(0, guard(finish, bakeSprites()) ?? false);

export function* prepareNitro(): Job {
  if (!SPRITES.has(0)) SPRITES.set(0, yield* bakeSprites());
}

/** Draws a sprite that starts at `x` and is centred on the flame's axis. */
function layer(sprite: HTMLCanvasElement, alpha: number, x: number, w: number, h: number): void {
  shell.ctx.globalAlpha = alpha;
  shell.ctx.drawImage(sprite, x, -h / 2, w, h);
}

function drawLayers({ flames, core, puff, glow }: Sprites, { L, H, nz, pf, sd }: NitroFlame, alpha: number): void {
  const shape = Math.floor(SHAPES_PER_SECOND * S.time) + sd;
  layer(flames[shape % flames.length], alpha, 0, L, H);
  layer(core, alpha * Math.min(1, 0.75 + 0.3 * pf), -0.04 * L, 0.55 * L, 0.6 * H);
  if (shell.EQN < 1) return;
  layer(puff, alpha * (0.34 + 0.3 * nz), 0.3 * L, 0.95 * H, H * (0.84 + 0.2 * nz));
  layer(puff, alpha * (0.3 + 0.28 * (1 - nz)), 0.6 * L, 1.1 * H, H * (1 + 0.2 * (1 - nz)));
  layer(puff, alpha * (0.18 + 0.2 * nz), 0.85 * L, 1.25 * H, 1.1 * H);
  const halo = H * (0.9 + pf);
  layer(glow, alpha * Math.min(1, 0.55 + 0.6 * pf), -0.4 * halo, halo, halo);
  if (shell.EQN === 2) layer(flames[(shape + 1) % flames.length], alpha * 0.2, 0, 1.15 * L, 1.1 * H);
}

/** Draws (çiz) a flame, moved `shift` to the right. */
export function nfxCiz(flame: NitroFlame, shift = 0): void {
  const { y, L, H, gy } = flame;
  if (flame.a <= 0.01 || L <= 1) return;
  const { ctx, EQN } = shell;
  const x = flame.x + shift;
  const intensity = Math.min(1, flame.a);
  const opacity = ctx.globalAlpha;
  const sprites = nfxSpr();
  ctx.save();
  if (EQN > 0) ctx.globalCompositeOperation = 'lighter';
  if (EQN === 2 && sprites && Number.isFinite(gy)) {
    ctx.globalAlpha = opacity * Math.min(1, intensity * (0.35 + 0.45 * flame.dk) * (0.7 + 0.3 * flame.nz));
    ctx.drawImage(sprites.heat, x - 0.9 * L, gy - 0.3 * H, 1.5 * L, 0.6 * H);
  }
  ctx.translate(x, y);
  ctx.rotate(flame.ang);
  ctx.globalAlpha = opacity * intensity;
  if (sprites) drawLayers(sprites, flame, opacity * intensity);
  else oval('rgba(120,170,255,0.7)', 0.4 * L, 0, 0.5 * L, 0.5 * H);
  ctx.restore();
}
