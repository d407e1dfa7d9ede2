/*
 * Plays the day's challenges on a simulated phone and checks that the server's database holds one
 * credit for each reward the game promised. inTheEvening brings phone and server to 22:30 and
 * returns the helpers: start notes a promise as a level opens, winPicks wins what is unclaimed.
 * The rows of the table vary the clock, the connection and the hour. The shared body then waits,
 * pushes and compares the credits with the promises.
 */
import { expect, test } from 'vitest';
import { dayAt } from '../../rules/day';
import { replayPay } from '../../rules/rewards';
import { testWorld } from './world.fixture';

const [HOUR, DAY] = [3600, 86_400];

/** A player who has won some levels, at 22:30 of the server's day, who notes what the game promises him. */
async function inTheEvening() {
  const { world, server, network } = await testWorld();
  const won = Array.from({ length: 20 }, (_, idx) => idx);
  const phone = await world.player(0, {
    storage: { zq_done: { sehir: won, dag: won }, zq_prog: { sehir: 20, dag: 20 } },
  });
  phone.close();
  // The server's day starts at 21:00 UTC. At 10:00 of that day the wait is 81,000 − 36,000 =
  // 45,000 s; at 23:00 the added DAY turns −1,800 into 84,600 s, so time never runs backwards.
  await world.pass((22.5 * HOUR - ((server.clock.now() / 1000 + 3 * HOUR) % DAY) + DAY) % DAY);
  phone.launch();
  await world.pass(30);
  const promised = new Map<string, number>();

  /** Starts a level; the result ends it with a win. */
  function start(key: string, idx: number): () => void {
    const { career, CHAPTERS, LS, resetLS, openPick, spSeviyeOde } = phone.game;
    const ch = CHAPTERS.findIndex((chapter) => chapter.key === key);
    career.LEVEL = { ch, idx };
    resetLS();
    LS.pick = openPick(key, idx) ?? null;
    // Keyed by the pick's id, so a pick opened twice still promises one payment; a level that is
    // no pick promises nothing.
    if (LS.pick) promised.set(LS.pick, replayPay({ key, idx }, true).base);
    return () => spSeviyeOde(CHAPTERS[ch].levels[idx], 0);
  }
  function winPicks(most = 3): void {
    for (const { key, idx, id } of phone.game.spDailyPick().slice(0, most)) {
      if (!phone.game.spDailyClaimed(id)) start(key, idx)();
    }
  }
  return { world, server, network, phone, promised, start, winPicks };
}
type Evening = Awaited<ReturnType<typeof inTheEvening>>;

async function offline({ network, phone, world }: Evening, play: () => void, days: number): Promise<void> {
  // Requests are lost from before this relaunch until the last one, so the wins must outlast the
  // closed days on the device.
  network.fate = () => 'lose request';
  phone.launch();
  await world.pass(HOUR / 60);
  play();
  await world.pass(60);
  phone.close();
  await world.pass(days * DAY);
  network.fate = () => 'pass';
  phone.launch();
}

test.each<[string, (evening: Evening) => unknown, number]>([
  ['the clock is right', ({ winPicks }) => winPicks(), 3],
  [
    'the clock is two hours fast',
    async ({ phone, world, winPicks }) => {
      phone.clockError = 2 * HOUR * 1000;
      phone.launch();
      await world.pass(30);
      winPicks();
    },
    3,
  ],
  [
    'the clock is a day slow',
    async ({ phone, world, winPicks }) => {
      phone.clockError = -DAY * 1000;
      phone.launch();
      await world.pass(30);
      winPicks();
    },
    3,
  ],
  [
    'midnight passes in a level, and the new day has its own three',
    async ({ phone, world, start, winPicks }) => {
      const [{ key, idx }] = phone.game.spDailyPick();
      const win = start(key, idx);
      // 22:30 plus two hours is 00:30: the win still counts for yesterday's pick, and three new
      // ones make four.
      await world.pass(2 * HOUR);
      win();
      await phone.push();
      winPicks();
    },
    4,
  ],
  [
    'the device has slept for a night',
    async ({ phone, world, winPicks }) => {
      winPicks();
      await phone.push();
      await phone.sleep(9 * HOUR);
      await world.pass(90);
      winPicks();
    },
    6,
  ],
  ...[1, 2, 10].map((days): [string, (evening: Evening) => unknown, number] => [
    `the line comes back after ${days} days`,
    (evening) => offline(evening, evening.winPicks, days),
    3,
  ]),
  [
    'first wins draw new ones between them, without a line',
    (evening) => {
      const play = () => {
        for (let idx = 20; idx < 30; idx++) {
          // The limit grows 1, 2, 3 with idx, so first wins fall between the picks.
          evening.winPicks(idx - 19);
          evening.start('sehir', idx)();
        }
      };
      return offline(evening, play, 2);
    },
    3,
  ],
])("the day's challenges are paid once and in full when %s", async (_, play, count) => {
  const evening = await inTheEvening();
  const { world, server, phone, promised } = evening;
  await play(evening);
  await world.pass(120);
  for (let times = 0; times < 3; times++) await phone.push();
  const credits = await server.inside.database
    .selectFrom('credits')
    .select(['cause', 'amount'])
    .where('uid', '=', phone.game.CLOUD.uid)
    .where('kind', '=', 'sp_replay')
    .execute();
  const owed = [...promised].map(([id, amount]) => ({ cause: `replay:${id}`, amount }));
  // A payment made twice would show as an extra row. Both sides are sorted because the query sets
  // no order.
  expect(credits.sort((a, b) => a.cause.localeCompare(b.cause))).toEqual(
    owed.sort((a, b) => a.cause.localeCompare(b.cause)),
  );
  // Without the count, two empty lists would pass the comparison above.
  expect([promised.size, phone.game.SP_REPLAY_PENDING]).toEqual([count, []]);
  expect(phone.game.gunSunucu()).toBe(dayAt(server.clock.now()));
});
