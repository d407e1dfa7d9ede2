/** When an invited player has got going, he is welcomed and his inviter gets a box. */

import { entriesOf } from '../../src/core/json';
import { levelIndices } from '../../src/rules/dailyPicks';
import type { Bonuses } from '../../src/rules/wire/saves';
import { accountOf } from '../accounts/records';
import { addCredit, type Credit, creditedCauses } from '../coins/credits';
import { prepared } from '../frame/database/prepared';
import type { Db } from '../frame/database/tables';
import type { Work } from '../frame/service';

export const MILESTONE = 10_000;
export const WELCOME = 2000;
export const MOST_BOXES = 50;
export const BOX_TIERS = [
  { k: 'bronz', amt: 5000, p: 0.55 },
  { k: 'gumus', amt: 8000, p: 0.3 },
  { k: 'altin', amt: 15_000, p: 0.12 },
  { k: 'elmas', amt: 40_000, p: 0.03 },
];

/** Each tier as often as its percentage says. */
const LOTS = BOX_TIERS.flatMap((tier) => Array.from({ length: Math.round(tier.p * 100) }, () => tier));

/** These credits have fields of their own in the answer to a save. */
export const isBonus = ({ kind }: Credit): boolean => kind === 'welcome' || kind === 'ref_box';

/** Boxes are numbered, so two friends who arrive together cannot both be the last. */
const CAUSES = Array.from({ length: MOST_BOXES }, (_, box) => `box:${box}`);

/** How many he has had. */
export const boxesOf = async (db: Db, uid: string): Promise<number> => (await creditedCauses(db, uid, CAUSES)).length;

async function giveBox(work: Work, uid: string, friend: string): Promise<void> {
  const amount = LOTS[work.server.draw(LOTS.length)].amt;
  for (const cause of CAUSES.slice(await boxesOf(work.db, uid)))
    if (await addCredit(work, { uid, cause, kind: 'ref_box', amount, about: friend })) return;
}

const waitingReferral = prepared((db, { uid }: { uid: string }) =>
  db.selectFrom('referrals').select(['inviter', 'entered']).where('uid', '=', uid).where('reached', '=', 0),
);

/** The start money is above the milestone, so it takes a won level too. What was due until `hadUntil` has been paid. */
export async function reachMilestone(
  work: Work,
  { uid, money, done, hadUntil }: { uid: string; money: number; done: unknown; hadUntil: number },
): Promise<void> {
  const [referral] = await waitingReferral(work.db, { uid });
  if (!referral || money < MILESTONE || !entriesOf(done).some(([, levels]) => levelIndices(levels).length)) return;
  await work.db.updateTable('referrals').set({ reached: 1 }).where('uid', '=', uid).execute();
  if (referral.entered <= hadUntil) return;
  await addCredit(work, { uid, cause: 'welcome', kind: 'welcome', amount: WELCOME });
  if (referral.inviter) await giveBox(work, referral.inviter, uid);
}

export async function bonusesAmong(db: Db, paid: Credit[]): Promise<Bonuses> {
  const bonuses: Bonuses = {};
  for (const { kind, amount, about } of paid) {
    if (kind === 'welcome') bonuses.welcome = amount;
    if (kind !== 'ref_box') continue;
    const friend = about ? await accountOf(db, about) : undefined;
    const tier = BOX_TIERS.find(({ amt }) => amt === amount) ?? BOX_TIERS[0];
    bonuses.refEarned = (bonuses.refEarned ?? 0) + amount;
    bonuses.refLog = [...(bonuses.refLog ?? []), { a: amount, t: tier.k, n: friend?.nick ?? undefined }];
  }
  return bonuses;
}
