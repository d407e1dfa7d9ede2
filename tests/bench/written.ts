/**
 * In the page: where every text of a frame stands, also one that was written on another canvas first. `openGame` with
 * `watchTexts` has it from the start on. As it knows the clips, it also reports blurred shadows that are cast inside a round
 * one: some graphics drivers then erase everything around it.
 */
import { shell } from '../../src/shell/state';

/** Edges in pixels of its canvas, or in design units on the main one. */
interface Box {
  left: number;
  top: number;
  right: number;
  bottom: number;
}

/**
 * The box is that of the whole text, even where a clip or an edge cuts it; `lost` and `seen` tell
 * what came of it.
 */
export interface Written extends Box {
  text: string;
  /** Of the width that it needs, the share that it was given. */
  room: number;
  /** Of its width, the share that an edge or a picture's cut takes away. */
  lost: number;
  /** How much of it still shows under what was painted later, 0 to 1. */
  seen: number;
  /** It stands upright. */
  level: boolean;
}

/**
 * A clip is kept as the upright box around it. `round` says that its real outline may be smaller
 * than that box.
 */
interface Clip extends Box {
  round: boolean;
}

interface Pen {
  clip: Clip | null;
  saved: (Clip | null)[];
  /** What the path reaches, whether it is one upright rectangle, and whether that has round corners. */
  path: Box | null;
  plain: boolean;
  round: boolean;
}

type Context = CanvasRenderingContext2D;

/**
 * Weak keys, so that a canvas the game drops can go together with its list. Boxes in the lists are
 * in pixels of that canvas, with its transform already applied.
 */
const texts = new WeakMap<HTMLCanvasElement, Written[]>();
const pens = new WeakMap<HTMLCanvasElement, Pen>();
/**
 * The alpha of a gradient's faintest stop, filled in by the patched `addColorStop`.
 */
const gradients = new WeakMap<CanvasGradient, number>();
/** Nothing fainter hides what lies below. */
const VEIL = 0.25;
/**
 * A text counts as covered only when more than this share of its area is painted over. A fill over
 * 55 of its 100 pixels leaves `seen` as it was.
 */
const MOST_OF = 0.6;

/** The entry of a key, made at its first use. */
function kept<K extends object, V>(map: WeakMap<K, V>, key: K, make: () => V): V {
  let value = map.get(key);
  if (value === undefined) {
    value = make();
    map.set(key, value);
  }
  return value;
}

const penOf = (context: Context): Pen =>
  kept(pens, context.canvas, () => ({ clip: null, saved: [], path: null, plain: false, round: false }));
const textsOn = (canvas: HTMLCanvasElement): Written[] => kept(texts, canvas, () => []);

/**
 * Boxes that do not touch give an inverted one, with left beyond right or top beyond bottom.
 * `areaOf` makes that 0, and other users have to compare the edges themselves. Null for `b` sets
 * no limit.
 */
const meet = (a: Box, b: Box | null): Box =>
  b
    ? {
        left: Math.max(a.left, b.left),
        top: Math.max(a.top, b.top),
        right: Math.min(a.right, b.right),
        bottom: Math.min(a.bottom, b.bottom),
      }
    : a;
const areaOf = ({ left, top, right, bottom }: Box) => Math.max(0, right - left) * Math.max(0, bottom - top);

function placed(context: Context, { left, top, right, bottom }: Box): Box {
  const m = context.getTransform();
  // All four corners are needed: under a rotation any of them can be the outermost. The result is
  // the upright box around the turned one, and a negative width or height comes out in the right
  // order too.
  const corners = [
    [left, top],
    [right, top],
    [left, bottom],
    [right, bottom],
  ].map(([x, y]) => [m.a * x + m.c * y + m.e, m.b * x + m.d * y + m.f]);
  const [xs, ys] = [corners.map(([x]) => x), corners.map(([, y]) => y)];
  return { left: Math.min(...xs), top: Math.min(...ys), right: Math.max(...xs), bottom: Math.max(...ys) };
}

