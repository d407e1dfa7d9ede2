import type { Point } from '../core/geometry';

export type ScreenName =
  | 'menu'
  | 'garage'
  | 'game'
  | 'levels'
  | 'cars'
  | 'market'
  | 'skinshop'
  | 'gemshop'
  | 'noads'
  | 'mplobby'
  | 'mproom'
  | 'mplb'
  | 'friends'
  | 'mpcard'
  | 'ghost'
  | 'gorev'
  | 'daily'
  | 'invite'
  | 'settings'
  | 'account'
  | 'avasel'
  | 'trophies'
  | 'pcard'
  | 'starter'
  | 'shiftsel'
  | 'intro'
  | 'mapselect'
  | 'geartune'
  | 'dyno';

export type Tier = 'lo' | 'mid' | 'hi';
export type ResMode = 'auto' | '1' | '1.5' | '2' | 'max';
export type FpsMode = '60' | '90' | '120' | '120f';

const shared = {
  /** The main canvas. */
  cv: null! as HTMLCanvasElement,
  /** The context being drawn into: the main canvas's, unless `withContext` has lent another. */
  ctx: null! as CanvasRenderingContext2D,
  /** "Landscape": false gives the fixed 480 × 960 portrait layout. */
  YATAY: true,
  /** The folder of pictures and sounds, relative to the page. */
  AST: 'assets/',
  /** The query text that the game was launched with. */
  ZQQ: '',
  /** Design width and height: all drawing and hit-testing uses these units. */
  DW: 960,
  DH: 540,
  /** Window pixels per design unit. */
  scale: 1,
  /** Device pixels per design unit: the base transform of every frame. */
  RS: 1,
  /** The same for the context being drawn into. */
  RSD: 1,
  /** Where the canvas stands in the window. */
  offX: 0,
  offY: 0,
  /** The phone is held upright, and the page lies on its side in the window. */
  turned: false,
  /** Scale of the race screen's engine panel. */
  EBS: 0.6,
  /** Width of the right-hand panel of the multiplayer screens. */
  MP_RPW: 540,
  /** The value of `asmShown()` that the layout was last computed for. */
  ASM_LAY: true,
  /** The player has a mouse, and so a keyboard. */
  atDesk: false,
  TABLET: false,
  /** Factor on every font size. */
  FONT_K: 1,

  /** Time of the previous processed frame, ms. */
  last: 0,
  /** This frame's time step in seconds, clamped and slowed. */
  FDT: 1 / 60,
  /** The same in 60 Hz frames, at most 3. */
  FDT60: 1,
  /** When the pacer's next frame is due, ms; 0 starts a new phase. */
  FPSNXT: 0,
  /** The last caught error and the game time at which it came. */
  LAST_ERR: '',
  LAST_ERR_T: 0,
  /** "Back confirmation": wall time of the first back press in a race. */
  BACK_ONAY_T: 0,
  /** "Brake mode": 'acik' stays where it was left, 'tut' lets go with the finger. */
  FREN_MOD: 'acik' as 'acik' | 'tut',

  /** Graphics tier, and the same as 0..2. */
  GQUAL: 'mid' as Tier,
  GQN: 1,
  /** "Custom": effects follow `EFXQ` instead of the tier. */
  GFX_OZEL: false,
  EFXQ: 'mid' as Tier,
  /** Effects level 0..2 as chosen, and as in force after automatic lowering. */
  EQNB: 1,
  EQN: 1,
  /** Step of the automatic graphics ladder, 0..7. */
  GAUTO_LV: 0,
  RES_MODE: 'auto' as ResMode,
  /** The pixel ratio that the last resize used, and its ceiling for this launch. */
  RES_DPR_NOW: 1,
  DPR_LIM: 2,
  FPS_MODE: '120' as FpsMode,
  FPS_CAP: 120,
  /** Whether the device draws without its graphics chip, and the renderer's name. */
  GPU_SOFT: false,
  GPU_NAME: '',

  /** A signed entry failed its check. */
  TAMPER: false,
  /** Nothing could be stored at the launch, of which the player is yet to be told. */
  NO_ROOM: false,
  /** "Save lock": while 1 nothing is stored, unless its pass `SAVE_YAZ` is 1. */
  SAVE_KILIT: 0,
  SAVE_YAZ: 0,
  /** "Foreign garage": stored records of cars that this build does not know. */
  GAR_YABANCI: null as Record<string, unknown> | null,
  /** The live garage, so that `putS` knows it when it is stored. */
  GAR_ALL_REF: null as object | null,
};

