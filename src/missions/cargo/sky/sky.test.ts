import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { thunder } from '../../../audio/weather/thunder';
import { mulberry32 } from '../../../core/random';
import { weather, YAG } from '../../../drive/weather/state';
import { lsSet } from '../../../shell/storage';
import { missions } from '../../state';
import { kuAtmHash } from './noise';
import { kuHavaBasla, kuHavaBitir, kuHavaEnv, kuHavaTick, kuHavaTn } from './weather';
import { KU_HAVA } from './weathers.data';

vi.mock('../../../audio/weather/thunder', () => ({ thunder: vi.fn() }));

test('the sky keeps its colours, and its horizon at every height', () => {
  const { gok, gokHi } = KU_HAVA.acik;
  expect([gok[0], gok[2], gok[4], gok[7]]).toEqual([
    [0, 213, 226, 229],
    [0.12, 190, 210, 221],
    [0.38, 144, 181, 208],
    [1, 70, 125, 167],
  ]);
  expect([gokHi[0], gokHi[1], gokHi[5], gokHi[7]]).toEqual([
    [0, 213, 226, 229],
    [0.05, 200, 216, 222],
    [0.55, 120, 160, 190],
    [1, 65, 116, 155],
  ]);
  const close = (value: number) => expect.closeTo(value, 5);
  expect([kuAtmHash(0, 0), kuAtmHash(1, 0), kuAtmHash(0, 1)]).toEqual([0, close(0.508124), close(0.768275)]);
});

describe('the weather', () => {
  beforeEach(() => {
    const { random } = Math;
    Math.random = mulberry32(5);
    return () => {
      Math.random = random;
    };
  });
  afterEach(() => {
    kuHavaBitir();
    Object.assign(YAG, { t: 0 });
    Object.assign(weather, { NIGHT: false });
  });

  const started = (id?: string) => {
    kuHavaBasla(true, id);
    return missions.KU_HV?.id;
  };

  test('is the level’s, or else the stored choice, and gives the night back', () => {
    expect([started('gece'), weather.NIGHT, kuHavaTn()[0]]).toEqual(['gece', true, 0.5]);
    expect([started('sis'), started(), weather.NIGHT]).toEqual(['acik', 'acik', false]);
    lsSet('zq_kargo_hava', 'firtina');
    expect(started()).toBe('firtina');
    lsSet('zq_kargo_hava', 'rastgele');
    expect(new Set(Array.from({ length: 40 }, () => started())).size).toBe(3);
    lsSet('zq_kargo_hava', 'kar');
    expect(started()).toBe('acik');
    expect([kuHavaBitir(), weather.NIGHT]).toEqual([true, true]);
    weather.NIGHT = false;
    expect([kuHavaBitir(), weather.NIGHT, kuHavaTn()[0]]).toEqual([false, false, 1]);
  });

  test('a lightning flickers, and its thunder comes before the next one; none strikes in a tunnel', () => {
    started('firtina');
    const heard: string[] = [];
    vi.mocked(thunder).mockImplementation(() => void heard.push('thunder'));
    const pass = (seconds: number) => {
      for (let t = 0; t < seconds; t += 0.01) {
        const before = missions.KU_HV?.flA ?? 0;
        kuHavaTick(0.01);
        if (before < 0 && (missions.KU_HV?.flA ?? 0) >= 0) heard.push('flash');
      }
    };
    pass(120);
    expect(heard.length).toBeGreaterThan(20);
    expect(heard.every((event, i) => event === (i % 2 ? 'thunder' : 'flash'))).toBe(true);

    YAG.t = 0.6;
    pass(5);
    heard.length = 0;
    pass(30);
    expect(heard).toEqual([]);
    YAG.t = 0;
    pass(0.02);
    expect(heard).toEqual(['flash']);

    const brightAt = (flA: number) => {
      Object.assign(missions.KU_HV ?? {}, { flA, kuvvet: 1 });
      return kuHavaEnv();
    };
    const close = (value: number) => expect.closeTo(value, 5);
    expect([0.05, 0.11, 0.19, 0.45, -1].map(brightAt)).toEqual([1, close(0.4), close(0.95), close(0), 0]);
  });
});
