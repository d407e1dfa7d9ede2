/** Parts of the race screen that seldom change are painted once, and from then on copied onto whole pixels. */
import type { Rect } from '../core/geometry';
import { i18n } from '../i18n/state';
import { FONT_RDY, shell } from './state';
import { newSurface, withContext } from './surface';

/** Room around the area for outlines, in its units. */
const MARGIN = 2;

interface Kept {
  surface: CanvasRenderingContext2D;
  scale: number;
  /** Where in the picture the area's corner lies, pixels. */
  x: number;
  y: number;
  a: unknown;
  b: unknown;
  c: unknown;
}

/** By painter. A change of layout empties it. */
export const KEPT = new Map<() => void, Kept>();

const lettering = { language: '', mph: false, fontScale: 0, fontThere: false };

function dropIfLetteringChanged(): void {
  const { language, mph, fontScale, fontThere } = lettering;
  if (language === i18n.LANG && mph === i18n.SPD_MPH && fontScale === shell.FONT_K && fontThere === FONT_RDY.ok) return;
  Object.assign(lettering, { language: i18n.LANG, mph: i18n.SPD_MPH, fontScale: shell.FONT_K, fontThere: FONT_RDY.ok });
  KEPT.clear();
}

function blankSurface(old: CanvasRenderingContext2D | undefined, w: number, h: number): CanvasRenderingContext2D {
  if (old?.canvas.width !== w || old.canvas.height !== h) return newSurface(w, h);
  old.clearRect(0, 0, w, h);
  return old;
}

/** The corner keeps its place within its pixel, so that the copy lies exactly where the drawing would. */
function repaint(area: Rect, paint: () => void, scale: number, left: number, top: number) {
  const margin = Math.ceil(MARGIN * scale);
  const x = margin + left - Math.floor(left);
  const y = margin + top - Math.floor(top);
  const w = Math.ceil(x + area.w * scale) + margin;
  const h = Math.ceil(y + area.h * scale) + margin;
  const surface = blankSurface(KEPT.get(paint)?.surface, w, h);
  surface.save();
  surface.setTransform(scale, 0, 0, scale, x - area.x * scale, y - area.y * scale);
  withContext(surface, paint);
  surface.restore();
  return { surface, scale, x, y };
}

/** Its arguments must name all that the picture depends on besides layout, language and units. */
type Drawer = (a?: unknown, b?: unknown, c?: unknown) => void;

/** Copies a picture for a context of this `scale` whose origin is the pixel (x, y), painting it anew if need be. */
function copyKept(
  area: Rect,
  paint: () => void,
  scale: number,
  x: number,
  y: number,
  a: unknown,
  b: unknown,
  c: unknown,
): void {
  const { ctx } = shell;
  const left = x + area.x * scale;
  const top = y + area.y * scale;
  dropIfLetteringChanged();
  let kept = KEPT.get(paint);
  if (kept?.scale !== scale || kept.a !== a || kept.b !== b || kept.c !== c) {
    kept = { ...repaint(area, paint, scale, left, top), a, b, c };
    KEPT.set(paint, kept);
  }
  ctx.resetTransform();
  ctx.drawImage(kept.surface.canvas, Math.round(left - kept.x), Math.round(top - kept.y));
  ctx.setTransform(scale, 0, 0, scale, x, y);
}

/** Makes the drawer of what `paint` draws inside `area`, on a fresh context. It paints anew when an argument changes. */
export function keptPicture(area: Rect, paint: () => void): Drawer {
  return (a, b, c) => {
    const { a: scale, b: skew, d: scaleY, e: x, f: y } = shell.ctx.getTransform();
    if (skew === 0 && scale === scaleY) copyKept(area, paint, scale, x, y, a, b, c);
    else paint();
  };
}

/** The same for a picture that is only drawn in the screen's own units, which spares asking for the transform. */
export function screenPicture(area: Rect, paint: () => void): Drawer {
  return (a, b, c) => copyKept(area, paint, shell.RSD, 0, 0, a, b, c);
}

/** Shows only a rectangle of a picture, on a context at the screen's scale. The cut lies on whole pixels, where it is cheap. */
export function drawPartOf(drawPicture: () => void, x: number, y: number, w: number, h: number): void {
  const { ctx, RSD } = shell;
  ctx.save();
  ctx.beginPath();
  ctx.rect(Math.floor(x * RSD) / RSD, Math.floor(y * RSD) / RSD, Math.ceil(w * RSD) / RSD, Math.ceil(h * RSD) / RSD);
  ctx.clip();
  drawPicture();
  ctx.restore();
}
