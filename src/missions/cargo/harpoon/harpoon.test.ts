import { beforeEach, describe, expect, it, test } from 'vitest';
import { forwardGears } from '../../../vehicle/gears';
import { RTOP } from '../../../vehicle/revs';
import { S } from '../../../vehicle/state';
import { kuEgKablo } from '../../harpoon/cable';
import { kuEgIK } from '../drawing/harpoon/arm';
import { kuEgIpAdim, kuEgIpKur } from '../drawing/harpoon/rope';
import { kuEmpKesBtn, tapCut } from '../hud/harpoon';
import { brokenInstruments } from '../hud/interference';
import { kuRelease } from '../hud/touches';
import { aheadOfPlayer } from '../police/cars';
import { eventsOf, pass, police, startEscape } from '../police/testKit';
import { KU_EMP, KU_EMP_KES } from '../police.data';
import { KU } from '../state';
import type { Harpoon } from '../types';
import { kuEmpKesBasti, kuEmpKesBirak } from './cut';
import { growPull, kuEmpKarsi } from './pull';

beforeEach(startEscape);

function harpoon(): Harpoon {
  if (!KU.emp) throw new Error('nobody shoots');
  return KU.emp;
}

/** The next shot is fired; `dodge` is done while it is being charged. */
function shoot(dodge?: () => void): void {
  police(-9, 1);
  KU.empBek = 0;
  for (let i = 0; i < 200 && KU.emp?.st !== 'uc'; i++) pass(1 / 60, () => KU.emp?.st === 'tel' && dodge?.());
}

function hook(): Harpoon {
  shoot();
  pass(KU_EMP.uc + 0.05);
  expect(harpoon().st).toBe('bagli');
  return harpoon();
}

test('a low gear and high revs take most of the pull away, which grows with time', () => {
  expect(forwardGears()).toHaveLength(5);
  Object.assign(S, { gear: '2', rpm: 0.9 * RTOP() });
  expect(kuEmpKarsi()).toBeCloseTo(0.4);
  Object.assign(S, { gear: '1', spin: 1 });
  expect(kuEmpKarsi()).toBe(0.3);
  Object.assign(S, { gear: 'N', rpm: 0, spin: 0 });
  expect(kuEmpKarsi()).toBe(1);

  const emp = hook();
  const factors = [0, 1.9, 2, 3.9, 4].map((t) => growPull(Object.assign(emp, { t })));
  expect(factors).toEqual([0.6, 0.6, 1, 1, 1.4]);
});

describe('the shot', () => {
  it.each<[string, () => void, Harpoon['neden']]>([
    ['hits who drives on', () => {}, null],
    ['misses who changes lanes', () => Object.assign(S, { laneVis: S.laneVis + 0.02 }), 'serit'],
    ['misses who brakes hard', () => Object.assign(S, { speed: S.speed - 8 / 60 }), 'fren'],
    ['hits who brakes gently', () => Object.assign(S, { speed: S.speed - 4 / 60 }), null],
    ['misses who brakes with the pedal down', () => Object.assign(S, { speed: S.speed - 4 / 60, brake: 0.8 }), 'fren'],
    ['misses who accelerates', () => Object.assign(S, { speed: S.speed + 9 / 60 }), 'gaz'],
  ])('%s', (_, dodge, why) => {
    shoot(dodge);
    expect([harpoon().neden, harpoon().hit]).toEqual([why, why === null]);
  });

  it('comes from a car that was let into the lane first, and the next one waits', () => {
    const car = police(-30, 2);
    KU.empBek = 0;
    let lead = 0;
    pass(6, () => {
      if (Math.abs(car.tr.lane - 1) > 0.6) lead = -aheadOfPlayer(car);
    });
    expect(lead).toBeGreaterThan(7.8);
    expect(eventsOf('emp').slice(0, 3)).toEqual(['emp:yaklas', 'emp:tel', 'emp:ates']);
    car.st = 'kaza';
    pass(0.02);
    expect([KU.emp, KU.empBek]).toEqual([null, KU_EMP.kolay.ara]);
  });
});

describe('who is held', () => {
  const drive = (speed: number, seconds: number) => pass(seconds, () => Object.assign(S, { speed }));

  it('is caught after four seconds below 70 km/h, and a faster moment starts the count anew', () => {
    hook();
    drive(18, 3.9);
    drive(21, 0.1);
    expect(harpoon().yakT).toBe(0);
    drive(18, 3.9);
    expect(KU.res).toBeNull();
    drive(18, 0.2);
    expect(KU.res?.why).toBe('kistirildi');
  });

  it('gets free by two good cuts', () => {
    const emp = hook();
    const { x, y } = kuEmpKesBtn();
    for (const cut of [0.65, 1]) {
      expect([tapCut({ x: x + 5, y: y + 5 }, 3), kuEmpKesBasti(4)]).toEqual([true, false]);
      drive(30, KU_EMP_KES.kolay.T / 4);
      kuRelease({ pointerId: 3 });
      expect(emp.cut).toBeCloseTo(cut);
    }
    drive(30, 0.05);
    expect(emp.st).toBe('kes');
    drive(30, KU_EMP.sonSn);
    expect(KU.emp).toBeNull();
  });

  it('has to wait after a cut outside the green, or one held too long', () => {
    const emp = hook();
    kuEmpKesBasti(1);
    expect([kuEmpKesBirak(), emp.cut, kuEmpKesBasti(1)]).toEqual([false, 0, false]);
    drive(30, KU_EMP_KES.kolay.cd + 0.05);
    expect(kuEmpKesBasti(1)).toBe(true);
    drive(30, KU_EMP_KES.tutMax + 0.05);
    expect([emp.hold, emp.cut, emp.kesCd > 0]).toEqual([false, 0, true]);
  });

  it('reads nonsense on the instruments, while the car is as it was', () => {
    function read() {
      let speed = 0;
      brokenInstruments.speedometer(() => (speed = S.speed));
      return { speed, oil: brokenInstruments.reading(10, 500, 0, 100) };
    }
    expect(read()).toEqual({ speed: 30, oil: 500 });
    hook();
    const speed = S.speed;
    const readings = read();
    expect(readings.speed).not.toBe(speed);
    expect(readings.oil).toBeLessThanOrEqual(100);
    expect(S.speed).toBe(speed);
  });
});

test('the arm bends its elbow down, and reaches no further than it is long', () => {
  const near = { ...kuEgIK(0, 0, -10, 0, 7.5, 7) };
  expect([near.reached, near.hx, near.ey > 0]).toEqual([true, expect.closeTo(-10), true]);
  const far = { ...kuEgIK(0, 0, 0, 40, 7.5, 7) };
  expect([far.reached, far.hy]).toEqual([false, expect.closeTo(14.5, 1)]);
});

test('the halves of a cut cable hang at their ends, and then lie on the road', () => {
  const [muzzle, window] = [
    { x: 0, y: 0 },
    { x: 160, y: 0 },
  ];
  const rope = kuEgIpKur(kuEgKablo(muzzle, window, 10, 0, 0, 1), 0.5, 1, 0);
  expect([rope.a.length, rope.b.length]).toEqual([9, 9]);
  for (let i = 0; i < 20; i++) kuEgIpAdim(rope, muzzle, window, 1, 1 / 90, 40);
  expect([rope.a[0], rope.b[8]]).toMatchObject([muzzle, window]);
  for (let i = 0; i < 200; i++) kuEgIpAdim(rope, muzzle, null, 1, 1 / 90, 40);
  expect(rope.b[8].y).toBeCloseTo(40, 0);
});
