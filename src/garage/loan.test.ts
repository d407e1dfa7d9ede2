/*
 * Plays loans against a player whose own car has bought parts, a tune, underglow and damage, and
 * compares two snapshots: the car as it is driven, and the save built at that moment. A loan may
 * change the first but never the second, whether it ends by returnCar, by a relaunch without it,
 * or by a switch to another car. The setup is written to storage before each case, because a
 * relaunch has only storage to go by.
 */
import { beforeEach, expect, it, test } from 'vitest';
import { buildSave } from '../online/cloud/record';
import { go } from '../shell/navigation';
import { gemTeslimParca } from '../shop/buy/gemDelivery';
import { billGrant } from '../shop/store/grant';
import { BODY, GAR_ALL, GT } from '../vehicle/fitted';
import { ownSetup } from '../vehicle/setup';
import { S, UPG, vehicle } from '../vehicle/state';
import { setCar } from './activeCar';
import { airkSetOwn } from './air/ownership';
import { saveDmg } from './damageStore';
import { garHwKontrol } from './highWater';
import { launchPlayer, relaunch } from './launch.fixture';
import { lendCar, returnCar } from './loan';
import { neonColor } from './neon';
import { saveNeon, saveShop } from './saves';
import { CARS_OWN, garage, NEON, SKIN, UOWN } from './state';
import { ensureGT, saveGears } from './tuning';

const GEARS = { g: { 1: 3.9 }, f: 4 };

/**
 * Copied, because the live records are changed in place. Damage stays last: the test of the
 * player's own car cuts off the last two entries.
 */
const driven = () => structuredClone([vehicle.CAR, UPG, BODY, ownSetup().tune, neonColor(), S.dmg, S.pistonBroken]);
const saved = () => structuredClone(buildSave().save);

beforeEach(() => {
  launchPlayer(1000);
  UPG.motor = UOWN.motor = 2;
  BODY.wheels = { eq: 1, own: [0, 1] };
  Object.assign(NEON, { own: 1, on: 1 });
  ensureGT().p = 30;
  Object.assign(S, { dmg: 0.6, pistonBroken: true });
  for (const save of [saveShop, saveNeon, saveGears, saveDmg]) save();
});

it.each(['devriye', 'm2'])('lends a stock, sound %s; saves and a killed page know the own car alone', (lent) => {
  const [own, ownSave] = [driven(), saved()];
  // The next loan replaces this one. lendCar returns ekip first, so the own car it remembers is
  // still the hatch.
  lendCar('ekip');
  lendCar(lent, GEARS);
  expect([vehicle.CAR, UPG.motor, BODY.wheels.eq, ownSetup().tune, neonColor(), S.dmg]).toEqual([
    ...[lent, 0, 0, GEARS, null, 0],
  ]);
  // This is damage to the lent car; what the saves hold must stay at the own car's 0.6.
  S.dmg = 0.9;
  for (const save of [saveShop, saveNeon, saveGears, saveDmg]) save();
  expect(saved()).toEqual(ownSave);
  returnCar();
  expect([driven(), GT.devriye]).toEqual([own, undefined]);

  lendCar(lent, GEARS);
  relaunch();
  expect([driven(), saved()]).toEqual([own, ownSave]);

  lendCar(lent, GEARS);
  setCar('r34');
  returnCar();
  expect([vehicle.CAR, garage.GARCUR, GAR_ALL.hatch]).toMatchObject(['r34', 'r34', { u: { motor: 2 } }]);
});

test("the player's own car keeps its parts, and only its damage is set aside", () => {
  const own = driven();
  lendCar('hatch');
  expect(driven()).toEqual([...own.slice(0, -2), 0, false]);
  expect(saved()).toMatchObject({ dmg: { d: 0.6, p: 1 }, dmgs: { hatch: { d: 0.6, p: 1 } } });
  returnCar();
  expect(driven()).toEqual(own);
});

test.each([
  ['devriye', false],
  ['devriye', true],
  ['hatch', true],
])('what is bought while %s is lent is there afterwards, also if the page was killed: %s', (lent, killed) => {
  lendCar(lent);
  go('game');
  expect(gemTeslimParca({ kind: 'upg', id: 'motor', lvl: 3 }, 'hatch', 100)).toBe(true);
  expect(gemTeslimParca({ kind: 'body', id: 'wheels', lvl: 4 }, 'hatch', 200)).toBe(true);
  expect([airkSetOwn('hatch'), billGrant({ cars: ['e60'], skins: ['hatch'] })]).toEqual([true, true]);
  garHwKontrol(false);
  const holdings = () => [garage.MONEY, UOWN.motor, BODY.wheels.own, CARS_OWN.e60, SKIN.own.hatch, vehicle.CAR];
  const all = [700, 3, [0, 1, 4], 1, 1, 'hatch'];
  if (killed) relaunch();
  else returnCar();
  // 1000 less 100 and 200 leaves 700; the motor goes from 2 to 3, and wheel variant 4 joins 0 and
  // 1.
  expect(holdings()).toEqual(all);
});
