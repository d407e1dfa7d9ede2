/** A crew (ekip) car comes up behind the thief, so that the player has one to change into. */

import { guard } from '../../../core/guard';
import { LNS, LONG_AGO } from '../../../drive/lanes';
import { onRoad, placeTraffic, trfPos } from '../../../drive/traffic';
import { S } from '../../../vehicle/state';
import { newPatrolCar } from '../cars';
import { topLane } from '../helpers';
import { msnSirenStart2 } from '../sound/siren';
import { MSN } from '../state';
import type { ChaseCar, Partner } from '../types';
import { p2Rev5EkipVar, p2TakasAday } from './escort';
import { p2Rev5Onu, spotFree } from './lanes';
import { P2EMP } from './tuning.data';

/** Where a new car starts: so far behind the player, and so much faster. */
const ARRIVAL = { behind: 30, faster: 6 };
/** The last resort: places beside the player, from his tail. */
const BY_THE_PLAYER = [-2, -12, 8, -22];

type Spot = readonly [lane: number, position: number];

/** A new patrol car behind the player. */
export function p2AiDogur(): Partner {
  const lane = Math.round(S.laneVis) === 0 ? topLane() : 0;
  const v = Math.max(MSN.tr?.v ?? 0, S.speed) + ARRIVAL.faster;
  const tr = newPatrolCar(S.dist - ARRIVAL.behind, lane, v);
  Object.assign(tr, { npc: 1, warnT: LONG_AGO } satisfies Partial<ChaseCar>);
  LNS.trf.push(tr);
  const partner: Partner = { tr, slot: -26, ahead: 32, st: 'trail', tgt: lane, lcCd: 0, lcT: 0, mode: null };
  MSN.npc.push(partner);
  guard(msnSirenStart2);
  return partner;
}

/** Behind the thief, in the lanes beside his; the player's lane comes later. */
function spotsBehind(thief: ChaseCar): Spot[] {
  const own = Math.round(thief.lane);
  const cost = (lane: number) => Math.abs(lane - thief.lane) + (lane === Math.round(S.laneVis) ? 2 : 0);
  const lanes = [...Array(LNS.lanes).keys()].filter((lane) => lane !== own).sort((a, b) => cost(a) - cost(b));
  return lanes.flatMap((lane) => P2EMP.ekip.yerM.map((metres): Spot => [lane, trfPos(thief) - metres]));
}

function spotsByThePlayer(thief: ChaseCar): Spot[] {
  const own = Math.round(S.laneVis);
  const his = Math.round(thief.lane);
  const lanes = [own - 1, own + 1].filter(onRoad).sort((a, b) => Number(a === his) - Number(b === his));
  const [from, to] = P2EMP.ekip.m;
  return lanes
    .flatMap((lane) => BY_THE_PLAYER.map((metres): Spot => [lane, S.dist + metres]))
    .filter(([, position]) => position >= trfPos(thief) + from && position <= trfPos(thief) + to);
}

function findSpot(thief: ChaseCar): Spot | undefined {
  const free = spotsBehind(thief).filter((spot) => spotFree(...spot));
  const open = free.find(([lane, position]) => !p2Rev5Onu(lane, position, null));
  return open ?? free[0] ?? spotsByThePlayer(thief).find((spot) => spotFree(...spot));
}

/** The car that has come, unless there is one already, or no room. */
export function p2EkipHazirla(): Partner | null {
  const { emp, tr: thief } = MSN;
  if (!emp || !thief || emp.n < P2EMP.ekip.gecN || emp.ariza || p2TakasAday() || p2Rev5EkipVar()) return null;
  const spot = findSpot(thief);
  if (!spot) return null;
  const [lane, position] = spot;
  const partner = p2AiDogur();
  partner.tgt = partner.tr.lane = lane;
  placeTraffic(partner.tr, position, Math.max(0, thief.v));
  return partner;
}
