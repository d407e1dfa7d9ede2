/** The cargo flight under a player's fingers. Its rules are tested beside its code. */
import { afterAll, expect, test } from 'vitest';
import { moveToDayOf } from '../server/testing/missionDay';
import { closeGames, type Game, openGame, openServer } from './bench';

afterAll(closeGames);

/** In the page: drives and flies on, unseen, by touches alone. */
const BY_HAND = `globalThis.playUntil = (done) => {
  for (let frame = 0; frame < 15000 && !done(); frame++) {
    S.time += 1 / 60;
    driveBy(FINGERS);
    raceScreen.step(1 / 60);
  }
  return KU.t;
}; undefined`;

/** Neither 3D nor any of the mission's pictures and sounds. */
async function takeShowAway(game: Game): Promise<void> {
  await game.page.route(/assets\/(cargo|crash)\//, (route) => route.abort());
  await game.eval('loadMissionCode()');
  await game.eval('KU_GL.izin = false');
}

test.each([
  ['easy', 0, 26_500, false],
  ['hard, with none of its media', 1, 28_000, true],
])('the whole mission, %s, is won by touches alone, and paid once', async (_, choice, money, bare) => {
  const server = await openServer({ env: { STAND_INS: '1' } });
  moveToDayOf('kargo', server.clock);
  const game = await openGame({ server, storage: { zq_lang: 'en' } });
  const inTime = (script: string) =>
    expect.poll(async () => {
      await game.wait(1);
      await game.frames(1);
      return game.get(script);
    });
  if (bare) await takeShowAway(game);
  await inTime('gorevGorunur()').toBe(true);
  await game.tapOn('MENU_GOREV');
  await inTime('GOREV.d.gorev').toBe('kargo');
  await game.tapOn(`gorevGeo().sevB[${choice}]`);
  await inTime('[SCREEN, KU.on]').toEqual(['game', true]);
  await game.loaded();
  // A free drive would throw the day's run away.
  expect(await game.texts()).not.toContain('🔄 RETRY');

  await game.eval('shell.ctx.scale(2, 2)');
  await game.frames(2);
  expect(await game.get('[KU_IZ.say, kuIzBirim()]')).toEqual([{ sizinti: 1, hata: 0 }, true]);

  await game.eval(BY_HAND);
  // The server believes no flight that took longer than its own clock says.
  const seconds = await game.eval<number>(`playUntil(() => KU.res || (KU.ph === 'kalkis' && KU.P.h > 105))`);
  await game.press('Enter');
  expect(await game.get('S.running')).toBe(true);
  await game.wait(seconds + 5);
  await game.eval(`playUntil(() => KU.res)`);
  await game.frames(20, 20);
  expect(await game.texts()).toContain('✅ WE MADE IT!');
  await game.tap(480, 200);
  await game.frames(1);
  expect(await game.get('KU.ph')).toBe('zafer');
  await game.frames(30, 20);
  await game.tap(480, 200);
  await game.frames(2);
  expect(await game.texts()).toEqual(expect.arrayContaining(['✅ MISSION COMPLETE', '✕ CLOSE']));

  await game.tapOn(`kuBtn('kart')`);
  await inTime('MONEY').toBe(money);
  await game.wait(30);
  await game.frames(2);
  expect([await game.get('MONEY'), game.errors]).toEqual([money, []]);
});
