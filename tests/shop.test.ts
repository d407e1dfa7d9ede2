import { afterAll, beforeAll, expect, test } from 'vitest';
import { closeGames, type Game, openGame } from './bench';

let game: Game;

beforeAll(async () => {
  game = await openGame({ storage: { zq_money: 25_000 } });
});
afterAll(closeGames);

/** Long enough for a screen that has just appeared to take taps. */
const settle = () => game.frames(10, 20);

async function enterShop(): Promise<void> {
  await game.eval("navReset(); navPush('cars')");
  do await settle();
  while (await game.get('GYK.kat'));
}

const BIG_PICTURES = "[...PEER_COMP.keys()].filter((id) => id.startsWith('_shop_')).length";

test('a car is bought once, not by a double tap, and is driven after a restart', async () => {
  await enterShop();
  await game.eval("asSec('sahin')");
  await game.tapOn('shopBtn()');
  await game.frames(3, 20);
  await game.tapOn('confirmRects().coin');
  expect(await game.get('[BUY_CONF !== null, MONEY]')).toEqual([true, 25_000]);
  await settle();
  await game.tapOn('confirmRects().coin');
  await game.reload();
  expect(await game.get('[CAR, MONEY]')).toEqual(['sahin', 10_000]);

  await enterShop();
  await game.eval("asSec('rx7')");
  await game.tapOn('shopBtn()');
  expect(await game.get('[BUY_CONF, CARSHOP_MSG.t, gemNeedFor(carPrice("rx7")).need]')).toEqual([
    null,
    '🪙 45.000 eksik',
    45,
  ]);
});

test('a shop screen takes no tap in its first 0.4 s; round trips to the garage cost no "back"', async () => {
  await enterShop();
  for (let trip = 0; trip < 2; trip++) {
    await game.tapOn('TAB_MECH');
    await game.frames(3, 20);
    await game.tapOn('TAB_CARS');
    await game.tapOn('GARAGE_BACK');
    expect(await game.get('SCREEN')).toBe('cars');
    await settle();
  }
  await game.tapOn('SKINSHOP_BTN()');
  await game.eval('SKIN.own[skinSel()] = 1');
  const worn = [];
  for (let tap = 0; tap < 3; tap++) {
    await game.tapOn('SKIN_ACTION');
    worn.push(await game.get('SKIN.eq.sahin ?? null'));
    await settle();
  }
  expect(worn).toEqual([null, 'sahin', null]);
  await game.tapOn('mkGeo().back');
  await settle();
  await game.tapOn('GARAGE_BACK');
  expect(await game.get('SCREEN')).toBe('menu');
});

test('"back" closes the filter panel and the purchase dialog before it leaves the shop', async () => {
  await enterShop();
  await game.eval("asSec('mini65'); MONEY = 99_000");
  for (const button of ['asFGeo().fil', 'shopBtn()']) {
    await game.tapOn(button);
    expect(await game.get('Boolean(SHOPF.panel || BUY_CONF)')).toBe(true);
    expect(await game.get('zqBack(), [SCREEN, SHOPF.panel, BUY_CONF]')).toEqual(['cars', '', null]);
  }
});

test('browsing stays within its budgets, and a memory warning tightens them', async () => {
  await enterShop();
  await game.eval(`
    window.most = { requests: 0, composed: 0, small: 0, early: 0 };
    window.seen = new Set([...PEER_COMP.values(), ...AS_TH.values()]);
    window.fresh = (cache) => [...cache.values()].filter((entry) => !seen.has(entry) && seen.add(entry)).length;
    window.watch = () => {
      most.composed = Math.max(most.composed, fresh(PEER_COMP));
      most.small = Math.max(most.small, fresh(AS_TH));
      most.requests = Math.max(most.requests, ASQ.uc);
      // The last car's neighbour may still be under way.
      const hero = HERO_ID + SHOP.sel;
      if (monoNow() - ASEC.selT < 280) most.early += PEER_JOBS.has(hero) || PEER_COMP.has(hero);
    };
    Object.defineProperty(navigator, 'deviceMemory', { value: 2 });`);
  for (const car of ['f40', 'db5']) {
    await game.eval(`watch(); asSec('${car}')`);
    await game.frames(30, 20, 'watch()');
  }
  const most = await game.get<{ small: number }>('most');
  expect([most, await game.get(BIG_PICTURES)]).toMatchObject([{ requests: 2, composed: 1, early: 0 }, 4]);
  expect(most.small).toBeLessThanOrEqual(3);
  await game.eval("ZQ_MEM.n++; asSec('lfa')");
  await game.frames(30, 20);
  expect(await game.get(BIG_PICTURES)).toBe(3);
});

test('no frame composes a car, and a drive frees what the showroom made but the pictures that it opens with', async () => {
  await enterShop();
  await game.eval("asSec('enzo'); img(CARS.enzo.base); bench.loadsDone()");
  expect(await game.get("drawCarShop(), gyHazir('enzo')")).toBe(false);
  await game.frames(30, 20);
  expect(await game.get("[gyHazir('enzo'), ASQ.sb.size > 0]")).toEqual([true, true]);
  await game.eval('startFreeRide()');
  await game.frames(1);
  const others = "[...PEER_COMP.keys()].filter((id) => id[0] === '_' && id !== '_shop_' + CAR)";
  expect(await game.get(others)).toEqual(['_shop_enzo']);
  await game.loaded();
});

test('when the photo queue only fails it gives up, and cards get their pictures all the same; a skin hides the stock body', async () => {
  await game.page.route('**/*_base.webp*', (route) =>
    route.request().resourceType() === 'xhr' ? route.abort() : route.continue(),
  );
  await game.reload();
  await game.eval("SKIN.own.r34_bay = 1; SKIN.eq.r34 = 'r34_bay'");
  await enterShop();
  await game.frames(30, 20, "asThumb('r34')");
  const state = "[ASQ.on, ASQ.olc.err <= 5, shopVisKeys().slice(0, 7).every((car) => asThumb(car)), asThumb('r34')]";
  expect(await game.get(state)).toEqual([false, true, true, null]);
});

test('a race held in loading starts with its traffic and lights as the level set them, and every car painted', async () => {
  const road = '[LS.goT - S.time, ...LNS.trf.map(trfPos)].map((figure) => Math.round(figure))';
  await game.eval(`startLevel(CHAPTERS.findIndex(({ key }) => key === 'sokak'), 3);
    LNS.trf.push(newTraffic(120, 1, 20, 'hatch', 1));
    window.held = true; MAP_MODULES.set('held', { state: emptyModuleState(), ready: () => !held });`);
  const atStart = await game.get(road);
  await game.frames(200, 40);
  expect(await game.get('[ML.on, ISIT.q.size, LS.bots.every(({ uid, car, k }) => readyPeer(uid, car, k))]')).toEqual([
    true,
    0,
    true,
  ]);
  await game.eval('held = false; mlTick()');
  expect(await game.get(`[ML.on, ${road}]`)).toEqual([false, atStart]);
  expect(game.errors).toEqual([]);
});
