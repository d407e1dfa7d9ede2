/** The gem campaign, and the two offers for new players, each of which runs once, from when it is first seen. */

import type { Campaign, OfferReply, Offers, OfferWindow } from '../../src/rules/wire/shop';
import { accountOf } from '../accounts/records';
import { DAY, MINUTE } from '../frame/clock';
import type { Db } from '../frame/database/tables';
import { Refusal } from '../frame/refusal';
import { playerRoute } from '../frame/routes';
import type { Route, Work } from '../frame/service';
import { readSwitch } from '../frame/switches';
import { isListed } from './holdings';
import type { CampaignRow, OfferKind } from './tables';

/** For how many days an account is new, and the minutes of each window. */
type Terms = { newDays: number } & Record<OfferKind, number>;

declare module '../frame/switches' {
  interface Switches {
    offers: Terms;
  }
}

const USUAL_TERMS: Terms = { newDays: 7, noads: 60, first: 30 };

const termsOf = async (db: Db): Promise<Terms> => (await readSwitch(db, 'offers')) ?? USUAL_TERMS;

/** The campaigns that ran at some time of a span, the newest first. */
export function campaignsWithin(db: Db, from: number, to: number): Promise<CampaignRow[]> {
  const begun = db.selectFrom('campaigns').selectAll().where('begins', '<=', to);
  return begun.where('ends', '>', from).orderBy('ends', 'desc').execute();
}

export async function runningCampaign({ db, now }: Work): Promise<Campaign | undefined> {
  const row = (await campaignsWithin(db, now, now)).at(0);
  return row && { urun: row.product, yuzde: row.percent, bit: row.ends, now, ilk: row.keepsFirst };
}

export function windowOf(db: Db, uid: string, kind: OfferKind): Promise<OfferWindow | undefined> {
  return db
    .selectFrom('offers')
    .select(['begins as gor', 'ends as bit'])
    .where('uid', '=', uid)
    .where('kind', '=', kind)
    .executeTakeFirst();
}

/** The orders that have used up the first-purchase discount. */
export function firstOrders(db: Db, uid: string): Promise<{ product: string; ordered: number }[]> {
  return db.selectFrom('orders').select(['product', 'ordered']).where('uid', '=', uid).where('first', '=', 1).execute();
}

export async function offersFor({ db, now }: Work, uid: string): Promise<Offers> {
  const age = now - ((await accountOf(db, uid))?.created ?? 0);
  const isNew = age < (await termsOf(db)).newDays * DAY;
  const [noAds, first] = [await windowOf(db, uid, 'noads'), await windowOf(db, uid, 'first')];
  const neverBought = (await firstOrders(db, uid)).length === 0;
  // While it runs, a second device may ask for the window too: it learns of it in no other way.
  const noAdsOffered = (noAds ? now < noAds.bit : isNew) && !(await isListed(db, 'noAds', uid));
  return {
    now,
    u: noAdsOffered ? 1 : 0,
    ilk: neverBought ? 1 : 0,
    iu: neverBought && isNew && !first ? 1 : 0,
    gi: 1,
    igor: first?.gor,
    ibit: first?.bit,
  };
}

async function openWindow(work: Work, uid: string, kind: OfferKind): Promise<OfferWindow> {
  const { db, now } = work;
  const { u, iu } = await offersFor(work, uid);
  if (!(kind === 'noads' ? u : iu) || (await isListed(db, 'purchaseBans', uid))) throw new Refusal(403, 'offer');
  const ends = now + (await termsOf(db))[kind] * MINUTE;
  await db.insertInto('offers').values({ uid, kind, begins: now, ends }).execute();
  return { gor: now, bit: ends };
}

const windowRoute = (path: 'noadsyeni' | 'gemilk', kind: OfferKind): Route =>
  playerRoute({
    method: 'POST',
    path,
    async handle(call): Promise<OfferReply> {
      const { uid } = call.player;
      const window = (await windowOf(call.db, uid, kind)) ?? (await openWindow(call, uid, kind));
      return { ok: 1, ...window, now: call.now };
    },
  });

export const offerRoutes = [windowRoute('noadsyeni', 'noads'), windowRoute('gemilk', 'first')];
