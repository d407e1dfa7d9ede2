import { randomUUID } from 'node:crypto';
import { setTimeout as sleep } from 'node:timers/promises';
import { describe, expect, test } from 'vitest';
import { fieldsOf, listOf } from '../../src/core/json';
import { skinGemPrice } from '../../src/rules/gems';
import { carPrice, upgradePrice } from '../../src/rules/prices';
import { SKINS } from '../../src/rules/skins.data';
import { testServer } from '../testing/kit';
import type { TestPlayer } from '../testing/players';
import { spawnServer } from '../testing/processes';

/**
 * Used up by the test that buys ten at a time in three rounds, so at least thirty skins must have
 * this price. A skin that is already paid for would answer as a free repeat, hence none is used
 * twice.
 */
const SKINS_AT_130 = Object.keys(SKINS).filter((skin) => skinGemPrice(skin) === 130);
const GARAGE = { car: 'hatch', cars: { hatch: 1, sahin: 1 } };

const orderAt = (product: string, time: number) => ({
  product,
  token: `standin.${product}.${time}.${randomUUID().slice(0, 8)}`,
});

async function setUp() {
  const server = await testServer({ env: { STAND_INS: '1' } });
  const ada = await server.register();
  // Parts are refused for a car that the player does not own, so the garage has to be saved before
  // anything is spent on it.
  await ada.save(GARAGE);
  const order = (product: string) => orderAt(product, server.clock.now());
  return {
    server,
    ada,
    order,
    // Makes a new order each time, so two calls are two purchases. A test that repeats a purchase
    // has to keep what `order` gave it and post that again.
    buy: (product: string) => ada.post('purchase', order(product)),
    spend: (body: object) => ada.post('gemspend', body),
    ents: async (who: TestPlayer = ada) => fieldsOf((await who.get('purchases')).ents),
  };
}

