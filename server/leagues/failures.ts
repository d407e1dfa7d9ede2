/** Matches that come to nothing. Whoever lets others down is kept from them for a while; whoever is let down grows wary. */

import { HOUR, MINUTE, SECOND } from '../frame/clock';
import type { Live } from '../frame/live/live';
import type { Server } from '../frame/service';
import type { Match } from '../rooms/record';

/** So long a failure counts. It holds its player back, from the third on each time for twice as long. */
const COUNTS_FOR = HOUR;
const HELD_BACK = { first: 30 * SECOND, most: 5 * MINUTE };
/** Whoever breaks off a match before this has failed it himself; after it, those have who keep him waiting. */
const PATIENCE = 15 * SECOND;
/** So long somebody remembers that he has been let down. */
const REMEMBERED_FOR = 10 * MINUTE;
const PAGE = 200;

/** When a player has failed, by the matches' codes; and beside them an entry while he remembers that he was let down. */
const recordOf = (uid: string): string => `matches of:${uid}`;
const LET_DOWN = 'let down';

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

/** It counts against each of the two until he comes: if neither does, nobody is there to see it. */
export async function noteMatch({ live, clock }: Server, code: string, uids: readonly string[]): Promise<void> {
  await Promise.all(uids.map((uid) => live.enter(recordOf(uid), code, String(clock.now()), COUNTS_FOR)));
}

export const noteArrival = ({ live }: Server, code: string, uid: string): Promise<unknown> =>
  live.leave(recordOf(uid), code);

/** If nobody has failed, as when the server ends, nothing changes. */
export async function noteFailure(
  { live, clock }: Server,
  code: string,
  { uids }: Match,
  failed: readonly string[],
): Promise<void> {
  if (!failed.length) return;
  for (const uid of uids) {
    const record = recordOf(uid);
    if (!failed.includes(uid)) {
      // He may have had no time to come.
      await live.leave(record, code);
      await live.enter(record, LET_DOWN, '', REMEMBERED_FOR);
    } else if ((await live.entry(record, code)) === null)
      await live.enter(record, code, String(clock.now()), COUNTS_FOR);
  }
}

async function read(live: Live, uid: string): Promise<{ failures: Map<string, string>; wasLetDown: boolean }> {
  const failures = new Map(await live.page(recordOf(uid), '', PAGE));
  return { failures, wasLetDown: failures.delete(LET_DOWN) };
}

/** He has driven a race, be it as the loser. */
export async function forgetFailures(live: Live, uid: string): Promise<void> {
  const { failures } = await read(live, uid);
  if (failures.size) await live.leave(recordOf(uid), ...failures.keys());
}

interface Standing {
  /** He is to meet nobody for now. */
  isHeldBack: boolean;
  /** Within the hour, and since his last race. */
  hasFailed: boolean;
  wasLetDown: boolean;
}

export async function standingOf({ live, clock }: Server, uid: string): Promise<Standing> {
  const { failures, wasLetDown } = await read(live, uid);
  const last = Math.max(...[...failures.values()].map(Number));
  const ms = Math.min(HELD_BACK.first * 2 ** Math.max(failures.size - 2, 0), HELD_BACK.most);
  return { isHeldBack: clock.now() < last + ms, hasFailed: failures.size > 0, wasLetDown };
}
