/** The player's daily challenge: today's picks, and which of them are paid. */

import { gunSunucu } from '../../account/serverDay';
import { CLOUD } from '../../account/state';
import { isRecord } from '../../core/json';
import { type DailyPick, dayOfPick, pickOfId, SP_DAILY_N, spDailyPickFrom } from '../../rules/dailyPicks';
import { CHAPTER_KEYS } from '../../rules/rewards';
import type { DailyPicks } from '../../rules/wire/saves';
import { getS, putS } from '../../shell/storage';
import { DONE, SP_DAILY, SP_REPLAY_PENDING } from '../state';
import { progCnt, sortedLists } from './progress';

const MOST_IDS = 9;

/** The last pick, and the account, day, number of wins and won picks that it was made for. */
const SPD_C = { uid: '', day: '', wins: -1, won: '', val: [] as DailyPick[] };

/** A day's picks that are paid, and those whose claims still wait for the server. */
function wonPicks(day: string): string[] {
  const waiting = SP_REPLAY_PENDING.filter(({ dly, id }) => dly && dayOfPick(id) === day).map(({ id }) => id);
  return [...new Set([...SP_DAILY.ids, ...waiting])];
}

/** Every first win draws anew, so what has been won keeps its place: a fourth pick would pay nothing. */
function withWon(drawn: DailyPick[], won: string[]): DailyPick[] {
  const earlier = won.filter((id) => !drawn.some((pick) => pick.id === id)).flatMap(pickOfId);
  let open = SP_DAILY_N - won.length;
  return [...earlier, ...drawn.filter(({ id }) => won.includes(id) || open-- > 0)];
}

/** Today's picks; none without an account. */
export function spDailyPick(): DailyPick[] {
  const { uid } = CLOUD;
  const day = gunSunucu();
  let wins = 0;
  for (const key of CHAPTER_KEYS) wins += progCnt(key);
  spDailyUsed();
  const ids = wonPicks(day);
  const won = ids.join();
  if (SPD_C.uid !== uid || SPD_C.day !== day || SPD_C.wins !== wins || SPD_C.won !== won) {
    const val = uid ? withWon(spDailyPickFrom(uid, day, sortedLists(DONE)), ids) : [];
    Object.assign(SPD_C, { uid, day, wins, won, val });
  }
  return SPD_C.val;
}

export const spDailySave = (): void => putS('zq_spd', SP_DAILY);
export const spDailyOn = (): boolean => SP_DAILY.on === 1 && Boolean(CLOUD.uid);
export const spDailyNeedSync = (): boolean => Boolean(CLOUD.uid) && SP_DAILY.sync !== gunSunucu();
export const spDailyClaimed = (id: string): boolean => SP_DAILY.day === gunSunucu() && SP_DAILY.ids.includes(id);

export function spDailyIs(key: string, idx: number): DailyPick | null {
  return spDailyPick().find((pick) => pick.key === key && pick.idx === idx) ?? null;
}

/** The id under which a win of this level now would be one of today's, if it still can be. */
export function openPick(key: string, idx: number): string | undefined {
  const pick = spDailyOn() ? spDailyIs(key, idx) : null;
  return pick && !spDailyClaimed(pick.id) ? pick.id : undefined;
}

function setPaidToday(ids: unknown): void {
  SP_DAILY.day = gunSunucu();
  SP_DAILY.ids = Array.isArray(ids) ? ids.filter((id) => typeof id === 'string').slice(0, MOST_IDS) : [];
  SP_DAILY.used = SP_DAILY.ids.length;
}

/** Picks paid today. */
export function spDailyUsed(): number {
  if (SP_DAILY.day !== gunSunucu()) {
    setPaidToday([]);
    spDailySave();
  }
  return SP_DAILY.used;
}

/** One that was won before midnight does not count against today. */
export function noteDailyPaid(id: string): void {
  if (dayOfPick(id) !== gunSunucu()) return;
  spDailyUsed();
  if (!SP_DAILY.ids.includes(id)) setPaidToday([...SP_DAILY.ids, id]);
  spDailySave();
}

/** Takes the server's word on the daily challenge. */
export function spDailyReply(reply: unknown): void {
  if (!isRecord<DailyPicks>(reply)) return;
  SP_DAILY.on = reply.on ? 1 : 0;
  if (typeof reply.day === 'string' && reply.day) SP_DAILY.sync = reply.day;
  if (reply.day === gunSunucu()) setPaidToday(reply.ids);
  spDailySave();
}

export function loadDaily(): void {
  const value = getS('zq_spd');
  const stored = isRecord(value) ? value : {};
  SP_DAILY.on = stored.on ? 1 : 0;
  SP_DAILY.sync = typeof stored.sync === 'string' ? stored.sync : '';
  setPaidToday(stored.day === gunSunucu() ? stored.ids : []);
}
