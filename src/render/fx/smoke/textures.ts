/** The textures of the tyre smoke: six shapes in three tones, shaded like small clouds. */

import { clamp01, lerp, smoothstep } from '../../../core/math';
import type { SkinEffects } from '../../../garage/skins.data';
import { box, radialGradient } from '../../../shell/draw/shapes';
import { bake } from '../../bake';
import { isikPisir } from '../../lights/textures';
import { terrainNoise } from '../../scenery/noise';
import { TS3_CFG } from './smoke.data';
import { NIGHT_TONE } from './version';

/** Laid over the white smoke: by day, at night and in rain. */
const TONES = ['rgba(226,227,230,0.1)', 'rgba(84,102,146,0.5)', 'rgba(190,206,226,0.4)'];
const SIDE = TS3_CFG.tex;

/** How thick a puff is at a point of -1..1: a ball with rolls on it, and smaller rolls on those. */
function thickness(x: number, y: number, variant: number): number {
  const u = x / 12 + 0.31 * variant;
  const v = y / 12 + 0.47 * variant;
  const rolls =
    Math.abs(terrainNoise(u, v, 16)) + 0.45 * Math.abs(terrainNoise(u, v, 32)) + 0.12 * terrainNoise(u, v, 64);
  return 0.6 - Math.hypot(x, y) + 0.36 * rolls;
}

/** A white puff, lit from the upper left. */
function bakePuff(variant: number): HTMLCanvasElement {
  return isikPisir(SIDE, SIDE, (u, y) => {
    const x = 2 * u - 1;
    const here = thickness(x, y, variant);
    if (here <= 0) return [0, 0, 0, 0];
    const light = clamp01(0.62 + 1.9 * (here - thickness(x - 0.06, y - 0.1, variant)) - 0.2 * y);
    const rim = smoothstep((1 - Math.hypot(x, y)) / 0.14);
    return [lerp(150, 255, light), lerp(156, 255, light), lerp(172, 255, light), 0.8 * rim * smoothstep(here / 0.46)];
  });
}

/** At night the tail lamps redden it from below. */
function toned(puff: HTMLCanvasElement, tone: number): HTMLCanvasElement {
  return bake(SIDE, SIDE, SIDE, (c) => {
    c.drawImage(puff, 0, 0, 1, 1);
    c.globalCompositeOperation = 'source-atop';
    box(TONES[tone], 0, 0, 1, 1);
    if (tone !== NIGHT_TONE) return;
    const red = radialGradient(0.5, 0.95, 0, 0.5, [
      [0, 'rgba(255,60,50,0.32)'],
      [1, 'rgba(255,60,50,0)'],
    ]);
    box(red, 0, 0, 1, 1);
  });
}

let textures: HTMLCanvasElement[] | null = null;

function bakeAll(): HTMLCanvasElement[] {
  const puffs = Array.from({ length: TS3_CFG.variants }, (_, variant) => bakePuff(variant));
  return TONES.flatMap((_, tone) => puffs.map((puff) => toned(puff, tone)));
}

/** The textures, tone by tone; baked at the first call. */
export function ts3Bake(): HTMLCanvasElement[] {
  textures ??= bakeAll();
  return textures;
}

type Colours = NonNullable<SkinEffects['duman']>;
let dyed: { colours: Colours; textures: HTMLCanvasElement[] } | null = null;

function dye(colours: readonly string[]): HTMLCanvasElement[] {
  return ts3Bake().map((texture, i) =>
    bake(SIDE, SIDE, 1, (c) => {
      c.drawImage(texture, 0, 0);
      c.globalCompositeOperation = 'source-atop';
      c.globalAlpha = 0.82;
      box(colours[(i % TS3_CFG.variants) % colours.length], 0, 0, SIDE, SIDE);
    }),
  );
}

/** The textures in a skin's colours, which take turns among the variants. */
export function kfxT3(colours: Colours): HTMLCanvasElement[] {
  if (dyed?.colours !== colours) dyed = { colours, textures: dye([colours].flat()) };
  return dyed.textures;
}
