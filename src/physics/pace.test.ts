/*
 * Drives each car of the shop, fully upgraded, over 1000 m and passes its progress to the server's
 * own judge of a race. `race` seats the car, revs it with the clutch down until the green light,
 * then lets the scripted `driver` work the pedals. Time, distance and speed go to the watching
 * `Driver` along the way, and its verdict must show no foul and nearly the driven time.
 */
import { expect, test } from 'vitest';
import { Driver } from '../../server/rooms/race/driver';
import { CARSHOP_ALL } from '../rules/carTables';
import { GREEN_AFTER } from '../rules/netRaces';
import { fastestAt } from '../rules/pace';
import { wheelRpm } from '../vehicle/factors';
import { GT } from '../vehicle/fitted';
import { carFinal, forwardGears, gearNumber, gearOf, gearRatio } from '../vehicle/gears';
import { RTOP } from '../vehicle/revs';
import { S } from '../vehicle/state';
import { trySetGear } from './controls/gearChange';
import { drive, feathered, releasing, seat } from './testKit';

const DIST = 1000;
const STATE_S = 0.066;
const FULL = { motor: 3, turbo: 3, exhaust: 3, tires: 3, wing: 3, gearbox: 1, clutch: 3 };

/** Changes up at the limiter, without ever spinning the wheels. */
function driver(): (t: number) => void {
  let shiftedAt = -1;
  let launched = false;
  return (t) => {
    const sinceShift = t - shiftedAt;
    const atLimit = wheelRpm(S.speed, gearRatio(S.gear) * carFinal()) >= 0.98 * RTOP();
    // Waiting for the clutch to be fully up keeps one visit to the limiter from changing gear
    // twice.
    if (S.clutch === 0 && atLimit && gearNumber(S.gear) < forwardGears().length) {
      [shiftedAt, launched] = [t, true];
      Object.assign(S, { clutch: 1, gas: 0 });
      trySetGear(gearOf(gearNumber(S.gear) + 1));
    } else if (!launched || sinceShift >= 0.1) {
      S.gas = feathered();
      S.clutch = launched ? releasing(sinceShift - 0.1, 0.1) : releasing(t, 0.3);
    }
  };
}

/** Drives a race as the game does; gives what a server makes of its messages. */
function race(id: string, hz: number, nitro: boolean) {
  seat(id, FULL);
  // Has to follow `seat`, which deletes this entry.
  GT[id] = { g: {}, m: 2, b: 1.15, p: 26 };
  Object.assign(S, { clutch: 1, gear: '1', gas: 1, dist: 0, time: 500 });
  const watched = new Driver('ada', 0);
  const fastest = (metres: number) => 1.05 * fastestAt(id, metres);
  const [start, pedals] = [S.time, driver()];
  let sent = -1;
  const waited = () => {
    // The interval is rounded up to whole steps: 4 steps or 0.067 s at 60 Hz, 2 steps or 0.1 s at
    // 20 Hz.
    if (S.time - sent < STATE_S) return;
    sent = S.time;
    watched.drive({ ts: S.time, d: S.dist, v: S.speed }, fastest, 1000 * (S.time - start));
  };
  drive(GREEN_AFTER, waited, hz);
  const seconds = drive(
    90,
    (t) => {
      pedals(t);
      // Written anew before each step, so neither heat nor a timer running out can slow the car.
      Object.assign(S, { waterT: 85, tyreT: 60 });
      // As if all nitros and all perfect gear changes came at once.
      if (nitro) Object.assign(S, { nosOn: 1, nosT: 4, nosDelay: 0, psT: 1, psMul: 1.08 });
      if (S.dist < DIST) waited();
      return S.dist >= DIST;
    },
    hz,
  );
  return { seconds, verdict: watched.judge({ time: S.time - start - GREEN_AFTER }, DIST, 1e6) };
}

test('no car can drive what the server takes for impossible, on a fast or a slow device', () => {
  for (const [n, id] of CARSHOP_ALL.entries()) {
    // Car 0 runs at 20 Hz with nitro, car 1 at 60 without, car 2 at 60 with, car 3 at 20 without.
    const { seconds, verdict } = race(id, n % 3 ? 60 : 20, n % 2 === 0);
    expect([id, seconds, verdict]).toEqual([id, expect.any(Number), { time: expect.closeTo(seconds, 0), foul: 0 }]);
  }
});
