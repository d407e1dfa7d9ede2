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
export const CARSHOP_MSG = { t: '', ttl: 0 };

/** The skin shop's message line, and the seconds it has left. */
export const SKINSHOP_MSG = { t: '', ttl: 0 };

/** Cars taken back after a refund: the account, and the car of each open revocation. */
export const REVK = { uid: '', ac: {} as Record<string, string> };

export const shop = {
  /** Cars can be sold. */
  CARSELL_ON: false,
  /** This frame's one composition of a preview is taken. */
  CARSHOP_BUSY: false,
};

/** The daily stock of career nitro. */
export const NITROD = { left: 0 };

/** A test switch that takes all ads away. */
export const ADS_OFF = false as boolean;

/** The skin shop. */
export const SKSH = { scroll: 0 };

/** The car shop. */
export const SHOP = { scroll: 0, sel: '' };

/** The nitro market's error and information lines. */
export const MK = { err: '', msg: '' };

/** The most nitro that the stock holds. */
export const NITRO_MAX = 15;
