import type { Bank, BankRecord } from './bank';
import { __ES_DIS, VERI_ALIAS } from './cars.data';

/** Loading, ready, failed. */
export type LoadState = 'yukleniyor' | 'hazir' | 'hata';

/** The engine-sample layer. What belongs to one bank is filed under its key, such as "a6a:C_supra". */
export const ES = {
  /** The file of each bank, and the engines that borrow another's. */
  DIS: new Map(__ES_DIS),
  VERI_ALIAS: new Map(VERI_ALIAS),
  /** A bank's state (durum), the bank once it is ready (tampon: buffer), and its load. */
  durum: new Map<string, LoadState>(),
  tampon: new Map<string, Bank>(),
  yukP: new Map<string, Promise<LoadState>>(),
  /** The keys whose file has been asked for. */
  disDenendi: new Set<string>(),
  /** The time-out of the download, and again of the decoding, ms. */
  zamanAsimi: 15_000,
  /** The last failure, for diagnosis. */
  hata: '',

  /** How many engines are kept (tut) beside the newest and the active car's; whether the others go, and their bytes too. */
  TUT: 1,
  TUT_ON: true,
  TUT_VERI: true,
  /** Engines by their last use, the latest first. */
  sonM: [] as string[],
  /** Banks dropped and records released so far. */
  budN: 0,
  veriN: 0,

  /** Every car sounds as the production table says. Only without that do the stored choices count. */
  fixed: true,
  /** For the shared engines: samples are on, their version, and whether that choice was reset at this launch. */
  on: true,
  ver: 'v4e',
  goc: false,
};

/** The banks whose files have come, still compressed. */
export const __ES_VERI = new Map<string, BankRecord>();

/** The hybrid layer. `yok` means that the active car has no use for it. */
export const HB = {
  durum: 'yok' as LoadState | 'yok',
  hata: '',
};

/** The player's car in one frame, as the layers hear it after the synthesiser. One record serves every frame. */
export const heard = {
  /** The audio clock. */
  t: 0,
  rpm: 0,
  running: false,
  /** 0 while the limiter cuts or the engine stands. */
  gas: 0,
  /** How much the engine holds back for the bangs after a lift, 0 to 1. */
  hush: 0,
  /** What that leaves of the synthesiser's level, and of the loops that are mixed into it. The layers beside it keep their share. */
  left: 1,
  load: 0,
  /** What the limiter's gate leaves of the engine's level. */
  gate: 1,
  /** 0 when muted or standing. */
  audible: 0,
  /** The factor of shimmer and drift on every pitch. */
  pitch: 1,
};
