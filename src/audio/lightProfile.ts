// Two ways of making sound cheaper on phones that cannot keep up. Each is decided once for a launch.

import { ev } from '../account/events';
import { wallNow } from '../core/clock';
import { finite, parseRecord } from '../core/json';
import { cihazBellekDusuk, zyfCihaz } from '../shell/device';
import { lsGet, lsSet } from '../shell/storage';
import { DAY_MS, dropoutsWithin, remember } from './dropouts';
import type { Dropouts } from './state';

/** The light (hafif) profile: half the sample rate and no oversampling. */
export const SESH = {
  sr: 24000,
  /** Days (gün) for which dropouts in one launch make later launches light. */
  gun: 30,
  /** Null until it is first asked for. */
  on: null as boolean | null,
  /** Why: forced off (k) or on (z), little memory (m), a weak device (w), earlier dropouts (a). */
  n: '' as '' | 'k' | 'z' | 'm' | 'w' | 'a',
  /** The platform gave that rate (1), refused it (-1), or was not asked (0). */
  srOk: 0,
  /** Recent dropouts at the highest protection level. */
  l3: [] as Dropouts[],
};

const SWITCH_KEY = 'zq_ses_hafif';
const RECORD_KEY = 'zq_ses_hafif_oto';

function reason(): typeof SESH.n {
  const forced = lsGet(SWITCH_KEY);
  if (forced === '0') return 'k';
  if (forced === '1') return 'z';
  if (cihazBellekDusuk()) return 'm';
  if (zyfCihaz()) return 'w';
  return sesHafifKayit() ? 'a' : '';
}

/** Whether the light profile is in force. */
export function sesHafif(): boolean {
  if (SESH.on === null) {
    SESH.n = reason();
    SESH.on = SESH.n !== '' && SESH.n !== 'k';
  }
  return SESH.on;
}

/** Whether a record (kayıt) of earlier dropouts is stored and still counts. */
export function sesHafifKayit(): boolean {
  const { v, t } = parseRecord(lsGet(RECORD_KEY));
  const age = wallNow() - finite(t, Number.NaN);
  return v === 1 && age >= 0 && age < SESH.gun * DAY_MS;
}

/** Makes the next launch a light one. */
export function sesHafifOtoKaydet(): void {
  if (sesHafif() || lsGet(SWITCH_KEY) === '0' || sesHafifKayit()) return;
  if (lsSet(RECORD_KEY, JSON.stringify({ v: 1, t: wallNow() }))) ev('ac_hfo');
}

/** Weighs a reading taken at the highest protection level, where only the light profile can still help. */
export function sesHafifL3(w: number, events: number, seconds: number): void {
  if (sesHafif()) return;
  remember(SESH.l3, w, events, seconds);
  if (!dropoutsWithin(SESH.l3, w, 20000, 3, 0.2)) return;
  SESH.l3.length = 0;
  sesHafifOtoKaydet();
}

/** The oversampling that a wave shaper may have. */
export const sesOs2x = (): OverSampleType => (sesHafif() ? 'none' : '2x');

let lowAudio: boolean | null = null;

/** Whether the device is in the low (düşük) audio class, in which layers take their simpler paths. */
export function sesDusuk(): boolean {
  if (lowAudio === null) {
    const forced = lsGet('zq_ses_dusuk');
    lowAudio = forced === '1' || (forced !== '0' && (cihazBellekDusuk() || lsGet('zq_mlite') === '1'));
  }
  return lowAudio;
}