describe('money', () => {
  test('a pack is granted once, to one account, even after that one is deleted', async () => {
    const { server, ada, order, spend, ents } = await setUp();
    const [bob, pack] = [await server.register(), order('gem_m')];
    const answers = await Promise.all([1, 2, 3].map(() => ada.post('purchase', pack)));
    // The three requests race with one token, so which of them is granted is open; sorting puts
    // the single `false` first.
    expect(answers.map(({ already }) => already).sort()).toEqual([false, true, true]);
    await spend({ skin: 'hatch', gem: 50 });
    // The repeat still tells what the pack brought, 105, while `gemsNow` is the balance after the
    // skin: 105 - 50 = 55.
    expect((await ada.post('purchase', pack)).ents).toEqual({ gems: 105, gemsNow: 55, consume: 1 });
    expect((await bob.post('purchase', pack)).error).toBe('used');
    await ada.ask('DELETE', 'me', {});
    // The order outlives the account that paid for it, otherwise a token could be used again by
    // deleting the account.
    expect([(await bob.post('purchase', pack)).error, (await ents(bob)).gems]).toEqual(['used', 0]);
  });

  test('nothing is granted for a forged token, to a banned account, or without a store', async () => {
    const { server, ada, order, buy, ents } = await setUp();
    // The token names gem_s while the order claims gem_xl, and the store compares the two.
    expect((await ada.post('purchase', { ...order('gem_s'), product: 'gem_xl' })).error).toBe('verify');
    expect((await buy('rocket')).error).toBe('verify');
    await server.operate('ban-purchases', ada.uid);
    const refusals = [(await buy('gem_s')).error, (await buy('noads')).error, (await ada.get('gems')).yasak];
    expect(refusals).toEqual(['bill_yasak', 'bill_yasak', 1]);
    expect(await ents()).toMatchObject({ gems: 0, noads: 0 });
    await server.operate('ban-purchases', ada.uid, 'off');
    expect((await buy('gem_s')).ok).toBe(true);
    // Without `STAND_INS` there is no store at all, and even a well-formed order is turned down.
    const stranger = await (await testServer()).register();
    expect((await stranger.post('purchase', order('gem_s'))).error).toBe('disabled');
  });

  test('no-ads follows its token to a second account, and is not sold twice', async () => {
    const { server, ada, order, ents } = await setUp();
    const [bob, noAds] = [await server.register(), order('noads')];
    for (const player of [ada, bob]) await player.post('purchase', noAds);
    expect([(await ents(ada)).noads, (await ents(bob)).noads]).toEqual([1, 1]);
    expect(await ada.post('purchase', noAds)).toMatchObject({ ok: true, already: true });
    // Were the refused token kept, its repeat would be acknowledged, and never paid back.
    const second = order('noads_yeni35');
    for (const _ of ['first', 'repeat']) expect((await ada.post('purchase', second)).error).toBe('zaten');
  });

  test('a campaign adds its bonus to what was ordered while it ran, and may keep the first purchase', async () => {
    const { server, ada, order, buy } = await setUp();
    await server.operate('campaign', 'gem_s', '33', '1', 'keep');
    expect((await ada.get('gems')).kamp).toMatchObject({ urun: 'gem_s', yuzde: 33, ilk: 1 });
    // Ordered while the campaign runs but posted two hours later, when it is over. The bonus still
    // counts: 50 gems and 33 percent are 66.5, granted as 67.
    const paidLater = order('gem_s');
    await server.pass(2 * 3600);
    expect((await ada.post('purchase', paidLater)).ents).toMatchObject({ gems: 67, kamp: 1 });
    const { kamp, yeni } = await ada.get('gems');
    expect([kamp, fieldsOf(yeni).ilk]).toEqual([undefined, 1]);
    await server.operate('campaign', 'gem_s', '100', '1');
    // This campaign was started without `keep`, so its pack uses up the first purchase, and `ilk`
    // falls to 0 below. The balance is 67 + 100 = 167.
    expect((await buy('gem_s')).ents).toEqual({ gems: 100, gemsNow: 167, consume: 1 });
    expect(fieldsOf((await ada.get('gems')).yeni).ilk).toBe(0);
  });

  test('a sheet that was open when the campaign ended still brings what its card had promised', async () => {
    const { server, buy } = await setUp();
    await server.operate('campaign', 'gem_s', '33', '1');
    // One minute past the end the bonus is still given, and only for the campaign's own product;
    // after five minutes more gem_s brings its plain 50.
    await server.pass(3600 + 60);
    expect([(await buy('gem_s')).ents, (await buy('gem_m')).ents]).toMatchObject([{ gems: 67 }, { gems: 105 }]);
    await server.pass(300);
    expect((await buy('gem_s')).ents).toMatchObject({ gems: 50 });
  });

  test('each window opens once, for new players; a discount is judged by the time of its order', async () => {
    const { server, ada, order, buy } = await setUp();
    const old = await server.register();
    expect((await buy('gem_m_ilk')).error).toBe('ilk_red');
    const [{ gor, bit }, noAds] = [await ada.post('gemilk'), await ada.post('noadsyeni')];
    // Both are ordered inside the window and held back, to be posted after it has closed.
    const [inCash, second] = [order('gem_m_ilk'), order('gem_s_ilk')];
    await server.pass(600);
    // Asking again ten minutes later gives the same times, so a window can't be prolonged by
    // reopening it.
    expect([await ada.post('gemilk'), await ada.post('noadsyeni')]).toMatchObject([{ gor, bit }, { bit: noAds.bit }]);
    expect((await ada.get('gems')).yeni).toMatchObject({ u: 1, ilk: 1, iu: 0, igor: gor, ibit: bit });
    await server.pass(2 * 3600);
    expect((await ada.get('gems')).yeni).toMatchObject({ u: 0 });
    expect([(await buy('gem_m_ilk')).error, (await buy('noads_yeni35')).ok]).toEqual(['ilk_red', true]);
    await buy('gem_s');
    // Granted although the window is over and gem_s has been bought since, because the order is
    // older than both. It uses up the discount, so `second`, just as old, is refused.
    expect((await ada.post('purchase', inCash)).ents).toMatchObject({ gems: 105 });
    expect((await ada.post('purchase', second)).error).toBe('ilk_red');
    await server.operate('offers', '0', '60', '30');
    expect([(await old.post('gemilk')).status, (await old.post('noadsyeni')).status]).toEqual([403, 403]);
  });
});

