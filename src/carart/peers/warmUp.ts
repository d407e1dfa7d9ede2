// Warming ("ısıt") the cars of a run: a slice of a composition or one car's sprites a frame, while nobody would notice a stall.

import { monoNow, wallNow } from '../../core/clock';
import { guard } from '../../core/guard';
import { own } from '../../core/json';
import { LNS } from '../../drive/lanes';
import { activeLevel, career } from '../../drive/level';
import { hasJustOpened, ML } from '../../drive/loading';
import { modeHas } from '../../drive/mode';
import { MPL } from '../../drive/netRace';
import { waitingForGreen } from '../../drive/standing';
import { trfPos } from '../../drive/traffic';
import { plS } from '../../shell/diagnostics';
import { img, imgOk } from '../../shell/images';
import { mayWorkAhead, workedAhead } from '../../shell/spareTime';
import { shell } from '../../shell/state';
import { gpuIsit } from '../../shell/surface';
import { CARS } from '../../vehicle/cars';
import { TRF_CANLI } from '../../vehicle/paints.data';
import { S } from '../../vehicle/state';
import { compReady } from '../look';
import { peerSprites } from '../sprites';
import { PEER_COMP, type PeerComposite } from '../state';
import { composeOnward, decodedFor, peerLook } from './composePeer';
import { rearmIdleBaking } from './idleBaking';
import { laneSpriteScale } from './laneScale';
import { peerGet } from './schedule';
import { ISIT, peerCarFix, readyPeer, type WarmUpJob } from './store';
import { trafficWidth } from './trafficPaint';
import { pictureKeys, TRAFFIC_CARS, trafficLook, trafficUid, trafficVariants } from './trafficVariants';

const MOST_TRIES = 3;
const MOST_WAITS = 900;
/** A car's sprites for all lanes take a slow device longer than one frame has to spare, ms. */
const LANES_MS = 8;
/** Slower than this counts as standing, m/s. */
const STANDING = 0.5;
/** While driving, traffic this far ahead (m) is looked at this often (ms). */
const LOOK_AHEAD = 600;
const LOOK_EVERY = 250;

/** Forgets the cars that wait to be warmed up for a race. */
export function isitSifirla(): void {
  ISIT.q.length = 0;
  ISIT.n = ISIT.ms = 0;
  rearmIdleBaking();
}

/** Queues a car, once. `first` puts or moves it to the front. */
export function isitEkle(uid: string, askedCar: string, askedCfg: string, trf = false, first = false): void {
  const [car, cfg] = peerCarFix(askedCar, askedCfg);
  if (!uid || !own(CARS, car)) return;
  const queued = ISIT.q.find((job) => job.uid === uid && job.car === car && job.cfg === cfg);
  if (queued && !first) return;
  if (queued) remove(queued);
  const job = queued ?? { uid, car, cfg, trf, dene: 0, bek: 0 };
  if (first) ISIT.q.unshift(job);
  else ISIT.q.push(job);
}

function remove(job: WarmUpJob): void {
  ISIT.q.splice(ISIT.q.indexOf(job), 1);
}

/** Has a traffic car's picture prepared before the race. */
export function isitTrf(car: string, paint: number, first = false): void {
  const kept = PEER_COMP.get(trafficUid(car, paint));
  // The window has grown since.
  if (kept && kept.cv.width < trafficWidth(car)) kept.key = null;
  isitEkle(trafficUid(car, paint), car, trafficLook(paint), true, first);
}

/** Queues the traffic that a single-player (`sp`) or multiplayer run may meet. */
export function isitPlan(mode: string): void {
  if (mode !== 'sp') {
    const cars = TRAFFIC_CARS.slice(0, MPL.pendStartBk?.mode === 'sokak' ? 4 : 2);
    for (const paint of TRF_CANLI) for (const car of cars) isitTrf(car, paint);
  } else if (!modeHas('ownCast') && LNS.on && (!career.LEVEL || activeLevel()?.traf)) {
    for (const [car, paint] of trafficVariants()) isitTrf(car, paint);
  }
}

