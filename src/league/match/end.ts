/** How a league race ends for the player: while he races, while he may still drive on, and once it is decided. */

import { CLOUD } from '../../account/state';
import { monoNow } from '../../core/clock';
import { clamp } from '../../core/math';
import { MPR } from '../../drive/netRace';
import { ligEndClearControls } from '../../multiplayer/race/controls';
import { MPN } from '../../multiplayer/state';
import { cheerStart } from '../../render/fx/celebration';
import { S } from '../../vehicle/state';
import { ligEndUnsent, noteResult } from '../settlement/jobs';
import { type LeagueEnd, type LeagueOutcome, league } from '../state';
import { hasReached } from './raceClock';

const PANEL_SECONDS = 5;

const secondsLeft = (since: number | null): number =>
  since === null ? PANEL_SECONDS : clamp(Math.ceil(PANEL_SECONDS - (monoNow() - since) / 1000), 0, PANEL_SECONDS);

/** The countdown after a loss, in which the player may still drive on, and after any other outcome. */
export const ligEndSeconds = ({ lossAt }: LeagueEnd): number => secondsLeft(lossAt);
export const ligEndWinSeconds = ({ winAt }: LeagueEnd): number => secondsLeft(winAt);

/** The seconds until a decided race is left. */
export const endSeconds = (end: LeagueEnd): number =>
  end.kind === 'loss' ? ligEndSeconds(end) : ligEndWinSeconds(end);

/** The end of the league race in progress. */
export function currentEnd(): LeagueEnd | null {
  const end = league.LIGE;
  return end && !end.closed && MPR.on && MPR.rid === end.rid && CLOUD.uid === end.uid ? end : null;
}

/** Whether a league race is being judged. */
export const ligEndActive = (): boolean => currentEnd() !== null;

/** Whether a player who has lost may still drive on for a time of his own. */
export function ligEndDrive(end: LeagueEnd): boolean {
  if (end !== currentEnd() || end.kind !== 'loss' || end.localTime !== null || end.lossAt === null) return false;
  const racing = MPR.green && MPR.fin === null && !MPR.elim && !MPR.over && !MPN.lost;
  return racing && !end.leaving && ligEndSeconds(end) > 0 && ligEndUnsent(end);
}

/** Whether the end panel holds the race still. */
export function ligEndHold(): boolean {
  const end = currentEnd();
  return end !== null && end.kind !== 'race' && !ligEndDrive(end);
}

/** Whether the end panel is up: it holds the race still, or counts down while a beaten player drives on. */
export function ligEndShown(): boolean {
  const end = currentEnd();
  return end !== null && end.kind !== 'race';
}

/** Takes the car out of the player's hands. */
export function stopRacing(): void {
  MPR.over = true;
  // The panel has the last word.
  S.msgT = 0;
  ligEndClearControls();
}

/** Enters an outcome; a later one may replace it. */
export function ligEndEnter(end: LeagueEnd, kind: LeagueOutcome, otherTime: number | null = null): void {
  if (end !== league.LIGE || end.closed) return;
  if (kind === 'win' && end.localTime !== null && !hasReached(end.localTime)) {
    end.winPend = true;
    return;
  }
  if (kind === 'win' && end.kind === 'race') cheerStart();
  end.kind = kind;
  end.winPend = false;
  if (otherTime !== null) end.otherTime = otherTime;
  if (kind !== 'loss') {
    end.winAt ??= monoNow();
  } else if (end.lossAt === null) {
    end.lossAt = monoNow();
    if (end.localTime === null) noteResult(end, null, 1000 * PANEL_SECONDS);
  }
  if (!ligEndDrive(end)) stopRacing();
}
