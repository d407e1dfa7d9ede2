import type { Traffic, TrafficSource } from '../drive/types/traffic';

import type { PurchaseItem } from '../garage/state';

export const missions = {
  /** The cargo-plane mission's own weather; `yag` when it rains. */
  KU_HV: null as { yag: boolean } | null,
  /** The career's police level that waits for its start. */
  SP_POLIS_BEK: null as { ch: number; idx: number } | null,
  /** The chase's configuration as it was before a daily difficulty changed it. */
  MSN_SEV_YEDEK: null as object | null,
};

/** The police chase: `sp` when the career started it, `loan` the player's own profile while a car is lent. */
export const MSN = {
  /** Game time at which its traffic set off. */
  t0S: 0,
  /** The player's rollover; `vis` while it is drawn in place of the car. */
  pk: null as { on: boolean; vis: boolean } | null,
  /** Seconds since the start, and the chased car. */
  t: 0,
  tr: null as Traffic | null,
  on: false,
  ph: 'off',
  loan: null as object | null,
  inBS: 0,
  sp: null as { gorev: boolean } | null,
  slowK: 1,
  /** Strength of the camera shake. */
  shk: 0,
  /** The patrol car's health, 0 to 100, and the number of this run. */
  hp: 100,
  seq: 0,
};

/** The container heist. */
export const MSN3 = {
  /** Seconds since the start, and the load: whether it is hooked, its speed (m/s) and its front (m). */
  t: 0,
  K: null as { attached: boolean; v: number; pos: number } | null,
  on: false,
  ph: 'off',
  loan: null as object | null,
  inBS: 0,
  slowK: 1,
  cam: 0,
  /** Strength of the camera shake, and the offset that the renderer made of it. */
  shk: 0,
  shkY: 0,
  /** The cut-scene of the win is playing. */
  winCine: false,
};

/** The heist's sound clips by name. */
export const MSN3_SES: Record<string, string> = {};

/** The cargo plane's engine: `oto` its own camera, `loanBiz` a car it has lent, `sp` the career level it hosts. */
export const KU = {
  /** The player's rollover. */
  pk: null as { on: boolean } | null,
  on: false,
  ph: 'off',
  oto: false,
  loanBiz: false,
  ptr: new Map<number, string>(),
  sp: null as { ch: number; idx: number } | null,
  slowK: 1,
};

/** Daily missions: `donus` while a race should return to their screen. */
export const GOREV = {
  donus: false,
  /** Gem purchases that wait for the profile shield to fall: item, target car, coin share and the key of their mark. */
  gemBek: [] as { meta: PurchaseItem; hedef: string; coin: number; k: string }[],
};

/** The heist's settings. `yolKapsa`: the scenery rows follow its camera to the left. */
export const MSN3_CFG = {
  /** The camera falls back this many times slower. */
  camBackK: 1,
  /** The convoy's lead (m), and its speed as a share of the player's top speed and at most. */
  konvoyAhead: 400,
  tirK: 0.72,
  tirMaxKmh: 100,
  /** Seconds of one swing of the hook, and of the braking that drops the load; the dropped load's friction, m/s². */
  hookBarT: 1.6,
  frenHold: 0.15,
  dropFric: 3,
  yolKapsa: true,
  /** Damage of a crash into the traffic. */
  polHitCivil: 20,
};

/** The police chase's settings: its time limit (s), and how a crashed thief slows down (m/s², s, m/s). */
export const MSN_CFG = {
  maxT: 300,
  crashDecel: 8.5,
  crashDecelSq: 8.5,
  spkDecel: 6.5,
  crashRamp: 0.7,
  crashTaperV: 7,
  crashTail: 0.12,
  crashMaxT: 20,
};

/** What the police chase, the heist and the cargo mission hand to the traffic spawner. */
export const MSN_TRF: TrafficSource = { goalDist: 1e9 };
export const MSN3_TRF: TrafficSource = { goalDist: 1e9 };
export const KU_TRF: TrafficSource = { goalDist: 1e9 };
