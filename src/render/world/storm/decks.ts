/** Bakes the storm sky's cloud decks. Each is twice as wide as the sky and tiles without a seam. */

import { lerp, smoothstep, TAU } from '../../../core/math';
import { box, oval } from '../../../shell/draw/shapes';
import { shell } from '../../../shell/state';
import { bake } from '../../bake';
import { gok2Rnd } from '../../hash';
import { isikPisir } from '../../lights/textures';
import { roughNoise } from '../../scenery/noise';
import type { Palette } from './palettes.data';

/** Heaped masses, or long bands. */
export type DeckKind = 'a' | 'c';

export interface Deck {
  picture: HTMLCanvasElement;
  /** The heights at which lightning leaks along its cloud bases. */
  leaks: number[];
}

/** The tables give heights for a sky of this size. */
export const REFERENCE_SKY = { w: 960, h: 196 };
// biome-ignore format: a table
const BAND_ROWS = [[20, 46], [72, 98], [124, 148]];
const HEAPS = [
  { base: 70, amplitude: 14, count: 26, least: 18, most: 34, sheet: 34 },
  { base: 104, amplitude: 20, count: 22, least: 24, most: 46, sheet: 62 },
  { base: 132, amplitude: 16, count: 16, least: 20, most: 40, sheet: 0 },
];
const MOTTLES = 240;
const WISPS = 10;

/** What the painters of one deck share; `u` and `stretch` scale the tables' heights and widths. */
interface Job {
  g: CanvasRenderingContext2D;
  random: () => number;
  layer: number;
  lit: boolean;
  top: string;
  bottom: string;
  span: number;
  u: number;
  stretch: number;
  leaks: number[];
}

/** A disc in the current fill that carries on at the other edge of a picture `span` wide. */
export function gok2Blob(g: CanvasRenderingContext2D, x: number, y: number, radius: number, span: number): void {
  for (let centre = x - span; centre < x + 1.5 * span; centre += span) {
    if (centre + radius < 0 || centre - radius > span) continue;
    g.beginPath();
    g.arc(centre, y, radius, 0, TAU);
    g.fill();
  }
}

export function gok2Vg(
  g: CanvasRenderingContext2D,
  y0: number,
  y1: number,
  top: string,
  bottom: string,
  lower?: string,
): CanvasGradient {
  const gradient = g.createLinearGradient(0, y0, 0, y1);
  gradient.addColorStop(0, top);
  if (lower) gradient.addColorStop(0.7, lower);
  gradient.addColorStop(1, bottom);
  return gradient;
}

function paintSegment(job: Job, x: number, length: number, row: number, rowY: number, thickness: number): void {
  const { g, random, u, lit, span } = job;
  const slowWave = 0.006 + 0.01 * random();
  const fastWave = 0.02 + 0.02 * random();
  const slowPhase = 6.28 * random();
  const fastPhase = 6.28 * random();
  const startY = rowY + 8 * u * (random() - 0.5);

  const pass = (drop: number, puffs: boolean) => {
    const own = gok2Rnd(Math.floor(7 * x + 131 * row + 977 * job.layer));
    let y = startY;
    for (let at = x; at < x + length; at += 4 + 6 * own()) {
      const along = (at - x) / length;
      const taper = Math.min(1, Math.min(along, 1 - along) / (0.12 + 0.1 * own()));
      const swell = 0.55 + 0.3 * Math.sin(slowWave * at + slowPhase) + 0.2 * Math.sin(fastWave * at + fastPhase);
      const half = thickness * swell * (0.35 + 0.65 * smoothstep(taper));
      y = lerp(y + 1.2 * u * (own() - 0.5), rowY, 0.04);
      const radius = half * (0.7 + 0.6 * own());
      gok2Blob(g, at, y + drop, radius, span);
      if (puffs && own() < 0.12 && taper > 0.5) {
        gok2Blob(g, at + 6 * (own() - 0.5), y - half * (0.8 + 0.5 * own()), radius * (0.45 + 0.35 * own()), span);
      }
    }
  };
  g.globalAlpha = lit ? 0.35 : 0.55;
  g.fillStyle = lit ? job.top : job.bottom;
  pass(2.6 * u, false);
  g.globalAlpha = 1;
  g.fillStyle = gok2Vg(
    g,
    rowY - 1.6 * thickness,
    rowY + 1.1 * thickness,
    job.top,
    job.bottom,
    lit ? job.top : undefined,
  );
  pass(0, true);
}

function paintWisps({ g, random, u, span, top }: Job, midY: number): void {
  g.globalAlpha = 0.18;
  for (let i = 0; i < WISPS; i++) {
    const radius = (18 + 30 * random()) * u;
    const x = span * random();
    const y = midY + 8 * u * (random() - 0.5);
    for (let copy = -1; copy <= 1; copy++) oval(top, x + copy * span, y, radius, 0.28 * radius);
  }
  g.globalAlpha = 1;
}

