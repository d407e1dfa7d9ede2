/** Gives the race's picture all that the chase draws into it. */

import { onRamp } from '../../../render/world/vehicles';
import * as hooks from '../../hooks';
import { closeCamera, openCamera } from '../arrest/camera';
import { drawArrestInFront, measurePatrolCar, noteCameraSpace } from '../arrest/cast';
import { msnSpikeRoad } from '../spike/drawing';
import { drawAroundChaseCar } from './around';
import { decorateChaseCar, turnChaseCar } from './decorations';
import { decoratePatrolCar } from './ownCar';

/** Before the cars, so that the strip lies under all of them. */
function msnBaseSave(): void {
  noteCameraSpace();
  onRamp(msnSpikeRoad);
}

hooks.msnKamBasla.define(openCamera);
hooks.msnKamBitir.define(closeCamera);
hooks.msnBaseSave.define(msnBaseSave);
hooks.msnCineFront.define(() => onRamp(drawArrestInFront));
hooks.msnTrfXf.define(turnChaseCar);
hooks.msnTrfDeco.define(decorateChaseCar);
hooks.msnTrfFx.define(drawAroundChaseCar);
hooks.msnOwnPre.define(measurePatrolCar);
hooks.msnOwnLook.define(decoratePatrolCar);
