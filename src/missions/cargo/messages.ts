/** The mission's one line of text over the road. */

import { KU } from './state';

/** The colours in which the mission speaks. */
export const CARGO_COL = {
  plain: '#e8eef7',
  good: '#54c47a',
  great: '#4ecdc4',
  news: '#7fd1ff',
  bad: '#ff6b6b',
  perfect: '#54ff7a',
  warn: '#ff9f43',
} as const;

/** Shows a translated text for some seconds, in place of the one before. */
export function kuMsg(text: string, col: string = CARGO_COL.plain, dur = 1.6): void {
  KU.msg = { t: 0, dur, text, col };
}

export function stepMessage(dt: number): void {
  if (!KU.msg) return;
  KU.msg.t += dt;
  if (KU.msg.t >= KU.msg.dur) KU.msg = null;
}
