/*
 * Drives wins, ad answers and server replies through the payment code, then checks the wallet, the
 * claim queue and the daily picks. Before each test the clock is fixed, the career renewed and the
 * first level of sehir won, so 500 coins are in hand and another win of that level is a replay. A
 * mock keeps the ad's callback for the test to call, and server replies are handed straight to the
 * reply functions. Calling loadCareer again shows what has reached storage.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { gunSunucu } from '../../account/serverDay';
import { CLOUD } from '../../account/state';
import * as rewarded from '../../ads/rewarded';
import { wallNow } from '../../core/clock';
import { career, LS } from '../../drive/level';
import { garage } from '../../garage/state';
import { spDailyPickFrom } from '../../rules/dailyPicks';
import { S } from '../../vehicle/state';
import { loadCareer } from '../index';
import { lvlWatchX3 } from '../result/adReward';
import { lvlShownPay } from '../result/cards';
import { DONE, SP_REPLAY_PENDING } from '../state';
import { enter, newCareer, roll, winFirstCityLevel } from '../testKit';
import { SP_RETRO_CAMPAIGN, spRetroReply } from './backPay';
import { spDailyPick, spDailyReply, spDailyUsed } from './daily';
import { markDone } from './progress';
import {
  claimsForSave,
  replayGated,
  spReplayExtraOkSet,
  spReplayLeft,
  spReplayQueue,
  spReplayReply,
  spRx2Set,
} from './replays';

/**
 * The callback of the last ad asked for. It stays set after the ad ends, so a test can answer the
 * same ad twice.
 */
let answerAd: ((finished: boolean) => void) | undefined;
beforeEach(() => {
  vi.spyOn(rewarded, 'adShow').mockImplementation((_, answer) => {
    answerAd = answer;
  });
});

/** Asks for the ad; false when none was shown. */
function watchAd(): boolean {
  // Cleared first, so that a callback left by an earlier ad cannot pass for a new one.
  answerAd = undefined;
  lvlWatchX3();
  return finishAd();
}

function finishAd(): boolean {
  answerAd?.(true);
  return answerAd !== undefined;
}

function firstWin(): void {
  // With the level still in DONE, spSeviyeOde would take the win for a replay and pay nothing at
  // once.
  DONE.sehir.clear();
  winFirstCityLevel();
}

beforeEach(() => {
  // Months count from 0, so this is 23 September. setTimeout is not faked and still runs in real
  // time.
  vi.useFakeTimers({ now: Date.UTC(2026, 8, 23, 9), toFake: ['Date', 'performance'] });
  newCareer();
  winFirstCityLevel();
});
afterEach(() => {
  vi.useRealTimers();
});

describe('a first win', () => {
  it('pays at once, and an ad four times as much again, once', () => {
    expect(garage.MONEY).toBe(500);
    watchAd();
    // Answers the same ad a second time, which must add nothing: 500 paid at once and 4 × 500 from
    // the ad make 2500.
    finishAd();
    expect([garage.MONEY, lvlShownPay(), watchAd()]).toEqual([2500, 2500, false]);
  });

  it('is multiplied by an ad that ends after the next level has begun, and the next is not', () => {
    lvlWatchX3();
    // enter counts levels from 1, while DONE and the claim ids count from 0.
    enter('sehir', 2);
    finishAd();
    finishAd();
    expect([garage.MONEY, LS.x3]).toEqual([2500, 0]);
  });

  it("gains less from the day's later ads, and from the twelfth only after a wait", () => {
    const multiplier = () => {
      firstWin();
      watchAd();
      return LS.x3m;
    };
    expect(Array.from({ length: 12 }, multiplier)).toEqual([5, 5, 5, 5, 5, 3, 3, 3, 3, 3, 2, 0]);
    // setSystemTime moves the date but not performance.now, so ten minutes on the wall clock do
    // not shorten the wait. advanceTimersByTime moves both.
    vi.setSystemTime(wallNow() + 600_000);
    expect(multiplier()).toBe(0);
    vi.advanceTimersByTime(181_000);
    expect(multiplier()).toBe(2);
    vi.advanceTimersByTime(86_400_000);
    expect(multiplier()).toBe(5);
  });
});

describe('a replay', () => {
  const answer = (base: number, mul = 1) =>
    spReplayReply({ replies: [{ id: LS.replayClaim?.id, base, tx: 70, mul }], used: 1, day: gunSunucu() });

  it('becomes a claim, three times a day', () => {
    for (let replay = 0; replay < 4; replay++) winFirstCityLevel();
    // The win in beforeEach was the first, so all four here are replays. Three are queued, the
    // fourth meets the limit, and MONEY stays at 500 because a replay adds nothing locally.
    expect([garage.MONEY, SP_REPLAY_PENDING.length, LS.replayLimit, LS.replayClaim]).toEqual([500, 3, true, null]);
  });

  it('is multiplied by sending its claim again, which does not count twice', () => {
    winFirstCityLevel();
    // While the claim is unanswered, no ad is shown.
    expect(watchAd()).toBe(false);
    answer(200);
    expect([LS.pay, SP_REPLAY_PENDING.length]).toEqual([200, 0]);
    watchAd();
    expect(S.msg, 'the taxi share is not multiplied').toMatch(/\+🪙 800$/);
    // This reply still has a multiplier of 1, so it must not settle the claim that was sent again
    // with 5.
    answer(200);
    expect(SP_REPLAY_PENDING).toMatchObject([{ mul: 5, ack: 1 }]);
    answer(200, 5);
    // 200 × 5 + 70 = 1070, with the taxi share added once. Two replays are left, so sending the
    // claim again used up no second one.
    expect([SP_REPLAY_PENDING.length, spReplayLeft(), lvlShownPay(), garage.MONEY]).toEqual([0, 2, 1070, 500]);
  });

  it('claimed before there was an account belongs to the account that follows, and to no other', () => {
    winFirstCityLevel();
    CLOUD.uid = 'u1';
    loadCareer();
    expect(SP_REPLAY_PENDING).toHaveLength(1);
    CLOUD.uid = 'u2';
    loadCareer();
    expect(SP_REPLAY_PENDING).toHaveLength(0);
  });

  it('of a level that the server does not know yet waits for it', () => {
    spRx2Set(3);
    expect([replayGated('kacak', 14), replayGated('kacak', 15), replayGated('takip', 10)]).toEqual([false, true, true]);
    // The claim is queued at once, but claimsForSave holds it back until spReplayExtraOkSet is
    // called.
    spReplayQueue('yuz2', 0, false, 0);
    expect(claimsForSave()).toEqual([]);
    spReplayExtraOkSet();
    expect(claimsForSave()).toHaveLength(1);
  });
});

