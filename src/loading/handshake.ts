import { own } from '../core/json';
import { ML } from '../drive/loading';
import { MPL, type RaceStart, type RoomPlayer } from '../drive/netRace';
import { MP } from '../drive/racers';
import { mpIsHost } from '../drive/seats';
import { lookString } from '../garage/lookString';
import { vehicle } from '../vehicle/state';
import { mlMyDone } from './progress';
import { ML_MP_TIMEOUT, mlMinDur } from './timing';

// Before a room's race: the host asks everybody to load, and sends the start when all have answered.

/** The other people in the room. */
export const mlRealOthers = (): RoomPlayer[] =>
  MPL.players.filter(({ uid, bot }) => !bot && uid !== MP.you && uid !== 'ghost');

export const playersLoading = (): RoomPlayer[] => mlRealOthers().filter(({ uid }) => !own(ML.ok, uid));

/** The host holds a start back and asks everybody to prepare; the screen opens when that comes back from the server. */
export function mpPrepStart(start: RaceStart): void {
  if (ML.lig5) return;
  MPL.pendStart = MPL.pendStartBk = start;
  const { mode, dist, mp, seed, nt } = start;
  MP.send({ t: 'prep', mode: mode || 'drag', dist: dist || 0, mp: mp ?? -1, sd: seed, nt });
}

function hostStep(start: RaceStart, elapsed: number): void {
  const missing = playersLoading().length;
  const allReady = ML.sent && missing === 0;
  if (!allReady && elapsed < ML_MP_TIMEOUT) return;
  MPL.pendStart = null;
  // A duel can't do without the other; a bigger race starts without those who are late.
  const duelLost = missing === 1 && mlRealOthers().length === 1;
  MP.send(duelLost ? { t: 'prepx', why: 'timeout' } : { ...start, t: 'start' });
}

export function handshakeStep(elapsed: number): void {
  if (!ML.sent && elapsed >= mlMinDur() && mlMyDone()) {
    ML.sent = true;
    ML.ok[MP.you] = 1;
    MP.send({ t: 'prepok', c: vehicle.CAR, k: lookString() });
  }
  if (mpIsHost() && MPL.pendStart) hostStep(MPL.pendStart, elapsed);
}
