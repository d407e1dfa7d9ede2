/** The league's time. */

import { monoNow } from '../core/clock';
import { _L } from '../i18n/text';
import { MPLB } from './state';

const DAY_S = 86_400;

/** The league server's time in ms; null before its first answer. */
export function lig2ServerNow(): number | null {
  const { period, serverBase, monoBase } = MPLB;
  return period && serverBase ? serverBase + Math.max(0, monoNow() - monoBase) : null;
}

/** Hours, minutes and seconds, each with two digits. */
export const clockText = (seconds: number): string => new Date(seconds * 1000).toISOString().slice(11, 19);

/** Whole seconds as a countdown, with the days before it. */
export function ligSeritClock(seconds: number): string {
  const days = Math.floor(seconds / DAY_S);
  return days > 0 ? _L('{n}g ').replace('{n}', `${days}`) + clockText(seconds) : clockText(seconds);
}
