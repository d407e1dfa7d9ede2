/** Counts every rise of the balance towards the lifetime earnings. */

import { STAT } from '../account/state';
import { MOST_EARNED, statSave } from '../account/stats';
import { S } from '../vehicle/state';
import { garage } from './state';

const EARNINGS_SAVED_EVERY = 12;

/** The balance last seen, and what was earned since the save at game time `savedAt`. */
const earnings = { balance: 0, unsaved: 0, savedAt: 0 };

/** Takes the current balance as the baseline from which earnings count. */
export function earnRebase(): void {
  earnings.balance = Math.trunc(garage.MONEY);
}

/** Adds what was earned since the last frame to the lifetime statistics. */
export function earnTick(): void {
  const gain = Math.trunc(garage.MONEY) - earnings.balance;
  earnings.balance += gain;
  if (gain > 0) {
    STAT.earn = Math.min(MOST_EARNED, STAT.earn + gain);
    earnings.unsaved += gain;
  }
  if (earnings.unsaved === 0 || S.time - earnings.savedAt <= EARNINGS_SAVED_EVERY) return;
  earnings.savedAt = S.time;
  earnings.unsaved = 0;
  statSave();
}
