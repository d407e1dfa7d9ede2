/** Tips about a level: as it begins, and after it was lost again and again. */

import { wallNow } from '../core/clock';
import { own } from '../core/json';
import { career, curChapterKey } from '../drive/level';
import { modeHas } from '../drive/mode';
import { MP } from '../drive/racers';
import { _L } from '../i18n/text';
import { UPG_MAX } from '../vehicle/constants';
import { S, UPG } from '../vehicle/state';
import { ustaFailClass } from './failClass';
import { ustaSave } from './memory';
import type { Saying } from './speech';
import { ustaSay, ustaUp } from './speech';
import type { FailRecord } from './state';
import { MENTOR } from './state';
import { LATE_BRAKING_TIP, TIPS, USTA_EARLY, USTA_START } from './tips.data';
import { ustaHeatAdvise } from './watch';

const FIRST_TIP_AT = 3;
const REMEMBERED = 5;
/** What must lie between two tips. */
const BETWEEN_TIPS = { failures: 2, ms: 60_000 };
const RECENT_BRAKING_SECONDS = 3;
const AFTER_FAILURE: Saying = { max: 2, fail: true, dur: 10 };

const levelKey = (chapter: string, idx: number): string => `${chapter}:${idx}`;

/** The translated tip for a class of failures. */
export function ustaFailTip(name: string): string {
  const brakedLate = name === 'brake' && S.time - MENTOR.lastBrakeT <= RECENT_BRAKING_SECONDS;
  const [text, upgrade, suffix] = brakedLate ? LATE_BRAKING_TIP : (own(TIPS, name) ?? TIPS.other);
  if (name === 'sprint' && UPG.turbo < UPG_MAX) {
    const more = ustaUp('motor', ` ${_L('MOTOR')}${_L(' ve TURBO yükseltmesi hızlandırır.')}`);
    return _L(text) + (more || _L(' Garajdaki yükseltmeler işi kolaylaştırır.'));
  }
  return _L(text) + (upgrade && suffix ? ustaUp(upgrade, _L(suffix)) : '');
}

/** The class that occurs most, at least twice; in a tie, the one that got there first. */
export function dominantClass(history: readonly string[]): string {
  const counts = new Map<string, number>();
  let best = { name: 'other', count: 1 };
  for (const name of history) {
    const count = (counts.get(name) ?? 0) + 1;
    counts.set(name, count);
    if (count > best.count) best = { name, count };
  }
  return best.name;
}

function tipDue(key: string, { n, tipN, tipAt }: FailRecord): boolean {
  if (n < FIRST_TIP_AT && !USTA_EARLY.includes(key)) return false;
  return tipN === 0 || (n - tipN >= BETWEEN_TIPS.failures && wallNow() - tipAt >= BETWEEN_TIPS.ms);
}

function giveTip(key: string, name: string): boolean {
  if (name === 'oil') return ustaHeatAdvise(AFTER_FAILURE);
  return ustaSay(`fail:${name}:${key}`, ustaFailTip(name), AFTER_FAILURE);
}

/** The running level is lost, for this reason. */
export function ustaOnFail(reason: string): void {
  const chapter = curChapterKey();
  if (!career.LEVEL || !chapter || modeHas('lesson') || MP.active) return;
  const key = levelKey(chapter, career.LEVEL.idx);
  const record = MENTOR.fails[key] ?? { n: 0, h: [], tipN: 0, tipAt: 0 };
  MENTOR.fails[key] = record;
  record.n++;
  record.h = [...record.h, ustaFailClass(reason)].slice(-REMEMBERED);
  if (tipDue(key, record) && giveTip(key, dominantClass(record.h))) {
    record.tipN = record.n;
    record.tipAt = wallNow();
  }
  ustaSave();
}

/** A level is won: its failures are forgotten. */
export function ustaOnDone(chapter: string, idx: number): void {
  const record = MENTOR.fails[levelKey(chapter, idx)];
  if (!record?.n) return;
  Object.assign(record, { n: 0, tipN: 0, h: [] });
  ustaSave();
}

/** The mentor's tip at the start of a level that has not been won yet. */
export function ustaLevelStart(): void {
  const chapter = curChapterKey();
  if (!career.LEVEL || !chapter) return;
  const key = levelKey(chapter, career.LEVEL.idx);
  const text = USTA_START[key];
  if (text) ustaSay(`start:${key}`, _L(text), { fail: true, dur: 9 });
}
