/*
 * Drives the real crash code without a screen: a crash is requested, the step function is run at
 * 60 frames a second, and the shared pools and the stage are inspected afterwards. The patrol mesh
 * is read from the public assets, so the geometry checks cover the data as well as the code.
 * Random numbers come from a seeded generator, which makes each run repeatable. The pools outlive
 * a test, so they are switched off before the next one.
 */
import { readFileSync } from 'node:fs';
import { beforeEach, expect, test, vi } from 'vitest';
import { mulberry32 } from '../../core/random';
import { shell } from '../../shell/state';
import { CARS } from '../../vehicle/cars';
import { kuMatUygula } from '../gl/matrices';
import { type CarMesh, kuB64, PART, PART_NAMES, positionsOf } from '../gl/meshFormat';
import { kuFxTick, kuParc } from '../particles';
import { patrol } from '../patrolMesh';
import { type CrashRequest, freshStage, STAGE } from '../state';
import { kuPlKaza } from './crash';
import { restingHeight } from './ground';
import { bodyMatrix } from './looseParts';
import { PATROL_FILES } from './pictures.data';
import { KU_PL_CFG } from './settings.data';
import { KU_PL, kuPlSifirla, Wreck } from './state';
import { kuPlTick } from './step';

// Only these two are replaced; the rest of the renderer stays real. Readiness is forced because no
// 3D context exists here, and another car's record stands in for the patrol car's, which only a
// mission enters.
vi.mock('./renderer', async (real) => ({ ...(await real()), kuPlHazir: () => true, patrolCar: () => CARS.rs6c8 }));

/**
 * The path is relative to the working directory, so the tests must start from the project's root.
 */
const mesh: CarMesh = JSON.parse(readFileSync(`public/assets/${PATROL_FILES.mesh}`, 'utf8'));

beforeEach(() => {
  vi.spyOn(Math, 'random').mockImplementation(mulberry32(5));
  patrol.mesh = mesh;
  shell.EQN = 1;
  Object.assign(STAGE, freshStage());
  kuPlSifirla();
});

/**
 * `more` is spread last and can override the defaults. `i` is read before the push, so it is the
 * car's own index in the list.
 */
function crash(more: Partial<CrashRequest> = {}, lane = 1): Wreck {
  const cop = { tr: { lane, v: 20 }, i: STAGE.cops.length, ...more };
  STAGE.cops.push(cop);
  return kuPlKaza(cop, 0) ?? expect.unreachable();
}

function run(seconds: number, each = () => {}): void {
  for (let frame = 0; frame < 60 * seconds; frame++) {
    kuPlTick(1 / 60);
    each();
  }
}

const partsOf = (w: Wreck) => KU_PL.D.filter((part) => part.on && part.w === w).map(({ pid }) => pid);
const burning = () => KU_PL.F.filter(({ on }) => on);

test.each(['yuksek', 'dusuk'] as const)(
  'the mesh %s stands on its tyres, and has thirteen parts of their own',
  (name) => {
    const level = mesh[name] ?? expect.unreachable();
    const indices = new Uint16Array(kuB64(level.i).buffer);
    const sizes = PART_NAMES.map((_, part) => {
      const [first, count] = level.p[part] ?? expect.unreachable();
      return new Set(indices.subarray(first, first + count)).size;
    });
    // No part is empty. A vertex used by two parts would be counted twice in the sum below.
    expect(Math.min(...sizes)).toBeGreaterThan(0);
    expect(sizes.reduce((sum, size) => sum + size)).toBe(level.n);
    expect(level.mn[1]).toBeCloseTo(-KU_PL_CFG.Y0, 4);
    expect(mesh.arac.tekerAr[0] - mesh.arac.tekerOn[0]).toBeCloseTo(1.115, 3);
  },
);

