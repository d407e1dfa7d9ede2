/**
 * The night's light ("ışık") layer. While the land is drawn, all that hides or gives light is noted in order. After the
 * veil the notes are replayed into a canvas of their own, where a near house wipes out the windows behind it, and that
 * canvas is added to the picture.
 */

import type { ModuleState } from '../../drive/maps/module';
import { HORIZON, ROAD_Y } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { lsGet } from '../../shell/storage';
import { newSurface, tvkSifirla } from '../../shell/surface';
import type { Part } from '../pictures/cells';
import { drawTile, setGrid, view } from '../pictures/draw';
import { passCover, rewindCovers } from '../pictures/outline';
import type { Sheet, Texture } from '../pictures/sheet';
import { hbIsik } from '../release';
import { darken, drawLit, isLit, lightUp } from './litArea';
import { clipBetween, type Span, sharesView, stage } from './stage';

const STRENGTH = 0.92;
/** A road that leans hides the land's lights so far below its edge. */
const ROAD_DEPTH = 140;

interface Light {
  /** The transform of the layer that noted it, and the region to which it is cut. */
  m: DOMMatrix;
  span: Span | null;
  /** The picture whose shape erases what lies behind, and the picture of its own light. */
  e: Texture | null;
  l: Texture | null;
  /** The same two of a wide layer, which is drawn by its outline. */
  sheet: Sheet | null;
  lit: Sheet | null;
  /** The columns taken: shares of the width of `e` and `l`, or the x between which `sheet` and `lit` show. */
  from: number;
  to: number;
  /** The rows taken of `e` and `l`, in shares of their height. */
  top: number;
  bottom: number;
  mirrored: boolean;
  /** Its whole rectangle erases: a silhouette. */
  sil: boolean;
  /** Paints its light in place of a picture. */
  fn: ((g: CanvasRenderingContext2D) => void) | null;
  x: number;
  y: number;
  w: number;
  h: number;
}

/** The frame's notes are the first `n` of the pool; `on` while any are taken. */
export const ISIK = { on: false, n: 0, pool: [] as Light[], m: null! as DOMMatrix, span: null as Span | null };

/** A developer's switch for a light canvas of full ("tam") size on the top tier, read at its first use. */
let ISIK_TAM: boolean | undefined;

/** Forgets the frame's notes, and the pictures that they hold. */
export function isikBos(): void {
  if (ISIK.n > 0) hbIsik(ISIK.pool);
  ISIK.n = 0;
}

/** First in the far layer. */
export function beginLights(): void {
  isikBos();
  ISIK.on = stage.night && shell.GQUAL !== 'lo';
  if (ISIK.on) ISIK.m = shell.ctx.getTransform();
}

/** First in the layer that leans with the road. */
export function leanLights(): void {
  if (!ISIK.on) return;
  ISIK.m = shell.ctx.getTransform();
  if (ISIK.m.b !== 0) sil(view.vL, HORIZON, view.vR - view.vL, ROAD_DEPTH);
}

/** Cuts ("kırp") the notes from now on to a region; null ends that. */
export function kirp(span: Span | null): void {
  ISIK.span = span && sharesView(span) ? span : null;
}

/** Takes ("al") the next note, blank but for its place; null while none are taken. */
export function isikAl(x: number, y: number, w: number, h: number): Light | null {
  if (!ISIK.on) return null;
  const { m, span, pool } = ISIK;
  // biome-ignore format: a blank
  pool[ISIK.n] ??= { m, span, e: null, l: null, sheet: null, lit: null, from: 0, to: 1, top: 0, bottom: 1, mirrored: false, sil: false, fn: null, x, y, w, h };
  const light = pool[ISIK.n++];
  light.m = m;
  light.span = span;
  light.e = light.l = light.sheet = light.lit = light.fn = null;
  light.from = light.top = 0;
  light.to = light.bottom = 1;
  light.mirrored = light.sil = false;
  light.x = x;
  light.y = y;
  light.w = w;
  light.h = h;
  return light;
}

/** Notes a rectangle that no light from behind gets through. */
export function sil(x: number, y: number, w: number, h: number): void {
  const light = isikAl(x, y, w, h);
  if (light) light.sil = true;
}

/** Draws a part of a picture. */
export function drawShare(
  g: CanvasRenderingContext2D,
  picture: Texture,
  { from, to, top, bottom, mirrored, x, y, w, h }: Part & { mirrored: boolean },
): void {
  const sw = (to - from) * picture.width;
  const sh = (bottom - top) * picture.height;
  if (mirrored) g.scale(-1, 1);
  g.drawImage(picture, from * picture.width, top * picture.height, sw, sh, mirrored ? -x - w : x, y, w, h);
  if (mirrored) g.scale(-1, 1);
}

