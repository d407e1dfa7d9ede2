/** The inbox: acknowledging notices, claiming gifts, and sending both. */

import { sql } from 'kysely';
import { MONEY_MAX } from '../../src/rules/money';
import type { Ok } from '../../src/rules/wire/common';
import { type GiftClaimReply, type GiftRefused, IdBody } from '../../src/rules/wire/inbox';
import { uidMeant } from '../accounts/records';
import { addCredit, creditedCauses } from '../coins/credits';
import { addGems } from '../coins/gems';
import { wholeArgument } from '../frame/commands';
import { deleteSome } from '../frame/database/portions';
import type { Db } from '../frame/database/tables';
import { hourly } from '../frame/jobs';
import { Refusal } from '../frame/refusal';
import { playerRoute } from '../frame/routes';
import type { Command, Route, Service } from '../frame/service';
import { createNotices, giftCause, isGift, sendNotice } from './notices';

function acknowledgement(path: 'noticeack' | 'giftack', mark: 'noticeAck' | 'giftAck'): Route {
  return playerRoute({
    method: 'POST',
    path,
    body: IdBody,
    async handle({ db, player, body }): Promise<Ok> {
      // The mark only rises: with 20 stored, a late 4 matches no row and is still answered with
      // ok. One id stands for all before it, since noticesFor reads only ids above noticeAck.
      await db
        .updateTable('accounts')
        .set(mark, body.id)
        .where('uid', '=', player.uid)
        .where(mark, '<', body.id)
        .execute();
      return { ok: 1 };
    },
  });
}

const claimGift = playerRoute({
  method: 'POST',
  path: 'giftclaim',
  body: IdBody,
  async handle(call): Promise<GiftClaimReply> {
    const { db, now } = call;
    const [{ uid }, { id }] = [call.player, call.body];
    const cause = giftCause(id);
    // Asked before the notice is looked up, so that a claimed gift is still "taken" once its
    // notice has run out or been deleted. A league prize paid by payAward has the same cause and
    // is refused here too.
    if ((await creditedCauses(db, uid, [cause])).length) throw new Refusal<GiftRefused>(409, 'taken', { id });
    const gift = await db
      .selectFrom('notices')
      .selectAll()
      .where('id', '=', id)
      .where('until', '>', now)
      .executeTakeFirst();
    // A gift without a uid is for everybody, so the claimant's own uid is put in its place.
    // Somebody else's gift gets the same answer as an id that does not exist.
    if (!gift || !isGift(gift) || (gift.uid ?? uid) !== uid) throw new Refusal<GiftRefused>(404, 'unknown', { id });
    // This credit is also what marks the gift as claimed, so it is added even if the gift holds
    // gems alone and the amount is 0.
    await addCredit(call, { uid, cause, kind: 'gift', amount: gift.coins });
    if (gift.gems) await addGems(call, { uid, cause, amount: gift.gems });
    return { ok: 1, id };
  },
});

/**
 * Null is how a notice to everybody is stored.
 */
const recipient = async (db: Db, account: string) => (account === 'all' ? null : uidMeant(db, account));

const commands: Command[] = [
  {
    usage: 'notice <account|all> <turkish> [english]',
    about: 'puts a text into inboxes for a week; {NICK} stands for the name of its reader',
    // Without an English text an empty one is stored.
    async run(work, [account, tr, en = '']) {
      return `Notice ${await sendNotice(work, { uid: await recipient(work.db, account), tr, en })} is sent.`;
    },
  },
  {
    usage: 'gift <account|all> <coins> <turkish> [english]',
    about: 'the same with coins, to be claimed within that week',
    async run(work, [account, amount, tr, en = '']) {
      // The amount is read before the notice is written. Coins above 0 are what make the notice a
      // gift, as this command gives no gems.
      const coins = wholeArgument(amount, 'The coins', MONEY_MAX);
      return `Gift ${await sendNotice(work, { uid: await recipient(work.db, account), tr, en, coins })} is sent.`;
    },
  },
];

/**
 * The hourly job deletes exactly those rows that noticesFor and claimGift already pass over: they
 * want an end after now, the job takes one at or before it.
 */
export const inbox: Service = {
  name: 'inbox',
  migrations: [createNotices],
  routes: [acknowledgement('noticeack', 'noticeAck'), acknowledgement('giftack', 'giftAck'), claimGift],
  jobs: [hourly('old notices', ({ db, now }) => deleteSome(db, 'notices', sql`until <= ${now}`))],
  commands,
};
