/** How a prize race ends for the player. His opponent's time counts only as the server has it. */

import { CLOUD } from '../../account/state';
import { monoNow } from '../../core/clock';
import { finite, isRecord, listOf, type Unchecked } from '../../core/json';
import { clamp } from '../../core/math';
import { MPR } from '../../drive/netRace';
import { MP } from '../../drive/racers';
import { cheerStart } from '../../render/fx/celebration';
import type { PrizeRaceReply } from '../../rules/wire/prizes';
import { S } from '../../vehicle/state';
import { stopRacing } from '../match/end';
import { hasReached, mprNowT, mprRawT, winIsSafe } from '../match/raceClock';
import { newPrizeEnd, PRIZE_END, type PrizeOutcome } from '../state';
import { notePrizeRace } from './jobs';

const PANEL_SECONDS = 5;
/** Nobody is waited for any longer, s. */
const LONGEST_RACE = 360;

/** Forgets the race before. */
export function prizeEndReset(): void {
  Object.assign(PRIZE_END, newPrizeEnd());
}

/** Whether the race in progress is the prize race that is being judged. */
export const prizeEndCurrent = (): boolean =>
  MPR.on && MPR.prize && PRIZE_END.uid === CLOUD.uid && PRIZE_END.code === MP.code && PRIZE_END.rid === MPR.rid;

export const prizeEndActive = (): boolean => PRIZE_END.on && prizeEndCurrent();

/** The end panel's countdown. */
export function prizeEndSecs(): number {
  const { at } = PRIZE_END;
  return at === null ? PANEL_SECONDS : clamp(Math.ceil(PANEL_SECONDS - (monoNow() - at) / 1000), 0, PANEL_SECONDS);
}

/** Enters an outcome; a later one may replace it. */
export function prizeEndEnter(kind: PrizeOutcome): void {
  if (!prizeEndCurrent()) return;
  if (kind === 'win' && MPR.fin !== null && !hasReached(MPR.fin)) {
    PRIZE_END.pendingKind = kind;
    return;
  }
  if (kind === 'win' && !PRIZE_END.on) cheerStart();
  PRIZE_END.at ??= monoNow();
  Object.assign(PRIZE_END, { pendingKind: null, on: true, kind });
  stopRacing();
}

function judgeArrival(own: number): void {
  const { oppT, oppFin, myTime } = PRIZE_END;
  if (oppT !== null && oppT <= own) prizeEndEnter(oppT === own ? 'draw' : 'loss');
  else if (winIsSafe(own, oppT === null ? oppFin : myTime === null)) prizeEndEnter('win');
}

/** A frame of a prize race: is it decided by what is known? */
export function prizeEndTick(): void {
  if (!prizeEndCurrent()) return;
  const { pendingKind, final, on, oppT } = PRIZE_END;
  if (pendingKind && hasReached(MPR.fin ?? 0)) prizeEndEnter(pendingKind);
  if (final || on) return;
  if (MPR.fin !== null) {
    judgeArrival(MPR.fin);
  } else if (mprRawT() > LONGEST_RACE) {
    notePrizeRace();
    prizeEndEnter('pending');
  } else if (oppT !== null && S.dist < MPR.dist && mprNowT() > oppT) {
    prizeEndEnter('loss');
  }
}

type Row = PrizeRaceReply['rows'][number];

const timeIn = (row: Unchecked<Row> | undefined): number | null =>
  typeof row?.time === 'number' ? finite(row.time) : null;

/** The server has the player's own result: a time that counts, or none. */
export function takeOwnTime(time: number | null, foul: boolean): void {
  PRIZE_END.myTime = time;
  if (time !== null) Object.assign(MPR, { fin: time, foul });
  else if (MPR.fin !== null) prizeEndEnter('invalid');
}

function outcomeIn({ winner, reason }: Unchecked<PrizeRaceReply>): PrizeOutcome {
  if (typeof winner === 'string') return winner === CLOUD.uid ? 'win' : 'loss';
  return reason === 'tie' ? 'draw' : 'refund';
}

/** Takes in how the race stands. After the last word nothing else counts. */
export function prizeEndApply(answer: Unchecked<PrizeRaceReply>): void {
  const ofThisRace = answer.code === PRIZE_END.code && answer.rid === PRIZE_END.rid;
  if (!prizeEndCurrent() || !ofThisRace || (PRIZE_END.final && !answer.final)) return;
  const rows = listOf(answer.rows).filter(isRecord<Row>);
  const own = rows.find(({ uid }) => uid === CLOUD.uid);
  const other = rows.find(({ uid }) => uid !== CLOUD.uid && MPR.racers.some((racer) => racer === uid));
  if (other) {
    PRIZE_END.oppT = timeIn(other);
    MPR.oppFoul = other.foul === 1;
  }
  if (own) takeOwnTime(timeIn(own), own.foul === 1);
  if (answer.final) {
    const winner = rows.find(({ uid }) => uid === answer.winner);
    Object.assign(PRIZE_END, { final: true, winnerTime: timeIn(winner), winnerFoul: winner?.foul === 1 });
    prizeEndEnter(outcomeIn(answer));
  } else if (!own || own.time !== null) {
    const { oppT } = PRIZE_END;
    if (MPR.fin !== null && oppT !== null && oppT <= MPR.fin) prizeEndEnter(oppT === MPR.fin ? 'draw' : 'loss');
    else prizeEndTick();
  }
}
