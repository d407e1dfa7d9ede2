/** Parts of the race screen that seldom change are painted once, and from then on copied onto whole pixels. */
import type { Rect } from '../core/geometry';
import { ask } from './ask';
import { checkKey, KEY_CHECK } from './keyCheck';
import { paintNow } from './paintNow';
import { LetteredPictures, type Picture, paintOnto } from './pictures';
import { shell } from './state';
import { paintWidget } from './uiSprites';

/** Room around the area for outlines, in its units. */
const MARGIN = 2;

type Painter = () => void;
/** One that would take a slow device longer than a frame comes in parts, which a rehearsal paints one after another. */
type Painters = Painter | readonly Painter[];

/** By painter, or the first of several. A change of layout empties it. */
export const KEPT = new LetteredPictures<Painter>({ scope: 'view' });
/** As large as the screen, and so only for the menu that is open: the next one's is painted on the same canvas. */
export const STILL = new LetteredPictures<Painter>({ scope: 'menus', limit: 1 });
/** How many of its painters a picture still lacks. */
const lacking = new WeakMap<Picture, number>();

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

/** Paints what a picture lacks, and tells whether it is whole. */
function paintRest(picture: Picture, painters: readonly Painter[]): boolean {
  for (let left = lacking.get(picture) ?? 0; left > 0; left--) {
    const painted = ask(() => paintOnto(picture, painters[painters.length - left]));
    if (!painted) return false;
    // Or all parts would be painted together in the end.
    paintNow(picture.cv);
    lacking.set(picture, left - 1);
  }
  return true;
}

function paintAnew(
  store: typeof KEPT,
  area: Rect,
  painters: readonly Painter[],
  scale: number,
  x: number,
  y: number,
  abc: Parameters<Drawer>,
) {
  const [first] = painters;
  const frame = frameAt(area, scale, x + area.x * scale, y + area.y * scale);
  return ask(() => {
    const kept = store.paint(first, frame, first, ...abc);
    lacking.set(kept, painters.length - 1);
    return kept;
  });
}

function checkKept(kept: Picture, painters: readonly Painter[], abc: Parameters<Drawer>): void {
  checkKey(kept, [painters[0].name, ...abc].join('|'), () => {
    for (const paint of painters) paint();
  });
}

/** Copies a picture for a context of this `scale` whose origin is the pixel (x, y), painting it anew if need be. */
function copyKept(
  store: typeof KEPT,
  area: Rect,
  painters: readonly Painter[],
  scale: number,
  x: number,
  y: number,
  a: unknown,
  b: unknown,
  c: unknown,
): void {
  const kept = store.find(painters[0], scale, a, b, c) ?? paintAnew(store, area, painters, scale, x, y, [a, b, c]);
  if (!kept || (painters.length > 1 && lacking.get(kept) && !paintRest(kept, painters))) return;
  if (KEY_CHECK.on) checkKept(kept, painters, [a, b, c]);
  const { ctx } = shell;
  ctx.resetTransform();
  ctx.drawImage(kept.cv, Math.round(x - kept.x), Math.round(y - kept.y));
  ctx.setTransform(scale, 0, 0, scale, x, y);
}

/** Makes the drawer of what `paint` draws inside `area`, on a fresh context. It paints anew when an argument changes. */
export function keptPicture(area: Rect, paint: Painter): Drawer {
  const painters = [paint];
  return (a, b, c) => {
    const { a: scale, b: skew, d: scaleY, e: x, f: y } = shell.ctx.getTransform();
    if (skew === 0 && scale === scaleY) copyKept(KEPT, area, painters, scale, x, y, a, b, c);
    else paint();
  };
}

/** A kept picture that is only drawn in the screen's own units, which spares asking for the transform. */
export function screenPicture(area: Rect, paint: Painters): Drawer {
  const painters = typeof paint === 'function' ? [paint] : paint;
  return (a, b, c) => copyKept(KEPT, area, painters, shell.RSD, 0, 0, a, b, c);
}

/** Makes the drawer of all that stands still on a menu, as one picture. Its arguments are those of `keptPicture`. */
export function stillLayer(...parts: Painter[]): Drawer {
  const painters = parts.map((part) => () => paintWidget(shell.ctx, part));
  return (a, b, c) => {
    const { DW, DH, RSD } = shell;
    copyKept(STILL, { x: 0, y: 0, w: DW, h: DH }, painters, RSD, 0, 0, a, b, c);
  };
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
