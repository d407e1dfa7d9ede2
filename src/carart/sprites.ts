import { guard } from '../core/guard';
import { finish, type Job } from '../core/job';
import { joinKey } from '../core/keys';
import { cache } from '../shell/cache';
import { paintNow } from '../shell/paintNow';
import { freeSoon, newSurface } from '../shell/surface';
import type { Car } from '../vehicle/cars';
import { kalAyir } from './calipers/split';
import { carart, type Disc, type PeerComposite, SPR_CACHE, type SpriteSet, type WheelGeo } from './state';
import { clipCircle } from './surfaces';

/** The most sprite sets and bytes that are kept. */
export const SPR_CAP = 192;
/** The most memory for the cars' sprites. */
export const SPR_BYTES = 20 * 1024 * 1024;

/** Scales that differ by less than a thousandth share a set. */
const roundScale = (scale: number): number => Math.round(scale * 1000) / 1000;

function cached(key: string): SpriteSet | undefined {
  const set = SPR_CACHE.get(key);
  if (set) set.used = ++carart.SPR_USE;
  return set;
}

/** Other cars' rims by the list of their clear radii, which the paints of one traffic car share, and by scale. */
const RIMS = cache<readonly number[], Map<number, (Disc | null)[]>>({
  scope: 'drive',
  free(byScale) {
    for (const rim of [...byScale.values()].flat()) {
      if (rim) freeSoon(rim.cv);
      if (rim?.kd) freeSoon(rim.kd.cv);
    }
  },
});

/** The sprite set of a picture that shows a car of `w` × `h` base pixels, at `scale` pixels for each. */
export function carSprites(
  key: string,
  picture: CanvasImageSource,
  w: number,
  h: number,
  wheels: readonly WheelGeo[],
  scale: number,
  sharedRims?: (Disc | null)[],
): SpriteSet {
  const fullKey = joinKey(key, roundScale(scale));
  const known = cached(fullKey);
  if (known) return known;
  const set = finish(cutSprites(picture, w, h, wheels, scale, sharedRims));
  SPR_CACHE.set(fullKey, set);
  sprBudama(fullKey);
  return set;
}

/** The same for a caller that keeps the set itself, a piece at a time. */
export function* cutSprites(
  picture: CanvasImageSource,
  w: number,
  h: number,
  wheels: readonly WheelGeo[],
  scale: number,
  sharedRims?: (Disc | null)[],
): Job<SpriteSet> {
  const k = roundScale(scale);
  const surface = newSurface(Math.ceil(w * k), Math.ceil(h * k));
  const body = surface.canvas;
  surface.imageSmoothingQuality = 'high';
  surface.drawImage(picture, 0, 0, body.width, body.height);
  paintNow(body);
  yield;
  const discOf = ({ cx, cy }: WheelGeo, radius: number) =>
    cutDisc(body, (cx * body.width) / w, (cy * body.height) / h, radius, k);
  const tires = wheels.map((wheel) => discOf(wheel, wheel.rT));
  yield;
  const rims = sharedRims ?? wheels.map((wheel) => discOf(wheel, wheel.rS));
  const set: SpriteSet = {
    k,
    body,
    tires,
    rims,
    kals: rims.map((rim, i) => (rim && wheels[i].kal && guard(kalAyir, rim)) || null),
    used: ++carart.SPR_USE,
    b: 0,
    _fo: null,
  };
  set.b = sprBayt(set);
  return set;
}

function cutDisc(body: HTMLCanvasElement, x: number, y: number, radius: number, k: number): Disc | null {
  if (!(radius > 0)) return null;
  const half = Math.max(2, Math.ceil(radius * k) + 1);
  const surface = newSurface(2 * half, 2 * half);
  clipCircle(surface, half, half, radius * k);
  surface.drawImage(body, half - x, half - y);
  return { cv: surface.canvas, r: half / k };
}

/** The radius of the rim that turns on another car. */
export const peerRimRadius = (peer: PeerComposite, C: Car, wheel: number): number => peer.ws[wheel] || 0.56 * C.wr;

/** The sprite set of another car: turning rims, but no tyres of their own. */
export function peerSprites(peer: PeerComposite, C: Car, scale: number): SpriteSet {
  const k = roundScale(scale);
  const known = cached(joinKey(peer.spriteKey, k));
  if (known) return known;
  const rims = RIMS.get(peer.ws) ?? RIMS.keep(peer.ws, new Map());
  const wheels = C.wheels.map(([cx, cy], i) => ({ cx, cy, rT: 0, rS: peer.gt ? 0 : peerRimRadius(peer, C, i) }));
  const set = carSprites(peer.spriteKey, peer.cv, C.W, C.H, wheels, scale, rims.get(k));
  rims.set(k, set.rims);
  return set;
}

const canvasBytes = (canvas?: HTMLCanvasElement): number => (canvas ? 4 * canvas.width * canvas.height : 0);

export const discBytes = (disc: Disc | null): number => canvasBytes(disc?.cv) + canvasBytes(disc?.kd?.cv);

/** The bytes that a car's sprites take. */
export function sprBayt({ body, tires, rims, kals }: SpriteSet): number {
  return [...tires, ...rims, ...kals].reduce((bytes, disc) => bytes + discBytes(disc), canvasBytes(body));
}

/** Prunes ("budama") the cache to its limits, least recently used first, and never the set named `keep`. */
export function sprBudama(keep: string): void {
  let bytes = 0;
  for (const set of SPR_CACHE.values()) bytes += set.b;
  const fits = () => SPR_CACHE.size <= SPR_CAP && bytes <= SPR_BYTES;
  if (fits()) return;
  for (const [key, set] of [...SPR_CACHE].sort((a, b) => a[1].used - b[1].used)) {
    if (fits() || SPR_CACHE.size === 1) return;
    if (key === keep) continue;
    SPR_CACHE.delete(key);
    bytes -= set.b;
  }
}

/** A rim has been given a holed copy: its set is counted again. */
export function kaliperBayt(rim: Disc): void {
  for (const [key, set] of SPR_CACHE) {
    if (!set.rims.includes(rim)) continue;
    set.b = sprBayt(set);
    sprBudama(key);
    return;
  }
}

/** Forgets the sets of a picture that has changed. */
export function dropSprites(keyStart: string): void {
  for (const key of SPR_CACHE.keys()) if (key.startsWith(keyStart)) SPR_CACHE.delete(key);
}
