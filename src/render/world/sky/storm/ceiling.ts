/** The sky (gök) of rain and overcast: three cloud decks that drift at their own speeds, lit from within by lightning. */

import { monoNow } from '../../../../core/clock';
import { attempt } from '../../../../core/guard';
import { finish, type Job } from '../../../../core/job';
import { mod } from '../../../../core/math';
import { onRelease } from '../../../../shell/cache';
import { box, verticalGradient } from '../../../../shell/draw/shapes';
import { ROAD_Y } from '../../../../shell/raceLayout';
import { shell } from '../../../../shell/state';
import { gpuIsit, newSurface, tvkSifirla, withContext } from '../../../../shell/surface';
import { testSwitch } from '../../../../shell/testSwitches';
import { bake, keptGradient } from '../../../bake';
import type { StormSky } from '../../../state';
import { type Deck, type DeckKind, gok2Katman, REFERENCE_SKY } from './decks';
import { drawDrifting, layStretched } from './enlarged';
import { drawStormFlash, gok2Flas, gok2Kanal, gok2Spr, strikeRandom } from './lightning';
import { GOK2_PAL, type Palette } from './palettes.data';
import { isThrottled, throttledPaintTime } from './throttle';

/** The styles' names, and each one's decks from far to near. */
export const GOK2_AD = ['A TAVAN', 'C SERIT', 'HARMAN'];
// biome-ignore format: a table
const STYLES: DeckKind[][] = [['a', 'a', 'a'], ['c', 'c', 'c'], ['a', 'c', 'a']];
/** The share of the drift that each deck follows. */
export const GOK2_SP = [0.25, 0.55, 1];
/** Below the top effects level the clouds are composed at half (yarım) size, and their light always is. */
export const GOK2_YARIM = 0.5;
export const GOK2_MIX_K = 0.5;
/** Below the top effects level the composed clouds are renewed (yenile) only this often. */
export const GOK2_YENILE_MS = 25;
/** The bolt shows from this brightness on. */
const BOLT_FROM = 0.18;

/** One baked sky: its background strip, its dark decks and their lit copies. */
interface CloudSet {
  style: number;
  palette: Palette;
  w: number;
  h: number;
  sky: HTMLCanvasElement;
  d: Deck[];
  l: Deck[];
}

/** The storm's clouds, as they are kept. */
export const GOK2 = {
  /** Only the last baked set is kept. */
  cache: null as CloudSet | null,
  /** The composed clouds, with the set, effects level, width and clock time (ms) of their last repaint. */
  yc: null as HTMLCanvasElement | null,
  yg: null as CanvasRenderingContext2D | null,
  yC: null as CloudSet | null,
  yq: 0,
  yw0: 0,
  yt: 0,
  /** Where the lightning's light is mixed. */
  mg: null as CanvasRenderingContext2D | null,
};

/** The flat sky of the lowest effects level, and what it was made for. */
const GOK2_DUZ = { palette: null as Palette | null, y: 0, h: 0, g: null as (() => CanvasGradient) | null };

type Look = Pick<StormSky, 'w' | 'h' | 'rain' | 'night'>;

/** Banded decks, unless a developer's switch in the global scope asks for another style. */
export function gok2Stil(): number {
  const choice = testSwitch('__GOK_ALT');
  return typeof choice?.i === 'number' ? mod(Math.trunc(choice.i), STYLES.length) : 1;
}

function paletteOf({ rain, night }: Look): Palette {
  if (rain) return night ? GOK2_PAL.yn : GOK2_PAL.yg;
  return night ? GOK2_PAL.kn : GOK2_PAL.kg;
}

function backdrop(palette: Palette, top: number, height: number): CanvasGradient {
  return verticalGradient(top, top + height, [
    [0, palette.top],
    [0.62, palette.mid],
    [1, palette.hor],
  ]);
}

/** The decks are only ever shown at half size, so that is what they are baked at. */
function* bakeDecks(
  style: number,
  palette: Palette,
  lit: boolean,
  w: number,
  h: number,
  thickness: Float32Array[],
): Job<Deck[]> {
  const decks: Deck[] = [];
  for (const kind of STYLES[style]) {
    decks.push(yield* gok2Katman(kind, palette, decks.length, lit, w, h, lit ? GOK2_MIX_K : GOK2_YARIM, thickness));
    yield;
  }
  return decks;
}

function keptSet(look: Look): CloudSet | null {
  const set = GOK2.cache;
  const fits = set?.w === Math.round(look.w) && set.h === Math.round(look.h);
  return fits && set.style === gok2Stil() && set.palette === paletteOf(look) ? set : null;
}

