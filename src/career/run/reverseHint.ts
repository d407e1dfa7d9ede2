/** When to show where reverse is, again and again, in the lesson about reversing. */

import { career, curChapterKey, holdRun, levelOver } from '../../drive/level';
import { modeHas } from '../../drive/mode';
import { S } from '../../vehicle/state';

/** Index of the training level that is being driven; -1 in any other run, and once its result is up. */
export function runningLesson(): number {
  return career.LEVEL && curChapterKey() === 'egitim' && !levelOver() ? career.LEVEL.idx : -1;
}

const LESSON = 6;

/** Seconds: the first showing, a later one, the gap between two, and that gap for one who drives the wrong way. */
const TIMES = { first: 8, again: 6, gap: 7, shortGap: 2 };

const WRONG_WAY_METRES = 3;

/** The hint of the run `ls`: its clock, the end of this showing or the last, the distance then, and reverse found. */
export const RGI = { ls: null as object | null, show: false, t: 0, until: 0, hideAt: 0, d0: 0, eng: false };

/** The lesson about reversing is being driven. */
export const rgiAktif = (): boolean => runningLesson() === LESSON && !modeHas('lesson');

function showFor(seconds: number): void {
  RGI.show = true;
  RGI.until = RGI.t + seconds;
  RGI.d0 = S.dist;
}

/** Times the hint that points to reverse gear. */
export function rgiTick(dt: number): void {
  if (!rgiAktif()) {
    RGI.show = false;
    return;
  }
  if (RGI.ls !== holdRun()) {
    Object.assign(RGI, { ls: holdRun(), t: 0, hideAt: 0, eng: false });
    showFor(TIMES.first);
  }
  RGI.t += dt;
  RGI.eng ||= S.gear === 'R';
  if (RGI.show && (RGI.eng || RGI.t >= RGI.until)) {
    RGI.show = false;
    RGI.hideAt = RGI.t;
  }
  const gap = S.dist - RGI.d0 >= WRONG_WAY_METRES ? TIMES.shortGap : TIMES.gap;
  if (!RGI.show && !RGI.eng && RGI.t - RGI.hideAt >= gap) showFor(TIMES.again);
}
