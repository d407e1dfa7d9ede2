/** A lightning strike: its brightness over time, its bolt, and the light that it throws on the scene. */

import { FLASH_SECONDS } from '../../../../drive/weather/state';
import { cached } from '../../../../shell/cache';
import { box, radialGradient, type Stops, strokePath, withStops } from '../../../../shell/draw/shapes';
import { SKY_SHARE } from '../../../../shell/raceLayout';
import { shell } from '../../../../shell/state';
import { bake } from '../../../bake';
import { seededRandom } from '../../../hash';
import type { StormSky } from '../../../state';

/** The sky band ends this far below the horizon. */
const BELOW_HORIZON = 10;

/** The bolt is stroked three times, from its glow to its core. */
const BOLT_STROKES = [
  { width: 11, colour: 'rgba(150,185,255,0.20)' },
  { width: 4.5, colour: 'rgba(205,225,255,0.5)' },
  { width: 1.7, colour: 'rgba(255,255,255,1)' },
];
const BRANCH_VERTICES = [3, 7, 11];

/** The flash's curve (eğri) over its age: full, a decay, and two after-flashes. */
export function gok2Egri(age: number): number {
  if (!(age >= 0 && age <= 0.5)) return 0;
  const main = age < 0.06 ? 1 : 0.35 * Math.exp(-14 * (age - 0.06));
  const second = 0.7 * Math.exp(-(((age - 0.11) / 0.014) ** 2));
  const third = 0.4 * Math.exp(-(((age - 0.2) / 0.016) ** 2));
  return Math.min(1, main + second + third);
}

/** The flash's brightness in this frame, 0..1. */
export function gok2Flas(sky: Pick<StormSky, 'rain' | 'fl'>): number {
  return sky.rain && sky.fl > 0 ? gok2Egri((1 - Math.min(1, sky.fl)) * FLASH_SECONDS * 1.6) : 0;
}

/** A generator that gives a strike the same shape in every frame; `part` tells its users apart. */
export const strikeRandom = (sky: StormSky, part: number) => seededRandom(Math.floor(sky.seed * 1000) + part);

const horizonOf = (sky: StormSky) => sky.y0 + sky.h - BELOW_HORIZON;

function glow(
  w: number,
  h: number,
  squash: number,
  y: number,
  inner: number,
  outer: number,
  stops: Stops,
): HTMLCanvasElement {
  return bake(w, h, 1, (c) => {
    c.scale(1, squash);
    box(radialGradient(w / 2, y, inner, outer, stops), 0, 0, w, h / squash);
  });
}

function bakeSprites() {
  return {
    /** Keeps the lit clouds only around the strike. */
    mask: glow(256, 128, 1, 80, 4, 128, [
      [0, 'rgba(255,255,255,1)'],
      [0.45, 'rgba(255,255,255,0.6)'],
      [1, 'rgba(255,255,255,0)'],
    ]),
    /** Light along a cloud's base. */
    leak: glow(256, 32, 0.125, 128, 2, 128, [
      [0, 'rgba(228,238,255,0.95)'],
      [0.35, 'rgba(215,230,255,0.45)'],
      [1, 'rgba(210,228,255,0)'],
    ]),
    /** The column of reflection on the wet ground. */
    col: bake(64, 128, 1, (c) => {
      for (let y = 0; y < 128; y++) {
        const row = withStops(c.createLinearGradient(0, 0, 64, 0), [
          [0, 'rgba(215,230,255,0)'],
          [0.5, `rgba(230,240,255,${(0.95 * (1 - y / 127) ** 2).toFixed(3)})`],
          [1, 'rgba(215,230,255,0)'],
        ]);
        box(row, 0, y, 64, 1);
      }
    }),
    /** The cold wash over the whole scene. It is squeezed to end inside its picture, or its sides would show as edges. */
    amb: glow(256, 128, 200 / 128, 0, 4, 128, [
      [0, 'rgba(200,220,255,0.9)'],
      [1, 'rgba(200,220,255,0)'],
    ]),
  };
}

/** The sprites of the lightning, baked at the first call. */
export const gok2Spr = cached('drive', bakeSprites);

