/** Joining with a friend's code. */

import type { ReferralRefusal } from '../../src/rules/wire/rewards';
import { accountOf, accountWithCode } from '../accounts/records';
import type { AccountRow } from '../accounts/tables';
import { DAY } from '../frame/clock';
import type { Db } from '../frame/database/tables';
import { lockAccounts } from '../frame/database/transaction';
import type { Work } from '../frame/service';
import { areFriends, hasAsked, leaveRequest, makeFriends } from '../friends/tables';
import { countInvited, inviterOf } from './tables';

/** For so long a player counts as new. */
const ENTRY_PERIOD = 7 * DAY;
/** From so many friends on, an inviter is asked first. */
const MOST_AT_ONCE = 100;

/** Why this account can enter no code at all; null if it can. */
export async function entryBar({ db, now }: Work, uid: string): Promise<ReferralRefusal | null> {
  if (await db.selectFrom('referrals').select('uid').where('uid', '=', uid).executeTakeFirst()) return 'already';
  const account = await accountOf(db, uid);
  if (!account || now - account.created > ENTRY_PERIOD) return 'late';
  const earlier = await db
    .selectFrom('anchors')
    .innerJoin('referrals', 'referrals.device', 'anchors.hash')
    .select('hash')
    .where('anchors.uid', '=', uid)
    .executeTakeFirst();
  return earlier ? 'device_used' : null;
}

interface Joined {
  inviter: AccountRow;
  /** They are friends; else he has yet to answer a request. */
  areFriends: boolean;
}

/** His friends, with all who have ever become it by his code: else others would take the place of those whom he removes. */
async function friendsEver(db: Db, uid: string): Promise<number> {
  const { others } = await db
    .selectFrom('friendships')
    .select(({ fn }) => fn.countAll().as('others'))
    .where('uid', '=', uid)
    .where('joined', '=', 0)
    .executeTakeFirstOrThrow();
  return Number(others) + (await inviterOf(db, uid)).befriended;
}

/** The two become friends, if the inviter's list has room to spare. Gives why the code does not count, if it doesn't. */
export async function enterCode(work: Work, uid: string, code: string): Promise<Joined | ReferralRefusal> {
  const { db, now } = work;
  const bar = await entryBar(work, uid);
  if (bar) return bar;
  const inviter = await accountWithCode(db, code);
  if (!inviter) return 'code';
  if (inviter.uid === uid) return 'self';
  await lockAccounts(db, [uid, inviter.uid]);
  const isChosen = (await areFriends(db, inviter.uid, uid)) || (await hasAsked(db, inviter.uid, uid));
  // Anybody may read the code off his card, and make accounts with it.
  const isWelcome = isChosen || (await friendsEver(db, inviter.uid)) < MOST_AT_ONCE;
  const joined = isChosen ? 0 : 1;
  const befriended = isWelcome && (await makeFriends(work, inviter.uid, uid, joined));
  if (!befriended) await leaveRequest(work, inviter.uid, uid);
  const anchor = await db.selectFrom('anchors').select('hash').where('uid', '=', uid).executeTakeFirst();
  await db
    .insertInto('referrals')
    .values({ uid, inviter: inviter.uid, device: anchor?.hash ?? null, entered: now, reached: 0 })
    .execute();
  await countInvited(db, inviter.uid, befriended ? joined : 0);
  return { inviter, areFriends: befriended };
}
