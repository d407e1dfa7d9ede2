/*
 * Checks three helpers for pictures that are kept and reused while the view leans. A stored lean
 * may differ from the true angle only by what shows as about a pixel at the picture's edge;
 * repainting is spread over frames, one keeper at a time; and a sloped copy must cover its columns
 * without gap or overlap. The turn-taking test moves the shared shell.last on by hand, since that
 * is what tells one frame from the next.
 */
import { expect, test } from 'vitest';
import { rehearseOnce } from '../shell/rehearse';
import { shell } from '../shell/state';
import { copyLeaning, isItsTurn, keepsLean, leanOf, leanStep } from './lean';

test('a kept lean is exact on the level, and else a pixel off at most where a picture ends', () => {
  expect(leanOf(1.6, 0, 7, leanStep(95))).toBe(0);
  for (let id = 0; id < 40; id++) {
    for (let angle = -0.14; angle < 0.14; angle += 0.013) {
      const [a, b] = [1.6 * Math.cos(angle), 1.6 * Math.sin(angle)];
      expect(keepsLean(a, b)).toBe(true);
      for (const reach of [40, 95]) {
        // An error in angle shows as error times reach: at 95 it may be about 0.012 radians, at 40
        // more than twice that.
        const off = Math.abs(leanOf(a, b, id, leanStep(reach)) - angle);
        expect(off * reach).toBeLessThan(1.13);
      }
    }
  }
  // A lean of some 29 degrees and a picture turned right round are both refused.
  expect(keepsLean(0.9, 0.5)).toBe(false);
  expect(keepsLean(-1, 0)).toBe(false);
});

test('of all that waits to be painted anew, each frame renews one, and none is left out', () => {
  const renewed: string[] = [];
  const ask = (...keepers: string[]) => {
    shell.last++;
    renewed.push(keepers.filter(isItsTurn).join());
  };
  for (let frame = 0; frame < 6; frame++) ask('wall', 'road', 'beam');
  expect(renewed).toEqual(['wall', 'road', 'beam', 'wall', 'road', 'beam']);
  // What has gone out of view costs a frame at most.
  ask('beam');
  // The first of these two calls may still be lost on a keeper that no longer asks, so only the
  // second one's result is checked.
  ask('beam');
  expect(renewed.at(-1)).toBe('beam');
  // Behind the loading screen nothing needs to wait.
  rehearseOnce(() => ask('wall', 'road', 'beam'), 1000);
  expect(renewed.at(-1)).toBe('wall,road,beam');
});

test.each([0, 0.0004, 0.03, -0.11])(
  'a picture copied at a slope of %d has all its columns, each within a pixel of its place',
  (slope) => {
    const x = 130.4;
    const width = 640;
    const tops = new Map<number, number>();
    const note = (from: number, to: number, top: number) => {
      for (let column = from; column < to; column++) {
        // A column drawn twice fails here; one left out fails in the comparison of the keys, which
        // also demands order from left to right.
        expect(tops.has(column)).toBe(false);
        tops.set(column, top);
      }
    };
    const clip = { from: 0, to: 0 };
    const surface = Object.assign(Object.create(null), {
      canvas: { height: 200 },
      ...Object.fromEntries(['save', 'restore', 'beginPath', 'clip'].map((name) => [name, () => {}])),
      rect: (left: number, _top: number, w: number) => Object.assign(clip, { from: left, to: left + w }),
      // With two numbers the whole picture is drawn, and only the last clip rectangle tells which
      // columns show. With eight, the target's left, top and width are at 4, 5 and 6.
      drawImage(_: unknown, ...place: number[]) {
        if (place.length === 2) note(clip.from, clip.to, place[1]);
        else note(place[4], place[4] + place[6], place[5]);
      },
    });
    copyLeaning(surface, { cv: Object.create(null), x, h: 100 }, 40, width - 40, 7, 50, slope);
    expect([...tops.keys()]).toEqual(Array.from({ length: width - 40 }, (_, i) => 47 + i));
    // The height is measured at the column's centre, and the line passes through 50 at 7 + x. For
    // a slope of 0.03, column 47 lies 89.9 left of that, so its top should be near 47.3.
    for (const [column, top] of tops) expect(Math.abs(top - (50 + slope * (column + 0.5 - 7 - x)))).toBeLessThan(1.01);
  },
);
