/** The launcher on the player's patrol car. */

import type { Point } from '../../../../core/geometry';
import { disc } from '../../../../shell/draw/shapes';
import { aimAt, drawLauncher, drumOf, LAUNCHER_TILT, muzzleOf, newLauncher } from '../../../harpoon/launcher';
import { P2EMP } from '../tuning.data';
import type { Emp } from '../types';
import { type Anchor, P2_TARET_U, recoilNow } from './places';

/**
 * One object serves all calls of p2TaretCiz, which writes the current state into it before
 * drawing.
 */
const look = newLauncher();

function chargeOf({ nis, sarj }: Emp): number {
  // The charge rises evenly while `sarj` runs and stops at 1, so a late frame cannot overshoot.
  if (sarj) return Math.min(1, sarj.t / P2EMP.serit.sarj);
  return nis ? 0.34 : 0;
}

export function p2TaretCiz(emp: Emp, at: Anchor, target: Point | null, active: boolean): void {
  const unit = P2_TARET_U * at.k;
  const drum = drumOf(at, unit);
  const angle = target ? aimAt(drum, target) : LAUNCHER_TILT;
  const charge = chargeOf(emp);
  look.charge = charge;
  // With `nis` alone, round(3 * 0.34) gives 1 lamp; a full charge gives 3, and a running `isin`
  // adds 3 more.
  look.lamps = Math.round(3 * charge) + (emp.isin ? 3 : 0);
  look.charging = emp.sarj !== null;
  look.loaded = emp.isin === null;
  look.recoil = recoilNow();
  look.turn = 20 * (emp.isin?.t ?? 0);
  look.blink = active ? (emp.sarj ? 26 : 12) : 0;
  drawLauncher(look, at, unit, angle);
  if (!charge) return;
  // The recoil goes in here too, so the glow stays on the muzzle while the barrel is pushed back.
  const { x, y } = muzzleOf(drum, unit, angle, look.recoil);
  const radius = (0.02 + 0.055 * charge) * unit;
  disc(`rgba(95,212,255,${0.12 + 0.2 * charge})`, x, y, 1.9 * radius);
  disc(`rgba(174,232,255,${0.35 + 0.4 * charge})`, x, y, radius);
}
