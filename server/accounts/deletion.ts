/** Deleting an account for good. Its id is also noted in a file, so that a restored backup does not bring it back. */

import { appendFile, readFile } from 'node:fs/promises';
import { lockAccounts } from '../frame/database/transaction';
import { ownFile } from '../frame/dataDir';
import type { Server, Work } from '../frame/service';
import { disconnect } from '../frame/sockets';
import { inTransaction } from '../frame/work';

const IDS_PER_QUERY = 500;

const journalOf = ({ settings }: Server): string => ownFile(settings, 'deleted-accounts');

/** An entry begins with its line break, so that one torn by a power cut spoils no other. */
export async function noteDeleted(server: Server, uids: string[]): Promise<void> {
  await appendFile(journalOf(server), uids.map((uid) => `\n${uid};`).join(''), { flush: true });
}

export async function notedAsDeleted(server: Server): Promise<string[]> {
  const text = await readFile(journalOf(server), 'utf8');
  return text.match(/^\w+(?=;)/gm) ?? [];
}

async function erase(work: Work, uid: string): Promise<void> {
  const { db, server } = work;
  await lockAccounts(db, [uid]);
  const tokens = await db.selectFrom('tokens').select('hash').where('uid', '=', uid).execute();
  await db
    .insertInto('deleted')
    .values({ uid, tokens: tokens.map(({ hash }) => hash).join(' ') })
    .onConflict((conflict) => conflict.doNothing())
    .execute();
  for (const service of server.services) await service.erase?.(work, uid);
  await db.deleteFrom('accounts').where('uid', '=', uid).execute();
  work.afterCommit(() => disconnect(server, uid));
}

export async function deleteAccount(server: Server, uid: string): Promise<void> {
  await noteDeleted(server, [uid]);
  await inTransaction(server, (work) => erase(work, uid));
}

/** Deletes every account that the file names and the database does not know as deleted. */
export async function repeatDeletions(server: Server): Promise<void> {
  const noted = await notedAsDeleted(server);
  for (let from = 0; from < noted.length; from += IDS_PER_QUERY) {
    const uids = new Set(noted.slice(from, from + IDS_PER_QUERY));
    const done = await server.database
      .selectFrom('deleted')
      .select('uid')
      .where('uid', 'in', [...uids])
      .execute();
    for (const { uid } of done) uids.delete(uid);
    for (const uid of uids) await inTransaction(server, (work) => erase(work, uid));
  }
}