/** Moves a multiplayer race's real traffic to the front, nearest first. */
export function isitMpTrf(): void {
  const farthestFirst = LNS.trf.filter((entry) => !entry.msn && !entry.msn3).sort((a, b) => b.d0 - a.d0);
  for (const { car, paint } of farthestFirst) isitTrf(own(CARS, car) ? car : 'hatch', paint, true);
}

const lanesKnown = (): boolean => shell.SCREEN === 'game' && LNS.on;
const picturesIn = ({ uid, car, cfg }: WarmUpJob): boolean =>
  compReady(peerLook(uid, car, cfg)) && imgOk(CARS[car].base);

/** Whether any job could make progress; the loading screen waits for no other. */
export function isitBekleyen(): boolean {
  return ISIT.q.some(
    (job) => own(CARS, job.car) && (readyPeer(job.uid, job.car, job.cfg) ? lanesKnown() : picturesIn(job)),
  );
}

/** One step ("adım") of the first job that can take one. True when there was such a job. */
export function isitAdim(): boolean {
  for (const job of [...ISIT.q]) {
    const peer = readyPeer(job.uid, job.car, job.cfg);
    if (!own(CARS, job.car)) {
      remove(job);
    } else if (peer) {
      if (!lanesKnown()) continue;
      warmSprites(job, peer);
      return true;
    } else if (picturesIn(job)) {
      if (!decodedFor(job.uid, job.car, job.cfg)) return true;
      const step = guard(composeOnward, job.uid, job.car, job.cfg);
      if (step?.done !== false && !step?.value && ++job.dene >= MOST_TRIES) remove(job);
      return true;
    } else if (img(CARS[job.car].base).failed || ++job.bek >= MOST_WAITS) {
      remove(job);
    }
  }
  return false;
}

function warmSprites(job: WarmUpJob, peer: PeerComposite): void {
  const C = CARS[job.car];
  const last = LNS.asp?.hi ?? Math.max(0, LNS.lanes - 1);
  const until = monoNow() + LANES_MS;
  job.lane ??= LNS.asp?.lo ?? 0;
  while (job.lane <= last) {
    if (monoNow() > until) return;
    const lane = job.lane++;
    const { body, rims } = peerSprites(peer, C, laneSpriteScale(lane, C.art, job.trf));
    gpuIsit(body);
    for (const rim of rims) if (rim) gpuIsit(rim.cv);
  }
  remove(job);
  ISIT.n++;
}

/** Has the next unmade traffic car composed between frames, before it comes into view. */
function lookAhead(): void {
  const now = wallNow();
  if (Math.abs(now - ISIT.sonT) < LOOK_EVERY) return;
  ISIT.sonT = now;
  for (const entry of LNS.trf) {
    const ahead = trfPos(entry) - S.dist;
    if (entry.msn3 || entry.tir || ahead < 0 || ahead > LOOK_AHEAD) continue;
    const [uid, look] = pictureKeys(entry);
    if (PEER_COMP.get(uid)?.key) continue;
    peerGet(uid, entry.car, look);
    ISIT.erken++;
    return;
  }
}

/** One step a frame of warming other cars' composites. */
export function isitTick(): void {
  if (ML.on ? !ML.isitOk : shell.SCREEN !== 'game') return;
  if (!ML.on && Math.abs(S.speed) >= STANDING && !waitingForGreen()) {
    lookAhead();
    return;
  }
  if (ISIT.q.length === 0 || hasJustOpened() || (!ML.on && !mayWorkAhead('cars'))) return;
  const start = monoNow();
  const worked = isitAdim();
  workedAhead(start);
  if (!worked) return;
  ISIT.ms += monoNow() - start;
  plS('isit', start);
}
