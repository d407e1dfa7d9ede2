import { describe, expect, it, test } from 'vitest';
import { FRAME } from '../../../career/testKit';
import { MAPS } from '../../../drive/maps/current';
import { maps } from '../../../drive/maps/state';
import { modeFactor, silenceModes } from '../../../drive/mode';
import { placeTraffic } from '../../../drive/traffic';
import { changeLane } from '../../../physics/lanes/laneChange';
import { S } from '../../../vehicle/state';
import { withCargoMissions } from '../cargo.fixture';
import { kuLeave } from '../leave';
import { kuHit } from '../outcome';
import { kuKacinma } from '../police/avoidance';
import { kuSeritAyir } from '../police/formation';
import { police } from '../police/testKit';
import { drive, flee } from '../series/testKit';
import { KU, kuYkYk } from '../state';
import { kuTick } from '../tick';
import { throwPieces } from './debris';
import { kuYkGuvenliSerit } from './forecast';
import { kuYkDogur } from './plan';
import type { Demolition, StandingStructure, StructureName } from './types';

withCargoMissions(5);

/** The demolition of an escape on which nothing is planned. */
function emptyRoad(): Demolition {
  const run = flee(1);
  const { yk } = run;
  if (!yk) throw new Error('no demolition');
  yk.plan = [];
  S.lane = S.laneVis = 1;
  return yk;
}

function stand(t: StructureName, x: number): StandingStructure {
  const yk = kuYkYk();
  const y = yk && kuYkDogur(yk, { t, f: 0.5, x, ok: true, ilk: t });
  if (!y) throw new Error(`no place for ${t}`);
  return y;
}

function enterPocket(kmh: number): void {
  S.speed = kmh / 3.6;
  S.lane = S.laneVis = 4;
}

describe('places', () => {
  const goTo = (key: string) => {
    maps.CUR_MAP = MAPS.findIndex((map) => map.key === key);
  };

  it('stands clear of bridges, tunnels, and other structures with their pockets', () => {
    const yk = emptyRoad();
    goTo('fjord');
    Object.assign(S, { dist: 1400, speed: 0 });
    yk.plan = [{ t: 'Y2', f: 0.5, ok: false, ilk: 'Y2' }];
    KU.tPh = 0.5 * (KU.sp?.Y.kacisT ?? 0) - 1;
    drive(0.5);
    expect(yk.list).toEqual([]);
    drive(0.6);
    expect(yk.list.map(({ x0 }) => x0)).toEqual([2620]);
    goTo('jp3d');
    yk.list = [];
    const places = [1200, 2400, 2400].map((due) => stand('Y2', due + 320).x0);
    expect(places[0]).toBe(2840);
    expect(places[1] - places[0]).toBeGreaterThan(18 + 80 + 210);
    expect(Math.abs(places[2] - places[1])).toBeGreaterThan(18 + 80 + 210);
  });
});

describe('the pocket', () => {
  it('can be entered from 80 m before the structure to 53 m after it', () => {
    emptyRoad();
    const { x0, x1 } = stand('Y1', 6000);
    const lanes = [x0 - 81, x0 - 79, x1 + 53, x1 + 54].map((place) => {
      Object.assign(S, { dist: place, lane: 3, laneVis: 3, laneCd: 0, laneQ: 0 });
      changeLane(1);
      return S.lane;
    });
    expect(lanes).toEqual([3, 4, 4, 3]);
  });

  it('ends by itself, and is no place for the police while the structure may fall', () => {
    emptyRoad();
    const y = stand('Y1', 6000);
    const inPocket = (place: number) => kuSeritAyir(police(place - S.dist, 3), 4, place);
    expect([inPocket(5990), inPocket(6030)]).toEqual([3, 4]);
    y.st = 'enkaz';
    expect(inPocket(5990)).toBe(4);
    enterPocket(100);
    S.dist = y.x1 + 50;
    drive(0.4);
    expect(S.lane).toBe(3);
  });
});

/** Drives past it in the pocket, with two police cars held behind; tells when it was decided and who was hit. */
function passBy(t: StructureName, kmh: number) {
  const yk = emptyRoad();
  const y = stand(t, 6000);
  enterPocket(kmh);
  S.dist = y.x0 - 70;
  const cars = [police(-6.5, 2), police(-9, 3)];
  let decided = NaN;
  for (let frame = 0; frame < 600 && y.st !== 'enkaz' && y.st !== 'kacirdi'; frame++) {
    drive(FRAME);
    S.lane = S.laneVis = 4;
    if (y.st === 'bekle') for (const car of cars) Object.assign(car, { tgt: car.tr.lane, lcCd: 1 });
    else if (Number.isNaN(decided)) decided = (y.x1 - S.dist - 4.6) / S.speed;
  }
  return { yk, y, cars, decided };
}

