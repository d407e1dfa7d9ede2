/*
 * Runs purchases, price queries, offers and the nitro market against a fake store bridge and
 * prepared server replies. Store events enter through `takeStoreEvent`, as from a real bridge, and
 * the results are read from the shared state, the toast and the list of bridge calls. Since that
 * state lives in modules, each test starts with a fresh player and a fresh `BILL`. Time is
 * simulated, so windows of seconds or hours pass at once.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { BILL, CLOUD, GEMS } from '../../account/state';
import { takeAdResult } from '../../ads/rewarded';
import { middleOf } from '../../core/geometry';
import { nitroDailyCheck } from '../../garage/allowances';
import { launchPlayer, serverReplies, settle } from '../../garage/launch.fixture';
import { garage, NITROD, SKIN } from '../../garage/state';
import { bridges } from '../../host/bridges';
import { GEM_PACKS } from '../../rules/gems.data';
import { go } from '../../shell/navigation';
import { TOAST } from '../../shell/toast';
import { S } from '../../vehicle/state';
import { gemsFetch } from '../gems';
import { marketTap, NITRO_SHOP } from '../market/nitro';
import { gkAl, gkBonus, gkSayac } from '../offers/campaign';
import { iaBilgi, iaSatinSku, iiIlkYuzde } from '../offers/firstPurchase';
import { noAdsProduct, nyRozet } from '../offers/noAds';
import { MK } from '../state';
import { billGrant } from './grant';
import { billRetry, takeProducts } from './prices';
import { billBuy, takeStoreEvent } from './purchase';

const [SMALL, MEDIUM] = GEM_PACKS;
/**
 * Copied before any test runs, and copied again for each one, or prices written into the nested
 * tables would leak into the next test.
 */
const FRESH = structuredClone(BILL);
let calls: string[] = [];
/**
 * Gives every `refresh` an account id of its own, so no stored offer is met twice.
 */
let accounts = 0;

/**
 * A price of 100 becomes the text ₺100 and 100,000,000 micros. The common currency matters, as
 * `discountOf` gives 0 for differing ones.
 */
function listPrices(prices: Record<string, number>): void {
  takeProducts(Object.entries(prices).map(([id, n]) => ({ id, price: `₺${n}`, micros: n * 1e6, cur: 'TRY' })));
}

/**
 * A paid `gem_m` unless the record says otherwise. `takeStoreEvent` does not wait for the
 * verification, hence the `settle`.
 */
async function deliver(record: object): Promise<void> {
  takeStoreEvent('purchase', [{ token: 'tok', ids: ['gem_m'], state: 1, ...record }]);
  await settle();
}

beforeEach(() => {
  launchPlayer(5000);
  Object.assign(BILL, structuredClone(FRESH));
  [calls, TOAST.note] = [[], ''];
  // The operations only note their names; the store's answers have to be sent by the test itself.
  const noted = (name: string) => () => void calls.push(name);
  const operations = { query: noted('query'), buy: noted('buy'), ack: noted('ack'), consume: noted('consume') };
  bridges.ZQBILL = { ready: () => true, ...operations };
});

