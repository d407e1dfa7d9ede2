/** The start of a room's race: by the host, or by itself once everybody is ready. */

import { dragBeep } from '../../audio/sfx/chimes';
import { monoNow } from '../../core/clock';
import { clamp } from '../../core/math';
import { MPL } from '../../drive/netRace';
import { MP } from '../../drive/racers';
import { mpIsHost, mpRealPlayers } from '../../drive/seats';
import { mpPrepStart } from '../../loading/handshake';
import { lig3RoomAuto } from '../../multiplayer/matches';
import { mpStartPayload } from '../../multiplayer/race/payload';
import { plyZqr, roomZqrLim } from '../../multiplayer/ratingLimit';
import { MPT, MPV, OVERW } from '../../multiplayer/state';
import { inPrizeRoom, mpFixAdSuruyor, roomIsQuiet } from './quiet';
import { RSTART } from './state';

const MPAS_SEC = 5;

/** The countdown: when it began (monotonic ms), for which room, whether it has started the race, and its last number. */
const MPAS = { t0: null as number | null, sig: '', fired: false, lastN: 0 };

export const autoStartRuns = (): boolean => MPAS.t0 !== null;

/** The tournament's leg that comes next. */
export const nextLeg = (): number => (MPT.on && !MPT.done ? clamp(MPT.leg, 0, 2) : 0);

/** Has everybody load, and then starts the race. */
export function mpHostStart(): void {
  const leg = nextLeg();
  mpPrepStart(mpStartPayload(leg, leg > 0 ? 1 : 0));
  MPL.err = '';
}

/** An open room starts by itself as soon as all guests are ready, and nothing stands in the way. */
export function mpAutoStartOk(): boolean {
  if (!roomIsQuiet() || !MPL.lastCode || MPL.lastPw || inPrizeRoom() || lig3RoomAuto()) return false;
  if (RSTART.on || OVERW.on || MPV.on || mpFixAdSuruyor()) return false;
  const players = mpRealPlayers();
  return (
    players.length > 1 &&
    players.every((player) => plyZqr(player) <= roomZqrLim()) &&
    players.every(({ uid, rdy }) => rdy || uid === MP.you)
  );
}

/** What the countdown rests on; it begins anew when any of this changes. */
const mpAutoStartSig = (): string =>
  `${roomZqrLim()}|${mpRealPlayers().map((player) => `${player.uid}:${player.rdy ? 1 : 0}:${plyZqr(player)}`)}`;

/** The countdown's step while the room is on show. The whole seconds left, or 0 when there is none. */
export function mpAutoStartTick(): number {
  if (!mpAutoStartOk()) {
    Object.assign(MPAS, { t0: null, sig: '', fired: false, lastN: 0 });
    return 0;
  }
  const sig = mpAutoStartSig();
  if (MPAS.t0 === null || MPAS.sig !== sig) Object.assign(MPAS, { t0: monoNow(), sig, fired: false, lastN: 0 });
  const left = MPAS_SEC - (monoNow() - (MPAS.t0 ?? 0)) / 1000;
  if (left <= 0) {
    if (!MPAS.fired && mpIsHost()) {
      MPAS.fired = true;
      mpHostStart();
    }
    return 0;
  }
  const seconds = Math.ceil(left);
  if (seconds !== MPAS.lastN) {
    MPAS.lastN = seconds;
    dragBeep();
  }
  return seconds;
}