onRelease('drive', () => {
  GOK2.cache = null;
  GOK2.yC = null;
  GOK2.yc = null;
  GOK2.yg = null;
  GOK2.mg = null;
});

/** Bakes the set for a look, a deck in each step. */
export function* prepareClouds(look: Look): Job<CloudSet> {
  const kept = keptSet(look);
  if (kept) return kept;
  const w = Math.round(look.w);
  const h = Math.round(look.h);
  const style = gok2Stil();
  const palette = paletteOf(look);
  const sky = bake(4, h, 1, () => box(backdrop(palette, 0, h), 0, 0, 4, h));
  const thickness: Float32Array[] = [];
  const d = yield* bakeDecks(style, palette, false, w, h, thickness);
  const l = yield* bakeDecks(style, palette, true, w, h, thickness);
  GOK2.cache = { style, palette, w, h, sky, d, l };
  return GOK2.cache;
}

/** The baked set for a look, made ready (hazır) on first use. */
export function gok2Hazir(look: Look): CloudSet {
  return keptSet(look) ?? finish(prepareClouds(look));
}

/** A surface for a sky at a scale: the given one if it still fits. */
function fitted(surface: CanvasRenderingContext2D | null, sky: Look, scale: number): CanvasRenderingContext2D {
  const w = Math.ceil(sky.w * scale);
  const h = Math.ceil(sky.h * scale);
  return surface?.canvas.width === w && surface.canvas.height === h ? surface : newSurface(w, h);
}

/** Draws decks over a surface of their scale. Each wraps at its own width, with a second piece behind the seam. */
function drawDecks(c: CanvasRenderingContext2D, decks: Deck[], drift: number, scale: number): void {
  for (let layer = 0; layer < decks.length; layer++) {
    const { picture } = decks[layer];
    const x = -mod(drift * GOK2_SP[layer] * scale, picture.width);
    c.drawImage(picture, x, 0);
    if (x + picture.width < c.canvas.width) c.drawImage(picture, x + picture.width, 0);
  }
}

/** Composes the clouds at half size. */
function composeClouds(sky: StormSky, set: CloudSet): HTMLCanvasElement {
  const c = fitted(GOK2.yg, sky, GOK2_YARIM);
  c.drawImage(set.sky, 0, 0, c.canvas.width, c.canvas.height);
  drawDecks(c, set.d, sky.drift, GOK2_YARIM);
  GOK2.yg = c;
  GOK2.yc = c.canvas;
  GOK2.yC = set;
  GOK2.yq = sky.q;
  GOK2.yw0 = sky.w;
  GOK2.yt = monoNow();
  return c.canvas;
}

/** The composed clouds, which stand for a moment below the top effects level. */
function composedClouds(sky: StormSky, set: CloudSet): HTMLCanvasElement {
  if (sky.q === 1 && GOK2.yc && isThrottled()) GOK2.yt = throttledPaintTime();
  const age = monoNow() - GOK2.yt;
  const same = set === GOK2.yC && sky.q === GOK2.yq && sky.w === GOK2.yw0;
  const stands = same && sky.q < 2 && age >= 0 && age < GOK2_YENILE_MS;
  return (stands && GOK2.yc) || composeClouds(sky, set);
}

/** Lays the clouds onto a surface of the screen's scale. */
function layClouds(surface: CanvasRenderingContext2D, sky: StormSky, set: CloudSet): void {
  if (sky.q === 2) {
    layStretched(surface, sky, set.sky, set.d, GOK2_SP);
    return;
  }
  const { width, height } = surface.canvas;
  surface.imageSmoothingQuality = 'low';
  surface.drawImage(composeClouds({ ...sky, w: width / shell.RSD }, set), 0, 0, width, height);
}

/** The lit decks, faded out with their distance from the strike. */
function litClouds(sky: StormSky, set: CloudSet): HTMLCanvasElement {
  const c = fitted(GOK2.mg, sky, GOK2_MIX_K);
  const { width, height } = c.canvas;
  GOK2.mg = c;
  c.clearRect(0, 0, width, height);
  drawDecks(c, set.l, sky.drift, GOK2_MIX_K);
  c.globalCompositeOperation = 'destination-in';
  c.drawImage(gok2Spr().mask, sky.bx * GOK2_MIX_K - 0.4 * width, -0.2 * height, 0.8 * width, 1.46 * height);
  c.globalCompositeOperation = 'source-over';
  return c.canvas;
}

