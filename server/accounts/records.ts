import { createHmac } from 'node:crypto';
import { prepared } from '../frame/database/prepared';
import type { Db } from '../frame/database/tables';
import { newId } from '../frame/secrets';
import type { Work } from '../frame/service';
import { OperatorError } from '../frame/settings';
import type { AccountRow } from './tables';

/** Without what looks alike. There are 32, so a byte picks one evenly. */
const CODE_LETTERS = 'ABCDEFGHJKLMNPQRSTUVWXYZ23456789';
const CODE_LENGTH = 6;

/** Eight signs of time, then chance: new accounts share pages of the database, however many there are. */
export const newUid = ({ now, server }: Work): string => now.toString(36) + newId(server.draw, 6);

/** It follows from the id, so an account that a restored backup has lost comes back with the code it had. */
function friendCode(secret: string, uid: string, attempt: number): string {
  const bytes = createHmac('sha256', secret).update(`code ${uid} ${attempt}`).digest().subarray(0, CODE_LENGTH);
  return Array.from(bytes, (byte) => CODE_LETTERS[byte % CODE_LETTERS.length]).join('');
}

const insertAccount = prepared((db, { uid, created, code }: Pick<AccountRow, 'uid' | 'created' | 'code'>) =>
  db
    .insertInto('accounts')
    .values({ uid, created, code, av: 0, perflog: 0, noticeAck: 0, giftAck: 0 })
    .onConflict((conflict) => conflict.column('code').doNothing())
    .returning('uid'),
);

export async function createAccount({ db, now, server }: Work, uid: string): Promise<void> {
  for (let attempt = 0; ; attempt++) {
    const created = await insertAccount(db, { uid, created: now, code: friendCode(server.secret, uid, attempt) });
    if (created.length) return;
  }
}

const accounts = (db: Db) => db.selectFrom('accounts').selectAll().where('closed', '=', 0);

export function accountOf(db: Db, uid: string): Promise<AccountRow | undefined> {
  return accounts(db).where('uid', '=', uid).executeTakeFirst();
}

/** Whatever its capitals. */
export function accountNamed(db: Db, nick: string): Promise<AccountRow | undefined> {
  return accounts(db).where('nickKey', '=', nick.toLowerCase()).executeTakeFirst();
}

export function accountWithCode(db: Db, code: string): Promise<AccountRow | undefined> {
  return accounts(db).where('code', '=', code.toUpperCase()).executeTakeFirst();
}

export async function updateAccount(db: Db, uid: string, changes: Partial<AccountRow>): Promise<void> {
  await db.updateTable('accounts').set(changes).where('uid', '=', uid).execute();
}

/** The id of the account that the operator means by an id or a player's name. */
export async function uidMeant(db: Db, idOrName: string): Promise<string> {
  const account = (await accountOf(db, idOrName)) ?? (await accountNamed(db, idOrName));
  if (!account) throw new OperatorError(`No account has the id or name ${idOrName}.`);
  return account.uid;
}
