import { afterAll, expect, test } from 'vitest';
import { closeGames, type Game, openGame } from './bench';

afterAll(closeGames);

async function onTheRoad(): Promise<Game> {
  const game = await openGame();
  await freshDrive(game);
  return game;
}

async function freshDrive(game: Game): Promise<void> {
  await game.eval('startFreeRide()');
  await game.loaded();
  await game.frames(30);
}

test('the same drive with keys alone and with two fingers alone', async () => {
  const game = await onTheRoad();
  await game.press('Enter', 2);
  await game.keyDown('a');
  await game.frames(30);
  await game.press('e');
  await game.keyDown('d');
  await game.frames(30);
  await game.keyUp('a');
  await game.frames(120);
  await game.keyUp('d');
  const byKeys = await game.get<number>('S.speed');
  expect(byKeys).toBeGreaterThan(3);

  await freshDrive(game);
  const [clutch, gas] = await game.get<number[]>('[PEDALS.clutch.x + 40, PEDALS.gas.x + 50]');
  const lever = await game.get<{ x: number; y: number; w: number; h: number }>('LEVER');
  await game.tapOn('START_BTN');
  await game.frames(120);
  await game.down(clutch, 480, 1);
  await game.down(lever.x + lever.w / 2, lever.y + lever.h / 2, 2);
  await game.move(lever.x + 35, lever.y + lever.h / 2, 2);
  await game.move(lever.x + 35, lever.y + 20, 2);
  await game.up(lever.x + 35, lever.y + 20, 2);
  await game.down(gas, 400, 2);
  await game.move(clutch, 480, 2);
  await game.frames(30);
  expect(await game.get('[S.gear, S.clutch, S.gas]')).toEqual(['1', 1, 1]);
  await game.up(clutch, 480, 1);
  await game.frames(120);
  expect(await game.get('[S.clutch, S.gas]')).toEqual([0, 1]);
  expect((await game.get<number>('S.speed')) / byKeys).toBeCloseTo(1, 0);
  expect(game.errors).toEqual([]);
  await game.close();
});

test('back leaves a drive only on a second press within two seconds, and a result at once', async () => {
  const game = await onTheRoad();
  const back = () => game.get('[zqBack(), SCREEN]');
  expect(await back()).toEqual([true, 'game']);
  await game.wait(2.5);
  expect(await back()).toEqual([true, 'game']);
  await game.wait(1.5);
  expect(await back()).toEqual([true, 'menu']);
  expect(await back()).toEqual([false, 'menu']);

  await game.eval('startLevel(0, 0)');
  await game.frames(30);
  expect(await back()).toEqual([true, 'game']);
  await game.wait(0.2);
  expect(await game.texts()).toContain('Menüye dönmek için tekrar geri');
  // The drive that opens has not said so yet.
  await game.loaded();
  expect(await back()).toEqual([true, 'game']);

  await game.eval('startLevel(0, 0); lvlDoneT = 1');
  await game.loaded();
  expect(await back()).toEqual([true, 'levels']);
  await game.close();
});

test('a second tap on a button presses nothing on the next screen before that is on show', async () => {
  const game = await openGame();
  // As on a slow device, each frame has time for one picture only.
  await game.eval(`
    const now = performance.now;
    let spent = 0;
    performance.now = () => now() + (spent += 25);
    navPush('levels');
  `);
  const tapBack = async () => {
    await game.tapOn('KG.geriK');
    return game.get('SCREEN');
  };
  await game.frames(3);
  expect(await tapBack()).toBe('levels');
  await game.frames(30);
  expect(await tapBack()).toBe('menu');
  await game.close();
});

test("the browser's back button closes one screen at a time and keeps the page", async () => {
  const game = await openGame();
  await game.eval("navPush('settings'); navPush('trophies')");
  await game.tap(1, 1);
  for (const screen of ['settings', 'menu']) {
    await game.eval('history.back()');
    await expect.poll(() => game.get('[SCREEN, history.state]')).toEqual([screen, 'game']);
  }
  await game.close();
});

test('Escape leaves the room with the race, and a prize race takes two presses to forfeit', async () => {
  const game = await onTheRoad();
  await game.eval('MPR.on = true; window.calls = []; MP.leave = () => calls.push("leave")');
  await game.press('Escape');
  expect(await game.get('[SCREEN, MPR.on, calls]')).toEqual(['menu', false, ['leave']]);

  await freshDrive(game);
  await game.eval('Object.assign(MPR, { on: true, prize: true, green: true }); quitToMenu()');
  expect(await game.get('[SCREEN, calls]')).toEqual(['game', ['leave']]);
  await game.eval('quitToMenu()');
  expect(await game.get('[SCREEN, S.msg]')).toEqual([
    'mplobby',
    expect.stringContaining('katılım bedeli rakibe gitti'),
  ]);
  await game.close();
});

test('every question for a text gets exactly one answer, and its keys never reach the game', async () => {
  const game = await openGame();
  await game.eval(
    'window.answers = []; window.question = (multi) => askText("?", 4, (text) => answers.push(text), { multi }); question(); question()',
  );
  await game.page.keyboard.type('abcdef');
  await game.page.keyboard.press('Enter');
  await game.eval('question(true)');
  await game.page.keyboard.type('xy');
  expect(await game.page.textContent('.text-entry .counter')).toBe('2 / 4');
  await game.page.click('.text-entry .confirm', { force: true });
  await game.eval('question()');
  await game.page.keyboard.type('out');
  await game.wait(1);
  // Beside the field, where the menu has a button.
  const play = await game.get<{ x: number; y: number }>('MENU_PLAY');
  await game.page.mouse.click(play.x + 20, play.y + 20);
  await game.wait(1);
  await game.eval('question(); zqBack()');
  await game.wait(1);
  expect(await game.get('[answers, SCREEN, txtOpen(), Boolean(keys.a)]')).toEqual([
    [null, 'abcd', 'xy', 'out', null],
    'menu',
    false,
    false,
  ]);
  await game.close();
});