function paintBands(job: Job): void {
  const { random, u, stretch } = job;
  const rows = BAND_ROWS[job.layer];
  rows.forEach((height, row) => {
    const thickness = ((job.layer === 2 ? 9 : 12) + 5 * random()) * u;
    for (let x = -60 * stretch; x < job.span + 40; ) {
      const length = (180 + 380 * random()) * stretch;
      paintSegment(job, x, length, row, height * u, thickness);
      x += length + (40 + 160 * random()) * stretch;
    }
    job.leaks.push(height * u + thickness + 3 * u);
    if (row === 0 && !job.lit) paintWisps(job, ((rows[0] + rows[1]) / 2) * u);
  });
}

function paintHeaps(job: Job): void {
  const { g, random, u, span, lit, top, bottom } = job;
  const { base, amplitude, count, least, most, sheet } = HEAPS[job.layer];
  if (sheet) {
    g.globalAlpha = lit ? 0.55 : 1;
    box(gok2Vg(g, 0, (sheet + 10) * u, top, bottom), 0, 0, span, sheet * u);
    g.globalAlpha = 1;
  }
  const step = span / count;
  const width = 1.35 * step;
  for (let i = 0; i < count; i++) {
    const centre = i * step + 0.5 * step * (random() - 0.5);
    const baseY = (base + 2 * amplitude * (random() - 0.5)) * u;
    g.fillStyle = gok2Vg(g, baseY - 1.6 * u * most, baseY + 4 * u, top, bottom, lit ? top : bottom);
    for (let discs = 7 + Math.floor(6 * random()); discs > 0; discs--) {
      const radius = lerp(least, most, random()) * u;
      const aside = width * (random() - 0.5);
      gok2Blob(
        g,
        centre + aside,
        baseY - radius * (0.35 + 0.5 * random()) - (10 * u * Math.abs(aside)) / width,
        radius,
        span,
      );
    }
  }
  job.leaks.push((base + 4) * u);
}

function mottle({ random, u, span, lit }: Job, height: number): void {
  const light = `rgba(255,255,255,${lit ? 0.1 : 0.035})`;
  const dark = `rgba(0,0,0,${lit ? 0.05 : 0.07})`;
  for (let i = 0; i < MOTTLES; i++) {
    shell.ctx.fillStyle = i % 2 ? dark : light;
    gok2Blob(shell.ctx, span * random(), height * random(), (5 + 16 * random()) * u, span);
  }
}

/** The mean of many shifted copies: the discs melt into each other. */
function softened(deck: HTMLCanvasElement, dx: number, dy: number): HTMLCanvasElement {
  const meanOfThree = (picture: HTMLCanvasElement, x: number, y: number) =>
    bake(picture.width, picture.height, 1, (g) => {
      g.globalCompositeOperation = 'lighter';
      g.globalAlpha = 1 / 3;
      for (const side of [-1, 0, 1]) {
        g.drawImage(picture, side * x, side * y);
        if (side * x) g.drawImage(picture, side * (x - picture.width), 0);
      }
    });
  const across = Math.max(1, Math.round(dx));
  return meanOfThree(meanOfThree(meanOfThree(deck, across, 0), 3 * across, 0), 0, 2 * dy);
}

let tatters: HTMLCanvasElement | null = null;

/** Thins a deck in ragged patches, so that the decks behind it show through. */
function frayed(deck: HTMLCanvasElement, scale: number): HTMLCanvasElement {
  tatters ??= isikPisir(256, 88, (u, v) => [0, 0, 0, 0.16 + 0.62 * roughNoise(u, 0.4 * v, 8, 4)]);
  const holes = tatters;
  const width = deck.width / Math.max(1, Math.round(deck.width / (480 * scale)));
  return bake(deck.width, deck.height, 1, (g) => {
    g.drawImage(deck, 0, 0);
    g.globalCompositeOperation = 'destination-out';
    for (let x = 0; x < deck.width - 1; x += width) g.drawImage(holes, x, 0, width, deck.height);
  });
}

/** Bakes one deck (katman), 0 the farthest, dark or as lightning lights it. `scale` is its pixels to the unit. */
export function gok2Katman(
  kind: DeckKind,
  palette: Palette,
  layer: number,
  lit: boolean,
  w: number,
  h: number,
  scale = 1,
): Deck {
  const span = Math.ceil(2 * w);
  const leaks: number[] = [];
  const picture = bake(span * scale, h * scale, scale, (g) => {
    const job: Job = {
      g,
      layer,
      lit,
      span,
      leaks,
      random: gok2Rnd(97 * layer + (kind === 'c' ? 31 : 1)),
      top: lit ? palette.lit : layer === 0 ? palette.far : palette.deckTop,
      bottom: lit ? palette.rim : layer === 2 ? palette.near : palette.deckBot,
      u: h / REFERENCE_SKY.h,
      stretch: w / REFERENCE_SKY.w,
    };
    if (kind === 'c') paintBands(job);
    else paintHeaps(job);

    g.globalCompositeOperation = 'source-atop';
    mottle(job, h);
    if (lit && kind === 'a') {
      const { base } = HEAPS[layer];
      box(
        gok2Vg(g, (base - 30) * job.u, (base + 14) * job.u, 'rgba(255,255,255,0)', 'rgba(255,255,255,0.55)'),
        0,
        0,
        span,
        h,
      );
    }
  });
  return { picture: frayed(softened(picture, 2.4 * scale, 1.1 * scale), scale), leaks };
}
