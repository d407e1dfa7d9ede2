import { monoNow, wallNow } from '../../core/clock';
import { report } from '../../core/guard';
import type { Job } from '../../core/job';
import { ML } from '../../drive/loading';
import { CARS_PENDING } from '../../vehicle/carGates';
import { canCompose } from '../look';
import { carart, type Look, type PeerComposite } from '../state';
import { peerAhead, peerLook } from './composePeer';
import { driveCarUnderWay, ISIT, isDriving, PEER_JOBS, peerCarFix, readyPeer, touched } from './store';
import { pcdIste } from './trafficPaint';

/** The least time between two compositions, between two of one uid, and after one that failed, ms. */
const PAUSE = { any: 700, sameUid: 600, failed: 3000 };
/** A screen asks for its previews in every frame. One that has not been asked for so long is given up for another, ms. */
const FORSAKEN_MS = 250;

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
  if (!pcdIste(uid, car, cfg) && takeTurn(uid, cfg)) composeBetweenFrames(uid, car, cfg);
  return null;
}

function hasJustFailed(uid: string, cfg: string): boolean {
  const failure = PEER_BAD.get(uid);
  return failure?.cfg === cfg && within(wallNow(), failure.at, PAUSE.failed);
}

/** The last preview that was begun, and when it was last asked for, monotonic ms. */
const preview = { uid: '', asked: 0 };

export const previewUnderWay = (): boolean => PEER_JOBS.has(preview.uid);

/** Whether the preview under way keeps its place: it is still asked for, and by nobody who `goesFirst`. */
const keepsPlace = (goesFirst: boolean): boolean =>
  previewUnderWay() && !goesFirst && monoNow() - preview.asked < FORSAKEN_MS;

/**
 * A car for a menu; null while it is not ready, so ask again. Previews are made between frames, one at a time, for
 * whoever asks first, or is what the player looks at and `goesFirst`.
 */
export function previewOf(
  uid: string,
  car: string,
  cfg: string,
  changes?: Partial<Look>,
  goesFirst = false,
): PeerComposite | null {
  const ready = readyPeer(uid, car, cfg);
  if (ready) return touched(ready);
  if (PEER_JOBS.has(uid)) {
    preview.asked = monoNow();
    PEER_JOBS.hurry(uid);
    return null;
  }
  if (keepsPlace(goesFirst) || hasJustFailed(uid, cfg)) return null;
  if (!canCompose({ ...peerLook(uid, car, cfg), ...changes })) return null;
  PEER_JOBS.cancel(preview.uid);
  Object.assign(preview, { uid, asked: monoNow() });
  composeBetweenFrames(uid, car, cfg, changes);
  return null;
}

/** Before a race drives off, its cars are composed ahead. Begun here as well, they would be made twice. */
const isLoading = (uid: string): boolean => (ML.on || !isDriving()) && ISIT.q.has(uid);

/** A car that is held back takes no turn: it would keep all cars asked for after it waiting. */
function takeTurn(uid: string, cfg: string): boolean {
  const now = wallNow();
  if (PEER_JOBS.has(uid) || driveCarUnderWay() || hasJustFailed(uid, cfg) || isLoading(uid)) return false;
  if (within(now, PEER_Q.get(uid), PAUSE.sameUid) || within(now, carart.PEER_LAST_T, PAUSE.any)) return false;
  PEER_Q.set(uid, now);
  carart.PEER_LAST_T = now;
  return true;
}

/** Has a car composed; it will turn up in `PEER_COMP`. */
export function composeBetweenFrames(uid: string, car: string, cfg: string, changes?: Partial<Look>): void {
  if (!PEER_JOBS.has(uid)) PEER_JOBS.add(uid, compose(uid, car, cfg, changes));
}

function* compose(uid: string, car: string, cfg: string, changes?: Partial<Look>): Job {
  let peer: PeerComposite | null = null;
  try {
    peer = yield* peerAhead(uid, car, cfg, changes);
  } catch (error) {
    report(error);
  }
  if (peer) PEER_BAD.delete(uid);
  else PEER_BAD.set(uid, { cfg, at: wallNow() });
}
