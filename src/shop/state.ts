/** Advertising: `busy` while an ad is shown or awaited. */
export const ADS = { busy: false };

/** The wait for the return from an ad. */
export const AD_RET = {
  on: false,
  /** The ad has hidden the game; it was seen; it has closed; it is the native shell's. */
  hid: false,
  shown: false,
  closed: false,
  native: false,
  /** What to do afterwards, and where the player was when the wait began. */
  fn: null as (() => void) | null,
  context: null as { screen: string; level: object | null; key: string } | null,
  /** Frame rate before the ad; it is being measured again; the game waits to be visible. */
  ref: 0,
  measuring: false,
  visibleWait: false,
  /** Numbers of this wait and of its running timers. */
  seq: 0,
  cycle: 0,
  timers: new Set<ReturnType<typeof setTimeout>>(),
};

/** Store billing: `busy` while a purchase runs, `yasak` 1 when the account may not buy. */
export const BILL = { busy: false, yasak: 0 };

/** The gem wallet. */
export const GEMS = {
  /** The balance as the server last told it. */
  bal: 0,
  /** Game time and number of the last refresh. */
  t: -99,
  fetchSeq: 0,
  /** 1 once a refresh was answered ("cevap"). */
  cevap: 0,
  /** A spend is in flight; for an item or a repair, `ucus` is the wall time at which it left. */
  busy: false,
  ucus: 0,
  /** The gem shop's information and error lines. */
  msg: '',
  err: '',
};

/** The car shop's message line, and the seconds it has left. */
export const CARSHOP_MSG = { t: '', ttl: 0, col: '#ff9f43' };

/** The skin shop's message line, and the seconds it has left. */
export const SKINSHOP_MSG = { t: '', ttl: 0 };

/** Cars taken back after a refund: the account, and the car of each open revocation. */
export const REVK = { uid: '', ac: {} as Record<string, string> };

export const shop = {
  /** Cars can be sold. */
  CARSELL_ON: false,
  /** The driven car when the car shop was opened from a room. */
  CARSHOP_JOINCAR: null as string | null,
};

/** The nitro bag: the server day of its last grant, the shots left, and that day's nitro ads. */
export const NITROD = { day: '', left: 0, ad: 0 };

/** Fuel cans: the server day of the last top-up, the cans, that day's fuel ads, and 1 to use them in races. */
export const SUP = { day: '', c: 0, adF: 0, use: 1 };

/** A test switch that takes all ads away. */
export const ADS_OFF = false as boolean;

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
export const SHOP_THUMBS = new Map<string, Thumbnail & { cfg: string }>();

/** The store's "product" of the new-player offer. */
export const NY_URUN = 'noads_yeni35';

/** The nitro market's information and error lines. */
export const MK = { msg: '', err: '' };
