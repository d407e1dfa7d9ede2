/** The thief's car does what his brain decides. */

import { clamp } from '../../../core/math';
import { inLaneVis, placeTraffic, trfPos } from '../../../drive/traffic';
import { S } from '../../../vehicle/state';
import { msnHit } from '../damage';
import { msnEv, setSpeed, topLane } from '../helpers';
import { msnSirenStart, msnSirenStart2 } from '../sound/siren';
import { MSN } from '../state';
import { MSN_CFG as C } from '../tuning';
import type { Brain, ChaseCar } from '../types';
import { msnThiefDecide } from './decide';
import { BEHIND_SHARE, msnThiefGuards } from './guards';
import { type Decision, UNDECIDED } from './mind';
import { msnNitroStart } from './nitroCue';
import { situationOf } from './situation';
import { msnSpikeDodge, msnSpikeThief } from './strip';

/** The share of the way to the new lane that he covers in a second: while he signals, and without aggression. */
const DRIFT_RATE = 1.5;
const TAME_RATE = 6;
/** Two rear hits are this far apart, s; a push leaves this much between the bumpers, m. */
const REAR_PAUSE = 1.5;
const BUMPER = 0.15;

const decision: Decision = { ...UNDECIDED };

function changeLane(thief: ChaseCar, th: Brain, d: Decision, dt: number): void {
  const side = d.start || (d.early && thief.tgt === null ? th.sigDir : 0);
  if (side) thief.tgt = clamp(Math.round(thief.lane) + side, 0, topLane());
  if (d.start) th.sigDir = 0;
  if (thief.tgt === null) return;
  const rate = th.sig > 0 ? DRIFT_RATE : C.aggrOn ? C.aggrLat : TAME_RATE;
  thief.lane += (thief.tgt - thief.lane) * Math.min(1, dt * rate);
  if (Math.abs(thief.tgt - thief.lane) >= 0.02) return;
  thief.lane = thief.tgt;
  thief.tgt = null;
  th.lcCool = Math.max(th.lcCool, 0.5);
}

function rock(thief: ChaseCar, dt: number): void {
  const { sway } = MSN;
  if (!sway) return;
  sway.t += dt;
  const left = thief.tgt === null ? Math.max(0, 1 - sway.t / sway.dur) : 0;
  if (thief.tgt === null) {
    // A second contact finds him already off the middle of his lane.
    sway.base ??= Math.round(thief.lane);
    thief.lane = sway.base + sway.dir * sway.amp * Math.sin(18 * sway.t) * left;
  }
  MSN.swayRot = 0.12 * Math.sin(14 * sway.t) * left;
  if (left === 0) MSN.sway = null;
}

function drive(thief: ChaseCar, th: Brain, dt: number): void {
  const { variant } = MSN;
  const seen = situationOf(thief, dt);
  variant.seen?.(seen, th);
  const d = msnThiefDecide(th, seen, Math.random, decision);
  variant.decided?.(d, thief, th);
  if (d.nitroStart > 0) msnNitroStart(d.nitroStart);
  if (d.esc) msnEv('blk_escape');
  setSpeed(thief, clamp(d.v, thief.v - d.dec * dt, thief.v + d.acc * dt));
  thief.nit = th.nitOn > 0 ? 1 : 0;
  thief.sig = th.sig;
  thief.sigDir = th.sigDir;
  thief.fake = th.sigFake ? 1 : 0;
  thief.brk = d.lamp ? 1 : 0;
  changeLane(thief, th, d, dt);
  if (C.aggrOn) msnThiefGuards(thief);
  rock(thief, dt);
  if (MSN.npc.length) msnSirenStart2();
}

/** One frame of the thief, from the radio call until the takedown. */
export function msnThiefStep(dt: number): void {
  const { tr: thief, th, spk } = MSN;
  if (!thief || !th) return;
  if (spk?.st === 'laid') msnSpikeThief(thief, spk, dt);
  else if (spk?.st === 'dodge') msnSpikeDodge(thief, spk, dt);
  else drive(thief, th, dt);
  // Sound may have become available only now.
  msnSirenStart();
}

/** The patrol car's nose has reached his tail: a hit when it is fast, else a push. */
export function msnThiefContact(thief: ChaseCar): void {
  const rel = trfPos(thief) - S.dist;
  if (!inLaneVis(thief.lane) || rel < -BEHIND_SHARE * C.carLen || rel > C.carLen) return;
  const closing = S.speed - thief.v;
  if (closing > C.contactDv && S.time - MSN.lastRear > REAR_PAUSE) msnHit(thief, closing);
  else if (closing > 0) S.speed = thief.v;
  const pushedTo = S.dist + C.carLen + BUMPER;
  placeTraffic(thief, pushedTo, thief.v);
  if (!C.aggrOn) return;
  // He cannot be pushed through a civilian: then the patrol car gives way.
  msnThiefGuards(thief);
  if (trfPos(thief) < pushedTo - BUMPER) S.dist = trfPos(thief) - C.carLen;
}
