/** Where the harpoon meets the player's car. */

import { ownFx } from '../../../../render/lanes';
import { GROUND_DROP, HORIZON } from '../../../../shell/raceLayout';

const GROUND = HORIZON + GROUND_DROP;
/** In the car's own drawing: the tow point, and the rear window's edge, up from the road. */
const TOW = { x: 114, up: 20 };
const WINDOW = { x: 152, up: 40 };

/** The tow point, the rear window, and the scale of the car's lane. */
export type CarTarget = Record<'x' | 'y' | 'cx' | 'cy' | 's', number>;

export function kuEmpHedef(): CarTarget {
  const { x, y, s } = ownFx(TOW.x, GROUND - TOW.up);
  const window = ownFx(WINDOW.x, GROUND - WINDOW.up);
  return { x, y, s, cx: window.x, cy: window.y };
}

/** Where the dart sticks. */
export const kuEgHd = ({ x, cx, cy, s }: CarTarget) => ({ x: x + 0.55 * (cx - x), y: cy + 9 * s });
