/** Trees, leaf by leaf, each with its base at the origin. Far too dear for a frame: they are painted into sprites. */
import type { Rgb } from '../../core/color';
import { finish, type Job } from '../../core/job';
import { clamp01, lerp, TAU } from '../../core/math';
import { fillPath, line, oval, polygon, strokePath } from '../../shell/draw/shapes';
import { shell } from '../../shell/state';
import { type Air, litColour } from './air';

export type Lobe = readonly [x: number, y: number, rx: number, ry: number];
type Random = () => number;

/** Leaves in the shade, and in the sun. */
export type Leaves = readonly [dark: Rgb, light: Rgb];

const SNOW: Rgb = [236, 242, 252];
const PINE_BARK: Rgb = [74, 54, 38];
// biome-ignore format: a table
const NEEDLES: Leaves = [[24, 56, 40], [84, 132, 72]];

function leafColour(air: Air, [dark, light]: Leaves, sun: number, fog: number): string {
  const mixed = (i: number) => lerp(dark[i], light[i], sun);
  return litColour(air, [mixed(0), mixed(1), mixed(2)], 0.35 + 0.55 * sun, fog);
}

/** A trunk that flares at its foot and forks towards each lobe of the crown. */
export function paintTrunk(air: Air, bark: Rgb, height: number, lobes: readonly Lobe[]): void {
  const { ctx } = shell;
  const dark = litColour(air, bark, 0.3);
  ctx.lineCap = 'round';
  for (const [x, y] of lobes) {
    ctx.beginPath();
    ctx.moveTo(0, 6 - height);
    ctx.quadraticCurveTo(0.2 * x, -height, x, y);
    strokePath(dark, 1.5);
  }
  ctx.beginPath();
  ctx.moveTo(-3.2, 0);
  ctx.quadraticCurveTo(-1.3, -3, -1.3, -height);
  ctx.lineTo(1.3, -height);
  ctx.quadraticCurveTo(1.4, -3, 3.2, 0);
  fillPath(dark);
  line(litColour(air, bark, 1.3), 0.9, -1.2, -1, -0.8, 7 - height);
}

const TUFTS_IN_A_STEP = 12;

/** A crown of tufts. Each tuft is lit as a small ball, and as a part of the big one. */
export function* crownJob(random: Random, air: Air, lobes: readonly Lobe[], leaves: Leaves, snow: boolean): Job {
  const [midX, midY, , reach] = lobes[0];
  const tufts: Lobe[] = [];
  for (const [x, y, rx, ry] of lobes) {
    oval(leafColour(air, leaves, 0, 0), x, y, 0.7 * rx, 0.7 * ry);
    for (let n = 0; n < (rx * ry) / 7; n++) {
      const angle = TAU * random();
      const out = 0.86 * Math.sqrt(random());
      tufts.push([x + rx * out * Math.cos(angle), y + ry * out * Math.sin(angle), 2.8 + 2.2 * random(), out]);
    }
  }
  // Those at the rim lie farthest back.
  tufts.sort((a, b) => b[3] - a[3]);
  for (const [n, [x, y, radius]] of tufts.entries()) {
    if (n % TUFTS_IN_A_STEP === TUFTS_IN_A_STEP - 1) yield;
    const inCrown = 0.42 + (0.2 * (midX - x) + 0.26 * (midY - y)) / reach + 0.16 * (random() - 0.5);
    for (let leaf = 0; leaf < 22; leaf++) {
      const angle = TAU * random();
      const out = Math.sqrt(random());
      const dx = out * Math.cos(angle);
      const dy = out * Math.sin(angle);
      const sun = clamp01(inCrown - 0.16 * dx - 0.3 * dy + 0.14 * (random() - 0.5));
      const colour = snow && sun > 0.45 ? litColour(air, SNOW, sun + 0.1) : leafColour(air, leaves, sun, 0);
      oval(colour, x + radius * dx, y + 0.8 * radius * dy, 0.8 + 0.6 * random(), 0.6 + 0.3 * random(), angle);
    }
  }
}

/** The same at once. */
export const paintCrown = (...crown: Parameters<typeof crownJob>): void => finish(crownJob(...crown));

/** A spruce 50 high. `fog` is the haze before it; with less `detail` than 1 it has fewer and coarser twigs. */
export function paintPine(random: Random, air: Air, fog: number, detail = 1): void {
  polygon(litColour(air, PINE_BARK, 0.5, fog), [-1.9, 1, 0, -46, 1.9, 1]);
  polygon(leafColour(air, NEEDLES, 0, fog), [-9, -9, 0, -48, 9, -9]);
  shell.ctx.lineCap = 'round';
  const twig = 1 / Math.sqrt(detail);
  for (let y = -11; y > -50; y -= (2.6 + 1.6 * random()) * twig) {
    const half = 0.8 + (13.5 * (y + 50)) / 39;
    for (let bough = 0; bough < 3 + half * 0.55 * detail; bough++) {
      const side = bough < 2 ? (2 * bough - 1) * (0.8 + 0.25 * random()) : 1.7 * random() - 0.85;
      const droop = 1.5 + half * (0.3 - 0.1 * Math.abs(side));
      for (let along = 0.15; along <= 1; along += (1.1 * twig) / (half + 1)) {
        const sun = clamp01(0.1 + 0.42 * along - 0.32 * side * along + 0.26 * (random() - 0.5));
        const x = side * half * along;
        const top = y + droop * along * (1.5 - 0.6 * along) - 1;
        const colour = air.snowy && sun > 0.42 ? litColour(air, SNOW, sun, fog) : leafColour(air, NEEDLES, sun, fog);
        line(colour, 0.95 * twig, x, top, x + side + random() - 0.5, top + 1 + 1.6 * random());
      }
    }
  }
}
