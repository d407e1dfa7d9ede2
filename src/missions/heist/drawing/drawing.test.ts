/*
 * Checks the numbers behind the heist's drawing: how sparks and figures move on with time, where a
 * thrown hook is, where a point of the own car lands, and whether the lettering's frame fits the
 * patrol car's real picture. The ticks work on the shared MSN3 and S, so each test gets a fresh
 * heist and a clock at 100.
 */
import sharp from 'sharp';
import { beforeEach, describe, expect, it } from 'vitest';
import { LNS } from '../../../drive/lanes';
import { S, vehicle } from '../../../vehicle/state';
import { PATROL_LETTERING } from '../../chase/patrolCar';
import { freshHeist, MSN3 } from '../state';
import type { Spark, Throw } from '../types';
import { msn3OwnPt } from './anchors';
import { msn3CrewTick } from './crew';
import { msn3FxTick } from './sparks';
import { msn3HookPos } from './throw';

beforeEach(() => {
  Object.assign(MSN3, freshHeist(), { on: true });
  S.time = 100;
});

const spark = (fields: Partial<Spark>): Spark => ({ x: 0, y: 0, vx: 0, vy: 0, life: 0, max: 1, L: 0.03, ...fields });

// A particle moves before its speed grows: the last spark falls 10 × 0.1 = 1 px, and only then
// gains 900 × 0.1 = 90. The first would get to y = 9, so it is put back on its floor at 0 with a
// quarter of its speed, upwards.
it('sparks fall, bounce on their floor, and go out', () => {
  MSN3.fx.sp.push(spark({ vy: 90, vx: -10, g: 0, fl: true }), spark({ max: 0.05 }), spark({ vy: 10 }));
  msn3FxTick(0.1);
  const [bounced, falling] = MSN3.fx.sp;
  expect(MSN3.fx.sp).toHaveLength(2);
  expect(bounced).toMatchObject({ x: -1, y: 0, vy: -22.5 });
  expect(falling).toMatchObject({ y: 1, vy: 100 });
});

describe('the figure in the window', () => {
  // The clock has to run along with `dt`: the lean goes by `dt`, but the patience with a
  // flickering window by `S.time`.
  const tick = (seconds: number) => {
    for (let i = 0; i < seconds * 50; i++) {
      S.time += 0.02;
      msn3CrewTick(0.02);
    }
  };

  it('leans out for the hook, and stays while its window flickers', () => {
    MSN3.ph = 'kanca';
    MSN3.hook = { t: 0, x: 0, id: 'x', who: 0, badT: 0 };
    tick(0.3);
    expect(MSN3.crew.out).toBe(1);
    MSN3.hook = null;
    tick(0.7);
    expect(MSN3.crew.out).toBe(1);
    tick(0.5);
    expect(MSN3.crew.out).toBe(0);
  });

  // Patience counts in 'kanca' alone, so in 'pull' the figure goes in at once: 0.1 s of the 0.25 s
  // that the whole way takes leaves 0.6.
  it('holds the rope until the container is on the road', () => {
    MSN3.ph = 'fren';
    tick(0.3);
    MSN3.ph = 'pull';
    tick(0.1);
    expect(MSN3.crew.out).toBeCloseTo(0.6, 6);
  });
});

describe('the thrown hook', () => {
  // This `k` makes the hook's size 1, so offsets count in full: a miss ends at 100 + 0.72 × 100 =
  // 172 across and 160 + 14 = 174 down.
  const hand = { x: 100, y: 200, k: 17 * 0.115 };
  const corner = { x: 200, y: 160 };
  const at = (st: Throw['st'], t: number, target: typeof corner | null = corner) => {
    const place = msn3HookPos(hand, target, 230, { st, t });
    return place && [Math.round(place.x), Math.round(place.y)];
  };

  it.each([
    ['leaves the hand after the arm’s swing', 'fly', 0.15, [100, 200]],
    ['flies an arc', 'fly', 0.35, [150, 150]],
    ['reaches the corner', 'fly', 0.54, [200, 160]],
    ['holds on', 'stuck', 3, [200, 160]],
    ['falls short', 'miss', 0.16 + 0.304, [172, 174]],
    ['is reeled in', 'miss', 1.164, [100, 200]],
    ['hangs in the air when the rope tears', 'snap', 0, [200, 160]],
  ] as const)('%s', (_, st, t, place) => {
    expect(at(st, t)).toEqual(place);
  });

  it('needs no container in view, but to hold on', () => {
    expect([at('fly', 0.4, null), at('stuck', 1, null), at('miss', 0.464, null)]).toEqual([
      [100, 200],
      null,
      [160, 210],
    ]);
  });
});

it('a pixel of the own car is found in its lane, with the tyres on the road', () => {
  vehicle.CAR = 'golf8';
  LNS.on = true;
  S.laneVis = 0;
  const near = { ...msn3OwnPt(128, 300) };
  S.laneVis = 2;
  const far = msn3OwnPt(128, 300);
  expect(far.s / near.s).toBeCloseTo(0.89, 6);
  expect(far.y).toBeLessThan(near.y);
});

it('a patrol car that has turned away is lettered anew just where its picture is', async () => {
  const { x, y, w, h } = PATROL_LETTERING;
  const frame = { left: x, top: y, width: w, height: h };
  const pixels = await sharp('public/assets/devriye_base.webp').removeAlpha().extract(frame).raw().toBuffer();
  // Without alpha a pixel has three bytes, so `3 * i` is its red. The bright pixels must come near
  // all four edges of the frame, but touch none.
  const lettered = Array.from({ length: w * h }, (_, i) => i).filter((i) => pixels[3 * i] > 120);
  const columns = lettered.map((i) => i % w);
  const rows = lettered.map((i) => Math.floor(i / w));
  const margins = [Math.min(...columns), w - 1 - Math.max(...columns), Math.min(...rows), h - 1 - Math.max(...rows)];
  for (const margin of margins) expect(margin).toBeGreaterThan(1);
  expect(Math.max(...margins)).toBeLessThan(15);
});
