/*
 * Covers what can still happen once a level is won: sharing it, preparing an interstitial, coming
 * back from an ad, and the engine dying behind the result card. Each test begins on a freshly won
 * first city level. The ad cases depend on the screen and level which that win leaves behind.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { AD_RET } from '../../account/ads';
import { adRetCancel, adRetOnHidden, adRetRun, adRetSample } from '../../ads/adReturn';
import { adIntIstek, SP_AD } from '../../ads/cadence';
import { showOverCard } from '../../drive/cardMessage';
import { career, clearLevel } from '../../drive/level';
import { bridges } from '../../host/bridges';
import { stall, stallStep } from '../../physics/ignition';
import { go } from '../../shell/navigation';
import { shell } from '../../shell/state';
import { S } from '../../vehicle/state';
import { newCareer, winFirstCityLevel } from '../testKit';
import { shareResult } from './share';

beforeEach(() => {
  newCareer();
  winFirstCityLevel();
});

it('shares the result', () => {
  const share = vi.fn();
  bridges.ZQSHARE = { share };
  shareResult();
  expect(share.mock.calls).toEqual([
    [expect.stringContaining('ŞEHİR SÜRÜŞÜ 1. bölüm "İlk Kırmızı" tamam! Rütbe A · +🪙500 · ')],
  ]);
});

it('wants an interstitial prepared from the second win of four, and only where one may show', () => {
  const wanted = (wins: number) => {
    SP_AD.n = wins;
    return adIntIstek();
  };
  expect([1, 2, 3, 4].map(wanted)).toEqual([false, true, true, false]);
  // Three wins wanted an ad a moment ago, so the screen alone makes the difference.
  go('garage');
  expect(wanted(3)).toBe(false);
});

it.each<[string, () => void, number]>([
  ['goes on', () => {}, 1],
  ['stays away from a player who has left the level', clearLevel, 0],
  ['waits while the ad hides the game', adRetOnHidden, 0],
  ['does nothing once it is cancelled', adRetCancel, 0],
])('the return from an ad %s', (_, meanwhile, calls) => {
  // Fake timers must be in place before `adRetSample` starts waiting.
  vi.useFakeTimers();
  adRetCancel();
  const fn = vi.fn();
  const { seq } = AD_RET;
  // The context records where the player was when the ad began; `clearLevel` then makes it differ
  // from the present.
  Object.assign(AD_RET, {
    on: true,
    fn,
    context: { screen: shell.SCREEN, level: career.LEVEL, key: JSON.stringify(career.LEVEL) },
  });
  adRetSample(seq, () => adRetRun(seq));
  meanwhile();
  vi.advanceTimersByTime(1500);
  // Real timers return before the assertion, so a failure does not leave later tests on fake ones.
  vi.useRealTimers();
  expect(fn).toHaveBeenCalledTimes(calls);
});

it.each<[string, () => void]>([
  ['stalls', stall],
  [
    'dies of a broken piston',
    () => {
      Object.assign(S, { pistonBroken: true, gas: 0, rpm: 600 });
      stallStep();
      // The flag is cleared by hand so that the broken piston does not outlast this case.
      S.pistonBroken = false;
    },
  ],
])('leaves the bill on the card when the engine %s behind it', (_, letGo) => {
  showOverCard('Yolcu indi', '#fff', 3);
  letGo();
  // `running` proves that the engine really died, so the unchanged message is not just the result
  // of nothing happening.
  expect([S.running, S.msg]).toEqual([false, 'Yolcu indi']);
});
