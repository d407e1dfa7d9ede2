/** What is wrong with the texts on a screen, as far as a program can see it. */
import type { TextTable } from '../../src/i18n/state';
import type { Written } from '../../tests/bench/written';

/** A text pressed into less than this share of its width is hard to read. */
const TIGHTEST = 0.7;
/** It may lose so much of its width at an edge before a letter is missed. */
const MOST_LOST = 0.04;
/** What shows less than this is under something else. */
const SEEN = 0.45;
/** Two texts that share so much of the lower one's height cover each other. */
const TOUCH = 0.3;
export const CLIPPED = 'clipped: ';
const LETTERS = /\p{L}{3,}/gu;
/** A speed limit beside the road, which leaves the picture as the car drives on. */
const LIMIT = /^\d{2,3}$/;
/** Some languages have these letters themselves; no name of a game or a key has them. */
const ONLY_TURKISH = /[ğıİşĞŞ]/;
/** As the list of releases dates them. */
const RELEASE = /^v[\d.]+ {2}· {2}\d+ \p{L}{3} \d{4}$/u;

const lower = (text: string) => text.toLocaleLowerCase('tr').replaceAll('i̇', 'i');
const wordsOf = (texts: string[]) => new Set(texts.flatMap((text) => lower(text).match(LETTERS) ?? []));

export class Reader {
  private readonly turkish: Set<string>;
  private readonly shown: Set<string>;
  private readonly table: TextTable;

  /** `names`: what reaches the screen without the table, such as cars and players. */
  constructor(table: TextTable, names: string[]) {
    this.table = table;
    this.shown = wordsOf([...Object.values(table), ...names]);
    this.turkish = new Set(
      [...wordsOf(Object.keys(table))].filter((word) => !this.shown.has(word) && !this.shown.has(plainI(word))),
    );
  }

  /** Turkish that has been left. */
  isForeign(text: string): boolean {
    if (RELEASE.test(text)) return false;
    if (ONLY_TURKISH.test(text)) return true;
    return [...wordsOf([text])].some((word) => this.turkish.has(word));
  }

  /** Cut by code, not by its translator. */
  private isCut(text: string): boolean {
    if (!text.endsWith('…') || /^ID ?: /.test(text)) return false;
    return !Object.values(this.table).some(
      (row) => row.endsWith('…') && row.toUpperCase().endsWith(text.toUpperCase()),
    );
  }

  isSeen({ seen, left, right, top, bottom }: Written, width: number, height: number): boolean {
    return seen > SEEN && right > 0 && left < width && bottom > 0 && top < height;
  }

  faults(texts: Written[], width: number, height: number): string[] {
    const inView = texts.filter((text) => this.isSeen(text, width, height));
    const found = new Set<string>();
    for (const { text, room, left, right } of inView) {
      if (this.isForeign(text)) found.add(`Turkish: ${text}`);
      if (this.isCut(text)) found.add(`cut short: ${text}`);
      if (room < TIGHTEST) found.add(`squeezed to ${Math.round(100 * room)} %: ${text}`);
      if (LIMIT.test(text) && (left < 0 || right > width)) continue;
      // In two colours a text is written twice, half of it each time.
      const halves = inView.filter((other) => other.text === text && Math.abs(other.left - left) < 1);
      if (halves.reduce((sum, half) => sum + 1 - half.lost, 0) < 1 - MOST_LOST) found.add(CLIPPED + text);
    }
    for (const fault of collisions(inView)) found.add(fault);
    return [...found];
  }
}

const plainI = (word: string) => word.replaceAll('ı', 'i');

function collisions(texts: Written[]): string[] {
  const level = texts.filter((text) => text.level && text.text.trim().length > 1);
  return level.flatMap((a, i) =>
    level.slice(i + 1).flatMap((b) => {
      const across = Math.min(a.right, b.right) - Math.max(a.left, b.left);
      const down = Math.min(a.bottom, b.bottom) - Math.max(a.top, b.top);
      const lowest = Math.min(a.bottom - a.top, b.bottom - b.top);
      const collide = across > 2 && down > TOUCH * lowest && a.text !== b.text;
      return collide ? [`"${a.text}" and "${b.text}" overlap`] : [];
    }),
  );
}
