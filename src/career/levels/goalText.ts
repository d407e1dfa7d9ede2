/** Keeps the figures in a level's goal text (görev: task) in step with the level's numbers. */

import type { Level } from '../../drive/types/level';
import { _Lraw } from '../../i18n/lookup';
import { i18n } from '../../i18n/state';
import { spdFmt } from '../../i18n/units';

/** The ways to write litres. */
export const GOREV_YAKIT_U = 'L|litre|lt|liter|litro|litri|litr|литр|लीटर|リットル|升|리터';
export const SECONDS_U = 'sn|saniye';
export const METRES_U = 'm|metre';
/** These begin speeds too. */
export const KILOMETRES_U = 'km|KM|км|किमी|公里';

/** Each level's goal text as it was before the load passes. */
export const SURE_G0 = new WeakMap<Level, string>();

/** False for a text that is worked out on every read: it needs the car, and cannot be rewritten. */
export const hasStoredGoal = (level: Level): boolean => !Object.getOwnPropertyDescriptor(level, 'g')?.get;

/** Replaces the figure `before` by `after` wherever one of the `units` (alternatives of a pattern) follows it. */
export function gorevSayiDegistir(level: Level, before: number | string, after: number | string, units: string): void {
  const from = String(before);
  // A whole figure may get decimals, which only Turkish goals write with a point.
  const to = i18n.LANG === 'tr' || from.includes('.') ? String(after) : spdFmt(after);
  if (from === to || !hasStoredGoal(level)) return;
  const swap = (figure: string, replacement: string) => {
    const pattern = new RegExp(String.raw`(?<![\d.,])${figure.replace('.', '\\.')}(?=\s*(?:${units}))`, 'g');
    level.g = level.g.replace(pattern, replacement);
  };
  swap(from, to);
  if (from.includes('.')) swap(from.replace('.', ','), to.replace('.', ','));
}

/** Changes a figure of litres in a level's goal; they are written with one decimal. */
export function gorevYakitDegistir(level: Level, before: number, after: number): void {
  for (const written of new Set([String(before), before.toFixed(1)])) {
    gorevSayiDegistir(level, written, after.toFixed(1), GOREV_YAKIT_U);
  }
}

const DURATION = String.raw`\d+(?:[.,]\d+)?\s*`;
const IN_SECONDS = String.raw`${DURATION}(?:sn|saniye)\b`;
const TIME_MENTIONS = [
  String.raw`\s*[—-]\s*(?:süre\s*)?${IN_SECONDS}`,
  String.raw`,\s*(?:süre\s*)?${IN_SECONDS}`,
  `${DURATION}saniyede`,
  `${DURATION}saniye içinde`,
  // A gate's "+16 sn" is a bonus, no limit.
  String.raw`(?<![+\d.,])${IN_SECONDS}`,
].map((pattern) => new RegExp(pattern, 'gi'));

/** A Turkish text without its seconds, and without the punctuation that they leave behind. */
export function withoutSeconds(text: string): string {
  return TIME_MENTIONS.reduce((rest, mention) => rest.replace(mention, ''), text)
    .replace(/\s*—\s*—\s*/g, ' — ')
    .replace(/,\s*,\s*/g, ', ')
    .replace(/[\s,—-]+$/, '')
    .replace(/^\s*[—,-]\s*/, '')
    .replace(/\s{2,}/g, ' ')
    .trim();
}

/** Share of a drag's target time that earns the grade S. */
export const DRAG_S_SHARE = 0.94;

const DRAG_SECONDS = /(S:\s?)?\d+(?:[.,]\d+)?\s?(?:sn|s)(?![A-Za-z])/g;

/** Writes the target into a drag's text in any language; after "S:" the time that earns that grade. */
export function withDragTarget(text: string, target: number): string {
  if (text.match(DRAG_SECONDS)?.length !== 1) return text;
  return text.replace(DRAG_SECONDS, (_, grade?: string) => {
    // In whole thousandths first: 20 × 0.94 is 18.7999… as a float.
    const seconds = grade ? Math.floor(Math.round(target * DRAG_S_SHARE * 1000) / 100) / 10 : target;
    // Turkish goals write a point.
    return `${grade ?? ''}${i18n.LANG === 'tr' ? seconds : spdFmt(seconds)}${_Lraw(' sn')}`;
  });
}

/** Translates a Turkish speed unit that a translation has left standing. */
export function withSpeedUnit(text: string): string {
  if (i18n.LANG === 'tr' || i18n.SPD_MPH) return text;
  return text.replace(/(\d\s?)km\/s(?![A-Za-z])/g, (_, figure: string) => figure + _Lraw('km/s'));
}
