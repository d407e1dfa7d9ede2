/*
 * Plays the car shop as a player would, with taps, drags and passing frames, and reads the results
 * from the shared state objects. Time moves by hand: the helpers advance the timers and the game
 * clock together, and feed finger positions to the handler that the gesture code leaves in
 * `pointerMap`. Because the state is shared by the whole module, the hook before the tests puts
 * the selection, the order, the filters and the card view back to a known start.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import type { Point } from '../../core/geometry';
import { middleOf } from '../../core/geometry';
import { MPL } from '../../drive/netRace';
import { MP } from '../../drive/racers';
import { favDegis, loadFavourites } from '../../garage/favourites';
import { launchPlayer } from '../../garage/launch.fixture';
import { CARS_OWN, garage } from '../../garage/state';
import { GARAGE_BACK } from '../../garage/tabs';
import { CARSHOP_ALL } from '../../rules/carTables';
import { go } from '../../shell/navigation';
import { pointerMap, shell } from '../../shell/state';
import { CAR_META } from '../../vehicle/carMeta.data';
import { S } from '../../vehicle/state';
import { askBuy } from '../buy/dialog';
import { asDown } from '../showroom/gestures';
import { asFGeo, asSahneAlan } from '../showroom/layout';
import { asKartKapat, asTick } from '../showroom/motion';
import { asCipGeo, asRaflar } from '../showroom/shelves';
import { ASEC } from '../showroom/state';
import { SHOP, shop } from '../state';
import { loadFilters, shopFDegis, shopFSifirla, shopVisKeys } from './filters';
import { GROUPS } from './filters.data';
import { shopFGeo } from './layout';
import { loadNewCars, shopYeni, YENI8_YENI_MS } from './newCars';
import { carShopScreen } from './screen';
import type { Group } from './state';
import { GYK, SHOPF } from './state';
import { carShopTap } from './taps';
import '../index';

// An empty iterator is finished at once, so a job built from it has no drawing to do.
vi.mock('../../shell/rehearse', () => ({ rehearse: () => [].values(), drawPart() {} }));

/** Frames of the shop, without their drawing. */
function pass(ms: number): void {
  // Steps of 20 ms match the `FDT` of 0.02 s set below; `pass(500)` is 25 frames, and `pass(0)`
  // runs none.
  for (let gone = 0; gone < ms; gone += 20) {
    vi.advanceTimersByTime(20);
    S.time += 0.02;
    asTick();
  }
}

/** A finger that goes `dx` and `dy` in `ms`, rests, and lifts. */
function drag(from: Point, dx: number, dy: number, ms: number, rest = 0, up = true): void {
  expect(asDown(1, from)).toBe(true);
  for (let gone = 20; gone <= ms; gone += 20) {
    pass(20);
    // The position is worked out from the start, not added up: -60 in 400 ms gives 20 moves of 3
    // units, and a drag of 20 ms gives one move of the full distance.
    pointerMap.get(1)?.move?.({ x: from.x + (dx * gone) / ms, y: from.y + (dy * gone) / ms });
  }
  // Frames go by without a move, so the finger's speed can die down before it lifts.
  pass(rest);
  pointerMap.get(1)?.release?.(up);
  pointerMap.delete(1);
}

function filter(groups: Partial<Record<Group, string[]>>): readonly string[] {
  // A group left out gets an empty set, which filters nothing, so no choice survives from an
  // earlier call.
  for (const [group] of GROUPS) SHOPF.f[group] = new Set(groups[group]);
  shopFDegis();
  return shopVisKeys();
}

beforeEach(() => {
  launchPlayer(25_000, { zq_cars: { hatch: 1 } });
  // Text is 7 units wide for each character whatever the font, so measured layouts do not depend
  // on a real canvas.
  Object.assign(shell, {
    SCREEN: 'cars',
    FDT: 0.02,
    ctx: { save() {}, restore() {}, measureText: (text: string) => ({ width: 7 * text.length }) },
  });
  // Set by hand, because `shopFSifirla` leaves the order alone.
  Object.assign(SHOPF, { sort: 'zqr', dir: 1 });
  SHOP.sel = 'hatch';
  loadFavourites();
  shopFSifirla();
  asKartKapat();
  pass(500);
});

