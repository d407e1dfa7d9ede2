/** The jobs that settle races, against the real server, in a game that dies again and again: `npm run season` more often. */
import { expect, test } from 'vitest';
import { testServer } from '../../../server/testing/kit';
import { admitToPrizes, matchOf, startMatch, startPrizeRace } from '../../../server/testing/matches';
import { TestPlayer } from '../../../server/testing/players';
import { driveOn, friends } from '../../../server/testing/rooms';
import { World } from '../../../tests/bench/devices/world';
import { FAULTS, type Fate } from '../../../tests/bench/network';
import { mulberry32 } from '../../core/random';

type Game = typeof import('../../../tests/bench/devices/races');

/**
 * npm puts the name of the running script into this variable, so `npm run season` gets 100 kills
 * and a plain test run 15.
 */
const KILLS = process.env.npm_lifecycle_event === 'season' ? 100 : 15;
/**
 * The same seed gives the same sequence of rolls.
 */
const SEED = Number(process.env.SEED ?? 1);
const MOST_IN_A_RACE = 10;
/** What settles a race, and what brings its coins. */
const PATHS = ['mp/result', 'mp/payout', 'mp/prizeclose', 'mp/ligend', 'mp/prizestatus', 'save'];
const MONEY = 25_000;

test(`a game killed ${KILLS} times between finish and pay has coins and points once, and no race counted twice`, async () => {
  const server = await testServer();
  const { network } = server;
  const roll = mulberry32(SEED);
  const world = new World<Game>(server, 'races');
  const device = await world.player(MONEY);
  const me = new TestPlayer(server.direct, device.game.CLOUD);

  // Both branches hand back the room's code and its racers. `me` heads the list of players, since
  // the loop below takes racers[0] for the player on the device.
  async function drive(isPrize: boolean) {
    const players = [me, ...(await friends(server, `Rival${server.clock.now() % 1e6}`))];
    // Of wins over new accounts, only the day's first few score.
    await admitToPrizes(server, players);
    if (!isPrize) {
      const code = await matchOf(server, players);
      return { code, ...(await startMatch(server, players, code)) };
    }
    // Promise.all keeps the order, so each `k` stays at the index of the player who entered with
    // it.
    const entries = await Promise.all(players.map((player) => player.post('mp/prizeenter', { scope: 0 })));
    return startPrizeRace(
      server,
      players,
      entries.map(({ k }) => String(k)),
    );
  }
  const openJobs = () => device.game.LIG_JOBS.length + device.game.PRIZE_JOBS.length;

  const expected = { money: MONEY, points: 0 };
  // Upper bounds, not exact counts: `takePay` removes a league job from the storage before it
  // counts the race, so a kill in between can lose the count but not double it. Prize races leave
  // both bounds alone.
  const most = { races: 0, wins: 0 };
  // Only the inner loop raises `kills`; a race whose jobs close before the first kill adds none.
  for (let kills = 0, race = 0; kills < KILLS; race++) {
    const [isPrize, wins] = [race % 2 === 1, roll() < 0.6];
    const { code, racers } = await drive(isPrize);
    [racers[0].pace, racers[1].pace] = wins ? [0.8, 0.7] : [0.7, 0.8];
    await driveOn(server, racers);
    // The entry costs 2500 and a win brings 5000, so the balance moves by 2500 either way.
    if (isPrize) expected.money += wins ? 2500 : -2500;
    else {
      expected.money += wins ? 750 : 250;
      // Points stop at zero: a loss at 1 point leaves 0, not -1.
      expected.points = Math.max(0, expected.points + (wins ? 5 : -2));
      most.races++;
      most.wins += Number(wins);
    }

    device.launch();
    // About half of the settling requests draw a random fault; requests on other paths pass.
    network.fate = ({ path }): Fate =>
      PATHS.includes(path) && roll() < 0.5 ? FAULTS[Math.floor(roll() * FAULTS.length)] : 'pass';
    const start = await racers[0].hears('start');
    device.game.arrive(code, { ...start }, Number(racers[0].drive?.time));
    for (let n = 0; n < MOST_IN_A_RACE && openJobs(); n++, kills++) {
      await world.pass(3 * roll());
      device.launch();
      if (roll() < 0.5) await world.release();
    }
    // No more faults from here on, so whatever is still open has to settle before the checks.
    network.fate = () => 'pass';
    await world.release();
    await world.pass(150);
    expect(openJobs()).toBe(0);
    const { you } = await me.get('mp/lb');
    expect({ money: device.money, points: Number(Object(you).pts) }).toEqual(expected);
    const { races, wins: won } = device.game.STAT;
    expect(races).toBeLessThanOrEqual(most.races);
    expect(won).toBeLessThanOrEqual(most.wins);
  }
}, 1_800_000);
