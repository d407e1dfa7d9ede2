/*
 * Checks which levels and chapters open, how stored progress is read, converted and merged, and
 * how runs are graded. Each test starts from a new career and changes the shared DONE, PROG and
 * LVR tables directly or through the progress functions. Where storage matters, it calls
 * loadCareer again and compares what comes back.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { CLOUD } from '../../account/state';
import { CHAPTERS, LS } from '../../drive/level';
import type { LevelOptions, Rank } from '../../drive/types/level';
import type { RunState } from '../../drive/types/run';
import type { ChapterKey } from '../../rules/rewards';
import { lvrBirles, lvrTemiz } from '../../rules/save/ranks';
import { putS } from '../../shell/storage';
import { loadCareer } from '../index';
import { DONE, KARG, LVR, PROG } from '../state';
import { chapterIndex, enterMadeUp, newCareer } from '../testKit';
import {
  chapterOpen,
  lvlDone,
  lvlOpen,
  markDone,
  mergeProgress,
  progressForSave,
  progressLost,
  sortedLists,
  usePass,
} from './progress';
import { lvlRank, lvrAl, lvrKoy, lvrYaz } from './ranks';
import { karGorIsaretle } from './seen';

beforeEach(newCareer);

/**
 * Fills DONE directly, so PROG, storage and the unsaved mark stay as they were. Chapter opening
 * reads only the number of wins.
 */
function win(key: ChapterKey, count: number): void {
  for (let idx = 0; idx < count; idx++) DONE[key].add(idx);
}
const isOpen = (key: ChapterKey) => chapterOpen(chapterIndex(key));
const openLevels = (key: ChapterKey) => [...Array(13).keys()].filter((idx) => lvlOpen(key, idx));

describe('opening', () => {
  it('a pass also opens the next lesson for a player who has skipped the training', () => {
    PROG.egitim = 8;
    // progSeqEff starts at 8, steps over the passed lesson and stops at 9.
    usePass('egitim', 8);
    expect(openLevels('egitim').at(-1)).toBe(9);
  });

  it('a pass opens the next level, twice a chapter, but no chapter', () => {
    for (const idx of [0, 1, 3]) markDone('egitim', idx);
    expect(openLevels('egitim')).toEqual([0, 1, 2, 3]);
    // Level 1 is already won, 2 and 4 use up both passes, and 5 finds none left. Counting on from
    // 2 then runs over passed 2, won 3 and passed 4, so 5 opens.
    expect([1, 2, 4, 5].map((idx) => usePass('egitim', idx))).toEqual([false, true, true, false]);
    loadCareer();
    expect(openLevels('egitim')).toEqual([0, 1, 2, 3, 4, 5]);
    expect(isOpen('sehir')).toBe(false);
  });

  it('chapters look past a side chapter', () => {
    win('taksi', 4);
    expect([isOpen('takip'), isOpen('yaris')]).toEqual([false, false]);
    // The fifth win reaches CHAPTER_UNLOCK_N. A side chapter looks to the one named in its `yan`,
    // a main chapter to the nearest main one before it, so one count can open both.
    win('taksi', 5);
    expect([isOpen('takip'), isOpen('yaris'), isOpen('drag')]).toEqual([true, true, false]);
  });

  it('the championship asks for four fifths of every main chapter', () => {
    // Rounded up as in chapterOpen, so each main chapter stands exactly at its threshold and
    // losing one win closes yuz again.
    for (const { key, levels, yan } of CHAPTERS.slice(0, -2)) if (!yan) win(key, Math.ceil(levels.length * 0.8));
    expect([isOpen('yuz'), isOpen('yuz2')]).toEqual([true, false]);
    DONE.drag.delete(0);
    expect(isOpen('yuz')).toBe(false);
  });

  it('a win after skipping the training keeps the skipped lessons open', () => {
    PROG.egitim = 8;
    markDone('egitim', 8);
    // PROG stands at 9 after the first win. Counting from 0 here would bring it down to 1 and
    // close the skipped lessons.
    markDone('egitim', 0);
    expect(openLevels('egitim')).toEqual([0, 1, 2, 3, 4, 5, 6, 7, 8, 9]);
  });
});

