/*
 * Runs the two coinless repairs against a faked ad and a stubbed `fetch`. Each case starts from
 * the same signed-in account with 5 gems and a hatch at damage 0.3. Gem cases choose the server's
 * answer before calling `fixWithGem`, and the ids gathered from its requests show whether a second
 * attempt repeated the first or began a new one.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { CLOUD, GEMS } from '../account/state';
import * as rewarded from '../ads/rewarded';
import { fieldsOf } from '../core/json';
import { ONB } from '../firstrun/state';
import { saveDmg } from '../garage/damageStore';
import { lendCar, returnCar } from '../garage/loan';
import { DMGS, FIXAD } from '../garage/state';
import { setBalance } from '../garage/wallet';
import { finishDeal, getS } from '../shell/storage';
import { S, vehicle } from '../vehicle/state';
import { fixAdLeft, fixGemIsaret, fixWatchAd, fixWithGem } from './repair';
import { newCareer } from './testKit';

const requestIds: string[] = [];

/** The server's next answers; null is a network failure. */
function serverAnswers(answer: object | null, status = 200): void {
  vi.stubGlobal('fetch', async (url: string, { body }: { body: string }) => {
    if (url.includes('/gemspend')) requestIds.push(JSON.parse(body).rid);
    if (!answer) throw new Error('offline');
    return new Response(JSON.stringify(answer), { status });
  });
}

beforeEach(() => {
  newCareer();
  Object.assign(CLOUD, { uid: 'u1', token: 't' });
  Object.assign(S, { dmg: 0.3, pistonBroken: false });
  vehicle.CAR = 'hatch';
  GEMS.bal = 5;
  requestIds.length = 0;
});
afterEach(() => {
  vi.unstubAllGlobals();
});

it('repairs by ad fifteen times a day, and counts only ads watched to the end', () => {
  let finished = false;
  vi.spyOn(rewarded, 'adShow').mockImplementation((_, answer) => answer(finished, 'skip'));
  // The damage is set anew each time, because `fixWatchAd` returns at once when there is nothing
  // to repair.
  const repaired = () => {
    S.dmg = 0.3;
    fixWatchAd();
    return S.dmg === 0;
  };
  expect([repaired(), fixAdLeft()]).toEqual([false, 15]);
  finished = true;
  expect(Array.from({ length: 17 }, repaired).filter(Boolean)).toHaveLength(15);
  // A stale day makes `fixAdLeft` reset the used-up count, so the next ad pays again.
  FIXAD.day = '2000-01-01';
  expect(repaired()).toBe(true);
});

// Both conditions of `stranded` are tested at their edges: at damage 1 the repair costs 3000, so
// 2999 coins fall short and 3000 do not; with no coins, 0.9 counts as ruined and 0.8 does not.
it.each([
  [2999, 1, true],
  [3000, 1, false],
  [0, 0.9, true],
  [0, 0.8, false],
])('with no ad to show, %i coins and damage %d, the repair is given: %s', (coins, dmg, given) => {
  vi.spyOn(rewarded, 'adShow').mockImplementation((_, answer) => answer(false, 'noad'));
  setBalance(coins);
  Object.assign(S, { dmg, blockCracked: dmg === 1 });
  fixWatchAd();
  expect(S.dmg === 0).toBe(given);
  // A refused repair leaves the crack set, since only `fixApply` clears it.
  S.blockCracked = false;
});

describe('a gem repair', () => {
  it('that went unanswered is repeated under its id, even without the gems', async () => {
    serverAnswers(null);
    await fixWithGem();
    // With no gems left, the second call gets through only because the stored mark has the same
    // tier, which skips the balance check.
    GEMS.bal = 0;
    serverAnswers({ ok: true, already: true, gems: 4 });
    await fixWithGem();
    expect(requestIds).toEqual([requestIds[0], requestIds[0]]);
    expect([S.dmg, GEMS.bal, fixGemIsaret('hatch')]).toEqual([0, 4, null]);
  });

  it('is stored, or can be repeated, when the game is killed between any two writes', async () => {
    const stored: unknown[] = [];
    for (let writes = 0; writes < 8; writes++) {
      Object.assign(S, { dmg: 0.3 });
      saveDmg();
      serverAnswers({ ok: true });
      // The mark is stored before the first await, so the spies installed below limit only what
      // follows the answer.
      const answered = fixWithGem();
      let left = writes;
      const setItem = localStorage.setItem.bind(localStorage);
      const removeItem = localStorage.removeItem.bind(localStorage);
      // Once the allowance is spent, writes are dropped silently, as if the process had died
      // there.
      vi.spyOn(localStorage, 'setItem').mockImplementation((key, text) => void (left-- > 0 && setItem(key, text)));
      vi.spyOn(localStorage, 'removeItem').mockImplementation((key) => void (left-- > 0 && removeItem(key)));
      await answered;
      // Storage must work again before `finishDeal` completes what was left half stored.
      vi.restoreAllMocks();
      finishDeal();
      stored.push([fixGemIsaret('hatch') !== null, fieldsOf(fieldsOf(getS('zq_dmgs')).hatch).d]);
    }
    // With no write let through, the mark and the damage both remain, so the repair can be
    // repeated; from one write on, `finishDeal` brings both to their final state.
    expect(stored).toEqual([[true, 0.3], ...Array(7).fill([false, 0])]);
  });

  // A 409 deletes the mark, while after a 500 it stays but no longer matches, by its tier or by
  // its account.
  it.each<[string, number, () => void]>([
    ['the server has refused the id', 409, () => {}],
    ['the damage has grown', 500, () => Object.assign(S, { pistonBroken: true })],
    ['the account has changed', 500, () => Object.assign(CLOUD, { uid: 'u2' })],
  ])('takes a new id when %s', async (_, status, meanwhile) => {
    serverAnswers({ error: 'no' }, status);
    await fixWithGem();
    meanwhile();
    await fixWithGem();
    expect([new Set(requestIds).size, S.dmg]).toEqual([2, 0.3]);
  });

  it('mends the car that it was asked for', async () => {
    DMGS.hatch = { d: 0.3, p: 0, b: 0 };
    serverAnswers({ ok: true });
    const answered = fixWithGem();
    // The switch comes while the request is pending, so the repair must clear the hatch's stored
    // damage and leave the current car's 0.3 alone.
    vehicle.CAR = 'honda';
    await answered;
    expect([DMGS.hatch, S.dmg]).toEqual([undefined, 0.3]);
  });

  // Here the car key still matches the current car, so only `onLoan` steers the repair to the
  // stored damage.
  it.each<[string, () => void, () => void]>([
    ['a lesson', () => Object.assign(ONB, { on: true }), () => Object.assign(ONB, { on: false })],
    ['a mission', () => lendCar('hatch'), returnCar],
  ])('reaches the own car although %s lends another of the same model', async (_, begin, end) => {
    DMGS.hatch = { d: 0.3, p: 0, b: 0 };
    serverAnswers({ ok: true });
    const answered = fixWithGem();
    begin();
    await answered;
    // The loan ends before the assertion, so a failure cannot carry it into the next case.
    end();
    expect(DMGS.hatch).toBeUndefined();
  });
});
