/** Friends of two real games on a real server: made, invited and met. */
import { afterAll, expect, test } from 'vitest';
import { closeGames, type Game, openGame, openServer } from './bench';
import { LONG_TEXTS, misplacedTexts } from './bench/placement';

afterAll(closeGames);

test('a code is entered, the request accepted, and the friend joins a locked room by the banner', async () => {
  const server = await openServer();
  // Both pages are opened on the one server, so a code shown in one can be entered in the other.
  const player = (n: string) => openGame({ server, storage: { zq_nick: { n, t: 1 } } });
  const games = [await player('ANNA'), await player('BOBO')];
  const [ann, bob] = games;

  // Both games and the server move on while one game is awaited, since what one player sees may
  // depend on the other's page. The condition is looked at before each step, so one that already
  // holds costs no time. After 61 steps without success the next look throws, naming the
  // condition.
  async function until(game: Game, condition: string): Promise<void> {
    for (let tries = 0; !(await game.get(condition)); tries++) {
      if (tries > 60) throw new Error(`still not: ${condition}`);
      for (const each of games) await each.frames(5, 10);
      await server.pass(0.5);
    }
  }

  for (const game of games) {
    await until(game, 'CLOUD.uid && CLOUD.saveProof');
    await game.tapOn('MENU_SOCQ');
    await until(game, 'FRND.code');
  }
  const code = await ann.get<string>('FRND.code');
  await bob.tapOn('FR_ADD');
  // Typing the code in lower case makes the test depend on its letters being accepted in either
  // case.
  await bob.page.fill('.text-entry input', code.toLowerCase());
  await bob.eval('txtFin()');
  // Bob's list gains its entry before Anna has accepted, so this shows only that the request was
  // sent.
  await until(bob, 'FRND.list?.length');

  // The poll has told her, and her open list shows it. Its rows take no tap that was meant for what lay there before.
  await until(ann, 'FRND.list?.length');
  await ann.frames(5, 10);
  await ann.tapOn('frInvRect(0)');
  // Accepting keeps the entry and clears its req. The length is asked for as well, so that a list
  // emptied for a moment is not taken for success.
  await until(ann, 'FRND.list?.length && !FRND.list[0].req');

  // The password makes the room a locked one. Bob is never given it in this test: the invitation
  // alone has to let him in.
  await ann.eval("go('mplobby'); MPL.showCreate = true; MPL.crPw = 'gizli'");
  await ann.tapOn('CREATE_FORM.inv');
  // One tap has to open the room and then lead to the friends' list. The tap on a row must wait
  // until that list is there and no longer busy.
  await until(ann, "MP.active && SCREEN === 'friends' && FRND.list?.length && !FRND.busy");
  await ann.frames(5, 10);
  // The same place on the row that accepted the request now sends the invitation, because the
  // entry is a friend by this time.
  await ann.tapOn('frInvRect(0)');
  await until(ann, 'FRND.msg');
  expect(await ann.get('FRND.msg')).toBe('🎮 BOBO davet edildi (çevrimiçi ✓)');

  // He has made a room of his own meanwhile.
  await bob.eval("navReset('menu'); go('mplobby'); MPL.showCreate = true");
  await bob.tapOn('CREATE_FORM.mk');
  await until(bob, "SCREEN === 'mproom' && INV.list.length");
  // It takes no tap that was meant for what lay there before.
  await bob.frames(5, 10);
  await bob.tapOn('INV_JOIN');
  // The screen is 'mproom' before the tap too, as Bob sits in his own room. Only the count of two
  // players shows that he has changed rooms.
  await until(bob, "SCREEN === 'mproom' && MPL.players.length === 2");
  expect(await bob.get('[MPL.players.map(({ name }) => name), INV.list.length]')).toEqual([['ANNA', 'BOBO'], 0]);
  expect(games.flatMap(({ errors }) => errors)).toEqual([]);
});

