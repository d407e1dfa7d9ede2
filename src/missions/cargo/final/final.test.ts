import { afterEach, expect, it, test } from 'vitest';
import { missions } from '../../state';
import { kuRidgeGeo, kuRidgeH } from '../flight/final/ridge';
import { kuSinAtla, kuSinKey, kuSinKeyC } from '../flight/final/tracks';
import { KU, kuYeni } from '../state';
import { kuZcHava, kuZcRenk } from './ridge';

afterEach(() => {
  kuYeni();
  missions.KU_HV = null;
});

test('one kind of track rests at its keys, the other passes through them', () => {
  const keys = [
    [0, 0],
    [1, 10],
    [2, 30],
  ] as const;
  const around = (track: typeof kuSinKey) => [-1, 0.5, 1, 3].map((t) => track(keys, t));
  expect(around(kuSinKey)).toEqual([0, 5, 10, 30]);
  expect(around(kuSinKeyC)).toEqual([0, expect.closeTo(3.125), 10, 30]);
  const speed = (track: typeof kuSinKey) => (track(keys, 1.01) - track(keys, 0.99)) / 0.02;
  expect([speed(kuSinKey), speed(kuSinKeyC)]).toEqual([expect.closeTo(0, 0), expect.closeTo(15, 0)]);
});

it('may be skipped after two seconds', () => {
  Object.assign(KU, { ph: 'zafer', zT: 6.1 });
  expect([kuSinAtla(), KU.zT]).toEqual([false, 6.1]);
  KU.zT = 6;
  expect([kuSinAtla(), KU.zT]).toEqual([true, 0.001]);
});

test('the ridge rises between its ends, in the colours of the weather', () => {
  expect(kuRidgeGeo()).toBeNull();
  KU.kor = { bas: 0, E: 1000, tip: 'tepe', sanal: true, kisa: false };
  const ridge = kuRidgeGeo() ?? { x0: 0, W: 0, H: 0 };
  expect([999, 1000, 1330].map((place) => kuRidgeH(ridge, place))).toEqual([0, 0, 0]);
  expect(Math.abs(kuRidgeH(ridge, 1165) - 0.84 * 70)).toBeLessThan(0.16 * 70);

  expect(kuZcRenk('#3a4d33', kuZcHava())).toBe('#3a4d33');
  missions.KU_HV = { id: 'gece' } as typeof missions.KU_HV;
  expect(kuZcRenk('#3a4d33', kuZcHava())).toBe('rgb(20,31,30)');
});
