/*
 * Pins down what the rest of the game relies on in the level catalogue: the places of released
 * levels, the city's spacing and pace, the generated championships, the rewards, and goal texts
 * that agree with their numbers. Some tests build the chapters afresh with buildChapters(), which
 * gives them as written, while others look at the loaded ones through CHAPTERS and levelOf(). A
 * test that changes the language or the units must therefore call loadCatalogue() again before it
 * looks at a loaded level.
 */
import { createHash } from 'node:crypto';
import { afterEach, beforeEach, describe, expect, it } from 'vitest';
import { profGradeAt } from '../../drive/grade';
import { CHAPTERS } from '../../drive/level';
import type { Level } from '../../drive/types/level';
import { I18N, i18n } from '../../i18n/state';
import type { ChapterKey } from '../../rules/rewards';
import { CHAPTER_LENGTHS } from '../../rules/rewards';
import { TAXI_CAPS } from '../../rules/rewards.data';
import { fareTimeBudget } from '../run/budget';
import { lvlSureAciklama } from '../run/budgetText';
import { fareBill } from '../run/taxi';
import { PROG } from '../state';
import { chapterIndex, levelOf, newCareer } from '../testKit';
import { buildChapters, loadCatalogue } from './catalogue';

beforeEach(newCareer);
// Language, mile flag and English table are shared by the whole module, so a test that sets them
// would otherwise alter the next one.
afterEach(() => {
  i18n.LANG = 'tr';
  i18n.SPD_MPH = false;
  delete I18N.en;
});

/** How many levels a release has, and a digest of their titles in order: only a title may change that, never a place. */
// biome-ignore format: one chapter a line
const RELEASED: Record<ChapterKey, { levels: number; titles: string }> = {
  egitim: { levels: 13, titles: '28de2f49' },
  sehir: { levels: 60, titles: '1923cb3d' },
  kargo: { levels: 20, titles: '0926dc64' },
  manevra: { levels: 10, titles: '14416cf7' },
  dag: { levels: 20, titles: '87d376c1' },
  kis: { levels: 20, titles: 'b52719ee' },
  firtina: { levels: 10, titles: 'f2122b03' },
  ariza: { levels: 20, titles: '1b16c569' },
  taksi: { levels: 20, titles: '8f800c5d' },
  takip: { levels: 15, titles: '282d2f58' },
  yaris: { levels: 20, titles: 'f94cf898' },
  drag: { levels: 24, titles: '87f09e1e' },
  takip2: { levels: 10, titles: '85385abf' },
  serit: { levels: 12, titles: 'a42a18a8' },
  sokak: { levels: 12, titles: 'ada41d73' },
  kacak: { levels: 30, titles: '0a688b18' },
  polis: { levels: 10, titles: 'a531d953' },
  uzun: { levels: 20, titles: '554dd0f4' },
  usta: { levels: 20, titles: '07ee9ce0' },
  yuz: { levels: 100, titles: '00582e06' },
  yuz2: { levels: 150, titles: 'ee3342e9' },
};

/**
 * Leaves out the two championships, whose levels are generated. The order of the chapters is kept,
 * and the city test counts on it by taking index 1.
 */
const written = () => buildChapters().filter(({ key }) => key !== 'yuz' && key !== 'yuz2');