test('friend requests wait in the inbox, where one is accepted and another declined', async () => {
  const game = await openGame({ storage: { zq_nick: { n: 'ANNA', t: 1 } } });
  const { server } = game;
  await game.wait(10);
  await game.eval('frOpen()');
  await expect.poll(() => game.get('FRND.code')).toHaveLength(6);
  const code = await game.get<string>('FRND.code');
  // These two have no page of their own: they are registered on the server and send their requests
  // to it directly.
  const players = [await server.register({ nick: 'Bora' }), await server.register({ nick: 'Cemal' })];
  for (const player of players) await player.post('mp/friendadd', { code });
  // With the time at minus infinity, any interval measured from it has run out, so the poll need
  // not wait for its turn.
  await game.eval("navReset('menu'); INV.t = -Infinity; invPoll()");
  await expect.poll(() => game.get('NOTE.friendReqs.filter(({ nick }) => nick).length')).toBe(2);

  await game.tapOn('MENU_MSG');
  for (const [nick, button] of Object.entries({ Bora: 'accept', Cemal: 'decline' })) {
    // The card is looked up by nick each time, as its position may change once another request has
    // been answered.
    await game.tapOn(`cardRect(noteCards().find(({ item }) => item.nick === '${nick}'), noteRects().body)`);
    await expect.poll(() => game.texts()).toEqual(expect.arrayContaining([nick, 'sana arkadaşlık isteği gönderdi.']));
    await game.tapOn(`noteRects().${button}`);
    // In the second round the first entry must already belong to the second card, so the outcome
    // of the first cannot satisfy the poll.
    await expect.poll(() => game.get('NOTE.freqResolved[0]?.key === NOTE.view.key')).toBe(true);
    await game.tapOn('noteRects().ok');
  }
  // The ok within the loop only leaves the open card, for the next one is tapped right after it.
  // This one closes the inbox, as NOTE.on shows.
  await game.tapOn('noteRects().ok');
  expect(await game.get('[NOTE.on, NOTE.friendReqs.length, FREQ.list.length]')).toEqual([false, 0, 0]);
  // The server is asked as well: Bora now has ANNA as a friend, while Cemal's list has stayed
  // empty.
  const lists = await Promise.all(players.map((player) => player.get('mp/friends')));
  expect(lists.map(({ friends }) => friends)).toEqual([[expect.objectContaining({ nick: 'ANNA' })], []]);
  expect(game.errors).toEqual([]);
  await game.close();
});

/**
 * Fills the list with 200 entries, 1 + 1 + 197 + 1, under nicks of wide letters. They cover a
 * request, a friend online, friends offline and a pending one; what is passed as more overrides
 * the defaults.
 */
const FRIENDS = `
  globalThis.friend = (n, more) => ({ uid: 'f' + n, code: 'ABC123', nick: 'WWWWWWWWWWWWWW', av: n, online: n % 2,
    seen: 1, car: 'superbird70', zqr: 1100, rts: 0, req: false, pend: false, ...more });
  Object.assign(FRND, { code: 'WWWWWW', busy: false, err: 'WWWWW WWWWW WWWWW WWWWW WWWWW', page: 0,
    list: [friend(0, { req: true }), friend(1), ...Array.from({ length: 197 }, () => friend(2)), friend(3, { pend: true })] });
  go('friends')`;

/**
 * The views run in this order on one page, and each changes only what it names. The last, for
 * example, strips down the card that the one before it has set up.
 */
const VIEWS = [
  `${FRIENDS}; MP.code = ''`,
  'FRND.page = 33; MP.code = "a7x2"; FRND.busy = true',
  'FRND.busy = false; FRND.list = []',
  `go('mpcard'); Object.assign(FRND, { cardBusy: false, cardErr: '', unfConfirm: true, card: { ...friend(1), now: 9e11,
    tier: 'S+', career: { rank: 12345, wins: 1234, races: 12345 }, weekly: { rank: 1234, pts: 12345, wins: 1234, races: 1234 },
    ghosts: [402, 1000, 2000].map((dist) => ({ dist, time: 104.31 })), friends: 200, badges: [], fav: '', own: Object.keys(CARS),
    friend: 1, pend: 0 } })`,
  'FRND.card.friend = 0; FRND.card.weekly = FRND.card.career = undefined; FRND.card.ghosts = []',
];

test.each([900, 1600])('at a width of %i no text covers another, also in a wordy language', async (width) => {
  const game = await openGame({ width });
  for (const language of ['', LONG_TEXTS]) {
    await game.eval(language);
    for (const view of VIEWS) {
      await game.eval(view);
      await game.frames(2);
      // A soft expectation lets the remaining views be measured after a failure, and the view's
      // own code labels the message.
      expect.soft(await misplacedTexts(game, width), view).toEqual([]);
    }
  }
  expect(game.errors).toEqual([]);
  await game.close();
});
