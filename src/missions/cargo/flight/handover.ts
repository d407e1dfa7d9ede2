/** The plane comes, the car begins to drive itself, and the player takes the plane's controls. */

import { kuEv } from '../../../crash3d/state';
import { S } from '../../../vehicle/state';
import { removeTraffic } from '../../chase/helpers';
import { kuOnFrenBitir } from '../police/attack';
import { kuKonus } from '../radio/dialogue';
import { KU, kuFaz } from '../state';
import { KU_CFG as C } from '../tuning.data';
import type { Corridor } from '../types';
import { kuTrimTh } from './aero';
import { kuUcakYeni } from './plane';

const THROTTLE = 0.55;
/** The plane gains at least so much on the car, m/s. */
const GAIN = 22;

/** The approach (yaklaşma) begins, with the plane's nose at the corridor's start. */
export function kuYaklasBasla({ bas, E, tip, sanal }: Corridor): void {
  const plane = kuUcakYeni(bas - C.plLen, C.yakH, Math.max(C.yakV, S.speed + GAIN));
  KU.P = Object.assign(plane, { gear: 0, gearPos: 0 });
  KU.noTrf = true;
  kuFaz('yaklasma');
  kuEv(`kor:${tip}:${Math.round(E - bas)}${sanal ? ':sanal' : ''}`);
  kuKonus('yaklasma');
}

/** From now on the car drives itself (oto), on a road without civilians. */
export function kuOtoAc(): void {
  KU.oto = true;
  KU.btnT = 0;
  KU.thrCmd = THROTTLE;
  Object.assign(KU.car, { x: S.dist, v: Math.max(0, S.speed), st: 'takip' });
  Object.assign(S, { gas: 0, brake: 0, lane: Math.round(C.lnPl), laneQ: 0, laneP: 0 });
  removeTraffic((car) => !car.ku);
  // Nobody brakes before a car that he only follows, nor warns of it.
  for (const car of KU.cops) if (car.fst !== 'bekle') kuOnFrenBitir(car, 'faz');
}

/** Hands the controls over; true if there was a plane that approaches. */
export function kuUcakKullan(): boolean {
  const { P } = KU;
  if (KU.ph !== 'yaklasma' || !P) return false;
  if (!KU.oto) kuOtoAc();
  Object.assign(P, { gear: 0, flap: 0, thr: THROTTLE });
  P.th = kuTrimTh(P);
  KU.thrCmd = THROTTLE;
  KU.joy = 0;
  kuFaz('inis');
  kuEv('ucak_kullan');
  kuKonus('inis');
  return true;
}
