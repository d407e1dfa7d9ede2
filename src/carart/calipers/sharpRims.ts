// Garage and showroom may show a car larger than its picture. There its wheels are drawn afresh, in the device's pixels.
import { garage } from '../../garage/state';
import { cache } from '../../shell/cache';
import { imgOk } from '../../shell/images';
import { shell } from '../../shell/state';
import { lsGet } from '../../shell/storage';
import { newSurface, tvkSifirla } from '../../shell/surface';
import { CARS, type Car, tireRadius } from '../../vehicle/cars';
import { parseLook, rimPicture } from '../look';
import { composedLook, wheelGeo } from '../ownCar';
import type { Xy } from '../pixels/image';
import { discBytes, peerRimRadius, peerSprites } from '../sprites';
import { carart, type Disc, type PeerComposite } from '../state';
import { SHARED_TYRE, stokJantAd, stokJantGorsel } from '../stockRims';
import { clipCircle, drawCentred } from '../surfaces';
import { drawWheelUnit } from '../wheels';
import { drawRestingCaliper } from './drawing';

/** The sharp discs, least recently used first, and their limits: count, bytes, and half side in pixels. */
export const JNT8 = {
  on: null as boolean | null,
  m: cache<string, Disc>({ scope: 'lasting' }),
  max: 8,
  ust: 3 * 1024 * 1024,
  rpMax: 200,
};

/** A developer's switch, read once. */
function jnt8Acik(): boolean {
  JNT8.on ??= lsGet('zq_jnet') !== '0';
  return JNT8.on;
}

/** The picture of a car that the discs take their ground from. */
interface Ground {
  car: string;
  rims: number;
  picture: HTMLCanvasElement;
  key: string | null;
}

/** What the rim would be drawn from now: a picture that arrives later makes a new disc. */
function rimSource({ car, rims }: Ground): string {
  if (rims > 0 && imgOk(rimPicture(rims))) return rimPicture(rims);
  if (!stokJantGorsel() || !imgOk(stokJantAd(car))) return 'plain';
  return imgOk(SHARED_TYRE) ? 'stock' : 'stock without tyre';
}

/** A wheel's disc of `radius` around `hub`, for a view with `deviceScale` pixels for each base pixel. */
function jnt8Disk(ground: Ground, wheel: number, [x, y]: Xy, radius: number, deviceScale: number): Disc | null {
  if (radius <= 2 || deviceScale <= 0) return null;
  // Rounded up, so that the disc is never enlarged and a small change of the view's size makes no new one.
  const scale = Math.min((JNT8.rpMax - 1) / radius, Math.ceil(deviceScale * 100 - 1e-9) / 100);
  const key = `${ground.key}|${wheel}|${rimSource(ground)}|${radius}|${scale}`;
  const known = JNT8.m.use(key);
  if (known) {
    return known;
  }

  const C = CARS[ground.car];
  const half = Math.min(JNT8.rpMax, Math.max(2, Math.ceil(radius * scale) + 1));
  const g = newSurface(2 * half, 2 * half);
  g.imageSmoothingQuality = 'high';
  g.setTransform(scale, 0, 0, scale, half - x * scale, half - y * scale);
  clipCircle(g, x, y, radius);
  g.drawImage(ground.picture, 0, 0, C.W, C.H);
  drawWheelUnit(g, Math.round(x), Math.round(y), tireRadius(C, wheel), ground.rims, ground.car);
  const disc = { cv: g.canvas, r: half / scale };
  JNT8.m.set(key, disc);
  jnt8Buda();
  return disc;
}

/** Drops the least recently used discs beyond the limits, but never those of the car on show and of its next look. */
function jnt8Buda(): void {
  let bytes = 0;
  for (const disc of JNT8.m.values()) bytes += discBytes(disc);
  for (const [key, disc] of JNT8.m) {
    if (JNT8.m.size <= 4 || (JNT8.m.size <= JNT8.max && bytes <= JNT8.ust)) return;
    JNT8.m.delete(key);
    bytes -= discBytes(disc);
    tvkSifirla(disc.kd?.cv);
    tvkSifirla(disc.cv);
  }
}

const allOrNone = (discs: (Disc | null)[]): Disc[] | null => (discs.every((disc) => disc !== null) ? discs : null);

/** The sharp discs of the player's car, drawn at `scale` design units for each base pixel. */
export function jnt8GarajSP(scale: number): Disc[] | null {
  const geometry = wheelGeo();
  if (!jnt8Acik() || geometry.some(({ kal }) => kal)) return null;
  const { car, wheels } = composedLook();
  const ground = { car, rims: wheels, picture: carart.RCOMP, key: garage.RCOMP_KEY };
  return allOrNone(geometry.map(({ cx, cy, rS }, wheel) => jnt8Disk(ground, wheel, [cx, cy], rS, scale * shell.RSD)));
}

/** The sharp rims of a car in the showroom ("vitrin"). None when its picture is a stand-in's, whose wheels lie elsewhere. */
export function jnt8VitrinSP(car: string, C: Car, peer: PeerComposite, scale: number): Disc[] | null {
  if (!jnt8Acik() || peer.gt || !peer.key?.startsWith(`${car}@`)) return null;
  const rims = parseLook(car, peer.key.slice(car.length + 1)).wheels;
  const ground = { car, rims, picture: peer.hi ?? peer.cv, key: peer.spriteKey };
  return allOrNone(
    C.wheels.map((hub, wheel) => jnt8Disk(ground, wheel, hub, peerRimRadius(peer, C, wheel), scale * shell.RSD)),
  );
}

/** Draws sharp rims and calipers over a showroom car whose picture lies at (x0, y0). */
export function kaliperVitrin(car: string, C: Car, peer: PeerComposite, x0: number, y0: number, scale: number): void {
  if (peer.gt || scale <= 0) return;
  const { ctx } = shell;
  const sharp = jnt8VitrinSP(car, C, peer, scale);
  const rims = sharp ?? peerSprites(peer, C, scale).rims;
  C.wheels.forEach(([x, y], wheel) => {
    ctx.save();
    ctx.translate(x0 + x * scale, y0 + y * scale);
    if (sharp) drawCentred(ctx, sharp[wheel].cv, 0, 0, sharp[wheel].r * scale);
    drawRestingCaliper(car, C, wheel, rims[wheel], C.tireR || C.wr, scale);
    ctx.restore();
  });
}
