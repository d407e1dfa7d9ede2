import { type Generated, sql } from 'kysely';
import { createTable } from '../frame/database/columns';
import type { Db, Migration } from '../frame/database/tables';
import type { Player } from '../frame/service';

export interface AccountRow extends Omit<Player, 'sentNick'> {
  created: number;
  /** The code by which friends find the account. */
  code: string;
  /** The name in small letters. */
  nickKey: string | null;
  /** The last gift that a device has acknowledged. */
  giftAck: number;
}

declare module '../frame/database/tables' {
  interface Tables {
    /** `closed` is 1 from the beginning of its deletion, which takes a while. */
    accounts: AccountRow & { closed: Generated<0 | 1> };
    /** `at` is when the account got it; `sentNick` is the name with which that device last came. */
    tokens: { hash: string; uid: string; sentNick: string | null; at: number };
    anchors: { hash: string; uid: string; at: number };
    /** `tokens` holds the hashes of a deleted account's tokens, parted by blanks. */
    deleted: { uid: string; tokens: string };
  }
}

const addTime = (db: Db, table: 'anchors' | 'tokens'): Promise<void> =>
  db.schema
    .alterTable(table)
    .addColumn('at', 'bigint', (column) => column.notNull().defaultTo(0))
    .execute();

export const migrations: Migration[] = [
  async (db) => {
    await createTable(
      db,
      'accounts',
      {
        uid: 'text',
        created: 'whole',
        code: 'text',
        nick: 'text?',
        nickKey: 'text?',
        av: 'whole',
        locked: 'text?',
        gpg: 'text?',
        perflog: 'whole',
        noticeAck: 'whole',
        giftAck: 'whole',
      },
      { key: ['uid'], unique: [['code'], ['nickKey'], ['gpg']], inKey: true },
    );
    for (const table of ['tokens', 'anchors'])
      await createTable(
        db,
        table,
        { hash: 'text', uid: 'account' },
        { key: ['hash'], indexes: [['uid']], inKey: true },
      );
    await createTable(db, 'deleted', { uid: 'text', tokens: 'text' }, { key: ['uid'] });
  },
  // A token comes with its account's id. So the key finds it by both, and a new account has one index less to write.
  async (db) => {
    await sql`create table kept as select uid, hash from tokens`.execute(db);
    await db.schema.dropTable('tokens').execute();
    await createTable(db, 'tokens', { uid: 'account', hash: 'text' }, { key: ['uid', 'hash'], inKey: true });
    await sql`insert into tokens select uid, hash from kept`.execute(db);
    await sql`drop table kept`.execute(db);
  },
  async (db) => {
    await db.schema.alterTable('tokens').addColumn('sentNick', 'text').execute();
    await sql`update tokens set "sentNick" = (select nick from accounts where accounts.uid = tokens.uid)`.execute(db);
  },
  (db) => addTime(db, 'anchors'),
  (db) => addTime(db, 'tokens'),
  (db) =>
    db.schema
      .alterTable('accounts')
      .addColumn('closed', 'bigint', (column) => column.notNull().defaultTo(0))
      .execute(),
  (db) =>
    db.schema
      .createIndex('accounts_by_locked')
      .on('accounts')
      .column('locked')
      .where(sql.ref('locked'), 'is not', null)
      .execute(),
];
