/** The player's own part in the end of a league race: it opens with the start, and he arrives, or has lost before. */

import { CLOUD } from '../../account/state';
import { finite, isOneOf, textOf } from '../../core/json';
import { roundTo } from '../../core/math';
import { MPR, type RaceStart } from '../../drive/netRace';
import { GHOST, MP } from '../../drive/racers';
import type { Heard } from '../../multiplayer/matches';
import { S } from '../../vehicle/state';
import { jobOf, upgradeResult } from '../settlement/jobs';
import { ligEndQueue, ligEndWork } from '../settlement/work';
import { LEAGUE_MODES, type LeagueEnd, LIG5_MAC, league } from '../state';
import { LIG_UI } from '../texts';
import { currentEnd, ligEndDrive, ligEndEnter, stopRacing } from './end';
import { mprNowT, mprRawT, SHORTEST_RACE, winIsSafe } from './raceClock';
import { ligEndPoll, pointsAtStake } from './status';

/** The distance of the league's older rooms, m. */
export const OLD_LEAGUE_DIST = 3000;

/** The opponent's id, if this race is one that the league judges. */
function rivalIn(start: RaceStart, { lig, resultDeadline }: Heard<'start'>): string | null {
  const ofLeague = start.lb5 === 1 || lig === 1;
  const fits = start.dist === LIG_UI.dist || (start.lb5 !== 1 && start.dist === OLD_LEAGUE_DIST);
  const special = start.rem || start.bo3 || start.tour || start.prize || GHOST.on;
  const stamped = MPR.serverStart !== 0 && typeof resultDeadline === 'number' && Number.isFinite(resultDeadline);
  if (!ofLeague || !fits || MPR.dist !== start.dist || special || !stamped) return null;
  const { racers, people } = MPR;
  const duel = racers.length === 2 && people === 2 && racers[0] !== racers[1];
  if (!duel || MP.you !== CLOUD.uid || !racers.includes(MP.you)) return null;
  return racers.find((uid) => uid !== MP.you) ?? null;
}

/** A race has been set up by this start: from now on it is judged here, if it is the league's. */
export function ligEndStart(start: RaceStart, message: Heard<'start'>): void {
  league.LIGE = null;
  const reason = textOf(message.ligReason);
  if (LIG5_MAC.on && message.lig !== 1) LIG5_MAC.reason = reason;
  const other = rivalIn(start, message);
  if (other === null || !isOneOf(LEAGUE_MODES, MPR.mode)) return;
  const end: LeagueEnd = {
    uid: CLOUD.uid,
    other,
    code: MP.code,
    rid: MPR.rid,
    dist: MPR.dist,
    mode: MPR.mode,
    puanli: message.lig === 1,
    reason,
    deadline: finite(message.resultDeadline),
    kind: 'race',
    localTime: null,
    otherTime: null,
    winPend: false,
    oppFin: false,
    accepted: false,
    confirmed: false,
    provisional: false,
    points: 0,
    cut: false,
    lossAt: null,
    winAt: null,
    lastPoll: Number.NEGATIVE_INFINITY,
    nextPoll: 0,
    pollBusy: false,
    netError: false,
    payoutDone: false,
    money: 0,
    leaving: false,
    closed: false,
  };
  league.LIGE = end;
  // The room has no part in its result and its pay.
  MPR.posted = MPR.paid = true;
  void ligEndPoll(end);
}

function sayFinished(end: LeagueEnd, time: number): void {
  MP.send({ t: 'finish', rid: end.rid, time, u: MPR.foul ? 1 : 0 });
}

/** A beaten player has reached the line all the same. */
function arriveLate(end: LeagueEnd): void {
  const time = roundTo(mprNowT(), 3);
  const rawFin = roundTo(mprRawT(), 3);
  const before = MPR.rawFin;
  stopRacing();
  if (end.otherTime === null || time <= end.otherTime || time <= SHORTEST_RACE) return;
  MPR.rawFin = rawFin;
  if (!upgradeResult(end, time)) {
    MPR.rawFin = before;
    return;
  }
  end.localTime = MPR.fin = time;
  end.points = 0;
  const job = jobOf(end);
  if (job) void ligEndWork(job);
  sayFinished(end, time);
}

/** The opponent's time turns an arrival into a draw or a loss, or it becomes a win once nothing can change that. */
function judge(end: LeagueEnd, time: number): void {
  const { otherTime, oppFin, accepted } = end;
  if (otherTime !== null && otherTime <= time) ligEndEnter(end, otherTime === time ? 'draw' : 'loss', otherTime);
  else if (winIsSafe(time, otherTime === null ? oppFin : !accepted)) ligEndEnter(end, 'win');
  else end.winPend = true;
}

function arrive(end: LeagueEnd): void {
  const time = roundTo(mprNowT(), 3);
  if (time <= SHORTEST_RACE) return;
  MPR.rawFin = roundTo(mprRawT(), 3);
  end.localTime = MPR.fin = time;
  Object.assign(end, { provisional: true, points: pointsAtStake(end), cut: false });
  judge(end, time);
  ligEndQueue(end, time);
  sayFinished(end, time);
}

/** A frame of a league race: has the player arrived, or can he no longer win? */
export function ligEndCross(): void {
  const end = currentEnd();
  if (!end) return;
  const arrived = S.dist >= MPR.dist;
  if (ligEndDrive(end)) {
    if (arrived) arriveLate(end);
  } else if (end.kind !== 'race') {
    // It is decided.
  } else if (end.winPend && end.localTime !== null) {
    judge(end, end.localTime);
  } else if (!MPR.green || MPR.fin !== null) {
    // Nothing can happen on the line, nor behind it.
  } else if (arrived) {
    arrive(end);
  } else if (end.otherTime !== null && mprNowT() > end.otherTime) {
    ligEndEnter(end, 'loss', end.otherTime);
  }
}
