import type { Credentials } from '../../src/rules/wire/accounts';
import { isSqlite } from '../frame/database/open';
import { prepared } from '../frame/database/prepared';
import type { Db } from '../frame/database/tables';
import { Refusal } from '../frame/refusal';
import type { Player, Server, Work } from '../frame/service';
import { inTransaction } from '../frame/work';
import { isSealed, storeToken, tokenHash, wasDeleted } from './keys';
import { accountOf, createAccount } from './records';

const BEARER = /^Bearer ([a-z0-9]{6,16})\.([a-z0-9]{1,128})$/;
const PLAYER = ['accounts.uid', 'nick', 'av', 'locked', 'gpg', 'perflog', 'noticeAck'] as const;

export const unknownPlayer = (): Refusal => new Refusal(401, 'auth');

export function credentialsIn(authorization = ''): Credentials {
  const [, uid, token] = BEARER.exec(authorization) ?? [];
  if (!token) throw unknownPlayer();
  return { uid, token };
}

const byToken = prepared((db, { uid, hash }: { uid: string; hash: string }) =>
  db
    .selectFrom('tokens')
    .innerJoin('accounts', 'accounts.uid', 'tokens.uid')
    .select([...PLAYER, 'sentNick'])
    .where('tokens.uid', '=', uid)
    .where('hash', '=', hash)
    .where('closed', '=', 0),
);
const byUidLocked = prepared((db, { uid }: { uid: string }) => {
  const query = db.selectFrom('accounts').select(PLAYER).where('uid', '=', uid).where('closed', '=', 0);
  return isSqlite(db) ? query : query.forNoKeyUpdate();
});

/** Locks an account for the rest of the transaction, and reads it as it is then. */
export async function lockedPlayer(db: Db, uid: string): Promise<Player> {
  const [player] = await byUidLocked(db, { uid });
  if (!player) throw unknownPlayer();
  return player;
}

/** A restored backup lacks the accounts and tokens made since, and their devices never register again. */
async function takeIn(work: Work, uid: string, hash: string): Promise<Player> {
  const { db } = work;
  // In this order, a deletion that ends between the two questions is seen by the second.
  const known = await accountOf(db, uid);
  if (await db.selectFrom('deleted').select('uid').where('uid', '=', uid).executeTakeFirst()) throw unknownPlayer();
  if (!known) await createAccount(work, uid);
  await storeToken(work, { hash, uid, sentNick: null });
  return lockedPlayer(db, uid);
}

/** The player whom an `Authorization` header proves. Not for use inside a transaction. */
export async function authenticate(server: Server, authorization: string | undefined): Promise<Player> {
  const { uid, token } = credentialsIn(authorization);
  const hash = tokenHash(uid, token);
  const [player] = await byToken(server.database, { uid, hash });
  if (player) return player;
  if (await wasDeleted(server, { uid, token })) throw new Refusal(401, 'gone');
  if (!isSealed(server.secret, uid, token)) throw unknownPlayer();
  return inTransaction(server, (work) => takeIn(work, uid, hash));
}

/** Notes the name with which a device has come. */
export async function noteSentNick({ db }: Work, authorization: string | undefined, sentNick: string): Promise<void> {
  const { uid, token } = credentialsIn(authorization);
  const row = db.updateTable('tokens').set({ sentNick }).where('uid', '=', uid);
  await row.where('hash', '=', tokenHash(uid, token)).execute();
}

export function refuseLocked({ locked }: Player): void {
  if (locked) throw new Refusal(401, 'kilit', { k: locked });
}
