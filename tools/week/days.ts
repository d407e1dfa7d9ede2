/** What happens on each day of the week, besides the login reward, the inbox and the day's mission. */
import { backToMenu, startChapter, winLevel } from './drives';
import { friendGetsGoing, openBox, shareLink } from './friends';
import { takeAward } from './morning';
import { deleteAccount, moveAccount, playInTurn } from './phones';
import { loseLine, mayRaceForPrize, raceForPrize, raceGhost, raceInLeague, raceInRoom } from './races';
import { buyGems, buySkin, dieWhilePaying, refund } from './shopping';
import { maintenance, newBuild, restartServer } from './troubles';
import type { Player, World } from './world';

/**
 * `play` gets the player in the menu, once main has done the morning, the mission and perhaps a
 * new map. The name is what main prints as the day begins.
 */
export interface Day {
  name: string;
  play(world: World, player: Player): Promise<void>;
}

/** A career that has opened every chapter but the last. */
const FIRST_LEVELS = [0, 1, 2, 3, 4];
/**
 * Pairs for Object.fromEntries: ['sehir', [0, 1, 2, 3, 4]] becomes sehir: [0, 1, 2, 3, 4]. The
 * chapters share one array, so a change to it would show in all of them.
 */
const WON = [
  ...['sehir', 'kargo', 'manevra', 'dag', 'kis', 'firtina', 'ariza', 'taksi', 'yaris', 'drag', 'serit', 'sokak'],
].map((chapter) => [chapter, FIRST_LEVELS]);
export const FAR_IN_HIS_CAREER = {
  zq_done: { egitim: [...Array(13).keys()], ...Object.fromEntries(WON) },
  zq_eg13: '1',
};

/** The friend who came by the player's link, or comes now. */
async function friendOf(world: World, player: Player): Promise<Player> {
  // `world.friend` outlasts the day. A later day wakes the same friend, and a week begun with
  // --from invites him on the first day that needs him.
  if (world.friend) {
    await world.reopen(world.friend);
    return world.friend;
  }
  const query = await shareLink(player);
  // Kept in the world at once, so that the next call takes the branch above and shares no second
  // link.
  world.friend = await world.phone('friend', undefined, query);
  return world.friend;
}

/**
 * The place in the list is the number of the day: main plays DAYS[day - 1], so 'league' is day 2.
 * Moving an entry also changes what has gone before it, such as whether a friend is there.
 */
export const DAYS: Day[] = [
  {
    name: 'a friend',
    async play(world, player) {
      const friend = await friendOf(world, player);
      // His first win has to be saved before the box is opened, for openBox waits until a gift has
      // arrived.
      await friendGetsGoing(friend);
      await openBox(world, player);
      await raceInRoom(world, player, friend);
    },
  },
  {
    name: 'league',
    async play(world, player) {
      await raceGhost(world, player);
      // The friend is called after the ghost race has ended. That race waits for whoever is awake,
      // and he would have no such race to finish.
      await raceInLeague(world, player, await friendOf(world, player));
    },
  },
  {
    name: 'shopping',
    async play(world, player) {
      // Whoever came later has no part in last week.
      if (world.friend) await takeAward(player);
      await buyGems(player, 2);
      await buySkin(player);
      await refund(world, player, 20);
      await dieWhilePaying(world, player);
    },
  },
  {
    name: 'prize',
    async play(world, player) {
      // Has to be read before friendOf, which sets `world.friend` and would make the answer false.
      const isNew = !world.friend;
      const friend = await friendOf(world, player);
      if (isNew) {
        // Nobody races for a prize on his first day.
        await world.nextMorning(player);
        await world.reopen(friend);
      }
      await loseLine(world, player, friend);
      await raceInRoom(world, player, friend);
      // Both calls begin and end in the menu, so they can take turns until the panel gives no more
      // reason against a prize race.
      while (!(await mayRaceForPrize(player))) await raceInRoom(world, player, friend);
      await raceForPrize(world, player, friend);
    },
  },
  {
    name: 'police and thief',
    async play(_world, player) {
      for (const [chapter, name] of [
        ['takip', 'first police chase'],
        ['kacak', 'first escape'],
      ]) {
        await startChapter(player, chapter);
        await winLevel(player, name);
        await backToMenu(player);
      }
    },
  },
  {
    name: 'troubles',
    async play(world, player) {
      await restartServer(world, player);
      await maintenance(world, player);
      await newBuild(world, player);
    },
  },
  {
    name: 'phones',
    async play(world, player) {
      const second = await world.phone('SECOND', {});
      await moveAccount(world, player, second);
      await world.close(player);
      // Closes the second phone at its end and reopens the first. The next line swaps them again,
      // so the second is the one awake to delete the account.
      await playInTurn(world, second, player, 'sehir');
      await playInTurn(world, player, second, 'sehir');
      await deleteAccount(world, second);
    },
  },
];
