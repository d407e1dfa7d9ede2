/** Cutting the cable: a button is held, and released while the cursor is in the green. */

import { vib } from '../../../audio/sfx/haptics';
import { TAU } from '../../../core/math';
import { KU_EMP_KES } from '../police.data';
import { KU } from '../state';
import type { Harpoon } from '../types';
import { kuSesZap } from './sound';

/** The feedback of a release lasts so long, s. */
export const FEEDBACK = 0.35;

export const cutTiming = () => KU_EMP_KES[KU.zor ?? 'kolay'];

/** The harpoon that holds the car. */
export const attachedHarpoon = (): Harpoon | null =>
  KU.on && KU.ph === 'kacis' && KU.emp?.st === 'bagli' ? KU.emp : null;

export const kuEmpBagli = (): boolean => attachedHarpoon() !== null;

/** The cursor's place on the bar, 0 to 1. */
export const kuEmpKesImlec = ({ hT }: Harpoon): number => 0.5 - 0.5 * Math.cos((TAU * hT) / cutTiming().T);

export const canPress = ({ hold, kesCd }: Harpoon): boolean => !hold && kesCd <= 0;

export function kuEmpKesBasti(pointerId: number): boolean {
  const emp = attachedHarpoon();
  if (!emp || !canPress(emp)) return false;
  emp.hold = true;
  emp.hT = 0;
  emp.holdPid = pointerId;
  vib(12);
  return true;
}

function letGo(emp: Harpoon): void {
  emp.hold = false;
  emp.holdPid = null;
}

function miss(emp: Harpoon): void {
  emp.kesCd = cutTiming().cd;
  emp.kesFx = -FEEDBACK;
}

/** Lets go of the cable cutter; true for a good cut. */
export function kuEmpKesBirak(): boolean {
  const { emp } = KU;
  if (!emp?.hold) return false;
  const { yesil, mukem, adim, bonus } = cutTiming();
  const off = Math.abs(kuEmpKesImlec(emp) - 0.5);
  letGo(emp);
  if (off > yesil) {
    miss(emp);
    vib(8);
    return false;
  }
  const perfect = off <= mukem;
  emp.cut = Math.min(1, emp.cut + adim + (perfect ? bonus : 0));
  emp.kesFx = FEEDBACK;
  kuSesZap(perfect ? 0.8 : 0.5);
  vib(perfect ? [20, 20, 30] : 22);
  return true;
}

export function kuEmpKesTick(emp: Harpoon, dt: number): void {
  if (emp.kesCd > 0) emp.kesCd -= dt;
  emp.kesFx = Math.abs(emp.kesFx) < dt ? 0 : emp.kesFx - Math.sign(emp.kesFx) * dt;
  if (!emp.hold) return;
  emp.hT += dt;
  if (emp.hT <= KU_EMP_KES.tutMax) return;
  letGo(emp);
  miss(emp);
}
