/** The front lift of a launch: how far it can go, how the car is drawn, and the bumper's sparks. */

import { kfxSnd } from '../../../audio/sfx/bumperScrape';
import { KFX_L } from '../../../audio/sfx/state';
import { wheelGeo } from '../../../carart/ownCar';
import { between } from '../../../core/random';
import { airkOfs } from '../../../garage/air/rideHeight';
import { GROUND_DROP, HORIZON } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { LIFT_GEOMETRY } from '../../../vehicle/carGeometry.data';
import type { Car } from '../../../vehicle/cars';
import { CAR_UNIT, car } from '../../../vehicle/cars';
import { S } from '../../../vehicle/state';
import { ownFx } from '../../lanes';
import { emitSpark } from '../emit';
import { smkYon } from '../smoke/version';
import { KFX_Q } from '../state';

/** Below this angle the car is drawn level, rad. */
const LEVEL = 0.0008;

const squatAt = (angle: number): number => Math.min(1, angle / KFX_L.max) * KFX_L.sq;
const kfxSq = (): number => squatAt(S.fxL);

/** How far below the road the rear bumper would be at an angle, in picture pixels. */
function kfxDepth(angle: number): number {
  const [bumperX, bumperY, hubX, hubY, groundY] = LIFT_GEOMETRY;
  return (hubX - bumperX) * Math.sin(angle) + (bumperY - hubY) * Math.cos(angle) + squatAt(angle) - (groundY - hubY);
}

/** The last ceiling found, and the air suspension's drop that it holds for. */
const ceiling = { drop: Number.NaN, angle: 0 };

/** The front lift's angle at which the rear bumper touches the road, rad. */
export function kfxTavan(): number {
  const drop = airkOfs() / CAR_UNIT;
  if (drop === ceiling.drop) return ceiling.angle;
  let low = 0;
  let high = KFX_L.max;
  for (let i = 0; i < 14; i++) {
    const middle = (low + high) / 2;
    if (kfxDepth(middle) + drop >= 0) high = middle;
    else low = middle;
  }
  ceiling.drop = drop;
  ceiling.angle = high;
  return high;
}

/** Tilts the context by a skin's front lift, about the car's rear hub. */
export function kfxRot(C: Car, scale: number): void {
  if (S.fxL <= LEVEL) return;
  const { ctx } = shell;
  const rear = wheelGeo()[0];
  const x = (rear.cx - C.ox) * scale;
  const y = (rear.cy - C.oy) * scale;
  ctx.translate(x, y + kfxSq() * scale);
  ctx.rotate(-S.fxL);
  ctx.translate(-x, -y);
}

/** Puts a point of the own car, in car units, into `KFX_Q` where the front lift takes it. */
export function kfxFront(x: number, y: number): void {
  KFX_Q.x = x;
  KFX_Q.y = y;
  if (S.fxL <= LEVEL) return;
  const C = car();
  const rear = wheelGeo()[0];
  const hubX = (rear.cx - C.ox) * CAR_UNIT;
  const hubY = (rear.cy - C.oy) * CAR_UNIT;
  const cos = Math.cos(S.fxL);
  const sin = Math.sin(S.fxL);
  KFX_Q.x = hubX + (x - hubX) * cos + (y - hubY) * sin;
  KFX_Q.y = hubY - (x - hubX) * sin + (y - hubY) * cos + kfxSq() * CAR_UNIT;
}

let sparksOwed = 0;

/** Sparks and sound of the scraping bumper. */
export function kfxScr(dt: number): void {
  sparksOwed += dt * KFX_L.hz[shell.EQN === 0 ? 0 : 1];
  for (; sparksOwed >= 1; sparksOwed--) {
    const { x, y, s } = ownFx(between(96, 104), HORIZON + GROUND_DROP);
    const colour = Math.random() < 0.55 ? '255,240,170' : '255,190,80';
    emitSpark(
      x,
      y - s,
      -between(90, 290) * s * smkYon(),
      -between(10, 70) * s,
      between(0.12, 0.32),
      between(1.4, 3) * s,
      colour,
    );
  }
  kfxSnd(dt, 0.45 + 0.55 * Math.min(1, Math.abs(S.speed) / 8));
}
