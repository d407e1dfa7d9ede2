/** A newer save on the server is taken while the game still loads, so that its restart comes before the menu. */

import { ev } from '../../account/events';
import { yenilemeKilitli } from '../../account/restart';
import { askServer, hasAccount } from '../../account/server';
import { svStSync } from '../../account/serverDay';
import { account, CLOUD } from '../../account/state';
import { monoNow, wallNow } from '../../core/clock';
import { guard } from '../../core/guard';
import { fieldsOf, finite, isCount, isRecord, parseRecord, type Unchecked } from '../../core/json';
import { garage } from '../../garage/state';
import type { LoadReply, PurchasesReply } from '../../rules/wire/saves';
import { ACILIS_YUK } from '../../shell/state';
import { lsGet, lsSet } from '../../shell/storage';
import { cloudConflict } from './conflict';
import { profileLocked } from './flight';

type Loaded = Unchecked<LoadReply>;
type Announced = Unchecked<PurchasesReply>;

/** The time-out of the save's download; the first push waits a little longer. */
const ACUZ_LOAD_MS = 6000;
const ACUZ_PUSH_MS = 6500;
/** How long the first push waits for the server's revision. */
const ACUZ_REVDOG_MS = 10_000;
/** After so long the loading screen ("ekran") no longer counts. */
const ACUZ_EKRAN_MS = 20_000;
/** The least time between ("ara") two such restarts. */
const ACUZ_ARA_MS = 120_000;

const within = (since: number, ms: number): boolean => since > 0 && Math.abs(wallNow() - since) < ms;

/** The opening ("açılış") screens are still up. */
export const acilisEkraniAcik = (): boolean => ACILIS_YUK.on && within(ACILIS_YUK.t0, ACUZ_EKRAN_MS);

/** The first push is waiting ("bekliyor") for the opening sync. */
export const acuzBekliyor = (): boolean => within(CLOUD.revDog, ACUZ_REVDOG_MS) || within(CLOUD.acuz, ACUZ_PUSH_MS);

/** Whether the opening sync has nothing left to wait for. */
export function senkronHazir(): boolean {
  if (!hasAccount() || navigator.onLine === false) return true;
  if (CLOUD.makbuzBekle || CLOUD.pend || acuzBekliyor()) return false;
  return account.ENTS_YANIT || account.ENTS_HATA || CLOUD.saveProof !== null;
}

/** The source ("kaynak") of a revision: a save, an older game's save, or a collection on top of one. */
function revKaynakIstemci(save: Record<string, unknown>, rev: number): 'save' | 'save_eski' | 'tahsil' | 'unknown' {
  const { r, k } = fieldsOf(save._rvk);
  if (!isCount(r) || (k !== 'c' && k !== 'e')) return 'unknown';
  if (r === rev) return k === 'c' ? 'save' : 'save_eski';
  return r + 1 === rev ? 'tahsil' : 'unknown';
}

const occupied = (): boolean => profileLocked() || Boolean(CLOUD.pend || CLOUD.busy || CLOUD.acuz) || yenilemeKilitli();

/** Keeps the game from a loop of restarts. */
function wouldRepeat(rev: number): boolean {
  const { r, t, u = CLOUD.uid } = parseRecord(lsGet('zq_acuz'));
  return u === CLOUD.uid && (r === rev || Math.abs(wallNow() - finite(t)) < ACUZ_ARA_MS);
}

/** Hands the downloaded save to the way of all conflicts; else tells why not, as an event. */
function reconcile(loaded: Loaded, announced: Announced): string | undefined {
  const { updated_at: rev, money, save, hjs } = loaded;
  if (!isCount(rev) || finite(money, -1) < 0 || !isRecord(save)) return 'acuz_bozuk';
  if (rev <= CLOUD.rev) return 'acuz_gerek_yok';
  // Another save has come between the two questions, of which the announced id says nothing.
  if (rev !== announced.rev) return 'acuz_yaris';
  const revSrc = revKaynakIstemci(save, rev);
  ev(`acuz_k_${revSrc}`);
  if (revSrc === 'unknown') return;
  if (occupied() || !acilisEkraniAcik()) return 'acuz_vazgec';

  lsSet('zq_acuz', JSON.stringify({ r: rev, t: wallNow(), u: CLOUD.uid }));
  ev('acuz_uygula');
  const { sid, sums } = announced;
  const conflict = { error: 'conflict', rev, money, save, sid, revSrc, hjs, sums, _acuz: 1 } as const;
  CLOUD.acuzUyg = true;
  guard(cloudConflict, conflict, CLOUD.rev, garage.MONEY, {});
  CLOUD.acuzUyg = false;
}

async function download(announced: Announced, uid: string): Promise<void> {
  const sent = monoNow();
  CLOUD.acuz = wallNow();
  const { ok, body } = await askServer('/load', { ms: ACUZ_LOAD_MS });
  const timedOut = !within(CLOUD.acuz, ACUZ_LOAD_MS);
  CLOUD.acuz = 0;
  if (timedOut) return ev('acuz_zamanasimi');
  if (!ok || !body) return ev('acuz_hata');
  svStSync(body, sent);
  const obstacle = uid === CLOUD.uid ? reconcile(body, announced) : 'acuz_hesap';
  if (obstacle) ev(obstacle);
}

/** Checks ("denetle") the revision in the launch's first answer. What it declines, the first push finds out. */
export function acilisRevDenetle(reply: Announced, uid: string): void {
  const { ok, rev, sid } = reply;
  if (!ok || !hasAccount() || uid !== CLOUD.uid || !isCount(rev) || rev <= CLOUD.rev) return;
  ev('acuz_ileri');
  if (!acilisEkraniAcik()) ev('acuz_ekran_yok');
  else if (occupied()) ev('acuz_mesgul');
  else if (typeof sid !== 'string') ev('acuz_sid_yok');
  else if (wouldRepeat(rev)) ev('acuz_tekrar');
  else void download(reply, uid);
}
