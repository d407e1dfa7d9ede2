/** When players were last there, for their friends. A heartbeat only reads, so the times are written together. */

import { MINUTE } from '../frame/clock';
import { createTable } from '../frame/database/columns';
import type { Migration } from '../frame/database/tables';
import { perServer, type Server } from '../frame/service';
import { inTransaction, logFailure } from '../frame/work';

declare module '../frame/database/tables' {
  interface Tables {
    lastSeen: { uid: string; at: number };
  }
}

export const createLastSeen: Migration = (db) =>
  createTable(db, 'lastSeen', { uid: 'account', at: 'whole' }, { key: ['uid'], inKey: true });

const WRITE_EVERY = MINUTE;
const AT_ONCE = 400;

const unwritten = perServer(() => ({ times: new Map<string, number>(), stop() {} }));

export const noteSeen = (server: Server, uid: string): unknown => unwritten(server).times.set(uid, server.clock.now());

async function write(server: Server): Promise<void> {
  const notes = unwritten(server);
  const { times } = notes;
  notes.times = new Map();
  // In the order of the table, neighbours share its pages.
  const uids = [...times.keys()].sort();
  for (let from = 0; from < uids.length; from += AT_ONCE) {
    const part = uids.slice(from, from + AT_ONCE);
    await inTransaction(server, async ({ db }) => {
      const accounts = db.selectFrom('accounts').select('uid').where('uid', 'in', part).orderBy('uid');
      const rows = (await accounts.execute()).map(({ uid }) => ({ uid, at: times.get(uid) ?? 0 }));
      if (!rows.length) return;
      await db
        .insertInto('lastSeen')
        .values(rows)
        .onConflict((conflict) => conflict.column('uid').doUpdateSet(({ ref }) => ({ at: ref('excluded.at') })))
        .execute();
    });
  }
}

export async function keepWriting(server: Server): Promise<void> {
  unwritten(server).stop = server.clock.after(WRITE_EVERY, async () => {
    await logFailure(server, 'noting who was there', () => write(server));
    if (!server.stopping) await keepWriting(server);
  });
}

export async function writeLast(server: Server): Promise<void> {
  unwritten(server).stop();
  await write(server);
}
