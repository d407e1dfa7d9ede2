/** What lies behind the career screen's two views. */

import { hexA } from '../../core/color';
import { clamp01 } from '../../core/math';
import { CHAPTERS } from '../../drive/level';
import { drawBlur, outOfFocus, stretchBlur } from '../../render/outOfFocus';
import type { Sticker } from '../../render/sticker';
import { sticker } from '../../render/sticker';
import { onPicturesLost } from '../../shell/cache';
import { box, verticalGradient } from '../../shell/draw/shapes';
import { shell } from '../../shell/state';
import { S } from '../../vehicle/state';
import { karGorselHazir, karGorselResim } from './chapterArt';
import { HUE } from './colours';
import { karHareketAz } from './controls';
import { karSinir, listedChapter } from './navigation';
import { LVW } from './state';

const BANNER_H = 300;
const FADE_SECONDS = 0.35;

/** The list's banner, with the chapter and the width that it was made for. */
let banner: { key: string; w: number; draw: Sticker } | null = null;

/** The chapter's picture, sinking into the night. */
function bannerSticker(key: string, w: number): Sticker {
  const area = { x: 0, y: 0, w, h: BANNER_H };
  return sticker(area, (c) => {
    c.imageSmoothingQuality = 'high';
    karGorselResim(key, area, false);
    // Reaches full night at 288 of 300 units, so the banner's lower edge melts into the night that
    // drawBanner lays under it.
    const veil = verticalGradient(0, BANNER_H, [
      [0, hexA(HUE.night, 0.82)],
      [0.28, hexA(HUE.night, 0.62)],
      [0.6, hexA(HUE.night, 0.86)],
      [0.96, HUE.night],
    ]);
    box(veil, 0, 0, w + 1, BANNER_H + 1);
  });
}

/** Behind the cards: the mood of the chapter on which the carousel last came to rest, and the one that it fades over. */
const mood = { key: '', since: 0, blur: null as HTMLCanvasElement | null, before: null as HTMLCanvasElement | null };
// With the key cleared, drawMood makes a new blur as soon as the carousel rests and the picture is
// back.
onPicturesLost(() => Object.assign(mood, { key: '', blur: null, before: null }));

function drawMood(): void {
  const { ctx, DW, DH } = shell;
  const { key } = CHAPTERS[karSinir(LVW.hedef)];
  // Within a twentieth of a card counts as rest, so swiping past several chapters does not blur
  // each of them.
  const resting = Math.abs(LVW.p - LVW.hedef) < 0.05;
  // Until the picture is ready the old mood stays. `before` receives the old blur, because the new
  // object is complete before it is assigned.
  if (resting && mood.key !== key && karGorselHazir(key))
    Object.assign(mood, {
      key,
      since: S.time,
      before: mood.blur,
      blur: outOfFocus((area) => karGorselResim(key, area, false)),
    });

  // 0.07 s after the change this is 0.2; with reduced motion it is 1 at once.
  const shown = karHareketAz() ? 1 : clamp01((S.time - mood.since) / FADE_SECONDS);
  if (mood.blur && shown === 1) {
    drawBlur(mood.blur);
    return;
  }
  if (mood.before) drawBlur(mood.before);
  else box(HUE.night, 0, 0, DW, DH);
  // The old mood stays opaque below, so the screen does not darken midway through the fade.
  ctx.globalAlpha = shown;
  if (mood.blur) stretchBlur(mood.blur);
  ctx.globalAlpha = 1;
}

function drawBanner(): void {
  const { DW, DH } = shell;
  const { key } = listedChapter();
  box(HUE.night, 0, 0, DW, DH);
  // Returning here also keeps a banner without its picture from being stored.
  if (!karGorselHazir(key)) return;
  if (banner?.key !== key || banner.w !== DW) banner = { key, w: DW, draw: bannerSticker(key, DW) };
  banner.draw(0, 0);
}

export function drawCareerBackdrop(): void {
  if (LVW.gor === 'kart') drawMood();
  else drawBanner();
}
