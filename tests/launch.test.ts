import { afterAll, expect, test } from 'vitest';
import { closeGames, type Game, openGame } from './bench';

afterAll(closeGames);

/** The second, since the page's start, at which each of the conditions first holds. */
function timeline(game: Game, conditions: string[]): Promise<number[]> {
  return game.eval(`{
    const tests = [${conditions.map((condition) => `() => ${condition}`).join()}], times = [];
    while (performance.now() < 60000 && times.length < tests.length) {
      bench.passTime(10);
      if (tests[times.length]()) times.push(performance.now() / 1000);
    }
    times }`);
}

const LOADING = "document.querySelector('#zq-load.on')";
const GONE = "!document.getElementById('zq-load')";

test.each([
  ['everything ready', 'trophies', '', 7.1],
  ['the menu never ready', 'menu', '', 10.1],
  ['the sync never ready', 'trophies', "uid: 'someone', token: 'unanswered'", 13.1],
])('with %s', async (_, screen, account, gone) => {
  const game = await openGame({ launch: true });
  // Without frames the car park never fills, and it is waited for only on the menu.
  await game.eval(`go('${screen}'); GYK.bootBitti = true; Object.assign(CLOUD, { ${account} })`);
  expect(await timeline(game, [LOADING, GONE])).toEqual([2.4, gone]);
  expect(game.errors).toEqual([]);
  await game.close();
});

test('a downloaded update is applied, and the restart that follows skips the splash', async () => {
  const game = await openGame({
    launch: true,
    prepare: (page) =>
      page.addInitScript(`window.update = { p: 'down', pct: 37.5, nv: '2' };
      window.ZQUPD = { state: () => JSON.stringify(update), apply: () => (window.applied = true) }`),
  });
  await game.page.route('**/version.json*', (route) => route.fulfill({ json: { size: 12 * 2 ** 20 } }));
  await game.wait(20);
  expect(await game.page.textContent('#zq-load-txt')).toBe('GÜNCELLEME İNDİRİLİYOR  %37  ·  4,4 / 12,0 MB  ·  v2');
  await game.set('update.p', 'ready');
  await game.wait(2);
  expect(game.server.network.to('save'), 'the save goes first').not.toEqual([]);
  expect(await game.get('[applied, logoAtlaOku(), logoAtlaOku()]')).toEqual([true, true, false]);
  await game.close();
});

test('a missing picture is asked for three times and then counts as done; the queue runs in three lanes', async () => {
  const game = await openGame({ launch: true });
  const asked: string[] = [];
  game.page.on(
    'request',
    (request) => request.url().includes('absent') && asked.push(request.url().replace(/.*\/|v=[^&]*&?/g, '')),
  );
  await game.holdPreload('!window.queueRuns');
  await game.eval("img('absent'); bench.loadsDone()");
  await game.wait(1.25);
  expect(asked).toEqual(['absent.webp?']);
  await game.wait(5);
  expect(asked).toEqual(['absent.webp?', 'absent.webp?r=1', 'absent.webp?r=2']);
  expect(await game.get("[imgOk('absent'), img('absent').failed]")).toEqual([false, true]);
  expect(
    await game.get('[...IMG.values()].filter((image) => image.failed || image.naturalWidth).length - BOOT.img'),
  ).toBe(0);

  const started = await game.eval(
    "window.queueRuns = true; preloadQueue(['q1', 'q2', 'q3', 'q4', 'q5'], 3); ['q3', 'q4'].map((name) => IMG.has(name))",
  );
  expect(started).toEqual([true, false]);
  await game.close();
});

test('the native app restarts once after a fresh start and after a long absence, never under a finger', async () => {
  const prepare: Parameters<typeof openGame>[0] = {
    launch: true,
    prepare: (page) => page.addInitScript('window.restarts = 0; window.ZQUPD = { restart: () => restarts++ }'),
  };
  const idle = await openGame(prepare);
  await idle.wait(20);
  expect(await idle.get('restarts')).toBe(1);
  await idle.reload();
  for (const [minutes, restarts] of [
    [4.9, 0],
    [5.2, 1],
  ]) {
    await idle.setHidden(true);
    await idle.eval(`bench.passTime(${minutes * 60_000})`);
    await idle.setHidden(false);
    expect(await idle.get('restarts')).toBe(restarts);
  }
  // It would take the storage back from the tab that is played.
  await idle.eval("localStorage.setItem('zq_tab', 'a later tab')");
  await idle.setHidden(true);
  await idle.eval('bench.passTime(6 * 60_000)');
  await idle.setHidden(false);
  expect(await idle.get('restarts'), 'a forgotten tab').toBe(1);

  await idle.close();

  const busy = await openGame(prepare);
  expect(await busy.eval('ONAY.ac = true; bench.passTime(7000); restarts'), 'under the consent').toBe(0);
  await busy.eval(`document.getElementById('zq-load').dispatchEvent(new PointerEvent('pointerdown'))`);
  expect(await busy.eval('ONAY.ac = false; bench.passTime(9000); restarts'), 'after a tap while loading').toBe(0);
  await busy.close();
});

test('without a network the preload waits, and a long absence does not reload the page', async () => {
  const game = await openGame();
  await game.page.context().setOffline(true);
  await game.holdPreload('false');
  await game.eval("void preloadQueue(['later'], 1)");
  expect(await game.get("IMG.has('later')")).toBe(false);
  await game.setHidden(true);
  await game.eval('bench.passTime(6 * 60_000)');
  await game.setHidden(false);
  await game.frames(60);
  expect(await game.get('S.time')).toBeCloseTo(1, 1);
  await game.close();
});

test.each([
  ['a browser gets the playable layout', '', 540],
  ['the native shell keeps its portrait layout', 'window.ZQDIAG = {}', 960],
])('at the plain address %s', async (_, bridge, height) => {
  const game = await openGame({ launch: true, prepare: (page) => page.addInitScript(`{${bridge}}`) });
  await game.page.goto(new URL('/index.html', game.page.url()).href);
  await game.started(true);
  expect(await game.get('[DH, AST]')).toEqual([height, 'assets/']);
  await game.close();
});
