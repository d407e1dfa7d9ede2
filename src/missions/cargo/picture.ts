/** The cargo flight and the fugitive series in the race's picture. */

import { kuPlRcEkle } from '../../crash3d/police/wreckDrawing';
import type { DriveMode } from '../../drive/mode';
import { RCARS, render, scene } from '../../render/state';
import { guardDrawing } from '../../shell/draw/guardDrawing';
import { HORIZON } from '../../shell/raceLayout';
import { drawHudLayer } from '../hudLayer';
import { drawRollover } from '../rollover';
import { kuCamDX, kuCamDY, kuCamOn, kuCamZ } from './camera';
import type { Demolition } from './demolition/types';
import { drawPocketHint } from './drawing/structures/pocket';
import { kuYkCiz, kuYkCizArka } from './drawing/structures/structures';
import { kuIzDraw } from './hud/drawGuard';
import { kuDrawHud } from './hud/hud';
import { brokenInstruments } from './hud/interference';
import { kuHizBarCiz } from './hud/rampSpeed';
import { kuYkBant, kuYkHud } from './hud/structures';
import { kuAracXf } from './plane/carOnRamp';
import { kuSceneAlt, kuSceneArka, kuSceneTop } from './scene';
import { kuPolisCiz } from './series/drawing';
import { drawSeriesHud } from './series/hud';
import { kuPkCiz } from './series/rollover';
import { kuGokTam } from './sky/draw';
import { KU, kuYkSinOn, kuYkYk } from './state';

/** What comes down beside the road of the fugitive series. */
function withDemolition(draw: (yk: Demolition) => void): void {
  const yk = KU.on ? kuYkYk() : null;
  if (yk) guardDrawing(() => draw(yk));
}

function drawDemolitionHud(yk: Demolition): void {
  const shown = KU.sp?.bitti === false;
  drawHudLayer(shown, () => kuYkHud(yk));
  drawHudLayer(shown, drawPocketHint);
}

export const cargoPicture = {
  draw: {
    sky: () => guardDrawing(kuGokTam),
    amongCars: () => kuPlRcEkle(RCARS),
    onRoad() {
      kuSceneArka(HORIZON, scene.viewDist);
      withDemolition((yk) => kuYkCizArka(yk, HORIZON));
      kuSceneAlt(HORIZON, scene.viewDist);
    },
    overCars() {
      withDemolition((yk) => kuYkCiz(yk, HORIZON));
      kuSceneTop(HORIZON, scene.viewDist);
    },
    hud() {
      // A level's own card ends the mission's layer.
      if (!KU.sp?.bitti) {
        kuDrawHud();
        if (KU.sp) drawSeriesHud();
      }
      withDemolition(drawDemolitionHud);
      guardDrawing(kuHizBarCiz);
    },
  },
  aroundPicture: kuIzDraw,
  instruments: brokenInstruments,
  camera: {
    directs: () => kuCamOn() || kuYkSinOn(),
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
