import { isOneOf } from '../core/json';
import type { Rank } from '../drive/types/level';
import type { ReplayClaim } from '../drive/types/run';
import { CHAPTER_KEYS, type ChapterKey } from '../rules/rewards';

export const isChapterKey = (key: string): key is ChapterKey => isOneOf(CHAPTER_KEYS, key);

/** A table with an entry for every chapter. */
export function perChapter<T>(make: (key: ChapterKey) => T): Record<ChapterKey, T> {
  return Object.fromEntries(CHAPTER_KEYS.map((key) => [key, make(key)])) as Record<ChapterKey, T>;
}

/** Per chapter: the index up to which levels are open, the levels won, and those skipped with a pass. */
export const PROG = perChapter(() => 0);
export const DONE = perChapter(() => new Set<number>());
export const PASS = perChapter(() => new Set<number>());

/** Per chapter key, the best grade of each level as one letter, `.` for none. */
export const LVR: Record<string, string> = {};

/** Per chapter, how many of its levels the player has seen on the career screens. */
export const KARG: { g: Partial<Record<ChapterKey, number>> } = { g: {} };

/**
 * The career screens' cache: data version, version and time of the last rebuild, cards, chapters with news; whether the
 * system asks for reduced motion, and since when the sprite cache has been off.
 */
export const KAR = { v: 0, vS: -1, t: 0, d: [] as ChapterCard[], rozet: 0, ra: null as boolean | null, offT: 0 };

/** Paid replays used on a device day. */
export const SP_REPLAY = { day: '', used: 0 };

/** Replay claims that the server has not settled yet. */
export const SP_REPLAY_PENDING: ReplayClaim[] = [];

/** The daily challenge: switched on by the server, the ids paid on `day`, the day it last reported. */
export const SP_DAILY = { on: 0, day: '', sync: '', used: 0, ids: [] as string[] };

/** The daily challenge's window. */
export const DLYW = { on: false };

/** What the career screen shows of a chapter. */
export interface ChapterCard {
  i: number;
  key: ChapterKey;
  /** Its name, and the number of its levels. */
  ad: string;
  n: number;
  /** A side chapter's anchor. */
  yan: ChapterKey | '';
  /** Open. */
  acik: boolean;
  /** Completed levels, the highest of them (-1: none), and the gaps below that. */
  done: number;
  mx: number;
  bosluk: number;
  /** The ranks held, as "S×2 A×1", and the one held most. */
  rk: string;
  rh: Rank | '';
  /** Its state: locked, finished, half done, or not played. */
  durum: 'kilit' | 'bitti' | 'yarim' | 'yok';
  /** It has levels that the player has not seen. */
  yeni: boolean;
  /** Why it is locked, and why the rating gate is closed; empty when not. */
  kilit: string;
  zqr: string;
}

/** The window that explains championship 150's rating gate. */
export const Y2W = { on: false };
