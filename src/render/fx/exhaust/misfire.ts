/** What a coughing or misfiring engine blows out of its exhaust. */

import { between, spread } from '../../../core/random';
import { onlyWatching } from '../../../drive/watching';
import { car } from '../../../vehicle/cars';
import { emitPuff } from '../emit';
import { onOwnCar, yanEgzNok } from './mouths';

type Range = readonly [from: number, to: number];

/** How particles leave a mouth: scatter about it, and velocity in units/s. */
interface Jet {
  dx: Range;
  dy: number;
  vx: Range;
  vy: Range;
}

interface Discharge {
  side: Jet;
  rear: Jet;
  life: Range;
  radius: Range;
  /** Taken in turn. */
  colours: readonly string[];
}

const SOOT: Discharge = {
  side: { dx: [-2, 2], dy: 1.5, vx: [-3, -10], vy: [22, 40] },
  rear: { dx: [-4, 4], dy: 2.5, vx: [-18, -46], vy: [-6, -18] },
  life: [0.8, 1.3],
  radius: [3.5, 8],
  colours: ['42,44,50'],
};

const FIRE: Discharge = {
  side: { dx: [-1.5, 1.5], dy: 1.5, vx: [-6, -16], vy: [45, 80] },
  rear: { dx: [-2, 3], dy: 2.5, vx: [-70, -150], vy: [-4, -12] },
  life: [0.12, 0.22],
  radius: [3, 6.5],
  colours: ['255,140,50', '255,214,120'],
};

function discharge({ side, rear, life, radius, colours }: Discharge, count: number): void {
  if (onlyWatching()) return;
  for (let i = 0; i < count; i++) {
    const exit = yanEgzNok();
    const mouth = exit ?? car().exhP;
    const { dx, dy, vx, vy } = exit ? side : rear;
    const { x, y, s } = onOwnCar(mouth[0] + between(...dx), mouth[1] + spread(dy));
    emitPuff(
      x,
      y,
      between(...vx) * s,
      between(...vy) * s,
      between(...life),
      between(...radius) * s,
      colours[i % colours.length],
    );
  }
}

/** Puffs of black smoke from the exhaust. */
export function blackPuff(count: number): void {
  discharge(SOOT, count);
}

/** Short flames from the exhaust. */
export function exhaustFlame(count: number): void {
  discharge(FIRE, count);
}
