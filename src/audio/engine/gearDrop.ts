// After an upshift the heard speed glides down towards the new gear's, even while the clutch is still pressed and
// the true speed hangs. The physics never knows of it.

import { clamp01, TAU } from '../../core/math';
import { shell } from '../../shell/state';
import { WHEEL_R } from '../../vehicle/constants';
import { carFinal, carGears } from '../../vehicle/gears';
import { RTOP } from '../../vehicle/revs';
import { type Gear, S } from '../../vehicle/state';
import type { Seconds } from '../nodes';
import type { SoundProfile } from '../profiles/profile';
import { limiterHold } from '../sfx/limiterGate';
import { audio, KTM, VD } from '../state';
import { sesProfil } from './activeProfile';
import { heardGear } from './heardGear';

const FALL: Seconds = 0.06;
const RISE: Seconds = 0.025;
const LONGEST: Seconds = 4;
/** The share of the way that is made before the clutch comes back. */
const SHARE_BEFORE_RELEASE = 0.7;
/** In rpm: smaller steps need no glide; the least gap that dips the level fully; near enough to end. */
const SMALLEST_STEP = 250;
const SMALLEST_DIP = 400;
const MET = 30;

/** The speed that the wheels (teker) impose on the engine in a gear, rpm. */
export function vdTeker(gear: Gear): number {
  const ratio = carGears()[gear] ?? 0;
  return ratio > 0 ? (Math.abs(S.speed) / (TAU * WHEEL_R)) * 60 * ratio * carFinal() : 0;
}

/** The speed that is heard, and that the tachometer shows. */
export function vdR(): number {
  return VD.on ? VD.r : S.rpm;
}

function dropOff(): void {
  VD.on = false;
  VD.w = 0;
}

/** Ends (kapat) the drop. If the gear has taken hold, its shimmer follows. */
function vdKapat(): void {
  if (VD.on && VD.rel && KTM.gSon > 0 && audio.AC) KTM.t0 = audio.AC.currentTime;
  dropOff();
}

function begin(): void {
  const top = RTOP();
  const wheels = vdTeker(S.gear);
  const from = Math.max(S.rpm, limiterHold() * top);
  if (S.rpm < 0.45 * top || wheels <= 0 || wheels >= from - SMALLEST_STEP) return;
  if (!VD.on) {
    VD.r = from;
    VD.p = S.rpm;
  }
  VD.on = true;
  VD.rel = false;
  VD.t = 0;
  VD.d0 = Math.max(SMALLEST_DIP, VD.r - wheels);
}

function aim({ vdd }: SoundProfile): number {
  // Once released, the note does not climb back before the true speed has turned.
  if (VD.rel) return S.rpm < VD.p ? Math.min(S.rpm, VD.r) : S.rpm;
  const wheels = vdTeker(S.gear);
  if (S.gas >= 0.5 || wheels <= 0) return S.rpm;
  const { 2: share = -1 } = vdd || [];
  return S.rpm - (share >= 0 ? share : SHARE_BEFORE_RELEASE) * Math.max(0, S.rpm - wheels);
}

function glideOn(P: SoundProfile, inGear: boolean, dt: Seconds): void {
  VD.t += dt;
  if (inGear && S.clutch < 0.3 && !VD.rel) {
    VD.rel = true;
    VD.d0 = SMALLEST_DIP;
  }
  const gap = aim(P) - VD.r;
  const [fall = 0] = P.vdd || [];
  VD.r += gap * (1 - Math.exp(-dt / (gap >= 0 ? RISE : fall > 0 ? fall : FALL)));
  VD.p = S.rpm;
  VD.d0 = Math.max(VD.d0, VD.r - S.rpm);
  VD.w = clamp01((VD.r - S.rpm) / VD.d0);
  if ((VD.rel && Math.abs(VD.r - S.rpm) < MET) || VD.t > LONGEST) vdKapat();
}

/** One frame of the gear drop, in which the heard engine speed glides down after an upshift. */
export function vdTick(dt: Seconds): void {
  VD.S = S;
  const P = sesProfil();
  const stopped = !S.running || S.gear === 'R';
  if (stopped) VD.g = 0;
  if (stopped || shell.SCREEN !== 'game' || P.vdd === 0) {
    dropOff();
    return;
  }
  const gear = heardGear(S.gear);
  if (gear > 0) {
    if (VD.g > 0 && gear > VD.g) begin();
    else if (gear < VD.g) vdKapat();
    VD.g = gear;
  }
  if (VD.on) glideOn(P, gear > 0, dt > 0 ? dt : 1 / 60);
}
