/** The discount on a player's first purchase ("ilk alım") of gems. */

import { CLOUD } from '../../account/state';
import { wallNow } from '../../core/clock';
import { fieldsOf, finite, type Unchecked } from '../../core/json';
import { _L } from '../../i18n/text';
import { FIRST_OFFER_MINUTES, type GemPack, iaSku } from '../../rules/gems';
import { GEM_PACKS } from '../../rules/gems.data';
import type { GemsReply, Offers, OfferWindow } from '../../rules/wire/shop';
import { onScreen } from '../../shell/navigation';
import { nyEngel } from '../hooks';
import { discountOf } from '../store/prices';
import { gkAktif, gkBonus, nySayac, withPercent } from './campaign';
import { offersOpen } from './noAds';
import { askForWindow, mayAskForWindow, windowFrom } from './window';

/** The range of percentages that is shown. */
const IA_MIN = 10;
const IA_MAX = 40;
const IA_SURE_MAX = FIRST_OFFER_MINUTES * 60_000;
/** In the window's last ("son") stretch no purchase starts: it might reach the store too late. */
const IA_SON_MS = 30_000;
/** A slower answer says too little about the server's clock. */
const LONGEST_ROUND_TRIP_MS = 5000;

export const IA = {
  uid: '',
  k: null as OfferWindow | null,
  seq: 0,
  denendi: '',
  /** The right to the discount: 1 open, 0 used, -1 not told. `iu`: the window may start. */
  ilk: -1,
  iu: false,
  /** The generation ("nesil"): an answer that was asked for in an earlier one could reopen a used discount. */
  nes: 0,
  /** The server's clock minus the device's, ms, and whether that has been measured. */
  skew: 0,
  skewOk: false,
};

/** Binds the record to the account ("hesap"); false without one. */
function iaHesap(): boolean {
  const { uid } = CLOUD;
  if (uid !== IA.uid)
    Object.assign(IA, { uid, k: null, seq: IA.seq + 1, denendi: '', ilk: -1, iu: false, nes: IA.nes + 1 });
  return uid !== '';
}

export function iaNesil(): number {
  iaHesap();
  return IA.nes;
}

/** Takes the clock ("saat") of an answer that was asked for at that wall time. */
function iaSaat(serverNow: unknown, askedAt: number): void {
  const roundTrip = wallNow() - askedAt;
  if (!Number.isFinite(serverNow) || roundTrip < 0 || roundTrip > LONGEST_ROUND_TRIP_MS) return;
  IA.skew = finite(serverNow) - askedAt - roundTrip / 2;
  IA.skewOk = true;
}

/** Takes ("al") what the wallet's answer says of the discount. */
export function iaGemsAl({ yeni }: Unchecked<GemsReply>, askedAt: number, generation: number): void {
  if (generation !== iaNesil()) return;
  const { ilk, iu, now, gi, igor, ibit } = fieldsOf<Offers>(yeni);
  IA.ilk = ilk === 0 || ilk === 1 ? ilk : -1;
  IA.iu = iu === 1;
  iaSaat(now, askedAt);
  if (gi === 0) Object.assign(IA, { ilk: 0, iu: false, k: null });
  else IA.k = windowFrom(igor, ibit, IA_SURE_MAX) ?? IA.k;
}

/** The server has delivered that account's first pack, or has refused it the discount. */
export function firstPurchaseUsed(uid: string): void {
  if (!iaHesap() || uid !== IA.uid) return;
  IA.ilk = 0;
  IA.nes++;
}

const iaKalan = (): number => (IA.k && IA.skewOk ? IA.k.bit - wallNow() - IA.skew : 0);

/** The time that is left ("kalan"), and the total ("toplam"), as they are shown, ms. */
export const iiIlkKalan = (): number => Math.max(0, iaKalan() - IA_SON_MS);
export const iiIlkToplam = (): number => (IA.k ? Math.max(1, IA.k.bit - IA.k.gor - IA_SON_MS) : 0);

/** The window ("pencere") is open. */
export const iaPencere = (): boolean => iaHesap() && IA.ilk === 1 && iaKalan() > IA_SON_MS && offersOpen();

/** A pack's discount in percent ("yüzde"), by the store's own prices. The campaign's pack has none. */
const iaYuzdeP = (pack: GemPack): number => (gkBonus(pack) ? 0 : discountOf(pack.id, iaSku(pack.id), IA_MIN, IA_MAX));

/** The discount on a pack's card ("kartta") at this moment; 0 for none. */
export const iaKartta = (pack: GemPack): number => (iaPencere() ? iaYuzdeP(pack) : 0);

/** The product that a tap on the card buys ("satın"). */
export const iaSatinSku = (pack: GemPack): string => (iaKartta(pack) ? iaSku(pack.id) : pack.id);

function smallestDiscount(): number {
  const discounts = GEM_PACKS.map(iaYuzdeP).filter(Boolean);
  return discounts.length > 0 ? Math.min(...discounts) : 0;
}

/** The discount that is advertised: one that every discounted pack reaches. */
export const iiIlkYuzde = (): number => (iaPencere() ? smallestDiscount() : 0);

async function openWindow(): Promise<void> {
  const askedAt = wallNow();
  const reply = await askForWindow(IA, '/gemilk');
  const window = windowFrom(reply?.gor, reply?.bit, IA_SURE_MAX);
  if (!window) return;
  IA.k = window;
  iaSaat(reply?.now, askedAt);
}

/** Tries ("dene") to start the window, where the player would see it. */
export function iaPostDene(): void {
  if (!iaHesap() || !mayAskForWindow(IA) || IA.ilk !== 1 || !IA.iu || !IA.skewOk) return;
  const wouldShow = onScreen('gemshop') || (onScreen('menu') && !gkAktif());
  if (wouldShow && offersOpen() && smallestDiscount() > 0 && !nyEngel()) void openWindow();
}

/** The gem shop's line of information ("bilgi"). */
export function iaBilgi(): string {
  const percent = iiIlkYuzde();
  if (!percent) return _L('1 GEM ≈ 🪙 1.000');
  const text = _L('Yeni oyuncuya ilk GEM paketi %{P} indirim · {T}');
  return withPercent(text, percent).replace('{T}', nySayac(iiIlkKalan()));
}
