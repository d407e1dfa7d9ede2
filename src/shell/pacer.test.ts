/*
 * Feeds invented times to `frameDue` and to the frame-rate governor, and checks the resulting rate
 * or label.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { fpsLabel, fpsSet, governFrameRate, panelState } from '../graphics/frameRate';
import { bridges } from '../host/bridges';
import { go } from './navigation';
import { frameDue, resetPacer } from './pacer';

beforeEach(resetPacer);

test.each([
  ['menu', '120', 60, 60],
  ['menu', '120', 90, 90],
  ['menu', '120', 120, 60],
  ['menu', '120', 144, 60],
  ['game', '120', 120, 120],
  ['game', '90', 120, 90],
  ['game', '60', 120, 60],
] as const)('%s in mode %s on a display of %i Hz has %i frames a second', (screen, mode, hz, expected) => {
  go(screen);
  fpsSet(mode);
  // Ten seconds of callbacks. In the menu at 120 Hz they come 8.3 ms apart, under the 14.5 ms that
  // a cap of 60 lets through, so every second one is dropped; at 90 Hz, 11.1 ms passes uncut.
  const frames = Array.from({ length: 10 * hz }, (_, n) => frameDue(1000 + (n * 1000) / hz)).filter(Boolean);
  expect(frames.length / 10).toBeCloseTo(expected, 0);
});

test.each([
  ['120|0|60,120', [8.3], '120'],
  ['120|0|60,120', [16.7], '120 → 60'],
  ['120|0|60,120', [14, 14, 8], '120 → 90'],
  ['120|1|60,120', [8.3], '120 → 60'],
])('the governor on the panel %s with frames of %j ms ends at %s', (panel, frames, label) => {
  const disp = vi.fn(() => panel);
  bridges.ZQWIN = { disp };
  go('game');
  fpsSet('120');
  // `n` goes up first, so `now` advances by the very duration that the next call is given.
  for (let n = 0, now = 1; now < 9000; n++, now += frames[n % frames.length])
    governFrameRate(now, frames[n % frames.length]);
  expect([fpsLabel(), panelState().max]).toEqual([label, 120]);
  expect(disp.mock.calls.length).toBeLessThanOrEqual(3);
});
