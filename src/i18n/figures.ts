/** Ordinals and percentages, which Turkish writes in its own way. */

import { i18n } from './state';
import { writesComma } from './units';

const ORDINAL_ENDINGS: Record<string, string> = { one: 'st', two: 'nd', few: 'rd' };
const ENGLISH_ORDINALS = new Intl.PluralRules('en', { type: 'ordinal' });

/** The figure before a piece such as ". VİTES": in Turkish the piece's point makes the ordinal, in English "2nd". */
export function ordinal(figure: number | string): string {
  if (i18n.LANG === 'tr' || Number.isNaN(Number(figure))) return String(figure);
  return figure + (ORDINAL_ENDINGS[ENGLISH_ORDINALS.select(Number(figure))] ?? 'th');
}

/** "%80" in Turkish, "80%" elsewhere. `label` is a translated piece that ends with the sign. */
export function percentText(figure: number | string, label = '%'): string {
  return i18n.LANG === 'tr' ? label + figure : `${label.slice(0, -1)}${figure}%`;
}

/** The translated words after a count. Turkish has one form; in English, one of a thing loses its "s". */
export function afterCount(count: number, words: string): string {
  return count === 1 && i18n.LANG === 'en' ? words.replace(/(?<=^ *[a-z]+)s\b/, '') : words;
}

/** A number in groups of three digits: "12.500", but "12,500" for readers to whom that is twelve and a half. */
export function fmtMoney(n: number): string {
  return String(n).replace(/\B(?=(\d{3})+(?!\d))/g, writesComma() ? '.' : ',');
}

/** A time in seconds with two decimals, or a dash where there is none. */
export function secs(t: unknown): string {
  return typeof t === 'number' && Number.isFinite(t) ? t.toFixed(2) : '—';
}

/** A part of a time of day. */
export const twoDigits = (n: number): string => String(n).padStart(2, '0');
