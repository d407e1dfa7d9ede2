import type { TrafficSource } from '../drive/types/traffic';

import type { PurchaseItem } from '../garage/state';
import type { Grant } from '../account/grant';
import type { SignedKey } from '../shell/storedKeys';
import type { CareerRun } from './chase/types';
import type { MissionLog } from './types';

export const missions = {
  /** The cargo-plane mission's own weather; `yag` when it rains. */
  KU_HV: null as { yag: boolean } | null,
  /** The career's police level that waits for its start. */
  SP_POLIS_BEK: null as CareerRun | null,
  /** The running chase's difficulty: −1 none, 0 easy, 1 normal, 2 hard. */
  MSN_SEV: -1,
  /** The keys of `MSN_CFG` that it has overwritten, as they were; undefined for one that was absent. */
  MSN_SEV_YEDEK: null as Map<string, unknown> | null,
  /** The service is starting the cargo mission. */
  OGK_GIR: false,
};

/** The container heist. */
export const MSN3 = {
  /** Seconds since the start, and the load: whether it is hooked, its speed (m/s) and its front (m). */
  t: 0,
  log: { ph: [], ev: [] } as MissionLog,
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
  /** The open run, the permission to start it, and the last result. */
  oturum: null as { sid: string; uid: string; son: number; sk: number; gorev: string; sev: number } | null,
  izin: 0,
  sonuc: null as object | null,
  /** A credit waits to be collected. */
  tahsil: 0,
  /** What waits for the profile shield (kalkan) to fall: stored keys, grants of the store, and a full sync of them. */
  kalkanBek: new Set<SignedKey>(),
  billBek: [] as Grant[],
  entsBek: 0,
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

/** What the heist and the cargo mission hand to the traffic spawner. */
export const MSN3_TRF: TrafficSource = { goalDist: 1e9 };
export const KU_TRF: TrafficSource = { goalDist: 1e9 };
