/** Where the sky lies on the screen, and the screen in the scene. */

import { fovAX, fovAY, fovDX, fovZ } from '../../../render/camera';
import { HORIZON } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { kuCamDY } from '../camera';

/** The height of the sky at zoom 1, and the least zoom that it follows. */
const SKY = { height: 1000, least: 0.45 };
/** The sun stands still on the screen. */
export const SUN_X = 356;

const toScene = (x: number, z: number): number => fovAX() + (x - fovAX() - fovDX()) / z;

const sky = { yH: 0, F: 0, z: 1 };

/** The horizon's y and the sky's height on the screen; the record is used again by the next call. */
export function kuGokYH(): Readonly<typeof sky> {
  const z = fovZ();
  const anchor = fovAY();
  sky.z = z;
  sky.yH = anchor + kuCamDY() + (HORIZON - anchor) * z;
  sky.F = SKY.height * Math.max(SKY.least, z);
  return sky;
}

const range: [left: number, right: number] = [0, 0];

/** What the screen shows of the scene, from left to right; the pair is used again by the next call. */
export function kuAtmGor(): Readonly<typeof range> {
  const z = fovZ();
  range[0] = toScene(0, z);
  range[1] = toScene(shell.DW, z);
  return range;
}

export const kuAtmSunSahneX = (z: number): number => toScene(SUN_X, z);
