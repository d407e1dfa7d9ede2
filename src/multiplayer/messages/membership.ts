/** Who comes, stays and goes. */

import { monoNow } from '../../core/clock';
import { finite, own, textOf, wholeFrom } from '../../core/json';
import { clamp } from '../../core/math';
import { ML } from '../../drive/loading';
import { MPL, MPR } from '../../drive/netRace';
import { GHOST, MP } from '../../drive/racers';
import { mpIsHost, plyByUid } from '../../drive/seats';
import { _L, _T } from '../../i18n/text';
import { mpPrepStart } from '../../loading/handshake';
import { NO_RATING_LIMIT } from '../../rules/rating';
import { go, onScreen } from '../../shell/navigation';
import { myZQR, zqrLimStr } from '../../vehicle/rating';
import { removeBotsFromGuests, seatBots } from '../bots/roster';
import { inviteFriends } from '../hooks';
import { mpCfgSend } from '../hostSettings';
import { anyMatch, type Heard } from '../matches';
import { mpBackToLobby } from '../race/exit';
import { mpSeriesReset } from '../race/series';
import { mpRetDuyur } from '../refusal';
import { LIG3ROOM, MPS, REM } from '../state';
import { mpVoteReset } from '../votes/limit';
import { mpHerkesHazir } from '../votes/readiness';
import { tellVote } from '../votes/rematch';
import { playerFrom, playersFrom } from './roster';

const KICKED = _T('Oda sahibi seni odadan çıkardı.');
const LONGEST_KICK_WAIT = 900;

const KICK_REFUSALS = {
  lig: _T('Lig ve eşleşme odalarında oyuncu çıkarılamaz.'),
  yok: _T('Bu oyuncu artık odada değil.'),
};

/** In a match that is loading or being settled the room stays out of sight. */
const mayShowRoom = (): boolean =>
  !ML.lig5 && !anyMatch('settles') && onScreen('menu', 'mplobby', 'friends', 'mplb', 'ghost', 'mpcard');

/** The host's word to load may have gone down with the line. Whoever enters anew has said none. */
function repeatStart(isBack: boolean): void {
  if (!MPL.pendStart || ML.on) return;
  if (isBack && mpIsHost()) mpPrepStart(MPL.pendStart);
  else MPL.pendStart = null;
}

export function hello({ players, rn, mt, autoUntil, serverNow }: Heard<'hello'>): void {
  // The opponent has been found whom he was waiting for; a recorded run can be raced at any time.
  if (GHOST.on) mpBackToLobby();
  const untilStart = Math.max(0, finite(autoUntil) - finite(serverNow));
  Object.assign(LIG3ROOM, { code: MP.code, until: monoNow() + untilStart });
  mpVoteReset();
  const seated = playersFrom(players);
  Object.assign(MPL, { players: seated, err: '', roomName: textOf(rn), maxTier: finite(mt) || NO_RATING_LIMIT });
  const isBack = onScreen('mproom');
  if (mayShowRoom()) go('mproom');
  if (MPL.invAfter) {
    MPL.invAfter = false;
    inviteFriends();
  }
  if (MPS.room && MPS.room !== MP.code) mpSeriesReset();
  if (seated.length > 1) removeBotsFromGuests();
  seatBots();
  mpCfgSend();
  repeatStart(isBack);
  // He looks at the results of a race, and may have voted while the link was down.
  if (MPR.over) tellVote();
}

export function join(message: Heard<'join'>): void {
  const player = playerFrom(message);
  if (!player) return;
  if (!plyByUid(player.uid)) MPL.players.push(player);
  if (player.uid === MP.you) return;
  removeBotsFromGuests();
  // The newcomer has not seen the host's settings, and is not ready.
  mpCfgSend();
  mpHerkesHazir();
}

function leaveVote(from: string): void {
  REM.kat = REM.kat.filter((uid) => uid !== from);
}

/** Whoever leaves a race never returns to it, even if he stays in the room. */
export function leave({ rid }: Heard<'leave'>, from: string): void {
  if (MPR.on && (rid === undefined || rid === MPR.rid)) {
    MPR.gone[from] = true;
    leaveVote(from);
    if (MPR.prize && from !== MP.you) MPR.oppGone = true;
  }
  MPL.players = MPL.players.filter(({ uid }) => uid !== from);
}

export const refusals = {
  full: () => mpRetDuyur(_L('Oda dolu — en fazla 4 oyuncu katılabilir.')),
  noroom: () => mpRetDuyur(_L('Böyle bir oda yok — kodu kontrol et.')),
  badpass: () => mpRetDuyur(_L('ŞİFRE YANLIŞ — tekrar dene.')),
  badtier: ({ you, mt }: Heard<'badtier'>) =>
    mpRetDuyur(
      _L('Araç değiştir: ZQR {you}, oda sınırından ({max}) yüksek.')
        .replace('{you}', String(finite(you, myZQR())))
        .replace('{max}', zqrLimStr(finite(mt, NO_RATING_LIMIT))),
    ),
};

/** The host has sent the player out, or has done so before and he is not let in again. */
export function kicked(): void {
  MP.kasitli = true;
  MPL.lastCode = '';
  if (!MP.active) {
    mpRetDuyur(_L(KICKED));
    return;
  }
  MPL.err = _L(KICKED);
  if (onScreen('mproom')) go('mplobby');
}

export function kickRed({ sebep, kalanSn }: Heard<'kickRed'>): void {
  const reason = own(KICK_REFUSALS, sebep) ?? _T('Oyuncuyu yalnız oda sahibi çıkarabilir.');
  MPL.err =
    sebep === 'yaris'
      ? _L('Yarış sürerken veya hemen sonrasında oyuncu çıkarılamaz. Kalan sn: ') +
        clamp(Math.ceil(finite(kalanSn)), 1, LONGEST_KICK_WAIT)
      : _L(reason);
}

/** A player's new rating. */
export function pd({ pd: rating }: Heard<'pd'>, from: string): void {
  const player = plyByUid(from);
  if (player) player.pd = wholeFrom(rating);
}

/** A player's car, and what he is doing. */
export function oda({ car, st }: Heard<'oda'>, from: string): void {
  const player = plyByUid(from);
  if (player) Object.assign(player, { car: textOf(car), st: textOf(st) });
  // Only the room tells this. A racer who is back there does not see the results, and can't vote on them.
  if (MPR.green) leaveVote(from);
}
