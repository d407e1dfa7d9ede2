/** Figures with what belongs to them, in each language's way. */

import { i18n, type Language } from './state';
import { writesComma } from './units';

const ORDINAL_ENDINGS: Record<string, string> = { one: 'st', two: 'nd', few: 'rd' };
const ENGLISH_ORDINALS = new Intl.PluralRules('en', { type: 'ordinal' });

/** The figure before a piece such as ". VİTES", whose translation makes the ordinal; only English has "2nd". */
export function ordinal(figure: number | string): string {
  if (i18n.LANG !== 'en' || Number.isNaN(Number(figure))) return String(figure);
  return figure + (ORDINAL_ENDINGS[ENGLISH_ORDINALS.select(Number(figure))] ?? 'th');
}

/** They part a figure from its percent sign. */
const SPACED_PERCENT: readonly Language[] = ['fr', 'es'];

/** "%80" in Turkish, "80%" or "80 %" elsewhere. `label` is a translated piece that ends with the sign. */
export function percentText(figure: number | string, label = '%'): string {
  if (i18n.LANG === 'tr') return label + figure;
  return `${label.slice(0, -1)}${figure}${SPACED_PERCENT.includes(i18n.LANG) ? ' %' : '%'}`;
}

/** The translated words after a count. Turkish has one form; in English, one of a thing loses its "s". */
export function afterCount(count: number, words: string): string {
  return count === 1 && i18n.LANG === 'en' ? words.replace(/(?<=^ *[a-z]+)s\b/, '') : words;
}

/** A translated text with a count in the place of its "{n}". */
export function withCount(text: string, count: number): string {
  return text.replace(/\{n\}(.*)/s, (_, words) => count + afterCount(count, words));
}

/** A number in groups of three digits: "12.500", but "12,500" for readers to whom that is twelve and a half. */
export function fmtMoney(n: number): string {
  return String(n).replace(/\B(?=(\d{3})+(?!\d))/g, writesComma() ? '.' : ',');
}

const PLURAL_RULES: Partial<Record<Language, Intl.PluralRules>> = {
  ru: new Intl.PluralRules('ru'),
  pl: new Intl.PluralRules('pl'),
};

/** Which plural form ("çoğul sırası") a count takes: 0 one, 1 few, 2 many. Only Russian and Polish have the last. */
export function gorevCogulSira(language: Language, count: number): 0 | 1 | 2 {
  const whole = Math.abs(Math.trunc(count));
  const form = PLURAL_RULES[language]?.select(whole) ?? (whole === 1 ? 'one' : 'few');
  return form === 'one' ? 0 : form === 'few' ? 1 : 2;
}

/** A time in seconds with two decimals, or a dash where there is none. */
export function secs(t: unknown): string {
  return typeof t === 'number' && Number.isFinite(t) ? t.toFixed(2) : '—';
}

/** A part of a time of day. */
export const twoDigits = (n: number): string => String(n).padStart(2, '0');