describe('a purchase', () => {
  test.each([
    [{ ok: true, ents: { gems: 105, gemsNow: 105, consume: 1 } }, ['consume'], 105, 'teşekkürler'],
    [{ ok: true, already: true, ents: { gems: 105, gemsNow: 40, consume: 1 } }, ['consume'], 40, 'hesabına yüklendi'],
    [{ ok: true, ents: { noads: 1 } }, ['ack'], 0, 'teşekkürler'],
    [{ error: 'used' }, [], 0, 'başka bir hesaba'],
    [{ error: 'ilk_red' }, [], 0, 'iade edecek'],
    [{ error: 'bill_yasak' }, [], 0, 'satın alma kapalı'],
    [{ error: 'server' }, [], 0, 'açılışta yeniden'],
    [null, [], 0, 'internet?'],
  ])('answered with %j', async (reply, toStore, gems, said) => {
    serverReplies(reply);
    listPrices({ gem_m: 100 });
    // The second tap meets `BILL.busy` and must not reach the store, so each row expects a single
    // `buy`.
    for (const _ of ['tap', 'second tap']) billBuy('gem_m');
    await deliver({});
    expect([calls, GEMS.bal, BILL.busy]).toEqual([['buy', ...toStore], gems, false]);
    expect(TOAST.note).toContain(said);
  });

  test('is not sent while it is unpaid, nor again within 12 hours of a refusal for good', async () => {
    const requests = serverReplies({ error: 'zaten' });
    // The unpaid one stops before the server, the paid one is sent and refused, and the restored
    // one is held back by the noted refusal: one request in all.
    for (const record of [{ state: 2 }, {}, { restore: true }]) await deliver(record);
    expect(requests).toHaveLength(1);
    // A refusal counts while it is younger than 12 hours, so at exactly 12 hours the token is sent
    // again.
    vi.setSystemTime(Date.now() + 12 * 3_600_000);
    await deliver({ restore: true });
    expect(requests).toHaveLength(2);
  });

  test.each([
    ['a pack outdates', { ents: { gems: 105, gemsNow: 305, consume: 1 } }, 305],
    ["the launch's repeat of no-ads does not outdate", { already: true, ents: { noads: 1 } }, 200],
  ])('%s the balance that is on its way', async (_, reply, balance) => {
    serverReplies();
    let answerWallet = (): void => {};
    const wallet = new Promise<Response>((done) => (answerWallet = () => done(Response.json({ ok: true, gems: 200 }))));
    // The wallet's answer hangs until `answerWallet` is called, while the purchase is answered at
    // once. So the balance asked for first arrives last.
    vi.stubGlobal('fetch', (url: string) =>
      url.includes('/gems') ? wallet : Promise.resolve(Response.json({ ok: true, ...reply })),
    );
    gemsFetch(true);
    await deliver({ restore: true });
    answerWallet();
    await settle();
    // The pack's 305 must survive the older 200; the no-ads repeat brings no balance, so there the
    // 200 has to be taken.
    expect(GEMS.bal).toBe(balance);
  });

  // The second grant lacks `hatch` but is not complete, and the third is complete but late, so
  // neither removes anything, nor does the 55 replace the 5. Only the last one takes `hatch` away,
  // from the car too.
  test('only a complete list that is up to date takes a skin away', () => {
    billGrant({ skins: ['hatch'], gemsNow: 5 });
    billGrant({ skins: ['m2'] });
    billGrant({ skins: [], gemsNow: 55, tam: 1, late: true });
    expect([SKIN.eq, GEMS.bal]).toEqual([{ hatch: 'hatch', m2: 'm2' }, 5]);
    billGrant({ skins: ['m2'], tam: 1 });
    expect(SKIN).toEqual({ own: { m2: 1 }, eq: { m2: 'm2' } });
  });
});

test('missing prices are asked for every 12 s, ten times', () => {
  // 200 seconds would have room for 16 queries at 12 s each, so the ten at the end come from the
  // limit. The fake store never sends prices, which keeps them missing.
  for (let second = 0; second < 200; second++) {
    S.time++;
    billRetry();
    if (second === 23) expect(calls).toHaveLength(2);
  }
  expect(calls).toHaveLength(10);
});

