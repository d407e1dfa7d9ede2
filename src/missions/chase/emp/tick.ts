/** The EMP's frame. It comes after the chase's own, and so has the last word on the thief. */

import { guard } from '../../../core/guard';
import { MSN } from '../state';
import type { ChaseCar } from '../types';
import { p2ArizaTick } from './breakdown';
import { p2AiTick } from './cutOff';
import { p2EskiTick, p2RefakatTick, p2Rev5Devir } from './escort';
import { p2KesTick } from './firingBar';
import { p2KancaTick } from './flight';
import { otherModesTick } from './otherModes';
import { stunTick } from './stun';
import { P2EMP } from './tuning.data';
import type { Emp } from './types';

function shotTick(emp: Emp, thief: ChaseCar, dt: number): void {
  otherModesTick(emp, thief, dt);
  if (emp.kes) p2KesTick(emp, emp.kes, dt);
  if (emp.kanca) p2KancaTick(emp, emp.kanca, dt);
  if (!emp.isin) return;
  emp.isin.t += dt;
  // The reel keeps turning while the harpoon is out.
  if (emp.isin.t >= P2EMP.isinSn && !emp.kanca) emp.isin = null;
}

export function p2EmpTick(dt: number): void {
  const { emp, tr: thief } = MSN;
  if (!emp || !thief || !MSN.on || !MSN.sp || dt <= 0) return;
  emp.cd = Math.max(0, emp.cd - dt);
  shotTick(emp, thief, dt);
  if (emp.st && MSN.ph === 'go') stunTick(emp, emp.st, thief, dt);
  guard(p2Rev5Devir, dt);
  guard(p2RefakatTick, dt);
  guard(p2EskiTick, dt);
  p2ArizaTick(emp, thief, dt);
  if (emp.ai && MSN.ph === 'go') p2AiTick(emp, emp.ai, thief, dt);
}
