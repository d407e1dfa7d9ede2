/** Buttons that no other test presses: where each leads, under a finger. */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { closeGames, type Game, openGame } from './bench';

/**
 * One page serves the whole table, so a row run alone can fail. "closes them" runs only "0" and
 * needs the rules that the row before it opened, and the last row needs the chains that the row
 * before it put on.
 */
let game: Game;

beforeAll(async () => {
  game = await openGame({ storage: { zq_lang: 'en' } });
});
afterAll(async () => {
  // Closing comes first, so that a failed check of the errors cannot leave a page open. The errors
  // are checked once for the whole table, so one that a row causes fails the file's end, not that
  // row.
  await closeGames();
  expect(game.errors).toEqual([]);
});

/** Each goes on from the one before. */
test.each<[does: string, from: string, button: string, value: string, expected: unknown]>([
  ['leads from the lobby to the league', "navReset('menu'); go('mplobby')", 'MPB_LBQ', 'SCREEN', 'mplb'],
  ['changes to another tab', "go('mplb')", 'mpTabRect(1)', 'SCREEN', 'friends'],
  ["opens the league's rules", "MPLB.scope = 'week'; go('mplb')", 'lig2Geo.rules', 'MPLB.rulesOpen', true],
  ['closes them', '0', 'lig2Geo.close', 'MPLB.rulesOpen', false],
  [
    'opens the card of a player in the list',
    "MPLB.rows = [{ uid: 'b', nick: 'BOBO', rank: 1, pts: 9, car: 'sahin' }]",
    'lig2RowRect(0)',
    'SCREEN',
    'mpcard',
  ],
  ['shows the next board', "go('mplb')", 'lig2Geo.scope', 'MPLB.scope', 'global'],
  [
    'leads to the repair before a match',
    "MPLB.scope = 'week'; S.dmg = 0.6; league.LIG_DAMAGE = { car: CAR, uid: CLOUD.uid, token: CLOUD.token, screen: 'mplb', damage: 0.6 }",
    'ligDamageGeo.yes',
    '[SCREEN, GTAB]',
    ['garage', 'mech'],
  ],
  [
    'reads out the rules of a prize race',
    "S.dmg = 0; navReset('menu'); go('mplobby'); prizePanelOpen(); CREW.on = false",
    'prizeRects.rules',
    'CREW.on',
    true,
  ],
  [
    'opens the card of a player who is online',
    "CREW.on = false; MPL.showPrize = false; onlOpen(false); ONLINE.who = [{ u: 'b', n: 'BOBO', av: 1, c: 450 }]; ONLINE.pageDone = true",
    '({ x: DW / 2 - 220, y: DH / 2 - 170, w: 80, h: 20 })',
    '[ONLINE.on, SCREEN]',
    [false, 'mpcard'],
  ],
  [
    'answers an invitation to a room that is gone',
    "navReset('menu'); NOTE.pop = { id: 5, room: 'zzzz', pw: '', frm: 'BOBO', until: oyunSimdi() + 9e5 }; NOTE.popUntil = oyunSimdi() + 9e3",
    'PINV_JOIN',
    '[NOTE.pop, SCREEN]',
    [null, 'mplobby'],
  ],
  ['shows the new cars in the shop', "navReset('menu'); YENI8N.on = true", 'yeni8nGeo().git', 'SCREEN', 'cars'],
  [
    'leads from a changed layout to its setting',
    "navReset('menu'); SWAPN.on = true",
    'swapnRects().ayar',
    '[SCREEN, SETV.tab]',
    ['settings', 'drive'],
  ],
  [
    'takes the player to the store to rate the game, once',
    "navReset('menu'); RATE.on = true",
    'rateRects().git',
    '[RATE.on, RATE.durum]',
    [false, '1'],
  ],
  [
    'names a stored tuning',
    "navReset('menu'); go('geartune'); garage.GTPSEL = { slot: 0 }",
    'gtpModalRects().names[1]',
    '[GTPSEL, tuningSlot(0).n]',
    [null, 1],
  ],
  [
    'starts a level afresh',
    "startLevel(CHAPTERS.findIndex(({ key }) => key === 'kis'), 3); mlEnd(); isitSifirla(); S.dist = 90",
    'retryBtn()',
    '[S.dist, ML.on]',
    [0, true],
  ],
  ['puts chains on a car that stands', 'mlEnd(); isitSifirla()', 'CHAIN_BTN', 'S.chain', true],
  ['but takes them off no rolling one', 'S.speed = 5', 'CHAIN_BTN', 'S.chain', true],
])('%s', async (_, from, button, value, expected) => {
  // The trailing undefined becomes the script's value, so that nothing such as a list of players
  // has to be handed back from the page.
  await game.eval(`${from}; undefined`);
  // The frames run between script and tap, so that the finger meets the screen that the script has
  // just set up.
  await game.frames(12, 20);
  // The button is passed as source text, not as a rectangle, because its place depends on the
  // screen that the script has opened.
  await game.tapOn(button);
  // Comparison is by content, so a row can check several values at once: "[SCREEN, GTAB]" must
  // give "garage" and "mech" together.
  expect(await game.get(value)).toEqual(expected);
});
