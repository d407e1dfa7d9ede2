/*
 * Checks the limits of the tuning steps and what becomes of settings and memory slots after a
 * reset or restart. Adjustments change `GT` and store it at once, so `relaunch` needs no saving
 * before it.
 */
import { beforeEach, expect, test } from 'vitest';
import { middleOf } from '../core/geometry';
import { gtLayout, gtpModalRects } from '../screens/garage/tuningRows';
import { gearTuneTap } from '../screens/garage/tuningScreen';
import { carStats } from '../vehicle/estimator';
import { GT } from '../vehicle/fitted';
import { carGears, finalRefK } from '../vehicle/gears';
import { carPsi } from '../vehicle/setup';
import { launchPlayer, relaunch } from './launch.fixture';
import { finalAdjust, gearAdjust, gearTuned, gtpActive, mixAdjust, psiAdjust, tuningSlot, wgAdjust } from './tuning';

beforeEach(() => launchPlayer(0));

/**
 * Far more steps than a range holds, so that the limit ends the movement.
 */
const often = (step: () => void): void => {
  for (let i = 0; i < 100; i++) step();
};

test('a gear moves in steps and stops short of its neighbours', () => {
  // This car has no seventh gear: the call returns before it makes a tuning.
  gearAdjust('7', 1);
  expect(gearTuned()).toBe(false);
  gearAdjust('3', 1);
  expect(GT.hatch?.g).toEqual({ 3: 1.44 });
  often(() => gearAdjust('3', 1));
  expect(carGears()[3]).toBe(2.03);
  often(() => gearAdjust('3', -1));
  often(() => gearAdjust('5', -1));
  expect(carGears()).toMatchObject({ 3: 1.05, 5: 0.4 });
});

test('the settings stop at their limits, change the figures and outlast a restart', () => {
  const stock = carStats().hp;
  for (const adjust of [wgAdjust, psiAdjust, finalAdjust]) often(() => adjust(1));
  often(() => mixAdjust(-1));
  relaunch();
  expect(GT.hatch).toMatchObject({ b: 1.15, p: 36, m: -2 });
  // The stored value is rounded to hundredths, hence the tolerance.
  expect(GT.hatch?.f).toBeCloseTo(5.2 * finalRefK(), 2);
  expect(carStats().hp).not.toBe(stock);
});

test('a memory slot is named on the screen, outlasts a reset and a restart, and is recognised', () => {
  const { mem, reset } = gtLayout();
  psiAdjust(1);
  wgAdjust(1);
  gearTuneTap(middleOf(mem[1].load));
  // The choice of a name is still open, so this tap must not reset the settings about to be saved.
  gearTuneTap(middleOf(reset));
  gearTuneTap(middleOf(gtpModalRects().names[2]));
  expect([tuningSlot(1)?.n, gtpActive(1)]).toEqual([2, true]);
  gearTuneTap(middleOf(reset));
  relaunch();
  expect([gearTuned(), gtpActive(1)]).toEqual([false, false]);
  gearTuneTap(middleOf(mem[1].load));
  expect([carPsi(), gtpActive(1)]).toEqual([32, true]);
  // Loading copies the slot. Were the object shared, this step would change both and the slot
  // would still seem active.
  psiAdjust(1);
  expect(gtpActive(1)).toBe(false);
});