function cover(context: Context, area: Box, strength: number): void {
  if (strength < VEIL) return;
  const list = texts.get(context.canvas);
  if (!list?.length) return;
  const painted = meet(area, penOf(context).clip);
  // Layers multiply: two veils of 0.5 leave a text at 0.25. The clip was applied first, so paint
  // that falls outside it hides nothing.
  for (const text of list) if (areaOf(meet(text, painted)) > MOST_OF * areaOf(text)) text.seen *= 1 - strength;
  // Only paint that is practically opaque clears out the list, and it then also drops texts that
  // were never visible, such as those written outside the clip. The list is replaced here, so one
  // fetched before this call may be stale.
  if (strength > 0.99)
    texts.set(
      context.canvas,
      list.filter(({ seen }) => seen > 0.01),
    );
}

/** How much a fill hides. */
function strengthOf({ fillStyle, globalAlpha, globalCompositeOperation }: Context): number {
  // With any other blending, what lies below may still show, so it counts as hiding nothing.
  if (globalCompositeOperation !== 'source-over') return 0;
  if (typeof fillStyle !== 'string') {
    // A gradient hides as much as its faintest stop: one that runs from 1 to 0.4 counts as 0.4. A
    // pattern counts as 0.
    return globalAlpha * (fillStyle instanceof CanvasGradient ? (gradients.get(fillStyle) ?? 0) : 0);
  }
  // The canvas gives an opaque colour back as #rrggbb and a translucent one as rgba(), so no match
  // means an alpha of 1.
  const alpha = /^rgba\(.*, *([\d.]+)\)$/.exec(fillStyle);
  return globalAlpha * (alpha ? Number(alpha[1]) : 1);
}

function write(context: Context, text: string, x: number, y: number, most = Infinity): void {
  if (!text.trim()) return;
  const size = context.measureText(text);
  // A text that needs 100 but may take 80 gets a room of 0.8, as the canvas squeezes it to fit.
  // Only its horizontal extent is scaled below, its height stays.
  const room = Math.min(1, most / size.width);
  const { a, b, c, d } = context.getTransform();
  const whole = placed(context, {
    left: x - size.actualBoundingBoxLeft * room,
    right: x + size.actualBoundingBoxRight * room,
    top: y - size.actualBoundingBoxAscent,
    bottom: y + size.actualBoundingBoxDescent,
  });
  const { canvas } = context;
  // A text from 0 to 100 on a canvas 75 wide has lost 0.25. Only the width counts for `lost`; a
  // text that is wholly above or below the visible part gets a `seen` of 0 instead.
  const shown = meet(whole, meet({ left: 0, top: 0, right: canvas.width, bottom: canvas.height }, penOf(context).clip));
  textsOn(canvas).push({
    ...whole,
    text,
    room,
    lost: 1 - Math.max(0, shown.right - shown.left) / (whole.right - whole.left),
    seen: shown.bottom <= shown.top ? 0 : context.globalAlpha * (strengthOf(context) > 0 ? 1 : 0.5),
    level: Math.abs(b) + Math.abs(c) < 0.02 * (Math.abs(a) + Math.abs(d)),
  });
}

