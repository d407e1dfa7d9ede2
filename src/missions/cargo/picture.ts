/** The cargo flight and the fugitive series in the race's picture. */

import type { DriveMode } from '../../drive/mode';
import { guardDrawing } from '../../render/guardDrawing';
import { RCARS, render, scene } from '../../render/state';
import { HORIZON } from '../../shell/raceLayout';
import {
  kuAracXf,
  kuCamDX,
  kuCamDY,
  kuCamOn,
  kuCamZ,
  kuDrawHud,
  kuGokTam,
  kuHizBarCiz,
  kuPkCiz,
  kuPlRcEkle,
  kuPolisCiz,
  kuSceneAlt,
  kuSceneArka,
  kuSceneTop,
  kuYkCam,
} from '../hooks';
import { drawRollover } from '../rollover';
import { kuYkBant } from './hooks';
import { KU } from './state';

export const cargoPicture = {
  draw: {
    sky: () => guardDrawing(kuGokTam),
    amongCars: () => kuPlRcEkle(RCARS),
    onRoad() {
      kuSceneArka(HORIZON, scene.viewDist);
      kuSceneAlt(HORIZON, scene.viewDist);
    },
    overCars: () => kuSceneTop(HORIZON, scene.viewDist),
    hud() {
      kuDrawHud();
      guardDrawing(kuHizBarCiz);
    },
  },
  camera: {
    directs: () => kuCamOn() || kuYkCam(),
    zoom: (usual) => kuCamZ() ?? usual,
    shiftX: kuCamDX,
    shiftY: kuCamDY,
    bars: kuYkBant,
    widenView() {
      render.MSN3_BGX = Math.max(render.MSN3_BGX, render.FOVL + 60);
    },
  },
  ownCar: {
    rolling: () => Boolean(KU.pk?.on),
    transform: kuAracXf,
    draw(x, y, groundY, scale) {
      if (!KU.sp || !KU.pk?.on) return false;
      drawRollover(KU, () => kuPkCiz(x, y, groundY, scale));
      return true;
    },
  },
  cast: { draw: (vehicle, x, position) => Boolean(vehicle.ku) && kuPolisCiz(vehicle, x, position) },
} satisfies Partial<DriveMode>;
