/** A league match while it loads: its beginning, what it waits for, and the ways out of it before the race. */

import { compReady } from '../../carart/look';
import { ISIT } from '../../carart/peers/store';
import { monoNow } from '../../core/clock';
import type { Unchecked } from '../../core/json';
import { type LeagueLoad, ML } from '../../drive/loading';
import { MPL, MPR, newRace } from '../../drive/netRace';
import { GHOST, MP } from '../../drive/racers';
import { mpIsHost } from '../../drive/seats';
import { _L, _T } from '../../i18n/text';
import { mlBegin, mlEnd } from '../../loading/flow';
import { mlMyDone } from '../../loading/progress';
import { mpBotClear } from '../../multiplayer/bots/roster';
import { playersFrom } from '../../multiplayer/messages/roster';
import { mpSeriesReset } from '../../multiplayer/race/series';
import { mpVoteReset } from '../../multiplayer/votes/limit';
import { remSifirla } from '../../multiplayer/votes/rematch';
import type { FoundMatch } from '../../rules/wire/leagues';
import { imgOk } from '../../shell/images';
import { onScreen } from '../../shell/navigation';
import { CARS } from '../../vehicle/cars';
import { vehicle } from '../../vehicle/state';
import { lig3Find } from '../search/search';
import { LIG_ONAY, LIG3Q, LIG5_MAC } from '../state';
import { ligDistanceRead } from '../texts';
import { goToWeek, sayInLeague } from './leave';

/** How long the match waits for the server's terms, from then on for the race, and for an answer to a cancel, ms. */
const TERMS_WAIT_MS = 35_000;
export const RACE_WAIT_MS = 45_000;
const CANCEL_WAIT_MS = 8000;
/** The terms are shown for at least so long. */
const SHOWN_MS = 7000;
/** How long the reason stays on the league's screen, and after which pause the next search begins, ms. */
const REASON_MS = 15_000;
const NEXT_SEARCH_MS = 700;

export const GAME_TOO_OLD = _T('Lig yarışı için oyunu güncelle.');
export const LINK_LOST = _T('Yarış bağlantısı kesildi.');

/** Begins to load the match that the player has just accepted. */
export function mlLigBegin(match: Partial<Unchecked<FoundMatch>>): void {
  Object.assign(LIG5_MAC, { on: true, reason: '' });
  mlEnd();
  Object.assign(MPR, newRace());
  GHOST.on = false;
  mpBotClear();
  Object.assign(MPL, { players: playersFrom(match.players), pendStart: null, pendStartBk: null, invAfter: false });
  mpVoteReset();
  remSifirla();
  mpSeriesReset();
  ligDistanceRead(match);
  goToWeek();
  ML.lig5 = {
    step: mlLigTick,
    code: String(match.code),
    prep: null,
    shownAt: 0,
    assets: new Set(),
    readySent: false,
    startSent: false,
    cancel: false,
    cancelAt: 0,
    deadline: monoNow() + TERMS_WAIT_MS,
  };
  mlBegin('mp');
}

/** Tells the server that the match is off; before there are terms it has no number yet. */
export function sayCancelled(match: LeagueLoad): void {
  MP.send({ t: 'prepx', ...(match.prep && { prepId: match.prep.prepId }) });
}

/** Cancels the match. It ends once the server has agreed, or has kept silent for too long. */
export function mlLigCancel(): void {
  const match = ML.lig5;
  if (!match || match.cancel) return;
  Object.assign(match, { cancel: true, cancelAt: monoNow() });
  MPL.pendStart = null;
  sayCancelled(match);
}

function searchOn(): void {
  if (!LIG3Q.on && !LIG_ONAY.on && onScreen('mplb') && !MP.active) lig3Find();
}

/** Gives the match up, and says why on the league's screen. Who has been let down searches on. */
export function mlLigExit(why: string): void {
  Object.assign(LIG5_MAC, { on: false, reason: '' });
  const match = ML.lig5;
  if (!match) return;
  ML.lig5 = null;
  mlEnd();
  MP.leave();
  Object.assign(MPL, { pendStart: null, pendStartBk: null, lastCode: '', lastPw: '' });
  Object.assign(MPL, { players: [], host: '', invAfter: false });
  goToWeek();
  // A game that is too old would be let down again at once.
  const letDown = LIG_ONAY.kabulEtti && !match.startSent && !match.cancel && why !== GAME_TOO_OLD;
  LIG_ONAY.kabulEtti = false;
  sayInLeague(letDown ? _L('Rakip katılmadı — arama sürüyor.') : _L(why), REASON_MS);
  if (letDown) setTimeout(searchOn, NEXT_SEARCH_MS);
}

/** Whether the rival's car can't be composed: nobody works on it any longer. */
const rivalFailed = (): boolean => ML.tasks.some(({ uid, done }) => !done && !ISIT.q.has(uid));

const ownCarLoaded = (): boolean => imgOk(CARS[vehicle.CAR].base) && compReady();

function reportReady(match: LeagueLoad, prepId: string): void {
  const shown = match.shownAt > 0 && monoNow() - match.shownAt >= SHOWN_MS;
  if (match.cancel || match.readySent) return;
  if (shown && match.assets.size === 2 && ownCarLoaded() && mlMyDone()) {
    match.readySent = true;
    MP.send({ t: 'prepok', prepId, phase: 'ready' });
  }
}

function askForStart(match: LeagueLoad, { prepId, racers }: { prepId: string; racers: { uid: string }[] }): void {
  if (match.cancel || match.startSent || !mpIsHost() || !racers.every(({ uid }) => ML.ok[uid])) return;
  match.startSent = true;
  MPL.pendStart = null;
  MP.send({ t: 'start', rid: prepId });
}

function mlLigTick(): void {
  const match = ML.lig5;
  if (!match) return;
  if (document.hidden) {
    mlLigCancel();
    return;
  }
  const now = monoNow();
  if (match.cancel) {
    if (now - match.cancelAt >= CANCEL_WAIT_MS) mlLigExit(LINK_LOST);
  } else if (now > match.deadline || (match.prep && rivalFailed())) {
    mlLigCancel();
  } else if (match.prep) {
    reportReady(match, match.prep.prepId);
    askForStart(match, match.prep);
  }
}
