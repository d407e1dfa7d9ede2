/** The table of every level's best grade: by chapter, a text with one sign for each level. */

import { entriesOf, own } from '../../core/json';

export type RankTable = Record<string, string>;

/** Grades from none to best (sıra: order). */
const LVR_SIRA = '.CBAS';
/** What a table from outside may hold: keys (anahtar), forbidden (yasak) keys, values. */
const LVR_ANAHTAR = /^[a-z0-9_]{1,24}$/;
const LVR_YASAK = ['__proto__', 'constructor', 'prototype'];
const LVR_RE = /^[SABC.]{0,400}$/;
const MOST_CHAPTERS = 64;

export const betterGrade = (a = '.', b = '.'): string => (LVR_SIRA.indexOf(b) > LVR_SIRA.indexOf(a) ? b : a);

/** Without the ungraded levels at its end. A pattern would try each run of points in the text, to its end. */
function trimmed(grades: string): string {
  let length = grades.length;
  while (grades[length - 1] === '.') length--;
  return grades.slice(0, length);
}

/** A clean (temiz) copy of a table from anywhere; bad entries are dropped one by one. */
export function lvrTemiz(table: unknown): RankTable {
  const clean: [string, string][] = [];
  for (const [key, value] of entriesOf(table)) {
    if (clean.length === MOST_CHAPTERS) break;
    if (!LVR_ANAHTAR.test(key) || LVR_YASAK.includes(key) || typeof value !== 'string' || !LVR_RE.test(value)) continue;
    const grades = trimmed(value);
    if (grades) clean.push([key, grades]);
  }
  return Object.fromEntries(clean);
}

/** Merges (birleş) two tables: the better grade of each level wins. */
export function lvrBirles(first: unknown, second: unknown): RankTable {
  const merged = lvrTemiz(first);
  for (const [key, theirs] of Object.entries(lvrTemiz(second))) {
    const ours = own(merged, key) ?? '';
    merged[key] = Array.from({ length: Math.max(ours.length, theirs.length) }, (_, i) =>
      betterGrade(ours[i], theirs[i]),
    ).join('');
  }
  return lvrTemiz(merged);
}

/** The grades' share in merging two conflicting saves into `out`. */
export function lvrBirlesim(older: { lvr?: unknown }, newer: { lvr?: unknown }, out: { lvr?: unknown }): void {
  if (!older.lvr && !newer.lvr) return;
  const merged = lvrBirles(older.lvr, newer.lvr);
  if (Object.keys(merged).length) out.lvr = merged;
  else delete out.lvr;
}
