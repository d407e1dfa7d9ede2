/** The player's car. It is drawn in car units, facing right, with its origin near the top of its rear end. */

import { composeRoad, wheelGeo } from '../../../carart/ownCar';
import { carart } from '../../../carart/state';
import { clamp } from '../../../core/math';
import { jumpBodyOffset } from '../../../drive/maps/current';
import { nightRun } from '../../../drive/weather/darkness';
import { airkOfs } from '../../../garage/air/rideHeight';
import { neonColor } from '../../../garage/neon';
import { standAt } from '../../../shell/draw/shapes';
import { ART_SCALE, GRADE_TILT } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { GFX_SMOOTH_ARAC } from '../../../shell/tiers.data';
import type { Car, Pair } from '../../../vehicle/cars';
import { car } from '../../../vehicle/cars';
import { pitchScale } from '../../../vehicle/rating';
import { S } from '../../../vehicle/state';
import { CARSCR, TSUS } from '../../state';
import { drawVipSign } from '../../world/level/vipSign';
import { groundRow } from '../parts';
import { roofOf } from '../roof';
import { drawUnderglow } from '../underglow';
import { emitOwnSmoke } from './exhaust';
import { drawSpriteCar } from './spriteCar';
import { tsusTick } from './suspension';
import { drawVectorCar } from './vectorCar';
import { drawGripWarning, drawParkBackHint } from './warnings';

/** The middle of every car, about which it is scaled to its true size. */
const MIDDLE_X = 64;
/** Radians for one unit of weight transfer, and the most that there is of it. */
const PITCH_UNIT = 0.012;
const MOST_TRANSFER = 2.5;
/** How much smaller the car is inside a pocket of the road. */
const POCKET_SHRINK = 0.12;

/** How far the body stands below its place: the road, a juddering clutch, the idle, the air springs and a landing. */
function bodyBounce(): number {
  const judder = 0.45 * S.shudder * Math.sin(46 * S.time);
  const idle = S.running ? 0.11 * Math.sin(30 * S.time) : 0;
  return TSUS.b + judder + idle + airkOfs() + jumpBodyOffset(S.dist, S.speed, ART_SCALE);
}

/** The whole car's angle: it follows the road, dips its nose under the brakes and lifts it under power. */
function carTilt(): number {
  const dive = Math.abs(S.speed) > 1 ? 1.5 * S.brake : 0;
  const squat = (S.accVis > 0 ? 0.425 * S.accVis * pitchScale() : 0) + 1.2 * S.spinVis;
  return clamp(dive - squat, -MOST_TRANSFER, MOST_TRANSFER) * PITCH_UNIT - S.grade * GRADE_TILT;
}

/** Tells the flying bolts where the bonnet is. */
function noteBonnet(m: DOMMatrix, [x, y]: Pair): void {
  CARSCR.x = (m.a * x + m.c * y + m.e) / shell.RSD;
  CARSCR.y = (m.b * x + m.d * y + m.f) / shell.RSD;
  CARSCR.t = S.time;
}

function drawOwnUnderglow(C: Car, ground: number): void {
  const colour = neonColor();
  if (!colour) return;
  const sill = ground - 0.8 * (C.tireR || C.wr) * ART_SCALE;
  drawUnderglow(shell.ctx, colour, C, wheelGeo(), ART_SCALE, ground, nightRun(), S.time, sill);
}

/** Draws the player's car with its body anchor at a point of the current transform. */
export function drawCar(x: number, y: number): void {
  const C = car();
  const ground = (groundRow(C) - C.oy) * ART_SCALE;
  tsusTick();

  const ctx = standAt(x, y, S.dockVis > 0.01 ? 1 - POCKET_SHRINK * S.dockVis : 1);
  ctx.imageSmoothingQuality = GFX_SMOOTH_ARAC[shell.GQN] ?? 'low';
  ctx.rotate(carTilt());
  ctx.transform(C.art, 0, 0, C.art, MIDDLE_X * (1 - C.art), ground * (1 - C.art));
  const frame = ctx.getTransform();
  if (shell.SCREEN === 'game') noteBonnet(frame, C.hoodP);

  if (composeRoad()) {
    drawOwnUnderglow(C, ground);
    drawSpriteCar(C, frame, ground, bodyBounce());
  } else drawVectorCar(C, bodyBounce());
  if (S.cargo) {
    const roof = roofOf(C, composeRoad() ? carart.RCOMP : null);
    drawVipSign(roof.x * ART_SCALE, roof.y * ART_SCALE + bodyBounce());
  }
  emitOwnSmoke(C, x, y);
  drawGripWarning();
  ctx.restore();
  drawParkBackHint(x, y);
}
