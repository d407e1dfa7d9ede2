/** Widgets are painted once at device resolution, then copied onto whole pixels. */

import { monoNow } from '../core/clock';
import { grown, type Rect } from '../core/geometry';
import { attempt } from '../core/guard';
import { ask, isOnScreen } from './ask';
import { onRelease } from './cache';
import { checkKey, KEY_CHECK } from './keyCheck';
import { frameOf, LetteredPictures, type Picture } from './pictures';
import { shell } from './state';
import { pinShadowBlur } from './surface';

const MOST_AREA = 160_000;
const MOST_MISSES_A_SECOND = 40;
/** Room around a widget for its glow. */
const MARGIN = 24;

/** The widgets that are kept as pictures. */
export const UISPR = {
  m: new LetteredPictures<string>({ scope: 'menus', limit: 48 }),
  /** Misses in the second that began at `missT`. */
  miss: 0,
  missT: 0,
  /** The screen whose labels change too fast for baking to pay. */
  offScr: '',
};

export function uiSprClear(): void {
  UISPR.m.clear();
  UISPR.offScr = '';
}

onRelease('menus', uiSprClear);

function missStorm(): boolean {
  const now = monoNow();
  if (now - UISPR.missT > 1000) {
    UISPR.missT = now;
    UISPR.miss = 0;
  }
  if (++UISPR.miss <= MOST_MISSES_A_SECOND) return false;
  UISPR.offScr = shell.SCREEN;
  return true;
}

/** Low graphics have no glow. The canvas may serve another picture afterwards, which wants its shadows. */
export function paintWidget(surface: CanvasRenderingContext2D, draw: () => void): void {
  pinShadowBlur(surface, shell.GQUAL === 'lo');
  try {
    draw();
  } finally {
    pinShadowBlur(surface, false);
  }
}

/** In whole pixels: the widget's corner then lies between two, and its lines are as sharp as on the screen. */
const marginPixels = (margin: number): number => Math.ceil(margin * shell.RS);

/** Paints a widget with so much room around it. */
function paintSprite(store: typeof UISPR.m, key: string, r: Rect, margin: number, draw: () => void): Picture {
  const frame = frameOf(grown(r, marginPixels(margin) / shell.RS), shell.RS);
  return store.paint(key, frame, (surface) => paintWidget(surface, draw));
}

/** In place of a sprite: the widget is drawn itself. */
const DIRECTLY = 'directly';

function bake(key: string, r: Rect, draw: () => void) {
  if (missStorm()) return DIRECTLY;
  // Drawn directly, it meets its error again if that stays.
  return attempt<Picture | typeof DIRECTLY>(() => paintSprite(UISPR.m, key, r, MARGIN, draw), DIRECTLY);
}

const newSprite = (key: string, r: Rect, draw: () => void) => ask(() => bake(key, r, draw), DIRECTLY);

function spriteOf(kind: string, r: Rect, argsKey: string, draw: () => void) {
  if (!(r.w > 0 && r.h > 0) || r.w * r.h > MOST_AREA || UISPR.offScr === shell.SCREEN) return DIRECTLY;
  const key = `${kind}|${argsKey}|${Math.round(r.w)}x${Math.round(r.h)}`;
  const sprite = UISPR.m.find(key, shell.RS) ?? newSprite(key, r, draw);
  UISPR.m.use(key);
  return sprite;
}

const SCREEN_ORIGIN = { e: 0, f: 0 };

/** Puts a picture of `r`, with so much room around it, onto whole pixels of the screen or of another picture. */
export function copyAt(picture: HTMLCanvasElement, r: Rect, margin = 0): void {
  const { ctx, RS } = shell;
  const { e, f } = isOnScreen() ? SCREEN_ORIGIN : ctx.getTransform();
  const edge = marginPixels(margin);
  ctx.resetTransform();
  ctx.drawImage(picture, Math.round(e + r.x * RS) - edge, Math.round(f + r.y * RS) - edge);
  ctx.setTransform(RS, 0, 0, RS, e, f);
}

/**
 * Draws a widget from its sprite (true), or directly (false). `argsKey` must change whenever its look does.
 * Only for a context at the scale `RS`, and on the screen under the plain transform: not in scrolled or zoomed content.
 */
export function uiSpr(kind: string, r: Rect | null, argsKey: string, draw: () => void): boolean {
  const sprite = r ? spriteOf(kind, r, argsKey, draw) : DIRECTLY;
  if (sprite === DIRECTLY) draw();
  if (!r || !sprite || sprite === DIRECTLY) return false;
  if (KEY_CHECK.on) checkKey(sprite, `${kind}|${argsKey}`, draw);
  copyAt(sprite.cv, r, MARGIN);
  return true;
}

/**
 * For what comes by the dozen and may move, as the cards of a list: makes a drawer that keeps so many of them by their looks,
 * each with so much room around it. `look` must change whenever the look does, but not with the place.
 */
export function cardSprites(limit: number, margin: number): (look: string, r: Rect, draw: () => void) => void {
  const cards = new LetteredPictures<string>({ scope: 'menus', limit });
  return (look, r, draw) => {
    const key = `${look}|${Math.round(r.w)}x${Math.round(r.h)}`;
    const card = cards.find(key, shell.RS) ?? ask(() => paintSprite(cards, key, r, margin, draw));
    cards.use(key);
    if (!card) return;
    if (KEY_CHECK.on) checkKey(card, look, draw);
    copyAt(card.cv, r, margin);
  };
}
