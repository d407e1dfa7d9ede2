/** The records of the daily mission's service. Times are ms. */

import type { EntryKind, MissionKind } from '../../rules/wire/missions';
import type { MissionResult } from '../types';

/** What the server offers today. "Kalan" is what is left, "odul" a reward in coins. */
export interface MissionStatus {
  on: 0 | 1;
  gun: string;
  /** May name a mission that this build does not know. */
  gorev: string;
  /** Full entries in a day; those left, and the replays and ad multiplications. */
  hak: number;
  hak_kalan: number;
  tekrar_kalan: number;
  reklam_kalan: number;
  reklam_on: 0 | 1;
  odul: number;
  tekrar_odul: number;
  /** When it goes stale, by the server's clock. */
  yenilenme: number;
  /** A difficulty (seviye) may be chosen, and the rewards at each. */
  sevOn: 0 | 1;
  sevOdul: number[];
  sevTekrar: number[];
  /** The ad's multiplier, and whether it has no daily limit. */
  carpan: number;
  sinirsiz: 0 | 1;
}

export interface Run {
  sid: string;
  uid: string;
  gun: string;
  gorev: MissionKind;
  tip: EntryKind;
  /** −1 without a difficulty. */
  sev: number;
  /** Its deadline by the server's clock, and that clock's lead over the device's. */
  son: number;
  sk: number;
}

export interface Verdict {
  ok: 0 | 1;
  odul: number;
  tip: EntryKind;
  hak_kalan: number | null;
  reklam_kalan: number;
  carpan: number;
  /** The coins that an ad would add, and the offer (teklif) of it, which ends at `son`. */
  reklam_ek: number;
  teklif: { nonce: string; son: number } | null;
}

/** The last run, as the screen shows it. */
export interface ResultView {
  sid: string;
  res: MissionResult & Pick<Run, 'gorev' | 'sev'>;
  /** Being sent, waiting in the queue, answered, or refused. */
  durum: 'gonder' | 'kuyruk' | 'tamam' | 'gecersiz';
  y: Verdict | null;
  /** None, being watched, being verified, confirmed, or still unconfirmed when the polls ended. */
  ad: 'yok' | 'izleniyor' | 'dogrula' | 'katlandi' | 'suruyor';
  /** Why there was no ad. */
  not: string;
  /** The reward and its confirmed bonus. */
  y2?: { odul: number; odul2x: number };
}

/** A result that the server has not settled. */
export interface QueueItem extends Pick<Run, 'sid' | 'uid' | 'son' | 'sk'> {
  b: object;
  /** Vain tries, and the device time before which it is not sent by itself. */
  n: number;
  t: number;
  /** Refusals of the login in a row, and 1 once they are so many that it blocks new starts no longer. */
  hk?: number;
  bl?: 0 | 1;
}
