/** The permission to start a daily mission, and the report of its end. */

import { KU } from './cargo/state';
import { MSN } from './chase/state';
import { gorevKuyrukEkle, gorevKuyrukGonder } from './daily/queue';
import { FETCHED } from './fetched';
import { MSN3 } from './heist/state';
import { GOREV } from './state';
import type { LogEntry, MissionLog, MissionResult } from './types';

const LOG_MAX = 64;
/** A longer body keeps only its first events. */
const BODY_MAX = 3800;
const EVENTS_KEPT = 16;

const TEXTS = ['how', 'method', 'rank', 'why'] as const;
const NUMBERS = ['hp', 'P', 'rear', 'sqb', 'civ', 'miss', 'perfect', 'copCrash'] as const;

export const hundredths = (seconds: number): number => Math.round(seconds * 100) / 100;

/** Takes the permission (izin), which the service gives for one start. */
export function gorevMsnIzin(): boolean {
  const given = GOREV.izin === 1;
  GOREV.izin = 0;
  return given;
}

function cleanEntries(entries: LogEntry[], end: number): LogEntry[] {
  let last = 0;
  return entries.map(([name, time]) => {
    if (Number.isFinite(time)) last = Math.max(last, Math.min(hundredths(time), end + 1));
    const plain = name.toLowerCase().replace(/[^a-z0-9_]/g, '_');
    return [plain.slice(0, 16) || 'x', last];
  });
}

/** The logs of a mission that ended at `t`, as the server takes them. The last phase always survives. */
export function gorevLogTemiz(log: MissionLog, t: number): MissionLog {
  const phases = cleanEntries(log.ph, t);
  phases.splice(LOG_MAX - 1, phases.length - LOG_MAX);
  return { ph: phases, ev: cleanEntries(log.ev.slice(0, LOG_MAX), t) };
}

/** What the server is told of a result. */
export function gorevResKisa(result: MissionResult): Record<string, string | number> {
  const short: Record<string, string | number> = {};
  for (const key of TEXTS) {
    const text = result[key];
    if (text !== undefined) short[key] = text.slice(0, 12);
  }
  for (const key of NUMBERS) {
    const value = result[key];
    if (value !== undefined && Number.isFinite(value)) short[key] = Math.round(value);
  }
  return short;
}

/** Reports the end of the open run, once. It is stored before it is sent, so that it survives the app. */
export function gorevMsnSonuc(result: MissionResult, mission: { t: number; log: MissionLog }): void {
  const run = GOREV.oturum;
  if (!run || (run.gorev === 'konteyner') !== (mission === MSN3)) return;
  GOREV.oturum = null;

  const { sid, uid, son, sk, gorev, sev } = run;
  const t = Math.max(0, hundredths(mission.t));
  const b = { sid, ok: result.ok, t, log: gorevLogTemiz(mission.log, t), res: gorevResKisa(result) };
  if (JSON.stringify(b).length > BODY_MAX) b.log.ev.splice(EVENTS_KEPT);
  gorevKuyrukEkle({ sid, b, uid, son, sk, n: 0, t: 0 });
  GOREV.sonuc = { sid, res: { ...result, gorev, sev }, durum: 'gonder', y: null, ad: 'yok', not: '' };
  void gorevKuyrukGonder(true);
}

function givenUp({ t, hp }: { t: number; hp: number }): MissionResult {
  return { ok: 0, why: 'vazgec', t, hp: Math.round(hp), rank: '-' };
}

/** The player leaves (ayrıl) the chase. In the arrest scene nothing can fail any more, so it counts as won. */
export function gorevMsnAyril(): void {
  if (!GOREV.oturum || !MSN.on || MSN.sp || MSN.ph === 'result') return;
  if (MSN.ph === 'cine') FETCHED.chase?.msnWin();
  else gorevMsnSonuc({ ...givenUp(MSN), method: MSN.method }, MSN);
}

/** The same for the heist. */
export function gorevMsn3Ayril(): void {
  if (!GOREV.oturum || !MSN3.on || MSN3.ph === 'result') return;
  if (MSN3.winCine) FETCHED.heist?.msn3WinEnd();
  else gorevMsnSonuc(givenUp(MSN3), MSN3);
}

/** Reports the cargo mission. Its last phase is `win` exactly when it is won. */
export function ogkSonuc(result: MissionResult): void {
  if (KU.gorev !== 1 || GOREV.oturum?.gorev !== 'kargo') return;
  KU.gorev = 2;
  const t = hundredths(KU.t);
  const ph = KU.log.ph.filter(([name]) => name !== 'win');
  if (result.ok) ph.push(['win', t]);
  gorevMsnSonuc(result, { t, log: { ph, ev: KU.log.ev } });
}
