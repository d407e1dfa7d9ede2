/*
 * Exercises starring, confirmation and restore against stored entries, comparing the shared FAV
 * with the two save fields. Each test starts with hatch, m2, r34 and leon owned; a further
 * loadFavourites acts as a restart.
 */
import { beforeEach, expect, test } from 'vitest';
import { CARSHOP_ALL } from '../rules/carTables';
import { putS } from '../shell/storage';
import {
  FAV,
  favAl,
  favCar,
  favDegis,
  favGoc409,
  favGocAnlik,
  favGocKayit,
  favGocOnay,
  favKayit,
  loadFavourites,
} from './favourites';
import { launchPlayer } from './launch.fixture';
import { CARS_OWN } from './state';

beforeEach(() => {
  launchPlayer(0);
  loadFavourites();
});

test('a fresh device sends only its changes, keeps them over a restart, and a conflict ends that', () => {
  expect([favKayit(), favGocKayit()]).toEqual([undefined, undefined]);
  expect(['m2', 'r34', 'r34', 'rx7'].map(favDegis)).toEqual([1, 1, -1, 0]);
  loadFavourites();
  // r34 was starred and unstarred here, yet remains as a removal, since the server may hold a star
  // that this device has never seen.
  expect([favKayit(), favGocKayit()]).toEqual([undefined, { e: ['m2'], c: ['r34'] }]);

  favGoc409({ favs: ['r34', 'no good', 'r34', 'rx7'] });
  loadFavourites();
  expect([FAV.ks, favKayit(), favGocKayit()]).toEqual([['r34', 'rx7'], ['r34'], undefined]);
});

test('a confirmation spares a car that was toggled since, and counts once', () => {
  favDegis('m2');
  favDegis('r34');
  const sent = favGocAnlik({ e: ['m2', 'r34'], c: [] });
  favDegis('m2');
  favDegis('m2');
  // m2's count is now 3 against 1 in the snapshot, so only r34 is cleared. Repeating the id then
  // changes nothing, though a receipt without counts would clear m2.
  favGocOnay(sent, 'save 1');
  favGocOnay({ e: ['m2'], c: [] }, 'save 1');
  expect(FAV.ge).toEqual(['m2']);
  favGocOnay({ e: ['m2'], c: [] }, 'save 2');
  expect(FAV.ge).toEqual([]);
});

test('a full list takes another car only after one of its own has gone', () => {
  const fifty = CARSHOP_ALL.filter((car) => car !== 'hatch').slice(0, 50);
  for (const car of fifty) CARS_OWN[car] = 1;
  favAl('', fifty);
  expect(favDegis('hatch')).toBe(2);
  // Cars no longer owned are pruned before the limit is checked, which leaves 49.
  delete CARS_OWN[fifty[0]];
  expect(favDegis('hatch')).toBe(1);
});

test('the single favourite of an old save becomes a change to send; the showcase falls back to the driven car', () => {
  putS('zq_fav', { k: 'm2' });
  loadFavourites();
  expect([favCar(), favGocKayit()]).toEqual(['m2', { e: ['m2'], c: [] }]);
  delete CARS_OWN.m2;
  expect(favCar()).toBe('hatch');
  favAl(undefined, undefined);
  expect([FAV.k, favKayit()]).toEqual(['', []]);
});
