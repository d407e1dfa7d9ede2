/** The textures of light (ışık), each computed once, pixel by pixel. */
import { attempt } from '../../core/guard';
import { shell } from '../../shell/state';
import { newSurface } from '../../shell/surface';

/** Red, green and blue (0..255) and alpha (0..1) at `u` along the texture (0..1) and `v` across it (-1..1). */
type Formula = (u: number, v: number) => readonly [number, number, number, number];

const bell = (x: number) => Math.exp(-x);

const TEXTURES = {
  /** A headlight's cone, from the lamp to its tip. */
  hz: {
    w: 192,
    h: 64,
    formula(u, v) {
      const r = v / (0.09 + 0.91 * u);
      const body = (1 - u) ** 1.25 * Math.min(1, u / 0.035) * bell(2.6 * r * r);
      const core = bell(10 * r * r) * (1 - u) ** 2.6;
      return [255, 244 + 8 * core, 222 + 22 * core, 0.42 * body + 0.38 * core];
    },
  },
  /** The pool of light on the road. */
  hav: {
    w: 128,
    h: 32,
    formula(u, v) {
      const d = (u - 0.4) / (u < 0.4 ? 0.4 : 0.6);
      return [255, 240, 212, 0.95 * (bell(2.8 * (d * d + v * v)) - 0.06)];
    },
  },
  /** A street lamp's light, from above its head down to the kerb: the glare about the head, and the lit air below. */
  lamp: {
    w: 88,
    h: 88,
    formula(u, v) {
      const x = 88 * (u - 0.5);
      const y = 44 * v + 30;
      const spread = 4 + 0.36 * Math.max(0, y);
      const cone =
        y > 0 ? bell((x / spread) ** 2) * (0.07 + 0.36 * bell(y / 24)) * Math.min(1, y / 3, (74 - y) / 10) : 0;
      const glare = bell((x / 8) ** 2 + (y / 4.5) ** 2);
      const bloom = 0.3 * bell((x / 15) ** 2 + (y / (y < 0 ? 7 : 13)) ** 2);
      return [255, 208 + 40 * glare, 128 + 100 * glare, cone + bloom + 0.8 * glare - 0.004];
    },
  },
  /** Its pool on the road. */
  lampPool: {
    w: 64,
    h: 32,
    formula: (u, v) => [
      255,
      204,
      128,
      Math.min(1, (v + 1) * 9) * (bell(3.4 * ((2 * u - 1) ** 2 + ((v + 0.6) / 1.6) ** 2)) - 0.035),
    ],
  },
  /** A vehicle's shadow: a dark core under the floor, in a wide soft rim. */
  shadow: {
    w: 96,
    h: 24,
    formula(u, v) {
      const along = Math.abs(2 * u - 1);
      return [
        4,
        6,
        12,
        0.62 * bell((along / 0.8) ** 10 + (v / 0.42) ** 4) + 0.38 * bell((along / 0.8) ** 6 + 4 * v * v) - 0.01,
      ];
    },
  },
  /** A lamp's reflection on a wet road. */
  yan: {
    w: 16,
    h: 48,
    formula: (u, v) => [255, 236, 200, 0.9 * bell(((u - 0.5) / 0.22) ** 2) * ((1 - v) / 2) ** 1.6],
  },
  /** A tail lamp's trail, from its far end to the lamp. */
  iz: {
    w: 160,
    h: 24,
    formula(u, v) {
      const core = u ** 3.2 * bell(16 * v * v);
      return [255, 34 + 150 * core, 26 + 110 * core, 0.85 * u ** 1.6 * bell(3.2 * v * v) + 0.55 * core];
    },
  },
  /** The halo of a lorry's marker lamp. */
  amber: {
    w: 16,
    h: 16,
    formula: (u, v) => [255, 176, 52, 0.85 * (bell(3.2 * ((2 * u - 1) ** 2 + v * v)) - 0.04)],
  },
  /** That of a red lamp. */
  hale: {
    w: 16,
    h: 16,
    formula: (u, v) => [255, 70, 56, 0.85 * (bell(3.2 * ((2 * u - 1) ** 2 + v * v)) - 0.04)],
  },
} satisfies Record<string, { w: number; h: number; formula: Formula }>;

type TextureName = keyof typeof TEXTURES;

/** Null remembers a failed bake. */
const baked = new Map<TextureName, HTMLCanvasElement | null>();

export function isikPisir(w: number, h: number, formula: Formula): HTMLCanvasElement {
  const c = newSurface(w, h);
  const image = c.createImageData(w, h);
  const { data } = image;
  for (let row = 0; row < h; row++) {
    for (let column = 0; column < w; column++) {
      const [red, green, blue, alpha] = formula((column + 0.5) / w, (2 * (row + 0.5)) / h - 1);
      const pixel = 4 * (row * w + column);
      data[pixel] = red;
      data[pixel + 1] = green;
      data[pixel + 2] = blue;
      data[pixel + 3] = 255 * alpha;
    }
  }
  c.putImageData(image, 0, 0);
  return c.canvas;
}

function bakeTexture(name: TextureName): HTMLCanvasElement | null {
  const { w, h, formula } = TEXTURES[name];
  return attempt(() => isikPisir(w, h, formula), null);
}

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
