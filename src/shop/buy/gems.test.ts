/*
 * Plays gem purchases from the dialog to the stored result, against scripted server replies. A
 * payment stays in flight until `settle`, so whatever a test does before that happens between
 * request and answer. The checks cover coins, gems, owned and fitted levels and the marks left for
 * a retry; a relaunch in between shows that the result was stored, not just held in memory.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { GEMS } from '../../account/state';
import { setCar } from '../../garage/activeCar';
import { airkOwned } from '../../garage/air/ownership';
import { GFX } from '../../garage/feedback';
import { ownsCar } from '../../garage/keys';
import { answer, launchPlayer, relaunch, serverReplies, settle } from '../../garage/launch.fixture';
import { upgradePart } from '../../garage/levels';
import { storedLevels } from '../../garage/record';
import { garage, NEON, UOWN } from '../../garage/state';
import { earnCoins } from '../../garage/wallet';
import { NEON_PRICE } from '../../rules/prices';
import { go } from '../../shell/navigation';
import { shell } from '../../shell/state';
import { BODY, GAR_ALL } from '../../vehicle/fitted';
import { UPG, vehicle } from '../../vehicle/state';
import { airkTeslim } from './airDelivery';
import { gemTeslimParca } from './gemDelivery';
import { gemBuyItem } from './gemItems';
import { gemBekOku, gemBekYaz, SHARE_OPEN } from './gemMarks';
import { buyNeon, upgAct } from './parts';

/**
 * Has the form `gemBekAnahtar` builds: account, kind, car, part and level.
 */
const MARK = 'u1|upg:hatch:motor:1';
const motor = upgradePart('motor')!;

beforeEach(() => launchPlayer(200, { zq_gems: 5 }));

/**
 * The 200 coins fall short of the stage's price, so the gem button offers them all and asks gems
 * for the rest.
 */
function payStageWithGems(): void {
  upgAct(motor);
  answer('gem');
}

test('gems complete a price, and never more coins are taken than were offered', async () => {
  // The reply claims 9999 coins, but the share is clamped to the 200 offered. The 50 earned in
  // flight therefore remain.
  const requests = serverReplies({ ok: true, gems: 4, coin: 9999 });
  payStageWithGems();
  earnCoins(50);
  await settle();
  expect(requests).toEqual([{ kind: 'upg', id: 'motor', lvl: 1, coin: 200, car: 'hatch', need: 1 }]);
  relaunch();
  expect([garage.MONEY, GEMS.bal, UPG.motor, gemBekOku()]).toEqual([50, 4, 1, {}]);
});

test('after a lost reply the purchase is completed without new gems', async () => {
  serverReplies(null, { ok: true, already: true, coins: 200, gems: 0 });
  payStageWithGems();
  await settle();
  expect([garage.MONEY, UPG.motor, Object.keys(gemBekOku())]).toEqual([200, 0, [MARK]]);
  // Even with no gems left the retry reaches the server, because the mark of the first attempt
  // skips the balance check.
  GEMS.bal = 0;
  payStageWithGems();
  await settle();
  expect([garage.MONEY, UPG.motor, gemBekOku()]).toEqual([0, 1, {}]);
});

test('a server that never answers blocks purchases for 30 seconds, not for the launch', async () => {
  serverReplies();
  // This request ends only when its signal aborts, so the time limit itself is under test.
  vi.stubGlobal(
    'fetch',
    (_: string, { signal }: RequestInit) => new Promise((_, fail) => signal?.addEventListener('abort', fail)),
  );
  payStageWithGems();
  await vi.advanceTimersByTimeAsync(29_000);
  upgAct(motor);
  expect([garage.BUY_CONF, GFX.toast?.msg]).toEqual([null, '⏳ …']);
  // Now 30.1 seconds in. The mark stays, since nobody knows whether the gems were taken.
  await vi.advanceTimersByTimeAsync(1100);
  expect([GEMS.busy, GFX.toast?.msg, MARK in gemBekOku()]).toEqual([false, 'BAĞLANTI HATASI', true]);
});

// The columns are the error, whether the mark stays, and the final screen. Only refusals known to
// have taken no gems clear the mark.
test.each([
  ['gems', false, 'gemshop'],
  ['nogem', false, 'garage'],
  ['notown', false, 'garage'],
  ['schema', true, 'garage'],
  ['anything', true, 'garage'],
])('the refusal "%s" costs no coins; a mark stays: %s', async (error, marked, screen) => {
  serverReplies({ error });
  payStageWithGems();
  await settle();
  expect([garage.MONEY, UOWN.motor, MARK in gemBekOku(), shell.SCREEN]).toEqual([200, 0, marked, screen]);
});

