import { beforeEach, expect, test, vi } from 'vitest';
import { upgMax } from '../../garage/levels';
import { UPG } from '../../vehicle/state';
import { SND_PROF } from '../profiles/table';
import { audio } from '../state';
import { FakeNode, fake } from '../testing/fakeContext';
import { hold, sitIn, startRig } from '../testing/rig';
import { mod4P, pvSinir } from './levels';
import { pvAt } from './voice';

const pops = vi.hoisted(() => [] as { t: number; level: number; tick: boolean }[]);
vi.mock('./voice', async (real) => {
  const voice = await real<typeof import('./voice')>();
  const noted: typeof pvAt = (P, t, level, tick) => {
    pops.push({ t, level, tick });
    voice.pvAt(P, t, level, tick);
  };
  return { ...voice, pvAt: noted };
});

const { ac } = startRig();
beforeEach(() => {
  pops.length = 0;
});

function atFullThrottle(car: string, rpm: number): void {
  sitIn(car, { rpm, gas: 1, speed: 30 });
  hold(0.2);
}

test('a lift plays a salvo, and the throttle ends a long one', () => {
  atFullThrottle('supra', 6000);
  const lift = ac.currentTime;
  hold(2, { gas: 0 });
  expect(pops.length).toBeGreaterThanOrEqual(3);
  expect(pops.length).toBeLessThanOrEqual(6);
  expect(pops[0].t - lift).toBeCloseTo(0.17, 1);

  atFullThrottle('charger69', 5000);
  hold(1, { gas: 0 });
  const soFar = pops.length;
  hold(2, { gas: 0.4 });
  expect(soFar).toBeGreaterThan(8);
  expect(pops).toHaveLength(soFar);
});

test.each([
  ['at low speed', 3000, {}],
  ['in neutral', 6000, { gear: 'N' }],
  ['while muted', 6000, { muted: true }],
] as const)('a lift %s is quiet', (_, rpm, state) => {
  atFullThrottle('supra', rpm);
  hold(1, { gas: 0, ...state });
  expect(pops).toEqual([]);
});

test('a kicked clutch pops once, and that counts as the first pop of the upshift', () => {
  atFullThrottle('charger69', 5500);
  hold(0.1, { clutch: 1, gas: 0 });
  expect(pops).toMatchObject([{ level: 1.8, tick: true }]);
  hold(1, { gear: '4' });
  expect(pops.length).toBeGreaterThan(1);
  expect(pops.filter((pop) => pop.tick)).toHaveLength(1);
});

test('a downshift through neutral answers with a pattern, never the same twice', () => {
  const patterns = Array.from({ length: 24 }, () => {
    pops.length = 0;
    sitIn('m3gtr', { gear: '4', rpm: 4500, speed: 30, clutch: 1 });
    hold(1);
    hold(0.1, { gear: 'N' });
    hold(0.1, { gear: '3' });
    expect(pops).toEqual([]);
    hold(3, { clutch: 0, rpm: 6500 });
    expect(pops.length).toBeGreaterThanOrEqual(2);
    return audio._state?.dsP;
  });
  expect(patterns.some((pattern, i) => pattern === patterns[i - 1])).toBe(false);
  expect(new Set(patterns).size).toBe(4);
});

test.each([
  ['supra', true],
  ['golf', false],
  ['demon170', false],
])('a lift under boost in the %s: blow-off burst %s', (car, bursts) => {
  atFullThrottle(car, 3000);
  hold(0.1, { boost: 1 });
  hold(0, { gas: 0 });
  expect(audio._state!.bov > 0).toBe(bursts);
});

test('a voice that ducks the engine plays past the motor bus', () => {
  for (const [car, throughMotorBus] of [
    ['rx7', false],
    ['supra', true],
  ] as const) {
    pvAt(SND_PROF[car], ac.currentTime, 1, false);
    expect(fake(audio.PV?.out, FakeNode).reaches(audio.MOTOR_BUS!)).toBe(throughMotorBus);
  }
});

test('pops are raised, the strongest hardly, and a fully tuned four gets a long salvo', () => {
  sitIn('civicr');
  const stock = mod4P(SND_PROF.civicr);
  expect(mod4P(SND_PROF.civicr)).toBe(stock);
  const kept = [0.5, 0.65, 1].map((share) => pvSinir(stock, 1.2 * share * stock.pvM!, false) / (share * stock.pvM!));
  expect(kept.map((raise) => raise.toFixed(3))).toEqual(['1.200', '1.135', '1.070']);

  Object.assign(UPG, { motor: upgMax('motor'), exhaust: 2 });
  const tuned = mod4P(SND_PROF.civicr);
  expect(tuned.lft?.map((value) => Number(value?.toFixed(3)))).toEqual([
    5, 11, 0.055, 0.845, 0.55, 0.92, 1200, 2000, 1.15, 0.06, 3024, 1.13, 0.26, 1.6,
  ]);
  expect(pvSinir(tuned, tuned.clp![1], true)).toBe(0.6);
  expect(mod4P(SND_PROF.m3gtr).lft?.[0]).toBe(6);
});
