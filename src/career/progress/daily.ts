/** The player's daily challenge: today's picks, and which of them are paid. */

import { nitroToday } from '../../account/serverDay';
import { CLOUD } from '../../account/state';
import { isRecord } from '../../core/json';
import { type DailyPick, pickOfId, SP_DAILY_N, spDailyPickFrom } from '../../rules/dailyPicks';
import { CHAPTER_KEYS } from '../../rules/rewards';
import type { DailyPicks } from '../../rules/wire/saves';
import { getS, putS } from '../../shell/storage';
import { DONE, SP_DAILY } from '../state';
import { progCnt, sortedLists } from './progress';

const MOST_IDS = 9;

/** The last pick, and the account, day, number of wins and paid picks that it was made for. */
const SPD_C = { uid: '', day: '', wins: -1, paid: SP_DAILY.ids, val: [] as DailyPick[] };

/** Every first win draws anew, so what has been paid keeps its place: a fourth pick would pay nothing. */
function withPaid(drawn: DailyPick[]): DailyPick[] {
  const earlier = SP_DAILY.ids.filter((id) => !drawn.some((pick) => pick.id === id)).flatMap(pickOfId);
  let open = SP_DAILY_N - SP_DAILY.ids.length;
  return [...earlier, ...drawn.filter(({ id }) => SP_DAILY.ids.includes(id) || open-- > 0)];
}

/** Today's picks; none without an account. */
export function spDailyPick(): DailyPick[] {
  const { uid } = CLOUD;
  const day = nitroToday();
  let wins = 0;
  for (const key of CHAPTER_KEYS) wins += progCnt(key);
  spDailyUsed();
  const paid = SP_DAILY.ids;
  if (SPD_C.uid !== uid || SPD_C.day !== day || SPD_C.wins !== wins || SPD_C.paid !== paid) {
    const val = uid ? withPaid(spDailyPickFrom(uid, day, sortedLists(DONE))) : [];
    Object.assign(SPD_C, { uid, day, wins, paid, val });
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
  if (!isRecord<DailyPicks>(reply)) return;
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
