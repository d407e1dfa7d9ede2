/** Puts the real time limit into a goal text. Where its duration cannot be pinned down, the text stays as it is. */

import { CHAPTERS } from '../../drive/level';
import type { Level } from '../../drive/types/level';
import { I18N, i18n } from '../../i18n/state';
import { _L } from '../../i18n/text';
import { carStats } from '../../vehicle/estimator';
import { STATC } from '../../vehicle/state';
import { SURE_G0 } from '../levels/goalText';
import { fareTimeBudget, lvlSureButce, sureVip } from './budget';

/** No figure begins inside another or after a plus: "+16 sn" is a bonus, no duration. */
const FIGURE_START = String.raw`(?<![\d.,+])`;
const TURKISH_END = '(?![A-Za-z0-9çğıöşüÇĞİÖŞÜ])';
/** Seconds and minutes in a Turkish text. */
const SURE_SN_RE = new RegExp(String.raw`${FIGURE_START}(\d+)\s*(?:saniyede|saniye|sn)${TURKISH_END}`, 'g');
const SURE_DK_RE = new RegExp(String.raw`${FIGURE_START}(\d+)\s*(?:dakika|dk)${TURKISH_END}`, 'g');
const MINUTE_WORDS = ['dakika', 'dk', 'min', 'menit', 'мин', 'मिनट', '分钟', '分', '분'];

/** Each level's finished text, with the budget or car and the text that it was made for. */
const SURE_AC = new WeakMap<Level, { madeFor: number | string | null; goal: string; text: string }>();
/** Translation → its Turkish source, or null where two sources share it; built on first use. */
let SURE_TERS: { language: string; sources: Map<string, string | null> } | undefined;

/** A figure followed by a word for minutes, in any language. */
export function sureDkRe(figure: string): RegExp {
  const words = [_L('dk'), ...MINUTE_WORDS]
    .sort((a, b) => b.length - a.length)
    .map((word) => word.replace(/[.*+?^${}()|[\]\\]/g, '\\$&'));
  return new RegExp(
    String.raw`${FIGURE_START}${figure}\s*(?:${words.join('|')})(?![0-9A-Za-z\u00C0-\u00FFğışĞİŞа-яА-Я])`,
    'g',
  );
}

/** A figure that stands alone: 45 is not found in 450 or 45.5. */
export const sureSayiRe = (figure: string): RegExp =>
  new RegExp(String.raw`${FIGURE_START}${figure}(?!\d|[.,]\d)`, 'g');

/** How often a figure occurs, alone or as minutes. */
export function sureSay(text: string, figure: string, minutes: boolean): number {
  return text.match(minutes ? sureDkRe(figure) : sureSayiRe(figure))?.length ?? 0;
}

/** The figures of all matches. */
export const sureBul = (pattern: RegExp, text: string): string[] =>
  [...text.matchAll(pattern)].map((match) => match[1]);

/** The figure in `goal` that is its duration: still the `source` figure, or the `limit` that the load passes wrote. */
export function sureTok(
  goal: string,
  original: string,
  source: string,
  limit: string,
  minutes: boolean,
): string | null {
  const count = (text: string, figure: string) => (figure ? sureSay(text, figure, minutes) : 0);
  if (count(original, source) !== 1) return null;
  if (count(goal, source) === 1 && (limit === source || count(goal, limit) === 0)) return source;
  return count(goal, source) === 0 && count(goal, limit) === 1 && count(original, limit) === 0 ? limit : null;
}

function sourcesOfTimedTexts(): Map<string, string | null> {
  const sources = new Map<string, string | null>();
  for (const source of Object.keys({ ...I18N.en, ...I18N[i18n.LANG] })) {
    if (source.search(SURE_SN_RE) < 0 && source.search(SURE_DK_RE) < 0) continue;
    const translation = _L(source);
    sources.set(translation, sources.has(translation) ? null : source);
  }
  return sources;
}

/** The Turkish source (kaynak) of a translated text; an unknown text is taken for Turkish. */
export function sureTrKaynak(text: string): string | null {
  if (SURE_TERS?.language !== i18n.LANG) SURE_TERS = { language: i18n.LANG, sources: sourcesOfTimedTexts() };
  const source = SURE_TERS.sources.get(text);
  return source === undefined ? text : source;
}

function withBudget(goal: string, original: string, limit: number | undefined, budget: number): string {
  const source = sureTrKaynak(original) ?? '';
  const seconds = sureBul(SURE_SN_RE, source);
  const minutes = sureBul(SURE_DK_RE, source);
  if (budget <= 0 || seconds.length + minutes.length !== 1) return goal;
  if (seconds.length) {
    const figure = sureTok(goal, original, seconds[0], `${limit ?? ''}`, false);
    return figure ? goal.replace(sureSayiRe(figure), `${budget}`) : goal;
  }
  const once = (text: string) => sureSay(text, '\\d+', true) === 1;
  // The unit keeps the distance that the minutes had: "5 min", but "5分".
  const unit = (minutes: string) => (minutes.includes(' ') ? _L(' sn') : _L(' sn').trim());
  return once(original) && once(goal) ? goal.replace(sureDkRe('\\d+'), (found) => budget + unit(found)) : goal;
}

function rewrite(ch: number, idx: number, level: Level, given: number): string {
  const { g: goal, taxi, tlim } = level;
  const original = SURE_G0.get(level) ?? goal;
  if (taxi) {
    const [ride] = taxi.fares;
    if (taxi.fares.length !== 1 || !ride.tmax) return goal;
    return withBudget(goal, original, ride.tmax, Math.round(given || fareTimeBudget(ride, level)));
  }
  if (tlim) return withBudget(goal, original, tlim, Math.round(given || lvlSureButce(ch, idx, level)));
  return sureVip(ch, level) && !goal.includes('⏱') ? `${goal} ⏱` : goal;
}

/** Names the car and its set-up: whatever changes a budget changes this. */
function carKey(): string | null {
  carStats(null);
  return STATC.key;
}

/** A level's goal text (açıklama: description) with `budget` as its duration, or else the budget of the player's car. */
export function lvlSureAciklama(ch: number, idx: number, budget = 0): string {
  const level = CHAPTERS[ch]?.levels[idx];
  if (!level) return '';
  // These state performance targets, or are only set up at their start.
  if (level.drag || level.sprint || level.y100 !== undefined || level.race || level.init) return level.g;
  if (!level.tlim && !level.taxi && !sureVip(ch, level)) return level.g;

  const madeFor = budget > 0 ? budget : carKey();
  const cached = SURE_AC.get(level);
  if (cached?.madeFor === madeFor && cached.goal === level.g) return cached.text;
  const text = rewrite(ch, idx, level, Math.max(0, budget));
  SURE_AC.set(level, { madeFor, goal: level.g, text });
  return text;
}
