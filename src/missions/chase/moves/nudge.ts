/** Steering into the thief nudges him: the patrol car keeps its lane, and he loses a life. */

import { vib } from '../../../audio/sfx/haptics';
import { crashSnd } from '../../../audio/sfx/impacts';
import { onRoad, trfPos } from '../../../drive/traffic';
import { _L } from '../../../i18n/text';
import { showMsg } from '../../../vehicle/message';
import { shakeAtLeast } from '../../../vehicle/motion';
import { S } from '../../../vehicle/state';
import { gyzMsnKapi } from '../../eventGates';
import { msnSparks } from '../effects';
import { CHASE_COL, msnDodgeReq, msnEv, msnKafaFaz, msnLog } from '../helpers';
import { MSN } from '../state';
import { MSN_CFG as C } from '../tuning';
import type { ChaseCar } from '../types';
import { stagger, strike } from './strike';

/** The patrol car jolts this many lanes towards him. */
const JOLT = 0.12;

function tell(seconds: number, advice = ''): void {
  showMsg(`${_L('🚓 SENDELETTİN ')}${MSN.nudges}/${C.nudgeMax}${advice}`, CHASE_COL.warn, seconds);
}

/** The last nudge's takedown, once the road ahead can take the wreck. */
export function finishByNudge(): void {
  MSN.gyzBek = gyzMsnKapi('pit', 0) ? 0 : 1;
  if (MSN.gyzBek) return;
  MSN.pitHow = 'nudge';
  strike('pit');
}

export function msnNudge(thief: ChaseCar, dir: number): void {
  if (MSN.nudgeCd > 0) return;
  MSN.nudgeCd = C.nudgeCd;
  if (S.time - MSN.nudgeT > C.nudgeWin) MSN.nudges = 0;
  MSN.nudgeT = S.time;
  MSN.nudges = Math.min(C.nudgeMax, MSN.nudges + 1);

  stagger(thief, dir);
  msnSparks(8, -30, -8);
  crashSnd(0.45);
  shakeAtLeast(0.6);
  vib(40);
  S.laneVis = S.lane + dir * JOLT;
  msnLog(`nudge${MSN.nudges}`);

  if (MSN.nudges < C.nudgeMax) tell(1.6);
  else if (C.nudgeCapFollow && MSN.ph !== 'go') {
    MSN.nudges--;
    MSN.nudgeCapN++;
    msnEv('nudge_cap');
    tell(1.8, ` · ${C.spkHudReady && MSN.spkAuth ? _L('⛓ SPIKE KULLAN') : _L('MÜDAHALE İZNİ BEKLE')}`);
  } else {
    tell(1.2);
    finishByNudge();
    return;
  }
  msnDodgeReq();
}

function alongside(thief: ChaseCar, lane: number): boolean {
  return onRoad(lane) && Math.abs(thief.lane - lane) < 0.6 && Math.abs(trfPos(thief) - S.dist) < C.carLen + 0.5;
}

/** True when the chase takes a request for a lane change for itself. */
export function msnLaneBlock(dir: number): boolean {
  const { tr } = MSN;
  if (!MSN.on || !tr) return false;
  const nudges = msnKafaFaz() && alongside(tr, S.lane + dir);
  if (!nudges && MSN.ph !== 'cine') return false;
  S.laneQ = 0;
  if (nudges) msnNudge(tr, dir);
  return true;
}
