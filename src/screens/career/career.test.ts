/*
 * Drives the career screen through simulated fingers and checks the chapter cards, the carousel,
 * the level list and the placing of the touch targets. The game is loaded once, and each test
 * begins with a new career on a screen 960 wide. A press goes through `down`, which offers it to
 * the drag handling first, while `move` and `up` reach the handlers that the press left in
 * pointerMap. Time passes only when a test advances the faked performance clock, so speeds and
 * holds are exact. Results are read from the shared state: career.LEVEL, screens and LVW.
 */
import { afterAll, beforeEach, describe, expect, test, vi } from 'vitest';
import { lvrYaz } from '../../career/progress/ranks';
import { DLYW, DONE, PASS, PROG } from '../../career/state';
import { chapterIndex, newCareer } from '../../career/testKit';
import type { Point, Rect } from '../../core/geometry';
import { middleOf } from '../../core/geometry';
import { CHAPTERS, career } from '../../drive/level';
import { loadGame } from '../../load';
import type { ChapterKey } from '../../rules/rewards';
import { relayout } from '../../shell/canvas';
import { pointerMap, shell } from '../../shell/state';
import { lsSet } from '../../shell/storage';
import { screens } from '../state';
import { karDevamHedef, karDurum, karYenile } from './chapters';
import { KG, karDevamR, karDokunma, karKartR, karSatirR, karSeviR, Y100_GO, Y100_L, Y100_R } from './layout';
import { lvsAnim, lvsSayfaN } from './listGestures';
import { karGeriAdim, karGirisMenu, karListeGit, lvKaldigiYer } from './navigation';
import { karSurukleBasla, levelsTap } from './screen';
import { LVW } from './state';

loadGame();
// Only the performance clock is faked; other timers keep running for real.
vi.useFakeTimers({ toFake: ['performance'] });
afterAll(() => vi.useRealTimers());

const card = (key: ChapterKey) => karDurum(chapterIndex(key));

/**
 * Marks levels 0 to count - 1 as done and then refreshes the cards, which would otherwise still
 * show the old progress.
 */
function win(key: ChapterKey, count: number): void {
  for (let level = 0; level < count; level++) DONE[key].add(level);
  PROG[key] = count;
  karYenile(true);
}

function setWidth(width: number): void {
  shell.DW = width;
  relayout();
}

/**
 * Only a press that does not begin a drag counts as a plain tap.
 */
function down(g: Point, finger = 1): void {
  if (!karSurukleBasla(g, finger)) levelsTap(g);
}
const move = (g: Point, finger = 1) => pointerMap.get(finger)?.move?.(g);
/**
 * Both steps tolerate a missing entry, since a level started by holding has already removed its
 * finger.
 */
function up(finger = 1): void {
  pointerMap.get(finger)?.release?.(true);
  pointerMap.delete(finger);
}

function tap(area: Rect): void {
  down(middleOf(area));
  up();
}

/** Drags sideways by `dx` in `ms`, and lifts. */
function swipe(dx: number, ms: number): void {
  // Four equal steps give a steady speed: -30 in 40 ms is 7.5 units every 10 ms, or 0.75 per ms,
  // well above the flick limit of 0.3. A drag of -140 in 2000 ms only reaches 0.07.
  down({ x: 480, y: 160 });
  for (let step = 1; step <= 4; step++) {
    vi.advanceTimersByTime(ms / 4);
    move({ x: 480 + (dx * step) / 4, y: 160 });
  }
  up();
}

// The entry to the screen comes last, as it works on the state set up before it.
beforeEach(() => {
  newCareer();
  setWidth(960);
  Object.assign(shell, { SCREEN: 'levels', GQUAL: 'hi' });
  Object.assign(screens, { LCH: 0, LV_ILK: true, LV_PAGE: 0 });
  karGirisMenu();
});