// Angles up to 7 rad go past a full turn. The tolerance is a thousandth of a mesh unit.
test('however a wreck is turned, its lowest vertex lies on the road', () => {
  const at = positionsOf(mesh.yuksek);
  for (let i = 0; i < 60; i++) {
    const w = Object.assign(new Wreck(), { rx: 7 * Math.random(), ry: 7 * Math.random(), rz: 7 * Math.random() });
    w.y = restingHeight(w);
    let lowest = 9;
    for (let v = 0; v < at.length; v += 3) {
      // Negating x and z is a half turn about the upright axis, not a mirroring. The offsets move
      // the origin to the ground between the axles.
      const [, y] = kuMatUygula(bodyMatrix(w), [-at[v] - KU_PL_CFG.X0, at[v + 1] + KU_PL_CFG.Y0, -at[v + 2]]);
      lowest = Math.min(lowest, y);
    }
    expect(Math.abs(lowest)).toBeLessThan(0.001);
  }
});

// Lane 3.3 is close to the limit of 3.4, so a drift to higher lanes has to be clamped.
test.each(['duz', 'spin', 'dik', 'burun', 'tirbuson'])('"%s" tumbles on the road, blows up, and burns out', (tip) => {
  const w = crash({ tip, spin: tip === 'spin' }, 3.3);
  expect(partsOf(w)).toEqual([PART.bar]);
  run(5, () => expect(w.lane).toBeLessThanOrEqual(3.4));
  expect(w.temas).toBeGreaterThan(0);
  // The sum is 0 only if both terms are: roll at a multiple of a quarter turn, pitch at a multiple
  // of a half turn. The car may end on its side, but not on its nose.
  expect(Math.sin(2 * w.rx) ** 2 + Math.sin(w.rz) ** 2).toBeCloseTo(0);
  expect(w.vx).toBe(0);
  expect(STAGE.log.ev.filter(([name]) => name === 'cop_patlama')).toHaveLength(1);
  expect(partsOf(w)).toContain(PART.bonnet);
  expect(partsOf(w).length).toBeGreaterThanOrEqual(7);
  expect(burning().some(({ k }) => k === 'flame')).toBe(true);
  // Longer than the 12 s that a loose part can live.
  run(20);
  expect([partsOf(w), burning()]).toEqual([[], []]);
});

// The pool holds three wrecks, so the fourth crash gets the same object back, reset.
test('the fourth wreck takes the place of the oldest, whose parts vanish', () => {
  const [oldest] = [crash(), crash(), crash()];
  run(3);
  expect(crash()).toBe(oldest);
  expect(oldest).toMatchObject({ t: 0, patladi: false, maske: 1 << PART.bar });
  expect(partsOf(oldest)).toEqual([PART.bar]);
  // Only the car whose wreck was taken over loses its mark.
  expect(STAGE.cops.map(({ tr }) => tr.kz3)).toEqual([0, 1, 1, 1]);
});

test('with the fewest effects the light bar stays on, and fire and particles are capped', () => {
  shell.EQN = 0;
  expect([crash(), crash(), crash()].flatMap(partsOf)).toEqual([]);
  let most = 0;
  run(4, () => (most = Math.max(most, burning().length)));
  // Exactly 60 shows that the cap is reached as well as kept.
  expect(most).toBe(60);
  for (let i = 0; i < 99; i++) kuParc(0, 0, 'cam');
  expect(STAGE.fx).toHaveLength(66);
  kuFxTick(2);
  expect(STAGE.fx).toEqual([]);
});

test('a squashed car springs back a little, is pushed aside, and never burns', () => {
  const w = crash({ ykEz: -1 }, 2);
  expect(partsOf(w)).toEqual(expect.arrayContaining([PART.bonnet, PART.bar]));
  run(4, () => expect(burning().every(({ k }) => k === 'flash')).toBe(true));
  expect(w).toMatchObject({ ezS: expect.closeTo(0.8), rx: expect.closeTo(0.1), ezH: 0, vx: 0 });
  // The shortest push is 0.35 lanes, so from lane 2 it ends at 1.65 or lower.
  expect(w.lane).toBeLessThan(1.66);
  // These parts live 3.2 s at most, less than the 4 s run.
  expect(partsOf(w)).toEqual([]);
});
