import type { Grant } from '../account/grant';
import { STAGE } from '../crash3d/state';
import type { TrafficSource } from '../drive/types/traffic';
import type { PurchaseItem } from '../garage/state';
import type { SignedKey } from '../shell/storedKeys';
import type { CareerRun } from './chase/types';
import type { MissionStatus, QueueItem, ResultView, Run } from './daily/types';
import type { MissionLog, MissionResult } from './types';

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
  hp: 100,
  /** The cut-scene of the win, with its result once that is known. */
  winCine: null as { res: MissionResult | null } | null,
};

/** The heist's sound clips by name. */
export const MSN3_SES: Record<string, string> = {};

/** The cargo plane's engine: `oto` its own camera, `loanBiz` a car it has lent, `sp` the career level it hosts. */
export const KU = Object.assign(STAGE, {
  /** The player's rollover. */
  pk: null as { on: boolean } | null,
  on: false,
  ph: 'off',
  oto: false,
  loanBiz: false,
  ptr: new Map<number, string>(),
  /** 1 in a run of the daily mission, 2 once that is reported. */
  gorev: 0,
  sp: null as { ch: number; idx: number } | null,
  slowK: 1,
});

/** Daily missions: `donus` while a race should return to their screen. */
export const GOREV = {
  donus: false,
  /** Today's status, and how far the server's clock is ahead of the device's, ms. */
  d: null as MissionStatus | null,
  skew: 0,
  /** The fetch in flight, the failures in a row, and the device time before which none is made by itself. */
  dP: null as Promise<boolean> | null,
  dN: 0,
  dSonraki: 0,
  /** The start request that has had no final answer, and 1 while a start is under way. */
  basla: null as { istek: string; uid: string; sev: number } | null,
  bIstek: 0,
  /** The number of the start that waits for its run, or 0; and the last number given. */
  gecis: 0,
  gecisNo: 0,
  /** The open run, the permission to start it, the last run's difficulty, and the last result. */
  oturum: null as Run | null,
  izin: 0,
  sonSev: null as number | null,
  sonuc: null as ResultView | null,
  /** The question whether to abandon (terk) an open run: that run, and the difficulty of the start that met it. */
  ov: null as 'terk' | null,
  terkSid: '',
  terkSev: -1,
  /** The screen's toast, and its seconds. */
  msg: '',
  msgT: 0,
  /** The unsent results, once they are read from storage, and the sending in flight. */
  kuyruk: null as QueueItem[] | null,
  kP: null as Promise<boolean> | null,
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
  /** So many missed hooks fail the heist. */
  hookMissFail: 5,
  yolKapsa: true,
  /** Damage of a crash into the traffic. */
  polHitCivil: 20,
};

/** What the heist and the cargo mission hand to the traffic spawner. */
export const MSN3_TRF: TrafficSource = { goalDist: 1e9 };
export const KU_TRF: TrafficSource = { goalDist: 1e9 };