describe('chapters', () => {
  test('a locked chapter names what is missing', () => {
    expect(card('yuz').kilit).toBe('Ana bölümlerde %80 · 243 eksik');
    win('egitim', 3);
    win('taksi', 2);
    // Five wins, three and two, take the missing count from 243 to 238.
    expect(card('yuz').kilit).toBe('Ana bölümlerde %80 · 238 eksik');
    expect(card('sehir').kilit).toBe('EĞİTİM AKADEMİSİ 3/5');
    expect(card('takip').kilit).toBe(`${card('taksi').ad} 2/5`);
    expect(card('yuz2').kilit).toBe(`${card('yuz').ad} 0/80`);
  });

  test('a card counts gaps and ranks, and a tie goes to the better letter', () => {
    for (const [level, rank] of [
      [0, 'B'],
      [1, 'A'],
      [2, 'B'],
      [4, 'A'],
      [6, 'S'],
    ] as const) {
      DONE.egitim.add(level);
      lvrYaz('egitim', level, rank);
    }
    // The highest level done is 6, and 3 and 5 below it are open, hence two gaps. A and B both
    // occur twice, so A wins the tie.
    expect(card('egitim')).toMatchObject({ durum: 'yarim', done: 5, mx: 6, bosluk: 2, rk: 'S×1 A×2 B×2', rh: 'A' });
  });

  test('a level skipped with a pass comes next only when no other is left', () => {
    win('egitim', 2);
    PASS.egitim.add(2);
    expect(karDevamHedef(0)).toBe(3);
    // Now level 2, skipped with the pass, is the only one left.
    for (let level = 3; level < 13; level++) DONE.egitim.add(level);
    expect(karDevamHedef(0)).toBe(2);
  });

  test.each([
    ['the stored chapter', 'egitim', 'egitim'],
    ['the last one begun, when the stored one is locked', 'usta', 'sehir'],
  ] as const)('the first entry resumes %s; later ones stay', (_, stored, resumed) => {
    // Five wins in the first chapter open `sehir`, so it is the last one begun when the stored
    // `usta` is still locked.
    win('egitim', 5);
    win('sehir', 5);
    lsSet('zq_lvch', stored);
    lvKaldigiYer();
    expect(screens.LCH).toBe(chapterIndex(resumed));
    screens.LCH = 2;
    // The second call must leave the chapter alone, although the stored key still names another
    // one.
    lvKaldigiYer();
    expect(screens.LCH).toBe(2);
  });
});

describe('carousel', () => {
  test.each([
    ['a slow drag short of half way springs back', -140, 2000, 0],
    ['a slow drag beyond it goes on', -170, 2000, 1],
    ['a short flick goes on', -30, 40, 1],
    ['nothing lies before the first card', 300, 100, 0],
  ])('%s', (_, dx, ms, target) => {
    swipe(dx, ms);
    expect([LVW.hedef, LVW.gor, career.LEVEL]).toEqual([target, 'kart', null]);
  });

  test('the start button starts the next level, on release', () => {
    win('egitim', 2);
    down(middleOf(karDevamR(karKartR(0))));
    expect(career.LEVEL).toBeNull();
    up();
    expect(career.LEVEL).toEqual({ ch: 0, idx: 2 });
  });

  test('a locked card opens only by its button, and a tap on it counts its news as seen', () => {
    // Position and target are set together, so the card is already in the middle and no glide has
    // to run.
    LVW.p = LVW.hedef = chapterIndex('takip');
    tap(karDevamR(karKartR(LVW.p)));
    expect([LVW.gor, card('takip').yeni, career.LEVEL]).toEqual(['kart', false, null]);
    tap(karSeviR(karKartR(LVW.p)));
    expect(LVW.gor).toBe('seviye');
    // The entries are evaluated in order: the first step back returns to the cards, the view is
    // read, and the second finds nothing to go back to.
    expect([karGeriAdim(), LVW.gor, karGeriAdim()]).toEqual([true, 'kart', false]);
  });

  test('a second finger is ignored until the first has rested for 2.5 s', () => {
    const start = middleOf(karDevamR(karKartR(0)));
    // Finger 1 is never lifted here; it only rests.
    down({ x: 20, y: 200 });
    down(start, 2);
    up(2);
    expect(career.LEVEL).toBeNull();
    vi.advanceTimersByTime(2500);
    down(start, 2);
    up(2);
    expect(career.LEVEL).not.toBeNull();
  });
});