describe('the catalogue', () => {
  it('offers 19 chapters, and keeps progress for the two hidden ones too', () => {
    const keys = CHAPTERS.map(({ key }) => key);
    expect([keys.length, keys[9], keys[14]]).toEqual([19, 'takip', 'kacak']);
    // The hidden keys are compared as a list, so their order in PROG matters as well.
    expect(Object.keys(PROG).filter((key) => !keys.some((shown) => shown === key))).toEqual(['polis', 'takip2']);
  });

  it('gives each written level a title and a goal of its own', () => {
    const levels = written().flatMap((chapter) => chapter.levels);
    expect(new Set(levels.map(({ t }) => t)).size).toBe(levels.length);
    expect(new Set(levels.map(({ g }) => g)).size).toBe(levels.length);
  });

  it('leaves every released level in its place, by which wins are stored', () => {
    const digest = (text: string) => createHash('sha1').update(text).digest('hex').slice(0, 8);
    const now = buildChapters().map(({ key, levels }) => {
      // Cutting to the released length lets a chapter grow at its end without touching the digest,
      // while a level inserted, moved or renamed among the released ones changes it. A chapter
      // that has become too short shows in the count.
      const released = levels.slice(0, RELEASED[key].levels);
      return [key, { levels: released.length, titles: digest(released.map(({ t }) => t).join('\n')) }];
    });
    expect(Object.fromEntries(now)).toEqual(RELEASED);
  });

  it('keeps the city to its plan', () => {
    const { levels } = written()[1];
    const count = (test: (level: Level) => unknown) => levels.filter(test).length;
    // The four counts cover all 60 levels: 21 timed and 18 with a tank, less the 4 that have both,
    // make 35, and 25 have neither.
    expect([
      count((l) => !l.tlim && !l.fuel),
      count((l) => l.tlim),
      count((l) => l.fuel),
      count((l) => l.tlim && l.fuel),
    ]).toEqual([25, 21, 18, 4]);
    expect([count((l) => l.night), count((l) => l.rain), count((l) => l.tmul)]).toEqual([7, 6, 8]);
    for (const { t, goalDist = 0, tlim, lights = [], peds = [] } of levels) {
      // Lights and crossings in order of distance, between a start mark at 10 m and one 20 m past
      // the goal. With gaps of at least 70 m, the first stands no nearer than 80 m and the last at
      // least 50 m before the goal.
      const places = [10, ...[...lights, ...peds].map(({ d }) => d).sort((a, b) => a - b), goalDist + 20];
      expect(Math.min(...places.slice(1).map((d, i) => d - places[i])), t).toBeGreaterThanOrEqual(70);
      // Keeps the average pace that a time limit asks for between 24 and 49 km/h: 500 m in 50 s,
      // for example, is 36.
      if (tlim) expect(Math.abs((3.6 * goalDist) / tlim - 36.5), t).toBeLessThanOrEqual(12.5);
    }
  });

  it('generates the championships', () => {
    // levelOf() takes a level's number from 1, whereas lvlSureAciklama() further down is given an
    // index from 0.
    expect(levelOf('yuz', 1)).toMatchObject({ y100: 0, goalDist: 400, t: 'YARIŞ 1' });
    expect(levelOf('yuz', 30)).toMatchObject({ goalDist: 1750, t: 'AYAK FİNALİ 3' });
    expect(levelOf('yuz2', 50)).toMatchObject({ goalDist: 1650, rec: 870, rain: true, y2bots: 4, y2need: 1 });
    expect(levelOf('yuz2', 103)).toMatchObject({
      goalDist: 3700,
      rec: 975,
      night: true,
      radar: [{ a: 2050, b: 2250, lim: 135 }],
    });
  });

  it("lays a chase's own settings over the series' defaults", () => {
    expect(levelOf('takip', 5).takip?.o).toMatchObject({ spkLives: 4, spkArm: 1.5, thFloor: 0.4, rankFast: 78 });
    expect(levelOf('takip', 6).takip?.o).toMatchObject({ rankFast: 55, rankSlow: 140 });
    // This chapter is not among the offered ones, so its levels are taken from a fresh build;
    // team[8] is the ninth.
    const team =
      written()
        .find(({ key }) => key === 'takip2')
        ?.levels.map(({ takip }) => takip?.o) ?? [];
    expect(team[8]).toMatchObject({ spkOn: false, thCap: 1.03, fakeP: 0.4, rankFast: 106 });
    // What grows harder from level to level wins over a level's own wishes.
    expect(team[4]).toMatchObject({ trfGap: 169, trfCap: 10, p2kT: 2.58, p2kYesil: 0.296, aggrLcMax: 3.38 });
  });
});

