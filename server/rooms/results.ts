/** What a player sends and asks after a race. The race's own messages have decided it by then. */

import type { PrizeEndReply } from '../../src/rules/wire/prizes';
import { PayoutBody, type PayoutReply, ResultBody, type ResultReply } from '../../src/rules/wire/rooms';
import { SECOND } from '../frame/clock';
import { Refusal } from '../frame/refusal';
import { playerRoute } from '../frame/routes';
import type { Work } from '../frame/service';
import { inTransaction } from '../frame/work';
import { prizeEnd } from '../prizes/routes';
import { changeResult, lockRace, type RaceKey, type ResultRow, resultOf } from './race/tables';

/** A result can overtake the finish that it tells of. */
const VERDICT_TRIES = { most: 10, every: SECOND * 0.3 };

/** Undefined for a race that is not, or no longer, known. */
async function verdictOf({ server }: Work, uid: string, race: RaceKey): Promise<ResultRow | undefined> {
  for (let tries = 0; tries < VERDICT_TRIES.most; tries++) {
    const result = await resultOf(server.database, uid, race);
    if (result?.state !== 'racing') return result;
    await new Promise<void>((resolve) => server.clock.after(VERDICT_TRIES.every, resolve));
  }
  throw new Refusal(503, 'wait');
}

export const result = playerRoute({
  method: 'POST',
  path: 'mp/result',
  body: ResultBody,
  transaction: false,
  async handle(call): Promise<ResultReply> {
    const { uid } = call.player;
    // A failure would have the game ask for ever.
    if (!(await verdictOf(call, uid, call.body))) return { ok: 1, time: null, foul: 0 };
    return inTransaction(call.server, async ({ db }) => {
      await lockRace(db, call.body);
      const verdict = await resultOf(db, uid, call.body);
      if (!verdict || verdict.posted) throw new Refusal(409, 'already');
      await changeResult(db, verdict, { posted: 1 });
      return { ok: 1, time: verdict.time, foul: verdict.foul };
    });
  },
});

export const payout = playerRoute({
  method: 'POST',
  path: 'mp/payout',
  body: PayoutBody,
  async handle(call): Promise<PayoutReply | PrizeEndReply> {
    const { db, player, body } = call;
    if (body.prize) return prizeEnd(call, player.uid, body);
    const race = await lockRace(db, body);
    const row = race && (await resultOf(db, player.uid, body));
    if (!row || row.told) return { ok: 1, already: 1 };
    if (race.settled === null) return { pending: 1 };
    await changeResult(db, row, { told: 1 });
    const { won, amount, bonus } = row;
    return { ok: 1, won, amount, bonus, total: amount + bonus };
  },
});
