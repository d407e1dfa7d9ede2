import { beforeEach, describe, expect, it } from 'vitest';
import { enterMadeUp, newCareer } from '../../../career/testKit';
import { FREE_TRF, LNS, newTraffic } from '../../../drive/lanes';
import { curLevel } from '../../../drive/level';
import { MPR } from '../../../drive/netRace';
import { placeTraffic, trfPos } from '../../../drive/traffic';
import type { LevelOptions } from '../../../drive/types/level';
import type { Traffic, TrafficSource } from '../../../drive/types/traffic';
import { tirTrfTick, tirYanTemas } from '../../../physics/lanes/lorryDriving';
import { tirTrfBelirle } from '../../../physics/lanes/lorrySpawn';
import { S } from '../../../vehicle/state';
import { tirRcBox } from './drawing';
import '../../../physics/lanes/lorryDriving';
import '../../../physics/lanes/lorrySpawn';

beforeEach(() => {
  newCareer();
  MPR.on = false;
  enterMadeUp({ lanes: 4 });
  LNS.trf = [];
  S.time += 20;
});

function add(position: number, lane: number, v: number, fields: Partial<Traffic> = {}): Traffic {
  const entry = Object.assign(newTraffic(0, lane, v, 'hatch', 1), fields);
  placeTraffic(entry, position, v);
  LNS.trf.push(entry);
  return entry;
}

const LORRY = { tir: 1, len: 11 } as const;

function drive(seconds: number, each = () => {}): void {
  for (let frame = 0; frame < seconds * 60; frame++) {
    S.time += 1 / 60;
    tirTrfTick(1 / 60);
    each();
  }
}

describe('spawning', () => {
  it.each<[string, TrafficSource, number, boolean, boolean]>([
    ['free driving', FREE_TRF, 0.15, false, true],
    ['free driving, unlucky', FREE_TRF, 0.17, false, false],
    ['a level', {}, 0.06, false, true],
    ['a level, unlucky', {}, 0.08, false, false],
    ['a fast car', FREE_TRF, 0, true, false],
    ['a level without lorries', { traf: { noTir: true } }, 0, false, false],
    ['the second championship', { y2: 0 }, 0, false, false],
  ])('%s', (_, source, draw, fast, becomesLorry) => {
    const entry = add(300, 0, 30);
    tirTrfBelirle(entry, source, () => draw, fast);
    expect(entry.tir > 0).toBe(becomesLorry);
  });

  it.each<[string, LevelOptions, boolean, boolean]>([
    ['a race against bots has lorries', { race: { bots: 1 } }, false, true],
    ['the first championship has lorries', { y100: 2, goalDist: 1200 }, false, true],
    ['a networked race has none', {}, true, false],
  ])('%s', (_, options, networked, becomesLorry) => {
    enterMadeUp({ lanes: 4, ...options });
    MPR.on = networked;
    const entry = add(300, 0, 30);
    tirTrfBelirle(entry, curLevel(), () => 0, false);
    expect(entry.tir > 0).toBe(becomesLorry);
  });

  it('slows the lorry where it stands, and makes it as long as it is drawn', () => {
    const entry = add(300, 3, 30);
    tirTrfBelirle(entry, FREE_TRF, () => 0, false);
    expect(entry.v * 3.6).toBeCloseTo(62);
    expect(trfPos(entry)).toBeCloseTo(300);
    const [left, , right] = tirRcBox(entry, 500, 300);
    expect(entry.len).toBeCloseTo((right - left) / 22 - 1, 1);
  });
});

describe('in traffic', () => {
  it('a car waits behind a lorry without entering it, overtakes on the near side and speeds up again', () => {
    const lorry = add(530, 1, 18, LORRY);
    const car = add(510, 1, 28);
    drive(8, () => {
      if (Math.abs(car.lane - 1) < 0.6) expect(trfPos(car) + car.len).toBeLessThan(trfPos(lorry));
    });
    expect([car.lane, car.lnT, car.v]).toEqual([0, null, 28]);
  });

  it('a car stays behind while traffic holds one neighbouring lane and the player the other', () => {
    add(512, 1, 18, LORRY);
    add(505, 0, 18);
    const car = add(500, 1, 22);
    S.laneVis = 2;
    drive(4, () => {
      S.dist = trfPos(car) - 10;
    });
    expect([car.lane, car.v]).toEqual([1, 18]);
    S.dist = 0;
    drive(1);
    expect(car.lane).toBe(2);
  });

  it('a lorry follows a slower car and never overtakes', () => {
    const lorry = add(500, 1, 22, LORRY);
    add(518, 1, 15);
    drive(5);
    expect([lorry.lane, lorry.v]).toEqual([1, 15]);
  });

  it.each([
    [1, 1.4, 2],
    [1, 0.6, 0],
    [3, 3, 2],
  ])('the side of a lorry in lane %d pushes a player at %d into lane %d, once', (lane, laneVis, back) => {
    const lorry = add(0, lane, 18, LORRY);
    Object.assign(S, { lane, laneVis, speed: 40 });
    expect([tirYanTemas(lorry, -0.5), tirYanTemas(lorry, -10)]).toEqual([false, false]);
    expect([tirYanTemas(lorry, -5), tirYanTemas(lorry, -5)]).toEqual([true, true]);
    expect([S.lane, S.speed]).toEqual([back, 34]);
  });
});
