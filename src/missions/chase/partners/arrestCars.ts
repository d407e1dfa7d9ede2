/** The second patrol car, which stops across the road before the wreck, and the third, which may stop behind it. */

import { smoothstep } from '../../../core/math';
import { keepInTraffic, placeTraffic, trfPos } from '../../../drive/traffic';
import type { Traffic } from '../../../drive/types/traffic';
import { S } from '../../../vehicle/state';
import { msnThiefStop, wreckLiesLow } from '../autoBrake';
import { newPatrolCar } from '../cars';
import { msnEv, removeTraffic, setSpeed, topLane } from '../helpers';
import { msnSirenStart2 } from '../sound/siren';
import { MSN } from '../state';
import { MSN_CFG as C } from '../tuning';
import type { ArrestCar, ChaseCar } from '../types';
import { edgePosition } from '../view';

/** How far inward from the wreck the second and the third car end, lanes. */
const INWARD = { second: 0.55, third: 0.35 };

/** The arrest car that a car of the traffic is, if any. */
export const msnCopP = (car: Traffic): ArrestCar | null =>
  MSN.p2?.tr === car ? MSN.p2 : MSN.p3?.tr === car ? MSN.p3 : null;

/** Its skew at a share of its way across. */
export const msnCopRot = (cop: ArrestCar, share: number): number => cop.side * cop.skewEnd * share;

const wreckStop = (): number => MSN.apb?.xStop ?? msnThiefStop();
const secondArrival = (): number => wreckStop() + C.cop2Gap + C.cop2Len;
const thirdArrival = (): number => wreckStop() - C.cop3Off;

/** A lane that neither the player nor the wreck needs. */
function wayIn(taken = -1): number | undefined {
  const needed = [Math.round(S.laneVis), wreckLiesLow() ? 0 : topLane(), taken];
  return [1, 0, topLane()].find((lane) => !needed.includes(lane));
}

function sendFor(tr: ChaseCar, behind: number, laneS: number, inward: number, X: number, skewEnd: number): ArrestCar {
  const side = wreckLiesLow() ? 1 : -1;
  const v0 = Math.max(C.cop2V, S.speed + 8);
  Object.assign(tr, { lane: laneS, brk: 0, rot: 0, npc: 0, npcSivT: null });
  placeTraffic(tr, S.dist - behind, v0);
  keepInTraffic(tr);
  return { tr, X, laneS, laneE: MSN.laneEnd + side * inward, v0, side, skewEnd, done: false };
}

export function msnPat2Spawn(): void {
  if (MSN.p2) return;
  const car = MSN.npcP2 ?? newPatrolCar(0, 0, 0);
  MSN.npcP2 = null;
  MSN.p2 = sendFor(car, C.cop2Behind, wayIn() ?? 1, INWARD.second, secondArrival(), C.cop2Skew);
  msnSirenStart2();
}

export function msnPat3Spawn(): void {
  if (!C.cop3On || !MSN.p2 || MSN.p3) return;
  const lane = wayIn(MSN.p2.laneS) ?? MSN.p2.laneS;
  MSN.p3 = sendFor(newPatrolCar(0, 0, 0), C.cop3Behind, lane, INWARD.third, thirdArrival(), C.cop3Skew);
}

function park(cop: ArrestCar): void {
  placeTraffic(cop.tr, cop.X, 0);
  Object.assign(cop.tr, { lane: cop.laneE, brk: 1, rot: msnCopRot(cop, 1) });
}

/** Lets the second car come from ahead (önden), out of sight; where its place is already in view it waits there. */
export function msnPat2Onden(): void {
  const { p2, tr } = MSN;
  if (!C.cop2Onden || !p2 || !tr) return;
  const unseen = Math.max(edgePosition() + 2, trfPos(tr) + C.carLen + 4);
  if (unseen < p2.X - 0.5) {
    placeTraffic(p2.tr, unseen, p2.v0);
    msnEv('p2_onden');
  } else {
    p2.X = unseen;
    park(p2);
    msnEv('p2_onden_bekle');
  }
}

function clearWayOf(cop: ChaseCar): void {
  const position = trfPos(cop);
  removeTraffic((car) => !car.msn && Math.abs(car.lane - cop.lane) < 0.9 && Math.abs(trfPos(car) - position) < 24);
}

function approach(cop: ArrestCar | null, arrival: () => number): void {
  if (!cop) return;
  const { tr } = cop;
  keepInTraffic(tr);
  if (MSN.endPos?.on && MSN.apb) cop.X = arrival();
  const left = cop.X - trfPos(tr);
  // One that waits drives on where the wreck would slide into it.
  if (cop.done && left < 0.5) return;
  const allowed = Math.sqrt(2 * C.cop2A * Math.max(0, left));
  cop.done = left <= 0.05 || (left < 0.4 && allowed < 1.2);
  setSpeed(tr, cop.done ? 0 : Math.min(cop.v0, allowed));
  tr.brk = tr.v < cop.v0 - 0.5 ? 1 : 0;

  const [far, near] = C.cop2LaneRange;
  const across = smoothstep((far - left) / (far - near));
  tr.lane = cop.laneS + (cop.laneE - cop.laneS) * across;
  tr.rot = msnCopRot(cop, across);
  clearWayOf(tr);
}

export const msnPat2Tick = (): void => approach(MSN.p2, secondArrival);
export const msnPat3Tick = (): void => approach(MSN.p3, thirdArrival);

function snap(cop: ArrestCar | null): void {
  if (!cop || cop.done) return;
  park(cop);
  cop.done = true;
}

export const msnPat3Snap = (): void => snap(MSN.p3);

/** Puts the cars that are still on their way where they belong. */
export function msnPat2Snap(): void {
  msnPat3Snap();
  snap(MSN.p2);
}
