/*
 * Walks through the game's screens in English and looks for Turkish words, kilometres and squeezed
 * texts in whatever is written on a canvas. A wrapper around fillText, installed before the page's
 * own scripts, notes each text with the share of its width that it was given. After every view the
 * notes are judged against word lists made from the translation table, and then cleared, so that a
 * fault is reported with the view that wrote it.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { EN } from '../src/i18n/tables/en';
import { closeGames, type Game, openGame } from './bench';

const NARROWEST = 900;
/** A text pressed into less than this share of its width is hard to read. */
const TIGHTEST = 0.7;

/**
 * Words of one or two letters are left out, as are digits and signs; a list without words gives an
 * empty array instead of null.
 */
const wordsOf = (texts: string[]): string[] =>
  texts
    .join(' ')
    .toLowerCase()
    .match(/\p{L}{3,}/gu) ?? [];
/** Words of both languages, which reach the screen without the table. */
const SHARED = ['pilot', 'mod', 'psi', 'gem'];
const ENGLISH = new Set([...wordsOf(Object.values(EN)), ...SHARED]);
/**
 * The table's keys are Turkish and its values English. A word found on both sides proves nothing,
 * so it doesn't count as Turkish.
 */
const TURKISH = new Set(wordsOf(Object.keys(EN)).filter((word) => !ENGLISH.has(word)));

/** Notes what is written on any canvas, sprites too, and the share of its width that it was given. */
const NOTE_TEXTS = `globalThis.written = new Map();
  const { fillText } = CanvasRenderingContext2D.prototype;
  CanvasRenderingContext2D.prototype.fillText = function (...args) {
    written.set(String(args[0]), (args[3] ?? Infinity) / this.measureText(args[0]).width);
    fillText.apply(this, args);
  };`;

const level = (key: string, index = 0) =>
  `startLevel(CHAPTERS.findIndex(({ key }) => key === '${key}'), ${index}); mlEnd(); isitSifirla()`;

/**
 * The views run in this order on one page, and some build on the one before: GARAGE_SEL is set
 * while the garage is still open, and ONB.step moves on in the tutorial that onbStart has begun.
 */
const VIEWS = [
  "go('menu')",
  "go('levels')",
  'karListeGit(0)',
  'DLYW.on = true',
  "DLYW.on = false; karListeGit(CHAPTERS.findIndex(({ key }) => key === 'yuz'))",
  ...['mech', 'body', 'wheels', 'paint'].map((tab) => `go('garage'); garEnterTab('${tab}')`),
  "garEnterTab('mech')",
  "garage.GARAGE_SEL = 'motor'",
  "askBuy(() => {}, 45_000, _L('MOTOR'), { kind: 'upg', id: 'motor', lvl: 1 })",
  "garage.BUY_CONF = null; go('geartune')",
  "go('dyno'); dynoReset()",
  "dynoStart('hp'); dynoStop()",
  ...['cars', 'skinshop', 'gemshop', 'mapselect', 'avasel', 'trophies', 'starter', 'shiftsel'].map(
    (screen) => `go('${screen}')`,
  ),
  'pcardOpen()',
  ...['drive', 'snd', 'gfx', 'acc', 'lang'].map((tab) => `go('settings'); SETV.tab = '${tab}'`),
  'startFreeRide()',
  'mlEnd(); isitSifirla()',
  ...['egitim', 'kargo', 'manevra', 'dag', 'kis', 'ariza', 'taksi', 'yaris', 'drag', 'serit', 'uzun'].map((key) =>
    level(key),
  ),
  `${level('sehir')}; levelFail(_L('Kırmızı ışıkta geçtin!'))`,
  `${level('sehir', 5)}; S.dist = curLevel().goalDist`,
  `${level('sehir')}; ustaSay('tip', _L('Isı birikiyor. Uygun yerde gazı bırak, süzülerek soğut.'), { fail: true })`,
  'onbStart(true); mlEnd(); isitSifirla()',
  'ONB.step = 3',
  'ONB.step = 5',
];

let game: Game;
beforeAll(async () => {
  game = await openGame({
    width: NARROWEST,
    storage: { zq_lang: 'en', zq_spdu: 'mph', zq_money: 25_000 },
    prepare: (page) => page.addInitScript(NOTE_TEXTS),
  });
});
afterAll(closeGames);

test('the page says which language it is in', async () => {
  expect(await game.get('document.documentElement.lang')).toBe('en');
});

test('in English and miles no screen shows Turkish or kilometres, or squeezes a text', async () => {
  // Car names stay as they are in any language, so their words are excused even where the table
  // knows them as Turkish.
  const names = new Set(wordsOf(await game.get<string[]>('Object.values(CARS).map(({ label }) => label)')));
  // Faults are gathered instead of failing at the first, so one run lists them all.
  const faults: string[] = [];
  for (const view of VIEWS) {
    await game.eval(view);
    await game.frames(8, 10);
    // What the server has drawn for the player may spell anything.
    const code = await game.get<string>('pcCode()');
    for (const [written, share] of await game.get<[string, number][]>('[...written]')) {
      const text = code ? written.replace(code, '') : written;
      // The languages call themselves by their own names.
      if (view.endsWith("'lang'")) continue;
      // A placeholder such as %1 that was never filled in counts as a fault too. The names excuse
      // whole words, but not Turkish letters.
      const turkish = /[çğıöşüÇĞİÖŞÜ]|%\d/.test(text) || wordsOf([text]).some((w) => TURKISH.has(w) && !names.has(w));
      // A text of 200 units given a width of 130 has a share of 0.65 and is reported; one written
      // without a maximum width has an infinite share and passes.
      if (turkish || /\bkm\b/i.test(text) || share < TIGHTEST) faults.push(`${view}: ${written}`);
    }
    await game.eval('written.clear()');
  }
  expect(faults).toEqual([]);
  expect(game.errors).toEqual([]);
});
