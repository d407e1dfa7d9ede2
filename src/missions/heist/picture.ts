/** The container heist in the race's picture. */

import type { DriveMode } from '../../drive/mode';
import { render } from '../../render/state';
import { S } from '../../vehicle/state';
import { msn3ShakeY } from './camera';
import { msn3TrfDeco, msn3TrfFx, msn3TrfXf } from './drawing/cars';
import { msn3TrfDraw } from './drawing/convoy';
import { msn3SceneTop } from './drawing/throw';
import { msn3DrawHud } from './hud/hud';
import { MSN3 } from './state';
import { MSN3_CFG } from './tuning.data';

/** The world's left margin grows in steps of this length. */
const MARGIN_STEP = 60;

/**
 * Rounds up to whole steps: 61 becomes 120, and zero or less becomes 0.
 */
const inSteps = (length: number) => MARGIN_STEP * Math.max(0, Math.ceil(length / MARGIN_STEP));

/**
 * Adds to what stands in MSN3_BGX and doesn't shrink it. With yolKapsa on, an offset of 150
 * against a margin of 100 is 130 short, so 180 is added; with it off, exactly 130. The steps for
 * FOVL come on top at each call, so a second call would add them again.
 */
function widenView(): void {
  const beyond = S.wOff + 80 - render.MSN3_BGX;
  if (MSN3_CFG.yolKapsa) render.MSN3_BGL = Math.max(0, S.wOff + 40);
  render.MSN3_BGX += (MSN3_CFG.yolKapsa ? inSteps(beyond) : Math.max(0, beyond)) + inSteps(render.FOVL);
}

/**
 * The value is also kept in shkY, so that other code can read the same shake instead of working it
 * out anew.
 */
function shake(): number {
  MSN3.shkY = MSN3.shk > 0 ? msn3ShakeY() : 0;
  return MSN3.shkY;
}

export const heistPicture = {
  draw: { overCars: msn3SceneTop, hud: msn3DrawHud },
  camera: { slides: true, zoom: (usual) => Math.min(usual, 1), shake, widenView },
  cast: {
    // False leaves the vehicle to the caller. Only 'tir' and 'dorse' are drawn here; the hooks
    // below act on any vehicle with an msn3 tag.
    draw(vehicle, x, position) {
      if (vehicle.msn3 !== 'tir' && vehicle.msn3 !== 'dorse') return false;
      msn3TrfDraw(vehicle, x, position);
      return true;
    },
    transform(vehicle, scale, car) {
      if (vehicle.msn3) msn3TrfXf(vehicle, scale, car);
    },
    dress(vehicle, scale, car, body) {
      if (vehicle.msn3) msn3TrfDeco(vehicle, scale, car, body);
    },
    effects(vehicle, x, y, scale, car) {
      if (vehicle.msn3) msn3TrfFx(vehicle, x, y, scale, car);
    },
  },
} satisfies Partial<DriveMode>;
