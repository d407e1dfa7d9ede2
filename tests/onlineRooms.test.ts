/** Friends meet: the lobby and the room of two real games on a real server. */
import { afterAll, expect, test } from 'vitest';
import { closeGames, type Game, openGame, openServer } from './bench';
import { LONG_TEXTS, misplacedTexts } from './bench/placement';

afterAll(closeGames);

/**
 * Both players own all five, so the host has another car to change to at each of her four taps.
 */
const CARS = ['hatch', 'sahin', 'golf', 'p206', 'honda'];

test('a room is made, found and joined; its host tries on one car after another and stays; it starts once the guest is ready', async () => {
  const server = await openServer();
  const player = (n: string) =>
    openGame({ server, storage: { zq_nick: { n, t: 1 }, zq_cars: Object.fromEntries(CARS.map((car) => [car, 1])) } });
  const [ann, bob] = [await player('ANNA'), await player('BOBO')];
  const games = [ann, bob];

  // Moves both games and the server on together, a tenth of a second at a time: six frames at 60 a
  // second in each game, then 0.1 s on the server. pass(0.5) is five such rounds. In larger steps
  // one side would run ahead and could take the other for gone.
  async function pass(seconds: number): Promise<void> {
    for (let tenth = 0; tenth < 10 * seconds; tenth++) {
      for (const game of games) await game.frames(6);
      await server.pass(0.1);
    }
  }
  // Looks at one game but drives both, since the condition often depends on what the other one
  // sends. It gives up after 41 passes of half a second, about 20 s of game time, and names the
  // condition that was not met.
  async function until(game: Game, condition: string): Promise<void> {
    for (let tries = 0; !(await game.get(condition)); tries++) {
      if (tries > 40) throw new Error(`still not: ${condition}`);
      await pass(0.5);
    }
  }

  for (const game of games) await game.tapOn('MENU_MULTI');
  // Anna needs her account and the proof of her save before she makes the room.
  await until(ann, 'CLOUD.uid && CLOUD.saveProof');
  await ann.tapOn('mplNavRect(3)');
  await ann.tapOn('CREATE_FORM.mk');
  await until(ann, 'MP.active');
  await bob.tapOn('mplNavRect(2)');
  await until(bob, 'MPL.rooms.length');
  expect(await bob.get('MPL.rooms')).toMatchObject([{ name: 'ANNA ODASI', who: ['ANNA'], n: 1, lock: false }]);
  await bob.tapOn('mpRoomRect(0)');
  await until(bob, "SCREEN === 'mproom'");

  for (let car = 0; car < 4; car++) {
    // Each change of car must leave her in the room: Bobo counts two players after every one.
    await ann.tapOn('RM_CARR');
    await pass(1);
    expect(await bob.get('MPL.players.length')).toBe(2);
  }
  await until(ann, 'MP.active');
  await pass(1);
  // Bobo sees the car Anna chose last, and she is still the host, so she has not left and come
  // back as a guest.
  expect(await bob.get('MPL.players.map(({ name, car, uid }) => [name, car, uid === MPL.host])')).toEqual([
    ['ANNA', await ann.get('CAR'), true],
    ['BOBO', 'hatch', false],
  ]);

  // For the guest this button means that he is ready. Nobody taps in Anna's game afterwards, and
  // still the race starts in both.
  await bob.tapOn('RM_START');
  await until(ann, 'MPR.on');
  await until(bob, 'MPR.on');
  expect(games.flatMap(({ errors }) => errors)).toEqual([]);
});

/** A full room of players with long names. */
const ROOM = `
  MPL.players = ['me', 'b', 'c', 'd'].map((uid, i) => (
    { uid, name: 'WWWWWWWWWWWWWW', pd: 400 * i, av: i, rdy: i % 2, car: 'superbird70', st: 'teknik ayar' }));
  Object.assign(MPL, { host: 'me', roomName: 'WWWWWWWWWWWWWWWWWW', maxTier: 300, showRooms: false });
  Object.assign(MP, { active: true, you: 'me', code: 'a7x2', send() {} });
  Object.assign(S, { dmg: 1, pistonBroken: true });
  go('mproom')`;

/**
 * Each entry builds on the state the ones before it left: the third closes the form the second
 * opened, and the last two alter the room that ROOM entered. They must run in this order. The
 * names are runs of W, about the widest a player can type.
 */
const VIEWS = [
  "go('mplobby')",
  'MPL.showCreate = true',
  `MPL.showCreate = false; MPL.showRooms = true; MPL.roomsRetry = Infinity; MPL.roomsOk = true;
    MPL.rooms = [1, 2].map((n) => ({ code: 'ab1' + n, name: 'WWWWWWWWWWWWWWWWWW', lock: true, n, mt: 650, who: ['WWWWWWWWWWWWWW', 'WWWWWWWWWWWWWW'] }))`,
  "go('ghost'); GHLB.busy = true; GHLB.rows = [{ uid: 'b', nick: 'WWWWWWWWWWWWWW', car: 'r34', time: 104.31, you: true }]",
  `MPLB.busy = true; go('mplb'); MPLB.you = { uid: 'me', nick: 'WWWWWWWWWWWWWW', rank: 1234, pts: 12345, car: 'superbird70' };
    MPLB.rows = [{ uid: 'b', nick: 'WWWWWWWWWWWWWW', rank: 1, pts: 12345, car: 'superbird70' }]`,
  "MPLB.scope = 'global'; MPLB.gRows = [{ uid: CLOUD.uid, nick: 'WWWWWWWWWWWWWW', av: 1, wins: 12345, races: 12345, pts: 12345 }]",
  "MPLB.scope = 'zqr'; MPLB.cRows = [{ uid: CLOUD.uid, nick: 'WWWWWWWWWWWWWW', av: 1, car: 'superbird70', tier: 'S+', zqr: 1100 }]",
  ROOM,
  'MPL.distIdx = 4; MPL.smode = 2',
  "MPL.host = 'b'",
];

test.each([900, 1600])('at a width of %i no text covers another, also in a wordy language', async (width) => {
  const game = await openGame({ width });
  // The plain language comes first, because nothing takes the long texts back once they are set.
  for (const language of ['', LONG_TEXTS]) {
    // Undoes what the previous round of views left behind, so that both languages start from the
    // same state.
    await game.eval(`${language}; MP.active = false; MPLB.scope = 'week'; MPL.distIdx = 1; MPL.smode = 0`);
    for (const view of VIEWS) {
      await game.eval(view);
      await game.frames(2);
      // A soft expectation lets the remaining views run, so one run reports all that are
      // misplaced, each by its script.
      expect.soft(await misplacedTexts(game, width), view).toEqual([]);
    }
  }
  expect(game.errors).toEqual([]);
  await game.close();
});