/** Takes the texts of a picture along to where it is drawn. */
function carry(context: Context, source: HTMLCanvasElement, args: number[]): void {
  const { width, height } = source;
  // `drawImage` comes with a place, with a place and a size, or with a cut before both. Without
  // the source that makes 2, 4 or 8 numbers; the short forms take the whole picture.
  const [sx, sy, sw, sh, dx, dy, dw, dh] =
    args.length > 4 ? args : [0, 0, width, height, args[0], args[1], args[2] ?? width, args[3] ?? height];
  const cut = { left: sx, top: sy, right: sx + sw, bottom: sy + sh };
  const edge = meet(
    { left: 0, top: 0, right: context.canvas.width, bottom: context.canvas.height },
    penOf(context).clip,
  );
  const list = textsOn(context.canvas);
  for (const text of texts.get(source) ?? []) {
    const part = meet(text, cut);
    // A text is left behind if the cut misses it sideways or holds less than half its height, so
    // slivers of neighbouring lines do not come along.
    if (part.right <= part.left || part.bottom - part.top < (text.bottom - text.top) / 2) continue;
    // From the source's pixels to the target's: with a cut of 200 from 0, drawn 100 wide at 10,
    // the edge at 50 lands on 35. The target's transform comes after that.
    const at = (box: Box) =>
      placed(context, {
        left: dx + ((box.left - sx) * dw) / sw,
        right: dx + ((box.right - sx) * dw) / sw,
        top: dy + ((box.top - sy) * dh) / sh,
        bottom: dy + ((box.bottom - sy) * dh) / sh,
      });
    // `whole` is where the full text would stand, `shown` what remains after the cut and the
    // target's own edges; their widths give the loss.
    const [whole, shown] = [at(text), meet(at(part), edge)];
    const lost = 1 - Math.max(0, shown.right - shown.left) / (whole.right - whole.left);
    // The source keeps its entries, so a picture drawn twice brings its texts twice. The greater
    // loss counts, not the sum.
    list.push({
      ...text,
      ...whole,
      lost: Math.max(text.lost, lost),
      seen: shown.bottom <= shown.top ? 0 : text.seen * context.globalAlpha,
    });
  }
}

function reach(context: Context, x: number, y: number, more = 0): void {
  const pen = penOf(context);
  // Each point is transformed when it is added, as the canvas does it, so a later change of the
  // transform does not move the path.
  const point = placed(context, { left: x - more, top: y - more, right: x + more, bottom: y + more });
  pen.plain = false;
  pen.path = pen.path
    ? {
        left: Math.min(pen.path.left, point.left),
        top: Math.min(pen.path.top, point.top),
        right: Math.max(pen.path.right, point.right),
        bottom: Math.max(pen.path.bottom, point.bottom),
      }
    : point;
}

function reachRect(context: Context, x: number, y: number, w: number, h: number): void {
  const pen = penOf(context);
  // Has to be asked before `reach` fills the path, and `plain` set after it, as `reach` clears the
  // flag. A second rectangle in the same path makes it no longer plain.
  const first = !pen.path;
  reach(context, x, y);
  reach(context, x + w, y + h);
  pen.plain = first;
}

function noteShadow(context: Context): void {
  // The default shadow colour is fully transparent and ends in ', 0)', so it casts nothing.
  if (!penOf(context).clip?.round || context.shadowBlur === 0 || context.shadowColor.endsWith(', 0)')) return;
  console.error(new Error('a blurred shadow inside a round clip').stack);
}

function areaDrawn(args: number[]): Box {
  // The last four of the long form are the target. A picture drawn without a size gets an area of
  // 0 here, and so does not pass as a background.
  const [left, top, w = 0, h = 0] = args.length > 4 ? args.slice(4) : args;
  return { left, top, right: left + w, bottom: top + h };
}

