/*
 * Pins how the car behaves by driving it from a script and reading `S`, `step` and the messages
 * afterwards. Most tests seat a fresh car, write the state they need over it, drive for some
 * seconds and compare. `seat` wipes car state and upgrades, so it has to come before any other
 * setting. Weather and online race state lie outside its reach and are put back after each test.
 */
import { afterEach, describe, expect, it, vi } from 'vitest';
import { MPR } from '../drive/netRace';
import { weather } from '../drive/weather/state';
import { SKIDS } from '../render/fx/state';
import { go } from '../shell/navigation';
import { shell } from '../shell/state';
import { kmh } from '../vehicle/motion';
import { type Gear, S } from '../vehicle/state';
import { trySetGear } from './controls/gearChange';
import { callTow, towOffered, tryStart } from './ignition';
import { fireNitro } from './nitro';
import { step } from './step';
import { cruise, drive, feathered, releasing, seat, sprint } from './testKit';

/**
 * The tolerance is a share of the expected value: 3 % of 13.6 s allows about 0.4 s either way. An
 * expected value of 0 cannot work, as it is the divisor.
 */
function near(value: number, expected: number, share = 0.03): void {
  expect(Math.abs(value / expected - 1), `${value} against ${expected}`).toBeLessThanOrEqual(share);
}

afterEach(() => {
  vi.restoreAllMocks();
  weather.RAINY = false;
  Object.assign(MPR, { on: false, fin: null, prize: false });
});

describe('pulling away', () => {
  /** Seconds until the engine stalls, at most ten. */
  function launch(gear: Gear, gas: number, release: number): number {
    // Two seconds with the clutch down let the revs settle at the given throttle, so the release
    // always starts from a steady engine.
    seat('hatch');
    Object.assign(S, { gear, gas, clutch: 1 });
    drive(2);
    // The time starts again at 0 here, so the result counts from the moment the pedal begins to
    // rise.
    return drive(10, (t) => {
      S.clutch = releasing(t, release);
      return !S.running;
    });
  }

  it('idles where the governor balances the friction', () => {
    seat('hatch');
    drive(5);
    expect(Math.round(S.rpm)).toBe(842);
  });

  it.each<[Gear, number, number]>([
    ['1', 0.3, 0.33],
    ['1', 1.5, 0.71],
    ['2', 3, 1.2],
  ])('stalls in gear %s without throttle when the clutch comes up in %f s', (gear, release, after) => {
    near(launch(gear, 0, release), after);
    expect(S).toMatchObject({ launchStalled: true, rpm: 0 });
  });

  it('creeps on a patient clutch, and forgives any clutch with some throttle', () => {
    // The full 10 s mean that the engine never stalled. The speed on the next line is the one this
    // launch left, so it must be read before the loop seats a new car.
    expect(launch('1', 0, 3)).toBe(10);
    near(kmh(), 6.8);
    for (const release of [0, 0.5, 1]) expect(launch('1', 0.3, release)).toBe(10);
  });

  it.each([
    ['hatch', 13.6],
    ['huracan', 6.3],
  ])('takes the %s to 100 km/h in %f s at any frame rate', (id, seconds) => {
    const times = [30, 60, 120].map((hz) => {
      seat(id);
      return sprint(hz);
    });
    // The middle entry is the 60 Hz run. The other two only have to lie within 0.1 s of it and of
    // each other.
    near(times[1], seconds);
    expect(Math.max(...times) - Math.min(...times)).toBeLessThanOrEqual(0.1);
  });

  it('rewards a driver who keeps the tyres from spinning and shifts in the perfect band', () => {
    seat('hatch');
    expect(sprint(60, 0.87, feathered)).toBeLessThan(10.5);
  });

  it('locks the clutch only when the pedal is nearly all the way up', () => {
    // Pedals of 0.081 and 0.07 are engagements of 0.919 and 0.93, so the locking point lies
    // between these two.
    for (const [pedal, locked] of [
      [0.081, false],
      [0.07, true],
    ] as const) {
      seat('hatch');
      cruise('2', 40);
      S.clutch = pedal;
      drive(1 / 60);
      expect(step.locked).toBe(locked);
    }
  });

  it('holds reverse to 55 km/h', () => {
    seat('m2');
    // Speed and gear ratio are both negative in reverse, which gives the engine a positive rpm.
    cruise('R', -30);
    S.gas = 1;
    drive(6);
    expect(S.speed).toBeLessThan(-14);
    // 15.3 m/s is 55.1 km/h, just above the limit; the line before asks for more than 50.4 km/h,
    // so the car must also get near it.
    expect(S.speed).toBeGreaterThanOrEqual(-15.3);
  });
});

