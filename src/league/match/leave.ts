/** The ways out of a league race, all of which lead to the league's week. */

import { peerAudioStopAll } from '../../audio/opponents';
import { resetRun } from '../../career/run/reset';
import { monoNow } from '../../core/clock';
import { MPL, MPR, newRace } from '../../drive/netRace';
import { _L, _T } from '../../i18n/text';
import { ligEndClearControls } from '../../multiplayer/race/controls';
import { forgetRoom } from '../../multiplayer/room/leave';
import { remSifirla } from '../../multiplayer/votes/rematch';
import { navReset } from '../../shell/navigation';
import { mpLbOpen } from '../boards/open';
import { ligEndQueue, workOnJobs } from '../settlement/work';
import { LIG5_MAC, league, MPLB } from '../state';
import { ligRaceNoticeSet } from '../texts';
import { currentEnd, endSeconds } from './end';
import { ligEndPoll } from './status';

export const AT_LIMIT = _T('Bugün bu rakiple lig sınırındasın — bu yarış puan getirmedi.');
const NOTICE_MS = 12_000;

/** Shows the league's week with a line that stays for so long. */
export function sayInLeague(text: string, ms: number): void {
  Object.assign(MPLB, { err: text, nextRefresh: monoNow() + ms });
}

/** Turns the league's boards to the week, and forgets the way back. */
export function goToWeek(): void {
  Object.assign(MPLB, { scope: 'week', rulesOpen: false, rulesPage: 0 });
  navReset('mplb');
}

function leaveForWeek(): void {
  Object.assign(MPR, newRace());
  ligEndClearControls();
  forgetRoom();
  remSifirla();
  MPL.entry = '';
  resetRun();
  peerAudioStopAll();
  league.LIGE = null;
  goToWeek();
  mpLbOpen();
}

/** Leaves a league race: at once while it is undecided, which gives it up, and otherwise once the countdown is over. */
export function ligEndLeave(): void {
  const end = currentEnd();
  if (!end || end.leaving || (end.kind !== 'race' && endSeconds(end) > 0)) return;
  ligRaceNoticeSet(end.reason || LIG5_MAC.reason);
  Object.assign(LIG5_MAC, { on: false, reason: '' });
  end.leaving = true;
  ligEndQueue(end, end.localTime);
  end.closed = true;
  leaveForWeek();
}

/** Ends a league match ("maç bitir") whose race was not judged here. */
export function ligMacBitir(): void {
  const { reason } = LIG5_MAC;
  ligRaceNoticeSet(reason);
  Object.assign(LIG5_MAC, { on: false, reason: '' });
  leaveForWeek();
  if (reason === 'pair_limit') sayInLeague(_L(AT_LIMIT), NOTICE_MS);
}

/** Runs the countdown and the questions of a league race, and one job. */
export function ligEndTick(): void {
  const end = currentEnd();
  if (!end) league.LIGE = null;
  else if (end.kind !== 'race' && endSeconds(end) === 0) ligEndLeave();
  else void ligEndPoll(end);
  workOnJobs();
}
