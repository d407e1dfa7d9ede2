/*
 * Pins the start slots, lookups and picture masks of the three courses to worked numbers, then
 * swaps the European route and puts it back. The courses, `stage` and `view` are shared by all the
 * tests here, and `state.bas` keeps what the last call set. Tests whose numbers depend on the
 * start therefore set it first, except those on Japan's lookups, which need it still at 0.
 */
import { describe, expect, it } from 'vitest';
import { EU_COURSE, euRotaKur } from '../europe/route';
import { JP_COURSE } from '../japan/route';
import { view } from '../pictures/draw';
import { EU } from '../state';
import { US_COURSE } from '../usa/route';
import type { Course } from './course';
import { bolumler, stage, visible } from './stage';

describe('the start', () => {
  it('has its slots in every region, and none on Japan', () => {
    expect([US_COURSE, EU_COURSE, JP_COURSE].map(({ PER }) => PER)).toEqual([12_404, 12_464, 8340]);
    expect(US_COURSE.BAS).toEqual([150, 700, 1250, 2100, 3660, 4360, 5272, 6072, 6872, 8532, 9644, 10_444, 11_244]);
    expect(EU_COURSE.BAS).toEqual([150, 700, 1250, 1912, 2512, 3224, 4024, 4824, 5524, 6324, 7684, 9244, 9944, 10_744]);
    expect([JP_COURSE.baslat(7), JP_COURSE.state.bas]).toEqual([-1, 0]);
  });

  // Each row holds a seed, then the start metres in the USA and in Europe. The hash's XOR cuts a
  // seed to 32 whole bits, so 1.9 and 2 ** 32 + 1 both pick the slots of seed 1.
  it.each([
    [0, 5272, 7684],
    [1, 11_244, 4824],
    [1.9, 11_244, 4824],
    [2 ** 32 + 1, 11_244, 4824],
    [12_345, 4360, 700],
  ])('of seed %d is the same on every client', (seed, ...metres) => {
    for (const course of [US_COURSE, EU_COURSE]) course.baslat(seed);
    expect([US_COURSE.state.bas, EU_COURSE.state.bas]).toEqual(metres);
  });

  it('lies within the period, whatever is asked for', () => {
    expect([12_414, -10, Number.NaN].map((metre) => US_COURSE.basAyarla(metre))).toEqual([10, 12_394, 200]);
  });
});

describe('lookups', () => {
  it('answer in run distance, also before the start and in later periods', () => {
    US_COURSE.basAyarla(150);
    expect(US_COURSE.bolum(Number.NaN)).toEqual({ tip: 'sf', a: -150, b: 1650, i: 0 });
    expect([1649.9, 1650, 1650 + 3 * 12_404].map((d) => US_COURSE.sec(d))).toEqual(['sf', 'gg', 'gg']);
    // With the start at 150, the tunnel that closes the previous period runs from -710 to -150:
    // 510 of its 560 m are passed.
    expect(US_COURSE.tunelU(-200)).toBeCloseTo(0.911, 3);
    expect(US_COURSE.yakin(-100, 'tunel')).toMatchObject({ a: -710, b: -150 });
    // Ends are half-open: 5100 is already in the tunnel, at share 0, and 5520 is already out of
    // it.
    expect([5099.9, 5100, 5520, 8139, 8140].map((d) => Math.sign(JP_COURSE.tunelU(d)))).toEqual([-1, 0, -1, 1, -1]);
    expect(JP_COURSE.bolum(8140)).toEqual({ tip: 'kent', a: 8140, b: 9940, i: 0 });
  });

  it('see the regions on both sides of an overpass, and none from within a tunnel', () => {
    const seenAt = (metre: number) => {
      stage.px = 22 * metre;
      bolumler(US_COURSE);
      return visible.spans.slice(0, visible.n).map(({ tip, xa, xb }) => [tip, xa, xb]);
    };
    // From a start at 0, run distance equals route metre.
    US_COURSE.basAyarla(0);
    Object.assign(view, { vL: -40, vR: 1000 });
    // The overpass spans 5060 to 5072, so its 12 m leave a gap of 264 px at 22 px to the metre.
    expect(seenAt(5050)).toEqual([
      ['col', -40, 340],
      ['la', 604, 1000],
    ]);
    expect(seenAt(3100)).toEqual([]);
  });
});

describe('the regions whose pictures are held', () => {
  /** Each set of regions in one period, after the first whole metre at which it holds. */
  function changesOf(course: Course, tight: boolean): string {
    const changes: string[] = [];
    course.state.bas = 0;
    // No mask is -1, so metre 0 is always listed.
    for (let metre = 0, last = -1; metre < course.PER; metre++) {
      const mask = course.gerekli(metre, tight);
      if (mask !== last) changes.push(`${metre} ${course.TIPLER.filter((tip) => mask & course.bitOf(tip)).join('+')}`);
      last = mask;
    }
    return changes.join(', ');
  }

  // Tight masks swap 40 m into a tunnel: Japan's begins at 5100, hence 5140. With room, both
  // regions are held from 4101 to 5259.
  it.each([
    [
      'the USA',
      US_COURSE,
      true,
      '0 sf, 801 sf+gg, 1960 gg, 2940 col, 4101 col+la, 5232 la, 7712 krs, 8713 krs+ny, 9604 ny, 11884 sf',
    ],
    [
      'Japan with room',
      JP_COURSE,
      false,
      '0 kent, 601 kent+kopru, 1760 kopru, 1961 kopru+kir, 2660 kir, 4101 kir+kyoto, 5260 kyoto, 6721 kent+kyoto, 7880 kent',
    ],
    [
      'Japan short of it',
      JP_COURSE,
      true,
      '0 kent, 601 kent+kopru, 1760 kopru, 1961 kopru+kir, 2660 kir, 5140 kyoto, 7760 kent',
    ],
  ])('change along %s', (_, course, tight, changes) => {
    expect(changesOf(course, tight)).toBe(changes);
  });
});

it('takes another route for a while, and tells placement and the pictures of both changes', () => {
  const own = EU.route;
  // Any value but -1 will do, to show that the rebuild resets it.
  EU_COURSE.gsig = 1;
  euRotaKur(Array.from({ length: 9 }, () => ['pld', 1300]));
  expect([EU.route?.period, EU.route?.starts?.slots.length, EU_COURSE.gsig]).toEqual([11_700, 18, -1]);
  expect([EU_COURSE.yakin(0, 'tunel'), EU_COURSE.gerekli(1250, true)]).toEqual([null, 1]);
  euRotaKur();
  expect(EU.route?.sections).toEqual(own?.sections);
  // Equal but not identical: the tables were built anew.
  expect(EU.route?.sections).not.toBe(own?.sections);
});
