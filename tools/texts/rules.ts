/** What a translation must keep of its Turkish source, because code joins, fills, cuts and rewrites it. */
import { type Language, SECOND_MEANINGS } from '../../src/i18n/state';
import { SPD_DEC_VIRGUL } from '../../src/i18n/units';
import { TURKISH_LETTER } from './collect';

/** True where the translation keeps the rule. */
type Rule = (source: string, text: string, language: Language) => boolean;

/** The Turkish letters that a language has itself. */
const OWN_LETTERS: Partial<Record<Language, RegExp>> = { de: /[öüÖÜ]/g, fr: /[çÇ]/g, es: /[üÜ]/g, pt: /[çÇüÜ]/g };
/** They part thousands with a blank. */
const BLANK_GROUPS: readonly Language[] = ['fr', 'ru', 'pl'];

const FULL_WIDTH = /[！（）：；？＋]/g;
const narrow = (sign: string) => (sign === '＋' ? sign : String.fromCharCode(sign.charCodeAt(0) - 0xfee0));

/** The text with its language's own typography undone, so that all compare alike. */
function plainly(text: string, language: Language): string {
  let plain = text.replace(FULL_WIDTH, narrow);
  if (BLANK_GROUPS.includes(language)) plain = plain.replace(/(?<=\d) (?=\d{3}(?!\d))/g, '.');
  if (SPD_DEC_VIRGUL.includes(language)) plain = plain.replace(/(?<=\d),(?=\d{1,2}(?!\d))/g, '.');
  return language === 'fr' ? plain.replace(/(?<=\S) (?=[:;!?])/g, '') : plain;
}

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
const SUFFIX = /^(?:['’]\p{L}|\. )/u;
/** What may not follow a unit, or code would not know it. Chinese, Japanese, Korean and Hindi letters may. */
const NO_LETTER = String.raw`(?![/\p{Script=Latin}\p{Script=Cyrillic}])`;
/** Units keep their case among capitals, in any language. */
const SMALL_UNITS =
  'km/[hsj]|km/jam|км/ч|[kcm]?m|км|м|kg|кг|s|sn|с|min|мин|dtk|menit|Sek|Min|hp|ch|cv|л\\.с|rpm|tr/min|obr/min|об/мин|U/min|bar|ms|px';
/** What stays in small letters among capitals: placeholders, units, and the ending of an ordinal. */
const SMALL = new RegExp(String.raw`\{\w+\}|(?<!\p{L})(?:${SMALL_UNITS})(?!\p{L})|(?<=\d)\p{Ll}{1,3}(?!\p{L})`, 'gu');

const unitForms = (forms: string[]) =>
  forms.map((units) => new RegExp(String.raw`(?:\d+(?:[.,]\d+)?|\{km\})(?= ?(?:${units})${NO_LETTER})`, 'gu'));
/** The units by which code finds a figure: as the source writes them, and as a translation may. */
const UNITS = [
  ['km/[sh]', 'km/h|km/j|km/jam|км/ч|किमी/घं|किमी/घंटा'],
  ['km|KM', 'km|KM|км|किमी|公里'],
  ['m|metre', 'm'],
  ['L|litre', 'L|litre|lt|liter|litro|litri|litr|литр|लीटर|リットル|升|리터'],
].map(unitForms);
/** Minutes are found in goals alone; elsewhere they are written out as the language likes. */
const MINUTES = unitForms(['dk|dakika', 'min|Min|minutes?|menit|мин|मिनट|分钟|分|분']);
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

/** The speed units that miles replace after a figure; any other form of one would stay. */
const LASTING_SPEED =
  /km\/s|KM\/[HS]|kph|kmh|公里\/|公里每|\d ?(?:キロ|킬로)(?!メートル|グラム|미터|그램)|км\/(?!ч(?!\p{L}))|किमी\/(?!घं(?:टा)?(?![\p{L}\p{M}]))/u;
/** Their kilometre has letters of their own. */
const OWN_KILOMETRE: readonly Language[] = ['ru', 'hi', 'zh'];
const LATIN_KILOMETRE = /(?<![\p{L}{])km(?![\p{L}/])/iu;
/** Three words or more. */
const SENTENCE = /\p{L}{2,}.* \p{L}{2,}.* \p{L}{2,}/u;

/** Such as "DNF", which most languages say in a common word. */
const ABBREVIATION = /^[^\p{Ll}AEIİOÖUÜ\d]{2,4}$/u;

const hasSmallLetters = (text: string) => /\p{Ll}/u.test(text.replace(SMALL, ''));

const keepsUnit =
  ([written, translated]: RegExp[]): Rule =>
  (source, text) =>
    all(source, written).every((figure) => all(text, translated).includes(figure));
const keepsUnits: Rule = (...row) => UNITS.every((unit) => keepsUnit(unit)(...row));

/** Midnight is 00.00 in Turkish and may be 00:00 elsewhere. */
const clock = (text: string): string => text.replaceAll('00.00', '00:00');

/** Each rule under the words that tell its breach. */
const RULES: Record<string, Rule> = {
  'is empty': (_, text) => text.trim() !== '',
  'has a Turkish letter': (_, text, language) => !TURKISH_LETTER.test(text.replace(OWN_LETTERS[language] ?? '', '')),
  'changes the placeholders': same(PLACEHOLDER),
  'changes the blanks at its start': keepsLeadingBlanks,
  'changes the blanks at its end': same(/ +$/g),
  'changes the double blanks or line breaks': same(/ {2,}|\n/g),
  'loses the separator at its start': keepsEnd(/^ *[·—/→():+×•≤=]/),
  'loses the separator at its end': keepsEnd(/[·—/→():+×•≤=] +$/),
  'loses the mark that a figure follows': keepsEnd(OPENING_MARK),
  'moves the opening symbol': (source, text, language) =>
    source.startsWith('💎') || keepsEnd(MARKER)(source, text, language),
  'moves the closing symbol': keepsEnd(CLOSING_SYMBOL),
  'changes the symbols': same(SYMBOL),
  'changes the parts around " · "': (source, text) => count(source, ' · ') === count(text, ' · '),
  'changes the figures': (source, text, language) =>
    same(FIGURE, (figure) => figure.replaceAll(',', '.'))(clock(source), clock(text), language),
  'parts a figure from its unit': keepsUnits,
  'writes a speed unit that miles cannot replace': (_, text) => !LASTING_SPEED.test(text),
  'writes a kilometre in Latin letters': (_, text, language) =>
    !OWN_KILOMETRE.includes(language) || !LATIN_KILOMETRE.test(text),
  'is not in capitals': (source, text) =>
    ABBREVIATION.test(source) || !/\p{Lu}{2}/u.test(source) || hasSmallLetters(source) || !hasSmallLetters(text),
  'loses the year at its end': keepsEnd(/\(\d{4}\)$/),
};

/** Level goals: code finds metres and a drag race's target in them by their Latin letters. */
const GOAL_TOPIC = /^levels/;
const DRAG_TARGET = /S: \d+(?:\.\d+)? ?(?:sn|s)(?!\p{Script=Latin})/u;
const OWN_METRES = /\d ?(?:м|मी|米)(?![\p{L}\p{M}/])/u;

export interface Row {
  topic: string;
  source: string;
  text: string;
  english?: string;
}

/** Some texts are found by a key in place of their Turkish. Their translations must keep to the English. */
export const isKey = (source: string): boolean => /^ku\.dlg\.\w+$/.test(source);

/** What is wrong with a translation; nothing for a sound one. */
export function breaches({ topic, source, text, english }: Row, language: Language): string[] {
  const plain = plainly(text, language);
  const kept = isKey(source) ? (english ?? text) : (SECOND_MEANINGS[source] ?? source);
  const found = Object.entries(RULES).flatMap(([breach, holds]) => (holds(kept, plain, language) ? [] : [breach]));
  if (GOAL_TOPIC.test(topic) && !keepsUnit(MINUTES)(kept, plain, language)) found.push('parts a figure from its unit');
  if (GOAL_TOPIC.test(topic) && OWN_METRES.test(text)) found.push('writes a distance that levels cannot change');
  if (GOAL_TOPIC.test(topic) && DRAG_TARGET.test(source) && !DRAG_TARGET.test(text))
    found.push('writes a target that levels cannot change');
  if (text === english && english !== source && SENTENCE.test(text)) found.push('is still English');
  return found;
}
