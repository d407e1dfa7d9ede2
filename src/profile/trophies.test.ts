/*
 * Checks the lifetime statistics and the trophies against the loaded game, with the clock, the
 * local storage and the finished levels under the tests' control. The state is shared by all the
 * tests, so each starts from emptied storage and re-read records. A later `loadStats` then stands
 * for a restart: it drops what was only in memory and brings back what was saved.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { avaIdx, loadAvatar } from '../account/avatars';
import { AVATARS } from '../account/avatars.data';
import { tk15Uzlas, trophyCheck } from '../account/hooks';
import { AVA, CLOUD, STAT } from '../account/state';
import { loadStats, statDayTick, statMerge, statMpResult } from '../account/stats';
import { spPctAll } from '../career/progress/tallies';
import { DONE } from '../career/state';
import { CHAPTERS } from '../drive/level';
import { earnRebase, earnTick } from '../garage/earnings';
import { oyunIziVar } from '../garage/legacyPlayer';
import { setBalance } from '../garage/wallet';
import { loadGame } from '../load';
import type { ChapterKey } from '../rules/rewards';
import { TOAST } from '../shell/toast';
import { avaList, avaSet } from './avatars';
import { TK15_UZ } from './keptTrophies';
import { trophyById, trophyHas } from './trophies';

/**
 * Finishes the levels 0 to `levels - 1`, by default the whole chapter; a key that is not in
 * `CHAPTERS` finishes none. `win('takip', 10)` adds 0 to 9.
 */
function win(key: ChapterKey, levels = CHAPTERS.find((chapter) => chapter.key === key)?.levels.length ?? 0): void {
  for (let i = 0; i < levels; i++) DONE[key].add(i);
}

beforeAll(() => {
  vi.useFakeTimers();
  vi.stubGlobal('Image', class {});
  loadGame();
});

// The storage must be emptied before the two loads, or they would bring back the last test's
// records.
beforeEach(() => {
  vi.setSystemTime('2027-01-15T09:00Z');
  localStorage.clear();
  for (const levels of Object.values(DONE)) levels.clear();
  CLOUD.uid = '';
  TK15_UZ.clear();
  loadStats();
  loadAvatar();
});

// The 14th sorts before the stored day and is passed over, and a day equal to the stored one adds
// nothing, so five ticks count two days.
test('a day counts once, across restarts, and not when the clock goes back', () => {
  for (const time of ['15T09:00', '15T20:59', '15T21:00', '14T09:00', '16T09:00']) {
    vi.setSystemTime(`2027-01-${time}Z`);
    loadStats();
    statDayTick();
  }
  expect([STAT.days, STAT.lastDay]).toEqual([2, '2027-01-16']);
});

// The fall to 50 moves the baseline down with it, so the climb back to 100 earns 50 and the
// repeated 100 earns 0.
test('only rises of the balance are earnings', () => {
  setBalance(100);
  earnRebase();
  for (const coins of [50, 100, 100]) {
    setBalance(coins);
    earnTick();
  }
  expect(STAT.earn).toBe(50);
});

// Loading again before the check proves that the merged record was stored, not just held in
// memory.
test('a restored save lowers nothing, and brings no day from the future', () => {
  statMpResult(true);
  statMerge({ wins: 0, races: 7, days: 'many', tr: { gun7: 1 }, lastDay: '2030-01-01' });
  loadStats();
  expect(STAT).toMatchObject({ wins: 1, races: 7, days: 0, lastDay: '', tr: { win1: 1, gun7: 1 } });
});

// `sehir` is flagged but not finished, so the first check finds `egitim` alone and gives 1.
test('a trophy is announced once and unlocks its picture; having been announced completes nothing', () => {
  STAT.tr.sehir = 1;
  for (const locked of [28, 29, 46]) avaSet(locked);
  expect([AVA.i, TOAST.note]).toEqual([0, '🎖 Developer — onursal profil, yalnız sahibine']);

  win('egitim');
  expect([trophyCheck(true), trophyCheck(true)]).toEqual([1, 0]);
  avaSet(28);
  AVA.i = 0;
  loadAvatar();
  expect(AVA.i).toBe(28);
  expect(avaList()).toHaveLength(46);
  expect([-1, 49.9, 50, 'x'].map(avaIdx)).toEqual([0, 49, 0, 0]);
});

test.each([
  ['takip', () => win('takip', 10)],
  ['kacak', () => win('kacak', 15)],
  ['kariyer', () => CHAPTERS.map(({ key }) => key !== 'kacak' && win(key))],
])('%s by its old rule is kept only when it was earned before the first check', (id, earnByOldRule) => {
  trophyCheck(true);
  earnByOldRule();
  trophyCheck(true);
  expect(trophyHas(id)).toBe(false);

  // The levels in `DONE` stay, so with the storage empty the next check is again a first one, and
  // now finds the old target met.
  localStorage.clear();
  loadStats();
  trophyCheck(true);
  expect(trophyHas(id)).toBe(true);
});

test("a new account takes over the device's verdict on the patrol, once its save is confirmed", () => {
  win('takip', 10);
  trophyCheck(true);
  CLOUD.uid = 'u1';
  trophyCheck(true);
  expect(trophyHas('takip')).toBe(false);
  tk15Uzlas();
  expect(trophyHas('takip')).toBe(true);
});

// Winning the career does not take every chapter's own trophy: `polis` stays open here.
test('the career is complete without the chapters that do not count', () => {
  for (const { key } of CHAPTERS) if (key !== 'takip' && key !== 'yuz2') win(key);
  expect([spPctAll(), trophyHas('kariyer'), trophyHas('polis')]).toEqual([100, true, false]);
});

test.each([
  [false, { zq_gar: { hatch: { u: { turbo: 0 }, b: { wheels: { eq: 0, own: [0] } } } } }],
  [true, { zq_gar: { hatch: { b: { wheels: { eq: 0, own: [0, 2] } } } } }],
  [true, { zq_prog: { sehir: 2 } }],
  [false, { zq_prog: { sehir: 2 }, zq_lastvc: '305' }],
  [true, { zq_lastvc: '304' }],
])('a player from before car ownership: %s for %j', (legacy, entries) => {
  for (const [key, value] of Object.entries(entries)) {
    if (typeof value === 'string') localStorage.setItem(key, value);
    else localStorage.setItem(key, JSON.stringify(value));
  }
  expect(oyunIziVar()).toBe(legacy);
});

// Comparing the filtered list with an empty one makes a failure show the pictures concerned.
test('every locked picture has a trophy that opens it', () => {
  expect(AVATARS.filter(({ lock }) => lock && !trophyById(lock))).toEqual([]);
});