describe('level list', () => {
  beforeEach(() => {
    // Opens the second chapter with level 0 done, so row 1 can be played and row 2 is locked.
    win('egitim', 5);
    win('sehir', 1);
    karListeGit(1);
  });

  test('60 levels are 8 pages, and 5 on a wide screen', () => {
    // Eight pages for 60 levels mean 8 rows on each, the last page being half full.
    expect(lvsSayfaN()).toBe(8);
    setWidth(1300);
    expect(lvsSayfaN()).toBe(5);
  });

  test.each([
    ['400 ms start the level', 1, 400, 0, true],
    ['390 ms do not', 1, 390, 0, false],
    ['12 units of travel are allowed', 1, 400, 12, true],
    ['13 cancel', 1, 400, 13, false],
    ['a locked row never starts', 2, 2000, 0, false],
  ])('holding a row: %s', (_, slot, ms, travel, starts) => {
    const { x, y } = middleOf(karSatirR(slot));
    down({ x, y });
    move({ x, y: y + travel });
    vi.advanceTimersByTime(ms);
    // A hold is only noticed when a frame runs, so the test runs one by hand.
    lvsAnim();
    expect(pointerMap.has(1), 'the finger is used up by a start').toBe(!starts);
    up();
    expect(career.LEVEL).toEqual(starts ? { ch: 1, idx: slot } : null);
  });

  test('the next level’s button only turns to its page', () => {
    // Tried from the page after the next level's and from its own: neither may start a level.
    for (const page of [1, 0]) {
      Object.assign(screens, { LV_PAGE: page, LV_PGCH: screens.LCH });
      tap(KG.next);
      expect([career.LEVEL, screens.LV_PGCH]).toEqual([null, -1]);
    }
  });

  test('no level starts behind a window that a second finger has opened', () => {
    down(middleOf(karSatirR(0)));
    DLYW.on = true;
    vi.advanceTimersByTime(400);
    expect(lvsAnim()).toBe(false);
    // The flag is shared state and would block the tests that follow.
    DLYW.on = false;
  });

  test.each([
    ['a long pull', -210, 2000, 1],
    ['a short one', -190, 2000, 0],
    ['a flick', -30, 40, 1],
    ['a pull before the first page', 400, 100, 0],
  ])('%s ends on its page', (_, dx, ms, page) => {
    swipe(dx, ms);
    expect(screens.LV_PAGE).toBe(page);
  });

  test('championship 100 offers the races run and the next one', () => {
    for (const { key, levels } of CHAPTERS) win(key, key === 'yuz' ? 37 : levels.length);
    karListeGit(chapterIndex('yuz'));
    // With 37 races won the choice stands on index 37. Right cannot go beyond it, and two steps
    // left give 35.
    for (const button of [Y100_R, Y100_L, Y100_L, Y100_GO]) tap(button);
    expect(career.LEVEL).toEqual({ ch: chapterIndex('yuz'), idx: 35 });
  });

  test('a pass leads to the next race of championship 100', () => {
    for (const { key, levels } of CHAPTERS) win(key, key === 'yuz' ? 5 : levels.length);
    // Races 0 to 4 are won and 5 is passed over, so 6 comes next.
    PASS.yuz.add(5);
    karListeGit(chapterIndex('yuz'));
    tap(Y100_GO);
    expect(career.LEVEL).toEqual({ ch: chapterIndex('yuz'), idx: 6 });
  });
});

test.each([900, 1600])('at width %d every target lies on the screen and none on another', (width) => {
  setWidth(width);
  // Puts a card from the middle of the row in the centre, so that it has neighbours on both sides.
  LVW.p = 5;
  for (const view of ['kart', 'seviye'] as const) {
    const targets = karDokunma(view);
    // The comparisons are strict, so targets that merely touch do not overlap.
    const overlap = (a: Rect, b: Rect) => a.x < b.x + b.w && b.x < a.x + a.w && a.y < b.y + b.h && b.y < a.y + a.h;
    const faulty = targets.filter(
      ([, r]) => r.x < 0 || r.x + r.w > width || targets.some(([, other]) => other !== r && overlap(r, other)),
    );
    expect(faulty).toEqual([]);
  }
});
