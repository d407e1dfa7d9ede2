/**
 * The far layers: endless pictures that repeat, baked tile by tile at the device's resolution as they come into view.
 * They follow the camera but are too far away to grow with its zoom, so each tile is a plain copy onto whole pixels.
 */
import { monoNow } from '../../core/clock';
import { mod } from '../../core/math';
import { shell } from '../../shell/state';
import { bake } from '../bake';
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
  pictures: (HTMLCanvasElement | null)[];
  drawnAt: number;
}

const TILE_PIXELS = 96;
/** A strip that has been out of view this long (ms) makes room for a new one. */
const KEPT_FOR = 5000;
/** Fainter than this, a strip bakes one tile in a frame and leaves gaps: a new region must not stall the drive. */
const FAINT = 0.2;

export const STRIPS = new Map<Strip, Tiles>();

/** Where the last strip drawn had its origin, in pixels, and its pixels to the unit. */
export const stripView = { x: 0, y: 0, scale: 1 };

function tilesOf(strip: Strip): Tiles {
  const air = currentAir();
  const now = monoNow();
  let tiles = STRIPS.get(strip);
  if (!tiles || tiles.air !== air || tiles.deviceScale !== shell.RSD) {
    for (const [other, { drawnAt }] of STRIPS) if (now - drawnAt > KEPT_FOR) STRIPS.delete(other);
    const count = Math.ceil((strip.period * shell.RSD) / TILE_PIXELS);
    const scale = (count * TILE_PIXELS) / strip.period;
    tiles = { air, deviceScale: shell.RSD, scale, pictures: new Array(count).fill(null), drawnAt: now };
    STRIPS.set(strip, tiles);
  }
  tiles.drawnAt = now;
  return tiles;
}

function bakeTile(strip: Strip, { air, scale }: Tiles, index: number): HTMLCanvasElement {
  const width = TILE_PIXELS / scale;
  return bake(TILE_PIXELS, strip.height * scale, scale, (c) => {
    c.translate(-index * width, c.canvas.height / scale);
    strip.paint(c, air, index * width, (index + 1) * width);
  });
}

/** Draws a strip across the view at the current opacity, scrolled by `offset` and standing on `baseY`. */
export function drawStrip(strip: Strip, offset: number, baseY: number): void {
  const { ctx } = shell;
  const tiles = tilesOf(strip);
  const { pictures, scale } = tiles;
  const camera = ctx.getTransform();
  const origin = Math.round(camera.a * OWN_MID_X + camera.e - (OWN_MID_X + offset) * scale);
  stripView.x = -mod(-origin, pictures.length * TILE_PIXELS);
  stripView.y = Math.round(camera.d * baseY + camera.f);
  stripView.scale = scale;

  let bakes = ctx.globalAlpha < FAINT ? 1 : Infinity;
  ctx.resetTransform();
  for (let tile = Math.floor(-stripView.x / TILE_PIXELS); stripView.x + tile * TILE_PIXELS < ctx.canvas.width; tile++) {
    const index = tile % pictures.length;
    if (!pictures[index] && bakes-- > 0) pictures[index] = bakeTile(strip, tiles, index);
    const picture = pictures[index];
    if (picture) ctx.drawImage(picture, stripView.x + tile * TILE_PIXELS, stripView.y - picture.height);
  }
  ctx.setTransform(camera);
}
