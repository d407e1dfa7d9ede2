/**
 * Parts of menus that mostly look the same from one frame to the next. A part is drawn as ever, but what it draws is only
 * noted: while that stays the same, a picture of it is copied onto whole pixels.
 */
import type { Rect } from '../core/geometry';
import { ask, isOnScreen, rehearsal } from './ask';
import { cache } from './cache';
import { WHOLE_SCREEN } from './canvas';
import { standAt } from './draw/shapes';
import { isTakingNotes, Notes } from './notes';
import { paintNow } from './paintNow';
import { LetteredPictures, type Picture } from './pictures';
import { shell } from './state';
import { hasPinnedBlur, pinShadowBlur } from './surface';

const MOST_PARTS = 40;
/** One that has changed in so many frames running is drawn without notes for so many. */
const RESTLESS = { after: 4, frames: 30 };

interface Part {
  notes: Notes;
  /** In how many frames running it has changed, and for how many more it is drawn without notes. */
  changes: number;
  rests: number;
}

/** Those of the open screen alone. */
const PARTS = cache<unknown, Part>({ scope: 'menus', limit: MOST_PARTS });
const PICTURES = new LetteredPictures<unknown>({ scope: 'menus', limit: MOST_PARTS });
let screen = shell.SCREEN;

/** Off, every part is drawn itself: so tests see all of its calls. */
export const STEADY = { on: true };

function partOf(key: unknown): Part {
  if (screen !== shell.SCREEN) {
    PARTS.clear();
    // The largest is painted over: to have such a canvas made anew takes longer than to paint it.
    PICTURES.drop((_, old) => old !== WHOLE_SCREEN);
    screen = shell.SCREEN;
  }
  return PARTS.use(key) ?? PARTS.keep(key, { notes: new Notes(), changes: 0, rests: 0 });
}

/** Notes what it draws, and tells whether a picture of that is likely to last: not if it has changed twice running. */
function noteIn(part: Part, draw: () => void): boolean {
  const wasCalm = part.changes === 0;
  const isSame = part.notes.take(draw);
  part.changes = isSame ? 0 : part.changes + 1;
  // Its next notes will differ from these, which says nothing: it must stay the same once before it has a picture again.
  if (part.changes > RESTLESS.after) Object.assign(part, { changes: 1, rests: RESTLESS.frames });
  return isSame || wasCalm;
}

/** The whole pixels that hold an area. */
function frameAround({ x, y, w, h }: Rect, scale: number) {
  const left = Math.floor(x * scale);
  const top = Math.floor(y * scale);
  return { x: -left, y: -top, w: Math.ceil((x + w) * scale) - left, h: Math.ceil((y + h) * scale) - top, scale };
}

function paint(key: unknown, area: Rect, notes: Notes): Picture {
  const frame = frameAround(area, shell.RSD);
  const isFlat = hasPinnedBlur(shell.ctx);
  const paintNotes = (surface: CanvasRenderingContext2D) => {
    pinShadowBlur(surface, isFlat);
    notes.draw(surface, frame.x, frame.y);
    pinShadowBlur(surface, false);
  };
  const painted = PICTURES.paint(key, frame, paintNotes, notes.version, isFlat);
  paintNow(painted.cv);
  return painted;
}

const newPicture = (key: unknown, area: Rect, notes: Notes) => ask(() => paint(key, area, notes), null);

/** The picture of what a part draws now, if it has one or is to have one. */
function pictureOf(key: unknown, area: Rect, part: Part, draw: () => void): Picture | null {
  const { notes } = part;
  const lasts = noteIn(part, draw);
  const known = PICTURES.find(key, shell.RSD, notes.version, hasPinnedBlur(shell.ctx));
  if (known) PICTURES.use(key);
  return known ?? (lasts ? newPicture(key, area, notes) : null);
}

function drawAt(x: number, y: number, draw: () => void): void {
  if (x === 0 && y === 0) draw();
  else {
    const surface = standAt(x, y);
    draw();
    surface.restore();
  }
}

/**
 * Draws a part that keeps within `area`, with its origin at (x, y), all in the screen's units. What fills the screen has
 * `WHOLE_SCREEN` for its key as well.
 */
export function drawSteady(key: unknown, area: Rect, draw: () => void, x = 0, y = 0): void {
  // A rehearsal makes what the part shows. Its picture may come later, and nobody waits for that.
  const part = STEADY.on && !rehearsal.on && !isTakingNotes() && isOnScreen() ? partOf(key) : null;
  const { ctx, RSD } = shell;
  const [left, top] = [Math.round(x * RSD), Math.round(y * RSD)];
  if (!part || part.rests > 0) {
    // On the same pixels as its picture, or it would twitch.
    drawAt(left / RSD, top / RSD, draw);
    if (part) part.rests--;
    return;
  }
  const picture = pictureOf(key, area, part, draw);
  if (picture) {
    ctx.resetTransform();
    ctx.drawImage(picture.cv, left - picture.x, top - picture.y);
    ctx.setTransform(RSD, 0, 0, RSD, 0, 0);
  } else {
    ctx.save();
    part.notes.draw(ctx, left, top);
    ctx.restore();
  }
}
