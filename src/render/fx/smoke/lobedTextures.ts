/** The textures of the second generation of smoke: clusters of shaded balls, computed pixel by pixel. */

import { cached } from '../../../shell/cache';
import { newSurface } from '../../../shell/surface';
import { NIGHT_TONE, RAIN_TONE } from './version';

/**
 * Textures lie in one block of this size per tone, so a spawned puff's `tex` is tone times this
 * plus variant; `bakeTexture` splits the index by the same rule.
 */
export const LOBED_VARIANTS = 5;
const SIDE = 80;

type Lobe = readonly [x: number, y: number, radius: number];

function lobesOf(variant: number): Lobe[] {
  const lobes: Lobe[] = [[-0.04, 0.03, 0.66]];
  for (let j = 1; j < 8; j++) {
    // Steps of the golden angle spread the seven outer lobes round the middle one without lining
    // up.
    const angle = 2.39996 * j + 1.73 * variant;
    const out = 0.32 + 0.07 * Math.sin(3.1 * j + variant);
    lobes.push([Math.cos(angle) * out, Math.sin(angle) * out, 0.32 + 0.065 * Math.sin(4.7 * j + 2 * variant)]);
  }
  return lobes;
}

function grain(x: number, y: number): number {
  // `Math.imul` wraps at 32 bits, and the later `>>> 0` drops the sign, so the result stays from 0
  // to below 1 and repeats for the same pixel.
  let h = Math.imul(x, 374761393) ^ Math.imul(y, 668265263);
  h = Math.imul(h ^ (h >>> 13), 1274126177);
  return ((h ^ (h >>> 16)) >>> 0) / 2 ** 32;
}

function toneColour(tone: number, light: number, below: number): number[] {
  if (tone === NIGHT_TONE) return [160 * light + 34 * below, 181 * light, 207 * light];
  if (tone === RAIN_TONE) return [226, 235, 242].map((channel) => channel * (0.36 + 0.64 * light));
  return [233, 235, 238].map((channel) => channel * light);
}

function pixel(lobes: Lobe[], tone: number, variant: number, x: number, y: number): number[] {
  const [nx, ny] = [(2 * x + 1) / SIDE - 1, (2 * y + 1) / SIDE - 1];
  let density = 0;
  let lighting = 0;
  for (const [cx, cy, radius] of lobes) {
    const dy = (ny - cy) / radius;
    // 1 at the lobe's centre, 0 at its rim: half a radius out gives 0.75, which adds 0.5625 to the
    // density.
    const depth = 1 - ((nx - cx) / radius) ** 2 - dy ** 2;
    if (depth <= 0) continue;
    density += depth ** 2;
    // Weighted by density, so that `lighting / density` is an average; y grows downward, so upper
    // sides come out lighter.
    lighting += depth ** 2 * (0.81 - 0.3 * dy + 0.12 * Math.sqrt(depth));
  }
  // Outside every lobe the bytes stay zero, thus transparent, and the division below never meets
  // zero.
  if (density === 0) return [];
  const speckle = grain(x + 101 * variant, y + 17);
  const ripple = 0.91 + 0.07 * Math.sin(23 * nx + variant) * Math.sin(19 * ny - variant);
  const opacity = Math.min(0.95, 1.65 * density) * ripple * (0.94 + 0.06 * speckle);
  const core = 12 * Math.max(0, 1 - 7 * (nx ** 2 + ny ** 2));
  const colour = toneColour(tone, lighting / density + (speckle - 0.5) * 0.035, Math.max(0, ny));
  // Channels may pass 255; the clamped image array caps and rounds them.
  return [...colour.map((channel) => channel + core), 255 * opacity];
}

function bakeTexture(_: unknown, index: number): HTMLCanvasElement {
  // Index 7 gives tone 1, variant 2.
  const [tone, variant] = [Math.floor(index / LOBED_VARIANTS), index % LOBED_VARIANTS];
  const lobes = lobesOf(variant);
  const c = newSurface(SIDE, SIDE);
  const image = c.createImageData(SIDE, SIDE);
  for (let i = 0; i < SIDE * SIDE; i++)
    image.data.set(pixel(lobes, tone, variant, i % SIDE, Math.floor(i / SIDE)), 4 * i);
  c.putImageData(image, 0, 0);
  return c.canvas;
}

/** The textures, tone by tone; baked at the first call. */
export const tsmokeBake = cached('lasting', () => Array.from({ length: 3 * LOBED_VARIANTS }, bakeTexture));
