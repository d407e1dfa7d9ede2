/** The game as one thing: what a new player does, through the screens' own buttons. */
import { afterAll, expect, test } from 'vitest';
import { closeGames, type Game, openGame } from './bench';

afterAll(closeGames);

/**
 * Gives the indices from 0 on: firstLevels(3) is [0, 1, 2], and 0 gives an empty list.
 */
const firstLevels = (count: number) => [...Array(count).keys()];

/** Penniless, with the training and so many city levels won. */
const playerAfter = (cityLevels: number) => ({
  zq_money: 0,
  zq_eg13: '1',
  zq_lvch: 'sehir',
  zq_done: { egitim: firstLevels(13), sehir: firstLevels(cityLevels) },
  zq_prog: { egitim: 13, sehir: cityLevels },
});

const CITY_CARD = 'karKartR(1)';

/**
 * Presses 20 units inside the rectangle's corner and lets frames pass at 30 a second before
 * letting go: 0.6 s are 18 frames. The frames must run while the finger is down, or the press
 * would be a mere tap.
 */
async function holdOn(game: Game, rect: string, seconds: number): Promise<void> {
  const { x, y } = await game.get<{ x: number; y: number }>(rect);
  await game.down(x + 20, y + 20);
  await game.frames(30 * seconds, 30);
  await game.up(x + 20, y + 20);
}

/** The garage is reached through the showroom, which begins with a loading screen. A screen that opens takes no taps. */
async function screenReady(game: Game): Promise<void> {
  // Frames run before the first question, because a tap's effect may show only in a later frame;
  // asking at once could find the old screen still at rest.
  do await game.frames(10, 20);
  while (await game.get('GYK.kat || isOpening()'));
}

/** Lets the scripted driver take the level just started to its card, and gives the seconds that it took. */
async function driveToCard(game: Game, style = 'FLAT_OUT'): Promise<number> {
  await game.loaded();
  // At most 30 stretches of 60 frames, a minute of game time at 30 a second. A level that isn't
  // over by then ends the loop as well, and the caller's expectations have to notice it.
  for (let stretch = 0; stretch < 30 && !(await game.get('levelOver()')); stretch++)
    await game.frames(60, 30, `driveStep(${style})`);
  return game.get<number>('LS.t');
}

test('a level is won, its reward buys an engine stage, the level goes faster, and a restart keeps it all', async () => {
  const game = await openGame({ storage: playerAfter(5) });
  await game.tapOn('MENU_PLAY');
  await game.tapOn(`karDevamR(${CITY_CARD})`);
  // The time with the unimproved car is what the later drive has to beat.
  const stockTime = await driveToCard(game);
  await game.frames(30, 30);
  expect(await game.texts()).toEqual(expect.arrayContaining(['BÖLÜM 6 TAMAM! 🏁', '+🪙625']));

  await game.tapOn('lvlDoneBtns().menu');
  await game.tapOn('MENU_GARAGE');
  await screenReady(game);
  await game.tapOn('TAB_MECH');
  await screenReady(game);
  await game.tapOn('ygGridRect(0, 10)');
  await game.tapOn('ygRects().act');
  await game.frames(10, 20);
  await game.tapOn('confirmRects().coin');
  // The balance began at 0 and the level paid 625, so the stage has cost 600 and 25 are left.
  expect(await game.get('[UPG.motor, MONEY]')).toEqual([1, 25]);

  await game.tapOn('GARAGE_BACK');
  await screenReady(game);
  await game.tapOn('GARAGE_BACK');
  await screenReady(game);
  await game.tapOn('MENU_PLAY');
  await screenReady(game);
  await game.tapOn(`karSeviR(${CITY_CARD})`);
  // The finished level is started again by holding its row. The next check makes sure that it is
  // the same level, without which the two times couldn't be compared.
  await holdOn(game, 'karSatirR(5)', 0.6);
  expect(await game.get('LEVEL')).toEqual({ ch: 1, idx: 5 });
  // The stage gains about 0.2 s here; two drives with the same car differ by two frames at most.
  expect(await driveToCard(game)).toBeLessThan(stockTime - 0.08);
  await game.wait(3);
  // The amount is read instead of fixed, as a replay may pay differently; at least 0.4 × 625 = 250
  // is asked for, and the balance after the reload must contain exactly this sum.
  const replayPay = await game.get<number>('LS.pay');
  expect(replayPay, 'the server pays the replay').toBeGreaterThanOrEqual(0.4 * 625);

  await game.reload();
  expect(await game.get("[MONEY, UPG.motor, lvrGet('sehir', 5), lvlOpen('sehir', 6), spReplayHeldN()]")).toEqual([
    25 + replayPay,
    1,
    expect.stringMatching(/[SA]/),
    true,
    0,
  ]);
  expect(game.errors).toEqual([]);
  await game.close();
});

