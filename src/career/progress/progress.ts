/** Which levels are won or skipped, and what that opens. */

import { cloudHizli, trophyCheck } from '../../account/hooks';
import { markUnsaved } from '../../account/unsaved';
import { spAdSay } from '../../ads/cadence';
import { guard } from '../../core/guard';
import { finite, isRecord } from '../../core/json';
import { CHAPTERS, career, curChapterKey } from '../../drive/level';
import type { Chapter } from '../../drive/types/level';
import { ustaOnDone } from '../../mentor/coaching';
import { levelIndices } from '../../rules/dailyPicks';
import { CHAPTER_KEYS, type ChapterKey } from '../../rules/rewards';
import { getS, hasS, lsGet, lsRemove, lsSet, putS } from '../../shell/storage';
import type { SignedKey } from '../../shell/storedKeys';
import { DONE, PASS, PROG, perChapter } from '../state';

/** How many levels of a chapter may be passed over. */
export const PASS_PER_CH = 2;
/** Wins in a chapter that open the next one. */
export const CHAPTER_UNLOCK_N = 5;
/** The share (eşik: threshold) of a chapter that must be won for a championship to open. */
export const YUZ_ESIK = 0.8;
/** A switch for test builds. */
const UNLOCK_ALL: boolean = false;

/** Set while this device has lost its progress and the server's copy has not been merged in. */
const LOST_MARK = 'zq_prog_lost';

type IndexSets = Record<ChapterKey, Set<number>>;

export const lvlDone = (key: ChapterKey, idx: number): boolean => DONE[key].has(idx);
/** Whether a level was passed over, unwon. */
export const lvlPassed = (key: ChapterKey, idx: number): boolean => PASS[key].has(idx);
/** How many levels of a chapter are won. */
export const progCnt = (key: ChapterKey): number => DONE[key].size;
export const passUsed = (key: ChapterKey): number => PASS[key].size;
export const passLeft = (key: ChapterKey): number => Math.max(0, PASS_PER_CH - passUsed(key));

/** The running level has been won before. */
export function isReplay(): boolean {
  const key = curChapterKey();
  return key !== null && career.LEVEL !== null && lvlDone(key, career.LEVEL.idx);
}

/** The first level, counting from `from`, that is not won. */
export function progSeq(key: ChapterKey, from = 0): number {
  let idx = from;
  while (lvlDone(key, idx)) idx++;
  return idx;
}

/** The first level that is neither won nor skipped, counting on from what skipping the training has opened. */
export function progSeqEff(key: ChapterKey): number {
  let idx = PROG[key];
  while (lvlDone(key, idx) || lvlPassed(key, idx)) idx++;
  return idx;
}

export function lvlOpen(key: ChapterKey, idx: number, prog = PROG[key]): boolean {
  return UNLOCK_ALL || idx <= prog || lvlDone(key, idx) || lvlPassed(key, idx) || idx <= progSeqEff(key);
}

const mostlyWon = ({ key, levels }: Chapter) => progCnt(key) >= Math.ceil(levels.length * YUZ_ESIK);
const isChampionship = ({ key }: Chapter) => key === 'yuz' || key === 'yuz2';

export function chapterOpen(index: number): boolean {
  const chapter = CHAPTERS[index];
  if (!chapter) return false;
  if (UNLOCK_ALL || index === 0) return true;
  if (chapter.key === 'yuz') return CHAPTERS.every((other) => isChampionship(other) || other.yan || mostlyWon(other));
  if (chapter.key === 'yuz2') return CHAPTERS.some((other) => other.key === 'yuz' && mostlyWon(other));
  const before = CHAPTERS.findLast((other, i) => (chapter.yan ? other.key === chapter.yan : i < index && !other.yan));
  return (
    before !== undefined &&
    before.levels.length > 0 &&
    progCnt(before.key) >= Math.min(CHAPTER_UNLOCK_N, before.levels.length)
  );
}

export const sortedLists = (sets: IndexSets): Record<ChapterKey, number[]> =>
  perChapter((key) => [...sets[key]].sort((a, b) => a - b));

/** The stored progress could not be read, so what this device has must not replace the server's copy. */
export const progressLost = (): boolean => lsGet(LOST_MARK) === '1';

/** The progress for the cloud save, which must not be pushed while `progressLost`. */
export const progressForSave = () => ({ prog: { ...PROG }, done: sortedLists(DONE) });

function storeProgress(key: SignedKey, table: object): void {
  putS(key, table);
  if (progressLost()) return;
  markUnsaved();
  cloudHizli();
}

export const saveDone = (): void => storeProgress('zq_done', sortedLists(DONE));
export const saveProg = (): void => storeProgress('zq_prog', PROG);

export function savePass(): void {
  putS('zq_pass', sortedLists(PASS));
  markUnsaved();
}

export function markDone(key: ChapterKey, idx: number): void {
  guard(ustaOnDone, key, idx);
  DONE[key].add(idx);
  spAdSay(key);
  // Counts on from where it stands: skipping the training puts it past lessons that were never won.
  PROG[key] = progSeq(key, PROG[key]);
  saveDone();
  saveProg();
  guard(trophyCheck);
}

const maySkip = (key: ChapterKey, idx: number) => passLeft(key) > 0 && !lvlDone(key, idx) && !lvlPassed(key, idx);

/** Skips a level: that opens the next one, but counts for nothing else. */
export function usePass(key: ChapterKey, idx: number): boolean {
  if (!maySkip(key, idx)) return false;
  PASS[key].add(idx);
  savePass();
  return true;
}

/** Whether the card of a lost level shows (gösterilsin) the pass button. */
export function lvlPassGosterilsin(): boolean {
  const key = curChapterKey();
  return key !== null && career.LEVEL !== null && maySkip(key, career.LEVEL.idx);
}

function addIndices(sets: IndexSets, lists: unknown): void {
  if (!isRecord(lists)) return;
  for (const key of CHAPTER_KEYS) for (const idx of levelIndices(lists[key])) sets[key].add(idx);
}

function raiseCounts(counts: unknown): void {
  if (!isRecord(counts)) return;
  for (const key of CHAPTER_KEYS) PROG[key] = Math.max(PROG[key], Math.trunc(finite(counts[key])));
}

/** Adds the server's progress to the device's, which may be pushed again from then on. */
export function mergeProgress(prog: unknown, done: unknown): void {
  addIndices(DONE, done);
  raiseCounts(prog);
  for (const key of CHAPTER_KEYS) PROG[key] = progSeq(key, PROG[key]);
  lsRemove(LOST_MARK);
  saveDone();
  saveProg();
}

function readProgress(key: SignedKey): unknown {
  const table = getS(key);
  if (!isRecord(table) && hasS(key)) lsSet(LOST_MARK, '1');
  return table;
}

export function loadProgress(): void {
  for (const key of CHAPTER_KEYS) {
    PROG[key] = 0;
    DONE[key].clear();
    PASS[key].clear();
  }
  addIndices(DONE, readProgress('zq_done'));
  addIndices(PASS, getS('zq_pass'));
  raiseCounts(readProgress('zq_prog'));
  if (!progressLost()) saveProg();
}
