/*
 * Feeds gfxOtoTick made-up frames of 45 ms, slow by the menu's limit of 40, then reads the pending
 * advice and the stored record.
 */
import { expect, test } from 'vitest';
import { GAME_VC } from '../rules/build';
import { BOOT, GFXW, shell } from '../shell/state';
import { lsGet } from '../shell/storage';
import { OG } from './ladder';
import { gfxOtoTick } from './slowness';

test('a new version is judged once, after its first minute, and a slow one earns the advice on graphics', () => {
  Object.assign(shell, { SCREEN: 'menu', GQUAL: 'mid' });
  Object.assign(BOOT, { t0: 0, img: 1, imgN: 1 });
  OG.man = true;
  const play = (from: number, seconds: number, frameMs: number) => {
    for (let now = from; now < from + 1000 * seconds; now += frameMs) gfxOtoTick(now, frameMs);
    return [GFXW.pending, lsGet('zq_gfxauto')];
  };
  // The last of these frames comes before 59 000 ms, short of the 60 000 required since the
  // launch, so none is counted.
  expect(play(1000, 58, 45)).toEqual([false, null]);
  expect(play(61_000, 16, 45)).toEqual([true, JSON.stringify({ vc: GAME_VC, q: 'mid', y: 100 })]);
  GFXW.pending = false;
  expect(play(90_000, 30, 45)[0]).toBe(false);
});