describe('the key', () => {
  function turnKey(state: Partial<typeof S>): void {
    seat('hatch');
    Object.assign(S, { running: false, rpm: 0 }, state);
    tryStart();
    // Ends once the starter is at rest. If the key was refused outright, the first check already
    // ends the drive and no step runs.
    drive(3, () => S.cranking === 0);
  }

  // The pairs sit on either side of a threshold: clutch 0.71 against 0.7 in gear, and some
  // throttle against none with a broken piston. In the last row the empty tank is reported before
  // the cracked block.
  it.each<[Partial<typeof S>, boolean, string]>([
    [{}, true, 'Motor çalıştı'],
    [{ gear: '1', clutch: 0.71 }, true, 'Motor çalıştı'],
    [{ gear: '1', clutch: 0.7 }, false, 'Önce DEBRİYAJA'],
    [{ dmg: 0.5, pistonBroken: true, dmgWarned: true }, false, 'Tutmadı!'],
    [{ dmg: 0.5, pistonBroken: true, dmgWarned: true, gas: 0.12 }, true, 'Zar zor'],
    [{ dmg: 0.9, pistonBroken: true, dmgWarned: true, gas: 1 }, false, 'Hasar %90'],
    [{ blockCracked: true, fuel: 0 }, false, 'Depo boş'],
  ])('with %o', (state, starts, message) => {
    turnKey(state);
    expect(S.running).toBe(starts);
    expect(S.msg).toContain(message);
  });

  // Speeds are in km/h. Rolling backwards in a forward gear must not start the engine, even at a
  // speed that is enough the right way round.
  it.each<[Gear, number, boolean]>([
    ['2', 12, true],
    ['2', 8, false],
    ['1', -12, false],
  ])('push start in gear %s at %f km/h', (gear, speed, starts) => {
    seat('hatch');
    Object.assign(S, { running: false, rpm: 0, gear, speed: speed / 3.6, gas: 0.3, clutch: 0.3 });
    drive(0.3);
    expect(S.running).toBe(starts);
  });

  it('lets a car with a dead engine roll either way, but not set off by itself', () => {
    for (const speed of [5, -5, 0]) {
      seat('hatch');
      Object.assign(S, { running: false, speed, grade: 0.05 });
      drive(1);
      // Only the direction is compared: 5 and -5 may slow down but not turn round within the
      // second, and 0 must stay 0 in spite of the slope.
      expect(Math.sign(S.speed)).toBe(Math.sign(speed));
    }
  });

  it('tows a wreck to the garage without letting it roll', () => {
    seat('hatch');
    Object.assign(S, { dmg: 0.45, grade: 0.1 });
    expect(towOffered()).toBe(true);
    go('game');
    callTow();
    // The drive ends when the garage opens, which should take 4 of the 5 s allowed. A tow that
    // never arrives would give 5 and fail.
    near(
      drive(5, () => shell.SCREEN === 'garage'),
      4,
    );
    expect(S).toMatchObject({ dist: expect.closeTo(0), tow: 0 });
  });
});

