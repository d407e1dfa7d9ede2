/** A prize race from its start to the way back to the lobby. */

import { askServer, hasAccount } from '../../account/server';
import { CLOUD } from '../../account/state';
import { finite } from '../../core/json';
import { MPR } from '../../drive/netRace';
import { MP, RACE_VIEW } from '../../drive/racers';
import { _L } from '../../i18n/text';
import type { Heard } from '../../multiplayer/matches';
import { ligEndClearControls } from '../../multiplayer/race/controls';
import { mpBackToLobby } from '../../multiplayer/race/exit';
import { mpRoomLeave } from '../../multiplayer/room/leave';
import type { PrizeRaceBody } from '../../rules/wire/prizes';
import { INK } from '../../shell/palette';
import { showMsg } from '../../vehicle/message';
import { crewDismiss } from '../crew/speech';
import { PRIZE, PRIZE_END } from '../state';
import { fetchBalance, PRIZE_WAIT_MS } from './cancel';
import { prizeEndActive, prizeEndReset, prizeEndSecs, prizeEndTick } from './end';
import { prizeEndPoll, prizeEndQueue, workOnPrizeJobs } from './settle';

const thisRace = (): PrizeRaceBody => ({ code: MP.code, rid: MPR.rid });

/** Ties the paid entry to the race that has just begun: from now on the race decides about the fee. */
async function prizeBind(): Promise<void> {
  if (!hasAccount()) return;
  const { id } = PRIZE;
  const { body } = await askServer('/mp/prizebind', { json: thisRace(), ms: PRIZE_WAIT_MS });
  if (body?.ok && PRIZE.id === id) PRIZE.id = null;
}

/** A prize race has been set up. */
export function prizeStarted(message: Heard<'start'>): void {
  prizeEndReset();
  const deadline = finite(message.resultDeadline);
  Object.assign(PRIZE_END, { uid: CLOUD.uid, code: MP.code, rid: MPR.rid, deadline });
  // The room has no part in its result and its pay.
  MPR.posted = MPR.paid = true;
  Object.assign(PRIZE, { active: true, confirmT: 0 });
  crewDismiss();
  void prizeBind();
}

/** The player has just crossed the line. */
export function prizeFinished(): void {
  prizeEndQueue();
  ligEndClearControls();
  prizeEndTick();
}

function backToLobby(): void {
  MPR.prize = false;
  Object.assign(PRIZE, { active: false, confirmT: 0 });
  prizeEndReset();
  RACE_VIEW.on = false;
  mpBackToLobby();
  mpRoomLeave();
}

/** Gives the race up: the stake is the opponent's. */
export function prizeForfeit(): void {
  const json = thisRace();
  if (hasAccount() && json.code && json.rid) {
    void askServer('/mp/prizeforfeit', { json, ms: PRIZE_WAIT_MS }).then(fetchBalance);
  }
  backToLobby();
  showMsg(_L('🏙 Yarıştan çekildin — katılım bedeli rakibe gitti.'), INK.red, 3);
}

/** Leaves a race that nothing can be lost in any more: before green, which calls it off, or behind the line. */
export function quitPrizeRace(): void {
  const begun = MPR.green;
  if (begun && !PRIZE_END.final) prizeEndQueue();
  backToLobby();
  if (!begun) fetchBalance();
}

/** Returns to the lobby once the end panel's countdown is over. */
export function prizeEndLeave(): void {
  if (!prizeEndActive() || PRIZE_END.leaving || prizeEndSecs() > 0) return;
  PRIZE_END.leaving = true;
  quitPrizeRace();
}

/** Runs the countdown and the questions of a prize race, and one job. */
export function prizeTimer(): void {
  void prizeEndPoll();
  prizeEndLeave();
  workOnPrizeJobs();
}
