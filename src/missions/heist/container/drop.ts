/** The container slides off the trailer and falls, and the crew drives past it and ties it to its cars. */

import { vib } from '../../../audio/sfx/haptics';
import { clamp01 } from '../../../core/math';
import { between, chance } from '../../../core/random';
import { _L } from '../../../i18n/text';
import { PXM } from '../../../shell/raceLayout';
import { showMsg } from '../../../vehicle/message';
import { S } from '../../../vehicle/state';
import { CHASE_COL } from '../../chase/helpers';
import { msn3Cruise } from '../autopilot';
import { msn3Ekip } from '../crew';
import { MSN3_G0, msn3KontLenM } from '../geometry';
import { msn3Ev } from '../log';
import { msn3PlaceConvoy } from '../lorry';
import { msn3SesDusme } from '../sound/clips';
import { msn3CrashSnd } from '../sound/crash';
import { msn3Smoke, msn3Sparks, msn3SparksBack } from '../sparks';
import { MSN3 } from '../state';
import { MSN3_CFG as C } from '../tuning.data';
import type { Convoy } from '../types';
import { passingLane } from './civilians';
import { msn3PullStart } from './pull';

/** Bursts of sparks a second at the trailer's edge. */
const SLIDE_BURSTS = 40;
/** How far the falling container tips, radians, and what its speed loses meanwhile, m/s². */
const TIP = 0.22;
const AIR_DRAG = 3;
/** When the ropes go out, and how long that takes, s: the player's, and the others one after another. */
const ROPE = { own: 0.05, first: 0.3, next: 0.4, takes: 0.4 };

type Drop = NonNullable<Convoy['drop']>;

/** The crew brakes against a taut rope. */
function brakeAgainst(K: Convoy): void {
  const gap = K.pos - msn3KontLenM() - S.dist - C.carLen;
  const wish = Math.max(0, K.v + 0.4 * (gap - C.dropGap));
  Object.assign(S, { gas: 0, clutch: 1, laneQ: 0, brake: C.dropBrakeMatch ? clamp01((S.speed - wish) * 0.35) : 1 });
  MSN3.ropeTaut = 1;
}

function drivePast(lane: number, dt: number): void {
  S.lane = lane;
  S.laneQ = 0;
  msn3Cruise(MSN3.vL, dt);
  MSN3.ropeTaut = 0;
}

function enter(drop: Drop, st: Drop['st']): void {
  drop.st = st;
  drop.t = 0;
  msn3Ev(`drop_${st}`);
}

/** The lorry speeds up, and so the container slides back along its trailer. */
function slide(K: Convoy, drop: Drop, dt: number): void {
  const { bbox, postUst: bed } = MSN3_G0.dorse;
  K.v = Math.max(0, K.v - C.dropSlideDec * dt);
  K.pos += K.v * dt;
  if (chance(SLIDE_BURSTS * dt)) {
    const x = bbox.x0 + between(0, 6);
    if (C.sparkBack) msn3SparksBack(2, x, bed, MSN3.fx.sd);
    else msn3Sparks(2, x, bed);
  }
  if (K.pos - msn3KontLenM() / 2 >= K.tirPos + bbox.x0 / PXM) return;
  drop.h0 = K.h;
  enter(drop, 'fall');
}

function fall(K: Convoy, drop: Drop, dt: number): void {
  const share = Math.min(1, drop.t / C.dropFallT);
  K.h = drop.h0 * (1 - share ** 2);
  K.rot = -TIP * Math.sin(Math.PI * share);
  K.v = Math.max(0, K.v - AIR_DRAG * dt);
  K.pos += K.v * dt;
  if (share >= 1) land(K, drop);
}

function land(K: Convoy, drop: Drop): void {
  enter(drop, 'ground');
  // Not before: while the crew brakes, others come up from behind.
  if (MSN3.cine) MSN3.cine.lane = passingLane(K);
  Object.assign(K, { h: 0, rot: 0, free: true } satisfies Partial<Convoy>);
  // From this frame on the load is drawn where its own entry of the traffic is.
  msn3PlaceConvoy(K);
  if (!msn3SesDusme()) msn3CrashSnd(0.8);
  MSN3.shk = 1;
  vib([50, 30, 70]);
  const { w } = MSN3_G0.konteyner;
  for (let i = 0; i < 10; i++) msn3Smoke(between(-w, 0), 0);
  if (C.sparkBack) for (let i = 0; i < 3; i++) msn3SparksBack(5, between(-w, 0), 0);
  else msn3Sparks(14, between(-w, 0), 0);
  showMsg(_L('💥 KONTEYNER YERDE — öne geç, çekiyoruz!'), CHASE_COL.squeeze, 2.2);
}

/** The thrown hooks have done their work; ropes go to the container's front corners instead. */
function tieRopes({ ropes }: Convoy, t: number): void {
  if (MSN3.hk) ropes[0] = 0;
  if (MSN3.hkB) ropes[1] = 0;
  MSN3.hk = MSN3.hkB = null;
  ropes[0] = Math.min(1, Math.max(ropes[0], (t - ROPE.own) / ROPE.takes));
  for (let i = 1; i < ropes.length; i++) {
    const from = ROPE.first + ROPE.next * (i - 1);
    if (t > from) ropes[i] = Math.min(1, (t - from) / ROPE.takes);
  }
}

function waitForCrew(K: Convoy, t: number): void {
  let rearmost = Number.POSITIVE_INFINITY;
  for (const { rear } of msn3Ekip()) rearmost = Math.min(rearmost, rear);
  const passed = rearmost >= K.pos + C.passMargin;
  if (t < (passed ? C.dropPassWait : C.passMaxT)) return;
  if (!passed) K.pos = rearmost - C.ropeLen;
  K.drop = null;
  msn3PullStart(K);
}

export function msn3DropTick(dt: number): void {
  const { K, cine } = MSN3;
  if (!K?.drop || !cine) return;
  const { drop } = K;
  drop.t += dt;
  cine.t += dt;
  if (drop.st === 'ground') drivePast(cine.lane, dt);
  else brakeAgainst(K);

  if (drop.st === 'slide') slide(K, drop, dt);
  else if (drop.st === 'fall') fall(K, drop, dt);
  else {
    tieRopes(K, drop.t);
    waitForCrew(K, drop.t);
  }
}
