/** One shot at a lane, and what a hit and a miss do. */

import { vib } from '../../../audio/sfx/haptics';
import { guard } from '../../../core/guard';
import { shakeAtLeast } from '../../../vehicle/motion';
import { msnAnnCancel } from '../sound/calls';
import { msnTone } from '../sound/cues';
import { MSN } from '../state';
import { p2ArizaBasla } from './breakdown';
import { p2EkipHazirla } from './crew';
import { p2RefakatSec } from './escort';
import { p2KancaKur } from './flight';
import { newStun } from './stun';
import { P2EMP } from './tuning.data';
import type { ShotResult } from './types';

/** A hit takes effect at once; the harpoon's flight is only seen. */
export function p2EmpVur(): void {
  const { emp, tr: thief } = MSN;
  if (!emp || !thief) return;
  emp.n++;
  emp.cd = P2EMP.cdIsabet;
  emp.st = newStun(emp.n, thief);
  msnAnnCancel(true);
  msnTone(1250, 0.12, 0.07, 'sawtooth');
  msnTone(330, 0.25, 0.05, 'square', 0.09);
  vib([30, 20, 40]);
  shakeAtLeast(0.3);
  if (emp.n >= P2EMP.max && emp.takasN === 0) p2ArizaBasla(emp, thief);
  else p2RefakatSec(guard(p2EkipHazirla) ?? null);
}

/** A miss (ıska). */
export function p2Iska(): void {
  if (MSN.emp) MSN.emp.cd = P2EMP.cdIska;
  msnTone(200, 0.18, 0.05, 'sawtooth');
  vib(25);
}

export function p2Firlat(lane: number, result: ShotResult): void {
  const { emp } = MSN;
  if (!emp) return;
  const hit = result === 'tam';
  emp.isin = { t: 0, lane, ok: hit ? 1 : 0 };
  p2KancaKur(emp, lane, result);
  if (hit) p2EmpVur();
  else p2Iska();
}
