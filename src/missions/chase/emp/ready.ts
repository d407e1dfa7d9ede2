/** Whether the EMP can be fired. */

import { clamp } from '../../../core/math';
import { msnGap, topLane } from '../helpers';
import { MSN } from '../state';
import { P2EMP } from './tuning.data';

export const inRange = (value: number, [from, to]: readonly [number, number]): boolean => value >= from && value <= to;

/** A shot is possible at all. */
export function p2EmpHazir(): boolean {
  const { emp, sp, tr, ph } = MSN;
  return MSN.on && emp !== null && sp !== null && tr !== null && ph === 'go' && !emp.bitti && emp.n < P2EMP.max;
}

/** The firing bar can be held only at some gaps; the other ways to fire work at any. */
export const p2Rev5Menzil = (): boolean => P2EMP.kip !== 'K' || (MSN.tr !== null && inRange(msnGap(), P2EMP.dugme));

/** The harpoon reaches him. */
export const p2EmpMenzilde = (): boolean => MSN.tr !== null && inRange(msnGap(), P2EMP.menzil);

/** Its button is bright. */
export function p2EmpKullanilir(): boolean {
  const { emp } = MSN;
  if (!emp || !p2EmpHazir() || !p2Rev5Menzil()) return false;
  return !emp.st && emp.cd <= 0 && !emp.sarj && !emp.kanca && !emp.mayin && !emp.ark;
}

/** The cable holds him. */
export function p2KancaTutulu(): boolean {
  const st = MSN.emp?.st;
  return Boolean(st && !st.kesildi && st.t < st.tut);
}

export const p2SeritSinir = (lane: number): number => clamp(Math.round(lane), 0, topLane());
