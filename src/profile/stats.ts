/** The lifetime statistics: days, play time, earnings and online results. */

import { finite, isRecord } from '../core/json';
import { clamp } from '../core/math';
import { garage } from '../garage/state';
import { CLOUD } from '../online/state';
import { getS, putS } from '../shell/storage';
import { gunSunucu } from '../shop/serverDay';
import { S } from '../vehicle/state';
import { trophyCheck } from './hooks';
import { STAT } from './state';
import { spPctAll } from './tallies';

const MOST_EARNED = 999_999_999;
const EARNINGS_SAVED_EVERY = 12;
const COUNTS = ['days', 'wins', 'races', 'earn', 'play'] as const;

/** The balance last seen, and what was earned since the save at game time `savedAt`. */
const earnings = { balance: 0, unsaved: 0, savedAt: 0 };

const isDay = (text: unknown): text is string => typeof text === 'string' && /^\d{4}-\d{2}-\d{2}$/.test(text);
const wholeCount = (value: unknown): number => clamp(Math.trunc(finite(value)), 0, MOST_EARNED);

function addFlags(stored: unknown): void {
  if (isRecord(stored)) for (const key of Object.keys(stored)) STAT.tr[key] = 1;
}

export function loadStats(): void {
  const stored = getS('zq_stat');
  const fields = isRecord(stored) ? stored : {};
  for (const count of COUNTS) STAT[count] = wholeCount(fields[count]);
  STAT.lastDay = typeof fields.lastDay === 'string' ? fields.lastDay : '';
  STAT.tr = {};
  addFlags(fields.tr);
}

/** The record as it is stored, and as it travels in the cloud save. */
const statsForSave = (): typeof STAT => ({ ...STAT, play: Math.trunc(STAT.play) });

/** Stores the lifetime statistics. */
export function statSave(): void {
  putS('zq_stat', statsForSave());
  CLOUD.dirty = true;
}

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

/** Counts today, unless it has been counted. */
export function statDayTick(): void {
  const today = gunSunucu();
  if (!isDay(today) || (isDay(STAT.lastDay) && today <= STAT.lastDay)) return;
  STAT.lastDay = today;
  STAT.days++;
  statSave();
}

/** Counts an online race that the server has confirmed. */
export function statMpResult(won: boolean): void {
  STAT.races++;
  if (won) STAT.wins++;
  statSave();
  trophyCheck();
}

/** Takes in the statistics of a restored save; nothing ever goes down. */
export function statMerge(saved: unknown): void {
  if (!isRecord(saved)) return;
  for (const count of COUNTS) STAT[count] = Math.max(STAT[count], wholeCount(saved[count]));
  addFlags(saved.tr);
  // A day from a device whose clock ran ahead would stop the counting here.
  const { lastDay } = saved;
  if (isDay(lastDay) && lastDay > STAT.lastDay && lastDay <= gunSunucu()) STAT.lastDay = lastDay;
  statSave();
}

/** The end of a join request's query, from which the server shows the player's figures. */
export const mpStatQ = (): string => `&w=${STAT.wins}&r=${STAT.races}&sp=${spPctAll()}`;
