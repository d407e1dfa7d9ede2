/** The textures of the tyre smoke: six shapes in three tones, shaded like small clouds. */

import { finish, type Job } from '../../../core/job';
import { clamp01, lerp, smoothstep } from '../../../core/math';
import type { SkinEffects } from '../../../rules/skins.data';
import { ask } from '../../../shell/ask';
import { cache } from '../../../shell/cache';
import { box, radialGradient, type Stops, withStops } from '../../../shell/draw/shapes';
import { freeSoon } from '../../../shell/surface';
import { bake } from '../../bake';
import { texel, textureJob } from '../../lights/textures';
import { terrainNoise } from '../../scenery/noise';
import { TS3_CFG } from './smoke.data';
import { NIGHT_TONE } from './version';

/** Laid over the white smoke: by day, at night and in rain. */
const TONES = ['rgba(226,227,230,0.1)', 'rgba(84,102,146,0.5)', 'rgba(190,206,226,0.4)'];
const SIDE = TS3_CFG.tex;

/** How thick a puff is at a point of -1..1: a ball that eddies have torn into curls and gaps. */
function thickness(x: number, y: number, variant: number): number {
  const u = x / 12 + 0.31 * variant;
  const v = y / 12 + 0.47 * variant;
  const curledU = u + 0.035 * terrainNoise(v, u, 16);
  const curledV = v + 0.035 * terrainNoise(u + 0.5, v, 16);
  const curls =
    terrainNoise(curledU, curledV, 16) +
    0.55 * terrainNoise(curledU, curledV, 32) +
    0.25 * terrainNoise(curledU, curledV, 64);
  return 0.8 * (0.82 - Math.hypot(x, y)) + 0.42 * curls;
}

/** A white puff, lit from the upper left. It is thin, as dozens lie over each other and the road must show through. */
function puffJob(variant: number): Job<HTMLCanvasElement> {
  return textureJob(SIDE, SIDE, (u, y) => {
    const x = 2 * u - 1;
    const out = Math.hypot(x, y);
    const here = out < 1 ? thickness(x, y, variant) : 0;
    if (here <= 0) return texel(0, 0, 0, 0);
    const light = clamp01(0.6 + 2 * (here - thickness(x - 0.07, y - 0.12, variant)) - 0.35 * y);
    const rim = smoothstep((1 - out) / 0.3);
    return texel(
      lerp(122, 255, light),
      lerp(132, 255, light),
      lerp(152, 255, light),
      0.56 * rim * smoothstep(here / 0.8),
    );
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

const TEXTURES = cache<0, HTMLCanvasElement[]>({ scope: 'lasting' });

function* bakeAll(): Job<HTMLCanvasElement[]> {
  const puffs: HTMLCanvasElement[] = [];
  for (let variant = 0; variant < TS3_CFG.variants; variant++) {
    puffs.push(yield* puffJob(variant));
    yield;
  }
  const textures: HTMLCanvasElement[] = [];
  for (const tone of TONES.keys()) {
    for (const puff of puffs) {
      textures.push(toned(puff, tone));
      yield;
    }
  }
  puffs.forEach(freeSoon);
  return TEXTURES.keep(0, textures);
}

/** The textures, tone by tone; baked at the first call, unless `prepareSmoke` has done it. */
export const ts3Bake = (): HTMLCanvasElement[] => TEXTURES.get(0) ?? finish(bakeAll());

export function* prepareSmoke(): Job {
  if (!TEXTURES.has(0)) yield* bakeAll();
}

/** A texture in a colour, which leaves a little of its light and shade. */
const dyed = (texture: HTMLCanvasElement, colour: string): HTMLCanvasElement =>
  bake(SIDE, SIDE, 1, (c) => {
    c.drawImage(texture, 0, 0);
    c.globalCompositeOperation = 'source-atop';
    c.globalAlpha = 0.82;
    box(colour, 0, 0, SIDE, SIDE);
  });

type Colours = NonNullable<SkinEffects['duman']>;
const ofSkin = cache<Colours, HTMLCanvasElement[]>({ scope: 'lasting', limit: 1 });

/** The textures in a skin's colours, which take turns among the variants. */
export function kfxT3(colours: Colours): HTMLCanvasElement[] {
  const known = ofSkin.get(colours);
  if (known) return known;
  const list = [colours].flat();
  const dye = (texture: HTMLCanvasElement, i: number) => dyed(texture, list[(i % TS3_CFG.variants) % list.length]);
  return ofSkin.keep(colours, ts3Bake().map(dye));
}

/** So many wisps, each turned otherwise, make a puff that looks whole by itself. */
const HEAP = 4;
/** It is lit from above, and dark beneath. */
const ROUNDING: Stops = [
  [0.15, 'rgba(255,255,255,0.2)'],
  [0.5, 'rgba(128,128,128,0)'],
  [0.9, 'rgba(0,0,0,0.3)'],
];

function heaped(wisps: HTMLCanvasElement[], first: number, colour?: string): HTMLCanvasElement {
  return bake(SIDE, SIDE, SIDE, (c) => {
    c.translate(0.5, 0.5);
    for (let i = 0; i < HEAP; i++) {
      c.rotate(1.9);
      c.drawImage(wisps[(first + i) % wisps.length], -0.5, -0.5, 1, 1);
    }
    c.setTransform(SIDE, 0, 0, SIDE, 0, 0);
    c.globalCompositeOperation = 'source-atop';
    c.globalAlpha = 0.78;
    if (colour) box(colour, 0, 0, 1, 1);
    c.globalAlpha = 1;
    box(withStops(c.createLinearGradient(0.35, 0, 0.65, 1), ROUNDING), 0, 0, 1, 1);
  });
}

const lonePuffs = cache<string | number, HTMLCanvasElement[]>({ scope: 'drive' });

function heapPuffs(look: string | number): HTMLCanvasElement[] {
  const [first, colour] = typeof look === 'number' ? [look * TS3_CFG.variants] : [0, look];
  const wisps = ts3Bake().slice(first, first + TS3_CFG.variants);
  return lonePuffs.keep(
    look,
    wisps.map((_, i) => heaped(wisps, i, colour)),
  );
}

const newPuffs = (look: string | number) => ask(() => heapPuffs(look), null);

/**
 * Puffs that are seen one by one: smoke in a tone of the tyre smoke, or dust and soot of a colour. An explosion wants
 * several colours at once; null while the frame is full.
 */
export const puffsOf = (look: string | number): HTMLCanvasElement[] | null => lonePuffs.get(look) ?? newPuffs(look);
