/** The pictures behind the road: bands of tiles, landmarks, far banks, and what moves among them. */

import { mod } from '../../core/math';
import { Steadiness } from '../../render/lean';
import { ask, isFrameFull } from '../../shell/ask';
import { PictureCache } from '../../shell/pictures';
import { HORIZON, PXM } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { S } from '../../vehicle/state';
import { copyCell } from '../pictures/cells';
import { ANCHOR_X, drawTile, expectPiece, layerX, readGrid } from '../pictures/draw';
import { heldBetween } from '../pictures/outline';
import { pictureOf, type Sheet, type Texture } from '../pictures/sheet';
import { beginLight, endLight } from './lights';
import { type Span, stage } from './stage';

/** The pitch of every band's tiles. */
export const KW = 2000;

export interface Layer {
  keys: readonly string[];
  /** Its parallax: how fast it passes, as a share of the road's speed. */
  p: number;
  /** Its lower edge ("taban") above the horizon. */
  tab: number;
}

/** A layer of the pictures `<name>1`, `<name>2` and so on. */
export const numbered = (name: string, count: number, p: number, tab: number): Layer => ({
  keys: Array.from({ length: count }, (_, i) => `${name}${i + 1}`),
  p,
  tab,
});

export const single = (key: string, p: number, tab: number): Layer => ({ keys: [key], p, tab });

/** The picture of a band's tile `n`, if no rule says otherwise. */
export const tileKey = ({ keys }: Layer, n: number): string => keys[mod(n, keys.length)];

/** The run distance at which the left edge of a tile ("dilim") passes the car. */
export const dilimM = ({ p }: Layer, n: number): number => (n * KW) / (PXM * p);

export const tileHolds = (layer: Layer, n: number, metre: number): boolean =>
  dilimM(layer, n) <= metre && metre < dilimM(layer, n + 1);

/** Which picture tile `n` of a band shows in a region; null leaves a gap. */
export type TileRule = (layer: Layer, n: number, B: Span) => string | null;

/** The rule of a band that is open, one tile wide, so many metres into the region. */
export const openAt =
  (metres: number): TileRule =>
  (layer, n, B) =>
    tileHolds(layer, n, B.a + metres) ? null : tileKey(layer, n);

/** The part of a picture that is being drawn. */
const part = { from: 0, to: 1, top: 0, bottom: 1, mirrored: false, x: 0, y: 0, w: 0, h: 0 };

/** Takes the rectangle between two corners of a sheet, to be shown with its own corner at (x, y). */
function takePart(
  { w, h }: Sheet,
  left: number,
  top: number,
  right: number,
  bottom: number,
  x: number,
  y: number,
  k = 1,
) {
  part.from = left / w;
  part.to = right / w;
  part.top = top / h;
  part.bottom = bottom / h;
  part.mirrored = false;
  part.x = x;
  part.y = y;
  part.w = (right - left) * k;
  part.h = (bottom - top) * k;
}

/** Takes what a sheet holds between two of its x, whose middle stands at (x, baseY). False if that is nothing. */
function takeHeld(sheet: Sheet, from: number, to: number, x: number, baseY: number, k: number): boolean {
  const { h, outline } = sheet;
  const held = outline && heldBetween(outline, from, to);
  if (outline && !held) return false;
  const { left, top, right, bottom } = held ?? { left: from, top: 0, right: to, bottom: h };
  takePart(sheet, left, top, right, bottom, x + (left - (from + to) / 2) * k, baseY + (top - h) * k, k);
  return true;
}

/** Draws the part of a picture that has been taken. */
function drawShare(picture: Texture, { from, to, top, bottom, mirrored, x, y, w, h }: typeof part): void {
  const { ctx } = shell;
  const sw = (to - from) * picture.width;
  const sh = (bottom - top) * picture.height;
  if (mirrored) ctx.scale(-1, 1);
  ctx.drawImage(picture, from * picture.width, top * picture.height, sw, sh, mirrored ? -x - w : x, y, w, h);
  if (mirrored) ctx.scale(-1, 1);
}

/** Draws what lies between `from` and `to` of a picture whose left edge is at `x`. Tells whether any of it does. */
export function drawBetween(key: string, sheet: Sheet, x: number, baseY: number, from: number, to: number): boolean {
  const left = Math.max(from, x);
  const right = Math.min(to, x + sheet.w);
  if (right <= left) return false;
  drawTile(sheet, x, baseY, from, to);
  const lights = stage.night && stage.store.lights(key);
  if (lights && beginLight()) {
    drawTile(lights, x, baseY, from, to);
    endLight();
  }
  return true;
}

/** A sheet of roadside things, one in each cell. */
export interface Cells {
  key: string;
  /** Of a cell. */
  width: number;
}

function drawHeld(sheet: Sheet): void {
  if (!copyCell(pictureOf(sheet), part)) drawShare(pictureOf(sheet), part);
}

/** Draws a cell with its foot at (x, baseY), and its lamps. */
export function drawCell({ key, width }: Cells, sheet: Sheet, cell: number, x: number, baseY: number, scale: number) {
  const from = cell * width;
  if (!takeHeld(sheet, from, from + width, x, baseY, scale)) return;
  drawHeld(sheet);
  // In winter the lamps under a tree shine on snow, as its picture shows; by their light alone it would be in leaf.
  const lights = stage.night && !stage.winter && stage.store.lights(key);
  if (lights && takeHeld(lights, from, from + width, x, baseY, scale) && beginLight()) {
    drawHeld(lights);
    endLight();
  }
}

