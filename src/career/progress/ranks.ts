/** The grade of a won run, and the table of every level's best grade. */

import { markUnsaved } from '../../account/unsaved';
import { isOneOf, own } from '../../core/json';
import { curLevel, LS } from '../../drive/level';
import type { Rank } from '../../drive/types/level';
import { betterGrade, lvrBirles, lvrTemiz, type RankTable } from '../../rules/save/ranks';
import { getS, putS } from '../../shell/storage';
import { S } from '../../vehicle/state';
import { DRAG_S_SHARE } from '../levels/goalText';
import { isChapterKey, KAR, LVR } from '../state';

const RANKS: readonly Rank[] = ['S', 'A', 'B', 'C'];
const MOST_LEVELS = 400;

/** The grade of a measure in which less is better, by the upper bounds of S, A and B. */
const graded = (measure: number, ...bounds: number[]): Rank => RANKS[bounds.filter((bound) => measure > bound).length];

/** The grade of the run that has just been won. */
export function lvlRank(): Rank {
  const { takip, kacak, drag, race, y100, park, polis } = curLevel();
  if (takip || kacak) return LS.takipRank ?? 'B';
  if (drag?.target && LS.dragEl !== null) return graded(LS.dragEl / drag.target, DRAG_S_SHARE, 1, 1.12);
  if ((race || y100 !== undefined) && LS.pos !== null) return graded(LS.pos, 1, 2, 3);
  if (park) return graded(Math.abs(S.dist - park.c) / Math.max(0.01, park.w / 2), 0.34, 0.62, 0.85);
  if (polis || LS.tlim > 0) return graded(LS.t / Math.max(1, LS.tlim), 0.6, 0.8, 1);
  return LS.perfect ? 'S' : 'A';
}

const sameTable = (a: RankTable, b: RankTable) => Object.keys({ ...a, ...b }).every((key) => a[key] === b[key]);

/** Puts (koy) a table in the place of the present one. */
export function lvrKoy(table: RankTable): void {
  const next = { ...table };
  for (const key of Object.keys(LVR)) delete LVR[key];
  Object.assign(LVR, next);
}

/** A level's best grade, or '' when it has none. */
export function lvrGet(key: string, idx: number): Rank | '' {
  const grade = own(LVR, key)?.[idx];
  return isOneOf(RANKS, grade) ? grade : '';
}

function storeRanks(): void {
  putS('zq_lvrank', LVR);
  KAR.v++;
}

/** Writes (yaz) a grade if it beats the level's best; true when it did. */
export function lvrYaz(key: string, idx: number, rank: string | null): boolean {
  if (!isChapterKey(key) || !Number.isInteger(idx) || idx < 0 || idx >= MOST_LEVELS || !isOneOf(RANKS, rank))
    return false;
  const grades = (LVR[key] ?? '').padEnd(idx + 1, '.');
  if (betterGrade(grades[idx], rank) === grades[idx]) return false;
  LVR[key] = grades.slice(0, idx) + rank + grades.slice(idx + 1);
  storeRanks();
  markUnsaved();
  return true;
}

/** The table for the cloud save (kayıt); nothing while it is empty. */
export function lvrKayit(): RankTable | undefined {
  const table = lvrTemiz(LVR);
  return Object.keys(table).length ? table : undefined;
}

/** Takes (al) the grades of a save: merged when it is the same account's, else in place of the local ones. */
export function lvrAl(saved: unknown, sameAccount: boolean, pending = false): void {
  const theirs = lvrTemiz(saved);
  const ours = lvrTemiz(LVR);
  lvrKoy(sameAccount ? lvrBirles(ours, theirs) : theirs);
  storeRanks();
  if (sameAccount && (!sameTable(LVR, ours) || (!pending && !sameTable(LVR, theirs)))) markUnsaved();
}

/** Merges in the grades of a record that waits on the server. */
export function lvrPendBirles(pending: unknown): void {
  if (pending) lvrAl(pending, true, true);
}

export function loadRanks(): void {
  lvrKoy(lvrTemiz(getS('zq_lvrank')));
}
