/** The daily mission under a player's finger, from the menu's card to the coins. Its rules are in `src/missions/daily/`. */
import { afterAll, expect, test } from 'vitest';
import { moveToDayOf } from '../server/testing/missionDay';
import type { MissionKind } from '../src/rules/wire/missions';
import { closeGames, openGame, openServer } from './bench';

afterAll(closeGames);

async function openOnDayOf(mission: MissionKind) {
  const server = await openServer({ env: { STAND_INS: '1' } });
  // The clock is moved before the game opens, so that the first answer from the server already
  // names the wanted mission.
  moveToDayOf(mission, server.clock);
  const game = await openGame({ server, storage: { zq_lang: 'en' } });
  /** Lets time and frames pass until a script gives what is expected. */
  const inTime = (script: string) =>
    expect.poll(async () => {
      // Each try moves the time on and runs a frame before it looks. Without that, polling would
      // wait for a state that nothing brings about.
      await game.wait(1);
      await game.frames(1);
      return game.get(script);
    });
  return { game, inTime };
}

/** In the page: a spike strip stops the thief after ten seconds, unseen. */
const UP_TO_THE_ARREST = `for (let frame = 0; frame < 4000 && MSN.ph !== 'cine'; frame++) {
  S.time += 1 / 60;
  if (MSN.t > 10 && !MSN.method) { MSN.ph = 'go'; msnCrashStart('spike'); }
  pursueStep();
  physics(1 / 60);
}`;

test('a chase is won, paid and doubled; a run that the page did not survive is closed for the next', async () => {
  const { game, inTime } = await openOnDayOf('polis');
  const shows = (text: string) => expect.poll(async () => (await game.texts()).join('|')).toContain(text);
  async function openScreen() {
    await inTime('gorevGorunur()').toBe(true);
    await game.tapOn('MENU_GOREV');
  }
  // The button at index 1 is the second one, hence a MSN_SEV of 2.
  const chasing = () => inTime('[SCREEN, MSN.on, MSN_SEV]').toEqual(['game', true, 2]);

  await openScreen();
  await shows('3/3');
  await game.tapOn('gorevGeo().sevB[1]');
  await chasing();
  await game.loaded();
  await shows('POLICE');
  await game.eval(UP_TO_THE_ARREST);
  // The unseen play moved S.time within a single script. Here the time outside it goes on too,
  // before the end of the chase is shown.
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
  // The ad pays the reward a second time: 3,000 and 3,000 make 6,000, which the 31,000 above
  // already contain.
  await shows('total 🪙 6,000');

  // The same button that doubled the reward now starts the next run.
  await game.tapOn('gorevSonucGeo().sag');
  await chasing();
  // The page goes away in the middle of the second run, which therefore stays open on the server.
  await game.reload();
  await openScreen();
  // The tap starts no chase this time. It leads to the question about the open run, and only a yes
  // there closes that run and begins a new one.
  await game.tapOn('gorevGeo().sevB[1]');
  await inTime('GOREV.ov').toBe('terk');
  await shows('UNFINISHED MISSION');
  await game.tapOn('gorevGeo().back');
  await game.tapOn('gorevTerkGeo().evet');
  await chasing();
  // Of the three runs at the start none is left: one was won, one broken off by the reload and one
  // has just begun. A run that is given up counts as used.
  expect([await game.get('GOREV.d.hak_kalan'), game.errors]).toEqual([0, []]);
});

test("the heist is won with a player's controls, and paid", async () => {
  const { game, inTime } = await openOnDayOf('konteyner');
  await inTime('gorevGorunur()').toBe(true);
  await game.tapOn('MENU_GOREV');
  await expect.poll(async () => (await game.texts()).join('|')).toContain('GRAB THE CONTAINER');
  await game.tapOn('gorevGeo().tek');
  await inTime('[SCREEN, MSN3.on]').toEqual(['game', true]);
  await game.loaded();
  // Plays the heist in one script, for at most 15000 frames or 250 seconds, until it is won or has
  // a result. The value handed back is the length of the run, MSN3.tAll.
  const seconds = await game.eval<number>(`for (let frame = 0; frame < 15000 && !MSN3.winCine && !MSN3.res; frame++) {
    S.time += 1 / 60;
    robStep();
    physics(1 / 60);
  }
  MSN3.tAll`);
  // Lets as many seconds pass outside as the run took inside, so that both clocks agree before the
  // result is handed in.
  await game.wait(seconds);
  await game.frames(80, 20);
  expect(await game.get('[MSN3.res.ok, MSN3.res.copCrash > 0]')).toEqual([1, true]);
  await game.tapOn('msn3CardBtn(0)');
  await inTime('MONEY').toBe(27_000);
  expect(game.errors).toEqual([]);
});
