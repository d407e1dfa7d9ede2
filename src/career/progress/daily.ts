/** The daily challenge: three levels already won pay in full once more. The server repeats the pick to check a claim. */

import { isRecord } from '../../core/json';
import { CLOUD } from '../../online/state';
import { getS, putS } from '../../shell/storage';
import { nitroToday } from '../../shop/serverDay';
import { CHAPTERS, DONE, PROG_KEYS, SP_DAILY } from '../state';
import type { ChapterKey } from '../types/level';
import { levelIndices, progCnt, sortedLists } from './progress';

export const SP_DAILY_N = 3;
/** The most that one pick pays. */
export const SP_DAILY_CAP = 2500;
// biome-ignore format: a list
const SP_DAILY_ORDER: readonly ChapterKey[] = [
  'sehir', 'kargo', 'manevra', 'dag', 'kis', 'firtina', 'ariza', 'taksi', 'yaris', 'drag', 'serit', 'sokak', 'uzun', 'usta', 'yuz',
];
const MOST_IDS = 9;

export interface DailyPick {
  key: ChapterKey;
  idx: number;
  id: string;
}

/** The last pick, and the account, day and number of wins that it was made for. */
const SPD_C = { uid: '', day: '', wins: -1, val: [] as DailyPick[] };

/** 32-bit FNV-1a. */
export function spDailyHash(text: string): number {
  let hash = 2166136261;
  for (let i = 0; i < text.length; i++) hash = Math.imul(hash ^ text.charCodeAt(i), 16777619);
  return hash >>> 0;
}

export function spDailyPickFrom(
  uid: string,
  day: string,
  done: Record<string, unknown>,
  lengths: Record<string, number | undefined>,
): DailyPick[] {
  const pool = SP_DAILY_ORDER.flatMap((key) =>
    [...new Set(levelIndices(done[key]))]
      .filter((idx) => idx < (lengths[key] ?? 0))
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

/** Today's picks; none without an account. */
export function spDailyPick(): DailyPick[] {
  const { uid } = CLOUD;
  const day = nitroToday();
  let wins = 0;
  for (const key of PROG_KEYS) wins += progCnt(key);
  if (SPD_C.uid !== uid || SPD_C.day !== day || SPD_C.wins !== wins) {
    const lengths = Object.fromEntries(CHAPTERS.map(({ key, levels }) => [key, levels.length]));
    Object.assign(SPD_C, { uid, day, wins, val: uid ? spDailyPickFrom(uid, day, sortedLists(DONE), lengths) : [] });
  }
  return SPD_C.val;
}

export const spDailySave = (): void => putS('zq_spd', SP_DAILY);
export const spDailyOn = (): boolean => SP_DAILY.on === 1 && Boolean(CLOUD.uid);
export const spDailyNeedSync = (): boolean => Boolean(CLOUD.uid) && SP_DAILY.sync !== nitroToday();
export const spDailyClaimed = (id: string): boolean => SP_DAILY.day === nitroToday() && SP_DAILY.ids.includes(id);

export function spDailyIs(key: string, idx: number): DailyPick | null {
  return spDailyPick().find((pick) => pick.key === key && pick.idx === idx) ?? null;
}

function setPaidToday(ids: unknown): void {
  SP_DAILY.day = nitroToday();
  SP_DAILY.ids = Array.isArray(ids) ? ids.filter((id) => typeof id === 'string').slice(0, MOST_IDS) : [];
  SP_DAILY.used = SP_DAILY.ids.length;
}

/** Picks paid today. */
export function spDailyUsed(): number {
  if (SP_DAILY.day !== nitroToday()) {
    setPaidToday([]);
    spDailySave();
  }
  return SP_DAILY.used;
}

export function noteDailyPaid(id: string): void {
  spDailyUsed();
  if (!SP_DAILY.ids.includes(id)) setPaidToday([...SP_DAILY.ids, id]);
  spDailySave();
}

/** Takes the server's word on the daily challenge. */
export function spDailyReply(reply: unknown): void {
  if (!isRecord(reply)) return;
  SP_DAILY.on = reply.on ? 1 : 0;
  if (typeof reply.day === 'string' && reply.day) SP_DAILY.sync = reply.day;
  if (reply.day === nitroToday()) setPaidToday(reply.ids);
  spDailySave();
}

export function loadDaily(): void {
  const value = getS('zq_spd');
  const stored = isRecord(value) ? value : {};
  SP_DAILY.on = stored.on ? 1 : 0;
  SP_DAILY.sync = typeof stored.sync === 'string' ? stored.sync : '';
  setPaidToday(stored.day === nitroToday() ? stored.ids : []);
}
