import type { Wears } from '../rules/save/wear';
import { cache } from '../shell/cache';
import type { SlotKey, Tuning } from '../vehicle/fitted';
import { UPG } from '../vehicle/state';

export type GarageTab = 'mech' | 'body' | 'wheels' | 'paint';

/** Highest level owned of each upgrade of the loaded car; `UPG` holds what is fitted. */
export const UOWN = { ...UPG };
export type LevelKey = keyof typeof UOWN;

/** The variant being looked at in the garage, per slot. A negative `kit` stands for a skin (`varSkin`). */
export const VIEW: Record<SlotKey, number> = {
  fbump: 0,
  rbump: 0,
  hood: 0,
  ffender: 0,
  skirt: 0,
  rfender: 0,
  trunk: 0,
  shell: 0,
  kit: 0,
  wheels: 0,
};

/** Owned cars: 1, or the purchase time in ms. */
export const CARS_OWN: Record<string, number> = {};

/** Time of sale in ms of each sold car. */
export const SOLD: Record<string, number> = {};

/** Skins: `own` by skin id (1), `eq` the skin each car wears. */
export const SKIN: { own: Record<string, number>; eq: Record<string, string | undefined> } = { own: {}, eq: {} };

/** Underglow: bought (0 or 1), switched on (0 or 1), and the index into `NEON_COLS`. */
export const NEON = { own: 0, on: 0, col: 0 };

/** Baked underglow sprites by colour. May be emptied at any time to free memory. */
export const NEON_SPR = cache<string, HTMLCanvasElement>({ scope: 'drive' });

/** A remembered tuning: index of its name in `GTP_NAMES`, and the settings. */
export interface TuningSlot {
  n: number;
  s: Tuning;
}

/** Three tuning memory slots per car. */
export const GTP: Record<string, (TuningSlot | null)[] | undefined> = {};

/** A sounding horn. */
export interface HornVoice {
  /** Its sources. */
  os: AudioScheduledSourceNode[];
  g: GainNode;
  /** Release when cut off, s. */
  r: number;
  /** Audio time at which it ends by itself; infinite while held. */
  end: number;
  /** The melody: plays once, however long the button is held. */
  oneShot: boolean;
  /** The gain it feeds, if the caller made one. */
  dyn?: GainNode;
  /** The caller's watchdog. */
  iv?: ReturnType<typeof setInterval>;
  /** Which horn a preview plays. */
  id?: string;
}

/** Ride level (0 to 2) and chosen horn, by car key. */
export interface AccessoryChoices {
  lvl: Record<string, number | undefined>;
  hornSel: Record<string, string | undefined>;
}

interface Accessories extends AccessoryChoices {
  on: boolean;
  /** Body drop of the active car, art pixels. */
  cur: number;
  /** Monotonic ms of the last ride-height step; 0 for none. */
  lastT: number;
  /** Seconds driven on the ground. */
  scrT: number;
  /** Fraction of a spark carried to the next frame. */
  scrAcc: number;
  /** The own horn, and the finger that holds it. */
  horn: HornVoice | null;
  hornPid: number | null;
  /** The horn being previewed. */
  prev: HornVoice | null;
  /** The open horn picker. */
  hp: { car: string } | null;
  /** 1 while the high-beam button is held. */
  sel: number;
  /** 1 once a save was answered in this launch. */
  svOk: number;
  /** Wall ms at which a purchase first waited for that answer, and of the last push it asked for. */
  svT0: number;
  svItT: number;
  /** Cars whose air suspension was bought with coins before that answer. */
  coinAl: Record<string, number>;
}

/** Accessories: air suspension, horn and high beam. */
export const AIRK: Accessories = {
  on: true,
  lvl: {},
  hornSel: {},
  cur: 0,
  lastT: 0,
  scrT: 0,
  scrAcc: 0,
  horn: null,
  hornPid: null,
  prev: null,
  hp: null,
  sel: 0,
  svOk: 0,
  svT0: 0,
  svItT: 0,
  coinAl: {},
};

