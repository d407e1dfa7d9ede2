import { wallNow } from '../core/clock';
import { guard } from '../core/guard';
import { finite, isRecord } from '../core/json';
import { fmtMoney } from '../garage/format';
import { _L } from '../i18n/text';
import { rateYasakIsaretle } from '../online/hooks';
import { CLOUD } from '../online/state';
import { API_BASE } from '../shell/build';
import { getS, putS } from '../shell/storage';
import { S } from '../vehicle/state';
import { gkAl, iaGemsAl, iaNesil, nyCevrimdisi, nyGemsAl } from './hooks';
import { BILL, GEMS } from './state';

// The wallet. The server keeps the balance; the game only shows a copy, and never works out a new one itself.

/** Seconds of game time between two refreshes that nobody forces. */
const REFRESH_SECONDS = 20;
const BALANCE_MAX = 2_147_483_647;
/** An unanswered spend counts as a lost connection after this long, or it would block all others for the launch. */
export const GEM_SPEND_TIMEOUT_MS = 30_000;

/** The body of the server's answer, unchecked. */
export type GemReply = Record<string, unknown>;

export const hasAccount = (): boolean => Boolean(CLOUD.uid && CLOUD.token);
const authorization = (): string => `Bearer ${CLOUD.uid}.${CLOUD.token}`;

export function loadGems(): void {
  GEMS.bal = Math.max(0, Math.trunc(finite(getS('zq_gems'))));
}

export function gemSet(balance: number): void {
  GEMS.bal = Math.max(0, Math.trunc(balance) || 0);
  putS('zq_gems', GEMS.bal);
}

/** Takes the balance of an answer that carries one. */
export function adoptGems({ gems }: GemReply): void {
  if (typeof gems === 'number') gemSet(gems);
}

export const gemsNeededText = (need: number): string =>
  fmtMoney(need) + _L(' GEM gerekir · bakiyen ') + fmtMoney(GEMS.bal);

async function askWallet(): Promise<GemReply | null> {
  try {
    const response = await fetch(`${API_BASE}/gems`, {
      headers: { Authorization: authorization() },
      cache: 'no-store',
    });
    const body: unknown = response.ok ? await response.json() : null;
    return isRecord(body) ? body : null;
  } catch {
    return null;
  }
}

function applyWallet(reply: GemReply, askedAt: number, generation: number): void {
  const { gems } = reply;
  if (typeof gems === 'number' && Number.isInteger(gems) && gems >= 0 && gems <= BALANCE_MAX) gemSet(gems);
  GEMS.cevap = 1;
  BILL.yasak = reply.yasak === 1 ? 1 : 0;
  if (BILL.yasak) rateYasakIsaretle();
  gkAl(BILL.yasak ? null : reply.kamp);
  nyGemsAl(reply);
  iaGemsAl(reply, askedAt, generation);
}

/** Refreshes the balance and the offers. Only the latest request of the same account counts. */
export function gemsFetch(force = false): void {
  if (!hasAccount() || (!force && S.time - GEMS.t < REFRESH_SECONDS)) return;
  GEMS.t = S.time;
  const request = ++GEMS.fetchSeq;
  const account = authorization();
  const askedAt = wallNow();
  const generation = iaNesil();
  void askWallet().then((reply) => {
    if (request !== GEMS.fetchSeq || account !== authorization()) return;
    if (!reply) nyCevrimdisi();
    else if (reply.ok) guard(applyWallet, reply, askedAt, generation);
  });
}

async function postSpend(order: object): Promise<{ reply: GemReply | null; status: number }> {
  const giveUp = new AbortController();
  const timer = setTimeout(() => giveUp.abort(), GEM_SPEND_TIMEOUT_MS);
  try {
    const response = await fetch(`${API_BASE}/gemspend`, {
      method: 'POST',
      headers: { Authorization: authorization(), 'Content-Type': 'application/json' },
      body: JSON.stringify(order),
      signal: giveUp.signal,
    });
    const body: unknown = await response.json();
    return { reply: isRecord(body) ? body : {}, status: response.status };
  } catch {
    return { reply: null, status: 0 };
  } finally {
    clearTimeout(timer);
  }
}

/**
 * Sends the one spend that may be in flight: an item, a skin or a repair. The wallet is free again before `done` hears
 * the answer, whatever its status; null means that none came, and that the gems may have been taken all the same.
 */
export async function spendGems(order: object, done: (reply: GemReply | null, status: number) => void): Promise<void> {
  GEMS.busy = true;
  const { reply, status } = await postSpend(order);
  GEMS.busy = false;
  GEMS.ucus = 0;
  guard(done, reply, status);
}
