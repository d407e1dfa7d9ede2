import { beforeAll, expect, it, vi } from 'vitest';
import { chapterIndex } from '../../src/career/testKit';
import { MAP_MODULES } from '../../src/drive/maps/current';
import { loadGame } from '../../src/load';
import { loadMapCode } from '../../src/maps/code';
import { loadMissionCode } from '../../src/missions/code';
import { surveyDailyCargo } from './dailyCargo';
import { HEIST_CARS, surveyDailyHeist } from './dailyHeist';
import { surveyLevel } from './survey';

// Some levels are driven for hours before anybody loses them.
vi.setConfig({ testTimeout: 300_000, hookTimeout: 300_000 });

beforeAll(async () => {
  loadGame();
  // Every escape has its map. The pictures need a browser.
  await loadMapCode();
  for (const module of MAP_MODULES.values()) module.preload = undefined;
  await loadMissionCode();
});

// A sample, mostly the hardest of each kind; `npm run levels` plays them all.
// biome-ignore format: a list
it.each([
  ['egitim', 11], ['egitim', 12], ['egitim', 13], ['sehir', 60], ['kargo', 20], ['manevra', 10], ['dag', 20], ['kis', 4],
  ['kis', 20], ['firtina', 10], ['ariza', 20], ['taksi', 20], ['yaris', 20], ['drag', 24], ['serit', 6], ['sokak', 12],
  ['uzun', 20], ['usta', 20], ['yuz', 100], ['yuz2', 143], ['takip', 15], ['kacak', 29], ['kacak', 30],
] as const)('%s %i can be won, and lost', (key, number) => {
  expect(surveyLevel(chapterIndex(key), number - 1)).toMatchObject({ won: true, lostBy: expect.any(String) });
});

it.each(HEIST_CARS)('the heist can be won in %s, and is lost by driving straight on', (car) => {
  expect(surveyDailyHeist(car)).toMatchObject({ won: true, lostBy: expect.any(String) });
});

it('a flight goes the same, whatever was driven before', () => {
  const hard = 2;
  const first = surveyDailyCargo(hard);
  surveyLevel(chapterIndex('yuz2'), 142);
  expect(surveyDailyCargo(hard)).toEqual({ ...first, won: true, seconds: expect.closeTo(first.seconds, 1) });
});
