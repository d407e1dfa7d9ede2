/** Where the EMP's things are on the screen. */

import type { Point, Rect } from '../../../../core/geometry';
import { clamp } from '../../../../core/math';
import { LNS } from '../../../../drive/lanes';
import { trfPos } from '../../../../drive/traffic';
import { fovX, fovY } from '../../../../render/camera';
import { laneGroundY } from '../../../../render/lanes';
import { PXM } from '../../../../shell/raceLayout';
import { shell } from '../../../../shell/state';
import { PED_Y, PEDALS } from '../../../../vehicle/controlLayout';
import { S } from '../../../../vehicle/state';
import { aimAt, drumOf, muzzleOf } from '../../../harpoon/launcher';
import { MSN } from '../../state';
import { MSN_CFG as C } from '../../tuning';
import type { ChaseCar } from '../../types';
import { screenXOf } from '../../view';
import { P2EMP } from '../tuning.data';

export interface Circle extends Point {
  r: number;
}

/** Over the clutch pedal. */
export function p2EmpDaire(): Circle {
  const { r } = P2EMP.tus;
  return { x: PEDALS.clutch.x + PEDALS.clutch.w / 2, y: PED_Y - 16 - r, r };
}

export function p2EmpDaireIc({ x, y }: Point): boolean {
  const circle = p2EmpDaire();
  return Math.hypot(x - circle.x, y - circle.y) <= circle.r + P2EMP.tus.dokunPay;
}

/** The swap button takes the round one's place. */
export function p2TakasRect(): Rect {
  const { x, y, r } = p2EmpDaire();
  return { x: Math.max(8, x - r), y: y - 24, w: 196, h: 48 };
}

export const groundY = (lane: number): number => fovY(laneGroundY(lane));

/** Above a lane, so many metres before the patrol car's nose. */
export const p2SeritNokta = (lane: number, ahead: number, lift: number): Point => ({
  x: screenXOf(S.dist + C.carLen + ahead),
  y: groundY(lane) - lift,
});

/** Where the dart sticks in the thief's car. */
export const p2KacakNokta = (thief: ChaseCar): Point => ({
  x: screenXOf(trfPos(thief) + 1.4),
  y: groundY(thief.lane) - 24,
});

/** The thief's car as it is drawn; null while he is out of sight. */
export function p2KacakKutu(thief: ChaseCar): Rect | null {
  const tail = screenXOf(trfPos(thief));
  if (!MSN.cs || tail < -C.carLen * PXM || tail > shell.DW + 40) return null;
  const x = fovX(MSN.cs.left + S.wOff);
  const w = fovX(MSN.cs.right + S.wOff) - x;
  const h = Math.max(24, 0.42 * w);
  return { x, y: groundY(thief.lane) - 4 - h, w, h };
}

/** The launcher's foot, and its scale. */
export interface Anchor extends Point {
  k: number;
}

/** The launcher's size at scale 1. */
export const P2_TARET_U = 95;
/** A captured place is good for so long, s. */
const FRESH = 0.25;

/** Where the bonnet was last drawn, on the canvas; `t` is the game time. */
const P2_TARET = { x: 0, y: 0, s: 1, t: Number.NEGATIVE_INFINITY };

/** Notes a point of the car's own drawing while that is drawn. */
export function p2TaretYer(x: number, y: number): void {
  const { a, b, c, d, e, f } = shell.ctx.getTransform();
  P2_TARET.x = a * x + c * y + e;
  P2_TARET.y = b * x + d * y + f;
  P2_TARET.s = Math.hypot(a, b);
  P2_TARET.t = S.time;
}

/** The launcher's place in the present drawing space. */
export function p2TaretHud(): Anchor {
  const { a, b, c, d, e, f } = shell.ctx.getTransform();
  const det = a * d - b * c;
  if (Math.abs(P2_TARET.t - S.time) >= FRESH || Math.abs(det) <= 1e-9)
    return { x: screenXOf(S.dist) + 70, y: groundY(S.laneVis) - 46, k: 1 };
  const [x, y] = [P2_TARET.x - e, P2_TARET.y - f];
  const k = clamp(P2_TARET.s / Math.hypot(a, b), 0.6, 2.2);
  return { x: (d * x - c * y) / det, y: (a * y - b * x) / det, k };
}

/** The barrel springs back after a shot. */
export const recoilNow = (): number => (MSN.emp?.isin ? Math.max(0, 1 - MSN.emp.isin.t / 0.3) : 0);

export function p2TaretGeo(at: Anchor, target: Point): Point {
  const unit = P2_TARET_U * at.k;
  const drum = drumOf(at, unit);
  return muzzleOf(drum, unit, aimAt(drum, target), recoilNow());
}

/** The roof (çatı) of a patrol car. */
const p2TrCati = (car: ChaseCar): Point => ({
  x: screenXOf(trfPos(car) + 0.68 * C.carLen),
  y: groundY(car.lane) - 28,
});

/** After a swap the cable hangs from the car that the player has left. */
export function cableFromOldCar(): boolean {
  const from = MSN.emp?.kancaKok;
  return Boolean(from && LNS.trf.includes(from.tr));
}

export function p2Rev5KabloKok(at: Anchor, target: Point): Point {
  const from = MSN.emp?.kancaKok;
  return from && cableFromOldCar() ? p2TrCati(from.tr) : p2TaretGeo(at, target);
}