test("a price that has risen on the server is refused, and the next dialog counts its gems by the server's", async () => {
  const requests = serverReplies({ error: 'fiyat', gems: 4, need: 3 }, { ok: true, gems: 1 });
  payStageWithGems();
  await settle();
  expect([garage.MONEY, GEMS.bal, UPG.motor, gemBekOku()]).toEqual([200, 4, 0, {}]);
  // The server's price is remembered as 200 coins plus three gems' worth. The 100 coins more
  // shrink the rest, yet it still takes a third gem.
  earnCoins(100);
  payStageWithGems();
  await settle();
  expect(requests).toMatchObject([{ need: 1 }, { coin: 300, need: 3 }]);
  expect([garage.MONEY, GEMS.bal, UPG.motor]).toEqual([0, 1, 1]);
});

// Another car on show does not stop the fitting, a race postpones it, and missing coins prevent
// delivery. In that last case the mark keeps the share of 200 for the next attempt.
test.each([
  ['changed cars', () => setCar('m2'), { fitted: 1, owned: 1 }, undefined],
  ['started a race', () => Object.assign(shell, { SCREEN: 'game' }), { fitted: 0, owned: 1 }, undefined],
  ['lost the coins', () => Object.assign(garage, { MONEY: 10 }), { fitted: 0, owned: 0 }, 200],
])(
  'the stage goes to the car it was bought for, when the player has %s meanwhile',
  async (_, change, levels, share) => {
    serverReplies({ ok: true });
    payStageWithGems();
    change();
    await settle();
    expect([storedLevels(GAR_ALL.hatch, 'motor'), gemBekOku()[MARK]?.c]).toEqual([levels, share]);
    expect(GAR_ALL.m2?.o?.motor ?? 0).toBe(0);
  },
);

test('a coin action delivers for the coin share, and one that does nothing makes no coins', async () => {
  serverReplies({ ok: true }, { ok: true });
  GEMS.bal = 99;
  // This `run` buys nothing, so the gems' worth must not stay behind as coins.
  gemBuyItem({ kind: 'neon' }, NEON_PRICE, () => {}, '');
  await settle();
  expect([garage.MONEY, NEON.own]).toEqual([200, 0]);
  // `buyNeon` demands the whole price in coins, so it succeeds only because the gems' worth is
  // counted in while it runs.
  gemBuyItem({ kind: 'neon' }, NEON_PRICE, buyNeon, '');
  await settle();
  expect([garage.MONEY, NEON.own, gemBekOku()]).toEqual([0, 1, {}]);
});

test('a car paid for during a race joins the garage without becoming the active one', async () => {
  serverReplies({ ok: true });
  GEMS.bal = 99;
  gemBuyItem({ kind: 'car', id: 'i20n' }, 46_000, () => setCar('i20n'), '');
  // The race locks the active car, so delivery bypasses `run` and its `setCar`.
  go('game');
  await settle();
  relaunch();
  expect([vehicle.CAR, ownsCar('i20n'), GAR_ALL.i20n?.u.paint, garage.MONEY]).toEqual(['hatch', true, 16, 0]);
});

test('only the twenty newest marks are kept, and a known share is not forgotten', () => {
  for (let i = 0; i <= 20; i++) {
    gemBekYaz(`item${i}`, i);
    // Gives each mark its own time; of the 21 written, `item0` is the oldest and drops out.
    vi.advanceTimersByTime(1);
  }
  gemBekYaz('item7', SHARE_OPEN);
  const marks = gemBekOku();
  expect([Object.keys(marks).length, marks.item0, marks.item7.c]).toEqual([20, undefined, 7]);
});

test.each([
  ['is fitted at once', 'garage', 3],
  ['waits for the end of a race', 'game', 0],
] as const)('a rim that gems have paid for %s, and comes only once', (_, screen, fitted) => {
  go(screen);
  const rim = { kind: 'body', id: 'wheels', lvl: 3 } as const;
  // The second delivery finds the rim owned and is refused before coins are taken: 200 - 50 = 150.
  expect([gemTeslimParca(rim, 'hatch', 50), gemTeslimParca(rim, 'hatch', 50)]).toEqual([true, false]);
  expect([BODY.wheels.own.includes(3), BODY.wheels.eq, garage.MONEY]).toEqual([true, fitted, 150]);
});

test('air suspension that gems have paid for takes the coin share once', () => {
  // 201 is one coin more than the player has; of the two at 80 only the first is charged, leaving
  // 120.
  expect([airkTeslim('hatch', 201), airkTeslim('hatch', 80), airkTeslim('hatch', 80)]).toEqual([false, true, false]);
  relaunch();
  expect([airkOwned('hatch'), garage.MONEY]).toEqual([true, 120]);
});
