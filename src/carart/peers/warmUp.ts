// Warming ("ısıt") the cars of a run: each is composed and cut to sprites ahead, while nobody would notice a stall.

import { wallNow } from '../../core/clock';
import { type Job, WAITS } from '../../core/job';
import { own } from '../../core/json';
import { LNS } from '../../drive/lanes';
import { activeLevel, career } from '../../drive/level';
import { ML } from '../../drive/loading';
import { modeHas } from '../../drive/mode';
import { MPL } from '../../drive/netRace';
import { trfPos } from '../../drive/traffic';
import { onRelease } from '../../shell/cache';
import { img, imgOk } from '../../shell/images';
import { eagerly } from '../../shell/spareTime';
import { gpuIsit } from '../../shell/surface';
import { CARS, type Car } from '../../vehicle/cars';
import { TRF_CANLI } from '../../vehicle/paints.data';
import { S } from '../../vehicle/state';
import { compReady } from '../look';
import { peerSprites } from '../sprites';
import { PEER_COMP, type PeerComposite } from '../state';
import { peerAhead, peerLook } from './composePeer';
import { laneSpriteScale } from './laneScale';
import { peerGet } from './schedule';
import { ISIT, isDriving, peerCarFix, readyPeer } from './store';
import { trafficWidth } from './trafficPaint';
import { pictureKeys, TRAFFIC_CARS, trafficLook, trafficUid, trafficVariants } from './trafficVariants';

/** While driving, traffic this far ahead (m) is looked at this often (ms). */
const LOOK_AHEAD = 600;
const LOOK_EVERY = 250;

/** Forgets the cars that wait to be warmed up for a race. */
export function isitSifirla(): void {
  ISIT.q.clear();
  ISIT.sprites.clear();
}

// A car that is half composed would keep its megabytes on the menus. The next run's loading screen may be open already.
onRelease('drive', () => ML.on || isitSifirla());

/** Queues a car, once. `first` puts or moves it to the front. */
export function isitEkle(uid: string, askedCar: string, askedCfg: string, trf = false, first = false): void {
  const [car, cfg] = peerCarFix(askedCar, askedCfg);
  if (!uid || !own(CARS, car)) return;
  ISIT.q.add(uid, warmCar(uid, car, cfg, trf));
  if (first) ISIT.q.hurry(uid);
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

const picturesIn = (uid: string, car: string, cfg: string): boolean =>
  img(CARS[car].base).failed || (imgOk(CARS[car].base) && compReady(peerLook(uid, car, cfg)));

function* warmCar(uid: string, car: string, cfg: string, trf: boolean): Job {
  ISIT.standingBy++;
  try {
    while (!readyPeer(uid, car, cfg) && !picturesIn(uid, car, cfg)) yield WAITS;
  } finally {
    ISIT.standingBy--;
  }
  // It has begun, and its pictures are decoded: no other car's are meanwhile.
  yield;
  const peer = yield* eagerly(peerAhead(uid, car, cfg));
  if (peer) ISIT.sprites.add(uid, cutSprites(peer, CARS[car], trf));
}

function* cutSprites(peer: PeerComposite, C: Car, trf: boolean): Job {
  const last = LNS.asp?.hi ?? Math.max(0, LNS.lanes - 1);
  for (let lane = LNS.asp?.lo ?? 0; lane <= last; lane++) {
    const { body, rims } = peerSprites(peer, C, laneSpriteScale(lane, C.art, trf));
    yield;
    gpuIsit(body);
    for (const rim of rims) if (rim) gpuIsit(rim.cv);
    yield;
  }
}

/** While driving, has the next unmade traffic car composed before it comes into view. */
export function isitTick(): void {
  const now = wallNow();
  if (ML.on || !isDriving() || Math.abs(now - ISIT.sonT) < LOOK_EVERY) return;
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
