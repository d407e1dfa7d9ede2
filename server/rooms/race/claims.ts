/** What racers say of themselves and to each other. Only what their own states bear out goes on to the others. */

import { isKnownCar } from '../../../src/rules/carTables';
import { FINISH_DELAY, GATE_EVERY } from '../../../src/rules/netRaces';
import type { RoomMessage } from '../../../src/rules/wire/rooms';
import { SECOND } from '../../frame/clock';
import { forwarded, relayed } from '../relay';
import { type Room, tell, tellOne } from '../room';
import type { Driver } from './driver';
import { conclude, driverOf, dropOut, isIn, type Race, speedLimit } from './race';

/** Whoever claims what he cannot have driven is out of the race, and his car disappears from the road. */
function refuse(room: Room, race: Race, driver: Driver, why: string): void {
  const { uid, verdict } = driver;
  const { rid, mode, dist } = race;
  if (!verdict) room.server.log.warn({ code: room.code, rid, uid, mode, dist, why }, 'a time was refused');
  dropOut(room, race, driver, 'refused');
}

export function noteState(room: Room, uid: string, message: RoomMessage<'state'>, text: string): void {
  const { race, server } = room;
  const driver = driverOf(room, uid, message.rid);
  if (!race || !isIn(driver) || !isKnownCar(message.c)) return;
  const fastest = (metres: number) => (race.counts ? speedLimit(race, uid, message.c, metres) : Infinity);
  driver.drive(message, fastest, server.clock.now());
  if (race.counts && driver.fault) refuse(room, race, driver, driver.fault);
  else tell(room, forwarded(uid, message, text), uid);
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

/** A finish goes on with the time that counts. */
export function judgeFinish(room: Room, uid: string, message: RoomMessage<'finish'>): void {
  const { race, server, arrangement } = room;
  const driver = driverOf(room, uid, message.rid);
  if (!race || !driver || driver.verdict) return;
  const sinceStart = (server.clock.now() - race.startedAt) / SECOND;
  const { time, u = 0 } = message;
  // Friends may take their time; where something is at stake, nobody wins by a clock that stands still.
  const delay = arrangement ? FINISH_DELAY : undefined;
  const finish = race.counts ? driver.judge(message, race.dist, sinceStart, delay) : { time, foul: u };
  if (typeof finish === 'string') refuse(room, race, driver, finish);
  else {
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

/** Once a race is enough: it takes the line on which the others read how they are doing themselves. */
export function passDry(room: Room, uid: string, message: RoomMessage<'dry'>): void {
  const driver = driverOf(room, uid);
  if (!isIn(driver) || driver.isDry) return;
  driver.isDry = true;
  tell(room, relayed(uid, message));
}

/** Only racers measure how far away the others are. */
export function passPing(room: Room, uid: string, message: RoomMessage<'png'>): void {
  tellOne(room, uid, { t: 'netpong', ns: message.ns });
  if (driverOf(room, uid)?.mayPing(room.server.clock.now())) tell(room, relayed(uid, message), uid);
}

/** It moves a car only where the last are put out. */
export function passBump(room: Room, uid: string, message: RoomMessage<'bump'>): void {
  if (room.race?.mode !== 'elim') return;
  const [from, to] = [driverOf(room, uid), driverOf(room, message.to)];
  const v = isIn(from) && isIn(to) ? from.bump(to, message.v) : 0;
  if (v > 0) tellOne(room, message.to, relayed(uid, { ...message, v }));
}
