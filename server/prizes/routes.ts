/** What a player asks and says of prize races. */

import { GREEN_AFTER } from '../../src/rules/netRaces';
import type { Ok } from '../../src/rules/wire/common';
import { RaceQuery } from '../../src/rules/wire/leagues';
import {
  PrizeCancelBody,
  type PrizeCancelReply,
  type PrizeEndReply,
  PrizeEnterBody,
  type PrizeEnterRefused,
  type PrizeEnterReply,
  type PrizeInfoReply,
  PrizeRaceBody,
  type PrizeRaceReply,
} from '../../src/rules/wire/prizes';
import { openCredits } from '../coins/credits';
import { MINUTE, SECOND } from '../frame/clock';
import type { Db } from '../frame/database/tables';
import { limit, onlyRefusals } from '../frame/limits';
import { Refusal } from '../frame/refusal';
import { playerRoute } from '../frame/routes';
import { newId } from '../frame/secrets';
import type { Work } from '../frame/service';
import { inTransaction } from '../frame/work';
import { judgedRows, outcomeOf } from '../leagues/judgement';
import { MOST_A_DAY } from '../leagues/pairs';
import { storedRating } from '../rooms/members';
import { settleNow } from '../rooms/race/settle';
import { lockRace, type RaceKey, type RaceRow, resultOf, resultsOf } from '../rooms/race/tables';
import { storedSave } from '../saves/tables';
import { openEntry, openEntryOf, refund } from './entries';
import { entriesOf } from './settle';
import { bandsAt, barOf, FEE, holds, isOpen, MOST_RACES_A_DAY, racesToday } from './terms';

/** Each leaves rows for a week, also if it is given back at once. */
const MOST_ENTRIES = { count: 30, ms: 10 * MINUTE };

/**
 * `eligible` covers what `barOf` checks: the switch, the account's age, earlier races and the
 * day's count. Rating, money and a race still under way are left to `enter`, so an eligible player
 * may still be refused there. `scope` is -1 if neither band holds his rating: with bands of 250 to
 * 450 and 500 to 700, a rating of 470 fits none.
 */
export const info = playerRoute({
  method: 'GET',
  path: 'mp/prizeinfo',
  async handle(call): Promise<PrizeInfoReply> {
    const { db, now, player } = call;
    const { uid } = player;
    const scopes = bandsAt(now);
    const zqr = await storedRating(db, uid);
    const why = await barOf(call, uid);
    const isRefunded = (await openCredits(db, { uid })).some(({ kind }) => kind === 'prize_refund');
    return {
      ok: 1,
      on: (await isOpen(db)) ? 1 : 0,
      eligible: why ? 0 : 1,
      why,
      scopes,
      zqr,
      scope: scopes.findIndex((band) => holds(band, zqr)),
      myToday: await racesToday(db, uid, now),
      dailyMax: MOST_RACES_A_DAY,
      pairMax: MOST_A_DAY.prize,
      pending: (await openEntryOf(db, uid))?.id,
      refunded: isRefunded ? 1 : undefined,
    };
  },
});

/** Whether a race that he has paid for is still undecided. */
async function isRacing(db: Db, uid: string): Promise<boolean> {
  // The inner join leaves out entries that are bound to no race, and a settled race no longer
  // holds him back, whatever its outcome.
  const race = await db
    .selectFrom('prizeEntries')
    .innerJoin('races', (join) =>
      join.onRef('races.code', '=', 'prizeEntries.code').onRef('races.rid', '=', 'prizeEntries.rid'),
    )
    .select('id')
    .where('uid', '=', uid)
    .where('raced', 'is not', null)
    .where('settled', 'is', null)
    .executeTakeFirst();
  return race !== undefined;
}

export const enter = playerRoute({
  method: 'POST',
  path: 'mp/prizeenter',
  body: PrizeEnterBody,
  perMinute: 20,
  async handle(call): Promise<PrizeEnterReply> {
    const { db, live, now, player, body, server } = call;
    const { uid } = player;
    const why = await barOf(call, uid);
    if (why) throw new Refusal(409, why);
    const stored = await storedSave(db, uid);
    // Without a stored save the rating counts as 0, which no band holds, as the lowest begins at
    // 250. He is then refused for `scope` before his money is looked at.
    const [zqr, band] = [stored?.rating ?? 0, bandsAt(now)[body.scope]];
    if (!holds(band, zqr)) throw new Refusal<PrizeEnterRefused>(409, 'scope', { zqr });
    const open = await openEntryOf(db, uid);
    // A repeated request, as after a lost reply, gets the id and key of the open entry instead of
    // a second one. Bands are compared by their lower end, which moves every day: an entry still
    // open from yesterday does not match today's band of the same `scope`, and is answered with
    // `busy`.
    if (open && open.lo === band.lo) return { ok: 1, id: open.id, k: open.key, again: 1 };
    if (open || (await isRacing(db, uid))) throw new Refusal(409, 'busy');
    // Open credits count along with the money of the stored save. With 2000 stored and one open
    // credit of 500 he has 2500, which is just enough.
    const have = (await openCredits(db, { uid })).reduce((sum, { amount }) => sum + amount, stored?.money ?? 0);
    if (have < FEE) throw new Refusal<PrizeEnterRefused>(409, 'money', { have });
    // Only a request that is about to open a new entry is counted; those refused above, and
    // repeated ones, use up none of the 30.
    await limit(live, `prize entries:${uid}`, MOST_ENTRIES.count, MOST_ENTRIES.ms).catch(onlyRefusals);
    const [id, key] = [newId(server.draw, 16), newId(server.draw, 24)];
    await openEntry(call, { id, uid, key, ...band });
    return { ok: 1, id, k: key };
  },
});

