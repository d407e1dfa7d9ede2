/*
 * Pins the coin economy and the car rating to worked numbers, so that a change to a table or a
 * formula shows up as a changed price, score or payout. The cases use real cars and chapters, and
 * therefore also fail when their data is retuned on purpose. Much of the input is malformed or out
 * of range, because saves and purchase requests must yield a plain number whatever they contain.
 */
import { expect, test } from 'vitest';
import { CARSHOP_ALL, UPG_EFF } from './carTables';
import { itemPrice } from './prices';
import { savedScore, scoreOf, zqrBaseOf, zqrOf } from './rating';
import { replayPay } from './rewards';

test('a rating rounds exact halves up, on every car', () => {
  expect(zqrOf(scoreOf('honda', { turbo: 2, exhaust: 3 }))).toBe(610);
  // Efficiencies may have two decimals at most. 0.88 passes as 88, but 0.885 would give 88.5
  // against 89 and fail. Nine digits of closeness forgive only floating-point noise. The second
  // argument names the car in the failure message.
  for (const car of CARSHOP_ALL) expect(100 * UPG_EFF[car], car).toBeCloseTo(Math.round(100 * UPG_EFF[car]), 9);
});

test('a saved garage rates by the levels that exist, whatever it claims', () => {
  const rated = (u: unknown) => savedScore({ gar: { honda: { u } } }, 'honda');
  // Levels too high come down to the top one, motor 99 to 3 and gearbox 3 to 1, and a negative
  // turbo counts as none. The tires object throws if JavaScript converts it to a number, so this
  // also proves that reading a save survives it.
  expect(rated({ motor: 99, gearbox: 3, turbo: -5, tires: { toString: 1 } })).toBe(
    scoreOf('honda', { motor: 3, gearbox: 1 }),
  );
  expect([rated('x'), savedScore(null, 'honda')]).toEqual([zqrBaseOf('honda'), zqrBaseOf('honda')]);
});

// The first five rows are real items, the last five do not exist and cost 0. "constructor" is
// there because a plain lookup would find it on the object's prototype. Kit 10 is the last for
// hatch, which states no kit number of its own.
test.each([
  ['car', 'honda', 0, 'hatch', 36_000],
  ['upg', 'motor', 1, 'hatch', 600],
  ['body', 'kit', 10, 'hatch', 6300],
  ['air', 'hatch', 0, 'hatch', 3000],
  ['neon', '', 0, 'hatch', 6800],
  ['car', 'constructor', 0, 'hatch', 0],
  ['upg', 'motor', 4, 'hatch', 0],
  ['upg', 'motor', 1, 'nocar', 0],
  ['body', 'kit', 11, 'hatch', 0],
  ['body', 'shell', 1, 'hatch', 0],
])('%s %s %i for %s costs %i', (kind, id, lvl, car, coins) => {
  expect(itemPrice({ kind, id, lvl, car })).toBe(coins);
});

// The claimed tx is capped by chapter and level: 9999 shrinks to 117, and kargo gets none of its
// 500.
test.each([
  [{ key: 'kargo', idx: 0, perfect: true, tx: 500 }, false, { base: 260, tx: 0 }],
  [{ key: 'taksi', idx: 0, tx: 9999 }, false, { base: 200, tx: 117 }],
  [{ key: 'taksi', idx: 19, tx: 1000 }, true, { base: 1825, tx: 675 }],
  [{ key: 'serit', idx: 0 }, true, { base: 2500, tx: 0 }],
  [{ key: 'serit', idx: 12, perfect: true }, false, { base: 0, tx: 0 }],
])('the replay %j (daily: %s) pays %j', (run, daily, pay) => {
  expect(replayPay(run, daily)).toEqual(pay);
});
