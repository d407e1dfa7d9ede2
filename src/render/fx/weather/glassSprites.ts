/** The pictures of water drops on the windscreen, and the drawing of one drop with its trail. */

import { finish, type Job } from '../../../core/job';
import { mod, TAU } from '../../../core/math';
import { onRelease } from '../../../shell/cache';
import type { Stops } from '../../../shell/draw/shapes';
import { disc, fillPath, oval, radialGradient, strokePath, verticalGradient } from '../../../shell/draw/shapes';
import { shell } from '../../../shell/state';
import { bake } from '../../bake';

const RADII = [2, 4, 6.5];
const STRETCHES = [1, 1.7, 2.6];
const DIRECTIONS = 12;
/** Pixels to a design unit. */
const DETAIL = 2;
const SPLASH_SECONDS = 0.18;
/** A drop that is slower than this rests, units/s. */
export const RESTING = 3;
const WX_TRAIL_MIN_R = 3.5;
const WX_TR_N = 12;

/** The last places of a drop, oldest first, in a ring. */
export class DropTrail {
  length = 0;
  private readonly xs = new Float32Array(WX_TR_N);
  private readonly ys = new Float32Array(WX_TR_N);
  private oldest = 0;

  x(index: number): number {
    return this.xs[(this.oldest + index) % WX_TR_N];
  }

  y(index: number): number {
    return this.ys[(this.oldest + index) % WX_TR_N];
  }

  add(x: number, y: number): void {
    if (this.length === WX_TR_N) this.shorten();
    const slot = (this.oldest + this.length++) % WX_TR_N;
    this.xs[slot] = x;
    this.ys[slot] = y;
  }

  shorten(): void {
    if (this.length === 0) return;
    this.oldest = (this.oldest + 1) % WX_TR_N;
    this.length--;
  }
}

export interface GlassDrop {
  x: number;
  y: number;
  r: number;
  vx: number;
  vy: number;
  /** Age, s. */
  t: number;
  /** The radius above which it slides. */
  thr: number;
  tr: DropTrail;
  /** How far it has dried (kuru), 0..1. */
  ku: number;
}

/** A drop of radius `r` that heads along `angle`; `size` is the picture's side in design units. */
interface DropSprite {
  canvas: HTMLCanvasElement;
  r: number;
  angle: number;
  size: number;
}

/** The path is turned but the context is not: the light comes from above whichever way a drop runs. */
function traceDrop(c: CanvasRenderingContext2D, r: number, stretch: number, angle: number, dx = 0, dy = 0): void {
  c.save();
  c.transform(r, 0, 0, r, dx, dy);
  c.rotate(angle);
  c.beginPath();
  if (stretch === 1) c.arc(0, 0, 1, 0, TAU);
  else {
    c.moveTo(-stretch, 0);
    c.bezierCurveTo(-0.8, -0.18, -0.45, -1, 0.35, -1);
    c.bezierCurveTo(1.65, -1, 1.65, 1, 0.35, 1);
    c.bezierCurveTo(-0.45, 1, -0.8, 0.18, -stretch, 0);
  }
  c.closePath();
  c.restore();
}

const UNDER_LIGHT: Stops = [
  [0.55, 'rgba(235,249,255,0)'],
  [1, 'rgba(235,249,255,0.4)'],
];
const WATER: Stops = [
  [0, 'rgba(12,26,43,0.38)'],
  [0.34, 'rgba(34,53,73,0.09)'],
  [0.55, 'rgba(202,230,247,0.015)'],
  [0.82, 'rgba(218,241,252,0.14)'],
  [1, 'rgba(239,251,255,0.32)'],
];
const SHINE: Stops = [
  [0, 'rgba(255,255,255,0.98)'],
  [0.25, 'rgba(255,255,255,0.85)'],
  [0.6, 'rgba(241,251,255,0.26)'],
  [1, 'rgba(241,251,255,0)'],
];
const REFLECTION: Stops = [
  [0, 'rgba(226,243,255,0.25)'],
  [1, 'rgba(226,243,255,0)'],
];
const RIM: Stops = [
  [0, 'rgba(12,25,43,0.66)'],
  [0.47, 'rgba(28,48,65,0.32)'],
  [0.77, 'rgba(142,181,204,0.22)'],
  [1, 'rgba(241,252,255,0.65)'],
];

function paintLights(c: CanvasRenderingContext2D, r: number): void {
  c.beginPath();
  c.ellipse(0, 0.1 * r, 0.72 * r, 0.66 * r, 0, 0.12, Math.PI - 0.12);
  strokePath('rgba(229,246,255,0.3)', Math.max(0.4, 0.12 * r));
  const [x, y] = [-0.32 * r, -0.43 * r];
  disc(radialGradient(x, y, 0, 0.34 * r, SHINE), x, y, 0.35 * r);
  disc('rgba(255,255,255,0.96)', x, y, Math.max(0.18, 0.085 * r));
  oval(radialGradient(0.38 * r, -0.1 * r, 0, 0.43 * r, REFLECTION), 0.38 * r, -0.1 * r, 0.28 * r, 0.43 * r, -0.35);
}

function bakeDrop(r: number, stretch: number, angle: number): DropSprite {
  const side = Math.ceil((r * stretch + 2.5) * 2 * DETAIL);
  const size = side / DETAIL;
  const canvas = bake(side, side, DETAIL, (c) => {
    c.translate(size / 2, size / 2);
    traceDrop(c, r, stretch, angle, 0.25, 0.65);
    fillPath('rgba(10,19,30,0.12)');
    strokePath(verticalGradient(-r, r, UNDER_LIGHT), 0.55);
    traceDrop(c, r, stretch, angle);
    fillPath(verticalGradient(-r, r, WATER));
    c.save();
    c.clip();
    paintLights(c, r);
    c.restore();
    traceDrop(c, r, stretch, angle);
    strokePath(verticalGradient(-r, r, RIM), 0.55 + 0.025 * r);
  });
  return { canvas, r, angle, size };
}

