/** Sends racers off: the race goes on record first, so that whatever happens next is settled. */

import type { RoomMessage } from '../../../src/rules/wire/rooms';
import { MINUTE } from '../../frame/clock';
import { Refusal } from '../../frame/refusal';
import type { Server, Work } from '../../frame/service';
import { encoded } from '../../frame/sockets';
import { inTransaction } from '../../frame/work';
import { type Garage, garageOf } from '../members';
import { signed } from '../relay';
import { type Room, share, tellOne } from '../room';
import { Driver } from './driver';
import { dropOut, type Race, watchRace } from './race';
import { type Series, seriesOf } from './series';
import { openRace } from './settle';
import type { RaceRow } from './tables';

interface Launch {
  kind: RaceRow['kind'];
  /** The terms. */
  start: RoomMessage<'start'>;
  uids: string[];
  /** What the racers are told besides. */
  more?: object;
  /** Stored together with the race. If it refuses, there is none. */
  also?(work: Work): Promise<unknown>;
}

interface OnRecord extends Pick<Launch, 'uids'> {
  garages: Map<string, Garage>;
  series: Series;
}

/** Whoever races alone races for nothing. */
const offRecord = async ({ uids }: Launch): Promise<OnRecord> => ({
  uids,
  garages: new Map(),
  series: { series: null, leg: null },
});

/** More than anybody can drive: each race adds rows that stay for a week. */
const MOST_RACES = { count: 60, ms: 10 * MINUTE };

/** How many he has begun, with so many more. While Redis is away nothing can be counted, and the races go on. */
const racesOf = ({ live }: Server, uid: string, more: 0 | 1): Promise<number> =>
  live.count(`races:${uid}`, MOST_RACES.ms, more).then(
    ({ count }) => count,
    () => 0,
  );

export const mayRace = async (server: Server, uid: string): Promise<boolean> =>
  (await racesOf(server, uid, 0)) < MOST_RACES.count;

/** In a room among friends, the others can race without him. */
async function racersFor({ server }: Room, { kind, uids }: Launch): Promise<string[] | null> {
  const racers: string[] = [];
  for (const uid of uids) if (await mayRace(server, uid)) racers.push(uid);
  return racers.length < (kind === 'room' ? 2 : uids.length) ? null : racers;
}

/** Null when the room has had a race of this id, or when too few may race. */
async function putOnRecord(room: Room, plan: Launch): Promise<OnRecord | null> {
  const { server, code } = room;
  const { kind, start } = plan;
  // The race before may have to decide a series first.
  await room.race?.stored;
  const uids = await racersFor(room, plan);
  if (!uids) return null;
  const record = await inTransaction(server, async (work) => {
    const { rid, mode = 'drag', dist = 0 } = start;
    const series = await seriesOf(work.db, room.series, start, code);
    const race = { code, rid, kind, mode, dist, ...series, started: work.now, settled: null };
    if (!(await openRace(work, race, uids))) return null;
    await plan.also?.(work);
    const garages = new Map<string, Garage>();
    for (const uid of uids) {
      const garage = await garageOf(work.db, uid);
      // Where the opponents were matched by their cars, each drives the one that he was rated by.
      garages.set(uid, kind === 'room' ? garage : { ...garage, owns: () => false });
    }
    return { uids, garages, series };
  });
  if (record) for (const uid of uids) await racesOf(server, uid, 1);
  return record;
}

function newRace(room: Room, { start }: Launch, { uids, garages }: OnRecord): Race {
  const now = room.server.clock.now();
  const { rid, mode = 'drag', dist = 0, rv } = start;
  let tellEnded = (): void => {};
  const ended = new Promise<void>((resolve) => {
    tellEnded = resolve;
  });
  return {
    ...{ rid, mode, dist, garages },
    startedAt: now,
    startSpeed: mode === 'roll' ? (rv === 100 ? 100 : 60) / 3.6 : 0,
    drivers: new Map(uids.map((uid) => [uid, new Driver(uid, now)])),
    counts: uids.length > 1,
    ...{ hadVote: false, isOver: false, ended, tellEnded },
    stored: Promise.resolve(),
    stopWatching() {},
  };
}

/** Tells the racers; to each of them, the others in the room are new visitors. */
function announce(room: Room, race: Race, { start, more }: Launch): void {
  const { host, seats } = room;
  for (const { member } of seats.values()) member.rdy = 0;
  const seated = [...seats.values()].map(({ member }) => member);
  const racers = seated.filter(({ uid }) => race.drivers.has(uid));
  const serverStart = race.counts ? race.startedAt : undefined;
  const told = encoded({ ...signed(host, start), prize: undefined, host, racers, serverStart, ...more });
  for (const { uid } of racers) {
    tellOne(room, uid, told);
    for (const visitor of seated) if (!race.drivers.has(visitor.uid)) tellOne(room, uid, { t: 'join', ...visitor });
  }
}

/** False, and nobody has heard of a race, if it could not be put on record. */
export async function launch(room: Room, plan: Launch): Promise<boolean> {
  const { log } = room.server;
  room.called = null;
  room.starting = true;
  const record = await (plan.uids.length > 1 ? putOnRecord(room, plan) : offRecord(plan)).catch((err) => {
    if (!(err instanceof Refusal)) log.error({ err }, 'a race could not be put on record');
    return null;
  });
  room.starting = false;
  if (!record || room.closed) return false;
  const race = newRace(room, plan, record);
  Object.assign(room, { race, series: record.series });
  announce(room, race, plan);
  watchRace(room, race);
  // Some may have gone while the race was being put on record.
  for (const driver of race.drivers.values()) if (!room.seats.get(driver.uid)?.link) dropOut(room, race, driver);
  share(room);
  return true;
}
