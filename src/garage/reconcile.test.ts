/*
 * Checks how server-sent ownership joins the local garage, by two routes. Save replies go through
 * garEkAl, which queues valid additions for garEkUygula; a pulled garage goes straight to
 * garSahiplikIsle. Each test starts from a new launch with motor 2 fitted on m2, then compares
 * module state, return counts and the event buffer.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { garCekErtele } from '../account/hooks';
import { CLOUD, EVT } from '../account/state';
import { go } from '../shell/navigation';
import { shell } from '../shell/state';
import { BODY, GAR_ALL } from '../vehicle/fitted';
import { UPG } from '../vehicle/state';
import { airkOwned } from './air/ownership';
import { garHwKontrol } from './highWater';
import { launchPlayer, relaunch } from './launch.fixture';
import { garEkAl, garEkUygula, garSahiplikIsle, garSahipsiz } from './reconcile';
import { CARS_OWN, garage, UOWN } from './state';

const events = () => EVT.buf.map(([key]) => key);
// garEkUygula asks this hook whether to wait, so the game screen alone stands for a race here.
garCekErtele.define(() => shell.SCREEN === 'game');
vi.spyOn(console, 'warn').mockImplementation(() => {});

const ADDITION = { hatch: { o: { motor: 3, turbo: 2.5, tires: 9 }, b: { kit: [5, 2, 25], air: [1] } } };

beforeEach(() => {
  launchPlayer(0, { zq_gar: { hatch: { u: {}, b: {} }, m2: { u: { motor: 2 } } } });
  // Replaced after the launch, so the buffer holds only what the test itself causes.
  Object.assign(EVT, { on: true, seen: new Set(), buf: [] });
});

test('additions give ownership, never fit anything, and are stored', () => {
  // Four changes: hatch motor 3, kits 5 and 2, and m2 turbo 1. Turbo 2.5, tires 9 and kit 25 are
  // dropped singly, and m2 motor 1 is below the fitted 2.
  expect(garEkAl({ ...ADDITION, m2: { o: { motor: 1, turbo: 1 } }, supra: { o: { motor: 1 } } })).toBe(4);
  relaunch();
  expect([UOWN.motor, UOWN.turbo, UOWN.tires, UPG.motor, airkOwned()]).toEqual([3, 0, 0, 0, false]);
  expect(BODY.kit).toEqual({ eq: 0, own: [0, 2, 5] });
  expect([GAR_ALL.m2?.u, GAR_ALL.m2?.o, GAR_ALL.supra]).toEqual([{ motor: 2 }, { turbo: 1 }, undefined]);
});

test.each([
  ['nothing', () => {}, 3],
  ['a sale and a new purchase', () => Object.assign(CARS_OWN, { hatch: 99 }), 0],
  ['a change of account', () => Object.assign(CLOUD, { uid: 'other' }), 0],
])('additions that come during a race wait for its end; after %s', (_, meanwhile, owned) => {
  go('game');
  expect([garEkAl(ADDITION), garEkUygula(), UOWN.motor]).toEqual([0, 0, 0]);
  meanwhile();
  go('menu');
  garEkUygula();
  expect([UOWN.motor, garage.GAREK_BEK]).toEqual([owned, null]);
});

test.each([
  ['65 cars', Object.fromEntries(Array.from({ length: 64 }, (_, i) => [`car${i}`, {}]))],
  ['a car that is no record', { other: 4 }],
  ['a list of 33', { m2: { b: { kit: Array(33).fill(1) } } }],
  ['a slot that is no list', { m2: { b: { air: 1 } } }],
])('%s rejects the whole reply', (_, rest) => {
  // The valid hatch entry is lost too, since validation throws before anything is queued.
  expect([garEkAl({ ...ADDITION, ...rest }), UOWN.motor, events()]).toEqual([0, 0, ['garek_bozuk']]);
});

test('a pulled garage also brings air suspension, and a malformed one changes nothing', () => {
  const m2 = { u: { motor: 3 }, o: { motor: 7 }, b: { air: { own: [0, 1] } } };
  const options = { yalnizSahiplik: true, air: true } as const;
  // m2 is listed first yet stays untouched, because the whole plan is built before any of it is
  // applied.
  expect(() => garSahiplikIsle({ m2, hatch: [] }, options)).toThrow('garcek_kayit_hatch');
  expect(garSahipsiz(GAR_ALL.m2)).toBe(true);
  expect(garSahiplikIsle({ m2 }, options)).toBe(2);
  // Here an owned level of 7 is clamped to 3, not dropped, and the server's fitted 3 is ignored.
  expect([GAR_ALL.m2?.u.motor, GAR_ALL.m2?.o?.motor, airkOwned('m2')]).toEqual([2, 3, true]);
});

test('lost ownership is reported by the first check of a launch only, once', () => {
  garHwKontrol(true);
  delete GAR_ALL.m2;
  // A merge checks with false in the same way.
  garHwKontrol(false);
  expect(events()).toEqual([]);
  garHwKontrol(true);
  garHwKontrol(true);
  expect(events()).toEqual(['gar_dustu']);
});
