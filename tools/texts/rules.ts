/** What a translation must keep of its Turkish source, because code joins, fills, cuts and rewrites it. */
import { TURKISH_LETTER } from './collect';

/** True where the translation keeps the rule. */
type Rule = (source: string, text: string) => boolean;

const all = (text: string, pattern: RegExp): string[] => text.match(pattern) ?? [];
const count = (text: string, piece: string) => text.split(piece).length - 1;

/** Both hold the same matches, in any order. */
function same(pattern: RegExp, plain = (match: string) => match): Rule {
  const matches = (text: string) => all(text, pattern).map(plain).sort().join('|');
  return (source, text) => matches(source) === matches(text);
}

const PLACEHOLDER = /\{\w+\}/g;
const SYMBOL = /[\p{Extended_Pictographic}\p{So}←-⇿·•…×−≈‹›＋]/gu;
const MARKER = /^ *[\p{Extended_Pictographic}\p{So}←-⇿](?:\p{Extended_Pictographic}|\u200d|\ufe0f)* ?/u;
const CLOSING_SYMBOL = /\p{Extended_Pictographic}\ufe0f? *$/u;
const FIGURE = /\d+(?:[.,]\d+)*/g;
const OPENING_MARK = /[(:%#=+−×]$/;
/** A Turkish case ending or ordinal point, which hangs on the value before it. */
const SUFFIX = /^(?:['’]\p{Ll}|\. )/u;
/** What stays in small letters among capitals. */
const SMALL = /\{\w+\}|km\/[hs]|\b(?:km|m|s|min|hp|rpm)\b|(?<=\d)(?:st|nd|rd|th)\b/g;

const NO_LETTER = String.raw`(?![\p{L}/])`;
/** The units by which code finds a figure: as the source writes them, and as a translation may. */
const UNITS = [
  ['km/[sh]', 'km/h|km/j|km/jam|км/ч|किमी/घं|किमी/घंटा'],
  ['km|KM', 'km|KM|км|किमी|公里'],
  ['m|metre', 'm'],
  ['L|litre', 'L|litre|lt|liter|litro|litri|litr|литр|लीटर|リットル|升|리터'],
  ['dk|dakika', 'min|minutes?|menit|мин|मिनट|分钟|分|분'],
].map((forms) =>
  forms.map((units) => new RegExp(String.raw`(?:\d+(?:[.,]\d+)?|\{km\})(?= ?(?:${units})${NO_LETTER})`, 'gu')),
);
/** A duration in a Turkish text; a gate's "+16 sn" is none. */
export const DURATION = /(?<![\d.,+])\d+\s*(?:saniyede|saniye|sn|dakika|dk)(?!\p{L})/u;

const keepsEnd =
  (pattern: RegExp): Rule =>
  (source, text) =>
    !pattern.test(source) || source.match(pattern)?.[0] === text.match(pattern)?.[0];

function keepsLeadingBlanks(source: string, text: string): boolean {
  // A sentence that goes on after a value may need its punctuation first.
  if (SUFFIX.test(source) || (source.startsWith(' ') && /^[.,]/.test(text))) return true;
  return source.search(/[^ ]|$/) === text.search(/[^ ]|$/);
}

const hasSmallLetters = (text: string) => /\p{Ll}/u.test(text.replace(SMALL, ''));

function keepsUnits(source: string, text: string): boolean {
  return UNITS.every(([written, translated]) => all(source, written).every((n) => all(text, translated).includes(n)));
}

/** Each rule under the words that tell its breach. */
const RULES: Record<string, Rule> = {
  'is empty': (_, text) => text.trim() !== '',
  'has a Turkish letter': (_, text) => !TURKISH_LETTER.test(text),
  'changes the placeholders': same(PLACEHOLDER),
  'changes the blanks at its start': keepsLeadingBlanks,
  'changes the blanks at its end': same(/ +$/g),
  'changes the double blanks or line breaks': same(/ {2,}|\n/g),
  'loses the separator at its start': keepsEnd(/^ *[·—/→():+×•≤=]/),
  'loses the separator at its end': keepsEnd(/[·—/→():+×•≤=] +$/),
  'loses the mark that a figure follows': keepsEnd(OPENING_MARK),
  'moves the opening symbol': (source, text) => source.startsWith('💎') || keepsEnd(MARKER)(source, text),
  'moves the closing symbol': keepsEnd(CLOSING_SYMBOL),
  'changes the symbols': same(SYMBOL),
  'changes the parts around " · "': (source, text) => count(source, ' · ') === count(text, ' · '),
  'changes the figures': same(FIGURE, (figure) => figure.replaceAll(',', '.')),
  'parts a figure from its unit': keepsUnits,
  'writes a speed unit that miles cannot replace': (_, text) => !/km\/s|KM\/[HS]|kph|kmh/.test(text),
  'is not in capitals': (source, text) =>
    !/\p{Lu}{2}/u.test(source) || hasSmallLetters(source) || !hasSmallLetters(text),
  'loses the year at its end': keepsEnd(/\(\d{4}\)$/),
};

/** What is wrong with a translation; nothing for a sound one. */
export function breaches(source: string, text: string): string[] {
  return Object.entries(RULES).flatMap(([breach, holds]) => (holds(source, text) ? [] : [breach]));
}
