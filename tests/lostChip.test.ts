/** The browser's graphics process dies, and takes along whatever it held. */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { closeGames, type Game, openGame } from './bench';
import { driveOn } from './bench/routes';

let game: Game;

/**
 * In the page: `die()` blanks all canvases, and what was made from them, as a browser does: the main one is back first, and
 * the others take no drawing for a moment yet. `stale` names whoever draws one that has not been emptied since.
 */
const INSTRUMENTS = `{
  const { prototype } = CanvasRenderingContext2D;
  const { getContext } = HTMLCanvasElement.prototype;
  const contexts = new Set(), copies = new Set(), blank = new WeakSet();
  let away = false;
  const isMain = ({ id }) => id === 'c';
  globalThis.stale = new Set();
  HTMLCanvasElement.prototype.getContext = function (kind, options) {
    const context = getContext.call(this, kind, options);
    // Pixels that are read stay in the game's own memory.
    if (kind === '2d' && context && !context.getContextAttributes().willReadFrequently) contexts.add(context);
    return context;
  };
  const makeBitmap = createImageBitmap;
  globalThis.createImageBitmap = async (source, ...rest) => {
    const bitmap = await makeBitmap(source, ...rest);
    if (source instanceof HTMLCanvasElement) copies.add(bitmap);
    return bitmap;
  };
  const { set, ...width } = Object.getOwnPropertyDescriptor(HTMLCanvasElement.prototype, 'width');
  Object.defineProperty(HTMLCanvasElement.prototype, 'width', {
    ...width,
    set(value) {
      blank.delete(this);
      set.call(this, value);
    },
  });
  for (const name of ['clearRect', 'putImageData', 'drawImage']) {
    const draw = prototype[name];
    prototype[name] = function (...args) {
      if (name !== 'drawImage') blank.delete(this.canvas);
      else if (blank.has(args[0])) {
        stale.add(new Error().stack.split('\\n').slice(2, 9).map((line) => line.trim().split(' ')[1]).join(' < '));
        if (!isMain(this.canvas)) blank.add(this.canvas);
      }
      return draw.apply(this, args);
    };
  }
  prototype.isContextLost = function () {
    return away && !isMain(this.canvas);
  };
  const empty = () => {
    for (const copy of copies) blank.add(copy);
    for (const context of contexts) {
      context.reset();
      if (!isMain(context.canvas)) blank.add(context.canvas);
    }
  };
  globalThis.die = () => {
    away = true;
    empty();
    setTimeout(() => {
      empty();
      away = false;
    }, 100);
    document.querySelector('#c').dispatchEvent(new Event('contextrestored'));
  };
}`;

beforeAll(async () => {
  game = await openGame({ maps: true, prepare: (page) => page.addInitScript(INSTRUMENTS) });
  await game.eval('loadMissionCode()');
});
afterAll(async () => {
  await closeGames();
  expect(game.errors).toEqual([]);
});

const CARGO_FLIGHT = `
  GOREV.oturum = { sid: 'run', gun: '', gorev: 'kargo', tip: 'tam', sev: 0, son: 0, sk: 0, uid: '' };
  GOREV.izin = 1;
  missions.OGK_GIR = true;
  kuStart();
  missions.OGK_GIR = false;
  GOREV.oturum = null`;

test.each([
  ['the main menu', '', 60],
  ['the career', "navPush('levels')", 60],
  ['the showroom', "navPush('cars')", 120],
  ['a night in the rain', 'startFreeRide(); Object.assign(weather, { NIGHT: true, RAINY: true })', 0],
  ['the fjord', driveOn('fjord', 'day'), 0],
  ['the Bosphorus, while it loads', driveOn('bogaz3d', 'night'), 30],
  ['a cargo flight', CARGO_FLIGHT, 0],
])('%s: all that was lost is painted anew', async (_, open, frames) => {
  await game.eval(`navReset('menu'); ${open}`);
  await game.frames(frames);
  if (frames === 0) await game.loaded(true);
  await game.frames(30);
  await game.eval('die()');
  await game.frames(20);
  if (await game.get('ML.on')) await game.loaded(true);
  await game.eval('stale.clear()');
  await game.frames(60);
  expect(await game.get('[...stale]')).toEqual([]);
  expect(await game.eval('composeRoad()')).toBe(true);
});

test('the career, while a finger holds its cards between two chapters: the backdrop of neither is drawn', async () => {
  const held = 'LVW.p = LVW.hedef - 0.5';
  await game.eval("navReset('menu'); navPush('levels')");
  await game.frames(60);
  await game.eval('karHedefGit(LVW.hedef + 1)');
  await game.frames(120);
  await game.frames(1, 60, held);
  await game.eval('die()');
  await game.frames(20, 60, held);
  await game.eval('stale.clear()');
  await game.frames(20, 60, held);
  expect(await game.get('[...stale]')).toEqual([]);
});
