/** Matches that come to nothing. Whoever lets others down again and again is kept from them for a while. */

import { HOUR, MINUTE, SECOND } from '../frame/clock';
import type { Live } from '../frame/live/live';
import type { Match } from '../rooms/record';

/** So long the same two do not meet again. */
const APART_FOR = 10 * MINUTE;
/** So long a failure counts. From the second on their player is held back, each time for twice as long. */
const COUNTS_FOR = HOUR;
const HELD_BACK = { first: 30 * SECOND, most: 5 * MINUTE };
/** Whoever breaks off a match before this has failed it himself; after it, those have who keep him waiting. */
const PATIENCE = 15 * SECOND;
const PAGE = 200;

const apartFrom = (uid: string): string => `apart from:${uid}`;
const failuresOf = (uid: string): string => `failed matches:${uid}`;
const heldBack = (uid: string): string => `held back:${uid}`;

/** Whom a match waits for: first to come, then to load. */
export class Awaited {
  private uids = new Set<string>();
  private since = 0;

  expect(uids: readonly string[], now: number): void {
    this.uids = new Set(uids);
    this.since = now;
  }

  arrived(uid: string): void {
    this.uids.delete(uid);
  }

  get areThere(): boolean {
    return this.uids.size === 0;
  }

  /** Who has failed the match that ends now. `by` breaks it off; without him time is up. */
  failed(now: number, by?: string): string[] {
    return by !== undefined && (this.areThere || now - this.since < PATIENCE) ? [by] : [...this.uids];
  }
}

/** If nobody has failed, as when the server ends, the two may meet again at once. */
export async function noteFailure(live: Live, code: string, { uids }: Match, failed: readonly string[]): Promise<void> {
  if (!failed.length) return;
  for (const uid of uids)
    for (const other of uids) if (other !== uid) await live.enter(apartFrom(uid), other, '', APART_FOR);
  for (const uid of failed) {
    await live.enter(failuresOf(uid), code, '', COUNTS_FOR);
    const again = (await live.size(failuresOf(uid))) - 2;
    if (again >= 0) await live.set(heldBack(uid), '', Math.min(HELD_BACK.first * 2 ** again, HELD_BACK.most));
  }
}

/** He has driven a race, be it as the loser. */
export async function forgetFailures(live: Live, uid: string): Promise<void> {
  const failures = await live.page(failuresOf(uid), '', PAGE);
  if (failures.length) await live.leave(failuresOf(uid), ...failures.map(([code]) => code));
}

export const isHeldBack = async (live: Live, uid: string): Promise<boolean> => (await live.get(heldBack(uid))) !== null;

/** Those whom he is not to meet for now. */
export const keptApart = async (live: Live, uid: string): Promise<Set<string>> =>
  new Set((await live.page(apartFrom(uid), '', PAGE)).map(([other]) => other));
