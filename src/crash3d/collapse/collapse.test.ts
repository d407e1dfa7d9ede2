/*
 * Drops the tower and the fuel station from their real mesh files and checks the course of each
 * fall and its end. `advanceFall` keeps its state in the record's `k3`, so a second `fallFor` with
 * the same record carries the fall on, while a new record starts from standing.
 */
import { readFileSync } from 'node:fs';
import { expect, it, test } from 'vitest';
import { parseJson } from '../../core/json';
import { CANOPY_FALL, ykbH, ykbSabit } from './canopy';
import { advanceFall, type Collapse, type Fall, type FallingStructure } from './fall';
import { COLLAPSE_FILES } from './files';
import { isCollapseMesh } from './format';
import { yk3MinY } from './rigid';
import { TOWER_FALL, yk3ThI } from './tower';

function meshOf(file: string) {
  const mesh = parseJson(readFileSync(`public/assets/${file}`, 'utf8'));
  if (!isCollapseMesh(mesh)) throw new Error(file);
  return mesh;
}
const TOWER = meshOf(COLLAPSE_FILES.tower);
const CANOPY = meshOf(COLLAPSE_FILES.canopy);

/**
 * The `id` goes into the seed of the random numbers: equal ids fall alike, and others differ. The
 * impact comes at 0.7 s.
 */
const standing = (id = 1): FallingStructure => ({ id, st: 'bekle', zT: 0, tF: 1, tI: 0.7 });

/** Lets it fall for so many seconds, frame by frame. */
function fallFor(fall: Fall, y: FallingStructure, seconds: number, mesh = TOWER, lo = false): Collapse {
  y.st = 'tetik';
  // Small frames matter: a part gets at most 48 steps of 1/90 s per call, about 0.53 s, and a
  // single long jump would drop the rest of its motion.
  for (let frame = Math.round(seconds * 60); frame > 0; frame--) {
    y.zT += 1 / 60;
    advanceFall(fall, y, mesh, lo);
  }
  return advanceFall(fall, y, mesh, lo);
}
const places = ({ B }: Collapse) => B.map(({ c }) => [...c].map((metres) => Number(metres.toFixed(6))));

test.each([
  ['tower', TOWER_FALL, TOWER],
  ['fuel station', CANOPY_FALL, CANOPY],
])('the %s falls the same way every time, and comes to rest on the road', (_, fall, mesh) => {
  for (const lo of [false, true]) {
    const [first, second, other] = [standing(), standing(), standing(2)].map((y) => fallFor(fall, y, 9, mesh, lo));
    expect(places(second)).toEqual(places(first));
    expect(places(other)).not.toEqual(places(first));
    for (const b of first.B) {
      // Nine seconds leave the parts 8.3 s after the impact to fall asleep; those that stay are
      // never simulated.
      expect(b.uyku || ykbSabit(b.p)).toBe(true);
      expect(yk3MinY(b)).toBeGreaterThan(-0.01);
      expect(b.c[2]).toBeLessThan(13.1);
    }
  }
});

it('tips over its legs, of which the front ones break at once, and bursts on the road', () => {
  const lean = yk3ThI(TOWER.P);
  expect(lean).toBeGreaterThan(0.9);
  expect(lean).toBeLessThan(1.5);
  const y = standing();
  const falling = fallFor(TOWER_FALL, y, 0.5);
  expect(falling.faz).toBe(1);
  for (const b of falling.B) expect(b.ser).toBe(b.p.tip === 'kafesAOn');
  const roof = falling.B.find(({ p }) => p.tip === 'cati');
  expect(roof?.c[2]).toBeGreaterThan(5);
  // The same record goes on to 0.75 s, past the impact at 0.7 s, so every part is released.
  expect(fallFor(TOWER_FALL, y, 0.25).B.every(({ ser }) => ser)).toBe(true);
});

it('stands while the player is under it, and starts again from there', () => {
  const y = standing();
  const free = places(fallFor(TOWER_FALL, y, 0.8));
  // While `bek` is set the time reads −1, which makes `advanceFall` build a new standing state.
  // That also resets the random numbers, so the next fall repeats the first one exactly.
  Object.assign(y, { bek: 1, zT: 0 });
  expect(advanceFall(TOWER_FALL, y, TOWER, false).faz).toBe(0);
  y.bek = 0;
  expect(places(fallFor(TOWER_FALL, y, 0.8))).toEqual(free);
});

it('waits for the moment of a timed fall', () => {
  // The fall begins at 0.3 s: the first call stops at 0.25 s, the second at 0.35 s, still before
  // the impact.
  const y = { ...standing(), zam: 1, gs: 0.3 };
  expect(fallFor(TOWER_FALL, y, 0.25).faz).toBe(0);
  expect(fallFor(TOWER_FALL, y, 0.1).faz).toBe(1);
});

test('the roof drops by its clearance and slides onto the road, and shop and ground stay', () => {
  // The impact lies a hair after the last frame, so the roof is posed at a share of about 0.9999
  // but not yet thrown. Its pitch is back near zero by then, which gives all roof parts nearly the
  // same shift.
  const K = fallFor(CANOPY_FALL, { ...standing(), tI: 0.7001 }, 0.7, CANOPY);
  expect(ykbH(CANOPY.P).h).toBeCloseTo(4.65, 1);
  for (const { c, p } of K.B) {
    if (p.tip === 'cati')
      expect([c[1] - p.c[1], c[2] - p.c[2]]).toEqual([expect.closeTo(-4.65, 0), expect.closeTo(12.1, 1)]);
    if (ykbSabit(p)) expect([...c]).toEqual([...p.c]);
  }
});
