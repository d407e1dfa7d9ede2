/** The own car among the lanes: smaller farther away, blinking after a hit, or given over to a mode. */

import { jumpHeight } from '../../../drive/maps/current';
import { ofMode } from '../../../drive/mode';
import { onlyWatching } from '../../../drive/watching';
import { standAt } from '../../../shell/draw/shapes';
import { ART_SCALE, OWN_X } from '../../../shell/raceLayout';
import { car } from '../../../vehicle/cars';
import { S } from '../../../vehicle/state';
import { JMP } from '../../fx/state';
import { laneGroundY, laneOwnS, ownAnchorY } from '../../lanes';
import { softShadow } from '../../shadow';
import { scene } from '../../state';
import { addOwnRoof } from '../others/badges';
import { groundRow } from '../parts';
import { roofOf } from '../roof';
import { drawCar } from './car';

function blinkedOut(): boolean {
  // The sine is negative for half of each 0.29 s turn, so the car vanishes for about 0.14 s at a
  // time.
  return S.flashT > 0 && Math.sin(22 * S.time) < 0 && !ofMode('ownCar')?.rolling?.();
}

function drawJumpShadow(ground: number, height: number): void {
  // At height 2 the half width is 90 * 0.75 = 67.5 and the strength 0.5 * 0.6 = 0.3. They stop
  // shrinking at heights 3.6 and 3.75, at 49.5 and 0.125.
  const halfWidth = 90 * Math.max(0.55, 1 - height / 8);
  softShadow(OWN_X + 64 + 4 * height, ground - 3, halfWidth, 10, 0.5 * Math.max(0.25, 1 - height / 5));
}

/** Keeps the names of the cars beside it off this one. */
function noteRoof(ground: number, laneScale: number): void {
  const C = car();
  const roof = roofOf(C);
  const scale = ART_SCALE * C.art * laneScale;
  addOwnRoof(OWN_X + roof.x * scale, ground - (groundRow(C) - C.oy - roof.y) * scale);
}

/** Draws the own car's entry of `RCARS`. */
export function ownRcCiz(): void {
  if (onlyWatching()) return;
  const ground = laneGroundY(S.laneVis);
  const scale = laneOwnS(S.laneVis);
  // Noted before the blink test, so the roof stays registered in frames where the car is hidden.
  noteRoof(ground, scale);
  if (blinkedOut()) return;
  // The offsets keep the point (`OWN_X`, `ground`) fixed while the rest shrinks towards it, so the
  // car stays on its lane's ground.
  const ctx = standAt(OWN_X * (1 - scale), ground * (1 - scale), scale);
  const look = ofMode('ownCar');
  look?.transform?.(ground);
  if (JMP.h > 0.05) drawJumpShadow(ground, JMP.h);

  const x = OWN_X + scene.towOff;
  const y = ownAnchorY(ground);
  // A mode whose `draw` returns true replaces the car, and its `behind` and `over` are then
  // skipped.
  if (!look?.draw?.(x, y, ground, scale)) {
    const onRoadY = y + jumpHeight(S.dist, S.speed);
    look?.behind?.(x, onRoadY);
    // Takes `y` without the jump height, since `drawCar` adds its own jump offset to the body.
    drawCar(x, y);
    look?.over?.(x, onRoadY);
  }
  ctx.restore();
}
