/** Tells from the text of a failure what went wrong. */

import { I18N, i18n } from '../i18n/state';

/** The first that matches wins. Patterns, because lower-casing would change the Turkish I and İ. */
const CLASSES = [
  ['barricade', /Barikata/i],
  ['police', /Polis/i],
  ['fade', /Frenler yandı/i],
  ['oil', /Yağ aşırı/i],
  ['brake', /Kırmızı ışık|Yayaya|Duruş mesafesi/i],
  ['overshoot', /İniş noktasını/i],
  ['race', /bitirdin|RAKİP KAZANDI/i],
  ['sprint', /0-100|Mesafe bitti/i],
  ['slow', /Süre doldu|Çok yavaş kaldın/i],
  ['stall', /Stop ettin/i],
  ['spin', /Patinaj/i],
  ['roll', /geri kaydın|Cebi kaçırdın/i],
  ['overrev', /Devir .*aştı|Kesiciye vurdun/i],
  ['fuel', /Yakıt|YAKIT/],
  ['comfort', /Yolcu|Müşteri|konforu/i],
  ['reverse', /Geri viteste/i],
  ['limit', /Hız limitini|Zincirle|Hız 6/i],
  ['jump', /ERKEN ÇIKIŞ|Işıklar yanmadan/i],
] as const satisfies [name: string, words: RegExp][];

export type FailClass = (typeof CLASSES)[number][0] | 'other';

/** Where a value goes; a closing percent sign moves behind its figure. */
const PLACEHOLDER = /\{[A-Z]+\}|%$/;
const SHORTEST_FRAGMENT = 3;

/** One language's fragments of the texts that belong to a class, in the classes' order. */
const USTA_FY = { lang: '', ls: [] as [row: number, fragment: RegExp][] };

const rowOf = (text: string): number => CLASSES.findIndex(([, words]) => words.test(text));
const literally = (text: string): RegExp => new RegExp(text.replace(/[\\^$.*+?()[\]{}|]/g, '\\$&'), 'i');

function longestFixedPiece(text: string): string {
  return text
    .split(PLACEHOLDER)
    .map((piece) => piece.trim())
    .reduce((a, b) => (b.length > a.length ? b : a));
}

function collectFragments(): void {
  USTA_FY.lang = i18n.LANG;
  USTA_FY.ls = [];
  for (const [source, translation] of Object.entries(I18N[i18n.LANG] ?? {})) {
    const row = rowOf(source);
    const fragment = row < 0 ? '' : longestFixedPiece(translation);
    if (fragment.length >= SHORTEST_FRAGMENT) USTA_FY.ls.push([row, literally(fragment)]);
  }
  USTA_FY.ls.sort(([a], [b]) => a - b);
}

/** The row of a translated ("yerel": local) reason, or -1. */
function ustaFailYerel(reason: string): number {
  if (USTA_FY.lang !== i18n.LANG) collectFragments();
  return USTA_FY.ls.find(([, fragment]) => fragment.test(reason))?.[0] ?? -1;
}

/** The class of a failure's text. */
export function ustaFailClass(reason: string): FailClass {
  const row = rowOf(reason);
  return CLASSES[row < 0 && i18n.LANG !== 'tr' ? ustaFailYerel(reason) : row]?.[0] ?? 'other';
}
