/** Props that are painted once, in as much detail as they deserve, and from then on cost one copy. */

import { _nite } from '../../drive/weather/darkness';
import { ask } from '../../shell/ask';
import { box, type Stops, withStops } from '../../shell/draw/shapes';
import { frameOf, type Picture, PictureCache } from '../../shell/pictures';
import { shell } from '../../shell/state';
import { keepsLean } from '../lean';
import { StandingPictures } from '../standing';
import { type Air, currentAir } from './air';

/** What a prop covers about its base point. */
export type Extent = readonly [left: number, top: number, right: number, bottom: number];

type PropDrawer = (x: number, y: number, scale?: number) => void;
type Painter = (c: CanvasRenderingContext2D, air: Air, scale: number) => void;

/** The camera's closest zoom, at which a prop must still be sharp. */
const SPARE_RESOLUTION = 1.15;

const PROP_SPRITES = new PictureCache<Painter>({ scope: 'drive' });

const STANDING = new StandingPictures();

/** Copies a prop onto whole pixels; false if it must be drawn at a slant. */
function copyProp({ cv, a: air }: Picture, x: number, y: number, w: number, h: number): boolean {
  const { ctx } = shell;
  const { a, b, c, d, e, f } = ctx.getTransform();
  if (!keepsLean(a, b)) return false;
  const middleX = x + w / 2;
  const middleY = y + h / 2;
  const copied = STANDING.copy(
    cv,
    Math.round(Math.hypot(a, b) * w),
    Math.round(Math.hypot(c, d) * h),
    a * middleX + c * middleY + e,
    b * middleX + d * middleY + f,
    a,
    b,
    air,
  );
  ctx.setTransform(a, b, c, d, e, f);
  return copied;
}

/** Makes the drawer of a prop whose painter minds the air itself. */
export function bakedProp([left, top, right, bottom]: Extent, paint: Painter): PropDrawer {
  const area = { x: left, y: top, w: right - left, h: bottom - top };
  const newProp = (air: Air, scale: number) =>
    ask(() => PROP_SPRITES.paint(paint, frameOf(area, scale), (c) => paint(c, air, scale), air));
  return (x, y, s = 1) => {
    const air = currentAir();
    const scale = SPARE_RESOLUTION * shell.RSD;
    const prop = PROP_SPRITES.find(paint, scale, air) ?? newProp(air, scale);
    if (!prop) return;
    const w = (prop.w / scale) * s;
    const h = (prop.h / scale) * s;
    // Those of many sizes would take turns in their kept copy.
    if (s !== 1 || !copyProp(prop, x + left, y + top, w, h))
      shell.ctx.drawImage(prop.cv, x + left * s, y + top * s, w, h);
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
