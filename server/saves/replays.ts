/** Paying for levels won again. A claim travels with every save until it is answered, and its id is paid once. */

import { fieldsOf, listOf, own } from '../../src/core/json';
import { dayOfPick, pickOfId, SP_DAILY_N } from '../../src/rules/dailyPicks';
import { dayAt, gunEkle } from '../../src/rules/day';
import { replayPay, SP_REPLAY_DAILY } from '../../src/rules/rewards';
import type { Claim, ClaimReply, ReplayReplies } from '../../src/rules/wire/saves';
import { addCredit } from '../coins/credits';
import { prepared } from '../frame/database/prepared';
import type { Work } from '../frame/service';
import type { ClaimRow } from './tables';

/** What a watched ad makes of a replay's reward. */
const AD_MULTIPLIER = 5;

/** Whose claims they are, the levels that he has won, and when his last save was accepted, ms. */
interface Claimant {
  uid: string;
  done: unknown;
  savedAt: number;
}

const claimsOfDay = prepared((db, { uid, day }: { uid: string; day: string }) =>
  db.selectFrom('claims').select(['id', 'dly']).where('uid', '=', uid).where('day', '=', day),
);

/**
 * The day against which a pick counts. The draw is not repeated: every first win draws anew, and nobody knows the lists
 * between two saves. Days count from the one before the account's last save on, so none can be collected on which it was
 * online; and to tomorrow, for a clock that ran ahead.
 */
function dayOfClaim({ savedAt }: Claimant, { id, key, idx }: Claim, now: number): string | undefined {
  const named = pickOfId(id).some((pick) => pick.key === key && pick.idx === idx);
  const day = dayOfPick(id);
  const first = gunEkle(dayAt(Math.min(savedAt, now)), -1);
  return named && day && day >= first && day <= gunEkle(dayAt(now), 1) ? day : undefined;
}

/** Pays a claim that is new; nothing if it has no right to be paid. */
async function payNew(work: Work, claimant: Claimant, claim: Claim): Promise<ClaimRow | undefined> {
  const { db, now } = work;
  const { uid, done } = claimant;
  const dly = claim.dly ? 1 : 0;
  const day = dly ? dayOfClaim(claimant, claim, now) : dayAt(now);
  const won = listOf(own(fieldsOf(done), claim.key)).includes(claim.idx);
  const { base, tx } = replayPay(claim, dly === 1);
  if (!day || !won || base === 0) return undefined;
  const used = (await claimsOfDay(db, { uid, day })).filter((row) => row.dly === dly).length;
  if (used >= (dly ? SP_DAILY_N : SP_REPLAY_DAILY)) return undefined;

  const row: ClaimRow = { uid, id: claim.id, day, dly, base, tx, mul: 1 };
  await db.insertInto('claims').values(row).execute();
  // One that is acknowledged and yet unknown was paid after the backup that has since been restored.
  if (!claim.ack) await addCredit(work, { uid, cause: `replay:${claim.id}`, kind: 'sp_replay', amount: base + tx });
  return row;
}

async function multiply(work: Work, { uid, id, base }: ClaimRow): Promise<void> {
  const amount = base * (AD_MULTIPLIER - 1);
  await addCredit(work, { uid, cause: `replay-ad:${id}`, kind: 'sp_replay', amount });
  await work.db.updateTable('claims').set({ mul: AD_MULTIPLIER }).where('uid', '=', uid).where('id', '=', id).execute();
}

async function settle(work: Work, claimant: Claimant, claim: Claim): Promise<ClaimReply> {
  const { id } = claim;
  const known = work.db.selectFrom('claims').selectAll().where('uid', '=', claimant.uid).where('id', '=', id);
  const row = (await known.executeTakeFirst()) ?? (await payNew(work, claimant, claim));
  if (!row) return { id, base: 0, tx: 0, mul: 1, dly: claim.dly ? 1 : 0 };
  const raised = claim.mul === AD_MULTIPLIER && row.mul === 1 && !row.dly;
  if (raised) await multiply(work, row);
  return { id, base: row.base, tx: row.tx, mul: raised ? AD_MULTIPLIER : row.mul, dly: row.dly };
}

export async function settleClaims(work: Work, claimant: Claimant, claims: Claim[]): Promise<ReplayReplies> {
  const replies: ClaimReply[] = [];
  for (const claim of claims) replies.push(await settle(work, claimant, claim));
  const day = dayAt(work.now);
  const paid = await claimsOfDay(work.db, { uid: claimant.uid, day });
  const ids = paid.filter((row) => row.dly).map((row) => row.id);
  return {
    spReplay: replies.length ? { replies, used: paid.length - ids.length, day } : undefined,
    spDaily: { on: 1, day, ids },
  };
}
