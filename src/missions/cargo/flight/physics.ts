/** Flies the plane. It depends on nothing but the plane, the controls and the time. */

import { clamp, clamp01 } from '../../../core/math';
import { KU_CFG as C, KU_FIZ2 as F } from '../tuning.data';
import type { Controls, Flaps, Plane, Touchdown } from '../types';
import { type Air, DEG, type FlightMode, kuAero, kuTrimTh, kuYavasCak, kuYavasK, kuYavasUy } from './aero';
import { stepPitch, stepTail } from './pitch';

interface LiftOff {
  tip: 'kalkti';
  v: number;
  flap: Flaps;
}

export interface Contact {
  tip: 'temas';
  vy: number;
  th: number;
  v: number;
  sonuc: Touchdown;
  /** It was stalled. */
  stall: boolean;
  /** It has fallen out of the air, and not met the road yet. */
  hava: boolean;
}

export type FlightEvent = LiftOff | Contact;

/** The wheels brake by themselves below this power and above this speed. */
const BRAKES = { thr: 0.15, v: 0.5 };
const AUTOPILOT_THRUST = 0.55;
/** The gear carries the plane from here on. */
const LOCKED = 0.999;

const thrustOf = ({ thr, v }: Plane): number => C.T0 * thr * Math.max(0, 1 - v / C.vT);
const brakes = ({ thr, v }: Plane): boolean => thr < BRAKES.thr && v > BRAKES.v;

function stepEngine(P: Plane, lever: number, dt: number): void {
  P.thr += (clamp01(lever) - P.thr) * Math.min(1, dt / C.thrTau);
}

export function kuTemas(vy: number, th: number, v: number, gearDown: boolean): Touchdown {
  if (!gearDown) return 'govde';
  if (th < C.thTouchMin || v > C.vTouchMax || -vy > C.vyCak) return 'cakilma';
  return -vy > C.vyHasar ? 'sert' : 'yumusak';
}

function approach(P: Plane, dt: number): void {
  P.v = Math.max(0, P.v + clamp(((P.vHedef ?? C.yakV) - P.v) * 0.8, -2, 4) * dt);
  P.vy = 0;
  P.th = kuTrimTh(P);
  P.stall = false;
  stepEngine(P, AUTOPILOT_THRUST, dt);
  P.x += P.v * dt;
}

function loadingRoll(P: Plane, lever: number, dt: number): void {
  P.h = 0;
  P.vy = 0;
  P.gnd = true;
  P.th -= clamp(P.th, -6 * dt, 6 * dt);
  stepEngine(P, lever, dt);
  const drag = C.mu * C.g + 4e-5 * P.v ** 2 + 0.25 * P.ramp + (brakes(P) ? 0.5 * C.frenA : 0);
  P.v = Math.max(0, P.v + (thrustOf(P) - drag) * dt);
  P.x += P.v * dt;
}

function victoryClimb(P: Plane, dt: number): void {
  P.gnd = false;
  if (P.th < 10) P.th = Math.min(10, P.th + 2 * dt);
  P.vy = Math.max(8, P.vy);
  P.h += P.vy * dt;
  P.x += P.v * dt;
}

/** Notes what the air does to the plane, for the panel and the warnings. */
function readAir(P: Plane, { st, buf, a, aS }: Air, mode: FlightMode, h: number): void {
  P.yavasUy = kuYavasUy(P, mode);
  P.stall = P.stallL = st && !P.gnd;
  P.buf = P.gnd ? 0 : buf;
  P.alpha = a / DEG;
  P.aS = aS / DEG;
  P.stK = P.gnd ? 0 : P.stK + ((st ? 1 : 0) - P.stK) * (1 - Math.exp(-h / F.stallTau));
}

function roll(P: Plane, { L, D }: Air, mode: FlightMode, h: number): LiftOff | null {
  const thrust = thrustOf(P);
  const up = L + thrust * Math.sin(P.th * DEG) - C.g;
  const braking = mode === 'inis' && brakes(P) ? C.frenA : 0;
  const forward = thrust * Math.cos(P.th * DEG) - D - C.mu * Math.max(0, C.g - L) - braking;
  P.v = Math.max(0, P.v + forward * h);
  P.vy = 0;
  if (mode !== 'kalkis' || up <= 0 || P.th <= 0.5) return null;
  P.gnd = false;
  P.vy = up * h;
  return { tip: 'kalkti', v: P.v, flap: P.flap };
}

