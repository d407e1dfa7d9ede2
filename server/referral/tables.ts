import { sql } from 'kysely';
import { createTable } from '../frame/database/columns';
import type { Db, Migration } from '../frame/database/tables';

declare module '../frame/database/tables' {
  interface Tables {
    /** Who has joined with whose code; `device` is the hash of his anchor, `reached` 1 from the milestone on. */
    referrals: { uid: string; inviter: string | null; device: string | null; entered: number; reached: number };
    /** How many have joined with a player's code, and have so become his friends: also those who have gone since. */
    inviters: { uid: string; invited: number; befriended: number };
  }
}

export const migrations: Migration[] = [
  (db) =>
    createTable(
      db,
      'referrals',
      { uid: 'account', inviter: 'formerAccount', device: 'text?', entered: 'whole', reached: 'whole' },
      { key: ['uid'], unique: [['device']], indexes: [['inviter']] },
    ),
  async (db) => {
    await createTable(db, 'inviters', { uid: 'account', invited: 'whole', befriended: 'whole' }, { key: ['uid'] });
    await sql`
      update friendships set joined = 1 where exists (select 1 from referrals
        where referrals.uid = friendships.friend and referrals.inviter = friendships.uid)`.execute(db);
    await sql`
      insert into inviters select inviter, count(*), (
        select count(*) from friendships where friendships.uid = referrals.inviter and joined = 1)
      from referrals where inviter is not null group by inviter`.execute(db);
  },
];

export const inviterOf = async (db: Db, uid: string) =>
  (await db.selectFrom('inviters').selectAll().where('uid', '=', uid).executeTakeFirst()) ?? {
    invited: 0,
    befriended: 0,
  };

/** The account must be locked. */
export async function countInvited(db: Db, uid: string, befriended: 0 | 1): Promise<void> {
  const before = await inviterOf(db, uid);
  const counts = { invited: before.invited + 1, befriended: before.befriended + befriended };
  await db
    .insertInto('inviters')
    .values({ uid, ...counts })
    .onConflict((conflict) => conflict.column('uid').doUpdateSet(counts))
    .execute();
}
