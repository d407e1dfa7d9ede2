/*
 * Runs crashes through `KZF` and checks how they go and how they end. `hit` makes a body and
 * strikes it once, and `toRest` steps it at 60 frames a second until `bitti`, with a callback
 * after each frame for rules that must hold all the way.
 */
import { expect, test } from 'vitest';
import type { Body, BodyOptions, Hit } from './body';
import { KZF } from './simulator';

const headOn = (closing: number): Hit => ({ ox: 1, dvx: -closing, mS: 1400 });
const SIDE: Hit = { ox: 0, oz: 1, dvz: -36, yan: true };

const hit = (options: BodyOptions, geo: Hit) => KZF.darbe(KZF.kur(options), geo);

function toRest(body: Body, each = () => {}): Body {
  while (!body.bitti) {
    KZF.adim(body, 1 / 60);
    each();
  }
  return body;
}

test('a head-on hit slows the car and drops its nose, and it stops within a few lengths', () => {
  const body = hit({ v0: 30 }, headOn(20));
  expect(body.vx).toBeCloseTo(18.05, 2);
  expect(body.w[2]).toBeCloseTo(-0.616, 3);
  expect(toRest(body, () => expect(body.vx).toBeGreaterThanOrEqual(0)).x).toBeCloseTo(15, 0);
  expect(KZF.altTur(body)).toBe('duz_kayma');
});

test('a seed decides the whole crash', () => {
  const [first, again, other] = [1, 1, 2].map((seed) => toRest(hit({ v0: 30, seed }, SIDE)));
  expect([again.x, again.z, again.R]).toEqual([first.x, first.z, first.R]);
  expect(other.x).not.toBe(first.x);
});

test('a long frame counts as a tenth of a second, and a senseless one not at all', () => {
  const body = KZF.kur({ v0: 10 });
  // 0.5 is cut to `LONGEST_STEP`, and `adim` returns before touching the clock for the other
  // three, so 0.1 s is the whole sum.
  for (const dt of [0.5, 0, -1, Number.NaN]) KZF.adim(body, dt);
  expect(body.t).toBeCloseTo(0.1, 9);
});

test('after the hardest head-on hits hardly a wreck hangs on an edge, and none lasts beyond the limit', () => {
  const times = Array.from({ length: 300 }, (_, seed) => toRest(hit({ v0: 70.3, seed }, headOn(52.3))).t);
  expect(times.filter((t) => t > 5).length).toBeLessThanOrEqual(15);
  // Settling is forced once 7 s have passed (`tavanT`) and takes 0.35 s (`oturT`), which makes
  // 7.35 s plus the rounding to whole frames.
  expect(Math.max(...times)).toBeLessThan(7.4);
});

test('a hard side hit rolls a car over, but under the 2D lock it only slides to the kerb', () => {
  expect(KZF.altTur(toRest(hit({ v0: 20 }, SIDE)))).toBe('yan_devrilme');
  const flat = hit({ v0: 20, kilit2D: true, zMin: -2, seed: 3 }, SIDE);
  toRest(flat, () => expect([flat.hAlt, Math.abs(flat.R[4] - 1) < 1e-9, flat.z >= -2]).toEqual([0, true, true]));
  expect(KZF.altTur(flat)).toBe('bariyer_surtunme');
});

test('no hit gives a car more energy than the other brought', () => {
  for (let seed = 0; seed < 100; seed++) {
    const body = hit({ seed }, { ox: -0.9, dvz: 3, mS: 300, yan: true });
    // The other's kinetic energy at 3 m/s raised by the full `sapDv` of 20 %, times `enerjiTop`:
    // 0.9 · 0.5 · 300 · 3.6² ≈ 1750 J.
    expect(KZF.enerji(body)).toBeLessThanOrEqual(0.9 * 0.5 * 300 * (3 * 1.2) ** 2);
  }
});

test('a body whose numbers run away ends where it last was', () => {
  // One good frame comes first because it stores the state that the broken frame falls back to.
  const body = KZF.adim(KZF.kur({ v0: 10 }), 0.02);
  const { x } = body;
  body.w[1] = Number.POSITIVE_INFINITY;
  expect(KZF.adim(body, 0.02)).toMatchObject({ x, vx: 0, psi: expect.closeTo(0), bitti: true });
});
