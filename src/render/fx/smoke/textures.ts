/** The textures of the tyre smoke: six shapes in three tones, stamped from soft dots. */

import { TAU } from '../../../core/math';
import type { SkinEffects } from '../../../garage/skins.data';
import { box, radialGradient, verticalGradient } from '../../../shell/draw/shapes';
import { bake } from '../../bake';
import { TS3_CFG } from './smoke.data';
import { NIGHT_TONE } from './version';

const TONES = ['rgb(226,227,230)', 'rgb(150,164,190)', 'rgb(236,241,246)'];
const SIDE = TS3_CFG.tex;

function parkMiller(seed: number): () => number {
  let state = seed;
  return () => {
    state = (state * 16807) % 2147483647;
    return state / 2147483647;
  };
}

function bakeDot(): HTMLCanvasElement {
  return bake(32, 32, 1, () =>
    box(
      radialGradient(16, 16, 0, 16, [
        [0, '#fff'],
        [0.5, 'rgba(255,255,255,0.5)'],
        [1, 'rgba(255,255,255,0)'],
      ]),
      0,
      0,
      32,
      32,
    ),
  );
}

/** Colours what has been stamped, lit from above; at night the tail lamps redden it from below. */
function tint(c: CanvasRenderingContext2D, tone: number): void {
  c.globalAlpha = 1;
  c.globalCompositeOperation = 'source-in';
  box(TONES[tone], 0, 0, 1, 1);
  c.globalCompositeOperation = 'source-atop';
  box(
    verticalGradient(0.15, 0.9, [
      [0, 'rgba(255,255,255,0.42)'],
      [0.45, 'rgba(255,255,255,0)'],
      [0.62, 'rgba(0,0,0,0)'],
      [1, 'rgba(10,12,20,0.42)'],
    ]),
    0,
    0,
    1,
    1,
  );
  if (tone === NIGHT_TONE)
    box(
      radialGradient(0.5, 0.95, 0, 0.5, [
        [0, 'rgba(255,60,50,0.32)'],
        [1, 'rgba(255,60,50,0)'],
      ]),
      0,
      0,
      1,
      1,
    );
}

/** Paints in units of the texture's side. */
function bakeTexture(dot: HTMLCanvasElement, tone: number, variant: number): HTMLCanvasElement {
  const draw = parkMiller(11 + 977 * variant);
  return bake(SIDE, SIDE, SIDE, (c) => {
    const stamp = (x: number, y: number, size: number, alpha: number) => {
      c.globalAlpha = alpha;
      c.drawImage(dot, x - size / 2, y - size / 2, size, size);
    };
    for (let i = 0; i < 26; i++) {
      const [angle, out] = [TAU * draw(), 0.27 * draw() ** 0.7];
      stamp(0.5 + Math.cos(angle) * out, 0.53 + 0.85 * Math.sin(angle) * out, 0.2 + 0.26 * draw(), 0.22 + 0.2 * draw());
    }
    tint(c, tone);
    for (let i = 0; i < 7; i++) {
      const size = 0.1 + 0.12 * draw();
      c.globalCompositeOperation = i % 2 ? 'source-atop' : 'destination-out';
      stamp(0.25 + 0.5 * draw(), 0.3 + 0.45 * draw(), size, 0.18);
    }
    c.globalCompositeOperation = 'destination-out';
    for (let i = 0; i < 22; i++) {
      const [angle, out] = [TAU * draw(), 0.3 + 0.16 * draw()];
      stamp(0.5 + Math.cos(angle) * out, 0.5 + Math.sin(angle) * out, 0.08 + 0.12 * draw(), 0.35 + 0.35 * draw());
    }
  });
}

let textures: HTMLCanvasElement[] | null = null;

function bakeAll(): HTMLCanvasElement[] {
  const dot = bakeDot();
  const { variants } = TS3_CFG;
  return Array.from({ length: TONES.length * variants }, (_, i) =>
    bakeTexture(dot, Math.floor(i / variants), i % variants),
  );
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
