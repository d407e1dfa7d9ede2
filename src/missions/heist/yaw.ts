/** The dragged container turns about its vertical axis. A positive angle brings its front towards the camera. */

import { clamp, TAU } from '../../core/math';
import { between, spread } from '../../core/random';
import { S } from '../../vehicle/state';
import { msn3YawSel } from './convoy/yaw';
import { msn3Ev } from './log';
import { MSN3 } from './state';
import { MSN3_CFG as C } from './tuning.data';
import type { Convoy } from './types';

/** The time constant of the felt acceleration, s. */
const FEEL_T = 0.15;
/** Radians from which on a target counts as a swing to that side. */
const SWINGS = 0.02;
/** m/s²: the container is steadier while it speeds up, and braking pushes it farther out. */
const PULLED = { from: 1, adds: 0.12 };
const BRAKED = -1.5;

function feelAcceleration(K: Convoy, dt: number): void {
  const change = K.v - (K.vPrev ?? K.v);
  K.vPrev = K.v;
  K.acc += (change / dt - K.acc) * Math.min(1, dt / FEEL_T);
}

/** How fast the load is asked to move across the road, lanes a second: a critically damped follower of the command. */
function drive(K: Convoy, dt: number): number {
  if (C.yawDrive !== 'cmd') return K.latV;
  const at = K.lcP ?? K.dLaneVis;
  if (K.lcP === null) K.lcV = 0;
  const command = C.yawLead ? S.lane : K.dLane;
  K.lcV += (C.loadOmega ** 2 * (command - at) - 2 * C.loadOmega * K.lcV) * dt;
  K.lcP = at + K.lcV * dt;
  return K.lcV * C.yawCmdK;
}

/** Each swing is a little different, and a swing towards the camera is larger. */
function swingTarget(K: Convoy, dt: number): number {
  const target = clamp(-drive(K, dt) * C.yawK, -C.yawTgtMax, C.yawTgtMax);
  const side = Math.abs(target) > SWINGS ? Math.sign(target) : 0;
  if (side && side !== K.yawSg) {
    K.yawSg = side;
    K.yawR = 1 + spread(C.yawRnd);
  }
  return target * C.yawAsym[target > 0 ? 0 : 1] * K.yawR;
}

function smoothed(K: Convoy, target: number, dt: number): number {
  if (C.yawTgtTau <= 0) return target;
  const before = K.yawTf ?? target;
  K.yawTf = before + (target - before) * Math.min(1, dt / C.yawTgtTau);
  return K.yawTf;
}

/** The road's unevenness. */
function tremble(K: Convoy, dt: number): number {
  K.yawN += dt;
  const { yawN: t, yawPh: phase } = K;
  const strength = C.yawNoise * Math.min(1.3, K.v / 40);
  return strength * (0.6 * Math.sin(1.3 * t + phase) + 0.4 * Math.sin(3.1 * t + 2 * phase));
}

function turnTowards(K: Convoy, target: number, dt: number): void {
  const omega = TAU * C.yawF;
  const damping = C.yawZeta + (K.acc > PULLED.from ? PULLED.adds : 0);
  // After a spin it rests at the nearest turn.
  const rest = target + TAU * Math.round((K.yaw - target) / TAU);
  let push = omega ** 2 * (rest - K.yaw) - 2 * damping * omega * K.yawW;
  if (K.acc < BRAKED) push += (K.yaw >= 0 ? 1 : -1) * (BRAKED - K.acc) * C.yawBrakeK * omega;
  K.yawW += push * dt;
}

/** Gives it the share of a waiting impulse that falls into this frame. */
function spreadImpulse(K: Convoy, dt: number): void {
  const { yawKq: impulse } = K;
  if (!impulse) return;
  const part = impulse.w * Math.min(1, dt / Math.max(dt, impulse.t));
  K.yawW += part;
  impulse.w -= part;
  impulse.t -= dt;
  if (impulse.t <= 0 || Math.abs(impulse.w) < 1e-6) K.yawKq = null;
}

export function msn3YawTick(K: Convoy, dt: number): void {
  if (dt <= 0) return;
  feelAcceleration(K, dt);
  const target = smoothed(K, swingTarget(K, dt), dt) + tremble(K, dt);
  turnTowards(K, target, dt);
  spreadImpulse(K, dt);
  K.yaw += K.yawW * dt;
  if (K.yaw > Math.PI) K.yaw -= TAU;
  else if (K.yaw < -Math.PI) K.yaw += TAU;
  msn3YawSel(K);
}

/** Adds an impulse, rad/s, to one that is still being spread. */
export function queueImpulse(K: Convoy, w: number, seconds: number): void {
  K.yawKq = { w: (K.yawKq?.w ?? 0) + w, t: Math.max(K.yawKq?.t ?? 0, seconds) };
}

/** A blow turns the container, or spins it. */
export function msn3YawKick(dir: number, spin: boolean): void {
  const { K } = MSN3;
  if (!K) return;
  const w = (dir >= 0 ? 1 : -1) * (spin ? C.yawSpinW : between(...C.yawCrashW));
  if (C.yawKickT > 0) queueImpulse(K, w, C.yawKickT);
  else K.yawW += w;
  msn3Ev(`yaw_kick:${spin ? 'spin' : 'big'}`);
}
