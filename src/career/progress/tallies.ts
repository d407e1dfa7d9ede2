/** How much of the career is done. */

import { STAT } from '../../account/state';
import { CHAPTERS } from '../../drive/level';
import type { Chapter } from '../../drive/types/level';
import type { ChapterKey } from '../../rules/rewards';
import { lvlDone } from './progress';

export type Progress = [value: number, target: number];

export const isComplete = ([value, target]: Progress): boolean => target > 0 && value >= target;

/** Levels done and levels in all, over the chapters that `wanted` picks. */
export function levelsDone(wanted: (chapter: Chapter) => boolean): Progress {
  let done = 0;
  let total = 0;
  for (const chapter of CHAPTERS) {
    if (!wanted(chapter)) continue;
    total += chapter.levels.length;
    for (let i = 0; i < chapter.levels.length; i++) if (lvlDone(chapter.key, i)) done++;
  }
  return [done, total];
}

/** Levels done and levels in all of one chapter; [0, 0] when it is not in the game. */
export const chDoneCount = (key: ChapterKey): Progress => levelsDone((chapter) => chapter.key === key);

export const countsInCareer = ({ key, yan, yuzde }: Chapter): boolean => key !== 'yuz2' && (!yan || Boolean(yuzde));

export const careerProgress = (): Progress => levelsDone(countsInCareer);

/** The career's completion in whole percent. */
export function spPctAll(): number {
  const [done, total] = careerProgress();
  return total ? Math.round((100 * done) / total) : 0;
}

/** The end of a join request's query, from which the server shows the player's figures. */
export const mpStatQ = (): string => `&w=${STAT.wins}&r=${STAT.races}&sp=${spPctAll()}`;
