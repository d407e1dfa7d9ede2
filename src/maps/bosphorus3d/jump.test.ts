/*
 * Tests the leap out of the first tunnel. One group calls the height, body offset and landing
 * functions directly; the other drives the own car through `b3Kare`, whose state in `S`, `LANDING`
 * and `particles` is shared and therefore reset before each test.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { MAPS } from '../../drive/maps/current';
import { maps } from '../../drive/maps/state';
import { particles } from '../../render/fx/state';
import { shell } from '../../shell/state';
import { RTOP } from '../../vehicle/revs';
import { S } from '../../vehicle/state';
import { registerMap } from '../registry';
import { b3DevirGeri } from './freeRevs';
import { b3GovdeOfs, b3Inis, b3ZipY } from './jump';
import { b3Kare, LANDING, silenceLanding } from './landing';

/**
 * `vi.mock` is lifted above the imports, so the spy it refers to must be created by `vi.hoisted`.
 */
const limiterPop = vi.hoisted(() => vi.fn());
vi.mock('../../audio/sfx/limiter', () => ({ limiterPop }));

/**
 * The first tunnel's end in the route table: 5200 + 2165 m.
 */
const EXIT = 7365;
const DT = 1 / 60;

describe('the leap', () => {
  it.each([
    [30, 15.1, 12.4, 30],
    [10, 9.5, 4.1, 10],
    [8, 4.4, 4.1, 10],
  ])('at %d m/s is %d units high after %d m, and ends after %d m', (speed, height, peakAt, length) => {
    expect(b3ZipY(EXIT + peakAt, speed)).toBeCloseTo(height, 1);
    expect(b3ZipY(EXIT + length - 0.1, speed)).toBeGreaterThan(0);
    expect(b3ZipY(EXIT + length, speed)).toBeCloseTo(0);
    expect([b3ZipY(EXIT, speed), b3ZipY(EXIT + peakAt, 6), b3ZipY(Number.NaN, speed)]).toEqual([0, 0, 0]);
  });

  it('lets the wheels hang, then dives, springs back once and settles', () => {
    // At 20 m/s the flight is 20 m long and the rebound takes the next 9 m, so `9 * 0.18` is 18%
    // into the rebound.
    const offsets = [10, 20 + 9 * 0.18, 20 + 9 * 0.63, 20 + 9 * 0.95].map((past) => b3GovdeOfs(EXIT + past, 20));
    expect(offsets.map((offset) => Math.round(10 * offset) / 10)).toEqual([-5.2, 4.1, -1.4, 0]);
  });

  it.each([
    ['at full throttle', 25, 9, 1],
    ['while braking', 40, -11, 1],
    ['at a crawl', 5, 0, 0],
    ['in reverse', -9, 0, 0],
  ])('%s lands as often as it should, wherever the frames fall', (_, from, acceleration, landings) => {
    // Shifting the start moves the frames against the landing point. Each run needs a new car
    // object, since `b3Inis` remembers cars by identity.
    for (let phase = 0; phase < 1; phase += 0.02) {
      const car = { d: EXIT + phase + (from > 0 ? -5 : 20), v: from };
      let count = 0;
      for (let frame = 0; frame < 240 && Math.abs(car.v) > 1; frame++) {
        car.v += acceleration * DT;
        car.d += car.v * DT;
        if (b3Inis(car, car.d, car.v)) count++;
      }
      expect(count).toBe(landings);
    }
  });
});

describe('the own car', () => {
  const ROAD_RPM = 4000;

  beforeEach(() => {
    registerMap('b3');
    maps.CUR_MAP = MAPS.findIndex(({ key }) => key === 'bogaz3d');
    Object.assign(shell, { SCREEN: 'game' });
    Object.assign(S, { running: true, gear: '3', clutch: 0, gas: 1, rpm: ROAD_RPM, speed: 25, joltV: 0, limCut: 0 });
    particles.length = 0;
    limiterPop.mockClear();
    silenceLanding();
  });

  /** Flies until it has landed, and gives the highest engine speed shown. */
  function fly(): number {
    let highest = 0;
    for (S.dist = EXIT - 2; S.dist < EXIT + 27; S.dist += S.speed * DT) {
      b3Kare(DT);
      highest = Math.max(highest, S.rpm);
      b3DevirGeri();
      expect([S.rpm, S.limCut]).toEqual([ROAD_RPM, 0]);
    }
    return highest;
  }

  it('revs into its limiter in the air without physics knowing, and lands with a jolt, sparks and a full chirp', () => {
    Object.assign(S, { nosOn: 0, boost: 1 });
    expect(fly()).toBeGreaterThan(RTOP());
    expect(limiterPop).toHaveBeenCalled();
    // `b3Kare` catches errors and counts them, so the final 0 shows that none was swallowed.
    expect([S.joltV, LANDING.ciyK, particles.length > 0, LANDING.kareHataN]).toEqual([-0.12, 1, true, 0]);
  });

  it('with the clutch pressed shows its true revs, and chirps softly', () => {
    // Free revving needs a clutch below 0.5. At exactly 0.5 the engine has no excess, which leaves
    // the chirp at its base of 0.55.
    S.clutch = 0.5;
    expect([fly(), LANDING.ciyK]).toEqual([ROAD_RPM, 0.55]);
  });

  it('does not land by being put down beyond the exit', () => {
    // At 25 m/s the second spot is 5 m past the landing point. It would count as a landing if a
    // step of 130 m, over the limit of 60, did not make `b3Kare` forget the flight.
    for (S.dist of [EXIT - 100, EXIT + 30]) b3Kare(DT);
    expect(S.joltV).toBe(0);
  });
});
