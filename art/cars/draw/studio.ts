// The studio: how bright a surface is, by the way it faces, and what materials make of that.
import { clamp, graph, lerp, parse, RAD, smoothstep, trace } from './curves';

export type Rgb = readonly [r: number, g: number, b: number];

export const rgb = (hex: string): Rgb => {
  const n = Number.parseInt(hex.slice(1), 16);
  return [n >> 16, (n >> 8) & 255, n & 255];
};

export const mixed = (a: Rgb, b: Rgb, t: number): Rgb => [
  lerp(a[0], b[0], t),
  lerp(a[1], b[1], t),
  lerp(a[2], b[2], t),
];

/** The grey of the paint: the game needs its commonest tone near `usual` and finds no paint under `darkest`. */
export const TONE = { darkest: 116, usual: 214, lightest: 255 };

/** A table over the sine of an angle, from a curve of `degrees,value`. */
function overAngle(curve: string): (sine: number) => number {
  const value = graph(trace(parse(curve, {}, 3), false));
  const table = Float32Array.from({ length: 2049 }, (_, i) => value(Math.asin(i / 1024 - 1) / RAD));
  return (sine) => table[clamp(Math.round((sine + 1) * 1024), 0, 2048)];
}

/** From below: dark floor, pale ground that fades into the horizon, a quiet sky, and a long soft box overhead. */
const byElevation = overAngle(
  '-90,100 -40,108 -26,114,8 -14,128,8 -6,147,5 -1,174,3 3,204,4 9,214,6 16,222,6 20,243,5 23.5,262 28,244,5 36,214,8 56,236,9 90,204',
);
/** Along the car the sky is brightest over the front door. Towards the ends metal catches a tall lamp, then falls into shade. */
const byAzimuth = overAngle(
  '-90,0.66 -62,0.72,0 -46,0.86,0 -36,1.05,0 -30,1.04,0 -21,0.93,0 -9,0.965,5 -3,0.985,5 3,1.03,5 10,0.99,5 20,0.95,0 29,1.06,0 35,1.07,0 46,0.86,0 62,0.72,0 90,0.66',
);
/** The same all round, for wheels, which turn: bright bevels and dark flanks. */
const byLean = overAngle('0,196 7,212 15,236 25,255 36,206 50,140 75,116 90,116');

/** Tone of the paint where its normal has these forward and upward parts. */
export const toneAt = (nx: number, ny: number): number =>
  byElevation(ny) * lerp(byAzimuth(nx), 1, 0.6 * smoothstep(0.3, 0.7, ny));

export const toneTurning = (nx: number, ny: number): number => byLean(Math.hypot(nx, ny));

/** Colours from the darkest tone to the lightest, 256 of them in a row. */
export interface Material {
  ramp: Float32Array;
  /** Strength of a woven pattern. */
  weave?: number;
}

/** From stops `share:#colour`. */
export function material(stops: string, weave?: number): Material {
  const parts = stops.split(' ').map((stop) => stop.split(':'));
  const channels = [0, 1, 2].map((c) => graph(parts.map(([at, hex]) => [Number(at), rgb(hex)[c]])));
  return { ramp: Float32Array.from({ length: 768 }, (_, i) => channels[i % 3](Math.floor(i / 3) / 255)), weave };
}

const hexOf = (colour: Rgb): string => `#${colour.map((v) => Math.round(v).toString(16).padStart(2, '0')).join('')}`;

/** A colour under lacquer (little `shine`) or as polished metal (much). */
export function coloured(hex: string, shine = 0.22): Material {
  const base = rgb(hex);
  const [shade, light] = [
    hexOf(mixed(base, [0, 0, 0], 0.42 + shine * 0.4)),
    hexOf(mixed(base, [255, 255, 255], shine)),
  ];
  return material(`0:${shade} 0.7:${hex} 1:${light}`);
}

/** Whatever is neither dark nor clearly coloured would be painted with the body, so chrome and white are pale blue until the game has painted the car. */
export const MATERIALS = {
  black: material('0:#121214 0.7:#232427 1:#34353a'),
  satin: material('0:#0e0f11 0.65:#25272b 1:#45474c'),
  gloss: material('0:#050506 0.5:#0c0d0f 0.75:#1b1d21 1:#45484e'),
  carbon: material('0:#0b0c0d 0.65:#1f2124 1:#414449', 0.2),
  fabric: material('0:#141415 0.7:#27272a 1:#38383c'),
  glass: material('0:#080d11 0.5:#16232c 0.75:#263a48 1:#486a84'),
  chrome: material('0:#15171b 0.14:#1d2026 0.3:#6d6250 0.42:#39404a 0.55:#65829a 0.7:#86a8c6 0.85:#a2c8ea 1:#a5d0f8'),
  steel: material('0:#1c2026 0.4:#3b4652 0.7:#6b8296 1:#a2bdd4'),
  titanium: material('0:#1a1430 0.35:#4a3590 0.7:#3f76c8 1:#9cc4ee'),
  white: material('0:#7b97b5 0.5:#95b9dc 1:#a5d0f8'),
  red: coloured('#c4161a'),
  yellow: coloured('#eab61c'),
  gold: coloured('#c8962c', 0.35),
} satisfies Record<string, Material>;

/** `paint` is the body's own. */
export type Finish = keyof typeof MATERIALS | 'paint' | Material;
