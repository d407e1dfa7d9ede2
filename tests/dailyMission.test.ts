/** The daily mission under a player's finger, from the menu's card to the coins. Its rules are in `src/missions/daily/`. */
import { afterAll, expect, test } from 'vitest';
import { closeGames, openGame, openServer } from './bench';

afterAll(closeGames);

/** In the page: a spike strip stops the thief after ten seconds, unseen. */
const UP_TO_THE_ARREST = `for (let frame = 0; frame < 4000 && MSN.ph !== 'cine'; frame++) {
  S.time += 1 / 60;
  if (MSN.t > 10 && !MSN.method) { MSN.ph = 'go'; msnCrashStart('spike'); }
  pursueStep();
  physics(1 / 60);
}`;

test('a chase is won, paid and doubled; a run that the page did not survive is closed for the next', async () => {
  const server = await openServer({ env: { STAND_INS: '1' } });
  const game = await openGame({ server, storage: { zq_lang: 'en' } });
  /** Lets time and frames pass until a script gives what is expected. */
  const inTime = (script: string) =>
    expect.poll(async () => {
      await game.wait(1);
      await game.frames(1);
      return game.get(script);
    });
  const shows = (text: string) => expect.poll(async () => (await game.texts()).join('|')).toContain(text);
  async function openScreen() {
    await inTime('gorevGorunur()').toBe(true);
    await game.tapOn('MENU_GOREV');
  }
  const chasing = () => inTime('[SCREEN, MSN.on, MSN_SEV]').toEqual(['game', true, 2]);

  await openScreen();
  await shows('3/3');
  await game.tapOn('gorevGeo().sevB[1]');
  await chasing();
  await game.loaded();
  await game.eval(UP_TO_THE_ARREST);
  await game.wait(20);
  await game.frames(12, 20);
  await game.tapOn('msnCineSkipRect()');
  await shows('Mission reward: 🪙 3,000');
  await game.tapOn('msnCardBtn(0)');
  await shows('✓ Adding it to your account');

  await game.wait(1);
  await game.tapOn('gorevSonucGeo().sag');
  // The ad's five seconds, and the server's confirmation.
  await game.wait(10);
  await inTime('MONEY').toBe(31_000);
  await shows('total 🪙 6,000');

  await game.tapOn('gorevSonucGeo().sag');
  await chasing();
  await game.reload();
  await openScreen();
  await game.tapOn('gorevGeo().sevB[1]');
  await inTime('GOREV.ov').toBe('terk');
  await shows('UNFINISHED MISSION');
  await game.tapOn('gorevGeo().back');
  await game.tapOn('gorevTerkGeo().evet');
  await chasing();
  expect([await game.get('GOREV.d.hak_kalan'), game.errors]).toEqual([0, []]);
});
