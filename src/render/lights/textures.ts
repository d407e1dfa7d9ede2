/** The textures of light (ışık), each computed once, pixel by pixel. */

import { attempt } from '../../core/guard';
import { finish, type Job } from '../../core/job';
import { cache } from '../../shell/cache';
import { shell } from '../../shell/state';
import { freePixels, newSurface } from '../../shell/surface';
import { roughNoise, terrainNoise } from '../scenery/noise';

/** The colour at `u` along the texture (0..1) and `v` across it (-1..1). Formulas give it through `texel`. */
type Formula = (u: number, v: number) => Texel;
type Texel = Readonly<Float64Array>;

/** The point in hand. Half a million are baked for a drive, and a list for each would leave tens of megabytes behind. */
const point = new Float64Array(4);

/** Red, green and blue (0..255) and alpha (0..1). Good until the next call. */
export function texel(red: number, green: number, blue: number, alpha: number): Texel {
  point[0] = red;
  point[1] = green;
  point[2] = blue;
  point[3] = alpha;
  return point;
}

const bell = (x: number) => Math.exp(-x);

/** A light's long reflection, shaken and broken by ripples, and whiter where it is strongest. */
function reflection(red: number, green: number, blue: number): Formula {
  return (u, v) => {
    const down = (v + 1) / 2;
    const ripple = roughNoise(0.2 * u, 2.2 * down ** 0.8, 8, 3);
    const aside = (u - 0.5 + 0.07 * terrainNoise(0.3, 4 * down, 8)) / (0.1 + 0.07 * down);
    const core = bell(aside * aside) * (0.8 + 0.6 * ripple);
    const light = (0.75 * core + 0.28 * bell((4.4 * (u - 0.5)) ** 2)) * Math.min(1, 12 * down) * (1 - down) ** 0.8;
    return texel(red, green + 80 * light * light, blue + 130 * light * light, light - 0.004);
  };
}

const TEXTURES = {
  /** A headlight's cone, from the lamp to its tip. */
  hz: {
    w: 192,
    h: 64,
    formula(u, v) {
      // It has a cut-off above, and opens at once towards the road below.
      const r = v / (v < 0 ? 0.07 + 0.6 * u : 0.07 + 0.85 * (1 - bell(5.5 * u)));
      const edge = 1 - v ** 4;
      const body = (1 - u) ** 1.7 * Math.min(1, u / 0.008) * bell(2 * r * r) * edge;
      const core = bell(3.5 * r * r) * bell(9 * u) * edge;
      return texel(255, 238 + 16 * core, 200 + 52 * core, 0.36 * body + 0.5 * core);
    },
  },
  /** The pool of light on the road. */
  hav: {
    w: 128,
    h: 32,
    formula(u, v) {
      const d = (u - 0.4) / (u < 0.4 ? 0.4 : 0.6);
      return texel(255, 240, 212, 0.95 * (bell(2.8 * (d * d + v * v)) - 0.06));
    },
  },
  /** A street lamp's light, 150 by 104 units with the head 30 below its top: the glare, and the lit air under it. */
  lamp: {
    w: 225,
    h: 156,
    formula(u, v) {
      const x = 150 * (u - 0.5);
      const y = 52 * v + 22;
      const spread = 5 + 0.56 * Math.max(0, y);
      const cone =
        y > 0 ? bell(Math.abs(x / spread) ** 3) * (0.13 + 0.42 * bell(y / 22)) * Math.min(1, y / 3, (74 - y) / 10) : 0;
      const glare = bell((x / 7) ** 2 + (y / 3.8) ** 2) + 0.4 * bell(Math.abs(x / 13) + (y / 0.9) ** 2);
      const bloom = 0.62 * bell(Math.hypot(x, 1.25 * y) / 11) * Math.min(1, (y + 30) / 14);
      const alpha = 1 - (1 - cone) * (1 - bloom) * (1 - Math.min(1, glare));
      return texel(255, 184 + 70 * alpha, 96 + 140 * alpha * alpha, alpha - 0.006);
    },
  },
  /** Its pool on the road, from the far kerb to the near one. */
  lampPool: {
    w: 96,
    h: 72,
    formula(u, v) {
      const light = bell(3.6 * ((2 * u - 1) ** 2 + ((v + 0.55) / 1.55) ** 2));
      const grain = 1 + 0.14 * roughNoise(u, 6 * v, 4, 2);
      return texel(255, 170 + 44 * light, 84 + 56 * light, Math.min(1, (v + 1) * 14) * (light * grain - 0.03));
    },
  },
  /** A vehicle's shadow: a dark core under the floor, in a wide soft rim. */
  shadow: {
    w: 96,
    h: 24,
    formula(u, v) {
      const along = Math.abs(2 * u - 1);
      return texel(
        4,
        6,
        12,
        0.62 * bell((along / 0.8) ** 10 + (v / 0.42) ** 4) + 0.38 * bell((along / 0.8) ** 6 + 4 * v * v) - 0.01,
      );
    },
  },
  /** A lamp's reflection on a wet road: a white one's, a street lamp's and a red one's. */
  yan: { w: 32, h: 48, formula: reflection(255, 240, 210) },
  lampStreak: { w: 72, h: 128, formula: reflection(255, 176, 84) },
  redStreak: { w: 32, h: 48, formula: reflection(255, 30, 24) },
  /** A tail lamp's trail, from its far end to the lamp. */
  iz: {
    w: 160,
    h: 24,
    formula(u, v) {
      const core = u ** 3.2 * bell(16 * v * v);
      return texel(255, 34 + 150 * core, 26 + 110 * core, 0.85 * u ** 1.6 * bell(3.2 * v * v) + 0.55 * core);
    },
  },
  /** The glare round a headlamp. */
  glare: {
    w: 48,
    h: 32,
    formula(u, v) {
      const x = 2 * u - 1;
      const streak = 0.4 * bell(3 * Math.abs(x) + 160 * v * v);
      return texel(255, 246, 220, 0.95 * bell(4.4 * Math.hypot(1.2 * x, v)) + streak - 0.02);
    },
  },
  /** The halo of a lorry's marker lamp. */
  amber: {
    w: 16,
    h: 16,
    formula: (u, v) => texel(255, 176, 52, 0.85 * (bell(3.2 * ((2 * u - 1) ** 2 + v * v)) - 0.04)),
  },
  /** That of a red lamp. */
  hale: {
    w: 16,
    h: 16,
    formula: (u, v) => texel(255, 70, 56, 0.85 * (bell(3.2 * ((2 * u - 1) ** 2 + v * v)) - 0.04)),
  },
} satisfies Record<string, { w: number; h: number; formula: Formula }>;

