/** Gives the race's picture all that the chase draws into it. */

import * as hooks from '../../hooks';
import { msnKamBasla, msnKamBitir } from '../arrest/camera';
import { msnCineFront, msnOwnPre, noteCameraSpace } from '../arrest/cast';
import { msnSpikeRoad } from '../spike/drawing';
import { msnTrfFx } from './around';
import { msnTrfDeco, msnTrfXf } from './decorations';
import { msnOwnLook } from './ownCar';

/** Before the cars, so that the strip lies under all of them. */
function msnBaseSave(): void {
  noteCameraSpace();
  msnSpikeRoad();
}

hooks.msnKamBasla.define(msnKamBasla);
hooks.msnKamBitir.define(msnKamBitir);
hooks.msnBaseSave.define(msnBaseSave);
hooks.msnCineFront.define(msnCineFront);
hooks.msnTrfXf.define(msnTrfXf);
hooks.msnTrfDeco.define(msnTrfDeco);
hooks.msnTrfFx.define(msnTrfFx);
hooks.msnOwnPre.define(msnOwnPre);
hooks.msnOwnLook.define(msnOwnLook);
