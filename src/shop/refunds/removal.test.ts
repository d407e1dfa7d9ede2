/*
 * Runs refunds and a sale of the car 'm2' against a launched player and scripted server replies,
 * then checks what is left in memory and storage. A server list enters through `revkAl`, the
 * removal follows from it, `revkAckListe` tells what the next push would acknowledge, and
 * `revkOnay` closes it. The revocations live in module state that outlasts a single test, so the
 * setup loads them afresh before it puts the player into 'm2'.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { CLOUD } from '../../account/state';
import { setCar } from '../../garage/activeCar';
import { CARSHOP_MSG } from '../../garage/feedback';
import { ownsCar } from '../../garage/keys';
import { launchPlayer, relaunch, serverReplies, settle } from '../../garage/launch.fixture';
import { lendCar, returnCar } from '../../garage/loan';
import { garage, SOLD } from '../../garage/state';
import { rules } from '../../rules/state';
import { go } from '../../shell/navigation';
import { vehicle } from '../../vehicle/state';
import { carSellDo, carSellStart } from '../selling/sale';
import { SELL, SHOP } from '../state';
import { revkKalinti } from './removal';
import { isBeingRevoked, loadRevocations, revkAckListe, revkAl, revkOnay, revkSuz } from './revocations';

const LIST = [{ kind: 'car', id: 7, ref: 'm2' }];

beforeEach(() => {
  launchPlayer(0, { zq_gar: { m2: { u: { motor: 1 } } }, zq_dmgs: { m2: { d: 0.5 } } });
  loadRevocations();
  serverReplies();
  setCar('m2');
});
afterEach(() => {
  // The rules object is shared by the tests, so the switch that the sale test turns on must not
  // stay on.
  rules.CARSELL_ON = false;
});

test('a revocation is acknowledged until it is confirmed, across a restart, and only for its own account', () => {
  revkAl(LIST, 'another');
  expect(ownsCar('m2')).toBe(true);
  revkAl(LIST, 'u1');
  expect([vehicle.CAR, revkKalinti('m2'), revkAckListe()]).toEqual(['hatch', false, [7]]);
  // Sent but not confirmed: the id rests for 600 000 ms and is due again at exactly that moment,
  // since the comparison includes it.
  revkOnay([7], { rvDone: undefined });
  expect(revkAckListe()).toEqual([]);
  vi.advanceTimersByTime(600_000);
  expect(revkAckListe()).toEqual([7]);

  relaunch();
  loadRevocations();
  serverReplies();
  // Loading has cleared the acknowledgements in memory, but brought back the stored `ac`. A list
  // that could not be read must not close what it fails to mention.
  revkAl([], 'u1', true);
  expect(isBeingRevoked('m2')).toBe(true);
  revkAl(LIST, 'u1');
  expect(revkAckListe()).toEqual([7]);
  revkOnay([7], { rvDone: [7] });
  expect([isBeingRevoked('m2'), revkAckListe()]).toEqual([false, []]);
});

test('a car whose revocation still waits for a safe moment is not for sale either', () => {
  go('game');
  revkAl(LIST, 'u1');
  // Returning to the menu does not carry out the removal here, so the car is still owned and only
  // the waiting queue marks it.
  go('menu');
  expect([ownsCar('m2'), isBeingRevoked('m2'), isBeingRevoked('r34')]).toEqual([true, true, false]);
});

test.each([
  ['the own one', 'm2', 'hatch'],
  ['another', 'r34', 'r34'],
])('a car goes just before a mission gives the own one back: %s', (_, own, left) => {
  setCar(own);
  SHOP.sel = 'm2';
  lendCar('devriye');
  revkAl(LIST, 'u1');
  returnCar();
  expect([vehicle.CAR, garage.GARCUR, SHOP.sel, revkKalinti('m2')]).toEqual([left, left, left, false]);
});

test("a car that has come back is removed again, and the server's copy adds nothing of it", () => {
  revkAl(LIST, 'u1');
  // An unreadable entry counts as a trace, which holds the acknowledgement back until the repeated
  // list has removed the car again.
  localStorage.setItem('zq_gt2', 'garbage');
  expect(revkAckListe()).toEqual([]);
  revkAl(LIST, 'u1');
  expect(revkAckListe()).toEqual([7]);

  const merged = { car: 'm2', fav: 'm2', favs: ['m2', 'r34'], cars: { m2: 1, r34: 1 }, skins: { eq: { m2: 'm2' } } };
  revkSuz({ car: 'hatch', cars: { hatch: 1 } }, merged);
  expect(merged).toEqual({ car: 'hatch', fav: null, favs: ['r34'], cars: { r34: 1 }, skins: { eq: {} } });
});

test('where cars can be sold, a sale whose answer was lost is repeated under its id', async () => {
  const sold = { ok: true, already: true, price: 900, soldTs: 5, sel: 'r34', rev: 12 };
  const requests = serverReplies({ ok: true, quote: true, price: 900 }, null, sold);
  async function step(act: () => void): Promise<void> {
    // Unsaved changes would make the sale wait for a push instead of sending its request.
    CLOUD.dirty = false;
    act();
    await settle();
  }
  await step(() => carSellStart('m2'));
  expect(requests).toEqual([]);
  rules.CARSELL_ON = true;
  await step(() => carSellStart('m2'));
  await step(carSellDo);
  expect([ownsCar('m2'), CARSHOP_MSG.t]).toEqual([true, 'BAĞLANTI HATASI']);
  await step(carSellDo);
  expect(requests[1]).toEqual({ car: 'm2', rid: expect.stringMatching(/^[0-9a-f]{24}$/), rev: 0 });
  expect(requests[2]).toEqual(requests[1]);
  expect([vehicle.CAR, revkKalinti('m2'), SOLD.m2, CLOUD.rev, SELL.conf]).toEqual(['r34', false, 5, 12, null]);
});
