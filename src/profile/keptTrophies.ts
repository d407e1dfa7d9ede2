/** Chapters have grown after players had finished them. These migrations ("göç") let them keep their trophies. */

import { tk15Uzlas, trophyCheck } from '../account/hooks';
import { CLOUD, STAT } from '../account/state';
import { statSave } from '../account/stats';
import { lvlDone } from '../career/progress/progress';
import { careerProgress, chDoneCount, countsInCareer, isComplete, levelsDone } from '../career/progress/tallies';
import { isRecord, parseJson } from '../core/json';
import { multiplayer } from '../multiplayer/state';
import type { ChapterKey } from '../rules/rewards';
import { lsGet, lsSet } from '../shell/storage';

/** The old ("eski") length of the patrol chapter. */
export const TK15_ESKI = 10;
/** The old length of the escape chapter. */
export const KC30_ESKI = 15;

/** The accounts whose progress the server has confirmed in this launch. */
export const TK15_UZ = new Set<string>();

/** Marks in `STAT.tr`; the account follows the prefix. */
const MARK = {
  patrolKept: 'tk15c:',
  patrolMigrated: 'tk15g:',
  careerKept: 'kc30k:',
  escapeKept: 'kc30c:',
  escapeMigrated: 'kc30g:',
  careerKeptWithCrew: 'kp2:',
  crewMigrated: 'kp2g:',
} as const;
type Mark = (typeof MARK)[keyof typeof MARK];

const keyOf = (mark: Mark): string => mark + (CLOUD.uid || 'yerel');
const has = (mark: Mark): boolean => STAT.tr[keyOf(mark)] === 1;

function set(mark: Mark): void {
  if (has(mark)) return;
  STAT.tr[keyOf(mark)] = 1;
  statSave();
}

export function isKept(trophy: string): boolean {
  if (trophy === 'takip') return has(MARK.patrolKept);
  if (trophy === 'kacak') return has(MARK.escapeKept);
  return trophy === 'kariyer' && (has(MARK.careerKept) || has(MARK.careerKeptWithCrew));
}

function firstLevelsDone(key: ChapterKey, count: number): boolean {
  for (let i = 0; i < count; i++) if (!lvlDone(key, i)) return false;
  return true;
}

const careerDoneWithout = (...left: ChapterKey[]): boolean =>
  isComplete(levelsDone((chapter) => countsInCareer(chapter) && !left.includes(chapter.key)));

const tk15Eski = (): boolean => firstLevelsDone('takip', TK15_ESKI);

/** An account inherits the verdict that the device reached before it had one. */
function patrolVerdict(): boolean {
  const stored = parseJson(lsGet('zq_tk15y'));
  return CLOUD.uid && isRecord(stored) ? stored.c === 1 : tk15Eski();
}

/** The patrol chapter grew from 10 levels to 15. */
export function tk15KupaGoc(): void {
  if (isComplete(chDoneCount('takip'))) set(MARK.patrolKept);
  if (lsGet('zq_tk15a') === null && lsSet('zq_tk15a', '1') && tk15Eski()) set(MARK.patrolKept);

  if (has(MARK.patrolMigrated) || (CLOUD.uid && !TK15_UZ.has(CLOUD.uid))) return;
  const earned = patrolVerdict();
  set(MARK.patrolMigrated);
  if (earned) set(MARK.patrolKept);
  if (!CLOUD.uid) lsSet('zq_tk15y', JSON.stringify({ c: earned ? 1 : 0 }));
}

/** The escape chapter grew beyond 15 levels, and began to count in the career. */
export function kc30KupaGoc(): void {
  if (isComplete(careerProgress())) set(MARK.careerKept);
  if (isComplete(chDoneCount('kacak'))) set(MARK.escapeKept);

  if (has(MARK.escapeMigrated)) return;
  set(MARK.escapeMigrated);
  if (has(MARK.crewMigrated) ? careerDoneWithout('kacak') : careerDoneWithout('kacak', 'takip2')) set(MARK.careerKept);
  if (firstLevelsDone('kacak', KC30_ESKI)) set(MARK.escapeKept);
}

/** The crew chase joined the career. True when the career's trophy is kept from now on. */
export function p2KupaGoc(): boolean {
  if (has(MARK.careerKeptWithCrew)) return false;
  const earned = isComplete(careerProgress()) || (!has(MARK.crewMigrated) && careerDoneWithout('takip2'));
  set(MARK.crewMigrated);
  if (earned) set(MARK.careerKeptWithCrew);
  return earned;
}

tk15Uzlas.define(() => {
  if (!CLOUD.uid || TK15_UZ.has(CLOUD.uid)) return;
  if (CLOUD.pend || multiplayer.MP_CREATE_REQ || multiplayer.MP_JOIN_REQ) return;
  TK15_UZ.add(CLOUD.uid);
  trophyCheck(true);
});