describe('loading', () => {
  it.each(['zq_done2', 'zq_prog2'])(
    'an unreadable %s is neither written back nor pushed until the server copy is merged',
    (entry) => {
      markDone('sehir', 0);
      localStorage.setItem(entry, 'garbage');
      CLOUD.dirty = false;
      loadCareer();
      expect([localStorage.getItem(entry), CLOUD.dirty, progressLost()]).toEqual(['garbage', false, true]);

      // This win replaces the unreadable entry with a readable one, yet the lost mark must outlast
      // the reload until mergeProgress removes it.
      markDone('dag', 0);
      loadCareer();
      expect([lvlDone('dag', 0), progressLost()]).toEqual([true, true]);
      mergeProgress({ sehir: 2 }, { sehir: [0, 1] });
      expect(progressLost()).toBe(false);
      expect(progressForSave()).toMatchObject({ prog: { sehir: 2, dag: 1 }, done: { sehir: [0, 1], dag: [0] } });
    },
  );

  it.each([
    ['an old course', false, [0, 1, 8, 9, 16, 19, 36], [0, 1, 7, 8, 12], 2],
    ['an old index merged into new wins', true, [0, 7, 8, 10, 14, 23], [0, 7, 8, 10, 11], 1],
  ])('converts %s', (_, converted, stored, lessons, prog) => {
    if (!converted) localStorage.removeItem('zq_eg13');
    putS('zq_done', { egitim: stored });
    loadCareer();
    expect([sortedLists(DONE).egitim, PROG.egitim]).toEqual([lessons, prog]);
  });

  it('remembers which levels have been seen', () => {
    karGorIsaretle('takip', 5);
    // A lower index after a higher one must not bring the mark down.
    karGorIsaretle('takip', 3);
    loadCareer();
    expect(KARG.g).toMatchObject({ takip: 5, sehir: 60 });
  });
});

describe('grades', () => {
  // Bounds are inclusive: 10 / 10 = 1 is still an A, while 11.3 / 10 = 1.13 is past 1.12 and gives
  // C. A y100 of 0 still counts as present, and 81 / 100 is just over 0.8, so B.
  it.each<[LevelOptions, Partial<RunState>, Rank]>([
    [{ drag: { dist: 402, target: 10 } }, { dragEl: 9.3 }, 'S'],
    [{ drag: { dist: 402, target: 10 } }, { dragEl: 10 }, 'A'],
    [{ drag: { dist: 402, target: 10 } }, { dragEl: 11.3 }, 'C'],
    [{ y100: 0, goalDist: 400 }, { pos: 2 }, 'A'],
    [{ park: { c: 0.5, w: 3 } }, {}, 'S'],
    [{ tlim: 100 }, { t: 81 }, 'B'],
    [{}, { perfect: true }, 'S'],
  ])('%j with %j earns %s', (options, run, rank) => {
    enterMadeUp(options);
    Object.assign(LS, run);
    expect(lvlRank()).toBe(rank);
  });

  it('only get better, and merge best-wins', () => {
    lvrKoy({ sehir: 'AB' });
    // B does not beat the A already there. Writing at index 5 pads the gap with dots, giving
    // AB...S, and an unknown chapter is refused.
    expect([lvrYaz('sehir', 0, 'B'), lvrYaz('sehir', 5, 'S'), lvrYaz('nowhere', 0, 'S')]).toEqual([false, true, false]);
    loadCareer();
    expect(LVR).toEqual({ sehir: 'AB...S' });
    expect(lvrBirles({ a: 'A.C', b: '..' }, { a: 'BS' })).toEqual({ a: 'ASC' });
    // For another account the saved table replaces the local one, so the sehir grades go.
    lvrAl({ dag: 'C' }, false);
    expect(LVR).toEqual({ dag: 'C' });
  });

  // JSON.parse makes `__proto__` an own key, which an object literal would not. One wrong letter
  // or a 401st grade drops the whole entry, while trailing dots are only trimmed.
  it('from outside are cleaned entry by entry', () => {
    expect(
      lvrTemiz(JSON.parse(`{"__proto__":"S","constructor":"S","A":"S","b":"SX","c":"${'S'.repeat(401)}","d":"B.."}`)),
    ).toEqual({ d: 'B' });
  });
});
