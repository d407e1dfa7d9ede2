/** The own car drawn in shapes, for the few frames in which its pictures are still loading. */

import { gcBody } from '../../../carart/vector/body';
import { gcExhaust, gcWing } from '../../../carart/vector/parts';
import { TAU } from '../../../core/math';
import { nightRun } from '../../../drive/weather/darkness';
import { weather } from '../../../drive/weather/state';
import { bodyVar } from '../../../garage/variants';
import { KIT_CARS } from '../../../rules/carTables';
import { disc, oval, plate, standAt, strokePath, withStops } from '../../../shell/draw/shapes';
import { gradG } from '../../../shell/gradients';
import { shell } from '../../../shell/state';
import type { Car } from '../../../vehicle/cars';
import { RIM_COLS } from '../../../vehicle/paints.data';
import { S, UPG, vehicle } from '../../../vehicle/state';
import { TSUS } from '../../state';
import { wedge } from '../headlamps';
import { isBraking } from './lamps';
import { FRONT, REAR, wheelAngle } from './wheels';

/**
 * Indexed by `REAR` (0) and `FRONT` (1), so the rear hub must come first.
 */
const HUBS_X = [22, 96];
const HUB_Y = 36;
const WHEEL_RADIUS = 15;
/**
 * About 0.28 of the way from the rear hub to the front one, as in the suspension's own pitch
 * pivot: 22 + 0.28 × 74 = 42.7.
 */
const PIVOT_X = 43;
const SPOKE_COLOUR = '#232b38';

/** The rims' sheen around the origin, by fitted rim and tyre level. */
function rimSheen(rim: number, radius: number): CanvasGradient {
  // The key names both values that the gradient depends on; anything else that came to shape it
  // would have to join the key.
  return gradG(`rim|${rim}|${radius}`, () => {
    // A rim beyond the end of the table takes the last colours.
    const [centre, middle, edge] = RIM_COLS[Math.min(rim, RIM_COLS.length - 1)];
    return withStops(shell.ctx.createRadialGradient(-2, -2, 1, 0, 0, radius), [
      [0, centre],
      [0.7, middle],
      [1, edge],
    ]);
  });
}

function drawWheel(x: number, y: number, stockRadius: number, angle: number): void {
  // Each tyre level adds 0.6 to the radius about an unmoved hub: level 3 makes 15 into 16.8, and
  // the rim, at 0.62 of that, about 10.4.
  const radius = stockRadius + 0.6 * UPG.tires;
  const rim = bodyVar('wheels');
  const spokes = rim >= 3 ? 7 : 5;
  const ctx = standAt(x, y);
  disc('#14181f', 0, 0, radius);
  strokePath('#000', 1);
  disc(rimSheen(rim, 0.62 * radius), 0, 0, 0.62 * radius);
  // Turned only after the tyre and the sheen are drawn, so that the off-centre highlight stays at
  // the upper left while the spokes go round.
  ctx.rotate(angle);
  for (let spoke = 0; spoke < spokes; spoke++) {
    wedge(SPOKE_COLOUR, 0, -2.2, 2.2, 0.58 * radius, -1, 1);
    ctx.rotate(TAU / spokes);
  }
  disc('#c8d2e0', 0, 0, 3);
  ctx.restore();
}

function drawLamps(): void {
  // Brake lights don't depend on `lit`: by day the tail lamp shows only under braking, and at
  // night braking makes it stronger and its glow wider.
  const lit = S.running && (nightRun() || weather.RAINY);
  const braking = isBraking();
  if (lit) wedge('rgba(255,233,168,0.14)', 128, 10, 17, 190, 2, 26);
  if (!lit && !braking) return;
  plate(braking ? 'rgba(255,59,48,0.95)' : 'rgba(255,59,48,0.47)', -10, 13, 5, 9, 2);
  disc(braking ? 'rgba(255,59,48,0.25)' : 'rgba(255,59,48,0.17)', -8, 17, braking ? 8 : 6);
}

export function drawVectorCar(C: Car, bounce: number): void {
  oval('rgba(0,0,0,0.38)', 58, 46, 68, 8);
  const ctx = standAt(PIVOT_X, HUB_Y + bounce);
  // A positive pitch means a raised front; as y grows downwards, that is a negative rotation. The
  // origin is at the pivot for the turn and is then moved back, so the body and lamps keep their
  // usual coordinates.
  ctx.rotate(-TSUS.p);
  ctx.translate(-PIVOT_X, -HUB_Y);
  gcBody();
  drawLamps();
  ctx.restore();
  // Drawn after the restore, so the wheels follow only their own axle's lift and not the body's
  // bounce or pitch. Lift is subtracted because y grows downwards.
  drawWheel(HUBS_X[REAR], HUB_Y - TSUS.r, WHEEL_RADIUS, wheelAngle(C, REAR));
  drawWheel(HUBS_X[FRONT], HUB_Y - TSUS.f, WHEEL_RADIUS, wheelAngle(C, FRONT));
  gcWing(UPG.wing, false);
  // A kit has its exhaust drawn in.
  if (!KIT_CARS.has(vehicle.CAR)) gcExhaust(UPG.exhaust);
}
