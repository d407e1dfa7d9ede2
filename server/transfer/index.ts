/** Transfer codes, which take an account to another device. */

import { sql } from 'kysely';
import { LinkBody, type LinkCodeReply, type Profile } from '../../src/rules/wire/accounts';
import { MINUTE } from '../frame/clock';
import { createTable } from '../frame/database/columns';
import { deleteSome } from '../frame/database/portions';
import type { Migration } from '../frame/database/tables';
import { hourly } from '../frame/jobs';
import { Refusal } from '../frame/refusal';
import { openRoute, playerRoute } from '../frame/routes';
import { hashOf, randomText } from '../frame/secrets';
import type { Server, Service } from '../frame/service';
import { handOver } from '../saves/profile';
import { storedSave } from '../saves/tables';

declare module '../frame/database/tables' {
  interface Tables {
    /**
     * One row per account, since `uid` is the key. `until` is the moment from which the code no
     * longer works, on the same clock as `now`.
     */
    transfers: { uid: string; hash: string; until: number };
  }
}

const createTransfers: Migration = (db) =>
  createTable(db, 'transfers', { uid: 'account', hash: 'text', until: 'whole' }, { key: ['uid'], unique: [['hash']] });

/** Without what looks alike, and without the i, of which Turkish capitals make another letter. */
const CODE_LETTERS = 'abcdefghjkmnpqrstuvwxyz23456789';
/**
 * The alphabet has 31 letters, so eight of them give about 850 billion codes.
 */
const CODE_LENGTH = 8;
const CODE_MS = 10 * MINUTE;

/** With the secret, since a code is short enough to be found by trying. */
const codeHash = ({ secret }: Server, code: string): string => hashOf(`transfer ${code} ${secret}`);

const issue = playerRoute({
  method: 'POST',
  path: 'linkcode',
  perMinute: 10,
  async handle({ db, now, server, player: { uid } }): Promise<LinkCodeReply> {
    // An account without a stored save gets no code, and an earlier one of its codes is left as it
    // was.
    if (!(await storedSave(db, uid))) throw new Refusal(409, 'nosave');
    const code = randomText(server.draw, CODE_LETTERS, CODE_LENGTH);
    // Must come before the insert: `uid` is the key, so a second row for the account would be
    // refused. It also means that asking again makes the previous code useless.
    await db.deleteFrom('transfers').where('uid', '=', uid).execute();
    await db
      .insertInto('transfers')
      .values({ uid, hash: codeHash(server, code), until: now + CODE_MS })
      .execute();
    // The only time the code itself is given out; the table keeps just its hash, so it cannot be
    // shown again later.
    return { code };
  },
});

const redeem = openRoute({
  method: 'POST',
  path: 'link',
  body: LinkBody,
  perMinute: 10,
  async handle(call): Promise<Profile> {
    // Finding and spending the code is one statement. With a select followed by a delete, two
    // requests at the same moment could both read the row and both take the account.
    const spent = await call.db
      .deleteFrom('transfers')
      .where('hash', '=', codeHash(call.server, call.body.code))
      .where('until', '>', call.now)
      .returning('uid')
      .executeTakeFirst();
    // A code that is unknown, expired or already used leaves `spent` undefined, and `handOver` is
    // not called. The player gets the same 404 for each of these as when `handOver` gives no
    // profile.
    const profile = spent && (await handOver(call, spent.uid));
    if (!profile) throw new Refusal(404, 'expired');
    return profile;
  },
});

/**
 * The hourly job only clears rows that `redeem` refuses anyway: it deletes at `until <= now`,
 * while `redeem` asks for `until > now`. A late run therefore never prolongs a code.
 */
export const transfer: Service = {
  name: 'transfer',
  migrations: [createTransfers],
  routes: [issue, redeem],
  jobs: [hourly('old transfer codes', ({ db, now }) => deleteSome(db, 'transfers', sql`until <= ${now}`))],
};
