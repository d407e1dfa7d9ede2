/** The thief's accomplice leans out of the side window, and cuts the cable. */

import type { Point } from '../../../../core/geometry';
import { clamp } from '../../../../core/math';
import { fovX, fovY } from '../../../../render/camera';
import { disc, line, plate } from '../../../../shell/draw/shapes';
import { ART_SCALE } from '../../../../shell/raceLayout';
import { tireBottom } from '../../../../vehicle/cars';
import { S } from '../../../../vehicle/state';
import { kuEgKivilcim, rich } from '../../../harpoon/cable';
import { kuEgMakas } from '../../../harpoon/cutter';
import type { DrawnCar } from '../../arrest/types';
import { modelOf } from '../../cars';
import { MSN } from '../../state';
import type { ChaseCar } from '../../types';
import { P2EMP } from '../tuning.data';
import type { Stun } from '../types';
import { p2KacakKutu, p2KacakNokta } from './places';

const JACKET = '#242a33';
const SKIN = '#d9a27c';
const BEANIE = '#14171c';
/** He takes so long to come out, and is gone so long after the cut. */
const RISE = 0.45;
/**
 * Longer than the 0.4 seconds that the sparks need, so they burn out before he vanishes.
 */
const STAYS = 0.5;

/** The side window's sill, where the car was last drawn. */
function sillOf(thief: ChaseCar, { gy, k, left }: DrawnCar): Point {
  // Uses the same left edge, ground line and scale as the drawn car, so the sill follows the body
  // through every change of size.
  const model = modelOf(thief);
  const [sillX, sillY] = model.crewSill;
  const scale = ART_SCALE * k;
  return { x: fovX(left + sillX * scale + S.wOff), y: fovY(gy - (tireBottom(model) - sillY) * scale) };
}

/**
 * Time u runs from kesSn seconds before the stun ends: with tut 5 and kesSn 2 he appears at t = 3
 * and cuts at t = 5. A stun without an end makes u minus infinity, so he never shows.
 */
export function p2KesiciAdamCiz({ t, tut }: Stun, thief: ChaseCar): void {
  const { kesSn } = P2EMP.yav;
  const u = t - (tut - kesSn);
  const seen = u >= 0 && u <= kesSn + STAYS ? p2KacakKutu(thief) : null;
  if (!MSN.cs || !seen) return;
  // A car drawn 150 pixels wide gives scale 1; below 90 or above 330 pixels the figure no longer
  // follows its size.
  const k = clamp(seen.w / 150, 0.6, 2.2);
  const out = Math.min(1, u / RISE);
  const { x, y } = sillOf(thief, MSN.cs);
  const base = y + 4 * k;
  const head = base - 13 * k * out;
  // At the first moment head and base coincide, so the height is held to at least one pixel.
  plate(JACKET, x - 6 * k, head + 3 * k, 12 * k, Math.max(1, base - head), 3 * k);
  disc(SKIN, x, head, 4.6 * k);
  disc(BEANIE, x, head - 1.6 * k, 4.4 * k);
  // Arm and cutter wait until he is fully out.
  if (out < 1) return;

  const dart = p2KacakNokta(thief);
  const hand = { x: x - 9 * k, y: head + 6 * k };
  const tip = { x: dart.x + 3 * k, y: dart.y - 2 * k };
  // The blades work between 0.1 and 0.18 while he cuts, then close to 0.02 at the moment of the
  // cut.
  const open = u < kesSn ? 0.1 + 0.08 * Math.abs(Math.sin(14 * u)) : 0.02;
  line(JACKET, 2.4 * k, x - 3 * k, hand.y, hand.x, hand.y);
  kuEgMakas(hand.x, hand.y, tip.x, tip.y, open, 0.9 * k);
  if (u >= kesSn) kuEgKivilcim(tip, 0.7 * k, Math.min(1, (u - kesSn) / 0.4), rich() ? 9 : 4, 41, 26);
}
