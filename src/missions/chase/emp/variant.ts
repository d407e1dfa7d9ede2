/** What the EMP series changes about a chase. */

import { guard } from '../../../core/guard';
import { KMH_PER_MS } from '../../../vehicle/constants';
import { MSN } from '../state';
import type { CuffRules, Variant } from '../variant';
import { p2Yakala } from './catch';
import { p2EmpCiz } from './drawing/layer';
import { p2TaretYer } from './drawing/places';
import { p2KacakFizik, p2KacakOnce } from './runaway';
import { p2EmpTick } from './tick';
import { p2EmpMove, p2EmpTap, p2NisanBirak } from './touches';
import type { Emp } from './types';

/** The launcher stands this far below the bonnet's highest point, car units. */
const LAUNCHER_DROP = 4;

/** The countdown begins by itself once he has been hit; one whose engine has died can stand in any lane. */
const cuffsFor = (emp: Emp): CuffRules => ({
  below: 40 / KMH_PER_MS,
  gain: 5 / KMH_PER_MS,
  allowed: () => emp.n > 0 && !emp.bitti,
  anyLane: () => emp.ariza !== null,
  caught: () => p2Yakala('oyuncu'),
});

const variantOf = (emp: Emp): Variant => ({
  step: (dt) => guard(p2EmpTick, dt),
  seen: (situation, th) => guard(p2KacakOnce, emp, situation, th),
  decided: (decision, thief, th) => guard(p2KacakFizik, emp, decision, thief, th),
  cuffs: cuffsFor(emp),
  onPatrolCar: ({ hoodP: [x, y] }) => guard(p2TaretYer, x, y + LAUNCHER_DROP),
  hud: () => guard(p2EmpCiz),
  tap: p2EmpTap,
  move: p2EmpMove,
  release: (calledOff) => guard(p2NisanBirak, calledOff),
});

/** Puts (kur: set up) the EMP into the chase that has just begun. */
export function p2EmpKur(): void {
  // biome-ignore format: one concern a line
  const emp: Emp = {
    n: 0, cd: 0, st: null, takasN: 0, bitti: '', ariza: null, fz: null,
    ai: null, ekip: null, eski: null, kancaKok: null, devT: 0,
    kes: null, kanca: null, isin: null,
    nis: null, sarj: null, mayin: null, kilit: 0, ark: null,
  };
  Object.assign(MSN, { emp, variant: variantOf(emp) } satisfies Partial<typeof MSN>);
}
