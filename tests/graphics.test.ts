/*
 * Checks how the game picks its drawing quality and sheds memory, from the kind of graphics chip,
 * stored settings, the pace of races and memory warnings. Slow and fast races are simulated by
 * feeding frame lengths to the watches, so a minute of driving needs no drawing. The page is often
 * reloaded or sent to another screen afterwards, because some changes take effect only there.
 * Canvas widths are read as multiples of 960: 1920 stands for a ratio of 2, 1440 for 1.5 and 960
 * for 1.
 */
import { afterAll, expect, test } from 'vitest';
import { closeGames, type Game, openGame } from './bench';

afterAll(closeGames);

/** A race of equally long frames, through the graphics' watches alone. Gives the second of each change of level. */
function race(game: Game, frameMs: number, seconds: number): Promise<Record<string, number>> {
  // The braces keep the constants local, so that a second race can run in the same page, and the
  // last expression is what the evaluation gives back. Changes are filed under the new level, so a
  // level reached twice keeps its later time. The race ends without leaving the 'game' screen;
  // whatever waits for its end needs a navigation by the caller.
  return game.eval(`{
    const changes = {};
    go('game');
    for (let time = 0; time < ${seconds * 1000}; time += ${frameMs}) {
      const before = GAUTO_LV;
      bench.passTime(${frameMs});
      for (const watch of [gfxTick, perfObsKare, ogTick, zyfTick]) watch(performance.now(), ${frameMs});
      if (GAUTO_LV !== before) changes[GAUTO_LV] = time / 1000;
    }
    changes }`);
}

async function settled(options: Parameters<typeof openGame>[0]): Promise<Game> {
  // The ratio of 2 comes first so that options can override it.
  const game = await openGame({ ratio: 2, ...options });
  await game.wait(8);
  await game.frames(1);
  return game;
}

test('slow races go down the ladder; fewer pixels wait for the next launch; fast ones climb back', async () => {
  const game = await settled({});
  const changes = await race(game, 45, 65);
  // Level 2 is not among those expected. The times may be off by up to 3 s.
  for (const [level, second] of [
    [1, 18.2],
    [3, 39.7],
    [4, 61.1],
  ])
    expect(Math.abs(changes[level] - second)).toBeLessThan(3);
  await game.eval("navReset('garage')");
  await game.frames(2);
  // The level is stored and shadows are off, since the blur set to 9 reads back as 0, but the
  // canvas keeps its 1920 pixels until the reload below makes it 1440.
  expect(await game.get('[localStorage.zq_gauto, cv.width, EQN, (ctx.shadowBlur = 9, ctx.shadowBlur)]')).toEqual([
    '4',
    1920,
    0,
    0,
  ]);

  await game.reload();
  await game.frames(1);
  expect(await game.get('[GAUTO_LV, cv.width]')).toEqual([4, 1440]);
  // Integer keys of an object are listed in ascending order, so this names the levels reached, not
  // their sequence: from 4 the climb ends at 0.
  expect(Object.keys(await race(game, 16, 150))).toEqual(['0', '1', '3']);
  await game.close();
});

test('a choice by hand stops the ladder and wins; slow races then only earn a suggestion', async () => {
  const game = await settled({ storage: { zq_gauto: '3', zq_gauto_g539: '1', zq_gauto_t: '9999999999999' } });
  expect(await game.get('GAUTO_LV')).toBe(3);
  await game.eval("go('settings'); ogTick(performance.now(), 16); chooseResolution('1.5')");
  // The page starts on level 3. The only change during 35 s of slow frames is the one to level 0,
  // where the choice by hand keeps it.
  expect(Object.keys(await race(game, 55, 35))).toEqual(['0']);
  expect(await game.get('[cv.width, GQUAL, GFXW.pending, ZYO.pend]')).toEqual([1440, 'mid', true, true]);

  // The tap in the corner does not take up the suggestion; the one on its button does, which
  // lowers the quality and returns the resolution to automatic.
  await game.eval("navReset('menu'); gfxwCheck(); gfxwTap({ x: 0, y: 0 }); gfxwCheck(); gfxwTap(gfxwRects().ayar)");
  expect(await game.get('[GQUAL, RES_MODE, GFXW.on, perfObsMs()]')).toEqual(['lo', 'auto', false, 0]);
  await game.reload();
  expect(await game.get('[GQUAL, GFXW.done, ZYO.done]')).toEqual(['lo', true, true]);
  await game.close();
});

