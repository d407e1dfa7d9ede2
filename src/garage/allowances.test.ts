/*
 * Checks the daily nitro shots and fuel cans against a device clock that jumps and a server clock
 * that answers late or not at all. A launch is imitated by setting the device's day, clearing the
 * server clock in memory and loading the allowances again from storage.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { gunSunucu, oyunSimdi, svStSync } from '../account/serverDay';
import { SV } from '../account/state';
import { monoNow } from '../core/clock';
import { putS } from '../shell/storage';
import { loadAllowances, nitroDailyCheck, spendNitro, supDaily } from './allowances';
import { NITROD, SUP } from './state';
import '../account/serverDay';

/**
 * Months count from 0, so 9 is October.
 */
const noonOf = (day: number): number => Date.UTC(2026, 9, day, 9);
const serverSays = (day: number, sent = monoNow()): void => svStSync({ st: noonOf(day), sg: undefined }, sent);

function launchOn(deviceDay: number): void {
  vi.setSystemTime(noonOf(deviceDay));
  Object.assign(SV, { serverBase: 0, wst: 0, wlast: 0 });
  loadAllowances();
}

beforeEach(() => {
  vi.useFakeTimers();
  localStorage.clear();
  launchOn(10);
});

// Ten less two shots leaves 8, and the next day's ten would make 18, which is cut to 15.
test('the bag gets ten a day, holds fifteen, and keeps its count over a restart', () => {
  spendNitro();
  spendNitro();
  launchOn(10);
  expect(NITROD.left).toBe(8);
  launchOn(11);
  expect(NITROD.left).toBe(15);
});

test("playing with the device's clock wins one day's grant early, and never twice", () => {
  serverSays(10);
  for (let shot = 0; shot < 11; shot++) spendNitro();
  launchOn(8);
  expect([gunSunucu(), NITROD.left]).toEqual(['2026-10-10', 0]);
  launchOn(14);
  launchOn(20);
  expect([gunSunucu(), NITROD.left]).toEqual(['2026-10-11', 10]);
  for (const day of [10, 11]) {
    serverSays(day);
    nitroDailyCheck();
    expect(NITROD).toMatchObject({ day: '2026-10-11', left: 10 });
  }
});

test('a counter dated far ahead is pulled back without a grant; old and slow replies move no clock', () => {
  serverSays(10);
  Object.assign(NITROD, { day: '2026-10-13', left: 3 });
  nitroDailyCheck();
  expect(NITROD).toMatchObject({ day: '2026-10-10', left: 3 });
  serverSays(9);
  // A reply to a request sent 31 seconds ago is too old to set the clock.
  serverSays(12, monoNow() - 31_000);
  expect(oyunSimdi()).toBe(noonOf(10));
});

// Nine litres are 4.5 cans, rounded to 5. The daily top-up lifts that to 10 but leaves 18 alone,
// and 99 is cut to 25 on loading.
test.each([
  [{ l: 9 }, 5, 10],
  [{ c: 18 }, 18, 18],
  [{ c: 99 }, 25, 25],
])('fuel stored as %o loads as %i cans and is topped up to %i', (stored, loaded, toppedUp) => {
  putS('zq_sup', stored);
  launchOn(10);
  expect(SUP.c).toBe(loaded);
  supDaily();
  expect(SUP.c).toBe(toppedUp);
});
