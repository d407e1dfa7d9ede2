/** What the server says of the league race in progress: it knows the opponent's true time, and has the last word. */

import { monoNow } from '../../core/clock';
import { finite, isRecord, listOf, type Unchecked } from '../../core/json';
import { MPR } from '../../drive/netRace';
import type { JudgedRow, LeagueRaceReply } from '../../rules/wire/leagues';
import { ligEndHttp, type RaceRef, raceQuery } from '../settlement/request';
import type { LeagueEnd } from '../state';
import { currentEnd, ligEndEnter } from './end';
import { mprNowT, SHORTEST_RACE } from './raceClock';

/**
 * `apart` is the least gap between two requests and holds even when `askSoon` has reset
 * `nextPoll`.
 */
const POLL_MS = { apart: 750, usual: 1000, afterError: 2500, afterRefusal: 10_000 };
const TOO_MANY = 429;
const WIN_POINTS = 5;
const LOSS_POINTS = -2;

export const ligEndStatusPath = (race: RaceRef): `/mp/ligend?${string}` => `/mp/ligend?${raceQuery(race)}`;

/** A racer's row in a status. */
export const rowOf = (status: { rows: unknown }, uid: string): Unchecked<JudgedRow> | undefined =>
  listOf(status.rows)
    .filter(isRecord<JudgedRow>)
    .find((row) => row.uid === uid);

/** A row's time, if it is one. */
function timeIn(row: Unchecked<JudgedRow> | undefined): number | null {
  // The limit itself is no time: 0.5 gives null, 0.51 gives 0.51.
  const time = finite(row?.time);
  return time > SHORTEST_RACE ? time : null;
}

export const pointsAtStake = ({ puanli }: LeagueEnd): number => (puanli ? WIN_POINTS : 0);

/**
 * Only 5 and -2 pass, and only with `puanli` and `counted` other than 0. A reply of 3 points
 * becomes 0.
 */
function confirmedPoints({ puanli }: LeagueEnd, { counted, points }: Unchecked<LeagueRaceReply>): number {
  const known = points === WIN_POINTS || points === LOSS_POINTS;
  return puanli && counted !== 0 && known ? points : 0;
}

/**
 * A win needs the player's time and a draw needs both. A 'draw' without the opponent's time ends
 * as 'invalid', or as 'loss' if the player's row was cut.
 */
function enterVerdict(
  end: LeagueEnd,
  status: Unchecked<LeagueRaceReply>,
  mine: number | null,
  theirs: number | null,
): void {
  end.provisional = false;
  end.points = confirmedPoints(end, status);
  const { outcome } = status;
  if (outcome === 'win' && mine !== null) ligEndEnter(end, 'win');
  else if (outcome === 'draw' && mine !== null && theirs !== null) ligEndEnter(end, 'draw');
  else ligEndEnter(end, outcome === 'loss' || end.cut ? 'loss' : 'invalid');
}

/** Takes in a status. Once the race is confirmed only another final one counts. */
export function ligEndApply(end: LeagueEnd, status: Unchecked<LeagueRaceReply>): void {
  // The race may have changed while a request was under way, so a reply must match both the
  // current end and its code and rid.
  const ofThisRace = status.code === end.code && status.rid === end.rid && Array.isArray(status.rows);
  const isFinal = status.state === 'final';
  if (end !== currentEnd() || !ofThisRace || (end.confirmed && !isFinal)) return;
  const own = rowOf(status, end.uid);
  const other = rowOf(status, end.other);
  const [mine, theirs] = [timeIn(own), timeIn(other)];
  end.accepted ||= own !== undefined;
  end.netError = false;
  // A final status that lacks either row confirms nothing, so polling goes on.
  end.confirmed = isFinal && own !== undefined && other !== undefined;
  end.cut = own?.cut === 1;
  if (mine !== null) {
    // The server's time replaces the local one before any outcome is entered. Fouls are only ever
    // added: a later row without one does not clear it.
    end.localTime = MPR.fin = mine;
    MPR.foul ||= own?.foul === 1;
  }
  if (theirs !== null) {
    end.otherTime = theirs;
    MPR.oppFoul ||= other?.foul === 1;
  }

  if (end.confirmed) {
    enterVerdict(end, status, mine, theirs);
  } else if (own && mine === null && end.localTime !== null) {
    Object.assign(end, { provisional: false, points: 0 });
    ligEndEnter(end, end.cut ? 'loss' : 'invalid');
  } else if (theirs !== null && end.localTime === null) {
    Object.assign(end, { provisional: status.provisional === 1, points: 0 });
    if (mprNowT() > theirs) ligEndEnter(end, 'loss', theirs);
  } else if (mine !== null && status.provisional === 1 && status.provisionalWinner === end.uid && !end.winPend) {
    Object.assign(end, { provisional: true, points: pointsAtStake(end) });
    ligEndEnter(end, 'win');
  }
}

/** Asks how the race stands, about once a second. */
export async function ligEndPoll(end: LeagueEnd): Promise<void> {
  const now = monoNow();
  const due = now >= end.nextPoll && now - end.lastPoll >= POLL_MS.apart;
  if (end !== currentEnd() || end.pollBusy || end.confirmed || !due) return;
  // Set before the wait, so that calls made meanwhile find the poll busy and send no second
  // request.
  Object.assign(end, { pollBusy: true, lastPoll: now, nextPoll: now + POLL_MS.usual });
  const { status, body } = await ligEndHttp(end, ligEndStatusPath(end));
  end.pollBusy = false;
  if (body) {
    ligEndApply(end, body);
    return;
  }
  end.netError = true;
  // Replaces the usual one-second wait set before the request: 10 s after a 429, otherwise 2.5 s.
  end.nextPoll = monoNow() + (status === TOO_MANY ? POLL_MS.afterRefusal : POLL_MS.afterError);
}

/** The next question may go out at once. */
export function askSoon(end: LeagueEnd): void {
  // Lifts only the `nextPoll` limit. If the last request went out 300 ms ago, this call sends
  // nothing, and a later `ligEndPoll` may ask once 750 ms have passed.
  end.nextPoll = 0;
  void ligEndPoll(end);
}
