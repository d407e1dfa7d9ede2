/** Tokens and anchors: either opens an account, and only their hashes are stored. */

import { createHmac, randomUUID } from 'node:crypto';
import type { Credentials } from '../../src/rules/wire/accounts';
import { prepared } from '../frame/database/prepared';
import type { Db, Tables } from '../frame/database/tables';
import { hashOf, isSameSecret } from '../frame/secrets';
import type { Server, Work } from '../frame/service';

/** Of a token's two halves, random and seal, in hexadecimal digits. */
const HALF = 32;

function sealed(secret: string, uid: string, random: string): string {
  return random + createHmac('sha256', secret).update(`token ${uid} ${random}`).digest('hex').slice(0, HALF);
}

/** Whether this server has issued the token for this account, even if its database no longer knows. */
export const isSealed = (secret: string, uid: string, token: string): boolean =>
  isSameSecret(token, sealed(secret, uid, token.slice(0, HALF)));

export const tokenHash = (uid: string, token: string): string => hashOf(`${uid}.${token}`);

/** Whether these credentials belonged to an account that has been deleted. */
export async function wasDeleted({ database, secret }: Server, { uid, token }: Credentials): Promise<boolean> {
  const row = await database.selectFrom('deleted').select('tokens').where('uid', '=', uid).executeTakeFirst();
  return row !== undefined && (row.tokens.split(' ').includes(tokenHash(uid, token)) || isSealed(secret, uid, token));
}

/** Of each. Any save may name a new anchor, and whoever knows one may ask for any number of tokens. */
const KEPT = 20;

const newestOf = (db: Db, table: 'anchors' | 'tokens', uid: string) =>
  db.selectFrom(table).select('hash').where('uid', '=', uid).orderBy('at', 'desc').limit(KEPT);

const insertToken = prepared((db, { hash, uid, sentNick, at }: Tables['tokens']) =>
  db
    .insertInto('tokens')
    .values({ hash, uid, sentNick, at })
    .onConflict((conflict) => conflict.doNothing()),
);
const dropOldTokens = prepared((db, { uid }: { uid: string }) =>
  db
    .deleteFrom('tokens')
    .where('uid', '=', uid)
    .where('hash', 'not in', newestOf(db, 'tokens', uid)),
);

/** A device whose token has made room for newer ones is known by its seal, and comes back with its next request. */
export async function storeToken({ db, now }: Work, token: Omit<Tables['tokens'], 'at'>): Promise<void> {
  await insertToken(db, { ...token, at: now });
  await dropOldTokens(db, { uid: token.uid });
}

/** With `nick` if the device gets the account's profile too, and so its name. */
export async function issueToken(work: Work, uid: string, nick: string | null = null): Promise<string> {
  const token = sealed(work.server.secret, uid, randomUUID().replaceAll('-', ''));
  await storeToken(work, { hash: tokenHash(uid, token), uid, sentNick: nick });
  return token;
}

const anchored = prepared((db, { hash }: { hash: string }) =>
  db.selectFrom('anchors').select('uid').where('hash', '=', hash),
);
const insertAnchor = prepared((db, { hash, uid, at }: Tables['anchors']) =>
  db.insertInto('anchors').values({ hash, uid, at }),
);

export async function ownerOfAnchor(db: Db, anchor: string): Promise<string | undefined> {
  return (await anchored(db, { hash: hashOf(anchor) }))[0]?.uid;
}

/** For an anchor that has no owner. */
export async function addAnchor({ db, now }: Work, anchor: string, uid: string): Promise<void> {
  await insertAnchor(db, { hash: hashOf(anchor), uid, at: now });
}

/** An installation belongs to the account that last saved from it. */
export async function moveAnchor(work: Work, anchor: string, uid: string): Promise<void> {
  const { db, now } = work;
  const owner = await ownerOfAnchor(db, anchor);
  if (owner === uid) return;
  if (owner) await db.updateTable('anchors').set({ uid, at: now }).where('hash', '=', hashOf(anchor)).execute();
  else await addAnchor(work, anchor, uid);
  const newest = newestOf(db, 'anchors', uid);
  await db.deleteFrom('anchors').where('uid', '=', uid).where('hash', 'not in', newest).execute();
}
