/** Rewrites the speeds and distances inside a translated text for players who count in miles. */
import { distF, spdFmt, spdN, spdNum } from './units';

/** The mile word for each way to write a kilometre. */
export const DIST_U: Record<string, string> = { km: 'mi', KM: 'MI', Km: 'mi', км: 'миль', किमी: 'मील', 公里: '英里' };

/** The pattern of a number in a text. */
export const SPD_NUM = String.raw`(\d+(?:[.,]\d+)?)`;
/** "Before": no match begins inside a longer number. */
const SPD_ONCE = String.raw`(?<![\d.,])`;
/** "Letter": what may not follow a unit. */
const LETTERS = String.raw`A-Za-z\d\u00C0-\u024F\u0400-\u04FF`;
const SPD_HARF = `(?![${LETTERS}])`;
const DIST_HARF = `(?![/${LETTERS}])`;
const SPD_UNIT = `(?:km/h|km/saat|km/sa|km/s|km/jam|km/j|км/ч|किमी/घंटा|किमी/घं)${SPD_HARF}`;
const KILOMETRE = `(${Object.keys(DIST_U).join('|')})`;
const DIST_UNIT = KILOMETRE + DIST_HARF;
const SINGLE = String.raw`${SPD_ONCE}${SPD_NUM}(\s?)`;
const RANGE = String.raw`${SPD_ONCE}${SPD_NUM}(\s?[-–]\s?)${SPD_NUM}(\s?)`;

const ANY_KILOMETRE = new RegExp(KILOMETRE);
const SPD_RANGE = new RegExp(RANGE + SPD_UNIT, 'g');
const SPD_RE = new RegExp(SINGLE + SPD_UNIT, 'g');
const SPD_BARE = new RegExp(String.raw`(?<![A-Za-z\d.,])(?<![\d.,]\s)${SPD_UNIT}`, 'g');
const DIST_PH = new RegExp(String.raw`(\{km\}\s?)${DIST_UNIT}`, 'g');
const DIST_RANGE = new RegExp(RANGE + DIST_UNIT, 'g');
const DIST_RE = new RegExp(SINGLE + DIST_UNIT, 'g');
const DIST_ALONE = new RegExp(String.raw`^(\s*)${KILOMETRE}(\s*)$`);
/** Whether the Turkish "source" states a distance: in a Polish text "KM" may be horsepower. */
const DIST_KAYNAK = /(?:\d|\{km\})\s?(?:km|KM)(?![/A-Za-zçğıöşüÇĞİÖŞÜ])|^\s*(?:km|KM)\s*$/;

/** Texts that have been rewritten in miles. */
export const SPD_TX = new Map<string, string>();
const MOST_CACHED = 6000;

const mph = (kmh: string) => spdN(spdNum(kmh));
const miles = (km: string) => spdFmt(distF(spdNum(km)));

function rewriteSpeeds(text: string): string {
  return text
    .replace(SPD_RANGE, (_, from, dash, to, gap) => `${mph(from)}${dash}${mph(to)}${gap || ' '}mph`)
    .replace(SPD_RE, (_, speed, gap) => `${mph(speed)}${gap || ' '}mph`)
    .replace(SPD_BARE, 'mph');
}

function rewriteDistances(text: string): string {
  return text
    .replace(DIST_PH, (_, placeholder, unit) => placeholder + DIST_U[unit])
    .replace(DIST_RANGE, (_, from, dash, to, gap, unit) => miles(from) + dash + miles(to) + gap + DIST_U[unit])
    .replace(DIST_RE, (_, distance, gap, unit) => miles(distance) + gap + DIST_U[unit])
    .replace(DIST_ALONE, (_, before, unit, after) => before + DIST_U[unit] + after);
}

/** `text` in mph and miles; `source` is the Turkish text that it translates. */
export function spdTx(text: string, source?: string): string {
  if (!ANY_KILOMETRE.test(text)) return text;
  const withDistances = source === undefined || DIST_KAYNAK.test(source);
  const key = (withDistances ? '1' : '0') + text;
  let rewritten = SPD_TX.get(key);
  if (rewritten === undefined) {
    rewritten = withDistances ? rewriteDistances(rewriteSpeeds(text)) : rewriteSpeeds(text);
    if (SPD_TX.size > MOST_CACHED) SPD_TX.clear();
    SPD_TX.set(key, rewritten);
  }
  return rewritten;
}
