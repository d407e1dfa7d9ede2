/** The police chase in the race's picture. */

import type { DriveMode } from '../../drive/mode';
import { onRamp } from '../../render/world/vehicles';
import { drawRollover } from '../rollover';
import { msnKamBasla, msnKamBitir } from './arrest/camera';
import { msnCineFront, msnOwnPre, noteCameraSpace } from './arrest/cast';
import { msnPlTaklaCiz } from './crash/rollover';
import { msnDrawHud } from './hud/hud';
import { msnTrfFx } from './looks/around';
import { msnTrfDeco, msnTrfXf } from './looks/decorations';
import { msnOwnLook } from './looks/ownCar';
import { msnSpikeRoad } from './looks/strip';
import { MSN } from './state';

const shake = (): number => (MSN.shk > 0 ? (Math.random() - 0.5) * MSN.shk * 7 : 0);

/** Before the cars, so that the strip lies under all of them. */
function msnBaseSave(): void {
  noteCameraSpace();
  onRamp(msnSpikeRoad);
}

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
      if (vehicle.msn) msnTrfFx(vehicle, x, y, scale, car);
    },
  },
} satisfies Partial<DriveMode>;
