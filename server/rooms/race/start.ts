/** From the host's call to load to the start of the race. */

import { ELIM_DISTS, MP_DISTS, ROLL_DIST, STREET_DIST, TOUR_DISTS } from '../../../src/rules/netRaces';
import type { RoomMessage } from '../../../src/rules/wire/rooms';
import { encoded } from '../../frame/sockets';
import { inTransaction } from '../../frame/work';
import { type Garage, garageOf } from '../members';
import { relayed, signed } from '../relay';
import { present, type Room, share, tell, tellOne } from '../room';
import { Driver } from './driver';
import { dropOut, type Race, watchRace } from './race';
import { type Series, seriesOf } from './series';
import { openRace } from './settle';

type Start = RoomMessage<'start'>;

const DISTANCES = { drag: MP_DISTS, elim: ELIM_DISTS, roll: [ROLL_DIST], sokak: [STREET_DIST] };

const isOffered = ({ mode = 'drag', dist = 0, tour, leg = 0 }: Start): boolean =>
  tour ? dist === TOUR_DISTS[leg] : DISTANCES[mode].includes(dist);

/** Tells those who are loading, or would be, that nothing comes of it. */
function callOff(room: Room, uids: Iterable<string>): void {
  room.called = null;
  for (const uid of uids) tellOne(room, uid, { t: 'prepx', why: 'server', uid: room.host });
}

/** Whether somebody other than the host still drives: a new race would tear him out of his. */
function wouldDisturb({ race, host, server }: Room): boolean {
  const now = server.clock.now();
  if (!race || race.isOver) return false;
  return [...race.drivers.values()].some((driver) => driver.uid !== host && driver.isDriving(now, race.startedAt));
}

/** The host calls everybody to load. */
export function callRacers(room: Room, message: RoomMessage<'prep'>): void {
  const { race, host, server } = room;
  if (server.stopping || room.starting || wouldDisturb(room)) callOff(room, [host]);
  else {
    for (const driver of race?.drivers.values() ?? []) if (race) dropOut(room, race, driver);
    room.called = new Set(present(room).map(({ member }) => member.uid));
    tell(room, relayed(host, message));
  }
}

export function cancelCall(room: Room, uid: string, message: RoomMessage<'prepx'>): void {
  room.called = null;
  tell(room, relayed(uid, message));
}

interface OnRecord {
  garages: Map<string, Garage>;
  series: Series;
}

/** Puts a race on record before anybody hears of its start. Null when its id has been used. */
async function recordRace(room: Room, message: Start, uids: string[]): Promise<OnRecord | null> {
  const { server, code } = room;
  // The race before may have to decide a series first.
  await room.race?.stored;
  return inTransaction(server, async (work) => {
    const { rid, mode = 'drag', dist = 0 } = message;
    const series = await seriesOf(work.db, room.series, message, code);
    const race = { code, rid, kind: 'room', mode, dist, ...series, started: work.now, settled: null } as const;
    if (!(await openRace(work, race, uids))) return null;
    const garages = new Map<string, Garage>();
    for (const uid of uids) garages.set(uid, await garageOf(work.db, uid));
    return { garages, series };
  });
}

const ALONE: OnRecord = { garages: new Map(), series: { series: null, leg: null } };

function begin(room: Room, message: Start, uids: string[], { garages, series }: OnRecord): void {
  const now = room.server.clock.now();
  const { rid, mode = 'drag', dist = 0, rv } = message;
  let tellEnded = (): void => {};
  const ended = new Promise<void>((resolve) => {
    tellEnded = resolve;
  });
  const race: Race = {
    ...{ rid, mode, dist, garages },
    startedAt: now,
    startSpeed: mode === 'roll' ? (rv === 100 ? 100 : 60) / 3.6 : 0,
    drivers: new Map(uids.map((uid) => [uid, new Driver(uid, now)])),
    counts: uids.length > 1,
    ...{ isOver: false, ended, tellEnded },
    stored: Promise.resolve(),
    stopWatching() {},
  };
  room.race = race;
  room.series = series;
  for (const { member } of room.seats.values()) member.rdy = 0;
  const seated = [...room.seats.values()].map(({ member }) => member);
  const racers = seated.filter(({ uid }) => race.drivers.has(uid));
  const visitors = seated.filter(({ uid }) => !race.drivers.has(uid));
  const start = { ...signed(room.host, message), prize: undefined, host: room.host, racers };
  const told = encoded(race.counts ? { ...start, serverStart: now } : start);
  for (const { uid } of racers) {
    tellOne(room, uid, told);
    for (const visitor of visitors) tellOne(room, uid, { t: 'join', ...visitor });
  }
  watchRace(room, race);
  // Who has gone while the race was being put on record is not among the racers that the others know.
  for (const driver of race.drivers.values()) if (!room.seats.get(driver.uid)?.link) dropOut(room, race, driver);
  share(room);
}

/** The host starts: with whoever was called to load and is still there. */
export async function startRace(room: Room, message: Start): Promise<void> {
  const { called, server } = room;
  if (!called || room.starting) return;
  const uids = present(room)
    .map(({ member }) => member.uid)
    .filter((uid) => called.has(uid));
  const isLeftAlone = called.size > 1 && uids.length === 1;
  if (isLeftAlone || !isOffered(message)) return callOff(room, uids);
  room.called = null;
  room.starting = true;
  const record = await (uids.length > 1 ? recordRace(room, message, uids) : Promise.resolve(ALONE)).catch((err) => {
    server.log.error({ err }, 'a race could not be put on record');
    return null;
  });
  room.starting = false;
  if (room.closed) return;
  if (record) begin(room, message, uids, record);
  else callOff(room, uids);
}