interface OnShow {
  /** The screen on show; 'game' is the race. Only `go` changes it. */
  readonly SCREEN: ScreenName;
}

export const shell: typeof shared & OnShow = Object.assign(shared, { SCREEN: 'menu' as const });

/** The back stack. */
export const NAV: ScreenName[] = [];

/** Start-up timing in ms from `t0`, the preload's progress (`img` of `imgN`) and lost contexts. */
export const BOOT = { t0: 0, ff: 0, img: 0, imgN: 0, cvSlow: 0, cvMs: -1, hwMs: -1, lost: 0, fnt: -1 };

/** Whether the first frame has begun, and how many frames running have failed. */
export const CRASH = { boot: false, loopErrN: 0 };

/** The display's callbacks: the last one's time, their smoothed interval (ms), and counts for the performance log. */
export const RAW = { last: 0, ema: 0, skip: 0, hist: [0, 0, 0, 0, 0, 0] };

/** Smoothed interval of the frames really processed, ms. */
export const DRAWN = { ema: 0 };

/** The frame-rate governor's window. */
export const FPSG = { n: 0, slow: 0, strikes: 0, t0: 0, sum: 0, w0: 0 };

/** True once the game font is there, or the wait for it is over: baked text must then be baked again. */
export const FONT_RDY = { ok: false };

/** What a finger has taken hold of, until it lifts. */
export interface Drag {
  /** Its kind: 'pedal', 'lever', 'setslider'… */
  type: string;
  /** Which pedal or slider. */
  key?: string;
  move?(g: Point): void;
  /** `up` is false when the system has cancelled the touch. */
  release?(up: boolean): void;
  /** It takes effect again where the finger now is. */
  resume?(): void;
}

/** The drags by pointer id. Emptying it takes the controls away. */
export const pointerMap = new Map<number, Drag>();

/** Which keys are down, by their lower-case name. */
export const keys: Record<string, boolean> = {};

export type GuideMode = 'tam' | 'sade' | 'kapali';

/** The pedal guide. */
export const PEDG = {
  /** The chosen mode: full, simple or off; empty is automatic. */
  ayar: '' as GuideMode | '',
  /** Launches counted so far, and whether the car has stood since the last. */
  kalkis: 0,
  durdu: 1,
  /** 1 while the brake's value is the player's own; the value last seen; held by anything, and by its key. */
  brkEl: 0,
  brkSon: 0,
  brkHeld: false,
  kbHeld: false,
  /** The clutch's recent high-water mark, and the seconds for which a dump is remembered. */
  cHi: 0.85,
  hizliT: 0,
  /** The live warning: seconds left, and its kind (1 revs falling, 2 brake held). */
  uyarT: 0,
  uyarK: 0,
};

/** The window that suggests lighter graphics. Other windows of the menu wait while it is `on` or `pending`. */
export const GFXW = { on: false, pending: false, done: false };

/** Signals of low memory: when each level was last handled (wall time), and how many were. One is a `refused` canvas. */
export const ZQ_MEM = { son: {} as Record<number, number>, n: 0, refused: false };

/** "Opening load": the splash or the loading screen is up, since `t0`. */
export const ACILIS_YUK = { on: false, t0: 0 };

/** The proof that the server can be reached, without which no race starts. Times are monotonic, ms. */
export const PLAY_NET = {
  /** The last proof, and what gave it. */
  at: Number.NEGATIVE_INFINITY,
  source: '',
  /** Probes: the earliest next that nobody forces, the last one's start, its number, whether it runs, why it failed. */
  next: 0,
  lastTry: Number.NEGATIVE_INFINITY,
  seq: 0,
  busy: false,
  error: '',
  /** Counts the changes of network; what was asked before one proves nothing. */
  epoch: 0,
  /** The start that waits, and all that must be as it was when it was refused. */
  pending: null as { run(): void; screen: ScreenName; setting: readonly unknown[] } | null,
};
