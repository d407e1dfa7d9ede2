import { wallNow } from '../../core/clock';
import { guard } from '../../core/guard';
import { type Job, workFor } from '../../core/job';
import { own } from '../../core/json';
import { ML } from '../../drive/loading';
import { decodedAhead } from '../../shell/decoded';
import { inSpareTime, whenIdle } from '../../shell/spareTime';
import { ACILIS_YUK, shell } from '../../shell/state';
import { CARS_PENDING } from '../../vehicle/carGates';
import { CARS } from '../../vehicle/cars';
import { logged } from '../compose';
import { canCompose, drawnPictures, rimPictures } from '../look';
import { carart, type Look, type PeerComposite } from '../state';
import { peerJob, peerLook } from './composePeer';
import { driveCarUnderWay, ISIT, PEER_JOBS, peerCarFix, readyPeer, touched } from './store';
import { baseFor, pcdIste } from './trafficPaint';

/** The least time between two compositions, between two of one uid, and after one that failed, ms. */
const PAUSE = { any: 700, sameUid: 600, failed: 3000 };
const LONGEST_IDLE_WAIT = 120;
/** How long a composition may work before it lets a frame through, ms; longest behind the launch's screens. */
const SLICE = { race: 4, menus: 7, covered: 25 };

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
  if (!pcdIste(uid, car, cfg) && takeTurn(uid, cfg))
    whenIdle(() => composeBetweenFrames(uid, car, cfg), LONGEST_IDLE_WAIT);
  return null;
}

function hasJustFailed(uid: string, cfg: string): boolean {
  const failure = PEER_BAD.get(uid);
  return failure?.cfg === cfg && within(wallNow(), failure.at, PAUSE.failed);
}

/** The uid of the last preview that was begun. */
let preview = '';

/** Gives up the preview under way, unless it is this one: the player has moved on. */
export function preferPreview(uid: string): void {
  if (preview !== uid) PEER_JOBS.delete(preview);
}

export const previewUnderWay = (): boolean => PEER_JOBS.has(preview);

/**
 * A car for a menu; null while it is not ready, so ask again. Previews are made between frames, one at a time, for
 * whoever asks first.
 */
export function previewOf(uid: string, car: string, cfg: string, changes?: Partial<Look>): PeerComposite | null {
  const ready = readyPeer(uid, car, cfg);
  if (ready) return touched(ready);
  if (previewUnderWay() || hasJustFailed(uid, cfg)) return null;
  if (!canCompose({ ...peerLook(uid, car, cfg), ...changes })) return null;
  preview = uid;
  composeBetweenFrames(uid, car, cfg, changes);
  return null;
}

/** The loading screen composes its cars itself. Begun here as well, they would be made twice. */
const isLoading = (uid: string): boolean =>
  ML.on && (ML.tasks.some((task) => task.uid === uid && !task.done) || ISIT.q.some((job) => job.uid === uid));

/** A car that is held back takes no turn: it would keep all cars asked for after it waiting. */
function takeTurn(uid: string, cfg: string): boolean {
  const now = wallNow();
  if (PEER_JOBS.has(uid) || driveCarUnderWay() || hasJustFailed(uid, cfg) || isLoading(uid)) return false;
  if (within(now, PEER_Q.get(uid), PAUSE.sameUid) || within(now, carart.PEER_LAST_T, PAUSE.any)) return false;
  PEER_Q.set(uid, now);
  carart.PEER_LAST_T = now;
  return true;
}

/** Starts to compose a car, a slice at a time; it will turn up in `PEER_COMP`. */
export function composeBetweenFrames(uid: string, car: string, cfg: string, changes?: Partial<Look>): void {
  if (PEER_JOBS.has(uid)) return;
  const job = peerJob(uid, car, cfg, changes);
  PEER_JOBS.set(uid, job);
  const look = own(CARS, car) && !baseFor(uid, car, cfg) ? { ...peerLook(uid, car, cfg), ...changes } : null;
  const pictures = look ? drawnPictures(look) : [];
  const rims = look ? rimPictures(look) : [];
  inSpareTime(() => {
    if (PEER_JOBS.get(uid) !== job) return false;
    // What is no longer asked for is let go, and would have to be decoded in a frame.
    const decoded = decodedAhead(pictures);
    // They are drawn a good while after the body.
    decodedAhead(rims);
    return !decoded || workOn(uid, cfg, job);
  }, 'soon');
}

function sliceNow(): number {
  if (ACILIS_YUK.on) return SLICE.covered;
  return shell.SCREEN === 'game' ? SLICE.race : SLICE.menus;
}

/** One slice of a composition; true while there is more. */
function workOn(uid: string, cfg: string, job: Job<PeerComposite | null>): boolean {
  carart.CMP_OUT++;
  const step = guard(() => logged(() => workFor(job, sliceNow())));
  carart.CMP_OUT--;
  if (step && !step.done) return true;
  PEER_JOBS.delete(uid);
  if (step?.value) PEER_BAD.delete(uid);
  else PEER_BAD.set(uid, { cfg, at: wallNow() });
  return false;
}
