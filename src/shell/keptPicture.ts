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

/**
 * Makes the drawer of what `paint` draws inside `area`, on a fresh context. The drawer's arguments must name all that
 * the picture depends on besides layout, language and units: it is painted anew when one of them changes.
 */
export function keptPicture(area: Rect, paint: () => void): (a?: unknown, b?: unknown, c?: unknown) => void {
  return (a, b, c) => {
    const { ctx } = shell;
    const view = ctx.getTransform();
    if (view.b !== 0 || view.a !== view.d) {
      paint();
      return;
    }
    const left = view.e + area.x * view.a;
    const top = view.f + area.y * view.a;
    dropIfLetteringChanged();
    let kept = KEPT.get(paint);
    if (kept?.scale !== view.a || kept.a !== a || kept.b !== b || kept.c !== c) {
      kept = { ...repaint(area, paint, view.a, left, top), a, b, c };
      KEPT.set(paint, kept);
    }
    ctx.resetTransform();
    ctx.drawImage(kept.surface.canvas, Math.round(left - kept.x), Math.round(top - kept.y));
    ctx.setTransform(view.a, 0, 0, view.d, view.e, view.f);
  };
}
