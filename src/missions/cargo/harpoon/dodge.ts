/** Whether the player has dodged the shot, judged by his lane and speed of a moment ago. */

import { S } from '../../../vehicle/state';
import { KU_EMP } from '../police.data';
import { KU } from '../state';
import type { DriveHistory, Harpoon } from '../types';

const SAMPLES = 48;
/** With the brake pedal down, less braking is enough. */
const HARD_ON_BRAKES = { pedal: 0.7, share: 0.55 };

export const newHistory = (): DriveHistory => ({
  t: new Float32Array(SAMPLES),
  l: new Float32Array(SAMPLES),
  v: new Float32Array(SAMPLES),
  i: 0,
  n: 0,
});

/** Notes lane and speed, once a frame. */
export function kuEmpKayit(): void {
  const { empH } = KU;
  if (!empH) return;
  empH.t[empH.i] = KU.t;
  empH.l[empH.i] = S.laneVis;
  empH.v[empH.i] = S.speed;
  empH.i = (empH.i + 1) % SAMPLES;
  empH.n = Math.min(SAMPLES, empH.n + 1);
}

/** The newest sample that is at least so old, or else the oldest. */
function kuEmpGecmis(seconds: number): { lane: number; speed: number; t: number } {
  const { empH } = KU;
  if (!empH?.n) return { lane: S.laneVis, speed: S.speed, t: KU.t };
  const oldest = empH.i - empH.n + SAMPLES;
  let found = oldest % SAMPLES;
  for (let k = 1; k < empH.n; k++) {
    const next = (oldest + k) % SAMPLES;
    if (empH.t[next] > KU.t - seconds) break;
    found = next;
  }
  return { lane: empH.l[found], speed: empH.v[found], t: empH.t[found] };
}

/** How he has dodged: by a change of lane, by braking, or by accelerating. */
export function dodgeOf({ aimLane }: Harpoon): Harpoon['neden'] {
  const { serit, ses, fren, gaz } = KU_EMP.dodge;
  const before = kuEmpGecmis(KU_EMP.pencere);
  const gained = (S.speed - before.speed) / Math.max(0.05, KU.t - before.t);
  if (Math.abs(S.laneVis - before.lane) > serit || Math.abs(S.laneVis - aimLane) > ses) return 'serit';
  if (-gained > fren || (S.brake > HARD_ON_BRAKES.pedal && -gained > fren * HARD_ON_BRAKES.share)) return 'fren';
  return gained > gaz ? 'gaz' : null;
}
