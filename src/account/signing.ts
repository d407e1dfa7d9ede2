/** Requests that move money or results carry the build code, the clock and a signature. No caller signs by itself. */

import { wallNow } from '../core/clock';
import { attempt } from '../core/guard';
import { finite, isOneOf, isRecord, type Unchecked } from '../core/json';
import { apkSurum } from '../host/appBuild';
import { GAME_VC } from '../rules/build';
import { isSigningKey, SIGNATURE_REFUSALS, SIGNATURE_REFUSED, SIGNED_PATHS, signatureOf } from '../rules/signature';
import type { Refused } from '../rules/wire/common';
import { API_BASE, ZQ_SURK } from '../shell/build';
import { ev } from './events';
import { CHZ, SURK, UPDN } from './state';

interface Refusal extends Unchecked<Refused> {
  k: (typeof SIGNATURE_REFUSALS)[number];
}

/** "There is a key": a development build has none and signs nothing. */
export function surkAnahtarVar(key = ZQ_SURK): boolean {
  return isSigningKey(key);
}

/** The "endpoint" of an address, if it is one that is signed. */
export function surkUc(url: unknown): string | null {
  if (typeof url !== 'string' || !url.startsWith(`${API_BASE}/`)) return null;
  const [path] = url.slice(API_BASE.length + 1).split(/[#?]/);
  return SIGNED_PATHS.has(path) ? path : null;
}

/** The account that a request is sent as. */
export function surkUid(headers: HeadersInit | undefined): string | null {
  const authorization = attempt(() => new Headers(headers).get('Authorization'), null);
  return /^Bearer ([a-z0-9]+)\.[a-z0-9]+$/.exec(authorization ?? '')?.[1] ?? null;
}

/** Our "clock", as the server has corrected it. */
export function surkSaat(): number {
  return Math.round(wallNow() + SURK.ofs);
}

/** The "signature": 22 characters of base64url. */
export function surkImzaJs(
  cv: number,
  ct: number,
  method: string,
  path: string,
  uid: string,
  body: string,
  key = ZQ_SURK,
): string {
  return signatureOf({ cv, ct, method, path, uid, body }, key);
}

const queryOf = (clock: number, signature: string): string => `cv=${GAME_VC}&ct=${clock}&cs=${signature}`;

function signedQuery(path: string, method: string, uid: string, body: string, key: string): string {
  const clock = surkSaat();
  return queryOf(clock, surkImzaJs(GAME_VC, clock, method, path, uid, body, key));
}

function withQuery(url: string, query: string): string {
  const [address] = url.split('#');
  return address + (address.includes('?') ? '&' : '?') + query;
}

/** An address with the signature "appended". */
export const surkEk = (url: string, path: string, method: string, uid: string, body: string, key = ZQ_SURK): string =>
  withQuery(url, signedQuery(path, method, uid, body, key));

/** Bodies from this length on, as a profile's, take a slow device up to half a frame to hash. */
const LONG_BODY = 4000;

/** Whether the platform can hash it beside the game's thread. A page from an unsafe address has nothing for that. */
const canHashAside = (body: string): boolean => body.length >= LONG_BODY && typeof crypto.subtle === 'object';

/** Undefined if the platform fails: then the body is hashed as any other. */
const hashAside = (body: string) =>
  crypto.subtle.digest('SHA-256', new TextEncoder().encode(body)).then(
    (hash) => new Uint8Array(hash),
    () => undefined,
  );

async function signedAside(...[url, path, method, uid, body, key = ZQ_SURK]: Parameters<typeof surkEk>) {
  const request = { cv: GAME_VC, ct: surkSaat(), method, path, uid, body };
  return withQuery(url, queryOf(request.ct, signatureOf(request, key, await hashAside(body))));
}

/** What a socket's address gets after its own query. */
export function surkWsEk(path: string, uid: string, key = ZQ_SURK): string {
  return surkAnahtarVar(key) && uid ? `&${signedQuery(path, 'GET', uid, '', key)}` : '';
}

/** Whether a "reply" refuses the signature. The mission service has a 426 of its own, which is none. */
export function surkYanit(body: unknown): body is Refusal {
  return isRecord<Refused>(body) && body.error === 'surum' && isOneOf(SIGNATURE_REFUSALS, body.k);
}

/** The update banner's "state" after a refusal: offline, off to the store, or a reload will do. */
export function surkDurum(): 'surum_ag' | 'surum_magaza' | 'surum' {
  if (navigator.onLine === false) return 'surum_ag';
  return (apkSurum() ?? UPDN.minvc) < UPDN.minvc ? 'surum_magaza' : 'surum';
}

/** Takes note of what a reply says about signing; true when a corrected clock is worth a second try. */
async function learnFrom(reply: Response, mayRetry: boolean): Promise<boolean> {
  if (reply.ok) SURK.red = null;
  const body: unknown =
    reply.status === SIGNATURE_REFUSED &&
    (await reply
      .clone()
      .json()
      .catch(() => null));
  if (!surkYanit(body)) return false;
  if (body.k !== 'saat') {
    if (!SURK.red) ev(`surk_${body.k}`);
    SURK.red = { k: body.k, min: Math.trunc(finite(body.min)), t: wallNow() };
    return false;
  }
  const serverClock = finite(body.now, Number.NaN);
  if (!mayRetry || Number.isNaN(serverClock)) return false;
  SURK.ofs = serverClock - wallNow();
  return true;
}

/** `send`, signing what has to be signed. What cannot be signed goes as it is, and may be refused all the same. */
export function surkFetchWrap(send: typeof fetch, key = ZQ_SURK): typeof fetch {
  return async (url, options) => {
    const path = surkUc(url);
    if (!path) return send(url, options);
    const uid = surkUid(options?.headers);
    const body = options?.body ?? '';
    const signs = surkAnahtarVar(key) && uid && typeof body === 'string';

    const sendOnce = () => {
      if (!signs) return send(url, options);
      const request = [String(url), path, options?.method ?? 'GET', uid, body, key] as const;
      // The page may be gone in a moment.
      if (CHZ.ka || !canHashAside(body)) return send(surkEk(...request), options);
      return signedAside(...request).then((address) => send(address, options));
    };
    const first = await sendOnce();
    if (!(await learnFrom(first, Boolean(signs)))) return first;
    const second = await sendOnce();
    await learnFrom(second, false);
    return second;
  };
}
