import { blur, clamp, type Plane, seededRandom } from './plane';
import { precipitate } from './weather';

/** What a scene may set in its call of `render()`. Places and sizes are shares of the picture. */
export const DEFAULT_GRADE = {
  /** 0 keeps stars and far lights. */
  despeckle: 1,
  /** A factor: 2 is twice as bright. */
  exposure: 1,
  /** Share of light that spreads round lamps. */
  bloom: 0.12,
  /** Haze per metre. */
  fog: 0,
  fogColor: [0.05, 0.08, 0.13],
  /** Haze over the sky. */
  fogSky: 0.3,
  contrast: 1.08,
  saturation: 1.08,
  /** Tint of the dark and of the light parts. */
  shadows: [0.985, 1, 1.03],
  lights: [1.02, 1, 0.98],
  vignette: 0.3,
  /** Soft dark spots under labels: x, y, radius x, radius y, strength. */
  calm: [] as number[][],
  /** Blur that runs to a point: x, y, length; then the spot that stays sharp: x, y, radius x, radius y. */
  speed: [] as number[],
  rain: 0,
  snow: 0,
  sharpen: 0.35,
};
export type Grade = typeof DEFAULT_GRADE;

/** Sizes in pixels are meant for a picture of this width. */
const REFERENCE_WIDTH = 1376;
/** Depth in metres from which a pixel is sky. */
const SKY = 1e4;
/** Radius and weight of the glow's layers. */
const GLOW = [
  [3, 0.5],
  [11, 0.3],
  [38, 0.28],
  [110, 0.22],
];

/** A lone pixel may not be darker or brighter than all its neighbours. */
function despeckle({ w, h, rgb }: Plane): void {
  const source = Float32Array.from(rgb);
  const neighbours = [-w - 1, -w, -w + 1, -1, 1, w - 1, w, w + 1];
  for (let y = 1; y < h - 1; y++) {
    for (let i = (y * w + 1) * 3; i < (y * w + w - 1) * 3; i++) {
      let low = Number.POSITIVE_INFINITY;
      let high = 0;
      for (const step of neighbours) {
        low = Math.min(low, source[i + step * 3]);
        high = Math.max(high, source[i + step * 3]);
      }
      rgb[i] = clamp(source[i], low, high);
    }
  }
}

function haze({ w, h, rgb }: Plane, depth: Float32Array, { fog, fogColor, fogSky }: Grade): void {
  const hard = rgb.map((_, i) => {
    const metres = depth[Math.floor(i / 3)];
    return metres > SKY ? fogSky : 1 - Math.exp(-metres * fog);
  });
  // Depth has hard edges, the picture soft ones.
  const soft = blur({ w, h, rgb: hard }, 0.6);
  for (let i = 0; i < rgb.length; i++) rgb[i] += (fogColor[i % 3] - rgb[i]) * soft[i];
}

function glow({ w, h, rgb }: Plane, bloom: number): void {
  const hot = { w, h, rgb: rgb.map((light) => clamp(light - 0.7, 0, 12)) };
  for (const [radius, weight] of GLOW) {
    const spread = blur(hot, (radius * w) / REFERENCE_WIDTH);
    for (let i = 0; i < rgb.length; i++) rgb[i] += spread[i] * weight * bloom * 2;
  }
}

function speedBlur({ w, h, rgb }: Plane, [aimX, aimY, length, sharpX, sharpY, radiusX, radiusY]: number[]): void {
  const TAPS = 40;
  const source = Float32Array.from(rgb);
  const random = seededRandom(5);
  for (let y = 0, i = 0; y < h; y++) {
    for (let x = 0; x < w; x++, i += 3) {
      const outside = clamp(Math.hypot((x / w - sharpX) / radiusX, (y / h - sharpY) / radiusY) - 1);
      const reach = length * outside * outside * (3 - 2 * outside);
      if (reach < 0.002) continue;
      rgb.fill(0, i, i + 3);
      const jitter = random();
      for (let tap = 0; tap < TAPS; tap++) {
        const along = reach * ((tap + jitter) / TAPS - 0.5);
        const u = clamp(Math.round(x + (aimX * w - x) * along), 0, w - 1);
        const v = clamp(Math.round(y + (aimY * h - y) * along), 0, h - 1);
        for (let c = 0; c < 3; c++) rgb[i + c] += source[(v * w + u) * 3 + c] / TAPS;
      }
    }
  }
}

const film = (x: number) => clamp((x * (2.51 * x + 0.03)) / (x * (2.43 * x + 0.59) + 0.14)) ** (1 / 2.2);

/** From light to screen colours. */
function develop({ w, h, rgb }: Plane, { vignette, calm, saturation, shadows, lights, contrast }: Grade): void {
  for (let row = 0, i = 0; row < h; row++) {
    for (let column = 0; column < w; column++, i += 3) {
      const x = column / w;
      const y = row / h;
      let shade = 1 - vignette * clamp(Math.hypot((x - 0.5) * 1.9, (y - 0.5) * 1.7) / 1.3) ** 2.6;
      for (const [cx, cy, rx, ry, strength] of calm) {
        shade *= 1 - strength * Math.exp(-(((x - cx) / rx) ** 2) - ((y - cy) / ry) ** 2);
      }
      // Very bright colours turn towards white, as on film.
      const spill = Math.max(0, Math.max(rgb[i], rgb[i + 1], rgb[i + 2]) - 1) * 0.07;
      for (let c = 0; c < 3; c++) rgb[i + c] = film((rgb[i + c] + spill) * 0.8 * shade);
      const grey = rgb[i] * 0.3 + rgb[i + 1] * 0.59 + rgb[i + 2] * 0.11;
      for (let c = 0; c < 3; c++) {
        const tinted = (grey + (rgb[i + c] - grey) * saturation) * (shadows[c] + (lights[c] - shadows[c]) * grey);
        rgb[i + c] = clamp(0.42 + (tinted - 0.42) * contrast - (contrast - 1) * 0.1 * (1 - tinted));
      }
    }
  }
}

function sharpen(plane: Plane, amount: number): void {
  const { rgb } = plane;
  const soft = blur(plane, 1);
  for (let i = 0; i < rgb.length; i++) rgb[i] = clamp(rgb[i] + (rgb[i] - soft[i]) * amount);
}

/** Turns a clean render into the finished picture, three bytes a pixel. The plane is used up. */
export function grade(plane: Plane, depth: Float32Array, look: Grade): Uint8Array {
  const { rgb } = plane;
  const unit = plane.w / REFERENCE_WIDTH;
  if (look.despeckle) despeckle(plane);
  if (look.fog) haze(plane, depth, look);
  for (let i = 0; i < rgb.length; i++) rgb[i] *= look.exposure;
  if (look.bloom) glow(plane, look.bloom);
  if (look.speed.length) speedBlur(plane, look.speed);
  develop(plane, look);
  if (look.sharpen) sharpen(plane, look.sharpen);
  if (look.rain) precipitate(plane, 'rain', look.rain, unit);
  if (look.snow) precipitate(plane, 'snow', look.snow, unit);
  const dither = seededRandom(5);
  return Uint8Array.from(rgb, (value) => Math.min(255, value * 255 + dither()));
}
