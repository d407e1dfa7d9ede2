/** Where the harpoon meets the player's car. */

import { ownFx } from '../../../../render/lanes';
import { GROUND_DROP, HORIZON } from '../../../../shell/raceLayout';
import { car } from '../../../../vehicle/cars';
import { msn3OwnPt } from '../../../heist/drawing/anchors';

const GROUND = HORIZON + GROUND_DROP;
/** In the car's own drawing, up from the road. */
const TOW = { x: 114, up: 20 };
/** From the rear window's point down to the sill out of which the passenger leans. */
export const SILL = 12;

/** The tow point, the rear window, and the scale of the car's lane. */
export type CarTarget = Record<'x' | 'y' | 'cx' | 'cy' | 's', number>;

export function kuEmpHedef(): CarTarget {
  const { x, y, s } = ownFx(TOW.x, GROUND - TOW.up);
  const sill = msn3OwnPt(...car().crewSill);
  return { x, y, s, cx: sill.x, cy: sill.y - SILL * s };
}

/** Where the dart sticks. */
export const kuEgHd = ({ x, cx, cy, s }: CarTarget) => ({ x: x + 0.55 * (cx - x), y: cy + 9 * s });
