/** From the host's call to load to his start. */

import { ELIM_DISTS, MP_DISTS, ROLL_DIST, STREET_DIST, TOUR_DISTS } from '../../../src/rules/netRaces';
import type { RoomMessage } from '../../../src/rules/wire/rooms';
import { SECOND } from '../../frame/clock';
import { relayed } from '../relay';
import { present, type Room, tell, tellOne } from '../room';
import { launch } from './launch';
import { driverOf, dropOut } from './race';

type Start = RoomMessage<'start'>;

const DISTANCES = { drag: MP_DISTS, elim: ELIM_DISTS, roll: [ROLL_DIST], sokak: [STREET_DIST] };

const isOffered = ({ mode = 'drag', dist = 0, tour, leg = 0 }: Start): boolean =>
  tour ? dist === TOUR_DISTS[leg] : DISTANCES[mode].includes(dist);

/**
 * So long a call keeps others at their loading screens, however often the host repeats it; then they have so long to leave
 * the room. An open room calls by itself after 5 s, which must not be held up.
 */
const LONGEST_CALL = 20 * SECOND;
const PAUSE = 3 * SECOND;

const refuse = (room: Room, uid: string): void => tellOne(room, uid, { t: 'prepx', why: 'server', uid: room.host });

/** For a call that has led to no start. */
function endCall(room: Room): void {
  room.stopCall();
  room.called = null;
  room.quietUntil = room.server.clock.now() + PAUSE;
}

/** Tells those who are loading that nothing comes of it. */
function callOff(room: Room, uids: Iterable<string>): void {
  endCall(room);
  for (const uid of uids) refuse(room, uid);
}

/** Whether somebody other than the host still drives: a new race would tear him out of his. */
const wouldDisturb = ({ race, host }: Room): boolean =>
  [...(race?.drivers.values() ?? [])].some((driver) => driver.uid !== host && driver.isDriving);

/** The host calls everybody to load. */
export function callRacers(room: Room, message: RoomMessage<'prep'>): void {
  const { race, host, server, quietUntil } = room;
  const { clock } = server;
  if (server.stopping || room.starting || wouldDisturb(room)) {
    refuse(room, host);
    return;
  }
  if (!room.called) {
    room.stopCall();
    const wait = quietUntil - clock.now();
    if (wait > 0) {
      room.stopCall = clock.after(wait, () => {
        if (room.host === host) callRacers(room, message);
      });
      return;
    }
    room.stopCall = clock.after(LONGEST_CALL, () => callOff(room, room.called ?? []));
  }
  for (const driver of race?.drivers.values() ?? []) if (race) dropOut(room, race, driver);
  room.called = new Set(present(room).map(({ member }) => member.uid));
  tell(room, relayed(host, message));
}

export function cancelCall(room: Room, uid: string, message: RoomMessage<'prepx'>): void {
  endCall(room);
  tell(room, relayed(uid, message));
}

/** The host starts, with whoever was called to load and is still there. */
export async function startRace(room: Room, start: Start): Promise<void> {
  const { called } = room;
  if (!called || room.starting) return;
  room.stopCall();
  const uids = present(room)
    .map(({ member }) => member.uid)
    .filter((uid) => called.has(uid));
  const isLeftAlone = called.size > 1 && uids.length === 1;
  const hasBegun = !isLeftAlone && isOffered(start) && (await launch(room, { kind: 'room', start, uids }));
  if (!hasBegun) callOff(room, uids);
  // Some may have had too many races.
  else for (const uid of uids) if (!driverOf(room, uid)) refuse(room, uid);
}
