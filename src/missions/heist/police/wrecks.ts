/** Civilians that the container has hit. */

import { LNS } from '../../../drive/lanes';
import { trfPos } from '../../../drive/traffic';
import type { Traffic } from '../../../drive/types/traffic';
import { _L } from '../../../i18n/text';
import { PXM } from '../../../shell/raceLayout';
import { showMsg } from '../../../vehicle/message';
import { CHASE_COL, setSpeed } from '../../chase/helpers';
import { msn3Ev } from '../log';
import { msn3Kv } from '../rating';
import { msn3CrashSnd } from '../sound/crash';
import { msn3Sparks } from '../sparks';
import { MSN3 } from '../state';
import type { Convoy } from '../types';

/** Lanes by which the blow moves a car, off the road too. */
const THROWN = 0.35;

export function msn3CivCrash(K: Convoy, car: Traffic): void {
  Object.assign(car, { wreck: 1, conv: 1 });
  setSpeed(car, Math.min(car.v, 0.5 * K.v));
  car.lane += car.lane > K.dLaneVis ? THROWN : -THROWN;
  MSN3.wrecks.push(car);
  MSN3.civCrash++;
  msn3Ev('civ_crash');
  msn3Sparks(10, (trfPos(car) - K.pos) * PXM, -6);
  msn3CrashSnd(0.6);
  MSN3.shk = Math.max(MSN3.shk, 0.6);
  showMsg(_L('💥 SİVİL ARAÇ KAZA YAPTI'), CHASE_COL.warn, 1.4);
}

/** They come to a stop, until the traffic has left them behind. */
export function msn3WrecksTick(dt: number): void {
  for (let i = MSN3.wrecks.length - 1; i >= 0; i--) {
    const car = MSN3.wrecks[i];
    if (LNS.trf.includes(car)) setSpeed(car, Math.max(0, car.v - msn3Kv('civWreckDec') * dt));
    else MSN3.wrecks.splice(i, 1);
  }
}
