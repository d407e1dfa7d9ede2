/** The silhouettes of the two far layers, behind which sun and moon hide. */

import type { Job } from '../../core/job';
import { mod } from '../../core/math';
import { newSurface, tvkSifirla } from '../../shell/surface';
import { ANCHOR_X } from '../pictures/draw';
import { copyColumns, type Sheet } from '../pictures/sheet';
import { FJ3D_P, RIDGE_LIFT, type Ridge } from './layers.data';
import { fjImg, WorkedOut } from './pictures';

const NO_RIDGE = 1e9;
const COLUMNS_IN_A_STEP = 1024;
const SOLID_ALPHA = 128;

/** For each column of a picture, the first row from the top that is solid. */
function* readProfile(sheet: Sheet): Job<Int16Array> {
  const { width, height } = sheet;
  const profile = new Int16Array(width);
  for (let left = 0; left < width; left += COLUMNS_IN_A_STEP) {
    const columns = Math.min(COLUMNS_IN_A_STEP, width - left);
    const surface = newSurface(columns, height, { willReadFrequently: true });
    copyColumns(surface, sheet, left, 1);
    const { data } = surface.getImageData(0, 0, columns, height);
    tvkSifirla(surface.canvas);
    for (let column = 0; column < columns; column++) {
      let row = 0;
      while (row < height && data[4 * (row * columns + column) + 3] < SOLID_ALPHA) row++;
      profile[left + column] = row;
    }
    yield;
  }
  return profile;
}

const profileOf = (key: Ridge) => new WorkedOut(`profile of ${key}`, () => fjImg(key), readProfile);
const PROFILES = { L1: profileOf('L1'), L2: profileOf('L2') };

export const fjProfil = (key: Ridge): Int16Array | null => PROFILES[key].get();

/** The y of a layer's ridge ("sırt") at an x of camera space. */
export function fjSirt(key: Ridge, px: number, horizon: number, x: number): number {
  const sheet = fjImg(key);
  const profile = fjProfil(key);
  if (!sheet || !profile) return NO_RIDGE;
  const column = Math.floor((mod(x - ANCHOR_X + px * FJ3D_P[key], sheet.w) * sheet.width) / sheet.w);
  const row = profile[Math.min(column, profile.length - 1)];
  return horizon - RIDGE_LIFT[key] - sheet.h + (row * sheet.h) / sheet.height;
}

/** Fills `tops` with the skyline's y in five columns across a disc. */
export function sampleSkyline(tops: number[], px: number, horizon: number, middleX: number, radius: number): void {
  for (let column = 0; column < tops.length; column++) {
    const x = middleX + (column - 2) * 0.4 * radius;
    tops[column] = Math.min(fjSirt('L1', px, horizon, x), fjSirt('L2', px, horizon, x));
  }
}
