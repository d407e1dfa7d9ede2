/** The objects that the phone's native shell puts into the page. Each may be missing, and so may each operation. */
import { attempt } from '../core/guard';
import { parseRecord } from '../core/json';

/** The phone's music player. `state` gives JSON text: `n` songs, the current `i`, playing `p`, volume `v`, `name`. */
export interface MusicBridge {
  state?(): string;
  /** A JSON list of the songs' names. */
  names?(): string;
  play?(index: number): void;
  next?(): void;
  prev?(): void;
  toggle?(): void;
  pause?(): void;
  resume?(): void;
  /** Lets the player choose a folder. */
  pick?(): void;
  setVol?(volume: number): void;
}

/** The ad network. A rewarded ad answers once through `__zqads`. */
export interface AdBridge {
  ready?(): boolean;
  protocolVersion?(): number;
  prepareRewarded?(): void;
  rewardedReady?(): boolean;
  showRewarded?(tag: string): void;
  /** The same for an ad that the network confirms to our server. */
  prepareRewardedSsv?(uid: string, custom: string): void;
  rewardedSsvReady?(): boolean;
  showRewardedSsv?(tag: string, uid: string, custom: string): void;
  prepareInterstitial?(): void;
  showInterstitial?(): void;
  /** Reports through `__zqadret`. */
  showInterstitialV2?(seq: string): void;
  cancelPrepare?(kind: 'rewarded' | 'interstitial'): void;
  privacyRequired?(): boolean;
  showPrivacyOptions?(): void;
}

/** The store, which answers through `__zqbill`. It refunds what is neither acknowledged nor consumed. */
export interface StoreBridge {
  ready?(): boolean;
  /** Product ids, joined by commas. */
  query?(ids: string): void;
  buy?(id: string): void;
  ack?(token: string): void;
  consume?(token: string): void;
}

export interface Bridges {
  ZQMUS?: MusicBridge;
  /** Updates. `state` gives JSON text: `p` ("none", "down", "ready"), `pct`, `nv`. */
  ZQUPD?: { state?(): string; apply?(): void; restart?(): void; store?(): void; apkVc?(): number };
  /** Diagnostics. `probe` gives the device's facts as JSON text. */
  ZQDIAG?: { probe?(): string; crashInfo?(): string | null; hardRestart?(): void };
  /** The display. `disp` gives "rate|power saving|rate,rate,…". */
  ZQWIN?: { disp?(): string; setHz?(hz: number): void };
  ZQSHARE?: { share?(text: string): void };
  /** Haptics: a pulse in ms, a pattern ("desen") of ms joined by commas, stop, and the status as JSON text. */
  ZQHAP?: { vib?(ms: number): unknown; desen?(pattern: string): unknown; dur?(): void; durum?(): string };
  /** The permission for notifications: "granted", "default" or "na". A request is answered through `zqPushSonuc`. */
  ZQPUSH?: { status?(): unknown; request?(): void };
  ZQADS?: AdBridge;
  ZQBILL?: StoreBridge;
  ZQRATE?: { ask?(): void };
  /** The game services' sign-in, which answers through `__zqpgs`. */
  ZQPGS?: { ready?(): boolean; signIn?(): void };
  /** A query text, for hosts that cannot put one into the address. */
  __ZQQ?: string;

  // What the game offers the shell in return.
  zqResize?(): void;
  /** A sign-in's one-time code, or why there is none: "signin", "access" or another word. */
  __zqpgs?(code: unknown, error?: unknown): void;
  __zqads?(tag: unknown, watched: unknown, error?: unknown, network?: unknown): void;
  /** The events are "shown", "closed", "failed" and "noad". */
  __zqadret?(seq: unknown, event: unknown): void;
  /** The events are "ready", "products", "purchase", "consume", "cancel" and "error". */
  __zqbill?(event: unknown, data?: unknown): void;
  zqPushSonuc?(status: unknown): void;
  /** The back button; false when the game has nothing to close and the app may go. */
  zqBack?(): boolean;
  /** Memory is low (10) or critical (15). */
  zqMemLow?(level: unknown): { n: number };
}

export const bridges = globalThis as Bridges;

/** `native`: the page runs in the native shell, not in a plain browser. */
export const host = { native: false };

/** The device's facts, fresh from the bridge; empty without it. */
export function deviceProbe(): Record<string, unknown> {
  return parseRecord(attempt(() => bridges.ZQDIAG?.probe?.(), null));
}
