/** Opens the leaderboards, and fetches the one that is on show. */

import { askServer, hasAccount } from '../../account/server';
import { monoNow } from '../../core/clock';
import { fieldsOf, type Unchecked } from '../../core/json';
import { _L, _T } from '../../i18n/text';
import { GAME_VC } from '../../rules/build';
import type { Address, AnswerTo } from '../../rules/wire/replies';
import { go } from '../../shell/navigation';
import { type BoardScope, MPLB } from '../state';
import { ligTopKaydet } from '../strip/cache';
import { careerBoardFrom, garageBoardFrom, type Week, weekFrom } from './replies';

const REQUEST_MS = 8000;
const REFRESH_MS = 30_000;
const RETRY_MS = 15_000;
const FAILED = _T('Liste alınamadı — tekrar dene.');

/** In the order in which the switch goes through them. */
export const MPLB_SCOPES: readonly BoardScope[] = ['week', 'global', 'zqr'];

export const mpLbNextScope = (): BoardScope => MPLB_SCOPES[(MPLB_SCOPES.indexOf(MPLB.scope) + 1) % MPLB_SCOPES.length];

function takeWeek({ top, serverNow, ...week }: Week, sentAt: number): void {
  const now = monoNow();
  Object.assign(MPLB, week, {
    rows: top,
    serverBase: serverNow + (now - sentAt) / 2,
    monoBase: now,
    nextRefresh: now + REFRESH_MS,
  });
  ligTopKaydet({ top, serverNow, ...week });
}

/** Asks for a board; null when there was no answer, undefined when another opening has made it pointless. */
async function ask<A extends Address>(address: A) {
  const { seq } = MPLB;
  Object.assign(MPLB, { busy: true, err: '' });
  const { ok, body } = await askServer(address, { ms: REQUEST_MS });
  if (seq !== MPLB.seq) return undefined;
  MPLB.busy = false;
  return ok ? body : null;
}

async function fetchWeek(): Promise<void> {
  const sentAt = monoNow();
  const reply = await ask(`/mp/lb?vc=${GAME_VC}`);
  if (reply === undefined) return;
  const week = reply && weekFrom(reply);
  if (week) takeWeek(week, sentAt);
  else Object.assign(MPLB, { err: _L(FAILED), nextRefresh: monoNow() + RETRY_MS });
}

async function fetchList<A extends Address>(
  address: A,
  read: (reply: Unchecked<AnswerTo<A>>) => Partial<typeof MPLB>,
): Promise<void> {
  const reply = await ask(address);
  if (reply === undefined) return;
  if (!reply) MPLB.err = _L('Liste alınamadı — internet?');
  else if (fieldsOf(reply).error) MPLB.err = _L(FAILED);
  else Object.assign(MPLB, read(reply));
}

const FETCH: Record<BoardScope, () => Promise<void>> = {
  week: fetchWeek,
  global: () => fetchList('/mp/global', careerBoardFrom),
  zqr: () => fetchList(`/mp/zqrtop?vc=${GAME_VC}`, garageBoardFrom),
};

/** Shows the leaderboards and loads the chosen one. Whatever is still on its way for another is dropped. */
export function mpLbOpen(): void {
  go('mplb');
  MPLB.seq++;
  if (hasAccount()) {
    void FETCH[MPLB.scope]();
    return;
  }
  Object.assign(MPLB, {
    busy: false,
    err: _L('Sunucuya bağlanılamadı — interneti kontrol et.'),
    nextRefresh: monoNow() + REFRESH_MS,
  });
}

/** Shows a board from its beginning. */
export function showBoard(scope: BoardScope): void {
  MPLB.scope = scope;
  mpLbOpen();
}

/** Keeps the league's week fresh while it is on show, and asks for the next one as soon as this one is over. */
export function refreshWeek(serverNow: number | null): void {
  const now = monoNow();
  const over = MPLB.period !== null && serverNow !== null && serverNow >= MPLB.period.ends;
  if (MPLB.busy || !(now >= MPLB.nextRefresh || (over && now >= MPLB.boundaryRetry))) return;
  Object.assign(MPLB, { nextRefresh: now + REFRESH_MS, boundaryRetry: now + RETRY_MS });
  mpLbOpen();
}