describe('heat', () => {
  it('lets the news of a cracked block stand, though the water still boils', () => {
    seat('hatch');
    Object.assign(S, { waterT: 135, dmg: 0.999, pistonBroken: true, dmgWarned: true, gas: 1, ohMsgT: 1 });
    drive(2);
    expect(S.msg).toMatch(/^MOTOR BLOĞU ÇATLADI/);
  });

  it('warns of new damage, not of what the car has brought along', () => {
    seat('hatch');
    // Damage equal to `dmgSavedAt` is old damage, so the first second has to pass without a
    // message.
    Object.assign(S, { dmg: 0.3, dmgSavedAt: 0.3 });
    drive(1);
    expect(S.msg).toBe('');
    S.waterT = 125;
    drive(0.1);
    expect(S.msg).toMatch(/^MOTOR HASAR ALIYOR/);
  });

  it('warms up quickly and then holds its temperature', () => {
    seat('hatch');
    S.waterT = 20;
    near(
      drive(60, () => S.waterT >= 80),
      36,
    );
    drive(200);
    near(S.waterT, 86);
  });

  it('destroys an engine that is wrung out in too low a gear', () => {
    seat('hatch');
    cruise('4', 185);
    Object.assign(S, { gas: 1, boost: 1.1, waterT: 90 });
    const stages = [() => S.waterT > 118, () => S.pistonBroken, () => S.blockCracked];
    for (const [i, reached] of stages.entries()) {
      drive(30, reached);
      // `S.time` runs on through all three drives, so these are times since the start, not the
      // length of each stage.
      near(S.time, [10.6, 15, 18][i]);
    }
    expect(S.running).toBe(false);
  });

  it('keeps its boost at the limiter, and lets it off at the lift, whenever that comes', () => {
    // Twelve lifts, each one frame later than the last, cover 0.2 s of the limiter's cutting.
    // Getting the full time back from `drive` proves that the boost was not let off before the
    // lift.
    for (let frames = 60; frames < 72; frames++) {
      seat('supra');
      Object.assign(S, { gas: 1, boost: 1 });
      expect(drive(frames / 60, () => S.blowFlag)).toBeCloseTo(frames / 60);
      S.gas = 0;
      drive(1 / 60);
      expect(S.blowFlag).toBe(true);
    }
  });

  it('lets a car hold its top speed for good', () => {
    seat('huracan');
    // Sixth gear above 250 km/h is what `topRun` asks for, and that keeps the engine from boiling.
    // Below that speed this test would lose its ground.
    cruise('6', 305);
    S.gas = 1;
    drive(120);
    expect(kmh()).toBeGreaterThan(300);
    expect(S.waterT).toBeLessThanOrEqual(115);
    expect(S.dmg).toBe(0);
  });

  it('locks cold brakes and leaves a mark, but cannot lock faded ones', () => {
    const brakeFrom = (brakeT: number) => {
      seat('hatch');
      // Emptied in place because the marks are in one shared array, so what is found later belongs
      // to the last braking only.
      SKIDS.length = 0;
      Object.assign(S, { speed: 20, brake: 1, brakeT });
      drive(10, () => S.speed === 0);
      return S.dist;
    };
    const cold = brakeFrom(20);
    expect(SKIDS).toMatchObject([{ drv: false, open: false, k: 1 }]);
    expect(brakeFrom(700)).toBeGreaterThan(1.5 * cold);
    expect(SKIDS).toEqual([]);
    expect(S.brkWarn).toBe(2);
    weather.RAINY = true;
    // Rain makes the stop 1 / 0.82, or about 1.22 times, as long as on a dry road.
    near(brakeFrom(20), cold / 0.82);
  });
});