describe('the fall', () => {
  test.each([
    ['Y1', 100, 2],
    ['Y1', 220, 2],
    ['Y1B', 60, 2],
    ['Y1B', 238, 2],
    ['Y2', 100, 2],
    ['Y2', 238, 2],
  ] as const)('brings %s down at %d km/h on %d police cars', (t, kmh, hits) => {
    const { yk, cars, y } = passBy(t, kmh);
    expect([yk.isabet, y.hit, cars.filter(({ st }) => st === 'kaza').length]).toEqual([hits, hits, hits]);
  });

  it('waits for the moment that takes the most along, and shortens the escape by 3 s for each', () => {
    const { decided } = passBy('Y1', 100);
    expect(decided).toBeCloseTo(0.41, 1);
    const played = KU.t;
    expect(KU.tPh - played).toBeCloseTo(6, 0);
  });

  it('falls on nobody without a scene, and stays up for who is slow or on the road', () => {
    const yk = emptyRoad();
    const empty = stand('Y1', 6000);
    enterPocket(100);
    S.dist = 5950;
    drive(4, () => {
      S.lane = S.dist < 6050 ? 4 : 3;
      S.laneVis = S.lane;
    });
    expect([empty.st, empty.bos, yk.cin]).toEqual(['enkaz', true, null]);
    for (const [kmh, lane] of [
      [39, 4],
      [100, 3],
    ]) {
      const passed = stand('Y1', S.dist + 400);
      S.speed = kmh / 3.6;
      S.dist = passed.x0 - 10;
      drive(4, () => {
        S.lane = S.laneVis = lane;
      });
      expect(passed.st).toBe('kacirdi');
    }
  });

  it('keeps the police cars that it will hit in their lane and at their speed', () => {
    const { cars } = passBy('Y1', 100);
    const [car] = cars;
    car.ykK = { lane: 2, v0: 30, bit: KU.t + 1, y: 1 };
    expect([kuKacinma(car, 0, 10, 0, FRAME), kuSeritAyir(car, 0, 0)]).toEqual([{ vT: 27.6, lnT: 2 }, 2]);
    KU.t += 1;
    expect(kuSeritAyir(car, 0, 0)).not.toBe(2);
  });

  it('sends a player who would be under it to the nearest lane that is free all the way', () => {
    emptyRoad();
    const y = stand('Y1', 6000);
    S.laneVis = 3;
    expect(kuYkGuvenliSerit(y)).toBe(1);
    police(20, 1);
    expect(kuYkGuvenliSerit(y)).toBeNull();
  });

  it('hangs in the air above a player who is under it, and is cancelled if he stays', () => {
    emptyRoad();
    const y = stand('Y1', 6000);
    Object.assign(y, { st: 'tetik', zT: 0.6 });
    Object.assign(S, { dist: 6005, speed: 0, lane: 2, laneVis: 2 });
    drive(3);
    expect([y.st, y.etki, y.zT < y.tI]).toEqual(['tetik', false, true]);
    drive(0.5);
    expect([y.st, kuYkYk()?.list]).toEqual(['iptal', []]);
  });

  it('leaves a wreck that stops whoever drives into it', () => {
    const { yk, y } = passBy('Y1B', 100);
    const late = police(0, 2);
    placeTraffic(late.tr, y.x0 - 3, 20);
    S.dist = y.x1 + 60;
    drive(0.5);
    expect([late.st, late.ykHit, yk.isabet]).toEqual(['kaza', y.id, 3]);
  });
});

describe('the slow-motion scene', () => {
  it('lasts 3.6 s, in which the game moves on by 1.6 s, and spares the player', () => {
    const yk = emptyRoad();
    const y = stand('Y1', 6000);
    enterPocket(100);
    S.dist = y.x0 - 30;
    for (const [gap, lane] of [
      [-6.5, 2],
      [-9, 3],
    ])
      police(gap, lane);
    while (!yk.cin) {
      drive(FRAME);
      S.lane = S.laneVis = 4;
    }
    const from = KU.t;
    let real = 0;
    let slowest = 1;
    const { hp } = KU;
    const waitIsOver = Object.assign(police(20, 0), { bw: 0 });
    while (yk.cin && real < 9) {
      expect(waitIsOver.fst).toBe('bekle');
      const pace = modeFactor('timeScale');
      slowest = Math.min(slowest, pace);
      real += FRAME;
      S.dist += S.speed * FRAME * pace;
      S.time += FRAME * pace;
      kuTick(FRAME * pace);
      kuHit('cop', 40);
    }
    expect(real).toBeCloseTo(3.6, 1);
    expect(KU.t - from).toBeCloseTo(1.62, 1);
    expect([slowest, KU.slowK, KU.kzsK, KU.cdx]).toEqual([expect.closeTo(0.4, 3), 1, 1, 0]);
    expect(KU.hp).toBe(hp - 40);
    drive(0.2);
    expect(waitIsOver.fst).toBe('one');
  });

  test.each([
    ['the app goes to the background', silenceModes],
    ['the player leaves', kuLeave],
  ])('ends when %s', (_, leave) => {
    const { yk } = passBy('Y1', 100);
    expect(yk.cin).not.toBeNull();
    expect(KU.slowK).toBeLessThan(1);
    leave();
    expect([yk.cin, KU.slowK, KU.kzsK, KU.cdx]).toEqual([null, 1, 1, 0]);
  });
});

describe('what it leaves', () => {
  it('lets a police car skid once on the water, however it is steered', () => {
    const { y } = passBy('Y2', 100);
    expect(y.su?.d.length).toBe(26);
    const car = police(0, 2);
    placeTraffic(car.tr, y.x0 + 28, 10);
    let drift = 0;
    drive(0.7, () => {
      drift = Math.max(drift, Math.abs(car.tr.lane - 2));
      Object.assign(car, { tgt: 2, lcCd: 1 });
    });
    expect(drift).toBeCloseTo(0.6 / 3.5, 2);
    const first = car.ykKay;
    drive(1);
    expect([car.ykKay, first?.t]).toEqual([first, expect.closeTo(0.6)]);
  });

  it('never has more than 24 pieces in the air', () => {
    const yk = emptyRoad();
    const y = stand('Y1', 6000);
    for (let i = 0; i < 4; i++) throwPieces(yk, y);
    expect(yk.parca.length).toBe(24);
    drive(2.1);
    expect(yk.parca).toEqual([]);
  });
});
