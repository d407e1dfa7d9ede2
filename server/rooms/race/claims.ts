/** What racers say of themselves and to each other. Only what their own states bear out goes on to the others. */

import { isKnownCar } from '../../../src/rules/carTables';
import { GATE_EVERY } from '../../../src/rules/netRaces';
import type { RoomMessage } from '../../../src/rules/wire/rooms';
import { SECOND } from '../../frame/clock';
import { forwarded, relayed } from '../relay';
import { type Room, tell, tellOne } from '../room';
import { conclude, driverOf, dropOut, isIn, speedLimit } from './race';

export function noteState(room: Room, uid: string, message: RoomMessage<'state'>, text: string): void {
  const { race, server } = room;
  const driver = driverOf(room, uid, message.rid);
  if (!race || !isIn(driver) || !isKnownCar(message.c)) return;
  const fastest = (metres: number) => (race.counts ? speedLimit(race, uid, message.c, metres) : Infinity);
  driver.drive(message, fastest, server.clock.now());
  tell(room, forwarded(uid, message, text), uid);
}

/** How games call the race's own screen. */
const AT_THE_WHEEL = 'yarışta';

/**
 * A racer whose game shows anything else has left the race. What it says before his first state is of the time before
 * the start.
 */
export function noteScreen(room: Room, uid: string, screen: string): void {
  const driver = driverOf(room, uid);
  if (room.race && driver?.hasDriven && screen !== AT_THE_WHEEL) dropOut(room, room.race, driver);
}

/** A finish goes on with the time that counts. Whoever claims another than he has driven is out of the race. */
export function judgeFinish(room: Room, uid: string, message: RoomMessage<'finish'>): void {
  const { race, server, code } = room;
  const driver = driverOf(room, uid, message.rid);
  if (!race || !driver || driver.verdict) return;
  const sinceStart = (server.clock.now() - race.startedAt) / SECOND;
  const { time, u = 0 } = message;
  const finish = race.counts ? driver.judge(message, race.dist, sinceStart) : { time, foul: u };
  if (typeof finish === 'string') {
    server.log.warn({ code, rid: race.rid, uid, mode: race.mode, dist: race.dist, why: finish }, 'a time was refused');
    dropOut(room, race, driver, 'refused');
  } else {
    tell(room, relayed(uid, { ...message, time: finish.time, u: finish.foul }));
    conclude(room, race, driver, { state: 'finished', ...finish });
  }
}

export function noteElimination(room: Room, uid: string, message: RoomMessage<'elim'>): void {
  const { race } = room;
  const driver = driverOf(room, uid, message.rid);
  if (race?.mode !== 'elim' || !driver || driver.verdict) return;
  tell(room, relayed(uid, message));
  conclude(room, race, driver, { state: 'out', gate: message.gi });
}

/** A gate closes on all who have yet to pass it, so only a racer who is there can open it. */
export function openGate(room: Room, uid: string, message: RoomMessage<'gate'>): void {
  const { race } = room;
  const driver = driverOf(room, uid, message.rid);
  if (race?.mode !== 'elim' || !isIn(driver)) return;
  if (race.counts && (driver.fault || !driver.isNear((message.i + 1) * GATE_EVERY))) return;
  tell(room, relayed(uid, message));
}

export function passBump(room: Room, uid: string, message: RoomMessage<'bump'>): void {
  const [from, to] = [driverOf(room, uid), driverOf(room, message.to)];
  if (isIn(from) && isIn(to) && from.canBump(to, message.v)) tellOne(room, message.to, relayed(uid, message));
}