/** What is noted of each call, before it is made. */
const NOTES: Record<string, (context: Context, ...args: never[]) => void> = {
  // Clips are replaced, not changed in place, so the stack can hold the same object.
  save: (context) => void penOf(context).saved.push(penOf(context).clip),
  restore(context) {
    const pen = penOf(context);
    pen.clip = pen.saved.pop() ?? null;
  },
  beginPath: (context) => void Object.assign(penOf(context), { path: null, plain: false, round: false }),
  moveTo: (context, x: number, y: number) => reach(context, x, y),
  lineTo: (context, x: number, y: number) => reach(context, x, y),
  arcTo: (context, x: number, y: number) => reach(context, x, y),
  quadraticCurveTo: (context, _x: number, _y: number, x: number, y: number) => reach(context, x, y),
  bezierCurveTo: (context, _a: number, _b: number, _c: number, _d: number, x: number, y: number) =>
    reach(context, x, y),
  arc: (context, x: number, y: number, radius: number) => reach(context, x, y, radius),
  // The larger radius goes both ways, so that the ellipse stays inside the box however it is
  // turned.
  ellipse: (context, x: number, y: number, rx: number, ry: number) => reach(context, x, y, Math.max(rx, ry)),
  rect: reachRect,
  roundRect(context, x: number, y: number, w: number, h: number, radius: number) {
    reachRect(context, x, y, w, h);
    penOf(context).round = radius !== 0;
  },
  clip(context, path?: unknown) {
    const pen = penOf(context);
    if (path instanceof Path2D || !pen.path) return;
    // Clips only narrow. Once round, a clip stays round for everything nested in it, until
    // `restore`.
    pen.clip = { ...meet(pen.path, pen.clip), round: !pen.plain || pen.round || pen.clip?.round === true };
  },
  fill(context, path?: unknown) {
    const { path: area, plain } = penOf(context);
    // Any other shape fills less than its box, and would seem to hide texts that still show beside
    // it.
    if (!(path instanceof Path2D) && area && plain) cover(context, area, strengthOf(context));
    noteShadow(context);
  },
  stroke: noteShadow,
  fillRect: (context, x: number, y: number, w: number, h: number) =>
    cover(context, placed(context, { left: x, top: y, right: x + w, bottom: y + h }), strengthOf(context)),
  // Clearing ignores the fill style and alpha, hence the full strength.
  clearRect: (context, x: number, y: number, w: number, h: number) =>
    cover(context, placed(context, { left: x, top: y, right: x + w, bottom: y + h }), 1),
  fillText: (context, text: string, x: number, y: number, most?: number) => write(context, String(text), x, y, most),
  drawImage(context, source: unknown, ...args: never[]) {
    const { width, height } = context.canvas;
    const area = placed(context, areaDrawn(args));
    // A picture over everything is a background.
    if (areaOf(meet(area, { left: 0, top: 0, right: width, bottom: height })) > 0.97 * width * height)
      cover(context, area, context.globalAlpha);
    // Has to follow `cover`, or a background picture would hide the very texts that it brings.
    if (source instanceof HTMLCanvasElement && texts.get(source)?.length) carry(context, source, args);
  },
};

/** From now on every canvas knows its texts. */
export function watchTexts(): void {
  const prototype = CanvasRenderingContext2D.prototype;
  for (const [name, note] of Object.entries(NOTES)) {
    const original: unknown = Reflect.get(prototype, name);
    // Skips a method that the browser does not have.
    if (typeof original !== 'function') continue;
    Reflect.set(prototype, name, function (this: Context, ...args: never[]) {
      // The note comes first, while the context still has the state that the call will use.
      note(this, ...args);
      return Reflect.apply(original, this, args);
    });
  }
  const { addColorStop } = CanvasGradient.prototype;
  CanvasGradient.prototype.addColorStop = function (offset, colour) {
    const alpha = /^rgba\(.*, *([\d.]+)\)$/.exec(colour);
    gradients.set(this, Math.min(gradients.get(this) ?? 1, alpha ? Number(alpha[1]) : 1));
    addColorStop.call(this, offset, colour);
  };
  // Setting either side empties a canvas and resets its context, even if the value is the same, so
  // its texts, clip and path go too.
  for (const side of ['width', 'height'] as const) {
    const known = Object.getOwnPropertyDescriptor(HTMLCanvasElement.prototype, side);
    if (!known?.set) continue;
    Object.defineProperty(HTMLCanvasElement.prototype, side, {
      ...known,
      set(this: HTMLCanvasElement, value: number) {
        known.set?.call(this, value);
        texts.delete(this);
        pens.delete(this);
      },
    });
  }
}

/**
 * The pen stays, so clips and saved states that are still in force keep counting for the next
 * frame.
 */
export const forgetTexts = (): boolean => texts.delete(shell.cv);

/** The texts on the main canvas since `forgetTexts`, in design units and in the order of writing. */
export function writtenTexts(): Written[] {
  const { cv, RS } = shell;
  // Only the edges are converted; the other values are shares and need no scale. The copies leave
  // the kept list untouched.
  return (texts.get(cv) ?? []).map((text) => ({
    ...text,
    left: text.left / RS,
    top: text.top / RS,
    right: text.right / RS,
    bottom: text.bottom / RS,
  }));
}
