import { cache } from '../shell/cache';

/** The skin shop's message line, and the seconds it has left. */
export const SKINSHOP_MSG = { t: '', ttl: 0 };

export const shop = {
  /** The car on the stage is moving, and no big picture may begin: composing would stall it. */
  CARSHOP_BUSY: false,
  /** The driven car when the car shop was opened from a room. */
  CARSHOP_JOINCAR: null as string | null,
};

/** The skin shop: the skin on show, and how far its grid is scrolled. */
export const SKSH = { sel: null as string | null, scroll: 0 };

/** The car shop: how far the list layout is scrolled, and the car on show (empty: the driven one). */
export const SHOP = { scroll: 0, sel: '' };

/** A small picture of a car, `W` by `H` pixels. */
export interface Thumbnail {
  cv: HTMLCanvasElement;
  ok: boolean;
  W: number;
  H: number;
}

/** Small pictures of the cars' real looks, each with the composition key that it shows. May be emptied at any time. */
export const SHOP_THUMBS = cache<string, Thumbnail & { cfg: string }>({ scope: 'menus', spare: () => true });

/** The server's price for a car, its shares for car ("araç") and parts, this month's sales, and the sale's id. */
export interface SaleQuote {
  car: string;
  price: number;
  arac: number;
  parca: number;
  /** -1 when the server has not told. */
  left: number;
  max: number;
  rid: string;
}

/** Selling a car: a request is in flight; how often it has waited ("bekle") for the save; the open question. */
export const SELL = { busy: false, bek: 0, conf: null as SaleQuote | null };

/** The nitro market's information and error lines. */
export const MK = { msg: '', err: '' };

/** Whether the question about selling a car is open. */
export const sellConfirmOpen = (): boolean => SELL.conf !== null;
