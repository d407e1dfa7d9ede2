/** What a won level pays: the first time, as a replay, and as a pick of the daily challenge. */

import { own } from '../core/json';
import { clamp } from '../core/math';
import { BASE_REWARDS, TAXI_CAPS } from './rewards.data';

/** Every chapter, those switched off included. Everything about one is stored under its key. */
// biome-ignore format: a list
export const CHAPTER_KEYS = [
  'egitim', 'sehir', 'manevra', 'kargo', 'dag', 'kis', 'firtina', 'ariza', 'taksi', 'yaris', 'drag',
  'serit', 'sokak', 'polis', 'uzun', 'usta', 'yuz', 'yuz2', 'takip', 'kacak', 'takip2',
] as const;
export type ChapterKey = (typeof CHAPTER_KEYS)[number];

/** Coins for a run that ends with a passenger's comfort at 90 or more. */
export const PERFECT_BONUS = 150;
/** Paid replays a day. */
export const SP_REPLAY_DAILY = 3;
/** The most that one pick of the daily challenge pays. */
export const SP_DAILY_CAP = 2500;
const REPLAY_PERCENT = 40;

// biome-ignore format: a table
const REWARD_MUL: Record<string, number> = {
  egitim: 0.7, sehir: 0.75, kargo: 0.6, dag: 0.65, kis: 0.55, ariza: 0.5, taksi: 0.35, yaris: 0.35, drag: 0.5,
  serit: 2, uzun: 0.75, usta: 0.55, yuz: 0.45, manevra: 0.45, firtina: 0.6, sokak: 2, polis: 2,
};

const asReward = (coins: number): number => Math.max(50, Math.round(coins / 25) * 25);

/** Rounds after each of the two factors. */
function scaled(chapter: string, base: number): number {
  const factor = own(REWARD_MUL, chapter);
  return asReward((factor ? asReward(base * factor) : base) * (chapter === 'yuz' ? 5 : 2.5));
}

/** The rewards of `model`, stretched over another number of levels. */
function spread(model: readonly number[], length: number): number[] {
  return Array.from({ length }, (_, i) => {
    const place = (i * (model.length - 1)) / (length - 1);
    const below = Math.min(model.length - 2, Math.floor(place));
    return asReward(model[below] + (model[below + 1] - model[below]) * (place - below));
  });
}

const CHAMPIONSHIP = Array.from({ length: 100 }, (_, race) => scaled('yuz', Math.round(300 + 2700 * (race / 99))));

const REWARDS: Record<string, readonly number[]> = {
  ...Object.fromEntries(
    Object.entries(BASE_REWARDS).map(([chapter, bases]) => [chapter, bases.map((base) => scaled(chapter, base))]),
  ),
  yuz: CHAMPIONSHIP,
  yuz2: spread(CHAMPIONSHIP, 150),
};

/** The number of levels by chapter key, also of the chapters that are switched off. */
export const CHAPTER_LENGTHS: Readonly<Record<string, number>> = Object.fromEntries(
  Object.entries(REWARDS).map(([chapter, rewards]) => [chapter, rewards.length]),
);

/** Coins for a level's first win; 0 for a level that does not exist. */
export const levelReward = (chapter: string, idx: number): number => own(REWARDS, chapter)?.[idx] ?? 0;

/** What the game says of a level that it has won again; `tx` is the taxi's takings. */
interface ReplayedRun {
  key: string;
  idx: number;
  perfect?: boolean;
  tx?: number;
}

const replayShare = (coins: number): number => Math.round((coins * REPLAY_PERCENT) / 100);

/**
 * What a replay pays: `base`, which an ad can multiply, and once `tx` for the taxi's takings. A pick of the daily
 * challenge pays in full, both together up to its cap. A level that does not exist pays nothing.
 */
export function replayPay({ key, idx, perfect, tx = 0 }: ReplayedRun, daily: boolean): { base: number; tx: number } {
  const reward = levelReward(key, idx);
  if (reward === 0) return { base: 0, tx: 0 };
  const won = reward + (perfect ? PERFECT_BONUS : 0);
  const takings = key === 'taksi' ? clamp(Math.trunc(tx) || 0, 0, TAXI_CAPS[idx]) : 0;
  if (!daily) return { base: replayShare(won), tx: replayShare(takings) };
  const base = Math.min(SP_DAILY_CAP, won);
  return { base, tx: Math.min(takings, SP_DAILY_CAP - base) };
}