function drawLeaks(sky: StormSky, set: CloudSet, flash: number): void {
  const { ctx } = shell;
  const { leak } = gok2Spr();
  const random = strikeRandom(sky, 0);
  for (let layer = 0; layer < set.d.length; layer++) {
    const alpha = flash * (sky.night ? 0.42 : 0.28) * (layer === 1 ? 1 : 0.7);
    for (const leakY of set.d[layer].leaks) {
      const w = ((260 + 360 * random()) * sky.w) / REFERENCE_SKY.w;
      const h = ((7 + 6 * random()) * sky.h) / REFERENCE_SKY.h;
      const x = sky.bx + 120 * (random() - 0.5);
      const y = sky.y0 + leakY;
      ctx.globalAlpha = alpha;
      ctx.drawImage(leak, x - w / 2, y - h / 2, w, h);
      ctx.globalAlpha = 0.45 * alpha;
      ctx.drawImage(leak, x - w, y - h, 2 * w, 2 * h);
    }
  }
}

function openBand(sky: StormSky): CanvasRenderingContext2D {
  const { ctx } = shell;
  ctx.save();
  ctx.beginPath();
  ctx.rect(0, sky.y0, sky.w, sky.h);
  ctx.clip();
  return ctx;
}

function flatBackdrop(palette: Palette, y: number, h: number): () => CanvasGradient {
  return keptGradient(`gok2duz|${palette.top}|${y}|${h}`, () => backdrop(palette, y, h));
}

/** The flat (düz) variant. */
export function gok2Duz(sky: StormSky): void {
  const palette = paletteOf(sky);
  if (!GOK2_DUZ.g || GOK2_DUZ.palette !== palette || GOK2_DUZ.y !== sky.y0 || GOK2_DUZ.h !== sky.h) {
    Object.assign(GOK2_DUZ, { palette, y: sky.y0, h: sky.h });
    GOK2_DUZ.g = flatBackdrop(palette, sky.y0, sky.h);
  }
  box(GOK2_DUZ.g(), 0, sky.y0, sky.w, sky.h);
  const flash = gok2Flas(sky);
  if (flash <= BOLT_FROM) return;
  const ctx = openBand(sky);
  gok2Kanal(sky, flash, false);
  ctx.restore();
}

function drawStrike(sky: StormSky, set: CloudSet, flash: number): void {
  const ctx = openBand(sky);
  ctx.globalCompositeOperation = 'screen';
  ctx.globalAlpha = Math.min(1, flash * (sky.night ? 1.1 : 0.9));
  ctx.drawImage(litClouds(sky, set), 0, sky.y0, sky.w, sky.h);
  drawLeaks(sky, set, flash);
  ctx.globalCompositeOperation = 'source-over';
  if (flash > BOLT_FROM) gok2Kanal(sky, flash, false);
  ctx.restore();
}

/** The cloud ceiling of rain and overcast. */
export function drawStormSky(sky: StormSky): void {
  if (sky.w <= 0 || sky.h <= 10) return;
  if (sky.q === 0) {
    gok2Duz(sky);
    return;
  }
  const set = gok2Hazir(sky);
  const { ctx } = shell;
  ctx.save();
  // Clouds have no detail that the dearer filters could keep.
  ctx.imageSmoothingQuality = 'low';
  // A mode's camera may change the scale from frame to frame.
  if (Math.abs(ctx.getTransform().a - shell.RSD) < 1e-4) drawDrifting(sky, set, GOK2_SP, layClouds);
  else ctx.drawImage(composedClouds(sky, set), 0, sky.y0, sky.w, sky.h);
  const flash = gok2Flas(sky);
  if (flash > 0) drawStrike(sky, set, flash);
  ctx.restore();
}

/** Warms up (ısıt) while a race loads: draws one strike off the screen, so that the first real one does not stall. */
export function* gok2FlasIsit(set: CloudSet, { w, h, night }: Look): Job {
  for (const sprite of Object.values(gok2Spr())) gpuIsit(sprite);
  for (const { picture } of set.l) gpuIsit(picture);
  yield;
  const rehearsal = attempt(() => newSurface(shell.cv.width, shell.cv.height, { alpha: false }), null);
  if (!rehearsal) return;
  // The first stroke takes the surface's memory, which on a slow device takes half a frame by itself.
  rehearsal.fillRect(0, 0, 1, 1);
  yield;
  const sky = {
    y0: ROAD_Y,
    h,
    w,
    t: 0,
    drift: 0,
    night,
    rain: true,
    fl: 0.95,
    bx: w / 2,
    seed: 0.37,
    q: shell.EQN,
  };
  rehearsal.setTransform(shell.ctx.getTransform());
  withContext(rehearsal, () => {
    drawStormSky(sky);
    drawStormFlash(sky);
  });
  yield;
  gpuIsit(rehearsal.canvas);
  tvkSifirla(rehearsal.canvas);
}