describe('the engine', () => {
  it('burns nitro after half a second, for four, with the limiter 2000 rpm higher', () => {
    seat('m2');
    cruise('2', 90);
    S.gas = 1;
    fireNitro();
    // One frame is 0.0167 s, more than 3 % of half a second, so the usual tolerance would not
    // forgive being a single frame off.
    near(
      drive(1, () => step.nosB),
      0.5,
      0.04,
    );
    let firstCut = 0;
    const burn = drive(6, () => {
      // `||=` keeps the rpm of the first cut and ignores later ones.
      if (S.limCut > 0) firstCut ||= S.rpm;
      return !S.nosOn;
    });
    near(burn, 4);
    near(firstCut, 9200, 0.01);
    fireNitro();
    expect(S).toMatchObject({ nos: 0, nosOn: 0 });
  });

  it('lugs a weak car in top gear, unless it has changed down into that gear', () => {
    const gainIn5th = (from: Gear) => {
      seat('hatch', { gearbox: 1 });
      cruise(from, 55);
      drive(0.05);
      S.clutch = 1;
      // `cruise` writes the gear straight into the state, so the change has to go through
      // `trySetGear` to count as one. The second `cruise` then restores the speed and matching
      // revs.
      trySetGear('5');
      cruise('5', 55);
      Object.assign(S, { clutch: 0, gas: 1 });
      // Lets the change settle before the gain over the next 3 s is measured.
      drive(0.6);
      const before = kmh();
      drive(3);
      return kmh() - before;
    };
    expect(gainIn5th('4')).toBeLessThan(0);
    expect(gainIn5th('6')).toBeGreaterThan(5);
  });

  it('backfires on a lift only with a sports exhaust', () => {
    // A fixed draw takes chance out, so only the level of the exhaust decides the number of bangs.
    vi.spyOn(Math, 'random').mockReturnValue(0.1);
    for (const [exhaust, bangs] of [
      [1, 0],
      [2, 1],
      [3, 2],
    ]) {
      seat('hatch', { exhaust });
      cruise('3', 100);
      S.gas = 1;
      drive(0.1);
      S.gas = 0;
      drive(1 / 60);
      expect(S.bfE).toBe(bangs);
    }
  });

  it('recovers from an rpm that is no number', () => {
    seat('hatch');
    // NaN survives `Math.max` and `Math.min`, so an ordinary clamp would not get rid of it.
    S.rpm = Number.NaN;
    drive(1 / 60);
    expect(S.rpm).toBe(0);
  });
});

describe('the tank', () => {
  it('burns nothing on the overrun in gear, but idles on in neutral', () => {
    seat('hatch');
    cruise('3', 50);
    Object.assign(S, { fuel: 1, fuelCap: 1 });
    drive(1);
    expect(S.fuel).toBe(1);
    S.gear = 'N';
    drive(1);
    expect(S.fuel).toBeLessThan(1);
  });

  it('warns of the range, then of the reserve, then stops the car', () => {
    seat('hatch');
    cruise('4', 100);
    Object.assign(S, { fuel: 0.1, fuelCap: 0.1, fuelGoal: 5000, gas: 0.6 });
    const messages = new Set<string>();
    drive(60, () => {
      // The first 12 characters name the message whatever follows them. A set keeps the order of
      // first appearance, so the check below covers the order too.
      if (S.msg) messages.add(S.msg.slice(0, 12));
      return S.speed === 0;
    });
    expect([...messages]).toEqual(['⛽ YAKIT YETM', '⛽ YAKIT AZ —', 'YAKIT BİTTİ!']);
    expect(S).toMatchObject({ running: false, fuel: 0, speed: 0 });
  });
});

it('costs a passenger comfort only for harsh driving', () => {
  const comfortAfterBraking = (brake: number) => {
    seat('hatch');
    const passenger = { hp: 100, limit: 3, min: 60, spinX: 1, warnT: 0 };
    // `S.cargo` holds this very object, so comfort lost during the drive shows in `passenger.hp`.
    Object.assign(S, { speed: 20, brake, cargo: passenger });
    drive(2);
    return passenger.hp;
  };
  expect(comfortAfterBraking(0.2)).toBe(100);
  expect(comfortAfterBraking(0.8)).toBeLessThan(75);
});

it('stands still behind the end panel of a prize race', () => {
  seat('hatch');
  Object.assign(S, { speed: 20, nosOn: 1, nosT: 2 });
  Object.assign(MPR, { on: true, fin: 12, prize: true });
  drive(1);
  // At 20 m/s a single step would move the car, and the nitro timer would run down, so both values
  // show that no stage ran.
  expect(S).toMatchObject({ dist: 0, nosT: 2 });
});
