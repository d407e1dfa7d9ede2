/**
 * The far layers: endless pictures that repeat, baked at the device's resolution between frames, ahead of the view.
 * They follow the camera but are too far away to grow with its zoom, so each tile is a plain copy onto whole pixels.
 */

import { monoNow } from '../../core/clock';
import { mod } from '../../core/math';
import { ask } from '../../shell/ask';
import { cache } from '../../shell/cache';
import { OWN_MID_X } from '../../shell/raceLayout';
import { inSpareTime } from '../../shell/spareTime';
import { shell } from '../../shell/state';
import { freeSoon, newSurface, withContext } from '../../shell/surface';
import { type Air, currentAir } from './air';

export interface Strip {
  /** Design units. */
  period: number;
  height: number;
  /** Paints what lies from `left` to `right`. The context is in the strip's units, with y 0 on the base line. */
  paint(c: CanvasRenderingContext2D, air: Air, left: number, right: number): void;
}

interface Tiles {
  strip: Strip;
  air: Air;
  deviceScale: number;
  /** Pixels to the unit: a little off the device's, so that a period is a whole number of tiles. */
  scale: number;
  /** Pixels. */
  height: number;
  pictures: (HTMLCanvasElement | null)[];
  /** How many slices of each tile have been painted. */
  painted: Uint8Array;
  /** The pixels that were last asked for, when, and whether they were on show or only expected. */
  from: number;
  to: number;
  usedAt: number;
  onShow: boolean;
}

/** A tile is painted in slices, each short enough to fit between two frames. */
const SLICE_PIXELS = 16;
const SLICES = 12;
const TILE_PIXELS = SLICES * SLICE_PIXELS;
/** Pixels kept ready on either side of the view. Stopping, the camera swings to the left. */
const RESERVE = { left: TILE_PIXELS, right: 2 * TILE_PIXELS };
/** A strip that has been out of use this long (ms) gives its memory back. */
const KEPT_FOR = 3000;
/** The opacity under which a strip that is not ready may have gaps. */
const FAINT = 0.2;

export const STRIPS = cache<Strip, Tiles>({ scope: 'drive' });

/** Where the last strip drawn had its origin, in pixels, and its pixels to the unit. */
export const stripView = { x: 0, y: 0, scale: 1 };

function drop({ strip, pictures }: Tiles): void {
  for (const picture of pictures) if (picture) freeSoon(picture);
  STRIPS.delete(strip);
}

function blankTiles(strip: Strip, air: Air): Tiles {
  const count = Math.ceil((strip.period * shell.RSD) / TILE_PIXELS);
  const scale = (count * TILE_PIXELS) / strip.period;
  return {
    strip,
    air,
    deviceScale: shell.RSD,
    scale,
    height: Math.ceil(strip.height * scale),
    pictures: new Array(count).fill(null),
    painted: new Uint8Array(count),
    from: 0,
    to: 0,
    usedAt: 0,
    onShow: false,
  };
}

function tilesOf(strip: Strip): Tiles {
  const air = currentAir();
  const kept = STRIPS.get(strip);
  if (kept?.air === air && kept.deviceScale === shell.RSD) return kept;
  if (kept) drop(kept);
  const tiles = blankTiles(strip, air);
  STRIPS.set(strip, tiles);
  return tiles;
}

let easel: CanvasRenderingContext2D | null = null;

function paintSlice({ strip, air, scale, height, pictures, painted }: Tiles, index: number): void {
  const x = SLICE_PIXELS * painted[index]++;
  const left = (index * TILE_PIXELS + x) / scale;
  easel ??= newSurface(SLICE_PIXELS, 1);
  const c = easel;
  // Setting its height also wipes it and resets its state.
  c.canvas.height = height;
  c.setTransform(scale, 0, 0, scale, -left * scale, height);
  withContext(c, () => strip.paint(c, air, left, left + SLICE_PIXELS / scale));
  pictures[index] ??= newSurface(TILE_PIXELS, height).canvas;
  pictures[index].getContext('2d')?.drawImage(c.canvas, x, 0);
}

/** The first tile that lacks a slice between two of the strip's pixels, or -1. */
function firstGap({ painted }: Tiles, from: number, to: number): number {
  for (let tile = Math.floor(from / TILE_PIXELS); tile * TILE_PIXELS < to; tile++) {
    const index = mod(tile, painted.length);
    if (painted[index] < SLICES && tile * TILE_PIXELS + painted[index] * SLICE_PIXELS < to) return index;
  }
  return -1;
}

/** Paints one slice: beside what is on show, or else of what is expected. */
function paintAhead(): boolean {
  let next: Tiles | undefined;
  for (const tiles of STRIPS.values()) {
    if (monoNow() - tiles.usedAt > KEPT_FOR) drop(tiles);
    else if (tiles.air !== currentAir() || firstGap(tiles, tiles.from, tiles.to) < 0) continue;
    else if (!next || (tiles.onShow && !next.onShow)) next = tiles;
  }
  if (next) paintSlice(next, firstGap(next, next.from, next.to));
  return !!next;
}

function keepReady(tiles: Tiles, from: number, to: number, onShow: boolean): void {
  tiles.from = from - RESERVE.left;
  tiles.to = to + RESERVE.right;
  tiles.usedAt = monoNow();
  tiles.onShow = onShow;
  if (firstGap(tiles, tiles.from, tiles.to) >= 0) inSpareTime(paintAhead);
}

/** Has what a strip will show at `offset` painted between frames, for as long as every frame asks for it. */
export function prepareStrip(strip: Strip, offset: number): void {
  const tiles = tilesOf(strip);
  const from = Math.round(offset * tiles.scale);
  keepReady(tiles, from, from + shell.cv.width, false);
}

/** Paints a missing slice, and tells whether it has. Nobody sees a gap in a strip that is yet faint. */
const newSlice = (tiles: Tiles, index: number) =>
  ask(
    () => {
      paintSlice(tiles, index);
      return true;
    },
    shell.ctx.globalAlpha < FAINT ? false : undefined,
  );

function fillGaps(tiles: Tiles, from: number, to: number): void {
  for (let gap = firstGap(tiles, from, to); gap >= 0; gap = firstGap(tiles, from, to)) {
    if (!newSlice(tiles, gap)) return;
  }
}

/** Draws a strip across the view at the current opacity, scrolled by `offset` and standing on `baseY`. */
export function drawStrip(strip: Strip, offset: number, baseY: number): void {
  const { ctx } = shell;
  const tiles = tilesOf(strip);
  const { pictures, scale } = tiles;
  const { a, b, c, d, e, f } = ctx.getTransform();
  const from = mod(Math.round((OWN_MID_X + offset) * scale - a * OWN_MID_X - e), pictures.length * TILE_PIXELS);
  const to = from + ctx.canvas.width;
  stripView.x = -from;
  stripView.y = Math.round(d * baseY + f);
  stripView.scale = scale;

  fillGaps(tiles, from, to);
  keepReady(tiles, from, to, true);
  ctx.resetTransform();
  for (let tile = Math.floor(from / TILE_PIXELS); tile * TILE_PIXELS < to; tile++) {
    const picture = pictures[tile % pictures.length];
    if (picture) ctx.drawImage(picture, tile * TILE_PIXELS - from, stripView.y - tiles.height);
  }
  ctx.setTransform(a, b, c, d, e, f);
}
