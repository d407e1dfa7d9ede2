/** A hit holds the thief in his lane, and under a speed that falls until his accomplice has cut the cable. */

import { vib } from '../../../audio/sfx/haptics';
import { lerp, smoothstep } from '../../../core/math';
import { setSpeed } from '../helpers';
import { msnTone } from '../sound/cues';
import { MSN } from '../state';
import { MSN_CFG as C } from '../tuning';
import type { ChaseCar } from '../types';
import { reelIn } from './flight';
import { p2KacakSivilSinir, silenceBrain } from './overrule';
import { p2SeritSinir } from './ready';
import { P2EMP } from './tuning.data';
import type { Emp, Stun } from './types';

/** Recovered, he may be this much faster than before. */
const RECOVERED = 1.05;

export function newStun(n: number, thief: ChaseCar): Stun {
  const { vSon, kSon, yavK } = P2EMP.yav;
  const v0 = Math.max(C.thMinV, thief.v);
  // From 40 m/s the end speed is 27.8, and the first hit's share of 0.7 makes it 40 − 0.7 × 12.2 =
  // 31.4. From 25 m/s, `kSon` gives 23 instead, so that the stun never speeds him up.
  const end = lerp(v0, Math.min(vSon, v0 * kSon), yavK[n - 1]);
  // Caught in a lane change, he is held to the lane he was heading for.
  const lane = p2SeritSinir(thief.tgt ?? thief.lane);
  return { t: 0, n, v0, vSon: end, lane, tut: P2EMP.tut[n - 1], top: P2EMP.top[n - 1], takas: 0, kesildi: 0 };
}

export function p2TelKesildi(emp: Emp, st: Stun): void {
  st.kesildi = 1;
  msnTone(1500, 0.06, 0.05, 'square');
  msnTone(420, 0.12, 0.04, 'sawtooth', 0.07);
  vib(15);
  if (emp.kanca?.ph === 'bagli') reelIn(emp.kanca, true);
}

function speedCap({ t, tut, top, v0, vSon }: Stun): number {
  const { refSn, us } = P2EMP.yav;
  // Time stops counting at the cut, so recovery starts from the speed reached then. The first hit
  // gets to 5 / 20 = 0.25, and 0.25 to the power 1.6 is only 0.11 of its drop.
  const held = Math.min(1, Math.min(t, tut) / refSn);
  const floor = Math.max(C.thMinV, lerp(v0, vSon, held ** us));
  const recovered = t > tut ? smoothstep((t - tut) / top) : 0;
  return lerp(floor, Math.max(v0, MSN.vL) * RECOVERED, recovered);
}

export function stunTick(emp: Emp, st: Stun, thief: ChaseCar, dt: number): void {
  st.t += dt;
  // The third hit's `tut` is infinite, so this stun never runs out here and its `top` of 0 is
  // never divided by.
  if (st.t >= st.tut + st.top) {
    emp.st = null;
    return;
  }
  if (!st.kesildi && st.t >= st.tut) p2TelKesildi(emp, st);
  const cap = speedCap(st);
  if (thief.v > cap) {
    // At 0.1 s, 16 m/s too many are spread over the 0.4 s left, which is 40 m/s². After `inSn` the
    // divisor is `dt`, so any excess goes within the frame.
    const braking = Math.max(P2EMP.dec, (thief.v - cap) / Math.max(dt, P2EMP.inSn - st.t));
    setSpeed(thief, Math.max(cap, thief.v - braking * dt));
    thief.brk = 1;
  }
  p2KacakSivilSinir(thief, dt);
  silenceBrain(thief, MSN.th);
  thief.lane += (st.lane - thief.lane) * Math.min(1, 5 * dt);
}
