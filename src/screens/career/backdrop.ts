/** What lies behind the career screen's two views. */

import { hexA } from '../../core/color';
import { keptGradient } from '../../render/bake';
import { box, radialGradient, verticalGradient } from '../../render/paint';
import { shell } from '../../shell/state';
import type { Sticker } from '../carPark/sticker';
import { sticker } from '../carPark/sticker';
import { karGorselHazir, karGorselResim } from './chapterArt';
import { HUE } from './colours';
import { listedChapter } from './navigation';
import { LVW } from './state';

const BANNER_H = 300;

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

export function drawCareerBackdrop(): void {
  const { DW, DH } = shell;
  const { key } = listedChapter();
  box(LVW.gor === 'kart' ? spotlight() : HUE.night, 0, 0, DW, DH);
  if (LVW.gor === 'kart' || !karGorselHazir(key)) return;
  if (banner?.key !== key || banner.w !== DW) banner = { key, w: DW, draw: bannerSticker(key, DW) };
  banner.draw(0, 0);
}
