/*
 * Checks what touching other cars costs the patrol car. Some tests call the hit functions
 * directly, while others step the physics until the crash plays out. The tests set up the shared
 * `MSN` and `S` records by hand, and a new chase before each one keeps them apart.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { FRAME } from '../../../career/testKit';
import { mulberry32 } from '../../../core/random';
import { LNS, newTraffic } from '../../../drive/lanes';
import { placeTraffic, trfPos } from '../../../drive/traffic';
import type { Traffic } from '../../../drive/types/traffic';
import { loadGame } from '../../../load';
import { physics } from '../../../physics/physics';
import { emitPuff } from '../../../render/fx/emit';
import { particles } from '../../../render/fx/state';
import { PXM } from '../../../shell/raceLayout';
import { S } from '../../../vehicle/state';
import { loadMissionCode } from '../../code';
import { chasePicture } from '../picture';
import { MSN } from '../state';
import { msnCrashStart } from '../takedown/start';
import { startDailyChase } from '../testKit';
import { MSN_CFG } from '../tuning';
import { msnHitSoft, msnKafaIzle, msnKafaKaza, msnYanSiyir, POLIS2_EZIL } from './collisions';
import { POLIS2_KZF } from './simulation';

const [EASY, HARD] = [0, 2];

/** A chase that has run for five seconds, at 40 m/s. */
function start(difficulty = HARD): void {
  startDailyChase(difficulty);
  // Five seconds in, the grace periods are over: 1 s for light damage, 3 s for warnings, and the
  // one for head-on crashes.
  Object.assign(MSN, { ph: 'chase', t0S: S.time - 5 });
  S.speed = 40;
}

function civilian(ahead = 4, more: Partial<Traffic> = {}): Traffic {
  const car = Object.assign(newTraffic(0, 1, 20, 'hatch', 0), more);
  // Placed after `more` is merged, so that a speed given there is used.
  placeTraffic(car, S.dist + ahead, car.v);
  LNS.trf.push(car);
  return car;
}

/**
 * Returns the simulated seconds. It gives up at 20, so a condition that is never met fails an
 * assertion instead of hanging.
 */
function play(until: () => boolean): number {
  let seconds = 0;
  for (; seconds < 20 && !until(); seconds += FRAME) {
    S.time += FRAME;
    physics(FRAME);
  }
  return seconds;
}

beforeAll(async () => {
  loadGame();
  await loadMissionCode();
});

beforeEach(() => {
  vi.spyOn(Math, 'random').mockImplementation(mulberry32(3));
  // A test below switches this off, and the setting outlives the chase.
  POLIS2_KZF.on = true;
  start();
});

// Each row after the first breaks one condition of a head-on crash.
test.each<[string, boolean, (car: Traffic) => unknown]>([
  ['as it is', true, () => {}],
  ['2.5 s after the start', false, () => (MSN.t0S = S.time - 2.5)],
  ['on the easy level', false, () => start(EASY)],
  ['with the lanes 0.4 apart', false, (car) => (car.lane += 0.4)],
  ['into the thief', false, (car) => (car.msn = 1)],
  [
    'half a second after the other has cut in',
    false,
    (car) => {
      // A remembered lane that differs by over 0.03 makes the watch note a lane change at the
      // present time.
      car.kLn = 0;
      msnKafaIzle();
      S.time += 0.5;
    },
  ],
])('a frontal hit at 16 m/s %s is head-on: %s', (_, fatal, prepare) => {
  const car = civilian();
  prepare(car);
  expect(msnKafaKaza(car, 16)).toBe(fatal);
  expect(MSN.res?.why).toBe(fatal ? 'kaza' : undefined);
});

test.each([
  ['ezil', 1, true],
  ['fizik', 0, true],
  ['dik', 0, false],
])(
  'driving into a car warns first, then plays the crash "%s" to its end behind that car',
  (tip, crushes, simulated) => {
    POLIS2_EZIL.oran = crushes;
    POLIS2_KZF.on = simulated;
    // Closing at about 40 - 10 = 30 m/s over less than 30 m leaves under a second, too short for a
    // second warning.
    const other = civilian(30, { v: 10 });
    play(() => MSN.kaza !== null);
    expect(MSN).toMatchObject({ ttcN: 1, hp: 0, ph: 'result', pk: { tip, on: true } });
    // Stopping at a 3 m gap exposes a wreck that slides through the other car.
    const seconds = play(() => !MSN.pk?.on || trfPos(other) < S.dist + 3);
    expect(seconds).toBeGreaterThan(1.6);
    expect(seconds).toBeLessThan(5);
    expect([MSN.pk?.vis, S.speed]).toEqual([true, 0]);
    play(() => S.shake === 0);
    expect([S.shake, chasePicture.camera.shake()], 'the picture is still behind the result').toEqual([0, 0]);
  },
);

test('the exhaust smoke of a crash stays on the road, and does not slide along with the view', () => {
  POLIS2_EZIL.oran = 1;
  emitPuff(200, 0, 0, 0, 9, 3, '42,44,50');
  // Picked before the crash, which blows smoke of its own.
  const smoke = particles[particles.length - 1];
  msnKafaKaza(civilian(), 16);
  const from = S.dist;
  play(() => S.dist > from + 3);
  // A precision of -1 allows a difference of 5 design units.
  expect(200 - smoke.x).toBeCloseTo((S.dist - from) * PXM, -1);
});

test('a bump hurts by its speed, once a car in a while, and never ends an arrest', () => {
  const [car, other, thief] = [civilian(), civilian(), civilian(4, { msn: 1 })];
  const hits = [
    () => msnHitSoft(car, 5),
    () => msnHitSoft(car, 5),
    () => msnYanSiyir(other),
    () => msnHitSoft(thief, 5),
  ];

  // The clock stands still, so the repeated bump falls within that car's cooldown.
  expect(hits.map((hit) => hit() && MSN.hp)).toEqual([92, false, 87, 83]);
  Object.assign(MSN, { hp: 3, ph: 'cuff' });
  // At 8 m/s the damage is the full 4 + 8 = 12, but health stops at 1 during an arrest.
  msnHitSoft(civilian(), 8);
  expect([MSN.hp, MSN.res]).toEqual([1, null]);
  MSN.ph = 'chase';
  msnYanSiyir(civilian());
  expect(MSN.res?.why).toBe('hasar');
});

test("switched on, the thief's rollover leaves its wreckage on the road", () => {
  MSN_CFG.taklaOn = true;
  msnCrashStart('spike');
  MSN_CFG.taklaOn = false;
  expect(play(() => !MSN.tk?.on)).toBeCloseTo(3.9, 1);
  expect(MSN.fx.db.filter(({ kal, y }) => kal && y === 0)).toHaveLength(6);
});
