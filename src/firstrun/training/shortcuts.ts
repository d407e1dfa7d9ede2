/** The top bar's shortcuts: skipping the training, and trying again. */

import { CHAPTER_UNLOCK_N, progCnt, saveProg } from '../../career/progress/progress';
import { resetRun } from '../../career/run/reset';
import { runningLesson } from '../../career/run/reverseHint';
import { PROG } from '../../career/state';
import type { Rect } from '../../core/geometry';
import { clearLevel, levelOver } from '../../drive/level';
import { modeHas } from '../../drive/mode';
import { GHOST, MP } from '../../drive/racers';
import { _L } from '../../i18n/text';
import { YELLOW } from '../../render/hud/style';
import { BAR_PADR, UIM } from '../../shell/margins';
import { go } from '../../shell/navigation';
import { BAR_Y } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { showMsg } from '../../vehicle/message';

/** The lessons that skipping opens. */
const BASICS = 8;

/** Whether the top bar offers to skip the training. */
export function skipBtnOn(): boolean {
  return runningLesson() >= 0 && runningLesson() < BASICS && PROG.egitim < BASICS;
}

/** Skipped lessons are open, not won, and only wins open the city. */
function stillToWin(): string {
  const wins = CHAPTER_UNLOCK_N - progCnt('egitim');
  return wins > 0 ? _L(' Şehri açmak için {n} ders daha kazan.').replace('{n}', String(wins)) : '';
}

/** Opens the first lessons and leaves the training. */
export function skipTraining(): void {
  PROG.egitim = Math.max(PROG.egitim, BASICS);
  saveProg();
  resetRun();
  clearLevel();
  go('levels');
  showMsg(_L('Eğitim geçildi — ilk 8 bölüm açık! İstediğinde geri dönebilirsin.') + stillToWin(), YELLOW, 3.5);
}

/** Whether the top bar offers to try again, and where. */
export function retryBtnOn(): boolean {
  return !(modeHas('noRetry') || MP.active || GHOST.on || levelOver());
}

const RETRY_BTN: Rect = { x: 0, y: BAR_Y + 3, w: 74, h: 30 };

export function retryBtn(): Rect {
  RETRY_BTN.x = shell.DW - (skipBtnOn() ? 250 : 158) - (BAR_PADR - UIM);
  return RETRY_BTN;
}