describe('filters', () => {
  test('options of a group are alternatives, and all groups must hold', () => {
    expect(filter({ era: ['k'], band: ['2'] })).toHaveLength(10);
    // Sorted by name here, since the list itself comes in order of score.
    expect([...filter({ koken: ['de', 'jp'], band: ['3'] })].sort()).toEqual(['e60', 'lfa', 'p992', 'rs6c8']);
    // None of these four was selected before, so the selection has to move to the head of the new
    // list.
    expect(SHOP.sel).toBe(shopVisKeys()[0]);
  });

  test('owned cars lead in both directions, and equal cars keep the order of the catalogue', () => {
    // Three taps go from 'zqr' over 'fiyat' and 'ad' to 'ekl', which starts descending; that puts
    // the cars with `vc` 0 last.
    for (let tap = 0; tap < 3; tap++) carShopTap(middleOf(shopFGeo().srt));
    const firstCars = CARSHOP_ALL.filter((car) => CAR_META[car].vc === 0 && car !== 'hatch');
    expect([SHOPF.sort, shopVisKeys()[0], shopVisKeys().slice(-firstCars.length)]).toEqual(['ekl', 'hatch', firstCars]);
    carShopTap(middleOf(shopFGeo().dir));
    // Ownership is compared before the direction is applied, so 'hatch' stays in front while the
    // rest turns round.
    expect(shopVisKeys().slice(0, firstCars.length + 1)).toEqual(['hatch', ...firstCars]);
  });

  test('only the tab of the own cars outlives a launch', () => {
    // Tab 1 stores the mark that `loadFilters` reads, and tab 2 removes it, which is why the
    // second restart falls back to 'all'.
    const afterRestart = [1, 2].map((tab) => {
      carShopTap(middleOf(shopFGeo().q[tab]));
      loadFilters();
      return SHOPF.q;
    });
    expect(afterRestart).toEqual(['own', 'all']);
  });

  test('a car is new for 72 hours from the first look, or until it is bought', () => {
    loadNewCars();
    CARS_OWN.db5 = 1;
    // 'db5' stops being new through the purchase alone, as no time has passed; 'sahin' is not new
    // although it is not owned.
    expect(['mini65', 'leon', 'db5', 'sahin'].map(shopYeni)).toEqual([true, true, false, false]);
    vi.advanceTimersByTime(YENI8_YENI_MS);
    loadNewCars();
    expect(['mini65', 'leon'].map(shopYeni)).toEqual([false, false]);
  });
});

describe('gestures', () => {
  // Distance or speed can turn the page: 60 units at 0.15 units/ms are too little, 36 at 0.9 are
  // enough, and 100 count even after the speed is gone.
  test.each([
    ['slow and short', -60, 400, 0, true, 'hatch'],
    ['quick and short', -36, 40, 0, true, 'sahin'],
    ['far, then held', -100, 400, 200, true, 'sahin'],
    ['cancelled', -100, 100, 0, false, 'hatch'],
    ['before the first car', 100, 100, 0, true, 'hatch'],
  ])('a swipe on the stage: %s', (_, dx, ms, rest, up, car) => {
    drag(middleOf(asSahneAlan()), dx, 0, ms, rest, up);
    pass(1000);
    expect([SHOP.sel, ASEC.dx]).toEqual([car, 0]);
  });

  test('on the strip 8 units tap and 9 drag; a fling runs on, and springs back from an end', () => {
    const secondCard = { x: 220, y: 450 };
    drag(secondCard, -9, 0, 20, 100);
    // `toEqual` tells -0 from 0, so the speed at rest needs its sign.
    expect([SHOP.sel, ASEC.sx, ASEC.vx]).toEqual(['hatch', 9, -0]);
    drag(secondCard, -8, 0, 20);
    expect(SHOP.sel).toBe('sahin');
    drag(secondCard, -200, 0, 100);
    pass(2000);
    // The finger went 200 units, so a value above 600 shows that the strip ran on by itself.
    expect(ASEC.sx).toBeGreaterThan(600);
    drag(secondCard, 700, 0, 100);
    pass(2000);
    expect(ASEC.sx).toBe(0);
  });

  test('a dialog ends a drag for good', () => {
    asDown(1, { x: 220, y: 450 });
    askBuy(() => {}, 1, '');
    pass(20);
    garage.BUY_CONF = null;
    // The finger has not moved, so a drag still alive would count as a tap here and select
    // 'sahin'.
    pointerMap.get(1)?.release?.(true);
    expect([SHOP.sel, ASEC.drag]).toEqual(['hatch', '']);
  });

  test('the card view: shelves, a chip, the gap between two cards, and a card', () => {
    favDegis('hatch');
    carShopTap(middleOf(asFGeo().tum));
    pass(500);
    // One car may stand on several shelves: 'hatch' is owned, a favourite since the line above,
    // and in a class of its own shelf.
    expect(
      asRaflar()
        .filter(({ k }) => k.includes('hatch'))
        .map(({ id }) => id),
    ).toEqual(['own', 'fav', 'c4']);
    carShopTap(middleOf(asCipGeo().r[6]));
    expect(asRaflar().map(({ k }) => k)).toEqual([['rx7']]);
    drag({ x: 243, y: 200 }, 0, 0, 20);
    expect(ASEC.kart).toBe(1);
    drag({ x: 200, y: 200 }, 0, 0, 20);
    expect([SHOP.sel, ASEC.kart]).toEqual(['rx7', 0]);
  });
});

test('back from a room enters it again only with another car', () => {
  const join = vi.spyOn(MP, 'join');
  MP.active = true;
  MPL.lastCode = 'ABCD';
  // The car itself stays the same in both rounds; the one remembered on entering differs in the
  // second, which accounts for the single join.
  for (const carOnEntering of ['hatch', 'sahin']) {
    go('cars');
    shop.CARSHOP_JOINCAR = carOnEntering;
    carShopTap(middleOf(GARAGE_BACK));
  }
  // Put back before the check, so that a failure does not leave the room active for the next test.
  MP.active = false;
  expect([join.mock.calls.length, shop.CARSHOP_JOINCAR]).toEqual([1, null]);
});

test('the cover meets whoever enters, and does not return after a long frame', () => {
  const coverAfter = (ms: number): boolean => {
    vi.advanceTimersByTime(ms);
    carShopScreen.step?.(0.02);
    return GYK.kat;
  };
  carShopScreen.enter?.();
  // The clock stands at 500, 3000 and 4000 ms after entering, while `step` is told 0.02 s each
  // time, as after a stalled frame.
  expect([coverAfter(500), coverAfter(2500), coverAfter(1000)]).toEqual([true, false, false]);
});
