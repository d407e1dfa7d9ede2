/*
 * Renders a short tone burst inside a tunnel on two maps and compares the loudness of its returns.
 * Both cases open a game of their own, drive on until the echo switches on, silence the engine,
 * let two seconds pass and then start the burst, so that the measured windows hold little but the
 * tone and its echo.
 */
import { afterAll, expect, it } from 'vitest';
import { closeGames, openGame } from './bench';
import { driveOn, type MapKey } from './bench/routes';

afterAll(closeGames);

const RATE = 48_000;
const INTO_A_TUNNEL = 'for (S.dist = 0; curModule().echo.hedef(S.dist) < 1; ) S.dist += 10';
const burstInto = (bus: string) => `{
  const tone = oscillator(AC, 'sine', 300);
  chain(tone, gain(AC, 0.05), ${bus});
  play(tone, AC.currentTime + 0.05, AC.currentTime + 0.08);
}`;

it.each<[MapKey, string, number]>([
  ['us3d', 'SFX_BUS', 0.38],
  ['fjord', 'AIRK_HBUS', 0.34],
])('in a tunnel of %s a burst on %s returns every 0.12 s, %d times as loud', async (map, bus, feedback) => {
  const game = await openGame({ sound: true, maps: true });
  await game.eval(`initAudio(); ${driveOn(map, 'day')}; ${INTO_A_TUNNEL}; sfxOut(); airkHornOut(); silenceEngine()`);
  await game.loaded();
  await game.render(2, 'ekoTick(1 / 60)', false);
  await game.eval(burstInto(bus));
  const wave = await game.render(0.6, 'ekoTick(1 / 60)', false);
  const level = (from: number) => Math.hypot(...wave.subarray(from * RATE, (from + 0.06) * RATE));
  // The burst sounds from 0.05 to 0.08 s, so returns 0.12 s apart begin at 0.17, 0.29 and 0.41;
  // the window at 0.23 lies between two of them.
  const [first, second, third] = [0.17, 0.29, 0.41].map(level);
  expect(first).toBeGreaterThan(0.2 * level(0.05));
  expect(second / first).toBeCloseTo(feedback, 1);
  expect(third / second).toBeCloseTo(feedback, 1);
  expect(level(0.23)).toBeLessThan(0.05 * first);
  expect(game.errors).toEqual([]);
  await game.close();
});
