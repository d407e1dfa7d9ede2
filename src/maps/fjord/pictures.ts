/** The fjord's picture store, and what is worked out from its pictures. */

import { attempt } from '../../core/guard';
import type { Job } from '../../core/job';
import { finite } from '../../core/json';
import { GPU_PROBE } from '../../graphics/gpuProbe';
import { askLarge } from '../../shell/ask';
import { onPicturesLost } from '../../shell/cache';
import { shell } from '../../shell/state';
import { layerX } from '../pictures/draw';
import { isDark, type MapMode } from '../pictures/mode';
import type { Sheet } from '../pictures/sheet';
import { SLICE_COLUMNS } from '../pictures/sheet';
import { PictureStore } from '../pictures/store';
import { closeSoon } from '../release';
import { FJ } from '../state';
import { FJ_YARIM, FJ3D_SRC } from './layers.data';
import outlines from './outlines.json';
import { FJ_PAL, type FjordPalette } from './palette.data';
import { FJ_LOOP, fjVd } from './route';

/** What every graphics chip can hold, pixels; wide pictures are sliced unless it can hold more. */
const SURE_TEXTURE = 4096;
let maxTex = 0;

function askTextureLimit(): number {
  const gl = document.createElement('canvas').getContext('webgl');
  const limit = finite(gl?.getParameter(gl.MAX_TEXTURE_SIZE));
  gl?.getExtension('WEBGL_lose_context')?.loseContext();
  return limit;
}

/** The graphics chip's texture limit ("doku sınırı"), measured once. */
export function fjDokuSinir(): number {
  // A 3D context takes a slow device half a frame.
  maxTex ||= GPU_PROBE.largest || attempt(askTextureLimit, 0) || SURE_TEXTURE;
  return maxTex;
}

/** Lamps and windows shine as they are, and at night so does the tunnel that they light. */
const shines = (key: string, mode: MapMode): boolean =>
  key === 'koyGeceP' || key === 'ticiIsik' || (key === 'tici' && isDark(mode));

function tintOf(key: string, mode: MapMode): string | null {
  if (shines(key, mode)) return null;
  return key === 'L1' ? FJ_PAL[mode].tonU : FJ_PAL[mode].ton;
}

export const fjordPictures = new PictureStore({
  state: FJ,
  folder: 'fjord',
  files: FJ3D_SRC,
  outlines,
  tint: tintOf,
  scale: (key, _, tier) => (tier === 'lo' && FJ_YARIM.includes(key) ? 0.5 : 1),
  copyScale: () => 1,
  slicing: { above: () => (fjDokuSinir() > SURE_TEXTURE ? Infinity : SLICE_COLUMNS), before: 0, after: 1 },
  copySlicing: () => ({ above: () => SLICE_COLUMNS, before: 0, after: 1 }),
  perFrame: 40,
});

/** A layer as this mode shows it, and a picture without its tint. */
export const fjKat = (key: string): Sheet | null => fjordPictures.kat(key);
export const fjImg = (key: string): Sheet | null => fjordPictures.plain(key);
/** A small sprite, painted once for each mode. */
export const fjSpr = (key: string, paint: () => HTMLCanvasElement): HTMLCanvasElement | null =>
  fjordPictures.sprite(key, paint);

export const fjordPalette = (): FjordPalette => FJ_PAL[fjordPictures.mode];
export const lowTier = (): boolean => shell.GQUAL === 'lo';

/** The x of a loop metre, in the lap in which a thing `width` wide that begins there is nearest to the view. */
export function lapX(metre: number, width: number, parallax: number, px: number): number {
  const middle = metre + fjVd(width / 2 / parallax);
  return layerX(metre + FJ_LOOP * Math.round((fjVd(px) - middle) / FJ_LOOP), parallax, px);
}

const WORKED_OUT = new Set<{ forget(): void }>();

/** Something that is made from one of the pictures, and made again when that picture changes. */
export class WorkedOut<T> {
  private source: Sheet | null = null;
  private value: T | null = null;
  private readonly name: string;
  private readonly sourceOf: () => Sheet | null;
  private readonly make: (source: Sheet) => Job<T | null>;

  constructor(name: string, sourceOf: () => Sheet | null, make: (source: Sheet) => Job<T | null>) {
    this.name = name;
    this.sourceOf = sourceOf;
    this.make = make;
  }

  /** Null until its job has made it, and for good if that failed. */
  get = (): T | null => this.find(null);

  /** For what must not be missing from a single frame. */
  now = (): T | null => this.find();

  forget(): void {
    if (this.value) closeSoon([this.value]);
    this.source = this.value = null;
  }

  private find(standIn?: null): T | null {
    const source = this.sourceOf();
    if (source === this.source) return this.value;
    this.forget();
    return source && this.renew(source, standIn);
  }

  private renew(source: Sheet, standIn?: null): T | null {
    return askLarge(fjordPictures.queue, this.name, () => this.remake(source), standIn);
  }

  private *remake(source: Sheet): Job<T | null> {
    WORKED_OUT.add(this);
    try {
      this.value = yield* this.make(source);
    } catch {
      // A picture from another origin cannot be read: the effect is left out.
    }
    this.source = source;
    return this.value;
  }
}

export function forgetWorkedOut(): void {
  for (const made of WORKED_OUT) made.forget();
}
onPicturesLost(forgetWorkedOut);
