/** How much of the career is done, and how many cars are owned. */

import { lvlDone } from '../career/progress/progress';
import { CHAPTERS } from '../career/state';
import type { Chapter, ChapterKey } from '../career/types/level';
import { own } from '../core/json';
import { ownsCar } from '../garage/keys';
import { CARS_PENDING, YENI8 } from '../vehicle/carGates';
import { CARS } from '../vehicle/cars';
import { CARSHOP_ALL } from '../vehicle/carTables';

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

/** The same for one chapter; [0, 0] when it is not in the game. */
export const chDoneCount = (key: ChapterKey): Progress => levelsDone((chapter) => chapter.key === key);

export const countsInCareer = ({ key, yan, yuzde }: Chapter): boolean => key !== 'yuz2' && (!yan || Boolean(yuzde));

export const careerProgress = (): Progress => levelsDone(countsInCareer);

/** The career's completion in whole percent. */
export function spPctAll(): number {
  const [done, total] = careerProgress();
  return total ? Math.round((100 * done) / total) : 0;
}

/** The key of a car that this build has and does not hold back; else empty. */
export const pcKey = (key: unknown): string =>
  typeof key === 'string' && own(CARS, key) && !CARS_PENDING[key] ? key : '';

/** Those of a list of keys that pass `pcKey`. */
export const pcOwn = (keys: unknown): string[] => (Array.isArray(keys) ? keys.filter(pcKey) : []);

/** The owned cars in the shop's order. */
export const pcardGarList = (): string[] => CARSHOP_ALL.filter((key) => ownsCar(key) && pcKey(key));

export const carsOwned = (): number => pcardGarList().length;

/** The cars that count for the full garage's trophy ("kupa"), whose target was set before the eight new ones came. */
export const carsOwnedKupa = (): number => pcardGarList().filter((key) => !own(YENI8, key)).length;

export const carsTotal = (): number => pcOwn(CARSHOP_ALL).length;