/** What is being bought, as the server is told when gems pay for it. */
export interface PurchaseItem {
  kind: 'upg' | 'body' | 'air' | 'car' | 'neon';
  id?: string;
  lvl?: number;
  car?: string;
}

/** The open purchase dialog. */
export interface PurchaseQuestion {
  /** Pays the full price in coins and delivers. */
  run: () => void;
  price: number;
  /** The price, in coins too, by which gems are counted. */
  gemPrice: number;
  label: string;
  /** Without it the item can only be paid in coins. */
  meta: PurchaseItem | null;
  /** Monotonic ms at which it opened. */
  openedAt: number;
  /** False once `run` would buy something else than what was asked, or at another price. */
  stillValid: () => boolean;
}

/** Ownership that the server adds to one car: levels, and variants per slot. */
export interface GarageAddition {
  o: Record<string, number>;
  b: Record<string, { own: number[] }>;
}

/** Server additions waiting for a quiet moment, with the account and the ownership stamps they came for. */
interface QueuedAdditions {
  uid: string;
  g: Record<string, GarageAddition>;
  own: Record<string, number>;
}

interface Garage {
  /** Coins, 0 to 9,999,999; only the wallet writes them. */
  readonly MONEY: number;
  /** The no-ads entitlement is owned. */
  NOADS: boolean;
  /** The save is older than car ownership ("eski kayıt": old save). */
  CARS_ESKI_KAYIT: boolean;
  /** The car whose record is loaded in `UPG`, `UOWN`, `BODY` and `VIEW`; empty while they are those of a lent car. */
  GARCUR: string;
  /** No per-car garage was stored: the save has one set of parts for all cars. */
  GAR_LEGACY: boolean;
  /** Cars owned at launch ("açılış"). */
  GAR_ACILIS: Set<string> | null;
  GAREK_BEK: QueuedAdditions | null;
  /** The looks in which the car's garage picture and its drive sprite were last composed; null has them made anew. */
  COMP_KEY: string | null;
  RCOMP_KEY: string | null;
  /** Factory colour in use, 0 to 2; other than 0 only while a bot's car is tinted. */
  FAB_V: number;
  /** The tuning slot whose name is being chosen. */
  GTPSEL: { slot: number } | null;
  BUY_CONF: PurchaseQuestion | null;
  /** The open tab of the garage screen. */
  GTAB: GarageTab;
  /** Key of the highlighted part, or 'airk' for the air suspension. */
  GARAGE_SEL: string | null;
  /** Output of all horns, made by the first one. */
  AIRK_HBUS: GainNode | null;
}

export const garage: Garage = {
  MONEY: 0,
  NOADS: false,
  CARS_ESKI_KAYIT: false,
  GARCUR: 'hatch',
  GAR_LEGACY: false,
  GAR_ACILIS: null,
  GAREK_BEK: null,
  COMP_KEY: null,
  RCOMP_KEY: null,
  FAB_V: 0,
  GTPSEL: null,
  BUY_CONF: null,
  GTAB: 'mech',
  GARAGE_SEL: null,
  AIRK_HBUS: null,
};

/** A car's stored engine damage: wear 0..1, broken piston, cracked block. */
export interface StoredDamage {
  d: number;
  p: 0 | 1;
  b: 0 | 1;
  /** The single wears that `d` is the sum of. */
  w?: Wears;
}

/** Engine damage by car key; the current car's live damage stands in `S`. */
export const DMGS: Record<string, StoredDamage> = {};

/** Repairs paid by watching an ad: the server day (YYYY-MM-DD) and how many were used on it. */
export const FIXAD = { day: '', used: 0 };
/** Repairs by ad a day. */
export const FIX_AD_DAILY = 15;

/** The nitro bag: the server day of its last grant, the shots left, and that day's nitro ads. */
export const NITROD = { day: '', left: 0, ad: 0 };

/** Fuel cans: the server day of the last top-up, the cans, that day's fuel ads, and 1 to use them in races. */
export const SUP = { day: '', c: 0, adF: 0, use: 1 };
