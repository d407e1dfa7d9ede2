/** The crew drags the container away, and it follows the player's lane changes late, on a spring. */

import { clamp, clamp01 } from '../../../core/math';
import { chance } from '../../../core/random';
import { LNS } from '../../../drive/lanes';
import { _T } from '../../../i18n/text';
import { PXM } from '../../../shell/raceLayout';
import { S } from '../../../vehicle/state';
import { msn3EkipAvgV, msn3Ropes } from '../crew';
import { msn3KontLenM } from '../geometry';
import { msn3Hint, msn3Log } from '../log';
import { msn3Kv } from '../rating';
import { msn3Creak } from '../sound/cues';
import { msn3DragStart, msn3DragTick } from '../sound/drag';
import { msn3Smoke, msn3SparkTick } from '../sparks';
import { MSN3 } from '../state';
import { msn3Sync } from '../traffic';
import { MSN3_CFG as C } from '../tuning.data';
import type { Convoy } from '../types';
import { msn3YawTick, queueImpulse } from '../yaw';
import { holdRopes, leadBots } from './ropes';
import { planStumbles, stumble, warnOfSlowness } from './stumbles';
import { msn3SavurTick } from './swing';

/** m/s from which on the container raises dust, and how many puffs a second. */
const DUST = { from: 3, rate: 5 };
/** How far it swings off the road, in lanes beyond the outermost. */
const OVER_EDGE = 0.6;

export function msn3PullStart(K: Convoy): void {
  Object.assign(MSN3, { ph: 'pull', cine: null, noTrf: C.noTrfAfterHook, pullStart: S.dist, prog: 0, pullT: 0 });
  MSN3.lastLane = S.lane;
  // It keeps its own lane at first, and so swings towards the player's.
  Object.assign(K, {
    ...{ free: false, h: 0, ropes: msn3Ropes(1), dLane: Math.round(S.laneVis), laneQ: [], latV: 0 },
    ...{ lcP: null, lcV: 0, yawTf: null, yawKq: null, v: msn3EkipAvgV() },
  } satisfies Partial<Convoy>);
  msn3Creak();
  planStumbles();
  msn3DragStart();
  msn3Log('pull');
  msn3Hint('pull', _T('📻 Polis peşimizde! Şerit değiştir → konteyneri savur!'), 2.4);
}

/** The player's change of lane turns the container at once, and moves it later. */
function followLane(K: Convoy): void {
  if (MSN3.lastLane !== null && S.lane !== MSN3.lastLane) {
    K.laneQ.push({ t: S.time + C.dorseLaneDelay, lane: S.lane });
    if (C.yawLead) queueImpulse(K, S.lane < MSN3.lastLane ? C.yawLeadKick : -C.yawLeadKick, C.yawLeadKickT);
  }
  MSN3.lastLane = S.lane;
  while (K.laneQ.length && K.laneQ[0].t <= S.time) K.dLane = K.laneQ.shift()?.lane ?? K.dLane;
}

function swingAcross(K: Convoy, dt: number): void {
  const omega = C.loadOmega;
  K.latV += (omega ** 2 * (K.dLane - K.dLaneVis) - 2 * C.loadZeta * omega * K.latV) * dt;
  const lane = K.dLaneVis + K.latV * dt;
  K.dLaneVis = clamp(lane, -OVER_EDGE, LNS.lanes - 1 + OVER_EDGE);
  if (K.dLaneVis !== lane) K.latV = 0;
}

function scrapeAlong(K: Convoy, dt: number): void {
  msn3SparkTick(dt);
  if (K.v > DUST.from && chance(DUST.rate * dt)) msn3Smoke(-Math.random() * msn3KontLenM() * PXM, 0);
  msn3DragTick(dt);
}

export function msn3PullTick(dt: number): void {
  const { K } = MSN3;
  if (!K) return;
  MSN3.pullT += dt;
  followLane(K);
  swingAcross(K, dt);
  K.v = clamp(msn3EkipAvgV(), K.v - msn3Kv('dorseDec') * dt, K.v + msn3Kv('dorseAcc') * dt);
  K.pos += K.v * dt;
  msn3YawTick(K, dt);
  holdRopes(K, dt);
  leadBots(K);
  scrapeAlong(K, dt);
  msn3SavurTick(K);

  MSN3.prog = clamp01((S.dist - MSN3.pullStart) / msn3Kv('escapeDist'));
  stumble();
  warnOfSlowness();
  if (!C.kontSync) return;
  msn3Sync(K.dorse, K.pos, K.v);
  K.dorse.lane = K.dLaneVis;
}
