/** Props that are painted once, in as much detail as they deserve, and from then on cost one copy. */

import { _nite } from '../../drive/weather/darkness';
import { ask } from '../../shell/ask';
import { box, type Stops, withStops } from '../../shell/draw/shapes';
import { frameOf, PictureCache } from '../../shell/pictures';
import { shell } from '../../shell/state';
import { type Air, currentAir } from './air';

/** What a prop covers about its base point. */
export type Extent = readonly [left: number, top: number, right: number, bottom: number];

type PropDrawer = (x: number, y: number, scale?: number) => void;
type Painter = (c: CanvasRenderingContext2D, air: Air, scale: number) => void;

/** The camera's closest zoom, at which a prop must still be sharp. */
const SPARE_RESOLUTION = 1.15;

export const PROP_SPRITES = new PictureCache<Painter>({ scope: 'drive' });

/** Makes the drawer of a prop whose painter minds the air itself. */
export function bakedProp([left, top, right, bottom]: Extent, paint: Painter): PropDrawer {
  const area = { x: left, y: top, w: right - left, h: bottom - top };
  const newProp = (air: Air, scale: number) =>
    ask(() => PROP_SPRITES.paint(paint, frameOf(area, scale), (c) => paint(c, air, scale), air));
  return (x, y, s = 1) => {
    const air = currentAir();
    const scale = SPARE_RESOLUTION * shell.RSD;
    const prop = PROP_SPRITES.find(paint, scale, air) ?? newProp(air, scale);
    if (prop) shell.ctx.drawImage(prop.cv, x + left * s, y + top * s, (prop.w / scale) * s, (prop.h / scale) * s);
  };
}

/** The drawer of a prop that is painted in its day colours and then tinted; its `lights` come over the tint. */
export function dayProp(extent: Extent, paint: (c: CanvasRenderingContext2D) => void, lights?: () => void): PropDrawer {
  const [left, top, right, bottom] = extent;
  return bakedProp(extent, (c, air) => {
    paint(c);
    c.globalCompositeOperation = 'source-atop';
    box(air.tint, left, top, right - left + 1, bottom - top + 1);
    c.globalCompositeOperation = 'source-over';
    lights?.();
  });
}

/** A prop whose lights burn at night. */
export function litProp(extent: Extent, paint: (c: CanvasRenderingContext2D) => void, lights: () => void): PropDrawer {
  const dark = dayProp(extent, paint);
  const lit = dayProp(extent, paint, lights);
  return (x, y, s) => (_nite() ? lit : dark)(x, y, s);
}

/** A new gradient from `left` to `right`. */
export function sideways(left: number, right: number, stops: Stops): CanvasGradient {
  return withStops(shell.ctx.createLinearGradient(left, 0, right, 0), stops);
}
