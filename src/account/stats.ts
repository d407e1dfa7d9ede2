/** The lifetime statistics: days, play time, earnings and online results. */

import { finite, isRecord } from '../core/json';
import { clamp } from '../core/math';
import { gunGecerli } from '../rules/day';
import { getS, putS } from '../shell/storage';
import { trophyCheck } from './hooks';
import { gunSunucu } from './serverDay';
import { STAT } from './state';
import { markUnsaved } from './unsaved';

/** The highest that any count goes. */
export const MOST_EARNED = 999_999_999;
const COUNTS = ['days', 'wins', 'races', 'earn', 'play'] as const;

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
export const statsForSave = (): typeof STAT => ({ ...STAT, play: Math.trunc(STAT.play) });

/** Stores the lifetime statistics. */
export function statSave(): void {
  putS('zq_stat', statsForSave());
  markUnsaved();
}

/** Counts today, unless it has been counted. */
export function statDayTick(): void {
  const today = gunSunucu();
  if (!gunGecerli(today) || (gunGecerli(STAT.lastDay) && today <= STAT.lastDay)) return;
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
  if (gunGecerli(lastDay) && lastDay > STAT.lastDay && lastDay <= gunSunucu()) STAT.lastDay = lastDay;
  statSave();
}
