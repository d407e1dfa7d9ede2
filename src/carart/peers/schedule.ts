import { wallNow } from '../../core/clock';
import { guard } from '../../core/guard';
import { CARS_PENDING } from '../../vehicle/carGates';
import { logged } from '../compose';
import { type Job, workFor } from '../pixels/job';
import { carart, type Look, type PeerComposite } from '../state';
import { peerJob } from './composePeer';
import { PEER_JOBS, peerCarFix, readyPeer, touched } from './store';
import { pcdIste } from './trafficPaint';

/** The least time between two compositions, between two of one uid, and after one that failed, ms. */
const PAUSE = { any: 700, sameUid: 600, failed: 3000 };
const LONGEST_IDLE_WAIT = 120;
/** How long a composition may work before it lets a frame through, ms. */
const SLICE = 4;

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
  if (!pcdIste(uid, car, cfg) && takeTurn(uid, cfg)) whenIdle(() => composeBetweenFrames(uid, car, cfg));
  return null;
}

/** A car that is held back takes no turn: it would keep all cars asked for after it waiting. */
function takeTurn(uid: string, cfg: string): boolean {
  const now = wallNow();
  const failure = PEER_BAD.get(uid);
  if (PEER_JOBS.has(uid)) return false;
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

/** Starts to compose a car, a slice at a time; it will turn up in `PEER_COMP`. */
export function composeBetweenFrames(uid: string, car: string, cfg: string, changes?: Partial<Look>): void {
  if (PEER_JOBS.has(uid)) return;
  const job = peerJob(uid, car, cfg, changes);
  PEER_JOBS.set(uid, job);
  workOn(uid, cfg, job);
}

function workOn(uid: string, cfg: string, job: Job<PeerComposite | null>): void {
  if (PEER_JOBS.get(uid) !== job) return;
  carart.CMP_OUT++;
  const step = guard(() => logged(() => workFor(job, SLICE)));
  carart.CMP_OUT--;
  if (step && !step.done) {
    setTimeout(() => workOn(uid, cfg, job), 0);
    return;
  }
  PEER_JOBS.delete(uid);
  if (step?.value) PEER_BAD.delete(uid);
  else PEER_BAD.set(uid, { cfg, at: wallNow() });
}
