/** The room of a prize race. Its host's game asks for the start, but the server sets all terms. */

import { GREEN_AFTER } from '../../src/rules/netRaces';
import { SECOND } from '../frame/clock';
import { Refusal } from '../frame/refusal';
import { newId } from '../frame/secrets';
import type { Work } from '../frame/service';
import { inTransaction, logFailure } from '../frame/work';
import { Awaited, noteArrival, noteFailure } from '../leagues/failures';
import { SETTLED_AFTER } from '../rooms/race/deadlines';
import { launch } from '../rooms/race/launch';
import { untilStored } from '../rooms/race/race';
import { settleNow } from '../rooms/race/settle';
import type { RaceKey } from '../rooms/race/tables';
import type { Match } from '../rooms/record';
import { type Arrangement, isRacing, present, type Room, tellOne } from '../rooms/room';
import { giveUpSeat } from '../rooms/seats';
import { FRIENDS } from '../rooms/words';
import { renewEntries } from './entries';

const TERMS = { mode: 'drag', dist: 5000, rem: 0, mp: 102, wx: 0, tf: 1, ln: 1, jp: 0, lns: 3, nt: 1 } as const;
/** So long after both have come the host's game has started, also on a slow phone. One that keeps silent holds up nobody. */
const START_WAIT = 20 * SECOND;
/** Until then, a game that is a little behind may still show red. */
const BEFORE_GREEN = (GREEN_AFTER + 1) * SECOND;

/**
 * Gives both entries to the race. Tells who has none that he can race for: it has been given back, or his car is no longer
 * one of its band.
 */
async function takeEntries({ db, now }: Work, uids: string[], { code, rid }: RaceKey): Promise<string[]> {
  const taken = await db
    .updateTable('prizeEntries')
    .set({ state: 'raced', code, rid, raced: now })
    .where('uid', 'in', uids)
    .where('state', '=', 'open')
    .returning(['uid', 'lo', 'hi'])
    .execute();
  const rated = await db.selectFrom('saves').select(['uid', 'rating']).where('uid', 'in', uids).execute();
  const fits = taken.filter(({ uid, lo, hi }) =>
    rated.some((save) => save.uid === uid && lo <= save.rating && save.rating <= hi),
  );
  return uids.filter((uid) => !fits.some((entry) => entry.uid === uid));
}

/** The games see the room's end, and give up their entries. */
function dissolve(room: Room): void {
  for (const { member } of present(room)) {
    tellOne(room, member.uid, { t: 'kicked' });
    giveUpSeat(room, member.uid);
  }
}

const ignored = (): void => {};

/** `reopened`: whatever has become of the match, another process knew. */
export function prizeRoom(match: Match, reopened: boolean): Arrangement {
  let isDue = true;
  let isNoted = reopened;
  const awaited = new Awaited();

  function noteFailed({ server, code }: Room, failed: readonly string[]): void {
    if (isNoted) return;
    isNoted = true;
    void logFailure(server, 'noting a failed match', () => noteFailure(server, code, match, failed));
  }

  async function start(room: Room): Promise<void> {
    const { server, code } = room;
    if (!isDue || server.stopping || present(room).length < match.uids.length) return;
    isDue = false;
    const rid = newId(server.draw, 12);
    let failed: string[] = [];
    const hasBegun = await launch(room, {
      kind: 'prize',
      uids: match.uids,
      start: { t: 'start', rid, seed: server.draw(1_000_000_000), ...TERMS },
      more: { prize: 1, resultDeadline: server.clock.now() + SETTLED_AFTER.prize },
      async also(work) {
        failed = await takeEntries(work, match.uids, { code, rid });
        if (failed.length) throw new Refusal(409, 'entry');
      },
    });
    if (hasBegun) return;
    noteFailed(room, failed);
    dissolve(room);
  }

  return {
    match,
    words: {
      ...FRIENDS,
      ...{ cfg: ignored, kick: ignored, zqrp: ignored, zqrv: ignored, zqrs: ignored, prep: ignored, prepx: ignored },
      start: (room, uid) => (uid === room.host ? start(room) : undefined),
    },
    greeting: {},
    keepsSeats: true,
    async seated(room, uid) {
      const { server, code, seats } = room;
      const { clock, database } = server;
      if (seats.size === 1) awaited.expect(match.uids, clock.now());
      awaited.arrived(uid);
      if (awaited.areThere)
        clock.after(START_WAIT, () => void logFailure(server, 'starting a prize race', () => start(room)));
      if (!isNoted) await noteArrival(server, code, uid);
      await renewEntries(database, match.uids, clock.now());
    },
    /** Before green it is no defeat: the race comes to nothing, and both have their fee back. */
    left(room, uid) {
      const { race, server, code } = room;
      const now = server.clock.now();
      const isBeforeGreen = !race || now - race.startedAt < BEFORE_GREEN;
      if (isBeforeGreen) noteFailed(room, awaited.failed(now, uid));
      if (race && isRacing(room) && isBeforeGreen) {
        const { rid } = race;
        const settle = () => inTransaction(server, (work) => settleNow(work, { code, rid }));
        race.stored = race.stored.then(() => untilStored(server, settle));
      }
      return false;
    },
  };
}
