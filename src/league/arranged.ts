/** How league matches and prize races step into the queue, the room and the race. */

import { ML } from '../drive/loading';
import { MPL, MPR } from '../drive/netRace';
import { MP } from '../drive/racers';
import { _L } from '../i18n/text';
import type { ArrangedMatch, Message } from '../multiplayer/matches';
import { navReset, onScreen } from '../shell/navigation';
import { INK } from '../shell/palette';
import { showMsg } from '../vehicle/message';
import { crewDismiss } from './crew/speech';
import { currentEnd, ligEndActive, ligEndEnter, ligEndHold } from './match/end';
import { ligEndCross, ligEndStart } from './match/finish';
import { ligEndLeave, ligMacBitir } from './match/leave';
import { LINK_LOST, mlLigExit } from './match/loading';
import { mlLigEvent, mlLigStarted } from './match/messages';
import { askSoon } from './match/status';
import { prizeCancel } from './prizes/cancel';
import { prizeEndActive, prizeEndApply, prizeEndCurrent, prizeEndEnter, prizeEndTick } from './prizes/end';
import { prizeEndLeave, prizeFinished, prizeStarted, quitPrizeRace } from './prizes/race';
import { leavePrizeRoom } from './prizes/room';
import { prizeEndQueue } from './prizes/settle';
import { PRIZE_AUTO_S } from './prizes/terms';
import { matchFound } from './search/confirm';
import { lig3SearchFailed, queued } from './search/search';
import { ligEndQueue } from './settlement/work';
import { CREW, LIG5_MAC, PRIZE, PRIZE_END } from './state';

/** Of a race that is settled elsewhere the room need not hear. */
const NOT_FOR_THE_ROOM = ['finish', 'remreq', 'remlobi'];

/** What the room says during a league race. */
function leagueRaceHears({ t, uid, rid, u }: Message): boolean {
  // Without a current end there is no league race to speak for, and the message is left unclaimed.
  const end = currentEnd();
  if (!end) return false;
  // A start for the race already under way is claimed here; one with another `rid` is passed on as
  // a new race.
  if (t === 'start') return rid === end.rid;
  if (t === 'finish' && uid === end.other && rid === end.rid) {
    // Once this is set, a later "leave" from the rival no longer brings up the notice that he has
    // gone.
    end.oppFin = true;
    if (u) MPR.oppFoul = true;
    askSoon(end);
  } else if (t === 'leave' && uid === end.other && rid === end.rid && !end.oppFin && MPR.fin === null && LIG5_MAC.on) {
    // Shown only while both are still racing: the rival has not finished and the player's own
    // `MPR.fin` is null. The "leave" itself is not claimed, so it still goes on to the room.
    showMsg(_L('RAKİP AYRILDI — YARIŞI BİTİR'), INK.orange, 5);
  }
  // This also claims finishes that failed the check above, such as one with another `rid`: they
  // change nothing here and do not reach the room.
  return NOT_FOR_THE_ROOM.some((word) => word === t);
}

export const leagueMatch: ArrangedMatch = {
  queued,
  matched(match) {
    // A match of another kind is refused before anything is touched; a missing `k` counts as
    // "std".
    if (match.k !== undefined && match.k !== 'std') return false;
    matchFound(match);
    return true;
  },
  queueLost: lig3SearchFailed,

  // The order matters: `leagueRaceHears` gets a message only if `mlLigEvent` has not claimed it.
  hears: (message) => mlLigEvent(message) || leagueRaceHears(message),
  started(start, message) {
    ligEndStart(start, message);
    mlLigStarted(message);
  },
  // Before there is an end, a lost link can only break off the loading; afterwards the result must
  // still be settled, so the race is queued and shown as pending unless already confirmed. False
  // means that the league had nothing at stake.
  linkLost() {
    const end = currentEnd();
    if (!end) {
      // Read before the exit, so that the answer tells what was going on when the link broke.
      const loading = ML.lig5 !== null;
      if (loading) mlLigExit(LINK_LOST);
      return loading;
    }
    end.netError = true;
    ligEndQueue(end, end.localTime);
    if (!end.confirmed) ligEndEnter(end, 'pending');
    return true;
  },

  step() {
    // The finish line comes first, so that a crossing in this step already counts when
    // `ligEndHold` answers.
    ligEndCross();
    return ligEndHold();
  },
  judgesFinish: ligEndActive,
  settles: ligEndActive,
  leaves() {
    // The end takes precedence over the running match, since `LIG5_MAC.on` may still be set when
    // the end is active.
    if (ligEndActive()) ligEndLeave();
    else if (LIG5_MAC.on) ligMacBitir();
    else return false;
    return true;
  },
  roomLeft: () => Object.assign(LIG5_MAC, { on: false, reason: '' }),
  followsRival: () => ligEndActive() && currentEnd()?.kind !== 'loss',
};

