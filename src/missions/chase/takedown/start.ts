/** The takedown: from here on the thief is a wreck that slides to a stop, and nothing can be lost any more. */

import { guard } from '../../../core/guard';
import { clamp } from '../../../core/math';
import { chance } from '../../../core/random';
import { S } from '../../../vehicle/state';
import { msnApbInit } from '../autoBrake';
import { msnTaklaBasla } from '../crash/thief';
import { msnLog, topLane } from '../helpers';
import { msnPat2Onden, msnPat2Spawn, msnPat3Spawn } from '../partners/arrestCars';
import { msnNpcLeave } from '../partners/escort';
import { msnAnnCancel } from '../sound/calls';
import { msnChatCancel } from '../sound/chatter';
import { MSN } from '../state';
import { MSN_CFG as C } from '../tuning';
import type { ChaseCar, Takedown } from '../types';
import { IMPACTS } from './impact';

/** A squeezed car ends this many lanes nearer the barrier. */
const TO_BARRIER = 0.45;
/** The sliding body's swing, radians. */
const SWING = 0.14;

/** The side to which the patrol car pushes him. */
export const pushSide = (thief: ChaseCar): number => (S.laneVis < thief.lane ? 1 : -1);

/** The side of the nearest shoulder. */
export function msnSpikeDir(thief: ChaseCar): number {
  const lane = Math.round(thief.lane);
  return lane <= 0 || (lane < topLane() && chance(0.5)) ? -1 : 1;
}

function endLane(thief: ChaseCar, mode: Takedown): number {
  if (mode === 'sq' || mode === 'kes') {
    const side = Math.round(thief.lane) === 0 ? -1 : 1;
    return clamp(thief.lane + side * TO_BARRIER, -TO_BARRIER, topLane() + TO_BARRIER);
  }
  const side = mode === 'spike' ? msnSpikeDir(thief) : pushSide(thief);
  return side > 0 ? topLane() + C.shoulderL : -C.shoulderL;
}

function loseControl(thief: ChaseCar, mode: Takedown): void {
  const far = mode === 'spike' ? (MSN.spk?.k ?? 0) : 0;
  Object.assign(thief, { noHit: 1, tgt: null, sig: 0, brk: 0, nit: 0 });
  if (MSN.th) Object.assign(MSN.th, { sig: 0, nitOn: 0 });
  // biome-ignore format: one concern a line
  Object.assign(MSN, {
    ph: mode === 'pit' || mode === 'spike' ? 'crash' : 'sqstop', mode, method: mode,
    ct: 0, smT: 0, scrT: 0, noCol: true, sway: null, swayRot: 0, slip: false, yk: null,
    v0: thief.v, lane0: thief.lane, laneEnd: endLane(thief, mode),
    spkSlideT: C.slideT * (1 + C.spkSlideK * far), spkRot: SWING * (1 + C.spkRotK * far),
    fx: { sp: [], sm: [], db: [] },
  } satisfies Partial<typeof MSN>);
}

function gatherForArrest(): void {
  Object.assign(MSN, { apb: null, endK: 1, endPos: null, spkGhost: null, p2: null, p3: null });
  if (!C.cineOn) return;
  if (C.apbOn) msnApbInit();
  if (!C.cop2On) return;
  msnPat2Spawn();
  guard(msnPat2Onden);
  guard(msnPat3Spawn);
}

/** With `straight` he stops in the lane that he is in. */
export function msnCrashStart(mode: Takedown, straight = false): void {
  const { tr: thief } = MSN;
  if (!thief) return;
  msnAnnCancel(true);
  MSN.pm = null;
  msnChatCancel();
  msnNpcLeave();
  if (mode !== 'spike') MSN.spk = null;

  loseControl(thief, mode);
  if (straight) MSN.laneEnd = thief.lane;
  IMPACTS[mode](thief);
  if (mode === 'spike') guard(msnTaklaBasla);
  gatherForArrest();
  msnLog(mode);
}
