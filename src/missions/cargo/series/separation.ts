/** A police car that changes lanes in view is kept out of the civilians beside it. */

import { clamp } from '../../../core/math';
import { kuKazaSerit } from '../../../crash3d/police/state';
import { LNS } from '../../../drive/lanes';
import { trfPos } from '../../../drive/traffic';
import type { Traffic } from '../../../drive/types/traffic';
import { isChasing } from '../police/cars';
import { kuEkranda } from '../police/sight';
import { KU } from '../state';
import { KU_CFG as C } from '../tuning.data';
import type { PoliceCar } from '../types';
import { kuSpYvUygun } from './civilians';
import { KC_SA as K } from './tuning.data';

/** It is about to run into the civilian's rear, which is a crash of its own: so near (car lengths, lanes), so fast. */
const RUNS_INTO = { cars: 0.9, lanes: 0.5, faster: 2 };
const PAUSE = 0.5;

const isSeen = (tr: Traffic): boolean => kuEkranda(trfPos(tr) + C.carLen / 2);

function overlap({ tr }: PoliceCar, civilian: Traffic): boolean {
  const beside = Math.abs(tr.lane - civilian.lane);
  if (beside >= K.yan) return false;
  const ahead = trfPos(civilian) - trfPos(tr);
  if (Math.abs(ahead) >= K.boy * C.carLen) return false;
  const { cars, lanes, faster } = RUNS_INTO;
  const crashes = ahead > 0 && ahead < cars * C.carLen && beside < lanes && tr.v - civilian.v > faster;
  return !crashes && (isSeen(tr) || isSeen(civilian));
}

function pushAside(car: PoliceCar, civilian: Traffic, dt: number): void {
  const { tr } = car;
  const side = Math.sign(tr.lane - civilian.lane) || (car.tgt >= civilian.lane ? 1 : -1);
  const left = civilian.lane + side * K.yan - tr.lane;
  const lane = kuKazaSerit(tr.lane + clamp(left, -K.hiz * dt, K.hiz * dt));
  if (lane === tr.lane) return;
  tr.lane = lane;
  car.tgt = kuKazaSerit(Math.round(civilian.lane + side));
  car.lcCd = Math.max(car.lcCd, PAUSE);
  KU.st.sivilAyir++;
}

export function kuSpSivilAyir(dt: number): void {
  if (KU.res) return;
  for (const car of KU.cops) {
    if (!isChasing(car) || car.tk2 || car.ykK) continue;
    for (const civilian of LNS.trf) {
      if (overlap(car, civilian) && kuSpYvUygun(civilian)) pushAside(car, civilian, dt);
    }
  }
}