type TextureName = keyof typeof TEXTURES;

/** Null remembers a failed bake. */
const baked = cache<TextureName, HTMLCanvasElement | null>({ scope: 'lasting' });

/** The first steps take several times as long as the rest, as their code has not been compiled. */
const PIXELS_IN_A_STEP = 800;

function paintRow({ data, width, height }: ImageData, row: number, formula: Formula): void {
  const v = (2 * (row + 0.5)) / height - 1;
  for (let column = 0, pixel = 4 * row * width; column < width; column++, pixel += 4) {
    const colour = formula((column + 0.5) / width, v);
    data[pixel] = colour[0];
    data[pixel + 1] = colour[1];
    data[pixel + 2] = colour[2];
    data[pixel + 3] = 255 * colour[3];
  }
}

/** Bakes a texture of light from a formula, as work that can be spread over frames. */
export function* textureJob(w: number, h: number, formula: Formula): Job<HTMLCanvasElement> {
  const c = newSurface(w, h);
  const image = c.createImageData(w, h);
  const rowsInAStep = Math.ceil(PIXELS_IN_A_STEP / w);
  for (let row = 0; row < h; row++) {
    if (row > 0 && row % rowsInAStep === 0) yield;
    paintRow(image, row, formula);
  }
  c.putImageData(image, 0, 0);
  freePixels(image);
  return c.canvas;
}

/** Bakes ("pişir") it at once. */
export const isikPisir = (w: number, h: number, formula: Formula): HTMLCanvasElement =>
  finish(textureJob(w, h, formula));

function bakeTexture(name: TextureName): HTMLCanvasElement | null {
  const { w, h, formula } = TEXTURES[name];
  return attempt(() => isikPisir(w, h, formula), null);
}

/** Bakes all of them ahead, for a drive with its lamps on. */
export function* prepareLights(): Job {
  for (const name of Object.keys(TEXTURES) as TextureName[]) {
    if (baked.has(name)) continue;
    const { w, h, formula } = TEXTURES[name];
    baked.set(name, yield* textureJob(w, h, formula));
    yield;
  }
}

/** A texture of light, baked at its first use. */
export function isikTex(name: TextureName): HTMLCanvasElement | null {
  if (!baked.has(name)) baked.set(name, bakeTexture(name));
  return baked.get(name) ?? null;
}

/** Below this opacity a light is not worth drawing. */
export const FAINTEST = 0.004;

/** Draws a texture over a rectangle at a share of the current opacity. */
export function drawLight(name: TextureName, alpha: number, x: number, y: number, w: number, h: number): void {
  const texture = isikTex(name);
  if (!texture) return;
  const { ctx } = shell;
  const { globalAlpha, imageSmoothingQuality } = ctx;
  ctx.globalAlpha = globalAlpha * Math.min(1, alpha);
  // A glow has no detail that the dearer filters could keep.
  ctx.imageSmoothingQuality = 'low';
  ctx.drawImage(texture, x, y, w, h);
  ctx.imageSmoothingQuality = imageSmoothingQuality;
  ctx.globalAlpha = globalAlpha;
}
