/** Prize races in which anything may happen. Set `PRIZE_PLAYERS` and `PRIZE_ROUNDS` for more of them. */

import { expect, test } from 'vitest';
import { DAY } from '../frame/clock';
import { openSeason } from '../testing/season';
import { onSeveralMachines } from '../testing/stores';

const PLAYERS = Number(process.env.PRIZE_PLAYERS ?? 12);
const ROUNDS = Number(process.env.PRIZE_ROUNDS ?? 3);
const START_MONEY = 25_000;

const chance = (share: number): boolean => Math.random() < share;

test.runIf(onSeveralMachines())('whatever becomes of a prize race, no coin appears or is lost', async () => {
  const { db, players, pass, round } = await openSeason(PLAYERS);
  const careers = players.map(({ uid }) => ({ uid, wins: 0, races: 3, pts: 3 }));
  await db.insertInto('careers').values(careers).execute();
  await pass(DAY);

  let raced = 0;
  for (let n = 0; n < ROUNDS; n++) {
    const keys = new Map<string, string>();
    for (const player of players) {
      // A reply can be lost, and the entry given back and paid anew.
      const entries = await Promise.all([1, 2].map(() => player.post('mp/prizeenter', { scope: 0 })));
      if (chance(0.1)) await player.post('mp/prizecancel', { id: entries[0].id });
      const { k } = await player.post('mp/prizeenter', { scope: 0 });
      keys.set(player.uid, String(k));
      if (chance(0.7)) await player.save();
    }
    raced += await round({
      keys,
      kill: n === 1 ? 0 : undefined,
      async each(racer, player) {
        if (chance(0.004)) racer.socket.terminate();
        if (!chance(0.004)) return;
        const drive = racer.drive;
        const race = await db
          .selectFrom('races')
          .select('code')
          .where('rid', '=', drive?.rid ?? '')
          .executeTakeFirst();
        await player.post('mp/prizeforfeit', { code: race?.code, rid: drive?.rid });
        racer.say({ t: 'cik' });
      },
    });
    await pass(DAY);
  }
  expect(raced).toBeGreaterThan((PLAYERS * ROUNDS) / 2);

  const entries = await db.selectFrom('prizeEntries').selectAll().execute();
  const credits = await db.selectFrom('credits').selectAll().where('kind', 'like', 'prize%').execute();
  const sums = new Map<string, number>();
  for (const { uid, cause, amount } of credits) {
    const entry = entries.find(({ id }) => cause.endsWith(`:${id}`));
    const race = cause.startsWith('prize:') ? cause.slice('prize:'.length) : entry?.rid && `${entry.code}:${entry.rid}`;
    const key = race || `${uid} ${entry?.id}`;
    sums.set(key, (sums.get(key) ?? 0) + amount);
  }
  expect([...sums].filter(([, sum]) => sum !== 0)).toEqual([]);
  for (const player of players) await player.save();
  expect(players.reduce((sum, { money }) => sum + money, 0)).toBe(START_MONEY * PLAYERS);
});
