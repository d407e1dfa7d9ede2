/** Making, hashing and comparing what must not be guessed. */

import { createHash, randomBytes, randomInt, timingSafeEqual } from 'node:crypto';
import { existsSync, linkSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { ownFile } from './dataDir';
import type { Settings } from './settings';

/** What is stored in place of a token, an anchor or a code. */
export const hashOf = (secret: string): string => createHash('sha256').update(secret).digest('base64url');

/** All of the server asks this for chance, so that tests can repeat it: a whole number below `options`. */
export type Draw = (options: number) => number;

export const unguessable: Draw = (options) => randomInt(options);

export function randomText(draw: Draw, alphabet: string, length: number): string {
  let text = '';
  while (text.length < length) text += alphabet[draw(alphabet.length)];
  return text;
}

export const newId = (draw: Draw, length: number): string =>
  randomText(draw, 'abcdefghijklmnopqrstuvwxyz0123456789', length);

/** Takes the same time wherever the two differ. */
export function isSameSecret(a: string, b: string): boolean {
  const [first, second] = [Buffer.from(a), Buffer.from(b)];
  return first.length === second.length && timingSafeEqual(first, second);
}

/** The secret that seals tokens: the setting, or else one that the first start makes and keeps beside the database. */
export function loadSecret(settings: Settings): string {
  if (settings.tokenSecret) return settings.tokenSecret;
  const file = join(settings.dataDir, 'secret');
  if (!existsSync(file)) {
    // Linked into place, the file is never seen half written and never replaced.
    const draft = ownFile(settings, `secret.${process.pid}`);
    writeFileSync(draft, randomBytes(32).toString('hex'), { flush: true });
    linkSync(draft, file);
    rmSync(draft);
  }
  return readFileSync(ownFile(settings, 'secret'), 'utf8').trim();
}
