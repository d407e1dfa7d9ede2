/**
 * What is dear to paint is painted once and then copied. Every keeper stands on `PictureCache`; which one to take
 * depends on how the picture is shown:
 *
 * - `shell/keptPicture`: instruments, sun and moon, the garage's rooms. Whole pixels; painted anew for another state, layout or language.
 * - its `stillLayer`: all that stands still on the menu that is open, as one picture.
 * - `shell/uiSprites`: the menus' widgets, and the cards of their lists.
 * - `shell/steady`: whole parts of menus, which tell by their drawing when they have changed.
 * - `render/scenery/props`: things in the world. They grow with the camera's zoom; painted anew in another air.
 * - `render/standing`: those of them that have one size, and other cars: copied at the size and the slope at which they show.
 * - `render/world/weather/sheet`: a tile that is repeated on whole pixels.
 * - `render/lights/keptLight`: soft lights, one picture for each size at which they show.
 * - `render/sticker`: the menus' backdrops, which can be painted ahead in spare time.
 *
 * Only the endless layers of `render/scenery/strips` are painted otherwise, slice by slice.
 */
import type { Rect } from '../core/geometry';
import { i18n } from '../i18n/state';
import { isFrameFull } from './ask';
import { Cache, type Scope } from './cache';
import { FONT_RDY, shell, type Tier } from './state';
import { anySurface, noteRepainted, returnSurface, reuseCanvas, withContext } from './surface';

/** A picture's size, where its painter's origin lies in it, all in pixels; and its pixels to the painter's unit. */
interface Frame extends Rect {
  scale: number;
}

export interface Picture extends Frame {
  cv: HTMLCanvasElement;
  /** What it was painted for, besides its scale: up to three values, the graphics tier and the effects level. */
  a: unknown;
  b: unknown;
  c: unknown;
  tier: Tier;
  effects: number;
}

/** Paints more into a picture, in its painter's units. */
export function paintOnto({ cv, x, y, scale }: Picture, painter: () => void): CanvasRenderingContext2D | null {
  const surface = cv.getContext('2d');
  if (!surface) return null;
  noteRepainted(cv);
  surface.save();
  try {
    surface.setTransform(scale, 0, 0, scale, x, y);
    withContext(surface, painter);
  } finally {
    surface.restore();
  }
  return surface;
}

/** The frame that just holds an area, given in the painter's units. */
export function frameOf({ x, y, w, h }: Rect, scale: number): Frame {
  return { x: -x * scale, y: -y * scale, w: Math.ceil(w * scale), h: Math.ceil(h * scale), scale };
}

/** Pictures by key, each for one scale, quality and up to three values: `pictures.find(…) ?? ask(() => pictures.paint(…))`. */
export class PictureCache<K> extends Cache<K, Picture> {
  constructor(options: { scope: Scope; limit?: number }) {
    super({ ...options, free: ({ cv }) => returnSurface(cv) });
  }

  /** The key's picture, if it was painted for just this. After a change of quality, the old ones serve while frames are full. */
  find(key: K, scale: number, a?: unknown, b?: unknown, c?: unknown): Picture | undefined {
    const picture = this.get(key);
    if (picture?.scale !== scale || picture.a !== a || picture.b !== b || picture.c !== c) return undefined;
    const isCurrent = picture.tier === shell.GQUAL && picture.effects === shell.EQN;
    return isCurrent || isFrameFull() ? picture : undefined;
  }

  /** Paints the key's picture, on its old canvas or on that which makes room. `painter` may also draw on `shell.ctx`. */
  paint(
    key: K,
    frame: Frame,
    painter: (surface: CanvasRenderingContext2D) => void,
    a?: unknown,
    b?: unknown,
    c?: unknown,
  ): Picture {
    const { x, y, w, h, scale } = frame;
    const old = this.take(key);
    const surface = old ? reuseCanvas(old.cv, w, h) : anySurface(w, h);
    surface.save();
    try {
      surface.setTransform(scale, 0, 0, scale, x, y);
      withContext(surface, () => painter(surface));
    } finally {
      surface.restore();
    }
    const picture = { x, y, w, h, scale, cv: surface.canvas, a, b, c, tier: shell.GQUAL, effects: shell.EQN };
    return this.keep(key, old ? Object.assign(old, picture) : picture);
  }
}

/** Pictures with letters: another language, unit or font makes all of them void. */
export class LetteredPictures<K> extends PictureCache<K> {
  private readonly lettering = { language: '', mph: false, fontScale: 0, fontThere: false };

  override find(key: K, scale: number, a?: unknown, b?: unknown, c?: unknown): Picture | undefined {
    const { language, mph, fontScale, fontThere } = this.lettering;
    const { LANG, SPD_MPH } = i18n;
    if (language !== LANG || mph !== SPD_MPH || fontScale !== shell.FONT_K || fontThere !== FONT_RDY.ok) {
      Object.assign(this.lettering, { language: LANG, mph: SPD_MPH, fontScale: shell.FONT_K, fontThere: FONT_RDY.ok });
      this.clear();
    }
    return super.find(key, scale, a, b, c);
  }
}
