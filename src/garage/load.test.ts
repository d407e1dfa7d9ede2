/*
 * Launches the game on prepared storage and checks what loading makes of it: values are repaired
 * or dropped, old formats carried over. The fixture stores strings plain and other values signed,
 * so an entry's type here decides which format is read. launchWith clears the storage first, while
 * relaunch keeps it and so shows what the previous launch wrote.
 */
import { expect, test, vi } from 'vitest';
import { CLOUD } from '../account/state';
import { isKnownCar } from '../rules/carTables';
import { getS, lsGet } from '../shell/storage';
import { BODY, GAR_ALL } from '../vehicle/fitted';
import { UPG, vehicle } from '../vehicle/state';
import { setCar } from './activeCar';
import { airkKayit } from './air/choices';
import { ownsCar } from './keys';
import { launchPlayer, launchWith, relaunch } from './launch.fixture';
import { NEON_COLS, neonColor } from './neon';
import { saveCars } from './saves';
import { garage, NEON, SKIN, SOLD, UOWN } from './state';

test.each([
  ['a new device', {}, 25_000],
  ['a device that had the older start money', { zq_start10k: '1', zq_money: 500 }, 15_500],
  ['a device that had a promotion', { zq_grant_100k: '1', zq_money: 500 }, 500],
  ['an unsigned balance of an old build', { zq_grant_250k: '1', zq_money: '7400' }, 7400],
  ['a balance out of range', { zq_grant_100k: '1', zq_money: 12_000_000 }, 9_999_999],
])('%s starts with its money, and has the same after a restart', (_, entries, coins) => {
  launchWith(entries);
  expect([garage.MONEY, getS('zq_money')]).toEqual([coins, coins]);
  // Start money added a second time would show here: the 15,500 above is 500 plus a single 15,000.
  relaunch();
  expect(garage.MONEY).toBe(coins);
});

test('a damaged balance is reported for good; a damaged skin entry is not', () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  launchPlayer(900);
  localStorage.setItem('zq_skin2', '{}|x');
  relaunch();
  expect(lsGet('zq_tamper')).toBeNull();
  // Only the digits change, so the signature made for 900 no longer fits and the balance loads as
  // 0.
  localStorage.setItem('zq_money2', lsGet('zq_money2')!.replace('900', '999'));
  relaunch();
  expect([garage.MONEY, lsGet('zq_tamper')]).toEqual([0, '1']);
});

test('cars and garages of a newer build survive, and odd keys own nothing', () => {
  const future = { u: { warp: 9 }, more: true };
  launchPlayer(0, {
    zq_cars: { hatch: 1_700_000_000_000, golf: true, rx7: 0, future: 1 },
    zq_sold: { future: 5, rx7: '7' },
    zq_gar: { future },
  });
  // Writing back must not lose `future`, which this build doesn't know; rx7 goes because its value
  // is 0.
  saveCars();
  expect(getS('zq_cars')).toEqual({ hatch: 1_700_000_000_000, golf: 1, future: 1 });
  expect(getS('zq_gar')).toMatchObject({ future });
  expect([SOLD, ownsCar('constructor'), isKnownCar('constructor')]).toEqual([{ rx7: 7 }, false, false]);
});

test('a stored garage is brought into range, and the withdrawn shell goes without a refund', () => {
  const b = { kit: { eq: 4, own: [4, 99] }, wheels: { eq: 2, own: [1] }, shell: { eq: 1, own: [0, 1] }, hood: 7 };
  // Fitted turbo 2 raises the owned level from 1 to 2, but owned brakes 2 stay unfitted. Wheels 2
  // is not owned, so it falls back to 0.
  launchPlayer(10, { zq_gar: { hatch: { u: { motor: 5, turbo: 2, tires: 'x' }, o: { turbo: 1, brakes: 2 }, b } } });
  expect(UPG).toMatchObject({ motor: 3, turbo: 2, tires: 0, brakes: 0 });
  expect(UOWN).toMatchObject({ motor: 3, turbo: 2, brakes: 2 });
  expect(BODY).toMatchObject({
    kit: { eq: 4, own: [4, 0] },
    wheels: { eq: 0, own: [1, 0] },
    shell: { eq: 0, own: [0] },
  });
  expect(garage.MONEY).toBe(10);
});

test('the one set of parts of an old save goes to the car that was selected', () => {
  launchWith({ zq_cars: { hatch: 1, supra: 1 }, zq_car: 'supra', zq_upg: '{"motor":2,"rims":5}' });
  // The old rims 5 arrives as wheels variant 3, with all the variants up to it owned.
  expect([vehicle.CAR, UOWN.motor, BODY.wheels]).toEqual(['supra', 2, { eq: 3, own: [0, 1, 2, 3] }]);
  expect(GAR_ALL.hatch).toBeUndefined();
});

test('skins, underglow and accessory choices keep only what is valid', () => {
  launchPlayer(0, {
    zq_skin: { own: { r34_bay: 1, hatch: 1, gone: 1 }, eq: { r34: 'r34_bay', m2: 'hatch', golf: 'golf' } },
    zq_neon: { own: true, on: false, col: 99 },
    zq_airk: JSON.stringify({ lvl: { hatch: 3, m2: '2', R34: 1 }, horn: { hatch: 'x'.repeat(17), m2: 'kamyon' } }),
  });
  // m2 can't wear the hatch skin although it is owned, and golf's skin isn't owned at all.
  expect(SKIN).toEqual({ own: { r34_bay: 1, hatch: 1 }, eq: { r34: 'r34_bay' } });
  expect(airkKayit()).toEqual({ lvl: { m2: 2 }, horn: { m2: 'kamyon' } });
  setCar('r34');
  expect(neonColor()).toBe('#00e0ff');
  NEON.on = 1;
  // The stored colour 99 counts as 6, which shows only once the underglow is on.
  expect(neonColor()).toBe(NEON_COLS[6].c);
});

test('receipts of the last launch keep the oldest and the newest, and lower an uncertain anchor', () => {
  const l = Array.from({ length: 15 }, (_, i) => ({ sid: `s${i}`, money: 7500 + i * 100 }));
  launchPlayer(8000, { zq_pend: { l: [...l, { sid: '' }] } });
  // Of s0 to s14, s1 to s3 are dropped, which leaves twelve; the receipt with an empty sid doesn't
  // count.
  expect(CLOUD.makbuzlar.map(({ sid }) => sid)).toEqual(['s0', ...l.slice(4).map(({ sid }) => sid)]);
  // The anchor is 7500, the money of the oldest receipt, and not the balance of 8000.
  expect(CLOUD).toMatchObject({ cap: { L: 7500, bel: true }, ucusS: { es0: 7500 } });

  launchPlayer(8000, {
    zq_cap: {
      L: -200,
      t: 5,
      u: [3, 3.2, -1],
      p: [
        [3, 40],
        [3, 50],
        [9, 1],
      ],
    },
  });
  // The first pair for 3 wins, and the pair for 9 goes, as 9 is not in `u`.
  expect(CLOUD.cap).toEqual({ seq: 0, L: 0, t: 5, u: [3], p: [[3, 40]] });
});
