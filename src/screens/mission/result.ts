/** The overlay with the last run's result (sonuç) and its reward. */

import { inRect, type Point, type Rect } from '../../core/geometry';
import { fmtMoney } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { gorevReklam2x } from '../../missions/daily/doubling';
import { GOREV_TAM_HAK } from '../../missions/daily/replies';
import { gorevBaslat } from '../../missions/daily/start';
import { gorevCoin } from '../../missions/daily/text';
import type { ResultView, Verdict } from '../../missions/daily/types';
import { GOREV } from '../../missions/state';
import { write } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { gorevGeo, gorevSonucGeo } from './layout';
import { gorevSagBtn, gorevSonucOzet, isWon, type Line, resultTitle, rewardValue, statusLine } from './resultTexts';
import { GOREV_PAL, gorevAyirici, gorevBtn, gorevPanelZemin } from './widgets';

/**
 * Shows how the last run ended and lets the player close the result, double the reward or play
 * again. gorevSonucCiz paints from a ResultView, whose wording and colours come from resultTexts.
 * Both drawing and tapping ask gorevSonucGeo for the places and gorevSagBtn for what the right
 * button is, so a change to that choice reaches both. The overlay lasts as long as GOREV.sonuc is
 * set.
 */
const { vurgu, metin, yardim, coin, hazir, hata } = GOREV_PAL;
const MARGIN = 20;

function drawRow(name: string, [value, colour]: Line, top: number): void {
  const { x, y, w } = gorevGeo().sonuc;
  write(name, x + MARGIN, y + top, font(18), metin);
  write(value, x + w - MARGIN, y + top, boldFont(18), colour, 'right');
}

function gorevKatlaBtn(r: Rect, { carpan, odul, reklam_ek }: Verdict): void {
  // The fixed 2× label covers multipliers up to 2 and runs without a reward; otherwise the button
  // is drawn blank and gets two lines of its own.
  const plain = carpan <= 2 || odul <= 0;
  gorevBtn(r, plain ? _L('📺 REKLAMLA 2×') : '', coin);
  if (plain) return;
  const middle = r.x + r.w / 2;
  // A non-zero reklam_ek is taken as the extra amount; otherwise it is worked out. With odul 800
  // and carpan 3 that gives 800 + 800 * 2 = 2400.
  const total = odul + (reklam_ek || odul * (carpan - 1));
  write(_L('📺 REKLAMLA ×{k}').replace('{k}', `${carpan}`), middle, r.y + 17, boldFont(14), coin, 'center', r.w - 16);
  write(`→ ${gorevCoin(total)}`, middle, r.y + 37, boldFont(16), coin, 'center', r.w - 16);
}

function drawButtons(view: ResultView): void {
  const { devam, sag } = gorevSonucGeo();
  const right = gorevSagBtn(view);
  gorevBtn(devam, _L('DEVAM ET'), vurgu, { birincil: true });
  if (right === 'katla' && view.y) gorevKatlaBtn(sag, view.y);
  if (right === 'tekrar') gorevBtn(sag, `🔁 ${_L('TEKRAR')}`, hazir, { aktif: !GOREV.bIstek && GOREV.d?.on === 1 });
}

export function gorevSonucCiz(view: ResultView): void {
  const r = gorevGeo().sonuc;
  const [x, w] = [r.x + MARGIN, r.w - 2 * MARGIN];
  const { y: verdict, y2 } = view;
  gorevPanelZemin(r, 16, isWon(view) ? vurgu : hata);
  write(resultTitle(view), x, r.y + 32, boldFont(22), isWon(view) ? metin : hata, 'left', w);
  write(gorevSonucOzet(view.res), x, r.y + 56, font(12), yardim, 'left', w);
  gorevAyirici(x, r.y + 72, w);

  drawRow(verdict?.tip === 'tekrar' ? _L('Tekrar ödülü') : _L('Görev ödülü'), rewardValue(view), 104);
  // A bonus already granted keeps its row even if the current status no longer offers ads.
  if (y2 || GOREV.d?.reklam_on)
    drawRow(_L('Reklam bonusu'), y2 ? [`🪙 +${fmtMoney(y2.odul2x)}`, coin] : ['—', yardim], 140);
  gorevAyirici(x, r.y + 164, w);

  const [status, colour] = statusLine(view);
  write(status, x, r.y + 196, y2 ? boldFont(16) : font(16), colour, 'left', w);
  // Zero entries left is still worth telling, so only null hides the line.
  if (verdict && verdict.hak_kalan !== null)
    write(`${_L('Tam ödüllü giriş: ')}${verdict.hak_kalan}/${GOREV_TAM_HAK}`, x, r.y + 226, font(13), yardim);
  drawButtons(view);
}

/** Closes the overlay, unless an ad is playing. */
export function closeResult(view: ResultView): boolean {
  if (view.ad === 'izleniyor') return false;
  GOREV.sonuc = null;
  return true;
}

export function tapResult(view: ResultView, at: Point): void {
  const { devam, sag } = gorevSonucGeo();
  // This is false for a tap elsewhere, and null when the right side has no button; neither matches
  // a branch below.
  const right = inRect(at, sag) && gorevSagBtn(view);
  if (inRect(at, devam)) closeResult(view);
  else if (right === 'katla') gorevReklam2x();
  else if (right === 'tekrar' && !GOREV.bIstek) {
    // This cannot be refused here: gorevSagBtn does not answer 'tekrar' while an ad is playing.
    // The new run takes the difficulty of the one just ended.
    closeResult(view);
    void gorevBaslat(undefined, view.res.sev);
  }
}
