/*
 * Checks that a lent car stays apart from the player's own, in memory, in the cloud save and in
 * storage. The tests share one loaded game and run in order.
 */
import { beforeAll, expect, it, vi } from 'vitest';
import { CLOUD } from '../account/state';
import { saveCars, saveShop, saveUpg } from '../garage/saves';
import { CARS_OWN, NEON, UOWN } from '../garage/state';
import { setBalance } from '../garage/wallet';
import { loadGame } from '../load';
import { buildSave } from '../online/cloud/record';
import { getS } from '../shell/storage';
import { gemTeslimParca } from '../shop/buy/gemDelivery';
import { BODY, GT } from '../vehicle/fitted';
import { S, UPG, vehicle } from '../vehicle/state';
import { msnLoanOff, msnLoanOn } from './loan';
import { gorevKalkanKapandi } from './shield';

/**
 * A deep copy, since the live objects are changed in place and would otherwise alter an earlier
 * snapshot.
 */
const car = () => structuredClone([vehicle.CAR, UPG, BODY, GT, NEON.on, S.dmg, S.pistonBroken]);

beforeAll(() => {
  vi.useFakeTimers();
  loadGame();
  UPG.motor = UOWN.motor = 2;
  BODY.wheels = { eq: 1, own: [0, 1] };
  Object.assign(NEON, { own: 1, on: 1 });
  Object.assign(S, { dmg: 0.6, pistonBroken: true });
  saveUpg();
});

it("lends a stock, sound patrol car, and a save built meanwhile is the player's own", () => {
  const [own, ownSave] = [car(), JSON.parse(JSON.stringify(buildSave()))];
  msnLoanOn();
  const lent = car();
  expect([vehicle.CAR, UPG.motor, BODY.wheels.eq, NEON.on, S.dmg, GT.devriye?.f]).toEqual(['devriye', 0, 0, 0, 0, 4]);
  // `car()` runs after `buildSave()`, so this also proves that building the save leaves the lent
  // car in place.
  expect([buildSave(), car()]).toEqual([ownSave, lent]);
  msnLoanOff();
  expect(car()).toEqual(own);
});

it('stores and delivers nothing under the shield, and all of it afterwards', () => {
  const stored = () => [getS('zq_money'), getS('zq_cars'), getS('zq_gar')];
  const before = stored();
  msnLoanOn();
  setBalance(777);
  CARS_OWN.m2 = 1;
  saveShop();
  saveCars();
  expect(gemTeslimParca({ kind: 'upg', id: 'motor', lvl: 3 }, 'hatch', 77)).toBe(false);
  // Closing the shield while the car is still lent must not let anything through.
  gorevKalkanKapandi();
  expect(stored()).toEqual(before);

  msnLoanOff();
  gorevKalkanKapandi();
  // The delivery refused above has now happened: 777 less its 77 leaves 700, and the hatch has
  // motor level 3.
  expect([...stored(), CLOUD.dirty]).toMatchObject([700, { m2: 1 }, { hatch: { u: { motor: 3 } } }, true]);
});