describe('gems', () => {
  test('of ten skins bought at once with the gems for one, one is paid', async () => {
    const { server, ada, buy, spend, ents } = await setUp();
    // In the first round the requests come one by one, while connections to the database are still being opened.
    for (let round = 1; round <= 3; round++) {
      await buy('gem_l');
      // Takes away all but the price of one skin: with 130 left, one of the ten requests is paid,
      // nine find too little, and the balance ends at 0.
      await server.operate('refund', ada.uid, '90');
      const skins = SKINS_AT_130.splice(0, 10);
      const answers = await Promise.all(skins.map((skin) => spend({ skin, gem: 130 })));
      expect(answers.filter(({ error }) => error === 'gems')).toHaveLength(9);
      const { gems, skins: paid } = await ents();
      expect([gems, listOf(paid).length]).toEqual([0, round]);
      await server.pass(60);
    }
  });

  test('a repeat is free and tells the first figures; a repair id serves one car', async () => {
    const { buy, spend } = await setUp();
    await buy('gem_s');
    // The coins fall 1001 short of the price. A gem covers 1000 and a started thousand counts in
    // full, so the stage costs 2 gems.
    const stage = { kind: 'upg', id: 'motor', lvl: 3, car: 'hatch', coin: upgradePrice('hatch', 'motor', 3) - 1001 };
    const repair = { kind: 'fix', tier: 'blok', car: 'hatch', rid: 'a'.repeat(32), need: 3 };
    expect(await spend(stage)).toMatchObject({ ok: true, already: false, gemsUsed: 2, gems: 48 });
    expect([(await spend(repair)).gems, (await spend(repair)).gems]).toEqual([45, 45]);
    // Neither the coins nor the price shown are part of an item's key, so this is the same stage
    // again, and the answer tells the coins of the first time.
    expect(await spend({ ...stage, coin: 0, need: 1 })).toMatchObject({ already: true, coins: stage.coin, gems: 45 });
    expect((await spend({ ...repair, car: 'sahin' })).status).toBe(409);
  });

  test('what is refused costs nothing', async () => {
    const { buy, spend, ents } = await setUp();
    await buy('gem_s');
    // Names such as `constructor` are inherited by plain objects, so a careless lookup would find
    // them. 6800 coins cover the whole underglow, which leaves nothing for gems to pay. The last
    // row gets as far as the balance because, for a car, `car` is merely the one being driven.
    const cases: [object, string][] = [
      [{ skin: 'hatch', gem: 1 }, 'fiyat'],
      [{ skin: 'constructor', gem: 130 }, 'skin'],
      [{ kind: 'rocket' }, 'kind'],
      [{ kind: 'car', id: '__proto__' }, 'nogem'],
      [{ kind: 'body', id: 'constructor', lvl: 1, car: 'hatch' }, 'nogem'],
      [{ kind: 'fix', tier: 'blok', car: 'hatch', rid: 'b'.repeat(32), need: 1 }, 'fiyat'],
      [{ kind: 'upg', id: 'motor', lvl: 1, car: 'm2' }, 'notown'],
      [{ kind: 'upg', id: 'motor', lvl: 9, car: 'hatch' }, 'nogem'],
      [{ kind: 'upg', id: 'turbo', lvl: 1, car: 'sahin' }, 'nogem'],
      [{ kind: 'neon', coin: 6800 }, 'nogem'],
      [{ kind: 'car', id: 'sahin', car: 'hatch' }, 'nogem'],
      [{ kind: 'car', id: 'rs6c8', car: 'm2' }, 'gems'],
    ];
    // The body stands on both sides so that a failure shows which case it was.
    for (const [body, error] of cases) expect([body, (await spend(body)).error]).toEqual([body, error]);
    expect((await ents()).gems).toBe(50);
  });

  test('what the stored save has is not sold again, and what gems have paid for is still delivered', async () => {
    const { ada, buy, spend, ents } = await setUp();
    await buy('gem_s');
    const rims = { kind: 'body', id: 'wheels', lvl: 3, car: 'hatch', coin: 0 };
    const { gems } = await spend(rims);
    const hatch = { o: { motor: 2 }, b: { wheels: { eq: 3, own: [0, 3] }, air: { eq: 1, own: [0, 1] } } };
    await ada.save({ ...GARAGE, gar: { hatch }, neon: { own: 1 } });
    // Paid items are looked up before the garage is checked. Were it the other way round, a player
    // whose answer was lost would be told `nogem` for rims already paid for.
    expect(await spend(rims)).toMatchObject({ ok: true, already: true, gems });
    const stage = { kind: 'upg', id: 'motor', car: 'hatch' };
    for (const item of [
      { ...stage, lvl: 1 },
      { ...stage, lvl: 2 },
      { kind: 'air', id: 'hatch', car: 'hatch' },
      { kind: 'neon' },
    ])
      expect([item, (await spend(item)).error]).toEqual([item, 'nogem']);
    expect((await ents()).gems).toBe(gems);
    expect(await spend({ ...stage, lvl: 3 })).toMatchObject({ ok: true, already: false });
  });

  test('whoever was shown too little is told the price, and whoever was shown too much pays no more than that', async () => {
    const { buy, spend } = await setUp();
    await buy('gem_s');
    const neon = { kind: 'neon', coin: 800 };
    // The price is 6. Agreeing to 5 is refused with the right figure, while agreeing to 7 is taken
    // as agreeing to 6, so 50 - 6 = 44 remain.
    expect(await spend({ ...neon, need: 5 })).toMatchObject({ error: 'fiyat', gems: 50, need: 6 });
    expect(await spend({ ...neon, need: 7 })).toMatchObject({ ok: true, gems: 44, gemsUsed: 6 });
  });

  test('a car paid wholly in gems is owned; one with a coin share waits until a save has it', async () => {
    const { ada, buy, spend, ents } = await setUp();
    await buy('gem_xl');
    await spend({ kind: 'car', id: 'rs6c8', coin: 0, car: 'hatch' });
    await spend({ kind: 'car', id: 'm2', coin: 500, car: 'hatch' });
    // m2 still owes 500 coins, which the game takes on delivery, so it is listed as waiting and
    // not as owned.
    expect(await ents()).toMatchObject({ cars: ['rs6c8'], gemBek: [{ kind: 'car', id: 'm2', coins: 500 }] });
    await ada.save({ cars: { m2: 1 } });
    expect((await ents()).gemBek).toEqual([]);
  });
});

