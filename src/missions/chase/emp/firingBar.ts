/** The firing bar: hold the EMP's button, and let go while the cursor is in the green. */

import { vib } from '../../../audio/sfx/haptics';
import { TAU } from '../../../core/math';
import { msnTone } from '../sound/cues';
import { MSN } from '../state';
import { MSN_CFG as C } from '../tuning';
import { p2EmpHazir, p2EmpKullanilir, p2EmpMenzilde, p2Rev5Menzil, p2SeritSinir } from './ready';
import { p2Firlat } from './shot';
import { P2EMP } from './tuning.data';
import type { Emp, FiringBar } from './types';

/** The level's cursor period, green and perfect half widths, and pause after a bad release. */
const barPeriod = (): number => C.p2kT || P2EMP.kes.T;
export const greenHalf = (): number => C.p2kYesil || P2EMP.kes.yesil;
export const perfectHalf = (): number => Math.min(greenHalf(), P2EMP.kes.mukem);
const badPause = (): number => C.p2kCd || P2EMP.kes.cd;

/** The cursor (imleç) swings from 0 to 1 and back. */
export const p2KesImlec = ({ hT }: FiringBar): number => 0.5 - 0.5 * Math.cos((TAU * hT) / barPeriod());

export const p2KesTutuyor = (): boolean => MSN.emp?.kes?.hold === 1;

/** True when a finger now holds the button. */
export function p2KesBasla(finger: number | 'x'): boolean {
  const { emp } = MSN;
  if (!emp || MSN.press || !p2EmpKullanilir()) return false;
  emp.kes = { hold: 1, hT: 0, fx: 0 };
  MSN.press = { id: finger, mode: 'emp' };
  vib(12);
  return true;
}

export function dropEmpPress(): void {
  if (MSN.press?.mode === 'emp') MSN.press = null;
}

/** Too early, too late, or held too long: a short pause, and no shot. */
function p2KesKirmizi(emp: Emp, bar: FiringBar): void {
  bar.hold = 0;
  bar.fx = -P2EMP.kes.fxSn;
  emp.cd = badPause();
  msnTone(200, 0.12, 0.04, 'sawtooth');
  vib(8);
}

/** The finger lifts. A hold that is called off costs nothing. */
export function p2KesBirak(calledOff: boolean): void {
  const { emp, tr: thief } = MSN;
  if (!emp?.kes?.hold) return;
  const { kes: bar } = emp;
  dropEmpPress();
  bar.hold = 0;
  if (calledOff || !thief || !p2EmpHazir()) return;
  if (Math.abs(p2KesImlec(bar) - 0.5) > greenHalf()) {
    p2KesKirmizi(emp, bar);
    return;
  }
  bar.fx = P2EMP.kes.fxSn;
  const reached = p2EmpMenzilde() && p2Rev5Menzil();
  p2Firlat(p2SeritSinir(thief.lane), reached ? 'tam' : 'menzil');
  // He has slipped out of range while the button was held.
  if (!reached) emp.cd = Math.min(emp.cd, P2EMP.kes.cdMenzil);
}

export function p2KesTick(emp: Emp, bar: FiringBar, dt: number): void {
  if (bar.fx) bar.fx = Math.abs(bar.fx) < dt ? 0 : bar.fx - Math.sign(bar.fx) * dt;
  if (!bar.hold) return;
  if (MSN.ph !== 'go' || emp.bitti) {
    p2KesBirak(true);
    return;
  }
  bar.hT += dt;
  if (bar.hT <= P2EMP.kes.tutMax) return;
  dropEmpPress();
  p2KesKirmizi(emp, bar);
}