describe('offers', () => {
  /** A new account whose windows both end in so many seconds. */
  async function refresh(seconds: number, more: object = {}): Promise<void> {
    // The server's clock runs 7,000 s ahead of the device's, so a window measured by the device's
    // clock would give wrong results.
    const now = Date.now() + 7_000_000;
    const window = { gor: now - 1000, bit: now + 1000 * seconds };
    serverReplies({ ok: true, yeni: { now, ilk: 1, gi: 1, igor: window.gor, ibit: window.bit }, ...more });
    CLOUD.uid = `new${++accounts}`;
    localStorage.setItem(`zq_ny_${CLOUD.uid}`, JSON.stringify(window));
    gemsFetch(true);
    // Lets the replies be processed without using up any of the window's seconds.
    await vi.advanceTimersByTimeAsync(0);
  }

  test.each([
    [64.99, '-%35', 'noads_yeni35'],
    [89.99, '', 'noads'],
  ])('no-ads at 99.99 and %d', async (offer, badge, product) => {
    // 64.99 against 99.99 is 35 % off and gives a badge; 89.99 is only 10 % off, and the usual
    // product stays.
    listPrices({ noads: 99.99, noads_yeni35: offer });
    await refresh(60);
    expect([nyRozet(), noAdsProduct()]).toEqual([badge, product]);
    gemsFetch(true);
    await settle();
    expect(noAdsProduct()).toBe('noads');
  });

  test('the first purchase shows its least discount, and ends 30 s early', async () => {
    // The discounts are 20, 25 and 5 %. The last is too small to count, so `gem_l` keeps its usual
    // product, and 20 is the least of the others.
    listPrices({ gem_s: 100, gem_s_ilk: 80, gem_m: 100, gem_m_ilk: 75, gem_l: 100, gem_l_ilk: 95 });
    // 31 s less the 30 s held back leaves the one second that the text shows; after it the offer
    // is gone.
    await refresh(31);
    expect([iiIlkYuzde(), iaBilgi().slice(-19), GEM_PACKS.map(iaSatinSku)]).toEqual([
      20,
      '%20 indirim · 00:01',
      ['gem_s_ilk', 'gem_m_ilk', 'gem_l', 'gem_xl'],
    ]);
    vi.advanceTimersByTime(1000);
    expect([iiIlkYuzde(), iaSatinSku(SMALL)]).toEqual([0, 'gem_s']);
  });

  test("the campaign's pack has a bonus in place of the discount", async () => {
    const kamp = { urun: 'gem_s', yuzde: 33, now: 5, bit: 360_000_005 };
    listPrices({ gem_s: 100, gem_s_ilk: 80, gem_m: 100, gem_m_ilk: 75 });
    await refresh(600, { kamp });
    // The campaign's `gem_s` is sold as the usual product with extra gems, so only the 25 % of
    // `gem_m` is left to advertise.
    expect([gkBonus(SMALL), gkBonus(MEDIUM), iaSatinSku(SMALL), iiIlkYuzde()]).toEqual([17, 0, 'gem_s', 25]);
    // 360,000,000 ms are 100 hours: the hours run on past 24 instead of turning into days.
    expect(gkSayac(kamp.bit - kamp.now)).toBe('100:00:00');
    // Each change spoils one field: a percentage of zero, above 100 or with a fraction, an end
    // that equals `now`, and a product that is no gem pack.
    for (const change of [{ yuzde: 0 }, { yuzde: 101 }, { yuzde: 12.5 }, { bit: 5 }, { urun: 'noads' }]) {
      gkAl({ ...kamp, ...change });
      expect(gkBonus(SMALL)).toBe(0);
    }
  });
});

// The stock holds 15 at most: 5 + 10 just fits, and one coin short of 5,000 buys nothing. Card 2
// pays with an ad, which a full stock turns down.
test.each([
  [13, 0, 5000, [13, 5000], 'sığmıyor'],
  [5, 1, 4999, [5, 4999], '🪙5.000 gerekli'],
  [5, 1, 5000, [15, 0], '+10 nitro'],
  [13, 2, 5000, [15, 5000], '+2 nitro hakkı 🔵 (stok 15/15)'],
  [15, 2, 5000, [15, 5000], 'reklam boşa gitmesin'],
])('the nitro market with a stock of %i: card %i, %i coins', (left, card, coins, after, said) => {
  launchPlayer(coins);
  // The ad reports success from within the call, so its reward is there as soon as the tap
  // returns.
  bridges.ZQADS = { ready: () => true, showRewarded: (tag) => takeAdResult(tag, true) };
  go('market');
  vi.advanceTimersByTime(500);
  nitroDailyCheck();
  // Set after the daily check, so that nothing the check does to the stock can disturb the row's
  // number.
  NITROD.left = left;
  marketTap(middleOf(NITRO_SHOP.cards[card]));
  expect([NITROD.left, garage.MONEY]).toEqual(after);
  expect(MK.msg || MK.err).toContain(said);
});
