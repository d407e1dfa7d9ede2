/** Notices to one player or to all. A gift and an invitation into a room are notices too. */

import type { Notice } from '../../src/rules/wire/inbox';
import { accountOf } from '../accounts/records';
import { creditedCauses } from '../coins/credits';
import { DAY } from '../frame/clock';
import { createTable } from '../frame/database/columns';
import { prepared } from '../frame/database/prepared';
import type { Db, Migration } from '../frame/database/tables';
import type { Player, Work } from '../frame/service';
import { readRoom } from '../rooms/record';

interface NoticeRow {
  id: number;
  /** Null: to everybody. */
  uid: string | null;
  created: number;
  until: number;
  tr: string;
  en: string;
  /** A gift's. */
  coins: number;
  gems: number;
  /** An invitation's. The password and the sender's name are looked up when it is delivered. */
  room: string | null;
  sender: string | null;
}

declare module '../frame/database/tables' {
  interface Tables {
    notices: NoticeRow;
  }
}

export const createNotices: Migration = (db) =>
  createTable(
    db,
    'notices',
    {
      id: 'whole',
      uid: 'account?',
      created: 'whole',
      until: 'whole',
      tr: 'text',
      en: 'text',
      coins: 'whole',
      gems: 'whole',
      room: 'text?',
      sender: 'account?',
    },
    { key: ['id'], indexes: [['uid', 'id'], ['sender'], ['until']] },
  );

/** The game drops older notices by itself. */
const LONGEST_LIFE = 7 * DAY;
const MOST_AT_ONCE = 20;
const MOST_INVITATIONS = 10;

export const isGift = ({ coins, gems }: NoticeRow): boolean => coins > 0 || gems > 0;
/** A gift has been claimed by whoever has a credit for this cause. */
export const giftCause = (id: number): string => `gift:${id}`;

async function lastId(db: Db): Promise<number> {
  const last = await db.selectFrom('notices').select('id').orderBy('id', 'desc').limit(1).executeTakeFirst();
  return last?.id ?? 0;
}

/** Gives its id. Ids follow the clock, so a restored backup never hands out one that a device has seen. */
export async function sendNotice(
  { db, now }: Work,
  notice: Pick<NoticeRow, 'uid'> & Partial<Omit<NoticeRow, 'id' | 'created'>>,
): Promise<number> {
  const row = { created: now, until: now + LONGEST_LIFE, tr: '', en: '', coins: 0, gems: 0, ...notice };
  for (let id = Math.max(now, (await lastId(db)) + 1); ; id++) {
    const inserted = await db
      .insertInto('notices')
      .values({ ...row, id })
      .onConflict((conflict) => conflict.doNothing())
      .returning('id')
      .executeTakeFirst();
    if (inserted) return id;
  }
}

/** Invites a player into a room. Only the newest wait for him, so that he still hears of all else. */
export async function sendInvitation(
  work: Work,
  invitation: { uid: string; room: string; sender: string; until: number },
): Promise<void> {
  await sendNotice(work, invitation);
  const invitations = work.db.selectFrom('notices').select('id').where('uid', '=', invitation.uid);
  const newest = invitations.where('room', 'is not', null).orderBy('id', 'desc').limit(MOST_INVITATIONS);
  await work.db
    .deleteFrom('notices')
    .where('uid', '=', invitation.uid)
    .where('room', 'is not', null)
    .where('id', 'not in', newest)
    .execute();
}

// Two halves, since with an "or" SQLite would read everybody's notices in the order of their ids.
const waiting = prepared((db, { uid, after, now }: { uid: string; after: number; now: number }) => {
  const live = db.selectFrom('notices').selectAll().where('id', '>', after).where('until', '>', now);
  return live.where('uid', '=', uid).unionAll(live.where('uid', 'is', null));
});

/** Nothing once the sender has left the room: its code may be another room's by now. */
async function invitation({ db, live }: Work, code: string, sender: string): Promise<Partial<Notice> | null> {
  const room = await readRoom(live, code);
  if (!room?.members.includes(sender)) return null;
  return { room: code, pw: room.pw, frm: (await accountOf(db, sender))?.nick ?? '' };
}

/** The oldest notices that the player has not acknowledged. */
export async function noticesFor(work: Work, { uid, noticeAck }: Player): Promise<Notice[]> {
  const all = await waiting(work.db, { uid, after: noticeAck, now: work.now });
  const rows = all.sort((a, b) => a.id - b.id).slice(0, MOST_AT_ONCE);
  const gifts = rows.filter(isGift).map(({ id }) => giftCause(id));
  const claimed = await creditedCauses(work.db, uid, gifts);
  const notices: Notice[] = [];
  for (const row of rows) {
    const { id, created: ts, until, tr, en, room, sender } = row;
    const invited = room && sender ? await invitation(work, room, sender) : {};
    // The game hides the notice of a claimed gift, and reads no text of it.
    const taken = claimed.includes(giftCause(id)) && { gift_taken: 1 as const, tr: '', en: '' };
    const gift = isGift(row) && { gift_id: id, ...taken };
    if (invited) notices.push({ id, ts, until, tr, en, ...invited, ...gift });
  }
  return notices;
}
