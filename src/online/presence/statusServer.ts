/** The status server hears of a visit's start, its going on and its end, and tells the time. It grants nothing. */

import { mpFetchJson, Refused } from '../../account/server';
import { gunKesin, oyunSimdi } from '../../account/serverDay';
import { account, CLOUD, NICK, SV } from '../../account/state';
import { monoNow } from '../../core/clock';
import { fieldsOf, finite, textOf, type Unchecked } from '../../core/json';
import { MPR } from '../../drive/netRace';
import { MP } from '../../drive/racers';
import type { HelloReply } from '../../rules/wire/status';
import { BUILD_TAG, SV_BASE } from '../../shell/build';
import { onScreen } from '../../shell/navigation';
import type { ScreenName } from '../../shell/state';
import { lsGet, lsSet } from '../../shell/storage';

/** The least time between two pings. */
const SV_HB_MS = 40_000;
const LOST_AFTER_MS = 20_000;
const MOST_LATE_MS = 60_000;
const TURKEY_AHEAD_MS = 3 * 3_600_000;
/** The screens ("ekran") that count as online play. */
const SV_MP_EKRAN: readonly ScreenName[] = ['mproom', 'mplobby', 'mplb', 'mpcard', 'ghost'];

type Reply = Unchecked<HelloReply>;

export function loadStatusId(): void {
  SV.uid = lsGet('zq_sv_uid') ?? '';
}

/** The account, or the id that stands in until there is one. */
export const svUid = (): string | null => CLOUD.uid || SV.uid || null;

const svMode = () => (MP.active || MP.searching || MPR.on || onScreen(...SV_MP_EKRAN) ? 'mp' : 'sp');

/** Posts under `/api/`. The reply is empty for an error status, and null when none has come. */
export function postStatus(path: string, json: object, keepalive = false): Promise<Reply | null> {
  const headers = { 'Content-Type': 'application/json' };
  const options = { method: 'POST', headers, body: JSON.stringify(json), keepalive };
  return mpFetchJson(`${SV_BASE}/api/${path}`, options, LOST_AFTER_MS).then(fieldsOf<HelloReply>, (error: unknown) =>
    error instanceof Refused ? fieldsOf<HelloReply>({}) : null,
  );
}

/**
 * Sets the clock by the reply to a request that left at the monotonic time `sent`. The game server's ranks higher, until
 * the device has slept: then its clock has stood still, and is late.
 */
function svClockSync({ serverTime }: Reply, sent: number): void {
  const now = finite(serverTime) + Math.max(0, monoNow() - sent) / 2;
  if (!finite(serverTime) || (SV.wst && now - oyunSimdi() <= MOST_LATE_MS)) return;
  Object.assign(SV, { serverBase: now, monoBase: monoNow() });
}

async function report(path: string, more: object = {}): Promise<Reply | null> {
  SV.busy = true;
  const sent = monoNow();
  const nick = (account.lost !== 'gone' && NICK.n) || undefined;
  const reply = await postStatus(path, { uid: svUid() ?? undefined, nick, m: svMode(), ...more });
  SV.busy = false;
  if (reply) svClockSync(reply, sent);
  return reply;
}

export function svHello(): void {
  if (SV.busy) return;
  void report('hello', { ver: BUILD_TAG, anchor: account.ANCHOR || undefined }).then((reply) => {
    const uid = textOf(reply?.uid);
    if (!reply?.ok || !uid) return;
    SV.hello = true;
    SV.t = monoNow();
    if (CLOUD.uid) return;
    SV.uid = uid;
    lsSet('zq_sv_uid', uid);
  });
}

export function svPing(): void {
  if (!SV.hello) svHello();
  else if (!SV.busy && monoNow() - SV.t >= SV_HB_MS) {
    void report('ping').then((reply) => {
      if (reply) SV.t = monoNow();
      if (reply?.ok === false) SV.hello = false;
    });
  }
}

export function svBye(): void {
  if (SV.hello) void postStatus('bye', { uid: svUid() ?? undefined }, true);
  SV.hello = false;
}

/** The server's time of day in Turkey. */
export function serverTimeTr(): string {
  return gunKesin() ? new Date(oyunSimdi() + TURKEY_AHEAD_MS).toISOString().slice(11, 16) : '--:--';
}
