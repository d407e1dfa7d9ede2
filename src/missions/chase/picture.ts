/** The police chase in the race's picture. */

import type { DriveMode } from '../../drive/mode';
import { HORIZON } from '../../shell/raceLayout';
import {
  msnBaseSave,
  msnCineFront,
  msnDrawHud,
  msnKamBasla,
  msnKamBitir,
  msnOwnLook,
  msnOwnPre,
  msnPlTaklaCiz,
  msnTrfDeco,
  msnTrfFx,
  msnTrfXf,
} from '../hooks';
import { drawRollover } from '../rollover';
import { MSN } from './state';

const shake = (): number => (MSN.shk > 0 ? (Math.random() - 0.5) * MSN.shk * 7 : 0);

export const chasePicture = {
  draw: { underCars: msnBaseSave, overCars: msnCineFront, hud: msnDrawHud },
  camera: { shake, open: msnKamBasla, close: msnKamBitir },
  ownCar: {
    rolling: () => Boolean(MSN.pk?.on),
    draw(x, y, groundY, scale) {
      if (!MSN.pk?.vis) return false;
      drawRollover(MSN, () => msnPlTaklaCiz(x, y, groundY, scale));
      return true;
    },
    behind: msnOwnPre,
    over: msnOwnLook,
  },
  cast: {
    transform(vehicle, scale, car) {
      if (vehicle.msn) msnTrfXf(vehicle, scale, car);
    },
    dress(vehicle, scale, car) {
      if (vehicle.msn) msnTrfDeco(vehicle, scale, car);
    },
    effects(vehicle, x, y, scale, car) {
      if (vehicle.msn) msnTrfFx(vehicle, x, y, scale, car, HORIZON);
    },
  },
} satisfies Partial<DriveMode>;
