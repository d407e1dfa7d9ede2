/** The vote on the results: a rematch, or back to the lobby. One vote for the lobby takes everybody there. */

import { clamp } from '../../core/math';
import { MPL, MPR } from '../../drive/netRace';
import { mpName } from '../../drive/racerName';
import { GHOST, MP } from '../../drive/racers';
import { mpIsHost, mpRealPlayers, plyByUid } from '../../drive/seats';
import { TONE } from '../../drive/tone';
import { _L } from '../../i18n/text';
import { mpPrepStart } from '../../loading/handshake';
import { showMsg } from '../../vehicle/message';
import { anyMatch } from '../matches';
import { mpBackToLobby } from '../race/exit';
import { mpStartPayload } from '../race/payload';
import { MPT, REM, REM_BEKLE } from '../state';

type Vote = 'rem' | 'lobi';

/** Clears the votes. */
export function remSifirla(): void {
  Object.assign(REM, { oy: {}, t: 0, kilit: false, cikis: false });
}

/** Freezes who takes part: the real players at the start. */
export function remKatDondur(): void {
  REM.kat = mpRealPlayers().map(({ uid }) => uid);
}

/** Whose votes count: who was at the start and has not left. After a restart of the server some are still on their way. */
function remOylar(): string[] {
  if (GHOST.on) return [];
  return REM.kat.length ? REM.kat : [MP.you];
}

/** The votes for a rematch, out of all voters. */
export function remSayac(): string {
  const voters = remOylar();
  return `${voters.filter((uid) => REM.oy[uid] === 'rem').length}/${voters.length}`;
}

/** Tells the room how the player has voted. */
export function tellVote(): void {
  const vote = REM.oy[MP.you];
  if (vote) MP.send({ t: vote === 'rem' ? 'remreq' : 'remlobi' });
}

/** Casts the player's vote. */
export function remOyVer(vote: Vote): void {
  if (REM.cikis || REM.kilit || !MP.you || REM.oy[MP.you] === vote) return;
  REM.oy[MP.you] = vote;
  tellVote();
  remCoz();
}

/**
 * The host starts the agreed rematch, or the tournament's next leg. Whoever has nobody left to race, or whose host has
 * gone back to the room already, meets the others there.
 */
function mpRematchGo(voters: string[]): void {
  const withHost = voters.includes(MPL.host || MPL.players[0]?.uid);
  if (!withHost || voters.length + MPL.bots.length < 2) mpBackToLobby();
  else if (mpIsHost()) mpPrepStart(mpStartPayload(MPT.on && !MPT.done ? clamp(MPT.leg, 0, 2) : 0, 1));
}

/** Draws the conclusion from the votes, once the race is over. */
export function remCoz(): void {
  if (REM.cikis || !MPR.on || !MPR.over || GHOST.on || anyMatch('settles')) return;
  // Such a vote may come before the race is over, and would leave the others no time to see the results.
  const leaver = REM.t >= REM_BEKLE && Object.keys(REM.oy).find((uid) => REM.oy[uid] === 'lobi');
  if (leaver) {
    REM.cikis = true;
    const name = mpName(leaver);
    mpBackToLobby();
    if (leaver !== MP.you) showMsg(name + _L(' lobiye döndü — yarış kapandı'), TONE.warn, 2.4);
  } else if (!REM.kilit && MP.active && remOylar().every((uid) => REM.oy[uid] === 'rem' && plyByUid(uid))) {
    REM.kilit = true;
    mpRematchGo(remOylar());
  }
}
