/** Gems, what is bought with them or with money, and the offers. */

import { type Static, Type } from '@sinclair/typebox';
import { type Ok, type Refused, Text, Whole } from './common';

/** A pack gives `yuzde` percent more until `bit`. With `ilk`, buying it keeps the first-purchase discount. */
export interface Campaign {
  urun: string;
  yuzde: number;
  bit: number;
  now: number;
  ilk: 0 | 1;
}

/** The offers for new ("yeni") players. */
export interface Offers {
  now: number;
  /** The window of the no-ads offer may be asked for. */
  u: 0 | 1;
  /** The first purchase is still to come; its window may be asked for; the record could be read. */
  ilk: 0 | 1;
  iu: 0 | 1;
  gi: 0 | 1;
  /** That window. */
  igor?: number;
  ibit?: number;
}

export interface GemsReply {
  ok: true;
  gems: number;
  /** The account may not buy. */
  yasak: 0 | 1;
  kamp?: Campaign;
  yeni: Offers;
}

/** An offer runs from when it was first seen ("gör") to its end ("bitiş"), in the server's ms. */
export interface OfferWindow {
  gor: number;
  bit: number;
}

export interface OfferReply extends Ok, OfferWindow {
  now: number;
}

/** `json` and `sig` are the store's record of the purchase, and its signature. */
export const PurchaseBody = Type.Object({
  product: Text(64),
  token: Type.String({ minLength: 1, maxLength: 1024 }),
  orderId: Type.Optional(Text(128)),
  json: Type.Optional(Text(4096)),
  sig: Type.Optional(Text(1024)),
  ia: Type.Optional(Whole(1)),
});
export type PurchaseBody = Static<typeof PurchaseBody>;

/** Refusals: `disabled`, `verify`, `pending`, `used`, `bill_yasak`, `ilk_red`, `zaten`. */
export interface PurchaseReply {
  ok: true;
  already: boolean;
  /** `gems` were delivered; `kamp` says that the first-purchase discount is kept. */
  ents: { noads: 1 } | { gems: number; gemsNow: number; consume: 1; kamp?: 1 };
}

/**
 * A skin (`skin`, `gem`), a repair (kind "fix", `tier`, `rid`), or an item of which coins pay `coin`. `gem` and `need`
 * are the price in gems that the player was shown.
 */
export const GemSpendBody = Type.Partial(
  Type.Object({
    skin: Text(40),
    gem: Whole(),
    kind: Text(8),
    id: Text(40),
    lvl: Whole(1000),
    coin: Whole(),
    car: Text(40),
    tier: Text(16),
    rid: Type.String({ pattern: '^[0-9a-f]{32}$' }),
    need: Whole(),
  }),
);
export type GemSpendBody = Static<typeof GemSpendBody>;

/** Refusals: `gems`, `fiyat`, `nogem`, `notown`, `skin`, `kind`, and 409 `rid`. */
export interface GemSpendReply {
  ok: true;
  /** It was on record: nothing is charged now, and the figures are the first attempt's. */
  already: boolean;
  /** The balance. */
  gems: number;
  /** The gems that it has cost, and its coin share, each under two names. */
  gemsUsed: number;
  price: number;
  coin: number;
  coins: number;
}

/** `gems` and `fiyat`: the balance, and the price in gems. */
export interface GemSpendRefused extends Refused, Partial<Pick<GemSpendReply, 'gems'>> {
  need?: number;
}

/** First the price (`quote`), of which `arac` is for the car and `parca` for its parts; then the sale itself. */
export interface CarSaleReply extends Ok {
  quote?: 1;
  price: number;
  arac?: number;
  parca?: number;
  /** Sales left this month, and how many there can be. */
  left?: number;
  max?: number;
  /** When it was sold, ms; the car that is driven from now on; the save's revision. */
  soldTs?: number;
  sel?: string;
  rev?: number;
}

export const AdLogBody = Type.Object({
  tag: Text(32),
  ok: Type.Union([Type.Boolean(), Whole(1)]),
  err: Type.Optional(Text(256)),
});
export type AdLogBody = Static<typeof AdLogBody>;
