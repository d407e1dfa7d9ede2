import { beforeEach, describe, expect, it, vi } from 'vitest';
import type { RouteSection } from '../../drive/maps/route';
import { maps, type Placement } from '../../drive/maps/state';
import { KOPRU_L, kopruListe, kopruW, yasakVar } from '../../drive/maps/zones';
import { gyzKapi } from '../../missions/eventGates';
import { S } from '../../vehicle/state';
import { registerMap } from '../registry';
import { FJ, US } from '../state';
import { gyzKapsama, kopruHaritaMaliyet, kopruTohum, MISFIT } from './cost';
import { kopruIstAday, kopruIstAyar, kopruIstHesap } from './stations';

vi.mock('../../host/appBuild', () => ({ zqKbuild: () => 430 }));

const BOSPHORUS = 2;

function onFjord(...sections: RouteSection[]): void {
  registerMap('fj');
  FJ.route = { period: 9000, periodStart: (d) => Math.floor(d / 9000) * 9000, sections };
  maps.CUR_MAP = maps.FJORD_IDX;
}

beforeEach(() => {
  maps.CUR_MAP = BOSPHORUS;
});

describe('zones', () => {
  it('finds the bridge of every period and flattens the road around it', () => {
    expect([kopruListe(0, 5000), KOPRU_L]).toEqual([2, [400, 1300, 3400, 4300]]);
    expect([250, 295, 340, 1340, 1385, 1430].map(kopruW)).toEqual([0, 0.5, 1, 1, 0.5, 0]);
  });

  it('keeps margins around a tunnel, and counts overlapping margins once', () => {
    onFjord({ tip: 'tunel', a: 700, b: 1000 });
    expect([
      yasakVar(0, 639),
      yasakVar(0, 640),
      yasakVar(1040, 2000),
      yasakVar(1041, 2000),
      yasakVar(900, 800),
    ]).toEqual([false, true, true, false, false]);
    onFjord({ tip: 'tunel', a: 160, b: 300 }, { tip: 'kopru', a: 320, b: 560 });
    expect(gyzKapsama(0, 1000)).toBe(0.5);
  });
});

describe('fuel stations', () => {
  it('moves to the nearer side, and back on a map without a bridge', () => {
    const level: Placement = { stations: [800, 2000, 4200], goalDist: 6000 };
    expect([kopruIstAyar(level), level.stations]).toEqual([2, [294, 2000, 4421]]);
    maps.CUR_MAP = 0;
    expect([kopruIstAyar(level), level.stations]).toEqual([0, [800, 2000, 4200]]);
  });

  it('passes chained bridges in one go', () => {
    onFjord({ tip: 'kopru', a: 1000, b: 1200 }, { tip: 'kopru', a: 1350, b: 1500 });
    expect([kopruIstAday(1275, -1), kopruIstAday(1275, 1)]).toEqual([894, 1621]);
  });

  it.each([
    [2100, 1844],
    [2600, 2000],
  ])('leaves a tunnel that ends at %d only while the legs stay short enough', (end, station) => {
    onFjord({ tip: 'tunel', a: end === 2100 ? 1950 : 1500, b: end });
    expect(kopruIstHesap([2000], 4000)).toEqual([station]);
  });

  it('rule a map out if one has to stay in a tunnel', () => {
    onFjord({ tip: 'tunel', a: 1500, b: 2600 });
    const costOf = (station: number) => kopruHaritaMaliyet(maps.FJORD_IDX, { stations: [station], goalDist: 4000 });
    const costs = [2000, 3000].map(costOf);
    expect(costs).toEqual([MISFIT, 0]);
  });
});

it('finds a seed whose start keeps the goal off the bridge', () => {
  registerMap('us');
  US.route = {
    period: 9000,
    periodStart: (d) => Math.floor((d + US.bas) / 9000) * 9000 - US.bas,
    sections: [{ tip: 'gg', a: 500, b: 1500 }],
    starts: { slots: [0, 3000], hash32: (seed) => seed },
  };
  maps.KOPRU_SONRAKI = { goalDist: 1000 };
  expect([kopruHaritaMaliyet(maps.US3D_IDX, maps.KOPRU_SONRAKI), maps.CUR_MAP]).toEqual([0, BOSPHORUS]);
  maps.CUR_MAP = maps.US3D_IDX;
  expect([kopruTohum(1, 8) % 2, kopruTohum(1, 9), US.bas]).toEqual([1, 9, 0]);
});

it('holds a mission event on a bridge for 20 s of unbroken asking, but not near the time limit', () => {
  const askFor = (seconds: number) => {
    let allowed = false;
    for (let asked = 0; asked < seconds; asked++, S.time++) allowed = gyzKapi('crash', 500, 550, 100);
    return allowed;
  };
  expect(askFor(15)).toBe(false);
  S.time += 2;
  expect([askFor(20), askFor(1), gyzKapi('late', 500, 550, 30)]).toEqual([false, true, true]);
});
