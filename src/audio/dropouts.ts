// Dropouts: the moments at which the device had to play filler because the graph was late.
import { attempt } from '../core/guard';
import { finite, isRecord } from '../core/json';
import type { Dropouts } from './state';

export const DAY_MS = 86_400_000;
const MEMORY_MS = 20000;

/** Events and seconds since the context began; the seconds may be NaN. */
export interface DropoutCount {
  n: number;
  d: number;
}

/** The platform's own count, or null where it keeps none. Platforms differ in what they call it. */
export function playoutCount(ac: AudioContext): DropoutCount | null {
  const read = (): unknown => Reflect.get(ac, 'playoutStats') ?? Reflect.get(ac, 'playbackStats');
  const stats = attempt(read, null);
  if (!isRecord(stats)) return null;
  const n = finite(stats.fallbackFramesEvents, finite(stats.underrunEvents, -1));
  const d = finite(finite(stats.fallbackFramesDuration, Number.NaN) / 1000, finite(stats.underrunDuration, Number.NaN));
  return n >= 0 ? { n, d } : null;
}

/** Adds a reading to a list if it found dropouts, and forgets those that are too old to matter. */
export function remember(list: Dropouts[], w: number, events: number, seconds: number): void {
  if (events > 0 || seconds > 0) list.push([w, events, seconds]);
  while (list.length && w - list[0][0] > MEMORY_MS) list.shift();
}

/** Whether the last `spanMs` hold that many events, or that many seconds, of dropouts. */
export function dropoutsWithin(list: Dropouts[], w: number, spanMs: number, events: number, seconds: number): boolean {
  const recent = list.filter(([at]) => w - at <= spanMs);
  const sum = (column: 1 | 2) => recent.reduce((total, entry) => total + entry[column], 0);
  return sum(1) >= events || sum(2) >= seconds;
}
