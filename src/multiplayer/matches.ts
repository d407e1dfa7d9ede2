/**
 * Races that the server arranges and settles: the league's matches and the prize races. They run in a room like any
 * other race, and step in where their rules differ. The league hands its records to `MATCHES`.
 */

import { monoNow } from '../core/clock';
import type { Unchecked } from '../core/json';
import type { RaceStart } from '../drive/netRace';
import { MP } from '../drive/racers';
import type { FoundMatch, QueueEvent } from '../rules/wire/leagues';
import type { PrizeRaceReply } from '../rules/wire/prizes';
import type { RoomEvent } from '../rules/wire/rooms';
import { LIG3ROOM } from './state';

/** A word of the queue or of a room as it came: nobody has checked its fields. */
export type Message = Unchecked<QueueEvent | RoomEvent>;
/** The same, once its type is known. */
export type Heard<T extends RoomEvent['t']> = Unchecked<Extract<RoomEvent, { t: T }>>;

/** Each member is asked in the order of the list, until one answers true. */
export interface ArrangedMatch {
  /** A word of the queue: `qping` (its heartbeat) or `queued`. */
  queued?(message: Message): void;
  /** The queue has found a match. True: whether its room is entered is decided here. */
  matched?(match: Unchecked<FoundMatch>): boolean;
  /** The queue has closed without a match. */
  queueLost?(): void;

  /** A message of the room, before anybody else has seen it. True: nobody else shall. */
  hears?(message: Message): boolean;
  /** A race has been set up, by this start. */
  started?(start: RaceStart, message: Heard<'start'>): void;
  /** The link to the room has gone, while loading or in the race. True: the match ends its own way. */
  linkLost?(): boolean;

  /** A frame of the race, before the finish is looked at. True: the match holds the race still. */
  step?(dt: number): boolean;
  /** True: the match itself judges the player's arrival, in `step`. */
  judgesFinish?(): boolean;
  /** The player has just finished a race whose arrival the room has judged. */
  finished?(): void;
  /** True: scores, votes, results and pay of this race are not the room's business. */
  settles?(): boolean;
  /** The server has answered the request for a prize race's pay. */
  paid?(answer: Unchecked<PrizeRaceReply>): void;
  /** The player wants out of the race view. True: the match has its own way out. */
  leaves?(): boolean;
  /** The player has left the room for good. */
  roomLeft?(): void;
  /** He has left the lobby while he was waiting, or won't get into the room, or back into it. */
  entryLost?(): void;
  /** True: after the finish the view follows the rival. */
  followsRival?(): boolean;
}

const listed: ArrangedMatch[] = [];

export const MATCHES: readonly ArrangedMatch[] = listed;

/** The only way to fill `MATCHES`. */
export function setMatches(matches: readonly ArrangedMatch[]): void {
  listed.splice(0, listed.length, ...matches);
}

/** Whether any match says yes. */
export function anyMatch(question: 'linkLost' | 'judgesFinish' | 'settles' | 'leaves' | 'followsRival'): boolean {
  for (const match of MATCHES) if (match[question]?.()) return true;
  return false;
}

/** Tells all matches that an entry has come to nothing. */
export function entryLost(): void {
  for (const match of MATCHES) match.entryLost?.();
}

/** The player no longer waits for an opponent: he goes to a room of his own choice, or back to the menu. */
export function leaveQueue(): void {
  MP.cancelMatch();
  entryLost();
}

/** Whether the room is the league's, and will start by itself. */
export const lig3RoomAuto = (): boolean => MP.code !== '' && MP.code === LIG3ROOM.code && monoNow() < LIG3ROOM.until;
