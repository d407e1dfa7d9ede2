/** The series' one catch rule: who is slow with the police beside him for five seconds is caught. */

import { kuEv } from '../../../crash3d/state';
import { S } from '../../../vehicle/state';
import { kuBitir } from '../outcome';
import { policeWithin, standsAmongPolice } from '../police/cars';
import { KU } from '../state';
import { isFleeing } from './controls';
import { KC_YAK as K } from './tuning.data';
import type { FugitiveRun } from './types';

/** A harpoon holds him at any distance. */
function isHooked(): boolean {
  const { emp, cops } = KU;
  return emp?.st === 'bagli' && emp.c.st !== 'kaza' && cops.includes(emp.c);
}

export const kuSpYakinPolis = (): boolean => isHooked() || standsAmongPolice() || policeWithin(K.boy, K.serit);

/** A short gap only holds the count. */
function count(run: FugitiveRun, dt: number): void {
  const before = run.yakT;
  if (S.speed < K.v && kuSpYakinPolis()) {
    run.yakT += dt;
    run.yakBos = 0;
  } else if (run.yakT > 0) {
    run.yakBos += dt;
    if (run.yakBos > K.hist) run.yakT = run.yakBos = 0;
  }
  if (before < 1 && run.yakT >= 1) run.kist++;
}

export function kuSpYakTick(run: FugitiveRun, dt: number): void {
  if (!isFleeing() || KU.oto || run.yk?.cin) {
    run.yakT = run.yakBos = KU.pinT = 0;
    return;
  }
  count(run, dt);
  KU.pinT = run.yakT;
  if (run.yakT < K.t) return;
  kuEv('sp:yakalandi');
  kuBitir(false, 'kistirildi');
}
