import { afterEach, expect, test } from 'vitest';
import { FRAME } from '../../../../career/testKit';
import { KU, kuYeni } from '../../state';
import { KU_CFG as C } from '../../tuning.data';
import { kuUcakYeni } from '../plane';
import { kuZcBasla, kuZcTick } from './autopilot';
import { kuRidgeH } from './ridge';

afterEach(kuYeni);

/** The plane has just won; `ahead` metres before its nose stands the corridor's end. */
function win(ahead: number | null) {
  KU.P = Object.assign(kuUcakYeni(1000, 121, 73), { vy: 8, th: 10, gearPos: 1 });
  KU.ph = 'zafer';
  const E = 1000 + C.plLen + (ahead ?? 0);
  KU.kor = ahead === null ? null : { bas: 0, E, tip: 'tepe', sanal: true, kisa: false };
  kuZcBasla(1);
  if (!KU.zc) throw new Error('no final camera');
  return { P: KU.P, zc: KU.zc };
}

test.each([
  [100, 100],
  [215, 215],
  [300, 215],
  [39, 215],
  [-400, 215],
  [null, 215],
])('an end %s m ahead puts the mountain %i m ahead', (ahead, expected) => {
  expect(win(ahead).zc.x0 - 1000 - C.plLen).toBe(expected);
});

test.each([100, 300])(
  'from %i m before it, the plane clears the mountain, turns left and goes on climbing',
  (ahead) => {
    const { P, zc } = win(ahead);
    let [lowest, highest] = [Number.POSITIVE_INFINITY, 0];
    while (zc.t < 8) {
      kuZcTick(FRAME);
      const ground = kuRidgeH(zc, P.x + C.plGearX);
      if (ground > 0) lowest = Math.min(lowest, P.h - ground);
      highest = Math.max(highest, ground);
    }
    expect(highest).toBeGreaterThan(100);
    expect(lowest).toBeGreaterThan(5);
    expect([P.gearPos, P.roll < -20, P.cinYaw]).toEqual([0, true, 0.62]);
    const pass = (seconds: number) => {
      for (let t = 0; t < seconds; t += FRAME) kuZcTick(FRAME);
      return P.h;
    };
    expect((-pass(8) + pass(10)) / 10).toBeCloseTo(1.6, 1);
  },
);
