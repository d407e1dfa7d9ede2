/** The police while the container spins loose. */

import { placeTraffic, trfPos } from '../../../drive/traffic';
import { PXM } from '../../../shell/raceLayout';
import { msn3Ekip } from '../crew';
import { msn3DorseRear } from '../geometry';
import { msn3Sparks } from '../sparks';
import { MSN3 } from '../state';
import { MSN3_CFG as C } from '../tuning.data';
import type { Cop } from '../types';
import { msn3CopCrash } from './crash';

/** Behind a crew car in its lane a police car stops short of it. */
function behindCrew({ tr }: Cop, position: number): number {
  // The first crew car that it touches decides. With a rear at 100 and a police car 7 m long, the
  // tail is put at 92.5, and the speed is capped at the crew car's.
  for (const { lane, rear, v } of msn3Ekip()) {
    const touches = Math.abs(tr.lane - lane) < 0.6 && position + C.carLen > rear - 0.5 && position < rear;
    if (!touches) continue;
    tr.v = Math.min(tr.v, v);
    return rear - 0.5 - C.carLen;
  }
  return position;
}

/** A police car drives up to the spinning container, and into it. */
export function msn3CopRelease(cop: Cop, dt: number): void {
  const { rel, K } = MSN3;
  if (!rel || !K) return;
  const { tr } = cop;
  const position = trfPos(tr);
  const gap = msn3DorseRear() - position - C.carLen;
  const inLane = Math.abs(tr.lane - K.dLaneVis) < 0.7;
  const near = inLane && gap < 12 && position < K.pos;
  // The check for `crashed` makes each car hit the container and count only once. The crash takes
  // effect in this same call, so the harder braking below applies at once.
  if (!cop.crashed && inLane && gap <= 0.5 && position < K.pos) {
    msn3CopCrash(cop, 'birak');
    rel.crash++;
    msn3Sparks(12, (position + C.carLen - K.pos) * PXM, -10);
  }

  const leads = inLane || Math.abs(tr.lane - rel.lane) < 0.7;
  // A car in neither of the two lanes gives up after 1 s; the others drive on until they are near
  // or the approach time is over.
  const brakes = near || rel.t > C.relPolApproachT || (!leads && rel.t > 1);
  if (cop.crashed) tr.v = Math.max(0, tr.v - 1.5 * C.relPolDec * dt);
  else if (brakes) tr.v = Math.max(0, tr.v - C.relPolDec * dt);
  else tr.v = Math.max(tr.v, Math.min(K.freeV0 + C.relPolApproach, tr.v + C.relPolApproach * dt));
  tr.brk = cop.crashed || brakes ? 1 : 0;
  tr.rot = tr.v > 0.5 ? C.relPolRot * Math.sin(7 * rel.t + cop.i) * Math.max(0.1, 1 - rel.t / C.relCineT) : 0;

  // `Math.min` can only hold the car back, never pull it forward to the container. The crew check
  // then works from this limited position and may move it farther back.
  const limit = near ? Math.min(position, msn3DorseRear() - 0.5 - C.carLen) : position;
  placeTraffic(tr, behindCrew(cop, limit), tr.v);
  cop.ahead = false;
  cop.stopped = tr.v < 0.5;
}
