/** Profile pictures: the player's choice, and how anybody's is drawn. */

import { hexA } from '../core/color';
import { fieldsOf, own, wholeFrom } from '../core/json';
import { TAU } from '../core/math';
import { KIMLIK_ROL } from '../shell/build';
import { cache } from '../shell/cache';
import { framedDisc } from '../shell/draw/panels';
import { write } from '../shell/draw/text';
import { font } from '../shell/fonts';
import { INK } from '../shell/palette';
import { shownPicture } from '../shell/shownPicture';
import { shell } from '../shell/state';
import { getS } from '../shell/storage';
import { newSurface } from '../shell/surface';
import { cardSprites } from '../shell/uiSprites';
import { AVATARS, type Avatar, type AvatarAtlas } from './avatars.data';
import { AVA } from './state';

/** The side of a picture in an atlas, px. */
export const AVA_CELL = 192;

/** Pictures in a row of an atlas. */
export const AVA_COLS = 8;

/** The picture of each atlas. */
const AVA_IMG: Record<AvatarAtlas, string> = {
  n: 'ava_normal',
  r: 'ava_ranked',
  o: 'ava_honorary',
  legacy: 'ava_legacy',
};

const STAFF_BADGES = {
  dev: { t: '👑 Developer', c: '#ffd166' },
  gm: { t: '🛡 Game Master', c: '#ff8a5c' },
  tester: { t: '🧪 Tester', c: '#4ecdc4' },
};

/** An account's staff badge, text and colour ("kimlik rolü": identity role). */
export const kimlikRol = (uid: string): { t: string; c: string } | undefined => own(STAFF_BADGES, own(KIMLIK_ROL, uid));

/** Any stored or received value as an index of `AVATARS`. */
export function avaIdx(value: unknown): number {
  const index = wholeFrom(value);
  return index > 0 && index < AVATARS.length ? index : 0;
}

export function loadAvatar(): void {
  AVA.i = avaIdx(fieldsOf(getS('zq_ava')).i);
}

/** An atlas, once it can be drawn. */
const avaImg = (key: AvatarAtlas) => shownPicture(AVA_IMG[key]);

/** The player's own picture, cut out of its atlas: the menu shows it as soon as a drive ends. */
const OWN = cache<Avatar, HTMLCanvasElement>({ scope: 'lasting', limit: 1 });

function cutOut(atlas: CanvasImageSource, left: number, top: number): HTMLCanvasElement {
  const surface = newSurface(AVA_CELL, AVA_CELL);
  surface.drawImage(atlas, -left, -top);
  return surface.canvas;
}

/** More than the picker shows at once. */
const MOST_CIRCLES = 80;
const copyCircle = cardSprites(MOST_CIRCLES, 5);

/** Draws a picture's circle with its ring; false until it has come. */
function drawPicture(avatar: Avatar, x: number, y: number, r: number, ring: string, ringWidth: number): boolean {
  const own = OWN.get(avatar);
  const picture = own ?? avaImg(avatar.g);
  if (!picture) return false;
  const left = own ? 0 : (avatar.k % AVA_COLS) * AVA_CELL;
  const top = own ? 0 : Math.floor(avatar.k / AVA_COLS) * AVA_CELL;
  if (!own && avatar === AVATARS[AVA.i]) OWN.set(avatar, cutOut(picture, left, top));
  copyCircle(`${avatar.g}|${avatar.k}|${ring}`, { x: x - r, y: y - r, w: 2 * r, h: 2 * r }, () => {
    const { ctx } = shell;
    ctx.save();
    ctx.beginPath();
    ctx.arc(x, y, r, 0, TAU);
    ctx.clip();
    ctx.drawImage(picture, left, top, AVA_CELL, AVA_CELL, x - r, y - r, 2 * r, 2 * r);
    ctx.restore();
    if (ring) framedDisc(x, y, r, '', ring, ringWidth);
  });
  return true;
}

/** A picture as a circle of radius `r`, perhaps in a ring of that colour; `dim` shows it locked. */
export function drawAvatar(x: number, y: number, r: number, index: unknown, ring = '', dim = false): void {
  const { ctx } = shell;
  const avatar = AVATARS[avaIdx(index)];
  const ringWidth = Math.max(1.5, 0.13 * r);
  const opacity = ctx.globalAlpha;
  if (dim) ctx.globalAlpha = 0.3;
  if (!drawPicture(avatar, x, y, r, ring, ringWidth)) {
    framedDisc(x, y, r, 'rgba(11,15,22,0.94)');
    framedDisc(x, y, r, hexA(avatar.c, 0.16), ring || avatar.c, ringWidth);
    write(avatar.e, x, y + 0.06 * r, font(Math.round(1.25 * r)), INK.white, 'center');
  }
  if (dim) {
    ctx.globalAlpha = 1;
    write('🔒', x, y + 0.05 * r, font(Math.round(0.9 * r)), INK.white, 'center');
  }
  ctx.globalAlpha = opacity;
}
