/** The window of an offer for new players: the server opens it once, when the offer can first be seen. */

import { askServer } from '../../account/server';
import { CLOUD } from '../../account/state';
import { finite, type Unchecked } from '../../core/json';
import type { OfferReply, OfferWindow } from '../../rules/wire/shop';

/** What the records of both offers have. */
interface Offer {
  /** The account that it belongs to. */
  uid: string;
  k: OfferWindow | null;
  /** The number of the latest request for the window, and the account for which one was tried ("denendi"). */
  seq: number;
  denendi: string;
}

export function windowFrom(begins: unknown, ends: unknown, longest = Number.POSITIVE_INFINITY): OfferWindow | null {
  const [gor, bit] = [finite(begins), finite(ends)];
  const valid = Number.isSafeInteger(gor) && Number.isSafeInteger(bit) && gor > 0 && bit > gor && bit - gor <= longest;
  return valid ? { gor, bit } : null;
}

/** The window is asked for once for each account and launch. */
export const mayAskForWindow = (offer: Offer): boolean => !offer.k && offer.denendi !== offer.uid && CLOUD.token !== '';

/** The server's answer; null for a refusal, a failure, and one that comes when the account has changed. */
export async function askForWindow(
  offer: Offer,
  path: '/noadsyeni' | '/gemilk',
): Promise<Unchecked<OfferReply> | null> {
  const seq = ++offer.seq;
  offer.denendi = offer.uid;
  const { ok, body } = await askServer(path, { json: {} });
  return ok && body?.ok === 1 && seq === offer.seq && offer.uid === CLOUD.uid ? body : null;
}