export const cancel = playerRoute({
  method: 'POST',
  path: 'mp/prizecancel',
  body: PrizeCancelBody,
  async handle(call): Promise<PrizeCancelReply> {
    const { db, player, body } = call;
    // The same query runs twice. The first run makes sure that the entry is his, so that nobody
    // refunds another's by its id; the second reads what has become of it. A repeated cancel
    // therefore still answers 1 once the entry is refunded, and an unknown id gives 0.
    const entry = db.selectFrom('prizeEntries').select('state').where('id', '=', body.id).where('uid', '=', player.uid);
    if (await entry.executeTakeFirst()) await refund(call, body.id);
    return { ok: 1, refunded: (await entry.executeTakeFirst())?.state === 'refunded' ? 1 : 0 };
  },
});

/** The entry has been bound by the start itself. */
export const bind = playerRoute({
  method: 'POST',
  path: 'mp/prizebind',
  body: PrizeRaceBody,
  async handle({ db, player, body }): Promise<Ok> {
    if (!(await entriesOf(db, body)).some(({ uid }) => uid === player.uid)) throw new Refusal(404, 'norace');
    return { ok: 1 };
  },
});

async function forfeit(work: Work, uid: string, key: RaceKey): Promise<void> {
  const { db, now } = work;
  // The lock comes before the reads, so that the checks below see the race as the last settlement
  // left it.
  const race = await lockRace(db, key);
  const own = await resultOf(db, uid, key);
  // Whoever has arrived can no longer give up, and a settled race stays as it is. These cases end
  // silently, so a repeated request does no harm.
  if (race?.kind !== 'prize' || race.settled !== null || !own || own.state === 'finished') return;
  // Before this moment leaving is no forfeit. The mark matters to `winnerOf` when nobody has
  // arrived: if just one racer bears it, the other wins if he was still driving; without it both
  // fees go back.
  if (now >= race.started + GREEN_AFTER * SECOND)
    await db
      .updateTable('prizeEntries')
      .set({ forfeit: 1 })
      .where('code', '=', race.code)
      .where('rid', '=', race.rid)
      .where('uid', '=', uid)
      .execute();
  await settleNow(work, race);
}

export const giveUp = playerRoute({
  method: 'POST',
  path: 'mp/prizeforfeit',
  body: PrizeRaceBody,
  // A settlement locks the race before its players, and would wait for one who waits for the race.
  transaction: false,
  async handle({ server, player, body }): Promise<Ok> {
    // The answer is the same whether or not `forfeit` changed anything; the player learns the
    // outcome from `status` or `close`.
    await inTransaction(server, (work) => forfeit(work, player.uid, body));
    return { ok: 1 };
  },
});

/** How a race stands, for one of its racers. */
async function standOf(db: Db, race: RaceRow, uid: string): Promise<PrizeRaceReply> {
  const { code, rid, settled } = race;
  const results = await resultsOf(db, race);
  const rows = judgedRows(results).map(({ cut: _, ...row }) => row);
  const common = { ok: 1, code, rid, rows } as const;
  // The amounts are written by the settlement, so until then there is no winner and no sum to
  // tell.
  if (settled === null) return { ...common, final: 0, winner: null, amount: 0 };
  const winner = results.find(({ won }) => won)?.uid ?? null;
  const gaveUp = (await entriesOf(db, race)).some(({ forfeit }) => forfeit);
  // This counts only if nobody has won. Then a draw is a `tie` and the rest is `void`, and the
  // amount is the fee of 2500 that comes back. With a winner the amounts are 5000 and 0.
  const refunded = outcomeOf(results, uid) === 'draw' ? 'tie' : 'void';
  const reason = winner ? (gaveUp ? 'forfeit' : 'won') : refunded;
  return { ...common, final: 1, winner, reason, amount: results.find((result) => result.uid === uid)?.amount ?? 0 };
}

/**
 * A race of another kind counts as missing here. The row is read without a lock, which is enough
 * for callers that only report.
 */
const raceOf = (db: Db, { code, rid }: RaceKey): Promise<RaceRow | undefined> =>
  db
    .selectFrom('races')
    .selectAll()
    .where('code', '=', code)
    .where('rid', '=', rid)
    .where('kind', '=', 'prize')
    .executeTakeFirst();

export const status = playerRoute({
  method: 'GET',
  path: 'mp/prizestatus',
  query: RaceQuery,
  async handle({ db, player, query }): Promise<PrizeRaceReply> {
    const race = await raceOf(db, query);
    if (!race || !(await resultOf(db, player.uid, query))) throw new Refusal(404, 'norace');
    return standOf(db, race, player.uid);
  },
});

/** What the player's game hears until it is final. */
export async function prizeEnd({ db }: Work, uid: string, key: RaceKey): Promise<PrizeEndReply> {
  const race = await raceOf(db, key);
  // Unlike `status`, this does not refuse a race that is unknown or not his, but tells the game
  // that there is nothing left to wait for.
  if (!race || !(await resultOf(db, uid, key))) return { ok: 1, already: 1 };
  return race.settled === null ? { pending: 1 } : standOf(db, race, uid);
}

export const close = playerRoute({
  method: 'POST',
  path: 'mp/prizeclose',
  body: PrizeRaceBody,
  handle: (call): Promise<PrizeEndReply> => prizeEnd(call, call.player.uid, call.body),
});
