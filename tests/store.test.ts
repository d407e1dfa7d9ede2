/*
 * Plays one account through the shop, an ad, a skin purchase and a refund, in a single game whose
 * requests go through a network that the tests can tell to lose or hold a message. The tests share
 * that game and must run in order: the gem balance goes from 105 to 155 to 25, and the skin bought
 * in one test is still looked for in the last. Each test acts by script or tap, waits until the
 * game's own state shows the result, then compares balances, sheets and requests.
 */
import { setTimeout as sleep } from 'node:timers/promises';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { TestPlayer } from '../server/testing/players';
import { closeGames, type Game, openGame, openServer } from './bench';

// One player's story, with the stand-ins and a real server.

let game: Game;

/** Long enough for a screen or a sheet that has just appeared to take taps. */
const settle = () => game.frames(10, 20);
const sheets = () => game.page.locator('.stand-in').count();

/**
 * Sets no limit of its own, so a condition that never comes true ends only with the test's
 * timeout. The real pause of 5 ms gives sockets and timers a turn between two looks.
 */
async function until(condition: string): Promise<void> {
  while (!(await game.get(condition))) {
    await game.frames(2, 20);
    await game.wait(0.4);
    await sleep(5);
  }
}

async function payFor(card: number): Promise<void> {
  await game.eval("navReset(); navPush('gemshop')");
  await settle();
  await game.tapOn(`GEM_SHOP.cards[${card}]`);
  await settle();
  await game.page.click('.stand-in .pay');
  await game.wait(1);
}

beforeAll(async () => {
  // Later tests count on these values: the money must stay untouched, `m2` is the car that gets
  // refunded, and `sahin` the one driven after it.
  const storage = { zq_money: 250_000, zq_cars: { hatch: 1, sahin: 1, m2: 1 }, zq_fav: { k: 'sahin' }, zq_car: 'm2' };
  game = await openGame({ server: await openServer({ env: { STAND_INS: '1' } }), storage });
  await until('nyAktif() && iiIlkYuzde() > 0');
});
afterAll(closeGames);

test('the second half of a double tap buys nothing', async () => {
  const places = { market: 'NITRO_SHOP.cards[0]', gemshop: 'GEM_SHOP.cards[0]', noads: 'NOADS_BUY' };
  for (const [screen, button] of Object.entries(places)) {
    await game.eval(`navPush('${screen}')`);
    // Three frames, against the ten of `settle`, so the tap falls while the screen is still too
    // new to take it.
    await game.frames(3, 20);
    await game.tapOn(button);
  }
  expect([await game.get('MONEY'), await sheets()]).toEqual([250_000, 0]);
});

test('a pack arrives with thanks; one whose answer is lost arrives once at the next start', async () => {
  await payFor(1);
  expect(await game.texts()).toContain('✓ Satın alma tamamlandı — teşekkürler!');
  expect(await game.get('GEMS.bal')).toBe(105);
  // The purchase reaches the server and only its answer is lost. The balance stays at 105, and the
  // request is repeated after the reload: `gem_s` is sent twice but adds its 50 once, giving 155
  // and not 205.
  game.server.network.next('purchase', 'lose answer');
  await payFor(0);
  expect(await game.get('GEMS.bal')).toBe(105);
  await game.reload();
  await until("lsGet('zq_deneme_magaza') === '[]'");
  expect(await game.get('GEMS.bal')).toBe(155);
  expect(game.server.network.to('purchase').map(({ body }) => body)).toMatchObject([
    { product: 'gem_m_ilk' },
    { product: 'gem_s' },
    { product: 'gem_s' },
  ]);
});

test('the game stands still under an ad, which pays only at its end', async () => {
  // Starting from 13 makes the pay visible: still 13 under the ad, 15 after it.
  await game.eval("navReset(); navPush('market'); NITROD.left = 13");
  await until('ZQADS.rewardedReady()');
  await game.tapOn('NITRO_SHOP.cards[2]');
  await game.wait(1);
  const time = await game.get('S.time');
  await settle();
  expect([await sheets(), await game.get('[S.time, NITROD.left]')]).toEqual([1, [time, 13]]);
  await game.wait(5);
  expect([await sheets(), await game.get('[document.hidden, NITROD.left]')]).toEqual([0, [false, 15]]);
});

test('a list that was asked for before a skin was bought takes back neither skin nor price', async () => {
  game.server.network.next('purchases', 'hold answer');
  await game.eval('account.ENTS_SORULDU = account.ENTS_YANIT = false; entsSenkron()');
  await until('imgOk(SKINS.m2.img)');
  await game.eval("gemBuySkin('m2')");
  await until('SKIN.own.m2');
  // Let go only once the skin is owned, so the old list arrives last. The skin cost 130 of the 155
  // gems; a balance of 155 would mean the price had come back.
  await game.server.network.release();
  await until('account.ENTS_YANIT');
  expect(await game.get('[SKIN.eq.m2, GEMS.bal]')).toEqual(['m2', 25]);
});

test('a refunded car goes after the race, and is not for sale until the server has confirmed that', async () => {
  const { server } = game;
  const player = new TestPlayer(server.direct, Object(await game.get('({ uid: CLOUD.uid, token: CLOUD.token })')));
  await server.operate('refund', player.uid, '0', 'm2');
  await game.eval("navReset(); go('game'); account.ENTS_SORULDU = account.ENTS_YANIT = false; entsSenkron()");
  await game.wait(46);
  expect(await game.get('[account.ENTS_YANIT, CAR]')).toEqual([true, 'm2']);
  // Only saves are lost, so the game can drop the car while the server does not yet know of it.
  server.network.fate = ({ path }) => (path === 'save' ? 'lose request' : 'pass');
  await game.eval('navReset()');
  await game.wait(46);
  expect(await game.get("[CAR, revkKalinti('m2'), SKIN.own.m2]")).toEqual(['sahin', false, 1]);

  // Tells whether a tap on the buy button opens the question that confirms a purchase.
  const mayBuy = async () => {
    await game.eval("navPush('cars')");
    await until('!GYK.kat && !justArrived()');
    await game.eval("asSec('m2')");
    await game.tapOn('shopBtn()');
    return game.get('BUY_CONF !== null');
  };
  expect([await mayBuy(), await game.get('CARSHOP_MSG.t')]).toEqual([false, 'İşlem yapılamadı — tekrar dene.']);
  server.network.fate = () => 'pass';
  await game.wait(46);
  expect(await mayBuy()).toBe(true);
  expect((await player.get('load')).save).not.toHaveProperty('cars.m2');
  expect(game.errors).toEqual([]);
});
