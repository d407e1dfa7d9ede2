/** Widgets are painted once at device resolution, then copied onto whole pixels. */

import { monoNow } from '../core/clock';
import type { Rect } from '../core/geometry';
import { i18n } from '../i18n/state';
import { cache, onRelease } from './cache';
import { drawingHidden, leftOut } from './keptPicture';
import { shell } from './state';
import { freeSoon, newSurface, pinShadowBlur, withContext } from './surface';

const MOST_AREA = 160_000;
const MOST_MISSES_A_SECOND = 40;
/** A screen that opens bakes for so long in each frame, and draws its other widgets directly meanwhile, ms. */
const BAKING_PER_FRAME = 6;

/** `used` is the count of all uses at its last one. */
interface UiSprite {
  cv: HTMLCanvasElement;
  used: number;
}

/** The widgets that are kept as pictures. */
export const UISPR = {
  m: cache<string, UiSprite>({ scope: 'menus', free: ({ cv }) => freeSoon(cv) }),
  uses: 0,
  /** Room around a widget for its glow. */
  PAD: 24,
  max: 48,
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

/** The frame in which a sprite was last baked, by its time stamp, and when its first bake began. */
const baking = { frame: -1, since: 0 };

function hasTimeToBake(): boolean {
  if (drawingHidden()) return !leftOut();
  if (baking.frame !== shell.last) Object.assign(baking, { frame: shell.last, since: monoNow() });
  return monoNow() - baking.since < BAKING_PER_FRAME;
}

function bake(r: Rect, draw: () => void): UiSprite | undefined {
  const { RS } = shell;
  const { PAD } = UISPR;
  const c = newSurface(Math.ceil((r.w + 2 * PAD) * RS), Math.ceil((r.h + 2 * PAD) * RS));
  if (shell.GQUAL === 'lo') pinShadowBlur(c, true);
  c.setTransform(RS, 0, 0, RS, (PAD - r.x) * RS, (PAD - r.y) * RS);
  try {
    withContext(c, draw);
    return { cv: c.canvas, used: 0 };
  } catch {
    // The caller draws directly instead, and meets the error there if it stays.
    return undefined;
  }
}

/** What all sprites were painted for. */
const painted = { RS: 0, tier: '', language: '' };

function dropIfOutdated(): void {
  if (painted.RS === shell.RS && painted.tier === shell.GQUAL && painted.language === i18n.LANG) return;
  Object.assign(painted, { RS: shell.RS, tier: shell.GQUAL, language: i18n.LANG });
  uiSprClear();
}

function dropLeastUsed(): void {
  const [key] = [...UISPR.m].reduce((oldest, entry) => (entry[1].used < oldest[1].used ? entry : oldest));
  UISPR.m.delete(key);
}

function spriteOf(kind: string, r: Rect, argsKey: string, draw: () => void): HTMLCanvasElement | undefined {
  dropIfOutdated();
  if (!(r.w > 0 && r.h > 0) || r.w * r.h > MOST_AREA || UISPR.offScr === shell.SCREEN) return undefined;
  const key = `${kind}|${argsKey}|${Math.round(r.w)}x${Math.round(r.h)}`;
  const sprite = UISPR.m.get(key) ?? (hasTimeToBake() && !missStorm() ? bake(r, draw) : undefined);
  if (!sprite) return undefined;
  sprite.used = ++UISPR.uses;
  if (UISPR.m.set(key, sprite).size > UISPR.max) dropLeastUsed();
  return sprite.cv;
}

/**
 * Draws a widget from its sprite (true), or directly (false). `argsKey` must change whenever its look does.
 * Only for a context under the plain `RS` transform: not in scrolled or zoomed content.
 */
export function uiSpr(kind: string, r: Rect | null, argsKey: string, draw: () => void): boolean {
  const sprite = r && spriteOf(kind, r, argsKey, draw);
  if (!sprite) {
    if (!drawingHidden()) draw();
    return false;
  }
  const { ctx, RS } = shell;
  ctx.save();
  ctx.resetTransform();
  ctx.drawImage(sprite, Math.round((r.x - UISPR.PAD) * RS), Math.round((r.y - UISPR.PAD) * RS));
  ctx.restore();
  return true;
}
