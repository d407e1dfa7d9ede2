import { beforeEach, expect, it } from 'vitest';
import type { LevelOptions } from '../../drive/types/level';
import { chapterIndex, levelOf, newCareer } from '../testKit';
import { distTime, fareTimeBudget, levelTimeBudget, lvlSureButce } from './budget';

const CARD = { t100: 10, vmax: 180 };

beforeEach(newCareer);

it('times a distance through its three phases', () => {
  expect(distTime(50, 50, 8)).toBeCloseTo(5.37, 2);
  expect(distTime(400, 50, 8)).toBeCloseTo(16.73, 2);
  expect(distTime(1000, 20, 10)).toBeCloseTo(53.6, 1);
});

it.each<[string, () => LevelOptions, number, number]>([
  ["the city's final", () => levelOf('sehir', 60), 1, 164],
  ['the first lane level', () => levelOf('serit', 1), 0, 65],
  ['a fixed tank', () => ({ goalDist: 600, fuel: 1 }), 0, 34],
  ['a fixed tank and a light', () => ({ goalDist: 600, fuel: 1, lights: [{ d: 300 }] }), 0, 48],
  ['a very short level', () => ({ goalDist: 20 }), 0, 12],
  ['a level without a distance', () => ({ tlim: 7 }), 0, 7],
])('budgets %s', (_, level, ratio, seconds) => {
  expect(levelTimeBudget(level(), ratio, CARD)).toBe(seconds);
});

it('gives a faster car less time', () => {
  expect(levelTimeBudget(levelOf('sehir', 60), 1, { t100: 6, vmax: 280 })).toBeLessThan(160);
});

it('budgets a fare', () => {
  expect(fareTimeBudget({ pick: 0, drop: 324 }, {}, CARD)).toBe(45);
});

it('times every VIP level, but no other without a limit', () => {
  expect(lvlSureButce(chapterIndex('kargo'), 0)).toBe(levelTimeBudget(levelOf('kargo', 1), 0) + 12);
  expect(lvlSureButce(chapterIndex('dag'), 5)).toBe(0);
});
