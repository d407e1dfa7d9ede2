import { own } from '../core/json';
import { GEM_PACKS, GEM_TIER, USUAL_SKIN_PRICE } from './gems.data';

export type GemPack = (typeof GEM_PACKS)[number];

/** The store's product ("ürün") of the new players' no-ads offer. */
export const NY_URUN = 'noads_yeni35';
export const NO_ADS_PRODUCTS: readonly string[] = ['noads', NY_URUN];
/** The longest window of the first-purchase discount. */
export const FIRST_OFFER_MINUTES = 60;

/** The product that sells a pack at the first-purchase discount. */
export const iaSku = (pack: string): string => `${pack}_ilk`;

/** The pack that a product sells, at whichever price. */
export const gemPackOf = (product: string): GemPack | undefined =>
  GEM_PACKS.find(({ id }) => product === id || product === iaSku(id));

/** The gems that a campaign adds to a pack. */
export const campaignBonus = (gems: number, percent: number): number => Math.round((gems * percent) / 100);

/** A skin's list price, in gems. */
export const skinGemFull = (skin: string): number => own(GEM_TIER, skin) ?? USUAL_SKIN_PRICE;

/** What a skin costs now, in gems. */
export const skinGemPrice = (skin: string): number => skinGemFull(skin);
