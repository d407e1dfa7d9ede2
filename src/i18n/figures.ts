/** Figures with what belongs to them, in each language's way. */

import { own } from '../core/json';
import { i18n, type Language } from './state';
import { _L } from './text';
import { writesComma } from './units';

/** Makes the text of each figure only once, for what is drawn in every frame. */
function kept(write: (figure: number) => string): (figure: number) => string {
  const texts = new Map<number, string>();
  let language = i18n.LANG;
  return (figure) => {
    if (language !== i18n.LANG) texts.clear();
    language = i18n.LANG;
    const text = texts.get(figure) ?? write(figure);
    texts.set(figure, text);
    return text;
  };
}

const ORDINAL_ENDINGS: Record<string, string> = { one: 'st', two: 'nd', few: 'rd' };
const ENGLISH_ORDINALS = new Intl.PluralRules('en', { type: 'ordinal' });

/** The figure before a piece such as ". VİTES", whose translation makes the ordinal; only English has "2nd". */
export function ordinal(figure: number | string): string {
  if (i18n.LANG !== 'en' || Number.isNaN(Number(figure))) return String(figure);
  return figure + (ORDINAL_ENDINGS[ENGLISH_ORDINALS.select(Number(figure))] ?? 'th');
}

/** A place in a ranking: "4." in Turkish, "4th" in English, "4位" in Japanese. French has a form of its own for the first. */
export const rankText = kept((place) => (place === 1 ? _L('1.') : _L('{n}.').replace('{n}', ordinal(place))));

/** They part a figure from its percent sign. */
const SPACED_PERCENT: readonly Language[] = ['fr', 'es'];

const signAfter = (figure: number | string): string => figure + (SPACED_PERCENT.includes(i18n.LANG) ? ' %' : '%');

/** "%80" in Turkish, "80%" or "80 %" elsewhere. `label` is a translated piece that ends with the sign. */
export function percentText(figure: number | string, label = '%'): string {
  return i18n.LANG === 'tr' ? label + figure : label.slice(0, -1) + signAfter(figure);
}

/** The same for whole percentages without a label. */
export const wholePercent = kept((percent) => percentText(percent));

/** "80%" on gauges and bars, which write the sign last in Turkish too. */
export const gaugePercent = kept(signAfter);

/** What stands between a label and its value. */
const COLONS: Partial<Record<Language, string>> = { fr: ' : ', zh: '： ' };

/** "Wins: 9". A label whose own text ends with a colon needs no such help. */
export const labelled = (label: string, value: number | string): string => label + (COLONS[i18n.LANG] ?? ': ') + value;

/** What one thing is called, where a text has no wording that fits any count. In English it just loses its "s". */
const ONE: Partial<Record<Language, Readonly<Record<string, string>>>> = {
  de: { Autos: 'Auto', Bots: 'Bot', Freunde: 'Freund', GEMS: 'GEM', Minuten: 'Minute', Siege: 'Sieg' },
  fr: { bots: 'bot', GEMMES: 'GEMME', victoires: 'victoire' },
  es: { amigos: 'amigo', bots: 'bot', GEMAS: 'GEMA' },
  pt: { bots: 'bot', GEMAS: 'GEMA' },
  it: { amici: 'amico', gare: 'gara', GEMME: 'GEMMA', giocatori: 'giocatore', vittorie: 'vittoria' },
};

/** The translated words after a count, the first of which names what is counted. Turkish has one form. */
export function afterCount(count: number, words: string): string {
  if (count !== 1) return words;
  if (i18n.LANG === 'en') return words.replace(/(?<=^ *[a-z]+)s\b/i, '');
  return words.replace(/[a-z]+/i, (word) => own(ONE[i18n.LANG] ?? {}, word) ?? word);
}

/** A translated text with a count in the place of its "{n}". */
export function withCount(text: string, count: number): string {
  return text.replace(/\{n\}(.*)/s, (_, words) => count + afterCount(count, words));
}

/** They part the groups of a long number by a blank, as their tables do. */
const SPACED_GROUPS: readonly Language[] = ['fr', 'ru', 'pl'];

/** A number in groups of three digits: "12.500", but "12,500" for readers to whom that is twelve and a half. */
export function fmtMoney(n: number): string {
  const mark = SPACED_GROUPS.includes(i18n.LANG) ? '\u00a0' : writesComma() ? '.' : ',';
  return String(n).replace(/\B(?=(\d{3})+(?!\d))/g, mark);
}

const PLURAL_RULES: Partial<Record<Language, Intl.PluralRules>> = {
  ru: new Intl.PluralRules('ru'),
  pl: new Intl.PluralRules('pl'),
};

/** Which plural form ("çoğul sırası") a count takes: 0 one, 1 few, 2 many. Only Russian and Polish have the last. */
function gorevCogulSira(language: Language, count: number): 0 | 1 | 2 {
  const whole = Math.abs(Math.trunc(count));
  const form = PLURAL_RULES[language]?.select(whole) ?? (whole === 1 ? 'one' : 'few');
  return form === 'one' ? 0 : form === 'few' ? 1 : 2;
}

export { gorevCogulSira as pluralForm };

/** A number with decimals. Turkish displays write a point too, though its speeds have a comma. */
export function decimalText(value: number, decimals: number): string {
  const figure = value.toFixed(decimals);
  return i18n.LANG !== 'tr' && writesComma() ? figure.replace('.', ',') : figure;
}

/** A time in seconds with two decimals, or a dash where there is none. */
export function secs(t: unknown): string {
  return typeof t === 'number' && Number.isFinite(t) ? decimalText(t, 2) : '—';
}

/** Seconds on the missions' displays: "12.9 s" in Turkish too, "12,9 с" in Russian. */
export function secondsText(seconds: number, decimals = 0): string {
  return decimalText(seconds, decimals) + (i18n.LANG === 'tr' ? ' s' : _L(' sn'));
}

/** The units whose signs are international, but for the letters of Russian. */
const RUSSIAN_UNITS = { Nm: 'Нм', kg: 'кг', L: 'л', m: 'м', 'm/s': 'м/с', s: 'с' };

export const unitSign = (sign: keyof typeof RUSSIAN_UNITS): string => (i18n.LANG === 'ru' ? RUSSIAN_UNITS[sign] : sign);

/** A part of a time of day. */
export const twoDigits = (n: number): string => String(n).padStart(2, '0');
