/** How hard the attached harpoon holds the car back. */

import { vib } from '../../../audio/sfx/haptics';
import { clamp01 } from '../../../core/math';
import { shakeStage } from '../../../crash3d/state';
import { forwardGears, gearNumber } from '../../../vehicle/gears';
import { RTOP } from '../../../vehicle/revs';
import { S } from '../../../vehicle/state';
import { KU_EMP } from '../police.data';
import type { Harpoon } from '../types';
import { kuSesZap } from './sound';

/** What a low gear, high revs and wheelspin take off it. */
const WEIGHTS = { gear: 0.4, revs: 0.3, spin: 0.3 };
const FULL_SPIN = 0.25;

/** The share of the pull that is left. */
export function kuEmpKarsi(): number {
  const gears = forwardGears().length;
  const number = gearNumber(S.gear);
  const gear = number ? clamp01((gears - number) / (gears - 1)) : 0;
  const revs = clamp01((S.rpm / RTOP() - 0.5) / 0.4);
  const spin = clamp01(S.spin / FULL_SPIN);
  return Math.max(KU_EMP.ikK, 1 - WEIGHTS.gear * gear - WEIGHTS.revs * revs - WEIGHTS.spin * spin);
}

/** The longer it holds, the harder it pulls. Returns the factor. */
export function growPull(emp: Harpoon): number {
  const { esik, kademeK } = KU_EMP;
  const step = emp.t >= esik[1] ? 3 : emp.t >= esik[0] ? 2 : 1;
  if (emp.kademe !== 0 && emp.kademe !== step) {
    kuSesZap(0.5 + 0.25 * step);
    vib([40 * step, 25, 60 * step]);
    shakeStage(0, 0.25 * step);
  }
  emp.kademe = step;
  return kademeK[step - 1];
}
