/** For the career's tests: levels are stepped without physics, with the car put where the test wants it. */

import { CLOUD } from '../account/state';
import { loadModes } from '../app/modes';
import { CHAPTERS, clearLevel, LS, levelOver } from '../drive/level';
import { ML } from '../drive/loading';
import type { Level, LevelOptions } from '../drive/types/level';
import { setBalance } from '../garage/wallet';
import type { ChapterKey } from '../rules/rewards';
import { S } from '../vehicle/state';
import { loadCareer } from './index';
import { startLevel } from './run/start';
import { levelTick } from './run/tick';

export const FRAME = 1 / 60;

export const chapterIndex = (key: ChapterKey): number => CHAPTERS.findIndex((chapter) => chapter.key === key);

/** A level by the number that the player sees. */
export const levelOf = (key: ChapterKey, number: number): Level => CHAPTERS[chapterIndex(key)].levels[number - 1];

/** A player who has never played. */
export function newCareer(): void {
  localStorage.clear();
  Object.assign(CLOUD, { uid: '', token: '', dirty: false });
  loadModes();
  loadCareer();
  clearLevel();
  setBalance(0);
  S.dmg = 0;
}

/** Starts a level with the engine running. */
export function enter(key: ChapterKey, number: number): void {
  startLevel(chapterIndex(key), number - 1);
  ML.on = false;
  S.running = true;
}

/** Enters a level made up by the test, put in the place of the city's first. */
export function enterMadeUp(options: LevelOptions): void {
  CHAPTERS[chapterIndex('sehir')].levels[0] = { t: '', g: '', r: 100, ...options };
  enter('sehir', 1);
}

/** Lets the car roll on at its speed, until the time is up or the level is over. */
export function roll(seconds: number, step: (dt: number) => void = levelTick): void {
  for (let frame = 0; frame < Math.max(1, Math.round(seconds / FRAME)) && !levelOver(); frame++) {
    S.time += FRAME;
    S.dist += S.speed * FRAME;
    step(FRAME);
  }
}

/** Wins the city's first level by putting the car behind its finish. */
export function winFirstCityLevel(): void {
  enter('sehir', 1);
  S.dist = LS.pd = 1000;
  roll(0);
}
