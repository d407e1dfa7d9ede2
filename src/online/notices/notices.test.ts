/*
 * Starts devices with chosen storage and bridges against a test server, then checks which notices
 * the menu would show. The windows' step() is called by hand in place of the running game, and the
 * state it leaves behind is read. Most cases sit right on either side of a limit, so a shifted
 * comparison shows up.
 */
import { expect, test } from 'vitest';
import { GAME_VC } from '../../rules/build';
import { GAME_VER } from '../../shell/build';
import { appOfBuild, servicesWorld } from '../services.fixture';
import { CHANGELOG } from './changelog.data';

/**
 * Has progress but no record of a last build seen.
 */
const VETERAN = { zq_prog: { sehir: 2 } };
const played = (play: number) => ({ zq_stat: { play } });

test('the changelog begins with this build', () => {
  expect(CHANGELOG[0]).toMatchObject({ vc: GAME_VC, ver: GAME_VER });
});

test('what is new depends on the last build seen; to a new player nothing is', async () => {
  const { world } = await servicesWorld();
  const news = async (storage: Record<string, unknown>) => {
    const { game } = await world.device({ storage });
    return [game.wnewPending().map(({ vc }) => vc), game.lsGet('zq_lastvc')];
  };
  // A new player is put on the current build at once, so later releases count as news from there.
  expect(await news({})).toEqual([[], '547']);
  // A veteran without a record gets the newest release alone, and nothing is stored yet.
  expect(await news(VETERAN)).toEqual([[547], null]);
  expect(await news({ zq_lastvc: '537' })).toEqual([[547, 541, 539], '537']);
  // A stored build above the newest entry leaves nothing to tell.
  expect(await news({ zq_lastvc: '600' })).toEqual([[], '600']);
});

test('only who came as an old player is told of the swapped controls', async () => {
  const { world } = await servicesWorld();
  const told = async (storage: Record<string, unknown>) => {
    const { game } = await world.device({ storage });
    // A beginner's first free menu comes after the tutorial.
    game.STAT.play += 200;
    game.swapNoticeWindow.step?.(0);
    return game.SWAPN.on;
  };
  // Build 315 is the last that counts as old. Without a stored build, the 61 seconds played before
  // the start decide.
  for (const old of [{ zq_lastvc: '315' }, played(61)]) expect(await told(old)).toBe(true);
  // The empty storage fails although 200 seconds are added later: only play from before the start
  // makes an old player. A stored 316 outweighs even long play.
  const others = [{}, { zq_lastvc: '316', ...played(900) }, { zq_swapvf: '0', ...played(900) }];
  for (const storage of others) expect(await told(storage)).toBe(false);
});

test('a rating is asked for after an hour, where there is a store, and not of a banned account', async () => {
  const { world } = await servicesWorld();
  const asked = async (storage: Record<string, unknown>, bridges: Record<string, unknown>) => {
    const { game } = await world.device({ storage: { ...played(3600), ...storage }, bridges });
    game.CLOUD.uid = '12';
    game.ratingWindow.step?.(0);
    return game.RATE.on;
  };
  const app = { ZQUPD: appOfBuild(431) };
  // Account 12 is not banned by '2,123': the list is compared entry by entry, not as a piece of
  // text.
  for (const storage of [{}, { zq_billyasak: '2,123' }]) expect(await asked(storage, app)).toBe(true);
  // One second short of the hour, already skipped, already rated, and banned.
  const spared = [played(3599), { zq_rate: 'skip' }, { zq_rate: '1' }, { zq_billyasak: '345,12' }];
  for (const storage of spared) expect(await asked(storage, app)).toBe(false);
  expect(await asked({}, {})).toBe(false);
});

test('the soft update notice gives way to others, and keeps quiet for an hour once closed', async () => {
  const { server, world, player } = await servicesWorld();
  await server.operate('oldest', 'apkoner', '432');
  const { game } = await player('Ada1', { bridges: { ZQUPD: appOfBuild(431) } });
  // Counts on from the present time, so successive calls add up: 59 minutes and then 1 complete
  // the hour of quiet.
  const shownAfter = (minutes: number) => {
    server.clock.moveTo(world.now + minutes * 60_000);
    game.softGateWindow.step?.(0);
    return game.SOFTK.on;
  };
  // An open inbox is enough to hold the notice back; once it is closed, the same moment shows it.
  game.NOTE.on = true;
  expect(shownAfter(0)).toBe(false);
  game.NOTE.on = false;
  expect(shownAfter(0)).toBe(true);
  game.softGateWindow.back?.();
  expect([shownAfter(59), shownAfter(1)]).toEqual([false, true]);
  // The button was pressed, and no store has come up.
  game.SOFTK.basT = world.now;
  // These are 2.4 seconds, then 3.6 in all: the notice is still up at the first, gone at the
  // second, and has not come back two hours later.
  expect([shownAfter(0.04), shownAfter(0.02), shownAfter(120)]).toEqual([true, false, false]);
});
