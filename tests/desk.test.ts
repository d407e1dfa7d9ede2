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

test('a level is reached and won with keys and one mouse', async () => {
  // Levels 0 to 12 of 'egitim' are stored as done, so that 'sehir' can be played right away.
  const game = await openGame({
    storage: { zq_eg13: '1', zq_lvch: 'sehir', zq_done: { egitim: [...Array(13).keys()] }, zq_prog: { egitim: 13 } },
  });
  await game.page.keyboard.press('Enter');
  await pointAt(game, 'karDevamR(karKartR(1))');
  await game.page.mouse.down();
  await game.page.mouse.up();
  await game.loaded();
  // Plays in stretches of 15 frames, half a second each, and gives up after 120 of them, a minute
  // of play. A car that gets stuck then fails the next check instead of hanging the test.
  for (let stretch = 0; stretch < 120 && !(await game.get('levelOver()')); stretch++)
    await game.frames(15, 30, 'driveBy(KEYS_AND_MOUSE)');
  // The loop ends when the level is lost too, so the win has to be checked by itself.
  expect(await game.get("lvlDone('sehir', 0)")).toBe(true);
  expect(game.errors).toEqual([]);
  await game.close();
});

test('keys and the wheel do nothing behind what covers the screen', async () => {
  const game = await openGame();
  // Tries both inputs in one script: the wheel over a settings page that can scroll, then Enter on
  // the menu. The result tells whether the page moved and which screen is open.
  const tryAll = `navReset('settings'); SETV.tab = 'drive'; cv.dispatchEvent(new WheelEvent('wheel', { deltaY: 100 }));
    navReset('menu'); bench.key('keydown', 'Enter'); [SETV.scroll > 0, SCREEN]`;
  for (const cover of ['ML.on', 'LIG3Q.on', 'KAYIT_BEKLE.on', 'AD_RET.on']) {
    expect(await game.eval(`${cover} = true; ${tryAll}`), cover).toEqual([false, 'menu']);
    await game.eval(`${cover} = false`);
  }
  // The counterpart: with nothing in the way the same script scrolls and opens the levels, so it
  // was the covers that held the input back.
  expect(await game.eval(tryAll)).toEqual([true, 'levels']);

  // Enter comes in the same script as the start, while the loading screen is still up, and must
  // not crank the engine.
  await game.eval("startFreeRide(); bench.key('keydown', 'Enter')");
  expect(await game.get('[ML.on, S.cranking]')).toEqual([true, 0]);
  await game.close();
});

test('nothing sticks, keys work in any alphabet, and shortcuts are the browser’s', async () => {
  const game = await openGame();
  // The events are built by hand so that `key` and `code` can differ, as they do on another
  // keyboard layout.
  const send = (type: string, init: KeyboardEventInit) =>
    game.eval(`void window.dispatchEvent(new KeyboardEvent('${type}', ${JSON.stringify(init)}))`);
  await game.eval('startFreeRide()');
  await game.loaded();
  await game.frames(2);

  // With Ctrl held, S is the browser's shortcut for saving, so `keys.s` must stay false.
  await send('keydown', { key: 's', code: 'KeyS', ctrlKey: true });
  await send('keydown', { key: 'ф', code: 'KeyA' });
  await send('keydown', { key: 'D', code: 'KeyD' });
  expect(await game.get('[keys.a, keys.s, keys.d].map(Boolean)')).toEqual([true, false, true]);
  await send('keyup', { key: 'a', code: 'KeyA' });
  // The release names another letter than the press did, 'ð' after 'D'. Matched by letter, the key
  // would stay down for good; matched by its place, KeyD, it is let go.
  await send('keyup', { key: 'ð', code: 'KeyD' });
  expect(await game.get('[keys.a, keys.d]')).toEqual([false, false]);

  const { mouse } = game.page;
  await pointAt(game, '({ ...PEDALS.gas, y: PED_Y, h: PED_H })');
  await mouse.down();
  // A click of the right button while the left one holds the pedal must not leave a second pointer
  // behind.
  await mouse.down({ button: 'right' });
  await mouse.up({ button: 'right' });
  // This point lies outside the window of 960 by 540, so the button is let go where the canvas
  // gets no ordinary event.
  await mouse.move(1200, 700);
  await mouse.up();
  await pointAt(game, 'START_BTN');
  expect(await game.get('pointerMap.size'), 'a pedal let go beside the window').toBe(0);
  await game.close();
});

test('the first letter typed at the question for a name replaces the proposal, which Enter does not accept', async () => {
  const game = await openGame();
  await game.eval("askNameAgain('PILOT55083', '')");
  const blur = () => game.eval('document.activeElement.blur()');
  const typed = () => game.page.inputValue('#zq-nick input');
  await game.page.keyboard.press('Enter');
  expect([await typed(), await game.get('nickAsked()')]).toEqual(['PILOT55083', true]);
  // Without focus in the field, the letters typed next have to find their way into it by
  // themselves.
  await blur();
  await game.page.keyboard.type('Mats');
  expect(await typed()).toBe('Mats');
  await blur();
  // The text is now the player's own and no longer the proposal, so more letters are added to it
  // and do not replace it.
  await game.page.keyboard.type('77');
  expect(await typed()).toBe('Mats77');
  await game.page.keyboard.press('Enter');
  expect(await game.get('[nickAsked(), NICK.n]')).toEqual([false, 'Mats77']);

  await game.eval("askNameAgain('PILOT55083', '')");
  // The click puts the caret somewhere inside the text, so 'na' may land between other letters.
  // That is why only the length is checked: 'An' has replaced the proposal, and two more make
  // four.
  for (const letters of ['An', 'na']) {
    await game.page.click('#zq-nick input');
    await game.page.keyboard.type(letters);
  }
  expect(await typed()).toHaveLength('Anna'.length);
  await game.close();
});

test('Enter and Escape end a conversion to Japanese letters, and only then the question', async () => {
  const game = await openGame();
  // Playwright's keyboard cannot compose text, so the conversion goes through Chromium's own
  // protocol.
  const browser = await game.page.context().newCDPSession(game.page);
  const convert = (text: string) =>
    browser.send('Input.imeSetComposition', { text, selectionStart: text.length, selectionEnd: text.length });
  await game.eval("window.answers = []; askText('?', 40, (text) => answers.push(text))");
  // During a conversion both keys belong to the input method. If the question took them, Escape
  // would close it and Enter would send half-written text.
  for (const key of ['Escape', 'Enter']) {
    await convert('へや');
    await game.page.keyboard.press(key);
    expect(await game.get('[txtOpen(), answers]'), key).toEqual([true, []]);
  }
  // This ends the conversion with the chosen letters. The next Enter is an ordinary one and gives
  // exactly one answer.
  await browser.send('Input.insertText', { text: '部屋' });
  await game.page.keyboard.press('Enter');
  expect(await game.get('answers')).toEqual(['部屋']);
  await game.close();
});
