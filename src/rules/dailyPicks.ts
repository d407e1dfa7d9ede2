/** The daily challenge: three levels already won pay in full once more. */

import { fieldsOf, listOf, numberFrom } from '../core/json';
import { utcDay } from './day';
import { CHAPTER_LENGTHS, type ChapterKey } from './rewards';

/** Picks a day. */
export const SP_DAILY_N = 3;
// biome-ignore format: a list
const SP_DAILY_ORDER: readonly ChapterKey[] = [
  'sehir', 'kargo', 'manevra', 'dag', 'kis', 'firtina', 'ariza', 'taksi', 'yaris', 'drag', 'serit', 'sokak', 'uzun', 'usta', 'yuz',
];

export interface DailyPick {
  key: ChapterKey;
  idx: number;
  id: string;
}

/** The pick that an id names, if it names one. */
export function pickOfId(id: string): DailyPick[] {
  const [, chapter, idx] = /^dly_\d{8}_([a-z0-9]+)_(\d+)$/.exec(id) ?? [];
  return SP_DAILY_ORDER.filter((key) => key === chapter).map((key) => ({ key, idx: Number(idx), id }));
}

/** The day that a pick's id names, if it is one. */
export function dayOfPick(id: string): string | undefined {
  const day = /^dly_(\d{4})(\d\d)(\d\d)_/.exec(id)?.slice(1).join('-');
  return utcDay(Date.parse(`${day}T00:00:00Z`)) === day ? day : undefined;
}

/** The level indices in a list from anywhere. */
export function levelIndices(list: unknown): number[] {
  return listOf(list)
    .map((entry) => Math.trunc(numberFrom(entry, -1)))
    .filter((idx) => idx >= 0);
}

/** 32-bit FNV-1a. */
export function spDailyHash(text: string): number {
  let hash = 2166136261;
  for (let i = 0; i < text.length; i++) hash = Math.imul(hash ^ text.charCodeAt(i), 16777619);
  return hash >>> 0;
}

/** An account's picks on a day, from its lists of won levels by chapter. */
export function spDailyPickFrom(
  uid: string,
  day: string,
  done: unknown,
  lengths: Readonly<Record<string, number | undefined>> = CHAPTER_LENGTHS,
): DailyPick[] {
  const pool = SP_DAILY_ORDER.flatMap((key) =>
    [...new Set(levelIndices(fieldsOf(done)[key]).filter((idx) => idx < (lengths[key] ?? 0)))]
      .sort((a, b) => a - b)
      .map((idx) => ({ key, idx, id: `dly_${day.replaceAll('-', '')}_${key}_${idx}` })),
  );
  const picks: DailyPick[] = [];
  let seed = spDailyHash(`${uid}|${day}`);
  while (picks.length < SP_DAILY_N && pool.length) {
    seed = (Math.imul(seed, 1664525) + 1013904223) >>> 0;
    picks.push(...pool.splice(Math.floor((seed / 2 ** 32) * pool.length), 1));
  }
  return picks;
}