describe('the daily challenge', () => {
  it('picks what the server picks', () => {
    // The lists are out of order, repeat 0 and hold 99, which lies past the 60 given for sehir.
    // The ids and their order are pinned, since both sides must draw alike.
    const picks = spDailyPickFrom(
      'u1',
      '2026-09-23',
      { kargo: [3, 0], sehir: [2, 1, 0, 0, 99], egitim: [0] },
      { sehir: 60, kargo: 20, egitim: 13 },
    );
    expect(picks.map(({ id }) => id)).toEqual(['dly_20260923_sehir_2', 'dly_20260923_sehir_0', 'dly_20260923_kargo_0']);
  });

  it("is claimed once, beside the day's replays", () => {
    CLOUD.uid = 'u1';
    spDailyReply({ on: true, day: gunSunucu(), ids: [] });
    winFirstCityLevel();
    // The first claim is not paid yet, so this win gets the same daily id, and the queue must
    // still hold one entry.
    winFirstCityLevel();
    expect(SP_REPLAY_PENDING).toMatchObject([{ id: 'dly_20260923_sehir_0', dly: 1 }]);
    spReplayReply({ replies: [{ id: 'dly_20260923_sehir_0', base: 500, mul: 1, dly: 1 }] });
    expect([spDailyUsed(), spReplayLeft()]).toEqual([1, 3]);
    winFirstCityLevel();
    expect([LS.daily, spReplayLeft()]).toEqual([false, 2]);
  });

  it('stays one when it is won after midnight, and takes nothing from the new day', () => {
    CLOUD.uid = 'u1';
    spDailyReply({ on: true, day: gunSunucu(), ids: [] });
    enter('sehir', 1);
    // 21:01 UTC is already the 24th by the server's day, as the new pick's id shows. The claim
    // keeps the id of the 23rd from LS.pick, and noteDailyPaid ignores it for the new day.
    vi.setSystemTime(Date.UTC(2026, 8, 23, 21, 1));
    S.dist = LS.pd = 1000;
    roll(0);
    expect([SP_REPLAY_PENDING, spReplayLeft()]).toMatchObject([[{ id: 'dly_20260923_sehir_0', dly: 1 }], 3]);
    spReplayReply({ replies: [{ id: 'dly_20260923_sehir_0', base: 500, mul: 1, dly: 1 }] });
    expect([LS.pay, spDailyUsed(), spDailyPick()]).toMatchObject([500, 0, [{ id: 'dly_20260924_sehir_0' }]]);
  });

  it('pays three picks a day, however often first wins draw new ones', () => {
    CLOUD.uid = 'u1';
    const day = gunSunucu();
    for (let idx = 0; idx < 20; idx++) DONE.kargo.add(idx);
    const [first, ...others] = spDailyPick();
    spDailyReply({ on: true, day, ids: [first.id] });
    // Changing the number of wins makes spDailyPick draw again. The paid pick keeps its place,
    // which leaves 3 - 1 = 2 places for the new draw.
    for (let idx = 1; idx < 60; idx++) DONE.sehir.add(idx);
    expect(spDailyPick()).toHaveLength(3);
    expect(spDailyPick()).toEqual(expect.arrayContaining([first]));
    expect(spDailyPick()).not.toEqual(expect.arrayContaining(others));

    const paid = [first, ...others];
    spDailyReply({ on: true, day, ids: paid.map(({ id }) => id) });
    // With three paid, no place is open, so nothing newly drawn may appear.
    expect(spDailyPick()).toEqual(paid);
  });
});

it('levels won under the old economy are claimed until the server acknowledges them', () => {
  // Without these two entries, loadBackPay builds a claim from the levels won so far. The level
  // won next is not added, because the reload finds the stored claim and keeps its list.
  for (const entry of ['zq_econ22', 'zq_spretro22']) localStorage.removeItem(entry);
  loadCareer();
  markDone('sehir', 1);
  loadCareer();
  expect(career.SP_RETRO?.done.sehir).toEqual([0]);
  spRetroReply(SP_RETRO_CAMPAIGN);
  loadCareer();
  expect(career.SP_RETRO).toBeNull();
});

it("shows a replay's taxi share once, whatever an ad multiplies", () => {
  winFirstCityLevel();
  Object.assign(LS, { replay: true, pay: 400, replayTx: 70, x3: 1, x3m: 3 });
  // 400 × 3 + 70 = 1270.
  expect(lvlShownPay()).toBe(1270);
});
