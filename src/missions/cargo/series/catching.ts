/** The series' one catch rule: who is slow with the police beside him for five seconds is caught. */

import { kuEv } from '../../../crash3d/state';
import { S } from '../../../vehicle/state';
import { kuBitir } from '../outcome';
import { aheadOfPlayer, isChasing } from '../police/cars';
import { KU } from '../state';
import { KU_CFG as C } from '../tuning.data';
import { isFleeing } from './controls';
import { KC_YAK as K } from './tuning.data';
import type { FugitiveRun } from './types';

/** A harpoon holds him at any distance. */
function isHooked(): boolean {
  const { emp, cops } = KU;
  return emp?.st === 'bagli' && emp.c.st !== 'kaza' && cops.includes(emp.c);
}

export function kuSpYakinPolis(): boolean {
  if (isHooked()) return true;
  const stands = Math.abs(S.speed) < K.durV;
  const along = (stands ? K.durBoy : K.boy) * C.carLen;
  const across = stands ? K.durSerit : K.serit;
  for (const car of KU.cops) {
    if (!isChasing(car)) continue;
    if (Math.abs(car.tr.lane - S.laneVis) <= across && Math.abs(aheadOfPlayer(car)) <= along) return true;
  }
  return false;
}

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
