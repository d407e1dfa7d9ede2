/** The requests by which a race that is over gets settled. They may go out long after it, and after another login. */

import { type Answer, askServer, hasAccount } from '../../account/server';
import { CLOUD } from '../../account/state';
import { wallNow } from '../../core/clock';
import { fieldsOf } from '../../core/json';
import type { PrizeEndReply } from '../../rules/wire/prizes';
import type { Address } from '../../rules/wire/replies';

/** A race, and the account that drove it. */
export interface RaceRef {
  uid: string;
  code: string;
  rid: string;
}

const ANSWER_MS = 8000;
/** No job waits for longer: one that seems to has been planned before the clock was set back. */
const LONGEST_PAUSE_MS = 120_000;

/** These answer "pending" until the race is settled. */
const MAY_BE_PENDING: readonly Address[] = ['/mp/payout', '/mp/prizeclose'];

export const ligEndJobKey = ({ uid, code, rid }: RaceRef): string => `${uid}|${code}|${rid}`;

export const raceQuery = ({ code, rid }: RaceRef): string =>
  `code=${encodeURIComponent(code)}&rid=${encodeURIComponent(rid)}`;

/** Whether a job's account is the one that is signed in. */
export const isMine = ({ uid }: RaceRef): boolean => hasAccount() && uid === CLOUD.uid;

export function isDue(next: number): boolean {
  const wait = next - wallNow();
  return wait <= 0 || wait > LONGEST_PAUSE_MS;
}

/** One request on behalf of a job's account. Without a `body` it has failed, with this status or with none (0). */
export async function ligEndHttp<A extends Address>(
  job: RaceRef,
  address: A,
  json?: object,
): Promise<Pick<Answer<A>, 'status' | 'body'>> {
  if (!isMine(job)) return { status: 0, body: null };
  const { status, ok, body } = await askServer(address, { json, ms: ANSWER_MS });
  if (!isMine(job)) return { status: 0, body: null };
  const { ok: done, pending } = fieldsOf<PrizeEndReply>(body);
  const taken = ok && (done || (pending && MAY_BE_PENDING.includes(address)));
  return { status, body: taken ? body : null };
}