test('a refunded car stays out of the save until a device has let it go, and then costs its price again', async () => {
  const { server, ada, buy, spend, ents } = await setUp();
  const car = { kind: 'car', id: 'rs6c8', coin: 0 };
  const withCar = { car: 'rs6c8', fav: 'sahin', cars: { rs6c8: 1 }, gar: { rs6c8: { o: { motor: 1 } } } };
  await buy('gem_xl');
  await spend(car);
  await spend({ skin: 'hatch', gem: 50 });
  await ada.save(withCar);
  await server.operate('refund', ada.uid, '460', 'rs6c8');
  const loaded = await ada.get('load');
  expect(loaded).toMatchObject({ updated_at: ada.rev, money: ada.money, save: { car: 'sahin' } });
  // Searches the whole answer, since the car was in the save as the driven one, among the cars and
  // in the garage.
  expect(JSON.stringify(loaded)).not.toContain('rs6c8');
  const listed = await ents();
  expect(listed).toMatchObject({ gems: 0, cars: [], skins: ['hatch'], revoke: [{ kind: 'car', ref: 'rs6c8' }] });
  const revokeAck = listOf(listed.revoke).map((refund) => fieldsOf(refund).id);

  // The device acknowledges the refund but still sends the car, so the refund stays open and the
  // car is kept out again.
  expect((await ada.save(withCar, { revokeAck })).rvDone).toEqual([]);
  expect(JSON.stringify(await ada.get('load'))).not.toContain('rs6c8');
  await buy('gem_xl');
  await buy('gem_xl');
  // The open refund is what refuses this, before the balance is looked at. The two packs are for
  // the purchase at the end.
  expect((await spend(car)).error).toBe('nogem');
  // The repeat must answer alike, for a device whose first answer was lost.
  for (const _ of ['closes', 'repeats']) expect((await ada.save(GARAGE, { revokeAck })).rvDone).toEqual(revokeAck);
  expect((await ents()).revoke).toEqual([]);
  const anchor = 'the-phone-of-ada';
  await ada.save(GARAGE, { anchor });
  const recovered = await server.ask('POST', 'recover', { anchor });
  expect([recovered.uid, JSON.stringify(recovered).includes('rs6c8')]).toEqual([ada.uid, false]);
  // `already: false` shows that the earlier payment no longer counts, so the full price is due.
  expect(await spend(car)).toMatchObject({ already: false, gemsUsed: carPrice('rs6c8') / 1000 });
});

