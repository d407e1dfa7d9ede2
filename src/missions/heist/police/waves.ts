/** Reinforcements join as the escape goes on, and others replace those that have crashed. */

import { chance } from '../../../core/random';
import { LNS } from '../../../drive/lanes';
import { trfPos } from '../../../drive/traffic';
import { _L } from '../../../i18n/text';
import { showMsg } from '../../../vehicle/message';
import { S } from '../../../vehicle/state';
import { CHASE_COL, removeTraffic } from '../../chase/helpers';
import { msn3CopMake } from '../cars';
import { msn3DorseRear } from '../geometry';
import { msn3Ev } from '../log';
import { msn3Kv } from '../rating';
import { msn3Beep } from '../sound/cues';
import { MSN3 } from '../state';
import { MSN3_CFG as C } from '../tuning.data';
import type { Convoy, Cop } from '../types';
import { playerSpeed, sameLane } from './cars';
import { msn3CopTarget } from './gap';

/** Old wrecks go once they are so far behind the player, m. */
const LEFT_BEHIND = 150;
/** A newcomer's share of the crew's speed, its spread over the road (m), and how soon it may change lane (s). */
const JOINS = { speedK: 0.97, spread: 20, settles: 0.5 };
/**
 * The load's lane costs more than one police car but less than two. The random part stays below 1,
 * so it only decides between lanes of equal cost.
 */
const COST = { load: 4, police: 3 };

/**
 * Such a wreck no longer counts as present, so a newcomer may take its place while it still lies
 * on the road.
 */
const isReplaced = (cop: Cop): boolean => cop.crashed && cop.crashT >= msn3Kv('copRespawnT');

const isLeftBehind = (cop: Cop): boolean => isReplaced(cop) && trfPos(cop.tr) < S.dist - LEFT_BEHIND;

function removeWrecks(): void {
  if (!MSN3.cops.some(isLeftBehind)) return;
  const gone = MSN3.cops.filter(isLeftBehind);
  MSN3.cops = MSN3.cops.filter((cop) => !gone.includes(cop));
  // The car is in two lists, the police and the traffic, and has to leave both. It is matched by
  // identity, through `tr`.
  removeTraffic((car) => gone.some(({ tr }) => tr === car));
}

function emptiestLane(K: Convoy): number {
  let best = 0;
  let least = Number.POSITIVE_INFINITY;
  for (let lane = 0; lane < LNS.lanes; lane++) {
    let cost = Math.random() + (lane === Math.round(K.dLaneVis) ? COST.load : 0);
    for (const { crashed, tr } of MSN3.cops) if (!crashed && sameLane(tr.lane, lane)) cost += COST.police;
    if (cost >= least) continue;
    least = cost;
    best = lane;
  }
  return best;
}

function announce(cop: Cop, wanted: number): void {
  MSN3.copMade++;
  msn3Ev(`cop_wave:${cop.i}:${wanted}`);
  if (C.copAtak && chance(C.copAtakP)) {
    cop.atak = 1;
    MSN3.atakN++;
    msn3Ev(`cop_atak:${cop.i}`);
    showMsg(_L('🚨 HIZLI POLİS!'), '#ff3b6b', 1.8);
  } else showMsg(_L('🚨 POLİS TAKVİYESİ!'), CHASE_COL.bad, 1.6);
  msn3Beep();
}

/**
 * At most one car joins per call, and `copNext` keeps the next one waiting even if several are
 * missing.
 */
export function msn3CopWaves(K: Convoy): void {
  removeWrecks();
  const wanted = msn3CopTarget();
  MSN3.copMax = Math.max(MSN3.copMax, wanted);
  let present = 0;
  for (const cop of MSN3.cops) if (!isReplaced(cop)) present++;
  if (present >= wanted || S.time < MSN3.copNext) return;

  const behind = msn3Kv('copSpawnBehind') + JOINS.spread * Math.random();
  const speed = JOINS.speedK * Math.max(playerSpeed(), K.v);
  // It starts behind whichever is further back, the player or the container. With the player at
  // 500, the container's rear at 480 and 60 m behind, that is 420.
  const cop = msn3CopMake(emptiestLane(K), Math.min(S.dist, msn3DorseRear()) - behind, speed);
  cop.lcCd = JOINS.settles;
  MSN3.copNext = S.time + msn3Kv('copSpawnGap');
  // Once `copMade` has reached the wanted number, a newcomer only fills a gap, without message or
  // beep. With 4 wanted, a car that joins at a count of 3 is announced, and one at 4 is logged as
  // a respawn.
  if (MSN3.copMade < wanted) announce(cop, wanted);
  else {
    MSN3.copRespawn++;
    msn3Ev(`cop_respawn:${cop.i}`);
  }
}
