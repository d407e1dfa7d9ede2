/** The screen of the daily mission. It keeps nothing: all that it shows is the service's record. */

import { inRect, type Point } from '../../core/geometry';
import { GOREV_SEVLER } from '../../missions/chase/difficulty';
import { gorevGecisIptal } from '../../missions/daily/gates';
import { gorevKuyrukTick } from '../../missions/daily/queue';
import { gorevBaslat } from '../../missions/daily/start';
import { gorevDurumOto } from '../../missions/daily/status';
import { GOREV } from '../../missions/state';
import { slab, veil } from '../../shell/draw/panels';
import { widthOf, write } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { navBack } from '../../shell/navigation';
import type { Screen } from '../../shell/screen';
import { shell } from '../../shell/state';
import { screenBg } from '../../shell/widgets/buttons';
import { drawMoneyGem } from '../../shop/gemsDrawing';
import { closeQuestion, gorevTerkCiz, tapQuestion } from './abandon';
import { gorevGeo } from './layout';
import { gorevAnaCiz } from './main';
import { closeResult, gorevSonucCiz, tapResult } from './result';
import { gorevEylem, gorevVeri } from './today';
import { GOREV_PAL } from './widgets';

/**
 * Joins the parts of the daily mission into one Screen. Each frame paints the main view, then a
 * veil with the result or the question if one is open, then the balance and any toast. Taps and
 * the back action go to an open overlay before they reach the screen beneath. All state lives in
 * GOREV, which step keeps moving by polling the status and the queue and by running down the
 * toast's time.
 */
const TOAST_FADE = 0.4;

function drawToast(): void {
  const { ctx, DW, DH } = shell;
  const w = Math.min(DW - 30, widthOf(GOREV.msg, boldFont(14)) + 36);
  // The toast is opaque until its last 0.4 of time and then fades: at 0.1 left the alpha is 0.25.
  ctx.globalAlpha = Math.min(1, GOREV.msgT / TOAST_FADE);
  slab((DW - w) / 2, DH - 60, w, 36, 10, 'rgba(10,13,19,0.92)', GOREV_PAL.vurgu, 1.5);
  write(GOREV.msg, DW / 2, DH - 42, boldFont(14), GOREV_PAL.vurgu, 'center', w - 20);
  ctx.globalAlpha = 1;
}

function gorevBakiyeCiz(): void {
  const { x, y, w } = gorevGeo().sayac;
  drawMoneyGem(x + w, y + 12, 16);
}

function gorevCiz(): void {
  screenBg();
  gorevAnaCiz();
  if (GOREV.sonuc || GOREV.ov) veil('rgba(0,0,0,0.55)');
  if (GOREV.sonuc) gorevSonucCiz(GOREV.sonuc);
  else if (GOREV.ov) gorevTerkCiz();
  // Drawn after the veil, so the balance stays bright while an overlay is open.
  gorevBakiyeCiz();
  if (GOREV.msgT > 0) drawToast();
}

function tapToStart(at: Point): void {
  const { sevB, tek } = gorevGeo();
  const today = gorevVeri();
  if (today.sev) {
    const level = GOREV_SEVLER.find((_, i) => inRect(at, sevB[i]));
    // Compared with undefined, since a level may be 0 and would fail a plain truth test.
    if (level !== undefined) void gorevBaslat(undefined, level);
  } else if (inRect(at, tek)) gorevEylem(today).act?.();
}

function gorevTap(at: Point): void {
  if (GOREV.ov) tapQuestion(at);
  else if (GOREV.sonuc) tapResult(GOREV.sonuc, at);
  else if (inRect(at, gorevGeo().back)) {
    gorevGecisIptal();
    navBack();
  } else tapToStart(at);
}

function gorevBack(): boolean {
  gorevGecisIptal();
  if (GOREV.ov) return closeQuestion();
  // True tells the caller that an overlay was closed. The answer is false with nothing open, and
  // also while an ad is playing, when the result stays.
  return GOREV.sonuc !== null && closeResult(GOREV.sonuc);
}

function step(dt: number): void {
  gorevDurumOto();
  gorevKuyrukTick();
  GOREV.msgT = Math.max(0, GOREV.msgT - dt);
}

export const missionScreen: Screen = { step, draw: gorevCiz, tap: gorevTap, back: gorevBack };
