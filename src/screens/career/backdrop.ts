/** What lies behind the career screen's two views. */

import { CHAPTERS } from '../../career/state';
import { hexA } from '../../core/color';
import { clamp01 } from '../../core/math';
import { bake, keptGradient } from '../../render/bake';
import type { Sticker } from '../../render/sticker';
import { sticker } from '../../render/sticker';
import { box, radialGradient, verticalGradient } from '../../shell/draw/shapes';
import { shell } from '../../shell/state';
import { S } from '../../vehicle/state';
import { karGorselHazir, karGorselResim } from './chapterArt';
import { HUE } from './colours';
import { karHareketAz } from './controls';
import { karSinir, listedChapter } from './navigation';
import { LVW } from './state';

const BANNER_H = 300;
const MOOD = {
  w: 192,
  h: 96,
  smears: [
    [1, 0],
    [0, 1],
    [-2, 0],
    [0, -2],
    [1, 1],
  ],
  veil: [
    [0, 'rgba(8,11,18,0.88)'],
    [0.22, 'rgba(8,11,18,0.62)'],
    [0.7, 'rgba(8,11,18,0.66)'],
    [1, 'rgba(8,11,18,0.94)'],
  ],
  fadeSeconds: 0.35,
} as const;

const spotlight = keptGradient('karspot', () =>
  radialGradient(shell.DW / 2, 250, 60, 0.62 * shell.DW, [
    [0, '#1c2c40'],
    [0.5, '#111926'],
    [1, HUE.night],
  ]),
);

/** The list's banner, with the chapter and the width that it was made for. */
let banner: { key: string; w: number; draw: Sticker } | null = null;

/** The chapter's picture, sinking into the night. */
function bannerSticker(key: string, w: number): Sticker {
  const area = { x: 0, y: 0, w, h: BANNER_H };
  return sticker(area, (c) => {
    c.imageSmoothingQuality = 'high';
    karGorselResim(key, area, false);
    const veil = verticalGradient(0, BANNER_H, [
      [0, hexA(HUE.night, 0.82)],
      [0.28, hexA(HUE.night, 0.62)],
      [0.6, hexA(HUE.night, 0.86)],
      [0.96, HUE.night],
    ]);
    box(veil, 0, 0, w + 1, BANNER_H + 1);
  });
}

/** The chapter's picture out of focus and sunk in the night, over the whole screen. */
function moodSticker(key: string): Sticker {
  const { DW, DH } = shell;
  return sticker({ x: 0, y: 0, w: DW, h: DH }, (c) => {
    // Shrunk, laid over itself slightly shifted, and stretched again: a blur that every browser can make.
    const area = { x: -2, y: -2, w: MOOD.w + 4, h: MOOD.h + 4 };
    const small = bake(MOOD.w, MOOD.h, 1, (s) => {
      s.imageSmoothingQuality = 'high';
      karGorselResim(key, area, false);
      s.globalAlpha = 0.5;
      for (const [dx, dy] of MOOD.smears) s.drawImage(s.canvas, dx, dy);
      s.globalAlpha = 1;
      box(verticalGradient(0, MOOD.h, MOOD.veil), 0, 0, MOOD.w, MOOD.h);
    });
    c.drawImage(small, 0, 0, DW + 1, DH + 1);
  });
}

/** Behind the cards: the mood of the chapter on which the carousel last came to rest, and the one that it fades over. */
const mood = { key: '', w: 0, since: 0, draw: null as Sticker | null, before: null as Sticker | null };

function drawMood(): void {
  const { ctx, DW, DH } = shell;
  const { key } = CHAPTERS[karSinir(LVW.hedef)];
  const resting = Math.abs(LVW.p - LVW.hedef) < 0.05;
  if (mood.w !== DW) Object.assign(mood, { key: '', w: DW, draw: null, before: null });
  if (resting && mood.key !== key && karGorselHazir(key))
    Object.assign(mood, { key, since: S.time, before: mood.draw, draw: moodSticker(key) });

  const shown = karHareketAz() ? 1 : clamp01((S.time - mood.since) / MOOD.fadeSeconds);
  if (shown === 1) mood.before = null;
  if (mood.before) mood.before(0, 0);
  else if (!mood.draw || shown < 1) box(spotlight(), 0, 0, DW, DH);
  ctx.globalAlpha = shown;
  mood.draw?.(0, 0);
  ctx.globalAlpha = 1;
}

function drawBanner(): void {
  const { DW, DH } = shell;
  const { key } = listedChapter();
  box(HUE.night, 0, 0, DW, DH);
  if (!karGorselHazir(key)) return;
  if (banner?.key !== key || banner.w !== DW) banner = { key, w: DW, draw: bannerSticker(key, DW) };
  banner.draw(0, 0);
}

export function drawCareerBackdrop(): void {
  if (LVW.gor === 'kart') drawMood();
  else drawBanner();
}