/** Begins the path of the bolt and its branches; `squash` scales heights above the horizon, negative for its mirror. */
function traceBolt(sky: StormSky, squash: number): void {
  const { ctx } = shell;
  const horizon = horizonOf(sky);
  const random = strikeRandom(sky, 3);
  const shown = (y: number) => horizon + (y - horizon) * squash;
  const branches: { x: number; y: number; side: number; length: number }[] = [];
  let x = sky.bx;
  let y = sky.y0 + sky.h * (0.12 + 0.1 * strikeRandom(sky, 5)());
  ctx.beginPath();
  ctx.moveTo(x, shown(y));
  for (let vertex = 1; y < horizon; vertex++) {
    x += 20 * (random() - 0.5);
    y = Math.min(horizon, y + 6 + 8 * random());
    ctx.lineTo(x, shown(y));
    if (BRANCH_VERTICES.includes(vertex))
      branches.push({ x, y, side: random() < 0.5 ? -1 : 1, length: 0.6 + 0.6 * random() });
  }
  for (const branch of branches) {
    ({ x, y } = branch);
    ctx.moveTo(x, shown(y));
    for (let step = 0; step < 5 * branch.length && y < horizon; step++) {
      x += branch.side * (5 + 9 * random());
      y = Math.min(horizon, y + 3 + 7 * random());
      ctx.lineTo(x, shown(y));
    }
  }
}

/** Begins the path of the thin arms that crawl along the cloud base. */
function traceArms(sky: StormSky): void {
  const { ctx } = shell;
  const random = strikeRandom(sky, 9);
  const baseY = sky.y0 + sky.h * (0.36 + 0.1 * random());
  const arms = random() < 0.5 ? 2 : 3;
  ctx.beginPath();
  for (let arm = 0; arm < arms; arm++) {
    const side = arm % 2 ? 1 : -1;
    let x = sky.bx + 20 * (random() - 0.5);
    let y = baseY + 10 * (random() - 0.5);
    ctx.moveTo(x, y);
    for (let steps = 10 + Math.floor(8 * random()); steps > 0; steps--) {
      x += side * (8 + 14 * random());
      y += 7 * (random() - 0.5);
      ctx.lineTo(x, y);
      if (random() >= 0.18) continue;
      ctx.lineTo(x + side * 10, y + 6 + 6 * random());
      ctx.moveTo(x, y);
    }
  }
}

/** Draws the bolt's channel (kanal) at the brightness `flash`, or its squashed image on the wet ground. */
export function gok2Kanal(sky: StormSky, flash: number, mirrored: boolean): void {
  const { ctx } = shell;
  ctx.save();
  ctx.lineCap = 'round';
  ctx.lineJoin = 'round';
  ctx.globalAlpha = Math.min(1, flash * (mirrored ? 0.14 : 1.25));
  traceBolt(sky, mirrored ? -0.45 : 1);
  for (const { width, colour } of BOLT_STROKES) strokePath(colour, mirrored ? 0.6 * width : width);
  if (!mirrored && flash > 0.35) {
    ctx.globalAlpha = Math.min(1, 1.4 * (flash - 0.3));
    traceArms(sky);
    strokePath('rgba(225,238,255,0.85)', 1.1);
  }
  ctx.restore();
}

/** The light that a strike throws on everything in the road band, and its reflection on the wet ground. */
export function drawStormFlash(sky: StormSky): void {
  const flash = gok2Flas(sky);
  if (flash <= 0) return;
  const { ctx } = shell;
  const { amb, col } = gok2Spr();
  const { bx, y0, w } = sky;
  const horizon = horizonOf(sky);
  const height = (horizon - y0) / SKY_SHARE;
  const ground = y0 + height - horizon;
  ctx.save();
  ctx.beginPath();
  ctx.rect(0, y0, w, height);
  ctx.clip();
  ctx.imageSmoothingQuality = 'low';
  ctx.globalCompositeOperation = 'screen';
  ctx.globalAlpha = flash * (sky.night ? 0.38 : 0.26);
  // The wash changes by less than one shade from pixel to pixel: smoothing it would only cost.
  ctx.imageSmoothingEnabled = false;
  ctx.drawImage(amb, bx - 0.54 * w, y0, 1.08 * w, height);
  ctx.imageSmoothingEnabled = true;
  ctx.globalAlpha = 0.55 * flash;
  ctx.drawImage(col, bx - 26, horizon + 2, 52, ground);
  ctx.globalAlpha = 0.25 * flash;
  ctx.drawImage(col, bx - 70, horizon + 2, 140, 0.8 * ground);
  ctx.globalCompositeOperation = 'source-over';
  if (flash > 0.25) gok2Kanal(sky, flash, true);
  ctx.restore();
}
