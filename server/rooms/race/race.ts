/** A race while it is driven: who is still in it, and what ends it. */

import { setTimeout as pause } from 'node:timers/promises';
import { fastestAt } from '../../../src/rules/pace';
import { SECOND } from '../../frame/clock';
import type { Server } from '../../frame/service';
import { inTransaction, logFailure } from '../../frame/work';
import { forgetFailures } from '../../leagues/failures';
import type { Garage } from '../members';
import { isRacing, passOn, type Room, share, tell } from '../room';
import { LONGEST_RACE } from './deadlines';
import type { Driver, Verdict } from './driver';
import { storeVerdict } from './settle';
import type { RaceRow } from './tables';

export interface Race extends Pick<RaceRow, 'rid' | 'mode' | 'dist'> {
  startedAt: number;
  /** m/s, of a rolling start. */
  startSpeed: number;
  drivers: Map<string, Driver>;
  garages: Map<string, Garage>;
  /** A race of one counts for nothing and is not checked: its bots speak through the player. */
  counts: boolean;
  /** Its host has put the room's rating limit to a vote. */
  hadVote: boolean;
  isOver: boolean;
  /** What waits for that. */
  ended: Promise<void>;
  tellEnded(): void;
  /** Ends when all verdicts so far are on record. */
  stored: Promise<unknown>;
  stopWatching(): void;
}

/** Who sends nothing for so long has left the race. */
const LONGEST_SILENCE = 15 * SECOND;
const LOOK_EVERY = 3 * SECOND;
/** What a collision or a slipstream may add to a car's own best. */
const HELPED = { drag: 1.05, roll: 1.05, sokak: 1.05, elim: 1.15 };
const TRIES = { most: 60, every: 5 * SECOND };

/** The racer, if the message belongs to the race that he is in. */
export function driverOf({ race }: Room, uid: string, rid = race?.rid): Driver | undefined {
  return race?.rid === rid ? race?.drivers.get(uid) : undefined;
}

/** Whether he still belongs to the race, be it as a spectator of its end. */
export const isIn = (driver: Driver | undefined): driver is Driver =>
  driver !== undefined && driver.verdict?.state !== 'left' && driver.verdict?.state !== 'refused';

/** The highest speed possible for a racer after so many metres. Whoever is pushed can be as fast as the fastest. */
export function speedLimit({ mode, startSpeed, garages }: Race, uid: string, claimed: string, metres: number): number {
  const own = garages.get(uid);
  let fastest = fastestAt(own?.owns(claimed) ? claimed : (own?.car ?? ''), metres, startSpeed);
  if (mode === 'elim')
    for (const { car } of garages.values()) fastest = Math.max(fastest, fastestAt(car, metres, startSpeed));
  return HELPED[mode] * fastest;
}

/** The database may be away for a while, and the verdict must not be lost. */
export async function untilStored(server: Server, step: () => Promise<unknown>): Promise<void> {
  for (let tries = 1; tries <= TRIES.most; tries++) {
    try {
      return void (await step());
    } catch (err) {
      server.log.error({ err }, 'storing a verdict failed');
      await pause(TRIES.every);
    }
  }
}

function endRace(room: Room, race: Race): void {
  race.isOver = true;
  race.tellEnded();
  race.stopWatching();
  share(room);
  void race.stored.then(() => passOn(room));
}

/** Gives a racer his verdict, which is final. */
export function conclude(room: Room, race: Race, driver: Driver, verdict: Verdict): void {
  if (driver.verdict) return;
  driver.verdict = verdict;
  const { server, code } = room;
  const { rid } = race;
  const store = () => inTransaction(server, (work) => storeVerdict(work, { code, rid }, driver.uid, verdict));
  if (race.counts) race.stored = race.stored.then(() => untilStored(server, store));
  if (race.counts && verdict.state === 'finished') room.experienced.add(driver.uid);
  const verdicts = [...race.drivers.values()].map((each) => each.verdict);
  // A beaten player may leave before the line.
  if (room.arrangement && verdict.state !== 'refused' && verdicts.some((each) => each?.state === 'finished'))
    void logFailure(server, 'forgetting failed matches', () => forgetFailures(server.live, driver.uid));
  if (verdicts.every((each) => each)) endRace(room, race);
}

/** Takes a racer out of a race that goes on. To the others he comes back into the room as a visitor. */
export function dropOut(room: Room, race: Race, driver: Driver, state: 'left' | 'refused' = 'left'): void {
  const { uid } = driver;
  const seat = room.seats.get(uid);
  if (driver.verdict) return;
  if (race.counts && seat) {
    tell(room, { t: 'leave', uid, rid: race.rid, host: room.host }, uid);
    tell(room, { t: 'join', ...seat.member, host: room.host }, uid);
  }
  conclude(room, race, driver, { state });
}

/** Looks after a race that has just begun. */
export function watchRace(room: Room, race: Race): void {
  const { clock } = room.server;
  const look = (): void => {
    const now = clock.now();
    const isLate = now - race.startedAt >= LONGEST_RACE;
    for (const driver of race.drivers.values())
      if (isLate || now - driver.heardAt > LONGEST_SILENCE) dropOut(room, race, driver);
    if (isRacing(room)) race.stopWatching = clock.after(LOOK_EVERY, look);
  };
  race.stopWatching = clock.after(LOOK_EVERY, look);
}
