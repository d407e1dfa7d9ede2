/** From the drop on, the road ahead is cleared of civilians. */

import { LNS } from '../../../drive/lanes';
import { onRoad, trfPos } from '../../../drive/traffic';
import type { Traffic } from '../../../drive/types/traffic';
import { rightEdge } from '../../../render/world/scene';
import { OWN_X, PXM } from '../../../shell/raceLayout';
import { S } from '../../../vehicle/state';
import { removeTraffic, setSpeed } from '../../chase/helpers';
import { msn3Kv } from '../rating';
import { MSN3 } from '../state';
import { MSN3_CFG as C } from '../tuning.data';
import type { Convoy } from '../types';

/** Civilians that were sent on, with the speed that they had before. */
const sentOn = new WeakMap<Traffic, number>();

const isCivilian = (car: Traffic): boolean => !car.msn3 && !car.wreck;

/** So far ahead of the player's tail, m, nobody sees it vanish. */
function isOutOfSight(car: Traffic): boolean {
  const edge = (rightEdge() - OWN_X) / PXM + 1;
  return isCivilian(car) && trfPos(car) - S.dist > Math.max(C.trfClearFar, edge);
}

/** Whoever is ahead speeds off; one that was overtaken first falls back to his old speed. */
function sendOn(car: Traffic, goSpeed: number, dt: number): void {
  const before = sentOn.get(car);
  const change = msn3Kv('trfGoAcc') * dt;
  const leads = trfPos(car) - S.dist >= C.carLen;
  if (leads || (before !== undefined && car.v > S.speed)) {
    if (car.v >= goSpeed) return;
    if (before === undefined) {
      sentOn.set(car, car.v);
      MSN3.civGo++;
    }
    setSpeed(car, Math.min(goSpeed, car.v + change));
  } else if (before !== undefined && car.v > before) setSpeed(car, Math.max(before, car.v - change));
}

export function msn3TrfClearTick(dt: number): void {
  if (!MSN3.noTrf || dt <= 0) return;
  const before = LNS.trf.length;
  removeTraffic(isOutOfSight);
  MSN3.civClear += before - LNS.trf.length;
  for (const car of LNS.trf) if (isCivilian(car)) sendOn(car, MSN3.vL * C.trfGoK, dt);
}

/** How much is in the way in a lane; wrecks count too. */
function msn3LaneCost(lane: number): number {
  let cost = 0;
  for (const car of LNS.trf) {
    if (Math.abs(car.lane - lane) >= 0.6) continue;
    const ahead = trfPos(car) - S.dist;
    if (car.msn3 === 'bot' && Math.abs(ahead) < 12) cost += 5;
    else if (!car.msn3 && ahead > -10 && ahead < 70) cost += 10 - ahead / 10;
  }
  return cost;
}

/** The lane in which the player passes the container on the road. */
export function passingLane({ lane }: Convoy): number {
  const own = Math.round(S.laneVis);
  const beside = [own - 1, own + 1].filter((each) => onRoad(each) && each !== lane);
  if (beside.length) return beside.reduce((best, each) => (msn3LaneCost(each) < msn3LaneCost(best) ? each : best));
  return own === lane ? lane + (lane > 0 ? -1 : 1) : own;
}
