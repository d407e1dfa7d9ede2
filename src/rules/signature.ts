/** The signature on requests that move money or results. The game makes it and the server checks it. */

import { hmac } from '@noble/hashes/hmac.js';
import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';

/** The requests that are signed, as paths under the API's root. */
export const SIGNED_PATHS: ReadonlySet<string> = new Set([
  ...['save', 'gemspend', 'gorevbitir', 'gorevreklam', 'carsell'],
  ...['result', 'payout', 'payoutscope', 'ligend', 'claim', 'prizeenter', 'prizebind', 'create', 'refenter'].map(
    (path) => `mp/${path}`,
  ),
]);

/** The status of a refused signature. */
export const SIGNATURE_REFUSED = 426;
/** Why a signature is refused: too old, closed, bad signature, wrong clock. */
export const SIGNATURE_REFUSALS = ['eski', 'kapali', 'imza', 'saat'] as const;

/** What a signature covers. A socket signs the method GET and an empty body. */
export interface SignedRequest {
  /** The game's build code, and its clock in ms. */
  cv: number;
  ct: number;
  method: string;
  path: string;
  uid: string;
  body: string;
}

const base64url = (bytes: Uint8Array): string =>
  btoa(String.fromCharCode(...bytes))
    .replaceAll('+', '-')
    .replaceAll('/', '_')
    .replaceAll('=', '');

/** Whether a text can serve as the key: base64 of at least 40 characters. */
export const isSigningKey = (key: string): boolean => /^[A-Za-z0-9+/]{40,}={0,2}$/.test(key);

/** Tells one key from another without giving it away; empty for none. */
export const markOfKey = (key: string): string =>
  isSigningKey(key) ? bytesToHex(sha256(utf8ToBytes(key))).slice(0, 16) : '';

/** The query's `cs`: 22 characters of base64url. Whoever knows the SHA-256 of a long body already can pass it. */
export function signatureOf(
  { cv, ct, method, path, uid, body }: SignedRequest,
  key: string,
  bodyHash = sha256(utf8ToBytes(body)),
): string {
  const message = ['v1', cv, ct, method.toUpperCase(), path, uid, bytesToHex(bodyHash)].join('|');
  return base64url(hmac(sha256, utf8ToBytes(key), utf8ToBytes(message)).subarray(0, 16));
}