test('ads are counted under known words only, and no car is bought back', async () => {
  const { server, ada } = await setUp();
  for (const err of ['noad_bek', 'noad_bek', 'anything']) await ada.post('adlog', { tag: 'nos', ok: false, err });
  expect(await server.operate('ads')).toBe('nos noad_bek 2\nnos other 1');
  expect((await ada.post('carsell', { car: 'hatch', quote: 1 })).status).toBe(404);
});

/** `KILLS=100` makes it the long proof. */
test('a server that is killed amid purchases loses none and grants none twice', { timeout: 1_800_000 }, async () => {
  const { server, ada, ents } = await setUp();
  const sent: [path: string, body: object][] = [];
  // Purchases and repairs take turns, beginning with a purchase so that there are gems to spend:
  // 50 in, then 3 out.
  const nextDeal = (): [string, object] =>
    sent.length % 2
      ? ['gemspend', { kind: 'fix', tier: 'blok', car: 'hatch', rid: randomUUID().replaceAll('-', ''), need: 3 }]
      : ['purchase', orderAt('gem_s', 1)];
  // Counts the deals answered with success. At most one deal is sent beyond them, the one whose
  // answer is still open.
  let settled = 0;
  async function deal(): Promise<boolean> {
    // An unsettled deal is sent again with the same token or repair id, as a device would after a
    // lost answer. A new one here would hide both a loss and a double grant.
    if (settled === sent.length) sent.push(nextDeal());
    const { ok } = await ada.post(...sent[settled]);
    if (ok) settled++;
    return Boolean(ok);
  }
  // The spawned servers run on real time plus this lead, and each starts two minutes later than
  // the one before, so the stores never see time go back.
  const ahead = server.clock.now() - Date.now();
  await server.stop();
  for (let kill = 0; kill < Number(process.env.KILLS ?? 3); kill++) {
    const running = await spawnServer({
      ...server.stores.env,
      STAND_INS: '1',
      CLOCK_AHEAD: String(ahead + kill * 120_000),
    });
    ada.send = running.send;
    // Settles what the last kill left open. It is outside the `catch` below, so a server that
    // fails to answer after a restart fails the test.
    await deal();
    const dealing = (async () => {
      while (await deal());
    })().catch(() => {});
    // A random moment, so that kills land at different points of a deal.
    await sleep(30 * Math.random());
    await running.kill();
    // The loop shares `settled` and `sent` with the next round, so it has to end before that
    // begins.
    await dealing;
  }
  await server.start();
  // A day is ahead of all the spawned clocks, yet well within the thirty days in which a repair
  // can be repeated.
  server.clock.moveTo(server.clock.now() + 86_400_000);
  ada.send = server.direct;
  await deal();
  // With 5 deals settled, 3 were purchases and 2 repairs: 150 - 6 = 144 gems. A lost or doubled
  // deal would change the sum.
  expect([settled, (await ents()).gems]).toEqual([sent.length, 50 * Math.ceil(settled / 2) - 3 * (settled >> 1)]);
});
