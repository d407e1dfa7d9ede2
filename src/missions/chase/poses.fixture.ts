/** For the chase's tests: both cars where a test wants them. */

import { FRAME } from '../../career/testKit';
import { placeTraffic } from '../../drive/traffic';
import { S } from '../../vehicle/state';
import { p2EmpTick } from './emp/tick';
import { MSN } from './state';
import { msnTick } from './tick';
import { MSN_CFG } from './tuning';
import type { ChaseCar } from './types';

export function thief(): ChaseCar {
  if (!MSN.tr) throw new Error('no chase runs');
  return MSN.tr;
}

export interface Pose {
  gap: number;
  v?: number;
  own?: number;
  his?: number;
}

/** Both cars at one speed, by default the thief in the middle lane and the patrol car beside it. */
export function pose({ gap, v = 50, own = 0, his = 1 }: Pose): void {
  Object.assign(S, { speed: v, lane: own, laneVis: own });
  Object.assign(thief(), { lane: his, tgt: null });
  placeTraffic(thief(), S.dist + MSN_CFG.carLen + gap, v);
}

/** The chase alone, without physics and traffic; the pose is kept until the takedown. */
export function hold(seconds: number, kept?: Pose): void {
  for (let frame = 0; frame < Math.round(seconds / FRAME); frame++) {
    S.time += FRAME;
    S.dist += S.speed * FRAME;
    if (kept && !MSN.method) pose(kept);
    msnTick(FRAME);
    p2EmpTick(FRAME);
  }
}
