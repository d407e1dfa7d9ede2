/** What the career screen knows of each chapter, and which level comes next in it. */

import { Y2_ZQR_MIN } from '../../career/levels/championships';
import {
  CHAPTER_UNLOCK_N,
  chapterOpen,
  lvlDone,
  lvlOpen,
  lvlPassed,
  progCnt,
  YUZ_ESIK,
} from '../../career/progress/progress';
import { lvrGet } from '../../career/progress/ranks';
import { y2Blocked } from '../../career/race/botPace';
import type { ChapterCard } from '../../career/state';
import { KAR, KARG } from '../../career/state';
import { monoNow } from '../../core/clock';
import { guard } from '../../core/guard';
import { CHAPTERS } from '../../drive/level';
import type { Chapter, Rank } from '../../drive/types/level';
import { _L } from '../../i18n/text';
import type { ChapterKey } from '../../rules/rewards';
import { disc } from '../../shell/draw/shapes';
import { label } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { myZQR } from '../../vehicle/rating';
import { MENU_PLAY } from '../menu/layout';
import { HUE } from './colours';

/** After a pause of so long, progress that raises no version may have been made, ms. */
const STALE_AFTER = 500;
const RANKS: readonly Rank[] = ['S', 'A', 'B', 'C'];

const neededFor = ({ levels }: Chapter): number => Math.ceil(levels.length * YUZ_ESIK);
const hasUnseen = ({ key, levels }: Chapter): boolean => (KARG.g[key] ?? 0) < levels.length;
const isMain = ({ key, yan }: Chapter): boolean => !yan && key !== 'yuz' && key !== 'yuz2';

export const ratingGateText = (): string =>
  _L('ZQR {a} / EN AZ {b}').replace('{a}', `${myZQR()}`).replace('{b}', `${Y2_ZQR_MIN}`);

/** What is missing before chapter `index` opens. */
function lockText(index: number): string {
  const { key, yan, levels } = CHAPTERS[index];
  if (levels.length === 0) return _L('🔒 YAKINDA');
  if (key === 'yuz') {
    const missing = CHAPTERS.filter(isMain).reduce(
      (sum, main) => sum + Math.max(0, neededFor(main) - progCnt(main.key)),
      0,
    );
    return _L('Ana bölümlerde %80 · {n} eksik').replace('{n}', `${missing}`);
  }
  if (key === 'yuz2') {
    const first = CHAPTERS.find((chapter) => chapter.key === 'yuz');
    return first ? `${first.name} ${progCnt('yuz')}/${neededFor(first)}` : ' 0/80';
  }
  const anchor = CHAPTERS.findLast((other, i) => (yan ? other.key === yan : i < index && !other.yan));
  if (!anchor?.levels.length) return _L('🔒 YAKINDA');
  const needed = Math.min(CHAPTER_UNLOCK_N, anchor.levels.length);
  return `${anchor.name} ${Math.min(progCnt(anchor.key), CHAPTER_UNLOCK_N)}/${needed}`;
}

function ranksOf(key: ChapterKey, completed: number[]): Pick<ChapterCard, 'rk' | 'rh'> {
  const earned = completed.map((level) => lvrGet(key, level));
  const held = RANKS.map((rank) => ({ rank, count: earned.filter((other) => other === rank).length })).filter(
    ({ count }) => count > 0,
  );
  return {
    rk: held.map(({ rank, count }) => `${rank}×${count}`).join(' '),
    // The sort is stable, so a tie goes to the better letter.
    rh: held.toSorted((a, b) => b.count - a.count).at(0)?.rank ?? '',
  };
}

/** The "state" of chapter `i`. */
export function karDurum(i: number): ChapterCard {
  const { key, name, levels, yan } = CHAPTERS[i];
  const n = levels.length;
  const acik = n > 0 && chapterOpen(i);
  const done = Math.min(progCnt(key), n);
  const completed = [...levels.keys()].filter((level) => lvlDone(key, level));
  const mx = completed.at(-1) ?? -1;
  const progress = done >= n ? 'bitti' : done > 0 ? 'yarim' : 'yok';
  return {
    i,
    key,
    ad: name,
    n,
    yan: yan ?? '',
    acik,
    done,
    mx,
    bosluk: mx + 1 - completed.length,
    ...ranksOf(key, completed),
    durum: acik ? progress : 'kilit',
    yeni: hasUnseen(CHAPTERS[i]),
    kilit: acik ? '' : lockText(i),
    zqr: acik && key === 'yuz2' && y2Blocked() ? ratingGateText() : '',
  };
}

function countUnseen(): void {
  KAR.rozet = 0;
  for (const chapter of CHAPTERS) if (hasUnseen(chapter)) KAR.rozet++;
}

function rebuild(): void {
  KAR.d = CHAPTERS.map((_, i) => karDurum(i));
  countUnseen();
}

/** The record that is renewed next. */
let next = 0;

function renewNext(): void {
  next = (next + 1) % CHAPTERS.length;
  KAR.d[next] = karDurum(next);
  if (next === 0) countUnseen();
}

/** "Renews" the chapters' records: one at each look, but all at once after a change or a pause. If that fails, the old ones stay. */
export function karYenile(force = false): void {
  const now = monoNow();
  const areCurrent = KAR.vS === KAR.v && now - KAR.t < STALE_AFTER && KAR.d.length === CHAPTERS.length;
  KAR.vS = KAR.v;
  KAR.t = now;
  guard(force || !areCurrent ? rebuild : renewNext);
}

/** The "badge" on the main menu's career card: how many chapters have levels not yet seen. */
export function karRozetCiz(): void {
  countUnseen();
  if (KAR.rozet < 1) return;
  const x = MENU_PLAY.x + MENU_PLAY.w - 26;
  const y = MENU_PLAY.y + MENU_PLAY.h / 2;
  disc(HUE.purple, x, y, 14);
  label(KAR.rozet > 9 ? '9+' : String(KAR.rozet), x, y + 1, boldFont(15), HUE.night);
}

/** The "first not done" level that is open; one that was skipped with a pass only when no other is left. -1 for none. */
export function karIlkYapilmamis({ key, levels }: Chapter): number {
  let firstPassed = -1;
  for (let level = 0; level < levels.length; level++) {
    if (lvlDone(key, level) || !lvlOpen(key, level)) continue;
    if (!lvlPassed(key, level)) return level;
    if (firstPassed < 0) firstPassed = level;
  }
  return firstPassed;
}

/** The level with which chapter `i` goes on; -1 when it is locked or finished. */
export function karDevamHedef(i: number): number {
  const card = KAR.d[i];
  return card?.acik && card.done < card.n ? karIlkYapilmamis(CHAPTERS[i]) : -1;
}
