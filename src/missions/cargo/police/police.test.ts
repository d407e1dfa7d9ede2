import { beforeEach, describe, expect, it, test } from 'vitest';
import { mulberry32 } from '../../../core/random';
import { LNS } from '../../../drive/lanes';
import { trfPos } from '../../../drive/traffic';
import { trySetGear } from '../../../physics/controls/gearChange';
import { SHIFT } from '../../../vehicle/shiftGrade';
import { type Gear, S } from '../../../vehicle/state';
import { kuOtoAc } from '../flight/handover';
import { kuUcakYeni } from '../flight/plane';
import { KU_ISI, KU_ZOR } from '../police.data';
import { KU } from '../state';
import { KU_CFG } from '../tuning.data';
import { aheadOfPlayer } from './cars';
import { kuPolisKaza } from './crash';
import { kuZorlukHesap } from './difficulty';
import { kuFinalOk } from './finalSqueeze';
import { kuVitesKanca } from './gearChange';
import { kuPinT, kuZv } from './settings';
import { civilian, eventsOf, pass, police, startEscape } from './testKit';
import { kuKalkisPolis } from './waves';

beforeEach(() => {
  const { random } = Math;
  Math.random = mulberry32(11);
  startEscape();
  return () => {
    Math.random = random;
  };
});

/** As in the escape without a difficulty. */
const withoutDifficulty = () => Object.assign(KU, { zor: null, zorV: null });
const settings = () => (['copMax', 'copAcc', 'copDec', 'copHitDmg'] as const).map((key) => +kuZv(key).toFixed(2));

describe('how hard they are', () => {
  it.each([
    [Number.NaN, [3, 6, 9, 14.75], 3],
    [200, [3, 5.27, 7.9, 13.5], 3],
    [680, [3, 7.94, 11.91, 18.25], 4],
    [1300, [3, 9.39, 14.08, 21], 5],
  ])('for a rating of %f', (rating, withDifficulty, cars) => {
    KU.Z = kuZorlukHesap(rating);
    expect(settings()).toEqual(withDifficulty);
    withoutDifficulty();
    expect([kuZv('copMax'), kuPinT()]).toEqual([cars, 5]);
  });
});

describe('contact', () => {
  it('a side hit wrecks a police car at once', () => {
    const car = police(0.5, 1.9);
    S.laneVis = 1.4;
    pass(0.02);
    expect([car.st, S.speed, KU.hp, KU.st.yanN]).toEqual(['kaza', 27.5, 97.5, 1]);
  });

  it('the third hard ram from behind does, and nobody drives through it before', () => {
    const car = police(6, 1, -8);
    const rams: number[] = [];
    pass(5, () => {
      if (car.st === 'kaza') return;
      if (car.vur > rams.length) rams.push(aheadOfPlayer(car));
      Object.assign(S, { speed: car.tr.v + 6, laneVis: car.tr.lane });
    });
    expect([car.vur, car.st, KU.hp]).toEqual([3, 'kaza', 97.5]);
    for (const ahead of rams) expect(ahead).toBeGreaterThan(KU_CFG.carLen - 0.2);
  });

  it('who runs into a braking car pays once', () => {
    const car = police(5, 1, -5);
    Object.assign(car, { fst: 'fren', tgt: 1 });
    KU.atkC = car;
    pass(0.3, () => Object.assign(S, { speed: Math.max(S.speed, car.tr.v + 3) }));
    expect([KU.st.copHit, KU.hp]).toEqual([1, 85]);
  });

  it('the one behind never touches the player, unless there is no difficulty', () => {
    const car = police(-6, 1, 12);
    pass(0.5);
    expect([KU.hp, aheadOfPlayer(car) <= -KU_CFG.carLen]).toEqual([100, true]);
    withoutDifficulty();
    police(-6, 1, 12);
    pass(0.5);
    expect(KU.st.copHit).toBe(1);
  });
});

