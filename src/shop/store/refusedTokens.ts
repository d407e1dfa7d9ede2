/** Purchases that the server has refused ("red") come back at every start until the store has refunded them. */

import { wallNow } from '../../core/clock';
import { entriesOf, finite, parseJson } from '../../core/json';
import { lsGet, lsSet } from '../../shell/storage';

const NY_RED_MS = 12 * 3_600_000;
const MOST_KEPT = 20;

/** The token's FNV-1a and its length: the token itself is worth money, and is not stored. */
function digestOf(token: string): string {
  let hash = 2_166_136_261;
  for (let i = 0; i < token.length; i++) hash = Math.imul(hash ^ token.charCodeAt(i), 16_777_619);
  return `${(hash >>> 0).toString(36)}_${token.length}`;
}

function recentRefusals(): [digest: string, time: number][] {
  return entriesOf(parseJson(lsGet('zq_bill_red')))
    .map(([digest, time]): [string, number] => [digest, finite(time)])
    .filter(([, time]) => time <= wallNow() && wallNow() - time < NY_RED_MS);
}

export const billRedVar = (token: string): boolean => recentRefusals().some(([digest]) => digest === digestOf(token));

export function billRedYaz(token: string): void {
  const oldestFirst = recentRefusals().sort((a, b) => a[1] - b[1]);
  const others = oldestFirst.filter(([digest]) => digest !== digestOf(token)).slice(1 - MOST_KEPT);
  lsSet('zq_bill_red', JSON.stringify({ ...Object.fromEntries(others), [digestOf(token)]: wallNow() }));
}
