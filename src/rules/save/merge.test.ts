/*
 * Pins down what `zqSaveMerge` makes of a stored and an incoming save, and when `holdsNothingNew`
 * finds that a waiting save adds nothing to the stored one. Tables of small saves fix the outcome
 * field by field. After them, `spoilt` puts junk in place of each part of a `full` save in turn,
 * and both functions have to cope with it.
 */
import { afterEach, expect, test } from 'vitest';
import { rules } from '../state';
import { zqSaveMerge } from './merge';
import { holdsNothingNew } from './nothingNew';

type Save = Record<string, unknown>;
/**
 * Ten more than `FAV_MAX`, so that the cut shows: the listed `c59` stays first, and the 49 places
 * left go to `c0` up to `c48`.
 */
const manyCars = Array.from({ length: 60 }, (_, i) => `c${i}`);
const ownedOf = (cars: string[]) => Object.fromEntries(cars.map((car) => [car, 1]));

// Runs after a failed test too, so a broken expectation can't leave sales switched on for the
// tests that follow.
afterEach(() => {
  rules.CARSELL_ON = false;
});

// biome-ignore format: name, base, incoming, result
test.each<[string, Save, Save, Save]>([
  ['cars of both, with the later purchase; no sale counts',
    { cars: { a: 1, c: 900, d: 0 }, sold: { b: 5 } }, { cars: { b: true, c: 1 }, sold: { a: 5 } }, { cars: { a: 1, b: 1, c: 900 } }],
  ['the higher level and every variant, fitted as the incoming side has them',
    { gar: { a: { u: { motor: 3 }, o: { motor: 3, turbo: 2 }, b: { kit: { eq: 2, own: [0, 2] }, air: { eq: 1, own: [0, 1] } } }, b: { u: {} } } },
    { gar: { a: { u: { motor: 1 }, o: { motor: 2, turbo: 3, wing: 0 }, b: { kit: { eq: 0, own: [1, 0, 10, '7'] } } }, c: { x: 1 } } },
    { gar: { a: { u: { motor: 1 }, o: { motor: 3, turbo: 3 }, b: { kit: { eq: 0, own: [0, 1, 2, 10] }, air: { eq: 1, own: [0, 1] } } }, b: { u: {} }, c: { x: 1 } } }],
  ['skins and underglow stay owned',
    { skins: { own: { s: 1, t: 0 }, eq: { a: 's' } }, neon: { own: 1, on: 1, col: 3 } }, { skins: { own: { s: 0, u: 1 } }, neon: { own: 0, on: 0 } },
    { skins: { own: { s: 1, u: 1 }, eq: { a: 's' } }, neon: { own: true, on: false, col: 3 } }],
  ['progress, won levels and grades only grow',
    { prog: { dag: 5, kis: 1 }, done: { dag: [10, 2], kis: [0] }, lvr: { dag: 'S.C' } }, { prog: { dag: 4, kis: '2' }, done: { dag: ['2', 1, null], yuz: 3 }, lvr: { dag: 'AB' } },
    { prog: { dag: 5, kis: 2 }, done: { dag: [1, 2, 10], kis: [0] }, lvr: { dag: 'SBC' } }],
  ["every other field is the incoming side's, or absent", { nick: 'Old', noads: 1, ava: 2 }, { nick: 'New', ava: 0 }, { nick: 'New', ava: 0 }],
  ['the higher consent', { tos: { v: 2, t: 1 } }, { tos: { v: 1, t: 9 } }, { tos: { v: 2, t: 1 } }],
  ['the incoming one of equal consents', { tos: { v: 2, t: 1 } }, { tos: { v: 2, t: 9 } }, { tos: { v: 2, t: 9 } }],
  ['no invalid consent', {}, { tos: { v: 0, t: 1 } }, {}],
  ['an incoming list of favourites stands, even empty', { favs: ['a'] }, { favs: [] }, { favs: [] }],
  ["a migrating device's changes apply to the stored list",
    { cars: ownedOf(['a', 'b']), favs: ['a', 'b'] }, { cars: { c: 1 }, favsGoc: { e: ['c', 'b', 'x', 'constructor'], c: ['a'] } }, { cars: ownedOf(['a', 'b', 'c']), favs: ['b', 'c'] }],
  ["and to the server's list after a conflict, up to 50",
    { favsGoc: { e: manyCars } }, { cars: ownedOf(manyCars), favs: ['c59'] }, { cars: ownedOf(manyCars), favs: ['c59', ...manyCars.slice(0, 49)] }],
])('merging keeps %s', (_, base, incoming, merged) => {
  const before = structuredClone(base);
  expect(zqSaveMerge(base, incoming)).toEqual(merged);
  expect(base).toEqual(before);
});

