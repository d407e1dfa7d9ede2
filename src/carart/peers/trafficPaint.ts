// Traffic comes in many colours of few cars. Each car is composed once; its other colours are painted on a copy.

import type { Job } from '../../core/job';
import { onRelease } from '../../shell/cache';
import { Jobs } from '../../shell/spareTime';
import { shell } from '../../shell/state';
import { freePixels } from '../../shell/surface';
import { CAR_ART } from '../../vehicle/carArt';
import { CARS } from '../../vehicle/cars';
import { S } from '../../vehicle/state';
import { paintOfLook, parseLook } from '../look';
import { copyOf, type Pixels } from '../pixels/image';
import { paintJob } from '../pixels/paint';
import { shrink } from '../pixels/shrink';
import { PEER_W, type PeerComposite, TRF_TAB, type TrafficBase } from '../state';
import { canvasOf } from '../surfaces';
import { laneSpriteScale } from './laneScale';
import { peerCompKoy, readyPeer } from './store';

/** A traffic car's picture is this much wider than its sprite in the nearest lane. */
const SPARE_SHARPNESS = 1.5;
const PAINT_ONLY = /^\d+(\|0){8}$/;

/** Whether a car is traffic that differs from stock by its paint at most. */
export const trfTabUygun = (uid: string, cfg: string): boolean => uid.startsWith('trf:') && PAINT_ONLY.test(cfg);

function trfTabAnahtar(car: string): string {
  return CAR_ART[car]?.popup ? `${car}|F${S.running ? 1 : 0}` : car;
}

/** Keeps a freshly cut-out car as the base of its other colours. */
export function trfTabSakla(car: string, pixels: Pixels, ws: readonly number[]): void {
  const key = trfTabAnahtar(car);
  if (!TRF_TAB.has(key)) TRF_TAB.set(key, { pixels: copyOf(pixels), ws });
}

/** The base from which this car can be made, if there is one. */
export function baseFor(uid: string, car: string, cfg: string): TrafficBase | undefined {
  return trfTabUygun(uid, cfg) ? TRF_TAB.get(trfTabAnahtar(car)) : undefined;
}

/** The width that a traffic car's picture needs on this screen. */
export function trafficWidth(car: string): number {
  const { W, art } = CARS[car];
  return Math.min(PEER_W, Math.ceil(SPARE_SHARPNESS * W * laneSpriteScale(0, art, true)));
}

/** There are some forty of them, so each is kept little larger than it is drawn. */
export function* shrinkTraffic(pixels: Pixels, car: string): Job<Pixels> {
  return trafficWidth(car) < pixels.width ? yield* shrink(pixels, trafficWidth(car)) : pixels;
}

/** Derives ("türet") a traffic car from its base. */
export function* trfTabTuret(uid: string, car: string, cfg: string, base: TrafficBase): Job<PeerComposite> {
  const pixels = copyOf(base.pixels);
  const paint = paintOfLook({ ...parseLook(car, cfg), factoryColour: null });
  if (paint) yield* paintJob(pixels, { car: CARS[car], paint, clear: base.ws, scale: pixels.width / CARS[car].W });
  const small = yield* shrinkTraffic(pixels, car);
  yield;
  const peer =
    readyPeer(uid, car, cfg) ?? peerCompKoy(uid, car, cfg, { cv: canvasOf(small), hi: null, ws: base.ws, gt: false });
  freePixels(pixels);
  freePixels(small);
  return peer;
}

/** The paint queue, by uid. */
export const PCD = new Jobs({ mayWork: () => shell.SCREEN === 'game' });

/** Asks for a traffic car to be painted after the next race frames. False when it has no base to be painted on. */
export function pcdIste(uid: string, car: string, cfg: string): boolean {
  if (PCD.has(uid)) return true;
  const base = baseFor(uid, car, cfg);
  if (base) PCD.add(uid, trfTabTuret(uid, car, cfg, base));
  return base !== undefined;
}

/** Forgets the traffic cars that wait to be painted. */
export const pcdSifirla = (): void => PCD.clear();

onRelease('drive', pcdSifirla);
