/** The one way to the server: every request is signed where it must be, ends in time, and is answered once. */

import { attempt } from '../core/guard';
import { fieldsOf, type Unchecked } from '../core/json';
import type { Credentials } from '../rules/wire/accounts';
import type { Address, AnswerTo, ApiPath } from '../rules/wire/replies';
import { API_BASE } from '../shell/build';
import { tabMaySave } from '../shell/oneTab';
import { lsSet } from '../shell/storage';
import { surkFetchWrap } from './signing';
import { account, CLOUD } from './state';

/** How long an answer is waited for, ms: by a screen that shows the wait, and otherwise. */
const SHORT_WAIT_MS = 8000;
export const LONG_WAIT_MS = 30_000;

/** What the server said, whatever the status. Status 0 means that nothing came: the request may still have arrived. */
export interface Answer<A extends Address = Address> {
  status: number;
  /** The status is a success. The body may refuse all the same. */
  ok: boolean;
  /** The fields that an answer from there can have, with unchecked values; null unless a JSON body came. */
  body: Unchecked<AnswerTo<A>> | null;
}

interface Question {
  /** The body, as a value or as its text. With one the request is a POST. */
  json?: object | string;
  method?: 'POST' | 'DELETE';
  /** The time-out. */
  ms?: number;
  /** Sent without the account. */
  anonymous?: boolean;
  /** Sent as another account. */
  as?: Credentials;
  /** Outlives the page; only for a body below 60,000 characters. */
  keepalive?: boolean;
}

/** The failure of `mpFetchJson` for a reply with an error status. */
export class Refused extends Error {
  readonly status: number;
  readonly body: unknown;

  constructor(status: number, body?: unknown) {
    super(`http ${status}`);
    this.status = status;
    this.body = body;
  }
}

export const hasAccount = (): boolean => Boolean(CLOUD.uid && CLOUD.token);

/** The header that names the account. */
export const authHdr = ({ uid, token }: Credentials = CLOUD): { Authorization: string } => ({
  Authorization: `Bearer ${uid}.${token}`,
});

const send = surkFetchWrap((url, options) => fetch(url, options));

/** Sends a request and reads its reply, both within `ms`. */
async function exchange<T>(url: string, options: RequestInit, ms: number, read: (reply: Response) => Promise<T>) {
  // What this tab remembers is out of date, and must reach the server no more than the storage.
  if (!tabMaySave()) throw new Error('another tab has taken over');
  const cancel = new AbortController();
  const overdue = new Promise<never>((_, fail) => {
    cancel.signal.addEventListener('abort', () => fail(new Error('timeout')));
  });
  const timer = setTimeout(() => cancel.abort(), ms);
  try {
    return await Promise.race([overdue, send(url, { ...options, signal: cancel.signal }).then(read)]);
  } finally {
    clearTimeout(timer);
  }
}

/**
 * The JSON at any address. Fails on a time-out, a lost connection, a body that is no JSON, and with `Refused` on an
 * error status, whose body it carries if `preserveErrorBody` is set.
 */
export function mpFetchJson(
  url: string,
  options: RequestInit = {},
  ms = SHORT_WAIT_MS,
  preserveErrorBody = false,
): Promise<unknown> {
  return exchange(url, options, ms, async (reply): Promise<unknown> => {
    if (reply.ok) return reply.json();
    throw new Refused(reply.status, preserveErrorBody ? await reply.json() : undefined);
  });
}

/** Notes whether the server knows the account that has asked. */
function noteLost(uid: string, { status, ok, body }: Answer): void {
  const error = status === 401 ? body?.error : undefined;
  if (!uid || uid !== CLOUD.uid) return;
  if (ok || error === 'kilit') account.lost = '';
  if (error !== 'auth' && error !== 'gone') return;
  account.lost = error;
  if (error === 'gone') lsSet('zq_gone', uid);
}

/** Asks the game's API, as the account, at a path such as `/gems`. Never fails. */
export function askServer<A extends Address>(address: A, question: Question = {}): Promise<Answer<A>> {
  const { json, method = json === undefined ? 'GET' : 'POST', ms = LONG_WAIT_MS, anonymous, as, keepalive } = question;
  const body = typeof json === 'object' ? JSON.stringify(json) : json;
  const headers = { ...(anonymous ? {} : authHdr(as)), ...(body ? { 'Content-Type': 'application/json' } : {}) };
  // Its cookie would take the place of the one that leads back to the player's own account.
  const credentials = account.fleeting ? 'omit' : 'same-origin';
  const options: RequestInit = { method, headers, body, keepalive, credentials, cache: 'no-store' };
  const read = async (reply: Response): Promise<Answer<A>> => ({
    status: reply.status,
    ok: reply.ok,
    body: await reply.json().then(fieldsOf<AnswerTo<A>>, () => null),
  });
  // Whoever has deleted the account wants nothing more of it to be sent. Deleting it here too goes through.
  if (account.lost === 'gone' && !anonymous && method !== 'DELETE') {
    return Promise.resolve({ status: 401, ok: false, body: fieldsOf<AnswerTo<A>>({ error: 'gone' }) });
  }
  const { uid } = CLOUD;
  const asked = exchange(API_BASE + address, options, ms, read);
  return asked
    .catch(() => ({ status: 0, ok: false, body: null }))
    .then((answer) => {
      if (!anonymous && !as) noteLost(uid, answer);
      return answer;
    });
}

/** Hands a text to the browser, which posts it without the account even once the page is gone; false if it will not. */
export function sendOnLeaving(path: `/${ApiPath}`, text: string): boolean {
  return attempt(() => navigator.sendBeacon(API_BASE + path, text), false);
}
