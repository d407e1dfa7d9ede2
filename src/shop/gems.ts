/** Asks the server for the balance of gems, and for the offers that come with it. */

import { gemSet } from '../account/gems';
import { rateYasakIsaretle } from '../account/hooks';
import { askServer, authHdr, hasAccount } from '../account/server';
import { BILL, CLOUD, GEMS } from '../account/state';
import { wallNow } from '../core/clock';
import { guard } from '../core/guard';
import type { Unchecked } from '../core/json';
import type { GemsReply } from '../rules/wire/shop';
import { S } from '../vehicle/state';
import { gkAl } from './offers/campaign';
import { iaGemsAl, iaNesil } from './offers/firstPurchase';
import { nyCevrimdisi, nyGemsAl } from './offers/noAds';

/** Seconds of game time between two refreshes that nobody forces. */
const REFRESH_SECONDS = 20;

const BALANCE_MAX = 2_147_483_647;

function applyWallet(reply: Unchecked<GemsReply>, askedAt: number, generation: number): void {
  const { gems } = reply;
  if (typeof gems === 'number' && Number.isInteger(gems) && gems >= 0 && gems <= BALANCE_MAX) gemSet(gems);
  GEMS.cevap = 1;
  BILL.yasak = reply.yasak === 1 ? 1 : 0;
  if (BILL.yasak) rateYasakIsaretle(CLOUD.uid);
  gkAl(BILL.yasak ? null : reply.kamp);
  nyGemsAl(reply);
  iaGemsAl(reply, askedAt, generation);
}

/** Refreshes the balance and the offers. Only the latest request of the same account counts. */
export function gemsFetch(force = false): void {
  if (!hasAccount() || (!force && S.time - GEMS.t < REFRESH_SECONDS)) return;
  GEMS.t = S.time;
  const request = ++GEMS.fetchSeq;
  const askedAs = authHdr().Authorization;
  const askedAt = wallNow();
  const generation = iaNesil();
  const { answers } = GEMS;
  void askServer('/gems').then(({ ok, body: reply }) => {
    if (request !== GEMS.fetchSeq || askedAs !== authHdr().Authorization) return;
    if (!ok || !reply) nyCevrimdisi();
    // A purchase that was answered meanwhile has brought a newer balance.
    else if (reply.ok)
      guard(applyWallet, answers === GEMS.answers ? reply : { ...reply, gems: null }, askedAt, generation);
  });
}