function fly(P: Plane, { L, D, gam }: Air, mode: FlightMode, h: number): void {
  const thrust = thrustOf(P);
  const lift = L * kuYavasK(P, mode);
  const [sin, cos] = [Math.sin(gam), Math.cos(gam)];
  P.v = Math.max(0, P.v + (thrust * Math.cos(P.th * DEG) - D * cos - lift * sin) * h);
  P.vy += (thrust * Math.sin(P.th * DEG) - D * sin + lift * cos - C.g) * h;
  P.h += P.vy * h;
}

function fallFromAir(P: Plane): Contact {
  const { vy, th, v } = P;
  P.kirik = true;
  P.stall = P.yavasUy = false;
  return { tip: 'temas', vy, th, v, sonuc: 'cakilma', stall: true, hava: true };
}

function touchDown(P: Plane): Contact {
  const { vy, th, v, stall } = P;
  const sonuc = kuTemas(vy, th, v, P.gearPos >= LOCKED);
  P.h = P.vy = 0;
  P.gnd = true;
  P.stall = false;
  P.kirik = sonuc === 'cakilma' || sonuc === 'govde';
  return { tip: 'temas', vy, th, v, sonuc, stall, hava: false };
}

/** `event` is what has happened earlier in this frame. */
function substep(P: Plane, stick: number, mode: FlightMode, h: number, event: FlightEvent | null): FlightEvent | null {
  const air = kuAero(P);
  readAir(P, air, mode, h);
  stepPitch(P, stick, air, mode, h);
  stepTail(P, h);
  let happened = event;
  if (P.gnd) {
    const lifted = roll(P, air, mode, h);
    // A contact stands, even if the plane bounces off again at once.
    if (event?.tip !== 'temas') happened = lifted ?? event;
  } else {
    fly(P, air, mode, h);
    if (!event && kuYavasCak(P, mode)) return fallFromAir(P);
    if (P.h <= 0) happened = touchDown(P);
  }
  P.x += P.v * h;
  return happened;
}

/** The swaying in the wind. Only the gust is felt, the rest is seen. */
function sway(P: Plane, dt: number): void {
  P.tt += dt;
  if (P.gnd) {
    P.roll -= P.roll * Math.min(1, 3 * dt);
    P.salTh = 0;
    return;
  }
  const { tt: t } = P;
  const k = Math.min(1, P.h / 4);
  const slow = k * C.yalRoll * (Math.sin(0.63 * t) + 0.5 * Math.sin(1.71 * t + 0.5));
  const quick = 0.5 * C.yalTur * Math.sin(2.9 * t + 1.3);
  const shaking = 2.2 * P.buf * (Math.sin(5.3 * t) + Math.sin(7.9 * t + 0.9));
  P.roll += (slow + quick + shaking - P.roll) * (1 - Math.exp(-1.5 * dt));
  P.salTh = k * C.yalPitch * (Math.sin(1.07 * t) + 0.5 * Math.sin(2.3 * t + 1));
  P.vy += k * C.yalVy * Math.sin(0.8 * t + 0.3) * dt;
}

function handFlown(P: Plane, { thr, joy }: Pick<Controls, 'thr' | 'joy'>, mode: FlightMode, dt: number) {
  stepEngine(P, thr, dt);
  P.gearPos = clamp01(P.gearPos + ((P.gear ? 1 : -1) * dt) / C.gearT);
  const stick = clamp(joy, -1, 1);
  // The margin keeps an exact multiple from getting a step more.
  const steps = Math.max(2, Math.ceil(dt / F.hMax - 1e-9));
  let event: FlightEvent | null = null;
  for (let i = 0; i < steps; i++) {
    event = substep(P, stick, mode, dt / steps, event);
    if (event?.tip === 'temas' && event.hava) break;
  }
  sway(P, dt);
  return event;
}

/** One frame of flight. Returns a lift-off or a contact with the road. */
export function kuFizik(
  P: Plane,
  controls: Pick<Controls, 'thr' | 'joy'>,
  frameTime: number,
  mode: FlightMode,
): FlightEvent | null {
  if (!(frameTime > 0)) return null;
  const dt = Math.min(frameTime, F.dtMax);
  P.uyari = null;
  P.yavasUy = false;
  if (mode === 'inis' || mode === 'kalkis') return handFlown(P, controls, mode, dt);
  if (mode === 'oto') approach(P, dt);
  else if (mode === 'yuk') loadingRoll(P, controls.thr, dt);
  else victoryClimb(P, dt);
  return null;
}
