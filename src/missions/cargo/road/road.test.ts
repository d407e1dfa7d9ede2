import { afterAll, beforeAll, expect, it, test } from 'vitest';
import { maps } from '../../../drive/maps/state';
import { loadGame } from '../../../load';
import { loadMapCode } from '../../../maps/code';
import { EU_COURSE, euRotaKur } from '../../../maps/europe/route';
import { KU, kuYeni } from '../state';
import type { Difficulty } from '../types';
import { kuKoridorBul } from './corridor';
import { kuYuvaSec, kuYuvaX } from './start';

beforeAll(async () => {
  loadGame();
  await loadMapCode();
  kuYeni();
});
afterAll(() => euRotaKur());

/** A road on the Europe map whose only tunnel begins `ahead` metres from the start. */
function tunnelAt(ahead: number): void {
  maps.CUR_MAP = maps.EU3D_IDX;
  euRotaKur([
    ['pld', ahead],
    ['tunel', 500],
    ['pld', 90_000],
  ]);
  EU_COURSE.basAyarla(0);
}

test.each([
  [0, 2350, 0, { bas: 0, E: 2350, tip: 'tunel', sanal: false, kisa: false }],
  [0, 2349, 9.9, { neden: 'yakin' }],
  [0, 2349, 10, { E: 2349, kisa: true }],
  [0, 1699, 99, { neden: 'yakin' }],
  [0, 3001, 9.9, { neden: 'uzak' }],
  [0, 3001, 10, { E: 2600, tip: 'tepe', sanal: true }],
  [2100, 2000, 99, { neden: 'icinde' }],
  [2560, 2000, 99, { neden: 'icinde' }],
])('from %i m, with a tunnel at %i m and after %f s, the search finds %o', (from, ahead, waited, found) => {
  tunnelAt(ahead);
  expect(kuKoridorBul(from, waited)).toMatchObject(found);
});

test.each<[Difficulty, Difficulty, number]>([
  ['kolay', 'kolay', 5800],
  ['zor', 'kolay', 5200],
  ['kolay', 'zor', 4000],
])('on a road without obstacles, escape %s and mountain %s, it is %i m long', (zor, mz, length) => {
  maps.CUR_MAP = 0;
  Object.assign(KU, { zor, mz });
  expect(kuKoridorBul(100, 0)).toMatchObject({ bas: 100, E: 100 + length, sanal: true });
  Object.assign(KU, { zor: null, mz: 'kolay' });
});

it('starts the car right before the longest corridor', () => {
  tunnelAt(9000);
  const start = kuYuvaSec() ?? Number.NaN;
  // The search begins 90 m behind the car.
  expect([start, kuYuvaX(start)]).toEqual([9000 - 3000 + 90 - 350, 350]);
});
