/**
 * The slow-motion scene of a structure that comes down on the police: the camera looks back at them, the car drives
 * itself and takes no harm, and nobody attacks.
 */

import { motorBus } from '../../../audio/buses';
import { audio } from '../../../audio/state';
import { guard } from '../../../core/guard';
import { clamp, smoothstep } from '../../../core/math';
import { takeHeldPedals } from '../../../physics/controls/pedals';
import { fovAX, fovZ } from '../../../render/camera';
import { FOV, render } from '../../../render/state';
import { PXM } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { S } from '../../../vehicle/state';
import { kuEmpBitir } from '../harpoon/attempt';
import { kuOnFrenBitir } from '../police/attack';
import { kuSeritBos, kuSivilOnde } from '../police/avoidance';
import { playerLane } from '../police/cars';
import { kuEnkazX } from '../police/sight';
import { KU, kuYkYk } from '../state';
import { KU_CFG as C } from '../tuning.data';
import { YK_SIN as K } from './tuning.data';
import type { SlowMotion, StandingStructure } from './types';

/** Another structure lets the scene go on at full strength for so long, s. */
const AGAIN = 1;
/** Who is further behind the player, or ahead of him, is not looked for, m. */
const SEEN = { behind: 80, ahead: 60 };
const PAN_RATE = 4;
const BUS_LAG = 0.08;
/** The car avoids civilians this far ahead, m, into a lane with so much room, and not under the structure before this. */
const DODGE = { sees: 32, room: 40, clear: 2 };

/** How strong the scene is at this time, 0 to 1. */
export const kuYkProfil = (t: number): number => smoothstep(Math.min(t / K.gir, (K.T - t) / K.cik));

function kuYkMotorK(level: number): void {
  const bus = motorBus();
  if (!bus || !audio.AC) return;
  const now = audio.AC.currentTime;
  bus.gain.cancelScheduledValues(now);
  bus.gain.setTargetAtTime(level, now, BUS_LAG);
}

const add = ({ hedef }: SlowMotion, { kesinL }: StandingStructure): void => {
  for (const car of kesinL) if (!hedef.includes(car)) hedef.push(car);
};

function callOffAttacks(): void {
  guard(kuEmpBitir, 'yik');
  for (const car of KU.cops) if (car.fst !== 'bekle' && !car.ykK) kuOnFrenBitir(car, 'yik');
  KU.atkC = null;
  KU.pinT = 0;
}

export function kuYkSinBasla(y: StandingStructure, lane: number | null): void {
  const yk = kuYkYk();
  if (!yk) return;
  const running = yk.cin;
  if (running) {
    running.t = Math.max(K.gir, Math.min(running.t, K.T - K.cik - AGAIN));
    running.y = y;
    running.lane = lane ?? running.lane;
    add(running, y);
    return;
  }
  yk.cin = { t: 0, y, lane: lane ?? playerLane(), hedef: [...y.kesinL], panM: K.panM, zoom: 1 };
  callOffAttacks();
  KU.slowK = 1;
  KU.kzsK = K.kazaK;
  guard(kuYkMotorK, K.motorK);
}

/** Gives the time, the camera and the sound back. Safe at any time. */
export function restorePace(): void {
  KU.slowK = KU.kzsK = 1;
  KU.cdx = 0;
  guard(kuYkMotorK, 1);
}

export function kuYkSinBitir(): void {
  const yk = kuYkYk();
  if (!yk?.cin) return;
  yk.cin = null;
  restorePace();
  takeHeldPedals(['gas', 'brake']);
}

/** How far the picture may be shifted before the road's left end shows, design units. */
function kuYkPanMax(): number {
  const zoom = Math.max(0.2, fovZ());
  const anchor = fovAX();
  return Math.max(0, zoom * (render.MSN3_BGX - K.solPay - S.wOff + anchor) - anchor - FOV.dx);
}

/** Brings the police cars under the structure into the picture. */
function kuYkKadraj(cin: SlowMotion, strength: number, dt: number): void {
  let [count, sum] = [0, 0];
  for (const car of cin.hedef) {
    const behind = S.dist - kuEnkazX(car).x;
    if (behind <= -SEEN.ahead || behind >= SEEN.behind) continue;
    count++;
    sum += behind;
  }
  const target = count ? clamp(sum / count + K.panPay, K.panMin, K.panMax) : K.panM;
  cin.panM += (target - cin.panM) * Math.min(1, PAN_RATE * dt);
  cin.zoom = 1 + ((count >= 2 ? K.zoom2 : K.zoom1) - 1) * strength;
  KU.cdx = Math.min(cin.panM * PXM * strength, kuYkPanMax());
}

function mayDodgeTo(lane: number, { y }: SlowMotion): boolean {
  const underIt = lane >= y.sr[0] && lane <= y.sr[1] && S.dist < y.x1 + DODGE.clear;
  return !underIt && kuSeritBos(lane, S.dist, DODGE.room);
}

function drive(cin: SlowMotion): void {
  S.gas = 1;
  S.brake = 0;
  if (kuSivilOnde(cin.lane, S.dist, DODGE.sees))
    for (let lane = 0; lane < C.lanes; lane++) {
      if (Math.abs(lane - cin.lane) !== 1 || !mayDodgeTo(lane, cin)) continue;
      cin.lane = lane;
      break;
    }
  S.lane = cin.lane;
}

/** `dt` is the slowed time. */
export function kuYkSinTick(cin: SlowMotion, dt: number): void {
  const real = KU.slowK > 0.05 ? dt / KU.slowK : dt;
  cin.t += real;
  if (cin.t >= K.T || KU.res || shell.SCREEN !== 'game') {
    kuYkSinBitir();
    return;
  }
  const strength = kuYkProfil(cin.t);
  KU.slowK = 1 - (1 - K.slow) * strength;
  kuYkKadraj(cin, strength, real);
  drive(cin);
  KU.pinT = 0;
  // No attack begins meanwhile, not even that of a car whose wait is over: it gets more than the longest frame.
  for (const car of KU.cops) if (car.fst === 'bekle' && car.bw !== null) car.bw = Math.max(car.bw, 0.1) + dt;
}
