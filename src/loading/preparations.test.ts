/*
 * Runs the real preparation steps on a canvas that shows nothing, and checks that the storm clouds
 * baked behind the screen fit the level's own weather. The level and scene are set up first, then
 * frames are played until ML.scenery is set, and the cached clouds are compared with those for the
 * current look.
 */
import { expect, it, vi } from 'vitest';
import { enterMadeUp, newCareer } from '../career/testKit';
import { monoNow } from '../core/clock';
import { ML } from '../drive/loading';
import { weather } from '../drive/weather/state';
import { readScene } from '../render/world/scene';
import { ceilingLook } from '../render/world/sky/sky';
import { GOK2, gok2Hazir } from '../render/world/sky/storm/ceiling';
import { noteFrameBegins, noteFrameEnds } from '../shell/spareTime';
import { shell } from '../shell/state';
import { prepareBehindScreen } from './preparations';

/** A canvas on which everything can be drawn, and nothing shows. */
const surfaceOf = vi.hoisted(() => (width: number, height: number) => {
  const answers = {
    canvas: { width, height },
    createImageData: (w: number, h: number) => ({ data: new Uint8ClampedArray(4 * w * h) }),
    createLinearGradient: () => ({ addColorStop() {} }),
    createRadialGradient: () => ({ addColorStop() {} }),
    getTransform: () => ({ a: 1, b: 0, c: 0, d: 1, e: 0, f: 0 }),
  };
  // A name without an answer above reads as a function that does nothing, so drawing calls pass.
  return new Proxy(answers, { get: (own, name) => Reflect.get(own, name) ?? (() => {}) });
});

vi.mock('../shell/surface', async (load) => ({
  ...(await load<object>()),
  newSurface: surfaceOf,
  anySurface: surfaceOf,
}));

it("prepares the clouds of a level's night, whatever the run has tossed for", () => {
  const ctx = surfaceOf(960, 540);
  Object.assign(shell, { ctx, cv: ctx.canvas, SCREEN: 'game' });
  newCareer();
  enterMadeUp({ rain: true, night: true });
  // This contradicts the level entered above, which has night set.
  weather.NIGHT = false;
  readScene('hi');

  vi.useFakeTimers();
  ML.t0 = monoNow();
  prepareBehindScreen();
  for (let frame = 0; frame < 200 && !ML.scenery; frame++) {
    noteFrameBegins();
    noteFrameEnds();
    vi.advanceTimersByTime(16);
  }
  vi.useRealTimers();
  const prepared = GOK2.cache;
  // ML.scenery is also set when its step was given up, so the loop's end alone proves no clouds.
  expect(prepared).not.toBeNull();
  expect(gok2Hazir(ceilingLook())).toBe(prepared);
});
