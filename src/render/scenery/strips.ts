/**
 * The far layers: endless pictures that repeat, baked tile by tile at the device's resolution as they come into view.
 * They follow the camera but are too far away to grow with its zoom, so each tile is a plain copy onto whole pixels.
 */

import { monoNow } from '../../core/clock';
import { mod } from '../../core/math';
import { shell } from '../../shell/state';
import { newSurface, withContext } from '../../shell/surface';
import { OWN_MID_X } from '../layout';
import { type Air, currentAir } from './air';

export interface Strip {
  /** Design units. */
  period: number;
  height: number;
  /** Paints what lies from `left` to `right`. The context is in the strip's units, with y 0 on the base line. */
  paint(c: CanvasRenderingContext2D, air: Air, left: number, right: number): void;
}

interface Tiles {
  air: Air;
  deviceScale: number;
  /** Pixels to the unit: a little off the device's, so that a period is a whole number of tiles. */
  scale: number;
  surfaces: (CanvasRenderingContext2D | null)[];
  /** How many slices of each tile have been painted. */
  painted: Uint8Array;
  usedAt: number;
}

/** A tile is painted in slices, each short enough to pass unnoticed in a frame. */
const SLICE_PIXELS = 16;
const SLICES = 12;
const TILE_PIXELS = SLICES * SLICE_PIXELS;
/** A strip that has been out of use this long (ms) makes room for a new one. */
const KEPT_FOR = 3000;
/** Fainter than this, a strip that is not ready paints a few slices in a frame and leaves gaps. */
const FAINT = { opacity: 0.2, slices: 3 };

export const STRIPS = new Map<Strip, Tiles>();

/** Where the last strip drawn had its origin, in pixels, and its pixels to the unit. */
export const stripView = { x: 0, y: 0, scale: 1 };

function tilesOf(strip: Strip): Tiles {
  const air = currentAir();
  const now = monoNow();
  let tiles = STRIPS.get(strip);
  if (!tiles || tiles.air !== air || tiles.deviceScale !== shell.RSD) {
    const count = Math.ceil((strip.period * shell.RSD) / TILE_PIXELS);
    const scale = (count * TILE_PIXELS) / strip.period;
    const surfaces = new Array(count).fill(null);
    tiles = { air, deviceScale: shell.RSD, scale, surfaces, painted: new Uint8Array(count), usedAt: now };
    STRIPS.set(strip, tiles);
    for (const [other, { usedAt }] of STRIPS) if (now - usedAt > KEPT_FOR) STRIPS.delete(other);
  }
  tiles.usedAt = now;
  return tiles;
}

/** Work ahead of time waits this long (ms) after any slice, so that a frame has no more than one. */
const REST = 8;
let lastSliceAt = -Infinity;
const rested = (): boolean => monoNow() - lastSliceAt >= REST;

let easel: CanvasRenderingContext2D | null = null;

function paintSlice(strip: Strip, { air, scale, surfaces, painted }: Tiles, index: number): void {
  const x = SLICE_PIXELS * painted[index]++;
  const left = (index * TILE_PIXELS + x) / scale;
  easel ??= newSurface(SLICE_PIXELS, 1);
  const c = easel;
  // Setting its height also wipes it and resets its state.
  c.canvas.height = Math.ceil(strip.height * scale);
  c.setTransform(scale, 0, 0, scale, -left * scale, c.canvas.height);
  withContext(c, () => strip.paint(c, air, left, left + SLICE_PIXELS / scale));
  surfaces[index] ??= newSurface(TILE_PIXELS, c.canvas.height);
  surfaces[index].drawImage(c.canvas, x, 0);
  lastSliceAt = monoNow();
}

/** Paints at most `most` of the slices that are missing between two of the strip's pixels; tells how many. */
function paintMissing(strip: Strip, tiles: Tiles, from: number, to: number, most: number): number {
  const { painted } = tiles;
  let count = 0;
  for (let tile = Math.floor(from / TILE_PIXELS); tile * TILE_PIXELS < to; tile++) {
    const index = mod(tile, painted.length);
    const needed = Math.min(SLICES, Math.ceil((to - tile * TILE_PIXELS) / SLICE_PIXELS));
    for (; painted[index] < needed && count < most; count++) paintSlice(strip, tiles, index);
  }
  return count;
}

/** Paints one slice of what a strip will show at `offset`; false when all of that is there. */
export function prepareStrip(strip: Strip, offset: number): boolean {
  const tiles = tilesOf(strip);
  const from = offset * tiles.scale;
  return (
    !rested() || paintMissing(strip, tiles, from - TILE_PIXELS, from + shell.ctx.canvas.width + TILE_PIXELS, 1) > 0
  );
}

/** Draws a strip across the view at the current opacity, scrolled by `offset` and standing on `baseY`. */
export function drawStrip(strip: Strip, offset: number, baseY: number): void {
  const { ctx } = shell;
  const tiles = tilesOf(strip);
  const { surfaces, scale } = tiles;
  const camera = ctx.getTransform();
  const scrolled = Math.round((OWN_MID_X + offset) * scale - camera.a * OWN_MID_X - camera.e);
  const from = mod(scrolled, surfaces.length * TILE_PIXELS);
  const to = from + ctx.canvas.width;
  stripView.x = -from;
  stripView.y = Math.round(camera.d * baseY + camera.f);
  stripView.scale = scale;

  // With the view complete, a slice beside it is painted ahead of time. Stopping, the camera swings to the left.
  paintMissing(strip, tiles, from, to, ctx.globalAlpha < FAINT.opacity ? FAINT.slices : Infinity);
  if (rested()) paintMissing(strip, tiles, from - TILE_PIXELS, to + TILE_PIXELS, 1);
  ctx.resetTransform();
  for (let tile = Math.floor(from / TILE_PIXELS); tile * TILE_PIXELS < to; tile++) {
    const picture = surfaces[tile % surfaces.length]?.canvas;
    if (picture) ctx.drawImage(picture, tile * TILE_PIXELS - from, stripView.y - picture.height);
  }
  ctx.setTransform(camera);
}
