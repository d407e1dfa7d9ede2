/** Where the exhausts of the own car and of opponents end. Points on a car are in car units. */

import { own } from '../../../core/json';
import type { Peer } from '../../../drive/racers';
import { SKIN } from '../../../garage/state';
import { OWN_X } from '../../../shell/raceLayout';
import { YAN_EGZ } from '../../../vehicle/carGeometry.data';
import type { Car, Pair } from '../../../vehicle/cars';
import { CAR_UNIT, CARS, car, tireBottom } from '../../../vehicle/cars';
import { BODY } from '../../../vehicle/fitted';
import { S, vehicle } from '../../../vehicle/state';
import { laneGroundY, ownAnchorY, ownFx, ownRoadY } from '../../lanes';
import { dropStale } from '../emit';

/** A car's picture is scaled about this x on its ground line. */
const ANCHOR_X = 64;
/** The tail pipe of a car that the catalogue doesn't know. */
const NFX_EP: Pair = [2, 42.5];

export const groundLine = (C: Car): number => (tireBottom(C) - C.oy) * CAR_UNIT;
/** Where a point on the own car is drawn in camera space, on the road or in a leap; `s` is the car's depth scale. */
export const onOwnCar = (x: number, y: number) => ownFx(OWN_X + x, ownAnchorY(laneGroundY(0)) + y);
/** The y of the road under the own car. */
export const underOwnCar = (): number => ownFx(OWN_X, ownRoadY(laneGroundY(0)) + groundLine(car())).y;
export const tailPipeOf = (carKey: string): Pair => own(CARS, carKey)?.exhP ?? NFX_EP;

function scaled(C: Car, x: number, y: number): Pair {
  const ground = groundLine(C);
  return [ANCHOR_X + (x - ANCHOR_X) * C.art, ground + (y - ground) * C.art];
}

/** Rows of `YAN_EGZ` in car units. */
const sideExits = new WeakMap<readonly Pair[], Pair[]>();

function convertExits(C: Car, fractions: readonly Pair[]): Pair[] {
  const [[rearX, rearY], [frontX]] = C.wheels;
  const wheelbase = frontX - rearX;
  const exits = fractions.map(([ahead, below]) =>
    scaled(C, (rearX + ahead * wheelbase - C.ox) * CAR_UNIT, (rearY + below * wheelbase - C.oy) * CAR_UNIT),
  );
  sideExits.set(fractions, exits);
  return exits;
}

/** A car's side (yan) exhausts with a kit fitted. A skin hides them. */
export function egzYanList(carKey: string, kit: number, skinned: boolean): readonly Pair[] | null {
  const kits = own(YAN_EGZ, carKey);
  const fractions = kits?.[kit] ?? kits?.['*'];
  if (skinned || !fractions?.length) return null;
  return sideExits.get(fractions) ?? convertExits(CARS[carKey], fractions);
}

export const ownSideExits = () => egzYanList(vehicle.CAR, BODY.kit.eq, !!SKIN.eq[vehicle.CAR]);

/** The own car's tail pipe where it is drawn, as a list of one. */
export function ownTailPipe(): readonly Pair[] {
  const C = car();
  return [scaled(C, C.exhP[0], C.exhP[1])];
}

/** Hands the side exits out in turn. */
let YEI = 0;

/** The next side exhaust outlet of the fitted kit in car units, if it has any. */
export function yanEgzNok(): readonly number[] | null {
  const exits = ownSideExits();
  if (!exits) return null;
  return exits.length > 1 ? exits[YEI++ % exits.length] : exits[0];
}

/** An opponent's tail pipe in camera space, as last drawn. */
interface PeerMouth {
  p: Peer;
  x: number;
  y: number;
  /** Its scale against the own car's, its lane and that lane's ground line. */
  kx: number;
  ln: number;
  gy: number;
  /** Its speed against the camera, units/s. */
  rv: number;
  /** Its car, and the game time of writing. */
  k: string;
  t: number;
}

const MOST_MOUTHS = 24;
const FRESH_SECONDS = 0.5;
const peerMouths = new Map<string, PeerMouth>();

/** Notes where an opponent's exhaust mouth is, for its pops. */
export function egzPeerKayit(
  uid: string,
  p: Peer,
  x: number,
  y: number,
  kx: number,
  ln: number,
  gy: number,
  rv: number,
  k: string,
): void {
  const mouth = peerMouths.get(uid);
  if (!mouth) {
    if (peerMouths.size > MOST_MOUTHS) dropStale(peerMouths, 2);
    peerMouths.set(uid, { p, x, y, kx, ln, gy, rv, k, t: S.time });
    return;
  }
  mouth.p = p;
  mouth.x = x;
  mouth.y = y;
  mouth.kx = kx;
  mouth.ln = ln;
  mouth.gy = gy;
  mouth.rv = rv;
  mouth.k = k;
  mouth.t = S.time;
}

/** Finds (bul) the tail pipe of an opponent that is on the screen, by id or by record. */
export function egzPeerBul(who: string | Peer): PeerMouth | null {
  const mouth =
    typeof who === 'string'
      ? peerMouths.get(who)
      : [...peerMouths].find(([uid, { p }]) => p === who || uid === who.uid)?.[1];
  if (!mouth) return null;
  const age = S.time - mouth.t;
  return age >= 0 && age < FRESH_SECONDS && Number.isFinite(mouth.x + mouth.y) ? mouth : null;
}
