/** Converts training progress from the lesson numbers of an older, longer course. */

import { lsGet, lsSet } from '../../shell/storage';
import { DONE, PROG } from '../state';
import { progressLost, progSeq, saveDone, saveProg } from './progress';

const LESSONS = 13;
/** Old index → present index; the other old lessons are gone. */
const EGITIM_MAP: Record<number, number | undefined> = {
  0: 0,
  1: 1,
  2: 2,
  3: 3,
  4: 4,
  5: 5,
  6: 6,
  8: 7,
  9: 8,
  12: 9,
  14: 10,
  23: 11,
  19: 12,
  16: 12,
  36: 12,
};

/** Brings the training's progress from an older list of lessons to today's. */
export function egitimMigrate(): void {
  const won = [...DONE.egitim];
  const converted = lsGet('zq_eg13') === '1';
  if (progressLost() || (converted && won.every((idx) => idx < LESSONS))) return;

  DONE.egitim.clear();
  for (const idx of won) {
    // After the conversion only a merged profile brings old numbers; the low ones are then today's wins.
    const lesson = converted && idx < LESSONS ? idx : EGITIM_MAP[idx];
    if (lesson !== undefined) DONE.egitim.add(lesson);
  }
  PROG.egitim = progSeq('egitim', converted ? Math.min(PROG.egitim, LESSONS) : 0);
  saveDone();
  saveProg();
  lsSet('zq_eg13', '1');
}
