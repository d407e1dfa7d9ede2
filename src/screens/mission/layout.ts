/** Where things lie on the daily mission's screen. All but the top row is narrowed with a narrow screen. */

import type { Rect } from '../../core/geometry';
import { shell } from '../../shell/state';

const GOREV_LW = 960;

function layOut(DW: number) {
  const width = Math.min(GOREV_LW, DW);
  const left = Math.floor((DW - width) / 2);
  const scale = width / GOREV_LW;
  const at = (x: number, y: number, w: number, h: number): Rect => ({
    x: Math.round(left + x * scale),
    y,
    w: Math.round(w * scale),
    h,
  });
  return {
    DW,
    /** The top row: the way back, the title, and the balance with the countdown. */
    back: { x: 24, y: 16, w: 128, h: 56 },
    baslik: { x: 176, y: 16, w: 464, h: 56 },
    sayac: { x: DW - 280, y: 16, w: 256, h: 56 },
    /** The status panel, with today's mission and the entries. */
    panel: at(24, 88, 912, 140),
    kimlik: at(40, 100, 512, 116),
    odul: at(576, 100, 344, 116),
    /** The how-to panel, with its header, steps and note. */
    nasil: at(24, 244, 912, 176),
    acBaslik: at(40, 256, 880, 24),
    adim: [at(40, 296, 272, 76), at(328, 296, 288, 76), at(632, 296, 288, 76)],
    not: at(40, 384, 880, 24),
    /** The description and the main button; or the difficulties with their header. */
    aciklama: at(24, 444, 576, 72),
    tek: at(616, 444, 320, 72),
    sevBas: at(32, 424, 400, 20),
    sevB: [at(24, 448, 444, 68), at(492, 448, 444, 68)],
    /** The result, and the question whether to abandon a run. */
    sonuc: at(200, 70, 560, 400),
    terk: at(230, 150, 500, 240),
  };
}

let layout: ReturnType<typeof layOut> | null = null;

export function gorevGeo() {
  if (layout?.DW !== shell.DW) layout = layOut(shell.DW);
  return layout;
}

/** The result's buttons: continue, and the one on the right, which a narrow screen shortens to keep them apart. */
export function gorevSonucGeo(): { devam: Rect; sag: Rect } {
  const { x, y, w, h } = gorevGeo().sonuc;
  const row = { y: y + h - 72, h: 52 };
  const rightWidth = Math.min(260, w - 272);
  return { devam: { ...row, x: x + 20, w: 220 }, sag: { ...row, x: x + w - 20 - rightWidth, w: rightWidth } };
}

/** The question's no and yes. */
export function gorevTerkGeo(): { hayir: Rect; evet: Rect } {
  const { x, y, w, h } = gorevGeo().terk;
  const button = { y: y + h - 68, w: Math.floor((w - 60) / 2), h: 48 };
  return { hayir: { ...button, x: x + 20 }, evet: { ...button, x: x + 40 + button.w } };
}
