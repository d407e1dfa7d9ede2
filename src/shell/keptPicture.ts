/** Parts of the race screen that seldom change are painted once, and from then on copied onto whole pixels. */
import { monoNow } from '../core/clock';
import type { Rect } from '../core/geometry';
import { i18n } from '../i18n/state';
import { paintNow } from './paintNow';
import { type Picture, PictureCache, paintOnto } from './pictures';
import { FONT_RDY, shell } from './state';

/** Room around the area for outlines, in its units. */
const MARGIN = 2;

type Painter = () => void;
/** One that would take a slow device longer than a frame comes in parts, which a hidden drawing paints one after another. */
type Painters = Painter | readonly Painter[];

/** By painter, or the first of several. A change of layout empties it. */
export const KEPT = new PictureCache<Painter>({ scope: 'view' });
/** How many of its painters a picture still lacks. */
const lacking = new WeakMap<Picture, number>();

const lettering = { language: '', mph: false, fontScale: 0, fontThere: false };

function dropIfLetteringChanged(): void {
  const { language, mph, fontScale, fontThere } = lettering;
  if (language === i18n.LANG && mph === i18n.SPD_MPH && fontScale === shell.FONT_K && fontThere === FONT_RDY.ok) return;
  Object.assign(lettering, { language: i18n.LANG, mph: i18n.SPD_MPH, fontScale: shell.FONT_K, fontThere: FONT_RDY.ok });
  KEPT.clear();
}

/** The corner keeps its place within its pixel, so that the copy lies exactly where the drawing would. */
function frameAt(area: Rect, scale: number, left: number, top: number) {
  const margin = Math.ceil(MARGIN * scale);
  const x = margin + left - Math.floor(left);
  const y = margin + top - Math.floor(top);
  const w = Math.ceil(x + area.w * scale) + margin;
  const h = Math.ceil(y + area.h * scale) + margin;
  return { x: x - area.x * scale, y: y - area.y * scale, w, h, scale };
}

/** Its arguments must name all that the picture depends on besides layout, language and units. */
type Drawer = (a?: unknown, b?: unknown, c?: unknown) => void;

/** Until when a drawing that is hidden may paint anew (monotonic ms), and whether it has painted or left out any. */
const hidden = { until: Infinity, paints: false, lacks: false, parts: 0 };

/**
 * Draws what another picture will cover, and stops painting new pictures after `ms`. Tells whether it had them all: if
 * not, the next time goes on from there.
 */
export function drawHidden(draw: () => void, ms: number): boolean {
  Object.assign(hidden, { until: monoNow() + ms, paints: false, lacks: false, parts: 0 });
  try {
    draw();
  } finally {
    hidden.until = Infinity;
  }
  return !hidden.lacks;
}

export const drawingHidden = (): boolean => hidden.until < Infinity;
/** Never for what is painted into another picture, which would lack it for good. */
const mayLack = (): boolean => drawingHidden() && shell.ctx.canvas === shell.cv;

/** The same for a picture that a job is making anyway: it is left out of every hidden drawing. */
export function leftForLater(): boolean {
  if (!mayLack()) return false;
  hidden.lacks = true;
  return true;
}

/** Whether a new picture is to be left out, since the time of a hidden drawing is over. */
export function leftOut(): boolean {
  if (!mayLack()) return false;
  // One is always painted: on a slow device the time may be over before the first.
  const out = hidden.paints && monoNow() > hidden.until;
  hidden.paints = true;
  hidden.lacks ||= out;
  return out;
}

/** So long a frame of a drive makes new pictures that something else can stand for, from the first of them on, ms. */
const STAND_IN_MS = 3;
const making = { frame: -1, until: 0 };

/** Whether such a picture is left to the next frame, since this one has made others. */
export function standsIn(): boolean {
  // What is painted into another picture would keep the stand-in for good.
  if (shell.SCREEN !== 'game' || drawingHidden() || shell.ctx.canvas !== shell.cv) return false;
  if (making.frame === shell.last) return monoNow() > making.until;
  Object.assign(making, { frame: shell.last, until: monoNow() + STAND_IN_MS });
  return false;
}

/** Whether a hidden drawing ends here, since its time is over. Asked between the parts of a screen that is dear at first. */
export function stopsHere(): boolean {
  if (monoNow() <= hidden.until) return false;
  hidden.lacks = true;
  return true;
}

/** The parts of a screen that hidden drawings have done with, and what it is being prepared for. */
const ready = { parts: new Set<() => void>(), occasion: undefined as unknown };

/**
 * A hidden drawing of a screen that is dear even without new pictures, as the race is: each does some of the parts that
 * `drawPart` names, and leaves out those that an earlier one for the same occasion has done.
 */
export function drawPartsHidden(draw: () => void, ms: number, occasion: unknown): boolean {
  if (ready.occasion !== occasion) ready.parts.clear();
  ready.occasion = occasion;
  const complete = drawHidden(draw, ms);
  if (complete) ready.parts.clear();
  return complete;
}

/** Draws a part of a screen that can do without the others. */
export function drawPart(part: () => void): void {
  if (!mayLack()) {
    part();
    return;
  }
  // One is always drawn: on a slow device the time may be over before the first.
  if (ready.parts.has(part) || (hidden.parts > 0 && stopsHere())) return;
  const lackedBefore = hidden.lacks;
  hidden.lacks = false;
  part();
  if (!hidden.lacks) ready.parts.add(part);
  hidden.lacks ||= lackedBefore;
  hidden.parts++;
}

/** Whether a picture is whole, after as many of its painters as there is time for. */
function paintRest(picture: Picture, painters: readonly Painter[]): boolean {
  for (let left = lacking.get(picture) ?? 0; left > 0; left--) {
    if (leftOut()) return false;
    const surface = paintOnto(picture, painters[painters.length - left]);
    if (surface && drawingHidden()) paintNow(surface);
    lacking.set(picture, left - 1);
  }
  return true;
}

/** Copies a picture for a context of this `scale` whose origin is the pixel (x, y), painting it anew if need be. */
function copyKept(
  area: Rect,
  painters: readonly Painter[],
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
  const [first] = painters;
  let kept = KEPT.find(first, scale, a, b, c);
  if (!kept) {
    if (leftOut()) return;
    kept = KEPT.paint(first, frameAt(area, scale, left, top), first, a, b, c);
    lacking.set(kept, painters.length - 1);
  }
  if (painters.length > 1 && !paintRest(kept, painters)) return;
  ctx.resetTransform();
  ctx.drawImage(kept.cv, Math.round(x - kept.x), Math.round(y - kept.y));
  ctx.setTransform(scale, 0, 0, scale, x, y);
}

/** Makes the drawer of what `paint` draws inside `area`, on a fresh context. It paints anew when an argument changes. */
export function keptPicture(area: Rect, paint: Painter): Drawer {
  const painters = [paint];
  return (a, b, c) => {
    const { a: scale, b: skew, d: scaleY, e: x, f: y } = shell.ctx.getTransform();
    if (skew === 0 && scale === scaleY) copyKept(area, painters, scale, x, y, a, b, c);
    else paint();
  };
}

/** A kept picture that is only drawn in the screen's own units, which spares asking for the transform. */
export function screenPicture(area: Rect, paint: Painters): Drawer {
  const painters = typeof paint === 'function' ? [paint] : paint;
  return (a, b, c) => copyKept(area, painters, shell.RSD, 0, 0, a, b, c);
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
