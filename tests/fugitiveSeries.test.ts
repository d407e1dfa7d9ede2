/** The fugitive series under a player's fingers. Its rules are tested beside its code. */
import { afterAll, expect, test } from 'vitest';
import { closeGames, openGame, openServer } from './bench';

afterAll(closeGames);

/** In the page: flees by touches alone, unseen. */
const ESCAPE = `for (let frame = 0; frame < 6000 && !KU.res; frame++) {
  S.time += 1 / 60;
  driveBy(FINGERS);
  raceScreen.step(1 / 60);
}`;

test('an escape is won by touches alone, and the next begins as soon as the win has been saved', async () => {
  const server = await openServer();
  const game = await openGame({ server, maps: true, storage: { zq_lang: 'en', zq_money: 0 } });
  await game.eval("startLevel(CHAPTERS.findIndex(({ key }) => key === 'kacak'), 0)");
  // The missions' code may still be on its way.
  await expect.poll(() => game.get('KU.on')).toBe(true);
  await game.loaded();
  await game.frames(60, 20);
  expect(await game.texts()).toEqual(expect.arrayContaining(['Wrong Place, Wrong Time', 'HORN', 'FLASH']));
  await game.eval(ESCAPE);
  await game.frames(20, 20);
  expect(await game.texts()).toContain('YOU LOST THEM!');

  server.network.next('save', 'hold answer');
  await game.frames(60, 20);
  expect(await game.get("[lvlDoneT, MONEY, lvlDone('kacak', 0)]")).toEqual([1, 750, true]);
  await game.wait(9);
  await expect.poll(() => server.network.held).toBe(1);
  await game.tapOn('lvlDoneBtns().next');
  await game.frames(2);
  expect(await game.get('[SCREEN, TOAST.note]')).toEqual(['levels', 'Saving…']);
  await server.network.release();
  await game.wait(1);
  await game.frames(2);
  expect(await game.get('[SCREEN, KU.sp.idx, KU.ph]')).toEqual(['game', 1, 'radio']);

  // Whoever leaves before the card comes has won all the same.
  await game.loaded();
  await game.eval("kuFaz('kacis'); KU.tPh = KU.sp.kacisT");
  await game.frames(20, 20);
  await game.eval('quitToMenu()');
  await game.frames(3);
  await game.reload();
  expect(await game.get("[lvlDone('kacak', 1), MONEY]")).toEqual([true, 750 + 850]);
  expect(game.errors).toEqual([]);
});
