/** The swinging container hits whoever is beside it. */

import { LNS } from '../../../drive/lanes';
import { trfPos } from '../../../drive/traffic';
import type { Traffic } from '../../../drive/types/traffic';
import { msn3KontLenM } from '../geometry';
import { msn3CopCrash } from '../police/crash';
import { msn3CivCrash } from '../police/wrecks';
import { MSN3 } from '../state';
import { MSN3_CFG as C } from '../tuning.data';
import type { Convoy, Cop } from '../types';

const IN_LANE = 0.6;
/** It reaches this far beyond its ends, m. */
const MARGIN = 1;

/** Whether a car is beside the container, widened by `margin` metres at both ends. */
export function msn3LoadOverlap({ pos }: Convoy, car: Traffic, margin: number): boolean {
  const rear = trfPos(car);
  return rear < pos + margin && rear + C.carLen > pos - msn3KontLenM() - margin;
}

const isHit = (K: Convoy, car: Traffic): boolean =>
  Math.abs(car.lane - K.dLaneVis) < IN_LANE && msn3LoadOverlap(K, car, MARGIN);

export function msn3SavurTick(K: Convoy): void {
  if (Math.abs(K.latV) < C.savurLatV) return;
  for (const cop of MSN3.cops) if (!cop.crashed && isHit(K, cop.tr)) msn3CopCrash(cop, 'savur');
  for (const car of LNS.trf) if (!car.msn3 && !car.wreck && isHit(K, car)) msn3CivCrash(K, car);
}

/** Asked for in every frame, so the record is used again. */
const chance = { c: null as Cop | null, dir: 0 };

/** The police car one lane beside the container that a change of lane would hit, and to which side. */
export function msn3SavurOpp(): Readonly<typeof chance> | null {
  const { K, ph, cops } = MSN3;
  if (ph !== 'pull' || !K) return null;
  let best: Cop | null = null;
  let nearest = Number.POSITIVE_INFINITY;
  for (const cop of cops) {
    const apart = Math.abs(cop.tr.lane - K.dLaneVis);
    if (cop.crashed || apart < IN_LANE || apart > 1 + IN_LANE || !msn3LoadOverlap(K, cop.tr, C.savurRange)) continue;
    const away = Math.abs(trfPos(cop.tr) - K.pos);
    if (away >= nearest) continue;
    nearest = away;
    best = cop;
  }
  if (!best) return null;
  chance.c = best;
  chance.dir = best.tr.lane > K.dLaneVis ? 1 : -1;
  return chance;
}
