import { wallNow } from '../../core/clock';
import { guard } from '../../core/guard';
import { CARS_PENDING } from '../../shell/carGates';
import { carart, type PeerComposite } from '../state';
import { composePeerCar } from './composePeer';
import { peerCarFix, readyPeer, touched } from './store';
import { pcdIste } from './trafficPaint';

/** The least time between two compositions, between two of one uid, and after one that failed, ms. */
const PAUSE = { any: 700, sameUid: 600, failed: 3000 };
const LONGEST_IDLE_WAIT = 120;

/** By uid: when its last composition was scheduled, and when and with which look string it last failed. */
const PEER_Q = new Map<string, number>();
const PEER_BAD = new Map<string, { cfg: string; at: number }>();

/** Whether a pause that began at `since` still lasts. A clock that was set back ends it. */
const within = (now: number, since: number | undefined, pause: number): boolean =>
  since !== undefined && now >= since && now - since < pause;

/** Another car's picture if it is ready. Otherwise null, and it will be made between frames. */
export function peerGet(uid: string, car: string, cfg: string): PeerComposite | null {
  if (CARS_PENDING[car]) return peerGet(uid, ...peerCarFix(car, cfg));
  const ready = readyPeer(uid, car, cfg);
  if (ready) return touched(ready);
  if (!pcdIste(uid, car, cfg) && takeTurn(uid, cfg)) whenIdle(() => composeOutsideFrame(uid, car, cfg));
  return null;
}

/** A car that is held back takes no turn: it would keep all cars asked for after it waiting. */
function takeTurn(uid: string, cfg: string): boolean {
  const now = wallNow();
  const failure = PEER_BAD.get(uid);
  if (failure?.cfg === cfg && within(now, failure.at, PAUSE.failed)) return false;
  if (within(now, PEER_Q.get(uid), PAUSE.sameUid) || within(now, carart.PEER_LAST_T, PAUSE.any)) return false;
  PEER_Q.set(uid, now);
  carart.PEER_LAST_T = now;
  return true;
}

function whenIdle(task: () => void): void {
  if (typeof requestIdleCallback === 'function') requestIdleCallback(task, { timeout: LONGEST_IDLE_WAIT });
  else setTimeout(task, 0);
}

function composeOutsideFrame(uid: string, car: string, cfg: string): void {
  carart.CMP_OUT++;
  if (guard(composePeerCar, uid, car, cfg)) PEER_BAD.delete(uid);
  else PEER_BAD.set(uid, { cfg, at: wallNow() });
  carart.CMP_OUT--;
}
