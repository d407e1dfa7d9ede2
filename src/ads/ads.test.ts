/*
 * Drives the ad code through a fake bridge and page, moving time by hand so that each wait is
 * checked to the millisecond. The bridge notes each load, show or cancel in `calls`; what the
 * network would report goes in through `takeAdResult` or `takeAdEvent`. The modules keep their
 * state between tests, so shared flags are put back before each one.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { AD_RET, ADPREP, ADREW, ADS, adCdKalan } from '../account/ads';
import { fixWatchAd } from '../career/repair';
import { launchPlayer } from '../garage/launch.fixture';
import { garage, NITROD } from '../garage/state';
import { bridges } from '../host/bridges';
import { go } from '../shell/navigation';
import { TOAST } from '../shell/toast';
import { adRewDemandTick } from '../shop/ads/demand';
import { S } from '../vehicle/state';
import { adRetCancel, adRetOnHidden } from './adReturn';
import { SP_AD, spAdSampSay, spAdSay } from './cadence';
import { watchFingers } from './fingers';
import { GHAD, ghostAdGate } from './ghostRaces';
import { adRetOnVisible, spAdGosterThen, takeAdEvent } from './levelBreak';
import { adShow, takeAdResult } from './rewarded';

const page = Object.assign(new EventTarget(), { hidden: false });
const pass = (ms: number) => vi.advanceTimersByTime(ms);
const answer = vi.fn();
let loaded = true;
let calls: string[] = [];

beforeEach(() => {
  launchPlayer(0);
  vi.stubGlobal('document', page);
  // `calls` is looked up when the bridge is used, so a test may replace the array and still see
  // later calls.
  const noted = (name: string) => () => void calls.push(name);
  bridges.ZQADS = {
    ready: () => true,
    rewardedReady: () => loaded,
    prepareRewarded: noted('prepare'),
    prepareInterstitial: noted('load'),
    showRewarded: noted('show'),
    showInterstitial: noted('interstitial'),
    showInterstitialV2: noted('interstitial'),
    cancelPrepare: noted('cancel'),
  };
  [loaded, calls, page.hidden, ADS.busy, ADPREP.rewT] = [true, [], false, false, 0];
  Object.assign(ADREW, { open: false, acT: 0, basarisiz: 0, sogUntil: 0 });
  Object.assign(SP_AD, { n: 0, c: 0, bekle: false });
  answer.mockClear();
});
afterEach(() => vi.unstubAllGlobals());

describe('a rewarded ad', () => {
  test('that is ready after 2.9 s shows at 3 s, and pays once', () => {
    loaded = false;
    adShow('x3', answer);
    pass(2900);
    loaded = true;
    takeAdResult('x3', true);
    pass(99);
    expect(calls).toEqual(['prepare']);
    pass(1);
    expect([calls.at(-1), TOAST.ttl]).toEqual(['show', 0]);
    // Another ad's tag is ignored, the first matching one pays, and the repeat finds nothing left
    // to pay.
    for (const tag of ['nos', 'x3', 'x3']) takeAdResult(tag, true);
    expect(answer.mock.calls).toEqual([[true, undefined, '']]);
  });

  test.each([
    ['never loads', () => {}, 6000],
    ['is left behind', () => go('menu'), 300],
  ])('that %s is refused once, whatever is tapped meanwhile', (_, act, ms) => {
    loaded = false;
    adShow('x3', answer);
    act();
    pass(ms - 1);
    adShow('x3', answer);
    expect(answer).not.toHaveBeenCalled();
    pass(1);
    expect([answer.mock.calls, ADS.busy, adCdKalan()]).toEqual([[[false, 'noad']], false, 0]);
  });

  test('holds back the next for 90 s, nitro apart, and no longer when the clock is set back', () => {
    adShow('x3', answer);
    takeAdResult('x3', true);
    adShow('fix', answer);
    expect([answer.mock.lastCall, adCdKalan('nos')]).toEqual([[false, 'cd'], 0]);
    vi.setSystemTime(Date.now() - 86_400_000);
    // With the clock a day back, plain subtraction would leave a day plus 90 s to wait; the rest
    // is held to 90 s.
    expect(adCdKalan()).toBe(90_000);
    pass(90_000);
    expect(adCdKalan()).toBe(0);
  });

  test('whose answer never comes holds up a repair for 90 s, not for good', () => {
    S.dmg = 0.3;
    adShow('nos', answer);
    const repair = () => {
      calls = [];
      fixWatchAd();
      return calls.includes('show');
    };
    pass(89_000);
    expect(repair()).toBe(false);
    pass(1000);
    expect(repair()).toBe(true);
  });

  test('is no longer asked for during 2 minutes, then 5, when none comes', () => {
    const preparedAt: number[] = [];
    [loaded, NITROD.left] = [false, 0];
    go('market');
    for (let second = 1; second < 560; second++) {
      pass(1000);
      adRewDemandTick();
      if (calls.splice(0).includes('prepare')) preparedAt.push(second);
    }
    // The gaps are 181 s and 361 s: the pauses of 120 s and 300 s, each with 61 s on top.
    expect(preparedAt).toEqual([1, 182, 543]);
  });
});

describe('interstitials', () => {
  test.each([
    ['wins', () => spAdSay('sehir'), [4, 8]],
    ['results of a championship', () => spAdSampSay('yuz2'), [3, 6]],
    ['lessons', () => spAdSay('egitim'), []],
  ])('come after so many %s, and never with no-ads', (_, count, expected) => {
    const due = () =>
      [1, 2, 3, 4, 5, 6, 7, 8].filter(() => {
        // The flag stays up until an ad takes it, so it is lowered before each count to show which
        // counts raise it.
        SP_AD.bekle = false;
        count();
        return SP_AD.bekle;
      });
    expect(due()).toEqual(expected);
    garage.NOADS = true;
    expect(due()).toEqual([]);
  });

  test('come with every third ghost race of a day', () => {
    // The old day must take `m` from 2 back to 0, so the races count 1, 2, 3 and the third shows;
    // otherwise the first would.
    Object.assign(GHAD, { day: '2000-01-01', m: 2 });
    for (let race = 0; race < 4; race++) ghostAdGate();
    expect(calls).toEqual(['load', 'load', 'interstitial', 'load']);
  });

  // The number goes in as text, as the bridge was given it, and is read late because starting the
  // break raises `seq`.
  const tell = (event: string) => takeAdEvent(String(AD_RET.seq), event);
  const comeBack = () => {
    adRetOnHidden();
    adRetOnVisible();
  };
  // The last column is the delay in ms, null for no start. Closing leads to a 1000 ms wait and
  // five samples 300 ms apart, 2500 in all; an ad that still shows has stopped the timers, so
  // nothing starts.
  test.each([
    ['there is none', () => tell('noad'), 0],
    ['it has closed and the frame rate is measured', () => ['shown', 'closed'].forEach(tell), 2500],
    ['it never says that it has closed', comeBack, 60_000],
    ['it still shows', () => tell('shown'), null],
    ['the player has gone back', adRetCancel, null],
  ])('the next level, when %s', (_, act, after) => {
    const began = Date.now();
    let startedAfter: number | null = null;
    SP_AD.bekle = true;
    spAdGosterThen(() => (startedAfter = Date.now() - began));
    act();
    // This goes well past the longest wait of 60 s, so null means that no timer started the level
    // late.
    pass(200_000);
    expect(startedAfter).toBe(after);
  });
});

test('no ad opens under a finger', () => {
  watchFingers();
  page.dispatchEvent(new Event('pointerdown'));
  adShow('nos', answer);
  pass(8000);
  expect([calls, answer.mock.calls]).toEqual([[], [[false, 'parmak', '']]]);
  adShow('nos', answer);
  // Lifting the finger begins 400 ms of silence; looks come every 40 ms, so one falls exactly on
  // its end.
  page.dispatchEvent(new Event('pointerup'));
  pass(399);
  expect(calls).toEqual([]);
  pass(1);
  expect(calls).toEqual(['show']);
});