const isPrizeRace = (): boolean => MPR.on && MPR.prize;

/** An entry that has not led to a race is given back. */
function dropEntry(): void {
  // A crew speaking elsewhere, such as on the menu, is left alone.
  if (CREW.where === 'room') crewDismiss();
  if (PRIZE.active) void prizeCancel();
}

export const prizeRace: ArrangedMatch = {
  // Restarts the countdown to the race and wipes the old message, but only for a player with an
  // active entry.
  matched() {
    if (!PRIZE.active) return false;
    Object.assign(PRIZE, { autoT: PRIZE_AUTO_S, aloneT: 0, msg: '' });
    // From the market or the car shop he would not see that the race is about to start.
    if (!onScreen('game')) navReset('mplobby');
    // False even after these preparations: the prize race readies its own state and leaves the
    // match itself to be handled as usual.
    return false;
  },
  queueLost() {
    if (!PRIZE.active) return;
    // The reason is set before the cancelling, which runs on without being awaited.
    PRIZE.err = _L('Kuyruğa girilemedi — bedel iade ediliyor.');
    void prizeCancel();
  },

  hears({ t, uid, rid }) {
    if (t === 'kicked' && PRIZE.active) {
      leavePrizeRoom();
      // Written after leaving the room, so that this reason is what remains.
      MPL.err = _L('Rakip bağlanamadı — maç iptal edildi.');
      return true;
    }
    if (!prizeEndCurrent()) return false;
    if (t === 'start') return rid === PRIZE_END.rid;
    if (t === 'finish' && uid !== MP.you && rid === PRIZE_END.rid) {
      // Minus infinity makes the time since the last poll infinite, so whatever interval is
      // compared with it has already passed.
      Object.assign(PRIZE_END, { oppFin: true, lastPoll: Number.NEGATIVE_INFINITY });
    }
    return NOT_FOR_THE_ROOM.some((word) => word === t);
  },
  started(start, message) {
    if (start.prize) prizeStarted(message);
  },
  linkLost() {
    if (!prizeEndCurrent()) return false;
    prizeEndQueue();
    // A final result stays on show; only an undecided one turns to pending.
    if (!PRIZE_END.final) prizeEndEnter('pending');
    return true;
  },

  step(dt) {
    // Stops at zero: with 0.01 s left, a step of 0.016 s gives 0, not a negative time.
    PRIZE.confirmT = Math.max(0, PRIZE.confirmT - dt);
    prizeEndTick();
    return prizeEndActive();
  },
  finished() {
    if (isPrizeRace()) prizeFinished();
  },
  settles: isPrizeRace,
  paid: prizeEndApply,
  leaves() {
    if (!isPrizeRace()) return false;
    // With the end active the race is over for the player and he merely leaves it; before that,
    // leaving means quitting the race.
    if (prizeEndActive()) prizeEndLeave();
    else quitPrizeRace();
    return true;
  },
  roomLeft: dropEntry,
  entryLost: dropEntry,
  // After a loss the rival is no longer followed; any other kind, including one not yet decided,
  // keeps him in view.
  followsRival: () => isPrizeRace() && PRIZE_END.kind !== 'loss',
};