test('a lost level says why and pays nothing; it can be tried again, or passed by', async () => {
  // This is source text, spliced into the driveStep call in the page, where FLAT_OUT is defined.
  const RECKLESS = '{ ...FLAT_OUT, reckless: true }';
  const game = await openGame({ storage: playerAfter(2) });
  await game.tapOn('MENU_PLAY');
  await game.tapOn(`karDevamR(${CITY_CARD})`);
  await driveToCard(game, RECKLESS);
  // Without their sprites, the buttons write their labels in every frame.
  await game.eval('uiSprClear(); UISPR.offScr = SCREEN');
  expect(await game.texts()).toEqual(expect.arrayContaining(['Yayaya yol vermedin!', '🎫 GEÇ (2)']));

  await game.tapOn('LVB_R1');
  expect(await game.get('[LEVEL.idx, levelOver(), S.dist]')).toEqual([2, false, 0]);
  await game.loaded();
  // The second failure is forced, so that the test can tap the card in the very moment it appears.
  await game.eval("levelFail('Süre doldu!')");
  await game.tapOn('LVB_R3');
  expect(await game.get("passLeft('sehir')"), 'a tap meant for the brake spends no pass').toBe(2);
  // The card takes the same tap a second later, which shows that the earlier one was refused for
  // its timing and not for its place.
  await game.wait(1);
  await game.tapOn('LVB_R3');
  // Passing opens the next level and uses one of the two passes, but the level itself stays undone
  // and the balance stays at 0.
  expect(await game.get("[SCREEN, MONEY, lvlDone('sehir', 2), lvlOpen('sehir', 3), passLeft('sehir')]")).toEqual([
    'levels',
    0,
    false,
    true,
    1,
  ]);
  expect(game.errors).toEqual([]);
  await game.close();
});

test('the won card counts its reward up, says that there is no ad, and leaves its confetti behind', async () => {
  const game = await openGame({ storage: playerAfter(0) });
  await game.eval('winLevel(1, 0)');
  // After 26 frames the count stands somewhere in the two hundreds on its way to 500, so the text
  // proves that it is still moving.
  await game.frames(26);
  expect(await game.texts()).toContainEqual(expect.stringMatching(/^\+🪙2\d\d$/));

  await game.wait(0.2);
  await game.tapOn('lvlDoneBtns().x3');
  const texts = await game.texts();
  const apology = texts.findIndex((text) => text.startsWith('Şu an gösterilecek reklam yok'));
  expect(apology, 'it is drawn over the card').toBeGreaterThan(texts.indexOf('BÖLÜM 1 TAMAM! 🏁'));
  // The balance is the plain 500, not a multiple, and X3D.used stays 0: a missing ad neither pays
  // nor uses anything up.
  expect(await game.get('[MONEY, X3D.used, CONF.length > 0]')).toEqual([500, 0, true]);

  await game.tapOn('lvlDoneBtns().next');
  expect(await game.get('[LEVEL.idx, CONF.length]')).toEqual([1, 0]);
  await game.loaded();
  await game.tapOn('menuBarRect()');
  expect(await game.get('[SCREEN, LEVEL]')).toEqual(['menu', null]);
  expect(game.errors).toEqual([]);
  await game.close();
});

test('a free drive: the weather is chosen, the car driven by keys and towed when it breaks', async () => {
  const game = await openGame({ storage: { zq_money: 1000 } });
  await game.tapOn('MENU_FREE');
  await game.loaded(true);
  await game.tapOn('fdRects()[1].segments[2]');
  expect(await game.get('RAINY')).toBe(true);

  // Key a goes down before the start button and comes up 15 frames after d is pressed. The start
  // and the press of e thus both fall while it is held, and the car ends up in gear 1.
  await game.keyDown('a');
  await game.frames(30);
  await game.tapOn('START_BTN');
  await game.frames(45, 30);
  await game.press('e');
  await game.keyDown('d');
  await game.frames(15);
  await game.keyUp('a');
  await game.frames(90, 30);
  await game.keyUp('d');
  await game.tapOn('laneBtnR().up');
  expect(await game.get('[S.running, S.gear, S.speed > 3, S.lane, fdOn()]')).toEqual([true, '1', true, 1, false]);

  // The damage is written straight into the state, which spares the test a long drive.
  await game.eval('Object.assign(S, { dmg: 0.6, pistonBroken: true })');
  await game.tapOn('TOW_BTN');
  await game.frames(140, 30);
  expect(await game.get('SCREEN')).toBe('garage');
  await game.tapOn('fixBtnRects().para');
  await game.tapOn('GARAGE_BACK');
  expect(await game.get('[SCREEN, MONEY, S.dmg]')).toEqual(['menu', 0, 0]);

  // Loading the page anew shows that both the chosen weather and the repair were stored.
  await game.reload();
  await game.tapOn('MENU_FREE');
  expect(await game.get('[RAINY, S.dmg]')).toEqual([true, 0]);
  expect(game.errors).toEqual([]);
  await game.close();
});