// The number stored for a car is weighed against the one stored for its sale. 2000 is above 1500,
// so the car stays and the sale is dropped; 1000 and 1 are below it, so the sale stands.
test.each([
  [2000, { cars: { a: 2000 } }],
  [1000, { cars: {}, sold: { a: 1500 } }],
  [1, { cars: {}, sold: { a: 1500 } }],
])('where cars can be sold, a purchase at %i meets a sale at 1500', (boughtAt, merged) => {
  rules.CARSELL_ON = true;
  expect(zqSaveMerge({ cars: { a: boughtAt } }, { sold: { a: 1500 } })).toEqual(merged);
});

test('a side that is no save gives way to the other', () => {
  // `b` is starred but not owned, so turning the migration's changes into a plain list leaves only
  // `a`.
  expect(zqSaveMerge(null, { cars: { a: 1 }, favsGoc: { e: ['a', 'b'] } })).toEqual({ cars: { a: 1 }, favs: ['a'] });
  expect(zqSaveMerge({ nick: 'Kept' }, [1])).toEqual({ nick: 'Kept' });
});

/**
 * Built anew by each call, so nothing done to one save can reach the next.
 */
const full = (): Save => ({
  cars: { a: 1 },
  gar: { a: { u: { motor: 1 }, o: { motor: 2 }, b: { kit: { eq: 1, own: [0, 1] } } } },
  skins: { own: { s: 1 } },
  neon: { own: 0 },
  noads: 0,
  prog: { dag: 4 },
  done: { dag: [0, 1] },
});

/** Every copy of a value that has one of its parts, at any depth, replaced. */
function spoilt(value: unknown, junk: unknown): unknown[] {
  if (typeof value !== 'object' || value === null) return [junk];
  const inside = Object.entries(value).flatMap(([key, part]) =>
    spoilt(part, junk).map((other) => Object.assign(structuredClone(value), { [key]: other })),
  );
  // The junk in place of the whole value comes first, then the copies with one part spoilt: `{ a:
  // { b: 1 } }` gives `junk`, `{ a: junk }` and `{ a: { b: junk } }`.
  return [junk, ...inside];
}

test('no junk anywhere in a save throws, takes from the stored one, or reaches a prototype', () => {
  // Kept as JSON text, because `JSON.parse` makes `__proto__` an ordinary key of the object, where
  // a literal would set its prototype.
  for (const junk of ['null', '"x"', '[[]]', '{"toString":1,"valueOf":1}', '{"__proto__":{"a":1,"own":1}}']) {
    for (const save of spoilt(full(), JSON.parse(junk))) {
      zqSaveMerge(save, full());
      holdsNothingNew(save, full());
      // Looks only at the owned car and the owned level 2, since what is fitted may follow the
      // incoming side.
      expect(zqSaveMerge(full(), save)).toMatchObject({ cars: { a: 1 }, gar: { a: { o: { motor: 2 } } } });
    }
  }
  const { cars } = zqSaveMerge({ cars: {} }, JSON.parse('{"cars":{"__proto__":{"a":1}}}'));
  expect(cars).toStrictEqual({});
});

test.each<[Save, boolean]>([
  [{}, true],
  [{ prog: { dag: '4', kis: 0 }, done: { dag: ['1'] }, gar: { a: { u: { motor: 2 } }, b: { o: { wing: 0 } } } }, true],
  [{ cars: { b: 1 } }, false],
  [{ sold: { a: 5 } }, false],
  [{ gar: { a: { u: { motor: 3 } } } }, false],
  [{ gar: { a: { o: { motor: '1' } } } }, false],
  [{ gar: { a: { b: { kit: { own: [2] } } } } }, false],
  [{ gar: undefined }, false],
  [{ skins: { own: { t: 1 } } }, false],
  [{ neon: { own: true } }, false],
  [{ noads: 1 }, false],
  [{ prog: { dag: 5 } }, false],
  [{ done: { dag: [2] } }, false],
])('a waiting save that differs by %j holds nothing new: %s', (difference, stale) => {
  // The spread replaces whole top-level fields, so a row's `gar` stands without the rest of the
  // garage in `full`. A fitted motor of 2 is no news beside the stored level 2, while 3 is.
  expect(holdsNothingNew({ ...full(), ...difference }, full())).toBe(stale);
});