test.each([
  ['a software renderer', { renderer: 'Google SwiftShader' }, ['lo', 960, true]],
  ['a phone short of memory', { storage: { zq_gq4: '1' } }, ['lo', 1440, false]],
  ['a weak device', { storage: { zq_zayif: '1' } }, ['lo', 960, false]],
  ['a weak device whose owner chose', { storage: { zq_zayif: '1', zq_gfx2: 'hi' } }, ['hi', 1920, false]],
])('%s', async (_, options, expected) => {
  const game = await settled(options);
  expect(await game.get('[GQUAL, cv.width, GPU_SOFT]')).toEqual(expected);
  // A quality lowered by the game must not be stored as though the player had chosen it.
  expect(await game.get('gfxSaved()')).not.toBe('lo');
  await game.close();
});

test('software drawing is reported where a restart may help, not on a computer without a chip', async () => {
  const game = await settled({ renderer: 'llvmpipe', storage: { zq_gpu_var: '1' } });
  const state = '[GQUAL, gpuSoftBannerOn(), TOAST.ttl > 0]';
  expect(await game.get(state)).toEqual(['lo', true, true]);
  // Flag and toast are cleared first, so that what is read afterwards comes from the new probe and
  // not from the one at launch.
  const probeAnew = 'GPU_SOFT = false; TOAST.ttl = 0; gpuProbe(true)';
  expect(await game.get(`${probeAnew}; ${state}`)).toEqual(['lo', false, false]);
  // The renderer is the same as before. Only the presence of hardRestart differs, and it brings
  // back both banner and toast.
  expect(await game.get(`ZQDIAG.hardRestart = () => {}; ${probeAnew}; ${state}`)).toEqual(['lo', true, true]);
  await game.close();
});

test('a weak chip with slow races is classed once, and lightened only after the race', async () => {
  const game = await settled({ renderer: 'Mali-G52 MC2' });
  await race(game, 60, 11);
  // The race function has not left the 'game' screen, so the device is already classed while the
  // quality is still 'mid'. The menu brings the change.
  expect(await game.get('[zyfCihaz(), GQUAL]')).toEqual([true, 'mid']);
  await game.eval("navReset('menu')");
  await game.frames(1);
  expect(await game.get('[GQUAL, GAUTO_LV, JSON.parse(localStorage.zq_zyf).ms]')).toEqual(['lo', 6, 60]);
  await game.close();
});

test('a memory warning spares a race, and the game draws on after everything was freed', async () => {
  const game = await openGame();
  await game.eval("window.released = []; ZQ_ONBELLEK_KAYIT('test', (level) => released.push(level)); startFreeRide()");
  await game.loaded();
  await game.frames(180);
  // Neither level frees anything during the ride, whether it is given as a number or as text.
  expect(await game.get("[zqMemLow(10).n, zqMemLow('15').n, released]")).toEqual([0, 0, []]);
  await game.eval("navReset('menu')");
  expect(await game.get('[zqMemLow(10).n, zqMemLow(15).n > 1, released, GRAD.size]')).toEqual([0, true, [15], 0]);
  // The second ride has to build anew whatever the warning has thrown away.
  await game.eval('gpuHealFlush(); startFreeRide()');
  await game.loaded();
  await game.frames(180);
  expect(game.errors).toEqual([]);
  await game.close();
});

test('a browser that refuses canvases gets memory back before the next frame, and shows the career', async () => {
  const game = await openGame();
  // Only canvases outside the document are refused, so the visible one goes on drawing. The last
  // one refused is kept for the check below. The registered listener ends the refusals, which
  // means that surfaces can be had again only if memory is really released.
  await game.eval(`{
    const { getContext } = HTMLCanvasElement.prototype;
    globalThis.refusing = true;
    HTMLCanvasElement.prototype.getContext = function (...asked) {
      if (!refusing || this.isConnected) return getContext.apply(this, asked);
      globalThis.refused = this;
      return null;
    };
    ZQ_ONBELLEK_KAYIT('test', () => (refusing = false)); }`);
  await game.tapOn('MENU_PLAY');
  await game.frames(60);
  // The button that starts a level is green.
  expect(await game.get('ctx.getImageData(400, 367, 1, 1).data[1]')).toBeGreaterThan(150);

  await game.eval('refusing = true; guard(newSurface, 100, 100)');
  await game.frames(1);
  // The refused canvas has been shrunk to a width of 0. This time refusing is still true, so the
  // listener was not called again, and ZQ_MEM.n reads 1.
  expect(await game.get('[refused.width, refusing, ZQ_MEM.n]')).toEqual([0, true, 1]);
  await game.close();
});
