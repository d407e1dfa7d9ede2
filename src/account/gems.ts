import { wallNow } from '../core/clock';
import { guard } from '../core/guard';
import { finite } from '../core/json';
import { afterCount, fmtMoney } from '../i18n/figures';
import { _L } from '../i18n/text';
import { getS, putS } from '../shell/storage';
import { type Answer, askServer, LONG_WAIT_MS } from './server';
import { GEMS } from './state';

// The server keeps the balance of gems; the game only shows a copy, and never works out a new one itself.

/** The body of the answer to a spend. */
export type GemReply = NonNullable<Answer<'/gemspend'>['body']>;

export function loadGems(): void {
  GEMS.bal = Math.max(0, Math.trunc(finite(getS('zq_gems'))));
}

/** Takes a whole balance of gems, and stores it. */
export function gemSet(balance: number): void {
  GEMS.bal = Math.max(0, Math.trunc(balance) || 0);
  putS('zq_gems', GEMS.bal);
}

/** Takes the balance of an answer that carries one. */
export function adoptGems({ gems }: { gems: unknown }): void {
  if (typeof gems === 'number') gemSet(gems);
}

/** So many gems, with what is said of them. */
export const gemsText = (count: number, words = _L(' GEM')): string => fmtMoney(count) + afterCount(count, words);

export const gemsNeededText = (need: number): string =>
  gemsText(need, _L(' GEM gerekir · bakiyen ')) + fmtMoney(GEMS.bal);

/**
 * Sends the one spend that may be in flight: an item, a skin or a repair. The wallet is free again before `done` hears
 * the answer, whatever its status; null means that none came, and that the gems may have been taken all the same.
 */
export async function spendGems(order: object, done: (reply: GemReply | null, status: number) => void): Promise<void> {
  GEMS.busy = true;
  const { body, status } = await askServer('/gemspend', { json: order });
  GEMS.busy = false;
  GEMS.ucus = 0;
  if (body?.ok) GEMS.answers++;
  guard(done, body, status);
}

/** A gem request for an item or a repair is in flight ("uçuşta"): the car and the coins must stay as they are. */
export function gemUcusta(): boolean {
  return GEMS.busy && GEMS.ucus > 0 && wallNow() - GEMS.ucus < LONG_WAIT_MS;
}
