/** Deleting an account for good. Its id is also noted in a file, so that a restored backup does not bring it back. */

import { appendFile, readFile } from 'node:fs/promises';
import { MINUTE } from '../frame/clock';
import { dropReferences } from '../frame/database/portions';
import { lockAccounts } from '../frame/database/transaction';
import { ownFile } from '../frame/dataDir';
import { schedule, unschedule } from '../frame/jobs';
import type { Job, Server, Work } from '../frame/service';
import { disconnect } from '../frame/sockets';
import { inTurn } from '../frame/turns';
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

/** From now on nobody gets in by the account's id, and its name, its sign-in and its devices are free for others. */
async function close(work: Work, uid: string): Promise<void> {
  const { db, now, server } = work;
  await lockAccounts(db, [uid]);
  const tokens = await db.selectFrom('tokens').select('hash').where('uid', '=', uid).execute();
  await db
    .insertInto('deleted')
    .values({ uid, tokens: tokens.map(({ hash }) => hash).join(' ') })
    .onConflict((conflict) => conflict.doNothing())
    .execute();
  const freed = { closed: 1, nick: null, nickKey: null, gpg: null } as const;
  await db.updateTable('accounts').set(freed).where('uid', '=', uid).execute();
  await db.deleteFrom('anchors').where('uid', '=', uid).execute();
  for (const service of server.services) await service.erase?.(work, uid);
  await schedule(db, erasure, uid, now + MINUTE);
}

/** True if there may be more. */
async function eraseSome({ db, server, afterCommit }: Work, uid: string): Promise<boolean> {
  afterCommit(() => disconnect(server, uid));
  await lockAccounts(db, [uid]);
  if (await dropReferences(db, uid)) return true;
  const ended = await db.deleteFrom('accounts').where('uid', '=', uid).returning('uid').executeTakeFirst();
  await unschedule(db, erasure, uid);
  // Noted any earlier, a deletion that the database refuses would come with the next start. If the note fails, so does this
  // step, which is tried again: nobody is told that he is deleted whom a restored backup could bring back.
  if (ended) await noteDeleted(server, [uid]);
  return false;
}

/** Ends a deletion that its process has not. */
export const erasure: Job = {
  kind: 'unfinished deletion',
  async run(work, uid) {
    if (await eraseSome(work, uid)) await schedule(work.db, erasure, uid, work.now);
  },
};

/** For an account that is closed. It may be gone already. */
export async function finishDeletion(server: Server, uid: string): Promise<void> {
  while (await inTurn(server, () => inTransaction(server, (work) => eraseSome(work, uid))));
}

export async function deleteAccount(server: Server, uid: string): Promise<void> {
  await inTransaction(server, (work) => close(work, uid));
  await finishDeletion(server, uid);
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
    for (const uid of uids) await deleteAccount(server, uid);
  }
}