/** Notes what a light shines on. */
function spread({ m, lit, x, y, w, h, from, to }: Light, scale: number): void {
  if (!lit?.outline) {
    lightUp(m, scale, x, y, w, h);
    return;
  }
  const top = y + h - lit.h;
  let left = x;
  for (let i = 0; i < lit.outline.length; i++) {
    const block = lit.outline[i];
    const height = block[2] - block[1];
    const begins = Math.max(left, from);
    left = Math.min(x + block[0], to);
    if (height > 0 && left > begins) lightUp(m, scale, begins, top + block[1], left - begins, height);
  }
}

/** Replays ("oynat") one note. Where nothing shines there is nothing to erase. */
function isikOyna(g: CanvasRenderingContext2D, light: Light, scale: number): void {
  const { m, sheet, lit, x, y, w, h, from, to } = light;
  if (sheet) passCover(sheet.outline);
  if ((light.sil || light.e || sheet) && isLit(m, scale, x, y, w, h)) {
    g.globalCompositeOperation = 'destination-out';
    // A mask needs no filter, and the filter is most of a stretched copy's cost.
    g.imageSmoothingEnabled = false;
    if (sheet) drawTile(sheet, x, y + h, from, to, g);
    else if (light.e) drawShare(g, light.e, light);
    else g.fillRect(x, y, w, h);
    g.imageSmoothingEnabled = true;
    g.globalCompositeOperation = 'source-over';
  }
  if (!lit && !light.l && !light.fn) return;
  spread(light, scale);
  if (lit) drawTile(lit, x, y + h, from, to, g);
  if (light.l) drawShare(g, light.l, light);
  light.fn?.(g);
}

function replay(g: CanvasRenderingContext2D, scale: number): void {
  rewindCovers();
  for (let i = 0; i < ISIK.n; ) {
    const { m, span } = ISIK.pool[i];
    g.save();
    g.setTransform(scale * m.a, scale * m.b, scale * m.c, scale * m.d, scale * m.e, scale * m.f);
    setGrid(scale * m.a, scale * m.b, scale * m.e);
    if (span) clipBetween(span.xa, span.xb, g);
    for (; i < ISIK.n && ISIK.pool[i].m === m && ISIK.pool[i].span === span; i++) {
      isikOyna(g, ISIK.pool[i], scale);
    }
    g.restore();
  }
}

function lightSurface(state: ModuleState, w: number, h: number): CanvasRenderingContext2D {
  const kept = state.lc?.width === w && state.lc.height === h ? state.lc.getContext('2d') : null;
  if (kept) return kept;
  tvkSifirla(state.lc);
  const fresh = newSurface(w, h);
  state.lc = fresh.canvas;
  return fresh;
}

/** The lowest row of the canvas that the far edge of the road touches. Nothing below it shines. */
function lowestRow(): number {
  const { b, d, f } = ISIK.m;
  return Math.max(b * view.vL, b * view.vR) + d * HORIZON + f;
}

function addLights(state: ModuleState, width: number, height: number): void {
  const { ctx } = shell;
  ISIK_TAM ??= lsGet('zq_isik_tam') === '1';
  const scale = ISIK_TAM && shell.GQUAL === 'hi' ? 1 : 0.5;
  const g = lightSurface(state, Math.ceil(width * scale), Math.ceil(height * scale));
  const { canvas } = g;
  const top = Math.floor(ROAD_Y * shell.RSD * scale);
  const bottom = Math.min(canvas.height, Math.ceil(lowestRow() * scale));
  if (bottom <= top) return;
  darken(canvas.width);
  g.clearRect(0, 0, canvas.width, canvas.height);
  g.save();
  g.beginPath();
  g.rect(0, top, canvas.width, bottom - top);
  g.clip();
  replay(g, scale);
  g.restore();
  ctx.save();
  ctx.resetTransform();
  ctx.globalCompositeOperation = 'lighter';
  ctx.globalAlpha = STRENGTH;
  drawLit(ctx, canvas, 1 / scale, top, bottom);
  ctx.restore();
}

/** Whether any of the notes gives light: in the midst of a tunnel none does. */
function anyShines(): boolean {
  for (let i = 0; i < ISIK.n; i++) {
    const { l, lit, fn } = ISIK.pool[i];
    if (l || lit || fn) return true;
  }
  return false;
}

/** Draws ("çiz") the light layer and counts its notes. A device that struggles does without it. */
export function isikCiz(state: ModuleState): number {
  const { width, height } = shell.ctx.canvas;
  const drawn = shell.GAUTO_LV < 1 && width > 0 && height > 0 && anyShines() ? ISIK.n : 0;
  if (drawn > 0) addLights(state, width, height);
  isikBos();
  return drawn;
}
