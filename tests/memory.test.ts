import { afterAll, expect, test } from 'vitest';
import { closeGames, type Game, openGame } from './bench';

afterAll(closeGames);

/** Notes every canvas, whoever makes it and whether or not he tells the game's census. */
const WATCH_CANVASES = `window.canvases = [];
  const create = document.createElement.bind(document);
  document.createElement = (tag) => {
    const element = create(tag);
    if (tag === 'canvas') canvases.push(new WeakRef(element));
    return element;
  }`;

async function megapixels(game: Game): Promise<number> {
  for (let round = 0; round < 2; round++) await game.eval("gc({ type: 'major', execution: 'async' })");
  return game.get('canvases.reduce((sum, ref) => sum + (ref.deref()?.width * ref.deref()?.height || 0), 0) / 1e6');
}

async function tour(game: Game): Promise<void> {
  for (const screen of ['menu', 'garage', 'cars', 'skinshop', 'levels', 'menu']) {
    await game.eval(`go('${screen}')`);
    await game.frames(120, 20);
  }
}

test('a critical warning on the menu leaves 2.5 million pixels at most, and all comes back when it is needed', async () => {
  const game = await openGame({ prepare: (page) => page.addInitScript(WATCH_CANVASES) });
  const drive = async () => {
    await game.eval('startFreeRide(); NIGHT = RAINY = true');
    await game.loaded(true);
    await game.frames(30);
    await game.eval("navReset('menu')");
  };
  await tour(game);
  await drive();
  await tour(game);
  const before = await megapixels(game);
  expect(await game.get('cvCensus().mpx')).toBeCloseTo(before, 0);

  await game.eval('zqMemLow(15)');
  // Pictures are freed a few at a time.
  await game.wait(1);
  const after = await megapixels(game);
  expect(before).toBeGreaterThan(5);
  expect(after).toBeLessThan(2.5);
  await tour(game);
  await drive();
  expect(game.errors).toEqual([]);
  await game.close();
});

/** Notes how often the collector is sent for, which takes a buffer of more than 100 MB. */
const WATCH_COLLECTOR = `window.calls = 0;
  globalThis.ArrayBuffer = new Proxy(ArrayBuffer, {
    construct(made, [bytes, ...others], target) {
      if (bytes > 1e8) calls++;
      return Reflect.construct(made, [bytes > 1e8 ? 0 : bytes, ...others], target);
    },
  })`;

/** One after another, each from within the last: how its loading begins, and what ends that. */
const DRIVES: [name: string, load: string, start?: string][] = [
  ['a level', 'startLevel(0, 0)'],
  ['its retry', 'startLevel(0, 0)'],
  ['a ghost race', 'mpGhostStart(null)'],
  ['another', 'mpGhostStart(null)'],
  ['one after the window has changed its size', 'loseRacePicture(); mpGhostStart(null)'],
  ['a rematch in a room', "MP.code = MPL.lastCode = 'ABCD'; mlBegin('mp')", 'mpGhostStart(null)'],
];

test('the collector is sent for once before each drive, also where one follows on another', async () => {
  const game = await openGame();
  await game.eval(WATCH_COLLECTOR);
  const calls: unknown[] = [];
  for (const [name, load, start = 'mlEnd()'] of DRIVES) {
    await game.eval(`calls = 0; ${load}`);
    await game.frames(60);
    await game.eval(start);
    await game.frames(300);
    calls.push([name, await game.get('calls')]);
  }
  expect(calls).toEqual(DRIVES.map(([name]) => [name, 1]));
  await game.close();
});