/** The drops by radius, stretch and direction, and the ring of a splash. */
interface GlassSprites {
  atlas: DropSprite[][][];
  ring: HTMLCanvasElement;
}

let WX_GLASS_CACHE: GlassSprites | null = null;

/** Bakes them a drop at each step. */
export function* prepareGlass(): Job<GlassSprites> {
  if (WX_GLASS_CACHE) return WX_GLASS_CACHE;
  const atlas: DropSprite[][][] = RADII.map(() => STRETCHES.map(() => []));
  for (const [size, r] of RADII.entries()) {
    for (const [length, stretch] of STRETCHES.entries()) {
      const directions = stretch === 1 ? 1 : DIRECTIONS;
      for (let i = 0; i < directions; i++) {
        atlas[size][length].push(bakeDrop(r, stretch, (i * TAU) / directions));
        yield;
      }
    }
  }
  const ring = bake(80, 80, DETAIL, (c) => {
    c.arc(20, 20, 16, 0, TAU);
    strokePath('rgba(220,238,255,0.48)', 1.1);
  });
  WX_GLASS_CACHE = { atlas, ring };
  return WX_GLASS_CACHE;
}

/** The same, baked now if nobody has prepared them. */
export const wxGlassCache = (): GlassSprites => WX_GLASS_CACHE ?? finish(prepareGlass());

onRelease('drive', () => {
  WX_GLASS_CACHE = null;
});

/** The trail's points, and after them the drop itself. */
const trailX = (d: GlassDrop, k: number): number => (k < d.tr.length ? d.tr.x(k) : d.x);
const trailY = (d: GlassDrop, k: number): number => (k < d.tr.length ? d.tr.y(k) : d.y);
const legLength = (d: GlassDrop, k: number): number =>
  Math.hypot(trailX(d, k + 1) - trailX(d, k), trailY(d, k + 1) - trailY(d, k));

/** Traces the legs of one third of a trail as bent strokes with small gaps. */
function traceTrailBand(c: CanvasRenderingContext2D, d: GlassDrop, band: number, total: number): void {
  c.beginPath();
  for (let k = 0, walked = 0; k < d.tr.length; k++) {
    const length = legLength(d, k);
    const along = (walked + length / 2) / total;
    walked += length;
    if (length < 0.05 || Math.min(2, Math.floor(3 * along)) !== band) continue;
    const x = trailX(d, k);
    const y = trailY(d, k);
    const dx = trailX(d, k + 1) - x;
    const dy = trailY(d, k + 1) - y;
    const bend = ((k % 2 ? -0.18 : 0.18) * along) / length;
    const end = 0.84 + 0.04 * (k % 3);
    c.moveTo(x + 0.035 * dx, y + 0.035 * dy);
    c.lineTo(x + dx / 2 - dy * bend, y + dy / 2 + dx * bend);
    c.lineTo(x + end * dx, y + end * dy);
  }
}

/** The trail grows thicker and brighter towards the drop. */
function wxGlassTrail(c: CanvasRenderingContext2D, d: GlassDrop, alpha: number): void {
  let total = 0;
  for (let k = 0; k < d.tr.length; k++) total += legLength(d, k);
  if (d.tr.length < 2 || total < 0.5) return;
  c.lineCap = c.lineJoin = 'round';
  for (let band = 0; band < 3; band++) {
    const width = Math.max(0.35, d.r * (0.07 + 0.075 * band));
    traceTrailBand(c, d, band, total);
    c.globalAlpha = alpha * (0.035 + 0.025 * band);
    strokePath('rgb(21,38,56)', width + 0.45);
    c.globalAlpha = alpha * (0.045 + 0.035 * band);
    strokePath('rgb(222,244,255)', width);
  }
}

/** Draws a raindrop on the glass. */
export function wxGlassDraw(d: GlassDrop, opacity: number, low: boolean): void {
  const c = shell.ctx;
  const { atlas, ring } = wxGlassCache();
  const inherited = c.globalAlpha;
  c.save();
  if (!low && d.r >= WX_TRAIL_MIN_R) wxGlassTrail(c, d, inherited * opacity);
  c.translate(d.x, d.y);
  if (!low && d.t < SPLASH_SECONDS) {
    const side = 2.5 * d.r * (1 + 14 * d.t);
    c.globalAlpha = inherited * (1 - d.t / SPLASH_SECONDS);
    c.drawImage(ring, -side / 2, -side / 2, side, side);
  }
  const stretch = d.r < 2.25 ? 1 : 1 + Math.hypot(d.vx, d.vy) / 60;
  const headings = atlas[d.r < 3 ? 0 : d.r < 5.25 ? 1 : 2][stretch < 1.3 ? 0 : stretch < 2.05 ? 1 : 2];
  const heading = mod(Math.atan2(d.vy, d.vx), TAU);
  const sprite = headings[Math.round((heading * DIRECTIONS) / TAU) % headings.length];
  if (headings.length > 1) c.rotate(heading - sprite.angle);
  const side = (sprite.size * d.r) / sprite.r;
  c.globalAlpha = inherited * opacity;
  c.drawImage(sprite.canvas, -side / 2, -side / 2, side, side);
  c.restore();
}