describe('the load passes', () => {
  it.each([
    ['egitim', 1, 250],
    ['sehir', 1, 500],
    ['sehir', 60, 2625],
    ['taksi', 1, 500],
    ['serit', 12, 11000],
    ['yuz', 1, 625],
    ['yuz', 100, 6750],
    ['yuz2', 1, 625],
    ['yuz2', 2, 700],
    ['yuz2', 3, 750],
    ['yuz2', 150, 6750],
  ] as const)('make %s %i pay %i', (key, number, reward) => {
    expect(levelOf(key, number).r).toBe(reward);
  });

  it('change a number and its text together', () => {
    // Number and sentence are matched in one go, so a pass that changed the distance, time or tank
    // but not the text, or the reverse, fails here.
    expect(levelOf('sehir', 6)).toMatchObject({ goalDist: 550, tlim: 35, g: 'İskele 550 m ötede, yol bomboş ⏱' });
    expect(levelOf('sehir', 8)).toMatchObject({
      goalDist: 650,
      fuel: 1.4,
      g: expect.stringMatching(/1\.4 litre.*650 m/),
    });
    expect(levelOf('taksi', 2)).toMatchObject({
      taxi: { fares: [{ pick: 90, drop: 468, tmax: 43 }] },
      g: 'Yolcuyu 43 saniyede yetiştir',
    });
    expect(levelOf('taksi', 5).taxi?.fares[0].pick).toBe(-25);
    expect(levelOf('drag', 1)).toMatchObject({ drag: { target: 19.5 }, g: expect.stringMatching(/S: 18\.3 sn$/) });
    expect(levelOf('drag', 6).g).toMatch(/S: 18\.8 sn$/);
    expect(levelOf('egitim', 12)).toMatchObject({ brakeTest: { d: 27 }, g: expect.stringContaining('27 m') });
    expect(levelOf('serit', 1).g).toMatch(/\+16 sn ⏱$/);
  });

  it('leave no goal text with a stale distance, tank or time', () => {
    for (const { key, levels } of CHAPTERS.slice(1, -2)) {
      for (const { t, g, goalDist, fuel, tlim } of levels) {
        const where = `${key}: ${t}`;
        // The distance may stand in metres or kilometres, 2000 as "2000 m" or "2 km". The
        // lookbehind refuses a longer number that merely ends in the same digits, such as 1550 for
        // 550.
        if (goalDist) expect(g, where).toMatch(new RegExp(`(?<![\\d.])(${goalDist} m|${goalDist / 1000} km)`));
        if (fuel) expect(g, where).toMatch(new RegExp(`${fuel.toFixed(1)} (L|litre)`));
        // A timed level's loaded text must end in the clock sign and name no plain number of
        // seconds. "50 saniye" fails, while a bonus such as "+16 sn" passes; barring a digit
        // before the match as well stops the 6 of "+16" from counting alone.
        if (tlim) expect(g, where).toMatch(/^(?!.*(?<![+\d])\d+ (sn|saniye)).*⏱$/);
      }
    }
  });

  it('give a long level a jam or a hump half-way', () => {
    expect(levelOf('yaris', 3).traf?.jam).toEqual({ d: 600, len: 192, gapK: 0.55 });
    expect(profGradeAt(levelOf('sehir', 16), 600)).toBeCloseTo(0.055);
    expect(levelOf('drag', 12).profile).toBeUndefined();
  });

  it('keep miles right', () => {
    i18n.SPD_MPH = true;
    // Goal texts get their units when the catalogue is loaded, so the flag has no effect on them
    // until this runs.
    loadCatalogue();
    expect(levelOf('uzun', 5).g).toMatch(/^1,4 mi,/);
    expect(levelOf('uzun', 18).g).toContain('1,6 mi');
  });
});

describe('a goal text as shown', () => {
  const shown = (key: ChapterKey, number: number, budget?: number) =>
    lvlSureAciklama(chapterIndex(key), number - 1, budget);

  it('states the real time in place of the written one', () => {
    expect(shown('uzun', 10, 149)).toMatch(/128°C — 149 sn ⏱$/);
    // No budget is passed for the taxi, yet the text must show the time that fareTimeBudget()
    // works out for the ride's loaded distances.
    expect(shown('taksi', 2)).toBe(`Yolcuyu ${fareTimeBudget({ pick: 90, drop: 468 }, {})} saniyede yetiştir`);
    expect(shown('kargo', 1)).toMatch(/%60 ⏱$/);
  });

  it('does so in a translation, and leaves the bonus of a gate alone', () => {
    // The Turkish text as written is the key of the translation table, so it is fetched before the
    // language changes.
    const source = written().find(({ key }) => key === 'serit')?.levels[0].g ?? '';
    I18N.en = { [source]: '2 km in 45 s, +45 s a gate' };
    i18n.LANG = 'en';
    loadCatalogue();
    // The budget of 67 replaces the plain "45 s" only; the same number behind a plus sign is the
    // gate's bonus and stays.
    expect(shown('serit', 1, 67)).toBe('2 km in 67 s, +45 s a gate ⏱');
  });
});

it('has the levels and the taxi takings that the server reckons with', () => {
  expect(Object.fromEntries(buildChapters().map(({ key, levels }) => [key, levels.length]))).toEqual(CHAPTER_LENGTHS);
  // Adds up fee and tip over the rides of each taxi level, with 100 as the second argument of
  // fareBill(). Changing a fare, a ride's distance or the number of rides can therefore call for
  // new TAXI_CAPS too.
  const bestTakings = TAXI_CAPS.map((_, idx) =>
    levelOf('taksi', idx + 1)
      .taxi?.fares.map((ride) => fareBill(ride, 100))
      .reduce((total, { fee, tip }) => total + fee + tip, 0),
  );
  expect(bestTakings).toEqual(TAXI_CAPS);
});
