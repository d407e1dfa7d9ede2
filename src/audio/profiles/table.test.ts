/*
 * Checks the finished profile table, built once on import, against the shop's car list and the
 * turbo rows. The first test counts cars and optional blocks, so adding a car or block means
 * changing its numbers. The second picks out values that come out differently if the build steps
 * change order.
 */
import { expect, test } from 'vitest';
import { CARSHOP_ALL } from '../../rules/carTables';
import { BOV_ARAC, TURBO_STOK } from '../sfx/turbo.data';
import type { SoundProfile } from './profile';
import { SND_PROF } from './table';

/**
 * Tests for truth, so the null `res` of `viperacr` is not counted.
 */
const keysWith = (block: keyof SoundProfile) => Object.keys(SND_PROF).filter((key) => SND_PROF[key][block]);
/**
 * Compares lists by content; a field that only one side has counts as different.
 */
const differing = (a: object, b: object) =>
  Object.keys({ ...a, ...b })
    .filter((field) => JSON.stringify(Reflect.get(a, field)) !== JSON.stringify(Reflect.get(b, field)))
    .sort();

test('every car has a profile of its own and a turbo row, and the blocks are where they belong', () => {
  expect(Object.keys(SND_PROF).sort()).toEqual([...CARSHOP_ALL, 'charger70_bl', 'devriye', 'ekip'].sort());
  // A Set goes by identity, so two keys sharing one object would lower the count.
  expect(new Set(Object.values(SND_PROF)).size).toBe(76);
  expect(Object.keys(TURBO_STOK).sort()).toEqual([...CARSHOP_ALL].sort());
  expect(keysWith('lft')).toHaveLength(56);
  for (const block of ['shp', 'pv', 'clp'] as const) expect(keysWith(block)).toEqual(keysWith('lft'));
  const counts = (['ktm', 'res', 'nail', 'morph', 'm4ek', 'blw', 'rl'] as const).map((block) => keysWith(block).length);
  expect(counts).toEqual([73, 31, 6, 6, 14, 5, 3]);
  expect([BOV_ARAC.supra90, BOV_ARAC.f40]).toEqual([['buyuk', 1], undefined]);
});

test('clones start from their templates before the retune, the late packs after it', () => {
  const { transam77, rs6c8, c63, c8z06, charger70, charger70_bl, fordgt05, viperacr, m3gtr, gnx87, z350 } = SND_PROF;
  expect([transam77.thirdRise, rs6c8.thirdRise]).toEqual([0.1, 0.25]);
  expect(differing(charger70, charger70_bl)).toEqual(['bl', 'blw', 'bov', 'drive', 'idle', 'volume']);
  expect(differing(c63, c8z06)).toContain('mix');
  expect([c63.lft, c63.res, c63.jitter]).toEqual([c8z06.lft, c8z06.res, c8z06.jitter]);
  expect(fordgt05.res).toEqual({ ...c8z06.res, rasp: 1 });
  expect(viperacr.res).toBeNull();
  expect([m3gtr.pop, m3gtr.clp]).toEqual([
    [0, 0.04, 0.25],
    [0.75, 1.2, 0.015, 0.5],
  ]);
  expect([gnx87.red[0], gnx87.cylinders, z350.lft?.[3], z350.pop[0]]).toEqual([5200, 6, 0.5, 0]);
});
