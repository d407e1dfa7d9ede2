/*
 * Plays levels in a real page and checks their pay, their grade and what the screen shows before,
 * during and after them. The tests open a game each, so none depends on the state another has
 * left. Most jump straight into a situation by setting the game's variables, while the first
 * drives a level to its end and then reloads the page to see what was stored.
 */
import { afterAll, expect, it } from 'vitest';
import { closeGames, type DrawCall, openGame } from './bench';

afterAll(closeGames);

it('a level driven in view is paid, graded and still won after a restart', async () => {
  // Starting with no money makes the 625 below exactly the pay for this level.
  const game = await openGame({ storage: { zq_money: 0 } });
  await game.eval('startLevel(1, 5)');
  await game.loaded();
  // At most 40 rounds of 30 frames are driven, so a level that does not end fails at the check
  // below instead of running on.
  for (let second = 0; second < 40 && !(await game.get('levelOver()')); second++)
    await game.frames(30, 30, 'driveStep()');
  expect(await game.get('[lvlDoneT, LS.reason, MONEY]')).toEqual([1, '', 625]);

  await game.reload();
  // The same 625 after the reload shows that the pay was stored and not given a second time.
  expect(await game.get("[MONEY, lvlDone('sehir', 5), lvrGet('sehir', 5)]")).toEqual([
    625,
    true,
    expect.stringMatching(/[SAB]/),
  ]);
  expect(game.errors).toEqual([]);
});

it('a race shows its speed camera, and can be won in an instant for other tests', async () => {
  const game = await openGame();
  // At 750 the sign reads 150 m, which puts the camera at 900.
  await game.eval('startLevel(10, 7); ML.on = false; S.dist = 750');
  expect(await game.texts()).toEqual(expect.arrayContaining(['📸 120 km/s', '150 m']));
  expect(await game.eval('winLevel(10, 7)')).toMatchObject({ won: true });
  await game.frames(5);
  expect(game.errors).toEqual([]);
});

it('the first championship race, whose number is 0, shows its start lights', async () => {
  const game = await openGame();
  // The chapter is looked up by its key, so its place in the list may change. Race 0 matters
  // because 0 counts as false in a plain condition.
  await game.eval("startLevel(CHAPTERS.findIndex(({ key }) => key === 'yuz'), 0); ML.on = false");
  const lightsShow = async () =>
    (await game.eval<DrawCall[]>('bench.recordCalls(drawStartLights)')).some(({ name }) => name === 'drawImage');
  expect(await lightsShow()).toBe(true);
  await game.frames(150, 30);
  expect([await game.get('LS.green'), await lightsShow()]).toEqual([true, false]);
});

it.each(['lvlDoneT', 'lvlFailT'])(
  'a start that waits for the server says so over the result card (%s)',
  async (card) => {
    const game = await openGame();
    await game.eval(`startLevel(1, 5); ML.on = false; career.${card} = 1; playNetNote('sunucuya bağlanıyor…')`);
    expect(await game.texts()).toContain('sunucuya bağlanıyor…');
  },
);

it('a chapter card whose content changes while it is half painted is never shown so', async () => {
  const game = await openGame();
  await game.eval("go('levels'); karYenile(true)");
  const colours: number[] = [];
  // Each round lets the painting get one step further before the level is marked as done, so the
  // change falls at a different point of the work.
  for (let things = 1; things <= 8; things++) {
    // Without time, a rehearsal makes one thing.
    await game.eval(`
      releaseScopes('menus');
      shell.SCREEN = 'game';
      for (let i = 0; i < ${things}; i++) rehearseOnce(karKartlarCiz, -1);
      shell.SCREEN = 'levels';
      markDone(CHAPTERS[0].key, ${things});
      karYenile(true);
      noteFrameBegins();
      noteFrameBegins();`);
    // A frame that is late leaves what it can to the next.
    await game.wait(0.03);
    // Pixel coordinates ignore the transform, hence the factor RS. The 20 units left out on all
    // sides keep the card's border out of the count. Read as 32-bit numbers, pixels can be counted
    // by colour in a Set.
    colours.push(
      await game.eval(`{
        ctx.setTransform(RS, 0, 0, RS, 0, 0);
        karKartlarCiz();
        const { x, y, w, h } = karKartR(1);
        const { data } = ctx.getImageData((x + 20) * RS, (y + 20) * RS, (w - 40) * RS, (h - 40) * RS);
        new Set(new Uint32Array(data.buffer)).size;
      }`),
    );
  }
  // The poorest of the eight pictures decides, so one card shown half painted is enough to fail.
  expect(Math.min(...colours)).toBeGreaterThan(100);
});
