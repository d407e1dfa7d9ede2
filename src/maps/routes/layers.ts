/** The pictures behind the road: bands of tiles, landmarks, far banks, and what moves among them. */

import { mod } from '../../core/math';
import { HORIZON, PXM } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { S } from '../../vehicle/state';
import { copyCell } from '../pictures/cells';
import { ANCHOR_X, drawTile, expectPiece, layerX } from '../pictures/draw';
import { heldBetween } from '../pictures/outline';
import { pictureOf, type Sheet } from '../pictures/sheet';
import { drawShare, isikAl } from './lights';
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

/** Notes the part for the light layer. */
function notePart() {
  const light = isikAl(part.x, part.y, part.w, part.h);
  if (!light) return null;
  light.from = part.from;
  light.to = part.to;
  light.top = part.top;
  light.bottom = part.bottom;
  light.mirrored = part.mirrored;
  return light;
}

/** Draws what lies between `from` and `to` of a picture whose left edge is at `x`. Tells whether any of it does. */
export function drawBetween(key: string, sheet: Sheet, x: number, baseY: number, from: number, to: number): boolean {
  const left = Math.max(from, x);
  const right = Math.min(to, x + sheet.w);
  if (right <= left) return false;
  drawTile(sheet, x, baseY, from, to);
  const light = isikAl(x, baseY - sheet.h, sheet.w, sheet.h);
  if (light) {
    light.sheet = sheet;
    light.lit = stage.store.lights(key);
    light.from = left;
    light.to = right;
  }
  return true;
}

/** A sheet of roadside things, one in each cell. */
export interface Cells {
  key: string;
  /** Of a cell. */
  width: number;
}

/** Draws a cell with its foot at (x, baseY). It hides what shines behind it, and brings its own lamps. */
export function drawCell({ key, width }: Cells, sheet: Sheet, cell: number, x: number, baseY: number, scale: number) {
  const from = cell * width;
  if (!takeHeld(sheet, from, from + width, x, baseY, scale)) return;
  if (!copyCell(pictureOf(sheet), part)) drawShare(shell.ctx, pictureOf(sheet), part);
  const shape = notePart();
  if (!shape) return;
  shape.e = pictureOf(sheet);
  // In winter the lamps under a tree shine on snow, as its picture shows; by their light alone it would be in leaf.
  const lights = stage.winter ? null : stage.store.lights(key);
  const lamps = lights && takeHeld(lights, from, from + width, x, baseY, scale) && notePart();
  if (lamps) lamps.l = pictureOf(lights);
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

/** Draws all of a picture with its lower left corner at (x, baseY). It hides what shines behind it. */
export function drawWhole(key: string, sheet: Sheet, x: number, baseY: number, mirrored: boolean): void {
  takePart(sheet, 0, 0, sheet.w, sheet.h, x, baseY - sheet.h);
  part.mirrored = mirrored;
  drawShare(shell.ctx, pictureOf(sheet), part);
  const light = notePart();
  if (!light) return;
  light.e = pictureOf(sheet);
  const lights = stage.store.lights(key);
  light.l = lights && pictureOf(lights);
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
