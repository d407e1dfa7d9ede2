/** How harsh the ride feels to a passenger ("konfor"). */

import { clamp } from '../core/math';
import { _L } from '../i18n/text';
import { BOOST_GAIN, MSG, VIP_DAYANIM, WHEEL_R } from '../vehicle/constants';
import { carM, fxTorque, torqueCurve } from '../vehicle/factors';
import { gearNumber } from '../vehicle/gears';
import { showMsg } from '../vehicle/message';
import { shakeAtLeast } from '../vehicle/motion';
import { RTOP } from '../vehicle/revs';
import { S } from '../vehicle/state';
import { approach, runDown, step } from './step';

/** A car that can accelerate harder than this (m/s²) is forgiven more, up to `KONFOR_KMAX` times. */
const KONFOR_KAP_REF = 6.5;
const KONFOR_KMAX = 1.35;
/** Time constants of the averaged ("ortalama") and of the available ("kapasite") acceleration, s. */
const KONFOR_ORT_TAU = 0.25;
const KONFOR_KAP_TAU = 0.6;

/** Factor on every comfort limit. */
export function konforK(): number {
  return clamp(S.kapA / KONFOR_KAP_REF, 1, KONFOR_KMAX);
}

export function comfortAveragesStep(dt: number): void {
  if (dt <= 0) return;
  const { setup } = step;
  if (S.kapC !== setup.id) {
    S.kapC = setup.id;
    S.kapA = 0;
    S.accAvg = S.acc;
  }
  S.accAvg = approach(S.accAvg, S.acc, 1 - Math.exp(-dt / KONFOR_ORT_TAU));

  if (gearNumber(S.gear) === 0 || !S.running || step.eng <= 0.5) return;
  const fullTorque = torqueCurve(S.rpm, RTOP(setup)) * fxTorque(setup) * (1 + S.boost * BOOST_GAIN);
  const available = Math.min(step.trac, (fullTorque * step.ratio) / WHEEL_R) / carM(setup);
  if (Number.isFinite(available)) S.kapA = approach(S.kapA, available, 1 - Math.exp(-dt / KONFOR_KAP_TAU));
}

export function passengerStep(dt: number): void {
  const passenger = S.cargo;
  if (!passenger) return;
  let discomfort = S.spinVis > 0.5 ? 4 * passenger.spinX : 0;
  const excess = Math.abs(S.accAvg) - passenger.limit * konforK();
  if (excess > 0) {
    discomfort += 6 * excess;
    shakeAtLeast(Math.min(1, 0.15 * excess));
    if (passenger.warnT <= 0) {
      passenger.warnT = 2;
      showMsg(_L('YOLCU RAHATSIZ! Yumuşak kullan.'), MSG.warn, 1.2);
    }
  }
  passenger.hp = runDown(passenger.hp, (discomfort * dt) / VIP_DAYANIM);
  passenger.warnT -= dt;
}
