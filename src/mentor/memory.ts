/** What the mentor remembers from one launch to the next. */

import { finite, isRecord, parseRecord } from '../core/json';
import { lsGet, lsSet } from '../shell/storage';
import type { FailRecord } from './state';
import { MENTOR } from './state';

const MENTOR_LS = 'zq_usta';

function readTable<T>(stored: unknown, read: (value: unknown) => T): Record<string, T> {
  return Object.fromEntries(Object.entries(isRecord(stored) ? stored : {}).map(([key, value]) => [key, read(value)]));
}

function readFailures(stored: unknown): FailRecord {
  const { n, h, tipN, tipAt } = isRecord(stored) ? stored : ({} as Record<string, unknown>);
  const classes = Array.isArray(h) ? h.filter((name) => typeof name === 'string') : [];
  return { n: finite(n), h: classes, tipN: finite(tipN), tipAt: finite(tipAt) };
}

export function ustaLoad(): void {
  const { seen, fails, off } = parseRecord(lsGet(MENTOR_LS));
  MENTOR.seen = readTable(seen, finite);
  MENTOR.fails = readTable(fails, readFailures);
  MENTOR.off = Boolean(off);
}

export function ustaSave(): void {
  const { seen, fails, off } = MENTOR;
  lsSet(MENTOR_LS, JSON.stringify({ seen, fails, off }));
}

/** The setting that silences the mentor. */
export function ustaSetOff(off: boolean): void {
  MENTOR.off = off;
  if (off) MENTOR.on = false;
  ustaSave();
}