it('one at a time passes the player, cuts in and brakes after a warning, and not in the first seconds', () => {
  for (const [ahead, lane] of [
    [-20, 1],
    [-25, 2],
    [-32, 0],
  ])
    police(ahead, lane);
  let attackers = 0;
  pass(2.9);
  expect(eventsOf('onfren')).toEqual([]);
  pass(16, () => {
    KU.empBek = 9;
    attackers = Math.max(attackers, KU.cops.filter(({ fst }) => fst !== 'bekle').length);
  });
  expect(attackers).toBe(1);
  expect(eventsOf('onfren').slice(0, 3)).toEqual(['onfren:one', 'onfren:tel', 'onfren:fren']);
  expect(eventsOf('onfren:son')).toContain('onfren:son:bitti');
});

it('gives up an attack once the car drives itself', () => {
  const car = police(10, 1);
  Object.assign(car, { fst: 'tel', ft: 0 });
  KU.atkC = car;
  kuOtoAc();
  expect([car.fst, KU.atkC]).toEqual(['bekle', null]);
});

it('boxes a player in who dawdles, and lets go once he is faster', () => {
  withoutDifficulty();
  for (const lane of [2, 0, 3]) police(-20, lane);
  KU.tPh = 9;
  pass(12, () => Object.assign(S, { speed: 9 }));
  expect(KU.pinT).toBeGreaterThan(2);
  pass(20, () => Object.assign(S, { speed: 13 }));
  expect(KU.pinT).toBe(0);
});

it.each([
  ['kolay', 4],
  ['zor', 2],
] as const)('catches who stands still (%s), though some have driven past him', (difficulty, seconds) => {
  Object.assign(KU, { zor: difficulty, zorV: KU_ZOR[difficulty], tPh: 9 });
  Object.assign(S, { speed: 0, gear: 'N' });
  KU.rearC = police(67, 1);
  police(20, 1);
  police(-60, 2);
  let heldSince = 0;
  let caughtAfter = 0;
  pass(20, () => {
    if (KU.pinT === 0) heldSince = KU.tPh;
    if (KU.pinT >= kuPinT()) caughtAfter ||= KU.tPh - heldSince;
  });
  expect(caughtAfter).toBeCloseTo(seconds, 1);
});

describe('traffic', () => {
  it.each([
    ['in sight crashes a police car, which is replaced after five seconds', 6, ['kaza', 1, 0]],
    ['out of sight does not', -60, ['kov', 0, 1]],
  ])('%s', (_, ahead, [state, judo, unseen]) => {
    const car = police(ahead, 3, 10);
    car.kac = { v: civilian(ahead + 3, 3, 20), t: 0, gor: false, say: false, hed: null };
    pass(0.1);
    expect([car.st, KU.judoN, KU.st.npcGizli]).toEqual([state, judo, unseen]);
    if (!judo) return;
    pass(4.7);
    expect(KU.cops).toHaveLength(1);
    pass(0.4);
    expect(KU.cops).toHaveLength(2);
    expect(aheadOfPlayer(KU.cops[1])).toBeCloseTo(-KU_CFG.copBehind, -1);
  });

  it('a police car that notices a slow civilian changes lanes, or stays behind him when it cannot', () => {
    Math.random = () => 0.5;
    const car = police(-60, 3, 5);
    const slow = civilian(-25, 3, 20);
    pass(2.5);
    expect([car.st, Math.round(car.tr.lane), eventsOf('cop_kacin')]).toEqual(['kov', 2, ['cop_kacin:serit:0']]);

    startEscape();
    const stuck = police(-60, 3, 5);
    Object.assign(slow, civilian(-30, 3, 20));
    for (const ahead of [-70, -62, -54, -46, -38, -30, -22, -14]) civilian(ahead, 2, 24);
    pass(2);
    expect([stuck.st, stuck.tr.lane, eventsOf('cop_kacin')]).toEqual(['kov', 3, ['cop_kacin:yavas:0']]);
  });

  it('braking hard wrecks the police car behind, but not the next one', () => {
    const cars = [police(-6, 1, 4), police(-6, 1, 4)];
    S.brake = 1;
    pass(0.02);
    expect(cars.filter(({ st }) => st === 'kaza')).toHaveLength(1);
  });

  it.each([
    [0.5, 30, 0],
    [0.6, 30, 1],
    [0.95, 30, 0],
    [0.6, 24, 0],
  ])('passing a civilian at %f lanes and %i m/s earns %i seconds', (beside, speed, earned) => {
    S.speed = speed;
    civilian(0, 1 + beside, 0);
    pass(0.1);
    expect([KU.nmN, KU.tPh]).toEqual([earned, expect.closeTo(0.1 + earned)]);
  });
});

