/** The fingers on the EMP's button, and on the one that changes cars. */

import { inRect, type Point } from '../../../core/geometry';
import { guard } from '../../../core/guard';
import { toGame } from '../../../shell/canvas';
import { MSN } from '../state';
import { p2EmpDaireIc, p2TakasRect } from './drawing/places';
import { p2TakasAday } from './escort';
import { dropEmpPress, p2KesBasla, p2KesBirak, p2KesTutuyor } from './firingBar';
import { moveAim, p2KilitAtes, p2MayinBirak, p2NisanBasla, p2YakinAtes, releaseAim } from './otherModes';
import { p2TakasBas } from './swap';
import { P2EMP } from './tuning.data';
import type { FireMode } from './types';

const PRESSED: Record<FireMode, (finger: number | 'x', y: number) => void> = {
  K: p2KesBasla,
  A: p2NisanBasla,
  B: p2MayinBirak,
  C: p2KilitAtes,
  D: p2YakinAtes,
};

/** The button takes a touch also while it cannot fire, so that the clutch below never gets it. */
export function p2EmpTap(at: Point, finger: number | 'x'): boolean {
  if (!MSN.emp || MSN.ph !== 'go') return false;
  if (p2TakasAday() && inRect(at, p2TakasRect())) return p2TakasBas();
  if (!p2EmpDaireIc(at)) return false;
  PRESSED[P2EMP.kip](finger, at.y);
  return true;
}

/** The holding finger's moves never reach the pedals. */
export function p2EmpMove(event: Pick<PointerEvent, 'pointerId' | 'clientX' | 'clientY'>): boolean {
  const { emp, press } = MSN;
  if (!MSN.on || !emp || press?.mode !== 'emp') return false;
  if (press.id !== event.pointerId && press.id !== 'x') return false;
  if (emp.nis) guard(moveAim, emp.nis, toGame(event).y);
  return true;
}

/** The holding finger has lifted, which fires; or the touch was called off. */
export function p2NisanBirak(calledOff: boolean): void {
  const { emp } = MSN;
  if (!emp) return;
  if (p2KesTutuyor()) p2KesBirak(calledOff);
  else if (calledOff) emp.nis = null;
  else releaseAim(emp);
  dropEmpPress();
}
