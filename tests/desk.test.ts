/** The game at a desk, through the browser's own key and mouse events. */
import { afterAll, expect, test } from 'vitest';
import type { Rect } from '../src/core/geometry';
import { closeGames, type Game, openGame } from './bench';

afterAll(closeGames);

/** The window is as large as the design, so its pixels are design units. */
async function pointAt(game: Game, rect: string): Promise<void> {
  const { x, y, w, h } = await game.get<Rect>(rect);
  await game.page.mouse.move(x + w / 2, y + h / 2);
  await game.frames(2);
}

test('a level is reached, won and left for the next with keys and one mouse', async () => {
  const game = await openGame({
    storage: { zq_eg13: '1', zq_lvch: 'sehir', zq_done: { egitim: [...Array(13).keys()] }, zq_prog: { egitim: 13 } },
  });
  const { keyboard } = game.page;
  await keyboard.press('Enter');
  await game.frames(2);
  await keyboard.press('Enter');
  await game.loaded();
  for (let stretch = 0; stretch < 120 && !(await game.get('levelOver()')); stretch++)
    await game.frames(15, 30, 'driveBy(KEYS_AND_MOUSE)');
  expect(await game.get("lvlDone('sehir', 0)")).toBe(true);

  await keyboard.press('Enter');
  expect(await game.get('LEVEL.idx'), 'a press meant for the ignition leaves the card up').toBe(0);
  await game.wait(1);
  await keyboard.press('Enter');
  expect(await game.get('LEVEL.idx')).toBe(1);
  expect(game.errors).toEqual([]);
  await game.close();
});

test('in the garage the wheel and the arrows leaf, Escape closes only the dialog, and Enter buys', async () => {
  const game = await openGame({ storage: { zq_money: 9000 } });
  const { keyboard, mouse } = game.page;
  const cursor = () => game.get('cv.style.cursor');
  await game.eval("navPush('garage'); garEnterTab('wheels')");
  await pointAt(game, 'ygCarRects().act');
  await mouse.wheel(0, 100);
  await expect.poll(() => game.get('VIEW.wheels'), { timeout: 20_000 }).toBe(1);
  await keyboard.press('ArrowRight');
  await game.frames(2);
  expect([await game.get('VIEW.wheels'), await cursor()]).toEqual([2, 'pointer']);

  await mouse.down({ button: 'right' });
  await mouse.up({ button: 'right' });
  expect(await game.get('BUY_CONF')).toBe(null);
  for (const [key, rims] of [
    ['Escape', 0],
    ['Enter', 2],
  ] as const) {
    await mouse.down();
    await mouse.up();
    await game.frames(15, 30);
    expect(await cursor(), 'the button lies under the dialog').toBe('');
    await keyboard.press(key);
    expect(await game.get('[SCREEN, BUY_CONF, BODY.wheels.eq]')).toEqual(['garage', null, rims]);
  }
  expect(game.errors).toEqual([]);
  await game.close();
});

test('keys and the wheel do nothing behind what covers the screen', async () => {
  const game = await openGame({ storage: { zq_money: 9000 } });
  const tryAll = `for (const key of ['ArrowRight', 'Enter']) bench.key('keydown', key);
    cv.dispatchEvent(new WheelEvent('wheel', { deltaY: 100 }))`;
  await game.eval("navPush('garage'); garEnterTab('wheels')");
  await game.frames(2);
  for (const cover of ['ML.on', 'LIG3Q.on', 'KAYIT_BEKLE.on', 'AD_RET.on']) {
    await game.eval(
      `${cover} = true; ${tryAll}; askBuy(() => (MONEY = 0), 1, ''); BUY_CONF.openedAt = -1000; ${tryAll}`,
    );
    expect(await game.get('[VIEW.wheels, MONEY]'), cover).toEqual([0, 9000]);
    await game.eval(`${cover} = false; BUY_CONF = null`);
  }

  await game.eval(`startFreeRide(); ${tryAll}`);
  expect(await game.get('[ML.on, S.cranking]')).toEqual([true, 0]);
  await game.close();
});

test('nothing sticks, keys work in any alphabet and change lanes, and shortcuts are the browser’s', async () => {
  const game = await openGame();
  const send = (type: string, init: KeyboardEventInit) =>
    game.eval(`void window.dispatchEvent(new KeyboardEvent('${type}', ${JSON.stringify(init)}))`);
  await game.eval('startFreeRide()');
  await game.loaded();
  await game.frames(2);

  await send('keydown', { key: 's', code: 'KeyS', ctrlKey: true });
  await send('keydown', { key: 'ф', code: 'KeyA' });
  await send('keydown', { key: 'D', code: 'KeyD' });
  expect(await game.get('[keys.a, keys.s, keys.d].map(Boolean)')).toEqual([true, false, true]);
  await send('keyup', { key: 'a', code: 'KeyA' });
  await send('keyup', { key: 'ð', code: 'KeyD' });
  expect(await game.get('[keys.a, keys.d]')).toEqual([false, false]);

  const { mouse } = game.page;
  await pointAt(game, '({ ...PEDALS.gas, y: PED_Y, h: PED_H })');
  await mouse.down();
  await mouse.down({ button: 'right' });
  await mouse.up({ button: 'right' });
  await mouse.move(1200, 700);
  await mouse.up();
  await pointAt(game, 'START_BTN');
  expect(await game.get('pointerMap.size'), 'a pedal let go beside the window').toBe(0);

  await game.eval('S.speed = 10');
  for (const [key, lane] of [
    ['ArrowUp', 1],
    ['f', 0],
  ] as const) {
    await game.press(key, 0.3);
    expect(await game.get('S.lane')).toBe(lane);
  }
  await game.close();
});