describe('the ramp line', () => {
  it.each<[string, number, Gear, number, boolean]>([
    ['in gear, clutch released', 0.2, '4', 30, true],
    ['clutch pressed', 0.3, '4', 30, false],
    ['in neutral', 0, 'N', 30, false],
    ['too slow', 0, '2', 12, false],
  ])('%s', (_, clutch, gear, speed, passes) => {
    Object.assign(S, { clutch, gear, speed });
    KU.tPh = KU_CFG.kacisT - KU_ISI.finSn;
    pass(0.1);
    const line = KU.fin?.x ?? 0;
    expect(line - S.dist).toBeGreaterThan(155);
    S.dist = line - 1;
    pass(0.2);
    expect(kuFinalOk()).toBe(passes);
    if (passes) return;
    expect(S.speed).toBeCloseTo(0.35 * speed);
    pass(3.1);
    expect(KU.fin?.x).toBeGreaterThan(S.dist + 150);
  });
});

test('a perfect upshift in the escape earns more than elsewhere', () => {
  const shiftUp = () => {
    Object.assign(S, { gear: '2', clutch: 1, rpm: 6600, psLockT: 0, psT: 0 });
    kuVitesKanca(() => trySetGear('3'));
    return [S.psMul, S.psT];
  };
  expect(shiftUp()).toEqual([KU_ISI.kusursuzMul, KU_ISI.kusursuzT]);
  KU.ph = 'yaklasma';
  expect(shiftUp()).toEqual([SHIFT.perfectMul, SHIFT.perfectT]);
});

describe('around the plane', () => {
  it('two cars chase it as it takes off, and none drives under it', () => {
    const P = Object.assign(kuUcakYeni(S.dist, 0, 40), { gnd: true });
    Object.assign(KU, { P, oto: true, ph: 'kalkis' });
    kuKalkisPolis();
    expect(KU.cops.map(({ tr }) => Math.round(trfPos(tr) - P.x))).toEqual([-40, -52]);
    pass(20, () => {
      P.x += P.v / 60;
      for (const { tr } of KU.cops) expect(trfPos(tr) + KU_CFG.carLen).toBeLessThan(P.x - 1.49);
    });
    P.v = 61;
    pass(0.1);
    expect(eventsOf('kopus')).toHaveLength(1);
  });
});

test('a crashed car stays on the road, and is gone once it is 400 m behind', () => {
  const car = police(20, 3, 5);
  kuPolisKaza(car);
  kuPolisKaza(car);
  expect(KU.st.copKaza).toBe(1);
  pass(3, () => expect(car.tr.lane).toBeLessThanOrEqual(3.4));
  expect([car.kazaOk, car.tr.lane]).toEqual([true, 3.4]);
  S.dist = trfPos(car.tr) + 399;
  S.speed = 0;
  pass(0.02);
  expect(KU.cops).toHaveLength(1);
  S.dist += 2;
  pass(0.02);
  expect([KU.cops.length, LNS.trf.length]).toEqual([0, 0]);
});

test.each([-8, -4, 0])('a car that crashes %i m from a player who stands does not come to rest in his', (ahead) => {
  S.speed = 0;
  S.lane = S.laneVis = 0;
  const car = police(ahead, 0, 9);
  kuPolisKaza(car);
  pass(6);
  expect([car.tr.v, Math.abs(car.tr.lane)]).toEqual([0, expect.closeTo(0.4)]);
  expect(Math.abs(aheadOfPlayer(car))).toBeGreaterThan(6.5);
});

test('a barricade, once they are allowed, stops who drives into it', () => {
  KU_ISI.barOn = 1;
  KU.tPh = 15;
  pass(0.02);
  KU_ISI.barOn = 0;
  expect(KU.cops.map(({ st, tr }) => [st, Math.round(trfPos(tr) - S.dist)])).toEqual([
    ['bar', 160],
    ['bar', 160],
  ]);
  S.laneVis = KU.cops[0].tr.lane;
  S.dist += 157;
  pass(0.02);
  expect([KU.cops[0].st, KU.hp]).toEqual(['kaza', 70]);
  expect(S.speed).toBeCloseTo(0.35 * 30);
});
