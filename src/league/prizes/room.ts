/** The room of a prize race: two players, and a countdown that starts the race by itself. */

import { randomBelow } from '../../core/random';
import { MPL, MPR } from '../../drive/netRace';
import { MP } from '../../drive/racers';
import { mpIsHost } from '../../drive/seats';
import { _L } from '../../i18n/text';
import { AG3D, AG3D_KOD0, ag3dOnYukleBir } from '../../maps/network';
import { lig3RoomAuto } from '../../multiplayer/matches';
import { mpRid } from '../../multiplayer/race/payload';
import { mpRoomLeave } from '../../multiplayer/room/leave';
import { crewDismiss } from '../crew/speech';
import { OLD_LEAGUE_DIST } from '../match/finish';
import { PRIZE } from '../state';
import { prizeCancel } from './cancel';
import { PRIZE_ALONE_S, PRIZE_AUTO_S, PRIZE_DIST } from './terms';

const SEEDS = 1e9;
const START_AGAIN_S = 5;
/** Japan by night. */
const ROAD = { mp: AG3D_KOD0 + AG3D.indexOf('jp3d'), nt: 1 } as const;

/** The length of the race that the room would start, m. */
export const prizeRoomDist = (): number => (lig3RoomAuto() ? OLD_LEAGUE_DIST : PRIZE_DIST);

function sendStart(): void {
  MP.send({
    ...{ t: 'start', dist: prizeRoomDist(), seed: randomBelow(SEEDS), rid: mpRid(), rem: 0, prize: 1 },
    ...{ ...ROAD, wx: 0, tf: 1, ln: 1, jp: 0, lns: 3 },
  });
}

/** Leaves the room for the lobby, and gives the entry back. */
export function leavePrizeRoom(): void {
  void prizeCancel();
  crewDismiss();
  mpRoomLeave();
}

/** A frame of the room. */
export function prizeRoomTick(dt: number): void {
  if (!PRIZE.active || !MP.active || MPR.on) return;
  if (MPL.players.length < 2) {
    PRIZE.autoT = PRIZE_AUTO_S;
    PRIZE.aloneT += dt;
    if (PRIZE.aloneT <= PRIZE_ALONE_S) return;
    leavePrizeRoom();
    PRIZE.msg = _L('Rakip gelmedi — bedel iade ediliyor…');
    return;
  }
  ag3dOnYukleBir(`prize:${MP.code}`, ROAD.mp, 0, ROAD.nt);
  PRIZE.aloneT = 0;
  PRIZE.autoT -= dt;
  if (PRIZE.autoT > 0 || !mpIsHost()) return;
  // A start that gets lost is sent again.
  PRIZE.autoT = START_AGAIN_S;
  sendStart();
}