function eachTile(layer: Layer, B: Span, rule: TileRule, use: (...tile: Parameters<typeof drawBetween>) => void): void {
  const origin = layerX(0, layer.p, stage.px);
  for (let n = Math.floor((B.xa - origin) / KW); origin + n * KW < B.xb; n++) {
    const key = rule(layer, n, B);
    const sheet = key && stage.store.kat(key);
    if (sheet) use(key, sheet, origin + n * KW, HORIZON - layer.tab, B.xa, B.xb);
  }
}

/** Draws the tiles ("karo") of a band that show in a region. */
export const karoSec = (layer: Layer, B: Span, rule: TileRule = tileKey): void => eachTile(layer, B, rule, drawBetween);

const expectTile = (_key: string, sheet: Sheet, x: number, baseY: number, from: number, to: number): void =>
  expectPiece(sheet, x, baseY, from, to);

/** Announces a band that `karoSec` will draw by the same rule, which spares the layers behind it what it hides. */
export const expectBand = (layer: Layer, B: Span, rule: TileRule = tileKey): void =>
  eachTile(layer, B, rule, expectTile);

/** Draws a single ("tek") picture whose middle passes the car at a run distance. Returns it if any of it shows. */
export function tek({ keys, p, tab }: Layer, metre: number, B: Span): Sheet | null {
  const sheet = stage.store.kat(keys[0]);
  if (!sheet) return null;
  return drawBetween(keys[0], sheet, layerX(metre, p, stage.px) - sheet.w / 2, HORIZON - tab, B.xa, B.xb)
    ? sheet
    : null;
}

/** Draws the far bank of a water: its pictures `pitch` apart, the first `shift` from where the region begins. */
export function drawBank({ keys, p, tab }: Layer, shift: number, pitch: number, B: Span): void {
  const left = layerX(B.a, p, stage.px) + shift;
  for (let i = 0; i < keys.length; i++) {
    const sheet = stage.store.kat(keys[i]);
    if (sheet) drawBetween(keys[i], sheet, left + i * pitch, HORIZON - tab, B.xa, B.xb);
  }
}

/**
 * Portals, boats and trains at the size at which they show: to stretch one portal costs as much as to copy all the land
 * behind it. While the camera zooms they are stretched.
 */
const WHOLES = new PictureCache<Texture>({ scope: 'drive', limit: 12 });
const steadiness = new Steadiness<Texture>(new WeakMap());

/** A portal's copy takes all the time that a frame has for new things, and the land behind it is new as well. */
const newWhole = (picture: Texture, w: number, h: number, mirrored: boolean) =>
  ask(
    () => {
      const shrink = (surface: CanvasRenderingContext2D) => {
        if (mirrored) surface.transform(-1, 0, 0, 1, w, 0);
        surface.drawImage(picture, 0, 0, w, h);
      };
      return WHOLES.paint(picture, { x: 0, y: 0, w, h, scale: 1 }, shrink, w, mirrored);
    },
    null,
    isFrameFull(0),
  );

/** Copies all of a picture onto whole pixels; false if it leans, or its size is changing, or the frame is full. */
function copyWhole(picture: Texture): boolean {
  const { ctx } = shell;
  const { x, y, w, h, mirrored } = part;
  const { a, b, d, e, f } = readGrid(ctx);
  if (b !== 0 || a <= 0) return false;
  const width = Math.round(a * w);
  const height = Math.round(d * h);
  let kept = WHOLES.find(picture, 1, width, mirrored) ?? null;
  if (!kept && steadiness.isSteady(picture, width, Number(mirrored), 0)) {
    kept = newWhole(picture, width, height, mirrored);
  }
  if (!kept) return false;
  ctx.resetTransform();
  ctx.drawImage(kept.cv, Math.round(a * x + e), Math.round(d * (y + h) + f) - height);
  ctx.setTransform(a, 0, 0, d, e, f);
  return true;
}

function drawTaken(sheet: Sheet): void {
  if (!copyWhole(pictureOf(sheet))) drawShare(pictureOf(sheet), part);
}

/** Draws all of a picture with its lower left corner at (x, baseY). */
export function drawWhole(key: string, sheet: Sheet, x: number, baseY: number, mirrored: boolean): void {
  takePart(sheet, 0, 0, sheet.w, sheet.h, x, baseY - sheet.h);
  part.mirrored = mirrored;
  drawTaken(sheet);
  const lights = stage.night && stage.store.lights(key);
  if (lights && beginLight()) {
    drawTaken(lights);
    endLight();
  }
}

/** Vehicles that go round and round in a layer. They depend on the game's time alone, so all clients show them alike. */
export interface Shuttles extends Layer {
  /** The length after which they repeat. */
  loop: number;
  /** Where each starts, and its units a second; above 0 to the right. */
  runs: readonly (readonly [start: number, speed: number])[];
  /** What runs both ways is never mirrored, nor is the lettering on its side. */
  faces: 'left' | 'right' | 'both';
  /** Whether one whose left edge passes the car at that run distance is left out. */
  absent?(metre: number, B: Span): boolean;
}

export function drawShuttles({ keys, p, tab, loop, runs, faces, absent }: Shuttles, B: Span): void {
  const sheet = stage.store.kat(keys[0]);
  if (!sheet) return;
  const scrolled = stage.px * p - ANCHOR_X;
  const first = B.xa - sheet.w;
  for (const run of runs) {
    const mirrored = faces !== 'both' && run[1] > 0 === (faces === 'left');
    for (let x = first + mod(run[0] + run[1] * S.time - scrolled - first, loop); x < B.xb; x += loop) {
      if (absent?.((x + scrolled) / (PXM * p), B)) continue;
      drawWhole(keys[0], sheet, x, HORIZON - tab, mirrored);
    }
  }
}
