/** Drives the player's car with its own pedals and gears while a scene runs. */

import { clamp, clamp01 } from '../../core/math';
import { trySetGear } from '../../physics/controls/gearChange';
import { tryStart } from '../../physics/ignition';
import { carGears, forwardGears } from '../../vehicle/gears';
import { kmh } from '../../vehicle/motion';
import { RTOP } from '../../vehicle/revs';
import { type Gear, S } from '../../vehicle/state';
import { MSN3 } from './state';

/** Seconds with the clutch down before the lever moves, and between two shifts. */
const CLUTCH_T = 0.08;
const SHIFT_PAUSE = 0.6;
/** After so long without a step it takes over anew, and has forgotten what it was about to do. */
const AWAY = 0.25;
/** Below these, km/h: no gear but first, and the clutch is let in gently. */
const CRAWL = 14;
const LAUNCH = 16;
/** Pedal travel in one step of a launch. */
const CLUTCH_IN = 0.03;
const CLUTCH_OUT = 0.04;
const KMH_PER_GEAR = 40;

const MSN3_AP = { tgt: null as Gear | null, holdT: 0, shiftCd: 0, last: Number.NEGATIVE_INFINITY };

function pedals(clutch: number, gas: number, brake: number): void {
  S.clutch = clutch;
  S.gas = gas;
  S.brake = brake;
}

/** The player doesn't shift, and so his message line tells him nothing of it. */
function engage(gear: Gear): void {
  const { msg, msgCol, msgT } = S;
  trySetGear(gear);
  Object.assign(S, { msg, msgCol, msgT });
}

function shift(dt: number): void {
  const { tgt } = MSN3_AP;
  pedals(1, 0, 0);
  MSN3_AP.holdT += dt;
  if (!tgt || MSN3_AP.holdT < CLUTCH_T) return;
  engage(tgt);
  MSN3_AP.tgt = null;
  MSN3_AP.shiftCd = SHIFT_PAUSE;
}

/** It asks for more than the gear gives, early in a scene. */
function wantsKickDown(wish: number, lower: Gear): boolean {
  const early = MSN3.ph === 'drop' || (MSN3.ph === 'pull' && MSN3.pullT < 6);
  if (!early || wish - S.speed <= 3 || S.rpm >= 0.55 * RTOP()) return false;
  const ratios = carGears();
  return (S.rpm * ratios[lower]) / ratios[S.gear] < RTOP() - 700;
}

/** The gear to change to, if any. */
function nextGear(wish: number, gas: number, gears: readonly Gear[]): Gear | null {
  const at = gears.indexOf(S.gear);
  if (S.clutch >= 0.2 || MSN3_AP.shiftCd > 0) return null;
  if (gas > 0 && S.rpm > RTOP() - 450 && at < gears.length - 1) return gears[at + 1];
  if (at === 0 || kmh() < CRAWL) return null;
  const lugs = S.rpm < 1900 && S.speed > 1;
  return lugs || wantsKickDown(wish, gears[at - 1]) ? gears[at - 1] : null;
}

function launch(): void {
  const clutch = clamp01(S.clutch + (S.rpm < 2400 ? CLUTCH_IN : -CLUTCH_OUT));
  pedals(clutch, S.rpm < 3400 ? 1 : S.rpm > 4600 ? 0.3 : 0.7, 0);
}

function driveOn(wish: number): void {
  const gears = forwardGears();
  const over = S.speed - wish;
  const gas = over < -0.3 ? Math.min(1, 0.3 - 0.6 * over) : 0;
  const brake = over > 0.4 ? Math.min(1, 0.35 * over + 0.1) : 0;

  if (S.gear === 'N' || S.gear === 'R') {
    pedals(1, 0, 0);
    engage(gears[clamp(Math.round(kmh() / KMH_PER_GEAR), 0, gears.length - 1)]);
    return;
  }
  const next = nextGear(wish, gas, gears);
  if (next) {
    Object.assign(MSN3_AP, { tgt: next, holdT: 0 });
    shift(0);
    return;
  }
  if (S.gear !== '1' && kmh() < CRAWL) {
    pedals(1, gas, brake);
    engage('1');
  } else if (S.gear === '1' && kmh() < LAUNCH && gas > 0) launch();
  else pedals(0, gas, brake);
}

/** One frame towards a speed, m/s. */
export function msn3Cruise(wish: number, dt: number): void {
  if (S.time - MSN3_AP.last > AWAY) Object.assign(MSN3_AP, { tgt: null, holdT: 0, shiftCd: 0 });
  MSN3_AP.last = S.time;
  MSN3_AP.shiftCd = Math.max(0, MSN3_AP.shiftCd - dt);
  if (!S.running) {
    pedals(1, 0, 1);
    if (S.cranking <= 0) tryStart();
  } else if (MSN3_AP.tgt) shift(dt);
  else driveOn(wish);
}
