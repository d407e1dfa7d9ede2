/** The patrol car (devriye), which the chase lends and its partners drive. */

import { _T } from '../../i18n/text';
import { HP_FULL, HP_REAL, UPG_EFF } from '../../rules/carTables';
import { CAR_ART } from '../../vehicle/carArt';
import { CARS, labelledCar } from '../../vehicle/cars';
import { type CarSetup, stockSetup } from '../../vehicle/setup';
import { MSN_GT } from './tuning';

export const PATROL = 'devriye';

/** The body's box in the side picture, pixels. */
export const POLIS2_RS6_GEO = { x: 2.8, y: 144.4, w: 1335.1, h: 446.6 } as const;

/** Where that picture is lettered. */
export const PATROL_LETTERING = { x: 612, y: 416, w: 190, h: 54 } as const;

/** As the chase lends it. */
export const patrolSetup = (): CarSetup => ({ ...stockSetup(PATROL), tune: MSN_GT });

/** Enters it in the catalogue, where no list shows it. */
export function msnRegCar(): void {
  // biome-ignore format: one concern a line
  CARS[PATROL] = labelledCar({
    labelTR: _T('DEVRİYE'), base: 'devriye_base', hidden: 1, msnLoan: 1, rs6: 1,
    drive: 'awd', revCeil: 6800, tq: 2, mass: 2075, vcal: 1,
    W: 1408, H: 768, art: 1, ox: 128, oy: 138, nose: 1335, doorF: 0.51,
    wheels: [[326.6, 498], [1084.8, 498]], wr: 97.9, tireR: 91.7,
    light: [131.6, 30.2], lensP: [131.6, 30.2, 3, 2.2, 0], beam: [115, 20, 16],
    rlight: [-9.2, 25.2], tailP: [-9.2, 25.2, 2.6, 3.4, 0],
    exhP: [-7.8, 43.9], hoodP: [110.6, 19.8],
    bar: { x0: 517, x1: 639, y0: 175, y1: 200 }, crewSill: [508, 302],
  });
  CAR_ART[PATROL] = { prefix: PATROL, rects: {}, noPre: true };
  HP_REAL[PATROL] = 592;
  HP_FULL[PATROL] = 720;
  UPG_EFF[PATROL] = 0.7;
}
