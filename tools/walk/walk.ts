/** Goes through the game's screens in one language. */
import type { Language } from '../../src/i18n/state';
import { type Game, openGame, openServer } from '../../tests/bench';
import type { Written } from '../../tests/bench/written';
import { CLIPPED, Reader } from './faults';
import type { Place } from './place';

const FRAMES = 3;
/** Two displays, by their pixels to the page's unit: 1 and 1.25. */
const OTHER_DISPLAY = 'devicePixelRatio = 2.25 - devicePixelRatio; resize()';

interface Options {
  width: number;
  ratio?: number;
  miles?: boolean;
  accelerated?: boolean;
}

const upTo = (count: number) => [...Array(count).keys()];

/** Levels won by chapter: enough to open every chapter, and a few are left. */
const WON = {
  ...{ egitim: 13, sehir: 58, manevra: 8, kargo: 18, dag: 18, kis: 18, firtina: 8, ariza: 18, taksi: 18, takip: 10 },
  ...{ yaris: 18, drag: 20, serit: 10, sokak: 10, kacak: 10, uzun: 18, usta: 18, yuz: 90, yuz2: 10 },
};

/** Somebody who has been everywhere, with a car of every price. */
const STORAGE = {
  zq_money: 2_345_000,
  zq_gems: 240,
  zq_nick: { n: 'ANNA', t: 1 },
  zq_car: 'hatch',
  zq_cars: { hatch: 1, sahin: 1, golf8: 1, m3gtr: 1, supra: 1 },
  zq_fav: { k: 'sahin' },
  zq_eg13: '1',
  zq_done: Object.fromEntries(Object.entries(WON).map(([chapter, levels]) => [chapter, upTo(levels)])),
  zq_prog: WON,
};

/** The texts of page elements over the canvas, and whether each is wider than its place. */
const PAGE_TEXTS = `[...document.querySelectorAll('body *')].filter((element) =>
  element.checkVisibility?.({ opacityProperty: true }) && [...element.childNodes].some((node) => node.nodeType === 3 && node.data.trim())
).map((element) => ({ text: element.innerText.trim(), wide: element.scrollWidth > element.clientWidth + 1 && getComputedStyle(element).display !== 'inline' }))`;

export class Walk {
  readonly game: Game;
  private readonly reader: Reader;
  private readonly size: [number, number];
  /** The texts of the last place. */
  private written: Written[] = [];

  constructor(game: Game, reader: Reader, size: [number, number]) {
    this.game = game;
    this.reader = reader;
    this.size = size;
  }

  /** Goes to a place and reads what it says, unless it only lies on the way. */
  async visit(
    { script, frames = FRAMES, each, runsOn }: Place,
    looks = true,
  ): Promise<{ texts: string[]; faults: string[] }> {
    await this.game.eval(`${script}\n;undefined`);
    await this.game.unseen(looks ? frames : 1, each, 10);
    if (!looks) return { texts: [], faults: [] };
    const written = await this.game.written();
    this.written = written;
    const ofPage = await this.game.get<{ text: string; wide: boolean }[]>(PAGE_TEXTS);
    const faults = this.reader.faults(written, ...this.size).filter((fault) => !(runsOn && fault.startsWith(CLIPPED)));
    for (const { text, wide } of ofPage) {
      if (wide) faults.push(CLIPPED + text);
      if (this.reader.isForeign(text)) faults.push(`Turkish: ${text}`);
    }
    const seen = written.filter((each) => this.reader.isSeen(each, ...this.size)).map(({ text }) => text);
    return { texts: [...new Set([...ofPage.map(({ text }) => text), ...seen])], faults };
  }

  /** Takes the window to the other display, and tells which texts of a menu do not stay where they are. */
  async moveWindow(): Promise<string[]> {
    if ((await this.game.get('SCREEN')) === 'game') return [];
    await this.game.eval(OTHER_DISPLAY);
    const now = await this.game.written(60);
    const moved = this.written.filter((was) => {
      const same = now.filter(({ text }) => text === was.text);
      // A clock or a countdown goes on.
      return same.length > 0 && !same.some((is) => staysAs(is, was));
    });
    return moved.map(({ text }) => `elsewhere on another display: ${text}`);
  }
}

/** In the same place but for what moves between two frames, and as large. */
const staysAs = (is: Written, was: Written): boolean =>
  Math.hypot(is.left - was.left, is.top - was.top) < 5 && Math.abs(is.bottom - is.top - (was.bottom - was.top)) < 1;

export async function openWalk(language: Language, { width, ratio = 1, miles, accelerated }: Options): Promise<Walk> {
  const game = await openGame({
    server: await openServer({ env: { STAND_INS: '1' } }),
    width,
    ratio,
    accelerated,
    watchTexts: true,
    locale: language,
    storage: { ...STORAGE, zq_lang: language, ...(miles && { zq_spdu: 'mph' }) },
  });
  await game.eval('loadMissionCode()');
  const table = await game.get<Record<string, string>>(`({ ...I18N.en, ...I18N['${language}'] })`);
  // English words, too, are no Turkish ones: some are fixed in every language.
  const names = await game.get<string[]>(
    '[...Object.values(I18N.en), ...Object.values(CARS).map(({ label }) => label), ...I18N_LANGS.map(([, name]) => name), ...AVATARS.map(avaName)]',
  );
  return new Walk(game, new Reader(table, names), [width, await game.get<number>('DH')]);
}
