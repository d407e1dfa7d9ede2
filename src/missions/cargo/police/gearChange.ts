/** A perfect upshift in the escape earns more power, for longer, than elsewhere. */

import { guard } from '../../../core/guard';
import { kuEv } from '../../../crash3d/state';
import { _L } from '../../../i18n/text';
import { gearNumber } from '../../../vehicle/gears';
import { type ShiftGrade, shiftSample } from '../../../vehicle/shiftGrade';
import { type Gear, S } from '../../../vehicle/state';
import { CARGO_COL, kuMsg } from '../messages';
import { KU_ISI } from '../police.data';
import { KU } from '../state';

/** The flash of a grinding gearbox, while it is new. */
const GRINDS = 0.99;

interface Before {
  gear: Gear;
  /** The gear from which the change is judged. */
  from: number;
  grade: ShiftGrade;
  grind: number;
}

function noteGear(): Before | null {
  if (!KU.on || !KU.zorV || KU.ph !== 'kacis' || KU.res) return null;
  const held = S.psLockT > 0;
  const from = gearNumber(S.gear) || (held ? S.psLockG : 0);
  return { gear: S.gear, from, grade: shiftSample(held).grade, grind: S.grindFlash };
}

function kuKusursuz(): void {
  S.psT = Math.max(S.psT, KU_ISI.kusursuzT);
  S.psMul = Math.max(S.psMul, KU_ISI.kusursuzMul);
  KU.vitesN.kusursuz++;
  kuMsg(_L('KUSURSUZ VİTES!'), CARGO_COL.perfect, 1.2);
  kuEv('vites:kusursuz');
}

function kuVitesYargi({ gear, from, grade, grind }: Before): void {
  if (S.gear === gear) {
    if (grind < GRINDS && S.grindFlash >= GRINDS) KU.vitesN.kacirdi++;
    return;
  }
  if (from < 1 || gearNumber(S.gear) !== from + 1 || S.speed <= 3) return;
  if (grade === 'perfect') kuKusursuz();
  else if (grade !== 'good') KU.vitesN.kotu++;
}

export function kuVitesKanca(change: () => void): void {
  const before = guard(noteGear);
  change();
  if (before) guard(kuVitesYargi, before);
}
