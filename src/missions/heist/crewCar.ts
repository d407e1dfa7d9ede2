/** The crew's car (ekip), which the bot drives, and the player too if he can't have his own. */

import { _T } from '../../i18n/text';
import { HP_FULL, HP_REAL, UPG_EFF } from '../../rules/carTables';
import { CAR_ART } from '../../vehicle/carArt';
import { CARS, labelledCar } from '../../vehicle/cars';
import { MSN3_CFG } from './tuning.data';

/** Its body, and the picture with it. */
const MODEL = 'golf8';
const POWER = 320;

/** Enters it in the catalogue, where no list shows it. */
export function msn3RegCars(): void {
  const { car, ekipVcal: vcal } = MSN3_CFG;
  const tq = Math.round((POWER / 80) ** 0.35 * 1000) / 1000;
  CARS[car] = labelledCar({
    ...structuredClone(CARS[MODEL]),
    ...{ labelTR: _T('EKİP'), hidden: 1, msnLoan: 1, nose: 1380 },
    ...{ drive: 'awd', mass: 1500, tq, vcal, revCeil: undefined },
  });
  CAR_ART[car] = { prefix: MODEL, rects: {}, noPre: true };
  HP_REAL[car] = HP_FULL[car] = POWER;
  UPG_EFF[car] = 0.7;
}
