/*
 * Checks the simulated performance figures, the fuel loads and the gearing against known numbers,
 * and that caches and resumable jobs give the same results as fresh runs. The tests share module
 * state: they put a car in with `seat`, then write to `UPG`, `GT`, `STATC` or `vehicle` directly,
 * and the next call has to notice. Checks on `stockSetup` don't depend on the active car.
 */
import { beforeAll, describe, expect, it } from 'vitest';
import { finish } from '../core/job';
import { seat } from '../physics/testKit';
import { CARSHOP_ALL, HP_FULL, HP_REAL } from '../rules/carTables';
import { shell } from '../shell/state';
import { carStats, type DynoRecord, simulateStats, statsJob, stockTorque } from './estimator';
import { GT } from './fitted';
import { fuelPlan, fuelSetup, fuelSim, raceFuelLoad } from './fuelLoad';
import { carFinal, carGears, finalRaw, forwardGears } from './gears';
import { devirBandi } from './revs';
import { carPsi, ownSetup, stockSetup } from './setup';
import { S, STATC, UPG, vehicle } from './state';

describe('carStats', () => {
  it.each([
    ['hatch', 88, 94, 12.9, 183, 38.6],
    ['huracan', 640, 680, 6.1, 308, 47.7],
  ])('measures the %s', (id, hp, tq, t100, vmax, brake) => {
    seat(id);
    expect(carStats()).toMatchObject({ hp, tq, vmax, t100: expect.closeTo(t100, 1), brake: expect.closeTo(brake, 1) });
  });

  it('gives every car its stated power, stock and fully built, and gets it to 100 km/h', () => {
    for (const id of CARSHOP_ALL) {
      const built = simulateStats(stockSetup(id, { motor: 3, turbo: 3, exhaust: 3 }));
      const stock = simulateStats(stockSetup(id));
      expect([stock.hp, built.hp, stock.tq], id).toEqual([HP_REAL[id], HP_FULL[id], stockTorque(id)]);
      // A car that never reaches 100 km/h within the simulated minute has null here, which fails
      // too.
      expect(stock.t100, id).toBeLessThan(16);
    }
  });

  it('simulates again only when something has changed or a record is wanted', () => {
    seat('hatch');
    const stock = carStats();
    const candidate = carStats({ key: 'motor', lvl: 1 });
    expect(candidate.hp).toBeGreaterThan(stock.hp);
    // `toBe` demands the very object from the cache; an equal one from a second simulation would
    // fail.
    expect(carStats({ key: 'motor', lvl: 1 })).toBe(candidate);
    expect(carStats()).toBe(stock);

    const rec: DynoRecord = { curve: [], accel: [] };
    expect(carStats(null, rec)).toEqual(stock);
    // The curve has a point every 100 rpm from 1500, so 58 points end at 7200; the run adds one
    // entry for each of its 3600 steps.
    expect([rec.curve.length, rec.accel.length]).toEqual([58, 3600]);
    GT.hatch = { g: {}, m: 2 };
    expect(carStats().hp).toBeGreaterThan(stock.hp);
  });

  it('works out the car that it began with, though the player changes car meanwhile', () => {
    seat('hatch');
    // A null key empties the cache, so the job has to simulate instead of finding the hatch's
    // figures ready.
    STATC.key = null;
    const job = statsJob();
    // Runs the first 199 steps and stops at the yield, so the car changes in mid-simulation.
    job.next();
    vehicle.CAR = 'huracan';
    UPG.tires = 3;
    ownSetup();
    finish(job);
    seat('hatch');
    expect(carStats()).toEqual(simulateStats(stockSetup('hatch')));
  });
});

describe('fuel', () => {
  // Only the screen itself is shown the last plan until the next one is there.
  beforeAll(() => void Object.assign(shell, { cv: {}, ctx: { canvas: {} } }));

  it('loads for neutral tuning, so that a thirsty one runs short', () => {
    seat('m2');
    const neutral = fuelPlan();
    expect(neutral.map((row) => row.st)).toEqual([1, 1, 1]);
    GT.m2 = { g: {}, m: 2, b: 1.15 };
    expect(fuelPlan().map((row) => row.cap)).toEqual(neutral.map((row) => row.cap));
    // The 8000 m row has the smallest margin, 1.26: neutral tuning needs about 1 / 1.26 = 0.79 of
    // the load, but more boost burns past all of it.
    expect(fuelPlan()[2].st).toBe(-1);
  });

  it('plans anew when the clutch changes', () => {
    seat('m2', { motor: 3, turbo: 3 });
    const { need } = fuelPlan()[0];
    UPG.clutch = 3;
    expect(fuelPlan()[0].need).toBe(fuelSim(1000).fuel);
    expect(fuelPlan()[0].need).not.toBe(need);
  });

  it('needs as much for a short drive after a long one as before it', () => {
    seat('supra', { motor: 1 });
    const before = [fuelSim(400), fuelSim(1000)];
    // Extends the cached drive that the shorter distances are read from.
    fuelSim(5000);
    expect([fuelSim(400), fuelSim(1000)]).toEqual(before);
  });

  it('allows for climbs and short drives, and gives up after ten minutes', () => {
    seat('hatch');
    fuelSetup(2000, 300);
    expect(S.fuel).toBeGreaterThan(raceFuelLoad(2000) + 0.9);
    expect(raceFuelLoad(10)).toBe(0.3);
    // Covering 1e6 m in 600 s would take 1667 m/s, so the step limit ends the drive first.
    expect(fuelSim(1e6)).toMatchObject({ done: false, t: 600 });
  });
});

describe('gears and tuning', () => {
  it.each([
    ['hatch', 5, 6],
    ['supra', 6, 6],
    ['m2', 6, 7],
  ])('gives the %s %i speeds, and %i with the gearbox', (id, stock, upgraded) => {
    expect([0, 1].map((gearbox) => forwardGears(stockSetup(id, { gearbox })).length)).toEqual([stock, upgraded]);
  });

  it('keeps stored values within their limits', () => {
    seat('m2', { gearbox: 1 });
    GT.m2 = { g: { 1: 9, 2: 0, 3: Number.NaN, 7: 2, R: 1 }, f: 99, p: 40 };
    // NaN falls back to the default ratio instead of being clamped, and the stored R is ignored.
    expect(carGears()).toMatchObject({ 1: 4.6, 2: 0.4, 3: 1.42, 7: expect.closeTo(0.64), R: -3.6 });
    expect([carFinal(), carPsi()]).toEqual([5.2, 36]);
    GT.m2.g[7] = 0.2;
    expect(carGears()[7]).toBe(0.3);
  });

  it('scales the final drive and rev bands with the ceiling', () => {
    expect(carFinal(stockSetup('honda'))).toBeCloseTo(4.889, 3);
    expect([finalRaw(stockSetup('rx7')), carFinal(stockSetup('rx7'))]).toEqual([4, 5]);
    expect(['rx7', 'w124', 'charger69'].map((id) => devirBandi(5000, 7000, id).join())).toEqual([
      '5000,7000',
      '4300,6000',
      '3900,5400',
    ]);
  });
});
