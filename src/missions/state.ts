import type { CargoWeather } from './cargo/types';
import type { CareerRun } from './chase/types';
import type { MissionStatus, QueueItem, ResultView, Run } from './daily/types';

export const missions = {
  /** The cargo mission's own weather. */
  KU_HV: null as CargoWeather | null,
  /** The career's police level that waits for its start. */
  SP_POLIS_BEK: null as CareerRun | null,
  /** The running chase's difficulty: −1 none, 0 easy, 1 normal, 2 hard. */
  MSN_SEV: -1,
  /** The keys of `MSN_CFG` that it has overwritten, as they were; undefined for one that was absent. */
  MSN_SEV_YEDEK: null as Map<string, unknown> | null,
  /** The service is starting the cargo mission. */
  OGK_GIR: false,
};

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
};
